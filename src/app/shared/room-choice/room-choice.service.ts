import { Injectable, inject } from '@angular/core';
import { thisScreen } from '../../core/this-screen';
import type { RoomRecord } from '../../model/home';
import { validateNameForAlphaSpaces } from '../../model/texts';
import { DataService } from '../../services/data/data.service';
import { textsOf } from '../../services/texts';
import type { TextKey } from '../../services/texts';
import { AlertService } from '../../services/ui/alert.service';
import { Overlays } from '../../services/ui/overlays';
import { ToastService } from '../../services/ui/toast.service';
import { Sending } from '../sending/sending';

/** What can be put into a room. */
export interface Placeable {
  roomId?: string;
  room_name?: string;
}

/** Lets the user put new devices into rooms, and make a room that isn't there yet. Each screen has its own. */
@Injectable()
export class RoomChoice {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly overlays = inject(Overlays);
  private readonly toasts = inject(ToastService);
  private readonly screen = thisScreen();
  private readonly text = textsOf('RoomChoice');
  private readonly common = textsOf('common');

  /** The rooms couldn't be read, or a new one wasn't made: whoever needs one may be unable to go on. */
  hasFailed = false;
  private readonly opening = new Sending();
  private home = '';
  private takesAnyName = false;
  /** Nothing when they couldn't be read. */
  private rooms?: Promise<RoomRecord[] | undefined>;

  /** New rooms are called by letters alone unless any name will do. */
  load(home: string, takesAnyName = false) {
    this.home = home;
    this.takesAnyName = takesAnyName;
    this.rooms = this.read();
  }

  private async read(): Promise<RoomRecord[] | undefined> {
    const reply = await this.data.ask.getHomesRooms(this.home);
    this.hasFailed ||= !reply;
    return reply?.rooms;
  }

  /** `noRooms` heads the question in a home without rooms. */
  open = (device: Placeable, noRooms: TextKey) => this.opening.run(() => this.offer(device, noRooms));

  private async offer(device: Placeable, noRooms: TextKey): Promise<void> {
    const rooms = (await this.rooms) ?? (await (this.rooms = this.read()));
    if (!rooms || !this.screen.isShown) return;
    const addRoom = () => void this.addNewRoom(device);
    if (!rooms.length) {
      const question = {
        title: noRooms,
        message: 'RoomChoice.assignDevice',
        ok: 'RoomChoice.addRoom',
      } as const;
      if (await this.alerts.confirm(question)) addRoom();
      return;
    }
    const sheet = await this.overlays.sheet({
      header: this.text('assign'),
      buttons: [
        ...rooms.map((room) => ({ text: room.name, handler: () => place(device, room) })),
        { text: this.text('addNewRoom'), role: 'destructive', handler: addRoom },
        { text: this.common('cancel'), role: 'cancel' },
      ],
    });
    await sheet.present();
  }

  private async addNewRoom(device: Placeable): Promise<void> {
    const values = await this.alerts.ask({
      title: 'RoomChoice.addRoom',
      message: 'RoomChoice.roomName',
      fields: [{ name: 'name', placeholder: this.text('roomNameField') }],
      ok: 'common.add',
    });
    if (values) await this.createRoom(device, values['name']);
  }

  private async createRoom(device: Placeable, name: string): Promise<void> {
    if (!name) return this.takesAnyName ? this.toasts.bottomToast_Long(this.text('noName')) : undefined;
    if (!this.takesAnyName && !validateNameForAlphaSpaces(name))
      return void this.toasts.bottomToast_Long(`${this.text('invalidName')} ${this.text('noSpecial')}`);
    const body = { name, home: this.home, _id: this.home, room_type: 'bedroom' };
    const made = await this.data.ask.postCreateRoom(body);
    if (!made) return void (this.hasFailed = true);
    void this.toasts.bottomToast_Short(this.text('added'));
    this.rooms = Promise.resolve([...((await this.rooms) ?? []), made.room]);
    place(device, made.room);
  }
}

function place(device: Placeable, { _id, name }: RoomRecord) {
  device.roomId = _id;
  device.room_name = name;
}
