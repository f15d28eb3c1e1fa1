import { averageColour } from '../model/colours';

/** The average colour of a loaded picture; black for one that the page may not read. */
export function getDominantColor(picture: HTMLImageElement): string {
  const canvas = document.createElement('canvas');
  canvas.width = picture.naturalWidth || picture.offsetWidth || picture.width;
  canvas.height = picture.naturalHeight || picture.offsetHeight || picture.height;
  try {
    const surface = canvas.getContext('2d')!;
    surface.drawImage(picture, 0, 0);
    return averageColour(surface.getImageData(0, 0, canvas.width, canvas.height).data);
  } catch {
    return '#000000';
  }
}
