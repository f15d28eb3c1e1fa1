import { facility } from '../phone';

export interface CallMedia {
  /** Opens both, or rejects. */
  open(): Promise<void>;
}

const callMedia = facility<CallMedia>('CallMedia');

/** What the simulated phone's user shows of themselves: a ball that rolls to and fro, and a quiet hum. */
export async function simulatedCallMedia(): Promise<MediaStream> {
  await callMedia.open();
  const picture = document.createElement('canvas').getContext('2d')!;
  const { canvas } = picture;
  [canvas.width, canvas.height] = [180, 240];
  const draw = () => {
    picture.fillStyle = '#37516b';
    picture.fillRect(0, 0, canvas.width, canvas.height);
    picture.fillStyle = '#ffc900';
    picture.beginPath();
    picture.arc(90 + 55 * Math.sin(Date.now() / 700), 120, 30, 0, 7);
    picture.fill();
  };
  draw();
  const sound = new AudioContext();
  const hum = sound.createOscillator();
  const volume = new GainNode(sound, { gain: 0.02 });
  const ear = sound.createMediaStreamDestination();
  hum.connect(volume).connect(ear);
  hum.start();
  const stream = new MediaStream([...canvas.captureStream().getTracks(), ...ear.stream.getTracks()]);
  const [track] = stream.getVideoTracks();
  const timer = setInterval(() => {
    if (track.readyState !== 'ended') return draw();
    clearInterval(timer);
    void sound.close();
  }, 200);
  return stream;
}
