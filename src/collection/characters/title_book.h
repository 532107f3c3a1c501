// The title tab: a row for each family of titles, with the characters that its current title asks for.
#pragma once

#include <map>

#include "items/icons/item_parts.h"
#include "ui/rows.h"
#include "ui/search_box.h"

class GUIcharacter;
struct CHARACTER_TITLE_DETAIL_INFO;

struct TitleFamily {
  const CHARACTER_TITLE_DETAIL_INFO& current() const { return *_lst[_curIndex]; }
  bool asksFor(int32_t characterId) const;  // in its first title

  std::vector<const CHARACTER_TITLE_DETAIL_INFO*> _lst;  // in the table's order
  size_t _curIndex = 0;
};

// The titles whose characters are in the book by now, by their families. Each family stands at the title that
// is worn, else at the last one that is earned, else at its first.
std::vector<std::shared_ptr<TitleFamily>> titleFamilies();

class ITEM_character_title_list : public ListRow<std::shared_ptr<TitleFamily>> {
 public:
  void Show(const Item& family) override;

 private:
  void MakeCharacterList(const CHARACTER_TITLE_DETAIL_INFO& info);
  bool CanEquipNextGrade() const;

  using Part = items::Part;
  Part goBtnEquip_{this, "right/btns/btn_equip"}, goBtnEquipDisable_{this, "right/btns/btn_equip_disable"},
      goBtnUnequip_{this, "right/btns/btn_unequip"}, itemCharacterTitle_{this, "right/ITEM_TITLE"};
  Part goBtnLeft_{this, "btn_L"}, goBtnRight_{this, "btn_R"}, goBtnRightEffect_{this, "btn_R/effectPivot"},
      worn_{this, "select"}, cells_{this, "left"};
  BoundList<engine::Object> places_{this, "left/slot{0..9}"};
  Bound<widget::Label> lblActivity_{this, "right/activity/lblActivity"};
};

class GUICharacterTitle : public engine::Component {
 public:
  void Initialize(GUIcharacter& guiCharacter);
  void Show();
  void Refresh();

  void OnSelectedCharacter(int32_t characterId);
  void OnAbilitySort(const std::vector<std::pair<int32_t, bool>>& abilityList);

 private:
  void OnConditionReset();
  void keep(std::function<bool(const TitleFamily&)> passes);
  void chooseCharacter();

  GUIcharacter* guiCharacter_ = nullptr;
  std::vector<std::shared_ptr<TitleFamily>> lstData_;
  std::function<bool(const TitleFamily&)> filter_;  // by character or by ability
  std::string word_;
  std::map<int32_t, bool> abilityToggleState_;

  Rows<ITEM_character_title_list> rows_{this, "ScrollView", "Prefab/GUI/Character/CHARACTER_TITLE_LIST"};
  Bound<UISearchController> searchController_{this, "search"};
  items::Part btnSearch_{this, "filters/btn_Search"}, btnCharacter_{this, "filters/btn_Selectcharacter"},
      btnAbility_{this, "filters/btn_Abilityselection"}, btnReset_{this, "filters/btn_Reset"};
};
