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
}

export const siriShortcuts = facility<SiriShortcuts>('SiriShortcuts');
