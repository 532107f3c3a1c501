// What an item is, on the left, and where to get it, on the right. Opened by util::ShowPopupItemGetInfo.
#pragma once

#include "items/icons/item_parts.h"
#include "items/item_info.h"
#include "ui/popup_base.h"
#include "ui/rows.h"
#include "widgets/scroll_view.h"
#include "widgets/stretch.h"

struct ITEM_GET_PLACE_INFO;

struct ItemPlace {
  const ITEM_GET_PLACE_INFO* row = nullptr;  // null for a text that leads nowhere
  std::string key;
};

struct POPUP_common_popup_item_get_info_item : ListRow<ItemPlace> {
  void Show(const ItemPlace& place) override;
  Bound<widget::Label> name{this, "lb_name"};
  items::Part arrow{this, "arrow"};
};

class POPUP_common_popup_item_get_info : public PopupWith<ItemGetInfoArg> {
 public:
  void OnInitialized() override;
  // Describes something that is no item. `desc` is a string key.
  void SetInfoNoneItem(std::string_view texture, std::string_view desc);

 private:
  void RefreshLeft();
  void RefreshRight();
  engine::Object& showOnly(const items::Part& pivot);
  void showPlain(std::string_view name, std::string_view texture);
  void showGoods();
  void showSelection();
  void showIcon(const items::Part& pivot, int32_t iconId);
  void describe(std::string_view text);
  void fitRight();

  using Part = items::Part;
  using Label = Bound<widget::Label>;
  Part common_{this, "main/left/common_pivot"}, character_{this, "main/left/character_pivot"},
      skill_{this, "main/left/skill_pivot"}, dice_{this, "main/left/dice_pivot"},
      goods_{this, "main/left/goods_pivot"}, selection_{this, "main/left/selection_pivot"},
      deco_{this, "main/left/deco_pivot"}, landmark_{this, "main/left/landmark_pivot"};
  Label name_{this, "main/left/common_pivot/lb_name"},
      selectionName_{this, "main/left/selection_pivot/lb_name"},
      goodsName_{this, "main/left/goods_pivot/info/lb_name"},
      goodsText_{this, "main/left/goods_pivot/info/lb_desc"};
  Bound<widget::Texture> icon_{this, "main/left/common_pivot/ico"},
      selectionIcon_{this, "main/left/selection_pivot/ico"};
  Part goodsIcon_{this, "main/left/goods_pivot/PI_ICON"};

  Part right_{this, "main/right"}, info_{this, "main/right/info"},
      choices_{this, "main/right/info_selection"}, link_{this, "main/right/link"},
      probability_{this, "main/right/btn_probability"}, unknown_{this, "main/right/info/lb_none"};
  Label description_{this, "main/right/info/lb_info"},
      choicesText_{this, "main/right/info_selection/ScrollView/grid/lb_info"};
  Bound<widget::ScrollView> choicesList_{this, "main/right/info_selection/ScrollView"};
  Rows<POPUP_common_popup_item_get_info_item> places_{this, "main/right/link/ScrollView",
                                                      "main/right/link/row"};
  widget::Stretch textFit_, placesFit_;
};
