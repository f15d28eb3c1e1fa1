import { readFile } from 'node:fs/promises';
import type { FastifyInstance } from 'fastify';
import { leave, ring } from './backend/doorbells';
import { Refusal } from './refusal';
import type { Simulation } from './simulator';

const file = (path: string) => readFile(new URL(path, import.meta.url), 'utf8');

/** What a visitor sees in the browser after scanning the code at the door. */
export function serveVisitors(server: FastifyInstance, simulation: Simulation) {
  server.get('/simulator/visitor', async (_, reply) =>
    reply.type('text/html; charset=utf-8').send(await file('visitor.html')),
  );
  server.get('/simulator/visitor/peer.js', async (_, reply) =>
    reply.type('text/javascript').send(await file('../node_modules/peerjs/dist/peerjs.min.js')),
  );
  server.post<{ Body: { client_id: string } }>('/simulator/visitor/ring', ({ body }) => {
    const { world } = simulation;
    const bell = world.devices.find(({ model }) => model.identifier === 'QR_DOORBELL');
    if (!bell) throw new Refusal(404, 'There is no doorbell');
    return ring(world, bell, body.client_id);
  });
  server.post<{ Body: { session_id: string } }>('/simulator/visitor/leave', ({ body }) => {
    leave(simulation.world, body.session_id);
    return {};
  });
}
