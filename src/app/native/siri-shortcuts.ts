import { facility } from './phone';

/** What Siri can be told to do. `userInfo` comes back when it is. */
export interface SiriShortcut {
  persistentIdentifier: string;
  title: string;
  userInfo: { type: 'switchAction' | 'scene'; payload: object; successTxt: string };
  suggestedInvocationPhrase: string;
  isEligibleForSearch: boolean;
  isEligibleForPrediction: boolean;
}

/** Siri on an iPhone. */
export interface SiriShortcuts {
  /** Shows the sheet on which the user adds the shortcut. */
  present(shortcut: SiriShortcut): Promise<void>;
  /** Offers a shortcut without a word to the user. One of the same identity is replaced. */
  donate(shortcut: SiriShortcut): Promise<void>;
  removeAll(): Promise<void>;
  /** The shortcut that opened or resumed the app, once. */
  getActivatedShortcut(): Promise<{ shortcut?: Partial<SiriShortcut> }>;
}

export const siriShortcuts = facility<SiriShortcuts>('SiriShortcuts');
