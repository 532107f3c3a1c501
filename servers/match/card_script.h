// What a sample card does, read from its script: "select(enemy,city,pick),changeGrade(-1)". The stand-in
// knows only five of the effects that cards can have.
#pragma once

#include <cstdint>
#include <optional>
#include <vector>

struct SKILL_SCRIPT;

namespace servers {

struct CardScript {
  // --- whom or what it works on
  enum class Target { bank, user, players, blocks, cities, resorts, group };
  enum class Whose { any, own, enemy };
  Target target = Target::user;
  Whose whose = Whose::any;
  bool isPicked = false;          // else it works on all of them
  int32_t ahead = 0, behind = 0;  // how far it reaches from the user; both 0: everywhere

  // --- what it does there
  enum class Effect { receive, move, warp, changeGrade, buff };
  Effect effect = Effect::receive;
  int32_t amount = 0;  // percent of the start money, steps, grades, or the buff's percent
  int32_t buffType = 0, turns = 0;

  int32_t skillType = 0;  // the cause of all that it does

  // None: no card, or one that does something else.
  static std::optional<CardScript> of(int32_t cardId, bool isTransformed = false);
  static std::optional<CardScript> of(const std::vector<SKILL_SCRIPT>& lines);
  bool movesUser() const {
    return effect == Effect::warp || (effect == Effect::move && target == Target::user);
  }
};

}  // namespace servers
