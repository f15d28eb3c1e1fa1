export interface UserRecord {
  _id?: string;
  name?: string;
  email?: string;
  phone?: string;
  gender?: string;
  /** Ids of the homes the user belongs to; an empty list means no home yet. */
  homes?: string[];
  default_home?: string;
  default_appliances?: { tv?: unknown; stb?: unknown; ac?: unknown };
  password_present?: boolean;
  is_energy_estimated?: boolean;
  loginType?: string;
}

/** The answer of every successful sign-in, sign-up and token refresh. */
export interface LoginReply {
  token: string;
  refresh_token: string;
  user: UserRecord;
}

/** What the access token says of its holder. It is read, never trusted: the backend checks the signature. */
export interface TokenClaims {
  homes?: string[];
  /** 1 for the demo account. */
  is_demo?: number;
}

/** The last sign-in request. It never holds a password or a one-time code. */
export interface UserLoginObject {
  email?: string;
  phone?: string;
  loginType?: string;
  /** "google" in what older versions stored. */
  type?: string;
  partner?: string | null;
}

export interface UserPrefs {
  /** Click sound on commands. */
  sound: boolean;
  /** Vibration on commands. */
  vibration: boolean;
  /** Celsius or Fahrenheit. */
  temp: 'c' | 'f';
}
