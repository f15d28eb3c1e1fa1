import type { FastifyInstance } from 'fastify';
import type { PlatformName } from '../src/app/native/platform';
import type { Facility, Phone } from './facility';
import { defaultsOf } from './files';
import { Refusal } from './refusal';
import type { Simulation } from './simulator';

/** How a facility behaves just now, for all phones. */
interface Mood {
  missing?: boolean;
  /** True, or why. */
  refuse?: boolean | string | { message?: string; [field: string]: unknown };
  delay?: number;
}

const facilities = new Map(
  (await defaultsOf<Facility | Facility[]>('phone')).flat().map((each) => [each.name, each]),
);

/** Every call takes the phone a moment. */
const MOMENT = 20;

export class Phones {
  private readonly listeners = new Map<string, Set<(text: string) => void>>();
  private readonly moods = new Map<string, Mood>();

  constructor(private readonly simulation: Simulation) {}

  /** Changes a facility's mood and tells what happens to it: one phone hears it, or all. */
  steer(order: Mood & { facility: string; event?: string; data?: unknown; phone?: string }) {
    const { facility, event, data, phone, ...mood } = order;
    this.moods.set(facility, { ...this.moods.get(facility), ...mood });
    if (event) this.tell(facility, event, data, phone);
    facilities.get(facility)?.steer?.(order as never, this.simulation.world);
  }

  reset() {
    this.moods.clear();
  }

  listen(phone: string, hear: (text: string) => void): () => void {
    const all = this.listeners.get(phone) ?? new Set();
    this.listeners.set(phone, all.add(hear));
    return () => all.delete(hear);
  }

  async call(
    id: string,
    platform: PlatformName,
    name: string,
    call: string,
    args: unknown,
  ): Promise<unknown> {
    const { world, lan } = this.simulation;
    const { missing, refuse, delay = MOMENT } = this.moods.get(name) ?? {};
    await world.after(delay);
    if (missing) throw new Refusal(404, `${name} is not available on this phone`);
    const known = facilities.get(name)?.calls[call];
    if (!known) throw new Refusal(501, `The simulated phone has no ${name}.${call}`);
    if (refuse) {
      const { message = `${name} refused`, ...more } = typeof refuse === 'object' ? refuse : {};
      throw new Refusal(403, typeof refuse === 'string' ? refuse : message, more);
    }
    const tell: Phone['tell'] = (...event) => this.tell(event[0], event[1], event[2], id);
    const phone: Phone = { id, platform, world, lan, tell };
    return known((args ?? {}) as never, phone);
  }

  private tell(facility: string, event: string, data: unknown, phone?: string) {
    const text = JSON.stringify({ facility, event, data });
    for (const [id, all] of this.listeners) if (!phone || phone === id) for (const hear of all) hear(text);
  }
}

export function servePhones(server: FastifyInstance, simulation: Simulation) {
  const { phones, log } = simulation;

  server.get<{ Querystring: { phone?: string } }>('/simulator/phone/events', (request, reply) => {
    reply.hijack();
    const { raw } = reply;
    raw.writeHead(200, { 'Content-Type': 'text/event-stream', 'Cache-Control': 'no-store' });
    // The first bytes open the line for the page.
    raw.write(':\n\n');
    const end = phones.listen(request.query.phone ?? '', (text) => raw.write(`data: ${text}\n\n`));
    raw.on('close', end);
  });

  server.post<{
    Querystring: { phone?: string; as?: PlatformName };
    Params: { facility: string; call: string };
  }>(
    '/simulator/phone/:facility/:call',
    async ({ params: { facility, call }, query: { phone = '', as = 'mobileweb' }, body }, reply) => {
      const entry = log.add({ kind: 'native', path: `${facility}/${call}`, phone, body: body ?? undefined });
      try {
        const result = await phones.call(phone, as, facility, call, body);
        entry.status = 200;
        return await reply.type('application/json').send(JSON.stringify(result ?? null));
      } catch (error) {
        if (!(error instanceof Refusal)) throw error;
        entry.status = error.status;
        return reply.code(error.status).send(error.body);
      }
    },
  );
}
