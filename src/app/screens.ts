import type { Type } from '@angular/core';
import type { Screen } from './core/navigation.service';
import type { ThisScreen } from './core/this-screen';

/**
 * Every screen by the name under which others open it. Routes, `push` and modals all read this table, and the compiler
 * reads from it what each screen takes and hands back. A name that ends in `_X` opens the same screen inside another
 * tab.
 */
export const screens = {
  TabsPage: { path: '/app', load: () => import('./core/tabs/tabs.page').then((m) => m.TabsPage) },

  // Before the tabs
  LoginPage: {
    path: '/login',
    for: 'guest',
    load: () => import('./pages/accounts/login/login.page').then((m) => m.LoginPage),
  },
  SliderPage: {
    path: '/slides',
    for: 'guest',
    load: () => import('./pages/accounts/slider/slider.page').then((m) => m.SliderPage),
  },
  SignupPage: {
    path: '/signup',
    for: 'guest',
    load: () => import('./pages/accounts/signup/signup.page').then((m) => m.SignupPage),
  },
  ForgotPasswordPage: {
    path: '/forgot-password',
    for: 'guest',
    load: () =>
      import('./pages/accounts/forgot-password/forgot-password.page').then((m) => m.ForgotPasswordPage),
  },
  ForgotPasswordDetailsPage: {
    path: '/forgot-password-details',
    for: 'guest',
    load: () =>
      import('./pages/accounts/forgot-password-details/forgot-password-details.page').then(
        (m) => m.ForgotPasswordDetailsPage,
      ),
  },
  SetupPage: {
    path: '/setup',
    load: () => import('./pages/homes/setup/setup.page').then((m) => m.SetupPage),
  },
  CreateHomePage_X: {
    path: '/CreateHomePage',
    load: () => import('./pages/homes/create-home/create-home.page').then((m) => m.CreateHomePage),
  },

  // Home
  HomePage: {
    path: '/app/home',
    load: () => import('./pages/dashboard/home/home.page').then((m) => m.HomePage),
  },
  RemotesListPage_X: {
    path: '/app/home/RemotesListPage',
    from: 'HomePage',
    load: () => import('./pages/remotes/remotes-list/remotes-list.page').then((m) => m.RemotesListPage),
  },

  // Rooms
  RoomsPage: {
    path: '/app/rooms',
    load: () => import('./pages/homes/rooms/rooms.page').then((m) => m.RoomsPage),
  },
  SwitchesInRoomPage: {
    path: '/app/rooms/SwitchesInRoomPage',
    from: 'RoomsPage',
    load: () =>
      import('./pages/control/switches-in-room/switches-in-room.page').then((m) => m.SwitchesInRoomPage),
  },
  ThermostatPage: {
    path: '/app/rooms/SwitchesInRoomPage/ThermostatPage',
    from: 'RoomsPage',
    load: () => import('./pages/control/thermostat/thermostat.page').then((m) => m.ThermostatPage),
  },
  SwitchStatsPage: {
    path: '/app/rooms/SwitchStatsPage',
    from: 'HomePage',
    load: () =>
      import('./pages/device-settings/switch-stats/switch-stats.page').then((m) => m.SwitchStatsPage),
  },
  MotorSwitchesPage: {
    path: '/app/rooms/MotorSwitchesPage',
    from: 'RoomsPage',
    load: () =>
      import('./pages/sensors-energy/motor-switches/motor-switches.page').then((m) => m.MotorSwitchesPage),
  },
  GroupControlPage: {
    path: '/app/rooms/GroupControlPage',
    from: 'RoomsPage',
    load: () => import('./pages/control/group-control/group-control.page').then((m) => m.GroupControlPage),
  },
  TyNotificationsPage: {
    path: '/app/rooms/TyNotificationsPage',
    from: 'RoomsPage',
    load: () =>
      import('./pages/cameras/ty-notifications/ty-notifications.page').then((m) => m.TyNotificationsPage),
  },
  RealRemotePage_X: {
    path: '/app/rooms/RealRemotePage',
    from: 'RoomsPage',
    load: () => import('./pages/remotes/real-remote/real-remote.page').then((m) => m.RealRemotePage),
  },
  ExtraButtonsPage_X: {
    path: '/app/rooms/ExtraButtonsPage',
    from: 'RoomsPage',
    load: () => import('./pages/remotes/extra-buttons/extra-buttons.page').then((m) => m.ExtraButtonsPage),
  },

  // Scenes
  ScenesPage: {
    path: '/app/scenes',
    load: () => import('./pages/scenes/scenes/scenes.page').then((m) => m.ScenesPage),
  },
  CreateScenePage: {
    path: '/app/scenes/CreateScenePage',
    from: 'NewAutomation',
    load: () => import('./pages/scenes/create-scene/create-scene.page').then((m) => m.CreateScenePage),
  },
  CreateWorkflowPage: {
    path: '/app/scenes/CreateWorkflowPage',
    load: () =>
      import('./pages/workflows/create-workflow/create-workflow.page').then((m) => m.CreateWorkflowPage),
  },
  CreateGeoFencePage: {
    path: '/app/scenes/CreateGeoFencePage',
    load: () =>
      import('./pages/geo-weather/create-geo-fence/create-geo-fence.page').then((m) => m.CreateGeoFencePage),
  },
  CreateWeatherAutomationPage: {
    path: '/app/scenes/CreateWeatherAutomationPage',
    from: 'ScenesPage',
    load: () =>
      import('./pages/geo-weather/create-weather-automation/create-weather-automation.page').then(
        (m) => m.CreateWeatherAutomationPage,
      ),
  },
  ConfigWeatherAutomationPage: {
    path: '/app/scenes/ConfigWeatherAutomationPage',
    from: 'ScenesPage',
    load: () =>
      import('./pages/geo-weather/config-weather-automation/config-weather-automation.page').then(
        (m) => m.ConfigWeatherAutomationPage,
      ),
  },
  NewAutomation: {
    path: '/app/scenes/NewAutomation',
    load: () => import('./pages/scenes/new-automation/new-automation.page').then((m) => m.NewAutomationPage),
  },
  EditWeatherAutomation: {
    path: '/app/scenes/EditWeatherAutomation',
    from: 'ScenesPage',
    load: () =>
      import('./pages/geo-weather/edit-weather-automation/edit-weather-automation.page').then(
        (m) => m.EditWeatherAutomationPage,
      ),
  },
  EditWorkflowPage: {
    path: '/app/scenes/EditWorkflowPage',
    from: 'ScenesPage',
    load: () => import('./pages/workflows/edit-workflow/edit-workflow.page').then((m) => m.EditWorkflowPage),
  },
  EditGeoFencePage: {
    path: '/app/scenes/EditGeoFencePage',
    from: 'ScenesPage',
    load: () =>
      import('./pages/geo-weather/edit-geo-fence/edit-geo-fence.page').then((m) => m.EditGeoFencePage),
  },
  ConfigWorkflowPage: {
    path: '/app/scenes/ConfigWorkflowPage',
    from: 'ScenesPage',
    load: () =>
      import('./pages/workflows/config-workflow/config-workflow.page').then((m) => m.ConfigWorkflowPage),
  },
  ConfigGeoLocationPage: {
    path: '/app/scenes/ConfigGeoLocationPage',
    from: 'ScenesPage',
    load: () =>
      import('./pages/geo-weather/config-geo-location/config-geo-location.page').then(
        (m) => m.ConfigGeoLocationPage,
      ),
  },
  SceneDetailsPage: {
    path: '/app/scenes/SceneDetailsPage',
    from: 'ScenesPage',
    load: () => import('./pages/scenes/scene-details/scene-details.page').then((m) => m.SceneDetailsPage),
  },
  EditScenePage: {
    path: '/app/scenes/EditScenePage',
    from: 'ScenesPage',
    load: () => import('./pages/scenes/edit-scene/edit-scene.page').then((m) => m.EditScenePage),
  },
  RoomListPage: {
    path: '/app/scenes/RoomListPage',
    from: 'ScenesPage',
    load: () => import('./pages/scenes/room-list/room-list.page').then((m) => m.RoomListPage),
  },

  // Remotes
  RemotePage: {
    path: '/app/remotes',
    load: () => import('./pages/remotes/remote/remote.page').then((m) => m.RemotePage),
  },
  RealRemotePage: {
    path: '/app/remotes/RealRemotePage',
    from: 'RemotePage',
    load: () => import('./pages/remotes/real-remote/real-remote.page').then((m) => m.RealRemotePage),
  },
  RemotesListPage: {
    path: '/app/remotes/RemotesListPage',
    from: 'RemotePage',
    load: () => import('./pages/remotes/remotes-list/remotes-list.page').then((m) => m.RemotesListPage),
  },
  CustomRemotePage: {
    path: '/app/remotes/CustomRemotePage',
    from: 'RemotePage',
    load: () => import('./pages/remotes/custom-remote/custom-remote.page').then((m) => m.CustomRemotePage),
  },
  ExtraButtonsPage: {
    path: '/app/remotes/ExtraButtonsPage',
    from: 'RemotePage',
    load: () => import('./pages/remotes/extra-buttons/extra-buttons.page').then((m) => m.ExtraButtonsPage),
  },
  EpgMainPage: {
    path: '/app/remotes/EpgMainPage',
    from: 'RemotePage',
    load: () => import('./pages/tv-guide/epg-main/epg-main.page').then((m) => m.EpgMainPage),
  },
  CreateIrAppPage_X: {
    path: '/app/remotes/CreateIrAppPage',
    from: 'RemotePage',
    load: () => import('./pages/remotes/create-ir-app/create-ir-app.page').then((m) => m.CreateIrAppPage),
  },
  ConfigureRemotePage_X: {
    path: '/app/remotes/ConfigureRemotePage',
    from: 'RemotePage',
    load: () =>
      import('./pages/remotes/configure-remote/configure-remote.page').then((m) => m.ConfigureRemotePage),
  },
  SetUpRemotePage_X: {
    path: '/app/remotes/SetUpRemotePage',
    from: 'RemotePage',
    load: () => import('./pages/remotes/set-up-remote/set-up-remote.page').then((m) => m.SetUpRemotePage),
  },

  // Settings
  ProfilePage: {
    path: '/app/settings',
    load: () => import('./pages/settings/profile/profile.page').then((m) => m.ProfilePage),
  },
  ProfileSettingsPage: {
    path: '/app/settings/ProfileSettingsPage',
    load: () =>
      import('./pages/accounts/profile-settings/profile-settings.page').then((m) => m.ProfileSettingsPage),
  },
  DisplayProfilePage: {
    path: '/app/settings/DisplayProfilePage',
    load: () =>
      import('./pages/accounts/display-profile/display-profile.page').then((m) => m.DisplayProfilePage),
  },
  ChangePasswordPage: {
    path: '/app/settings/ChangePasswordPage',
    load: () =>
      import('./pages/accounts/change-password/change-password.page').then((m) => m.ChangePasswordPage),
  },
  EditProfilePage: {
    path: '/app/settings/EditProfilePage',
    load: () => import('./pages/accounts/edit-profile/edit-profile.page').then((m) => m.EditProfilePage),
  },
  NotificationSettingsPage: {
    path: '/app/settings/NotificationSettingsPage',
    load: () =>
      import('./pages/notifications/notification-settings/notification-settings.page').then(
        (m) => m.NotificationSettingsPage,
      ),
  },
  DefaultsSettingsPage: {
    path: '/app/settings/DefaultsSettingsPage',
    load: () =>
      import('./pages/remotes/defaults-settings/defaults-settings.page').then((m) => m.DefaultsSettingsPage),
  },
  CreateHomePage: {
    path: '/app/settings/CreateHomePage',
    load: () => import('./pages/homes/create-home/create-home.page').then((m) => m.CreateHomePage),
  },
  RegisterHomePage: {
    path: '/app/settings/RegisterHomePage',
    load: () => import('./pages/homes/register-home/register-home.page').then((m) => m.RegisterHomePage),
  },
  HomeDetailsPage: {
    path: '/app/settings/HomeDetailsPage',
    from: 'RegisterHomePage',
    load: () => import('./pages/homes/home-details/home-details.page').then((m) => m.HomeDetailsPage),
  },
  EditHomePage: {
    path: '/app/settings/EditHomePage',
    from: 'RegisterHomePage',
    load: () => import('./pages/homes/edit-home/edit-home.page').then((m) => m.EditHomePage),
  },
  HomeUsersPage: {
    path: '/app/settings/HomeUsersPage',
    from: 'RegisterHomePage',
    load: () => import('./pages/homes/home-users/home-users.page').then((m) => m.HomeUsersPage),
  },
  PrimeUserDetailsPage: {
    path: '/app/settings/PrimeUserDetailsPage',
    from: 'RegisterHomePage',
    load: () =>
      import('./pages/homes/prime-user-details/prime-user-details.page').then((m) => m.PrimeUserDetailsPage),
  },
  PendingUserDetailsPage: {
    path: '/app/settings/PendingUserDetailsPage',
    from: 'RegisterHomePage',
    load: () =>
      import('./pages/homes/pending-user-details/pending-user-details.page').then(
        (m) => m.PendingUserDetailsPage,
      ),
  },
  OtherUserDetailsPage: {
    path: '/app/settings/OtherUserDetailsPage',
    from: 'RegisterHomePage',
    load: () =>
      import('./pages/homes/other-user-details/other-user-details.page').then((m) => m.OtherUserDetailsPage),
  },
  CreateRoomPage: {
    path: '/app/settings/CreateRoomPage',
    load: () => import('./pages/homes/create-room/create-room.page').then((m) => m.CreateRoomPage),
  },
  DisplayRoomsPage: {
    path: '/app/settings/DisplayRoomsPage',
    load: () => import('./pages/homes/display-rooms/display-rooms.page').then((m) => m.DisplayRoomsPage),
  },
  RoomDetailsPage: {
    path: '/app/settings/RoomDetailsPage',
    from: 'DisplayRoomsPage',
    load: () => import('./pages/homes/room-details/room-details.page').then((m) => m.RoomDetailsPage),
  },
  CreateIrAppPage: {
    path: '/app/settings/CreateIrAppPage',
    from: 'DisplayIrAppsPage',
    load: () => import('./pages/remotes/create-ir-app/create-ir-app.page').then((m) => m.CreateIrAppPage),
  },
  AllAccountsPage: {
    path: '/app/settings/AllAccountsPage',
    load: () => import('./pages/settings/all-accounts/all-accounts.page').then((m) => m.AllAccountsPage),
  },
  InstructionsGooglePage: {
    path: '/app/settings/InstructionsGooglePage',
    load: () =>
      import('./pages/settings/instructions-google/instructions-google.page').then(
        (m) => m.InstructionsGooglePage,
      ),
  },
  InstructionsAlexaPage: {
    path: '/app/settings/InstructionsAlexaPage',
    load: () =>
      import('./pages/settings/instructions-alexa/instructions-alexa.page').then(
        (m) => m.InstructionsAlexaPage,
      ),
  },
  ConfigureAlexaPage: {
    path: '/app/settings/ConfigureAlexaPage',
    load: () =>
      import('./pages/settings/configure-alexa/configure-alexa.page').then((m) => m.ConfigureAlexaPage),
  },
  SupportMainPage: {
    path: '/app/settings/SupportMainPage',
    load: () => import('./pages/support/support-main/support-main.page').then((m) => m.SupportMainPage),
  },
  FaqCategoriesPage: {
    path: '/app/settings/FaqCategoriesPage',
    load: () => import('./pages/support/faq-categories/faq-categories.page').then((m) => m.FaqCategoriesPage),
  },
  FaqsPage: {
    path: '/app/settings/FaqsPage',
    load: () => import('./pages/support/faqs/faqs.page').then((m) => m.FaqsPage),
  },
  LanguagesPage: {
    path: '/app/settings/LanguagesPage',
    load: () => import('./pages/settings/languages/languages.page').then((m) => m.LanguagesPage),
  },
  UpdatesPage: {
    path: '/app/settings/UpdatesPage',
    load: () => import('./pages/settings/updates/updates.page').then((m) => m.UpdatesPage),
  },
  AboutPage: {
    path: '/app/settings/AboutPage',
    load: () => import('./pages/settings/about/about.page').then((m) => m.AboutPage),
  },
  SecurityLogPage: {
    path: '/app/settings/SecurityLogPage',
    load: () => import('./pages/accounts/security-log/security-log.page').then((m) => m.SecurityLogPage),
  },
  ContactUsPage: {
    path: '/app/settings/ContactUsPage',
    load: () => import('./pages/support/contact-us/contact-us.page').then((m) => m.ContactUsPage),
  },
  DeviceOtaPage: {
    path: '/app/settings/DeviceOtaPage',
    load: () => import('./pages/ble-setup/device-ota/device-ota.page').then((m) => m.DeviceOtaPage),
  },
  FeedbackPage: {
    path: '/app/settings/FeedbackPage',
    load: () => import('./pages/support/feedback/feedback.page').then((m) => m.FeedbackPage),
  },
  TroubleshootPage: {
    path: '/app/settings/TroubleshootPage',
    load: () => import('./pages/support/troubleshoot/troubleshoot.page').then((m) => m.TroubleshootPage),
  },
  SurveyFormListPage: {
    path: '/app/settings/SurveyFormListPage',
    load: () =>
      import('./pages/support/survey-form-list/survey-form-list.page').then((m) => m.SurveyFormListPage),
  },
  FillSurveyFormPage: {
    path: '/app/settings/FillSurveyFormPage',
    from: 'SurveyFormListPage',
    load: () =>
      import('./pages/support/fill-survey-form/fill-survey-form.page').then((m) => m.FillSurveyFormPage),
  },
  TicketsListPage: {
    path: '/app/settings/TicketsListPage',
    load: () => import('./pages/support/tickets-list/tickets-list.page').then((m) => m.TicketsListPage),
  },
  CreateTicketPage: {
    path: '/app/settings/CreateTicketPage',
    load: () => import('./pages/support/create-ticket/create-ticket.page').then((m) => m.CreateTicketPage),
  },
  DisplayIrAppsPage: {
    path: '/app/settings/DisplayIrAppsPage',
    load: () =>
      import('./pages/remotes/display-ir-apps/display-ir-apps.page').then((m) => m.DisplayIrAppsPage),
  },
  SrListPage: {
    path: '/app/settings/SrListPage',
    load: () => import('./pages/schedules/sr-list/sr-list.page').then((m) => m.SrListPage),
  },
  IrAppDetailsPage: {
    path: '/app/settings/IrAppDetailsPage',
    from: 'DisplayIrAppsPage',
    load: () => import('./pages/remotes/ir-app-details/ir-app-details.page').then((m) => m.IrAppDetailsPage),
  },
  EditIrAppPage: {
    path: '/app/settings/EditIrAppPage',
    from: 'DisplayIrAppsPage',
    load: () => import('./pages/remotes/edit-ir-app/edit-ir-app.page').then((m) => m.EditIrAppPage),
  },
  SetUpRemotePage: {
    path: '/app/settings/SetUpRemotePage',
    from: 'DisplayIrAppsPage',
    load: () => import('./pages/remotes/set-up-remote/set-up-remote.page').then((m) => m.SetUpRemotePage),
  },
  ConfigureRemotePage: {
    path: '/app/settings/ConfigureRemotePage',
    from: 'DisplayIrAppsPage',
    load: () =>
      import('./pages/remotes/configure-remote/configure-remote.page').then((m) => m.ConfigureRemotePage),
  },
  SboardListPage: {
    path: '/app/settings/SboardListPage',
    load: () => import('./pages/device-settings/sboard-list/sboard-list.page').then((m) => m.SboardListPage),
  },
  SwitchBoardDisplayPage: {
    path: '/app/settings/SwitchBoardDisplayPage',
    from: 'SboardListPage',
    load: () =>
      import('./pages/device-settings/switch-board-display/switch-board-display.page').then(
        (m) => m.SwitchBoardDisplayPage,
      ),
  },
  CameraDetailsPage: {
    path: '/app/settings/CameraDetailsPage',
    from: 'SboardListPage',
    load: () => import('./pages/cameras/camera-details/camera-details.page').then((m) => m.CameraDetailsPage),
  },
  PairLockPage: {
    path: '/app/settings/PairLockPage',
    from: 'SboardListPage',
    load: () => import('./pages/locks/pair-lock/pair-lock.page').then((m) => m.PairLockPage),
  },
  ManageSmsAccessPage: {
    path: '/app/settings/ManageSmsAccessPage',
    from: 'SboardListPage',
    load: () =>
      import('./pages/device-settings/manage-sms-access/manage-sms-access.page').then(
        (m) => m.ManageSmsAccessPage,
      ),
  },
  ManageDeviceWifiPage: {
    path: '/app/settings/ManageDeviceWifiPage',
    from: 'SboardListPage',
    load: () =>
      import('./pages/ble-setup/manage-device-wifi/manage-device-wifi.page').then(
        (m) => m.ManageDeviceWifiPage,
      ),
  },

  // Only ever modals
  EditRoomPage: { load: () => import('./pages/homes/edit-room/edit-room.page').then((m) => m.EditRoomPage) },
  JoinHomeSearchPage: {
    load: () =>
      import('./pages/homes/join-home-search/join-home-search.page').then((m) => m.JoinHomeSearchPage),
  },
  SwtichesReorderListPage: {
    load: () =>
      import('./pages/homes/swtiches-reorder-list/swtiches-reorder-list.page').then(
        (m) => m.SwtichesReorderListPage,
      ),
  },
  OfflinePage: { load: () => import('./core/offline/offline.page').then((m) => m.OfflinePage) },
  DeleteUserPage: {
    load: () => import('./pages/accounts/delete-user/delete-user.page').then((m) => m.DeleteUserPage),
  },
  SelectApplianceTypePage: {
    load: () =>
      import('./pages/control/select-appliance-type/select-appliance-type.page').then(
        (m) => m.SelectApplianceTypePage,
      ),
  },
  CreateSwitchTimerPage: {
    load: () =>
      import('./pages/device-settings/create-switch-timer/create-switch-timer.page').then(
        (m) => m.CreateSwitchTimerPage,
      ),
  },
  AddtionalSettingsPage: {
    load: () =>
      import('./pages/device-settings/addtional-settings/addtional-settings.page').then(
        (m) => m.AddtionalSettingsPage,
      ),
  },
  UpdatePage: { load: () => import('./core/update/update.page').then((m) => m.UpdatePage) },
  NFCScreenPage: {
    load: () => import('./pages/tags/nfc-screen/nfc-screen.page').then((m) => m.NFCScreenPage),
  },
  AppsForScenePage: {
    load: () => import('./pages/scenes/apps-for-scene/apps-for-scene.page').then((m) => m.AppsForScenePage),
  },
  BrandsPage: { load: () => import('./pages/remotes/brands/brands.page').then((m) => m.BrandsPage) },
  DeviceListPage: {
    load: () => import('./pages/remotes/device-list/device-list.page').then((m) => m.DeviceListPage),
  },
  ViewAllNowPage: {
    load: () => import('./pages/tv-guide/view-all-now/view-all-now.page').then((m) => m.ViewAllNowPage),
  },
  LaterThisWeekPage: {
    load: () =>
      import('./pages/tv-guide/later-this-week/later-this-week.page').then((m) => m.LaterThisWeekPage),
  },
  SearchModalPage: {
    load: () => import('./pages/tv-guide/search-modal/search-modal.page').then((m) => m.SearchModalPage),
  },
  NumPadPage: {
    load: () => import('./pages/tv-guide/num-pad/num-pad.page').then((m) => m.NumPadPage),
  },
  ChannelListPage: {
    load: () => import('./pages/tv-guide/channel-list/channel-list.page').then((m) => m.ChannelListPage),
  },
  ChannelProgramsPage: {
    load: () =>
      import('./pages/tv-guide/channel-programs/channel-programs.page').then((m) => m.ChannelProgramsPage),
  },
  ProgramDetailsPage: {
    load: () =>
      import('./pages/tv-guide/program-details/program-details.page').then((m) => m.ProgramDetailsPage),
  },
  RemoteModalPage: {
    load: () => import('./pages/remotes/remote-modal/remote-modal.page').then((m) => m.RemoteModalPage),
  },
  NumPad2Page: { load: () => import('./pages/remotes/num-pad2/num-pad2.page').then((m) => m.NumPad2Page) },
  SelectKeysPage: {
    load: () => import('./pages/remotes/select-keys/select-keys.page').then((m) => m.SelectKeysPage),
  },
  DeviceCatalogPage: {
    load: () =>
      import('./pages/onboarding/device-catalog/device-catalog.page').then((m) => m.DeviceCatalogPage),
  },
  CreatesboardPage: {
    load: () => import('./pages/onboarding/createsboard/createsboard.page').then((m) => m.CreatesboardPage),
  },
  SwitchBoardConfigPage: {
    load: () =>
      import('./pages/onboarding/switch-board-config/switch-board-config.page').then(
        (m) => m.SwitchBoardConfigPage,
      ),
  },
  Configure2SwitchBoardPage: {
    load: () =>
      import('./pages/onboarding/configure2-switch-board/configure2-switch-board.page').then(
        (m) => m.Configure2SwitchBoardPage,
      ),
  },
  Createsboard2Page: {
    load: () =>
      import('./pages/onboarding/createsboard2/createsboard2.page').then((m) => m.Createsboard2Page),
  },
  KettlePage: {
    load: () => import('./pages/appliances/kettle/kettle.page').then((m) => m.KettlePage),
  },
  CookerPage: {
    load: () => import('./pages/appliances/cooker/cooker.page').then((m) => m.CookerPage),
  },
  RecipeCookerPage: {
    load: () => import('./pages/appliances/recipe-cooker/recipe-cooker.page').then((m) => m.RecipeCookerPage),
  },
  FanPage: { load: () => import('./pages/appliances/fan/fan.page').then((m) => m.FanPage) },
  ChimneyPage: {
    load: () => import('./pages/appliances/chimney/chimney.page').then((m) => m.ChimneyPage),
  },
  AirCoolerPage: {
    load: () => import('./pages/appliances/air-cooler/air-cooler.page').then((m) => m.AirCoolerPage),
  },
  InductionCooktopPage: {
    load: () =>
      import('./pages/appliances/induction-cooktop/induction-cooktop.page').then(
        (m) => m.InductionCooktopPage,
      ),
  },
  WorkFlowPage: {
    load: () => import('./pages/appliances/work-flow/work-flow.page').then((m) => m.WorkFlowPage),
  },
  GrinderPage: {
    load: () => import('./pages/appliances/grinder/grinder.page').then((m) => m.GrinderPage),
  },
  GeyserPage: {
    load: () => import('./pages/appliances/geyser/geyser.page').then((m) => m.GeyserPage),
  },
  AddTongTongPage: {
    load: () => import('./pages/locks/add-tong-tong/add-tong-tong.page').then((m) => m.AddTongTongPage),
  },
  AddTongGatewayPage: {
    load: () =>
      import('./pages/locks/add-tong-gateway/add-tong-gateway.page').then((m) => m.AddTongGatewayPage),
  },
  LockLockPage: { load: () => import('./pages/locks/lock-lock/lock-lock.page').then((m) => m.LockLockPage) },
  AddFingerprintPage: {
    load: () =>
      import('./pages/locks/add-fingerprint/add-fingerprint.page').then((m) => m.AddFingerprintPage),
  },
  AddKeycardPage: {
    load: () => import('./pages/locks/add-keycard/add-keycard.page').then((m) => m.AddKeycardPage),
  },
  FingerprintDetailsPage: {
    load: () =>
      import('./pages/locks/fingerprint-details/fingerprint-details.page').then(
        (m) => m.FingerprintDetailsPage,
      ),
  },
  AddPassscodePage: {
    load: () => import('./pages/locks/add-passcode/add-passcode.page').then((m) => m.AddPassscodePage),
  },
  AdminPasscodePage: {
    load: () => import('./pages/locks/admin-passcode/admin-passcode.page').then((m) => m.AdminPasscodePage),
  },
  AutoLockTimePage: {
    load: () => import('./pages/locks/auto-lock-time/auto-lock-time.page').then((m) => m.AutoLockTimePage),
  },
  CalibrateLockPage: {
    load: () => import('./pages/locks/calibrate-lock/calibrate-lock.page').then((m) => m.CalibrateLockPage),
  },
  LockSoundPage: {
    load: () => import('./pages/locks/lock-sound/lock-sound.page').then((m) => m.LockSoundPage),
  },
  RemoteUnlockPage: {
    load: () => import('./pages/locks/remote-unlock/remote-unlock.page').then((m) => m.RemoteUnlockPage),
  },
  PassageModePage: {
    load: () => import('./pages/locks/passage-mode/passage-mode.page').then((m) => m.PassageModePage),
  },
  OperationsLockPage: {
    load: () =>
      import('./pages/locks/operations-lock/operations-lock.page').then((m) => m.OperationsLockPage),
  },
  FirmwareCheckLockPage: {
    load: () =>
      import('./pages/locks/firmware-check-lock/firmware-check-lock.page').then(
        (m) => m.FirmwareCheckLockPage,
      ),
  },
  DisplaySchedulePage: {
    load: () =>
      import('./pages/schedules/display-schedule/display-schedule.page').then((m) => m.DisplaySchedulePage),
  },
  CreateSchedulePage: {
    load: () =>
      import('./pages/schedules/create-schedule/create-schedule.page').then((m) => m.CreateSchedulePage),
  },
  CreateTimerPage: {
    load: () => import('./pages/schedules/create-timer/create-timer.page').then((m) => m.CreateTimerPage),
  },
  ScheduleDetailsPage: {
    load: () =>
      import('./pages/schedules/schedule-details/schedule-details.page').then((m) => m.ScheduleDetailsPage),
  },
  EditSchedulePage: {
    load: () => import('./pages/schedules/edit-schedule/edit-schedule.page').then((m) => m.EditSchedulePage),
  },
  NewTriggerPage: {
    load: () => import('./pages/workflows/new-trigger/new-trigger.page').then((m) => m.NewTriggerPage),
  },
  TriggerValueSheetPage: {
    load: () =>
      import('./pages/workflows/new-trigger/trigger-value-sheet.page').then((m) => m.TriggerValueSheetPage),
  },
  WorkflowHistoryPage: {
    load: () =>
      import('./pages/workflows/workflow-history/workflow-history.page').then((m) => m.WorkflowHistoryPage),
  },
  WflowHistoryDetailsPage: {
    load: () =>
      import('./pages/workflows/workflow-history/wflow-history-details.page').then(
        (m) => m.WflowHistoryDetailsPage,
      ),
  },
  ScheduleHistoryPage: {
    load: () =>
      import('./pages/schedules/schedule-history/schedule-history.page').then((m) => m.ScheduleHistoryPage),
  },
  DeviceStatusesListPage: {
    load: () =>
      import('./pages/dashboard/device-statuses-list/device-statuses-list.page').then(
        (m) => m.DeviceStatusesListPage,
      ),
  },
  GenericChannelsListPage: {
    load: () =>
      import('./pages/dashboard/generic-channels-list/generic-channels-list.page').then(
        (m) => m.GenericChannelsListPage,
      ),
  },
  ScenesListPage: {
    load: () => import('./pages/dashboard/scenes-list/scenes-list.page').then((m) => m.ScenesListPage),
  },
  SwitchesListPage: {
    load: () => import('./pages/dashboard/switches-list/switches-list.page').then((m) => m.SwitchesListPage),
  },
  NonIotDeviceWarrantyPage: {
    load: () =>
      import('./pages/device-settings/non-iot-device-warranty/non-iot-device-warranty.page').then(
        (m) => m.NonIotDeviceWarrantyPage,
      ),
  },
  SensorConfig2Page: {
    load: () =>
      import('./pages/device-settings/sensor-config2/sensor-config2.page').then((m) => m.SensorConfig2Page),
  },
  SwitchBoardEditPage: {
    load: () =>
      import('./pages/device-settings/switch-board-edit/switch-board-edit.page').then(
        (m) => m.SwitchBoardEditPage,
      ),
  },
  SettingsGooglePage: {
    load: () =>
      import('./pages/settings/settings-google/settings-google.page').then((m) => m.SettingsGooglePage),
  },
  SettingsAlexaPage: {
    load: () =>
      import('./pages/settings/settings-alexa/settings-alexa.page').then((m) => m.SettingsAlexaPage),
  },
  AppFlipPage: { load: () => import('./pages/settings/app-flip/app-flip.page').then((m) => m.AppFlipPage) },
  ConfigBlePage: {
    load: () => import('./pages/ble-setup/config-ble/config-ble.page').then((m) => m.ConfigBlePage),
  },
  AddMeshDevicePage: {
    load: () =>
      import('./pages/ble-setup/add-mesh-device/add-mesh-device.page').then((m) => m.AddMeshDevicePage),
  },
  ConfigureQRPage: {
    load: () => import('./pages/onboarding/configure-qr/configure-qr.page').then((m) => m.ConfigureQRPage),
  },
  PreConfigPage: {
    load: () => import('./pages/onboarding/pre-config/pre-config.page').then((m) => m.PreConfigPage),
  },
  FlashModeOnePage: {
    load: () =>
      import('./pages/onboarding/flash-mode-one/flash-mode-one.page').then((m) => m.FlashModeOnePage),
  },
  FlashModeTwoPage: {
    load: () =>
      import('./pages/onboarding/flash-mode-two/flash-mode-two.page').then((m) => m.FlashModeTwoPage),
  },
  WifiConfigPage: {
    load: () => import('./pages/ble-setup/wifi-config/wifi-config.page').then((m) => m.WifiConfigPage),
  },
  NotificationDispPage: {
    load: () =>
      import('./pages/notifications/notification-disp/notification-disp.page').then(
        (m) => m.NotificationDispPage,
      ),
  },
  CustomNotificationPage: {
    load: () =>
      import('./pages/notifications/custom-notification/custom-notification.page').then(
        (m) => m.CustomNotificationPage,
      ),
  },
  TicketDetailsPage: {
    load: () => import('./pages/support/ticket-details/ticket-details.page').then((m) => m.TicketDetailsPage),
  },
  TicketFeedbackPage: {
    load: () =>
      import('./pages/support/ticket-feedback/ticket-feedback.page').then((m) => m.TicketFeedbackPage),
  },
  DeviceHealthPage: {
    load: () => import('./pages/support/device-health/device-health.page').then((m) => m.DeviceHealthPage),
  },
  WarrantyDetailsPage: {
    load: () =>
      import('./pages/support/warranty-details/warranty-details.page').then((m) => m.WarrantyDetailsPage),
  },
  ConfigCameraPage: {
    load: () => import('./pages/cameras/config-camera/config-camera.page').then((m) => m.ConfigCameraPage),
  },
  CreateCameraPage: {
    load: () => import('./pages/cameras/create-camera/create-camera.page').then((m) => m.CreateCameraPage),
  },
  EditCameraPage: {
    load: () => import('./pages/cameras/edit-camera/edit-camera.page').then((m) => m.EditCameraPage),
  },
  CameraUsersPage: {
    load: () => import('./pages/cameras/camera-users/camera-users.page').then((m) => m.CameraUsersPage),
  },
  AppVideoPage: {
    load: () => import('./pages/cameras/app-video/app-video.page').then((m) => m.AppVideoPage),
  },
  AppLocksPage: {
    load: () => import('./pages/cameras/app-locks/app-locks.page').then((m) => m.AppLocksPage),
  },
  QrDoorBellPage: {
    load: () => import('./pages/cameras/qr-door-bell/qr-door-bell.page').then((m) => m.QrDoorBellPage),
  },
  QrDoorBellConfigPage: {
    load: () =>
      import('./pages/cameras/qr-door-bell-config/qr-door-bell-config.page').then(
        (m) => m.QrDoorBellConfigPage,
      ),
  },
  SensorPage: { load: () => import('./pages/sensors-energy/sensor/sensor.page').then((m) => m.SensorPage) },
  SensorHubPage: {
    load: () => import('./pages/sensors-energy/sensor-hub/sensor-hub.page').then((m) => m.SensorHubPage),
  },
  SensorStatsPage: {
    load: () =>
      import('./pages/sensors-energy/sensor-stats/sensor-stats.page').then((m) => m.SensorStatsPage),
  },
  PowerStatsPage: {
    load: () => import('./pages/sensors-energy/power-stats/power-stats.page').then((m) => m.PowerStatsPage),
  },
  switchEnergyDetailsPage: {
    load: () =>
      import('./pages/sensors-energy/switch-energy-details/switch-energy-details.page').then(
        (m) => m.SwitchEnergyDetailsPage,
      ),
  },
  switchEnergyInstructionsPage: {
    load: () =>
      import('./pages/sensors-energy/switch-energy-instructions/switch-energy-instructions.page').then(
        (m) => m.SwitchEnergyInstructionsPage,
      ),
  },
  SwitchHistoryPage: {
    load: () =>
      import('./pages/sensors-energy/switch-history/switch-history.page').then((m) => m.SwitchHistoryPage),
  },
  ColorPickerPage: {
    load: () => import('./pages/lighting/color-picker/color-picker.page').then((m) => m.ColorPickerPage),
  },
  CreateLightPatternPage: {
    load: () =>
      import('./pages/lighting/create-light-pattern/create-light-pattern.page').then(
        (m) => m.CreateLightPatternPage,
      ),
  },
  RGBPickerPage: {
    load: () => import('./pages/lighting/rgb-picker/rgb-picker.page').then((m) => m.RGBPickerPage),
  },
} as const;

export type ScreenName = keyof typeof screens;

type PageOf<Name extends ScreenName> =
  Awaited<ReturnType<(typeof screens)[Name]['load']>> extends Type<infer Page> ? Page : never;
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
