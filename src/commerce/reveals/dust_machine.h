// The dust machine counts up to what was won, faster and faster, and then shows it.
#pragma once

#include "items/icons/item_parts.h"

struct ITEM_DICE_DUST;

class DiceDustGachaAnimationControl : public engine::Component {
 public:
  void Play(int32_t itemInfoID_DiceDust, int64_t updatedDiceDustCount, int64_t beforeDiceDustCount);
  bool skip();  // the counting, or else the result; false when neither is shown

 private:
  void PrepareUI_GachaResult(const ITEM_DICE_DUST& dust, int64_t after, int64_t before);
  engine::Routine count();
  void showCount(int64_t count);
  void OnFinish();
  engine::Routine ShowGachaResult();
  engine::Routine HideGachaResult();

  using Part = items::Part;
  Part machine_{this, "Gacha_machine"}, shout_{this, "text_eff"}, shouts_{this, "text_eff/main"},
      goSkipPlay_{this, "SkipPlay"}, skipArea_{this, "SkipPlay/area"};
  Part goGachaResult_{this, "gacha_result"}, btnGachaClose_{this, "gacha_result/TouchArea"},
      goDustUp_{this, "gacha_result/dust_up"};
  // The last digit first, then all others.
  BoundList<engine::Object> digits_{this, "Gacha_machine/Count/num_0{1..2}_ani"};
  BoundList<widget::Widget> slider_{this, "Gacha_machine/Gauge/Slider_{0..9}"};
  Bound<widget::Label> lblDustUp_{this, "gacha_result/dust_up/Label"},
      lblDiceDustCount_{this, "gacha_result/pop/piece_count/num"},
      lblDiceDustName_{this, "gacha_result/pop/name_box/dice_piece_label"};
  Bound<widget::Texture> txtrDiceDust_{this, "gacha_result/pop/img_piece"};
  int64_t goalNumber_ = 0;
  engine::RoutineHandle playing_;
};
