import { facility } from './phone';

/** The Truecaller app, which knows whose phone this is. Without it every call is refused with "Not installed". */
export interface Truecaller {
  /** iOS: makes the app known to Truecaller. */
  setUp(app: { app_key: string | null; app_link: string | null }): Promise<unknown>;
  /** iOS: asks the user and gives the profile, with what proves it. */
  requestProfile(options: object): Promise<{ user: unknown; verify_payload: unknown }>;
  /** Android: whether Truecaller can be asked. */
  isUsable(): Promise<unknown>;
  /** Android: asks the user and gives a code that the backend exchanges for the profile. */
  verify(button: {
    buttonColor: string;
    buttonTextColor: string;
  }): Promise<{ authCode: string; codeVerifier: string }>;
}

export const truecaller = facility<Truecaller>('Truecaller');
