import { Injectable } from '@angular/core';
import type { DeviceMessage } from '../model/device';
import type { IrAppliance } from '../model/ir-appliances';
import type { MeshNodeStatus } from '../model/mesh';
import type { SiriShortcut } from '../native/siri-shortcuts';

/** What goes with each topic. */
export interface Topics {
  /** A device, or the backend, tells something. `LiveDevices.follow` hears one device only. */
  _mqt: [message: DeviceMessage];
  /** A message of a topic that isn't a device's own. */
  _mqtC: [message: { data: unknown; topic: string }];
  /** Nodes of the Bluetooth mesh tell their states. */
  mesh_evt: [nodes: MeshNodeStatus[]];
  _ble_disconnection: [link: { mac_id: string }];
  /** A command to the lock with this `qd_id` is over; `page` is whose it was, which may have closed meanwhile. */
  lock_moved: [device: string, isLocking: boolean, page: object];
  /** The status is stored only after it was told. */
  qevo_internet: [status: 'online' | 'offline' | 'go_offline'];
  /** The refresh of the token was refused. */
  relogin: [isSignedIn: boolean];
  qevo_logout: [];
  /** The user's homes were told anew, with new tokens or without. */
  renewed: [];
  /** The current home is another one now. */
  __entered_home: [nothing?: object];
  /** The app is in the foreground again. */
  __resumed: [nothing?: object];
  /** The phone's network is another one now. */
  __nchanged: [nothing?: object];
  __DSACtion: [action: SiriShortcut['userInfo']];
  /** The settings have changed the remote with this server id, or deleted it. */
  remote_changed: [appliance: string, change?: Partial<IrAppliance>];
  REFRESH_DEVICES: [change: object];
  REFRESH_USER_DEFAULTS: [isAsked: boolean];
  updateScenes: [list: 'scenes' | 'workflows'];
  nfc: [tag: { eventId: number }];
  /** How many wait: none once their list was open. */
  notifications: [unseen: number];
  /** The other side of a video call has hung up. */
  video: [call: { flag: boolean }];
  /** A video call has begun. */
  call: [nothing: object];
  'change-tab': [tab: number, highlight?: string];
}

type Topic = keyof Topics;
export type Handler<Of extends Topic> = (...payload: Topics[Of]) => unknown;

/** The app's notice board: what is published on a topic reaches its handlers at once, in order of subscription. */
@Injectable({ providedIn: 'root' })
export class EventsService {
  private readonly topics = new Map<Topic, Handler<never>[]>();

  /** Gives back what ends it. */
  subscribe<Of extends Topic>(topic: Of, ...handlers: Handler<Of>[]): () => void {
    this.topics.set(topic, [...(this.topics.get(topic) ?? []), ...handlers]);
    return () => handlers.forEach((handler) => this.unsubscribe(topic, handler));
  }

  /** Without a handler the topic loses all of them, whoever they belong to. */
  unsubscribe<Of extends Topic>(topic: Of, handler?: Handler<Of>): boolean {
    if (!handler) return this.topics.delete(topic);
    const handlers = this.topics.get(topic);
    const place = handlers?.indexOf(handler) ?? -1;
    if (!handlers || place < 0) return false;
    if (handlers.length === 1) this.topics.delete(topic);
    else this.topics.set(topic, handlers.toSpliced(place, 1));
    return true;
  }

  publish<Of extends Topic>(topic: Of, ...payload: Topics[Of]): unknown[] | null {
    const handlers = this.topics.get(topic) as Handler<Of>[] | undefined;
    if (!handlers) return null;
    return handlers.map((handler) => {
      try {
        return handler(...payload);
      } catch (error) {
        console.error(`A handler of ${topic} failed`, error);
        return null;
      }
    });
  }
}
