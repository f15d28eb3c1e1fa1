import type { DeviceAction, HomeDevices } from '../../../model/device';
import { get, path, post } from '../call-table';

/** The devices of a home and the commands that reach them through the backend. */
export const deviceCalls = {
  getSboards: get<HomeDevices, [home: string | undefined, append: string]>(
    (home, append) => path`userdevices/mydevices?home=${home}&append=${append}`,
    { needsId: true },
  ),
  getDeviceIPs: get<Record<string, string>, [home: string]>(
    (home) => path`userdevices/get_ips?home_id=${home}`,
  ),
  postTurnOffRoom: post('deviceevents/turnoff_room'),
  postSyncActions: post<unknown, { actions: DeviceAction[] }>('deviceevents/offline_sync', {
    loader: false,
    silent: true,
    keepOnlineStatus: true,
  }),
};
