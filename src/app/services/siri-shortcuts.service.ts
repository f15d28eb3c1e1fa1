/*
 * Donates shortcuts for switches and scenes to Siri and publishes the activated ones as app
 * events. A donation carries its command in userInfo; when the app is opened with it, handleAction
 * reads that structure back and forwards type, payload and successTxt through EventsService.
 * Without iOS the public methods do nothing, and failures of the plugin end as console messages or
 * are dropped instead of reaching the caller.
 */
import { Injectable, inject } from '@angular/core';
import { switchAction } from '../model/command-road';
import type { HomeDevices, UserDevice } from '../model/device';
import { serverId } from '../model/ids';
import type { SceneRecord } from '../model/scenes';
import { Platform } from '../native/platform';
import { siriShortcuts } from '../native/siri-shortcuts';
import type { SiriShortcut } from '../native/siri-shortcuts';
import { EventsService } from './events.service';

type Offer = Omit<SiriShortcut, 'isEligibleForSearch' | 'isEligibleForPrediction'>;

/** Offers what the app can do to Siri, and tells the app what Siri was asked for. Other phones have none. */
@Injectable({ providedIn: 'root' })
export class SiriShortcutsService {
  private readonly events = inject(EventsService);
  private readonly isIos = inject(Platform).isIos;

  /**
   * Doesn't wait for present() to settle; the catch keeps a refusal from becoming an unhandled
   * rejection.
   */
  presentSiriShortcut(shortcut: Offer) {
    if (!this.isIos) return;
    siriShortcuts
      .present(eligible(shortcut))
      .catch((error) => console.warn('Siri did not take the shortcut', JSON.stringify(error)));
  }

  /** Offers every switch of a home, to be turned on and off. The first one refused ends it. */
  async loginAction({ rooms, other_devices }: HomeDevices): Promise<void> {
    if (!this.isIos) return;
    try {
      // One room after another: donateSwitches lets a refusal through, and the await passes it to
      // the catch below, which skips the remaining rooms and other_devices.
      for (const { devices, room_name } of rooms) await this.donateSwitches(devices, ` in ${room_name}`);
      await this.donateSwitches(other_devices, '');
    } catch (error) {
      console.warn('errorinSiriDonation', error);
    }
  }

  async loginSceneAction(scenes: Pick<SceneRecord, '_id' | 'sceneName'>[]): Promise<void> {
    if (!this.isIos) return;
    try {
      // The scenes run side by side. donateScene catches its own refusals, so one of them doesn't
      // reject the whole.
      await Promise.all(scenes.map((scene) => this.donateScene(scene)));
    } catch (error) {
      console.warn('errorinSiriDonation for scene', error);
    }
  }

  async logoutAction(): Promise<void> {
    // A failed removal is swallowed, so the returned promise still resolves.
    if (this.isIos) await siriShortcuts.removeAll().catch(() => undefined);
  }

  /** Passes on the shortcut that opened or resumed the app. */
  async handleAction(): Promise<void> {
    if (!this.isIos) return;
    try {
      const { shortcut } = await siriShortcuts.getActivatedShortcut();
      if (shortcut) this.handleActionInner(shortcut);
    } catch (failure) {
      // Some phones hand the shortcut over as a failure.
      const shortcut = Object(failure) as Partial<SiriShortcut>;
      // Object() has turned null or undefined into an empty object, so these reads can't throw.
      // Only a failure with both an identifier and a type counts as a shortcut; anything else is
      // logged as none.
      if (shortcut.persistentIdentifier && shortcut.userInfo?.type) this.handleActionInner(shortcut);
      else console.info('No Siri shortcut', failure);
    }
  }

  private handleActionInner({ userInfo }: Partial<SiriShortcut>) {
    // A shortcut of another type, or one without userInfo, is ignored.
    if (userInfo?.type !== 'switchAction' && userInfo?.type !== 'scene') return;
    const { type, payload, successTxt } = userInfo;
    this.events.publish('__DSACtion', { type, payload, successTxt });
  }

  private async donateSwitches(devices: UserDevice[], place: string): Promise<void> {
    for (const { _id: UDid, qd_id: device_id, switch_appliances = [] } of devices) {
      for (const channel of switch_appliances) {
        // Built once per channel; the loop below puts its own switch_state over the payload's.
        // With an empty place, a channel named Fan whose server id is 7 gives 7_at0, "Turn off
        // Fan", then 7_at1, "Turn on Fan".
        const payload = switchAction({ ...channel, UDid, device_id }, false);
        for (const switch_state of [0, 1] as const) {
          const state = switch_state ? 'on' : 'off';
          const title = `Turn ${state} ${channel.name}${place}`;
          const successTxt = `Turned ${state} ${channel.name}`;
          await siriShortcuts.donate(
            eligible({
              persistentIdentifier: `${serverId(channel)}_at${switch_state}`,
              title,
              suggestedInvocationPhrase: title,
              userInfo: { type: 'switchAction', payload: { ...payload, switch_state }, successTxt },
            }),
          );
        }
      }
    }
  }

  private async donateScene({ _id, sceneName }: Pick<SceneRecord, '_id' | 'sceneName'>): Promise<void> {
    const shortcut = {
      title: `Scene ${sceneName}`,
      suggestedInvocationPhrase: `Play Scene ${sceneName}`,
      userInfo: { type: 'scene', payload: { sceneId: _id }, successTxt: `${sceneName} Success` },
    } as const;
    try {
      // Both offers share title, phrase and payload and differ only in their identifier, such as
      // a_random0 and a_random1. A refusal of the first skips the second.
      for (const no of [0, 1])
        await siriShortcuts.donate(eligible({ ...shortcut, persistentIdentifier: `${_id}_random${no}` }));
    } catch (error) {
      console.warn('errorinSiriDonation for scene', error);
    }
  }
}

/**
 * Offer leaves these two flags out, so every shortcut sent to Siri gets them here.
 */
const eligible = (shortcut: Offer): SiriShortcut => ({
  ...shortcut,
  isEligibleForSearch: true,
  isEligibleForPrediction: true,
});
