import { createHmac } from 'node:crypto';
import type { LoginReply, TokenClaims } from '../src/app/model/user';
import type { Account, World } from './home/world';

interface Claims extends TokenClaims {
  sub: string;
  /** When it was given: a number that no other token has. */
  at: number;
  isRefresh?: boolean;
}

// Who runs the simulator anew stays signed in; nothing real hangs on these tokens.
const sign = (text: string) => createHmac('sha256', 'simulator').update(text).digest('base64url');
const encode = (value: object) => Buffer.from(JSON.stringify(value)).toString('base64url');

/** Access and refresh tokens: signed, and refused once they were taken back. */
export class Tokens {
  private last = 0;
  private expiredUntil = 0;

  reply(world: World, account: Account): LoginReply {
    const user = world.user(account);
    const claims = { sub: account.id, homes: user.homes, is_demo: account.isDemo ? 1 : 0 };
    return {
      token: this.make({ ...claims, at: this.now() }),
      refresh_token: this.make({ sub: account.id, at: this.now(), isRefresh: true }),
      user,
    };
  }

  /** Refuses every access token given so far; refresh tokens stay. */
  expire() {
    this.expiredUntil = this.now();
  }

  /** Ends every session of an account. */
  end(account: Account) {
    account.tokensSince = this.now();
  }

  /** Whose access token it is, if it still counts. */
  holder(world: World, token?: string): Account | undefined {
    const claims = this.read(token);
    return claims && !claims.isRefresh && claims.at > this.expiredUntil
      ? this.account(world, claims)
      : undefined;
  }

  refresher(world: World, token?: string): Account | undefined {
    const claims = this.read(token);
    return claims?.isRefresh ? this.account(world, claims) : undefined;
  }

  private account(world: World, { sub, at }: Claims) {
    const account = world.account(sub);
    return account && at > account.tokensSince ? account : undefined;
  }

  private now = () => (this.last = Math.max(this.last + 1, Date.now()));

  private make(claims: Claims): string {
    const text = `${encode({ alg: 'HS256', typ: 'JWT' })}.${encode(claims)}`;
    return `${text}.${sign(text)}`;
  }

  private read(token = ''): Claims | undefined {
    const [head, claims, signature] = token.split('.');
    if (!claims || signature !== sign(`${head}.${claims}`)) return undefined;
    return JSON.parse(Buffer.from(claims, 'base64url').toString());
  }
}
