/**
 * Shows a page that comes back just as it was left. By itself Ionic scrolls it to its heading, or to whatever was first
 * tapped there, so that screen readers go on from it.
 */
export function keepPlaces() {
  const places = new WeakMap<EventTarget, HTMLElement>();
  document.addEventListener(
    'ionViewWillLeave',
    ({ target }) => places.set(target!, document.activeElement as HTMLElement),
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
      if (page.contains(place)) place.focus({ preventScroll: true });
    },
    true,
  );
}
