import { TestPhone } from '../../test/phone';
import { isPermitted } from './permissions';

describe('isPermitted', () => {
  it.each<[string, string[], boolean, string[] | undefined]>([
    ['all of it', ['CAMERA', 'RECORD_AUDIO'], true, undefined],
    ['the rest when asked', ['CAMERA'], true, ['RECORD_AUDIO']],
    ['nothing', [], false, ['CAMERA', 'RECORD_AUDIO']],
  ])('asks once for what is missing: the user allows %s', async (_, held, expected, asked) => {
    const granted = new Set(held.map((name) => `android.permission.${name}`));
    const phone = new TestPhone({
      'AndroidPermissions.checkPermission': ({ permission }: { permission: string }) => ({
        hasPermission: granted.has(permission),
      }),
      'AndroidPermissions.requestPermissions': ({ permissions }: { permissions: string[] }) => {
        if (held.length) for (const permission of permissions) granted.add(permission);
      },
    });
    expect(await isPermitted('android.permission.CAMERA', 'android.permission.RECORD_AUDIO')).toBe(expected);
    const requests = asked ? [{ permissions: asked.map((name) => `android.permission.${name}`) }] : [];
    expect(phone.argsOf('AndroidPermissions.requestPermissions')).toEqual(requests);
  });

  it('takes a phone that can not tell for a no', async () => {
    new TestPhone({});
    expect(await isPermitted('android.permission.CAMERA')).toBe(false);
  });
});
