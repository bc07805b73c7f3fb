import { ttt } from '../foundation/text';
import { MessageTip } from '../ui/dialogs/MessageTip';

/** A command line, taken apart. */
export class GMD {
  cmd = '';
  /** The words after the command. */
  args: string[] = [];

  /** The first of them. */
  get arg(): string | undefined {
    return this.args[0];
  }

  /** Answers whether there is a command in the line. */
  parse(line: string | null | undefined): boolean {
    const words = (line ?? '').trim().split(' ').filter(Boolean);
    if (!words.length) return false;
    [this.cmd, ...this.args] = words;
    return true;
  }
}

/** Answers false for a command that it doesn't know. */
type Handler = (command: GMD) => boolean;

/** Takes the lines that developers type, and hands them to whoever runs the commands. */
export class GMCmd {
  private static _handler: Handler | null = null;
  private static readonly _command = new GMD();

  static setImpl(handler: Handler): void {
    GMCmd._handler = handler;
  }

  static exec_cmd(line: string | null | undefined): void {
    const command = GMCmd._command;
    if (!command.parse(line)) MessageTip.popErrorTip(ttt('gm指令解析失败'));
    else if (!GMCmd._handler?.(command)) console.warn(ttt('未知gm指令：{0}', command.cmd));
  }
}
