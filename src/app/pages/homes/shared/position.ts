import type { HomeRecord } from '../../../model/home';
import { currentPosition } from '../../../native/geolocation';
import type { PositionFailure } from '../../../native/geolocation';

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
