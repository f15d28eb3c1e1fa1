import { dropSecondTaps } from './second-taps';

describe('a second tap', () => {
  dropSecondTaps();
  const PRESS = ['pointerdown', 'touchstart', 'pointerup', 'mousedown'];
  const TAP = [...PRESS, 'click'];
  let clock = 0;

  /** Which of a tap's events get through to what lies under the finger. */
  function tap(control: Element, x: number, slip = 0): string[] {
    const heard: string[] = [];
    for (const type of TAP) {
      const clientX = type === 'pointerup' ? x - slip : x;
      const event = new MouseEvent(type, { bubbles: true, detail: 1, clientX });
      const touches = type === 'touchstart' && { touches: [], changedTouches: [{ clientX, clientY: 0 }] };
      for (const [name, value] of Object.entries({ timeStamp: clock, ...touches }))
        Object.defineProperty(event, name, { value });
      control.addEventListener(type, () => heard.push(type), { once: true });
      control.dispatchEvent(event);
    }
    return heard;
  }

  it.each<[string, string, number, number, string[], number?]>([
    ['reaches nothing that has come under the finger', '<button></button><i role="slider"></i>', 340, 0, []],
    ['on the same key counts', '<button></button>', 60, 0, TAP],
    ['switches nothing back', '<i role="switch"></i>', 340, 0, PRESS],
    ['elsewhere counts', '<button></button><button></button>', 60, 30, TAP],
    ['elsewhere is let go, too, where the first was', '<button></button><button></button>', 60, 30, TAP, 20],
    ['counts when it comes later', '<button></button><button></button>', 360, 0, TAP],
  ])('%s', (_, controls, pause, distance, expected, slip) => {
    document.body.innerHTML = controls;
    clock += 1000;
    expect(tap(document.body.firstElementChild!, 100)).toEqual(TAP);
    clock += pause;
    expect(tap(document.body.lastElementChild!, 100 + distance, slip)).toEqual(expected);
  });
});
