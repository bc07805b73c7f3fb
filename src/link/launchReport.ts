import { toInt } from '../foundation/values';
import type { LaunchInfo } from '../platform/host';
import { Platform } from '../platform/Platform';

/** The start of the game, or its return with a link. */
export type LaunchType = 'appLaunch' | 'appShow';

interface Source {
  appId: string | null;
  extraData: unknown;
}

/**
 * How the player came to the game. The link's fields are anybody's text: they go to the server as texts, under names of our
 * own.
 */
export function launchReport(type: LaunchType, info: LaunchInfo, channel: string): Record<string, unknown> {
  const { query } = info;
  const { appId, extraData } = findSource(info);
  const device = Platform.inst.getDeviceInfo();
  return {
    Event: type,
    Scene: info.scene,
    SrcAppID: appId,
    ExtraData: type === 'appLaunch' ? withChannel(extraData, channel) : extraData,
    ShareOpenID: query.openid,
    ShareTicket: info.shareTicket,
    ShareFunc: query.card_func,
    ShareCardID: toInt(query.card_id),
    VoucherUnique: query.card_voucher_unique,
    VoucherID: query.card_voucher_id,
    SDK: Platform.inst.name,
    SDKVersion: device.SDKVersion,
    Model: device.model,
    NetworkType: '',
    OS: '',
    OSVersion: '',
    Channel: channel,
    // No device is followed: its numbers stay with it.
    IDFA: '',
    IMEI: '',
    MAC: '',
  };
}

function findSource({ referrerInfo, query }: LaunchInfo): Source {
  if (referrerInfo?.appId) return { appId: referrerInfo.appId, extraData: referrerInfo.extraData ?? null };
  return (query.scene && readScene(String(query.scene))) || { appId: null, extraData: null };
}

/** "ID:app_Data:text", as codes to scan carry it. */
function readScene(scene: string): Source | null {
  const pairs = scene.replaceAll('%3A', ':').split('_');
  if (!pairs.every((pair) => pair.includes(':'))) {
    console.log('launch scene ignored:', scene);
    return null;
  }
  const values = new Map(pairs.map((pair) => [pair.slice(0, pair.indexOf(':')), pair.slice(pair.indexOf(':') + 1)]));
  return { appId: values.get('ID') ?? null, extraData: values.get('Data') ?? null };
}

/** A text has no place for the channel and stays as it is. */
function withChannel(extraData: unknown, channel: string): unknown {
  if (extraData !== null && typeof extraData !== 'object') return extraData;
  return { ...extraData, kmsource: channel };
}
