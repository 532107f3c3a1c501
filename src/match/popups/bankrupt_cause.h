// Tells a bankrupt player, at the edge of the screen, which card or which equipment was the cause. A tap
// slides it out of the way or back.
#pragma once

#include "ui/bound.h"
#include "widgets/button.h"
#include "widgets/label.h"

class popup_bankrupt_cause : public engine::Component {
 public:
  // Its place on the screen of a match, and on the result of one.
  static constexpr const char* place = "AnchorRight/popup_lose_cause";

  void Show(int32_t causeType, int32_t causeID);  // hidden when neither has done it
  void OnButton_Show() { slide(!isShow_); }

 private:
  void showGoods(int32_t goodsID);
  void slide(bool in);

  bool isShow_ = false;
  Bound<widget::Button> pivot_{this, "pivot"};
  Bound<engine::Object> arrowIn_{this, "pivot/img_allow_in_button"};
  Bound<engine::Object> arrowOut_{this, "pivot/img_allow_out_button"};
  Bound<engine::Object> card_{this, "pivot/skillcard_pivot"}, goods_{this, "pivot/goods_pivot"};
  Bound<engine::Object> cardPlace_{this, "pivot/skillcard_pivot/skillcard"};
  Bound<engine::Object> goodsPlace_{this, "pivot/goods_pivot/ITEM_GOODS_LARGE"};
  Bound<engine::Object> detail_{this, "pivot/goods_pivot/btn_detail"};
};
