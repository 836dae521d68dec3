import { inject } from '@angular/core';
import { map } from 'rxjs';
import { HttpClientService } from '@core/backend/http-client.service';
import { send } from '@core/backend/read';
import { CreateOnce } from '@core/screen/create-once';
import { Screen } from '@core/screen/screen';
import { AttachmentFile } from '@shared/file-upload/zone-file';
import { Certificate, getList, start } from './certificate-list';

export interface Upload {
  Password: string;
  Attachments: AttachmentFile[];
}

export type Registration = CreateOnce<Upload, Certificate>;

const undescribed = (rows: readonly Certificate[] | null) =>
  (rows ?? [])
    .filter(({ Description }) => !Description)
    .sort((a, b) => b.LBR_DigitalCertificate_ID - a.LBR_DigitalCertificate_ID);

/**
 * Registers certificate files. The name comes from the backend, so a certificate whose answer got lost can't be found by it.
 * Instead, the user is offered the newest one that has no description yet.
 */
export function injectRegistration(screen: Screen): Registration {
  const http = inject(HttpClientService);
  return new CreateOnce<Upload, Certificate>(screen, {
    create: (upload) => http.odataPost('Certificates', upload),
    find: () => send(http, getList(start)).pipe(map((answer) => ({ ...answer, value: undescribed(answer.value) }))),
    nameOf: ({ Name }) => [Name],
  });
}
