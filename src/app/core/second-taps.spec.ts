import { dropSecondTaps } from './second-taps';

describe('a second tap', () => {
  dropSecondTaps();
  const PRESS = ['pointerdown', 'touchstart', 'pointerup', 'mousedown'];
  const TAP = [...PRESS, 'click'];
  let clock = 0;

  /** Which of a tap's events get through to what lies under the finger. */
  function tap(control: Element, x: number): string[] {
    const heard: string[] = [];
    for (const type of TAP) {
      const event = new MouseEvent(type, { bubbles: true, detail: 1, clientX: x });
      const touches = type === 'touchstart' && { touches: [{ clientX: x, clientY: 0 }] };
      for (const [name, value] of Object.entries({ timeStamp: clock, ...touches }))
        Object.defineProperty(event, name, { value });
      control.addEventListener(type, () => heard.push(type), { once: true });
      control.dispatchEvent(event);
    }
    return heard;
  }

  it.each([
    ['reaches nothing that has come under the finger', '<button></button><i role="slider"></i>', 340, 0, []],
    ['on the same key counts', '<button></button>', 60, 0, TAP],
    ['switches nothing back', '<i role="switch"></i>', 340, 0, PRESS],
    ['elsewhere counts', '<button></button><button></button>', 60, 30, TAP],
    ['counts when it comes later', '<button></button><button></button>', 360, 0, TAP],
  ])('%s', (_, controls, pause, distance, expected) => {
    document.body.innerHTML = controls;
    clock += 1000;
    expect(tap(document.body.firstElementChild!, 100)).toEqual(TAP);
    clock += pause;
    expect(tap(document.body.lastElementChild!, 100 + distance)).toEqual(expected);
  });
});
