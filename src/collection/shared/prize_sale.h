// The prizes of a draw side by side ("frames/prize_sale"). The player keeps them, or chooses some to sell.
#pragma once

#include "items/icons/item_parts.h"
#include "items/owned/sales.h"
#include "widgets/grid.h"

class PrizeSale {
 public:
  struct Actions {
    std::function<void()> beginSelling, endSelling, sell, keep;
  };

  explicit PrizeSale(engine::Component* owner) : owner_(owner) {}
  void bind(Actions actions) const;
  void setSelling(bool selling) const;
  bool isSelling() const { return goBtnSell_->active(); }
  void showPrice(std::string_view iconPath, std::string value) const;
  void showPrice(const SaleTotal& worth) const;

  template <class Cell>
  Cell& add() const {
    return addCell(Cell::templatePath).template getOrAdd<Cell>();
  }
  void remove(engine::Object& cell) const;

 private:
  engine::Object& addCell(std::string_view path) const;

  engine::Component* owner_;
  Bound<widget::Grid> grid_{owner_, "grid_panel/grid"};
  items::Part goBtnSell_{owner_, "btn_sell"}, goBtnConfirm_{owner_, "btn_confirm"},
      goBtnAllSelect_{owner_, "btn_allselect"}, goBtnAllX_{owner_, "btn_allX"};
  Bound<widget::Label> lblPrice_{owner_, "btn_sell/upgrade/lblPrice"};
  Bound<widget::Texture> texPriceIco_{owner_, "btn_sell/upgrade/ico_flour"};
};
