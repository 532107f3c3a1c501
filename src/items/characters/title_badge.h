// A character title on its banner; a tap tells what it does. Template "Prefab/ITEM_TITLE".
#pragma once

#include "items/icons/item_parts.h"

struct CHARACTER_TITLE_DETAIL_INFO;

// The name and the picture behind it. Without a title they are those of the empty place; a title that has no
// picture has that one, too.
std::string titleName(const CHARACTER_TITLE_DETAIL_INFO* title);
std::string titleBanner(const CHARACTER_TITLE_DETAIL_INFO* title);

class ITEM_character_title : public engine::Component {
 public:
  static ITEM_character_title& at(engine::Object& place) {
    return items::placed<ITEM_character_title>(place, "Prefab/ITEM_TITLE");
  }
  // Without `info` it says that no title is worn.
  void Initialize(const CHARACTER_TITLE_DETAIL_INFO* info, bool disable = false, bool isNew = false);
  void ShowToolTipOnClick(bool flag) { items::setTouchable(texBg_->object(), flag); }

 private:
  Bound<widget::Label> lblName_{this, "lblName"}, lblTooltip_{this, "tip_box/Label"};
  Bound<widget::Texture> texBg_{this, "img_title/bg"};
  items::Part goNew_{this, "new"}, goTooltip_{this, "tip_box"};
};
