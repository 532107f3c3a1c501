/*
 * Makes finished sentences by choosing a key of the string tables and filling its text with values
 * from the static tables, the player's wallet or a record from the server. Currencies, mails,
 * missions and VIP grades each have their own choice of key and values. Item names and counts come
 * from the item texts, reached through strings(). Where a row is missing, most functions give an
 * empty string, and a few also log it, so callers must be ready to show nothing.
 */
#include "text/message_texts.h"

#include "core/last_error.h"
#include "core/resource_manager.h"
#include "core/time_manager.h"
#include "data/records/card_stars.h"
#include "data/records/define.h"
#include "data/records/mission_info.h"
#include "data/records/play_type_category.h"
#include "data/records/received_json.h"
#include "data/records/rows_channel.h"
#include "data/records/rows_character.h"
#include "data/records/rows_dice.h"
#include "data/records/rows_goods.h"
#include "data/records/rows_item.h"
#include "data/records/rows_mall.h"
#include "data/records/rows_map.h"
#include "data/records/rows_skillcard.h"
#include "data/records/rows_skillcard_upgrade.h"
#include "data/records/stars_of_grade.h"
#include "data/records/user_account.h"
#include "data/tables/currencies.h"
#include "data/tables/data_manager.h"
#include "data/tables/player_facts.h"
#include "data/tables/vip_rules.h"
#include "engine/assets.h"
#include "engine/log.h"
#include "text/grade_texts.h"
#include "text/mission_texts.h"
#include "text/string_manager.h"

using ITEM_TYPE = Define::ITEM_TYPE;

// --- prices

std::string MessageTexts::GetPopupMessage(std::string_view popupStr, std::string_view innerStr) const {
  // `innerStr` is a key too: its text is looked up first and then put into the popup's.
  return GetString(popupStr, GetString(innerStr));
}

std::string MessageTexts::GetPopupMessage(std::string_view popupStr, ItemKind type, int64_t sellValue) const {
  return GetString(popupStr, GetWalletString(type, sellValue));
}

// With a price of 500 and 120 in the wallet, the text gets 380. The difference is used as it is,
// so ask only when the wallet holds less than the price. A price of 0 asks for the currency's name
// alone.
std::string MessageTexts::GetWalletString(ItemKind type, int64_t sellValue) const {
  const Currency* currency = currencyOf(type);
  if (!currency || !currency->name) return {};
  if (sellValue == 0) return GetString(currency->name);
  return GetString(currency->missing, sellValue - currency->heldIn(PlayerFacts::get().wallet()));
}

// The two special cases come first, as they replace the usual text. Otherwise a currency that has
// a shop gets a second line offering to buy more.
std::string MessageTexts::GetLowWalletMessage(ItemKind type, bool isRizoduv) const {
  const Currency* currency = currencyOf(type);
  if (!currency) return {};
  if (type == ITEM_TYPE::ITEM_TYPE_VEY && isRizoduv) return GetString("r_low_vey2");
  // The setting is in seconds and the text gets hours, hence the division by HOUR_SEC.
  if (type == ITEM_TYPE::ITEM_TYPE_SOCIAL)
    return GetString(currency->lacking,
                     setting(GLOBAL_DATA::LIMITTIME_SEND_MAIL_SPOINT) / TimeManager::HOUR_SEC);
  return GetString(currency->lacking) + (currency->shop ? '\n' + GetString("s_buy_popup") : "");
}

// --- errors

std::string MessageTexts::NetworkExceptionString(std::string_view resultString) const {
  // The server's result is the key without its prefix: "timeout" would become "r_timeout".
  return GetString("r_" + std::string(resultString));
}

std::string MessageTexts::GetErrorString(std::string_view strKey, int32_t errorCode) const {
  std::string text = GetString(strKey) + util::GetLastError();
  // Negative means that there is no code, so 0 is still shown, as "(0)".
  return errorCode < 0 ? text : text + '(' + std::to_string(errorCode) + ')';
}

// --- what came

std::string USER_MAIL_BADGE_INFO::Desc() const { return from_nickname + strings().GetString(key); }

namespace {

// The message of such a mail is JSON with the parts of a mission. Enough of a MissionInfo is
// filled from it for MissionInfoHelper to describe it. If it isn't a JSON object, a general text
// is taken instead.
std::string missionOf(const USER_MAIL_INFO& mail) {
  const boost::json::value parsed = data::readJson(mail.message.str(), data::smallJson);
  if (!parsed.is_object()) return strings().GetString("Mission Complete");
  const data::JsonNode node(parsed);
  MissionInfo mission;
  node.read("complete_type", mission.complete.key);
  // The same argument goes into three fields, because the code that uses a mission picks the one
  // that fits its type.
  node.read("complete_arg1", mission.complete.value);
  node.read("complete_arg1", mission.complete.iValue);
  node.read("complete_arg1", mission.complete.sValue);
  node.read("complete_arg2", mission.completeExt);
  node.read("desc", mission.mission_desc);
  return MissionInfoHelper::Description(mission);
}

}  // namespace

// The kind of string decides how the message is read: as a key, as JSON, as a badge, as a fixed
// text or as the text itself. Count and picture depend on the item alone and are filled in for
// every kind.
USER_MAIL_DISP_INFO MessageTexts::GetMailDispInfo(const USER_MAIL_INFO& mail) const {
  using Kind = Define::MAIL_STRING_TYPE;
  USER_MAIL_DISP_INFO shown;
  shown.from = GetString(mail.nickName);  // players send nothing but badges
  switch (mail.stringType) {
    case Kind::STRING_INDEX:
      // The message is a key with one place to fill: the name of the item for goods, the bare
      // value for the rest.
      shown.title = GetSpecialString(mail.message,
                                     mail.itemType == ITEM_TYPE::ITEM_TYPE_GOODS
                                         ? strings().GetItemTypeOriginalName(mail.itemType, mail.iteminfo_ID)
                                         : std::to_string(mail.itemValue));
      break;
    case Kind::STRING_MISSION:
      shown.title = missionOf(mail);
      break;
    case Kind::STRING_BADGE: {
      const USER_MAIL_BADGE_INFO badge(mail);
      // A badge comes from a player, so the nickname replaces the looked-up sender, and Desc()
      // puts it before the text as well.
      shown.from = badge.from_nickname;
      shown.title = badge.Desc();
      break;
    }
    case Kind::STRING_MAIL_THAX:
    case Kind::STRING_MAIL_APOLOGIZE:
    case Kind::STRING_MAIL_UPDATE:
    case Kind::STRING_MAIL_CS:
      // The number is the distance from STRING_BADGE, so the type two above it takes
      // "special_mail_message_2". Moving these enumerators would change the texts.
      shown.title = GetString("special_mail_message_" + std::to_string(mail.stringType - Kind::STRING_BADGE));
      break;
    default:
      shown.title = mail.message.str();
  }
  // The `true` must stay a bool, or the overload for characters is taken and other items get no
  // count.
  shown.count = strings().GetItemCountString(mail.itemType, mail.itemValue, mail.iteminfo_ID, true);
  shown.icoPath = IconTexts::GetTextureNameFromItemType(mail.itemType, mail.iteminfo_ID);
  return shown;
}

namespace {

// Both are ready to show: `grade` is text, made differently for each kind of item.
struct NamedItem {
  std::string name, grade;
};

// The item that a completed mission was about. None: the mission names one that does not exist.
std::optional<NamedItem> itemOf(const MissionInfo& mission, int32_t kind, int32_t id, int32_t grade) {
  // `grade` matters for characters and dice; cards and goods take their stars from their own row.
  // A `break` means that the row is missing and leads to the log below.
  switch (kind) {
    case ITEM_TYPE::ITEM_TYPE_CHARACTER:
      if (const auto* row = tables().GetItemInfo<ITEM_CHARACTER>(id))
        return NamedItem{strings().GetString(row->nameIndex), util::ConvertCharGrade(grade)};
      break;
    case ITEM_TYPE::ITEM_TYPE_DICE:
      // Dice grades count from 0 and are shown from 1: grade 4 becomes "5".
      if (const auto* row = tables().GetItemInfo<ITEM_DICE>(id))
        return NamedItem{strings().GetString(row->nameIndex), std::to_string(grade + 1)};
      break;
    case ITEM_TYPE::ITEM_TYPE_SKILLCARD:
      if (const auto* row = tables().GetItemInfo<ITEM_SKILLCARD>(id))
        return NamedItem{strings().GetString(row->nameStrID), std::to_string(starsOfCard(row->level))};
      break;
    // Every other kind is looked up as goods, so a new kind of item needs a case of its own.
    default:
      if (const auto* row = tables().GetItemInfo<ITEM_GOODS>(id))
        return NamedItem{strings().GetString(row->name), std::to_string(starsOfGrade(row->grade))};
  }
  engine::logError(text::format("the completed mission {0} names no item: type {1}, id {2}",
                                mission.mission_seq, kind, id));
  return {};
}

}  // namespace

// The mission's type tells which of its fields holds the item's ID and which the grade, and
// `about` does the rest. An empty mission_megaphone means that nobody is told.
std::string MessageTexts::GetMissionMegaphoneStr(std::string_view nickName,
                                                 const MissionInfo& mission) const {
  if (mission.mission_megaphone.empty()) return {};
  using Log = Define::MISSION_LOG_TYPE;
  const MissionKeyValue& goal = mission.complete;
  const auto about = [&](int32_t kind, int32_t id, int32_t grade = 0) -> std::string {
    const auto item = itemOf(mission, kind, id, grade);
    if (!item) return {};
    // The places are filled in this order: player, item with grade, mission, reward. The branches
    // that don't use `about` keep the reward fourth too.
    return GetSpecialString(
        mission.mission_megaphone, nickName, GetSpecialString("MISSION_NAME_GRADE", item->name, item->grade),
        GetString(mission.mission_desc), strings().GetItemCountString(mission.reward, true));
  };
  switch (goal.key) {
    case Log::MLT_CHARACTER_TYPE_AND_GRADE:
    case Log::MLT_SMELT_CHARACTER:
      return about(ITEM_TYPE::ITEM_TYPE_CHARACTER, goal.iValue, mission.completeExt);
    // Here the fields are the other way round. Character 1 in grade 3 is iValue 1 and completeExt
    // 3 above, but completeExt 1 and iValue 3 here.
    case Log::MLT_CHARACTER_MIN_GRADE_AND_TYPE:
      return about(ITEM_TYPE::ITEM_TYPE_CHARACTER, mission.completeExt, goal.iValue);
    case Log::MLT_DICE_TYPE_AND_GRADE:
      return about(ITEM_TYPE::ITEM_TYPE_DICE, goal.iValue, mission.completeExt);
    // The goal itself holds just the stars, so the dice to name comes from
    // optionValue_sender_megaphone.
    case Log::MLT_DICE_MIN_STAR_GRADE_FOR_MEGAPHONE:
      return about(ITEM_TYPE::ITEM_TYPE_DICE, mission.optionValue_sender_megaphone, goal.iValue);
    case Log::MLT_SKILL_CARD_TYPE:
      return about(ITEM_TYPE::ITEM_TYPE_SKILLCARD, goal.iValue);
    case Log::MLT_SKILL_CARD_STAR_GRADE_FOR_MEGAPHONE:
      return about(ITEM_TYPE::ITEM_TYPE_SKILLCARD, mission.optionValue_sender_megaphone);
    case Log::MLT_GET_GOODS_TYPE:
      return about(ITEM_TYPE::ITEM_TYPE_GOODS, goal.iValue);
    case Log::MLT_SKILL_ENCHANT_ABILITY_ID: {
      const auto* ability = tables().GetSkillEnchantAbility(goal.iValue);
      if (!ability) return {};
      // The empty string holds the mission's place, so that the reward stays the fourth value.
      return GetSpecialString(mission.mission_megaphone, nickName, GetString(ability->titleStringIndex), "",
                              strings().GetItemCountString(mission.reward, true));
    }
    // completeExt and iValue are types and not IDs, so both rows are looked up by type, and the
    // ability's name then by the ID in its row.
    case Log::MLT_TRANSCEND_SKILLCARD_AND_TYPE_FOR_MEGAPHONE: {
      const auto* ability = tables().GetSkillCardTranscendAbilityByType(mission.completeExt);
      const auto* card = tables().GetSkillCardByType(goal.iValue);
      if (!ability || !card) return {};
      return GetSpecialString(mission.mission_megaphone, nickName, GetString(card->nameStrID),
                              strings().GetSkillCardTranscendAbilityName(ability->id),
                              strings().GetItemCountString(mission.reward, true));
    }
    // Other missions get the player's name alone, so their texts can't use the other places.
    default:
      return GetSpecialString(mission.mission_megaphone, nickName);
  }
}

// --- grades and names

std::string MessageTexts::GetVipBenefitDesc(const VipRewardsInfo& info, int32_t vipGrade) const {
  using Reward = VIP_REWARD_TYPE;
  using Privilege = Define::VIP_PRIVILEGE_TYPE;
  // VIP grades count from 1 and the list from 0: grade 1 is entry 0.
  const VIP_INFO* vip = tables()._vipInfoList.at(vipGrade - 1);
  if (!vip) {
    engine::logError("there is no VIP grade " + std::to_string(vipGrade));
    return {};
  }
  // A reward that this grade doesn't have yet is described by another key, but mostly with the
  // same values.
  const bool enabled = util::IsVipRewardEnabled(info.vip_reward_type, vipGrade);
  const std::string_view key = enabled ? info.reward_desc_index : info.reward_desc_index_disable;
  switch (info.vip_reward_type) {
    case Reward::FREE_CHARGE_VEY:
      return GetString(key, vip->freeChargeCount);
    case Reward::SHIELD_VEY:
      return GetString(key, vip->veyShieldCount);
    case Reward::GIFT_POINT:
      return GetString(key, vip->extraTimeboxGPCount);
    case Reward::TRESURE_CUBE:
      return GetString(key, strings().TimeToStrHourMin(vip->discountChargeTime_dice));
    case Reward::DICE_ENCHANT_DISCOUNT:
      return GetString(key, vip->discountEnchant_dice);
    // The item's name is filled in only for an enabled reward whose item exists; otherwise the
    // text is used without a value.
    case Reward::START_ITEM_RELEASE_LOCK: {
      const auto* item = tables()._itemInstanceMap.find(vip->instanceItem[3].iteminfoID_instance);
      return enabled && item ? GetString(key, GetString(item->nameIndex)) : GetString(key);
    }
    case Reward::DICE_DUST_DRAW:
    case Reward::HIGHLIGHT_CHATTING_NAME:
      return GetString(key);
    case Reward::CHARACTER_ENCHANT_DISCOUNT:
      return GetString(key, vip->discountEnchant_character);
    case Reward::SKILLCARD_DECK_INCREASE:
      return GetString(key, vip->skillcardDeckCount);
    case Reward::ONEDAY_FREE_GOODS:
      return GetString(key, vip->vipPrivilege[Privilege::VIP_PRIVILEGE_GOODS_TICKET].count);
    case Reward::ONEDAY_FREE_CHARACTER:
      return GetString(key, vip->vipPrivilege[Privilege::VIP_PRIVILEGE_CHARACTER_TICKET].count);
    case Reward::ONEDAY_FREE_SKILL:
      return GetString(key, vip->vipPrivilege[Privilege::VIP_PRIVILEGE_SKILLCARD_TICKET].count);
    case Reward::RECOVERY_VEY:
      return GetString(key, vip->veyRecoveryCount);
    case Reward::USER_FRAME:
      return GetString(key, vip->vip_uiframe_grade);
    case Reward::SELECT_GACHA_COUNT_BONUS:
      return GetString(key, vip->addFreeSelectGachaCount);
    case Reward::GOODS_ENCHANT_DISCOUNT:
      return GetString(key, vip->discountEnchant_goods);
    // This relies on the order of the enum. Types after GOODS_ENCHANT_DISCOUNT give "", while
    // earlier ones without a case get the VIP level as their value. A new type at the end
    // therefore shows nothing until it has a case.
    default:
      return info.vip_reward_type > Reward::GOODS_ENCHANT_DISCOUNT
                 ? ""
                 : GetString(key, util::GetVipDispLevel(vipGrade));
  }
}

std::string MessageTexts::GetStringMap(int32_t mapID) const {
  const MAP_BASE_INFO* map = tables().GetMapBaseInfo(mapID);
  return map ? GetString(map->name) : "";
}

// The guild is asked about first, so a guild match that is also free is called a guild match.
// Major and minor share one title here, but have their own texts in GetStringPlayType.
std::string MessageTexts::GetStringPlayTypeTitle(PlayKind type) const {
  const auto* category = PlayTypeCategory::of(type);
  if (!category) return {};
  if (category->guildType != PlayTypeCategory::NoGuild) return GetString("b1263");
  return category->isFree ? GetString("s1869") : "";
}

std::string MessageTexts::GetStringPlayType(PlayKind type) const {
  const auto* category = PlayTypeCategory::of(type);
  if (!category) return {};
  if (category->guildType == PlayTypeCategory::Major) return GetString("s2494");
  if (category->guildType == PlayTypeCategory::Minor) return GetString("s2495");
  return category->isFree ? GetString("s1869") : "";
}

std::string MessageTexts::GetLadderGradeString(int32_t grade) const {
  // Grades 1 to 8 have their own texts, and whatever lies outside, such as 0 or 12, takes the
  // ninth.
  return GetString("group_grade_" + std::to_string(grade >= 1 && grade <= 8 ? grade : 9));
}

std::string MessageTexts::GetVeyGrade(int64_t vey) const {
  // Both ends of a range belong to it, so where two ranges touch, the earlier row wins. An amount
  // outside the ranges gives "".
  const auto* grade =
      data::firstWhere(tables()._veyGradeDisplayInfoList,
                       [&](const VEY_GRADE_DISPLAY_INFO& row) { return row.min <= vey && vey <= row.max; });
  return grade ? GetString(grade->dispIndex) : "";
}

// --- texts that some stores ask for

namespace {

std::string textIn(const std::optional<std::vector<uint8_t>>& file) {
  // The text ends at the first zero byte, or at the end of the file if there is none.
  return file ? std::string(file->begin(), std::ranges::find(*file, 0)) : "";
}

}  // namespace

std::string MessageTexts::GetChinaStipulation() {
  constexpr std::string_view path = "Data/Client/Stipullation_China";
  // Asks whether the file exists before loading it, as not every build need carry it.
  return ResourceManager::Has(path) ? textIn(engine::assets::bytes(path, "txt")) : "";
}

std::string MessageTexts::GetChinaCenterUC() {
  constexpr std::string_view path = "Data/Client/Center_China_UC";
  return ResourceManager::HasBytes(path) ? textIn(ResourceManager::LoadByte(path)) : "";
}
