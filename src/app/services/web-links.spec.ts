/*
 * Checks which address each link function hands to `window.open`, and that it answers false
 * whether or not anything opens.
 */
import { goToGoogleSearch, goToLegal, goToStreamingApps, goToWikiPage, goToWikiSearch } from './web-links';

// Service names are case-sensitive, so 'youtube' finds nothing where 'YouTube' does. Of
// 'YouTube:a1:t=5' only the part between the first two colons, 'a1', is used.
it.each<[string, () => false, string | undefined]>([
  [
    'a search for any text',
    () => goToGoogleSearch('Tom & Jerry'),
    'https://search.test/?q=Tom%20%26%20Jerry',
  ],
  ['the article on any text', () => goToWikiSearch('What? No!'), 'https://wiki.test/What%3F%20No!'],
  ['an article by its title', () => goToWikiPage('Tom_(cat)'), 'https://wiki.test/Tom_(cat)'],
  ['a programme', () => goToStreamingApps('YouTube', 'YouTube:a1:t=5'), 'https://video.test/a1'],
  ['no service that the build has no address for', () => goToStreamingApps('zee5', 'zee5:a1'), undefined],
  ['no unknown service', () => goToStreamingApps('youtube', 'youtube:a1'), undefined],
  ['no page that the build does not have', goToLegal, undefined],
])('opens %s', (_, go, expected) => {
  const open = vi.spyOn(window, 'open').mockReturnValue(null);
  expect(go()).toBe(false);
  // Without a call there is no first entry, which gives the undefined that the last three rows
  // expect.
  expect(open.mock.calls[0]?.[0]).toBe(expected);
  open.mockRestore();
});
