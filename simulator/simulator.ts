import type { Server } from 'node:http';
import type { AddressInfo, Socket } from 'node:net';
import fastify from 'fastify';
import { serveApp } from './app-files';
import { serveBackend } from './backend';
import { Broker } from './broker';
import { build } from './build';
import { Faults } from './faults';
import { World } from './home/world';
import { serveHotspots } from './hotspots';
import { LocalNetwork } from './lan';
import { Log } from './log';
import { Phones, servePhones } from './phones';
import { Refusal } from './refusal';
import { Signalling } from './signalling';
import { serveSteering } from './steering';
import { Tokens } from './tokens';
import { serveVisitors } from './visitors';

/** All that one simulator is made of. */
export class Simulation {
  readonly log = new Log();
  readonly faults = new Faults();
  readonly tokens = new Tokens();
  readonly lan = new LocalNetwork(this.log, (id) => this.world.device(id));
  readonly phones = new Phones(this);
  readonly signalling = new Signalling();
  broker!: Broker;
  world!: World;

  async start(server: Server) {
    this.broker = await Broker.start(this.log, () => this.world);
    const takers: Record<string, Broker['take'] | undefined> = {
      [build.MQTT_PATH]: this.broker.take,
      [`${build.call_server.path}/peerjs`]: this.signalling.take,
    };
    server.on('upgrade', (request, socket: Socket, head) => {
      const take = takers[request.url!.split('?')[0]];
      if (take) take(request, socket, head);
      else socket.destroy();
    });
    await this.reset();
  }

  /** Everything as at the start. Who is signed in stays so, and finds the home as it was. */
  async reset() {
    this.world?.close();
    this.broker.up = true;
    this.faults.clear();
    this.phones.reset();
    this.world = new World(this.broker.publish);
    await Promise.all(this.world.devices.filter(({ hasLan }) => hasLan).map(({ id }) => this.lan.open(id)));
    this.log.clear();
  }

  async close() {
    this.world.close();
    this.signalling.close();
    await Promise.all([this.broker.close(), this.lan.close()]);
  }
}

export interface Simulator {
  url: string;
  port: number;
  close(): Promise<void>;
}

/** Serves the app, the backend, the broker and the phone on one port; port 0 takes a free one. */
export async function startSimulator({ port = 0, appFolder = 'dist' } = {}): Promise<Simulator> {
  const server = fastify({ forceCloseConnections: true, bodyLimit: 10 * 1024 * 1024 });
  const simulation = new Simulation();

  server.removeAllContentTypeParsers();
  server.addContentTypeParser('*', { parseAs: 'string' }, (_request, text, done) => done(null, parse(text)));
  server.setErrorHandler((error: Error, _request, reply) => {
    if (!(error instanceof Refusal)) console.error(error);
    const { status, body } = error instanceof Refusal ? error : new Refusal(500, error.message);
    void reply.code(status).send(body);
  });
  server.addHook('onRequest', async ({ method, headers }, reply) => {
    reply.header('Access-Control-Allow-Origin', '*');
    if (method !== 'OPTIONS' || !headers.origin) return;
    reply.header('Access-Control-Allow-Methods', 'GET, POST, PUT');
    reply.header('Access-Control-Allow-Headers', 'authorization, content-type');
    await reply.code(204).send();
  });

  serveBackend(server, simulation);
  serveSteering(server, simulation);
  servePhones(server, simulation);
  serveHotspots(server, simulation);
  serveVisitors(server, simulation);
  serveApp(server, appFolder);
  await simulation.start(server.server);
  await server.listen({ port, host: '0.0.0.0' });

  const { port: taken } = server.server.address() as AddressInfo;
  return {
    url: `http://localhost:${taken}/`,
    port: taken,
    close: async () => {
      await simulation.close();
      await server.close();
    },
  };
}

/** A body that is no JSON stays text. */
function parse(text: string | Buffer): unknown {
  try {
    return text.length ? JSON.parse(String(text)) : undefined;
  } catch {
    return String(text);
  }
}
