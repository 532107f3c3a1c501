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
  // TollPlates finds room for the tolls' labels.
  if (room_ && !TollLabels::isLabel(object())) makeWay(room_->toRoom(spot));
}

// What is said may move far, for its tip still shows who says it. All else stays with its piece or block.
void alert_component::makeWay(Vec3 target) {
  const bool isSpeech = bottomArrow_ && topArrow_ && !_leftRightOffset;
  if (const widget::Bounds seen = bodyBounds(); !seen.empty) body_ = seen;
  if (body_.empty) return;
  const Vec3 half = body_.extents(), place = object().position();
  const SignBox usual{room_->toRoom(object().worldPosition()) + body_.center(), half};
  SignBox wanted = usual;
  if (room_->isOnScreen(target)) wanted.middle = room_->intoScreen(usual);
  const Vec3 reach = isSpeech ? Vec3{half.x + 40, 300, 300} : Vec3{half.x, half.y, half.y} * 2.5f;
  wanted.middle =
      wanted.middle + room_->settle(object(), isSpeech ? SignRank::speech : SignRank::status, wanted, reach);
  const Vec3 moved = wanted.middle - usual.middle;
  object().setPosition(place + moved);

  constexpr float head = 12, body = 60, corner = 24;
  const bool isAbove = wanted.middle.y - half.y > target.y - head;
  const bool isBelow = wanted.middle.y + half.y < target.y - body;
  for (const auto& [tip, isShown] : {std::pair{bottomArrow_, isAbove}, {topArrow_, isBelow}}) {
    if (!tip) continue;
    tip->setActive(isSpeech && isShown);
    tip->setPosition({std::clamp(-moved.x, corner - half.x, half.x - corner), tip->position().y, 0});
  }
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
