/** What a tap is meant for. The first that fits around the finger counts. */
const CONTROLS =
  '[role=switch], button, a, label, ion-button, ion-item, ion-segment-button, ion-tab-button, [role=button], [role=radio]';

/** In ms: nobody means two different things within this time in one place. */
const PAUSE = 350;
/** In px, how far apart the two halves of a double tap land. */
const REACH = 20;

/**
 * People tap twice. The second half is dropped when it would reach what has come under the finger since the first, and
 * when it would switch back. A second tap on the same key counts: that is how people type, and turn the volume up.
 */
export function dropSecondTaps() {
  let before: { at: number; x: number; y: number; control?: Element } = { at: -Infinity, x: 0, y: 0 };
  document.addEventListener(
    'click',
    (tap) => {
      // The count of clicks in `detail` tells phones apart, not taps: one counts neighbouring keys, the other nothing.
      const { clientX: x, clientY: y, detail, timeStamp: at } = tap;
      // Keys and screen readers tap nowhere, a mouse does as it is told, and a label's tap taps its field as well.
      if (!detail || (tap as PointerEvent).pointerType === 'mouse' || at === before.at) return;
      const target = tap.target as Element;
      const control = target.closest(CONTROLS) ?? target;
      const isSecond = at - before.at < PAUSE && Math.hypot(x - before.x, y - before.y) < REACH;
      if (isSecond && (control !== before.control || control.matches('[role=switch]'))) {
        // Of five quick taps only the first counts.
        before.at = at;
        tap.stopImmediatePropagation();
        tap.preventDefault();
      } else before = { at, x, y, control };
    },
    true,
  );
}
