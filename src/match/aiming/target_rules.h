// Who and what a script may be aimed at, for the player at this device. No widget takes part.
//
//   select(enemy,char,pick)           by owner: a word for whose it is, then char, city, resort, block, group
//   select(side,4,pick,city,enemy)    by distance: forward, back, side or outside, how far, what, whose
#pragma once

#include <optional>

#include "data/records/skill_script.h"

class ingame_main;

struct Aim {
  int32_t blockId = -1;
  int64_t playerId = -1;
  bool operator==(const Aim&) const = default;
};

struct TargetRules {
  // The tables of cards, of the maps' abilities and of their items each have owner words of their own.
  enum class Words { card, mapAbility, mapItem };
  Words words = Words::card;
  int32_t skillType = -1;
  std::vector<SKILL_USE_RESTRICTION> restrictions = {};
  std::vector<int32_t> barredCities = {};  // for a city that is asked for by its owner
  std::vector<int32_t> barredBlocks = {};  // the same for every kind of block
  int32_t gradeSteps = 0;                  // by which cities change; those that can't are no targets
};

struct Targets {
  enum class Kind { playersInRange, playersByOwner, blocksInRange, blocksByOwner, colors };
  Kind kind = Kind::blocksByOwner;
  std::vector<int64_t> players = {};
  std::vector<int32_t> blocks = {};  // of a colour: all its cities
  int32_t blockType = 0;             // none: blocks of several types
  bool arePlayers() const { return kind <= Kind::playersByOwner; }
};

bool IsPickRow(const SKILL_SCRIPT& row);
// `chosen` is what earlier rows have given. Throws std::invalid_argument for a word where a number belongs.
Targets targetsOf(const ingame_main& main, const SKILL_SCRIPT& row, const TargetRules& rules,
                  Aim chosen = {});

// Kinds of cards that narrow the choice, numbered here for want of the server's numbers (SKILL_TYPE). Tables
// that use them must agree.
namespace aiming {
enum SkillType : int32_t {
  ST_PUSH_REVERSE = 981,
  ST_MICRO_WARP_MACHINE,
  ST_CHASE,
  ST_SECRET_DOOR,
  ST_VIP_INVITATION,
  ST_NAUGHTY_CAT
};
}  // namespace aiming
