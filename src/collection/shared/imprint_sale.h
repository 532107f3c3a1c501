// Imprint materials are sold for assistance ("frames/imprint_sale"): the player moves counts from the shelf
// at the right into this basket.
#pragma once

#include "collection/shared/imprint_shelf.h"
#include "collection/shared/price_button.h"

class ImprintSale : public engine::Component {
 public:
  struct Setup {
    const imprint::Kind* kind = &imprint::ofGoods;
    std::string_view nothingChosen = {};  // the key of a text
    std::function<void()> emptied = {};   // called when everything in the basket is sold or put back
  };

  void Show(Setup setup, ImprintShelf& shelf);
  void Hide();
  bool IsShow() const { return shelf_.alive(); }
  void enabled() override;

 private:
  imprint::Stacks remaining() const;
  void Refresh();
  void basketChanged();
  void OnClick_ImprintMaterialRight(const imprint::Stack& stack);
  void Sell_All();
  engine::Routine OnClick_Sell();

  Rows<ITEM_GoodsImprint> rows_{this, "ScrollView", ITEM_GoodsImprint::templatePath, "label_empty"};
  PriceButton sell_{this, "btn_sell"};
  items::Part all_{this, "all_select"};
  Setup setup_;
  engine::Ref<ImprintShelf> shelf_;
  imprint::Stacks basket_;
  engine::RoutineHandle selling_;
};
