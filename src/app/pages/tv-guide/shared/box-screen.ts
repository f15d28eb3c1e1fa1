import { Directive, Input } from '@angular/core';
import type { BoxCodeset, GuideChannels, ProviderMap } from '../../../model/channels';
import type { GuideBox } from '../../../model/programmes';
import type { Reminded, TunableBox } from './box-actions.service';

/** What all screens over the guide are told of the set-top box. */
@Directive()
export abstract class BoxScreen implements TunableBox {
  @Input() channel_meta: GuideChannels = {};
  @Input() provider_map?: ProviderMap;
  @Input() STBRemote?: readonly BoxCodeset[] | null;
  @Input() sb_id = '';
  @Input() device_id = '';
  @Input() stb_provider_id?: string | null;
  @Input() ir_appliance?: GuideBox['ir_appliance'];
  @Input() reminders: Reminded[] = [];

  @Input() set ready(ready: TunableBox['ready']) {
    this.rest = ready;
    void ready?.().then((rest) => Object.assign(this, rest));
  }
  get ready() {
    return this.rest;
  }
  private rest: TunableBox['ready'];

  /** For the screen that is opened from this one. */
  protected get box(): TunableBox {
    const { channel_meta, provider_map, STBRemote, sb_id, device_id } = this;
    const { stb_provider_id, ir_appliance, ready, reminders } = this;
    const known = { channel_meta, provider_map, STBRemote, sb_id, device_id, stb_provider_id, ir_appliance };
    return { ...known, ready, reminders };
  }
}
