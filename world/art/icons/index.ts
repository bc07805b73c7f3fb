import type { Picture } from '../../format/picture';
import {
  battleTypePicture,
  type Drifting,
  driftingPicture,
  functionBanner,
  functionPicture,
  type Goal,
  goalPicture,
  hopPicture,
  itemLargePicture,
  itemPicture,
  skillPicture,
  talentFrame,
  talentPicture,
} from '../../names';
import { tone } from '../draw/colour';
import { banner } from './banners';
import * as battle from './battle';
import { digits } from './digits';
import { type Drawing, greyed, icon } from './draw';
import { files } from './files';
import * as home from './home';
import * as items from './items';
import * as money from './money';
import * as play from './play';
import { hops } from './signs';
import { waterLife } from './water';

const itemDrawings: Record<number, Drawing> = {
  1: money.coin,
  2: money.gem,
  4: items.bomb,
  5: items.ticket,
  11: money.moneyBag,
  12: items.letter,
  13: money.bolt,
  14: items.talentPoint,
  15: items.vornPack,
  16: items.relicPack,
  17: items.ancientEgg,
  301: items.lantern,
  302: items.blessing,
  401: items.furnace,
  402: items.trowel,
  403: items.chest,
  404: items.bell,
  405: items.wishCoin,
  406: items.signboard,
};

/** Each function of the game: its sign, and the colour of the card that promises it. */
const functions: Record<string, [sign: Drawing, colour: string]> = {
  cdk: [play.tag, tone.amber],
  dailyMission: [play.clipboard, tone.leaf],
  sign: [play.calendar, tone.coral],
  randomRwd: [play.floatingGift, tone.lagoon],
  knockEgg: [play.hammerOnEgg, '#F0A02E'],
  boom: [items.bomb, tone.plum],
  myMiniGame: [play.gamepad, tone.plum],
  fish: [play.fishOnHook, tone.lagoon],
  collectionGet: [play.buried, '#C98A5A'],
  collection: [play.collection, '#C98A5A'],
  randomEvent: [play.event, tone.rose],
  explore: [play.compass, tone.teal],
  inviteFriend: [play.friends, tone.teal],
  battle: [play.crossedHorns, tone.coral],
  talent: [play.talent, tone.plum],
  hopscotch: [play.die, tone.leaf],
  newYearActivity: [items.lantern, '#E8604A'],
};

const goals: Record<Goal, Drawing> = {
  popularity: money.heart,
  species: home.vorn,
  grow: home.grow,
  dig: home.pick,
  lobby: home.booth,
  habitat: home.fence,
  store: home.shop,
  revive: home.skull,
  coins: money.coin,
  diamonds: money.gem,
  stamina: money.bolt,
  event: play.event,
};

/** Signs of buttons and bars that belong to no item and no function. */
const signs: Record<string, Drawing> = {
  icon_popularity: money.heart,
  icon_level: money.rosette,
  icon_video: money.film,
  icon_share: money.share,
  icon_map: home.map,
  icon_vorn: home.vorn,
  icon_dig: home.pick,
  icon_play: home.wheel,
  icon_more: home.more,
  icon_mission: home.scroll,
  icon_gift: items.gift,
  icon_mail: home.mail,
  icon_settings: home.gear,
  icon_music: home.music,
  icon_sound: home.loudspeaker,
  icon_vibration: home.vibration,
  icon_service: home.headset,
  icon_shop: home.shop,
  icon_life: money.life,
  icon_star: money.goldStar,
  egg_gold: play.goldEgg,
  egg_silver: play.silverEgg,
  chisel: items.chisel,
  lock: items.lock,
  red_packet: items.redPacket,
  [hopPicture('start')]: hops.start,
  [hopPicture('forward')]: hops.forward,
  [hopPicture('back')]: hops.back,
  [hopPicture('dice')]: play.die,
};

const battleTypes = [1, 2, 3];

export const icons: Picture[] = [
  ...Object.entries(signs).map(([name, drawing]) => icon(name, () => drawing())),
  icon('red_packet_large', () => items.redPacket(), 128),
  ...Object.entries(itemDrawings).flatMap(([id, drawing]) => [
    icon(itemPicture(Number(id)), drawing),
    icon(itemLargePicture(Number(id)), drawing, 128),
  ]),
  ...Object.entries(functions).flatMap(([name, [sign, colour]]) => [
    icon(functionPicture(name), () => sign(), 128),
    banner(functionBanner(name), colour, () => sign()),
  ]),
  banner('banner_all', tone.leaf, () => goals.species()),
  ...Object.entries(goals).map(([goal, drawing]) => icon(goalPicture(goal as Goal), () => drawing())),
  ...battleTypes.flatMap((type) => [
    icon(battleTypePicture(type, 'icon'), () => battle.battleType(type)),
    icon(battleTypePicture(type, 'badge'), () => battle.battleBadge(type), 96),
    ...(['cant', 'can', 'has'] as const).map((state) =>
      icon(talentFrame(type, state), () => battle.talentFrame(type, state), 112),
    ),
  ]),
  ...battle.talentEffects.flatMap((drawing, i) => [
    icon(talentPicture(i + 1, 'open'), drawing),
    icon(talentPicture(i + 1, 'grey'), () => greyed(drawing())),
  ]),
  ...Object.entries(battle.skills).map(([skill, drawing]) => icon(skillPicture(skill), drawing)),
  ...Object.entries(waterLife).map(([what, drawing]) => icon(driftingPicture(what as Drifting), drawing, 96)),
  ...digits,
  ...files,
];
