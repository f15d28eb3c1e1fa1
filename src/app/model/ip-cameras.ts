import type { HomeMember, HomeRecord } from './home';

/** A camera that is reached by its address. */
export interface CameraRecord {
  _id: string;
  name: string;
  owner?: string;
  room_id?: { _id: string; name: string } | null;
  /** The ids of the members who may see it. */
  accessable_users?: string[];
  meta?: { brand?: string; model?: string };
  /** Its address in the home's network, in four parts. */
  url?: string;
  udp_auth_username?: string;
  udp_auth_password?: string;
  udp_offline_port?: number;
  http_offline_port?: number;
  use_online?: boolean;
  udp_online_port?: number;
  http_online_port?: number;
}

/** A record that comes from the phone's store has the key of the store: "cams", user, home and camera. */
export const cameraIdOf = ({ _id }: Pick<CameraRecord, '_id'>) => _id.split('_')[3] || _id;

const isWhole = (value: unknown) => /^\d+$/.test(String(value ?? ''));

/** What keeps a camera from being reached so: the heading and the text of an alert. */
export function cameraFault(
  address: unknown[],
  port: unknown,
  user?: string,
  password?: string,
): [string, string] | undefined {
  if (!address.every(isWhole)) return ['Invalid IP', 'Please enter a valid IP, eg: 192.168.1.64'];
  if (!isWhole(port) || !Number(port)) return ['Invalid Port', 'Please enter a valid Port, eg: 554'];
  if (!user || !password) return ['Invalid Credentials', 'Isername/Password cannot be empty'];
  return undefined;
}

/** A member whose id is known. */
export type Member = HomeMember & { _id: string };

export const membersOf = ({ prim_user, other_users = [] }: HomeRecord): Member[] =>
  [prim_user, ...other_users].filter((member): member is Member => !!member?._id);
