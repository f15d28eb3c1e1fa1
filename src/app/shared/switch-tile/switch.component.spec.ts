import { TestBed } from '@angular/core/testing';
import type { ComponentFixture } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { provideTranslateService } from '@ngx-translate/core';
import type { SwitchChannel } from '../../model/switch-channel';
import { DisplayColors } from './display-colors';
import { SwitchComponent } from './switch.component';
import type { SwitchTriggerEvent } from './switch.component';

describe('The switch tile', () => {
  let tile: ComponentFixture<SwitchComponent>;
  let item: SwitchChannel;
  let asked: SwitchTriggerEvent[];

  function show(channel: Partial<SwitchChannel>, inputs: object = {}) {
    TestBed.configureTestingModule({
      providers: [
        provideIonicAngular(),
        provideTranslateService(),
        { provide: DisplayColors, useValue: { read: async () => undefined } },
      ],
    });
    tile = TestBed.createComponent(SwitchComponent);
    item = { _id: 's1', name: 'Lamp', device_id: 'd1', switch_type: 'toggle', ...channel } as SwitchChannel;
    for (const [name, value] of Object.entries({ item, phoneOnline: true, indX: 3, ...inputs }))
      tile.componentRef.setInput(name, value);
    asked = [];
    tile.componentInstance.triggerF.subscribe((event) => asked.push(event));
    tile.detectChanges();
  }
  const buttons = () => [...tile.nativeElement.querySelectorAll('button')] as HTMLButtonElement[];
  const switches = () => [...tile.nativeElement.querySelectorAll('[role=switch]')] as HTMLButtonElement[];

  it.each([
    ['a toggle', { switch_type: 'toggle' }, 1, 1],
    ['a curtain, which has a tile of its own', { switch_type: 'curtain' }, 1, 0],
    ['a channel without a name', { name: '' }, 1, 0],
    ['a curtain as a toggle', { switch_type: 'curtain' }, 2, 1],
    ['nothing in a look that does not exist', {}, 9, 0],
  ] as const)('draws %s', (_, channel, theme, count) => {
    show(channel, { theme });
    expect(switches()).toHaveLength(count);
  });

  it.each([
    ['on', true, { d1: { off_available: true } }, [0]],
    ['off', false, { d1: { on_available: true } }, [1]],
    ['out of reach', true, {}, [1, 0]],
  ] as const)('offers a dual channel that is %s only what changes it', (_, isActive1, sbaords1X, states) => {
    show({ switch_type: 'dual', isActive1 }, { sbaords1X });
    for (const button of buttons()) button.click();
    expect(asked.map(({ on_off }) => on_off)).toEqual(states);
  });

  it('shows what was asked for only until the command has ended', () => {
    show({ isActive1: false }, { theme: 2 });
    const shown = () => {
      tile.detectChanges();
      return switches()[0].getAttribute('aria-checked');
    };
    switches()[0].click();
    expect([asked, shown()]).toEqual([[{ i: item, ind: 3, on_off: undefined }], 'false']);

    tile.componentInstance.triggerF.subscribe(() => (item.show_loader = true));
    switches()[0].click();
    expect(shown()).toBe('true');
    item.show_loader = false;
    expect([shown(), item.isActive1]).toEqual(['false', false]);
  });
});
