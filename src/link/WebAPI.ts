/** One operation of the game's server. */
export interface ApiEntry {
  /** Follows the server's address as it is written here, also with a "/" of its own. */
  api: string;
  post: boolean;
}

const post = (api: string): ApiEntry => ({ api, post: true });
const get = (api: string): ApiEntry => ({ api, post: false });

/** Everything that the game's server can be asked. What both sides rely on stands in server/README.md. */
export class WebAPI {
  static readonly Login = {
    WX_Code: post('wx/code'),
    QQ_Code: post('qq/code'),
    QQPro_Code: post('nqq/code'),
    TT_Code: post('tt/code'),
    Launch: post('wx/launch'),
    Profile: post('wx/setProfile'),
    Version: {
      Client_Get: get('wx/clientversion/get'),
      Cfg_Get: get('wx/confversion/get'),
      Cfg_Info: get('wx/confversion/conf'),
      Time_Get: get('wx/confversion/time'),
    },
  };

  static readonly Vorn = { NewGood: post('wx/vorn/newGood') };

  static readonly Userdata = {
    Get: post('wx/userData/get'),
    Put: post('wx/userData/put'),
    Op: post('wx/userop'),
    Clear: post('wx/inside/clearRecords'),
  };

  static readonly Rank = { Brief: post('wx/rank/brief'), List: post('wx/rank/toplist') };

  static readonly Mail = {
    Sync: post('wx/mail/sync'),
    Extract: post('wx/mail/getItems'),
    Delete: post('/wx/mail/del'),
  };

  static readonly Wallet = {
    Voucher: { Req: post('wx/wallet/reqVoucher'), Get: post('wx/wallet/getVoucher') },
    Cash: { Rand: post('wx/wallet/randCash'), Set: post('wx/wallet/setRmb') },
    RedFish: {
      Get: post('wx/wallet/redFish'),
      Timed: post('wx/wallet/reqLimitReward'),
      GetTimed: post('wx/wallet/getLimitReward'),
    },
    RedPacket: { RandRedPacket: post('wx/wallet/randRedPacket'), GetRedPacket: post('wx/wallet/getRedPacket') },
  };

  static readonly Lottery = { Wheel: post('wx/lottery/wheel'), Rand: post('wx/lottery/rand') };

  static readonly Statistics = {
    Game: { Start: post('wx/start'), End: post('wx/settle') },
    Share: post('wx/share'),
    VideoAdv: post('wx/adv'),
    Track: post('wx/track'),
    StartUp: post('wx/startup'),
  };

  static readonly GameBox = { GameList: get('wx/gamebox/list'), JumpTo: post('wx/gamebox/jump') };

  /** Followed by "/" and the path of the file. */
  static readonly Remote = { File: get('wx/remote') };

  static readonly Shop = { GetVouchers: post('wx/shop/list'), ExchangeVoucher: post('/wx/shop/exchange') };

  static readonly errUpload = { ErrUpload: post('/wx/errupload') };

  static readonly CDKEYs = { Verify: post('wx/wallet/reqPackageGift') };

  static readonly wangZhuan = { getLiQuan: post('vorn/wangzhuan/getLiQuan'), draw: post('vorn/wangzhuan/draw') };

  /** What a server might count twice: it is never sent again by itself. Whoever has asked decides. */
  static readonly once: readonly ApiEntry[] = [
    WebAPI.Userdata.Put,
    WebAPI.Statistics.Share,
    WebAPI.Statistics.Game.Start,
    WebAPI.Statistics.Game.End,
    WebAPI.Statistics.VideoAdv,
    WebAPI.wangZhuan.draw,
  ];
}
