import { computed, DestroyRef, inject, signal } from '@angular/core';
import { concatMap, defer, EMPTY, finalize, map, Observable, Subject, tap } from 'rxjs';
import { Loaded } from '../../../shared/loaders';
import { ModalService } from '../../../shared/overlays';
import { FieldErrors, ObjectId, WriteResult } from '../../../shared/requests';
import { NotyService } from '../../../shared/toasts';
import { marker } from '../../../shared/translation/marker';
import { Translator } from '../../../shared/translation/translator.service';
import type { MovedEvent, VisibleRange } from '../calendar/changecalendars-calendar-viewer';
import type { ChangeCalendarEvent } from '../changecalendars.records';
import { newEventOn, stripZone, viewEventOf } from '../changecalendars.rules';
import { ChangecalendarsService } from '../changecalendars.service';
import { changeCalendarEditorModal } from './event-editor.component';

/**
 * The events of the edited calendar. Each change of one is saved at once, and only the events are loaded again: the
 * calendar's own fields stay as the user has them.
 */
export class CalendarEvents {
  private readonly service = inject(ChangecalendarsService);
  private readonly modals = inject(ModalService);
  private readonly noty = inject(NotyService);
  private readonly translator = inject(Translator);
  /** None until the user has gone elsewhere: the server has chosen the first events. */
  private range: VisibleRange | undefined;
  private isFirstReport = true;
  private readonly saving = signal(false);
  readonly busy = this.saving.asReadonly();
  readonly event = signal(newEventOn('', 0));
  readonly errors = signal<FieldErrors | null>(null);
  readonly loaded = new Loaded<ChangeCalendarEvent[]>({
    load: () =>
      this.service
        .loadEvents(this.calendarId(), this.range?.startStr ?? '', this.range?.endStr ?? '')
        .pipe(map(({ changeCalendar }) => changeCalendar.changecalendar_events)),
  });
  readonly shown = computed(() => this.loaded.value()?.map(viewEventOf) ?? []);

  private readonly moves = new Subject<MovedEvent>();

  constructor(private readonly calendarId: () => ObjectId) {
    // What was moved before the page was left is still sent
    inject(DestroyRef).onDestroy(() => this.moves.complete());
    this.moves.pipe(concatMap((moved) => defer(() => this.sendMove(moved)))).subscribe();
  }

  showRange(range: VisibleRange): void {
    if (this.isFirstReport) {
      this.isFirstReport = false;
      return;
    }
    this.range = range;
    this.loaded.load();
  }

  openNew(day: string): void {
    this.open(newEventOn(day, Number(this.calendarId())));
  }

  openStored({ originId }: { originId: number }): void {
    const event = this.find(originId);
    if (!event) return;
    try {
      this.open({ ...event, start: stripZone(event.start), end: stripZone(event.end ?? '') });
    } catch (failure) {
      this.noty.genericError(failure instanceof Error ? failure.message : undefined);
    }
  }

  /** Moves go out one after the other, so that the server keeps the last place. */
  move(moved: MovedEvent): void {
    this.moves.next(moved);
  }

  save(event: ChangeCalendarEvent): void {
    this.write(this.service.updateEvent(event), marker('updated successfully'));
  }

  create(event: ChangeCalendarEvent): void {
    this.write(this.service.addEvent(event), marker('Created successfully'));
  }

  delete({ id }: ChangeCalendarEvent): void {
    if (!id || this.busy()) return;
    this.saving.set(true);
    this.service
      .deleteEvent({ id: this.calendarId() }, { id })
      .pipe(finalize(() => this.saving.set(false)))
      .subscribe({
        next: () => this.done(marker('deleted successfully'), marker('Changecalendar Event')),
        error: () => this.noty.genericError(),
      });
  }

  private find(id: number): ChangeCalendarEvent | undefined {
    return this.loaded.value()?.find((event) => event.id === id);
  }

  private open(event: ChangeCalendarEvent): void {
    this.errors.set(null);
    this.event.set(event);
    this.modals.open(changeCalendarEditorModal);
  }

  private write(request: Observable<WriteResult<unknown>>, message: string): void {
    if (this.busy()) return;
    this.saving.set(true);
    request.pipe(finalize(() => this.saving.set(false))).subscribe((result) => {
      if (result.success) this.done(message, marker('Event'));
      else this.refuse(result.data);
    });
  }

  private sendMove({ originId, start, end }: MovedEvent): Observable<unknown> {
    const event = this.find(originId);
    if (!event) return EMPTY;
    return this.service.updateEvent({ ...event, start, end }).pipe(
      tap((result) => {
        if (result.success) {
          this.done(marker('updated successfully'), marker('Event'));
        } else {
          this.refuse(result.data);
          // Drawn again where the server has it
          this.loaded.set([...(this.loaded.value() ?? [])]);
        }
      }),
    );
  }

  private refuse(errors: FieldErrors): void {
    this.errors.set(errors);
    this.noty.genericError();
  }

  private done(message: string, title: string): void {
    this.modals.close(changeCalendarEditorModal);
    this.noty.genericSuccess(this.translator.translate(message), this.translator.translate(title));
    this.loaded.load();
  }
}
