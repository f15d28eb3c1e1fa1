import { build } from './build-settings';

export interface NfcRecord {
  /** 2 for a record whose type is a MIME type. */
  tnf?: number;
  type?: number[];
  payload?: number[];
}

export interface NfcTag {
  ndefMessage?: NfcRecord[];
}

/** What a tag of the app does when it is touched: run a scene, or set a switch. */
export interface SceneTag {
  sceneId: string;
}

export interface SwitchTag {
  switch_id: string;
  /** None for a switch outside the rooms. */
  room_id?: string;
  /** Null on a tag that was written before a state was chosen. */
  switch_status: 0 | 1 | null;
}

/** The mark of this brand's tags: the first word of the app's Android name, on every phone. */
export const getAppScheme = () => build.AppIdentityTable.prod.name.android.split(' ')[0].toLowerCase();

export function tagRecord(action: SceneTag | SwitchTag): NfcRecord {
  const app = getAppScheme();
  return { tnf: 2, type: bytes(`application/${app}`), payload: bytes(JSON.stringify({ ...action, app })) };
}

/** Nothing for a tag that isn't this app's. */
export function readTag(tag: NfcTag): Partial<SceneTag & SwitchTag> | undefined {
  try {
    const text = new TextDecoder().decode(Uint8Array.from(tag.ndefMessage?.[0]?.payload ?? []));
    const content = JSON.parse(text);
    return content?.app === getAppScheme() ? content : undefined;
  } catch {
    return undefined;
  }
}

const bytes = (text: string) => [...new TextEncoder().encode(text)];
