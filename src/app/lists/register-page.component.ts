import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, contentChild, input, TemplateRef } from '@angular/core';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { AlertPanelComponent } from '@shared/alert/alert-panel.component';
import { ConfirmationComponent } from '@shared/confirmation/confirmation.component';
import { LoadingComponent } from '@shared/loading/loading.component';
import { PageTitleComponent } from '@shared/page-title/page-title.component';
import { BackHeaderComponent } from './back-header.component';
import { ListPanelComponent } from './list-panel.component';
import { ListResultComponent } from './list-result.component';
import { Register } from './register';

/** A whole administration screen. The template inside draws the fields of the form. */
@Component({
  selector: 'register-page',
  imports: [
    AlertPanelComponent,
    BackHeaderComponent,
    ConfirmationComponent,
    ListPanelComponent,
    ListResultComponent,
    LoadingComponent,
    NgTemplateOutlet,
    PageTitleComponent,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './register-page.component.html',
  styleUrl: './register-page.component.scss',
})
export class RegisterPageComponent {
  readonly register = input.required<Register<any, any, any>>();
  protected readonly fields = contentChild.required(TemplateRef);
}
