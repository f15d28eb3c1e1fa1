import { Injectable, inject } from '@angular/core';
import type { HomeDevices } from '../model/device';
import { DataService } from '../services/data/data.service';
import type { Err, Ok, RequestOptions } from '../services/data/requests';
import { LocalService } from '../services/local.service';
import { PersistentStore } from '../services/store/persistent-store.service';

const keyOf = (home: string | undefined) => `devices_${home}`;

/** The current home's devices by room. The phone keeps them, to be shown until they were read anew. */
@Injectable({ providedIn: 'root' })
export class DeviceList {
  private readonly data = inject(DataService);
  private readonly local = inject(LocalService);
  private readonly store = inject(PersistentStore);
  private readonly place = this.store.CACHE_DICT.DEVICES_LIST;

  async kept(): Promise<HomeDevices | undefined> {
    const lists = await this.store.getCacheData<Record<string, HomeDevices>>(this.place).catch(() => null);
    return lists?.[keyOf(this.local.getCurrentHome())];
  }

  read(ok: Ok<HomeDevices>, err: Err, options?: RequestOptions) {
    const home = this.local.getCurrentHome();
    const take = (reply: HomeDevices) => {
      ok(reply);
      this.keep({ [keyOf(home)]: reply });
    };
    this.data.getSboards(home, 'room,swappliance,qevodevice,deviceType', take, err, {
      ...options,
      loader: false,
    });
  }

  forget = () => this.keep({});

  private keep(lists: Record<string, HomeDevices>) {
    this.store
      .setCacheData(this.place, lists)
      .catch((error) => console.warn('The device list was not kept', error));
  }
}
