/** A remote operation; the proxy tells it by its path. */
export interface Operation {
  readonly API: { readonly remote: string };
}

const operation = (remote: string): Operation => ({ API: { remote } });

/** The operations that are shaped as requests to the server, by the record that asks for them. */
export const rpc = {
  park: {
    buildLvUp: operation('wx/vorn/buildLvUp'),
    getTicketLobbyMoney: operation('wx/vorn/getTicketLobbyMoney'),
    getStoreMoney: operation('wx/vorn/getStoreMoney'),
  },
  dig: {
    start: operation('wx/vorn/newGood'),
    reward: operation('wx/vorn/addGood'),
  },
} as const;
