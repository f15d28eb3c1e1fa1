import { facility } from './phone';

export interface Sound {
  preload(asset: { assetId: string; assetPath: string }): Promise<void>;
  play(asset: { assetId: string }): Promise<void>;
}

export const sound: Sound = facility<Sound>('NativeAudio', async () => {
  const assets = new Map<string, HTMLAudioElement>();
  return {
    preload: async ({ assetId, assetPath }) => {
      const audio = new Audio(assetPath);
      audio.preload = 'auto';
      assets.set(assetId, audio);
    },
    play: async ({ assetId }) => {
      const audio = assets.get(assetId);
      if (!audio) throw new Error(`${assetId} is not loaded`);
      audio.currentTime = 0;
      await audio.play();
    },
  };
});
