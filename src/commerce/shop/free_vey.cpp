// Vey that piles up for free, and the notice of what was charged after a match.
#include "app/game_global.h"
#include "app/holdings.h"
#include "app/user_charges.h"
#include "commerce/shop/paid_services.h"
#include "core/saved.h"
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

// The values index the captions in OnInitialized: 0 takes "b1118", 1 "Market_FreeVEY" and 2
// "Share_FreeVEY". A change of order here needs the same change there.
enum AD_SETTING : int32_t { NONE, AD_VIEW, SHARE };

// Waits until the popup has closed, so that the shared picture doesn't show it.
engine::Routine share(engine::Ref<engine::Object> logo) {
  co_await util::CoWaitPopup();
  ShareController::instance().Share(logo, ShareController::ShareType::VEY, nullptr);
}

// OnInitialized decides once what the button will do and keeps that in adSetting_; CoTime then
// redraws the count, the buttons and the clock once a second.
class POPUP_common_popup_free_vey : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack({}, "btn_ok");
    items::onTap(*goBtnFreeCharge_, *this, [this] { OnButton_btn_free_charge(); });
    items::onTap(*goBtnBuyVey_, *this, [this] { Close(); });
    const ADVERTISING_INFO& settings = gameState<shop::FreeCharges>().advertisingInfo;
    const int32_t now = int32_t(::now());
    // A stored time of 0, or one from a day that has passed, refills the count from the settings
    // and stamps it with the present time. Opening the popup again on the same day keeps what is
    // left.
    if (adTime_ == 0 || TimeManager::IsDayPassed(adTime_, now)) {
      adCount_.set(settings.freeVey_AD_Count);
      adTime_.set(now);
    }
    // With no shares left the button falls back to NONE, the plain request. If the count is 1 and
    // the setting is SHARE, a share lowers it to 0, and the next popup that day starts with NONE.
    adSetting_ = adCount_ < 1 ? NONE : settings.aosFreeVeyADSetting;
    constexpr std::array captions{"b1118", "Market_FreeVEY", "Share_FreeVEY"};
    // The cast turns a negative setting into a huge number, so this one test covers both ends of
    // the array. For a setting without a caption the label keeps its text.
    if (size_t(adSetting_) < captions.size()) lblFreeChargeButton_->setText(text::of(captions[adSetting_]));
    // The limit is held in seconds and shown in hours: 14400 becomes 4.
    lblFreeChargeDesc_->setText(
        text::of("s_freevey_2", tables()._freeChargeInfo->limitChargeTime / TimeManager::HOUR_SEC));
    start(CoTime());
  }

 private:
  engine::Routine CoTime() {
    // The wait is the loop's step and not part of its body, so the first pass fills the popup at
    // once.
    for (;; co_await engine::seconds(1)) {
      const FREE_CHARGE_INFO& charge = *tables()._freeChargeInfo;
      const VIP_INFO* vip = global().curUserVipInfo;
      const int64_t count = std::max<int64_t>(GetFreeChargeCount(), 0);
      // Without VIP data the charge never counts as full and the clock is shown. With a
      // freeChargeCount of 3, a count of 3 shows the "max" part and a count of 2 the time that
      // remains.
      const bool isFull = vip && count == vip->freeChargeCount;
      lblFreeChargeVey_->setText(StringManager::GetStringFromMoney(charge.chargeItemValue));
      lblRemainCount_->setText(text::format("{0}{1}", text::of("s1297"), count));
      goBtnFreeCharge_->setActive(count >= 1);
      goFreeChargePossible_->setActive(count >= 1);
      goBtnBuyVey_->setActive(count < 1);
      goFreeChargeImpossible_->setActive(count < 1);
      later_->setActive(count >= 1);
      goRemainTime_->setActive(!isFull);
      goRemainTimeMax_->setActive(isFull);
      lblRemainTime_->setText(Countdown::clock(GetFreeChargeRemainTime()));
    }
  }

  void OnButton_btn_free_charge() {
    if (adSetting_ != NONE && adSetting_ != AD_VIEW && adSetting_ != SHARE) return;
    // Closed before anything else, because share() waits until the popup is gone.
    Close();
    if (adSetting_ == NONE) NetworkProcess::Send_CG_FREE_CHARGE();
    if (adSetting_ != SHARE) return;
    const SceneKind scene = global().currentScene;
    const auto screen = DirectMoveManager::currentScreen();
    // The logo has a different path in each of these two scenes. Elsewhere this returns before the
    // count is lowered, so no share is used up.
    if (!screen || (scene != SCENE::SCENE_LOBBY && scene != SCENE::SCENE_CHANNEL))
      return engine::log("[Popup_common_popup_free_vey::OnButton_btn_free_charge] Not Find RootUI!!!");
    const auto logo =
        screen->find(scene == SCENE::SCENE_LOBBY ? "AnchorBottom/Panel/logo" : "AnchorTop/Panel/logo");
    // Runs on the PopupManager, as this popup is closing while the routine still has to wait for
    // that.
    PopupManager::Instance().start(share(logo));
    adCount_.set(adCount_ - 1);
    adTime_.set(int32_t(now()));
  }

  Label lblRemainTime_{this, "time/item_time/time"}, lblRemainCount_{this, "btn_item/count"},
      lblFreeChargeVey_{this, "charge_vey/label"}, lblFreeChargeDesc_{this, "desc"},
      lblFreeChargeButton_{this, "btn_item/label"};
  Part goRemainTime_{this, "time/item_time"}, goRemainTimeMax_{this, "time/max"},
      goFreeChargePossible_{this, "Label"}, goFreeChargeImpossible_{this, "Label_2"},
      goBtnFreeCharge_{this, "btn_item"}, goBtnBuyVey_{this, "btn_buy_vey"}, later_{this, "btn_ok"};
  // Shares left, and on which day.
  const Saved<int32_t> adCount_{"AD_VEY_SHOW_COUNT"}, adTime_{"AD_VEY_SHOW_TIME"};
  int32_t adSetting_ = NONE;
};

// The popup's argument is the amount to show.
class POPUP_common_popup_free_charge_vey : public PopupWith<int64_t> {
 public:
  void OnInitialized() override {
    PopupWith::OnInitialized();
    InitBack({}, "btn_ok");
    lblFreeChargeVey_->setText(StringManager::GetStringFromMoney(arg()));
  }

 private:
  Label lblFreeChargeVey_{this, "charge_vey/label"};
};

const Popup<POPUP_common_popup_free_vey> offer{"POPUP_common_popup_free_vey"};
const Popup<POPUP_common_popup_free_charge_vey> notice{"POPUP_common_popup_free_charge_vey"};

}  // namespace
