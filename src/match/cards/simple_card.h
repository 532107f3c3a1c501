// A card's icon and name with one line about what it has just done.
#pragma once

#include "ui/bound.h"

class SkillCard;

class ITEM_skillcard_simple_ingame : public engine::Component {
 public:
  void SetInfo(const SkillCard& skillCard, std::string_view descKey);

 private:
  Bound<engine::Object> icon_{this, "main/SKILLCARD_SIMPLE_LIST/PI_ALLTYPE"};
  Bound<widget::Label> locTitle_{this, "main/info/txt_info/text_title"};
  Bound<widget::Label> locDesc_{this, "main/info/txt_info/text_info"};
};
