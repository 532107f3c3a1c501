#include "match/pieces/alert_component.h"

#include "engine/clip.h"
#include "match/board/sign_room.h"
#include "match/effects/toll_labels.h"
#include "ui/awaited_motions.h"
#include "ui/find.h"
#include "widgets/measure.h"

using engine::Object;
using engine::Ref;
using engine::Routine;
using engine::Vec3;

namespace {

const engine::ComponentClass<ingame_block_alert_offset> offsetClass{"ingame_block_alert_offset"};
const engine::ComponentClass<alert_component> registered{"alert_component"};

constexpr float overTarget = 0.1f;  // the screen is 2 high

bool hasJustCome(const Object& alert) {
  const auto player = alert.get<engine::ClipPlayer>();
  const auto isAtStart = [&](std::string_view clip) {
    const auto state = player->state(clip);
    return state && state->enabled && state->time == 0;
  };
  return player && (isAtStart("ingame_alert_in") || isAtStart("ingame_item_in"));
}

}  // namespace

void alert_component::SetTrace(engine::Ref<Object> go) {
  traceTarget_ = std::move(go);
  bottomArrow_ = util::FindChildRecursive(object(), "Img_frame_end_bottom");
  topArrow_ = util::FindChildRecursive(object(), "Img_frame_end_top");
  room_ = object().inParents<SignRoom>();
  settle();
}

void alert_component::SetOffset(float up) {
  if (up != 0) object().getOrAdd<ingame_block_alert_offset>().offset.y = up;
}

void alert_component::settle() {
  const auto camera = traceTarget_ ? engine::Camera::ofLayer(traceTarget_->layer()) : nullptr;
  if (!camera) return;
  const Vec3 target = traceTarget_->worldPosition();
  const Vec3 spot = widget::seenFrom(target, *traceTarget_, object());
  const auto own = object().get<ingame_block_alert_offset>();
  Vec3 offset = own ? own->offset : Vec3();
  if (_leftRightOffset) offset.x = camera->worldToViewport(target).x > 0.75f ? -0.5f : 0.5f;
  object().setWorldPosition({spot.x + offset.x, spot.y + overTarget + offset.y, offset.z});
  // TollPlates finds room for what tells of the tolls.
  const bool isOfToll = TollLabels::isLabel(object()) || TollLabels::isTurnCount(object());
  if (room_ && !isOfToll) makeWay(room_->toRoom(spot));
}

void alert_component::makeWay(Vec3 target) {
  if (const widget::Bounds seen = bodyBounds(); !seen.empty) body_ = seen;
  if (body_.empty) return;
  const Vec3 half = body_.extents();
  const SignBox usual{room_->toRoom(object().worldPosition()) + body_.center(), half};
  const bool isSpeech = bottomArrow_ && topArrow_ && !_leftRightOffset;
  if (isSpeech) {
    const Ref<Object> foot = traceTarget_->parent() ? traceTarget_->parent() : traceTarget_;
    return speak(usual, target, room_->toRoom(widget::seenFrom(foot->worldPosition(), *foot, object())));
  }
  SignBox wanted = usual;
  if (room_->isOnScreen(target)) wanted.middle = room_->intoScreen(usual);
  const Vec3 shift = room_->settle(object(), rank_, wanted, {1.25f * half.x, 2.5f * half.y, 2.5f * half.y});
  object().setPosition(object().position() + wanted.middle + shift - usual.middle);
  for (const auto& tip : {bottomArrow_, topArrow_})
    if (tip) tip->setActive(false);
}

// Close above its target, or below it where that hides less: the tip ends there, so that nobody else seems to
// speak.
void alert_component::speak(const SignBox& usual, Vec3 head, Vec3 foot) {
  constexpr float tail = 15, corner = 24, closer = 30;
  const SignRank rank = rank_ == SignRank::status ? SignRank::speech : rank_;
  const Vec3 half = usual.half;
  const float away = std::min(half.y + 5, 40.0f);
  const SignBox above{{usual.middle.x, usual.middle.y - (head.y - foot.y) / 2, 0}, half},
      below{{usual.middle.x, foot.y - tail - half.y, 0}, half};
  const auto reach = [&](bool isBelow, float far) {
    return isBelow ? Vec3{half.x - corner, closer, far} : Vec3{half.x - corner, far, closer};
  };
  const float aboveCost = room_->costOf(object(), rank, above, reach(false, away)),
              belowCost = room_->costOf(object(), rank, below, reach(true, away));
  constexpr float reluctance = 300;  // for less than this it does not change sides
  if (std::abs(aboveCost - belowCost) > reluctance) isBelow_ = aboveCost > belowCost;
  // Where others speak on the same block, it stands beyond them.
  const bool isCrowded = std::min(aboveCost, belowCost) > 0.15f * 4 * half.x * half.y;
  const float far = isCrowded ? away + 2 * half.y + away : away;
  const SignBox& wanted = isBelow_ ? below : above;
  const Vec3 shift = room_->settle(object(), rank, wanted, reach(isBelow_, far));
  const Vec3 moved = wanted.middle + shift - usual.middle;
  object().setPosition(object().position() + moved);

  constexpr float hidden = 9;  // of the tail, behind the frame
  const float gap = isBelow_ ? -shift.y : shift.y;
  const float length = hidden + (gap > away ? tail : std::max(tail + gap, 8.0f));  // short over others
  const float aside = std::clamp(-moved.x, corner - half.x, half.x - corner);
  const auto place = [&](Object& tip, float y) {
    tip.setPosition({aside, y, 0});
    tip.get<widget::Widget>()->setHeight(static_cast<int>(length));
  };
  bottomArrow_->setActive(!isBelow_);
  topArrow_->setActive(isBelow_);
  place(*bottomArrow_, body_.min.y + hidden - length / 2);
  place(*topArrow_, body_.max.y - hidden + length / 2);
}

// As it is at rest: clips that show it let it grow.
widget::Bounds alert_component::bodyBounds() const {
  constexpr float grown = 0.5f;
  if (object().scale().x < grown) return {};
  const auto frame = bottomArrow_ ? util::FindChildRecursive(object(), "bg") : nullptr;
  return widget::bounds(frame ? *frame : object(), &object());
}

void alert_component::lateUpdate() { settle(); }

void alert_component::disabled() {
  isLeaving_ = isBelow_ = false;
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
  if (player->has("ingame_alert_ing")) player->play("ingame_alert_ing");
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
  // What nobody has seen yet would leave in its full size.
  if (!hasJustCome(object())) co_await util::WaitAnimation(object(), "ingame_alert_out");
  object().setActive(false);
}
