#include "collection/badges/badge_tip.h"

#include "collection/badges/badge_rows.h"
#include "core/game_state.h"
#include "engine/input.h"
#include "text/text_of.h"
#include "ui/template_class.h"

using Tip = POPUP_badge_popup_desc;

static const Popup<Tip> registered{"POPUP_badge_popup_desc"};

namespace {
struct ClosedTip {
  engine::Ref<engine::Object> cell;
};
}  // namespace

const engine::Object* Tip::takeClosedCell() { return std::exchange(gameState<ClosedTip>().cell, {}).get(); }

void Tip::forgetEndedTouch() {
  if (engine::Input::get().touches().empty()) gameState<ClosedTip>().cell = {};
}

void Tip::OnInitialized() {
  POPUP_Base::OnInitialized();
  BackButtonController::AddComponentEvent(*this, [this] { Close(); });
  gameState<ClosedTip>().cell = {};
  const BADGE_INFO* badge = arg().badgeInfo;
  if (!badge || !arg().owner) return Close();
  iconTexture_->setPath(pictureOf(*badge));
  nameML_->setText(text::of(badge->Name()));
  descML_->setText(text::of(badge->Desc()));
  const bool left = items::hasMoreRoomOnTheLeft(*arg().owner, 0.48f);
  goLeft_->setActive(left);
  goRight_->setActive(!left);
  items::placeTooltip(object(), *badgeGo_, *arg().owner, left, {20, 30});
}

void Tip::update() {
  for (const engine::Touch& touch : engine::Input::get().touches()) {
    if (touch.phase != engine::TouchPhase::began || !isOpen()) continue;
    gameState<ClosedTip>().cell = arg().owner;
    Close();
  }
}
