import { memberName } from './home';
import type { HomeMember, HomeRecord } from './home';
import { CAMERA_CONNECTIVITY_TYPES } from './tables/cameras';
import type { CAMERA_PROTOCOLS, CAMERA_TYPES } from './tables/cameras';

/** How a camera is reached in the home's network. A field of a form that was emptied holds null. */
export interface CameraAccess {
  udp_auth_username?: string;
  udp_auth_password?: string;
  udp_offline_port?: number | null;
  http_offline_port?: number | null;
}

/** What a camera is and how it is reached, as its set-up finds out. */
export interface CameraSetup extends CameraAccess {
  camera_type?: CAMERA_TYPES;
  connectivity_type?: CAMERA_CONNECTIVITY_TYPES;
  meta?: { brand?: string; model?: string; model_number?: string };
  protocol?: CAMERA_PROTOCOLS;
  /** Its address in the home's network, in four parts. */
  url?: string;
  use_online?: boolean;
  udp_online_port?: number | null;
  http_online_port?: number | null;
}

/** A camera that is reached by its address. */
export interface CameraRecord extends CameraSetup {
  _id: string;
  name: string;
  owner?: string;
  room_id?: { _id: string; name: string } | null;
  /** The ids of the members who may see it. */
  accessable_users?: string[];
  /** The device whose public address is the home's. */
  paired_device?: { p_ip?: string } | null;
}

/** A record that comes from the phone's store has the key of the store: "cams", user, home and camera. */
export const cameraIdOf = ({ _id }: Pick<CameraRecord, '_id'>) => _id.split('_')[3] || _id;

/** The address of a camera's stream. What the user has entered stands in it as it is. */
export const makeCameraUrl = (
  protocol: CAMERA_PROTOCOLS,
  address: string,
  port: unknown,
  user = '',
  password = '',
  route = '',
) => `${protocol}://${user || password ? `${user}:${password}@` : ''}${address}:${port}${route}`;

/** Where a camera can be reached: in the home's network, from outside, or both. */
export function cameraAddresses(camera: CameraRecord): { host: string; port: number }[] {
  const { connectivity_type, url, udp_offline_port, paired_device, udp_online_port } = camera;
  const { OFFLINE, ONLINE } = CAMERA_CONNECTIVITY_TYPES;
  const atHome = connectivity_type !== ONLINE && { host: url, port: udp_offline_port };
  const outside = connectivity_type !== OFFLINE && { host: paired_device?.p_ip, port: udp_online_port };
  return [atHome, outside].flatMap((address) =>
    address && address.host && address.port ? { host: address.host, port: address.port } : [],
  );
}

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
  [prim_user, ...other_users]
    .filter((member): member is Member => !!member?._id)
    .map((member) => ({ ...member, name: memberName(member) }));
