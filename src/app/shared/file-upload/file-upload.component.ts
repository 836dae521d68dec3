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
import { PhoneBridge } from '@core/platform/phone-bridge.service';
import { TextKey } from '@core/texts/dictionaries';
import { TextsService } from '@core/texts/texts.service';
import { TranslateAnyPipe } from '@core/texts/translate.pipe';
import { LoadingComponent } from '../loading/loading.component';
import { breaches, isAccepted, tooLarge, toRules } from './limits';
import { PhoneSheetComponent } from './phone-sheet.component';
import { AttachmentFile, ZoneFile } from './zone-file';

/** From the eleventh file on the zone marks files as too many, whatever a form allows. */
const MARKED_FROM = 10;

/**
 * The attachment field. It sends nothing: the form looks at `isValid()`, sends `files()` and then calls `clear()`.
 *
 *     <tes-file-upload #upload acceptedFiles=".xlsx" [maxFiles]="1" />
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
  /** On an Android phone an action sheet takes the place of the file dialog. */
  protected readonly media = inject(PhoneBridge).media;
  private readonly sheet = viewChild(PhoneSheetComponent);

  readonly maxFiles = input<number | null>(10);
  readonly maxFileSize = input(5);
  readonly maxTotalSize = input(50);
  readonly acceptedFiles = input<string | readonly string[] | null>();
  readonly showThumbnails = input(true, { transform: booleanAttribute });
  /** Without it `files` holds the browser's own file objects. */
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

  /** The files that can be sent, in the order in which they were added. */
  readonly files = computed<any[]>(() => this.zone().flatMap((entry) => this.record(entry) ?? []));
  /** Files were picked, whether or not they can be sent. */
  readonly hasFiles = computed(() => this.zone().length > 0);
  /** No limit is broken, and every file has been read. */
  readonly isValid = computed(() => {
    const { size, total, type } = this.broken();
    return !size && !total && type === undefined && this.files().length === this.zone().length;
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

  /** Empties the field, as after a successful send. */
  clear(): void {
    this.turnedAway.set(false);
    this.zone().forEach((entry) => this.remove(entry));
  }

  protected choose(dialog: HTMLInputElement): void {
    const sheet = this.sheet();
    if (sheet) sheet.show();
    else dialog.click();
  }

  protected add(files: Iterable<File> | null): void {
    if (!this.disabled()) for (const file of files ?? []) this.addOne(file);
  }

  private addOne(file: File): void {
    const most = this.maxFiles();
    const full = !!most && this.zone().length >= most;
    this.turnedAway.set(full);
    // Forms hear of a file that was turned away as of one that was taken out.
    if (full) return this.onFileRemove.emit();
    const entry = new ZoneFile(file, this.showThumbnails());
    this.zone.update((zone) => [...zone, entry]);
    // A file over the limit cannot be sent, and reading a huge one could stop the page.
    if (!this.convertToBase64() || tooLarge(file, this.limits())) this.onFileAdd.emit();
    else void entry.read().then((read) => read && this.zone().includes(entry) && this.onFileAdd.emit());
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

  /** What is wrong with one file of the list. */
  protected mark(entry: ZoneFile, place: number): string {
    const limits = this.limits();
    if (entry.unreadable()) return this.texts.translateLabel('SYSTEM.ATTACHMENT.FILE_NOT_FOUND');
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
