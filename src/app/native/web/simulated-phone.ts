/** The way to the phone that the simulator plays for a browser. */
const PHONE = '/simulator/phone';

interface PhoneEvent {
  facility: string;
  event: string;
  data: unknown;
}

let events: EventSource | undefined;

/** Which phone this browser tab is; the simulator can speak to one of several. */
function phoneId(): string {
  let id = sessionStorage.getItem('phone');
  if (!id) sessionStorage.setItem('phone', (id = Math.random().toString(36).slice(2, 8)));
  return id;
}

/** What the phone poses as: kits answer differently on Android and iOS. */
const pose = () => sessionStorage.getItem('as') ?? 'mobileweb';

/** Asks the simulated phone and gives its answer; rejects when it refuses or has no such facility. */
export async function askPhone<T>(facility: string, call: string, args: unknown = {}): Promise<T> {
  let response: Response;
  try {
    response = await fetch(`${PHONE}/${facility}/${call}?phone=${phoneId()}&as=${pose()}`, {
      method: 'POST',
      headers: { 'Content-Type': 'application/json' },
      body: JSON.stringify(args ?? {}),
    });
  } catch {
    throw new Error(`${facility} is not available`);
  }
  const answer = response.headers.get('Content-Type')?.includes('json') ? await response.json() : undefined;
  if (!response.ok) throw Object.assign(new Error(answer?.message ?? `${facility} is not available`), answer);
  return answer as T;
}

function listen(facility: string, event: string, handler: (data: unknown) => void) {
  events ??= new EventSource(`${PHONE}/events?phone=${phoneId()}`);
  const source = events;
  const hear = (message: MessageEvent<string>) => {
    const heard = JSON.parse(message.data) as PhoneEvent;
    if (heard.facility === facility && heard.event === event) handler(heard.data);
  };
  source.addEventListener('message', hear);
  return Promise.resolve({ remove: async () => source.removeEventListener('message', hear) });
}

/** A facility whose every call goes to the simulated phone. */
export function simulatedFacility<T extends object>(name: string): T {
  return new Proxy({} as T, {
    get(_, call) {
      // A facility must not look like a promise to those who await it.
      if (typeof call !== 'string' || call === 'then') return undefined;
      if (call === 'addListener')
        return (event: string, handler: (data: unknown) => void) => listen(name, event, handler);
      return (args?: unknown) => askPhone(name, call, args);
    },
  });
}
