#include "pets/training/book_row.h"

#include "items/icons/alltype_icon.h"
#include "pets/pet_item_row.h"
#include "ui/template_class.h"

namespace {
const TemplateClass<ITEM_pet_item_icon> registered{"ITEM_pet_item_icon", "PET_SKILL_BOOK"};
}

void ITEM_pet_item_icon::Show(const USER_ITEM_OTHER& item) {
  auto& icon = ITEM_alltype_icon::at(*icon_);
  icon.Initialize(ITEM_alltype_icon::Item{.itemType = item.itemtype, .itemInfoID = item.iteminfo_ID});
  icon.OffBtnView();
  icon.UseClick = false;
  _itemName->setText(petItemNameOf(item));
  _itemCount->setText(std::to_string(item.value));
  for (const auto& [button, action] :
       {std::pair(&_selectedButton, &OnClickSelected), std::pair(&_applyButton, &OnClickApply)})
    items::onTap(**button, *this, [action = action] {
      if (*action) (*action)();
    });
}

void ITEM_pet_item_icon::SetState(PetItemState state) const {
  _defaultBg->setActive(state == PetItemState::None);
  _selectedBg->setActive(state != PetItemState::None);
  _selectedButton->setActive(state == PetItemState::Selected);
  _applyButton->setActive(state == PetItemState::Apply);
}

void ITEM_pet_item_icon::SetLock(bool isLock, const std::string& description) const {
  _lockObj->setActive(isLock);
  _lockLabel->setText(description);
}
