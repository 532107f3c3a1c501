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

  engine::Ref<widget::Texture> texture_;
  engine::Ref<widget::Label> nameLabel_;
  engine::Ref<widget::Panel> namePanel_;
  engine::Ref<engine::Object> skipGo_;
  std::vector<std::string> textureNameList_;
  float scrollSpeed_ = 1;  // units a second
  float endDuration_ = 3;  // seconds that the picture stays after the text has left
  int32_t endingMissionSeq_ = 254;
  std::string titleColor_ = "FFFFFF";
  std::string staffNames_;  // a key; {0} is the colour of the titles, {1} the player

  size_t index_ = 0;             // of the next picture
  bool isShowUserName_ = false;  // the end of the text has come into view, and the missions know
  BackButtonController::Item backKey_;
};
