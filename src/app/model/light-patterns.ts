/** Colours that a light shows in turn, as its record holds them: "red,500,blue,250". */
export interface StoredPattern {
  _id: string;
  name: string;
  pattern?: string;
}

export interface PatternStep {
  color: string;
  /** In milliseconds. */
  duration: number;
}

export interface LightPattern {
  _id: string;
  name: string;
  /** Whether it came with the app. */
  preset: boolean;
  pattern: PatternStep[];
}

export function patternSteps(text: string | undefined): PatternStep[] {
  const items = text ? text.split(',') : [];
  return items.flatMap((color, at) => (at % 2 ? [] : [{ color, duration: parseInt(items[at + 1]) }]));
}

export const readPatterns = (stored: readonly StoredPattern[] = []): LightPattern[] =>
  stored.map(({ _id, name, pattern }) => ({ _id, name, preset: false, pattern: patternSteps(pattern) }));
