#include "text/item_face.h"

#include "data/records/define.h"
#include "data/records/rows_character.h"
#include "data/records/rows_character_upgrade.h"
#include "data/records/rows_collection.h"
#include "data/records/rows_decoration.h"
#include "data/records/rows_dice.h"
#include "data/records/rows_duelist.h"
#include "data/records/rows_event.h"
#include "data/records/rows_gacha.h"
#include "data/records/rows_goods.h"
#include "data/records/rows_guild_activity.h"
#include "data/records/rows_imprint.h"
#include "data/records/rows_item.h"
#include "data/records/rows_map_tuning.h"
#include "data/records/rows_mastery.h"
#include "data/records/rows_membership.h"
#include "data/records/rows_pet.h"
#include "data/records/rows_skillcard.h"
#include "data/records/rows_skillcard_upgrade.h"
#include "data/tables/data_manager.h"
#include "text/string_manager.h"
#include "text/token_texts.h"

namespace {

using ITEM_TYPE = Define::ITEM_TYPE;

std::string str(std::string_view text) { return std::string(text); }
std::string moneyPicture(std::string_view picture) { return "/icon_group/icon_money/" + str(picture); }

// The rows of most items name these three columns in the same way.
ItemFace usual(std::string_view name, const auto& row, std::string_view standIn = {}) {
  return {str(name), str(row.mail_NameStringIndex), str(row.mail_DisplayResource), str(standIn)};
}

std::string pictureOf(const auto* row) { return row ? str(row->mail_DisplayResource) : std::string(); }

std::string textOf(std::string_view key) { return strings().GetString(key); }

std::string firstPart(std::string_view key) {
  while (key.starts_with("##")) key.remove_prefix(2);
  return str(key.substr(0, key.find("##")));
}

std::string without(std::string text, std::string_view part) {
  for (size_t at = text.find(part); at != text.npos; at = text.find(part)) text.erase(at, part.size());
  return text;
}

// Capsules that the list of hints knows have a text of their own. The others are called after what opens the
// research note that they belong to.
std::string capsuleName(int32_t itemInfoID) {
  if (tables().GetItemGetInfo(ITEM_TYPE::ITEM_TYPE_CAPSULE, itemInfoID))
    return textOf("capsule_" + std::to_string(itemInfoID));
  const RESEARCH_NOTE* note = util::GetResearchNoteIndexZero(itemInfoID);
  if (!note) return {};
  const std::string parts = without(std::string(note->m_unlock_desc), "##GRADE");
  const auto& ids = *note->m_listUnlockId;
  return util::GetResearchNoteDesc(note->m_unlock_type, ids.empty() ? -1 : ids[0], note->m_unlock_grade,
                                   parts + "##CAPSULE");
}

std::string capsulePicture(int32_t itemInfoID) {
  using Note = Define::NOTE_TYPE;
  switch (itemInfoID / Define::RESEARCH_NOTE_CHAPTER_SEED) {
    case Note::CHARACTER:
      return moneyPicture("common_icon_capsule_char");
    case Note::DICE:
      return moneyPicture("common_icon_capsule_dice");
    case Note::GOODS:
      return moneyPicture("common_icon_capsule_goods");
    case Note::SKILLCARD:
      return moneyPicture("common_icon_capsule_skill");
    case Note::GUILD:
      return moneyPicture("common_icon_capsule_guild");
    case Note::COMMON:
      return moneyPicture("common_icon_capsule");
    default:
      return {};
  }
}

// Items of these types all have one name and one picture.
struct FixedFace {
  int32_t itemType;
  std::string_view name, picture;
};
constexpr FixedFace fixedFaces[] = {
    {ITEM_TYPE::ITEM_TYPE_CASH, "s1978", "common_icon_cash_crystal"},
    {ITEM_TYPE::ITEM_TYPE_CASH_P, "s1978", "common_icon_cash_crystal"},
    {ITEM_TYPE::ITEM_TYPE_GOLD, "s1979", "common_icon_coin"},
    {ITEM_TYPE::ITEM_TYPE_VEY, "s1980", "common_icon_vey"},
    {ITEM_TYPE::ITEM_TYPE_DUST, "s1981", ""},
    {ITEM_TYPE::ITEM_TYPE_SOCIAL, "s1982", "common_icon_gp"},
    {ITEM_TYPE::ITEM_TYPE_PACKAGE, "s1991", ""},
    {ITEM_TYPE::ITEM_TYPE_DAY_PASS, "s1992", ""},
    {ITEM_TYPE::ITEM_TYPE_MILEAGE_POINT, "s2457", "luxury_icon"},
    {ITEM_TYPE::ITEM_TYPE_MYSTIC_POWDER, "s1290", "common_icon_powder"},
    {ITEM_TYPE::ITEM_TYPE_TOPAZ, "ITEM_TYPE_TOPAZ", "common_icon_cash_topaz"},
    {ITEM_TYPE::ITEM_TYPE_SKILLMIX_MILEAGE_POINT, "SKILLMIX_MILEAGE_NAME", "skillmix_mileage_icon"},
    {ITEM_TYPE::ITEM_TYPE_USER_EXP, "USER_EXP", "common_icon_exp"},
    {ITEM_TYPE::ITEM_TYPE_USER_GAMBLER_EXP, "USER_GAMBLER_EXP", "common_icon_exp_season"},
    {ITEM_TYPE::ITEM_TYPE_PLAYBOX_KEY, "playbox_key_name", "playbox_key"},
    {ITEM_TYPE::ITEM_TYPE_PLAYBOX_EVENT_KEY, "playbox_event_key_name", "playbox_event_key"},
    {ITEM_TYPE::ITEM_TYPE_EVENT_CASH, "ITEM_TYPE_EVENT_CASH", "common_icon_event_cash"},
    {ITEM_TYPE::ITEM_TYPE_MEMBERSHIP_POINT, "class_point", "common_icon_membership_cp"},
    {ITEM_TYPE::ITEM_TYPE_MATCHING_CARD_POINT, "mc_ticket", "mc_ticket"},
    {ITEM_TYPE::ITEM_TYPE_GUILD_RAID_TICKET, "raid_ticket_2", "common_icon_guildraid_ticket"},
    {ITEM_TYPE::ITEM_TYPE_TIME_OF_ANGUISH, "time_of_anguish_name", "common_icon_agony_medal"},
};

}  // namespace

const ITEM_CHARACTER_TICKET* ticketForOneCharacter(int32_t ticketId) {
  const ITEM_CHARACTER_TICKET* ticket = tables()._itemCharacterTicketMap.find(ticketId);
  return ticket && ticket->itemCharacterID > 0 ? ticket : nullptr;
}

std::string amountText(ItemKind itemType, int64_t amount) {
  return itemType == ITEM_TYPE::ITEM_TYPE_VEY ? MoneyTexts::GetStringFromMoney(amount)
                                              : text::format("{0:N0}", amount);
}

ItemFace itemFace(ItemKind itemType, int32_t itemInfoID, int64_t count) {
  if (const auto* fixed = std::ranges::find(fixedFaces, itemType, &FixedFace::itemType);
      fixed != std::end(fixedFaces))
    return {str(fixed->name), {}, fixed->picture.empty() ? "" : moneyPicture(fixed->picture), {}};

  const DEFAULT_RESOURCES_INFO& usualPictures = *tables().defaultResourcesInfo;
  switch (itemType) {
    case ITEM_TYPE::ITEM_TYPE_CHARACTER: {
      const auto* row = tables()._itemCharacterMap.find(itemInfoID);
      if (!row) return {"s1983"};
      const std::string grade = row->enchant_flag < 1 ? "" : "CHAR_GRADE_" + std::to_string(count);
      return {str(row->nameIndex), grade + "##NAME##COUNT"};
    }
    case ITEM_TYPE::ITEM_TYPE_DICE:
      if (const auto* row = tables()._itemDiceMap.find(itemInfoID)) return {str(row->nameIndex)};
      return {"s1984"};
    case ITEM_TYPE::ITEM_TYPE_SKILLCARD:
      if (const auto* row = itemInfoID == -1 ? nullptr : tables()._itemSkillCardMap.find(itemInfoID))
        return usual(row->nameStrID, *row, pictureOf(tables().DefaultItemSkillCard()));
      return {"s1985"};
    case ITEM_TYPE::ITEM_TYPE_CHARACTER_TICKET:
      if (const auto* row = tables()._itemCharacterTicketMap.find(itemInfoID))
        return usual(row->nameStringIndex, *row, usualPictures.characterPackPath);
      return {};
    case ITEM_TYPE::ITEM_TYPE_SKILLCARD_TICKET:
      if (const auto* row = tables()._itemSkillcardTicketMap.find(itemInfoID))
        return usual(row->nameStringIndex, *row, usualPictures.skillCardPackPath);
      return {};
    case ITEM_TYPE::ITEM_TYPE_INSTANCE:
      if (const auto* row = tables()._itemInstanceMap.find(itemInfoID))
        return usual(row->nameStringIndex, *row);
      return {"s1988"};
    case ITEM_TYPE::ITEM_TYPE_DICE_DUST_TICKET:
      if (const auto* row = tables()._itemDiceDustTicketMap.find(itemInfoID))
        return usual(row->nameStringIndex, *row);
      return {"s1989"};
    case ITEM_TYPE::ITEM_TYPE_SKILLCARD_MIX:
      if (const auto* row = tables()._itemskillcardMixMap.find(itemInfoID))
        return {str(row->mail_NameStringIndex), {}, moneyPicture(row->mail_DisplayResource)};
      return {"s1990"};
    case ITEM_TYPE::ITEM_TYPE_CHANGE_NICKNAME:
      if (const auto* row = tables()._itemChangeNickNameMap.find(itemInfoID))
        return usual(row->mail_NameStringIndex, *row);
      return {"s1993"};
    case ITEM_TYPE::ITEM_TYPE_DICE_DUST:
      if (const auto* row = tables()._itemDiceDustMap.find(itemInfoID))
        return usual(row->nameIndex, *row, pictureOf(tables().DefaultItemDiceDust()));
      return {"s1994"};
    case ITEM_TYPE::ITEM_TYPE_CHANNEL_TICKET:
      if (const auto* row = tables()._itemChannelTicketMap.find(itemInfoID))
        return usual(row->nameStringIndex, *row);
      return {"0"};
    case ITEM_TYPE::ITEM_TYPE_RANDOM_BOX:
      if (const auto* row = tables()._itemRandomBoxtMap.find(itemInfoID))
        return usual(row->nameIndex, *row, usualPictures.randomBoxPath);
      return {};
    case ITEM_TYPE::ITEM_TYPE_GOODS:
      if (const auto* row = tables()._itemGoodsMap.find(itemInfoID))
        return usual(row->name, *row, pictureOf(tables().DefaultItemGoods()));
      return {};
    case ITEM_TYPE::ITEM_TYPE_GOODS_TICKET:
      if (const auto* row = tables()._itemGoodsTicketMap.find(itemInfoID))
        return usual(row->nameStringIndex, *row, usualPictures.goodsPackPath);
      return {"ITEM_TYPE_GOODS_TICKET"};
    case ITEM_TYPE::ITEM_TYPE_CRAFT:
      if (const auto* row = tables()._item_craft_map.find(itemInfoID))
        return usual(row->nameIndex, *row, usualPictures.craftPath);
      return {};
    case ITEM_TYPE::ITEM_TYPE_SELECT_BOX:
      if (const auto* row = tables()._itemSelectionBoxMap.find(itemInfoID))
        return usual(row->nameIndex, *row);
      return {};

    case ITEM_TYPE::ITEM_TYPE_SKILLENCHANT_MATERIAL:
      if (const auto* row = tables().GetSkillEnchantMaterial(itemInfoID))
        return {str(row->nameStringIndex), str(row->mailStringIndex), str(row->displayResource)};
      return {};
    case ITEM_TYPE::ITEM_TYPE_SKILLENCHANT_TICKET:
      if (const auto* row = tables().GetItemSkillEnchantTicket(itemInfoID))
        return {str(row->mailStringIndex), {}, str(row->displayResource)};
      return {};
    case ITEM_TYPE::ITEM_TYPE_SKILLCARD_TRANSCEND_TICKET:
      if (const auto* row = data::firstWhere(tables()._skillCardTranscendTicketInfoList,
                                             [&](auto& ticket) { return ticket.id == itemInfoID; }))
        return {firstPart(row->mailNameStringIndex), {}, str(row->mailDisplayResource)};
      return {};
    case ITEM_TYPE::ITEM_TYPE_CHAR_TRANSCEND_TICKET:
      if (const auto* row = data::firstWhere(tables()._charTranscendTicketInfo, [&](auto& ticket) {
            return ticket.itemInfo.reward_iteminfoID == itemInfoID;
          }))
        return {str(row->itemInfo.nameIndex), str(row->mailNameStringIndex), str(row->mailDisplayResource)};
      return {"ITEM_TYPE_CHAR_TRANSCEND_TICKET"};
    case ITEM_TYPE::ITEM_TYPE_SKILLCARD_IMPRINT:
    case ITEM_TYPE::ITEM_TYPE_GOODS_IMPRINT:
      if (const auto* row = data::firstWhere(tables().ImprintMaterialInfos,
                                             [&](auto& material) { return material.id == itemInfoID; }))
        return {str(row->name), {}, str(row->displayResource)};
      return {};
    case ITEM_TYPE::ITEM_TYPE_SKILLCARD_IMPRINT_TICKET:
    case ITEM_TYPE::ITEM_TYPE_GOODS_IMPRINT_TICKET:
      if (const auto* row = data::firstWhere(tables().ImprintTicketInfos,
                                             [&](auto& ticket) { return ticket.iteminfoID == itemInfoID; }))
        return usual(row->nameStringIndex, *row);
      return {};
    case ITEM_TYPE::ITEM_TYPE_SKILLCARD_IMPRINT_SUB:
    case ITEM_TYPE::ITEM_TYPE_GOODS_IMPRINT_SUB:
      if (const auto* row = data::firstWhere(tables().ImprintAssistanceInfos, [&](auto& help) {
            return help.rewardItemInfo.reward_iteminfoID == itemInfoID;
          }))
        return {str(row->rewardItemInfo.nameIndex), {}, str(row->displayResource)};
      return {};
    case ITEM_TYPE::ITEM_TYPE_TRANSFROM_MATERIAL:
      return {
          textOf("skill_valuation_material"), {}, str(tables()._transformSkillMaterialInfo->_iconResPath)};
    case ITEM_TYPE::ITEM_TYPE_GOODS_TRANSCEND_CHANGE_TICKET:
      return {textOf("goods_transcend_change_ticket"), {}, moneyPicture("goods_transcend_change_ticket")};

    case ITEM_TYPE::ITEM_TYPE_FRAGMENT:
      if (const auto* row = tables()._dicMasteryInfo.find(itemInfoID))
        return {str(row->_fragmentName), {}, str(row->_fragmentResource)};
      return {};
    case ITEM_TYPE::ITEM_TYPE_MASTERY_MASTER_FRAGMENT:
      if (const auto* row = tables()._dicMasteryMasterFragment.find(itemInfoID))
        return {str(row->fragmentName), {}, str(row->fragmentResource)};
      return {};

    case ITEM_TYPE::ITEM_TYPE_PET_EGG:
      if (const auto* row = tables().PetEggDatas.find(itemInfoID))
        return {str(row->name), {}, str(row->image)};
      return {};
    case ITEM_TYPE::ITEM_TYPE_PET:
      if (const auto* row = tables().PetDatas.find(itemInfoID))
        return {str(row->baseName), {}, str(row->smallPortrait)};
      return {};
    case ITEM_TYPE::ITEM_TYPE_PET_SKILLBOOK:
    case ITEM_TYPE::ITEM_TYPE_PET_TOY:
    case ITEM_TYPE::ITEM_TYPE_PET_FOOD:
      if (const auto* row = tables().PetItems.find(itemInfoID)) return {str(row->name), {}, str(row->image)};
      return {};
    case ITEM_TYPE::ITEM_TYPE_PET_LANGUAGE:
      if (const auto* row = tables().PetLangInfo.find(itemInfoID)) return {str(row->name)};
      return {};

    case ITEM_TYPE::ITEM_TYPE_MEDAL:
    case ITEM_TYPE::ITEM_TYPE_MEDAL_LOWER:
      if (const auto* row = tables().MedalItems.find(itemType))
        return {textOf(row->itemNameIndex), {}, str(row->resourcePath)};
      return {textOf("craft434")};
    case ITEM_TYPE::ITEM_TYPE_DECORATION:
      if (const auto* row = tables().DecorationItems.find(itemInfoID)) return {str(row->itemName)};
      return {};
    case ITEM_TYPE::ITEM_TYPE_DROP_REWARD:
      return {str(tables()._drop_reward_ui_info->item_name),
              {},
              str(tables()._drop_reward_ui_info->ui_display_resource)};
    case ITEM_TYPE::ITEM_TYPE_GACHA_TICEKT:
      if (const auto* row = data::firstWhere(tables()._lstGachaTicketInfo,
                                             [&](auto& ticket) { return ticket.ticketID == itemInfoID; })) {
        const auto name = [&](std::string_view key) {
          return key.starts_with("##") ? util::GetGachaTicketString(key, *row) : str(key);
        };
        return {name(row->nameStringIndex), name(row->mail_nameStringIndex), str(row->displayResource)};
      }
      return {};
    case ITEM_TYPE::ITEM_TYPE_CAPSULE:
      return {capsuleName(itemInfoID), {}, capsulePicture(itemInfoID)};
    case ITEM_TYPE::ITEM_TYPE_BADGE:
      if (const auto* row =
              data::firstWhere(tables()._badgeInfoList, [&](auto& badge) { return badge.id == itemInfoID; }))
        return {textOf(row->Name()), {}, str(row->resource)};
      return {};
    case ITEM_TYPE::ITEM_TYPE_BADGE_GACHA_TICKET: {
      const auto* row = data::firstWhere(tables()._badgeGachaInfoList,
                                         [&](auto& draw) { return draw.gacha_type == itemType; });
      return {str(Define::BADGE_TICKET_NAME), {}, row ? str(row->resource) : ""};
    }
    case ITEM_TYPE::ITEM_TYPE_GUILD_USER_COIN:
    case ITEM_TYPE::ITEM_TYPE_GUILD_COMMON_COIN:
      if (const auto* row = tables().GetGuildDispatchCoin(itemType, 1))
        return {str(row->name), {}, str(row->resource)};
      return {};
    case ITEM_TYPE::ITEM_TYPE_GUILD_DISPATCH_CHANGE_COIN:
      if (const auto* row = tables().GetGuildDispatchCoin(itemType, itemInfoID))
        return {str(row->name), {}, str(row->resource)};
      return {};
    case ITEM_TYPE::ITEM_TYPE_FREE_ENCHANT:
      if (const auto* row = tables().GetDuelistFreeTicket(itemInfoID))
        return {str(row->rewardItem.nameIndex), {}, str(row->resourcePath)};
      return {};

    case ITEM_TYPE::ITEM_TYPE_BLOCK_PIECE:
    case ITEM_TYPE::ITEM_TYPE_LANDMARK_TICKET:
    case ITEM_TYPE::ITEM_TYPE_LANDMARK_EXP:
    case ITEM_TYPE::ITEM_TYPE_LANDMARK_BRICK:
      if (const auto* row = tables().MapTuningItems.find(itemType))
        return {textOf(row->itemNameIndex), {}, str(row->resourcePath)};
      return {};
    case ITEM_TYPE::ITEM_TYPE_LANDMARK:
      if (const auto* row = tables().ItemLandmarks.find(itemInfoID)) return {str(row->nameIndex)};
      return {};
    case ITEM_TYPE::ITEM_TYPE_LANDMARK_PIECE:
      if (const auto* row = ITEM_LANDMARK::firstOfType(itemInfoID))
        return {textOf(row->nameIndex) + ' ' + textOf("s1977")};
      return {};

    case ITEM_TYPE::ITEM_TYPE_WORLDRUN_POWER:
      return {textOf("Worldrun_power_name"), {}, moneyPicture("Worldrun_power")};
    case ITEM_TYPE::ITEM_TYPE_HARDCORE_TICKET:
      return {textOf("hardcore_invite_ticket"), {}, moneyPicture("common_icon_hardcore_ticket")};
    default:
      return {};
  }
}
