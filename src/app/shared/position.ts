import type { HomeRecord } from '../model/home';
import { PositionFault, currentPosition } from '../native/geolocation';
import type { PositionFailure } from '../native/geolocation';
import type { Words } from '../services/ui/alert.service';

export type Place = Required<Pick<HomeRecord, 'lati' | 'longi'>>;

/** Where the phone is, as a home's record keeps it. */
export async function currentPlace(timeout?: number): Promise<Place> {
  const { latitude, longitude } = await currentPosition(timeout);
  return { lati: String(latitude), longi: String(longitude) };
}

/** A place as it is shown; nothing unless both of its numbers are known. */
export const shownPlace = ({ lati, longi }: Partial<Place>) =>
  lati && longi ? `${lati.slice(0, 5)}, ${longi.slice(0, 5)}` : '';

export const positionFailureText = ({ code, message }: PositionFailure) =>
  message ? `${message} - Error code: ${code || '99'}` : 'Unknown Error Occured';

/** Tells who takes the phone's place for a home's why there is none: a heading and a text. */
export function whyNoPlace(failure: PositionFailure): [title: Words, message: Words] {
  if (failure.code === PositionFault.NO_PERMISSION)
    return ['CreateHomePage.noPermission', 'CreateHomePage.enable'];
  if (failure.code === PositionFault.UNAVAILABLE) return ['CreateHomePage.long', 'CreateHomePage.gps'];
  return [{ text: 'Oops' }, { text: positionFailureText(failure) }];
}
