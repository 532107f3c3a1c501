// Whom a player's cards of one type are aimed at, which their descriptions tell.
#include "match/cards/skill_card_hud.h"
#include "match/core/held_cards.h"
#include "match/core/ingame_main.h"
#include "net/messages/match_cards.h"

namespace {

// The three lists run in parallel and triggerPlayers sets the length, so the other two must be at
// least as long. Each trigger player keeps one entry per type, and a later one replaces it.
engine::Routine Deferred_GC_UPDATE_SKILL_TARGETS(ingame_main& main, P_GC_UPDATE_SKILL_TARGETS p) {
  using Target = ingame_main::SkillDescriptionTarget;
  std::vector<Target>& targets = main.SkillDescriptionTargets[p.skillType];
  for (size_t i = 0; i < p.triggerPlayers.size(); ++i) {
    const Target told{p.triggerPlayers[i], p.targetPlayers[i], p.values[i]};
    const auto known = std::ranges::find(targets, told.triggerPlayerId, &Target::triggerPlayerId);
    if (known == targets.end())
      targets.push_back(told);
    else
      *known = told;
  }
  // Goes through the targets known for this type, including those from earlier messages.
  for (const Target& target : targets) {
    if (!main.GetPlayer(target.triggerPlayerId) || !main.IsLocalPlayer(target.triggerPlayerId)) continue;
    // The viewer's cards are updated through the hand on screen; another local player has just the
    // held cards.
    if (const auto hud = SkillCardHud::of(main); hud && target.triggerPlayerId == main.ViewerID())
      hud->UpdateSkillTargetValue(p.skillType, target.targetPlayerId, target.value);
    else
      handOf(main, target.triggerPlayerId)
          .UpdateSkillTargetValue(main, p.skillType, target.targetPlayerId, target.value);
  }
  co_return;
}
const MatchHandler skillTargets{Deferred_GC_UPDATE_SKILL_TARGETS};

}  // namespace
