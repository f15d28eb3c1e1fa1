/** Colours that a light shows in turn, as its record holds them: "red,500,blue,250". */
export interface StoredPattern {
  /** Given by the backend: a pattern that was stored just now has none yet. */
  _id?: string;
  name: string;
  pattern?: string;
}

export interface PatternStep {
  color: string;
  /** In milliseconds. */
  duration: number;
}

export interface LightPattern {
  _id?: string;
  name: string;
  /** Whether it came with the app. */
  preset: boolean;
  pattern: PatternStep[];
  /** Of those that came with the app. */
  transitionTime?: number;
  /** The command to play it is on its way. */
  loading?: boolean;
}

const preset = (_id: string, name: string, duration: number, ...colors: string[]): LightPattern => ({
  _id,
  name,
  preset: true,
  transitionTime: 80,
  pattern: colors.map((color) => ({ color, duration })),
});

// prettier-ignore
export const PATTERN_PRESETS: readonly LightPattern[] = [
  preset('584127750a61d20afeb5eeb6', 'RGB Fun', 500,
    '#FF0000', '#00FF00', '#0000FF', '#FFDB03', '#E86025', '#DF36FF', '#0768EB', '#14FF5A'),
  preset('584127750a61d20afeb5eeb7', 'RGB Fun 2', 200, '#FF0000', '#00FF00', '#0000FF'),
];

export function patternSteps(text: string | undefined): PatternStep[] {
  const items = text ? text.split(',') : [];
  return items.flatMap((color, at) => (at % 2 ? [] : [{ color, duration: parseInt(items[at + 1]) }]));
}

export const readPatterns = (stored: readonly StoredPattern[] = []): LightPattern[] =>
  stored.map(({ _id, name, pattern }) => ({ _id, name, preset: false, pattern: patternSteps(pattern) }));

export const patternText = (steps: readonly PatternStep[]) =>
  steps.map(({ color, duration }) => `${color},${duration}`).join(',');

/**
 * What the backend is to store: each save replaces the whole list. Records that are known go back with all that they
 * hold.
 */
export const storedPatterns = (
  patterns: readonly LightPattern[],
  known: readonly StoredPattern[] = [],
): StoredPattern[] =>
  patterns
    .filter(({ preset }) => !preset)
    .map(
      ({ _id, name, pattern }) =>
        known.find((record) => _id && record._id === _id) ?? { name, pattern: patternText(pattern) },
    );
