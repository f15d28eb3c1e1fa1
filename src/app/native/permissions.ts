import { facility } from './phone';

export type Permission =
  | 'android.permission.ACCESS_FINE_LOCATION'
  | 'android.permission.BLUETOOTH_CONNECT'
  | 'android.permission.BLUETOOTH_SCAN'
  | 'android.permission.CAMERA'
  | 'android.permission.READ_PHONE_STATE'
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

/** Whether an Android user lets the app do it, asked now if need be. */
export async function isPermitted(permission: Permission): Promise<boolean> {
  const check = async () => (await permissions.checkPermission({ permission })).hasPermission;
  try {
    if (await check()) return true;
    await permissions.requestPermissions({ permissions: [permission] });
    return await check();
  } catch {
    return false;
  }
}
