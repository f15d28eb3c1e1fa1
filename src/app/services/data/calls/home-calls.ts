import type {
  HomeMember,
  HomeRecord,
  HomeSearch,
  JoinRequestRecord,
  RoomRecord,
  RoomsOfHome,
} from '../../../model/home';
import { get, has, list, path, post } from '../call-table';

/** Homes, their members and their rooms. */
export const homeCalls = {
  getUserHomes: list<HomeRecord>(() => 'homes/myhomes?append=wifi_details,prim_user,other_users'),
  getAHomeBasic: get<HomeRecord, [home: string]>((home) => path`homes/myhomes?id=${home}`, {
    fits: has('display_name'),
  }),
  getUserHomeIdsOnly: list<string>(() => 'homes/myhomes?only_ids=true'),
  postEditHome: post('homes/myhomes'),
  /** 403 when the user may not delete the home. */
  postDeleteHome: post('homes/myhomes/delete'),
  postCheckExisting: post<{ availaible: 0 | 1 }>('homes/check_existing', { loader: false }),
  getSearchHome: get<HomeSearch, [text: string]>(
    (text) => path`homes/search_home_for_join?searchstr=${text}`,
  ),
  postJoinRequest: post('homes/request_join'),
  getJoinRequests: list<JoinRequestRecord>(() => 'homes/my_home_join_requests'),
  postApproveJoinRequest: post('homes/my_home_join_requests', {}, { loader: false }),
  postAddUserToHome: post<{ user_data: HomeMember }>('homes/add_user_to_home'),
  postRemoveUser: post('homes/remove_user'),
  postChangePrimeUser: post('homes/change_prim_user'),
  getQuitHome: get<unknown, [home: string]>((home) => path`homes/quit_home?home_id=${home}`, {
    isOrder: true,
  }),
  // The home's Wi-Fi routers, as `wifi_details` lists them: one path, and what is sent tells what to do.
  postCreateWifiRouter: post('homes/wifi'),
  postEditWifiRouter: post('homes/wifi'),
  postDeleteWifiRouter: post('homes/wifi'),
  postTriggerLockHome: post('homes/trigger_away_mode'),
  getMeshInfo: get<Record<string, unknown>, [home: string]>((home) => path`homes/mesh_info?home_id=${home}`, {
    needsId: true,
  }),
  postUpdateHomeMeshInfo: post('homes/update_mesh_info'),

  getUserRooms: list<RoomsOfHome>(() => 'rooms/allmyrooms'),
  getHomesRooms: get<{ rooms: RoomRecord[] }, [home: string]>((home) => path`rooms/myrooms?home=${home}`),
  postCreateRoom: post<{ room: RoomRecord }>('rooms/new'),
  postEditRoom: post('rooms/myroom'),
  postDeleteRoom: post('rooms/myroom/delete'),
  postLockRoom: post('rooms/set_away', { loader: false }),
};
