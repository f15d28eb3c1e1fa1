import type { MeshNetwork } from '../../src/app/model/mesh';
import type { Answers } from '../asking';
import { meshOf } from '../home/mesh';

/** The Bluetooth meshes of the homes, and the gateways that speak for their nodes. */
export default {
  'GET homes/mesh_info': (asking) => meshOf(asking.home(asking.text('home_id'))).info(),
  'POST homes/update_mesh_info': (asking) => {
    const mesh = meshOf(asking.home(asking.text('home_id')));
    const info = asking.value<MeshNetwork>('mesh_info') ?? {};
    // A large mesh comes in parts.
    const before = asking.value('replaceNodes') ? {} : mesh.more;
    const nodes = [...(before.nodes ?? []), ...(info.nodes ?? [])];
    mesh.more = { ...before, ...info, ...(nodes.length && { nodes }) };
  },
  'GET userdevices/mesh/down': (asking) => meshOf(asking.home(asking.text('home'))).info(),
  'POST deviceevents/rpc/blegateway': (asking) => {
    asking.reach(asking.text('qd_id'));
    return { status: 1 };
  },
} satisfies Answers;
