// The server's small commands, one to a message of GC_EFFECT_SCRIPT. What they change is handled here; who
// shows one listens with `main.after<P_GC_EFFECT_SCRIPT>`.
#pragma once

#include <cstdint>
#include <optional>

struct P_GC_EFFECT_SCRIPT;

// An argument as an id, a type, a count or an index; -1 for a number that is too large for any of them.
int32_t numberOf(const P_GC_EFFECT_SCRIPT& script, int argument);

struct ReinforcedSkill {
  int32_t skillType, level;
  bool isCharSkill, isSupportSkill;
};
// The skill that a SKILL_REINFORCE_LEVEL is about; none when it cannot be reinforced.
std::optional<ReinforcedSkill> reinforcedSkillOf(const P_GC_EFFECT_SCRIPT& script);
