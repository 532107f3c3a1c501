// The offer that follows when the player has done something often enough.
#include "commerce/adverts/spot_ads.h"
#include "data/records/rows_ads.h"
#include "data/tables/data_manager.h"
#include "items/icons/alltype_icon.h"
#include "items/owned/wallet_rules.h"
#include "items/purchase_dialogs.h"
#include "session/ads_manager.h"
#include "session/advert_button.h"
#include "text/string_manager.h"
#include "ui/kit.h"
#include "widgets/grid.h"

namespace {

using items::Part;

enum Watching : int32_t { paid, watched, failed, declined };

class POPUP_common_popup_spot_package : public PopupWith<SPOT_ADS_MISSION> {
 public:
  void OnInitialized() override {
    PopupWith::OnInitialized();
    InitBack([this] { start(OnButton_btn_close(), "close"); });
    advert_.onTap([this] { OnButton_btn_ads(); });
    items::onTap(*use_, *this, [this] { start(OnButton_btn_use(), "use"); });
    advert_.refresh();
    if (hasMission())
      SetInfo();
    else
      start(OnButton_btn_close(), "close");
  }

 private:
  bool hasMission() { return arg()._id > 0; }

  void SetInfo() {
    const SPOT_ADS_MISSION& mission = arg();
    for (size_t i = 0; i < rewards_.size(); ++i) {
      const ITEM_BASE& reward = mission._rewardItemInfo[i];
      rewards_[i]->setActive(reward.itemType > 0);
      if (reward.itemType <= 0) continue;
      ITEM_alltype_icon::at(*rewards_[i]->find("item/PI_Icon")).Initialize(reward);
      rewards_[i]
          ->find("count/label")
          ->get<widget::Label>()
          ->setText(StringManager::GetStringThousandMarking(reward.itemValue));
    }
    grid_->reposition();
    const ITEM_BASE& price = mission._reqItemInfo;
    priceIcon_->setPath(StringManager::GetTextureNameFromItemType(price.itemType, price.itemInfoID));
    price_->setText(StringManager::GetStringThousandMarking(price.itemValue));
  }

  void OnButton_btn_ads() {
    if (!hasMission()) return;
    const P_CG_AD_MISSION_BUY request{.id = arg()._id, .watching = watched};
    const std::function taken = [this](const P_GC_AD_MISSION_BUY&) {
      PopupManager::ShowToastID("Ad_spot_reward_alert");
      Close();
    };
    AdsManager::AdsPacket job = AdsManager::job<P_GC_AD_MISSION_BUY>(request, taken);
    job.subject = constantName(SpotAdsCtrl::Type(arg()._type));
    job.onError = [this] {
      NetworkProcess::Send_CG_AD_MISSION_BUY(arg()._id, failed);
      AdsManager::ShowToast();
      Close();
    };
    AdsManager::ShowAds(*this, std::move(job));
  }

  engine::Routine OnButton_btn_use() {
    if (!hasMission()) co_return;
    const ITEM_BASE& price = arg()._reqItemInfo;
    if (!util::CheckWalletCost(price.itemType, price.itemValue))
      co_return PopupManager::ShowToastID("ad_spot_cannot_buy_alert_desc");
    if (!co_await confirm(util::withPrice(text::of("Ad_spot_desc"), price.itemType, price.itemValue)))
      co_return;
    if (!co_await reply<P_GC_AD_MISSION_BUY>(NetworkProcess::Send_CG_AD_MISSION_BUY(arg()._id, paid)))
      co_return;
    PopupManager::ShowToastID("Ad_spot_reward_alert");
    Close();
  }

  engine::Routine OnButton_btn_close() {
    if (!co_await confirm(text::of("Ad_spot_close_confirm"))) co_return;
    if (hasMission()) NetworkProcess::Send_CG_AD_MISSION_BUY(arg()._id, declined);
    Close();
  }

  AdvertButton advert_{this, "btn_grid/btn_ad"};
  Part use_{this, "btn_grid/btn_use"};
  BoundList<engine::Object> rewards_{this, "Grid/reward_{1..3}"};
  Bound<widget::Grid> grid_{this, "Grid"};
  Bound<widget::Texture> priceIcon_{this, "btn_grid/btn_use/price/icon"};
  Bound<widget::Label> price_{this, "btn_grid/btn_use/price/count"};
};
const Popup<POPUP_common_popup_spot_package> popup{"POPUP_common_popup_spot_package"};

}  // namespace
