import { createHmac } from 'node:crypto';
import { TestBed } from '@angular/core/testing';
import { LocalService } from '../local.service';
import { LocalHttp } from './local-http.service';

describe('LocalHttp', () => {
  let http: LocalHttp;
  let local: LocalService;
  const asked = vi.fn();

  beforeEach(() => {
    localStorage.clear();
    asked.mockReset().mockImplementation(async () => new Response('{"relays":[1]}'));
    vi.stubGlobal('fetch', asked);
    http = TestBed.inject(LocalHttp);
    local = TestBed.inject(LocalService);
    local.setLocalIp('board.local', '10.0.0.7');
  });

  it('signs a request with the time and the secret of the device', async () => {
    vi.spyOn(Date, 'now').mockReturnValue(1703300012345);
    const path = '/api/switch?apikey=k1';
    const device = { device_id: 'd1', wifi_local_name: 'board.local', apiSecret: 's3cret' };
    expect(await http.postMe(device, path, 'key=1&value=1')).toEqual({ relays: [1] });

    const meta = createHmac('sha256', 's3cret').update('033000123,k1').digest('hex');
    const signed = `http://10.0.0.7/api/switch?apikey=k1&meta=${meta}&meta1=033000123`;
    expect(asked.mock.calls[0][0]).toBe(signed);
    // Who knows but the id signs with what was last seen.
    await http.ping(`http://10.0.0.7${path}`, { device_id: 'd1' });
    expect(asked.mock.lastCall![0]).toBe(signed);
  });

  it.each([
    ['http://a/info?apikey=k1', '&meta=-1&meta1=-1'],
    ['http://a/info?apikey=', ''],
    ['http://a/ping', ''],
  ])('signs %s with "%s" when it knows no secret', (url, signature) => {
    expect(http.attachMeta(url, { device_id: 'd2' })).toBe(signature);
  });

  it('fails for a device whose address nobody knows, and sends nothing', async () => {
    const lost = { device_id: 'd1', wifi_local_name: 'lost.local' };
    await expect(http.postMe(lost, '/api/switch?apikey=k1', '')).rejects.toMatchObject({ status: 0 });
    expect(asked).not.toHaveBeenCalled();
  });
});
