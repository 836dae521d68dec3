import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { RouterLink, RouterLinkActive, RouterOutlet } from '@angular/router';
import { Language } from '@core/texts/dictionaries';
import { TextsService } from '@core/texts/texts.service';
import { groups } from './pages';

/** Every widget in its states, for those who build with them and for their tests. */
@Component({
  imports: [RouterLink, RouterLinkActive, RouterOutlet],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './gallery.component.html',
  styleUrl: './gallery.component.scss',
})
export class GalleryComponent {
  protected readonly texts = inject(TextsService);
  protected readonly groups = groups.filter(({ pages }) => pages.length);
  protected readonly languages: Language[] = ['en_US', 'pt_BR', 'es_CO'];
}
