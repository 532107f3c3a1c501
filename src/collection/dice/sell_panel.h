// The tab in which dust is sold, or exchanged for fragments of its dice's mastery.
#pragma once

#include "collection/dice/dice_looks.h"
#include "collection/dice/dust_sale.h"
#include "collection/shared/amount_slider.h"
#include "collection/shared/price_button.h"
#include "ui/rows.h"

class GUIdice;

class ITEM_dice_sell : public ListRow<ITEM_SELL_DICE_INFO> {
 public:
  void Show(const Item& entry) override;

 private:
  Bound<widget::Label> lblName_{this, "name"}, lblDiceDustCount_{this, "dice_dust_count/lb_dust_cont"};
  Bound<widget::Texture> textureDice_{this, "img_dice"};
  items::Part goVip_{this, "ico_vip"};
};

class GUIDiceDustExchange : public engine::Component {
 public:
  void Initialize(std::function<void()> OnCancel);  // with no dice chosen
  void UpdateContents(const ITEM_DICE& kind);       // another dice than before begins with nothing chosen
  void Refresh();                                   // shows how much dust there is now
  void Clear();

 private:
  void OnExchange();

  using Part = items::Part;
  using Label = Bound<widget::Label>;
  Part emptyObj_{this, "empty"}, diceInfoObj_{this, "dice_info"}, exchange_{this, "btn_exchange"},
      guide_{this, "btn_guide"}, cancel_{this, "btn_cancel"},
      picture_{this, "dice_info/select_item/dice/img_dice"};
  Bound<widget::Texture> icon_{this, "dice_info/select_item/dice/img_dice"},
      dustIcon_{this, "dice_info/select_item/dice/dust/ico"}, fragment_{this, "dice_info/exchage/ico"};
  Label nameLabel_{this, "dice_info/select_item/dice/lb_name"},
      hasDustLabel_{this, "dice_info/select_item/dice/dust/label"},
      exchangeLabel_{this, "dice_info/exchage/lblValue"},
      mlNeedDiceDust_{this, "dice_info/fragment/label_fragment"};
  AmountSlider sellCount_{this, "dice_info/dice_dust_exchange"};
  const ITEM_DICE* kind_ = nullptr;
};

class GUIDiceSell : public engine::Component {
 public:
  DustSale sale;

  void Show(GUIdice& owner);                    // with an empty list
  void Refresh();                               // also ends an exchange
  bool IsRefresh(const ITEM_DICE& kind) const;  // true: the list leaves this dice out
  void SelectDice(const ITEM_DICE& kind);
  void OnDiceDustExchangeFinish();
  void showNewDust();

 private:
  GUIDiceDustExchange& diceDustExchange();
  void show(bool isDustExChange);
  void ProcessSortItemType(int32_t currency);
  void OnButton_btn_dustExChange();
  engine::Routine SellDice();

  using Part = items::Part;
  Part goAutoSelect_{this, "auto_select"}, goSellList_{this, "sell_list"}, exchange_{this, "exchange"};
  Part allForGold_{this, "auto_select/btn1"}, allForPowder_{this, "auto_select/btn2"},
      goBtnSelectDustMastery_{this, "auto_select/btn4"}, goBtnOnly6Star_{this, "auto_select/check/check_btn"},
      goCheckMark_{this, "auto_select/check/check_btn/checkmark"};
  PriceButton sell_{this, "btn_sell"};
  Rows<ITEM_dice_sell> rows_{this, "sell_list/ScrollView", "Prefab/GUI/Dice/ITEM_DICE_SELL"};

  engine::Ref<GUIdice> owner_;
  bool isOnly6Star_ = false, isDustExChange_ = false;
};
