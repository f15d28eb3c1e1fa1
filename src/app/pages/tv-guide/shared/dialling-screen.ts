import { Directive, Input, inject } from '@angular/core';
import type { BoxCodeset, ProviderMap } from '../../../model/channels';
import { BoxActions } from './box-actions.service';

/** A screen that dials numbers on the set-top box. */
@Directive()
export abstract class DiallingScreen {
  private readonly actions = inject(BoxActions);

  abstract readonly screen: { readonly isOpen: boolean };

  /** The names of channels by the ids under which providers know them. */
  @Input() rev_providerMap2: Partial<Record<string, string>> = {};
  @Input() providerMap?: ProviderMap;
  @Input() STBRemote?: readonly BoxCodeset[] | null;
  @Input() device_id = '';
  @Input() sb_id = '';
  @Input() ir_app_id: string | null = null;
  @Input() stb_provider_id?: string;

  /** True once the box was told. */
  protected dial(typedNumber: string, logged: string | false): Promise<boolean> {
    const { STBRemote, device_id, sb_id, stb_provider_id, ir_app_id, screen } = this;
    const ir_appliance = ir_app_id ? { _id: ir_app_id, name: '' } : null;
    const box = { channel_meta: {}, STBRemote, device_id, sb_id, stb_provider_id, ir_appliance, screen };
    return this.actions.switchToChannel(box, null, { typedNumber, logged });
  }
}
