// More power for an advert, in the middle of a run.
#include "data/records/rows_ads.h"
#include "data/tables/data_manager.h"
#include "items/icons/item_parts.h"
#include "session/ads_manager.h"
#include "session/advert_button.h"
#include "ui/kit.h"
#include "widgets/collider.h"

namespace {

constexpr int32_t advert = ADVERTISING_TYPE::AD_WORLD_RUN_POWER;

class POPUP_run_popup_ad : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack();
    watch_.onTap([this] { OnClick_Ads(); });
    Refresh();
  }

 private:
  void Refresh() {
    const ADS_INFO* row = tables().GetAdsInfo(advert);
    const AdvertViews views = viewsOf(row);
    lb_count_->setText(text::format("{0} / {1}", views.watched, views.most));
    // The button gets this same method to call back, so the count and the button are brought up to
    // date together.
    watch_.refresh(row, [this] { Refresh(); });
  }

  void OnClick_Ads() {
    // The popup stays open while the advert is watched; closing belongs to the callback.
    AdsManager::watch(*this, advert, [this](const auto&) {
      // Touch goes off before the closing begins. Otherwise a tap on a popup that is still on its
      // way out could start another advert.
      for (const auto& touchable : object().allInChildren<widget::Collider>(true))
        touchable->setEnabled(false);
      Close();
    });
  }

  // The second path is the object that stands for the button during a pause between adverts.
  AdvertButton watch_{this, "Anchor/btn_ad_Plus", {.path = "Anchor/btn_ad_lock"}};
  Bound<widget::Label> lb_count_{this, "Anchor/btn_ad_Plus/lb_count"};
};
const Popup<POPUP_run_popup_ad> registered{"POPUP_run_popup_ad"};

}  // namespace
