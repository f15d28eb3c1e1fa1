import { getErrMessage, liveViewLook } from './partner-cameras';

describe("the partner's cameras", () => {
  const theme = {
    '--body-bg': ' #ABC',
    '--item-bg': '#1A2028',
    '--orange': '#FF9C00',
    '--txt-primary': '#fff',
  };
  const plain = { bgColor: ' #aabbcc', primaryColor: '#ff9c00', textColor2: '#ffffff' };

  it.each([
    ['', { itemBgColor: '#FFFFFF', textColor1: '#000000' }],
    ['1', { itemBgColor: '#FFFFFF', textColor1: '#000000' }],
    ['0', { itemBgColor: '#1a2028', textColor1: '#FFFFFF' }],
  ])('draw their live view in a theme whose lightness is "%s"', (lightTheme, expected) => {
    const values: Record<string, string> = { ...theme, '--light-theme': ` ${lightTheme}` };
    expect(liveViewLook((name) => values[name])).toEqual({ lightTheme, ...plain, ...expected });
  });

  it.each([
    [{ code: 50512 }, 'No internet (ETX50512QX)'],
    [{ code: '50502', message: 'x' }, 'Please set your mobile clock to the correct time (ETX50502QX)'],
    [{ code: 7, message: '[{"errorMsg":"Device is busy"}]' }, 'Device is busy'],
    [{ code: 7, message: 'busy' }, undefined],
    [{}, 'Unknown error occurred, try again'],
  ])('fail with %o', (failure, expected) => expect(getErrMessage(failure)).toBe(expected));
});
