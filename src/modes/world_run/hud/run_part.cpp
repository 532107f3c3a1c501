#include "modes/world_run/hud/run_part.h"

#include "data/records/rows_world_run.h"
#include "widgets/panel.h"

using engine::Object;
using engine::Ref;
using engine::Routine;
using engine::Tween;

Routine run::popIn(Ref<Object> shown, float seconds) {
  shown->setScale({});
  shown->setActive(true);
  const auto panel = shown->get<widget::Panel>();
  if (panel) panel->setAlpha(0);
  const auto alpha = Tween::value(0, 1, seconds, [panel](float value) {
                       if (panel) panel->setAlpha(value);
                     }).start();
  co_await Tween::scale(*shown, {1, 1, 1}, seconds);
  co_await alpha;
}

Routine run::popOut(Ref<Object> shown, float seconds) {
  const auto panel = shown->get<widget::Panel>();
  const auto alpha = Tween::value(panel ? panel->alpha() : 0, 0, seconds, [panel](float value) {
                       if (panel) panel->setAlpha(value);
                     }).start();
  co_await Tween::scale(*shown, {}, seconds);
  co_await alpha;
  if (shown) shown->setActive(false);
}

std::string run::iconPath(const BLOCK_RUN_INFO& block) { return "Sprite/world_run/" + block.iconPath.str(); }

void run::showSprite(widget::Texture& texture, const engine::SpritePtr& sprite) {
  texture.object().setActive(sprite != nullptr);
  if (!sprite) return;
  texture.setTexture(sprite->texture);
  const engine::Rect uv = sprite->uv();  // its y grows downwards
  texture.setArea({uv.x, 1 - uv.top(), uv.width, uv.height});
}
