import { TestBed } from '@angular/core/testing';
import type { FactoryDeviceInfo } from '../../../model/device';
import { EventsService } from '../../../services/events.service';
import { LiveDevices } from '../../../services/links/live-devices.service';
import { MqttService } from '../../../services/links/mqtt.service';
import { BlasterContact } from './blaster-contact.service';

describe('BlasterContact', () => {
  const blaster = { _id: 'u1', qd_id: 'd1', device_name: 'Blaster' };
  const record = { device_id: 'd1', wifi_local_name: 'd1.local', apikey: 'k' } as FactoryDeviceInfo;

  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => void vi.useRealTimers());

  it.each<[string, { isOnline?: boolean; lan?: number; speaks?: string; stops?: boolean }, number, string]>([
    ['knows one that is online', { isOnline: true }, 0, 'alive'],
    ['hears it on the local network', { lan: 3000 }, 3000, 'alive'],
    ['hears it through the broker', { speaks: 'd1' }, 1000, 'alive'],
    ['takes no other for it, and gives up', { speaks: 'd2' }, 20_000, 'silent'],
    ['ends when it is told to', { lan: 3000, stops: true }, 2000, 'stopped'],
  ])('%s', async (_, { isOnline = false, lan, speaks, stops }, time, expected) => {
    const events = new EventsService();
    TestBed.configureTestingModule({
      providers: [
        BlasterContact,
        { provide: MqttService, useValue: { whatsMyStatus: () => isOnline, unsafePublish: () => undefined } },
        {
          provide: LiveDevices,
          useValue: {
            follow: (id: string, hear: () => void) => {
              const take = ({ device_id }: { device_id: string }) => device_id === id && hear();
              events.subscribe('_mqt', take);
              return () => events.unsubscribe('_mqt', take);
            },
            probe: () => new Promise((answer) => setTimeout(answer, lan ?? 0, !!lan)),
          },
        },
      ],
    });
    const contact = TestBed.inject(BlasterContact);
    setTimeout(() => events.publish('_mqt', { device_id: speaks ?? '' }), 1000);
    if (stops) setTimeout(contact.stop, 2000);

    let outcome: string | undefined;
    void contact.test(blaster, record).then((end) => (outcome = end));
    if (time) {
      await vi.advanceTimersByTimeAsync(time - 1);
      expect(outcome).toBeUndefined();
    }
    await vi.advanceTimersByTimeAsync(1);
    expect(outcome).toBe(expected);
    expect(contact.isTesting).toBe(false);
    expect(events.publish('_mqt', { device_id: '' })).toBeNull();
  });
});
