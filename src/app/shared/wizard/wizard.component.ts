/*
 * Keeps exactly one visible step active while the user moves through the wizard. The state is
 * spread over the steps: each holds its own `isActive` and `isDisabled`, and the wizard derives
 * the current step and the progress from them. Moves by `next`, `previous` and `goToStep` end in
 * `change`, which activates the step and then reports it.
 */
import {
  afterNextRender,
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  contentChildren,
  inject,
  input,
  output,
  signal,
} from '@angular/core';
import { Viewport } from '@core/platform/viewport.service';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { Subject } from 'rxjs';
import { HintDirective } from '../hint/hint.directive';
import { LoadingComponent } from '../loading/loading.component';
import { ProgressBarComponent } from '../progress-bar/progress-bar.component';
import { WizardStepComponent } from './wizard-step.component';

/**
 * Leads the user through several steps:
 *
 *     <tes-wizard #wizard>
 *       <tes-wizard-step title="File" [isValid]="!!file()" (onNext)="read(); wizard.next()">…</tes-wizard-step>
 *       <tes-wizard-step title="Conclusion">…</tes-wizard-step>
 *     </tes-wizard>
 */
@Component({
  selector: 'tes-wizard',
  imports: [HintDirective, LoadingComponent, ProgressBarComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './wizard.component.html',
  styleUrl: './wizard.component.scss',
})
export class WizardComponent {
  private readonly isMobile = inject(Viewport).isMobile;

  readonly showAllStepsOnHeader = input(true, { transform: booleanAttribute });
  readonly headerProgressFormat = input<'text' | 'progress'>('text');
  readonly headerProgressBarSize = input('small');
  readonly showHeaderProgressBarLabel = input(true, { transform: booleanAttribute });
  readonly onStepChanged = output<WizardStepComponent>();

  private readonly all = contentChildren(WizardStepComponent);
  private readonly completed = signal(false);
  readonly isCompleted = this.completed.asReadonly();
  readonly steps = computed(() => this.all().filter((step) => !step.isHidden()));
  readonly activeStep = computed(() => this.steps().find((step) => step.isActive()));
  /**
   * It is -1 until the first step has been activated after rendering.
   */
  readonly activeStepIndex = computed(() => this.steps().findIndex((step) => step.isActive()));

  protected readonly compact = computed(() => this.isMobile() || !this.showAllStepsOnHeader());
  protected readonly isLast = computed(() => this.activeStepIndex() === this.steps().length - 1);
  /**
   * The active step counts as done: the second of three gives 200 / 3. The `|| 1` avoids dividing
   * by zero without steps.
   */
  protected readonly percent = computed(() => (100 * (this.activeStepIndex() + 1)) / (this.steps().length || 1));
  /**
   * Rounds to two decimals, so 66.666… becomes 66.67.
   */
  protected readonly label = computed(() => (this.completed() ? 100 : Math.round(this.percent() * 100) / 100));

  constructor() {
    // Calls `activate` directly, so `onStepChanged` isn't emitted for the initial step.
    afterNextRender(() => this.steps()[0] && this.activate(this.steps()[0]));
  }

  next(): void {
    this.move(1);
  }

  previous(): void {
    this.move(-1);
  }

  complete(): void {
    // The last active step stays active; from now on `goToStep` does nothing.
    this.completed.set(true);
  }

  /** Disables the tabs of later steps until they are reached again, because what they show is outdated. */
  closeLaterSteps(): void {
    this.steps()
      .slice(this.activeStepIndex() + 1)
      .forEach((step) => step.isDisabled.set(true));
  }

  /**
   * Shows a step that was reached before. When the user goes back, each step in between fires `onPrevious`, as if he had used
   * its button.
   */
  goToStep(step: WizardStepComponent): void {
    if (this.completed()) return;
    // Both positions are read before any event fires, because a listener may move the wizard
    // itself.
    const [to, from] = [this.steps().indexOf(step), this.activeStepIndex()];
    if (to < from)
      this.steps()
        .slice(to, from + 1)
        .reverse()
        .forEach(({ previous }) => previous.next());
    if (!step.isDisabled()) this.change(step);
  }

  private move(by: number): void {
    // Before the first step and after the last one there is no element, so nothing happens. Hidden
    // steps aren't in `steps()` and are passed over.
    const step = this.steps()[this.activeStepIndex() + by];
    if (step) this.change(step);
  }

  private change(step: WizardStepComponent): void {
    // A listener may have moved here already; the change is then not reported twice.
    if (step.isActive()) return;
    this.activate(step);
    this.onStepChanged.emit(step);
  }

  private activate(step: WizardStepComponent): void {
    // The old step must be switched off first: `activeStep` finds the first active one, which
    // could otherwise be the new step.
    this.activeStep()?.isActive.set(false);
    step.isDisabled.set(false);
    step.isActive.set(true);
  }

  /** Lets the screen handle the event if it listens; otherwise the wizard moves by itself. */
  protected verify(listened: Subject<void>, move: () => void): void {
    if (listened.observed) listened.next();
    else move();
  }
}
