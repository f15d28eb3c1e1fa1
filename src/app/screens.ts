import type { Type } from '@angular/core';
import type { Screen } from './core/navigation.service';
import type { ThisScreen } from './core/this-screen';

/**
 * Every screen by the name under which others open it. Routes, `push` and modals all read this table, and the compiler
 * reads from it what each screen takes and hands back. A name that ends in `_X` has the same screen at another path.
 */
export const screens = {
  TabsPage: { path: '/app', load: () => import('./core/tabs/tabs.page') },

  // Before the tabs
  LoginPage: { path: '/login', for: 'guest', load: () => import('./pages/accounts/login/login.page') },
  SliderPage: { path: '/slides', for: 'guest', load: () => import('./pages/accounts/slider/slider.page') },
  SignupPage: { path: '/signup', for: 'guest', load: () => import('./pages/accounts/signup/signup.page') },
  ForgotPasswordPage: {
    path: '/forgot-password',
    for: 'guest',
    load: () => import('./pages/accounts/forgot-password/forgot-password.page'),
  },
  ForgotPasswordDetailsPage: {
    path: '/forgot-password-details',
    for: 'guest',
    load: () => import('./pages/accounts/forgot-password-details/forgot-password-details.page'),
  },
  SetupPage: { path: '/setup', load: () => import('./pages/homes/setup/setup.page') },
  CreateHomePage_X: {
    path: '/CreateHomePage',
    load: () => import('./pages/homes/create-home/create-home.page'),
  },

  // Home
  HomePage: { path: '/app/home', load: () => import('./pages/dashboard/home/home.page') },
  RemotesListPage_X: {
    path: '/app/home/RemotesListPage',
    from: 'HomePage',
    load: () => import('./pages/remotes/remotes-list/remotes-list.page'),
  },

  // Rooms
  RoomsPage: { path: '/app/rooms', load: () => import('./pages/homes/rooms/rooms.page') },
  SwitchesInRoomPage: {
    path: '/app/rooms/SwitchesInRoomPage',
    from: 'RoomsPage',
    load: () => import('./pages/control/switches-in-room/switches-in-room.page'),
  },
  ThermostatPage: {
    path: '/app/rooms/SwitchesInRoomPage/ThermostatPage',
    from: 'RoomsPage',
    load: () => import('./pages/control/thermostat/thermostat.page'),
  },
  SwitchStatsPage: {
    path: '/app/rooms/SwitchStatsPage',
    from: 'HomePage',
    load: () => import('./pages/device-settings/switch-stats/switch-stats.page'),
  },
  MotorSwitchesPage: {
    path: '/app/rooms/MotorSwitchesPage',
    from: 'RoomsPage',
    load: () => import('./pages/sensors-energy/motor-switches/motor-switches.page'),
  },
  GroupControlPage: {
    path: '/app/rooms/GroupControlPage',
    from: 'RoomsPage',
    load: () => import('./pages/control/group-control/group-control.page'),
  },
  TyNotificationsPage: {
    path: '/app/rooms/TyNotificationsPage',
    from: 'RoomsPage',
    load: () => import('./pages/cameras/ty-notifications/ty-notifications.page'),
  },
  RealRemotePage_X: {
    path: '/app/rooms/RealRemotePage',
    from: 'RoomsPage',
    load: () => import('./pages/remotes/real-remote/real-remote.page'),
  },

  // Scenes
  ScenesPage: { path: '/app/scenes', load: () => import('./pages/scenes/scenes/scenes.page') },
  CreateScenePage: {
    path: '/app/scenes/CreateScenePage',
    from: 'NewAutomation',
    load: () => import('./pages/scenes/create-scene/create-scene.page'),
  },
  CreateWorkflowPage: {
    path: '/app/scenes/CreateWorkflowPage',
    load: () => import('./pages/workflows/create-workflow/create-workflow.page'),
  },
  CreateGeoFencePage: {
    path: '/app/scenes/CreateGeoFencePage',
    load: () => import('./pages/geo-weather/create-geo-fence/create-geo-fence.page'),
  },
  CreateWeatherAutomationPage: {
    path: '/app/scenes/CreateWeatherAutomationPage',
    from: 'ScenesPage',
    load: () => import('./pages/geo-weather/create-weather-automation/create-weather-automation.page'),
  },
  ConfigWeatherAutomationPage: {
    path: '/app/scenes/ConfigWeatherAutomationPage',
    from: 'ScenesPage',
    load: () => import('./pages/geo-weather/config-weather-automation/config-weather-automation.page'),
  },
  NewAutomation: {
    path: '/app/scenes/NewAutomation',
    load: () => import('./pages/scenes/new-automation/new-automation.page'),
  },
  EditWeatherAutomation: {
    path: '/app/scenes/EditWeatherAutomation',
    from: 'ScenesPage',
    load: () => import('./pages/geo-weather/edit-weather-automation/edit-weather-automation.page'),
  },
  EditWorkflowPage: {
    path: '/app/scenes/EditWorkflowPage',
    from: 'ScenesPage',
    load: () => import('./pages/workflows/edit-workflow/edit-workflow.page'),
  },
  EditGeoFencePage: {
    path: '/app/scenes/EditGeoFencePage',
    from: 'ScenesPage',
    load: () => import('./pages/geo-weather/edit-geo-fence/edit-geo-fence.page'),
  },
  ConfigWorkflowPage: {
    path: '/app/scenes/ConfigWorkflowPage',
    from: 'ScenesPage',
    load: () => import('./pages/workflows/config-workflow/config-workflow.page'),
  },
  ConfigGeoLocationPage: {
    path: '/app/scenes/ConfigGeoLocationPage',
    from: 'ScenesPage',
    load: () => import('./pages/geo-weather/config-geo-location/config-geo-location.page'),
  },
  SceneDetailsPage: {
    path: '/app/scenes/SceneDetailsPage',
    from: 'ScenesPage',
    load: () => import('./pages/scenes/scene-details/scene-details.page'),
  },
  EditScenePage: {
    path: '/app/scenes/EditScenePage',
    from: 'ScenesPage',
    load: () => import('./pages/scenes/edit-scene/edit-scene.page'),
  },
  RoomListPage: {
    path: '/app/scenes/RoomListPage',
    from: 'ScenesPage',
    load: () => import('./pages/scenes/room-list/room-list.page'),
  },

  // Remotes
  RemotePage: { path: '/app/remotes', load: () => import('./pages/remotes/remote/remote.page') },
  RealRemotePage: {
    path: '/app/remotes/RealRemotePage',
    from: 'RemotePage',
    load: () => import('./pages/remotes/real-remote/real-remote.page'),
  },
  RemotesListPage: {
    path: '/app/remotes/RemotesListPage',
    from: 'RemotePage',
    load: () => import('./pages/remotes/remotes-list/remotes-list.page'),
  },
  CustomRemotePage: {
    path: '/app/remotes/CustomRemotePage',
    from: 'RemotePage',
    load: () => import('./pages/remotes/custom-remote/custom-remote.page'),
  },
  ExtraButtonsPage: {
    path: '/app/remotes/ExtraButtonsPage',
    from: 'RemotePage',
    load: () => import('./pages/remotes/extra-buttons/extra-buttons.page'),
  },
  EpgMainPage: {
    path: '/app/remotes/EpgMainPage',
    from: 'RemotePage',
    load: () => import('./pages/tv-guide/epg-main/epg-main.page'),
  },
  CreateIrAppPage_X: {
    path: '/app/remotes/CreateIrAppPage',
    from: 'RemotePage',
    load: () => import('./pages/remotes/create-ir-app/create-ir-app.page'),
  },
  ConfigureRemotePage_X: {
    path: '/app/remotes/ConfigureRemotePage',
    from: 'RemotePage',
    load: () => import('./pages/remotes/configure-remote/configure-remote.page'),
  },
  SetUpRemotePage_X: {
    path: '/app/remotes/SetUpRemotePage',
    from: 'RemotePage',
    load: () => import('./pages/remotes/set-up-remote/set-up-remote.page'),
  },

  // Settings
  ProfilePage: { path: '/app/settings', load: () => import('./pages/settings/profile/profile.page') },
  ProfileSettingsPage: {
    path: '/app/settings/ProfileSettingsPage',
    load: () => import('./pages/accounts/profile-settings/profile-settings.page'),
  },
  DisplayProfilePage: {
    path: '/app/settings/DisplayProfilePage',
    load: () => import('./pages/accounts/display-profile/display-profile.page'),
  },
  ChangePasswordPage: {
    path: '/app/settings/ChangePasswordPage',
    load: () => import('./pages/accounts/change-password/change-password.page'),
  },
  EditProfilePage: {
    path: '/app/settings/EditProfilePage',
    load: () => import('./pages/accounts/edit-profile/edit-profile.page'),
  },
  NotificationSettingsPage: {
    path: '/app/settings/NotificationSettingsPage',
    load: () => import('./pages/notifications/notification-settings/notification-settings.page'),
  },
  DefaultsSettingsPage: {
    path: '/app/settings/DefaultsSettingsPage',
    load: () => import('./pages/remotes/defaults-settings/defaults-settings.page'),
  },
  CreateHomePage: {
    path: '/app/settings/CreateHomePage',
    load: () => import('./pages/homes/create-home/create-home.page'),
  },
  RegisterHomePage: {
    path: '/app/settings/RegisterHomePage',
    load: () => import('./pages/homes/register-home/register-home.page'),
  },
  HomeDetailsPage: {
    path: '/app/settings/HomeDetailsPage',
    from: 'RegisterHomePage',
    load: () => import('./pages/homes/home-details/home-details.page'),
  },
  EditHomePage: {
    path: '/app/settings/EditHomePage',
    from: 'RegisterHomePage',
    load: () => import('./pages/homes/edit-home/edit-home.page'),
  },
  HomeUsersPage: {
    path: '/app/settings/HomeUsersPage',
    from: 'RegisterHomePage',
    load: () => import('./pages/homes/home-users/home-users.page'),
  },
  PrimeUserDetailsPage: {
    path: '/app/settings/PrimeUserDetailsPage',
    from: 'RegisterHomePage',
    load: () => import('./pages/homes/prime-user-details/prime-user-details.page'),
  },
  PendingUserDetailsPage: {
    path: '/app/settings/PendingUserDetailsPage',
    from: 'RegisterHomePage',
    load: () => import('./pages/homes/pending-user-details/pending-user-details.page'),
  },
  OtherUserDetailsPage: {
    path: '/app/settings/OtherUserDetailsPage',
    from: 'RegisterHomePage',
    load: () => import('./pages/homes/other-user-details/other-user-details.page'),
  },
  CreateRoomPage: {
    path: '/app/settings/CreateRoomPage',
    load: () => import('./pages/homes/create-room/create-room.page'),
  },
  DisplayRoomsPage: {
    path: '/app/settings/DisplayRoomsPage',
    load: () => import('./pages/homes/display-rooms/display-rooms.page'),
  },
  RoomDetailsPage: {
    path: '/app/settings/RoomDetailsPage',
    from: 'DisplayRoomsPage',
    load: () => import('./pages/homes/room-details/room-details.page'),
  },
  CreateIrAppPage: {
    path: '/app/settings/CreateIrAppPage',
    from: 'DisplayIrAppsPage',
    load: () => import('./pages/remotes/create-ir-app/create-ir-app.page'),
  },
  AllAccountsPage: {
    path: '/app/settings/AllAccountsPage',
    load: () => import('./pages/settings/all-accounts/all-accounts.page'),
  },
  InstructionsGooglePage: {
    path: '/app/settings/InstructionsGooglePage',
    load: () => import('./pages/settings/instructions-google/instructions-google.page'),
  },
  InstructionsAlexaPage: {
    path: '/app/settings/InstructionsAlexaPage',
    load: () => import('./pages/settings/instructions-alexa/instructions-alexa.page'),
  },
  ConfigureAlexaPage: {
    path: '/app/settings/ConfigureAlexaPage',
    load: () => import('./pages/settings/configure-alexa/configure-alexa.page'),
  },
  SupportMainPage: {
    path: '/app/settings/SupportMainPage',
    load: () => import('./pages/support/support-main/support-main.page'),
  },
  FaqCategoriesPage: {
    path: '/app/settings/FaqCategoriesPage',
    load: () => import('./pages/support/faq-categories/faq-categories.page'),
  },
  FaqsPage: { path: '/app/settings/FaqsPage', load: () => import('./pages/support/faqs/faqs.page') },
  LanguagesPage: {
    path: '/app/settings/LanguagesPage',
    load: () => import('./pages/settings/languages/languages.page'),
  },
  UpdatesPage: {
    path: '/app/settings/UpdatesPage',
    load: () => import('./pages/settings/updates/updates.page'),
  },
  AboutPage: { path: '/app/settings/AboutPage', load: () => import('./pages/settings/about/about.page') },
  SecurityLogPage: {
    path: '/app/settings/SecurityLogPage',
    load: () => import('./pages/accounts/security-log/security-log.page'),
  },
  ContactUsPage: {
    path: '/app/settings/ContactUsPage',
    load: () => import('./pages/support/contact-us/contact-us.page'),
  },
  DeviceOtaPage: {
    path: '/app/settings/DeviceOtaPage',
    load: () => import('./pages/ble-setup/device-ota/device-ota.page'),
  },
  FeedbackPage: {
    path: '/app/settings/FeedbackPage',
    load: () => import('./pages/support/feedback/feedback.page'),
  },
  TroubleshootPage: {
    path: '/app/settings/TroubleshootPage',
    load: () => import('./pages/support/troubleshoot/troubleshoot.page'),
  },
  SurveyFormListPage: {
    path: '/app/settings/SurveyFormListPage',
    load: () => import('./pages/support/survey-form-list/survey-form-list.page'),
  },
  FillSurveyFormPage: {
    path: '/app/settings/FillSurveyFormPage',
    from: 'SurveyFormListPage',
    load: () => import('./pages/support/fill-survey-form/fill-survey-form.page'),
  },
  TicketsListPage: {
    path: '/app/settings/TicketsListPage',
    load: () => import('./pages/support/tickets-list/tickets-list.page'),
  },
  CreateTicketPage: {
    path: '/app/settings/CreateTicketPage',
    load: () => import('./pages/support/create-ticket/create-ticket.page'),
  },
  DisplayIrAppsPage: {
    path: '/app/settings/DisplayIrAppsPage',
    load: () => import('./pages/remotes/display-ir-apps/display-ir-apps.page'),
  },
  SrListPage: {
    path: '/app/settings/SrListPage',
    load: () => import('./pages/schedules/sr-list/sr-list.page'),
  },
  IrAppDetailsPage: {
    path: '/app/settings/IrAppDetailsPage',
    from: 'DisplayIrAppsPage',
    load: () => import('./pages/remotes/ir-app-details/ir-app-details.page'),
  },
  EditIrAppPage: {
    path: '/app/settings/EditIrAppPage',
    from: 'DisplayIrAppsPage',
    load: () => import('./pages/remotes/edit-ir-app/edit-ir-app.page'),
  },
  SetUpRemotePage: {
    path: '/app/settings/SetUpRemotePage',
    from: 'DisplayIrAppsPage',
    load: () => import('./pages/remotes/set-up-remote/set-up-remote.page'),
  },
  ConfigureRemotePage: {
    path: '/app/settings/ConfigureRemotePage',
    from: 'DisplayIrAppsPage',
    load: () => import('./pages/remotes/configure-remote/configure-remote.page'),
  },
  SboardListPage: {
    path: '/app/settings/SboardListPage',
    load: () => import('./pages/device-settings/sboard-list/sboard-list.page'),
  },
  SwitchBoardDisplayPage: {
    path: '/app/settings/SwitchBoardDisplayPage',
    from: 'SboardListPage',
    load: () => import('./pages/device-settings/switch-board-display/switch-board-display.page'),
  },
  CameraDetailsPage: {
    path: '/app/settings/CameraDetailsPage',
    from: 'SboardListPage',
    load: () => import('./pages/cameras/camera-details/camera-details.page'),
  },
  PairLockPage: {
    path: '/app/settings/PairLockPage',
    from: 'SboardListPage',
    load: () => import('./pages/locks/pair-lock/pair-lock.page'),
  },
  ManageSmsAccessPage: {
    path: '/app/settings/ManageSmsAccessPage',
    from: 'SboardListPage',
    load: () => import('./pages/device-settings/manage-sms-access/manage-sms-access.page'),
  },
  ManageDeviceWifiPage: {
    path: '/app/settings/ManageDeviceWifiPage',
    from: 'SboardListPage',
    load: () => import('./pages/ble-setup/manage-device-wifi/manage-device-wifi.page'),
  },

  // Only ever modals
  EditRoomPage: { load: () => import('./pages/homes/edit-room/edit-room.page') },
  JoinHomeSearchPage: { load: () => import('./pages/homes/join-home-search/join-home-search.page') },
  SwtichesReorderListPage: {
    load: () => import('./pages/homes/swtiches-reorder-list/swtiches-reorder-list.page'),
  },
  OfflinePage: { load: () => import('./core/offline/offline.page') },
  DeleteUserPage: { load: () => import('./pages/accounts/delete-user/delete-user.page') },
  SelectApplianceTypePage: {
    load: () => import('./pages/control/select-appliance-type/select-appliance-type.page'),
  },
  CreateSwitchTimerPage: {
    load: () => import('./pages/device-settings/create-switch-timer/create-switch-timer.page'),
  },
  AddtionalSettingsPage: {
    load: () => import('./pages/device-settings/addtional-settings/addtional-settings.page'),
  },
  UpdatePage: { load: () => import('./core/update/update.page') },
  NFCScreenPage: { load: () => import('./pages/tags/nfc-screen/nfc-screen.page') },
  AppsForScenePage: { load: () => import('./pages/scenes/apps-for-scene/apps-for-scene.page') },
  BrandsPage: { load: () => import('./pages/remotes/brands/brands.page') },
  DeviceListPage: { load: () => import('./pages/remotes/device-list/device-list.page') },
  ViewAllNowPage: { load: () => import('./pages/tv-guide/view-all-now/view-all-now.page') },
  LaterThisWeekPage: { load: () => import('./pages/tv-guide/later-this-week/later-this-week.page') },
  SearchModalPage: { load: () => import('./pages/tv-guide/search-modal/search-modal.page') },
  NumPadPage: { load: () => import('./pages/tv-guide/num-pad/num-pad.page') },
  ChannelListPage: { load: () => import('./pages/tv-guide/channel-list/channel-list.page') },
  ChannelProgramsPage: { load: () => import('./pages/tv-guide/channel-programs/channel-programs.page') },
  ProgramDetailsPage: { load: () => import('./pages/tv-guide/program-details/program-details.page') },
  RemoteModalPage: { load: () => import('./pages/remotes/remote-modal/remote-modal.page') },
  NumPad2Page: { load: () => import('./pages/remotes/num-pad2/num-pad2.page') },
  SelectKeysPage: { load: () => import('./pages/remotes/select-keys/select-keys.page') },
  DeviceCatalogPage: { load: () => import('./pages/onboarding/device-catalog/device-catalog.page') },
  CreatesboardPage: { load: () => import('./pages/onboarding/createsboard/createsboard.page') },
  SwitchBoardConfigPage: {
    load: () => import('./pages/onboarding/switch-board-config/switch-board-config.page'),
  },
  Configure2SwitchBoardPage: {
    load: () => import('./pages/onboarding/configure2-switch-board/configure2-switch-board.page'),
  },
  Createsboard2Page: { load: () => import('./pages/onboarding/createsboard2/createsboard2.page') },
  KettlePage: { load: () => import('./pages/appliances/kettle/kettle.page') },
  CookerPage: { load: () => import('./pages/appliances/cooker/cooker.page') },
  RecipeCookerPage: { load: () => import('./pages/appliances/recipe-cooker/recipe-cooker.page') },
  FanPage: { load: () => import('./pages/appliances/fan/fan.page') },
  ChimneyPage: { load: () => import('./pages/appliances/chimney/chimney.page') },
  AirCoolerPage: { load: () => import('./pages/appliances/air-cooler/air-cooler.page') },
  InductionCooktopPage: { load: () => import('./pages/appliances/induction-cooktop/induction-cooktop.page') },
  WorkFlowPage: { load: () => import('./pages/appliances/work-flow/work-flow.page') },
  GrinderPage: { load: () => import('./pages/appliances/grinder/grinder.page') },
  GeyserPage: { load: () => import('./pages/appliances/geyser/geyser.page') },
  AddTongTongPage: { load: () => import('./pages/locks/add-tong-tong/add-tong-tong.page') },
  AddTongGatewayPage: { load: () => import('./pages/locks/add-tong-gateway/add-tong-gateway.page') },
  LockLockPage: { load: () => import('./pages/locks/lock-lock/lock-lock.page') },
  AddFingerprintPage: { load: () => import('./pages/locks/add-fingerprint/add-fingerprint.page') },
  AddKeycardPage: { load: () => import('./pages/locks/add-keycard/add-keycard.page') },
  FingerprintDetailsPage: {
    load: () => import('./pages/locks/fingerprint-details/fingerprint-details.page'),
  },
  AddPassscodePage: { load: () => import('./pages/locks/add-passcode/add-passcode.page') },
  AdminPasscodePage: { load: () => import('./pages/locks/admin-passcode/admin-passcode.page') },
  AutoLockTimePage: { load: () => import('./pages/locks/auto-lock-time/auto-lock-time.page') },
  CalibrateLockPage: { load: () => import('./pages/locks/calibrate-lock/calibrate-lock.page') },
  LockSoundPage: { load: () => import('./pages/locks/lock-sound/lock-sound.page') },
  RemoteUnlockPage: { load: () => import('./pages/locks/remote-unlock/remote-unlock.page') },
  PassageModePage: { load: () => import('./pages/locks/passage-mode/passage-mode.page') },
  OperationsLockPage: { load: () => import('./pages/locks/operations-lock/operations-lock.page') },
  FirmwareCheckLockPage: { load: () => import('./pages/locks/firmware-check-lock/firmware-check-lock.page') },
  DisplaySchedulePage: { load: () => import('./pages/schedules/display-schedule/display-schedule.page') },
  CreateSchedulePage: { load: () => import('./pages/schedules/create-schedule/create-schedule.page') },
  CreateTimerPage: { load: () => import('./pages/schedules/create-timer/create-timer.page') },
  ScheduleDetailsPage: { load: () => import('./pages/schedules/schedule-details/schedule-details.page') },
  EditSchedulePage: { load: () => import('./pages/schedules/edit-schedule/edit-schedule.page') },
  NewTriggerPage: { load: () => import('./pages/workflows/new-trigger/new-trigger.page') },
  TriggerValueSheetPage: { load: () => import('./pages/workflows/new-trigger/trigger-value-sheet.page') },
  WorkflowHistoryPage: { load: () => import('./pages/workflows/workflow-history/workflow-history.page') },
  WflowHistoryDetailsPage: {
    load: () => import('./pages/workflows/workflow-history/wflow-history-details.page'),
  },
  ScheduleHistoryPage: { load: () => import('./pages/schedules/schedule-history/schedule-history.page') },
  DeviceStatusesListPage: {
    load: () => import('./pages/dashboard/device-statuses-list/device-statuses-list.page'),
  },
  GenericChannelsListPage: {
    load: () => import('./pages/dashboard/generic-channels-list/generic-channels-list.page'),
  },
  ScenesListPage: { load: () => import('./pages/dashboard/scenes-list/scenes-list.page') },
  SwitchesListPage: { load: () => import('./pages/dashboard/switches-list/switches-list.page') },
  NonIotDeviceWarrantyPage: {
    load: () => import('./pages/device-settings/non-iot-device-warranty/non-iot-device-warranty.page'),
  },
  SensorConfig2Page: { load: () => import('./pages/device-settings/sensor-config2/sensor-config2.page') },
  SwitchBoardEditPage: {
    load: () => import('./pages/device-settings/switch-board-edit/switch-board-edit.page'),
  },
  SettingsGooglePage: { load: () => import('./pages/settings/settings-google/settings-google.page') },
  SettingsAlexaPage: { load: () => import('./pages/settings/settings-alexa/settings-alexa.page') },
  AppFlipPage: { load: () => import('./pages/settings/app-flip/app-flip.page') },
  ConfigBlePage: { load: () => import('./pages/ble-setup/config-ble/config-ble.page') },
  AddMeshDevicePage: { load: () => import('./pages/ble-setup/add-mesh-device/add-mesh-device.page') },
  ConfigureQRPage: { load: () => import('./pages/onboarding/configure-qr/configure-qr.page') },
  PreConfigPage: { load: () => import('./pages/onboarding/pre-config/pre-config.page') },
  FlashModeOnePage: { load: () => import('./pages/onboarding/flash-mode-one/flash-mode-one.page') },
  FlashModeTwoPage: { load: () => import('./pages/onboarding/flash-mode-two/flash-mode-two.page') },
  WifiConfigPage: { load: () => import('./pages/ble-setup/wifi-config/wifi-config.page') },
  NotificationDispPage: {
    load: () => import('./pages/notifications/notification-disp/notification-disp.page'),
  },
  CustomNotificationPage: {
    load: () => import('./pages/notifications/custom-notification/custom-notification.page'),
  },
  TicketDetailsPage: { load: () => import('./pages/support/ticket-details/ticket-details.page') },
  TicketFeedbackPage: { load: () => import('./pages/support/ticket-feedback/ticket-feedback.page') },
  DeviceHealthPage: { load: () => import('./pages/support/device-health/device-health.page') },
  WarrantyDetailsPage: { load: () => import('./pages/support/warranty-details/warranty-details.page') },
  ConfigCameraPage: { load: () => import('./pages/cameras/config-camera/config-camera.page') },
  CreateCameraPage: { load: () => import('./pages/cameras/create-camera/create-camera.page') },
  EditCameraPage: { load: () => import('./pages/cameras/edit-camera/edit-camera.page') },
  CameraUsersPage: { load: () => import('./pages/cameras/camera-users/camera-users.page') },
  AppVideoPage: { load: () => import('./pages/cameras/app-video/app-video.page') },
  AppLocksPage: { load: () => import('./pages/cameras/app-locks/app-locks.page') },
  QrDoorBellPage: { load: () => import('./pages/cameras/qr-door-bell/qr-door-bell.page') },
  QrDoorBellConfigPage: {
    load: () => import('./pages/cameras/qr-door-bell-config/qr-door-bell-config.page'),
  },
  SensorPage: { load: () => import('./pages/sensors-energy/sensor/sensor.page') },
  SensorHubPage: { load: () => import('./pages/sensors-energy/sensor-hub/sensor-hub.page') },
  SensorStatsPage: { load: () => import('./pages/sensors-energy/sensor-stats/sensor-stats.page') },
  PowerStatsPage: { load: () => import('./pages/sensors-energy/power-stats/power-stats.page') },
  switchEnergyDetailsPage: {
    load: () => import('./pages/sensors-energy/switch-energy-details/switch-energy-details.page'),
  },
  switchEnergyInstructionsPage: {
    load: () => import('./pages/sensors-energy/switch-energy-instructions/switch-energy-instructions.page'),
  },
  SwitchHistoryPage: { load: () => import('./pages/sensors-energy/switch-history/switch-history.page') },
  ColorPickerPage: { load: () => import('./pages/lighting/color-picker/color-picker.page') },
  CreateLightPatternPage: {
    load: () => import('./pages/lighting/create-light-pattern/create-light-pattern.page'),
  },
  RGBPickerPage: { load: () => import('./pages/lighting/rgb-picker/rgb-picker.page') },
} as const;

export type ScreenName = keyof typeof screens;

type PageOf<Name extends ScreenName> =
  Awaited<ReturnType<(typeof screens)[Name]['load']>> extends { default: Type<infer Page> } ? Page : never;
/** What a screen takes when it is opened as a modal: its public fields. */
export type InputsOf<Name extends ScreenName> = Partial<Omit<PageOf<Name>, 'screen' | 'given'>>;
/** What a page is given when it is gone to: its field `given`. Of several pages any. */
export type StateOf<Name extends ScreenName> = Name extends ScreenName
  ? PageOf<Name> extends { readonly given: infer State }
    ? State
    : undefined
  : never;
/** What a screen hands back when it closes. */
export type ResultOf<Name extends ScreenName> =
  PageOf<Name> extends { readonly screen: ThisScreen<infer Result> } ? Result : unknown;

// The table keeps its own type, which knows each page; that each row is a screen is checked here.
const table: Record<string, Screen<ScreenName>> = screens;
export default table as Record<string, Screen>;
