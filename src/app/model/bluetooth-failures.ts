import type { TextKey } from './text-keys';

/** What a Bluetooth operation fails with: texts for the user, and the code that screens show behind them. */
export interface BluetoothFailure {
  head: string;
  message: string;
  code: string;
  /** A request to the backend failed, and the user has been told. */
  api_failed?: true;
}

/** Keys of a heading and of the texts that make up its message. */
type Texts = readonly [head: TextKey, ...message: TextKey[]];

const unknown = ['common.unknownErrorOccurred', 'common.pleaseTryAgain'] as const;
const notNearby: Texts = ['BLEService.unableToConnectToLock', 'BLEService.makeSureLockIsNearby'];
const noAnswer: Texts = ['BLEService.unableToCommunicate', ...unknown];
const notWritten: Texts = ['BLEService.unableToCommunicate', 'BLEService.checkYourBluetooth'];
const error: Texts = ['common.error', ...unknown];

export const BLUETOOTH_FAILURES = {
  // The link
  E101: notNearby,
  E102: notNearby,
  E103: notNearby,
  E104: ['BLEService.unableToConnectToLock', 'BLEService.pleaseTryAgain'],
  E105: ['BLEService.couldNotEnableBluetooth', 'BLEService.goToSettingsEnableBluetooth'],
  // The start of a session
  E201: error,
  E202: error,
  E203: notWritten,
  E204: noAnswer,
  E205: noAnswer,
  E206: ['BLEService.ED110', 'BLEService.configureOrRestart'],
  // The agreement on its key
  E301: notWritten,
  E302: error,
  E303: error,
  E401: noAnswer,
  E402: error,
  // Both at once
  EP203: notWritten,
  EP204: noAnswer,
  EP205: noAnswer,
  EP401: noAnswer,
  // Its end
  E501: notWritten,
  E502: error,
  E503: error,
  // The configuration code
  E901: error,
  E904: noAnswer,
  // Commands
  EA001: ['BLEService.sessionTimeout', 'BLEService.sessionTimeoutTryAgain'],
  EA002: notWritten,
} as const satisfies Record<string, Texts>;

export type FailureCode = keyof typeof BLUETOOTH_FAILURES;

/** What a lock's dongle reports, by its number. */
export const DONGLE_FAILURES = {
  100: ['BLEService.ED100', 'BLEService.ED100Desc'],
  101: ['BLEService.ED101', 'BLEService.ED101Desc'],
  102: ['BLEService.ED100', 'common.someErrorOccurred'],
  103: ['BLEService.ED103', 'BLEService.ED103Desc'],
  104: ['BLEService.ED103', 'BLEService.ED103Desc'],
  105: ['BLEService.ED100', 'common.someErrorOccurred'],
  106: ['BLEService.ED106', 'BLEService.ED106Desc'],
  107: ['common.unknownError', 'common.someErrorOccurred'],
  110: ['BLEService.ED110', 'BLEService.ED110Desc'],
} as const satisfies Record<number, Texts>;

/** The same numbers in the words of the device protocol. */
export const PROTOCOL_ERRORS: Record<number, string> = {
  100: 'COULD NOT CONNECT',
  101: 'COULD NOT ESTABLISH SESSION',
  102: 'TIMED OUT IN HANDSHAKE',
  103: 'TIMED OUT IN OPERATE COMMAND',
  104: 'TIMED OUT',
  105: 'COULD NOT SEND MESSAGE',
  106: 'OFFLINE KEY DOES NOT EXIST',
  107: 'UNKNOWN',
  108: 'INVALID PAYLOAD',
  109: 'INVALID OR MALFORMED PAYLOAD',
};

/**
 * Why a dongle didn't take a lock's key, from what it reports: three fields, of which the second is a number of the
 * protocol and the third its own words. Nothing for a number that the protocol doesn't have.
 */
export function dongleFailure(report: string): { head: string; message?: string } | undefined {
  const fields = report.split(';');
  if (fields.length !== 3) return { head: PROTOCOL_ERRORS[107] };
  const head = PROTOCOL_ERRORS[Number(fields[1])];
  return head ? { head, message: fields[2] } : undefined;
}

export function failureOf(
  code: string,
  [head, ...message]: Texts,
  translate: (key: TextKey) => string,
): BluetoothFailure {
  return { head: translate(head), message: message.map((text) => translate(text)).join(''), code };
}
