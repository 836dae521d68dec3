import { Injectable, signal } from '@angular/core';

export interface Toast {
  kind: 'success' | 'info' | 'error';
  /** HTML, which is sanitised when shown. */
  text: string;
}

/** Short messages in the top right corner. They stay when the user leaves the screen, but not when the session ends. */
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
