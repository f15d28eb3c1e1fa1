import type { Geolocation } from '../../src/app/native/geolocation';
import { facility } from '../facility';

/** The phone is at the Green Villa. A refusal with `{ "code": 1 }` means that the user forbids to tell. */
export default facility<Geolocation>('Geolocation', {
  getCurrentPosition: () => ({
    timestamp: Date.now(),
    coords: {
      latitude: 17.4401237,
      longitude: 78.3489012,
      accuracy: 40,
      altitude: null,
      altitudeAccuracy: null,
      speed: null,
      heading: null,
      magneticHeading: null,
      trueHeading: null,
      headingAccuracy: null,
      course: null,
    },
  }),
});
