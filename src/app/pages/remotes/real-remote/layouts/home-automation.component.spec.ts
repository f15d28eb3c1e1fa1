import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { DataService } from '../../../../services/data/data.service';
import { AlertService } from '../../../../services/ui/alert.service';
import { OpenRemote } from '../open-remote';
import { HomeAutomationRemoteComponent } from './home-automation.component';

it('a name for a light joins those that others gave, also since the remote was opened', async () => {
  const saved: unknown[] = [];
  const appliance = { _id: 'remote_meta_h1_a1', meta: { aliases: { 'LIGHT 1': 'Sofa' } } };
  let type!: (answer: object) => void;
  TestBed.configureTestingModule({
    imports: [HomeAutomationRemoteComponent],
    providers: [
      provideTranslateService(),
      {
        provide: OpenRemote,
        useValue: {
          inputs: { ir_appliance_id: 'a1' },
          keys: { 'LIGHT 1': '1', 'LIGHT 2': '2' },
          isEdit: true,
          reading: { state: 'there' },
          has: () => true,
        },
      },
      {
        provide: DataService,
        useValue: {
          askIrAppliances: async () => ({ appliances: [appliance] }),
          ask: { postEditIrApp: async (body: unknown) => saved.push(body) },
        },
      },
      { provide: AlertService, useValue: { ask: () => new Promise((answer) => (type = answer)) } },
    ],
  });
  const fixture = TestBed.createComponent(HomeAutomationRemoteComponent);
  fixture.detectChanges();
  const lights: HTMLButtonElement[] = [...fixture.nativeElement.querySelectorAll('.tiles button')];
  lights[1].click();
  await fixture.whenStable();
  fixture.detectChanges();
  expect(lights[0].textContent?.trim()).toBe('Sofa');
  appliance.meta = { aliases: { 'LIGHT 1': 'Couch' } };
  type({ lightName: 'Shelf' });
  await fixture.whenStable();
  fixture.detectChanges();
  expect(lights.map((light) => light.textContent?.trim())).toEqual(['Couch', 'Shelf']);
  expect(saved).toEqual([{ id: 'a1', meta: { aliases: { 'LIGHT 1': 'Couch', 'LIGHT 2': 'Shelf' } } }]);
});
