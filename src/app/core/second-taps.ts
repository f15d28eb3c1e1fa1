/** What a tap is meant for. The first that fits around the finger counts. */
const CONTROLS =
  '[role=switch], button, a, label, ion-button, ion-item, ion-segment-button, ion-tab-button, [role=button], [role=radio], [role=slider]';

/** On these a second tap would undo the first, or do the same again. */
const ONCE = '[role=switch], [data-once]';

/** In ms: nobody means two different things within this time in one place. */
const PAUSE = 350;
/** In px, how far apart the two halves of a double tap land. */
const REACH = 20;

/**
 * People tap twice. The second half is dropped when it would reach what has come under the finger since the first, and
 * on what is tapped once. A second tap on any other key counts: that is how people type, and turn the volume up.
 */
export function dropSecondTaps() {
  let before: { at: number; x: number; y: number; control?: Element } = { at: -Infinity, x: 0, y: 0 };
  const controlOf = ({ target }: Event) => (target as Element).closest(CONTROLS) ?? (target as Element);
  const isSecondOf = (x: number, y: number, at: number) =>
    at - before.at < PAUSE && Math.hypot(x - before.x, y - before.y) < REACH;
  // Segments, sliders and the keys that repeat don't wait for the click.
  const keepAway = (press: TouchEvent | MouseEvent) => {
    const { clientX, clientY } = 'touches' in press ? press.changedTouches[0] : press;
    const isSecond = isSecondOf(clientX, clientY, press.timeStamp) && controlOf(press) !== before.control;
    if (isSecond) press.stopImmediatePropagation();
    return isSecond;
  };
  for (const press of ['touchstart', 'mousedown'] as const) document.addEventListener(press, keepAway, true);
  // Whoever was pressed must hear that the finger has left, or a key repeats for good; nobody else may.
  const keptAway = new Set<number>();
  document.addEventListener('pointerdown', (press) => keepAway(press) && keptAway.add(press.pointerId), true);
  for (const end of ['pointerup', 'pointercancel'] as const)
    document.addEventListener(
      end,
      (event) => keptAway.delete(event.pointerId) && event.stopImmediatePropagation(),
      true,
    );
  document.addEventListener(
    'click',
    (tap) => {
      // The count of clicks in `detail` tells phones apart, not taps: one counts neighbouring keys, the other nothing.
      const { clientX: x, clientY: y, detail, timeStamp: at } = tap;
      // Keys and screen readers tap nowhere, a mouse does as it is told, and a label's tap taps its field as well.
      if (!detail || (tap as PointerEvent).pointerType === 'mouse' || at === before.at) return;
      const control = controlOf(tap);
      if (isSecondOf(x, y, at) && (control !== before.control || control.matches(ONCE))) {
        // Of five quick taps only the first counts.
        before.at = at;
        tap.stopImmediatePropagation();
        tap.preventDefault();
      } else before = { at, x, y, control };
    },
    true,
  );
}
