// What the transcendence of a skill card raises. Kinds that the client only shows have no name.
#pragma once

#include <cstdint>

struct SKILL_TRANSCEND_ABILITY_TYPE {
  enum Type : int32_t { STAT_SUT_TURN_COUNT_UP = 7, STAT_SELECT_BLOCK_COUNT_UP = 9 };
};
