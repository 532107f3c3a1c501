#include "items/info/item_places.h"

#include "app/web_data_manager.h"
#include "data/records/records.h"
#include "data/records/rows_character.h"
#include "data/records/rows_collection.h"
#include "data/records/rows_decoration.h"
#include "data/records/rows_dice.h"
#include "data/records/rows_duelist.h"
#include "data/records/rows_gacha.h"
#include "data/records/rows_goods.h"
#include "data/records/rows_guild_activity.h"
#include "data/records/rows_imprint.h"
#include "data/records/rows_item.h"
#include "data/records/rows_map_tuning.h"
#include "data/records/rows_mastery.h"
#include "data/records/rows_pet.h"
#include "data/records/rows_skillcard.h"
#include "data/tables/data_manager.h"
#include "engine/text_parts.h"
#include "text/display_names.h"
#include "text/text_of.h"
#include "text/token_texts.h"

using enum Define::ITEM_TYPE::Type;

namespace {

constexpr int32_t allOfTheType = -1;  // the id of a hint that stands for every item that has none of its own

struct Hint {
  std::string description = {}, places = {};
};

Hint of(const auto* row) {
  return row ? Hint{row->itemGetPlaceInfoDesc.str(), row->itemGetPlaceInfoID.str()} : Hint{};
}

template <class Row>
Hint of(const Row* row, auto field) {
  return row ? Hint{(row->*field).str()} : Hint{};
}

Hint of(const ITEM_GET_INFO& row) { return {row.itemDesc, row.itemGetPlaceInfoID}; }

Hint ofGachaTicket(int32_t id) {
  const auto* row = data::firstWhere(tables()._lstGachaTicketInfo,
                                     [&](const GACHA_TICKET_INFO& one) { return one.ticketID == id; });
  if (!row) return {};
  const std::string key = row->descStringIndex.str();
  return {key.starts_with("##") ? util::GetGachaTicketString(key, *row) : key};
}

Hint ofCapsule(int32_t chapter) {
  const RESEARCH_NOTE* note = util::GetResearchNoteIndexZero(chapter);
  if (!note) return {};
  const int32_t opener = note->m_unlock_type;
  const char* key = opener == ITEM_TYPE_CHARACTER   ? "capsule_char_desc"
                    : opener == ITEM_TYPE_DICE      ? "capsule_dice_desc"
                    : opener == ITEM_TYPE_SKILLCARD ? "capsule_skill_desc"
                    : opener == ITEM_TYPE_GOODS     ? "capsule_goods_desc"
                                                    : "capsule_other_desc";
  return {text::of(key, util::GetResearchNoteDesc(*note, 0))};
}

Hint ofPetItem(const PET_ITEM_DATA* row) { return row ? Hint{util::describePetItem(*row)} : Hint(); }

Hint fromItsOwnRow(int32_t type, int32_t id) {
  switch (type) {
    case ITEM_TYPE_CHARACTER:
      return of(tables()._itemCharacterMap.find(id));
    case ITEM_TYPE_DICE:
      return of(tables()._itemDiceMap.find(id));
    case ITEM_TYPE_SKILLCARD:
      return of(tables()._itemSkillCardMap.find(id));
    case ITEM_TYPE_CHARACTER_TICKET:
      return of(tables()._itemCharacterTicketMap.find(id));
    case ITEM_TYPE_SKILLCARD_TICKET:
      return of(tables()._itemSkillcardTicketMap.find(id));
    case ITEM_TYPE_DICE_DUST:
      return of(tables()._itemDiceDustMap.find(id));
    case ITEM_TYPE_CHANNEL_TICKET:
      return of(tables()._itemChannelTicketMap.find(id), &ITEM_CHANNEL_TICKET::descIndex);
    case ITEM_TYPE_RANDOM_BOX:
      return of(tables()._itemRandomBoxtMap.find(id));
    case ITEM_TYPE_GOODS:
      return of(tables()._itemGoodsMap.find(id));
    case ITEM_TYPE_GOODS_TICKET:
      return of(tables()._itemGoodsTicketMap.find(id));
    case ITEM_TYPE_CRAFT:
      return of(tables()._item_craft_map.find(id));
    case ITEM_TYPE_SELECT_BOX:
      return of(tables()._itemSelectionBoxMap.find(id));
    case ITEM_TYPE_SKILLCARD_IMPRINT:
    case ITEM_TYPE_GOODS_IMPRINT:
      return of(
          data::firstWhere(tables().ImprintMaterialInfos, [&](const auto& row) { return row.id == id; }),
          &IMPRINT_MATERIAL_INFO::desc);
    case ITEM_TYPE_SKILLCARD_IMPRINT_TICKET:
    case ITEM_TYPE_GOODS_IMPRINT_TICKET:
      return of(data::firstWhere(tables().ImprintTicketInfos,
                                 [&](const auto& row) { return row.iteminfoID == id; }));
    case ITEM_TYPE_GACHA_TICEKT:
      return ofGachaTicket(id);
    case ITEM_TYPE_CAPSULE:
      return ofCapsule(id);
    case ITEM_TYPE_BADGE:
      return {text::format("badge_{0}_desc", id)};
    case ITEM_TYPE_BADGE_GACHA_TICKET:
      return {std::string(Define::BADGE_TICKET_DESC)};
    case ITEM_TYPE_WORLDRUN_POWER:
      return {"Worldrun_power_desc"};
    case ITEM_TYPE_MEMBERSHIP_POINT:
      return {"membership_class_point_desc"};
    case ITEM_TYPE_GUILD_USER_COIN:
    case ITEM_TYPE_GUILD_COMMON_COIN:
    case ITEM_TYPE_GUILD_DISPATCH_CHANGE_COIN:
      return of(tables().GetGuildDispatchCoin(type, 1), &GUILD_DISPATCH_COIN_INFO::desc);
    case ITEM_TYPE_FRAGMENT:
      return of(tables()._dicMasteryInfo.find(id), &MASTERY_INFO::_fragmentDesc);
    case ITEM_TYPE_MASTERY_MASTER_FRAGMENT:
      return of(tables()._dicMasteryMasterFragment.find(id), &MASTERY_MASTER_FRAGMENT::fragmentDesc);
    case ITEM_TYPE_FREE_ENCHANT: {
      const auto* ticket = tables().GetDuelistFreeTicket(id);
      return {ticket ? ticket->rewardItem.messageIndex.str() : ""};
    }
    case ITEM_TYPE_PET_EGG:
      return of(tables().PetEggDatas.find(id), &PET_EGG_DATA::desc);
    case ITEM_TYPE_PET:
      return of(tables().PetDatas.find(id), &PET_DATA::lobbyPetDesc);
    case ITEM_TYPE_PET_LANGUAGE:
      return of(tables().PetLangInfo.find(id), &PET_LANG_INFO::desc);
    case ITEM_TYPE_PET_SKILLBOOK:
    case ITEM_TYPE_PET_TOY:
    case ITEM_TYPE_PET_FOOD:
      return ofPetItem(tables().PetItems.find(id));
    case ITEM_TYPE_DECORATION:
      return of(tables().DecorationItems.find(id), &DECORATION_ITEM_DATA::itemDesc);
    case ITEM_TYPE_MEDAL:
    case ITEM_TYPE_MEDAL_LOWER:
      return of(tables().MedalItems.find(type), &MEDAL_ITEM_DATA::itemDescIndex);
    case ITEM_TYPE_BLOCK_PIECE:
    case ITEM_TYPE_LANDMARK_TICKET:
    case ITEM_TYPE_LANDMARK_EXP:
    case ITEM_TYPE_LANDMARK_BRICK:
      return of(tables().MapTuningItems.find(type), &MEDAL_ITEM_DATA::itemDescIndex);
    default:
      return {};
  }
}

}  // namespace

std::optional<ItemPlaceInfo> GetItemPlaceInfo(ItemKind itemType, int32_t itemInfoID) {
  const ITEM_GET_INFO* listed = tables().GetItemGetInfo(itemType, itemInfoID);
  if (!listed) listed = WebDataManager::instance().GetItemGetInfo(itemType, itemInfoID);
  Hint hint = listed ? of(*listed) : fromItsOwnRow(itemType, itemInfoID);
  if (!listed && hint.description.empty() && hint.places.empty()) {
    listed = tables().GetItemGetInfo(itemType, allOfTheType);
    if (!listed) return {};
    hint = of(*listed);
  }

  ItemPlaceInfo info;
  if (!hint.description.empty()) info._itemGetPlaceInfoDesc = text::of(hint.description);
  if (!hint.places.empty())
    for (const std::string_view place : engine::filledParts(hint.places, ","))
      info._lstItemGetPlaceInfoID.emplace_back(place);
  return info;
}
