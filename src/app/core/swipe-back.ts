const SLIDERS = 'ion-range, [role=slider]';

/** On an iPhone a finger that moves in from the left edge leads back, and may change its mind on the way. */
export function mindSwipesBack() {
  // One that takes a slider there, or a row that was scrolled, moves only that.
  document.addEventListener(
    'touchstart',
    (touch) => {
      const below = touch.composedPath().filter((each) => each instanceof Element);
      const isHeld = below.some((each) => each.matches(SLIDERS) || each.scrollLeft !== 0);
      for (const outlet of document.querySelectorAll('ion-router-outlet')) outlet.swipeGesture = !isHeld;
    },
    true,
  );

  // As a swipe begins, Ionic tells both pages that they change places. When it is given up they must hear that, too.
  let changing: { leaving?: Element; entering?: Element } = {};
  const hear = (event: string, act: (page: Element) => void) =>
    document.addEventListener(event, ({ target }) => act(target as Element), true);
  hear('ionViewWillLeave', (page) => (changing.leaving = page));
  hear('ionViewWillEnter', (page) => (changing.entering = page));
  hear('ionViewDidEnter', () => (changing = {}));
  hear('ionNavDidChange', (outlet) => {
    const { leaving, entering } = changing;
    if (leaving?.parentElement !== outlet || entering?.parentElement !== outlet) return;
    for (const step of ['ionViewWillLeave', 'ionViewDidLeave']) entering.dispatchEvent(new CustomEvent(step));
    for (const step of ['ionViewWillEnter', 'ionViewDidEnter']) leaving.dispatchEvent(new CustomEvent(step));
  });
}
