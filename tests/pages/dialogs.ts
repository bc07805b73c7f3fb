// The screens that belong to no feature, opened by the buttons of one made here; for the eye and for a test with a real mouse.
import { engine } from '../../src/engine/Engine';
import { loader } from '../../src/engine/load/Loader';
import { loadFonts } from '../../src/engine/text/loadFonts';
import { frameClock } from '../../src/foundation/FrameClock';
import { Handler } from '../../src/foundation/Handler';
import { Zip } from '../../src/foundation/Zip';
import { UIPackage } from '../../src/kit/UIPackage';
import { Platform } from '../../src/platform/Platform';
import { DlgBase } from '../../src/ui/DlgBase';
import { DlgMgr } from '../../src/ui/DlgMgr';
import { LoadDlg } from '../../src/ui/dialogs/LoadDlg';
import { LogDlg } from '../../src/ui/dialogs/LogDlg';
import { MessageBox } from '../../src/ui/dialogs/MessageBox';
import { MessageDlg } from '../../src/ui/dialogs/MessageDlg';
import { MessageTip } from '../../src/ui/dialogs/MessageTip';
import { PictureWait } from '../../src/ui/PictureWait';
import { UIDocker } from '../../src/ui/UIDocker';
import { UIPrepare } from '../../src/ui/UIPrepare';
import { UIWrapperUtil } from '../../src/ui/UIWrapperUtil';
import { tone } from '../../world/art/draw/colour';
import type { PackageFile } from '../../world/format/package';
import { button, iconButton } from '../../world/screens/pieces/buttons';
import { popup } from '../../world/screens/pieces/frames';

/** What the buttons do, by their names and titles. */
const deeds: [name: string, title: string, deed: () => void][] = [
  ['load', '加载画面', showLoading],
  [
    'box',
    '消息框',
    () =>
      void MessageBox.popYesNo('花费 20 钻石立即完成吗？<br/>金币不会退还。', '加速', null, null, null, () =>
        MessageTip.popSuccessTip('已完成', 4),
      ),
  ],
  ['tip', '提示', () => MessageTip.popTip('网络开小差了，请稍后再试', MessageTip.LoaderWarn)],
  ['little', '小提示', () => MessageTip.popLittleTip('体力不足')],
  ['side', '第二个窗口', () => DlgMgr.fetchDlg(Side)],
  ['message', '普通消息', () => MessageDlg.pop('探索队已经出发了。')],
  ['console', '控制台', () => LogDlg.open(true)],
];

/** Alone in the middle, or at the right of the other button; seen from the screen's corner. */
const place = { controller: 'DlgStyle', set: { OK: { x: 235 }, YesNo: { x: 380 } } };

const menu = popup({
  name: 'TestMenu',
  title: '对话框',
  height: 760,
  children: deeds.map(([name, title], i) =>
    button(name, title, 'amber', { x: 40 + (i % 2) * 296, y: 90 + Math.floor(i / 2) * 130, width: 280, height: 96 }),
  ),
});
const side = popup({
  name: 'TestSide',
  title: '第二个',
  height: 420,
  children: [button('more', '再来一条', 'teal', { x: 188, y: 150, width: 280, height: 96 })],
});
/** For as long as the main package has none of its own. */
const messageBox = popup({
  name: 'MessageBox',
  titleName: 'title',
  height: 460,
  controllers: [{ name: 'DlgStyle', pages: ['OK', 'YesNo'] }],
  children: [
    {
      type: 'richtext',
      name: 'msg',
      text: '',
      size: 28,
      leading: 6,
      colour: tone.ink,
      align: 'center',
      valign: 'middle',
      wrap: true,
      ...{ x: 50, y: 90, width: 556, height: 170 },
    },
    button('btn', '', 'amber', { x: 348, y: 310, width: 250, height: 96 }, { pages: [place] }),
    iconButton('btn3', '', 'teal', 'icon_video', { x: 348, y: 310, width: 250, height: 96 }, { pages: [place] }),
    button(
      'btn2',
      '',
      'stone',
      { x: 58, y: 310, width: 250, height: 96 },
      { pages: [{ controller: 'DlgStyle', show: ['YesNo'] }] },
    ),
  ],
});

class Menu extends DlgBase {
  constructor() {
    super(menu.name);
  }

  override OnInit(): void {
    for (const [name, , deed] of deeds) this.GetButton(name)?.onClick(null, deed);
    this.dock(UIDocker.Dock.Bubble);
  }

  /** The page would be empty without it. */
  override OnClose(): void {
    DlgMgr.fetchDlg(Menu);
  }
}

class Side extends DlgBase {
  constructor() {
    super(side.name);
  }

  override OnInit(): void {
    this.GetButton('more')?.onClick(null, () => MessageTip.popLittleTip('又一条'));
    this.dock(UIDocker.Dock.Left);
  }
}

function showLoading(): void {
  LoadDlg.showLoading();
  LoadDlg.setVersion('v0.2.0');
  const start = frameClock.now;
  DlgMgr.getDlg(LoadDlg)?.addFrameTimer(-1, () => {
    const part = (frameClock.now - start) / 3000;
    LoadDlg.setInfo('准备公园场景', part);
    if (part >= 1) LoadDlg.closeLoading();
  });
}

/** The main package as the game has it, and the screens of this page beside the rest. */
function openMain(): void {
  const path = 'UI/GameUI/';
  loader.load(
    [{ url: `${path}GameUI.obj`, type: 'buffer' }],
    Handler.create(null, () => {
      const file: PackageFile = Zip.inflate2json(loader.getRes(`${path}GameUI.obj`));
      const names = file.components.map(({ name }) => name);
      file.components.push(...[menu, side, messageBox].filter(({ name }) => !names.includes(name)));
      const atlases = file.atlases.map((atlas) => ({ url: path + atlas, type: 'image' }) as const);
      loader.load(
        atlases,
        Handler.create(null, () => {
          UIPackage.addFile(file, (atlas) => loader.getTexture(path + file.atlases[atlas]));
          UIWrapperUtil.init();
          DlgMgr.fetchDlg(Menu);
          PictureWait.start();
          Object.assign(window, { ready: true });
        }),
      );
    }),
  );
}

// For whoever plays with a mouse.

function dialogs(): DlgBase[] {
  const open: DlgBase[] = [];
  DlgMgr.traverse((dlg) => void open.push(dlg));
  return open;
}

/** Names of the open dialogs, the lowest first; nothing while one of them is on its way. */
function settled(): string {
  const moving = dialogs().some(
    ({ dlgName, window: { alpha, x, touchable } }) => alpha < 1 || x !== 0 || !touchable || !isDrawn(dlgName),
  );
  return moving
    ? ''
    : dialogs()
        .map(({ dlgName }) => dlgName)
        .join(' ');
}

/** Whether a dialog is open and its window in the picture. */
const isDrawn = (dialog: string) =>
  dialogs().some(({ dlgName, window }) => dlgName === dialog && window.displayObject.view.renderable);

function middleOf(dialog: string, child: string): number[] {
  const button = dialogs()
    .find(({ dlgName }) => dlgName === dialog)!
    .GetUIChild(child)!;
  const { x, y } = button.localToGlobal(button.width / 2, button.height / 2);
  return [x, y];
}

Object.assign(window, { ready: false, settled, isDrawn, middleOf, frameClock });
await engine.start({ canvas: document.querySelector('canvas'), background: '#8FB8A8' });
loader.basePath = `${location.origin}/`;
Platform.init({ createRankPolicy: () => null });
DlgMgr.init();
loadFonts(Handler.create(null, () => UIPrepare.loadLoader(openMain)));
