import type { FastifyInstance, FastifyReply, FastifyRequest } from 'fastify';
import { Asking } from './asking';
import type { Answers } from './asking';
import { defaultsOf } from './files';
import { Refusal } from './refusal';
import type { Simulation } from './simulator';

const families = await defaultsOf<Answers>('backend');
const answers = new Map(families.flatMap((family) => Object.entries(family)));

/** Everything that the backend is asked, by the tables in `backend/`. */
export function serveBackend(server: FastifyInstance, simulation: Simulation) {
  for (const path of ['/api/*', '/user/*', '/oauth/*', '/log/*', '/ping', '/ping/*', '/firmware/*'])
    server.all(path, (request, reply) => answer(simulation, request, reply));
}

async function answer(simulation: Simulation, request: FastifyRequest, reply: FastifyReply) {
  const { method, url, body } = request;
  const entry = simulation.log.add({ kind: 'request', method, path: url, body: body ?? undefined });
  const fault = simulation.faults.take(url);
  if (fault?.delay) await simulation.world.after(fault.delay);
  if (fault?.drop) {
    entry.status = 0;
    reply.hijack();
    return void request.raw.socket.destroy();
  }
  let status = fault?.status ?? 200;
  let result: unknown = fault?.body;
  if (result === undefined && fault?.status) result = { message: 'The simulated backend was told to fail' };
  if (result === undefined) {
    try {
      result = (await answerOf(simulation, request)) ?? {};
    } catch (error) {
      if (!(error instanceof Refusal)) console.error(`${method} ${url}:`, error);
      status = error instanceof Refusal ? error.status : 500;
      result = error instanceof Refusal ? error.body : { message: (error as Error).message };
    }
  }
  entry.status = status;
  reply.code(status);
  // A text from a fault goes out as it is, so that an answer can be unreadable.
  if (typeof fault?.body === 'string') return reply.type('text/html').send(fault.body);
  if (Buffer.isBuffer(result)) return reply.type('application/octet-stream').send(result);
  return reply.type('application/json').send(JSON.stringify(result));
}

function answerOf({ world, tokens, lan }: Simulation, request: FastifyRequest): unknown {
  const url = new URL(request.url, 'http://localhost');
  const path = decodeURIComponent(url.pathname).replace(/(.)\/$/, '$1');
  const isOpen = !path.startsWith('/api/v1/');
  const name = `${request.method} ${isOpen ? path : path.slice('/api/v1/'.length)}`;
  const [, start, end] = /^(.*\/)(.*)$/.exec(name) ?? [];
  const bearer = request.headers.authorization?.replace(/^Bearer /, '');
  const body = request.body as Record<string, unknown> | null;
  if (typeof body === 'string') throw new Refusal(400, 'The body is no JSON');
  const query = { ...Object.fromEntries(url.searchParams), '*': end };
  const asking = new Asking(world, tokens, lan, query, body ?? {}, bearer);
  const answer = answers.get(name) ?? answers.get(`${start}*`);
  if (!answer) throw new Refusal(501, `The simulated backend has no ${name}`);
  // A token is refreshed with an expired one, so that path looks for itself.
  if (!isOpen && name !== 'POST user/refresh_token') void asking.user;
  return answer(asking);
}
