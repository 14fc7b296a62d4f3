import { bootstrapApplication } from '@angular/platform-browser';
import { RootComponent } from './shell/root.component';

void bootstrapApplication(RootComponent);
