/*
 * Hiding twice and then showing once must leave exactly one of the two state classes on the bar,
 * beside the classes it already had.
 */
import { showTabbar } from './tab-bar';

it('hides the bar of tabs and brings it back', () => {
  document.body.innerHTML = '<div class="tabbar tabs-style-1"></div><div class="tabbar"></div>';
  const classes = [false, false, true].map((show) => {
    showTabbar(show);
    return document.querySelector('.tabbar')?.className;
  });
  expect(classes).toEqual([
    'tabbar tabs-style-1 hide-tabbar',
    'tabbar tabs-style-1 hide-tabbar',
    'tabbar tabs-style-1 show-tabbar',
  ]);
  document.body.innerHTML = '';
});
