import type { DeviceMessage } from '../model/device';
import { EventsService } from './events.service';

describe('EventsService', () => {
  let events: EventsService;
  let heard: string[];
  const hear =
    (name: string) =>
    ({ device_id }: DeviceMessage) =>
      heard.push(`${name} ${device_id}`);
  const publish = (device_id: string) => events.publish('_mqt', { device_id });

  beforeEach(() => {
    events = new EventsService();
    heard = [];
    vi.spyOn(console, 'error').mockReturnValue();
  });

  it('delivers in order, past a handler that throws, and inner events first', () => {
    events.subscribe('nfc', ({ eventId }) => heard.push(`inner ${eventId}`));
    events.subscribe('_mqt', hear('a'), () => {
      throw new Error('broken screen');
    });
    events.subscribe('_mqt', () => events.publish('nfc', { eventId: 1 }), hear('b'));

    publish('1');

    expect(heard).toEqual(['a 1', 'inner 1', 'b 1']);
  });

  it('removes one occurrence of a handler, or a whole topic', () => {
    const twice = hear('twice');
    events.subscribe('_mqt', twice, twice);
    expect([events.unsubscribe('_mqt', twice), events.unsubscribe('_mqt', hear('stranger'))]).toEqual([
      true,
      false,
    ]);
    publish('1');
    expect(heard).toEqual(['twice 1']);

    expect([events.unsubscribe('_mqt'), events.unsubscribe('_mqt'), publish('1')]).toEqual([
      true,
      false,
      null,
    ]);
  });
});
