import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  inject,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { defer, Observable } from 'rxjs';
import { PhoneBridge } from '@core/platform/phone-bridge.service';
import { TextKey } from '@core/texts/dictionaries';
import { TextsService } from '@core/texts/texts.service';
import { TranslateAnyPipe } from '@core/texts/translate.pipe';
import { LoadingComponent } from '../loading/loading.component';
import { breaches, isAccepted, tooLarge, toRules } from './limits';
import { PhoneSheetComponent } from './phone-sheet.component';
import { AttachmentFile, ZoneFile } from './zone-file';

/** Files after the tenth are marked as too many, even if the form allows more. */
const MARKED_FROM = 10;

/**
 * A field for attachments. It doesn't send them: the form checks `isValid()`, sends what `whenRead()` gives, and then calls
 * `clear()`. A large file takes a while to read, so wait for it inside `screen.send`, which shows the loading sign meanwhile:
 *
 *     <tes-file-upload #upload acceptedFiles=".xlsx" [maxFiles]="1" />
 *
 *     if (!upload.isValid()) return;
 *     const request = upload.whenRead().pipe(switchMap((files) => this.store(files)));
 *     this.screen.send('save', request, () => upload.clear());
 */
@Component({
  selector: 'tes-file-upload',
  imports: [LoadingComponent, PhoneSheetComponent, TranslateAnyPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './file-upload.component.html',
  styleUrl: './file-upload.component.scss',
})
export class FileUploadComponent {
  private readonly texts = inject(TextsService);
  /** Only set in the Android app, where a list of sources replaces the browser's file dialog. */
  protected readonly media = inject(PhoneBridge).media;
  private readonly sheet = viewChild(PhoneSheetComponent);

  readonly maxFiles = input<number | null>(10);
  readonly maxFileSize = input(5);
  readonly maxTotalSize = input(50);
  readonly acceptedFiles = input<string | readonly string[] | null>();
  readonly showThumbnails = input(true, { transform: booleanAttribute });
  /** Converts the files' content to base64. If false, `files` holds the browser's `File` objects. */
  readonly convertToBase64 = input(true, { transform: booleanAttribute });
  readonly splitBase64Prefix = input(true, { transform: booleanAttribute });
  readonly disabled = input(false, { transform: booleanAttribute });
  readonly showRequiredError = input(false, { transform: booleanAttribute });
  readonly selectLabel = input<string | null>();
  readonly removeLabel = input<string | null>();
  readonly maxFilesLabel = input<string | null>();
  readonly maxFileSizeLabel = input<string | null>();
  readonly maxTotalSizeLabel = input<string | null>();
  readonly acceptedFilesLabel = input<string | null>();
  readonly requiredLabel = input<string | null>();

  readonly onFileAdd = output<void>();
  readonly onFileRemove = output<void>();

  protected readonly zone = signal<readonly ZoneFile[]>([]);
  /** The files that `whenRead` has given to be sent. */
  private handedOver: readonly ZoneFile[] = [];
  private readonly turnedAway = signal(false);
  protected readonly dragging = signal(false);

  private readonly limits = computed(() => ({
    maxFileSize: this.maxFileSize(),
    maxTotalSize: this.maxTotalSize(),
    accepted: toRules(this.acceptedFiles()),
  }));
  protected readonly accept = computed(() => this.limits().accepted.join(','));
  private readonly broken = computed(() =>
    breaches(
      this.zone().map(({ file }) => file),
      this.limits(),
    ),
  );

  /** The files that have been read so far, in the order in which they were added. */
  readonly files = computed<any[]>(() => this.zone().flatMap((entry) => this.record(entry) ?? []));
  /** Whether files were chosen, even if they can't be sent. */
  readonly hasFiles = computed(() => this.zone().length > 0);
  /** Whether all files are within the limits and none has turned out to be unreadable. */
  readonly isValid = computed(() => {
    const { size, total, type } = this.broken();
    return !size && !total && type === undefined && !this.zone().some((entry) => entry.unreadable());
  });

  protected readonly messages = computed(() => {
    const { size, total, type } = this.broken();
    const [most, text] = [this.maxFiles(), (key: TextKey, value?: unknown) => this.texts.translateLabel(key, value)];
    const tooMany =
      most === 1 ? 'SYSTEM.ATTACHMENT.MAX_FILES_EXCEEDED_COUNT_SINGLE' : 'SYSTEM.ATTACHMENT.MAX_FILES_EXCEEDED_COUNT';
    return [
      this.turnedAway() && (this.maxFilesLabel() || text(tooMany, most)),
      size && (this.maxFileSizeLabel() || text('SYSTEM.ATTACHMENT.MAXIMUM_SIZE_COUNT', this.maxFileSize())),
      total && (this.maxTotalSizeLabel() || text('SYSTEM.ATTACHMENT.TOTAL_MAXIMUM_SIZE_COUNT', this.maxTotalSize())),
      type !== undefined && (this.acceptedFilesLabel() || text('SYSTEM.ATTACHMENT.FILES_NOT_ALLOWED_COUNT', type)),
      this.showRequiredError() && !this.zone().length && (this.requiredLabel() || text('APP.FIELD_REQUIRED')),
    ].filter((message) => message !== false);
  });

  constructor() {
    inject(DestroyRef).onDestroy(() => this.zone().forEach((entry) => entry.release()));
  }

  /**
   * Gives all files once they have been read: `File` objects if `convertToBase64` is false. Fails if one can't be read or has
   * changed since it was chosen; the field marks it then, and its user has to choose it again.
   */
  whenRead<T = AttachmentFile>(): Observable<T[]> {
    return defer(async () => {
      const entries = (this.handedOver = this.zone());
      if (this.convertToBase64()) await Promise.all(entries.map((entry) => entry.read()));
      await Promise.all(entries.map((entry) => entry.verify()));
      const lost = entries.find((entry) => entry.unreadable());
      if (lost) throw { message: `${lost.file.name}: ${this.mark(lost)}` };
      return entries.map((entry) => this.record(entry) as T);
    });
  }

  /** Removes all files, for example after they were sent. */
  clear(): void {
    this.turnedAway.set(false);
    this.zone().forEach((entry) => this.remove(entry));
  }

  protected choose(dialog: HTMLInputElement): void {
    const sheet = this.sheet();
    if (sheet) sheet.show();
    else dialog.click();
  }

  protected async add(files: Iterable<File> | null): Promise<void> {
    const added = this.disabled() ? [] : [...(files ?? [])];
    const again = this.zone().filter((entry) => added.some(({ name }) => name === entry.file.name));
    await Promise.all(again.map((entry) => entry.verify()));
    added.forEach((file) => this.addOne(file));
  }

  private addOne(file: File): void {
    const most = this.maxFiles();
    this.zone().forEach((entry) => this.isCorrected(entry, file) && this.remove(entry));
    const full = !!most && this.zone().length >= most;
    this.turnedAway.set(full);
    // For forms, a rejected file is the same as a removed one.
    if (full) return this.onFileRemove.emit();
    const entry = new ZoneFile(file, this.showThumbnails());
    this.zone.update((zone) => [...zone, entry]);
    // Files that are too large can't be sent anyway, and reading a huge one could freeze the page.
    if (!this.convertToBase64() || tooLarge(file, this.limits())) this.onFileAdd.emit();
    else void entry.read().then(() => entry.content() !== null && this.zone().includes(entry) && this.onFileAdd.emit());
  }

  /** Whether a new file replaces an earlier one, which has changed or was refused. */
  private isCorrected(earlier: ZoneFile, { name }: File): boolean {
    const isOnly = this.maxFiles() === 1;
    if (earlier.unreadable()) return isOnly || earlier.file.name === name;
    // If the only file was sent and is still here, it was refused.
    return isOnly && this.handedOver.includes(earlier);
  }

  protected remove(entry: ZoneFile): void {
    entry.release();
    this.zone.update((zone) => zone.filter((other) => other !== entry));
    this.turnedAway.set(false);
    this.onFileRemove.emit();
  }

  private record({ file, content }: ZoneFile): AttachmentFile | File | null {
    if (!this.convertToBase64()) return file;
    const data = content();
    if (data === null) return null;
    return {
      Attachment_Name: file.name,
      Attachment_Data: this.splitBase64Prefix() ? (data.split('base64,')[1] ?? '') : data,
    };
  }

  /** Text that marks a file in the list as faulty; empty if it is all right. */
  protected mark(entry: ZoneFile, place = 0): string {
    const limits = this.limits();
    if (entry.unreadable()) return this.texts.translateLabel('SYSTEM.ATTACHMENT.FILE_CHANGED');
    if (!isAccepted(entry.file, limits)) return this.texts.translateLabel('SYSTEM.ATTACHMENT.INVALID_TYPE');
    if (tooLarge(entry.file, limits))
      return this.texts.translateLabel('SYSTEM.ATTACHMENT.MAXIMUM_SIZE_COUNT', limits.maxFileSize);
    return place < MARKED_FROM ? '' : this.texts.translateLabel('SYSTEM.ATTACHMENT.MAX_FILES_EXCEEDED');
  }

  protected reading(entry: ZoneFile): boolean {
    return (
      this.convertToBase64() && entry.content() === null && !entry.unreadable() && !tooLarge(entry.file, this.limits())
    );
  }

  protected sizeOf({ file }: ZoneFile): string {
    const kilobytes = Math.ceil(file.size / 1024);
    if (kilobytes < 1000) return `${kilobytes} KB`;
    return `${(kilobytes / 1024).toLocaleString(this.texts.locale(), { maximumFractionDigits: 1 })} MB`;
  }
}
