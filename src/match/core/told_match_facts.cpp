// What the texts of cards quote from the running match.
#include "engine/world.h"
#include "match/core/ingame_main.h"
#include "text/match_facts.h"

namespace {

class ToldMatchFacts final : public MatchFacts {
  static engine::Ref<ingame_main> match() { return engine::World::current().findComponent<ingame_main>(); }
  static const Player& me() { return match()->ExpectPlayer(match()->ViewerID()); }

  // This must hold before any of the other answers is asked for, since they go through match(),
  // and those about the player through the viewer too, without a test of their own. The world
  // comes first, because match() already needs a current one.
  bool isRunning() const override { return engine::World::exists() && match() && match()->Viewer(); }
  int32_t lastMiniBattleMultiple() const override { return match()->RecentlyUseMiniBattleMultiple; }
  const USER_PLAY_INFO& playInfo() const override { return me().PlayInfo(); }
  int64_t transcendValue(int32_t cardId, int32_t abilityType) const override {
    return me().GetSkillTranscendAbilityValue(cardId, abilityType)[0];
  }
};
const ToldMatchFacts told;

}  // namespace
