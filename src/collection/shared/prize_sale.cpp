#include "collection/shared/prize_sale.h"

#include "text/string_manager.h"
#include "widgets/label.h"
#include "widgets/make.h"
#include "widgets/texture.h"

void PrizeSale::bind(Actions actions) const {
  items::onTap(*_goBtnAllSelect, *owner_, std::move(actions.beginSelling));
  items::onTap(*_goBtnAllX, *owner_, std::move(actions.endSelling));
  items::onTap(*_goBtnSell, *owner_, std::move(actions.sell));
  items::onTap(*_goBtnConfirm, *owner_, std::move(actions.keep));
  setSelling(false);
}

void PrizeSale::setSelling(bool selling) const {
  _goBtnSell->setActive(selling), _goBtnAllX->setActive(selling);
  _goBtnConfirm->setActive(!selling), _goBtnAllSelect->setActive(!selling);
}

void PrizeSale::showPrice(std::string_view iconPath, int64_t value) const {
  _lblPrice->setText(StringManager::GetStringThousandMarking(value));
  _texPriceIco->setPath(iconPath);
}

void PrizeSale::showPrice(int32_t itemType, int64_t value) const {
  showPrice(StringManager::GetTextureNameFromItemType(itemType, 0), value);
}

engine::Object& PrizeSale::addCell(std::string_view path) const {
  engine::Object& cell = *widget::addTemplate(_grid->object(), path);
  cell.setLayer(_grid->object().layer(), true);
  _grid->reposition();
  return cell;
}

void PrizeSale::remove(engine::Object& cell) const {
  cell.setActive(false), cell.destroy();
  _grid->reposition();
}
