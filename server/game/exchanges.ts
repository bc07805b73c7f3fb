import { ShareFunc } from '../../src/data/serverNames';
import { AppSetting } from '../../src/foundation/AppSetting';
import { topLevel } from '../../world/names';
import { shop } from '../../world/tables/shop';
import { species, vornId } from '../../world/tables/species';
import { andThen, type Later } from '../store/later';
import type { Clock } from './Clock';
import type { Content } from './Content';
import { isRecord, type Pars, readRecord } from './envelope';
import { type HostLogins, isOfHost } from './HostLogins';
import type { Player, Players, Proof, Visitor } from './Players';
import { Refusal } from './Refusal';
import { changeRole, runOf, startRun } from './roleData';

/** What the exchanges work with. */
export interface Realm {
  clock: Clock;
  content: Content;
  players: Players;
  hosts: HostLogins;
  /** Answers as a test build, with the developers' operations open. */
  testBuild: boolean;
  /** Lets nobody play a prepared player. */
  isPublic: boolean;
  /** Takes a short code, such as the number of a device, for a login. */
  shellLogins: boolean;
  /** Name of the list of file versions; "" when files have none. */
  resourceVersion(): string;
  /** A line from a running game, for whoever develops it. */
  log(line: string): void;
  /** Sends a message to all games of a player. */
  tell(openid: string, name: string, content: unknown): void;
}

/** An exchange changes the player that it gets; what has changed is kept. */
type Reply = object | Buffer;
interface Exchange {
  method: 'GET' | 'POST';
  inTestOnly?: boolean;
}
/** Needs no signature. */
interface OpenExchange extends Exchange {
  who: 'anyone';
  answer(realm: Realm, pars: Pars): Later<Reply>;
}
interface SignedExchange extends Exchange {
  who: 'player';
  /** Answers also when there is no room to keep what it has changed. */
  mayForget?: boolean;
  answer(realm: Realm, pars: Pars, visitor: Visitor): Reply;
}

const rankPage = 20;
const friendsADay = 5;
const { moneyGears, exchangeRate } = shop.RedPacketCfg;

const nothing = () => ({});
const open = (method: 'GET' | 'POST', answer: OpenExchange['answer']): OpenExchange => ({
  method,
  who: 'anyone',
  answer,
});
const signed = (answer: SignedExchange['answer']): SignedExchange => ({ method: 'POST', who: 'player', answer });
const forTests = (answer: SignedExchange['answer']): SignedExchange => ({ ...signed(answer), inTestOnly: true });

/** Everything that the game asks, by path. What both sides rely on stands in server/README.md. */
export const exchanges: Record<string, OpenExchange | SignedExchange> = {
  'wx/confversion/get': open('GET', ({ clock, testBuild, resourceVersion }) => ({
    Url: '',
    SrvTime: clock.now,
    State: testBuild ? 0 : 2,
    WsOk: true,
    Resource: resourceVersion(),
    ReportSwitch: { Track: false, Settle: false, Adv: false, Share: true, Err: true, BlackIP: false },
    DataPutInterval: 15,
  })),
  'wx/confversion/time': open('GET', ({ clock }) => ({ SrvTime: clock.now })),
  'wx/clientversion/get': open('GET', () => ({ Version: AppSetting.version })),

  'wx/code': open('POST', (realm, pars) => logIn(realm, 'wx', pars)),
  'nqq/code': open('POST', (realm, pars) => logIn(realm, 'nqq', pars)),
  'tt/code': open('POST', (realm, pars) => logIn(realm, 'tt', pars)),

  'wx/userData/get': { ...signed(getUserData), mayForget: true },
  'wx/userData/put': signed((_realm, { Data, Base }, { player }) => {
    if (!isRecord(Data)) throw new Refusal('badRequest');
    changeRole(player, Data, Base);
    return {};
  }),

  'wx/startup': open('POST', nothing),
  'wx/launch': signed((_realm, _pars, { player }) => ({
    CityGrade: 2,
    MID: player.uniqueId,
    GM: player.developer ? 1 : 0,
  })),
  'wx/setProfile': signed(nothing),
  'wx/track': signed(nothing),
  'wx/adv': signed(nothing),
  'wx/gamebox/jump': signed(nothing),
  'wx/settle': signed(nothing),
  'wx/start': signed(({ clock }) => ({ RoundID: clock.now })),
  'wx/log/print': signed(({ log }, { Info }, { player }) => {
    // As JSON, so that a game can't write lines that look like ours.
    log(`${player.openid}: ${JSON.stringify(String(Info).slice(0, 2000))}`);
    return {};
  }),
  'wx/share': signed(share),

  'wx/mail/sync': signed(({ content, clock }, _pars, { player }) => {
    const mails = content.mails.filter(({ ID }) => !player.deletedMails.includes(ID));
    // Nobody has got a letter before coming here.
    const now = Math.floor(clock.now / 1000);
    const arrival = Math.min(Number(player.role.UserRegTime) || now, now);
    return { Mail: mails.map((mail) => ({ ...mail, CreateTime: Math.max(mail.CreateTime, arrival) })) };
  }),
  'wx/mail/del': signed(({ content }, { MailID }, { player }) => {
    if (!Array.isArray(MailID)) throw new Refusal('badRequest');
    const paid = content.mails.map(({ ID }) => ID).filter((id) => MailID.includes(id) && hasPaid(player, id));
    player.deletedMails = [...new Set([...player.deletedMails, ...paid])];
    return {};
  }),
  'wx/wallet/reqPackageGift': signed(({ content }, { id }) => ({
    Gift: content.gift(String(id)),
    Code: content.codeFor(String(id)),
  })),

  'vorn/wangzhuan/getLiQuan': signed(openRedPacket),
  'vorn/wangzhuan/draw': signed(drawCash),

  'wx/rank/brief': signed(({ content }) => {
    const { Province, Global } = content.ranks;
    const brief = ({ TopList, ...list }: { TopList: object[] }) => ({
      ...list,
      Rank: TopList.length + 1,
      Beat: 0,
      ...rankRows(TopList, 1),
    });
    return { Province: brief(Province), Global: brief(Global) };
  }),
  'wx/rank/toplist': signed(({ content }, { Code, NextRank }) => {
    const list = Object.values(content.ranks).find((ranks) => ranks.Code === Code);
    if (!list) throw new Refusal('badRequest');
    return { Code, ...rankRows(list.TopList, Math.max(1, Number(NextRank) || 1)) };
  }),

  'wx/wallet/randCash': forTests((_realm, _pars, { player }) => {
    const Rmb = 1 + Math.floor(Math.random() * 100);
    player.wallet.Rmb += Rmb;
    return { Rmb };
  }),
  'wx/wallet/setRmb': forTests((_realm, { Rmb }, { player }) => {
    if (typeof Rmb !== 'number') throw new Refusal('badRequest');
    player.wallet.Rmb = Rmb;
    return {};
  }),
  'wx/inside/clearRecords': forTests(({ players }, _pars, { player }) => {
    players.clear(player);
    return {};
  }),
};

/** Files by their path behind "wx/remote/". */
export function remoteFile(path: string): OpenExchange {
  return { ...open('GET', ({ content }) => content.remoteFile(path)), inTestOnly: true };
}

/** A code is all by which a player is known, so it must be one that nobody guesses. Prepared players are everybody's. */
function logIn(realm: Realm, shop: string, { Code, Run, Former }: Pars): Later<Reply> {
  const { players, hosts, isPublic, shellLogins, tell } = realm;
  if (typeof Code !== 'string' || !Code || isRequest(Code)) throw new Refusal('badRequest');
  const isRunning = Run !== undefined;
  const enter = () => {
    const former = isOfHost(Code) && proofOf(Code, Former);
    if (former && hosts.knows(shop)) {
      return hosts.askFor(shop, Code).then((number) => players.logInByNumber(shop, number, Run, former));
    }
    const isAllowed = Code.startsWith('play_') ? !isPublic : shellLogins || Code.length >= 32;
    if (!isAllowed) throw new Refusal('badRequest');
    return former ? players.logInByCode(shop, Code, isRunning, former) : players.logIn(shop, Code, isRunning);
  };
  return andThen(enter(), ({ player, userKey }) => {
    tell(player.openid, 'Started', runOf(player));
    return { UserKey: userKey, UniqueID: player.uniqueId, Openid: player.openid, ClientData: allOf(player) };
  });
}

/** Requests are signed as codes are: one that somebody has seen must open no park. */
function isRequest(code: string): boolean {
  try {
    readRecord(Buffer.from(code, 'base64'));
    return true;
  } catch (error) {
    // Nobody looks into one that is too large to be read.
    return error instanceof Refusal && error.code === 'tooLarge';
  }
}

/** `Former` is the game's last login, by which it has signed the new code. */
function proofOf(code: string, former: unknown): Proof {
  const { Openid, Secret } = isRecord(former) ? former : {};
  return { openid: `${Openid}`, data: code, secret: `${Secret}` };
}

/** Nobody else plays here, so friends who are invited just come: a few a day. */
function share({ clock }: Realm, { ShareFunc: what, ShareSuccess }: Pars, { player }: Visitor): Reply {
  const today = invitedToday(clock, player);
  if (what === ShareFunc.Func_InviteNew && ShareSuccess === true && today < friendsADay) {
    const friends = (player.invited?.friends ?? 0) + 1;
    player.invited = { friends, day: dayOf(clock), today: today + 1 };
  }
  return { OpenGID: 'local-group' };
}

/** The save that says so may have got lost on its way: then whoever plays on elsewhere still needs the letter. */
function hasPaid({ role }: Player, mail: unknown): boolean {
  const { gainIds } = isRecord(role._pr_mail) ? role._pr_mail : {};
  return Array.isArray(gainIds) && gainIds.includes(mail);
}

const dayOf = (clock: Clock) => new Date(clock.now).toDateString();
const invitedToday = (clock: Clock, { invited }: Player) => (invited?.day === dayOf(clock) ? invited.today : 0);

/** Those of the file, and those who came by themselves. */
function friendsOf({ clock, content }: Realm, player: Player): Record<string, unknown[]> {
  const { InviteNew = [], DailyInvite = [], ...lists } = content.friends;
  const come = (count: number) => Array.from({ length: count }, (_, i) => ({ OpenID: `friend${i + 1}` }));
  return {
    ...lists,
    InviteNew: [...InviteNew, ...come(player.invited?.friends ?? 0)],
    DailyInvite: [...DailyInvite, ...come(invitedToday(clock, player))],
  };
}

/** All of it is asked by a game that starts, or by one that names its number and only looks. */
function getUserData(realm: Realm, { Type, Run }: Pars, { player }: Visitor): Reply {
  if (!Array.isArray(Type)) throw new Refusal('badRequest');
  if (Type.includes('all')) {
    if (Run === undefined) {
      // The host couldn't be asked when this park was begun: the new login tells whose it is, and finds the main one.
      if (player.shop && !player.account && realm.hosts.answers(player.shop)) throw new Refusal('sha1Error');
      startRun(player);
      realm.tell(player.openid, 'Started', runOf(player));
    }
    return allOf(player);
  }
  const known: Pars = { ...friendsOf(realm, player), ...ownedByServer(player) };
  return Object.fromEntries(Object.entries(known).filter(([name]) => Type.includes(name)));
}

function allOf(player: Player): Pars {
  return { ...player.role, Run: runOf(player), ...ownedByServer(player) };
}

function ownedByServer({ wallet, redPackets }: Player): Pars {
  return { Wallet: wallet, WangZhuan: { LiQuanAll: redPackets.balance } };
}

/** Each species has one vorn a level. */
const vorns = new Set<unknown>(
  species.flatMap(({ id }) => Array.from({ length: topLevel(id) }, (_, i) => vornId(id, i + 1))),
);

/** Type 0 tells what a vorn's packet holds, type 2 takes it. Who takes it twice, because a reply was lost, gets it once. */
function openRedPacket({ content }: Realm, { VornID, Type }: Pars, { player }: Visitor): Reply {
  if (!vorns.has(VornID)) throw new Refusal('badRequest');
  const vorn = Number(VornID);
  const { redPackets } = content;
  const tickets = player.redPackets.claimed[vorn] ?? redPackets[vorn] ?? redPackets.default;
  if (Type === 2 && !(vorn in player.redPackets.claimed)) {
    player.redPackets.claimed[vorn] = tickets;
    player.redPackets.balance += tickets;
  }
  return { LiQuanAll: player.redPackets.balance, LiQuan: tickets };
}

/** `No` counts the withdrawals of a gear. One that was paid isn't paid again: its reply must have been lost. */
function drawCash(_realm: Realm, { Grade, No }: Pars, { player }: Visitor): Reply {
  const gear = moneyGears.find(({ id, open }) => open && id === Grade);
  const { redPackets } = player;
  const times = redPackets.drawn[String(Grade)] ?? 0;
  const number = No ?? times + 1;
  if (!Number.isSafeInteger(number)) throw new Refusal('badRequest');
  if (gear && Number(number) <= times) return { LiQuanAll: redPackets.balance };
  const price = Math.round((gear?.rmb ?? 0) * exchangeRate);
  if (!gear || (gear.count >= 0 && times >= gear.count) || redPackets.balance < price) throw new Refusal('notEnough');
  redPackets.drawn[String(Grade)] = Number(number);
  redPackets.balance -= price;
  return { LiQuanAll: redPackets.balance };
}

function rankRows(rows: object[], first: number): { TopList: object[]; GetEnd: boolean } {
  const end = first - 1 + rankPage;
  return { TopList: rows.slice(first - 1, end), GetEnd: end >= rows.length };
}
