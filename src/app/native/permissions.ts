import { facility } from './phone';

export type Permission =
  | 'android.permission.ACCESS_FINE_LOCATION'
  | 'android.permission.BLUETOOTH_CONNECT'
  | 'android.permission.BLUETOOTH_SCAN'
  | 'android.permission.CAMERA'
  | 'android.permission.MODIFY_AUDIO_SETTINGS'
  | 'android.permission.READ_PHONE_STATE'
  | 'android.permission.RECORD_AUDIO'
  | 'android.permission.SEND_SMS'
  | 'android.permission.WRITE_EXTERNAL_STORAGE';

/** What an Android user lets the app do. An iPhone asks by itself when the time comes. */
export interface AndroidPermissions {
  checkPermission(options: { permission: Permission }): Promise<{ hasPermission: boolean }>;
  requestPermissions(options: { permissions: Permission[] }): Promise<{ hasPermission: boolean }>;
}

export const permissions = facility<AndroidPermissions>('AndroidPermissions');

/** Asks the user unless all are granted; resolves whatever they answer. */
export async function askForPermissions(wanted: Permission[]): Promise<void> {
  const isGranted = (permission: Permission) =>
    permissions.checkPermission({ permission }).then(
      ({ hasPermission }) => hasPermission,
      () => false,
    );
  const answers = await Promise.all(wanted.map(isGranted));
  if (answers.includes(false)) await permissions.requestPermissions({ permissions: wanted });
}

/** Whether an Android user lets the app do all of it, asked now for what is missing. */
export async function isPermitted(...wanted: Permission[]): Promise<boolean> {
  const missing = async () => {
    const answers = await Promise.all(
      wanted.map((permission) => permissions.checkPermission({ permission })),
    );
    return wanted.filter((_, at) => !answers[at].hasPermission);
  };
  try {
    const asked = await missing();
    if (!asked.length) return true;
    await permissions.requestPermissions({ permissions: asked });
    return !(await missing()).length;
  } catch {
    return false;
  }
}
