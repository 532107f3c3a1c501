// Where the masks are picked, and where they can be read again later.
#pragma once

#include "maps/masquerade/masquerade_model.h"
#include "match/popups/match_popup.h"

// What both have: a "frames/mask_side" for each side.
class MaskPopup : public popup_base {
 public:
  void showSides() const;

 protected:
  const MasqueradeModel& model() const;
  bool isRed(MasqueradeModel::ETeam team) const;

 private:
  void showSide(engine::Object& group, MasqueradeModel::ETeam team) const;
};

class popup_masquerade : public MaskPopup {
 public:
  void Init(ingame_popup_manager& popups) override;
  void DoStart();
  void showPick();  // the server has begun the next pick
  void showResult();
  void finish();
  void update() override;

 private:
  using Kind = MasqueradeModel::Kind;
  engine::Ref<engine::Object> cell(Kind kind, size_t index) const;
  void showCards();
  bool mayTake(Kind kind, size_t index) const;
  void take(Kind kind, size_t index);
  engine::Routine announce();
  void playTimerAnimation() const;

  std::array<bool, 2> takesTaps_{};  // by Kind
  bool isTimerUpdate_ = false;
  Bound<engine::Object> timer_{this, "Anchor_center/timer"}, toast_{this, "toast_popup"};
};

class popup_mask_masquerade : public MaskPopup {
  void OnShow() override { showSides(); }
};
