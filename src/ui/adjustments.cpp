/*
 * Four helpers that adjust what is already laid out: one scrolls a list to a child, one shifts
 * children, one sets clip speeds, and one passes the widgets' selection events on as a stream.
 * They share no state and can be called in any order.
 */
#include "ui/adjustments.h"

#include "app/game_global.h"
#include "data/settings/global_so.h"
#include "engine/world.h"
#include "widgets/scroll_view.h"
#include "widgets/spring.h"

namespace util {

using engine::Object;
using engine::Ref;
using engine::Vec3;

void CenterOn(const Object& go, const Object& target) {
  const Ref<widget::Panel> panel = go.inChildren<widget::Panel>();
  if (!panel || panel->clipping() == widget::Clipping::none) return;
  Object& moved = panel->object();
  const Ref<widget::ScrollView> view = moved.get<widget::ScrollView>();
  const Vec3 place = moved.toWorld().inverse().point(target.worldPosition());
  const engine::Vec2 middle = panel->clipCenter() + panel->clipOffset();
  // Measured in the panel's own space, from the target to the middle of the clipped region: a
  // target at y -1000 with the middle at 0 gives 1000. An axis that the view doesn't scroll gets
  // 0.
  const engine::Vec2 way{view && view->moves(false) ? middle.x - place.x : 0,
                         view && view->moves(true) ? middle.y - place.y : 0};
  widget::scrollPanel(moved, way);
  if (!view) return;
  // The bounds come last and may take back part of the way, so a row near either end stays off the
  // middle.
  view->stopSpring();
  view->updateScrollBars(false);
  view->restrictWithinBounds(true);
}

void UpdateChildPosition(Object* root, Vec3 additionalPos) {
  for (size_t i = 0; root != nullptr && i < root->childCount(); ++i)
    root->child(i).setPosition(root->child(i).position() + additionalPos);
}

void UpdateAnimationSpeed(engine::ClipPlayer* animation) {
  if (animation == nullptr || !global().isInMatch()) return;
  for (const auto& state : animation->states()) state->speed = LoadSo<GlobalSo>().InGameSo.Speed;
}

engine::Stream<std::pair<Ref<Object>, bool>> OnUICameraSelectObservable() {
  using Selections = engine::Stream<std::pair<Ref<Object>, bool>>;
  return Selections([](Selections::Listener listener) {
    const int id =
        widget::Events::get().selected.add([listener](Object& object, bool on) { listener({object, on}); });
    return engine::Subscription([id] {
      if (engine::World::exists()) widget::Events::get().selected.remove(id);
    });
  });
}

}  // namespace util
