import { createHmac } from 'node:crypto';
import { createServer } from 'node:http';
import type { IncomingMessage, Server, ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { text } from 'node:stream/consumers';
import type { Device } from './devices/device';
import type { Log } from './log';
import { Refusal } from './refusal';

/** How far a phone's clock may be off, in the tenths of a second that signatures count. */
const TOLERANCE = 5 * 60 * 10;

/** The devices' side on the local network: each on a loopback port of its own, which stays its own after a reset. */
export class LocalNetwork {
  private readonly sides = new Map<string, { server: Server; port: number }>();

  constructor(
    private readonly log: Log,
    private readonly find: (id: string) => Device | undefined,
  ) {}

  /** Where the phone finds a device, whether it answers there or not. */
  addressOf(device: string): string | undefined {
    const port = this.sides.get(device)?.port;
    return port ? `127.0.0.1:${port}` : undefined;
  }

  async open(device: string) {
    const known = this.sides.get(device);
    if (known?.server.listening) return;
    const server = createServer((request, response) => void this.answer(device, request, response));
    await new Promise<void>((resolve, reject) => {
      server.once('error', reject).listen(known?.port ?? 0, '127.0.0.1', resolve);
    });
    this.sides.set(device, { server, port: (server.address() as AddressInfo).port });
  }

  async shut(device: string) {
    const server = this.sides.get(device)?.server;
    if (!server?.listening) return;
    server.closeAllConnections();
    await new Promise((resolve) => server.close(resolve));
  }

  async close() {
    await Promise.all([...this.sides.keys()].map((device) => this.shut(device)));
  }

  private async answer(id: string, request: IncomingMessage, response: ServerResponse) {
    response.setHeader('Access-Control-Allow-Origin', '*');
    response.setHeader('Access-Control-Allow-Headers', '*');
    response.setHeader('Access-Control-Allow-Private-Network', 'true');
    if (request.method === 'OPTIONS') return void response.writeHead(204).end();
    const { method = 'GET', url: path = '/' } = request;
    const form = await text(request);
    const entry = this.log.add({ kind: 'lan', method, path, device: id, body: form || undefined });
    let status = 200;
    let body: unknown;
    try {
      const device = this.find(id);
      if (!device) throw new Refusal(404, 'The device is gone');
      await device.home.world.after(device.delay);
      body = await answerOf(device, method, new URL(path, 'http://device'), form);
    } catch (error) {
      status = error instanceof Refusal ? error.status : 500;
      body = { message: (error as Error).message };
    }
    entry.status = status;
    response.writeHead(status, { 'Content-Type': 'application/json' }).end(JSON.stringify(body ?? {}));
  }
}

async function answerOf(device: Device, method: string, { pathname, searchParams }: URL, text: string) {
  checkSignature(device, searchParams);
  const form = new URLSearchParams(text);
  const number = (name: string) => {
    const value = Number(form.get(name) ?? NaN);
    if (Number.isNaN(value)) throw new Refusal(400, `${name} is missing`);
    return value;
  };
  if (method === 'POST' && pathname === '/api/curt') return device.move(number('value'));
  if (pathname !== '/api/switch') return device.local(method, pathname, text);
  if (method === 'POST') {
    const [key, value] = [number('key'), number('value')];
    if (key === 0) await device.turnOff();
    else if (form.get('is_dimmer') === 'true') await device.regulate(key, value);
    else await device.switch(key, value === 1);
  }
  return { relays: device.state.relays ?? [], dimmers: device.state.dimmers };
}

/** A device takes only who knows its key, and who can sign for it if it has a secret. */
export function checkSignature(device: Device, query: URLSearchParams) {
  const { apikey, apiSecret } = device.factory();
  if (query.get('apikey') !== apikey) throw new Refusal(401, 'Wrong API key');
  if (!apiSecret) return;
  const time = query.get('meta1') ?? '';
  const signature = createHmac('sha256', apiSecret).update(`${time},${apikey}`).digest('hex');
  if (query.get('meta') !== signature) throw new Refusal(403, 'Wrong signature');
  const age = Math.abs(Number(String(Date.now()).slice(2, -2)) - Number(time));
  if (age > TOLERANCE) throw new Refusal(403, 'The signature is too old');
}
