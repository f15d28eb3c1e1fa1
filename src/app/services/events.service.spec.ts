import { EventsService } from './events.service';

describe('EventsService', () => {
  let events: EventsService;
  let heard: string[];
  const hear = (name: string) => (payload: string) => heard.push(`${name} ${payload}`);

  beforeEach(() => {
    events = new EventsService();
    heard = [];
    vi.spyOn(console, 'error').mockReturnValue();
  });

  it('delivers in order, past a handler that throws, and inner events first', () => {
    events.subscribe('inner', hear('inner'));
    events.subscribe('_mqt', hear('a'), () => {
      throw new Error('broken screen');
    });
    events.subscribe('_mqt', () => events.publish('inner', 'x'), hear('b'));

    events.publish('_mqt', '1');

    expect(heard).toEqual(['a 1', 'inner x', 'b 1']);
  });

  it('removes one occurrence of a handler, or a whole topic', () => {
    const twice = hear('twice');
    events.subscribe('_mqt', twice, twice);
    expect([events.unsubscribe('_mqt', twice), events.unsubscribe('_mqt', hear('stranger'))]).toEqual([
      true,
      false,
    ]);
    events.publish('_mqt', '1');
    expect(heard).toEqual(['twice 1']);

    expect([events.unsubscribe('_mqt'), events.unsubscribe('_mqt'), events.publish('_mqt')]).toEqual([
      true,
      false,
      null,
    ]);
  });
});
