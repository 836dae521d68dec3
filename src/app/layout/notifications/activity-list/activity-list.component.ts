import { ChangeDetectionStrategy, Component, effect, input, output, untracked } from '@angular/core';
import { WFActivity } from '@core/backend/app-records';
import { TextKey } from '@core/texts/dictionaries';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { joined } from '@core/values/lists';
import { DateFormatPipe } from '@shared/format/date-format.pipe';
import { LoadingComponent } from '@shared/loading/loading.component';
import { injectPictures } from '@shared/person/pictures';
import { ListState } from '../note-list/note-list.component';

/** The workflow activities that wait for the user's decision, with pictures of the requesters. */
@Component({
  selector: 'activity-list',
  imports: [DateFormatPipe, LoadingComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './activity-list.component.html',
  styleUrls: ['../rows.scss', './activity-list.component.scss'],
})
export class ActivityListComponent {
  protected readonly joined = joined;
  readonly activities = input.required<readonly WFActivity[]>();
  readonly state = input.required<ListState>();
  readonly emptyText = input.required<TextKey>();
  readonly opened = output<WFActivity>();
  readonly process = output<WFActivity>();

  protected readonly pictures = injectPictures(80);

  constructor() {
    effect(() => {
      const creators = this.activities().map((activity) => activity.AD_User_Created?.Picture_ID);
      untracked(() => this.pictures.load(creators));
    });
  }

  protected getFirstName(activity: WFActivity): string {
    return activity.AD_User_Created?.Name?.split(' ')[0] ?? '';
  }
}
