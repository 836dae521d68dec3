import { ChangeDetectionStrategy, Component, effect, inject, input, output, signal, untracked } from '@angular/core';
import { AppService, WFActivity } from '@core/backend/app.service';
import { injectScreen } from '@core/screen/screen';
import { TextKey } from '@core/texts/dictionaries';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { DateFormatPipe } from '@shared/format/date-format.pipe';
import { LoadingComponent } from '@shared/loading/loading.component';

/** Workflow activities that wait for the user's decision, with the pictures of those who asked for it. */
@Component({
  selector: 'activity-list',
  imports: [DateFormatPipe, LoadingComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './activity-list.component.html',
  styleUrls: ['../rows.scss', './activity-list.component.scss'],
})
export class ActivityListComponent {
  private readonly app = inject(AppService);
  private readonly requests = injectScreen();

  readonly activities = input.required<readonly WFActivity[]>();
  readonly loading = input(false);
  readonly emptyText = input.required<TextKey>();
  /** A click on an activity opens it. */
  readonly canOpen = input(false);
  readonly opened = output<WFActivity>();
  readonly process = output<WFActivity>();

  private readonly pictures = signal<Record<number, string>>({});

  constructor() {
    effect(() => {
      const creators = new Set(this.activities().map((activity) => activity.AD_User_Created?.Picture_ID));
      untracked(() => creators.forEach((id) => id && this.loadPicture(id)));
    });
  }

  /** A picture that cannot be had is not worth a message: the neutral one stays. */
  private loadPicture(id: number): void {
    this.requests.run(
      `picture ${id}`,
      this.app.getImage(id, 80),
      ({ value }) => this.pictures.update((pictures) => ({ ...pictures, [id]: value.Content })),
      { quiet: true },
    );
  }

  protected getImage(id: number | undefined): string {
    const picture = id && this.pictures()[id];
    return picture ? `data:image/png;base64,${picture}` : 'assets/img/avatar.png';
  }

  protected getFirstName(activity: WFActivity): string {
    return activity.AD_User_Created?.Name.split(' ')[0] ?? '';
  }
}
