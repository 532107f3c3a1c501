// The boxes that luxury points are spent on.
#include "app/game_global.h"
#include "commerce/shared/mileage_rows.h"
#include "data/tables/data_manager.h"
#include "items/luxury_gauge.h"
#include "items/owned/account_updates.h"
#include "net/messages/shop.h"
#include "ui/empty_mark.h"
#include "ui/popup_types.h"
#include "ui/replies.h"

namespace {

class POPUP_shop_popup_gacha_confirm : public POPUP_Base {
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack();
    listen(accountUpdates().mallChanged, [this](int32_t, int32_t) { Refresh(); });
    on<P_GC_BUY_MILEAGE_MALL>(*this, [this](const auto&) { itemList_.refresh(); });
    on<P_GC_BUY_MILEAGE_OLDMALL>(*this, [this](const auto&) { itemList_.refresh(); });
    listen(allMall().loaded, [this] { MakeSkillCardItemList(); });
    EmptyMark::of(*empty_).isKnown = util::knowsMalls;
    MakeSkillCardItemList();
    Refresh();
  }

  void MakeSkillCardItemList() {
    std::vector<MALL_INFO> onSale = allMall().GetMallInfoList(Define::MALL_TYPE::MALL_TYPE_MILEAGE, 0);
    std::ranges::stable_sort(
        onSale, {}, [](const MALL_INFO& one) { return std::pair(util::isSoldOut(one), one.displayOrder); });
    std::vector<LuxuryBox> boxes;
    for (const MALL_INFO& entry : onSale)
      if (const auto* row = tables().GetMileageMallInfo(entry.productID))
        boxes.push_back({row, entry, entry.endDate});
    itemList_.set(std::move(boxes));
  }

  void Refresh() {
    lblMileage_->setText(luxury::pointsText(global().WalletInfo.mileage_value));
    itemList_.refresh();
  }

  Bound<widget::Label> lblMileage_{this, "Anchor/lblMileage"};
  Bound<engine::Object> empty_{this, "Anchor/empty"};
  Rows<ITEM_skillcard_popup_luxury> itemList_{this, "Anchor/ScrollView",
                                              ITEM_skillcard_popup_luxury::templatePath};
};

const Popup<POPUP_shop_popup_gacha_confirm> registered{"POPUP_shop_popup_gacha_confirm"};

}  // namespace
