/** The address that a home has on the internet. */
export const PUBLIC_ADDRESS = '203.0.113.20';

interface IpCamera {
  /** In the home's network. */
  address: string;
  port: number;
  /** The port that the home's router forwards to it. */
  publicPort?: number;
  user: string;
  password: string;
}

/** What the phone can reach: the camera over the driveway, and one that nobody has added yet. */
const CAMERAS: IpCamera[] = [
  { address: '192.168.1.40', port: 554, user: 'viewer', password: 'garage-view' },
  { address: '192.168.1.64', port: 554, publicPort: 8554, user: 'viewer', password: 'garden-view' },
];

export const cameraAt = (host: string, port: number) =>
  CAMERAS.find((camera) =>
    host === PUBLIC_ADDRESS ? camera.publicPort === port : camera.address === host && camera.port === port,
  );
