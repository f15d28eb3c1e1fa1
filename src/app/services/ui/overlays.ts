/** The role with which everything open is closed when the session behind it ends: nobody has answered anything. */
export const ENDED = 'ended';

/** What lies at the lower edge of what the user sees: the footer of the screen on top, or the tab bar. */
export function lowestBar(): HTMLElement | undefined {
  const modal = [...document.querySelectorAll<HTMLElement>('ion-modal.show-modal')].at(-1);
  const bars = [...(modal ?? document).querySelectorAll<HTMLElement>('ion-footer, ion-tab-bar')].filter(
    (bar) => bar.offsetHeight && !bar.closest('.ion-page-hidden, .ion-page-invisible'),
  );
  return bars.reduce<HTMLElement | undefined>(
    (lowest, bar) =>
      !lowest || bar.getBoundingClientRect().top < lowest.getBoundingClientRect().top ? bar : lowest,
    undefined,
  );
}
