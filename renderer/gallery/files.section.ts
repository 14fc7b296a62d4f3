import { Component } from '@angular/core';
import { HttpErrorResponse } from '@angular/common/http';
import { interval, map, mergeMap, Observable, of, take, throwError } from 'rxjs';
import { DropAreaComponent, UploadAnswer } from '../shared/controls';
import { ServerRequests, UploadStep } from '../shared/requests';

const steps = 20;

/** Two seconds for each file; the server refuses those that are called "refused". */
const uploadFile = (_path: string, file: File): Observable<UploadStep<UploadAnswer>> =>
  interval(100).pipe(
    take(steps),
    mergeMap((step) => {
      if (step < steps - 1) return of(step);
      const refusal = new HttpErrorResponse({ status: 400, error: { error: 'This picture is broken' } });
      return file.name.startsWith('refused') ? throwError(() => refusal) : of(step);
    }),
    map((step) => ({
      progress: (step + 1) / steps,
      ...(step === steps - 1 ? { answer: { response: { success: true, message: 'Uploaded' } } } : {}),
    })),
  );

@Component({
  selector: 'vtx-files-section',
  imports: [DropAreaComponent],
  providers: [{ provide: ServerRequests, useValue: { uploadFile } }],
  template: `
    <div class="card">
      <div class="card-header"><h5>Drop area</h5></div>
      <div class="card-body row g-3">
        <div class="col-6">
          <vtx-drop-area id="pictures" path="/pictures" accept="image/gif,image/jpeg,image/png" [limit]="2" />
        </div>
        <div class="col-6">
          <vtx-drop-area
            id="archive"
            path="/archive"
            accept=".zip"
            single
            hint="Drop an archive here or click to upload."
          />
        </div>
      </div>
    </div>
  `,
})
export class FilesSection {}
