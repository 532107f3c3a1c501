// The shop for expeditions' coins: a tab for each kind of coin.
#include "data/tables/data_manager.h"
#include "items/icons/alltype_icon.h"
#include "items/item_info.h"
#include "items/owned/inventory.h"
#include "items/purchase_dialogs.h"
#include "modes/expedition/expedition_manager.h"
#include "net/messages/expedition.h"
#include "text/string_manager.h"
#include "ui/kit.h"
#include "ui/replies.h"

namespace {

using Product = EXPEDITION_SHOP_INFO;

// The price rises with each purchase, up to the last one of the row.
int64_t priceOf(const Product& product) {
  const size_t next = std::max(expedition().bought(product.id), 0);
  return product.buyItemValue[std::min(next, product.buyItemValue.size() - 1)];
}
bool isLimited(const Product& product) { return product.buyCount >= 0; }
bool isSoldOut(const Product& product) {
  const int32_t bought = expedition().bought(product.id);
  return isLimited(product) && bought > 0 && bought >= product.buyCount;
}
Refusal whyNotBuy(const Product& product) {
  if (inventory().GetOtherItemCount(product.buyItemType, product.buyItemId) < priceOf(product))
    return Refusal::toast("s_less_expedition_coin");
  return isSoldOut(product) ? Refusal::toast("s_expedition_buycount_over") : Refusal();
}
std::string nameOf(const Product& product) {
  return StringManager::GetDisplayString(product.nameStr.view(), product.rewardItem);
}

class ITEM_expedition_shop_list : public ListRow<const Product*> {
 public:
  void Show(const Item& item) override;
  void onBuy(std::function<void()> buy) { items::onTap(*goBtnBuy_, *this, std::move(buy)); }

 private:
  using Part = items::Part;
  Part alltypeProduct_{this, "Anchor/ItemInfo/PI_ALLTYPE"}, goBtnInfo_{this, "Anchor/btn_view"},
      goBtnInfoList_{this, "Anchor/btn_view_list"}, goBtnBuy_{this, "Anchor/btn_purchase"},
      goCount_{this, "Anchor/count"}, goComplete_{this, "Anchor/complete"};
  Bound<widget::Label> lblName_{this, "Anchor/ItemInfo/ItemName/lblItemName"}, amount_{this, "Anchor/amount"},
      lblBuyCount_{this, "Anchor/count/Label"}, lblPrice_{this, "Anchor/btn_purchase/lblPrice"};
  Bound<widget::Texture> texturePrice_{this, "Anchor/btn_purchase/icon_coin"};
  Countdown lblRemainTime_{this, "Anchor/day/Label"};
};
const TemplateClass<ITEM_expedition_shop_list> row{"ITEM_expedition_shop_list", "EXPEDITION_SHOP_LIST"};

void ITEM_expedition_shop_list::Show(const Item& item) {
  const Product& product = *item;
  goComplete_->setActive(isSoldOut(product));
  lblName_->setText(nameOf(product));
  goCount_->setActive(isLimited(product));
  lblBuyCount_->setText(text::format("{0} / {1}", expedition().bought(product.id), product.buyCount));
  lblPrice_->setText(StringManager::GetStringThousandMarking(priceOf(product)));
  texturePrice_->setPath(StringManager::GetTextureNameFromItemType(product.buyItemType, product.buyItemId));
  ITEM_alltype_icon& icon = ITEM_alltype_icon::at(*alltypeProduct_);
  icon.Initialize(product.rewardItem);
  icon.OffBtnView();
  const int64_t amount = product.rewardItem.reward_iteminfo_value;
  amount_->setText(
      amount > 1 ? strings().GetCountStringFromItemType(product.rewardItem.reward_ItemType, amount) : "");

  const auto package = product.rewardItem.reward_ItemType >= 0 ? util::IsPackage(product.rewardItem)
                                                               : util::PACKAGE_TYPE::DETAIL;
  goBtnInfo_->setActive(package == util::PACKAGE_TYPE::INFO);
  goBtnInfoList_->setActive(package == util::PACKAGE_TYPE::DETAIL);
  for (const Part* view : {&goBtnInfo_, &goBtnInfoList_})
    items::onTap(**view, *this, [item] { util::OnPackageOrItemGetInfo(item->rewardItem); });
  if (const auto* window = expedition().shopWindow())
    lblRemainTime_.until(window->endDate, Countdown::colouredDaysOrClock);
}

class POPUP_shop_popup_expedition : public POPUP_Base {
 public:
  void OnInitialized() override;

 private:
  void SetTabInfo(int32_t index);
  void showCoins();
  engine::Routine buy(const Product* product);

  Tabs<int32_t> tabButton_{this,
                           {{0, "tab_6/tab_0"},
                            {1, "tab_6/tab_1"},
                            {2, "tab_6/tab_2"},
                            {3, "tab_6/tab_3"},
                            {4, "tab_6/tab_4"},
                            {5, "tab_6/tab_5"}}};
  BoundList<widget::Texture> coins_{this, "tab_6/tab_{0..5}/coin"};
  Bound<widget::Texture> coin_{this, "purse/coin"};
  Bound<widget::Label> held_{this, "purse/label"};
  Rows<ITEM_expedition_shop_list> gridReuse_{this, "ScrollView", "Prefab/EXPEDITION_SHOP_LIST"};
};
using Shop = POPUP_shop_popup_expedition;
const Popup<Shop> registered{"POPUP_shop_popup_expedition"};

void Shop::OnInitialized() {
  POPUP_Base::OnInitialized();
  InitBack([this] { Close(); });
  for (int32_t i = 0; i < int32_t(coins_.size()); ++i)
    if (const auto* step = tables()._expeditionInfoDataMap.find(i))
      coins_[i]->setPath(StringManager::GetTextureNameFromItemType(step->rewardItemType, step->rewardItemId));
  gridReuse_.decorate = [this](ITEM_expedition_shop_list& shown) {
    shown.onBuy([this, product = shown.item()] { start(buy(product), "buy"); });
  };
  tabButton_.opened = [this](int32_t index) { SetTabInfo(index); };
  const auto showAnew = [this](const auto&) {
    gridReuse_.refresh();
    showCoins();
  };
  on<P_GC_REFRESH_EXPEDITION_SHOP_BUY_LIST>(*this, showAnew);
  on<P_GC_EXPEDITION_INFO>(*this, showAnew);
  listen(engine::changesOf(&ExpeditionManager::coins), [this] { showCoins(); });
  tabButton_.open(0);
}

void Shop::SetTabInfo(int32_t index) {
  std::vector<const Product*> products;
  for (const Product& product : tables()._expeditionShopInfoMap.find(index)) products.push_back(&product);
  std::ranges::stable_sort(products, {}, &Product::displayOrder);
  gridReuse_.set(std::move(products));
  showCoins();
}

void Shop::showCoins() {
  if (const auto* step = tables()._expeditionInfoDataMap.find(tabButton_.current())) {
    coin_->setPath(StringManager::GetTextureNameFromItemType(step->rewardItemType, step->rewardItemId));
    held_->setText(StringManager::GetStringThousandMarking(
        inventory().GetOtherItemCount(step->rewardItemType, step->rewardItemId)));
  }
}

engine::Routine Shop::buy(const Product* product) {
  if (refused(whyNotBuy(*product)) ||
      !co_await confirm(util::withPrice(text::of("s_expedition_shop_check", nameOf(*product)),
                                        product->buyItemType, priceOf(*product), product->buyItemId)))
    co_return;
  NetworkProcess::Send_CG_BUY_EXPEDITION_SHOP(product->id);
}

}  // namespace
