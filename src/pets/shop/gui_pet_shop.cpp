// The tab of the pet screen that sells eggs, food, toys, skill books and languages.
#include "app/all_mall.h"
#include "app/remembered.h"
#include "commerce/shared/mall_rules.h"
#include "commerce/shared/recommended_purchase.h"
#include "core/time_manager.h"
#include "data/records/rows_pet.h"
#include "data/tables/data_manager.h"
#include "engine/log.h"
#include "items/icons/alltype_icon.h"
#include "items/item_info.h"
#include "items/mall_price.h"
#include "pets/pet_item_row.h"
#include "pets/pet_panel.h"
#include "pets/shared/pet_events.h"
#include "text/string_manager.h"
#include "ui/empty_mark.h"
#include "ui/kit.h"
#include "ui/popup_types.h"

namespace {

// By PetShopMenuTypes.
constexpr std::array menuNames{"pet_egg", "pet_food", "pet_toy", "pet_skillbook", "pet_language"};

class GUIPetShopMenuItem : public ListRow<int32_t> {  // its item is a PetShopMenuTypes
 public:
  void Show(const int32_t& menu) override {
    name_->setText(text::of(menuNames.at(menu)));
    new_->setActive(false);
  }
  void SetSelected(bool isSelected) const { selectedObj_->setActive(isSelected); }

 private:
  items::Part new_{this, "new"}, selectedObj_{this, "bg_select"};
  Bound<widget::Label> name_{this, "list_bg/text"};
};
const TemplateClass<GUIPetShopMenuItem> menuRow{"GUIPetShopMenuItem", "PET_SHOP_MENU_ITEM"};

class GUIPetShopItem : public ListRow<MALL_INFO> {
 public:
  void Show(const MALL_INFO& entry) override;

 private:
  void OnView() const;
  void OnPurchase() const;

  using Part = items::Part;
  using Label = Bound<widget::Label>;
  Part icon_{this, "Anchor/ItemInfo/PI_ALLTYPE"}, soldOutObj_{this, "Anchor/complete"},
      countObj_{this, "Anchor/count"}, remainTimeObj_{this, "Anchor/day"},
      statusLimitObj_{this, "Anchor/status_limit"}, purchase_{this, "Anchor/btn_purchase"},
      view_{this, "Anchor/btn_view"};
  Label itemNameLabel_{this, "Anchor/ItemInfo/ItemName/lblItemName"}, amount_{this, "Anchor/amount"},
      countLabel_{this, "Anchor/count/Label"}, statusLimitLocalize_{this, "Anchor/status_limit/lblLPLimit"};
  RecommendedPrice price_{this};
  Countdown remainTimeLabel_{this, "Anchor/day/Label"};
};

// What a pet needs to use the product; empty when it needs nothing.
std::string restrictionOf(const REWARD_ITEM_INFO& reward) {
  if (reward.reward_ItemType == Define::ITEM_TYPE::ITEM_TYPE_PET_LANGUAGE) {
    const PET_LANG_INFO* language = tables().PetLangInfo.find(reward.reward_iteminfoID);
    const PET_LANG_OPEN_INFO* slot = language ? tables().PetLangOpenInfo.find(language->langType) : nullptr;
    return slot ? text::of("pet_language_enable_desc", slot->openLevel) : "";
  }
  const bool isEgg = reward.reward_ItemType == Define::ITEM_TYPE::ITEM_TYPE_PET_EGG;
  const PET_ITEM_DATA* book = isEgg ? nullptr : tables().PetItems.find(reward.reward_iteminfoID);
  if (!book || book->restrictionValue <= 0) return "";
  return skillBookRestriction(book->restrictionStat, book->restrictionValue);
}

void GUIPetShopItem::Show(const MALL_INFO& entry) {
  const ALL_MALL_INFO* product = util::recommendedProduct(entry);
  if (!product) return;
  items::onTap(*view_, *this, [this] { OnView(); });
  items::onTap(*purchase_, *this, [this] { OnPurchase(); });
  const REWARD_ITEM_INFO& goods = product->rewardItemInfo;
  itemNameLabel_->setText(StringManager::GetDisplayString(product->nameIndex, goods));
  auto& icon = ITEM_alltype_icon::at(*icon_);
  icon.Initialize(goods);
  icon.OffBtnView();
  icon.SetOnClick([this] { OnView(); });
  amount_->setText(goods.reward_iteminfo_value > 1 ? strings().GetString("s3096", goods.reward_iteminfo_value)
                                                   : "");
  price_.show(*product, util::priceOf(entry, *product));

  const int32_t bought = allMall().userInfo(entry).buyCount;
  countObj_->setActive(entry.buyLimit > 0);
  soldOutObj_->setActive(util::isSoldOut(entry));
  countLabel_->setText(text::of("Craft_MinMax_Count", bought, entry.buyLimit));
  const std::string needed = restrictionOf(goods);
  statusLimitObj_->setActive(!needed.empty());
  statusLimitLocalize_->setText(needed);
  remainTimeObj_->setActive(entry.endDate >= 0);
  remainTimeLabel_.until(entry.endDate, Countdown::daysOrClock);
}

void GUIPetShopItem::OnView() const {
  const ALL_MALL_INFO* product = util::recommendedProduct(item());
  if (!product || refused(util::whyNotOnSale(item()))) return;
  if (product->rewardItemInfo.reward_ItemType > 0) util::OnPackageOrItemGetInfo(product->rewardItemInfo);
}

void GUIPetShopItem::OnPurchase() const {
  const MALL_INFO entry = item();  // the row may show another by the time of the answer
  const ALL_MALL_INFO* product = util::recommendedProduct(entry);
  if (!product || !util::ProcessCanBuyAllMall(entry, *product)) return;
  PopupManager::ShowPopupEx(util::recommendedPurchase(entry, *product));
}

const TemplateClass<GUIPetShopItem> productRow{"GUIPetShopItem", "PET_SHOP_ITEM"};

class GUIPet_Shop : public GUIPetChildPanel {
 public:
  void created() override;
  void Initialize() override;
  void Release() override { selectedMenuIndex_ = 0; }
  void UpdateContent() override;
  void OnShow() override { UpdateContent(); }
  void OnHide() override { selectedMenuIndex_ = 0; }

 private:
  void UpdateData();
  void select(int32_t menu);
  std::vector<MALL_INFO> products() const;

  Rows<GUIPetShopMenuItem> scrollViewMenu_{this, "menus/ScrollView", "Prefab/GUI/Pet/PET_SHOP_MENU_ITEM"};
  Rows<GUIPetShopItem> scrollViewItem_{this, "items/ScrollView", "Prefab/GUI/Pet/PET_SHOP_ITEM",
                                       "items/empty"};
  items::Part nothing_{this, "items/empty"};
  std::map<int32_t, std::vector<MALL_INFO>> dataList_;  // by menu
  int32_t selectedMenuIndex_ = 0;
};
const PetTab<GUIPet_Shop> shop{Define::PET_TAB_TYPES::Shop, "Anchor/contents/shop"};

void GUIPet_Shop::created() {
  engine::Broker& broker = engine::Broker::common();
  broker.listen<EVENT_UPDATE_PET_SHOP_TAB>(*this, [this](const EVENT_UPDATE_PET_SHOP_TAB& event) {
    selectedMenuIndex_ = static_cast<int32_t>(event.TabIndex);
    UpdateContent();
  });
  broker.listen<EVENT_UPDATE_PET_SHOP_DATA>(*this, [this](const EVENT_UPDATE_PET_SHOP_DATA&) {
    UpdateData();
    scrollViewItem_.update(products());
  });
  allMall().loaded.listen(*this, &GUIPet_Shop::UpdateContent);
}

void GUIPet_Shop::Initialize() {
  scrollViewMenu_.decorate = [this](const GUIPetShopMenuItem& row) {
    row.SetSelected(row.item() == selectedMenuIndex_);
  };
  scrollViewMenu_.tapped = [this](int32_t menu) {
    if (menu != selectedMenuIndex_) select(menu);
  };
  EmptyMark::of(*nothing_).isKnown = util::knowsMalls;
  remembered::petShopVisited.set(1);
  UpdateContent();
}

void GUIPet_Shop::UpdateData() {
  dataList_.clear();
  const int64_t now = ::now();
  for (const MALL_INFO& product : allMall()._lstMallInfo)
    if (product.mallType == Define::MALL_TYPE::MALL_TYPE_PET_SHOP && product.startDate <= now &&
        product.mallIndex >= 0 && product.mallIndex < std::ssize(menuNames)) {
      const ALL_MALL_INFO* row = util::recommendedProduct(product);
      if (!row)
        engine::logWarning(text::format("the pet shop's product {0} is in no table", product.productID));
      else if (!util::IsUserLevelLimitAllMall(*row))
        dataList_[product.mallIndex].push_back(product);
    }
  for (auto& [menu, list] : dataList_)
    std::ranges::sort(list, {}, [](const MALL_INFO& product) {
      return std::tuple(product.displayOrder, -product.startDate, product.seq);
    });
}

std::vector<MALL_INFO> GUIPet_Shop::products() const {
  const auto list = dataList_.find(selectedMenuIndex_);
  return list == dataList_.end() ? std::vector<MALL_INFO>() : list->second;
}

void GUIPet_Shop::UpdateContent() {
  UpdateData();
  std::vector<int32_t> menus;
  for (const auto& [menu, list] : dataList_) menus.push_back(menu);
  scrollViewMenu_.set(std::move(menus));
  scrollViewItem_.set(products());
}

void GUIPet_Shop::select(int32_t menu) {
  selectedMenuIndex_ = menu;
  scrollViewMenu_.refresh();
  scrollViewItem_.set(products());
}

}  // namespace
