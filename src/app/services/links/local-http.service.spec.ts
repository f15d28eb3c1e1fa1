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
    local.setSecret('d1', 's3cret');
    expect(await http.postMe('board.local', '/api/switch?apikey=k1', 'key=1&value=1', 'd1')).toEqual({
      relays: [1],
    });

    const meta = createHmac('sha256', 's3cret').update('033000123,k1').digest('hex');
    expect(asked.mock.calls[0][0]).toBe(`http://10.0.0.7/api/switch?apikey=k1&meta=${meta}&meta1=033000123`);
  });

  it.each([
    ['http://a/info?apikey=k1', '&meta=-1&meta1=-1'],
    ['http://a/info?apikey=', ''],
    ['http://a/ping', ''],
  ])('signs %s with "%s" when it knows no secret', (url, signature) => {
    expect(http.attachMeta(url, 'd2')).toBe(signature);
  });

  it('fails for a device whose address nobody knows, and sends nothing', async () => {
    await expect(http.postMe('lost.local', '/api/switch?apikey=k1', '', 'd1')).rejects.toMatchObject({
      status: 0,
    });
    expect(asked).not.toHaveBeenCalled();
  });
});
