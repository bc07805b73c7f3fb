import { createHash } from 'node:crypto';
import { once } from 'node:events';
import { cpSync, mkdirSync, mkdtempSync, readdirSync, readFileSync, rmSync, symlinkSync, writeFileSync } from 'node:fs';
import { request } from 'node:http';
import { connect } from 'node:net';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import { json, text } from 'node:stream/consumers';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { AppSetting } from '../../src/foundation/AppSetting';
import { BGAsk } from '../../src/link/BGAsk';
import { RemoteStorage } from '../../src/link/store/RemoteStorage';
import { StorageEntry } from '../../src/link/store/StorageEntry';
import { VersionCheck } from '../../src/link/VersionCheck';
import { WebAPI } from '../../src/link/WebAPI';
import { WS } from '../../src/link/WS';
import { vornId } from '../../world/tables/species';
import { FileStore } from '../store/FileStore';
import { serveAlone } from './alone';
import { longestBody } from './envelope';
import { ask, logIn, setUpGame, until } from './player';

type Running = Awaited<ReturnType<typeof serveAlone>>;

const project = resolve(import.meta.dirname, '../..');
let folder: string;
let server: Running | undefined;

beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {});
  folder = mkdtempSync(join(tmpdir(), 'park-'));
});

afterEach(async () => {
  await server?.close();
  server = undefined;
  rmSync(folder, { recursive: true });
  vi.restoreAllMocks();
});

describe('the game itself', () => {
  beforeEach(setUpGame);

  it('logs in, keeps its data here, and finds them again', async () => {
    server = await serveAlone({ data: folder });
    expect(await logIn(server.address)).toMatchObject({ Wallet: { Rmb: 0 }, WangZhuan: { LiQuanAll: 0 } });
    const put = await ask(WebAPI.Userdata.Put, { Data: { name: '沃恩+&%', gone: 1, __save_count: 1 } });
    expect([put.success, put.data]).toEqual([true, {}]);
    await ask(WebAPI.Userdata.Put, { Data: { gone: null, __save_count: 2 } });
    const { data } = await ask(WebAPI.Userdata.Get, { Type: ['all'] });
    expect(data).toMatchObject({ name: '沃恩+&%', __save_count: 2 });
    expect(data).not.toHaveProperty('gone');
    const arrival = Math.floor(Date.now() / 1000) - 60;
    await ask(WebAPI.Userdata.Put, { Data: { UserRegTime: arrival, __save_count: 3 } });
    const [welcome] = (await ask(WebAPI.Mail.Sync, { StartTime: 0 })).data.Mail;
    expect(welcome).toMatchObject({ ID: 1, Items: { 2: 50 }, CreateTime: arrival });
    const letters = async () => (await ask(WebAPI.Mail.Sync, { StartTime: 0 })).data.Mail;
    await ask(WebAPI.Mail.Delete, { MailID: [1] });
    expect(await letters(), 'not yet paid, as far as the server knows').toContainEqual(
      expect.objectContaining({ ID: 1 }),
    );
    await ask(WebAPI.Userdata.Put, { Data: { _pr_mail: { gainIds: [1] } } });
    await ask(WebAPI.Mail.Delete, { MailID: [1] });
    expect(await letters()).not.toContainEqual(expect.objectContaining({ ID: 1 }));
    const invite = { ShareFunc: 'inviteNew', ShareSuccess: true };
    for (let i = 0; i < 7; i += 1) await ask(WebAPI.Statistics.Share, invite);
    const friends = await ask(WebAPI.Userdata.Get, { Type: ['InviteNew', 'DailyInvite'] });
    expect([friends.data.InviteNew.length, friends.data.DailyInvite.length]).toEqual([5, 5]);
  });

  it('brings its whole park when the server has been set back to a backup', async () => {
    server = await serveAlone({ data: folder });
    const remote = new RemoteStorage();
    remote.init(StorageEntry.local, await logIn(server.address));
    const players = new FileStore(join(folder, 'players'));
    const [name] = players.names();
    const kept = () => JSON.parse(players.read([name])[0]!).role;
    const save = async (values: object) => {
      for (const [key, value] of Object.entries(values)) remote.setValue(key, value);
      remote._SaveData();
      // Answered after the upload, which the game knows by then to have arrived.
      await ask(WebAPI.Userdata.Get, { Type: ['Wallet'] });
    };
    await save({ coins: 100, egg: 1 });
    const [backup] = players.read([name]);
    await save({ coins: 0, egg: null, vorn: 1 });
    writeFileSync(join(folder, 'players', name), backup!);
    await save({ stamina: 5 });
    await until(() => kept().stamina);
    expect(kept()).toMatchObject({ coins: 0, vorn: 1, stamina: 5 });
    expect(kept()).not.toHaveProperty('egg');
  });

  it('goes through the websocket, hears what the server has to say, and logs in anew when its key is refused', async () => {
    server = await serveAlone({ data: folder });
    AppSetting.weburl = server.address;
    let steps = 0;
    VersionCheck.init(() => BGAsk.openWebSocketSimulation(() => steps++));
    await until(() => steps);
    expect([VersionCheck.isRelease, BGAsk.isWssSimu]).toEqual([true, true]);
    await logIn(server.address);
    const mails: unknown[] = [];
    WS.me.reg('NewMail', ({ Cnt }) => mails.push(Cnt));
    const told = await fetch(`${server.address}hand/push`, {
      method: 'POST',
      body: '{"Name":"NewMail","Cnt":{"ID":7,"StartTime":"2026-01-01"}}',
    });
    expect(await told.json()).toEqual({});
    await until(() => mails.length);
    expect(mails).toEqual([
      expect.objectContaining({ ID: 7, StartTime: new Date(2026, 0, 1).getTime() / 1000, Items: {} }),
    ]);

    const { loginCode, uniqueID, openID, userKey } = BGAsk.loginData;
    BGAsk.loginData.Set(loginCode, 'wrong', uniqueID, openID);
    expect((await ask(WebAPI.Userdata.Get, { Type: ['all'] })).error).toBe('sha1Error');
    expect((await ask(WebAPI.Userdata.Get, { Type: ['all'] })).success).toBe(true);
    expect([BGAsk.openID, BGAsk.userKey === userKey]).toEqual([openID, false]);
    WS.me.close();
  });
});

describe('a request', () => {
  const form = (pars: unknown, more = '') =>
    `game=Vorn&data=${Buffer.from(typeof pars === 'string' ? pars : JSON.stringify(pars)).toString('base64')}${more}`;
  /** Each on a connection of its own: a busy machine may think so long between two that the server has closed the last one. */
  const post = async (path: string, body: string) =>
    (await fetch(server!.address + path, { method: 'POST', body, headers: { connection: 'close' } })).json();
  const newCode = 'laya_0123456789abcdefghijklmnopqrstuv';

  let login: { Openid: string; UserKey: string };

  function signedForm(pars: unknown): string {
    const { Openid, UserKey } = login;
    const data = Buffer.from(JSON.stringify(pars)).toString('base64');
    const secret = createHash('sha1').update(`${UserKey}${data}${UserKey}${data}`).digest('hex');
    return `game=Vorn&data=${data}&openid=${Openid}&secret=${secret}`;
  }

  beforeEach(async () => {
    server = await serveAlone({ data: folder });
    login = await post('wx/code', form({ Code: newCode }));
  });

  it('is understood encoded and as it is', async () => {
    const body = signedForm({ Data: { a: '>>>???' } });
    expect(await post('wx/userData/put', body)).toEqual({});
    const encoded = body.replace(/data=([^&]+)/, (_, data) => `data=${encodeURIComponent(data)}`);
    expect(await post('wx/userData/put', encoded)).toEqual({});
  });

  it('that is wrong gets a code, and changes nothing', async () => {
    const body = signedForm({ Data: { a: 'as long as a login code' } });
    await post('wx/userData/put', body);
    const [name] = readdirSync(join(folder, 'players'));
    const before = readFileSync(join(folder, 'players', name), 'utf8');
    const openid = name.slice(0, -5);
    const put = form({ Data: { a: 2 } });
    const secret = /secret=\w+/.exec(body)![0];
    const seen = new URLSearchParams(body);
    const answers = await Promise.all(
      [
        ['wx/userData/put', put],
        ['wx/userData/put', `${put}&openid=${openid}&${secret}`],
        ['wx/userData/put', `${put}&openid=${openid}&secret=é`],
        ['wx/userData/put', `${put}&openid=../players/${openid}&${secret}`],
        ['wx/userData/put', `${body}&data=e30=`],
        ['wx/userData/put', body.replace('game=Vorn', 'game=Other')],
        ['wx/userData/put', `${body}&x=%`],
        ['wx/userData/put', form('{"torn')],
        ['wx/userData/put', form('[]')],
        ['wx/userData/put', `${body}&x=${'x'.repeat(longestBody)}`],
        ['wx/userData/put', signedForm({ Data: [1] })],
        ['wx/code', form({ Code: 5 })],
        ['wx/code', form({ Code: '' })],
        ['wx/code', form({ Code: 'laya_device' })],
        // Whoever has seen a request gets no login for it.
        ['wx/code', form({ Code: seen.get('data'), Former: { Openid: openid, Secret: seen.get('secret') } })],
        ['wx/code', form({ Code: 'play_nobody_1' })],
        // Whoever shares a card shows this name of the player to all.
        ['wx/code', form({ Code: `play_${openid}_0` })],
        ['wx/inside/clearRecords', signedForm({})],
        ['wx/constructor', signedForm({})],
        ['wx/confversion/get', signedForm({})],
      ].map(async ([path, text]) => (await post(path, text)).ErrCode),
    );
    expect(answers).toEqual([
      ...Array(4).fill('sha1Error'),
      ...Array(5).fill('badRequest'),
      'tooLarge',
      ...Array(5).fill('badRequest'),
      ...Array(2).fill('noSuchPlayer'),
      'testOnly',
      'noSuchPath',
      'noSuchPath',
    ]);
    expect(readdirSync(join(folder, 'players'))).toEqual([name]);
    expect(JSON.parse(readFileSync(join(folder, 'players', name), 'utf8')).role).toEqual(JSON.parse(before).role);
  });

  it('for money is paid once, however often it comes', async () => {
    await server!.close();
    mkdirSync(join(folder, 'content'));
    writeFileSync(join(folder, 'content/redPackets.json'), '{"default": 2000}');
    server = await serveAlone({ data: folder });
    const ask = (name: string, pars: object) => post(`vorn/wangzhuan/${name}`, signedForm(pars));
    for (let i = 1; i <= 10; i += 1) await ask('getLiQuan', { VornID: vornId(i, 1), Type: 2 });
    // Nobody has such a vorn.
    expect(await ask('getLiQuan', { VornID: 1, Type: 2 })).toEqual({ ErrCode: 'badRequest' });
    const left: unknown[] = [];
    for (const No of [1, 1, 2, 1]) left.push((await ask('draw', { Grade: 2, No })).LiQuanAll);
    expect(left).toEqual([10_000, 10_000, 0, 0]);
    expect([await ask('draw', { Grade: 2, No: 3 }), await ask('draw', { Grade: 2, No: 'x' })]).toEqual([
      { ErrCode: 'notEnough' },
      { ErrCode: 'badRequest' },
    ]);
  });

  it('that only reads needs no room on the disk, and nobody fills it alone', async () => {
    const load = 'x'.repeat(longestBody / 2);
    expect(await post('wx/userData/put', signedForm({ Data: { a: load } }))).toEqual({});
    expect(await post('wx/userData/put', signedForm({ Data: { b: load } }))).toEqual({ ErrCode: 'tooLarge' });
    vi.spyOn(FileStore.prototype, 'replace').mockImplementation(() => {
      throw new Error('the disk is full');
    });
    vi.spyOn(console, 'error').mockImplementation(() => {});
    expect(await post('wx/userData/put', signedForm({ Data: { a: 1 } }))).toEqual({ ErrCode: 'serverError' });
    expect(await post('wx/userData/get', signedForm({ Type: ['all'] }))).toHaveProperty('a', load);
  });

  it('that would keep everybody waiting is refused, but a park that holds as much is given out, and may shrink', async () => {
    const many = Array(60_000).fill(0);
    const deep = JSON.parse(`${'['.repeat(1000)}${']'.repeat(1000)}`);
    const put = (Data: object) => post('wx/userData/put', signedForm({ Data }));
    const tooLarge = { ErrCode: 'tooLarge' };
    expect([await put({ many: [many, many] }), await put({ deep })]).toEqual([tooLarge, tooLarge]);
    const file = join(folder, 'players', readdirSync(join(folder, 'players'))[0]);
    const role = { a: many, b: many, text: 'x'.repeat(longestBody / 4), deep };
    writeFileSync(file, JSON.stringify({ ...JSON.parse(readFileSync(file, 'utf8')), role }));
    expect(await post('wx/userData/get', signedForm({ Type: ['all'] }))).toMatchObject(role);
    expect((await post('wx/code', form({ Code: newCode }))).ClientData).toMatchObject(role);
    const said: unknown[] = [];
    for (const Data of [{ deep: null }, { c: many }, { b: 1 }, { c: many }, { a: null }, { c: many }])
      said.push(await put(Data));
    expect(said).toEqual([{}, tooLarge, {}, tooLarge, {}, {}]);
  });

  it('from a page elsewhere is allowed, but the clock is moved only from here', async () => {
    const options = await fetch(`${server!.address}wx/code`, { method: 'OPTIONS' });
    expect([options.ok, options.headers.get('access-control-allow-headers')]).toEqual([
      true,
      expect.stringContaining('pragma'),
    ]);
    const pass = async (seconds: unknown, headers: Record<string, string> = {}) => {
      const question = request(`${server!.address}hand/pass`, { method: 'POST', headers });
      question.end(JSON.stringify({ seconds }));
      return json((await once(question, 'response'))[0]);
    };
    expect(await pass(3600, { Origin: 'http://elsewhere' })).toEqual({ ErrCode: 'badRequest' });
    expect(await pass(3600, { Origin: 'http://elsewhere', Host: 'elsewhere' })).toEqual({ ErrCode: 'badRequest' });
    expect(await pass(3600, { 'X-Forwarded-For': '192.0.2.1' })).toEqual({ ErrCode: 'badRequest' });
    expect(await pass(-5)).toEqual({ ErrCode: 'badRequest' });
    await pass(3600);
    await server!.close();
    server = await serveAlone({ data: folder });
    const { SrvTime, State } = await (await fetch(`${server.address}wx/confversion/get?cv=0.2.0`)).json();
    expect([Math.round((SrvTime - Date.now()) / 60_000), State]).toEqual([60, 2]);
  });
});

it('serves files to test builds, and none from outside their folder', async () => {
  const content = join(folder, 'server');
  cpSync(join(project, 'server/content'), join(content, 'content/remote'), { recursive: true });
  writeFileSync(join(content, 'content/secret.json'), '"secret"');
  symlinkSync(join(content, 'content/secret.json'), join(content, 'content/remote/link.json'));
  server = await serveAlone({ data: folder, content, testBuild: true });
  const { port } = new URL(server.address);
  // By hand, since every HTTP client tidies an address before it asks.
  const get = async (path: string) => {
    const socket = connect(Number(port), '127.0.0.1');
    socket.end(`GET ${path} HTTP/1.0\r\n\r\n`);
    let text = '';
    for await (const chunk of socket) text += chunk;
    return JSON.parse(text.split('\r\n\r\n')[1]);
  };
  expect(await get('/wx/remote/friends.json')).toHaveProperty('InviteNew');
  for (const path of ['../secret.json', '%2e%2e/secret.json', 'link.json', '/etc/passwd', '.', 'no', '%00']) {
    expect([path, await get(`/wx/remote/${path}`)]).toEqual([path, { ErrCode: 'noSuchFile' }]);
  }
});

it('lets one play a prepared player, anew each time that one asks for it', async () => {
  const content = join(folder, 'server');
  cpSync(join(project, 'server'), content, { recursive: true, filter: (path) => !path.endsWith('.ts') });
  const write = (role: object) => writeFileSync(join(content, 'players/rich.json'), JSON.stringify({ role }));
  server = await serveAlone({ data: folder, content });
  const visit = async () => {
    const page = await (await fetch(`${server!.address}play/rich`)).text();
    return /play_rich_\d+/.exec(page)![0];
  };
  const play = async (Code: string) => {
    const data = Buffer.from(JSON.stringify({ Code })).toString('base64');
    return (await fetch(`${server!.address}wx/code`, { method: 'POST', body: `game=Vorn&data=${data}` })).json();
  };
  const stranger = await (await fetch(`${server.address}play/nobody`)).text();
  const led = request(`${server.address}play/rich`, { headers: { 'Sec-Fetch-Site': 'cross-site' } }).end();
  const byLink = await text((await once(led, 'response'))[0]);
  for (const page of [stranger, byLink]) {
    expect([page.includes('localStorage'), page.includes('/play/veteran')]).toEqual([false, true]);
  }
  write({ coins: 5, since: '@now-60', stamp: '@nowms' });
  const code = await visit();
  const { Openid, ClientData } = await play(code);
  expect([Openid, ClientData.coins]).toEqual(['rich', 5]);
  expect(Math.abs(ClientData.stamp / 1000 - 60 - ClientData.since)).toBe(0);
  write({ coins: 6 });
  expect((await play(code)).ClientData.coins).toBe(5);
  await new Promise((next) => setTimeout(next, 2));
  expect((await play(await visit())).ClientData).toMatchObject({ coins: 6 });
});
