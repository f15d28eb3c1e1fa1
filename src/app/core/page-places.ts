/**
 * Shows a page that comes back just as it was left. By itself Ionic scrolls it to its heading, or to whatever was first
 * tapped there, so that screen readers go on from it.
 */
export function keepPlaces() {
  const places = new WeakMap<EventTarget, HTMLElement>();
  let focused = document.body;
  document.addEventListener('focusin', (event) => {
    // A page may open with its loader, which takes the focus before the other page is left.
    if ((event.target as Element).matches('ion-loading')) return;
    // The control within one of Ionic's components: most of them can't take the focus themselves.
    focused = event.composedPath()[0] as HTMLElement;
  });
  document.addEventListener(
    'ionViewWillLeave',
    ({ target }) => {
      const { activeElement, body } = document;
      places.set(target!, activeElement === body ? body : focused);
    },
    true,
  );
  document.addEventListener(
    'ionViewDidEnter',
    ({ target }) => {
      const page = target as HTMLElement;
      const place = places.get(page);
      // Ionic, too, leaves a page alone that has the focus.
      if (!place || page.contains(document.activeElement)) return;
      page.tabIndex = -1;
      page.focus({ preventScroll: true });
      // What had the focus may be gone: then the page keeps it.
      const root = place.getRootNode();
      if (page.contains(root instanceof ShadowRoot ? root.host : place)) place.focus({ preventScroll: true });
    },
    true,
  );
}
