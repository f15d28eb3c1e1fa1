/*
 * Carries messages between phones and simulated devices. An HTTP upgrade enters through `take`,
 * becomes a WebSocket stream and is handed to Aedes, which calls back to check the login and the
 * topics. A command published by a phone goes on to `deliver`, and the simulator speaks to phones
 * through `publish`. The login stores the home of a client in `names`, and later topic checks
 * depend on that entry.
 */
import type { IncomingMessage } from 'node:http';
import type { Socket } from 'node:net';
import { Aedes } from 'aedes';
import type { Client, PublishPacket } from 'aedes';
import { createWebSocketStream, WebSocketServer } from 'ws';
import { readable } from './log';
import type { Log } from './log';
import type { World } from './home/world';

/**
 * The MQTT broker, over WebSocket. A phone joins in the name of a home and meets only what belongs there: any other
 * topic is refused and named on the console.
 */
export class Broker {
  private isUp = true;
  /**
   * The raw sockets are remembered so that they can be cut when the broker goes down.
   */
  private readonly sockets = new Set<Socket>();
  /**
   * It has no server of its own and works only on the requests that `take` passes in.
   */
  private readonly upgrades = new WebSocketServer({ noServer: true, handleProtocols: () => 'mqtt' });

  private constructor(
    private readonly aedes: Aedes,
    private readonly log: Log,
    private readonly world: () => World,
  ) {
    aedes.authenticate = (client, user, password, done) => {
      // The user name of the login is the id of the home, and the password is the one of that
      // home. The client is entered in `names` before `done`, since without an entry `isOpen`
      // refuses every topic. Return code 4 is MQTT's answer for a bad user name or password.
      const home = user && this.world().home(user);
      const isKnown = !!home && password?.toString() === home.mqttPassword;
      if (isKnown) names.set(client, home.id);
      done(isKnown ? null : Object.assign(new Error('Wrong home or password'), { returnCode: 4 }), isKnown);
    };
    aedes.authorizeSubscribe = (client, subscription, done) => {
      const isOpen = this.isOpen(client, subscription.topic);
      if (!isOpen) console.warn(`Broker: nobody speaks on ${subscription.topic}`);
      // Null in place of the subscription refuses just this topic, without reporting an error.
      done(null, isOpen ? subscription : null);
    };
    aedes.authorizePublish = (client, { topic, payload }, done) => {
      // A packet without a client doesn't come from a phone and needs no check.
      const isOpen = !client || this.isOpen(client, topic);
      this.log.add({
        kind: 'publish',
        topic,
        body: readable(payload.toString()),
        ...(!isOpen && { status: 404 }),
      });
      if (!isOpen) console.warn(`Broker: nobody listens on ${topic}`);
      done(isOpen ? null : new Error(`Nobody listens on ${topic}`));
    };
    // Only packets from a client are delivered, so what the simulator itself publishes isn't taken
    // for a command.
    aedes.on('publish', (packet, client) => client && this.deliver(packet));
    aedes.on('clientError', (_client, error) => this.isUp && console.warn('Broker:', error.message));
  }

  static start = async (log: Log, world: () => World) => new Broker(await Aedes.createBroker(), log, world);

  take = (request: IncomingMessage, socket: Socket, head: Buffer): void => {
    if (!this.isUp) return void socket.destroy();
    // Added before the handshake ends, so that going down also cuts a connection that is still
    // being set up.
    this.sockets.add(socket);
    socket.on('close', () => this.sockets.delete(socket));
    this.upgrades.handleUpgrade(request, socket, head, (link) => {
      const stream = createWebSocketStream(link);
      // Without a listener, an error on the stream would be thrown as an uncaught exception and
      // could end the process.
      stream.on('error', () => stream.destroy());
      this.aedes.handle(stream, request);
    });
  };

  /** Down, it cuts all connections and takes no new ones. */
  set up(isUp: boolean) {
    // Set before the sockets are cut, so the client errors that follow find the broker down and
    // aren't printed.
    this.isUp = isUp;
    if (!isUp) for (const socket of this.sockets) socket.destroy();
  }

  publish = (topic: string, text: string, { retain = false } = {}) => {
    this.log.add({ kind: 'publish', topic, body: readable(text) });
    const packet: PublishPacket = { cmd: 'publish', topic, payload: text, qos: 1, dup: false, retain };
    // While the broker is down, ordinary messages are logged but dropped. Retained ones still go
    // in, so that a phone that subscribes later gets the latest state.
    if (this.isUp || retain) this.aedes.publish(packet, () => undefined);
  };

  /**
   * Going down first cuts the open connections; the promise resolves once Aedes has closed.
   */
  close() {
    this.up = false;
    return new Promise<void>((resolve) => this.aedes.close(resolve));
  }

  /**
   * Decides whether a topic belongs to the home that the client joined. For a home h1,
   * 'QU/h1/mesh' and 'QU/+/h1/ping/get' are open, and so is 'OP/u1/notification' if u1 is a
   * member. Anything else has to be the ping of a produced device or a topic of a device connected
   * in this home.
   */
  private isOpen(client: Client, topic: string): boolean {
    const world = this.world();
    const home = world.home(names.get(client));
    if (!home) return false;
    const [kind, name, ...rest] = topic.split('/');
    if (kind === 'OP') return home.members.includes(name) && rest.join('/') === 'notification';
    if (kind === 'QU' && name === home.id) return rest.join('/') === 'mesh';
    if (kind === 'QU' && name === '+') return rest.join('/') === `${home.id}/ping/get`;
    // A new device may be asked before it has found the Wi-Fi.
    if (world.produced.has(name) && rest.join('/') === `${home.id}/ping/set`) return true;
    return !!home.connected(name)?.topics.includes(topic);
  }

  /** Hands a command to its device. */
  private deliver({ topic, payload }: { topic: string; payload: string | Buffer }) {
    // The second and third parts of a topic are the device and the home, as in
    // 'QU/d1/h1/ping/set'. A device not connected in that home is looked up in the whole world
    // instead.
    const [, id, home] = topic.split('/');
    const device = this.world().home(home)?.connected(id) ?? this.world().device(id);
    // An offline device hears nothing, and a topic that isn't one of its command topics is passed
    // over silently.
    if (!device?.isOnline || !device.commandTopics.includes(topic)) return;
    try {
      // A payload that the device can't handle ends as a warning; the error must not escape into
      // the event handling of the broker.
      device.hear(payload.toString());
    } catch (error) {
      console.warn(`Broker: ${(error as Error).message}`);
    }
  }
}

/** The home in whose name each phone joined. */
const names = new WeakMap<Client, string>();
