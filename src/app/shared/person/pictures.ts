import { DestroyRef, inject, signal } from '@angular/core';
import { AppService } from '@core/backend/app.service';
import { Answer, hasErrors } from '@core/backend/answer';
import { Subscription } from 'rxjs';

export const AVATAR = 'assets/img/avatar.png';

/** Loads pictures of people by their ids: `readonly pictures = injectPictures()`. */
export class Pictures {
  private readonly app = inject(AppService);
  private readonly found = signal<Record<number, string>>({});
  private readonly asked = new Set<number>();
  private readonly requests = new Subscription();

  constructor(private readonly height: number) {
    inject(DestroyRef).onDestroy(() => this.requests.unsubscribe());
  }

  /** Loads pictures, each only once. If somebody has none or it can't be loaded, the default picture stays. */
  load(ids: readonly (number | null | undefined)[]): void {
    for (const id of ids) {
      if (!id || this.asked.has(id)) continue;
      this.asked.add(id);
      const use = (answer: Answer<{ Content: string }>) => {
        const content = hasErrors(answer) ? null : answer.value?.Content;
        if (content) this.found.update((all) => ({ ...all, [id]: `data:image/png;base64,${content}` }));
      };
      this.requests.add(
        this.app.getImage(id, this.height).subscribe({ next: use, error: () => this.asked.delete(id) }),
      );
    }
  }

  /** Address of a picture. In a template or a `computed` it is updated when the picture has been loaded. */
  of(id: number | null | undefined, fallback = AVATAR): string {
    return this.found()[id ?? 0] ?? fallback;
  }
}

export const injectPictures = (height = 100): Pictures => new Pictures(height);
