import { PolicySharer } from '../minigame/PolicySharer';

/** This host never says what became of a share. */
export class qqproSharer extends PolicySharer {}
