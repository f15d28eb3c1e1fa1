type Hearer = (message: { data: string }) => void;
type Answer = (args: never) => unknown;

let hearers = new Set<Hearer>();

/**
 * A phone and a backend at the edge of the app. `answers` says what each call of a facility ("Haptics.vibrate") and
 * each path of the backend answers; an answer that throws is a refusal, and what has no answer isn't there.
 */
export class TestPhone {
  readonly asked: { name: string; args: unknown }[] = [];

  constructor(readonly answers: Record<string, Answer>) {
    hearers = new Set();
    vi.stubGlobal('EventSource', TestEvents);
    vi.stubGlobal('fetch', async (url: string, { body }: RequestInit = {}) => {
      const [, native, path] = /(?:\/simulator\/phone\/(.*)|\/api\/v1\/(.*))$/.exec(url.split('?')[0]) ?? [];
      const name = native?.replace('/', '.') ?? path;
      const args = body ? JSON.parse(String(body)) : undefined;
      this.asked.push({ name, args });
      const headers = { 'Content-Type': 'application/json' };
      try {
        const answer = await this.answers[name](args as never);
        return new Response(JSON.stringify(answer ?? {}), { headers });
      } catch (error) {
        return new Response(JSON.stringify({ message: String(error) }), { status: 500, headers });
      }
    });
  }

  /** What a call was asked with, each time. */
  argsOf = (name: string) => this.asked.filter((call) => call.name === name).map(({ args }) => args);

  tell(facility: string, event: string, data: unknown) {
    for (const hear of [...hearers]) hear({ data: JSON.stringify({ facility, event, data }) });
  }
}

class TestEvents {
  addEventListener = (_: string, hear: Hearer) => void hearers.add(hear);
  removeEventListener = (_: string, hear: Hearer) => void hearers.delete(hear);
}
