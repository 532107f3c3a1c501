// Tells for a moment how many traps of each kind have left a deck.
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/core/match_views.h"
#include "net/messages/match_cards.h"
#include "ui/awaited_motions.h"
#include "ui/bound.h"
#include "ui/template_class.h"
#include "widgets/grid.h"
#include "widgets/make.h"

namespace {

// Works on the message alone: counts per kind, shows the kinds that lost something, then waits
// until the strip is hidden again.
class SkillDeckTrapRemover : public engine::Component {
 public:
  engine::Routine Run(P_GC_REMOVE_SKILLCARD_TO_DECK p);

 private:
  Bound<widget::Grid> grid_{this, "Grid"};
  BoundList<engine::Object> items_{this, "Grid/skill_remove_{1..5}"};  // by the kind of trap
};
const TemplateClass<SkillDeckTrapRemover> registered{"SkillDeckTrapRemover", "EFFECT_REMOVE_SKILL_DECK"};

// Counts what this message names, and nothing from earlier ones.
engine::Routine SkillDeckTrapRemover::Run(P_GC_REMOVE_SKILLCARD_TO_DECK p) {
  for (int32_t type = 0; type < std::ssize(p.trapTypes); ++type) {
    int64_t count = 0;
    // With trapTypes {0, 2, 0} and counts {1, 3, 2}, kind 0 gets 1 + 2 = 3, kind 1 gets 0 and kind
    // 2 gets 3. A negative count adds nothing.
    for (size_t place = 0; place < p.trapTypes.size(); ++place)
      if (p.trapTypes[place] == type) count += std::max(p.counts[place], 0);
    // Set both ways, so a slot lit by an earlier message goes out when its kind has nothing now.
    items_[type]->setActive(count > 0);
    writePart(*items_[type], "text", "X" + std::to_string(count));
  }
  object().setActive(true);
  grid_->reposition();
  co_await util::DelayDeactive(object(), 3);
}

class TrapRemovals : public engine::Component {
 public:
  void created() override {
    ingame_main::of(*this)->after<P_GC_REMOVE_SKILLCARD_TO_DECK>(*this, &TrapRemovals::show);
  }

 private:
  // Taken by value, so the coroutine keeps its own copy of the message while it is suspended.
  engine::Routine show(P_GC_REMOVE_SKILLCARD_TO_DECK p) {
    const auto strip =
        childFrom(*object().get<MatchStage>()->UIEffectRoot->parent(), "EFFECT_REMOVE_SKILL_DECK",
                  "Prefab/INGAME_UI_ROOT/EFFECT_REMOVE_SKILL_DECK");
    // Without a strip there is nothing to wait for, and the message passes unseen.
    if (strip) co_await strip->getOrAdd<SkillDeckTrapRemover>().Run(p);
  }
};
const engine::ComponentClass<TrapRemovals> viewClass{"TrapRemovals"};
const MatchView<TrapRemovals> matchView{ViewOrder::trapRemovals};

}  // namespace
