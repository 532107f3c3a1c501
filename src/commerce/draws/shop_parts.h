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
void showVariant(engine::Object& parent, std::string_view prefix, std::string_view wanted);

class ScrollButton : public ListRow<Group> {
 public:
  static constexpr const char* templatePath = "Prefab/GACHA_MALL_LIST";
  void Show(const Group& group) override;
  void SetState(bool isOn) { _goSelect->setActive(isOn); }

 private:
  void RefreshSelectGachaButton();
  void countDown(std::optional<int64_t> end);

  items::Part _goSelect{this, "bg_select"}, _goNew{this, "new"}, date_{this, "date"}, select_{this, "btn_99"};
  Countdown _lblTime{this, "date/lbl_liimt_date"};
  Bound<widget::Label> selectName_{this, "btn_99/text"}, selectInfo_{this, "btn_99/info"};
};

class PurchaseButton : public engine::Component {
 public:
  void SetButton(const std::optional<Offer>& offer, Group::Slot slot);

  items::Part button{this, "btn_gacha"};

 private:
  items::Part goBuyLimit{this, "btn_gacha/num"}, _goNew{this, "new"};
  Bound<widget::Label> lblPrice{this, "btn_gacha/price/label"}, lblBuyLimit{this, "btn_gacha/num/label"},
      lblVIP{this, "btn_gacha/price/vip/Label"}, lblDescription{this, "btn_gacha/Label"};
  Bound<widget::Texture> texIcon{this, "btn_gacha/price/ico"}, texTicket{this, "btn_gacha/price/ticket"},
      texVIP{this, "btn_gacha/price/vip"};
};

class MileageBar : public engine::Component {
 public:
  void SetMileageInfo(const Group& group);
  const MileageSteps& steps() const { return _mileageRewardList; }

  items::Part button{this, "btn_reward"};

 private:
  MileageSteps _mileageRewardList;
  Bound<widget::ProgressBar> _progressMileageBar{this, "progress"};
  Bound<widget::Label> points_{this, "points"};
  items::Part thumb_{this, "progress/thumb"}, _goMileageDisable{this, "bg_disable"},
      waiting_{this, "btn_reward/new"};
  BoundList<engine::Object> _mileageRewardIcon{this, "progress/rewardList/ico_{1..3}"};
};

// The select draw's runs and its button; in a shop and in its own popup.
class SelectGachaButton : public engine::Component {
 public:
  static const SELECT_GACHA_INFO* currentRow();
  static std::optional<int64_t> paidRunsEnd();  // while a period runs
  static int32_t bannerProduct();
  static PopupInfo dealtSet(bool isDirectAllView);

  void Initialize(UIRootEx& owner);
  void Refresh();

 private:
  static engine::Routine OnButton_btn_selectGacha(engine::Ref<UIRootEx> owner);

  items::Part _goBtnGacha{this, "btn_gacha"}, _goBtnComplete{this, "btn_complete"},
      _goVip{this, "vip_reward"}, _goBtnGuide{this, "btn_start_deck_desc"};
  Bound<widget::Texture> _vipTexture{this, "vip_reward/vip"};
  Bound<widget::Label> _vipLabel{this, "vip_reward/vip/lb_vip_lv"},
      _vipAddCountLabel{this, "vip_reward/lb_vip_text"}, _countLabel{this, "btn_gacha/num/label"},
      _lblBtnLabel{this, "btn_gacha/Label"};
};

// The picture that the web service has for a draw, over the template's own.
class Banner : public engine::Component {
 public:
  void SetBackground(int32_t mallIndex, int32_t productId);

 private:
  Bound<widget::Texture> _texBackground{this, "img"};
  items::Part _goBackgroundDefault{this, "img_default"};
};

}  // namespace draws
