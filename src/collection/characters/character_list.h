// The owned characters at the right of the character screen. Before an enchant the chosen feeds are listed in
// their place.
#pragma once

#include "collection/characters/character_rules.h"
#include "collection/shared/character_cell.h"
#include "collection/shared/sort_buttons.h"
#include "items/characters/small_character.h"
#include "ui/rows.h"

class GUIcharacter;

// A cell in any list of characters.
struct CharacterRow : ListRow<CharacterPtr> {
  using Cell = ITEM_character_small_list;
  Cell& cell() const { return object().getOrAdd<Cell>(); }
  void Show(const CharacterPtr& character) override;
};

class GUICharacterList : public engine::Component {
 public:
  void Initialize(GUIcharacter& guiCharacter);
  void Show();  // the list or the feeds, as the screen's state has it

  // Lists the owned characters in order, without those that the screen's state or the sale leaves out.
  void LoadCharacterList(bool fromTheTop = false);
  void SortByTutorial();
  const Characters& characters() const { return rows_.all(); }
  void RefreshRows() { rows_.refresh(); }
  void SetScrollEnable(bool flag) { scrollView_->setEnabled(flag); }
  void SetHiddenCardAlert();
  void playLock(int64_t seq, bool isLock);

  void RefreshEnchantConfirm();
  engine::Routine CoShowEnchantEffect();  // the feeds vanish one after another

 private:
  void dress(CharacterRow& row) const;
  CharacterRow::Cell::State stateOf(const Character& character) const;

  GUIcharacter* guiCharacter_ = nullptr;
  Rows<CharacterRow> rows_{this, "ScrollView/ScrollView", CharacterRow::Cell::templatePath, "empty"};
  Rows<CharacterRow> feeds_{this, "confirm/ScrollView", CharacterRow::Cell::templatePath};
  Bound<widget::ScrollView> scrollView_{this, "ScrollView/ScrollView"};
  SortButtons sorts_{this, "tab/btn_recent", "tab/btn_level"};
  items::Part goConfirm_{this, "confirm"}, goBtnBook_{this, "btn_book"},
      goHiddenCardAlert_{this, "btn_book/hiddencard_alert"},
      goBtnEnchantFeedSelect_{this, "btn_enchant_feed_select"};
  items::Part goBtnLock_{this, "tab/btn_lock"}, goBtnLockOn_{this, "tab/btn_lock/on"},
      goBtnLockOff_{this, "tab/btn_lock/off"};
};
