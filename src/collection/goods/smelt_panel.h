// Smelting: equipment at full experience becomes a piece with one more star. Without a kit that piece is
// random; a kit can name it, or write the player's name on the equipment.
#pragma once

#include "collection/goods/goods_panel.h"
#include "collection/shared/price_button.h"

class GoodsEnchant_Smelt : public GoodsScreenPart {
 public:
  void Initialize();             // for the screen's chosen piece
  void chooseKit(GoodsPtr kit);  // without one, the chosen kit goes back to the list

 private:
  const GoodsPtr& target() const;
  const GoodsPtr& kit() const;
  bool seals() const;
  void Refresh();
  void OnButton_btn_random_smelt();
  engine::Routine OnButton_btn_fix_smelt();

  GoodsTarget target_{this};
  items::Part go1BtnSet_{this, "1btnSet"}, go1BtnSetSmelt_{this, "1btnSet/btn_smelt"},
      any_{this, "1btnSet/result"}, own_{this, "1btnSet/goods"}, go2BtnSet_{this, "2btnSet"},
      random_{this, "2btnSet/btn_random_smelt"}, noRandom_{this, "2btnSet/btn_random_smelt/disable"},
      fixed_{this, "2btnSet/btn_fix_smelt"}, noFixed_{this, "2btnSet/btn_fix_smelt/disable"},
      kit_{this, "2btnSet/slot_material/equip_goods"}, result_{this, "2btnSet/slot_result/equip_goods"};
  Bound<widget::Label> lblSmeltInfo_{this, "2btnSet/lb_smelt_info"},
      go2BtnSetFixSmeltLabel_{this, "2btnSet/btn_fix_smelt/label"};
};
