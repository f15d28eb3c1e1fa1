import type { Page } from '@playwright/test';
import { openServices } from './bare/page';
import { expect, test } from './fixtures';

// What no screen does yet is driven through the services that the screens will use.

const LOCK = 'c4d36a000067';
const LOCK_MAC = 'C4:D3:6A:00:00:67';
const LAMP = 'c4d36a000013';
const LAMP_ADDRESS = '16';

test.describe('one of our own locks', () => {
  test('is opened, set up and paired, and nobody reads along', async ({ page, simulator, home }) => {
    await openServices(page, simulator);
    const done = await page.evaluate(
      async ([mac, device]) => {
        const { ble } = globalThis.app;
        const { mac_id } = await ble.establishConnection(mac);
        const battery = await ble.establishSession(mac_id, device);
        await ble.exchangeKeys(mac_id, device);
        await ble.operateLock(false, mac_id);
        await ble.sendConfig('{"ALR":"1"}', mac_id);
        const { bt } = await ble.establishSession2(mac_id, device, true);
        const offlineKey = await ble.sendOfflineKeyToDongle(mac_id, 'dongle');
        return { battery, bt, offlineKey };
      },
      [LOCK_MAC, LOCK],
    );
    expect(done).toEqual({ battery: 82, bt: 82, offlineKey: expect.stringMatching(/^[0-9a-f]{32}$/) });

    const steps = (await home.log()).filter(({ path }) => path?.endsWith('lock/session'));
    expect(steps.map(({ body }) => body)).toContainEqual({
      action: 'ex_keys2',
      bytes: '…',
      meta: '…',
      device_id: LOCK,
    });
  });

  test('says what went wrong at each step, and starts anew', async ({ page, simulator, home }) => {
    await openServices(page, simulator);
    const step = (name: 'establishSession' | 'exchangeKeys' | 'establishSession2' | 'operateLock') =>
      page.evaluate(
        async ([mac, device, name]) => {
          const { ble } = globalThis.app;
          const done = name === 'operateLock' ? ble.operateLock(true, mac) : ble[name](mac, device);
          return done.then(
            () => 'done',
            ({ head, code }) => `${head} ${code}`,
          );
        },
        [LOCK_MAC, LOCK, name] as const,
      );
    await page.evaluate((mac) => globalThis.app.ble.establishConnection(mac), LOCK_MAC);
    for (const [name, says, failure] of [
      ['establishSession', { ss: 0 }, 'Error E201'],
      ['establishSession', 'no JSON', 'Error E202'],
      ['exchangeKeys', { success: 0 }, 'Error E402'],
      ['establishSession2', { success: 0 }, 'Unable to communicate EP401'],
      ['operateLock', {}, 'Session Timeout EA001'],
    ] as const) {
      await home.device(LOCK, { report: { says: [says] } });
      expect(await step(name)).toBe(failure);
    }
    await home.device(LOCK, { report: { says: null, greets: 'last' } });
    expect([await step('establishSession2'), await step('operateLock')]).toEqual(['done', 'done']);
    await home.device(LOCK, { report: { session: 'end' } });
    await expect.poll(() => step('operateLock')).toBe('Session Timeout EA001');
  });

  test('holds one link, which the phone can look at and end', async ({ page, simulator }) => {
    await openServices(page, simulator);
    const seen = await page.evaluate(
      async ([mac, device]) => {
        const { ble } = globalThis.app;
        const links = [await ble.isConnectedToDevice(mac)];
        await ble.checkConnectionAndDisconnect(mac);
        await ble.establishConnection(mac);
        await ble.setMTUSize(mac);
        const battery = await ble.establishSession(mac, device);
        await ble.unsubscribeToDeviceRead(mac);
        const isAnswered = await Promise.race([
          ble.getCS(mac, 'a line from the backend').then(() => true),
          new Promise((ok) => setTimeout(() => ok(false), 500)),
        ]);
        links.push(await ble.isConnectedToDevice(mac));
        await ble.checkConnectionAndDisconnect(mac);
        return { links: [...links, await ble.isConnectedToDevice(mac)], battery, isAnswered };
      },
      [LOCK_MAC, LOCK],
    );
    expect(seen).toEqual({ links: [false, true, false], battery: 82, isAnswered: false });
  });

  test('that goes out of reach is found again, also by an iPhone', async ({ page, simulator, home }) => {
    await openServices(page, simulator, 'ios');
    const open = () =>
      page.evaluate(
        async ([mac, device]) => {
          const { ble, events } = globalThis.app;
          events.unsubscribe('_ble_disconnection');
          const lost = new Promise((ok) => events.subscribe('_ble_disconnection', ok));
          const { mac_id } = await ble.establishConnection(mac);
          await ble.establishSession2(mac_id, device);
          Object.assign(globalThis, { id: mac_id, lost });
          return ble.operateLock(false, mac_id).then(() => 'open');
        },
        [LOCK_MAC, LOCK],
      );
    expect(await open()).toBe('open');

    await home.device(LOCK, { online: false });
    const failure = await page.evaluate(async () => {
      const { id, lost } = globalThis as unknown as { id: string; lost: Promise<unknown> };
      await lost;
      return globalThis.app.ble.operateLock(true, id).catch(({ code, message }) => `${message} ${code}`);
    });
    expect(failure).toBe(
      'Your phone is unable to communicate with lock. Check your bluetooth connection and try again. EA002',
    );
    const away = page.evaluate(
      (mac) => globalThis.app.ble.establishConnection(mac).catch(({ head, code }) => `${head} ${code}`),
      LOCK_MAC,
    );
    expect(await away).toBe('Unable to connect to lock E104');

    await home.device(LOCK, { online: true });
    expect(await open()).toBe('open');
  });

  test('starts no session while it is being set up, and then tells its code', async ({
    page,
    simulator,
    home,
  }) => {
    await openServices(page, simulator);
    await home.device(LOCK, { report: { mode: 'configuration' } });
    const failure = await page.evaluate(
      async ([mac, device]) => {
        const { ble } = globalThis.app;
        await ble.establishConnection(mac);
        const failure = await ble.establishSession(mac, device).catch((failure) => failure);
        return { ...failure, configurationCode: await ble.getCS(mac, 'a line from the backend') };
      },
      [LOCK_MAC, LOCK],
    );
    expect(failure).toEqual({
      configurationCode: expect.stringMatching(/^[0-9a-f]{16}$/),
      head: 'Lock is in Configuration Mode',
      message: 'Please configure the device or restart the device',
      code: 'E206',
    });
  });
});

test('Bluetooth that is off is switched on from the app, unless the phone forbids it', async ({
  page,
  simulator,
  home,
}) => {
  await openServices(page, simulator);
  const check = () => page.evaluate(() => globalThis.app.ble.checkBluetoothAvailability());
  const alert = page.getByRole('alertdialog');

  await home.phone({ facility: 'BleCentral', on: false });
  let isAvailable = check();
  await expect(alert).toContainText('Bluetooth is disabled, enable?');
  await alert.getByRole('button', { name: 'Enable' }).click();
  expect(await isAvailable).toBe(true);
  await expect(alert).toHaveCount(0);
  expect(await check()).toBe(true);

  await home.phone({ facility: 'AndroidPermissions', say: 'no' });
  isAvailable = check();
  await alert.getByRole('button', { name: 'Enable' }).click();
  expect(await isAvailable).toBe(false);
  await expect(alert).toContainText('Please go to Settings and Enable Bluetooth');
});

test.describe('the mesh', () => {
  /** Starts the mesh as the home's dashboard does, and keeps what is heard of the lamp: from itself and its gateway. */
  const start = (page: Page) =>
    page.evaluate(
      async ([lamp, address]) => {
        const { ble, events, mqtt } = globalThis.app;
        const node = { unicastAddress: Number(address).toString(16), elements: [] };
        const device = { connectivity_type: 5 as const, ud_meta: { provision_data: { node } } };
        mqtt.constructMeshAddressesMap({ [lamp]: device as never }, [
          { device_id: lamp, mesh_address: address, switch_no: 1 } as never,
        ]);
        const heard: unknown[] = [];
        Object.assign(globalThis, { heard });
        events.subscribe(ble.MESH_EVT, ([{ onOff }]) => heard.push(`lamp ${onOff}`));
        events.subscribe('_mqt', ({ device_id, data }) => {
          if (device_id === lamp) heard.push(`gateway ${data?.switch?.relays?.[0]}`);
        });
        await ble.startMesh();
      },
      [LAMP, LAMP_ADDRESS],
    );
  const heard = (page: Page) => page.evaluate(() => (globalThis as unknown as { heard: string[] }).heard);
  const command = (page: Page, value: number) =>
    page.evaluate(
      ([address, value]) =>
        new Promise((ok, err) => globalThis.app.ble.BLEMeshsendOnOffCommand(+address, 0, value, ok, err)),
      [+LAMP_ADDRESS, value],
    );

  test('carries the commands of two phones, which keep their counters in step', async ({
    page,
    context,
    simulator,
    home,
  }) => {
    const other = await context.newPage();
    for (const phone of [page, other]) {
      await openServices(phone, simulator);
      await start(phone);
    }
    for (const value of [1, 0, 1]) expect(await command(page, value)).toBe('{"proxy":1,"success":1}');
    await expect.poll(() => heard(other)).toEqual(expect.arrayContaining(['lamp 1', 'gateway 1']));

    // Nodes don't listen to a phone that lags behind: the first has to tell the other how far it is.
    const hasCaughtUp = async () =>
      (await home.log()).some(({ path, body }) => {
        const { sequenceNumber = 0 } = (body ?? {}) as { sequenceNumber?: number };
        return path === 'BleMesh/updateIvIndexAndSeqNumber' && sequenceNumber >= 3;
      });
    await expect.poll(hasCaughtUp).toBe(true);
    expect(await command(other, 0)).toBe('{"proxy":1,"success":1}');
    await expect.poll(() => heard(page)).toEqual(expect.arrayContaining(['lamp 0', 'gateway 0']));
    expect(JSON.stringify(await home.log())).not.toContain('netKeys');
  });

  test('takes commands for light and for groups, and is described anew', async ({
    page,
    simulator,
    home,
  }) => {
    await openServices(page, simulator);
    await start(page);
    const done = await page.evaluate(async (address) => {
      const { ble, local } = globalThis.app;
      const here = local.getCurrentHome()!;
      await ble.downloadMeshFromServerAndUpdateBlob(here);
      const group = 0xc000;
      await ble.addDeviceToGroup(address, group, 0, 0, 0);
      const replies = [
        await new Promise((ok, err) => ble.BLEMeshsendLightnessCommand(address, 0, 102, ok, err)),
        await new Promise((ok, err) => ble.BLEMeshsendCTLCommand(address, 0, 3000, ok, err)),
        await ble.groupControl(group, 1),
      ];
      const states = await new Promise<{ meshAddress: number }[]>((ok, err) =>
        ble.BLEMeshonoffstatus(ok, err),
      );
      await ble.sendProvisionData(here, []);
      return { replies, lamp: states.find(({ meshAddress }) => meshAddress === address) };
    }, +LAMP_ADDRESS);
    const isDone = '{"proxy":1,"success":1}';
    expect(done.replies).toEqual([isDone, isDone, isDone]);
    expect(done.lamp).toMatchObject({ onOff: 1, lum: 40, temp: 3000 });
    expect(await home.count('POST homes/update_mesh_info', 200)).toBe(1);
    expect(JSON.stringify(await home.log())).not.toMatch(/netKeys|"token":"ey/);
  });

  test('sends nothing while Bluetooth is off', async ({ page, simulator, home }) => {
    await openServices(page, simulator);
    await start(page);
    await home.phone({ facility: 'BleCentral', on: false });
    expect(await command(page, 1)).toBe('{"proxy":0}');
  });
});

test("another vendor's lock is worked by its kit, with what the vendor's cloud knows of it", async ({
  page,
  simulator,
  home,
}) => {
  await openServices(page, simulator);
  const done = await page.evaluate(async () => {
    const { ble, data, local } = globalThis.app;
    const request = { intent: ble.TT_API_INTENTS.LOCK_DETAILS, home_id: local.getCurrentHome() };
    const { list } = await new Promise<{ list: { lockMac: string; lockData: string }[] }>((ok, err) =>
      data.postTongTongApi(request, ok as never, err),
    );
    const [{ lockMac, lockData }] = list;
    await ble.checkBluetoothAvailability();
    await ble.tongTongOperateLock(false, lockData, lockMac);
    const reports: string[] = [];
    await ble.tongTongAddFingerprint(0, 0, lockData, lockMac, ({ status }) => reports.push(status));
    const { logs } = await ble.tongTongLockOperations('Unlock', lockData, lockMac);
    const stranger = await ble.tongTongLockBattery('made up', lockMac).catch(({ message }) => message);
    return { reports, unlocked: JSON.parse(logs).length, stranger };
  });
  expect(done).toEqual({
    reports: ['add', 'collected', 'collected', 'collected', 'finished'],
    unlocked: 1,
    stranger: 'The lock data is not valid',
  });

  await home.phone({ facility: 'LockKit', missing: true });
  const missing = page.evaluate(() => globalThis.app.ble.tongTongPrepareBT().catch(({ message }) => message));
  expect(await missing).toBe('LockKit is not available on this phone');
});
