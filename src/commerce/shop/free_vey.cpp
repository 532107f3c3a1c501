// Vey that piles up for free, and the notice of what was charged after a match.
#include "app/game_global.h"
#include "app/holdings.h"
#include "app/user_charges.h"
#include "commerce/shop/paid_services.h"
#include "core/time_manager.h"
#include "data/records/rows_channel.h"
#include "data/records/rows_mall.h"
#include "data/tables/data_manager.h"
#include "engine/log.h"
#include "items/icons/item_parts.h"
#include "platform/front/share.h"
#include "text/string_manager.h"
#include "ui/direct_move_manager.h"
#include "ui/kit.h"

namespace {

using items::Part;
using Label = Bound<widget::Label>;
using SCENE = GameGlobal::SCENE;

enum AD_SETTING : int32_t { NONE, AD_VIEW, SHARE };

// The picture is taken without the popup.
engine::Routine share(engine::Ref<engine::Object> logo) {
  co_await util::CoWaitPopup();
  ShareController::instance().Share(logo, ShareController::ShareType::VEY, nullptr);
}

class POPUP_common_popup_free_vey : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack({}, "btn_ok");
    items::onTap(*_goBtnFreeCharge, *this, [this] { OnButton_btn_free_charge(); });
    items::onTap(*_goBtnBuyVey, *this, [this] { Close(); });
    const ADVERTISING_INFO& settings = gameState<shop::FreeCharges>().advertisingInfo;
    const int32_t now = int32_t(TimeManager::GetCurrentUTCTime());
    if (_adTime == 0 || TimeManager::IsDayPassed(_adTime, now))
      _adCount.set(settings.freeVey_AD_Count), _adTime.set(now);
    _adSetting = _adCount < 1 ? NONE : settings.aosFreeVeyADSetting;
    constexpr std::array captions{"b1118", "Market_FreeVEY", "Share_FreeVEY"};
    if (size_t(_adSetting) < captions.size()) _lblFreeChargeButton->setText(text::of(captions[_adSetting]));
    _lblFreeChargeDesc->setText(
        text::of("s_freevey_2", DataManager::get()._freeChargeInfo->limitChargeTime / 3600));
    start(CoTime());
  }

 private:
  engine::Routine CoTime() {
    for (;; co_await engine::seconds(1)) {
      const FREE_CHARGE_INFO& charge = *DataManager::get()._freeChargeInfo;
      const VIP_INFO* vip = GameGlobal::Instance().curUserVipInfo;
      const int64_t count = std::max<int64_t>(GetFreeChargeCount(), 0);
      const bool isFull = vip && count == vip->freeChargeCount;
      _lblFreeChargeVey->setText(StringManager::GetStringFromMoney(charge.chargeItemValue));
      _lblRemainCount->setText(text::format("{0}{1}", text::of("s1297"), count));
      _goBtnFreeCharge->setActive(count >= 1), _goFreeChargePossible->setActive(count >= 1);
      _goBtnBuyVey->setActive(count < 1), _goFreeChargeImpossible->setActive(count < 1);
      later_->setActive(count >= 1);
      _goRemainTime->setActive(!isFull), _goRemainTimeMax->setActive(isFull);
      _lblRemainTime->setText(Countdown::clock(GetFreeChargeRemainTime()));
    }
  }

  void OnButton_btn_free_charge() {
    if (_adSetting != NONE && _adSetting != AD_VIEW && _adSetting != SHARE) return;
    Close();
    if (_adSetting == NONE) NetworkProcess::Send_CG_FREE_CHARGE();
    if (_adSetting != SHARE) return;
    const int32_t scene = GameGlobal::Instance().currentScene;
    const auto screen = DirectMoveManager::currentScreen();
    if (!screen || (scene != SCENE::SCENE_LOBBY && scene != SCENE::SCENE_CHANNEL))
      return engine::log("[Popup_common_popup_free_vey::OnButton_btn_free_charge] Not Find RootUI!!!");
    const auto logo =
        screen->find(scene == SCENE::SCENE_LOBBY ? "AnchorBottom/Panel/logo" : "AnchorTop/Panel/logo");
    PopupManager::Instance().start(share(logo));
    _adCount.set(_adCount - 1), _adTime.set(int32_t(TimeManager::GetCurrentUTCTime()));
  }

  Label _lblRemainTime{this, "time/item_time/time"}, _lblRemainCount{this, "btn_item/count"},
      _lblFreeChargeVey{this, "charge_vey/label"}, _lblFreeChargeDesc{this, "desc"},
      _lblFreeChargeButton{this, "btn_item/label"};
  Part _goRemainTime{this, "time/item_time"}, _goRemainTimeMax{this, "time/max"},
      _goFreeChargePossible{this, "Label"}, _goFreeChargeImpossible{this, "Label_2"},
      _goBtnFreeCharge{this, "btn_item"}, _goBtnBuyVey{this, "btn_buy_vey"}, later_{this, "btn_ok"};
  const Saved<int32_t> _adCount{"AD_VEY_SHOW_COUNT"},
      _adTime{"AD_VEY_SHOW_TIME"};  // shares left, and on which day
  int32_t _adSetting = NONE;
};

class POPUP_common_popup_free_charge_vey : public PopupWith<int64_t> {
 public:
  void OnInitialized() override {
    PopupWith::OnInitialized();
    InitBack({}, "btn_ok");
    _lblFreeChargeVey->setText(StringManager::GetStringFromMoney(arg()));
  }

 private:
  Label _lblFreeChargeVey{this, "charge_vey/label"};
};

const Popup<POPUP_common_popup_free_vey> offer{"POPUP_common_popup_free_vey"};
const Popup<POPUP_common_popup_free_charge_vey> notice{"POPUP_common_popup_free_charge_vey"};

}  // namespace
