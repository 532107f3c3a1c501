// Newcomers, players who have come back, and all others, told apart by their Define::USER_STAMP_TYPE.
#pragma once

#include "data/records/define.h"

namespace stampType {

using Type = Define::USER_STAMP_TYPE;

constexpr bool isNewcomer(int32_t type) {
  return type == Type::NEWBIE_ALL || (type >= Type::NEWBIE_1WEEK && type <= Type::NEWBIE_4WEEK);
}
constexpr bool isInFirstWeeks(int32_t type) {
  return type == Type::NEWBIE_1WEEK || type == Type::NEWBIE_2WEEK;
}
constexpr bool hasComeBack(int32_t type) {
  return type >= Type::COMEBACK_ALL && type <= Type::COMEBACK_CASHER;
}

// Whether the players of `group` include those of `type`: NEWBIE_ALL stands for all newcomers, COMEBACK_ALL for all who
// have come back.
constexpr bool includes(int32_t group, int32_t type) {
  return group == type || (group == Type::NEWBIE_ALL && isNewcomer(type)) ||
         (group == Type::COMEBACK_ALL && hasComeBack(type));
}

// How long a newcomer's stamp card lasts, in seconds.
constexpr int64_t cardTime = int64_t{7} * 24 * 60 * 60;
// When what newcomers get for their first two cards ends. `cardEnd` is the end of the present card.
constexpr int64_t trialEnd(int32_t type, int64_t cardEnd) {
  return type == Type::NEWBIE_1WEEK ? cardEnd + cardTime : cardEnd;
}

// There are three kinds of attendance rewards. Newcomers get theirs for two weeks, then those of all others.
enum class Rewards { none, newcomers, comebacks, others };
constexpr Rewards rewardsOf(int32_t type) {
  if (hasComeBack(type)) return Rewards::comebacks;
  if (type == Type::NORMAL || type == Type::NEWBIE_3WEEK || type == Type::NEWBIE_4WEEK)
    return Rewards::others;
  return isNewcomer(type) ? Rewards::newcomers : Rewards::none;
}

// Picks the rewards that players of a type get; null for an unknown type.
template <class Rows>
const Rows* choose(int32_t type, const Rows& newcomers, const Rows& comebacks, const Rows& others) {
  if (type == Type::ALL) return &others;
  switch (rewardsOf(type)) {
    case Rewards::newcomers:
      return &newcomers;
    case Rewards::comebacks:
      return &comebacks;
    case Rewards::others:
      return &others;
    case Rewards::none:
      break;
  }
  return nullptr;
}

}  // namespace stampType
