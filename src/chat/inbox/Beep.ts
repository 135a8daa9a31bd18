/** Plays the sound for new messages when constructed. */
import { zura } from '~/foundation/app/zura';

const TYPES = ['notification'];

export class Beep {
  constructor({ type = '' }: { type?: string } = {}) {
    if (typeof Audio === 'undefined') return;
    const audio = new Audio();
    const extension = audio.canPlayType('audio/mp3') ? 'mp3' : 'wav';
    audio.src = `/sound/shared/${TYPES.includes(type) ? type : TYPES[0]}.${extension}`;
    // Browsers refuse to play before the user has interacted with the page.
    audio.play()?.catch(() => undefined);
  }
}

zura.deploy('trovane.ui.widget.Beep', () => Beep);
