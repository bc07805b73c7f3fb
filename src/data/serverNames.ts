/** What a share is for: it travels with the card, and stands in the report. */
export const ShareFunc = {
  Func_InviteNew: 'inviteNew',
  Func_ShareEvent: 'shareEvent',
  Func_RandomRwd: 'randomRwd',
} as const;

/** Messages that the server sends by itself. */
export const CmdType = {
  /** Friends who came by invitation. */
  PushInviteNew: 'InviteNew',
  /** Today's successful invitations. */
  PushDailyInvite: 'DailyInvite',
  /** Today's invitations of this player by others; their number counts. */
  PushInviteMeCount: 'DailyClick',
  NewMail: 'NewMail',
} as const;
