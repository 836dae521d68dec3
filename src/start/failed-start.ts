import { languageOf } from '@core/texts/dictionaries';
import { TextsService } from '@core/texts/texts.service';

/**
 * Says in place of the loading sign that the portal can't start. This happens where the browser blocks the page's storage, as some
 * do when another site shows the portal in a frame.
 */
export function tellFailedStart(): void {
  const texts = new TextsService();
  texts.use(languageOf(navigator.language));
  const message = document.createElement('p');
  message.role = 'alert';
  message.textContent = texts.translateLabel('APP.MESSAGES.NOT_STARTED');
  document.querySelector('.starting-circles')?.replaceWith(message);
}
