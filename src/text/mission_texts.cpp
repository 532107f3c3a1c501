/*
 * Builds the sentence that tells a player what a mission asks for, by filling the text named by
 * mission_desc with values picked according to the kind of goal. Description wraps a short-lived
 * Describer, whose switch decides which numbers of the mission are item IDs, grades or counts and
 * whose small helpers look up names and stars in the data tables. A helper that finds no row
 * throws, and Description turns the exception into a log line and an empty string. Callers
 * therefore see no exception from a mission with bad data, just a missing text.
 */
#include "text/mission_texts.h"

#include "core/mlog.h"
#include "data/records/define.h"
#include "data/records/mission_info.h"
#include "data/records/rows_character.h"
#include "data/records/rows_dice.h"
#include "data/records/rows_goods.h"
#include "data/records/rows_map_tuning.h"
#include "data/records/rows_pet.h"
#include "data/records/rows_skillcard.h"
#include "data/records/rows_skillcard_upgrade.h"
#include "data/tables/data_manager.h"
#include "text/grade_texts.h"
#include "text/string_manager.h"
#include "text/text_of.h"

namespace {

using Log = Define::MISSION_LOG_TYPE;
using ITEM_TYPE = Define::ITEM_TYPE;

// Turns a null row into an exception, so the helpers below can read fields without checks of their
// own. The result refers to the row itself and is no copy.
const auto& existing(const auto* row) {
  if (!row) throw std::invalid_argument("it names what does not exist");
  return *row;
}

// Keeps a reference to the mission, so it must not outlive it; Description uses it as a temporary
// within one expression.
struct Describer {
  const MissionInfo& mission;

  std::string characterStars(int32_t grade) const {
    return strings().GetStarString(ITEM_TYPE::ITEM_TYPE_CHARACTER, grade, true);
  }
  std::string diceName(int32_t id) const {
    return strings().GetString(existing(tables().GetItemInfo<ITEM_DICE>(id)).nameIndex);
  }
  std::string cardName(int32_t id) const {
    return strings().GetString(existing(tables().GetItemInfo<ITEM_SKILLCARD>(id)).nameStrID);
  }
  // The stars come from the level in the card's own row, not from the mission: card 50 with level
  // 9 is shown with 6 stars in the tests.
  std::string cardStars(int32_t id) const {
    const int32_t level = existing(tables().GetItemInfo<ITEM_SKILLCARD>(id)).level;
    return strings().GetStarString(ITEM_TYPE::ITEM_TYPE_SKILLCARD, level);
  }
  std::string goodsName(int32_t id) const {
    return strings().GetString(existing(tables().GetItemInfo<ITEM_GOODS>(id)).name);
  }
  std::string goodsStars(int32_t id) const {
    return strings().GetStarString(ITEM_TYPE::ITEM_TYPE_GOODS,
                                   existing(tables().GetItemInfo<ITEM_GOODS>(id)).grade);
  }
  // Joins both parts into one value, for texts that have a single placeholder for an item with its
  // stars.
  std::string withStars(const std::string& stars, const std::string& name) const {
    return stars + ' ' + name;
  }

  // The first value goes to {0} and the second to {1}, so the order of arguments in the switch
  // must match the order the translated texts expect.
  std::string filled(const text::Value& first, const text::Value& second = {}) const {
    return strings().GetSpecialString(mission.mission_desc, first, second);
  }

  // What iValue and completeExt mean depends on the key. Where an item itself is the goal, iValue
  // is its ID and completeExt may add a grade; where something is to be done a number of times,
  // value is the count and completeExt usually names the item.
  std::string description() const {
    const MissionKeyValue& goal = mission.complete;
    const int32_t ext = mission.completeExt;
    switch (goal.key) {
      case Log::MLT_CHARACTER_STAR_GRADE:
        return filled(util::ConvertCharGrade(goal.iValue));
      case Log::MLT_CHARACTER_TYPE_AND_GRADE:
        return filled(
            characterStars(ext),
            strings().GetString(existing(tables().GetItemInfo<ITEM_CHARACTER>(goal.iValue)).nameIndex));
      case Log::MLT_BUY_DICE_TYPE:
      case Log::MLT_EQUIP_DICE:
        return filled(diceName(goal.iValue));
      // Dice grades are stored from 0 but shown from 1, so a stored 2 reads as 3 stars. The next
      // case adds 1 for the same reason.
      case Log::MLT_DICE_STAR_GRADE:
        return filled(goal.iValue + 1);
      case Log::MLT_DICE_TYPE_AND_GRADE:
        return filled(strings().GetStarString(ITEM_TYPE::ITEM_TYPE_DICE, ext + 1), diceName(goal.iValue));
      case Log::MLT_SKILL_CARD_TYPE:
        return filled(cardStars(goal.iValue), cardName(goal.iValue));
      case Log::MLT_GET_GOODS_TYPE:
        return filled(goodsStars(goal.iValue), goodsName(goal.iValue));
      // The amount is read from the string form of the goal. If that is no whole number, value()
      // throws std::bad_optional_access, which ends in the same log line as a missing row.
      case Log::MLT_INGAME_TAKE_VEY_WIN:
        return filled(MoneyTexts::GetSimpleStringFromMoney(data::integer(goal.sValue).value()));
      // A missing ability gives an empty text without a log line, unlike the lookups that go
      // through existing().
      case Log::MLT_SKILL_ENCHANT_ABILITY_ID: {
        const auto* ability = tables().GetSkillEnchantAbility(goal.iValue);
        return ability ? filled(strings().GetString(ability->titleStringIndex)) : "";
      }
      case Log::MLT_PLAY_GAME_WITH_EQUIP_DICE:
        return filled(goal.value, diceName(ext));
      case Log::MLT_ENCHANT_SKILL_CARD:
      case Log::MLT_ENCHANT_SKILL_CARD_ABILITY:
        return filled(goal.value, withStars(cardStars(ext), cardName(ext)));
      // Here the level in completeExt fills {0} and the grade in iValue fills {1}, the reverse of
      // the usual order of goal and extra number.
      case Log::MLT_GRADE_CHARACTER_ACHIEVE_LEVEL:
        return filled(ext, characterStars(goal.iValue));
      case Log::MLT_EQUIP_GRADE_CHARACTER:
        return filled(characterStars(goal.iValue));
      case Log::MLT_PLAY_GAME_WITH_GRADE_CHARACTER:
        return filled(goal.value, characterStars(ext));
      case Log::MLT_EQUIP_GOODS:
      case Log::MLT_ENCHANT_GOODS:
      case Log::MLT_GET_GOODS_BY_SMELT:
      case Log::MLT_GET_GOODS_BY_FIXED_SMELT:
        return filled(withStars(goodsStars(goal.iValue), goodsName(goal.iValue)));
      case Log::MLT_PLAY_GAME_WITH_EQUIP_GOODS:
        return filled(goal.value, withStars(goodsStars(ext), goodsName(ext)));
      case Log::MLT_EQUIP_GRADE_GOODS_COUNT:
        return filled(goal.value, strings().GetStarString(ITEM_TYPE::ITEM_TYPE_GOODS, ext));
      // The dice is looked up before diceName is called, because that helper would throw for an
      // unknown ID; this way the result is quietly empty.
      case Log::MLT_DICE_HOLE_PUNCHING_SPECIFIC:
      case Log::MLT_DICE_HOLE_UPDATE_SPECIFIC:
        return tables().GetItemInfo<ITEM_DICE>(ext)
                   ? filled(text::format("{0:N0}", goal.value), diceName(ext))
                   : "";
      // Both the card and the ability must exist before any name is fetched. Here value holds a
      // card type, not a count.
      case Log::MLT_TRANSCEND_SKILLCARD_AND_TYPE_FOR_MEGAPHONE: {
        const auto* card = tables().GetSkillCardByType(static_cast<int32_t>(goal.value));
        if (!card || !tables().GetSkillCardTranscendAbilityByType(ext)) return {};
        return filled(strings().GetString(card->nameStrID),
                      strings().GetSkillCardTranscendAbilityNameByType(ext));
      }
      case Log::MLT_LEVELUP_PACKAGE_MESSAGE_ONLY:
        return filled(goal.value);
      case Log::MLT_ENHANCED_LANDMARK_BUILD_TYPE:
      case Log::MLT_ENHANCED_LANDMARK_CHARGE_ACTIVE_RATE_TYPE:
      case Log::MLT_ENHANCED_LANDMARK_ACTIVE_TYPE:
      case Log::MLT_ENHANCED_LANDMARK_UPGRADE_TYPE:
      case Log::MLT_ENHANCED_LANDMARK_BREAKTHROUGH_TYPE:
      case Log::MLT_ENHANCED_LANDMARK_EQUIP_TYPE: {
        // The goal gives a landmark type rather than an ID, so the name is taken from the first
        // row of that type.
        const auto* landmark = ITEM_LANDMARK::firstOfType(ext);
        return landmark ? filled(goal.value, strings().GetString(landmark->nameIndex)) : "";
      }
      case Log::MLT_PET_LANG_ID:
      case Log::MLT_PET_LANG_EQUIP_ID:
      case Log::MLT_PET_LANG_USE_ID: {
        const auto* language = tables().PetLangInfo.find(ext);
        return language ? filled(goal.value, strings().GetString(language->name)) : "";
      }
      // Goals without a case of their own show two bare numbers, the first with separators: 1500
      // and 7 turn "{0} times, {1}" into "1,500 times, 7".
      default:
        return filled(text::format("{0:N0}", goal.value), ext);
    }
  }
};

}  // namespace

std::string MissionInfoHelper::Description(const MissionInfo& missionInfo) {
  // Catching std::exception covers both the missing rows and the unreadable amounts. The sequence
  // number and type in the log lead back to the faulty mission.
  try {
    return Describer{missionInfo}.description();
  } catch (const std::exception& error) {
    MLog::LogCritical(text::format("Invalid mission info:{0}:{1}:{2}", missionInfo.mission_seq,
                                   missionInfo.mission_type, error.what()));
    return {};
  }
}

// The achievement stands on a line of its own between a colour tag and its closing [-]. It is
// added even when the description itself came out empty.
std::string MissionInfoHelper::withAchievement(const MissionInfo& missionInfo) {
  const auto& achieved = missionInfo.achieve.msg;
  return Description(missionInfo) + (achieved.empty() ? "" : "\n[33CC99]" + text::of(achieved) + "[-]");
}
