import { computed, inject, signal } from '@angular/core';
import { HttpClientService } from '@core/backend/http-client.service';
import { Read, send } from '@core/backend/read';
import { Screen } from '@core/screen/screen';
import { currentUserId } from '@core/storage/storage';
import { getPartner } from './data/partners';
import { getInternalUser } from './data/users';

/** Whose accounts the user may manage: all, those of the partner with this id, or none. */
export type Reach = 'all' | number | 'none';

/**
 * Finds out which accounts the signed-in user may manage, by his business partner. Employees manage all accounts, other users
 * only those of their own partner. This only controls what the screens offer; the backend checks the permission itself.
 */
export class OwnPartner {
  private readonly http = inject(HttpClientService);
  private readonly found = signal<Reach | null>(null);
  private readonly running = signal<Promise<Reach | null> | null>(null);

  /** The result; null until a check has succeeded. */
  readonly reach = this.found.asReadonly();
  readonly checking = computed(() => !!this.running());

  constructor(
    private readonly screen: Screen,
    private readonly settled?: (reach: Reach) => void,
  ) {}

  /**
   * Asks the backend, unless the result is already known. Errors are shown and return null; the next check then tries again.
   */
  check(): Promise<Reach | null> {
    if (this.found() !== null) return Promise.resolve(this.found());
    if (!this.running()) this.running.set(this.find().finally(() => this.running.set(null)));
    return this.running()!;
  }

  private async find(): Promise<Reach | null> {
    let reach: Reach;
    try {
      const id = (await this.ask(getInternalUser(currentUserId())))?.C_BPartner?.C_BPartner_ID;
      const partner = id ? await this.ask(getPartner(id)) : null;
      reach = !partner ? 'none' : partner.IsEmployee ? 'all' : partner.C_BPartner_ID;
    } catch {
      return null;
    }
    this.found.set(reach);
    this.settled?.(reach);
    return reach;
  }

  private ask<T>(read: Read<T>): Promise<T> {
    return new Promise((resolve, failed) => {
      const options = { messages: false, quiet: true, failed, retry: () => void this.check() };
      this.screen.run('own partner', send(this.http, read), ({ value }) => resolve(value), options);
    });
  }
}
