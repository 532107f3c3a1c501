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
  itemName_->setText(petItemNameOf(item));
  itemCount_->setText(std::to_string(item.value));
  for (const auto& [button, action] :
       {std::pair(&selectedButton_, &OnClickSelected), std::pair(&applyButton_, &OnClickApply)})
    items::onTap(**button, *this, [action = action] {
      if (*action) (*action)();
    });
}

void ITEM_pet_item_icon::SetState(PetItemState state) const {
  defaultBg_->setActive(state == PetItemState::None);
  selectedBg_->setActive(state != PetItemState::None);
  selectedButton_->setActive(state == PetItemState::Selected);
  applyButton_->setActive(state == PetItemState::Apply);
}

void ITEM_pet_item_icon::SetLock(bool isLock, const std::string& description) const {
  lockObj_->setActive(isLock);
  lockLabel_->setText(description);
}
