import type { Routes } from '@angular/router';
import { environment } from '../../core/settings/environment';
import { CustomDefaultNotFoundComponent } from './custom-default-not-found.component';

export const CustomNotFoundModule: Routes = [
  {
    path: '',
    component: CustomDefaultNotFoundComponent,
    data: {
      title: `Page Not Found | ${environment.vendorName}`,
      metatags: { description: '', keywords: '', robots: 'noindex, nofollow' },
    },
  },
];
