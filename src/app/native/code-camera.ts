import { Injectable, NgZone, inject } from '@angular/core';
import { Capacitor } from '@capacitor/core';

/** The part of the picture that is read, in CSS pixels. */
const BOX = 250;
/** How often it is read, and how long it isn't after it had a code, in ms. */
const FRAME = 1000 / 30;
const PAUSE = 1000;

/** Reads QR codes with the rear camera while a page shows what the camera sees. */
@Injectable({ providedIn: 'root' })
export class CodeCamera {
  private readonly zone = inject(NgZone);

  /** Tells of the code that it sees, once a second. Gives what ends it. */
  watch(video: HTMLVideoElement, tell: (text: string) => void): Promise<() => void> {
    // Thirty frames a second are no news to the app.
    return this.zone.runOutsideAngular(async () => {
      const [stream, { decodeQR }] = await Promise.all([openCamera(), import('qr/decode.js')]);
      const stop = () => stream.getTracks().forEach((track) => track.stop());
      video.srcObject = stream;
      await video.play().catch((error) => {
        stop();
        throw error;
      });
      const box = document.createElement('canvas').getContext('2d', { willReadFrequently: true })!;
      box.canvas.width = box.canvas.height = BOX;
      let pausesUntil = 0;
      const timer = setInterval(() => {
        if (Date.now() <= pausesUntil) return;
        const { videoWidth: width, videoHeight: height, clientWidth, clientHeight } = video;
        if (!width || !clientWidth) return;
        // The picture fills its frame and is cut off at the sides.
        const side = BOX / Math.max(clientWidth / width, clientHeight / height);
        box.drawImage(video, (width - side) / 2, (height - side) / 2, side, side, 0, 0, BOX, BOX);
        let text: string;
        try {
          text = decodeQR(box.getImageData(0, 0, BOX, BOX));
        } catch {
          return;
        }
        pausesUntil = Date.now() + PAUSE;
        this.zone.run(() => tell(text));
      }, FRAME);
      return () => {
        clearInterval(timer);
        stop();
      };
    });
  }
}

async function openCamera(): Promise<MediaStream> {
  if (!Capacitor.isNativePlatform()) return (await import('./web/simulated-camera')).simulatedCamera();
  return navigator.mediaDevices.getUserMedia({ video: { facingMode: 'environment' }, audio: false });
}
