// The tab on which equipment gains experience from other pieces and, once it is full, is smelted.
#pragma once

#include "collection/goods/goods_rules.h"
#include "collection/goods/smelt_panel.h"
#include "collection/shared/exp_gauge.h"

class GoodsEnchant_Enchant : public GoodsScreenPart {
 public:
  void Initialize(GoodsPtr goods);
  void Clear();                  // also ends the animation of a result
  bool AddList(GoodsPtr goods);  // false: it was refused, and the player was told why
  const GoodsList& materials() const { return work_.materials; }
  // Shows how the target has grown; the inventory has it by then. A tutorial calls this without a reply.
  void OnReceive_GC_ENCHANT_GOODS(int64_t seq, int32_t enchantType = 0, bool isFromServer = false);

 private:
  void SetInfo();
  void Refresh();
  engine::Routine OnButton_btn_enchant();
  engine::Routine CoEnchantDirection();
  engine::Routine CoEnchantDirectionFinal(GoodsPtr enchanted, int32_t enchantType, bool isFromServer);
  void goOnFromFull(const GoodsPtr& enchanted);

  GoodsTarget target_{this};
  Rows<ChosenGoodsRow> rows_{this, "select_item/ScrollView", ChosenGoodsRow::templatePath};
  PriceButton enchant_{this, "btn_enchant"};
  Bound<ExpGauge> gauge_{this, "gauge/Progress"};
  Bound<widget::Label> lblLevel_{this, "gauge/lb_next_level"}, lblMaxInfo_{this, "max_info"},
      lblMaterialCount_{this, "select_item/lb_count"},
      lblOriginalPrice_{this, "btn_enchant/sale/original_price"},
      lblDiscountPercent_{this, "btn_enchant/sale/discount"};
  items::Part goDiscountIcon_{this, "btn_enchant/sale"}, doors_{this, "select_item/enchant_action"},
      goEnchantEffect_{this, "eff_enchant"}, skip_{this, "SkipEnchantDirection/btn"};
  Enchantment work_;
  engine::RoutineHandle show_, rising_;
};

class GUIGoodsEnchant : public GoodsPanel {
 public:
  void Show(GOODS_STATE state) override;
  void Hide() override {
    _enchantStateObj->Clear();
    hideOutcome();
  }
  void OnLargeItemClick(const GoodsPtr& goods) override;
  GoodsList chosen() const override { return _enchantStateObj->materials(); }
  engine::RoutineHandle showOutcome(int32_t enchantType);

  Bound<GoodsEnchant_Enchant> _enchantStateObj{this, "enchant"};

 private:
  engine::Routine stamp(int32_t enchantType);
  void hideOutcome() { stamp_.end(); }

  Bound<GoodsEnchant_Smelt> smeltStateObj_{this, "smelt"};
  items::Part emptyStateObj_{this, "empty"}, btnGuide_{this, "btn_guide"}, outcome_{this, "EnchantMessage"};
  engine::RoutineHandle stamp_;
};
