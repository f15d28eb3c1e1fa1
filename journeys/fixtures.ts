import { expect, test as base } from '@playwright/test';
import type { Locator, Page } from '@playwright/test';
import type { Fault } from '../simulator/faults';
import { PASSWORD } from '../simulator/home/world';
import type { LogEntry } from '../simulator/log';
import { startSimulator } from '../simulator/simulator';
import type { Simulator } from '../simulator/simulator';
import type { DeviceOrder } from '../simulator/steering';

export { expect };

/** The browser tells of refused requests by itself; what they mean is the app's to say. */
const NETWORK = /^Failed to load resource|^WebSocket connection to/;

interface PhoneOrder {
  facility: string;
  missing?: boolean;
  refuse?: boolean | string | object;
  delay?: number;
  event?: string;
  data?: unknown;
  /** What else the facility is steered by. */
  [more: string]: unknown;
}

/** The home that a journey has for itself, steered as anyone can steer it with curl. */
export class SimulatedHome {
  private readonly expected: RegExp[] = [];

  constructor(readonly url: string) {}

  log = (since = 0) => this.ask(`log?since=${since}`) as Promise<LogEntry[]>;

  /** How often the app made a request such as "GET users/me", and was answered with the status if one is given. */
  async count(request: string, status?: number): Promise<number> {
    const [method, path] = request.split(' ');
    const fits = (entry: LogEntry) =>
      entry.kind === 'request' &&
      entry.method === method &&
      entry.path!.replace(/^\/(api\/v1\/)?/, '').split('?')[0] === path &&
      (status === undefined || entry.status === status);
    return (await this.log()).filter(fits).length;
  }

  /** Resolves once the app asks for nothing any more. */
  async quiet(): Promise<void> {
    for (let seen = -1, now = 0; now !== seen; now = (await this.log()).length) {
      seen = now;
      await new Promise((resolve) => setTimeout(resolve, 500));
    }
  }

  faults = (fault: Fault) => this.ask('faults', fault);
  broker = (up: boolean) => this.ask('broker', { up });
  device = (id: string, order: DeviceOrder) => this.ask(`devices/${id}`, order);
  phone = (order: PhoneOrder) => this.ask('phone', order);
  hurry = (minutes: number) => this.ask('hurry', { minutes });
  expireTokens = () => this.ask('tokens/expire', {});

  /** The journey provokes this error on the console. */
  expectError(text: RegExp) {
    this.expected.push(text);
  }

  isExpected = (text: string) => [NETWORK, ...this.expected].some((pattern) => pattern.test(text));

  private async ask(path: string, order?: object): Promise<unknown> {
    const post = { method: 'POST', headers: { 'Content-Type': 'application/json' } };
    const answer = await fetch(
      `${this.url}simulator/${path}`,
      order && { ...post, body: JSON.stringify(order) },
    );
    if (!answer.ok) throw new Error(`${path}: ${await answer.text()}`);
    return answer.json();
  }
}

interface Fixtures {
  simulator: Simulator;
  home: SimulatedHome;
}

/** A journey ends badly when the app threw, complained on the console or asked for what nobody answers. */
export const test = base.extend<Fixtures>({
  simulator: async ({}, use) => {
    const simulator = await startSimulator();
    await use(simulator);
    await simulator.close();
  },
  baseURL: ({ simulator }, use) => use(simulator.url),
  home: [
    async ({ context, simulator }, use) => {
      const home = new SimulatedHome(simulator.url);
      const errors: string[] = [];
      context.on('weberror', (error) => errors.push(error.error().stack ?? error.error().message));
      context.on('console', (message) => message.type() === 'error' && errors.push(message.text()));
      await use(home);

      const unanswered = (await home.log()).filter(({ status }) => status === 501);
      errors.push(...unanswered.map(({ method = '', path }) => `Nobody answers ${method} ${path}`));
      const unexpected = errors.filter((text) => !home.isExpected(text));
      if (unexpected.length) throw new Error(unexpected.join('\n'));
    },
    { auto: true },
  ],
});

/** Fills in the sign-in screen and sends it. */
export async function enter(page: Page, email: string, password = PASSWORD) {
  await page.getByLabel('Email/Phone').fill(email);
  await page.getByLabel('Password', { exact: true }).fill(password);
  await page.getByRole('button', { name: 'Login', exact: true }).click();
}

/** Opens the app and signs in; resolves when the tabs, or the set-up of a first home, are shown. */
export async function signIn(page: Page, email = 'owner@example.com') {
  await page.goto('/');
  await enter(page, email);
  await page.waitForURL(/\/(app|setup)/);
}

/** What another phone of the account asks the backend, or with a body sends to it. */
export async function otherPhone(page: Page, email = 'owner@example.com') {
  const login = await page.request.post('user/authenticate_v2', { data: { email, password: PASSWORD } });
  const headers = { Authorization: `Bearer ${(await login.json()).token}` };
  return async (path: string, data?: object) => {
    const options = { headers, data, failOnStatusCode: true };
    return (await page.request[data ? 'post' : 'get'](`api/v1/${path}`, options)).json();
  };
}

/** Signs in and opens an appliance from the carousel that some looks of the Home tab have. */
export async function openAppliance(page: Page, name: string, screen: string, pages: object = {}) {
  await page.route('**/settings.js', async (route) => {
    const settings = await (await route.fetch()).text();
    const themeConfig = { elements: {}, misc: {}, pages: { HOME: 5, ...pages } };
    const body = `${settings}Object.assign(BUILD_SETTINGS.DConsts, ${JSON.stringify({ themeConfig })});`;
    await route.fulfill({ contentType: 'text/javascript', body });
  });
  await signIn(page);
  const tile = page.locator('devices-list').getByRole('button', { name });
  const appliance = page.locator(`page-${screen}`);
  // Until the appliance was heard of, the app only says so.
  const refusal = page.getByRole('alertdialog', { name: 'Unable to Communicate' });
  await expect(async () => {
    // What is fading, or lies below, takes no click: then it is tried again.
    if (await refusal.isVisible())
      await refusal.getByRole('button', { name: 'Okay' }).click({ timeout: 2000 });
    if (!(await appliance.isVisible())) await tile.click({ timeout: 2000 });
    await expect(appliance.or(refusal).first()).toBeVisible();
    await expect(refusal).toBeHidden({ timeout: 1 });
  }).toPass();
  return appliance;
}

/** Taps with a finger, again and again on the same spot, whatever comes to lie there. */
export async function tapQuickly(target: Locator, times = 2, pause = 150) {
  await target.tap({ trial: true });
  const { x, y, width, height } = (await target.boundingBox())!;
  const page = target.page();
  const finger = await page.context().newCDPSession(page);
  const touchPoints = [{ x: x + width / 2, y: y + height / 2 }];
  const start = Date.now();
  for (let tap = 0; tap < times; tap++) {
    if (tap) await page.waitForTimeout(pause);
    // A busy machine passes the taps on late, but when they were made is said here.
    const timestamp = (start + tap * pause) / 1000;
    await finger.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints, timestamp });
    await finger.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [], timestamp });
  }
}

/** The phone's back button, as Ionic passes it on: it takes no second press while the first is under way. */
export const goBack = (page: Page, presses = 1) =>
  page.evaluate(async (left) => {
    let isUnderWay = false;
    while (left--) {
      if (!isUnderWay) {
        const handlers: { priority: number; act: () => unknown }[] = [];
        const register = (priority: number, act: () => unknown) => handlers.push({ priority, act });
        document.dispatchEvent(new CustomEvent('ionBackButton', { detail: { register } }));
        isUnderWay = true;
        const top = handlers.reduce((top, each) => (each.priority > top.priority ? each : top));
        void Promise.resolve(top.act()).then(() => (isUnderWay = false));
      }
      if (left) await new Promise((next) => setTimeout(next, 150));
    }
  }, presses);
