// What a block does when a buff comes onto it, by what has caused the buff and by its type. The first row
// that fits decides.
#pragma once

#include <span>

#include "data/records/rows_map.h"
#include "engine/routine.h"
#include "match/core/code_range.h"

class MatchStage;
class ingame_main;

struct BuffArrival {
  MatchStage& stage;
  int32_t blockId;
  BUFF_INFO info;
  double additionalData;  // from the message that adds the buff; 0 where one is only changed, and for themes
};

struct BuffLooks;

struct BuffReaction {
  using Among = std::vector<CodeRange>;  // an empty list fits everything

  // One of: an effect that plays once, a lasting look, or something of its own.
  struct Step {
    std::string effect = {};  // below "Effect/Prefab/skill/", or a whole path
    int slot = 0;
    int32_t look = 0;  // a type of buff (lasting_looks.h)
    engine::Routine (*action)(BuffArrival) = nullptr;
    bool isAwaited = true;
    float delay = 0;
    std::string clip = {};  // the effect ends with this clip
  };

  Among causes, types;
  std::vector<Step> steps;
  // The steps of the map's theme, in place of `steps`. Where the theme has none, the row does not fit.
  std::vector<Step> BuffLooks::* ofTheme = nullptr;
  bool (*when)(const BuffArrival&) = nullptr;

  const std::vector<Step>& stepsIn(const ingame_main& main) const;
};

// A theme's trait: its own looks for a higher toll, by what has raised it.
struct BuffLooks {
  std::vector<BuffReaction::Step> tollUp = {};               // by the map's rule
  std::vector<BuffReaction::Step> taleTollUp = {};           // by a tale
  std::vector<BuffReaction::Step> anyTollUp = {};            // by whatever has no look of its own
  std::vector<BuffReaction::Step> signTollUp = {};           // by signs
  std::vector<BuffReaction::Step> curtainCall = {};          // by a bankruptcy
  const char* (*rulerTollUp)(const ingame_main&) = nullptr;  // by whoever has come to rule the map
};

std::span<const BuffReaction> cardReactions();   // read before the map's theme is asked
std::span<const BuffReaction> otherReactions();  // read when the theme shows nothing
const BuffReaction* reactionTo(const BuffArrival& buff, std::span<const BuffReaction> table);  // or none

engine::Pending playEffect(const BuffArrival& buff, const BuffReaction::Step& step);
engine::Routine play(const BuffReaction* row, BuffArrival buff);
engine::Routine react(BuffArrival buff);  // over when the next message may follow
