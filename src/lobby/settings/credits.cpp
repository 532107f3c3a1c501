/*
 * Rolls a text upward over a picture until it has left the view, then hides itself. Show() writes
 * the text, registers the skip button with the back key and resets the state; from then on
 * update() moves the label each frame, tells the missions once and ends with Close(), which the
 * player can also reach early.
 */
#include "lobby/settings/credits.h"

#include "app/mission_link.h"
#include "platform/front/player_helpers.h"
#include "text/text_of.h"
#include "widgets/listener.h"

namespace {
const engine::ComponentClass<POPUP_staff> registered{"POPUP_staff"};
}

void POPUP_staff::fields(engine::FieldVisitor& f) {
  f("texture", texture_);
  f("nameLabel", nameLabel_);
  f("namePanel", namePanel_);
  f("skipGo", skipGo_);
  f("textureNameList", textureNameList_);
  f("scrollSpeed", scrollSpeed_);
  f("endDuration", endDuration_);
  f("endingMissionSeq", endingMissionSeq_);
  f("titleColor", titleColor_);
  f("staffNames", staffNames_);
}

void POPUP_staff::Show() {
  object().setActive(true);
  nameLabel_->setText(text::of(staffNames_, titleColor_, util::NickName()));
  auto& skip = widget::Listener::of(*skipGo_);
  skip.click.set([this](engine::Object&) { Close(); }, this);
  backKey_ = BackButtonController::Keep(skip, [self = engine::Ref<POPUP_staff>(this)] {
    if (self) self->Close();
  });
  isShowUserName_ = false;
  index_ = 0;
  ChangeTexture();
  engine::Vec3 place = nameLabel_->object().position();
  place.y = -namePanel_->viewSize().y / 2;
  nameLabel_->object().setPosition(place);
}

void POPUP_staff::Close() {
  // The item is emptied before it is handed over, so a second Close() doesn't remove the same
  // registration twice.
  BackButtonController::Remove(std::exchange(backKey_, {}));
  object().setActive(false);
}

void POPUP_staff::ChangeTexture() {
  // Besides leaving the picture as it is, this keeps the remainder below from dividing by zero.
  if (textureNameList_.empty()) return;
  texture_->setPath(textureNameList_[index_]);
  index_ = (index_ + 1) % textureNameList_.size();
}

void POPUP_staff::update() {
  engine::Vec3 place = nameLabel_->object().position();
  place.y += scrollSpeed_ * engine::World::current().time.frame;
  nameLabel_->object().setPosition(place);

  const float halfView = namePanel_->viewSize().y / 2, height = static_cast<float>(nameLabel_->height());
  // With a view of 600 and a text of 1000, the label starts at -300, the missions are told past
  // 700, and the popup closes past 1300 plus the way scrolled in endDuration_.
  if (!isShowUserName_ && place.y > height - halfView) {
    isShowUserName_ = true;
    MissionLink::get().notice(Define::MISSION_LOG_TYPE::MLT_ENDING_SCROLL, endingMissionSeq_);
  }
  if (place.y > halfView + height + scrollSpeed_ * endDuration_) Close();
}
