import { createHmac } from 'node:crypto';
import mqtt from 'mqtt';
import type { HomeRecord, HomeRooms } from '../src/app/model/home';
import type { LoginReply } from '../src/app/model/user';
import { PASSWORD } from '../simulator/home/world';
import { expect, test as base } from './fixtures';

const BOARD = '5ccf7f000001';

interface Phone {
  ask<T>(verb: 'GET' | 'POST', path: string, body?: object): Promise<{ status: number; body: T }>;
  home: HomeRecord;
  /** What came from the broker: the device's last topic level or two, and the message. */
  heard: string[];
}

/** The owner's phone without the app: a token, and a link to the broker. */
const test = base.extend<{ phone: Phone }>({
  phone: async ({ home: { url } }, use) => {
    let token = '';
    const ask = async <T>(method: string, path: string, body?: object) => {
      const headers = { 'Content-Type': 'application/json', Authorization: `Bearer ${token}` };
      const answer = await fetch(url + path, { method, headers, body: body && JSON.stringify(body) });
      return { status: answer.status, body: (await answer.json()) as T };
    };
    const login = { email: 'owner@example.com', password: PASSWORD };
    const { body: reply } = await ask<LoginReply>('POST', 'user/authenticate_v2', login);
    token = reply.token;
    const { body: home } = await ask<HomeRecord>('GET', `api/v1/homes/myhomes?id=${reply.user.default_home}`);

    const heard: string[] = [];
    const options = { username: home._id, password: home.mqttPassword };
    const client = await mqtt.connectAsync(`${url.replace('http', 'ws')}mqtt`, options);
    client.on('message', (topic, text) => heard.push(`${topic.split('/').at(-1)} ${text}`));
    await client.subscribeAsync([`QU/${BOARD}/status`, `QU/+/${home._id}/ping/get`], { qos: 1 });
    await use({ ask, home, heard });
    await client.endAsync(true);
  },
});

test('a board does as it is told on every road, and reports it', async ({ home, phone }) => {
  const { ask, heard } = phone;
  const switchOn = (switch_no: string) =>
    ask('POST', 'api/v1/deviceevents/switch', {
      device: BOARD,
      switch_no,
      switch_state: 1,
      act_type: 'switch',
    });
  await expect.poll(() => heard).toEqual(['status 1']);

  await Promise.all(['1', '2'].map((no) => switchOn(no)));
  await expect.poll(() => heard.at(-1)).toContain('"relays":[1,1]');

  const { body } = await ask<HomeRooms[]>('GET', `api/v1/rooms/home_rooms?home=${phone.home._id}`);
  const { wifi_local_name, apikey } = body[0].rooms[0].device_info[0];
  const { body: addresses } = await ask<Record<string, string>>(
    'GET',
    `api/v1/userdevices/get_ips?home_id=${phone.home._id}`,
  );
  const { body: device } = await ask<{ device_info: { apiSecret: string } }>(
    'GET',
    `api/v1/userdevices/device?userdevice=${BOARD}`,
  );
  const time = String(Date.now()).slice(2, -2);
  const signature = createHmac('sha256', device.device_info.apiSecret)
    .update(`${time},${apikey}`)
    .digest('hex');
  const lan = (meta: string, meta1: string) =>
    fetch(`http://${addresses[wifi_local_name!]}/api/switch?apikey=${apikey}&meta=${meta}&meta1=${meta1}`, {
      method: 'POST',
      body: 'key=2&value=40&is_dimmer=true',
    });
  expect((await lan('-1', '-1')).status).toBe(403);
  expect(await (await lan(signature, time)).json()).toEqual({ relays: [1, 1], dimmers: [40] });
  await expect.poll(() => heard.at(-1)).toContain('"dimmers":[40]');

  await home.device(BOARD, { report: { relays: [0, 1] } });
  await expect.poll(() => heard.at(-1)).toBe('get {"relays":[0,1]}');

  await home.device(BOARD, { online: false, lan: false });
  await expect.poll(() => heard.at(-1)).toBe('status 0');
  expect((await switchOn('1')).status).toBe(424);
  await expect(lan(signature, time)).rejects.toThrow('fetch failed');
});

test('the way to the backend fails as ordered, for as long as ordered', async ({ home, phone: { ask } }) => {
  const me = async () => (await ask('GET', 'api/v1/users/me')).status;
  const outcomes = async (count: number) => {
    const all = [];
    for (let at = 0; at < count; at++) all.push(await me().catch(() => 'cut'));
    return all;
  };
  for (const [path, order, expected] of [
    ['users/me', { status: 503, times: 2 }, [503, 503, 200]],
    ['/api/v1/users/me?any=thing', { status: 500 }, [200]],
    ['*', { drop: true }, ['cut', 'cut']],
    ['*', {}, [200]],
  ] as const) {
    await home.faults({ path, ...order });
    expect(await outcomes(expected.length), `${path} ${JSON.stringify(order)}`).toEqual(expected);
  }
  await home.expireTokens();
  expect(await me()).toBe(401);
});
