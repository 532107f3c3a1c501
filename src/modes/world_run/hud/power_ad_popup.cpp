// More power for an advert, in the middle of a run.
#include "app/game_global.h"
#include "data/records/rows_ads.h"
#include "data/tables/data_manager.h"
#include "items/icons/item_parts.h"
#include "platform/front/analytics.h"
#include "session/ads_manager.h"
#include "text/string_manager.h"
#include "ui/kit.h"
#include "ui/lock_checks.h"
#include "ui/parts/object_tools.h"
#include "widgets/collider.h"

namespace {

using items::Part;
using Label = Bound<widget::Label>;
constexpr int32_t advert = ADVERTISING_TYPE::AD_WORLD_RUN_POWER;

class POPUP_run_popup_ad : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    freeAdsIcon_.Initialize(*icon_ad_, *icon_remove_ad_);
    InitBack();
    items::onTap(*btn_ad_Plus_, *this, [this] { OnClick_Ads(); });
    Refresh();
  }

 private:
  void Refresh() {
    const DataManager& tables = DataManager::get();
    const USER_ADVERTISING_INFO* own = GameGlobal::Instance()._ads.GetUserAdvertisingInfoOrNull(advert);
    const ADS_INFO* row = tables.GetAdsInfo(advert);
    freeAdsIcon_.Refresh();
    lb_count_->setText(text::format("{0} / {1}", own ? own->currentCount : 0, row ? row->repeat_count : 0));
    lb_timer_.stop();
    if (!AdsManager::CanAds(advert)) return;
    const bool isLocked = !tables.CanShowAds(row, own);
    btn_ad_lock_->setActive(isLocked);
    const auto pause = AdsManager::pauseOf(row, own);
    if (!isLocked || !pause) return;
    lb_notice_->setText(text::of(pause->notice()));
    lb_timer_.until(
        pause->end, [](int64_t left) { return StringManager::Instance().TimeToStr(left, true); },
        [this] { AdsManager::Send_CG_ADVERTISING_LIST(*this, [this] { Refresh(); }); });
  }

  void OnClick_Ads() {
    if (btn_ad_lock_->active() || util::IsRequestAdListFull()) return;
    RUVPluginHelper::SendEvent(InAppLog::AdClick, advert);
    AdsManager::ShowAds(*this, AdsManager::claim(advert, [this](const auto&) {
      RUVPluginHelper::SendEvent(InAppLog::AdView, advert);
      for (const auto& touchable : object().allInChildren<widget::Collider>(true))
        touchable->setEnabled(false);
      Close();
    }));
  }

  UIFreeAdvertisingIcon freeAdsIcon_;
  Part btn_ad_lock_{this, "Anchor/btn_ad_lock"}, btn_ad_Plus_{this, "Anchor/btn_ad_Plus"},
      icon_ad_{this, "Anchor/btn_ad_Plus/icon_ad"},
      icon_remove_ad_{this, "Anchor/btn_ad_Plus/icon_remove_ad"};
  Label lb_notice_{this, "Anchor/btn_ad_lock/lb_notice"}, lb_count_{this, "Anchor/btn_ad_Plus/lb_count"};
  Countdown lb_timer_{this, "Anchor/btn_ad_lock/lb_timer"};
};
const Popup<POPUP_run_popup_ad> registered{"POPUP_run_popup_ad"};

}  // namespace
