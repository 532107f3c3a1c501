// Beside the result of a match that is neither free nor a tournament's: the player's play boxes with what the
// match has added to them, and the jackpot's gauge. Wars of national teams have no boxes.
#pragma once

#include "data/records/jackpot_data.h"
#include "engine/object.h"
#include "items/owned/play_boxes.h"

struct P_GC_PLAYBOX_OPEN;

class popup_result_playbox : public engine::Component {
 public:
  using Slot = OwnedPlayBoxes::Slot;

  void Initialize(const USER_JACKPOT_INFO& userJackpotInfo);  // as it is after the match
  const std::vector<Slot>& slots() const { return slots_; }   // three, and an event's box while it lasts
  bool isInUse() const;  // a window lies over them, or the rewards of one are on their way

 private:
  void Refresh();
  void RefreshPlayBoxJackpot();
  void SetOverlayPosition(const engine::Object& target) const;
  engine::Routine UpdatePlayBoxTutorialAlert();
  void OnReceive_GC_PLAYBOX_OPEN(const P_GC_PLAYBOX_OPEN& opened);

  USER_JACKPOT_INFO userJackpotInfo_;
  std::vector<Slot> slots_;
  engine::Ref<engine::Object> grid_, alert_;
  engine::RoutineHandle hinting_, expiring_;
};
