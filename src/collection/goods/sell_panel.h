// The tab on which equipment is sold, or decomposed into the fragments of its mastery.
#pragma once

#include "collection/goods/goods_panel.h"
#include "collection/goods/goods_rules.h"
#include "collection/shared/imprint_sale.h"
#include "collection/shared/price_button.h"

class GUIGoodsSell : public GoodsPanel {
 public:
  void Show(GOODS_STATE state) override;
  void Hide() override;
  void OnTabTapped() override;
  void OnLargeItemClick(const GoodsPtr& goods) override;
  GoodsList chosen() const override { return _lstSellList; }

  void Refresh();
  PriceButton sell{this, "btn_sell"};

 private:
  bool _isDecomposition() const;
  int32_t _sellType() const;
  int64_t _sellValue() const;
  void ProcessSellItemSort(SellItemSortType type);
  void DeleteList(const GoodsPtr& goods);
  void OnButton_btn_Decomposition();
  void OnButton_btn_ImprintMaterial();
  void leaveImprintSale();
  engine::Routine OnButton_btn_sell();
  engine::Routine Decompose();
  void OnFinishSell();

  Rows<ChosenGoodsRow> rows_{this, "sell_list/ScrollView", ChosenGoodsRow::templatePath};
  PriceButton decompose_{this, "btn_decom"};
  BoundList<engine::Object> choices_{this, "auto_select/btn{1..4}"};
  items::Part _goAutoSelect{this, "auto_select"}, _goBtnEnchantKit{this, "auto_select/enchant_kit"},
      _goCheckMark{this, "auto_select/enchant_kit/checkmark"}, _goSellList{this, "sell_list"},
      guide_{this, "btn_guide"};
  Bound<widget::Label> heading_{this, "sell_list/heading"};
  Bound<ImprintSale> _guiGoodsSellImprint{this, "sell_impirnt_list"};
  GoodsList _lstSellList;
  engine::RoutineHandle givingAway_;
  bool _isEnchantCheck = false;
};
