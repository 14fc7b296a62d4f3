import { bootstrapApplication } from '@angular/platform-browser';
import { applicationConfig } from './shell/application-config';
import { RootComponent } from './shell/root.component';

bootstrapApplication(RootComponent, applicationConfig).catch((failure: unknown) => console.error(failure));
