import { Injectable, signal } from '@angular/core';

export interface Toast {
  kind: 'success' | 'info' | 'error';
  /** HTML, which is sanitised when shown. */
  text: string;
  /** Title of the screen that the message comes from, if the user has left it meanwhile; empty if it has none. */
  from?: string;
  /** Whether it stays when the session ends by itself, so that it must not contain anything from the backend. */
  kept?: boolean;
}

/**
 * Short messages at the edge of the window. They stay when the user leaves the screen, but not when the session ends; only what
 * may not have been sent is told until he has read it. The next user sees nothing of it.
 */
@Injectable({ providedIn: 'root' })
export class Toasts {
  private readonly list = signal<readonly Toast[]>([]);
  readonly shown = this.list.asReadonly();
  private reader: string | null = null;

  show(kind: Toast['kind'], text: string, from?: string): void {
    this.list.update((toasts) => [...toasts, { kind, text, from }]);
  }

  /** Shows what may not have been sent. It stays over the sign-in form, if the session has ended by itself. */
  keep(text: string, from?: string): void {
    this.list.update((toasts) => [...toasts, { kind: 'error', text, from, kept: true }]);
  }

  close(toast: Toast): void {
    this.list.update((toasts) => toasts.filter((other) => other !== toast));
  }

  /** Removes what the open screen has told about its last success. */
  closeDone(): void {
    this.list.update((toasts) => toasts.filter(({ kind, from }) => kind !== 'success' || from !== undefined));
  }

  /** Removes all toasts but those that are kept. */
  closeAll(): void {
    this.list.update((toasts) => toasts.filter(({ kept }) => kept));
  }

  closeKept(): void {
    this.list.update((toasts) => toasts.filter(({ kept }) => !kept));
  }

  /** Call this when a session begins. What was kept for another user is removed. */
  showTo(reader: string | null): void {
    if (reader !== this.reader) this.closeKept();
    this.reader = reader;
  }
}
