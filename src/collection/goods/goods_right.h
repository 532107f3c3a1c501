// The right side of the equipment screen: the list with its sorts, the lock mode and the books. In the list's
// place it can show the materials for imprinting.
#pragma once

#include "collection/goods/goods_panel.h"
#include "collection/shared/imprint_shelf.h"
#include "collection/shared/sort_buttons.h"
#include "items/goods_rows/listed_goods.h"

class GUIGoodsRight : public GoodsScreenPart {
 public:
  Rows<ITEM_goods_large_list> rows{this, "goods/ScrollView", ITEM_goods_large_list::templatePath};
  SortButtons sorts{this, "tab/btn_recent", "tab/btn_level"};

  void Initialize();
  void Refresh();  // the buttons and the words of an empty list, for the screen's state
  void SetScrollEnable(bool flag);

  void SetGridPrefab_ItemGoodslarge();
  ImprintShelf& SetGridPrefab_ImprintMaterial();  // until the goods are back, the sort buttons order it

 private:
  Bound<ImprintShelf> materials_{this, "imprint"};
  Bound<widget::Label> emptyText_{this, "goods/empty/label"};
  items::Part goods_{this, "goods"}, goBook_{this, "btn_book"}, goBookImprint_{this, "btn_imprint"},
      goBtnLock_{this, "tab/btn_lock"};
};
