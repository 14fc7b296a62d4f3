import {
  type ConnectedPosition,
  createFlexibleConnectedPositionStrategy,
  createOverlayRef,
  OverlayContainer,
  type OverlayRef,
} from '@angular/cdk/overlay';
import { TemplatePortal } from '@angular/cdk/portal';
import { Injector, runInInjectionContext, type TemplateRef, type ViewContainerRef } from '@angular/core';

const below: ConnectedPosition = { originX: 'start', originY: 'bottom', overlayX: 'start', overlayY: 'top' };
const above: ConnectedPosition = { originX: 'start', originY: 'top', overlayX: 'start', overlayY: 'bottom' };

/** For a select that belongs to an open modal. */
class InnerContainer extends OverlayContainer {
  constructor(private readonly around: HTMLElement) {
    super();
  }

  protected override _createContainer(): void {
    super._createContainer();
    this.around.append(this._containerElement!);
  }
}

export interface OptionsLayerPlace {
  readonly field: HTMLElement;
  /** The element that it hangs in; otherwise it lies above the page. */
  readonly inside: HTMLElement | undefined;
  /** Something else was pressed. */
  readonly leave: () => void;
}

/** The options of a select, below its field or above it, as long as they are open. */
export class OptionsLayer {
  private overlay: OverlayRef | undefined;
  private container: InnerContainer | undefined;
  private ended: AbortController | undefined;
  private observer: ResizeObserver | undefined;

  constructor(
    private readonly injector: Injector,
    private readonly views: ViewContainerRef,
  ) {}

  open(options: TemplateRef<unknown>, { field, inside, leave }: OptionsLayerPlace): void {
    const injector = inside ? this.innerInjector(inside) : this.injector;
    const overlay = createOverlayRef(injector, {
      positionStrategy: createFlexibleConnectedPositionStrategy(injector, field)
        .withPositions([below, above])
        .withFlexibleDimensions(false)
        .withPush(false),
      disableAnimations: true,
    });
    const align = (): void => {
      overlay.updateSize({ width: field.getBoundingClientRect().width });
      overlay.updatePosition();
    };
    this.overlay = overlay;
    overlay.attach(new TemplatePortal(options, this.views));
    align();
    this.follow(field, overlay.overlayElement, align);
    this.listen([field, overlay.overlayElement], leave);
  }

  close(): void {
    this.observer?.disconnect();
    this.ended?.abort();
    this.overlay?.dispose();
    this.container?.ngOnDestroy();
    this.overlay = this.container = undefined;
  }

  private innerInjector(inside: HTMLElement): Injector {
    this.container = runInInjectionContext(this.injector, () => new InnerContainer(inside));
    return Injector.create({
      parent: this.injector,
      providers: [{ provide: OverlayContainer, useValue: this.container }],
    });
  }

  /** The field grows with what is chosen, the options with what is found, and whatever lies around them can be scrolled. */
  private follow(field: HTMLElement, panel: HTMLElement, align: () => void): void {
    this.ended = new AbortController();
    const { signal } = this.ended;
    const scrolled = ({ target }: Event): void => void (panel.contains(target as Node) || align());
    document.addEventListener('scroll', scrolled, { capture: true, passive: true, signal });
    if (typeof ResizeObserver === 'undefined') return;
    this.observer = new ResizeObserver(align);
    for (const element of [field, panel]) this.observer.observe(element);
  }

  private listen(own: readonly HTMLElement[], leave: () => void): void {
    const isOwn = ({ target }: Event): boolean => own.some((element) => element.contains(target as Node));
    // Whoever marks text in the field can let go of it elsewhere
    let isBegunHere = false;
    const options = { capture: true, signal: this.ended!.signal };
    document.addEventListener('mousedown', (event) => (isBegunHere = isOwn(event)), options);
    const press = (event: Event): void => {
      if (!isBegunHere && !isOwn(event)) leave();
      isBegunHere = false;
    };
    document.addEventListener('click', press, options);
  }
}
