/** Takes the bar of tabs off the screen, or brings it back. */
export function showTabbar(show: boolean) {
  const bar = document.querySelector('.tabbar');
  bar?.classList.toggle('show-tabbar', show);
  bar?.classList.toggle('hide-tabbar', !show);
}
