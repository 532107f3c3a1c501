#include "collection/shared/prize_sale.h"

#include "text/string_manager.h"
#include "widgets/label.h"
#include "widgets/make.h"
#include "widgets/texture.h"

void PrizeSale::bind(Actions actions) const {
  items::onTap(*goBtnAllSelect_, *owner_, std::move(actions.beginSelling));
  items::onTap(*goBtnAllX_, *owner_, std::move(actions.endSelling));
  items::onTap(*goBtnSell_, *owner_, std::move(actions.sell));
  items::onTap(*goBtnConfirm_, *owner_, std::move(actions.keep));
  setSelling(false);
}

void PrizeSale::setSelling(bool selling) const {
  goBtnSell_->setActive(selling);
  goBtnAllX_->setActive(selling);
  goBtnConfirm_->setActive(!selling);
  goBtnAllSelect_->setActive(!selling);
}

void PrizeSale::showPrice(std::string_view iconPath, std::string value) const {
  lblPrice_->setText(std::move(value));
  texPriceIco_->setPath(iconPath);
}

void PrizeSale::showPrice(const SaleTotal& worth) const {
  showPrice(StringManager::GetTextureNameFromItemType(worth.currency, 0),
            StringManager::GetStringThousandMarking(worth.price));
}

engine::Object& PrizeSale::addCell(std::string_view path) const {
  engine::Object& cell = *widget::addTemplate(grid_->object(), path);
  cell.setLayer(grid_->object().layer(), true);
  grid_->reposition();
  return cell;
}

void PrizeSale::remove(engine::Object& cell) const {
  cell.setActive(false);
  cell.destroy();
  grid_->reposition();
}
