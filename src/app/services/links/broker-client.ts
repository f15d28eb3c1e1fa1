import type { IClientPublishOptions, MqttClient } from 'mqtt';
import { build } from '../../model/build-settings';

export type PublishOptions = Pick<IClientPublishOptions, 'qos' | 'retain'>;

export interface BrokerEvents {
  connected(): void;
  /** The connection is gone; the client goes on trying by itself. */
  lost(): void;
  message(topic: string, text: string): void;
}

/** One connection to the broker that comes back by itself. */
export interface BrokerClient {
  subscribe(topic: string): void;
  publish(topic: string, payload: string, options: PublishOptions): void;
  /** Gives up the connection, which may be dead without a word, for a new one. */
  renew(): void;
  end(force: boolean): void;
}

/** In seconds. A connection that died silently is noticed after one and a half times as long. */
const KEEP_ALIVE = 12;

// One name for the whole run: the broker tells two connections of one phone apart by it.
const clientId = `client-${Array.from({ length: 19 }, () => Math.floor(Math.random() * 36).toString(36)).join('')}`;

/** Connects as a home. The client's code is fetched on first use: the sign-in screen needs none of it. */
export function connectToBroker(username: string, password: string, events: BrokerEvents): BrokerClient {
  let client: MqttClient | undefined;
  let isEnded = false;
  const open = async () => {
    const { default: mqtt } = await import('mqtt');
    if (isEnded || client) return;
    const { MQTT_HOST, MQTT_PORT, MQTT_PATH, MQTT_SECURED } = build;
    const port = MQTT_PORT ? `:${MQTT_PORT}` : '';
    const own = (client = mqtt.connect(`${MQTT_SECURED ? 'wss' : 'ws'}://${MQTT_HOST}${port}${MQTT_PATH}`, {
      username,
      password,
      clientId,
      keepalive: KEEP_ALIVE,
      reconnectPeriod: 5000,
      connectTimeout: 10_000,
      // Who holds the subscriptions renews them.
      resubscribe: false,
    }));
    own.on('connect', () => events.connected());
    // A connection that was ended speaks no more for the one that took its place.
    own.on('close', () => own === client && events.lost());
    own.on('error', (error) => console.warn('Broker', error.message));
    own.on('message', (topic, payload) => events.message(topic, new TextDecoder().decode(payload)));
  };
  const end = (force: boolean) => {
    client?.end(force);
    client = undefined;
  };
  void open();
  return {
    subscribe: (topic) =>
      client?.subscribe(
        topic,
        { qos: 1 },
        (error) => error && console.warn('Not heard', topic, error.message),
      ),
    publish: (topic, payload, options) => {
      if (!client) throw new Error('The broker is not connected yet');
      client.publish(topic, payload, options);
    },
    renew: () => {
      end(true);
      void open();
    },
    end: (force) => {
      isEnded = true;
      end(force);
    },
  };
}
