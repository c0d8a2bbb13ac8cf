import { Subject, firstValueFrom } from 'rxjs';
import { failUnansweredAfter } from '../../core/http/time-limits';

/**
 * Turns the events by which a script answers into promises. The scripts can't remove a handler, so each is registered
 * once and reports here; an answer that nobody waits for is dropped.
 */
export class ScriptAnswers<T> {
  private waiting = new Subject<T>();

  /** Settles with the answer to `request`. Without one in time, it fails like a lost connection. */
  async ask(request: () => void, timeLimit?: number): Promise<T> {
    const waiting = this.waiting;
    const answer = firstValueFrom(timeLimit ? waiting.pipe(failUnansweredAfter(timeLimit)) : waiting);
    try {
      request();
    } catch (failure) {
      this.reject(failure);
    }
    return answer;
  }

  resolve(answer: T): void {
    this.waiting.next(answer);
  }

  reject(failure: unknown): void {
    const waiting = this.waiting;
    this.waiting = new Subject();
    waiting.error(failure);
  }
}
