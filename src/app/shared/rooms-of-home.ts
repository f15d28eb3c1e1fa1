import { inject } from '@angular/core';
import type { RoomRecord } from '../model/home';
import { DataService } from '../services/data/data.service';
import { reading, renewOnReturn } from '../services/data/reading';
import { LocalService } from '../services/local.service';

/** The rooms of the current home, for a screen that lets the user choose one. To be asked for at creation. */
export function roomsOfHome() {
  const [data, local] = [inject(DataService), inject(LocalService)];
  const rooms = reading<RoomRecord[]>((ok, err, options) => {
    const current = local.getCurrentHome();
    data.getUserRooms(
      (homes) => ok(homes.find(({ home_id }) => home_id === current)?.rooms ?? []),
      err,
      options,
    );
  });
  renewOnReturn(rooms);
  return rooms;
}
