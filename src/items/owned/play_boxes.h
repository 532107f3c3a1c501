// The play boxes that the player holds, now and before the server last told of them.
#pragma once

#include <optional>

#include "core/game_state.h"
#include "data/records/mail_records.h"
#include "items/owned/play_box.h"

struct OwnedPlayBoxes {
  std::vector<PlayBox> _prePlayBoxList, _playBoxList;  // by slot
  std::optional<ITEM_PLAYBOX_INFO> OPEN_BOX_INFO;      // the one that is being opened

  void SetPrePlayBox() { _prePlayBoxList = _playBoxList; }  // the difference has been shown
  void LoadPlayBox(std::span<const USER_ITEM_PLAYBOX> boxes);
};
inline OwnedPlayBoxes& playBoxes() { return gameState<OwnedPlayBoxes>(); }

struct PlayBoxResultArg {  // of PopupType::PLAYBOX_RESULT
  std::vector<USER_MAIL_INFO> rewardMailInfo;
  std::optional<ITEM_PLAYBOX_INFO> openBoxInfo;
};

// 0: no box could be opened yet; 1: one can; 2: one has been.
inline constexpr const char* PLAYBOX_TUTORIAL = "PLAYBOX_TUTORIAL";
