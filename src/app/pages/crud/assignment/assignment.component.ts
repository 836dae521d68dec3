/*
 * Shows the assignment it is given and tells it when the lists leave the page. The entries, moves
 * and requests all live in the `Assignment` object, so they don't end with this component.
 */
import { CdkDropListGroup } from '@angular/cdk/drag-drop';
import { ChangeDetectionStrategy, Component, input, OnDestroy } from '@angular/core';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { ActionsComponent } from '@shared/actions/actions.component';
import { LoadingComponent } from '@shared/loading/loading.component';
import { Assignment } from './assignment';
import { AssignmentListComponent } from './assignment-list.component';

/** The two lists of an assignment, with the buttons between and below them. */
@Component({
  selector: 'assignment-lists',
  imports: [ActionsComponent, AssignmentListComponent, CdkDropListGroup, LoadingComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './assignment.component.html',
  styleUrl: './assignment.component.scss',
})
export class AssignmentComponent implements OnDestroy {
  readonly assignment = input.required<Assignment>();

  ngOnDestroy(): void {
    // This stops a loading of the lists that is still under way. A save runs through the screen
    // instead and goes on, and the moves stay with the opened record.
    this.assignment().hide();
  }
}
