#include "match/pieces/alert_component.h"

#include "engine/clip.h"
#include "ui/awaited_motions.h"
#include "ui/find.h"
#include "widgets/measure.h"

using engine::Object;
using engine::Routine;
using engine::Vec3;

namespace {

const engine::ComponentClass<ingame_block_alert_offset> offsetClass{"ingame_block_alert_offset"};
const engine::ComponentClass<alert_component> registered{"alert_component"};

// These always stand above their target.
constexpr std::string_view fixedAlerts[] = {"INGAME_ALERT_MOVABLE_TOLLS",
                                            "INGAME_ALERT_SKILL_TURNCOUNT",
                                            "INGAME_ALERT_COLOR_MONOPOLY",
                                            "INGAME_ALERT_CONCERT_MONOPOLY_BUFF",
                                            "INGAME_STATUS_ALERT_REWARD",
                                            "INGAME_ALERT_TODAYBUFF",
                                            "INGAME_STATUS_ALERT_CITY_MAXLEVEL",
                                            "INGAME_STATUS_ALERT_CITY_CONQUERED",
                                            "INGAME_ALERT_ITEM_STATUS_RESCUE",
                                            "INGAME_ALERT_TURNCOUNT_BUBBLE",
                                            "INGAME_ALERT_COLORCHAIN_MONOPOLY_BUFF",
                                            "INGAME_ALERT_SKILL_CANNOT_TAKE_OVER",
                                            "INGAME_STATUS_ALERT_SPECIAL_GIFT",
                                            "INGAME_ALERT_SKILL_BLEEDING",
                                            "INGAME_ALERT_POINTS_GUARDIAN",
                                            "INGAME_STATUS_ALERT_LITTLEGHOST_TURN",
                                            "INGAME_ALERT_TOY"};

// The screen is 2 high, and a bubble stands over its place.
constexpr float highest = 1 - 0.27f;

// A bubble, in units of the screen's templates, around its tip; the counters hang down so far from the top.
constexpr float bubbleWidth = 224, bubbleHeight = 76, bubbleTop = 90, countersHeight = 70;
constexpr float panelsBegin = 250, panelsHeight = 136;  // in the upper corners, from the middle of the screen

bool contains(std::string_view text, std::string_view part) { return text.find(part) != text.npos; }

}  // namespace

void alert_component::SetTrace(engine::Ref<Object> go) {
  _traceTarget = std::move(go);
  _bottomArrow = util::FindChildRecursive(object(), "Img_frame_end_bottom");
  _TopArrow = util::FindChildRecursive(object(), "Img_frame_end_top");
  place();
}

void alert_component::SetOffset(float up) {
  if (up != 0) object().getOrAdd<ingame_block_alert_offset>().offset.y = up;
}

void alert_component::showArrows(bool below) {
  if (_bottomArrow) _bottomArrow->setActive(!below);
  if (_TopArrow) _TopArrow->setActive(below);
}

void alert_component::place() {
  if (!_traceTarget) return;
  const auto camera = engine::Camera::ofLayer(_traceTarget->layer());
  if (!camera) return;
  const Vec3 target = _traceTarget->worldPosition();
  const Vec3 seen = camera->worldToViewport(target);
  const Vec3 spot = widget::seenFrom(target, *_traceTarget, object());
  const auto own = object().get<ingame_block_alert_offset>();

  float up = 0.1f;
  const auto named = [&](std::string_view part) { return contains(object().name(), part); };
  if (!std::ranges::any_of(fixedAlerts, named)) {
    const bool nearTop = seen.y > 0.75f;
    if (_leftRightOffset) {
      for (const auto& tip : {_bottomArrow, _TopArrow})
        if (tip) tip->setActive(false);  // it would point at nobody
      if (own) own->offset.x = seen.x > 0.75f ? -0.5f : 0.5f;
    } else {
      showArrows(nearTop);
      if (nearTop) up = -0.6f;
    }
  }
  if (named("INGAME_ALERT_CHARACTER_NAME")) up = up > 0 ? -0.05f : -0.45f;
  const Vec3 offset = own ? own->offset : Vec3();
  object().setWorldPosition({spot.x + offset.x, std::min(spot.y + up + offset.y, highest), offset.z});
  if (_bottomArrow) keepClear();
}

// A bubble stays below the counters, and makes way for the bubbles that were there before it.
void alert_component::keepClear() {
  const auto mount = object().parent();
  if (!mount) return;
  Vec3 place = object().position();
  const float above = std::abs(place.x) > panelsBegin ? panelsHeight : countersHeight;
  const float ceiling = 1 / mount->worldScale().y - above - bubbleTop;
  place.y = std::min(place.y, ceiling);
  float step = !(_TopArrow && _TopArrow->active()) ? bubbleHeight : -bubbleHeight;
  for (size_t i = 0; i < mount->childCount() && &mount->child(i) != &object();) {
    const Object& other = mount->child(i++);
    const auto bubble = other.active() ? other.get<alert_component>() : nullptr;
    const Vec3 apart = other.position() - place;
    if (!bubble || !bubble->_bottomArrow || std::abs(apart.x) >= bubbleWidth ||
        std::abs(apart.y) >= bubbleHeight - 1)
      continue;
    if (other.position().y + step > ceiling) step = -bubbleHeight;
    place.y = other.position().y + step;
    i = 0;  // it may have come too near to another one; it only moves on in one direction
  }
  object().setPosition(place);
}

void alert_component::lateUpdate() { place(); }

void alert_component::disabled() {
  _isLeaving = false;
  if (OnDisableHandler) OnDisableHandler();
}

Routine alert_component::Show(bool isItem) {
  if (isItem) {
    co_await util::WaitAnimation(object(), "ingame_item_in");
    co_await util::WaitAnimation(object(), "ingame_item_out");
    object().setActive(false);
    co_return;
  }
  co_await util::WaitAnimation(object(), "ingame_alert_in");
  const auto player = object().get<engine::ClipPlayer>();
  if (!player || _isLeaving) co_return;
  player->play("ingame_alert_ing");
  while (player->has("ingame_alert_idle")) {
    co_await engine::seconds(3);
    if (!_isLeaving) player->play("ingame_alert_idle");
  }
}

Routine alert_component::SetDeactive(float second) {
  co_await engine::seconds(second);
  co_await Off();
}

Routine alert_component::Off() {
  _isLeaving = true;
  co_await util::WaitAnimation(object(), "ingame_alert_out");
  object().setActive(false);
}
