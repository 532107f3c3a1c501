// The list from which a place of a loadout is filled. It slides in from its side of the screen.
//
//   list_->getOrAdd<LoadoutList>().show({.title = listTitle(ITEM_TYPE_DICE), .pages = {dice}});
#pragma once

#include "data/records/kinds.h"
#include "items/icons/item_parts.h"
#include "items/loadouts/loadout_item.h"
#include "ui/parts/sliding_panel.h"
#include "ui/rows.h"
#include "ui/tabs.h"

// Shows an item's icon and name in a row that takes the taps itself.
void showInRow(const LoadoutItem& item, engine::Object& iconPlace, widget::Label& nameLabel);

// Its template also serves lists that only show what there is.
class LoadoutItemRow : public ListRow<LoadoutItem> {
 public:
  static constexpr const char* templatePath = "Prefab/TESTMODE_ITEM_LIST";
  void Show(const LoadoutItem& item) override;
  void select(bool on, std::function<void()> equip);
  void note(std::string_view points);  // hidden when it is empty

 private:
  items::Part icon_{this, "PI"}, goSelect_{this, "select"}, goEquipBtn_{this, "select/btn_equip"},
      goInfoBtn_{this, "select/btn_info"}, goPowerpoint_{this, "info_powerpoint"};
  Bound<widget::Label> labelName_{this, "info_name/Label"}, lblPowerPoint_{this, "info_powerpoint/Label"};
};

std::string_view listTitle(ItemKind itemType);  // the key of the title above a list of such items

struct LoadoutOffer {
  std::string_view title;                                    // a key
  std::vector<std::vector<LoadoutItem>> pages;               // for each tab; the last has the player's own
  LoadoutItem worn = {};                                     // the list opens at it
  std::function<std::string(const LoadoutItem&)> note = {};  // shown to testers
};

class LoadoutList : public SlidingPanel {
 public:
  std::function<void(const LoadoutItem&)> equip;
  std::function<void()> closeTapped;

  void show(LoadoutOffer offer);

 private:
  void openPage(size_t page);

  Rows<LoadoutItemRow> rows_{this, "ScrollView", LoadoutItemRow::templatePath};
  items::Part close_{this, "btn_close"};
  BoundList<engine::Object> tabs_{this, "tab/btn_tab_{1..2}", mayBeMissing};
  Bound<widget::Label> title_{this, "lb_title"};
  LoadoutOffer offer_;
  LoadoutItem selected_;
  std::optional<size_t> page_;
};
