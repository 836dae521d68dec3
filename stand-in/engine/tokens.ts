/*
 * Keeps sign-in sessions in memory and trades credentials for tokens. A password or a refresh
 * token that passes the checks ends in `open`, which records a session and returns its token pair;
 * `personOf` later maps the access token back to the person. The session list is held per
 * instance, so a new one knows no earlier tokens. Grant and revoke requests fail with
 * `GrantRefusal`, while a bad access token fails with the usual envelope.
 */
import { randomBytes } from 'node:crypto';
import type { Person } from '../firm';
import { badToken } from './refusals';
import { t } from './texts';

export const client = { id: 'zv.0d1f6a52c7b94e83a4d05b3c9f1e2a76', secret: '5b7c0e9d31f24a68b2d4c6e8f0a1b3d5' };

/**
 * In seconds, as `expires_in` reports it; `open` multiplies by 1000 because sessions compare
 * against a millisecond clock.
 */
const lifetime = 3600;

interface Session {
  person: Person;
  access: string;
  refresh: string;
  /**
   * Limits the access token only: `renew` doesn't look at it, so a session past this time can
   * still be refreshed.
   */
  expires: number;
  refreshable: boolean;
}

/** Thrown when the access endpoint refuses a request. Its answer has a form of its own, not the usual error envelope. */
export class GrantRefusal extends Error {
  constructor(
    readonly error: string,
    readonly description: string,
  ) {
    super(description);
  }
}

/** The access endpoint. It issues and revokes tokens, and knows whose they are. */
export class Tokens {
  private sessions: Session[] = [];

  /**
   * The array is shared, not copied, so a password changed on one of these objects counts from the
   * next sign-in.
   */
  constructor(private readonly people: Person[]) {}

  grant(options: Record<string, string>) {
    this.checkClient(options);
    if (options['grant_type'] === 'password') return this.open(this.signIn(options['username'], options['password']));
    if (options['grant_type'] === 'refresh_token') return this.renew(options['refresh_token']);
    throw new GrantRefusal('unsupported_grant_type', 'unsupported_grant_type');
  }

  revoke(options: Record<string, string>) {
    this.checkClient(options);
    // Several tokens may come separated by commas. Either token of a pair ends the whole session,
    // and unknown ones are ignored.
    const revoked = (options['token'] ?? '').split(',');
    this.sessions = this.sessions.filter(
      ({ access, refresh }) => !revoked.includes(access) && !revoked.includes(refresh),
    );
  }

  personOf(authorization: string | undefined): Person {
    if (!authorization) throw badToken(t('Sign in first.', 'Entre primeiro.', 'Inicie sesión primero.'));
    const session = this.sessions.find(({ access }) => authorization === `Bearer ${access}`);
    if (!session || session.expires < Date.now()) {
      throw badToken(t('Your session has expired.', 'Sua sessão expirou.', 'Su sesión expiró.'));
    }
    return session.person;
  }

  /** Ends all access tokens now; with "all", the refresh tokens too. */
  expire(which: 'access' | 'all') {
    for (const session of this.sessions) {
      session.expires = 0;
      // `&&=` can only switch this off: "access" leaves a session that was already not refreshable
      // as it is.
      session.refreshable &&= which === 'access';
    }
  }

  private checkClient({ client_id: id, client_secret: secret }: Record<string, string>) {
    if (id !== client.id || secret !== client.secret) throw new GrantRefusal('unauthorized_client', 'unknown_client');
  }

  private signIn(login = '', password = ''): Person {
    // Only the typed login is lowercased, so logins and emails in the people list have to be in
    // lower case to match.
    const person = this.people.find((each) => [each.login, each.email].includes(login.toLowerCase()));
    // An empty stored password refuses everybody, even when the password sent is empty too.
    if (!person?.password || person.password !== password)
      throw new GrantRefusal('invalid_grant', 'invalid_credentials');
    if (person.expired) throw new GrantRefusal('invalid_grant', 'password_expired');
    return person;
  }

  private renew(token: string) {
    const session = this.sessions.find(({ refresh, refreshable }) => refreshable && refresh === token);
    if (!session) throw new GrantRefusal('invalid_grant', 'invalid_refresh_token');
    // A refresh token works once: its session goes, along with the old access token, before a new
    // pair is issued.
    this.sessions.splice(this.sessions.indexOf(session), 1);
    return this.open(session.person);
  }

  private open(person: Person) {
    const [access, refresh] = [randomBytes(16).toString('hex'), randomBytes(16).toString('hex')];
    this.sessions.push({ person, access, refresh, expires: Date.now() + lifetime * 1000, refreshable: true });
    return {
      access_token: access,
      refresh_token: refresh,
      token_type: 'Bearer',
      expires_in: lifetime,
      user_id: person.id,
    };
  }
}
