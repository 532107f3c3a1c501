// On a panel inside the ring of blocks: it can't be seen while thrown dice lie there.
#include "engine/world.h"
#include "match/pieces/dice_manager.h"
#include "widgets/panel.h"

namespace {

class GivesWayToDice : public engine::Component {
 public:
  void enabled() override { dice_ = engine::World::current().findComponent<DiceManager>(); }
  void update() override {
    if (const auto panel = object().get<widget::Panel>())
      panel->setAlpha(dice_ && dice_->areDiceShown() ? 0.0f : 1.0f);
  }

 private:
  engine::Ref<DiceManager> dice_;
};
const engine::ComponentClass<GivesWayToDice> component{"GivesWayToDice"};

}  // namespace
