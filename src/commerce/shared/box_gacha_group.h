// The box draw's part of the select draw's popup. A box holds each prize once, so the chance of those that
// are left grows with every draw.
#pragma once

#include "data/records/box_gacha.h"
#include "ui/countdown.h"

struct BoxPrize {
  REWARD_ITEM_INFO reward;
  std::optional<float> percent;  // none: it has been drawn
};

namespace box_draw {
std::vector<BoxPrize> GetBoxGachaList();    // prizes that are still in the box come first
std::vector<REWARD_ITEM_INFO> lastDrawn();  // the shop shows them while `IsBoxGachaResult` is set
}  // namespace box_draw

namespace util {
int64_t GetBoxGachaEndTime();  // with the sale of the level package; -1: the player has no box
}

class BoxGachaGroup : public engine::Component {
 public:
  void Refresh();
  // The event's own picture, or nothing.
  static void showBackground(engine::Ref<widget::Texture> picture, engine::Ref<engine::Object> standIn);

 private:
  void created() override;
  void OnRunGacha(size_t button);

  Bound<widget::Label> amount_{this, "draw_number/label_draw_number"};
  Countdown timer_{this, "time/label_title/label_time"};
  Bound<engine::Object> time_{this, "time"}, odds_{this, "btn_probability"}, guide_{this, "btn_info"};
  BoundList<engine::Object> buttons_{this, "draw_btn_group/{1..2}_button/btn_gacha"};
  BoundList<widget::Label> prices_{this, "draw_btn_group/{1..2}_button/btn_gacha/price/label"};
  BoundList<widget::Texture> currencies_{this, "draw_btn_group/{1..2}_button/btn_gacha/price/ico"};
  engine::Color usualColor_;
};
