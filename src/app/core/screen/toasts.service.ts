import { Injectable, signal } from '@angular/core';

export interface Toast {
  kind: 'success' | 'info' | 'error';
  /** HTML, which is sanitised when shown. */
  text: string;
  /** Title of the screen that the message comes from, if the user has left it meanwhile. */
  from?: string;
}

/** Short messages at the edge of the window. They stay when the user leaves the screen, but not when the session ends. */
@Injectable({ providedIn: 'root' })
export class Toasts {
  private readonly list = signal<readonly Toast[]>([]);
  readonly shown = this.list.asReadonly();

  show(kind: Toast['kind'], text: string, from?: string): void {
    this.list.update((toasts) => [...toasts, { kind, text, from }]);
  }

  close(toast: Toast): void {
    this.list.update((toasts) => toasts.filter((other) => other !== toast));
  }

  closeAll(): void {
    this.list.set([]);
  }
}
