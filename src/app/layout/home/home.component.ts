/*
 * Builds the home screen and gathers the messages that belong on it. On creation it starts
 * separate requests for panels, parameters and profile; the panels land in widgetList, and the
 * profile leads to a further request for the picture. Moves go through SaveQueue, which reorders
 * widgetList at once and stores the positions afterwards. Messages from a route guard, the layout,
 * the menu and the chat are handed over in session storage.
 */
import { CdkDrag, CdkDropList } from '@angular/cdk/drag-drop';
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { AppWidgetUser } from '@core/backend/app-records';
import { Answer, Failure, ServiceMessage } from '@core/backend/answer';
import { AppService } from '@core/backend/app.service';
import { isPhoneApp } from '@core/platform/device';
import { injectScreen, Screen } from '@core/screen/screen';
import { UserLoader } from '@core/session/user-loader.service';
import { BasicProfile, UserProfileService } from '@core/session/user-profile.service';
import { local, session } from '@core/storage/storage';
import { TextsService } from '@core/texts/texts.service';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { AlertPanelComponent } from '@shared/alert/alert-panel.component';
import { LoadingComponent } from '@shared/loading/loading.component';
import { ContentWidgetComponent } from './content-widget.component';
import { FavouriteWidgetComponent } from './favourite-widget/favourite-widget.component';
import { guardMessage } from './guard-message';
import { SaveQueue } from './save-queue.service';
import { Move, SortByKeysDirective } from './sort-by-keys.directive';

/** The first screen after the sign-in: the user's panels, in the order that he has chosen. */
@Component({
  selector: '[home]',
  imports: [
    AlertPanelComponent,
    CdkDrag,
    CdkDropList,
    ContentWidgetComponent,
    FavouriteWidgetComponent,
    LoadingComponent,
    SortByKeysDirective,
    TranslatePipe,
  ],
  // The panels share this screen's state, so that their errors are shown in its alert panel.
  providers: [{ provide: Screen, useFactory: injectScreen }, SaveQueue],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './home.component.html',
  styleUrl: './home.component.scss',
})
export class HomeComponent {
  private readonly app = inject(AppService);
  private readonly loader = inject(UserLoader);
  private readonly profile = inject(UserProfileService);
  /**
   * Must stay above msgs2, whose initial value comes from takeGuardMessage, which already uses
   * this field.
   */
  private readonly texts = inject(TextsService);
  private readonly saves = inject(SaveQueue);

  protected readonly screen = inject(Screen);
  /**
   * The order of this array is the order on screen. SeqNo inside an item is the stored position
   * and lags behind until a save has succeeded.
   */
  protected readonly widgetList = signal<readonly AppWidgetUser[]>([]);
  /**
   * Tells a user without panels from an answer that is still awaited, since widgetList is empty in
   * both cases.
   */
  protected readonly widgetsAnswered = signal(false);
  protected readonly showBadge = !isPhoneApp();
  protected readonly androidUrl = computed(() => this.profile.getParameter('APPURLANDROID'));
  protected readonly iosUrl = computed(() => this.profile.getParameter('APPURLIOS'));
  /** Read from storage, because the profile is only loaded later when the page was reloaded. */
  protected readonly firstName = local.text('userName')?.split(' ')[0] ?? '';
  protected readonly today = computed(() =>
    new Date().toLocaleDateString(this.texts.locale(), { weekday: 'long', day: 'numeric', month: 'long' }),
  );
  /** The message of a route guard that has failed. */
  protected readonly msgs2 = signal<ServiceMessage[] | null>(this.takeGuardMessage());

  constructor() {
    this.loadWidgets();
    // The callback does nothing, because the values are read through getParameter. The call lets
    // this screen report a failure, which the favourites panel swallows.
    this.screen.run('parameters', this.loader.parameters(), () => undefined, { quiet: true });
    this.screen.run('profile', this.loader.profile(), (answer) => this.loadPicture(answer), { quiet: true });
    // LayoutComponent stores its answer under UserDeviceRes and then clicks checkDeviceBtn if that
    // exists. An answer that came before this screen was there is picked up here.
    this.checkDevice();
  }

  private loadWidgets(): void {
    const use = ({ value }: Answer<AppWidgetUser[]>) => {
      this.widgetList.set(value ?? []);
      this.widgetsAnswered.set(true);
    };
    this.screen.run('widgets', this.app.getUserWidgets(), use);
  }

  private loadPicture({ value }: Answer<BasicProfile>): void {
    if (!value?.AD_Image_ID) return;
    const use = (image: Answer<{ Content: string }>) => this.profile.setProfileImage(image);
    this.screen.run('picture', this.app.getImage(value.AD_Image_ID, 100), use, { quiet: true });
  }

  private takeGuardMessage(): ServiceMessage[] | null {
    const left = session.take('guardTimeout');
    if (!left) return null;
    return [{ type: 'E', style: 'M', text: guardMessage(left, (key) => this.texts.translateLabel(key)) }];
  }

  // The following methods are called by hidden buttons. Other parts of the page store a message in the session and then click
  // one of them.

  protected checkDevice(): void {
    this.screen.verifyErrors(takeJson<Answer>('UserDeviceRes'));
  }

  protected checkMenu(): void {
    this.screen.verifyErrors(takeJson<Answer>('menuError'));
  }

  protected checkChat(): void {
    const failure = takeJson<Failure>('chatError');
    if (failure) this.screen.buildHttpError(failure);
  }

  protected drop(move: Move): void {
    // With panels stored at 0, 1 and 2, dragging the first to the second place sends two requests,
    // for places 0 and 1; the third panel needs none.
    this.saves.move(this.widgetList, move, ({ ZV_AppWidgetUser_ID: id }, place) =>
      this.app.setWidgetUserSeqNo(id, place),
    );
  }

  protected remove(closed: AppWidgetUser): void {
    // Compares by identity, so closed must be the object now in the list; SaveQueue replaces an
    // item with a copy when its new SeqNo is stored. Nothing is sent here, as the frame has
    // already queued that.
    this.widgetList.update((widgets) => widgets.filter((widget) => widget !== closed));
  }
}

function takeJson<T>(key: 'UserDeviceRes' | 'menuError' | 'chatError') {
  const left = session.json<T>(key);
  // Removed once read, so that a later click or a new visit to the screen doesn't show the same
  // message again.
  if (left) session.remove(key);
  return left;
}
