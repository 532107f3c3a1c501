// The play boxes that the player holds, now and before the server last told of them.
#pragma once

#include <map>
#include <optional>

#include "core/game_state.h"
#include "core/saved.h"
#include "data/records/mail_records.h"
#include "items/owned/play_box.h"
#include "net/game/wire.h"

struct OwnedPlayBoxes {
  std::vector<PlayBox> _prePlayBoxList, _playBoxList;       // by slot
  std::optional<ITEM_PLAYBOX_INFO> OPEN_BOX_INFO;           // the box that is being opened
  int64_t openingSeq = 0;                                   // the serial number of that box
  std::map<int32_t, USER_ITEM_PLAYBOX_KEY> _playBoxKeyDic;  // by type

  // Makes the present boxes the previous ones. For when the player has seen what changed, and before the
  // server's next list is taken.
  void SetPrePlayBox() { _prePlayBoxList = _playBoxList; }
  void LoadPlayBox(std::span<const USER_ITEM_PLAYBOX> boxes);
  void followKinds();  // their table may come after the boxes
  void LoadPlayBoxKey(std::span<const USER_ITEM_PLAYBOX_KEY> keys);

  USER_ITEM_PLAYBOX_KEY keys(int32_t keyType) const;  // an empty record for none
  int32_t GetNeedKeyCount(const PlayBox& box) const {
    return box.playBoxInfo.key_count - keys(box.playBoxInfo.key_type).key_count;
  }
  bool IsEnoughKey(const PlayBox& box) const { return GetNeedKeyCount(box) <= 0; }
  static bool isFull(const PlayBox& box) { return box.userItemPlayBox.gauge >= box.playBoxInfo.open_gauge; }
  bool HasOpenPlayBox() const;
  const PlayBox* eventBox() const;  // may have run out already
  const PlayBox* liveEventBox() const;

  struct Slot {
    std::optional<PlayBox> previous, current;  // both are empty for an empty slot
  };
  std::vector<Slot> slots() const;  // the three slots, and a fourth while there is a box of an event

 private:
  std::vector<USER_ITEM_PLAYBOX> told_;  // by the server, by slot
};
inline OwnedPlayBoxes& playBoxes() { return gameState<OwnedPlayBoxes>(); }

struct PlayBoxResultArg {  // of PopupType::PLAYBOX_RESULT
  std::vector<USER_MAIL_INFO> rewardMailInfo;
  std::optional<ITEM_PLAYBOX_INFO> openBoxInfo;
};

// How far the player has come in opening the first box. Stored by number.
enum class PlayBoxLesson { noneFull, oneFull, hasOpened };
inline const Saved<PlayBoxLesson> playBoxLesson{"PLAYBOX_TUTORIAL"};

namespace NetworkProcess {
net::Sent Send_CG_PLAYBOX_CHARGE_GAUGE(int64_t playboxSeq);  // fills it for money
net::Sent Send_CG_PLAYBOX_OPEN(const PlayBox& box);  // the slot shows as empty at once, before the answer
net::Sent Send_CG_PLAYBOX_KEY_REFRESH();
}  // namespace NetworkProcess
