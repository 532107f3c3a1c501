// What the player takes into the match. Only decks are changed here; a tap on an item tells about it.
#pragma once

#include "items/icons/item_parts.h"

// The three decks, side by side.
class DeckButtons {
 public:
  DeckButtons(engine::Component* owner, std::string_view pattern) : owner_(owner), buttons_{owner, pattern} {}
  // A tap on a locked deck tells why it is locked.
  void show(int32_t chosen, const std::function<void(int32_t)>& choose) const;

 private:
  engine::Component* owner_;
  BoundList<engine::Object> buttons_;
};

class GUISkillInfo : public engine::Component {
 public:
  void Show();

 private:
  void ProcessItemClick(int32_t deckIndex);
  engine::Routine equip(int32_t deckIndex);
  void showDecks(int32_t chosen);

  DeckButtons decks_{this, "card_deck/deck_{1..3}"};
  BoundList<engine::Object> startDeck_{this, "start_deck/grid/SkillSlot_0{1..3}"},
      addDeck_{this, "add_deck/grid/SkillSlot_0{4..9}"};
};

class GUICharacterInfo : public engine::Component {
 public:
  void Show();

 private:
  items::Part cell_{this, "PI_CHARACTER"}, goTitle_{this, "PI_TITLE"};
};

class GUIGoodsInfo : public engine::Component {
 public:
  void Show();

 private:
  void ShowCurSlot();

  BoundList<engine::Object> arrItemGoodsSmall_{this, "goods/goods_slot/PI_GOODS_0{1..4}"};
  items::Part open_{this, "goods"}, closed_{this, "goods_empty"}, goMainSlot_{this, "goods/label_title_main"},
      goSubSlot_{this, "goods/label_title_sub"}, switch_{this, "goods/switch_icon"};
  Bound<widget::Label> opensAt_{this, "goods_empty/Label"};
  bool showsSub_ = false;
};

// Which deck is played on which map.
class GUIMapPreset : public engine::Component {
 public:
  void Initialize();
  void SendMapPreset();  // if anything has changed; also fills the chosen decks that are empty

 private:
  struct MapPreset;
  BoundList<engine::Object> slots_{this, "grid/MapSlot_0{1..8}"};
  std::vector<engine::Ref<engine::Object>> listMapPreset_;
};

void showOwnDice(bool isSecondDice);
