import encodeQR from 'qr';
import { barcodeScanner } from '../scanner';

const SIZE = 960;
const CODE = SIZE / 3.5;

/** A camera before which the simulated phone's user holds the code that its scanner would read. */
export async function simulatedCamera(): Promise<MediaStream> {
  const see = async () => (await barcodeScanner.scan({ prompt: '', torch: false })).text;
  const picture = document.createElement('canvas').getContext('2d')!;
  picture.canvas.width = picture.canvas.height = SIZE;
  const draw = (text: string) => {
    picture.fillStyle = '#c9c2b8';
    picture.fillRect(0, 0, SIZE, SIZE);
    if (!text) return;
    const rows = encodeQR(text, 'raw', { border: 4 });
    const side = CODE / rows.length;
    const edge = (SIZE - CODE) / 2;
    for (const [y, row] of rows.entries())
      for (const [x, isDark] of row.entries()) {
        picture.fillStyle = isDark ? '#000' : '#fff';
        // Half a pixel more, or the ground shines through.
        picture.fillRect(edge + x * side, edge + y * side, side + 0.5, side + 0.5);
      }
  };
  draw(await see());
  const stream = picture.canvas.captureStream();
  const [track] = stream.getTracks();
  const timer = setInterval(async () => {
    if (track.readyState === 'ended') clearInterval(timer);
    else draw(await see().catch(() => ''));
  }, 500);
  return stream;
}
