#include "commerce/shop/wallet_row.h"

#include "app/player_status.h"
#include "commerce/shared/mall_requests.h"
#include "commerce/shared/mall_rules.h"
#include "commerce/shop/wallet_mall.h"
#include "data/tables/data_manager.h"
#include "items/purchase_dialogs.h"
#include "items/wallet_checks.h"
#include "text/string_manager.h"
#include "ui/kit.h"
#include "ui/popup_types.h"

namespace {

const WALLET_MALL_INFO* productOf(const MALL_INFO& entry) {
  if (entry.mallType != Define::MALL_TYPE::MALL_TYPE_WALLET) return nullptr;
  return data::firstWhere(tables()._walletMallMap.find(entry.mallIndex),
                          [&](const auto& row) { return row.productID == entry.productID; });
}

std::string nameOf(const WALLET_MALL_INFO& product) {
  return StringManager::GetDisplayString(product.nameIndex, product.rewardItemType, -1,
                                         product.rewardItemValue);
}

bool hasGradeFor(const WALLET_MALL_INFO& product) { return util::vipGrade() >= product.vipGrade; }

void buy(const MALL_INFO& entry, const WALLET_MALL_INFO& product) {
  if (util::isSoldOut(entry)) return PopupManager::ShowToastID("TIME_OVER_SELLING_ITEM");
  if (!hasGradeFor(product)) return PopupManager::ShowToastID("s_VIP_level");
  if (util::CheckWallet(Define::ITEM_TYPE::ITEM_TYPE_CASH, product.cashPrice[util::purchaseIndex(entry)]))
    NetworkProcess::Send_CG_BUY_WALLET_MALL(entry.seq, entry.productID);
}

const TemplateClass<ITEM_walletmall_list> row{"ITEM_walletmall_list", "WALLETMALL_LIST"};

}  // namespace

void ITEM_walletmall_list::Show(const MALL_INFO& entry) {
  const WALLET_MALL_INFO* product = productOf(entry);
  if (!product) return;
  items::onTap(*purchase_, *this, [this] { OnButton_SHOP_LIST(); });
  uiLabelItemName_->setText(nameOf(*product));
  uiTextureItem_->setPath(
      StringManager::GetFullTextureName(UITEXTURE_PATH_TYPE::SHOP, product->displayResource));
  uiLabelPrice_->setText(
      StringManager::GetStringThousandMarking(product->cashPrice[util::purchaseIndex(entry)]));
  uiTextureVipLimit_->setPath(product->vipGrade >= 1 ? StringManager::GetTextureNameVIP(product->vipGrade)
                                                     : "");
  count_->setActive(entry.buyLimit >= 1);
  goSoldOut_->setActive(util::isSoldOut(entry));
  uiLabelCount_->setText(text::of("Craft_MinMax_Count", allMall().userInfo(entry).buyCount, entry.buyLimit));
  goBonus_->setActive(false);
  const auto bonuses =
      allMall().bonusesOf(Define::PRODUCT_TYPE::PRODUCT_TYPE_WALLET_MALL, entry.mallIndex, entry.productID);
  if (bonuses.empty()) return;
  for (const REWARD_ITEM_INFO& reward : bonuses.front().bonusReward) {
    if (reward.reward_ItemType == 0) break;
    goBonus_->setActive(true);
    uiTextureBonusIco_->setPath(
        StringManager::GetTextureNameFromItemType(reward.reward_ItemType, reward.reward_iteminfoID));
    uiLabelBonusValue_->setText(
        strings().GetCountStringFromItemType(reward.reward_ItemType, reward.reward_iteminfo_value));
  }
}

void ITEM_walletmall_list::OnButton_SHOP_LIST() {
  const WALLET_MALL_INFO* product = productOf(item());
  if (!product) return;
  if (!hasGradeFor(*product)) return PopupManager::ShowToastID("s2653");
  const auto dialog = PopupManager::ShowPopupEx(
      {.popupType = PopupType::SHOP_BUY_FOOL,
       .message = util::withPrice(util::buyQuestion(nameOf(*product)), Define::ITEM_TYPE::ITEM_TYPE_CASH,
                                  product->cashPrice[util::purchaseIndex(item())]),
       .okAction = [entry = item(), product] { buy(entry, *product); }});
  if (dialog) dialog->get<POPUP_shop_buy_fool_popup>()->SetType(SHOP_SLOT_TYPES::WALLET);
}
