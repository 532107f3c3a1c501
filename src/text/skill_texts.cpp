#include "text/skill_texts.h"

#include <cmath>

#include "core/time_manager.h"
#include "data/records/match_player.h"
#include "data/records/rows_skillcard.h"
#include "data/records/rows_skillcard_upgrade.h"
#include "data/records/skill_type.h"
#include "data/records/transcend_ability_type.h"
#include "data/tables/data_manager.h"
#include "data/tables/player_facts.h"
#include "data/tables/skill_scripts.h"
#include "engine/expect_number.h"
#include "engine/log.h"
#include "text/match_facts.h"
#include "text/money_texts.h"
#include "text/string_so.h"

namespace {

using Scripts = std::vector<SKILL_SCRIPT>;

int64_t number(std::string_view text) { return engine::expectNumber<int64_t>(text); }

bool isBuff(const SKILL_SCRIPT& script, int32_t type, size_t leastArgs) {
  return script.name == "buff" && script.args.size() >= leastArgs && data::integer(script.args[0]) == type;
}

// A card's text and what it is made from. Scripts that do not have what a text needs throw.
struct Description {
  const StringTables& strings;
  const SkillCardDesc& values;
  int32_t type, id, season;
  std::string key, args;
  const Scripts& scripts;
  const std::vector<SKILL_USE_RESTRICTION>& restrictions;
  const Scripts& useScripts;

  std::string inMatch(text::Values amounts) const {
    const std::string name = key + "_ingame";
    if (!strings.IsStringKeyValid(name)) throw std::invalid_argument("there is no text " + name);
    const std::string text = strings.GetString(name);
    auto filled = text::fill(text, amounts);
    if (!filled) throw std::invalid_argument("no place for the values in " + text);
    return *filled;
  }

  const std::string& arg(size_t i) const { return scripts.at(1).args.at(i); }
  // A part of the money with which everybody began.
  static std::string share(int64_t percent) {
    return MoneyTexts::GetStringFromMoney(percent * PlayerFacts::get().startMoney() / 100);
  }

  std::optional<std::string> withMatchAmounts() const {
    const MatchFacts& match = MatchFacts::get();
    if (!values.isInGame || values.useWhenDraw || !match.isRunning()) return {};
    switch (type) {
      case SKILL_TYPE::ST_SPEEDING:
        return inMatch({share(number(arg(2)))});
      case SKILL_TYPE::ST_DIVINE_JUDGMENT:
        if (season == 3) return inMatch({share(number(arg(2))), arg(2)});
        [[fallthrough]];
      case SKILL_TYPE::ST_DICE_OF_BLESSING:
      case SKILL_TYPE::ST_STEAL_WEALTH:
      case SKILL_TYPE::ST_TOUR:
      case SKILL_TYPE::ST_BAN_PASS_BY:
      case SKILL_TYPE::ST_WITHDRAWAL_SERVICE:
        if (season == 3) return {};
        return inMatch({share(number(arg(2)))});
      case SKILL_TYPE::ST_STAR_FAVORITE:
        return inMatch({share(number(arg(season == 3 ? 2 : 1)))});
      case SKILL_TYPE::ST_WIND_RUN:
      case SKILL_TYPE::ST_SIDE_ONE_SHOT:
      case SKILL_TYPE::ST_INTO_THE_MIRROR:
      case SKILL_TYPE::ST_REVERSAL:
      case SKILL_TYPE::ST_REVERSAL_REVERSE:
      case SKILL_TYPE::ST_SHOT_SHOT:
      case SKILL_TYPE::ST_EVENT_HORIZON: {
        const auto pieces = engine::filledParts(args, ";");
        if (pieces.empty()) return {};
        std::vector<text::Value> shown(pieces.begin(), pieces.end());
        const size_t blocks = type == SKILL_TYPE::ST_EVENT_HORIZON ? 1 : 0;
        shown.at(blocks) = number(pieces.at(blocks)) +
                           match.transcendValue(id, SKILL_TRANSCEND_ABILITY_TYPE::STAT_SELECT_BLOCK_COUNT_UP);
        return text::fill(strings.GetString(key), shown);
      }
      case SKILL_TYPE::ST_OLD_LOTTERY_TICKET:
        return inMatch({share(number(arg(1))), share(number(arg(2)))});
      case SKILL_TYPE::ST_MINIBATTLE_COUNTER:
        return inMatch({share(number(arg(2))), match.lastMiniBattleMultiple()});
      case SKILL_TYPE::ST_TREASURE_SHIP_FOUND:
        return inMatch({arg(2), share(restrictions.at(0).value)});
      case SKILL_TYPE::ST_TREASURE_MAP_FOUND:
        return inMatch({share(restrictions.at(0).value)});
      case SKILL_TYPE::ST_IMPROVE_TOLL: {
        const int32_t rounds = match.playInfo()._countOfPassStartBlock;
        return season == 3 ? text::fill(strings.GetString(key), {arg(2), rounds}) : inMatch({arg(2), rounds});
      }
      case SKILL_TYPE::ST_BANKRUPTCY_INSURANCE: {
        const int64_t percent = number(arg(1));
        return inMatch(
            {percent, MoneyTexts::GetStringFromMoney(percent * match.playInfo()._recentlyLoseMoney / 100)});
      }
      case SKILL_TYPE::ST_VETERAN_PREDATOR: {
        constexpr int32_t hunt = 309;
        std::optional<std::string> text;
        for (const SKILL_SCRIPT& script : useScripts) {
          if (!isBuff(script, hunt, 4)) continue;
          const auto first = data::integer(script.args[2]), second = data::integer(script.args[3]);
          if (!first || !second) continue;
          text = values.targetPlayerId == -1
                     ? strings.GetString(key)
                     : inMatch({*first * values.targetValue, *second * values.targetValue});
        }
        return text;
      }
      default:
        return {};
    }
  }

  std::optional<std::string> enhancedByTurns() const {
    if (values.turnEnhance == -1) return {};
    if (type == SKILL_TYPE::ST_MOTHER_NATURE_POWER) {
      const int32_t most = SkillTexts::GetMaxStealCityCount(useScripts);
      return inMatch({std::min(values.turnEnhance, most), most});
    }
    if (type != SKILL_TYPE::ST_SOLITUDE && !tables()._dicSkillTurnEnhance.contains(id)) return {};
    if (useScripts.size() < 2 || useScripts[1].args.size() < 4) return {};
    return inMatch({number(useScripts[1].args[2]) * values.turnEnhance,
                    number(useScripts[1].args[3]) * values.turnEnhance});
  }

  std::optional<std::string> reinforced() const {
    const int32_t level = values.reinforceLevel;
    if (level == -1 || values.useWhenDraw || !SkillTexts::IsReinforce(id, type)) return {};
    switch (type) {
      case SKILL_TYPE::ST_SPLENDOR_AND_LONELINESS:
        return util::LoadSo<StringSo>().GetDescByReinforceGeneral(type, useScripts, key, [&](int32_t value) {
          return static_cast<int32_t>(std::lround(1.0 / std::max(level, 1) * value));
        });
      case SKILL_TYPE::ST_PENALTY:
        if (values.targetNickName.empty() || values.targetValue < 0) return {};
        return inMatch({values.targetNickName, values.targetValue});
      case SKILL_TYPE::ST_GROWING_HEART:
        return inMatch(
            {level * number(useScripts.at(1).args.at(2)), level * number(useScripts.at(3).args.at(2))});
      case SKILL_TYPE::ST_REFRESHING_SKY: {
        constexpr int32_t refreshed = 30;
        std::optional<std::string> text;
        for (const SKILL_SCRIPT& script : useScripts) {
          if (!isBuff(script, refreshed, 3)) continue;
          if (const auto value = data::integer(script.args[2])) text = inMatch({level * *value});
        }
        return text;
      }
      default:
        return util::LoadSo<StringSo>().GetDescByReinforce(type, useScripts, key, level);
    }
  }

  std::string text() const {
    std::optional<std::string> special;
    try {
      special = withMatchAmounts();
      if (values.chargeShotValue >= 1)
        special = inMatch({MoneyTexts::GetStringFromMoney(values.chargeShotValue)});
      for (const auto step : {&Description::enhancedByTurns, &Description::reinforced})
        if (auto text = (this->*step)()) special = std::move(text);
    } catch (const std::exception& error) {
      engine::logWarning(text::format("skill card {0} of type {1}, {2}: {3}", id, type, key, error.what()));
    }
    if (special) return *special;

    std::string plain = strings.GetString(key);
    if (type == SKILL_TYPE::ST_SPLENDOR_AND_LONELINESS && useScripts.size() > 2 &&
        useScripts[2].name == "buff" && useScripts[2].args.size() > 2)
      if (const auto value = data::integer(useScripts[2].args[2])) plain = text::format(plain, *value);
    const auto pieces = engine::filledParts(args, ";");
    if (pieces.empty()) return plain;
    return text::fill(plain, std::vector<text::Value>(pieces.begin(), pieces.end())).value_or(plain);
  }
};

// Whatever `timeLimit` says, holograms go by the running match, or by now without one. So do expired cards.
bool isHologram(int32_t id) { return tables().GetSkillHologram(id, PlayerFacts::get().hologramLimitTime()); }

// This type tells the numbers of its plain scripts until the level of its reinforcement is known.
bool showsPlainNumbers(const ITEM_SKILLCARD& card, const SkillCardDesc& values) {
  return values.reinforceLevel == -1 && !values.useWhenDraw &&
         card.type == SKILL_TYPE::ST_SPLENDOR_AND_LONELINESS && SkillTexts::IsReinforce(card.id, card.type);
}

const SKILLCARD_TRANSCEND_ABILITY_TABLE* loggedIfNone(const SKILLCARD_TRANSCEND_ABILITY_TABLE* row) {
  if (!row) engine::logWarning("SKILLCARD_TRANSCEND_ABILITY_TABLE NULL");
  return row;
}

}  // namespace

std::string SkillTexts::GetSkillCardDesc(const ITEM_SKILLCARD& card, const SkillCardDesc& given) const {
  SkillCardDesc values = given;
  std::string key(card.descStrID), args(card.descStrArg);
  const Scripts* scripts = &*card.scriptListWhenUseSkill;
  if (values.useWhenDraw) {
    key = card.descStrID2;
    args = card.descStrArg2;
    scripts = &*card.scriptListWhenDrawSkill;
  } else {
    if (values.timeLimit < 1) values.timeLimit = now();
    if (card.illusionTime >= 1 && card.illusionTime < values.timeLimit)
      return GetString("illusionTimeLimitOver");
  }
  if (const auto* expired = util::expiredCard(card.id, values.termTimeLimit)) {
    key = expired->descKey;
    args = expired->descArg;
    scripts = &*expired->scriptListWhenTimeLimit;
    values.isInGame = false;
  }
  const Scripts& useScripts = isHologram(card.id) && !showsPlainNumbers(card, values)
                                  ? card.scriptListWhenHologram
                                  : card.scriptListWhenUseSkill;
  return Description{*this,     values,      card.type,
                     card.id,   card.season, key,
                     args,      *scripts,    util::GetSkillUseRestriction(card, values.timeLimit, false),
                     useScripts}
      .text();
}

std::string SkillTexts::GetSkillCardTransformDesc(const ITEM_SKILLCARD& card,
                                                  const SkillCardDesc& values) const {
  const SKILL_TRANSFORM* transform = tables().GetSkillTransform(card.id);
  if (!transform) return {};
  const Scripts& useScripts = isHologram(card.id) && !showsPlainNumbers(card, values)
                                  ? transform->scriptListHologram
                                  : transform->scriptListTransform;
  return Description{*this,
                     values,
                     card.type,
                     card.id,
                     card.season,
                     std::string(transform->transformDesc),
                     std::string(transform->transformDescArg),
                     transform->scriptListTransform,
                     transform->useRestrictionListTransform,
                     useScripts}
      .text();
}

std::string SkillTexts::GetSkillNameID(int32_t skillType, int32_t skillId) {
  const auto* card = data::firstWhere(tables()._itemSkillCardMap, [&](const ITEM_SKILLCARD& row) {
    return row.type == skillType && (skillId < 1 || row.id == skillId);
  });
  if (card) return std::string(card->nameStrID);
  return skillType == SKILL_TYPE::ST_DEVIL_INVASION_DEBUFF ? "Skill_Demon_invasion" : "";
}

bool SkillTexts::IsReinforce(int32_t skillId, int32_t skillType) {
  return tables().GetSkillReinforceLevelInfo(skillId, skillType) != nullptr;
}

int32_t SkillTexts::GetMaxStealCityCount(const Scripts& useScriptList) {
  for (const SKILL_SCRIPT& script : useScriptList) {
    const auto mark = std::ranges::find(script.args, "turnenhance");
    if (mark != script.args.end())
      return mark + 1 == script.args.end() ? -1 : static_cast<int32_t>(data::integer(mark[1]).value_or(-1));
  }
  return -1;
}

std::string SkillTexts::GetSkillCardTranscendAbilityName(int32_t transcendID) const {
  const auto* row = loggedIfNone(SKILLCARD_TRANSCEND_ABILITY_TABLE::of(transcendID));
  return row ? GetString(row->name) : "";
}

std::string SkillTexts::GetSkillCardTranscendAbilityNameByType(int32_t transcendType) const {
  const auto* row = loggedIfNone(tables().GetSkillCardTranscendAbilityByType(transcendType));
  return row ? GetString(row->name) : "";
}

std::string SkillTexts::GetSkillCardTranscendAbilityDesc(int32_t transcendID) const {
  const auto* row = loggedIfNone(SKILLCARD_TRANSCEND_ABILITY_TABLE::of(transcendID));
  if (!row) return {};
  const auto values = GetTranscendAbilityValue(*row);
  const std::string text = GetString(row->desc);
  return GetTranscendActiveCondition(row->activeCondition) +
         text::fill(text, std::vector<text::Value>(values.begin(), values.end())).value_or(text);
}

std::vector<std::string> SkillTexts::GetTranscendAbilityValue(
    const SKILLCARD_TRANSCEND_ABILITY_TABLE& ability) {
  std::vector<std::string> values;
  for (const int32_t value :
       {ability.activeRate, ability.ability1.value1, ability.ability1.value2, ability.ability1.value3,
        ability.ability2.value1, ability.ability2.value2, ability.ability2.value3})
    if (value >= 0) values.push_back(std::to_string(value));
  return values;
}

std::string SkillTexts::GetTranscendActiveCondition(int32_t activeCondition) const {
  return GetString("active_condition_" + std::to_string(activeCondition));
}
