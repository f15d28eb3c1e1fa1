import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { LocalService } from '../local.service';
import { AlertService } from '../ui/alert.service';
import { DataService } from './data.service';

describe('a key of a remote, through the cloud', () => {
  it('goes out alternately masked, and again just as it was when the token had expired', async () => {
    localStorage.clear();
    const [codes, told]: string[][] = [[], []];
    const answers = [401, 200, 424, 500];
    vi.stubGlobal('fetch', async (url: string, { body }: RequestInit) => {
      if (url.endsWith('user/refresh_token'))
        return new Response('{"token":"new","refresh_token":"newer","user":{}}');
      codes.push(JSON.parse(String(body)).code);
      return new Response('{"head":"Busy","message":"Try later"}', { status: answers.shift() });
    });
    TestBed.configureTestingModule({
      providers: [
        provideTranslateService(),
        {
          provide: AlertService,
          useValue: { showAlert: async (...texts: string[]) => void told.push(texts.join(': ')) },
        },
      ],
    });
    const data = TestBed.inject(DataService);
    const local = TestBed.inject(LocalService);
    local.setInternetStatus('online');
    await local.setRefreshToken('old');
    const signal = { ir_app: 'tv', mask: '0xFF', code: '' };
    const press = (code: string) =>
      new Promise((done) =>
        data.postTriggerIr(
          Object.assign(signal, { code }),
          () => done('sent'),
          ({ status }) => done(status),
        ),
      );

    const first = press('0x1');
    signal.code = '0x2';
    expect([await first, await press('0x1'), await press('0x1'), await press('no number')]).toEqual([
      'sent',
      424,
      500,
      0,
    ]);
    expect(codes).toEqual(['0x1', '0x1', '0xfe', '0x1']);
    expect(told).toEqual(['common.unableToCommunicate: common.unableToCommunicate2', '"Busy": "Try later"']);
  });
});
