import type { DeviceConfig, FeatureSupportMap } from '../../../model/additional-settings';
import type { CookingRecipe, CookingSessionRecord } from '../../../model/cooking';
import type { CustomCommand } from '../../../model/custom-commands';
import type {
  DeviceAction,
  DeviceFirmwares,
  DeviceTypeRecord,
  DeviceWarranty,
  DynamicAttributes,
  FactoryDeviceInfo,
  GroupControlRecord,
  HomeDevices,
  UserDevice,
} from '../../../model/device';
import type { DeviceExistsQuery, DeviceExistsReply, UnpackedDevice } from '../../../model/device-setup';
import type { NonIotDevice } from '../../../model/device-sections';
import type { SwitchEnergyDetails } from '../../../model/energy';
import type { CameraRecord } from '../../../model/ip-cameras';
import type { SensorLastReading } from '../../../model/sensor';
import type { SensorSettings } from '../../../model/sensor-slots';
import type { SensorSeries } from '../../../model/sensor-stats';
import type { SwitchHistoryEvent } from '../../../model/switch-history';
import type { QrCall } from '../../../model/tables/qr-tags';
import type { VideoCallClaim, VideoCallRef } from '../../../model/video-call';
import { ask, get, has, list, path, post } from '../call-table';

/** The devices of a home: what is registered, how it is set up, and what it has done. */
export const deviceCalls = {
  /** `append` names the parts that come along: "room", "swappliance", "qevodevice", "deviceType". */
  getSboards: get<HomeDevices, [home: string | undefined, append: string]>(
    (home, append) => path`userdevices/mydevices?home=${home}&append=${append}`,
    { needsId: true, fits: has('rooms', 'other_devices') },
  ),
  getSwitches: get<HomeDevices, [home: string, append: string]>(
    (home, append) => path`userdevices/mydevices?home=${home}&append=${append}`,
    { fits: has('rooms', 'other_devices') },
  ),
  getUserDeviceRecord: get<UserDevice, [device: string]>(
    (device) => path`userdevices/device?userdevice=${device}`,
  ),
  getUserDeviceWarranty: get<{ warranty?: DeviceWarranty }, [device: string, append: string]>(
    (device, append) => path`userdevices/userdevice?userdevice=${device}&append=${append}`,
  ),
  postCheckExistingDevice: post<DeviceExistsReply, DeviceExistsQuery>('userdevices/exists'),
  postCheckExistingDevices: post<{ devices: UnpackedDevice[] }, { device_ids: string[] }>(
    'userdevices/exists_bulk',
  ),
  postUpdateDeviceCs: post('userdevices/updatecs'),
  postEditSwitchBoard: post('userdevices/userdevice'),
  postChangeGateway: post('userdevices/change_gateway'),
  postEditSwitch: post('userdevices/switch'),
  postSaveLightPatterns: post('userdevices/switch'),
  postCreateSwitch: post('sboards/addswitch'),
  getCurtainsInRoom: list<UserDevice, [room: string]>((room) => path`userdevices/get_curtains?room=${room}`, {
    keepOnlineStatus: true,
  }),
  getSwitchesDetails: get<
    { switch_appliances: { _id: string; name: string }[]; rooms: { _id: string; name: string }[] },
    [switches?: string[], rooms?: string[]]
  >((switches, rooms) => path`userdevices/basic_switch_details?rooms=${rooms}&switch_appliances=${switches}`),
  getGeneralAppliances: list<{ appname: string }>(() => 'userdevices/general_appliances'),
  getNonIotDevices: list<NonIotDevice>(() => 'userdevices/non_iot_devices', {
    silent: true,
    keepOnlineStatus: true,
  }),
  getCustomCommands: get<{ customCommands?: CustomCommand[]; product_img?: string }, [device: string]>(
    (device) => path`userdevices/custom_commands?qd_id=${device}`,
  ),
  getDynamicAttributes: get<{ dynamicAttributes?: DynamicAttributes }, [device: string]>(
    (device) => path`userdevices/dynamic_attributes?ud_id=${device}`,
  ),
  getUserDeviceAdditionalSettings: get<
    { features?: FeatureSupportMap; message?: string },
    [device: string, what: string]
  >((device, what) => path`userdevices/feature_support?ask=${what}&userDevice=${device}`),
  saveUserDeviceAdditionalSettings: get<
    unknown,
    [feature: string, action: unknown, home: string, device: string]
  >(
    (feature, action, home, device) =>
      path`userdevices/toggle_feature?feature=${feature}&action=${action}&home_id=${home}&_id=${device}`,
  ),
  getCurrentDeviceConfig: get<{ device_config?: DeviceConfig }, [home: string, device: string]>(
    (home, device) =>
      path`userdevices/current_device_config?home=${home}&device_id=${device}&appends=mqtt,wifi`,
  ),
  // The settings that a device knows, by name: those of its own and those of its sensors.
  getMainConfigMeta: get<unknown, [home: string, device: string]>(
    (home, device) => path`userdevices/get_config_keys?home=${home}&device_id=${device}&appends=mqtt,wifi`,
  ),
  getSensorConfigMeta: get<unknown, [home: string, device: string, version: string]>(
    (home, device, version) =>
      path`userdevices/get_config_keys?home=${home}&device_id=${device}&q=supported_sensors&version=${version}`,
  ),
  getSensorConfigMeta2: get(() => 'userdevices/get_config_keys_av?q=supported_sensors'),
  saveFanSettings: get<unknown, [setting: { DPName: string; DPValue: unknown; DPId: unknown; _id: string }]>(
    ({ DPName, DPValue, DPId, _id }) =>
      path`userdevices/setting_update?DPName=${DPName}&DPValue=${DPValue}&DPId=${DPId}&_id=${_id}`,
  ),
  /** The devices' addresses on the local network, by their names there. */
  getDeviceIPs: get<Record<string, string>, [home: string]>(
    (home) => path`userdevices/get_ips?home_id=${home}`,
  ),
  getDeviceFirmwareUpdates: get<HomeDevices, [home: string]>(
    (home) => path`userdevices/mydevicefirmwareupdates?home=${home}`,
  ),
  postDeviceFirmwares: post<DeviceFirmwares[], { device_id: string[] }>('userdevices/devicefirmwarepolicy'),
  postDevicePolicy: post('userdevices/devicepolicy'),
  postUserDeviceHealth: post<{ message?: string; signalStrength?: number }>('userdevices/devicehealth'),
  getSwitchHistory: list<
    SwitchHistoryEvent,
    [channel: string, day: number, switchNo: number, device: string]
  >(
    (channel, day, switchNo, device) =>
      path`userdevices/switch/history?switch_id=${channel}&time=${day}&switch_no=${switchNo}&qd_id=${device}`,
  ),
  getCurtainHistory: list<SwitchHistoryEvent, [day: number, switchNo: number | undefined, device: string]>(
    (day, switchNo, device) =>
      path`userdevices/switch/history?time=${day}&switch_no=${switchNo ?? 'null'}&qd_id=${device}`,
  ),
  getCookingHistory: list<unknown, [device: string, day: number, switchNo: number, hardware: string]>(
    (device, day, switchNo, hardware) =>
      path`userdevices/cooking/history?ud_id=${device}&time=${day}&switch_no=${switchNo}&qd_id=${hardware}`,
  ),
  getSwitchEnergyDetails: get<{ switch_energy_details?: SwitchEnergyDetails }, [channel: string]>(
    (channel) => path`userdevices/switch_energy_details?switch_id=${channel}`,
  ),
  postSwitchEnergyDetails: post('userdevices/switch_energy_details'),

  // Locks, partners' devices and doorbells
  postLockSession: post<{ status?: number; msg?: unknown }>('userdevices/lock/session', { loader: false }),
  postPairedUDforADevice: post('userdevices/save_paired_ud'),
  postTongTongApi: post<Record<string, unknown>>('userdevices/lock/tp1', {}, { loader: false }),
  postTongGatewayApi: post<{ gatewayId?: unknown }>('userdevices/gateway/tp1', {}, { loader: false }),
  postTongUidApi: post<{ uid: string; pass: string }>('userdevices/gateway/init', {}, { loader: false }),
  postTTLockEvents: post('userdevices/lock/tp1/log', { silent: true }),
  postTyApi: post<{ username: string; password: string }>('userdevices/tp2/go', {}, { loader: false }),
  postSmartConfigInit: post<unknown[]>('userdevices/smart_config'),
  postSmartConfigGetPass: post<{ epass: string }>('userdevices/smart_config_pass'),
  postBlinkbDevice: post('userdevices/smart_config/blink'),
  postGetQRHistoryData: post<QrCall[]>('userdevices/qr_video_history'),
  postBlockQRClient: post('userdevices/qr_block_client'),
  getUserVideoCall: get<VideoCallClaim, [call: VideoCallRef]>(
    ({ qd_id, connection_id, session_id }) =>
      path`userdevices/start_video_call?qd_id=${qd_id}&connection_id=${connection_id}&session_id=${session_id}`,
    { loader: false, isOrder: true },
  ),
  getVideoAnswer: get<unknown, [call: VideoCallRef]>(
    ({ qd_id, connection_id, session_id }) =>
      path`userdevices/video_call_answered?qd_id=${qd_id}&connection_id=${connection_id}&session_id=${session_id}`,
    { isOrder: true },
  ),
  getUserVideoEndCall: get<unknown, [call: VideoCallRef & { duration: string }]>(
    ({ qd_id, connection_id, session_id, duration }) =>
      path`userdevices/end_video_call?qd_id=${qd_id}&connection_id=${connection_id}&session_id=${session_id}&duration=${duration}`,
    { isOrder: true },
  ),
  getCustomNotification: get<
    { custom_notification?: { data?: { html?: string; script?: string } } },
    [notification: { custom_notification_id: string }]
  >(
    ({ custom_notification_id }) =>
      path`userdevices/custom_notification?custom_notification_id=${custom_notification_id}`,
    // The phone may still show what was sent to its former user.
    { isOrder: true },
  ),

  // Models, cameras, sensors and groups
  getAllDevTypes: list<DeviceTypeRecord>(() => 'qevodevicetype'),
  getADevType: list<DeviceTypeRecord, [name: string]>((name) => path`qevodevicetype?name=${name}`),
  getDeviceResetPattern: get<DeviceTypeRecord, [type: string]>(
    (type) => path`qevodevicetype/reset_pattern?dev_type_id=${type}`,
  ),
  getDeviceDetails: get<FactoryDeviceInfo, [device: string]>(
    (device) => path`qevodevice/device_config?device_id=${device}`,
  ),
  /** As they are now: `getCameras` may answer from the phone. */
  getCameraRecords: list<CameraRecord, [home: string]>((home) => path`camera?home_id=${home}`),
  postCreateCamera: post('camera/new'),
  postEditCamera: post('camera/edit'),
  postDeleteCamera: post('camera/delete'),
  postEditCameraAccess: post('camera/toggle_access'),
  getSensorData: get<SensorLastReading | SensorLastReading[], [query: { qd_id: string; sensor: string }]>(
    ({ qd_id, sensor }) => path`sensors/lastseen?qd_id=${qd_id}&sensor=${sensor}`,
  ),
  /** The readings of a day, as points in time. */
  postGetSensorDataOfADay: get<SensorSeries | SensorSeries[], [query: SensorDay]>(
    ({ qd_id, sensor, starttime, endtime }) =>
      path`sensors/stats?qd_id=${qd_id}&sensor=${sensor}&datatype=points&starttime=${starttime}&endtime=${endtime}`,
  ),
  getSensorConfigSettings: get<Partial<SensorSettings>, [device: string, userDevice: string]>(
    (device, userDevice) => path`sensors/settings?qd_id=${device}&device_id=${userDevice}`,
  ),
  getGroupControls: list<GroupControlRecord, [home: string]>(
    (home) => path`group_control/groups?home_id=${home}`,
  ),
  postCreateGroupControl: post('group_control/new'),
  postEditGroupControl: post('group_control/edit'),
  postDeleteGroupControlGroup: post('group_control/delete', { loader: false }),
};

/** Commands and settings that the backend passes on to a device. */
export const deviceEventCalls = {
  /** Which of the user's devices the backend can reach now. */
  getDeviceAvailableOnline: get<Record<string, boolean>>(() => 'deviceevents/is_online', {
    silent: true,
    keepOnlineStatus: true,
  }),
  postCalibrateCurtain: post('deviceevents/curtain_calib', { loader: false }),
  postTriggerPower: post<{ status?: unknown }>('deviceevents/device/toggle', { loader: false }),
  postChangeLightsColor: post('deviceevents/light_actions', { loader: false }),
  postRPCFeature: post('deviceevents/rpc'),
  postRPCBleMeshGateway: post('deviceevents/rpc/blegateway'),
  postSendSensorConfig: post('deviceevents/config', { loader: false }),
  postAutoTurnOffSwitch: post('deviceevents/auto_off'),
  postCreateCancelTimer: post<{ status?: number }>('deviceevents/switch_timer'),
  postTurnOffRoom: post('deviceevents/turnoff_room'),
  postSaveReorderedList: post('deviceevents/update_apl_position'),
  postSyncActions: post<unknown, { actions: DeviceAction[] }>('deviceevents/offline_sync', {
    loader: false,
    silent: true,
    keepOnlineStatus: true,
  }),
  postSendOfflineKey: post('deviceevents/lock/send_offline_key', { loader: false }),
  getCookingSession: get<CookingSessionRecord, [device: { qd_id: string; UDid: string }]>(
    ({ qd_id, UDid }) => path`deviceevents/cooking/session?qd_id=${qd_id}&userdevice=${UDid}`,
  ),
  postGetDefaultRecipes: ask<CookingRecipe[], [device: string]>(
    'deviceevents/cooking/get_default_recipes',
    (qd_id) => ({ qd_id }),
  ),
  postEditRecipe: post('deviceevents/recipe/edit'),
  postDeleteRecipe: post('deviceevents/recipe/delete'),
  postTriggerDfworkflows: post<{ status?: number; finalArray?: unknown[] }>('deviceevents/defaultWorkflows', {
    loader: false,
  }),
  postEnableDisableWfs: post<{ status?: number }>('deviceevents/enableDisableWfs', { loader: false }),
};

interface SensorDay {
  qd_id: string;
  sensor: string;
  starttime: number;
  endtime: number;
}
