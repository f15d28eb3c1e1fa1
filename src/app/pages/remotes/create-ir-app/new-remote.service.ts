import { Injectable, inject } from '@angular/core';
import { NavigationService } from '../../../core/navigation.service';
import { thisScreen } from '../../../core/this-screen';
import { build } from '../../../model/build-settings';
import { groupsOf } from '../../../model/ir-appliances';
import { DataService } from '../../../services/data/data.service';
import { AlertService } from '../../../services/ui/alert.service';
import { goToQevoBuyNow } from '../../../services/web-links';
import { Sending } from '../../../shared/sending/sending';

/**
 * The way to a new remote: into the wizard, or to the shop from a home that has nothing to send signals with. Each
 * screen that leads there has its own.
 */
@Injectable()
export class NewRemote {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly navigation = inject(NavigationService);
  private readonly screen = thisScreen();

  readonly starting = new Sending();

  start(home_id: string | undefined, remotes_tab = false) {
    return this.starting.run(async () => {
      const reply = await this.data.quietly.getSboards(home_id, 'room,swappliance,qevodevice');
      if (!reply || !this.screen.isShown) return;
      if (!reply.rooms?.length && !reply.other_devices?.length) return void this.offerShop();
      const items = groupsOf(reply);
      await this.navigation.push(remotes_tab ? 'CreateIrAppPage_X' : 'CreateIrAppPage', {
        home_id,
        items,
        ...(remotes_tab && { remotes_tab }),
      });
    });
  }

  private async offerShop() {
    const title = 'CreateIrAppPage.noDevices';
    const message = 'CreateIrAppPage.noDevicesText';
    const values = { name: build.partner ? build.partner_meta?.name : 'QEVO' };
    if (!build.DConsts.qevo_buy_now_link) return this.alerts.tell(title, message, values);
    if (await this.alerts.confirm({ title, message, ok: 'common.buyNow', values })) void goToQevoBuyNow();
  }
}
