// What the popup for the tournaments' loadouts (PopupType::TOURNAMENT_EQUIP) is told. Its `okAction` runs
// once the server has stored them.
#pragma once

struct TournamentEquipArg {
  bool isShowLobby = false;  // the lobby leads there at its start, when the preset window is already over
};
