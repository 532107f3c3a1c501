// The credits: a text that rolls up over a picture. They lie hidden in the settings' template.
#pragma once

#include "ui/back_button.h"
#include "widgets/label.h"
#include "widgets/panel.h"
#include "widgets/texture.h"

class POPUP_staff : public engine::Component {
 public:
  void Show();
  void Close();

  void update() override;
  void fields(engine::FieldVisitor& f) override;

 private:
  void ChangeTexture();

  engine::Ref<widget::Texture> _texture;
  engine::Ref<widget::Label> _nameLabel;
  engine::Ref<widget::Panel> _namePanel;
  engine::Ref<engine::Object> _skipGo;
  std::vector<std::string> _textureNameList;
  float _scrollSpeed = 1;  // units a second
  float _endDuration = 3;  // seconds, after the text has left
  int32_t endingMissionSeq = 254;
  std::string _titleColor = "FFFFFF";
  std::string _staffNames;  // a key; {0} is the colour of the titles, {1} the player

  size_t _index = 0;  // of the next picture
  bool _isShowUserName = false;
  BackButtonController::Item backKey_;
};
