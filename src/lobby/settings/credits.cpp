#include "lobby/settings/credits.h"

#include "app/mission_link.h"
#include "platform/front/player_helpers.h"
#include "text/text_of.h"
#include "widgets/listener.h"

namespace {
const engine::ComponentClass<POPUP_staff> registered{"POPUP_staff"};
}

void POPUP_staff::fields(engine::FieldVisitor& f) {
  f("texture", _texture), f("nameLabel", _nameLabel), f("namePanel", _namePanel), f("skipGo", _skipGo);
  f("textureNameList", _textureNameList), f("scrollSpeed", _scrollSpeed), f("endDuration", _endDuration);
  f("endingMissionSeq", endingMissionSeq), f("titleColor", _titleColor), f("staffNames", _staffNames);
}

void POPUP_staff::Show() {
  object().setActive(true);
  _nameLabel->setText(text::of(_staffNames, _titleColor, util::NickName()));
  auto& skip = widget::Listener::of(*_skipGo);
  skip.click.set([this](engine::Object&) { Close(); }, this);
  backKey_ = BackButtonController::Keep(skip, [self = engine::Ref<POPUP_staff>(this)] {
    if (self) self->Close();
  });
  _isShowUserName = false;
  _index = 0;
  ChangeTexture();
  engine::Vec3 place = _nameLabel->object().position();
  place.y = -_namePanel->viewSize().y / 2;
  _nameLabel->object().setPosition(place);
}

void POPUP_staff::Close() {
  BackButtonController::Remove(std::exchange(backKey_, {}));
  object().setActive(false);
}

void POPUP_staff::ChangeTexture() {
  if (_textureNameList.empty()) return;
  _texture->setPath(_textureNameList[_index]);
  _index = (_index + 1) % _textureNameList.size();
}

void POPUP_staff::update() {
  engine::Vec3 place = _nameLabel->object().position();
  place.y += _scrollSpeed * engine::World::current().time.frame;
  _nameLabel->object().setPosition(place);

  const float halfView = _namePanel->viewSize().y / 2, height = static_cast<float>(_nameLabel->height());
  if (!_isShowUserName && place.y > height - halfView) {
    _isShowUserName = true;
    MissionLink::get().notice(Define::MISSION_LOG_TYPE::MLT_ENDING_SCROLL, endingMissionSeq);
  }
  if (place.y > halfView + height + _scrollSpeed * _endDuration) Close();
}
