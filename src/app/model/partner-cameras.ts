import { CAMERA_SETTINGS } from './tables/partner-cameras';

/** The colours of the partner's live view, from the values of the app's theme. */
export function liveViewLook(themeValue: (name: string) => string) {
  const lightTheme = themeValue('--light-theme').trim();
  const isDark = lightTheme === '0';
  const colour = (name: string) => normalised(themeValue(name));
  return {
    lightTheme,
    bgColor: colour('--body-bg'),
    primaryColor: colour('--orange'),
    textColor2: colour('--txt-primary'),
    itemBgColor: isDark ? colour('--item-bg') : '#FFFFFF',
    textColor1: isDark ? '#FFFFFF' : '#000000',
  };
}

/** The partner's kit reads only colours of six digits. */
const normalised = (value: string) =>
  value.replace(/(&?)#([\da-f]{6}|[\da-f]{3})\b/gi, (_, before: string, digits: string) => {
    const isShort = digits.length === 3 && !before;
    return `${before}#${isShort ? digits.replace(/./g, '$&$&') : digits}`.toLowerCase();
  });

export const getDPConfig = (model?: string) => CAMERA_SETTINGS[model ?? ''] ?? [];

const FAILURES: [text: string, codes: number[]][] = [
  ['Internal Error', [102, 12004, 50511, 50514, 50515, 50516]],
  ['Please set your mobile clock to the correct time', [50502]],
  ['No internet', [50408, 50501, 50504, 50507, 50512]],
];

/** What a user is told of a failure in the partner cloud; nothing when it says nothing readable. */
export function getErrMessage({ code, message }: { code?: string | number; message?: string }) {
  if (!code && !message) return 'Unknown error occurred, try again';
  const known = FAILURES.find(([, codes]) => codes.includes(Number(code)));
  if (known) return `${known[0]} (ETX${code}QX)`;
  try {
    return (JSON.parse(message ?? '') as { errorMsg?: string }[])[0]?.errorMsg;
  } catch {
    return undefined;
  }
}
