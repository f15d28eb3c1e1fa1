import type { FastifyInstance } from 'fastify';
import type { Report } from './devices/device';
import type { Fault } from './faults';
import { Refusal } from './refusal';
import type { Simulation } from './simulator';

export interface DeviceOrder {
  /** Whether it is connected to the broker. */
  online?: boolean;
  /** Whether it answers on the local network. */
  lan?: boolean;
  /** Slowness, in ms. */
  delay?: number;
  /** A state that it takes and reports now, as after a press on its own button, or any message; true for its state. */
  report?: Report | true;
}

/** What tests, and anyone with curl, steer the home by. */
export function serveSteering(server: FastifyInstance, simulation: Simulation) {
  server.get<{ Querystring: { since?: string } }>('/simulator/log', ({ query }) =>
    simulation.log.since(Number(query.since ?? 0)),
  );

  server.post<{ Body: Fault }>('/simulator/faults', ({ body }) => {
    if (!body?.path) throw new Refusal(400, 'A fault needs a path');
    simulation.faults.set(body);
    return {};
  });

  server.post<{ Body: { up: boolean } }>('/simulator/broker', ({ body }) => {
    if (typeof body?.up !== 'boolean') throw new Refusal(400, 'Say "up": true or false');
    simulation.broker.up = body.up;
    return {};
  });

  server.post<{ Params: { id: string }; Body: DeviceOrder }>('/simulator/devices/:id', async (request) => {
    const { lan, world } = simulation;
    const device = world.device(request.params.id);
    if (!device) throw new Refusal(404, `There is no device ${request.params.id}`);
    const { online, lan: hasLan, delay, report } = request.body ?? {};
    if (delay !== undefined) device.delay = delay;
    if (hasLan === true) await lan.open(device.id);
    if (hasLan === false) await lan.shut(device.id);
    if (online !== undefined) device.showOnline(online);
    if (report === true) device.report(undefined, true);
    else if (report) {
      device.keep(report);
      device.report(report, true);
    }
    return {};
  });

  server.post<{ Body: { minutes: number } }>('/simulator/hurry', ({ body }) => {
    if (!(body?.minutes > 0)) throw new Refusal(400, 'Say how many "minutes" to leave out');
    simulation.world.hurry(body.minutes * 60_000);
    return {};
  });

  server.post('/simulator/tokens/expire', () => {
    simulation.tokens.expire();
    return {};
  });

  server.post<{ Body: { facility: string } }>('/simulator/phone', ({ body }) => {
    if (!body?.facility) throw new Refusal(400, 'Name a facility');
    simulation.phones.steer(body);
    return {};
  });

  server.post('/simulator/reset', async () => {
    await simulation.reset();
    return {};
  });

  server.all('/simulator/*', ({ method, url }) => {
    throw new Refusal(501, `The simulator has no ${method} ${url}`);
  });
}
