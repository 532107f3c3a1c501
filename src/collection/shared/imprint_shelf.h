// The list of imprint materials at the right of a screen ("frames/imprint_shelf"), and its rows.
#pragma once

#include "collection/shared/imprint_rules.h"
#include "items/imprint_info.h"
#include "ui/rows.h"

class ITEM_GoodsImprint : public ListRow<imprint::Stack> {
 public:
  static constexpr const char* templatePath = "Prefab/GUI/Goods/GOODS_UI_IMPRINT_ITEM";
  void Show(const imprint::Stack& stack) override;
  void mark(bool isOwnMaterial, bool isSelected) const;

 private:
  ImprintIcon icon_{this};
  Bound<widget::Label> name_{this, "name"}, count_{this, "number"};
  items::Part ownMaterial_{this, "material"}, selected_{this, "eff_line"};
};

class ImprintShelf : public engine::Component {
 public:
  // The settings that a panel passes with `begin`; the next `begin` replaces them.
  struct Use {
    std::function<void(const imprint::Stack&)> tapped;
    int64_t imprint::Stack::* age;  // the member by which "newest" sorts
    std::string_view emptyText;
  };

  void begin(Use use);
  // `ownId` is the material of the item's present imprint, `selectedId` the chosen one.
  void offer(imprint::Stacks stacks, int32_t ownId = -1, int32_t selectedId = -1);
  void Sort(int32_t sortState);  // `offer` uses this order, too

 private:
  Rows<ITEM_GoodsImprint> rows_{this, "ScrollView", ITEM_GoodsImprint::templatePath};
  Bound<widget::Label> emptyText_{this, "empty/label"};
  int64_t imprint::Stack::* age_ = &imprint::Stack::seq;
  int32_t sortState_ = 0, ownId_ = -1, selectedId_ = -1;
};

// A material that a draw has brought, which the player may pick for sale.
class ITEM_imprint_list : public engine::Component {
 public:
  static constexpr const char* templatePath = "Prefab/IMPRINT_GACHA_RESULT_LIST";

  // `OnClick` answers whether the row is selected now.
  void Initialize(const USER_ITEM_OTHER& userItemOther, std::function<bool(ITEM_imprint_list&)> OnClick);
  void SetActive_SelectFrame(bool isActive) { selected_->setActive(isActive); }
  const USER_ITEM_OTHER& _userItemOther() const { return stack_; }

 private:
  ImprintIcon icon_{this};
  Bound<widget::Label> count_{this, "number"};
  items::Part new_{this, "new"}, selected_{this, "frame_select"};
  USER_ITEM_OTHER stack_;
};
