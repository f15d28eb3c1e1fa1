import { Capacitor } from '@capacitor/core';

/** The camera and the microphone with which the user takes part in a video call. */
export async function openCallMedia(): Promise<MediaStream> {
  if (!Capacitor.isNativePlatform()) return (await import('./web/simulated-call-media')).simulatedCallMedia();
  return navigator.mediaDevices.getUserMedia({ audio: true, video: true });
}
