import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import { build } from '../../../model/build-settings';
import { groupsOf, recordsByDevice } from '../../../model/ir-appliances';
import { DataService } from '../../../services/data/data.service';
import { AlertService } from '../../../services/ui/alert.service';
import { goToQevoBuyNow } from '../../../services/web-links';

/** The way to a new remote: into the wizard, or to the shop from a home that has nothing to send signals with. */
@Injectable({ providedIn: 'root' })
export class NewRemote {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly navigation = inject(NavigationService);
  private readonly translate = inject(TranslateService);

  start(home_id: string | undefined, remotes_tab = false) {
    this.data.getSboards(
      home_id,
      'room,swappliance,qevodevice',
      (reply) => {
        if (!reply.rooms?.length && !reply.other_devices?.length) return void this.offerShop();
        const items = groupsOf(reply);
        void this.navigation.push(remotes_tab ? 'CreateIrAppPage_X' : 'CreateIrAppPage', {
          home_id,
          items,
          devicesInfo: recordsByDevice(items),
          ...(remotes_tab && { remotes_tab }),
        });
      },
      undefined,
      { loader: false },
    );
  }

  private offerShop() {
    const name = build.partner ? build.partner_meta?.name : 'QEVO';
    const text = (key: string) => this.translate.instant(key, { name });
    const buy = { text: text('common.buyNow'), handler: () => void goToQevoBuyNow() };
    return this.alerts.showConfirmWithCustomButtons(
      text('CreateIrAppPage.noDevices'),
      text('CreateIrAppPage.noDevicesText'),
      [{ text: text('common.cancel'), role: 'cancel' }, ...(build.DConsts.qevo_buy_now_link ? [buy] : [])],
    );
  }
}
