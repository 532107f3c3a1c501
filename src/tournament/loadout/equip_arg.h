// What the popup for the tournaments' loadouts (PopupType::TOURNAMENT_EQUIP) is told. Its `okAction` runs
// once the server has stored them.
#pragma once

#include "tournament/shared/item_ban.h"

struct TournamentEquipArg {
  TournamentItemBan::EContent content = TournamentItemBan::Tournament;
  // A reminder has led there (reminder.h). Then it stays open also when the loadouts are closed already, until the
  // matches begin.
  bool isShowLobby = false;
};
