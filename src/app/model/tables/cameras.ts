export const CAMERA_TYPES = { URL_BASED: 1 } as const;
export type CAMERA_TYPES = (typeof CAMERA_TYPES)[keyof typeof CAMERA_TYPES];

/** Whether a camera is reached over the internet or in the home's network. */
export const CAMERA_CONNECTIVITY_TYPES = { ONLINE: 1, OFFLINE: 2, BOTH: 3 } as const;
export type CAMERA_CONNECTIVITY_TYPES =
  (typeof CAMERA_CONNECTIVITY_TYPES)[keyof typeof CAMERA_CONNECTIVITY_TYPES];

export const CAMERA_PROTOCOLS = { RTSP: 'rtsp' } as const;
export type CAMERA_PROTOCOLS = (typeof CAMERA_PROTOCOLS)[keyof typeof CAMERA_PROTOCOLS];

export interface CameraModel {
  name: string;
  /** The maker's model number. */
  id: string;
  type: CAMERA_TYPES;
  connectivity_type: CAMERA_CONNECTIVITY_TYPES;
  protocol: CAMERA_PROTOCOLS;
  /** The path of its stream. */
  route: string;
}

const model = (name: string, id = ''): CameraModel => ({
  name,
  id,
  type: CAMERA_TYPES.URL_BASED,
  connectivity_type: CAMERA_CONNECTIVITY_TYPES.BOTH,
  protocol: CAMERA_PROTOCOLS.RTSP,
  route: '',
});

export interface CameraBrand {
  brand: string;
  models: readonly CameraModel[];
}

/** The network cameras that can be added. */
export const CAMERAS: readonly CameraBrand[] = [
  {
    brand: 'HIKVISION',
    models: [model('EXIR FIXED DOME Network Camera', 'DS-2CD2121G0-IW'), model('Other')],
  },
  { brand: 'Other', models: [model('Other')] },
];
