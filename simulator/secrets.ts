/** Keys, and what leads to them: nobody needs to read these in the log. */
const SECRETS = ['lockData', 'meshInfo', 'mesh_info', 'provision_data', 'passcode', 'wifiPassword'];

/** Names that only here stand for a secret. */
const SECRETS_OF: Record<string, string[]> = {
  'BleCentral/writeWithoutResponse': ['value'],
  'BleMesh/downloadMeshBlobFromServer': ['token'],
  'GatewayKit/init': ['uid', 'pass'],
  'StreamPlayer/play': ['url'],
  'PartnerCloud/loginOrRegitserWithUID': ['password'],
  'PartnerCloud/smartCameraConfiguration': ['pass'],
  '/api/v1/userdevices/lock/session': ['bytes', 'meta'],
  '/api/v1/userdevices/lock/tp1': ['keyboardPwd', 'password'],
  'LockKit/lockUpdateCheck': ['credentials'],
  '/api/v1/deviceevents/lock/send_offline_key': ['key'],
};

export function withoutSecrets(body: unknown, path = ''): unknown {
  if (!body || typeof body !== 'object') return body;
  const secrets = [...SECRETS, ...(SECRETS_OF[path] ?? [])];
  return JSON.parse(JSON.stringify(body, (name, value) => (secrets.includes(name) ? '…' : value)));
}
