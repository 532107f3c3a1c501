#include "match/cards/card_reasons.h"

#include "app/game_global.h"
#include "data/records/rows_skillcard.h"
#include "data/tables/skill_scripts.h"
#include "match/core/held_cards.h"
#include "match/core/player.h"
#include "text/string_manager.h"
#include "text/text_of.h"

using Restriction = SKILL_USE_RESTRICTIONS_TYPE;

namespace {

enum class Quote { nothing, steps, blocks, rounds, money, value, twoValues, lockedTurns };

// The number that the text of a restriction names.
Quote quoteOf(int32_t restriction) {
  const auto isOneOf = [&](std::initializer_list<int32_t> all) {
    return std::ranges::count(all, restriction);
  };
  if (isOneOf({16, 17, 46, 115, 116, 117, 118, 119, 120, 122, 123, 124})) return Quote::steps;
  if (isOneOf({23, 45, 57, 62, 76, 94, 95, 101})) return Quote::blocks;
  if (isOneOf({37})) return Quote::rounds;
  if (isOneOf({38, 39, 49})) return Quote::money;
  if (isOneOf({78, 105, 106, 109, 140, 181})) return Quote::value;
  if (isOneOf({130, 131})) return Quote::twoValues;
  if (isOneOf({Restriction::SUT_RESTRICT_REMAIN_TRUN_BY_SKILLCARD_IMPRINT,
               Restriction::SUT_RESTRICT_REMAIN_TRUN_BY_GOODS}))
    return Quote::lockedTurns;
  return Quote::nothing;
}

}  // namespace

int32_t transcendBonus(const Player* owner, int32_t skillId, TranscendBonus kind) {
  return owner ? owner->GetSkillTranscendAbilityValue(skillId, static_cast<int32_t>(kind))[0] : 0;
}

std::optional<std::string> reasonText(const HeldCard& card, const Player* owner, int32_t restriction) {
  if (restriction == Restriction::SUT_MY_TURN) return text::of("b1203");
  const std::string key = text::format("Skill_{0}", restriction);
  if (!strings().IsStringKeyValid(key)) return {};  // a newer server's restriction
  const Quote quote = quoteOf(restriction);
  if (quote == Quote::nothing) return text::of(key);
  if (quote == Quote::lockedTurns) return text::of(key, card.useRestrictSkillCardRemainTurnByImprint);

  const ITEM_SKILLCARD* row = card.row();
  if (!row) return {};
  const int32_t moreBlocks = transcendBonus(owner, card.skillId, TranscendBonus::STAT_SELECT_BLOCK_COUNT_UP);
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
          key, rule->value + transcendBonus(owner, card.skillId, TranscendBonus::STAT_SUT_TURN_COUNT_UP));
    case Quote::money:
      return text::of(key,
                      StringManager::GetStringFromMoney(int64_t{room.roomGameStart} * rule->value / 100));
    default:
      return text::of(key, rule->value, rule->value2);
  }
}
