/** What runs the game. The values go to the server. */
export const PlatformType = {
  /** A browser. */
  Web: 0,
  WX: 1,
  QQPro: 2,
  TT: 3,
  FB: 4,
  /** The shell on Android and iOS. */
  Native: 5,
} as const;

export type PlatformType = (typeof PlatformType)[keyof typeof PlatformType];

/** Objects by which the hosts give themselves away. QQ and Toutiao may offer "wx" as well, so they come first. */
const signsOfHosts: readonly [name: string, type: PlatformType][] = [
  ['tt', PlatformType.TT],
  ['qq', PlatformType.QQPro],
  ['wx', PlatformType.WX],
  ['conch', PlatformType.Native],
  ['FBInstant', PlatformType.FB],
];

export function findPlatformType(host: object = globalThis): PlatformType {
  const sign = signsOfHosts.find(([name]) => (host as Record<string, unknown>)[name]);
  return sign ? sign[1] : PlatformType.Web;
}

export interface SafeArea {
  left: number;
  right: number;
  top: number;
  bottom: number;
  width: number;
  height: number;
}

/** What the host says about the device. Lengths are units of the host's own window, not of our stage. */
export interface DeviceInfo {
  /** "devtools" in the developer tool of WeChat. */
  brand: string;
  model: string;
  language: string;
  /** Version of the app that runs the game. */
  version: string;
  /** Operating system with its version. */
  system: string;
  /** "ios", "android" or "devtools". */
  platform: string;
  fontSizeSetting: number;
  /** Version of the host's base library. */
  SDKVersion: string;
  benchmarkLevel: number;
  pixelRatio: number;
  screenWidth: number;
  screenHeight: number;
  windowWidth: number;
  windowHeight: number;
  statusBarHeight: number;
  safeArea: SafeArea;
}

/** How the game was opened, or shown again. What came with a link is anybody's text. */
export interface LaunchInfo {
  /** Number of the place in the host from which the player came. */
  scene: number;
  query: Record<string, string>;
  /** The group whose card was tapped. */
  shareTicket?: string;
  referrerInfo?: { appId: string; extraData?: unknown };
}

/** `scene` of a launch from the list of the player's own games, or from the desktop. */
export const wxSceneID = { MyMiniApp_Menu: 1001, MyMiniApp: 1089, Desktop: 1023 } as const;
export const qqSceneId = { MyMiniApp_Menu: 1104, MyMiniApp: 1022, Desktop: 1023 } as const;

/** A yes or no box that the host itself draws. */
export interface HostModal {
  title: string;
  content: string;
  confirmText?: string;
  cancelText?: string;
  showCancel?: boolean;
  success?: (answer: { confirm: boolean }) => void;
}
