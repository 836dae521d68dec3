/*
 * Hands the parts of a table cell to the template, along with the function `safeLink`.
 */
import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { safeLink } from '@core/values/page';
import { HintDirective } from '../hint/hint.directive';
import { ProgressBarComponent } from '../progress-bar/progress-bar.component';
import { CellPart } from './cell';

/** A cell that is made of icons, links, buttons, bars and texts. */
@Component({
  selector: 'tes-cell-parts',
  imports: [HintDirective, NgTemplateOutlet, ProgressBarComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './cell-parts.component.html',
  styleUrl: './cell-parts.component.scss',
})
export class CellPartsComponent {
  /**
   * A changed list must arrive as a new array; adding to the old one isn't noticed.
   */
  readonly parts = input.required<readonly CellPart[]>();
  /**
   * A template reaches only members of its component, not imports.
   */
  protected readonly safeLink = safeLink;
}
