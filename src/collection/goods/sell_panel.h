// The tab on which equipment is sold, or decomposed into the fragments of its mastery.
#pragma once

#include "collection/goods/goods_panel.h"
#include "collection/goods/goods_rules.h"
#include "collection/shared/imprint_sale.h"
#include "collection/shared/price_button.h"
#include "items/owned/sales.h"

class GUIGoodsSell : public GoodsPanel {
 public:
  void Show(GOODS_STATE state) override;
  void Hide() override;
  void OnTabTapped() override;
  void OnLargeItemClick(const GoodsPtr& goods) override;
  GoodsList chosen() const override { return lstSellList_; }

  void Refresh();
  PriceButton sell{this, "btn_sell"};

 private:
  bool isDecomposition() const;
  SaleTotal worth() const;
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
  items::Part goAutoSelect_{this, "auto_select"}, goBtnEnchantKit_{this, "auto_select/enchant_kit"},
      goCheckMark_{this, "auto_select/enchant_kit/checkmark"}, goSellList_{this, "sell_list"},
      guide_{this, "btn_guide"};
  Bound<widget::Label> heading_{this, "sell_list/heading"};
  Bound<ImprintSale> guiGoodsSellImprint_{this, "sell_impirnt_list"};
  GoodsList lstSellList_;
  engine::RoutineHandle givingAway_;
  bool isEnchantCheck_ = false;
};
