#include "items/item_info.h"

#include "data/records/records.h"
#include "data/records/rows_character.h"
#include "data/records/rows_collection.h"
#include "data/records/rows_decoration.h"
#include "data/records/rows_gacha.h"
#include "data/records/rows_goods.h"
#include "data/records/rows_pet.h"
#include "data/records/rows_rank.h"
#include "data/records/rows_skillcard.h"
#include "data/tables/data_manager.h"
#include "engine/log.h"
#include "items/pet_language_arg.h"
#include "text/item_face.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"

using enum Define::ITEM_TYPE::Type;

namespace {

constexpr std::array packageTypes{
    ITEM_TYPE_CHARACTER, ITEM_TYPE_CHARACTER_TICKET, ITEM_TYPE_SKILLCARD,      ITEM_TYPE_SKILLCARD_TICKET,
    ITEM_TYPE_GOODS,     ITEM_TYPE_GOODS_TICKET,     ITEM_TYPE_CHANNEL_TICKET, ITEM_TYPE_RANDOM_BOX,
    ITEM_TYPE_INSTANCE,  ITEM_TYPE_DICE_DUST,        ITEM_TYPE_MILEAGE_POINT,  ITEM_TYPE_SELECT_BOX};

// The popup that lists what a ticket can give. A -1 in the list keeps it a secret.
std::optional<PopupType::Type> contentsPopup(const REWARD_ITEM_INFO& reward) {
  const auto listed = [&](const auto& details, PopupType::Type popup) -> std::optional<PopupType::Type> {
    const auto* detail = details.find(reward.reward_iteminfoID);
    if (!detail || std::ranges::count(detail->lstTicketContainsID, -1) > 0) return {};
    return popup;
  };
  switch (reward.reward_ItemType) {
    case ITEM_TYPE_CHARACTER_TICKET:
      if (ticketForOneCharacter(reward.reward_iteminfoID)) return {};
      return listed(tables()._mapTicketDetail_Character, PopupType::CHARACTER_TICKET_INFO);
    case ITEM_TYPE_SKILLCARD_TICKET:
      return listed(tables()._mapTicketDetail_SkillCard, PopupType::LUXURY_SHOP_SKILL_INFO);
    case ITEM_TYPE_GOODS_TICKET:
      return listed(tables()._mapTicketDetail_Goods, PopupType::LUXURY_SHOP_GOODS_INFO);
    default:
      return {};
  }
}

// Opens the item's information, or for a ticket that of its character.
void showItself(const REWARD_ITEM_INFO& reward, int64_t ownerId) {
  const int32_t type = reward.reward_ItemType, id = reward.reward_iteminfoID;
  if (const auto* ticket = type == ITEM_TYPE_CHARACTER_TICKET ? ticketForOneCharacter(id) : nullptr)
    return util::ShowPopupItemGetInfo(ITEM_TYPE_CHARACTER, ticket->itemCharacterID,
                                      ticket->itemCharacterGrade);
  switch (type) {
    case ITEM_TYPE_CHARACTER:
      return util::ShowPopupItemGetInfo(type, id, int32_t(reward.reward_iteminfo_value));
    case ITEM_TYPE_SKILLCARD: {
      const auto* card = tables()._itemSkillCardMap.find(id);
      if (!card) return engine::logError("Didn't find SkillCard Data");
      return util::ShowPopupItemGetInfo(type, id, card->level, 1, ownerId);
    }
    case ITEM_TYPE_GOODS: {
      const auto* goods = tables()._itemGoodsMap.find(id);
      if (!goods) return engine::logError("Didn't find Goods Data");
      return util::ShowPopupItemGetInfo(type, id, goods->grade);
    }
    default:
      util::ShowPopupItemGetInfo(type, id);
  }
}

}  // namespace

namespace util {

PACKAGE_TYPE IsPackage(const REWARD_ITEM_INFO& reward) {
  if (std::ranges::count(packageTypes, reward.reward_ItemType) == 0) return PACKAGE_TYPE::NONE;
  return contentsPopup(reward) ? PACKAGE_TYPE::DETAIL : PACKAGE_TYPE::INFO;
}

bool hasListedContents(const REWARD_ITEM_INFO& reward) {
  if (reward.reward_ItemType == ITEM_TYPE_SELECT_BOX)
    return !tables().GetSelectionBoxProbMapByProbIndex(reward.reward_iteminfoID).empty();
  return reward.reward_ItemType == ITEM_TYPE_SKILLCARD_TICKET &&
         tables()._mapTicketDetail_SkillCard.contains(reward.reward_iteminfoID);
}

bool OnPackage(const REWARD_ITEM_INFO& reward, int64_t ownerId) {
  if (IsPackage(reward) == PACKAGE_TYPE::NONE) return false;
  const auto popup = contentsPopup(reward);
  if (!popup)
    showItself(reward, ownerId);
  else if (!PopupManager::GetPopupRoot(*popup))
    PopupManager::ShowPopupEx({.popupType = *popup, .arg = reward.reward_iteminfoID});
  return true;
}

void OnPackageOrItemGetInfo(const REWARD_ITEM_INFO& reward, int64_t ownerId) {
  if (OnPackage(reward, ownerId)) return;
  const int32_t type = reward.reward_ItemType, id = reward.reward_iteminfoID;
  if (type == ITEM_TYPE_PET_LANGUAGE)
    return void(PopupManager::ShowPopupEx(
        {.popupType = PopupType::PET_LANG_INFO_EQUIP, .arg = PetLanguageArg{tables().PetLangInfo.find(id)}}));
  if (type == ITEM_TYPE_DECORATION) {
    const auto* row = tables().DecorationItems.find(id);
    if (!row || ShowPopupCustomDecorate(row->type, row->id)) return;
  }
  ShowPopupItemGetInfo(type, id, int32_t(reward.reward_iteminfo_value), 1, ownerId);
}

void ShowPopupItemGetInfo(ItemKind itemType, int32_t itemInfoID, int32_t grade, int32_t level,
                          int64_t ownerId) {
  PopupManager::ShowPopupEx({.popupType = PopupType::ITEM_GET_INFO,
                             .arg = ItemGetInfoArg{itemType, itemInfoID, grade, level, ownerId}});
}

bool ShowPopupCustomDecorate(DecoKind decoType, int32_t itemId) {
  const auto* row = tables().DecorationItems.find(itemId);
  const bool isBackground = decoType == Define::DECO_TYPE::BACKGROUND;
  if (!row || row->type != decoType || (!isBackground && decoType != Define::DECO_TYPE::CHARACTER_SKIN))
    return false;
  PopupManager::ShowPopupEx(
      {.popupType = isBackground ? PopupType::PREVIEW_LOBBY_BACKGROUND : PopupType::PREVIEW_CHARACTER_SKIN,
       .arg = itemId});
  return true;
}

void ShowPackagePopup(std::vector<REWARD_ITEM_INFO> rewards, std::string packageName) {
  PopupManager::ShowPopupEx({.popupType = PopupType::COMMON_POPUP_PACKAGE_INFO,
                             .arg = PackageInfoArg{std::move(rewards), std::move(packageName)}});
}

}  // namespace util
