// The popup that sells diamonds for money and gold for diamonds, and the dialogs that belong to purchases.
#pragma once

#include "commerce/shared/offered_cards.h"
#include "ui/popup_base.h"
#include "ui/wallet_mall_tab.h"

void openWalletMall(WalletMallTab tab);  // if the mall is open, only changes its tab

enum class SHOP_SLOT_TYPES { INAP, GOLD, IAP_SPECIAL, TOPAZ, RECOMMEND, WALLET };

class POPUP_shop_buy_fool_popup : public POPUP_Base {
 public:
  void OnInitialized() override;
  void SetType(SHOP_SLOT_TYPES type);

 private:
  Bound<widget::Label> lblMessage_{this, "Anchor/set_nick/label"},
      lblDesc_{this, "Anchor/set_nick/label_desc"}, lblYes_{this, "Anchor/btn_ok/label"},
      lblNo_{this, "Anchor/btn_cancel/label"};
  Bound<engine::Object> yes_{this, "Anchor/btn_ok"}, no_{this, "Anchor/btn_cancel"};
};
