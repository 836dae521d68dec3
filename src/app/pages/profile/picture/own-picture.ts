/*
 * Loads the user's picture, sends a new one and then brings the profile up to date. After an
 * upload, the profile is fetched again and handed to the session, which supplies the request for
 * the small avatar, and finally the full picture is loaded by its new id. A newer upload or the
 * end of the session stops the profile and avatar requests still under way.
 */
import { computed, inject, signal } from '@angular/core';
import { finalize, merge, Observable, Subject, switchMap, takeUntil, tap } from 'rxjs';
import { Answer, hasErrors } from '@core/backend/answer';
import { AppService } from '@core/backend/app.service';
import { Screen } from '@core/screen/screen';
import { Session } from '@core/session/session.service';
import { BasicProfile, UserProfileService } from '@core/session/user-profile.service';
import { currentUserId, local } from '@core/storage/storage';
import { AttachmentFile } from '@shared/file-upload/zone-file';

const HEIGHT = 500;
const nothing = () => undefined;

/**
 * Expects bare base64 content. Null and an empty string both give the default avatar.
 */
export const pictureAddress = (content: string | null): string =>
  content ? `data:image/png;base64,${content}` : 'assets/img/avatar.png';

/** The user's picture in full size. He can change it; the navbar gets the new one even if he leaves the screen. */
export class OwnPicture {
  private readonly app = inject(AppService);
  private readonly session = inject(Session);
  private readonly user = inject(UserProfileService).user;
  private readonly content = signal<string | null>(null);
  private readonly changed = new Subject<void>();
  private readonly outdated = merge(this.changed, this.session.ended);

  readonly address = computed(() => pictureAddress(this.content()));
  readonly sending = computed(() => this.screen.sending('change picture'));

  constructor(private readonly screen: Screen) {
    // The stored id steps in while the profile has none. If that is null too, Number makes it 0,
    // which load treats as no picture.
    this.load(this.user().pictureID || Number(local.text('imageID')));
  }

  /** Sends a new picture once it has been read. Calls `ended` whether it succeeds or fails. */
  change(files: Observable<AttachmentFile[]>, ended: () => void): void {
    // Read before waiting for the file, so the picture belongs to the user who started the change.
    const userId = Number(currentUserId());
    // Also after a failure, because the picture may have been stored anyway.
    const store = (content: string) =>
      this.app.changePicture(userId, content).pipe(finalize(() => this.rebuildProfile()));
    // Takes only the first file and needs at least one, which the dialog checks beforehand.
    const request = files.pipe(switchMap(([{ Attachment_Data }]) => store(Attachment_Data)));
    this.screen.send('change picture', request, ended, { failed: ended });
  }

  private load(id: number | null): void {
    if (!id) return this.content.set(null);
    this.screen.run('picture', this.app.getImage(id, HEIGHT), ({ value }) => this.content.set(value?.Content ?? null));
  }

  private rebuildProfile(): void {
    // The upload's finalize also runs when the request is cancelled, and the session may be over
    // by then.
    if (!this.session.isLoggedIn()) return;
    // Stops the requests of an earlier upload. It has to fire before the new ones subscribe, or it
    // would stop those as well.
    this.changed.next();
    const take = (answer: Answer<BasicProfile>) => {
      if (hasErrors(answer) || !answer.value) return;
      const avatar = this.session.takeProfile(answer);
      this.screen.send('avatar', avatar.pipe(takeUntil(this.outdated)), nothing, { quiet: true });
    };
    const profile = this.app.getUserProfile().pipe(takeUntil(this.outdated), tap(take));
    // The tap has passed the profile to the session before this callback runs, so the id is read
    // only afterwards.
    this.screen.send('profile', profile, () => this.load(this.user().pictureID), { quiet: true });
  }
}
