import type { GroupControlRecord, GroupMember } from './device';
import type { GroupControlCandidate, GroupType } from './group-candidates';
import { serverId } from './ids';
import type { MeshNetwork } from './mesh';

export const memberOf = (candidate: GroupControlCandidate): GroupMember => ({
  switch_no: candidate.switch_no,
  gateway_UDid: candidate.gateway_UDid,
  gateway_qd_id: candidate.gateway_qd_id,
  ud_meta: candidate.ud_meta,
  ud_id: candidate.ud_id,
  switch_appliance: serverId(candidate),
});

export const isMemberOf = (
  candidate: GroupControlCandidate,
  { devices }: Pick<GroupControlRecord, 'devices'>,
) => devices.some(({ switch_appliance }) => switch_appliance === serverId(candidate));

// In the Bluetooth mesh a group is an address that its members' nodes listen to.

export const needsMesh = (members: readonly GroupMember[]) =>
  members.some(({ gateway_qd_id, ud_meta }) => gateway_qd_id || ud_meta);

export const unicastAddressOf = ({ ud_meta }: Pick<GroupMember, 'ud_meta'>) =>
  ud_meta?.provision_data?.node?.unicastAddress;

export const isInMesh = (member: GroupMember) => !!(member.gateway_qd_id || unicastAddressOf(member));

/** Whether a light is driven through two elements. The second one listens to the address after the group's. */
export const hasHelper = (type: GroupType, { ud_meta, switch_no }: GroupMember) =>
  type === 'color' && Array.isArray(ud_meta?.www_config) && ud_meta.www_config[switch_no - 1] === 2;

/** What a member's node has to listen to, model by model. */
export function subscriptionsOf(type: GroupType, member: GroupMember, group: number) {
  if (type !== 'color') return [{ group, model: 0, element: 0 }];
  if (!hasHelper(type, member)) return [0, 1, 3].map((model) => ({ group, model, element: 0 }));
  return [
    { group: group + 1, model: 0, element: 1 },
    { group: group + 1, model: 1, element: 1 },
    { group, model: 1, element: 0 },
  ];
}

const FIRST_ADDRESS = 'C000';

/** The address after all that the mesh or the home's groups use. */
export function nextGroupAddress({ groups = [] }: MeshNetwork, known: readonly GroupControlRecord[]): string {
  const used = [
    ...groups.map(({ address }) => parseInt(address, 16)),
    ...known.flatMap(({ mesh_group, group_type, devices }) => {
      const address = parseInt(mesh_group?.address ?? '', 16);
      return devices.some((member) => hasHelper(group_type, member)) ? address + 1 : address;
    }),
  ].filter(Number.isFinite);
  return used.length ? (Math.max(...used) + 1).toString(16) : FIRST_ADDRESS;
}

/** The nodes that come and go with a change. */
export function meshDifference(added: readonly GroupMember[], removed: readonly GroupMember[]) {
  const nodes = (members: readonly GroupMember[]) =>
    members.map(unicastAddressOf).filter((address) => Number.isFinite(parseInt(address ?? '', 16)));
  return [
    ...nodes(added).map((unicastAddress) => ({ adding: true, unicastAddress })),
    ...nodes(removed).map((unicastAddress) => ({ deleting: true, unicastAddress })),
  ];
}
