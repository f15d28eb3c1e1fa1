/** Takes both texts as they are: neither a pattern nor "$&" means anything in them. */
export const replaceAll = (text: string, part: string, replacement: string) =>
  text.replaceAll(part, () => replacement);

export const isASCII = (value: unknown) => typeof value === 'string' && /^[\x20-\x7f]*$/.test(value);

/** Whether a name is one that voice assistants understand: letters, blanks and "/". */
export const validateNameForAlphaSpaces = (name: string) => /^[a-z /]+$/i.test(name);
