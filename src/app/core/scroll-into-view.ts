import type { IonContent } from '@ionic/angular/ion-content';

/** Brings an element to the top of its container, once the page has settled. */
export function scrollElementIntoView(
  content: Pick<IonContent, 'scrollToPoint'> | null | undefined,
  elementId: string,
  containerId: string,
  noOffset = false,
): void {
  setTimeout(() => {
    const [element, container] = [elementId, containerId].map((id) => document.getElementById(id));
    if (!element || !container) return;
    const distance = element.getBoundingClientRect().top - container.getBoundingClientRect().top;
    const still = window.matchMedia?.('(prefers-reduced-motion: reduce)').matches;
    void content?.scrollToPoint(0, distance - (noOffset ? 0 : 5), still ? 0 : 1000);
  }, 300);
}
