import { Routes } from '@angular/router';
import { ADDRESS, routePath } from '@core/addresses';

export const routes: Routes = [
  {
    path: routePath(ADDRESS.certifications),
    loadComponent: () =>
      import('./report-certifications/report-certifications.component').then((m) => m.ReportCertificationsComponent),
  },
];
