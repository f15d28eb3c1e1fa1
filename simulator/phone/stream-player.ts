import type { StreamPlayer } from '../../src/app/native/stream-player';
import type { TcpSocket } from '../../src/app/native/tcp-socket';
import { facility } from '../facility';
import { cameraAt } from '../ip-cameras';
import { Refusal } from '../refusal';

/** The phone's way to cameras, inside the home and from outside. */
export default [
  facility<TcpSocket>('TcpSocket', {
    probe: ({ host, port }) => ({ isConnected: !!cameraAt(host, port) }),
  }),
  facility<StreamPlayer>('StreamPlayer', {
    play: async ({ url }, { world }) => {
      await world.after(700);
      const [, user, password, host, port] = /^rtsp:\/\/(?:(.*):(.*)@)?([^:]+):(\d+)$/.exec(url) ?? [];
      const camera = cameraAt(host, Number(port));
      if (!camera) throw new Refusal(404, 'The stream does not answer');
      if (camera.user !== user || camera.password !== password) throw new Refusal(401, 'Unauthorized');
    },
  }),
];
