import { Injectable, inject } from '@angular/core';
import { ActionSheetController } from '@ionic/angular/action-sheet-controller';
import { TranslateService } from '@ngx-translate/core';
import type { RoomRecord } from '../../model/home';
import { validateNameForAlphaSpaces } from '../../model/texts';
import { DataService } from '../../services/data/data.service';
import { AlertService } from '../../services/ui/alert.service';
import { ToastService } from '../../services/ui/toast.service';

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
  private readonly sheets = inject(ActionSheetController);
  private readonly toasts = inject(ToastService);
  private readonly translate = inject(TranslateService);

  private home = '';
  private rooms: RoomRecord[] = [];
  private hasNoRooms = false;

  load(home: string) {
    this.home = home;
    this.data.getHomesRooms(
      home,
      ({ rooms }) => {
        this.rooms = rooms;
        this.hasNoRooms = !rooms.length;
      },
      () => (this.hasNoRooms = true),
    );
  }

  /** `noRooms` is the key of what heads the question in a home without rooms. */
  async open(device: Placeable, noRooms: string): Promise<void> {
    const addRoom = () => void this.addNewRoom(device);
    if (this.hasNoRooms)
      return this.alerts.showConfirm(
        this.translate.instant(noRooms),
        this.text('assignDevice'),
        this.translate.instant('common.cancel'),
        this.text('addRoom'),
        () => undefined,
        addRoom,
      );
    const sheet = await this.sheets.create({
      header: this.text('assign'),
      buttons: [
        ...this.rooms.map((room) => ({ text: room.name, handler: () => place(device, room) })),
        { text: this.text('addNewRoom'), role: 'destructive', handler: addRoom },
        { text: this.translate.instant('common.cancel'), role: 'cancel' },
      ],
    });
    await sheet.present();
  }

  private addNewRoom(device: Placeable) {
    return this.alerts.showPrompt(
      this.text('addRoom'),
      this.text('roomName'),
      [{ name: 'name', placeholder: this.text('roomNameField') }],
      this.translate.instant('common.cancel'),
      () => undefined,
      this.translate.instant('common.add'),
      ({ name }) => name && this.createRoom(device, name),
    );
  }

  private createRoom(device: Placeable, name: string) {
    if (!validateNameForAlphaSpaces(name))
      return void this.toasts.bottomToast_Long(`${this.text('invalidName')} ${this.text('noSpecial')}`);
    const body = { name, home: this.home, _id: this.home, room_type: 'bedroom' };
    this.data.postCreateRoom(body, ({ room }) => {
      void this.toasts.bottomToast_Short(this.text('added'));
      this.rooms = [...this.rooms, room];
      this.hasNoRooms = false;
      place(device, room);
    });
  }

  private text = (key: string): string => this.translate.instant(`RoomChoice.${key}`);
}

function place(device: Placeable, { _id, name }: RoomRecord) {
  device.roomId = _id;
  device.room_name = name;
}
