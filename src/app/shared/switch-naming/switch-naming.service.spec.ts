import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { provideTranslateService } from '@ngx-translate/core';
import { AlertService } from '../../services/ui/alert.service';
import { SwitchNaming } from './switch-naming.service';

describe('SwitchNaming', () => {
  let asked: string[];
  let naming: SwitchNaming;

  beforeEach(() => {
    localStorage.clear();
    asked = [];
    const ask = async ({ title }: { title: string }) => void asked.push(title.split('.')[1]);
    TestBed.configureTestingModule({
      providers: [
        provideIonicAngular(),
        provideTranslateService(),
        { provide: AlertService, useValue: { ask, confirm: ask } },
      ],
    });
    naming = TestBed.inject(SwitchNaming);
  });

  afterEach(() => vi.useRealTimers());

  const use = (name: string, appliance_type: string) =>
    naming.consider({ _id: 's1', name, appliance_type }, () => undefined);

  it.each([
    ['Switch 3', 'Lights', ['switchName']],
    ['switch 3', 'Lights', []],
    ['Lamp', 'Lights', []],
    ['Lamp', '', ['applianceType']],
  ])('asks for what "%s" (%s) lacks', (name, type, expected) => {
    use(name, type);
    expect(asked).toEqual(expected);
  });

  it('asks three times in a row, then every half an hour', () => {
    vi.useFakeTimers({ toFake: ['Date'] });
    const useAfter = (minutes: number) => {
      vi.setSystemTime(Date.now() + minutes * 60_000);
      use('Lamp', '');
      return asked.length;
    };
    expect([0, 0, 0, 10, 20, 29, 1].map(useAfter)).toEqual([1, 2, 3, 3, 4, 4, 5]);
  });
});
