#include "modes/hardcore/hardcore_icon.h"

#include "data/records/define.h"
#include "data/records/rows_character.h"
#include "data/records/rows_goods.h"
#include "data/tables/data_manager.h"
#include "text/character_portrait.h"
#include "text/item_face.h"
#include "text/string_manager.h"
#include "ui/kit.h"
#include "ui/popup_types.h"

using Icon = ITEM_hardcoretype_icon;

namespace {
const TemplateClass<Icon> registered{"ITEM_hardcoretype_icon", "ITEM_HARDCORETYPE_ICON"};
}

void Icon::Show(const HardcoreItem& item) {
  if (const auto* levels = item.levels(); levels && !levels->empty())
    showFace(item.itemType, std::ranges::min(*levels, {}, &HardcoreEquip::itemId).itemId);
  goEquip_->setActive(item.isEquipped());
  price_->setText(std::to_string(item.openCost()));
  mark(Choice::none);
  items::onTap(*view_, *this, [item] {
    PopupManager::ShowPopupEx({.popupType = PopupType::HARDCORE_ITEM_INFO, .arg = item});
  });
}

void Icon::showFace(ItemKind itemType, int32_t id) {
  const ITEM_CHARACTER* character =
      itemType == Define::ITEM_TYPE::ITEM_TYPE_CHARACTER ? tables()._itemCharacterMap.find(id) : nullptr;
  texItem_->setPath(character ? portraitOf(*character)
                              : StringManager::GetTextureNameFromItemType(itemType, id));
  const ITEM_GOODS* goods =
      itemType == Define::ITEM_TYPE::ITEM_TYPE_GOODS ? tables()._itemGoodsMap.find(id) : nullptr;
  // Equipment bears the name of its kind.
  lblName_->setText(text::of(goods ? "goods" + std::to_string(goods->type) : itemFace(itemType, id).name));
}

void Icon::mark(Choice choice) {
  const bool isLocked = item().openCost() > 0;
  goLock_->setActive(isLocked);
  goSelect_->setActive(choice == Choice::thisOne);
  goUnSelect_->setActive(choice == Choice::anotherOne || (isLocked && choice == Choice::none));
}
