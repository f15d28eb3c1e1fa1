/**
 * The fields of a form as they are to be stored: what was changed in it, and all else as the record says now. Another
 * phone may have changed that since the form was filled from what was `read`.
 */
export function withChanges<Fields extends object>(
  now: Partial<Fields>,
  read: Partial<Fields>,
  edited: Fields,
): Fields {
  const isChanged = (field: keyof Fields) => JSON.stringify(edited[field]) !== JSON.stringify(read[field]);
  const fields = Object.keys(edited) as (keyof Fields)[];
  return Object.fromEntries(
    fields.map((field) => [field, isChanged(field) || !(field in now) ? edited[field] : now[field]]),
  ) as Fields;
}
