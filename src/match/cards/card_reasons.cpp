#include "match/cards/card_reasons.h"

#include "app/game_global.h"
#include "data/records/rows_skillcard.h"
#include "data/tables/skill_scripts.h"
#include "match/core/held_cards.h"
#include "match/core/player.h"
#include "text/string_manager.h"
#include "text/text_of.h"

using enum SKILL_USE_RESTRICTIONS_TYPE::Type;

namespace {

enum class Quote { nothing, steps, blocks, rounds, money, value, lockedTurns };

// The number that the text of a restriction names.
Quote quoteOf(int32_t restriction) {
  const auto isOneOf = [&](std::initializer_list<int32_t> all) {
    return std::ranges::count(all, restriction);
  };
  if (isOneOf({SUT_NOT_EXIST_ENEMY_FORWARD, SUT_NOT_EXIST_ENEMY_BACK, SUT_NOT_EXIST_ENEMY_SIDE,
               SUT_NOT_EXIST_TEAM_FORWARD, SUT_NOT_EXIST_TEAM_BACK, SUT_NOT_EXIST_TEAM_SIDE,
               SUT_NOT_EXIST_ENEMY_FORWARD3, SUT_NOT_EXIST_ENEMY_BACK3, SUT_NOT_EXIST_ENEMY_SIDE3,
               SUT_NOT_EXIST_ENEMY_SIDE_ON_BLOCK, SUT_NOT_EXIST_ENEMY_SIDE_ON_CITY,
               SUT_NOT_EXIST_ENEMY_SIDE_ON_RESORT}))
    return Quote::steps;
  if (isOneOf({SUT_EMPTY_BLOCK_COUNT_UP, SUT_NOT_EXIST_SKILL_COUNT_ENEMY, SUT_MY_CITY_COUNT_DOWN,
               SUT_NOT_EXIST_MY_CITY_FORWARD, SUT_NOT_EXIST_BLOCK_TOLL_MULTIPLE_UP, SUT_EXIST_BETTING_ALLCITY,
               SUT_EXIST_MY_BETTING_COUNT, SUT_EXIST_ENEMY_OUTSIDE}))
    return Quote::blocks;
  if (restriction == SUT_REMAINED_GAME_CYCLE_UP) return Quote::rounds;
  if (isOneOf({SUT_MY_VEY_DOWN, SUT_MY_VEY_UP, SUT_REWARD_DOWN})) return Quote::money;
  if (isOneOf({SUT_NOT_EXIST_CITY_COUNT_UP_ENEMY, SUT_NOT_EXIST_BLOCK_TOLL_MULTIPLE_VALUE,
               SUT_NOT_EXIST_BLOCK_TOLL_MULTIPLE_VALUE_ENEMY, SUT_NOT_EXIST_BLOCK_COUNT_UP_ENEMY,
               SUT_NOT_EXIST_CITY_COUNT_UP_ENEMY_TARGET, SUT_NOT_EXIST_STRANGE_THIEF_AREA_COUNT,
               SUT_NOT_EXIST_BLOCKCOUNT_MY_CITY_TOLL_MULTIPLE,
               SUT_NOT_EXIST_BLOCKCOUNT_TEAM_CITY_TOLL_MULTIPLE}))
    return Quote::value;
  if (isOneOf({SUT_RESTRICT_REMAIN_TRUN_BY_SKILLCARD_IMPRINT, SUT_RESTRICT_REMAIN_TRUN_BY_GOODS}))
    return Quote::lockedTurns;
  return Quote::nothing;
}

}  // namespace

int32_t transcendBonus(const Player* owner, int32_t skillId, int32_t kind) {
  return owner ? owner->GetSkillTranscendAbilityValue(skillId, kind)[0] : 0;
}

std::string keyOfRestriction(int32_t restriction) {
  if (restriction == SUT_MY_TURN) return "b1203";
  const std::string key = text::format("Skill_{0}", restriction);
  return strings().IsStringKeyValid(key) ? key : "";
}

std::optional<std::string> reasonText(const HeldCard& card, const Player* owner, int32_t restriction) {
  const std::string key = keyOfRestriction(restriction);
  if (key.empty()) return {};
  const Quote quote = quoteOf(restriction);
  if (quote == Quote::nothing) return text::of(key);
  if (quote == Quote::lockedTurns) return text::of(key, card.useRestrictSkillCardRemainTurnByImprint);

  const ITEM_SKILLCARD* row = card.row();
  if (!row) return {};
  const int32_t moreBlocks =
      transcendBonus(owner, card.skillId, SKILL_TRANSCEND_ABILITY_TYPE::STAT_SELECT_BLOCK_COUNT_UP);
  if (quote == Quote::steps) {
    const auto& script = card.IsHologram() ? *row->scriptListWhenHologram : *row->scriptListWhenUseSkill;
    const auto steps =
        script.empty() || script[0].args.size() < 2 ? std::nullopt : data::integer(script[0].args[1]);
    return steps ? std::optional(text::of(key, *steps + moreBlocks)) : std::nullopt;
  }

  const ROOM_INFO& room = global().RoomInfo;
  const auto& rules = util::GetSkillUseRestriction(*row, room.roomStartTime, false);
  const auto rule = std::ranges::find(rules, restriction, &SKILL_USE_RESTRICTION::type);
  if (rule == rules.end()) return {};
  switch (quote) {
    case Quote::blocks:
      return text::of(key, rule->value + moreBlocks);
    case Quote::rounds:
      return text::of(
          key, rule->value +
                   transcendBonus(owner, card.skillId, SKILL_TRANSCEND_ABILITY_TYPE::STAT_SUT_TURN_COUNT_UP));
    case Quote::money:
      return text::of(key,
                      StringManager::GetStringFromMoney(int64_t{room.roomGameStart} * rule->value / 100));
    default:
      return text::of(key, rule->value, rule->value2);
  }
}
