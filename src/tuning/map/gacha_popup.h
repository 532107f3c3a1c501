// The landmark shop: draws, packages for bricks, and the sale of pieces.
#pragma once

#include "data/records/item_base.h"
#include "data/records/mall_records.h"
#include "data/records/user_items.h"
#include "data/records/web_mall.h"
#include "items/icons/item_parts.h"
#include "ui/rows.h"

struct ALL_MALL_INFO;
struct ITEM_LANDMARK;

struct BrickPackage {
  MALL_INFO mallInfo;
  const ALL_MALL_INFO* allMallInfo = nullptr;

  std::string name() const;
};

class ITEM_landmarket_brickpackage_list : public ListRow<BrickPackage> {
 public:
  std::function<void(const BrickPackage&)> cbBuy;
  void Show(const BrickPackage& package) override;

 private:
  void showGrade(const REWARD_ITEM_INFO& reward);

  using Label = Bound<widget::Label>;
  using Part = items::Part;
  Label name_{this, "Anchor/ItemInfo/ItemName/lblItemName"}, count_{this, "Anchor/count/Label"},
      before_{this, "Anchor/sale/price/original_price"}, saved_{this, "Anchor/sale/discount/sale"},
      price_{this, "Anchor/btn_purchase/lblPrice"};
  Part icon_{this, "Anchor/ItemInfo/PI_ALLTYPE"}, uncommon_{this, "Anchor/ItemInfo/BG_Uncommon"},
      rare_{this, "Anchor/ItemInfo/BG_Rare"}, limit_{this, "Anchor/ItemInfo/limit"},
      counter_{this, "Anchor/count"}, sale_{this, "Anchor/sale"}, buy_{this, "Anchor/btn_purchase"};
  Bound<widget::Texture> money_{this, "Anchor/btn_purchase/icon_diamond"};
};

struct LandmarkPiece {
  USER_ITEM_OTHER piece;  // `value` is how many may be sold
  const ITEM_LANDMARK* family = nullptr;
};
// A chosen piece. The slider sets the count of the piece that was chosen last.
struct PieceChoice {
  int64_t seq = 0, count = 0, most = 0;
  const ITEM_LANDMARK* family = nullptr;
};

class ITEM_landmarkpiece_list : public ListRow<LandmarkPiece> {
 public:
  std::function<void()> cbCancelSelect;
  void Show(const LandmarkPiece& piece) override;
  void showChoice(const std::vector<PieceChoice>& choices);

 private:
  using Part = items::Part;
  Part uncommon_{this, "ItemInfo/Item_Uncommon"}, rare_{this, "ItemInfo/Item_Rare"},
      selected_{this, "ItemInfo/select/selected_general"}, latest_{this, "ItemInfo/select/selected_current"},
      cancel_{this, "ItemInfo/select/btn_cancel"}, cancelTouch_{this, "ItemInfo/select/btn_cancel/Sprite_bg"};
  Bound<widget::Sprite> icon_{this, "ItemInfo/Sprite_item_bg/Sprite_icon"};
  Bound<widget::Label> count_{this, "ItemInfo/item_count/label_count"},
      name_{this, "ItemInfo/ItemName/lblItemName"};
};

// What can be sold of each kind. With `beyondNeed` only what no later breakthrough will take, not even of a
// landmark that the player does not own yet.
std::vector<LandmarkPiece> sellablePieces(bool beyondNeed);
int64_t bricksFor(const std::vector<PieceChoice>& choices);
