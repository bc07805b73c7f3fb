/*
 * Runs BGAsk against a FakeServer and checks what goes out, in which order and under which
 * signature. The replies table sets the answer for a path, asked and paths record what arrived,
 * and a held list keeps answers back until release. Otherwise answers arrive within the call, so
 * results are checked right after asking, while repeated tries need pass to let time go by. BGAsk
 * keeps its login and requesters in static fields that outlive a test, which is why the login is
 * cleared before each one.
 */
import { createHash } from 'node:crypto';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { noticeSlot } from '../foundation/notices';
import { Platform } from '../platform/Platform';
import type { WebReqItem } from '../platform/WebReqItem';
import { BGAsk } from './BGAsk';
import { BGLoginData } from './BGLoginData';
import { FakeServer, listenToConsole, pass } from './fixture';
import { loadingSlot } from './services';
import { WebAPI } from './WebAPI';

const login = { UserKey: 'the-secret-key', UniqueID: 'unique', Openid: 'open', ClientData: { a: 1 } };
const base64 = (value: unknown) => Buffer.from(JSON.stringify(value)).toString('base64');

let server: FakeServer;
let written: () => string;

beforeEach(() => {
  written = listenToConsole();
  server = new FakeServer();
  server.replies['wx/code'] = login;
  BGAsk.loginData.Clear();
});

afterEach(() => {
  server.close();
  noticeSlot.fill(null);
  loadingSlot.fill(null);
  vi.restoreAllMocks();
});

/** Logs in and forgets the requests of that. */
function logIn(): void {
  // This relies on the server answering at once: the list is emptied right after the call, when
  // the login and its launch report have already gone out.
  BGAsk.login(null, () => {});
  server.asked.length = 0;
}

describe('a request', () => {
  // The hash runs over the encoded data, not over the JSON behind it, and takes key and data twice
  // in turn. The accented letter makes sure that both sides encode the same bytes.
  it('is signed with the key of the login over exactly what is sent', () => {
    logIn();
    BGAsk.req(WebAPI.Mail.Delete, { MailID: ['é+'] });
    const data = base64({ MailID: ['é+'] });
    const secret = createHash('sha1').update(`the-secret-key${data}the-secret-key${data}`).digest('hex');
    expect(server.asked).toEqual([{ path: '/wx/mail/del', pars: { MailID: ['é+'] }, openid: 'open', secret }]);
  });

  it.each([
    [{ cv: '0.2.0' }, 'wx/confversion/get?cv=0.2.0'],
    [{ a: 'x&y=1#', b: { c: 1 } }, 'wx/confversion/get?a=x%26y%3D1%23&b={"c":1}'],
    [undefined, 'wx/confversion/get'],
  ])('with GET carries %j in its address', (pars, path) => {
    // The wild variant needs no login. Plain values are escaped so that they cannot split the
    // query, an object is written as JSON, and without parameters there is no question mark.
    BGAsk.rpc_wild(WebAPI.Login.Version.Cfg_Get, pars);
    expect(server.paths).toEqual([path]);
  });

  it('waits for the login, and goes out after what the login itself asks', () => {
    const answers: unknown[] = [];
    BGAsk.rpc(WebAPI.Mail.Sync, { StartTime: 0 }).then((item) => answers.push(item.success));
    BGAsk.rpc_wild(WebAPI.Userdata.Get);
    expect(server.asked.map(({ path, openid }) => [path, openid])).toEqual([['wx/userData/get', null]]);
    // The login is already valid when its callback runs, so the request made there is sent
    // directly. The launch report follows, and only then the queue of waiting requests is sent,
    // which puts the mail request last although it was asked first.
    BGAsk.login(null, () => BGAsk.req(WebAPI.Userdata.Get));
    expect(server.paths.slice(1)).toEqual(['wx/code', 'wx/userData/get', 'wx/launch', 'wx/mail/sync']);
    expect(answers).toEqual([true]);
  });

  it('on the second requester passes the first one, always unsigned', () => {
    logIn();
    // With answers held back, the first request keeps its requester busy and the second one queues
    // behind it. The third takes the other requester and gets through, without an openid even
    // though the player is logged in.
    server.held = [];
    BGAsk.req(WebAPI.Userdata.Get);
    BGAsk.req(WebAPI.Userdata.Get);
    BGAsk.subReq(WebAPI.Statistics.StartUp, { State: 'x' });
    expect(server.asked.map(({ path, openid }) => [path, openid])).toEqual([
      ['wx/userData/get', 'open'],
      ['wx/startup', null],
    ]);
    // The requesters are static, so a request left unanswered here would still block the queue in
    // later tests.
    server.release();
  });
});

describe('login', () => {
  it('hands over who the player is, and reuses a stored login without asking the server', () => {
    const heard: unknown[][] = [];
    const hear = (...values: unknown[]) => void heard.push(values);
    BGAsk.login(null, hear);
    // Clear empties the record in memory but leaves the stored copy, which the second login picks
    // up. No reply comes in that case, so the player's data is null the second time.
    BGAsk.loginData.Clear();
    BGAsk.login(null, hear);
    expect(heard).toEqual([
      ['open', 'the-secret-key', { a: 1 }],
      ['open', 'the-secret-key', null],
    ]);
    expect(server.paths.filter((path) => path === 'wx/code')).toHaveLength(1);
  });

  it.each<[string, object | null]>([
    ['a dead line', null],
    ['a refusal', { ErrCode: 'busy' }],
    ['half a login', { ...login, UserKey: '' }],
  ])('after %s tries four times, then asks the player, and goes on whatever the answer', (_, reply) => {
    // The third reply arrives intact but lacks the key, and an incomplete login counts as a
    // failure just like no answer.
    server.replies['wx/code'] = reply;
    const boxes: unknown[][] = [];
    noticeSlot.fill({ askYesNo: (...box) => void boxes.push(box) });
    const done = vi.fn();
    BGAsk.login(null, done);
    pass(20);
    expect(server.paths).toEqual(Array(4).fill('wx/code'));
    expect(boxes).toEqual([['网络故障，登录失败', '游戏登录', '重试', expect.any(Function), '取消']]);
    // The server has to be mended before the box is answered, because the answer starts a new try
    // at once. Even "no" leads to that try, so the callback still runs, and only once.
    server.replies['wx/code'] = login;
    (boxes[0][3] as (yes: boolean) => void)(false);
    expect(done).toHaveBeenCalledOnce();
  });

  it('is renewed once when the server refuses a signature, however many requests were on their way', () => {
    logIn();
    const tips: string[] = [];
    noticeSlot.fill({ errorTip: (text) => void tips.push(text) });
    server.replies['wx/code'] = { ...login, UserKey: 'new' };
    // Requests without parameters all carry the same encoded data, so under the old key they share
    // this one signature, and the server can tell old from new by comparing it.
    const old = createHash('sha1').update('the-secret-keye30=the-secret-keye30=').digest('hex');
    const refuseOld = () => (server.asked.at(-1)!.secret === old ? { ErrCode: 'sha1Error' } : {});
    server.replies['wx/userData/get'] = refuseOld;
    // All three requests are signed with the old key before any answer comes. The first refusal
    // starts a new login. When the other two are refused, their signatures no longer match the
    // current key, so they start none.
    server.held = [];
    const errors: unknown[] = [];
    for (let i = 0; i < 3; i += 1)
      BGAsk.req(WebAPI.Userdata.Get, null, null, (item: WebReqItem) => errors.push(item.error));
    server.release();
    BGAsk.req(WebAPI.Userdata.Get, null, null, (item: WebReqItem) => errors.push(item.error));
    // Refused requests are not sent again: their callers receive the error. Only the request made
    // after the renewal carries the new key and succeeds.
    expect(errors).toEqual(['sha1Error', 'sha1Error', 'sha1Error', null]);
    expect(server.paths.filter((path) => path === 'wx/code' || path === 'wx/launch')).toEqual(['wx/code', 'wx/launch']);
    expect(server.asked.find(({ path }) => path === 'wx/code')!.openid).toBeNull();
    expect(tips).toEqual(['游戏账户校验中...']);
  });

  it('is tried once, however often the button to try again is pressed', () => {
    const screen: { press?: () => void } = {};
    loadingSlot.fill({
      offerRetry: (_, press) => Boolean(Object.assign(screen, { press })),
      popError: () => void delete screen.press,
    });
    server.replies['wx/code'] = null;
    BGAsk.login(null, () => {});
    pass(4);
    server.asked.length = 0;
    // The answer is held back so that the further presses fall into a try that is still under way.
    server.held = [];
    server.replies['wx/code'] = login;
    for (let presses = 0; presses < 3; presses += 1) screen.press?.();
    server.release();
    // Time goes on after the success, so that a try still scheduled from the failed login would
    // show up as a second "wx/code".
    pass(10);
    expect(server.paths).toEqual(['wx/code', 'wx/launch']);
  });

  it('tells who has played here, also after one that was cut off', () => {
    logIn();
    // The host's session has run out, and the game is left before the server answers.
    vi.spyOn(Platform.inst, 'checkSession').mockImplementation((caller, done) => done.call(caller, false));
    server.replies['wx/code'] = null;
    BGAsk.login(null, () => {});
    // The first login got no usable answer, so no new player has replaced the old one. Former must
    // therefore still name the same player in the second request.
    BGAsk.login(null, () => {});
    const [cutOff, next] = server.asked.map(({ pars }) => pars!.Former);
    expect(cutOff).toMatchObject({ Openid: 'open' });
    expect(next).toEqual(cutOff);
  });

  it('writes neither key nor code nor signature to the console', () => {
    logIn();
    // rpc is used because it writes a line to the console for each answer, which is where a secret
    // could slip out.
    BGAsk.rpc(WebAPI.Userdata.Get);
    const { loginCode } = BGAsk;
    for (const secret of ['the-secret-key', loginCode, server.asked.at(-1)!.secret!]) {
      expect(written()).not.toContain(secret);
    }
  });
});

describe('a login record', () => {
  const fields = ['code', 'key', 'unique', 'open'] as const;

  // A record needs all four fields, and an altered field makes a written record invalid when it is
  // read back. Storage is shared between records: once a cleared record is stored, another one can
  // no longer load its login from there, although it was valid in memory.
  it('is valid while it is whole and unchanged', () => {
    const record = new BGLoginData();
    expect(record.Set('code', 'key', '', 'open')).toBe(false);
    expect(record.Set(...fields)).toBe(true);
    expect(new BGLoginData(record.Write()).valid).toBe(true);
    expect(new BGLoginData({ ...record.Write(), openID: 'other' }).valid).toBe(false);
    record.SyncToStorage();
    const stored = new BGLoginData();
    expect([stored.SyncFromStorage(), BGLoginData.Compare(stored, record)]).toEqual([true, true]);
    stored.Clear();
    stored.SyncToStorage();
    expect(record.SyncFromStorage()).toBe(false);
  });

  it('shows neither code nor key', () => {
    const record = new BGLoginData();
    record.Set(...fields);
    // The values are the very words "code" and "key", so the pattern also rules out fields of
    // these names in the stamp.
    expect(`${record} ${JSON.stringify(record.stamp)}`).not.toMatch(/code|key/);
  });
});
