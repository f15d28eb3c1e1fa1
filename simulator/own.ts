/**
 * Something that each owner (a home, a phone) has for itself: made when first asked for, gone with its owner. So a
 * file can keep what it needs without a place in anyone else's, and a reset forgets it all.
 */
export function own<Owner extends object, Thing>(make: (owner: Owner) => Thing): (owner: Owner) => Thing {
  const things = new WeakMap<Owner, Thing>();
  return (owner) => {
    if (!things.has(owner)) things.set(owner, make(owner));
    return things.get(owner)!;
  };
}
