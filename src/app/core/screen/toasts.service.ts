import { Injectable, signal } from '@angular/core';

export interface Toast {
  kind: 'success' | 'info' | 'error';
  /** Markup, shown through the sanitiser. */
  text: string;
}

/** Short messages at the top right of the window. They outlive the screen that tells them, but not the session. */
@Injectable({ providedIn: 'root' })
export class Toasts {
  private readonly list = signal<readonly Toast[]>([]);
  readonly shown = this.list.asReadonly();

  show(kind: Toast['kind'], text: string): void {
    this.list.update((toasts) => [...toasts, { kind, text }]);
  }

  close(toast: Toast): void {
    this.list.update((toasts) => toasts.filter((other) => other !== toast));
  }

  closeAll(): void {
    this.list.set([]);
  }
}
