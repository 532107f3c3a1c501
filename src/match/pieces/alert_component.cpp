#include "match/pieces/alert_component.h"

#include "engine/clip.h"
#include "ui/awaited_motions.h"
#include "ui/find.h"
#include "widgets/measure.h"
#include "widgets/widget.h"

using engine::Object;
using engine::Ref;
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

constexpr std::string_view pieceName = "INGAME_ALERT_CHARACTER_NAME";

// How far it is to the blocks that the dice can reach, and what they cost.
constexpr std::string_view reachSigns = "INGAME_ALERT_MOVABLE_";

// The screen is 2 high, and a bubble stands over its place.
constexpr float highest = 1 - 0.27f, overTarget = 0.1f;

bool contains(std::string_view text, std::string_view part) { return text.find(part) != text.npos; }

}  // namespace

float panelsAbove(float left, float right, bool tellBuffs) {
  // Where signs and panels begin, from the screen's middle, and how far they hang down.
  constexpr float signs = 98, signsHeight = 70, panels = 276, withCounters = 182, withBuffs = 220;
  const float reach = std::max(right, -left);
  if (reach > panels) return tellBuffs ? withBuffs : withCounters;
  return reach > signs ? signsHeight : 0;
}

void alert_component::SetTrace(engine::Ref<Object> go) {
  traceTarget_ = std::move(go);
  bottomArrow_ = util::FindChildRecursive(object(), "Img_frame_end_bottom");
  topArrow_ = util::FindChildRecursive(object(), "Img_frame_end_top");
  measure();
  isCrowded_ = false;
  settle();
}

void alert_component::settle() {
  if (place() || isCrowded_ || !bottomArrow_) return;
  isCrowded_ = true;
  place();
  if (!hidesRollButton()) return;
  isCrowded_ = false;
  place();
}

bool alert_component::hidesRollButton() const {
  // From the screen's middle, and from its lower edge.
  constexpr float left = 460, top = 320;
  const auto mount = object().parent();
  if (!mount || !box_) return false;
  const engine::Vec3 place = object().position();
  return place.x + box_->half > left && place.y + box_->low < top - 1 / mount->worldScale().y;
}

void alert_component::measure() {
  box_.reset();
  const auto frame = bottomArrow_ ? util::FindChildRecursive(object(), "bg") : nullptr;
  const auto picture = frame ? frame->get<widget::Widget>() : nullptr;
  if (!picture) return;
  float middle = 0;
  for (Ref<Object> up = frame; up && up.get() != &object(); up = up->parent()) middle += up->position().y;
  const float height = static_cast<float>(picture->height());
  box_ = {static_cast<float>(picture->width()) / 2, middle - height / 2, middle + height / 2};
  constexpr float tail = 7;
  if (topArrow_) topArrow_->setPosition({topArrow_->position().x, box_->high + tail});
}

void alert_component::SetOffset(float up) {
  if (up != 0) object().getOrAdd<ingame_block_alert_offset>().offset.y = up;
}

void alert_component::showArrows(bool below) {
  if (bottomArrow_) bottomArrow_->setActive(!below);
  if (topArrow_) topArrow_->setActive(below);
}

bool alert_component::place() {
  if (!traceTarget_) return true;
  const auto camera = engine::Camera::ofLayer(traceTarget_->layer());
  if (!camera) return true;
  const Vec3 target = traceTarget_->worldPosition();
  const Vec3 seen = camera->worldToViewport(target);
  const Vec3 spot = widget::seenFrom(target, *traceTarget_, object());

  const auto named = [&](std::string_view part) { return contains(object().name(), part); };
  float up = std::ranges::any_of(fixedAlerts, named) ? overTarget : chooseSide(seen);
  if (named(pieceName)) up = overTarget;  // below the feet is what the block costs
  const auto own = object().get<ingame_block_alert_offset>();
  const Vec3 offset = own ? own->offset : Vec3();
  object().setWorldPosition({spot.x + offset.x, std::min(spot.y + up + offset.y, highest), offset.z});
  standBesideNames();
  return keepClear();
}

// The names of pieces that stand close together would lie on one another: they stand in a row, before the panels.
void alert_component::standBesideNames() {
  constexpr float panels = 276;
  const auto frame = object().name().ends_with(pieceName) ? object().find("bg") : nullptr;
  const auto mount = object().parent();
  if (!frame || !mount) return;
  const auto picture = frame->get<widget::Widget>();
  const float width = static_cast<float>(picture->width()), height = static_cast<float>(picture->height());
  const auto usual = [&](const alert_component& alert) {
    const Object& target = *alert.traceTarget_;
    const Vec3 spot = widget::seenFrom(target.worldPosition(), target, alert.object());
    return Vec3{spot.x, std::min(spot.y + overTarget, highest)} * (1 / mount->worldScale().x);
  };
  const Vec3 own = usual(*this);
  float sum = own.x, before = 0, count = 1;
  bool isEarlier = true;
  for (size_t i = 0; i < mount->childCount(); ++i) {
    Object& other = mount->child(i);
    if (&other == &object()) {
      isEarlier = false;
      continue;
    }
    const auto alert = other.name() == object().name() ? other.get<alert_component>() : nullptr;
    if (!alert || !other.active() || !alert->traceTarget_) continue;
    const Vec3 place = usual(*alert);
    if (std::abs(place.x - own.x) >= width || std::abs(place.y - own.y) >= height) continue;
    sum += place.x;
    ++count;
    if (place.x < own.x || (place.x == own.x && isEarlier)) ++before;
  }
  if (count == 1) return;
  const float room = std::max(panels - count * width / 2, 0.0f);
  const float middle = own.y > 0 ? std::clamp(sum / count, -room, room) : sum / count;
  const Vec3 place = object().position();
  object().setPosition({middle + (before - (count - 1) / 2) * width, place.y, place.z});
}

// Chooses whether the alert stands above or below its target, or at its side.
float alert_component::chooseSide(Vec3 seen) {
  if (_leftRightOffset) {
    for (const auto& tip : {bottomArrow_, topArrow_})
      if (tip) tip->setActive(false);  // it would point at nobody
    if (const auto own = object().get<ingame_block_alert_offset>())
      own->offset.x = seen.x > 0.75f ? -0.5f : 0.5f;
    return overTarget;
  }
  const bool isBelow = seen.y > 0.75f || isCrowded_;
  showArrows(isBelow);
  if (!isBelow) return overTarget;
  constexpr float underTarget = -0.6f;
  constexpr float usual = 89;  // the upper edge of most bubbles
  return box_ ? underTarget - (box_->high - usual) * object().parent()->worldScale().y : underTarget;
}

// What would lie over this alert at that place: alerts that came before it, and what the next throw can reach.
std::optional<alert_component::Span> alert_component::inTheWay(Vec3 place) const {
  const Object& mount = *object().parent();
  bool isEarlier = true;
  for (size_t i = 0; i < mount.childCount(); ++i) {
    const Object& other = mount.child(i);
    if (&other == &object()) isEarlier = false;
    if (!other.active() || &other == &object()) continue;
    widget::Bounds taken;
    if (other.name().starts_with(reachSigns)) {
      taken = widget::bounds(other, &mount);
      if (taken.empty) continue;
    } else if (const auto alert = isEarlier ? other.get<alert_component>() : nullptr; alert && alert->box_) {
      const Vec3 at = other.position();
      taken.min = {at.x - alert->box_->half, at.y + alert->box_->low, 0};
      taken.max = {at.x + alert->box_->half, at.y + alert->box_->high, 0};
    } else {
      continue;
    }
    const bool reachesAcross = taken.max.x > place.x - box_->half && taken.min.x < place.x + box_->half;
    const bool reachesUp = taken.max.y > place.y + box_->low + 1;
    const bool reachesDown = taken.min.y < place.y + box_->high - 1;
    if (reachesAcross && reachesUp && reachesDown) return Span{taken.min.y, taken.max.y};
  }
  return {};
}

// An alert stays below the players' counters, and hides nothing that is read meanwhile.
bool alert_component::keepClear() {
  constexpr float gap = 6, aLittle = 24;
  const auto mount = object().parent();
  if (!mount || !box_) return true;
  Vec3 place = object().position();
  const float wanted = place.y;
  const float panels = panelsAbove(place.x - box_->half, place.x + box_->half);
  const float ceiling = 1 / mount->worldScale().y - panels - box_->high;
  place.y = std::min(place.y, ceiling);
  // Once it goes down it never goes up again, so it comes to rest.
  bool goesUp = !(topArrow_ && topArrow_->active());
  while (const auto taken = inTheWay(place)) {
    const float above = taken->high - box_->low + gap;
    const float below = taken->low - box_->high - gap;
    if (above > ceiling) goesUp = false;
    place.y = goesUp ? above : below;
  }
  object().setPosition(place);
  return std::abs(place.y - wanted) <= aLittle;
}

void alert_component::lateUpdate() { settle(); }

void alert_component::disabled() {
  isLeaving_ = false;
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
  if (!player || isLeaving_) co_return;
  player->play("ingame_alert_ing");
  while (player->has("ingame_alert_idle")) {
    co_await engine::seconds(3);
    if (!isLeaving_) player->play("ingame_alert_idle");
  }
}

Routine alert_component::SetDeactive(float second) {
  co_await engine::seconds(second);
  co_await Off();
}

Routine alert_component::Off() {
  isLeaving_ = true;
  co_await util::WaitAnimation(object(), "ingame_alert_out");
  object().setActive(false);
}
