#include "commerce/offers/popup_store_helper.h"

#include <boost/json.hpp>
#include <set>

#include "app/game_global.h"
#include "app/player_status.h"
#include "commerce/billing/billing_requests.h"
#include "commerce/shared/mall_rules.h"
#include "commerce/shop/account_requests.h"
#include "commerce/shop/paid_services.h"
#include "core/mlog.h"
#include "core/resource_manager.h"
#include "core/saved.h"
#include "core/time_manager.h"
#include "data/records/received_json.h"
#include "data/records/rows_dice.h"
#include "data/records/rows_item.h"
#include "data/records/rows_mall.h"
#include "data/records/rows_shop.h"
#include "data/records/rows_skillcard.h"
#include "data/records/stars_of_grade.h"
#include "data/tables/data_manager.h"
#include "data/tables/store_products.h"
#include "data/tables/ui_define.h"
#include "engine/text_parts.h"
#include "items/owned/inventory.h"
#include "net/messages/offers.h"
#include "ui/gui_manager.h"
#include "ui/news.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/scene_message_ex.h"

using enum Define::ITEM_TYPE::Type;

namespace {

std::vector<std::string_view> listed(std::string_view text) { return engine::filledParts(text, ";"); }

int32_t GetLangType(std::string_view code) {
  constexpr std::string_view codes[] = {"KO", "EN", "JP", "CH", "TW", "VI", "TH", "ID", "MS", "RU"};
  return int32_t(std::ranges::find(codes, code) - std::begin(codes));
}

bool CheckEquipDiceCondition(int32_t condition, bool isVip) {
  enum For : int32_t { everybody, otherDice, vipDice };
  return condition == everybody || condition == (isVip ? vipDice : otherDice);
}

constexpr int32_t doesNotFit = -1, waits = -2;

// The stars of all cards in the deck together. None when the table lacks a card; an empty slot counts as such
// a card.
std::optional<int32_t> deckLevels() {
  int32_t sum = 0;
  for (const USER_ITEM_SKILL& card : global().EquipInfo.skillList.skillList) {
    const auto* row = tables().GetItemInfo<ITEM_SKILLCARD>(card.iteminfo_skill_ID);
    if (!row) {
      MLog::LogWarning("Invalid skill ID:" + std::to_string(card.iteminfo_skill_ID));
      return {};
    }
    sum += row->level;
  }
  return sum;
}

bool ownsProhibited(const IAP_POPUP_STORE_INFO& row) {
  const auto names = [](std::string_view ids, int32_t id) {
    const auto all = listed(ids);
    return std::ranges::count(all, std::to_string(id)) > 0;
  };
  const std::string_view cards = row.lstProhibitedSkillcardID.view(), goods = row.lstProhibitedGoodsID.view();
  return (cards != "0" &&
          std::ranges::any_of(inventory()._skillCardList,
                              [&](const auto& card) { return names(cards, card->iteminfo_skill_ID()); })) ||
         (goods != "0" && std::ranges::any_of(inventory()._lstGoods, [&](const auto& one) {
            return one->_itemGoodsOrigin() && names(goods, one->_itemGoodsOrigin()->itemInfoID);
          }));
}

int32_t CheckTermStoreInfo(int32_t appearCondition, const IAP_POPUP_STORE_INFO& row) {
  if (global().currentScene != row.appearSceneType || row.appearCondition != appearCondition)
    return doesNotFit;
  const auto levels = deckLevels();
  if (!levels) return doesNotFit;
  const auto lies = [](int64_t value, int64_t least, int64_t most) {
    return value >= least && value <= most;
  };
  const USER_ITEM_CHARACTER& character = global().EquipInfo.character;
  const USER_ITEM_DICE& dice = global().EquipInfo.dice;
  const auto* diceRow = tables().GetItemInfo<ITEM_DICE>(dice.iteminfo_dice_ID);
  const int32_t characterLevel =
      Character::ExpToLevel(character.iteminfo_char_ID, character.grade, character.exp);
  const bool fits =
      lies(util::vipGrade(), row.vipLevelMin, row.vipLevelMax) &&
      lies(global().GetMyLevel(), row.userLevelMin, row.userLevelMax) &&
      lies(starsOfGrade(character.grade), row.equipCharGradeMin, row.equipCharGradeMax) &&
      lies(characterLevel, row.equipCharLevelMin, row.equipCharLevelMax) &&
      lies(std::ssize(inventory()._characterList), row.ownCharCountMin, row.ownCharCountMax) &&
      lies(dice.ShownGrade(), row.equipDiceGradeMin, row.equipDiceGradeMax) &&
      lies(*levels, row.equipSkillGradeSumMin, row.equipSkillGradeSumMax) &&
      lies(std::ssize(inventory()._skillCardList), row.ownSkillCountMin, row.ownSkillCountMax) &&
      lies(global().WalletInfo.vey_value, row.veyMin, row.veyMax) &&
      CheckEquipDiceCondition(row.equipDiceCondition, diceRow && diceRow->isVip == 1);
  if (!fits) return doesNotFit;

  const BillingState& billing = billingState();
  const bool hasPaidEnough = row.chargingCost == 0 || billing._total_billing_value > float(row.chargingCost);
  if (!hasPaidEnough || now() <= billing._last_billing_date + row.chargingTime) return doesNotFit;
  const auto languages = listed(row.lstDisplayLangType.view());
  if (std::ranges::count(languages, ResourceManager::LangType(), GetLangType) == 0 || ownsProhibited(row))
    return doesNotFit;

  using IapPopupStoreHelper::boughtUntil, IapPopupStoreHelper::closedUntil;
  const int32_t end = std::max(closedUntil.of(row.storeInfoID).get(), boughtUntil.of(row.storeInfoID).get());
  return now() >= end ? row.storeInfoID : waits;
}

// If the offer was seen or bought recently, the next one of its chain is taken.
int32_t CheckBoughtIapPopup(int32_t appearCondition, std::span<const IAP_POPUP_STORE_INFO> all,
                            const IAP_POPUP_STORE_INFO* row) {
  std::set<int32_t> passed;
  while (row && passed.insert(row->storeInfoID).second) {
    const int32_t found = CheckTermStoreInfo(appearCondition, *row);
    if (found != waits) return found;
    row = data::firstWhere(
        all, [next = row->nextAppearStoreInfoID](const auto& one) { return one.storeInfoID == next; });
  }
  return doesNotFit;
}

bool CheckShowCommon(const POPUP_STORE_INFO& info) {
  const int32_t level = global().GetMyLevel();
  return info.scene == global().currentScene && level >= info.minLevel && level <= info.maxLevel &&
         util::vipGrade() >= info.minVip && util::vipGrade() <= info.maxVip &&
         util::IsUserTypeCheck(info.userType);
}

bool CheckShowEnterScene(const POPUP_STORE_INFO& info) {
  return CheckShowCommon(info) && info.clientConditionType == IAP_POPUP_STORE_APPEAR_CONDITION::ENTER_SCENE;
}

bool CheckShowPopup(const POPUP_STORE_INFO& info) {
  if (!CheckShowCommon(info)) return false;
  if (info.clientConditionType != IAP_POPUP_STORE_APPEAR_CONDITION::POPUP_START_ITEM) return false;
  if (global().privilegeInfo.freeInstanceItemIAP || !global().curUserVipInfo) return false;
  const auto isMissing = [](const auto& item) {
    return tables().GetItemInfo<ITEM_INSTANCE>(item.iteminfoID_instance) &&
           inventory().GetOtherItemCount(ITEM_TYPE_INSTANCE, item.iteminfoID_instance) < 1;
  };
  return std::ranges::count_if(global().curUserVipInfo->instanceItem, isMissing) >= info.clientConditionValue;
}

bool canShowGuide() {
  return GUIManager::IsValidScene() && !PopupManager::GetPopupRoot(PopupType::POPUP_STORE_GUIDE);
}

const net::OnMessage opened{[](const P_GC_USER_POPUPSTORE& notice) {
  const int32_t id = notice.popupstoreID;
  if (!IapPopupStoreHelper::IsClientId(id) || !canShowGuide()) {
    pendingOffer()._popupStoreID = id;
    return;
  }
  IapPopupStoreHelper::ShowPopupStoreGuide(id, false, false);
  IapPopupStoreHelper::SavePopupstoreShownIndex(id);
}};

const engine::Fill atEntry{SceneMessageEx::offerAtEntry,
                           [] { IapPopupStoreHelper::ShowPopup(IapPopupStoreHelper::ENTER_SCENE); }};

}  // namespace

namespace IapPopupStoreHelper {

bool ShowPopupStore(int32_t appearCondition) {
  const int32_t id = GetStoreInfoID(appearCondition);
  return id >= 1 && ShowPopupStoreByStoreID(id);
}

int32_t GetStoreInfoID(int32_t appearCondition) {
  const auto all = tables().GetMapIapPopupStoreInfo(global().account_Seq);
  for (const IAP_POPUP_STORE_INFO& row : all) {
    if (row.searchIndex != 1) continue;
    if (const int32_t found = CheckBoughtIapPopup(appearCondition, all, &row); found != doesNotFit)
      return found;
  }
  return doesNotFit;
}

bool ShowPopupStoreByStoreID(int32_t storeID) {
  PopupStoreArg arg{._storeInfo = tables().GetIapPopupStoreInfo(storeID)};
  if (!arg._storeInfo) return false;
  const int32_t paid = arg._storeInfo->iap_package_productID, inGame = arg._storeInfo->shop_package_productID;
  if (paid > 0) arg._packageInfo = tables().iapPackageMap.find(paid);
  if (arg._packageInfo) {
    if (!util::CheckSubDollarPricing(*arg._packageInfo)) return false;
  } else {
    if (inGame >= 1) arg._shopPackageInfo = tables()._shopPackageInfoMap.find(inGame);
    if (!arg._shopPackageInfo) {
      MLog::LogWarning("IAP_POPUP_STORE Error. invalid Package_productID:" + std::to_string(paid) + ":" +
                       std::to_string(inGame));
      return false;
    }
  }
  return PopupManager::ShowPopupEx({.popupType = PopupType::IAP_POPUP_STORE, .arg = arg}) != nullptr;
}

std::vector<const IAP_POPUP_STORE_INFO*> GetAllPackageForAppleReview() {
  return data::allWhere(tables().GetMapIapPopupStoreInfo(global().account_Seq),
                        [](const IAP_POPUP_STORE_INFO&) { return true; });
}

// --- switched on at the server

bool ShowPopup(CHECK_TYPE checkType) {
  const std::vector<int32_t> shown = GetPopupStoreShownIndex();
  const auto isDue = checkType == ENTER_SCENE ? CheckShowEnterScene : CheckShowPopup;
  const POPUP_STORE_INFO* due =
      data::firstWhere(tables()._popupStoreDataList, [&](const POPUP_STORE_INFO& info) {
        return info.clientConditionType > 0 && std::ranges::count(shown, info.id) == 0 && isDue(info);
      });
  if (!due) return false;
  NetworkProcess::Send_CG_USER_ENABLE_POPUPSTORE(due->id);
  SavePopupstoreShownIndex(due->id);
  return true;
}

bool IsClientId(int32_t id) {
  const auto* info =
      data::firstWhere(tables()._popupStoreDataList, [id](const auto& row) { return row.id == id; });
  return info && info->clientConditionType > 0;
}

static const AccountSaved<std::string> shownIds{"{account}_POPUP_STORE_SHOWN_ID"};

std::vector<int32_t> GetPopupStoreShownIndex() {
  const std::string text = shownIds;
  if (text.empty()) return {};
  try {
    return boost::json::value_to<std::vector<int32_t>>(data::readJson(text, data::largeJson).at("_lstID"));
  } catch (const std::exception& error) {
    MLog::LogError(error.what());
    return {};
  }
}

void SavePopupstoreShownIndex(int32_t id) {
  std::vector<int32_t> ids = GetPopupStoreShownIndex();
  if (std::ranges::count(ids, id) == 0) ids.push_back(id);
  shownIds.set(boost::json::serialize(boost::json::object{{"_lstID", boost::json::value_from(ids)}}));
}

// --- the guide

void ShowPopupStoreGuide(int32_t storeID, bool isByMailBox, bool isSmartPopup) {
  if (!canShowGuide()) return;
  constexpr int32_t fromMailbox = 300, fromElsewhere = 301;
  const int32_t from = isByMailBox ? fromMailbox : fromElsewhere;
  shop::track(UIDefine::GAME_LOG_CATEGORY_TYPE::SHOW_POPUPSTORE, "none", from);
  showResult({.popupType = PopupType::POPUP_STORE_GUIDE,
              .arg = PopupStoreGuideArg{storeID, isSmartPopup},
              .gameLogEnter = from});
}

void ShowPopupStoreSmart(int32_t storeID, bool /*isByMailBox*/) {
  if (canShowGuide())
    PopupManager::ShowPopupEx(
        {.popupType = PopupType::POPUP_STORE_GUIDE, .arg = PopupStoreGuideArg{storeID, true}});
}

}  // namespace IapPopupStoreHelper
