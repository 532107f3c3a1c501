/*
 * Registers the components that the backgrounds' templates name, so that clips can move their
 * fields or call their methods. Two of them pass something on to the code of the match: one when a
 * clip reaches its change of phase, the other when a tap hits its collider.
 */
#include "match/board/scenery_parts.h"

#include "engine/input.h"
#include "engine/object.h"
#include "engine/physics.h"
#include "engine/sprite_renderer.h"
#include "widgets/event_camera.h"

using namespace engine;

namespace {

// Clips of some backgrounds move these values. Nothing else reads them.
struct UVflowWithAni : Component {
  Ref<Object> UVflowObj;
  float uvSpeed = -1, delta = 0;
  Vec2 tempUV;
  bool reset = true;
  void fields(FieldVisitor& f) override {
    f("UVflowObj", UVflowObj);
    f("uvSpeed", uvSpeed);
    f("delta", delta);
    f("tempUV", tempUV);
    f("reset", reset);
  }
};

// Sets the order in which a model is drawn, once, as the scene begins.
struct LV0_RQChanger : Component {
  Ref<Renderer> _meshRender;
  int _renderQueue = 0;
  void fields(FieldVisitor& f) override {
    f("_meshRender", _meshRender);
    f("_renderQueue", _renderQueue);
  }
  void created() override {
    if (_meshRender) _meshRender->material().queue = _renderQueue;
  }
  // The order was set in `created`, so the component has nothing left to do and goes.
  void started() override { destroy(); }
};

// Clips give its sprite the colour of a camp; -1 takes it away again.
struct ModifyCampColor : Component {
  std::vector<Color> _color{{1, 0, 0, 1}, {0, 0, 1, 1}};
  void fields(FieldVisitor& f) override { f("_color", _color); }
  void Apply(int32_t idx) {
    const auto sprite = object().get<SpriteRenderer>();
    // `ssize` is signed, which lets -1 pass the comparison and reach the white. With `size()` it
    // would turn into a huge number and be dropped. An index past the end changes nothing.
    if (sprite && idx < std::ssize(_color)) sprite->color = idx < 0 ? Color{1, 1, 1, 1} : _color[idx];
  }
};

const ComponentClass<ModifyCampColor> camp{"ModifyCampColor", {{"Apply", &ModifyCampColor::Apply}}};
const ComponentClass<UVflowWithAni> flow{"UVflowWithAni"};
const ComponentClass<LV0_RQChanger> queue{"LV0_RQChanger"};
const ComponentClass<WorldMapBGEvent> phase{"WorldMapBGEvent",
                                            {{"OnChangePhase", &WorldMapBGEvent::OnChangePhase}}};
const ComponentClass<MapInfoTouch> touch{"MapInfoTouch"};

}  // namespace

void WorldMapBGEvent::OnChangePhase() {
  // Calls a copy, so the listener may replace or clear `onChangePhase` while it runs.
  if (const auto tell = onChangePhase) tell();
}

void MapInfoTouch::update() {
  const auto touches = Input::get().touches();
  // Only the first finger counts, and only in the frame in which it comes down, so holding it
  // there doesn't tap again.
  if (touches.empty() || touches.front().phase != TouchPhase::began) return;
  const Vec2 spot = touches.front().position;
  const auto collider = object().get<Collider2D>();
  const auto camera = Camera::ofLayer(object().layer());
  if (!collider || !collider->isEnabled() || !camera || widget::hitTest(spot).onWidget) return;
  if (!collider->contains(Vec2(camera->screenToWorld({spot.x, spot.y, 0})))) return;
  // Goes through a copy, because a callback may call `Init` and so move the list. One that is
  // added this way is first called at the next tap.
  for (const auto& callback : std::vector(callbacks_)) callback();
}
