// A decoration in the list of its kind, and the menu that chooses the kind.
#pragma once

#include "data/records/define.h"
#include "items/icons/item_parts.h"
#include "ui/rows.h"
#include "ui/tabs.h"
#include "widgets/button.h"
#include "widgets/grid.h"

struct DecorateData {
  int32_t DecoType = 0;  // a Define::DECO_TYPE
  int32_t Id = 0;
  std::string ResourcePath, ItemName;
  int64_t SortOrder = 0;  // the serial number of an owned one
  bool isDefault = false;
};

class ITEM_decorate : public ListRow<DecorateData> {
 public:
  void Show(const DecorateData& entry) override;
  void mark(bool isSelected, bool isEquipped) {
    selectedObj_->setActive(isSelected);
    equipLabelObj_->setActive(isEquipped);
  }
  void setLimitTime(int64_t end);  // -1: none

 private:
  struct Icon {
    Icon(ITEM_decorate* row, const std::string& root) : all{row, root}, picture{row, root + "/image"} {}
    items::Part all;
    Bound<widget::Texture> picture;
  };
  engine::Routine countDown(int64_t end);

  items::Part selectedObj_{this, "select/select_on"}, equipLabelObj_{this, "equip"},
      remainTimeObj_{this, "expiration/remain_time"}, remainTimeEndObj_{this, "expiration/remain_time_end"},
      bgBlack_{this, "expiration/bg_black"};
  Bound<widget::Label> name_{this, "bg/name/label"}, remainTime_{this, "expiration/remain_time/time"};
  Icon background_{this, "img_deco/item_skill"}, cursor_{this, "img_deco/item_cursor"},
      pin_{this, "img_deco/item_pin"}, flag_{this, "img_deco/item_mcc"}, skin_{this, "img_deco/item_char"},
      deck_{this, "img_deco/item_carddeck"};
  const std::map<int32_t, const Icon*> icons_{
      {Define::DECO_TYPE::BACKGROUND, &background_}, {Define::DECO_TYPE::CURSOR_SKIN, &cursor_},
      {Define::DECO_TYPE::PIN_BUTTON, &pin_},        {Define::DECO_TYPE::MCC, &flag_},
      {Define::DECO_TYPE::CHARACTER_SKIN, &skin_},   {Define::DECO_TYPE::CARD_DECK, &deck_}};
  // The defaults of these two kinds show the player's own character.
  items::Part backgroundFrame_{this, "img_deco/item_skill/image_basic_frame"},
      skinFrame_{this, "img_deco/item_char/image_basic_frame"};
  Bound<widget::Texture> backgroundFace_{this, "img_deco/item_skill/image_basic_frame/image_basic"},
      skinFace_{this, "img_deco/item_char/image_basic_frame/image_basic"};
};

class ITEM_decorate_drop_down : public engine::Component {
 public:
  void Initialize(std::function<void(int32_t decoType)> chosen);
  void Refresh(int32_t decoType);

 private:
  void show(bool isOpen) { list_->setActive(isOpen); }

  items::Part list_{this, "grid_deco_list"}, sample_{this, "prefab"};
  Bound<widget::Grid> grid_{this, "grid_deco_list/grid"};
  Bound<widget::Widget> background_{this, "grid_deco_list/list_bg"};
  Bound<widget::Button> button_{this, "btn_deco_list"};
  Bound<widget::Label> selectedLabel_{this, "btn_deco_list/on"};
  std::map<int32_t, TabButton> kinds_;
};
