import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import type { RemoteShortcutRecord } from '../../../model/custom-remote';
import { DataService } from '../../../services/data/data.service';
import SelectKeysPage from './select-keys.page';

describe('keys as shortcuts', () => {
  it('are ticked only while the backend has them', async () => {
    const answers = ['fail', 'ok', 'fail', 'ok'];
    const answer = async () => (answers.shift() === 'ok' ? { _id: 's1' } : undefined);
    TestBed.configureTestingModule({
      imports: [SelectKeysPage],
      providers: [
        provideTranslateService(),
        { provide: NavigationService, useValue: { address: '' } },
        {
          provide: DataService,
          useValue: { ask: { postCreateUserShortcuts: answer, postDeleteUserShortcuts: answer } },
        },
      ],
    });
    const remote_shortcuts: RemoteShortcutRecord[] = [];
    const fixture = TestBed.createComponent(SelectKeysPage);
    const remote = { _id: 'remote_meta_h1_ac1', name: 'AC' };
    for (const [name, value] of Object.entries({ remote, remote_shortcuts, type: 'Air Conditioner' }))
      fixture.componentRef.setInput(name, value);
    // In a test the page has its inputs only after its first look at them.
    fixture.componentInstance['all'].load();
    fixture.detectChanges();
    await vi.waitFor(() => expect(fixture.componentInstance['all'].value).toBeDefined());
    fixture.detectChanges();

    const [powerOn] = fixture.nativeElement.querySelectorAll('ion-checkbox');
    const seen: unknown[] = [];
    for (const checked of [true, true, false, false]) {
      powerOn.dispatchEvent(new CustomEvent('ionChange', { detail: { checked } }));
      fixture.detectChanges();
      await fixture.whenStable();
      fixture.detectChanges();
      seen.push([powerOn.checked, remote_shortcuts.length]);
    }
    expect(seen).toEqual([
      [false, 0],
      [true, 1],
      [true, 1],
      [false, 0],
    ]);
  });
});
