// The parts of a shop of draws.
#pragma once

#include "commerce/draws/draw_list.h"
#include "items/icons/item_parts.h"
#include "ui/guide_ctrl.h"
#include "ui/kit.h"
#include "ui/replies.h"
#include "widgets/progress_bar.h"

namespace draws {

using MileageSteps = std::vector<const GACHA_MILEAGE_INFO*>;  // also the argument of GACHA_MILEAGE

void showVipBadge(widget::Texture& badge, widget::Label& label, int32_t grade);

// Variants are children that are named `prefix` + 1, 2, 3, ... One at most is shown; the first if there is
// none that is named `prefix` + `wanted`.
void showVariant(engine::Object& parent, std::string_view prefix, std::string_view wanted);
void hideVariants(engine::Object& parent, std::string_view prefix);

class ScrollButton : public ListRow<Group> {
 public:
  static constexpr const char* templatePath = "Prefab/GACHA_MALL_LIST";
  void Show(const Group& group) override;
  void SetState(bool isOn) { goSelect_->setActive(isOn); }

 private:
  void RefreshSelectGachaButton();
  void countDown(std::optional<int64_t> end);

  items::Part goSelect_{this, "bg_select"}, goNew_{this, "new"}, date_{this, "date"}, select_{this, "btn_99"};
  Countdown lblTime_{this, "date/lbl_liimt_date"};
  Bound<widget::Label> selectName_{this, "btn_99/text"}, selectInfo_{this, "btn_99/info"};
};

class PurchaseButton : public engine::Component {
 public:
  void SetButton(const std::optional<Offer>& offer, Group::Slot slot);

  items::Part button{this, "btn_gacha"};

 private:
  items::Part goBuyLimit_{this, "btn_gacha/num"}, goNew_{this, "new"};
  Bound<widget::Label> lblPrice_{this, "btn_gacha/price/label"}, lblBuyLimit_{this, "btn_gacha/num/label"},
      lblVIP_{this, "btn_gacha/price/vip/Label"}, lblDescription_{this, "btn_gacha/Label"};
  Bound<widget::Texture> texIcon_{this, "btn_gacha/price/ico"}, texTicket_{this, "btn_gacha/price/ticket"},
      texVIP_{this, "btn_gacha/price/vip"};
};

class MileageBar : public engine::Component {
 public:
  void SetMileageInfo(const Group& group);
  const MileageSteps& steps() const { return mileageRewardList_; }

  items::Part button{this, "btn_reward"};

 private:
  MileageSteps mileageRewardList_;
  Bound<widget::ProgressBar> progressMileageBar_{this, "progress"};
  Bound<widget::Label> points_{this, "points"};
  items::Part thumb_{this, "progress/thumb"}, goMileageDisable_{this, "bg_disable"},
      waiting_{this, "btn_reward/new"};
  BoundList<engine::Object> mileageRewardIcon_{this, "progress/rewardList/ico_{1..3}"};
};

// The select draw's runs and its button; in a shop and in its own popup.
class SelectGachaButton : public engine::Component {
 public:
  static int32_t bannerProduct();
  static PopupInfo dealtSet(bool isDirectAllView);

  void Initialize(UIRootEx& owner);
  void Refresh();

 private:
  static engine::Routine OnButton_btn_selectGacha(engine::Ref<UIRootEx> owner);

  items::Part goBtnGacha_{this, "btn_gacha"}, goBtnComplete_{this, "btn_complete"},
      goVip_{this, "vip_reward"}, goBtnGuide_{this, "btn_start_deck_desc"};
  Bound<widget::Texture> vipTexture_{this, "vip_reward/vip"};
  Bound<widget::Label> vipLabel_{this, "vip_reward/vip/lb_vip_lv"},
      vipAddCountLabel_{this, "vip_reward/lb_vip_text"}, countLabel_{this, "btn_gacha/num/label"},
      lblBtnLabel_{this, "btn_gacha/Label"};
};

// The picture that the web service names for a draw. It covers the template's own.
class Banner : public engine::Component {
 public:
  void SetBackground(int32_t mallIndex, int32_t productId);

 private:
  Bound<widget::Texture> texBackground_{this, "img"};
  items::Part goBackgroundDefault_{this, "img_default"};
};

}  // namespace draws
