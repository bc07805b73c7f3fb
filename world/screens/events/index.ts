import { wavingSize } from '../../art/people/waving';
import type { ComponentDef } from '../../format/screen';
import { img, itemLargePicture } from '../../names';
import { brightFigure, button, iconButton, image, on, paragraph, picture, popup, videoButton } from '../pieces/index';
import type { ScreenStates } from '../states';

const below = { x: 158, y: 460, width: 340, height: 100 };
const onPage = (...show: string[]) => ({ pages: on('canGet', ...show) });

/** Something has happened in the park, and this is what it pays. */
const eventReward = popup({
  name: 'RandomEventRewardDlg',
  titleName: 'title',
  height: 600,
  controllers: [{ name: 'canGet', pages: ['tell', 'video', 'claim', 'share'] }],
  children: [
    image('stage_sunny', { x: 26, y: 42, width: 604, height: 280 }),
    image('rays', { x: 198, y: 42, width: 260, height: 260 }, { alpha: 0.8 }),
    // Who tells of it, who brings a present, and those who are glad that all is well.
    image('visitors_ranger', { x: 42, y: 144, ...wavingSize }, onPage('tell')),
    image('visitors_guest', { x: 42, y: 144, ...wavingSize }, onPage('video')),
    image('visitors_left', { x: 32, y: 144, ...wavingSize }, onPage('claim', 'share')),
    image('visitors_right', { x: 474, y: 144, ...wavingSize }, onPage('claim', 'share')),
    image('sparkle', { x: 178, y: 96, width: 44, height: 44 }),
    image('sparkle', { x: 436, y: 186, width: 36, height: 36 }),
    picture('iconLoader', { x: 243, y: 74, width: 170, height: 170 }),
    brightFigure('X1', { x: 178, y: 242, width: 300, height: 66 }, { name: 'diamondNumText', size: 48, fit: 'shrink' }),
    paragraph(
      '',
      { x: 48, y: 344, width: 560, height: 104 },
      { name: 'desc', size: 26, align: 'center', valign: 'middle' },
    ),
    button('knowButton', '我去找找', 'leaf', below, onPage('tell')),
    videoButton('videoBtn', '收下礼物', below, onPage('video')),
    button('getBtn', '收下谢礼', 'leaf', below, onPage('claim')),
    iconButton('shareBtn', '告诉朋友', 'teal', 'icon_share', below, onPage('share')),
    brightFigure('', { x: 450, y: 56, width: 160, height: 48 }, { name: 'timeText', size: 32, ...onPage('share') }),
  ],
});

export const eventsComponents: ComponentDef[] = [eventReward];

export const eventsStates: ScreenStates = {
  RandomEventRewardDlg: {
    title: '走丢的小朋友',
    desc: '小朋友牵到了妈妈的手。妈妈送来一份谢礼！',
    iconLoader: img(itemLargePicture(2)),
    diamondNumText: 'X3',
    canGet: 'claim',
  },
};
