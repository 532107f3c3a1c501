/*
 * Fills a row for a pet item, which is either a language or an entry of the pet item table.
 * `languageOf` and `rowOf` split these two cases, and name, picture, effect and info popup all
 * follow from them. The buttons only pass taps on to the owner's callbacks, while a tap for
 * information is handled here.
 */
#include "pets/pet_item_row.h"

#include "data/records/define.h"
#include "data/records/rows_pet.h"
#include "data/tables/data_manager.h"
#include "items/icons/pet_language_icon.h"
#include "items/item_info.h"
#include "items/pet_language_arg.h"
#include "text/display_names.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/template_class.h"

namespace {

const TemplateClass<ITEM_pet_inventory_item> registered{"ITEM_pet_inventory_item", "PET_ITEM"};

const PET_LANG_INFO* languageOf(const USER_ITEM_OTHER& item) {
  return item.itemtype == Define::ITEM_TYPE::ITEM_TYPE_PET_LANGUAGE
             ? tables().PetLangInfo.find(item.iteminfo_ID)
             : nullptr;
}
// Languages are kept out, so their ids are never looked up in the wrong table. For one item at
// most one of the two lookups finds something.
const PET_ITEM_DATA* rowOf(const USER_ITEM_OTHER& item) {
  return item.itemtype == Define::ITEM_TYPE::ITEM_TYPE_PET_LANGUAGE
             ? nullptr
             : tables().PetItems.find(item.iteminfo_ID);
}

}  // namespace

// Empty if neither table knows the item.
std::string petItemNameOf(const USER_ITEM_OTHER& item) {
  if (const PET_LANG_INFO* language = languageOf(item)) return text::of(language->name.view());
  const PET_ITEM_DATA* row = rowOf(item);
  return row ? text::of(row->name.view()) : std::string();
}

std::string skillBookRestriction(int32_t restrictionStat, int32_t needed) {
  constexpr std::array keys{"pet_skillbook_restriction_1", "pet_skillbook_restriction_2",
                            "pet_skillbook_restriction"};
  // Value 2 takes the second key. Anything below 1 falls back to the first and anything above 3 to
  // the third, so the index stays in range.
  return text::of(keys[std::clamp(restrictionStat, 1, 3) - 1], needed);
}

void ITEM_pet_inventory_item::Initialize(const USER_ITEM_OTHER& item) {
  // Taken once, before `MarkAsFavourite` can recolour the name; the line after next then restores
  // it for each new item.
  if (!defaultColor_) defaultColor_ = name_->color();
  data_ = item;
  name_->setColor(*defaultColor_);
  items::onTap(*view_, *this, [this] { OnViewInfo(); });
  items::onTap(*sell_, *this, [this] {
    if (OnSellClick) OnSellClick();
  });
  items::onTap(*use_, *this, [this] {
    if (OnUsedClick) OnUsedClick();
  });

  const PET_LANG_INFO* language = languageOf(item);
  spIcon_->object().setActive(language);
  icon_->object().setActive(!language);
  if (language) spIcon_->setName(util::GetPetLangSpriteName(language->langType));
  icon_->setPath(language ? "" : StringManager::GetTextureNameFromItemType(item.itemtype, item.iteminfo_ID));
  name_->setText(petItemNameOf(item));
  count_->setText(std::to_string(item.value));
  const PET_ITEM_DATA* row = rowOf(item);
  const std::string effect = row ? util::petItemEffect(*row) : "";
  // Only the first line is kept. Without a line break `find` returns `npos`, and the whole text
  // stays.
  effect_->setText(effect.substr(0, effect.find('\n')));  // there is room for what counts most
}

void ITEM_pet_inventory_item::SetUseItem(bool isUse) {
  use_->setActive(isUse);
  sell_->setActive(!isUse);
}

void ITEM_pet_inventory_item::SetSelected(bool isSelected) {
  selectedBg_->setActive(isSelected);
  bg_->setActive(!isSelected);
}

// Call it after `Initialize`, which sets the item used here and would overwrite both colour and
// effect. Without an exclusive value the usual effect text remains.
void ITEM_pet_inventory_item::MarkAsFavourite() {
  name_->setColor(engine::Color::hex(0x00A651FF));
  if (const PET_ITEM_DATA* row = rowOf(data_); row && row->exclusiveHeart > 0)
    effect_->setText(text::of("pet_toy_effect", row->exclusiveHeart));
}

void ITEM_pet_inventory_item::OnViewInfo() const {
  if (data_.itemtype != Define::ITEM_TYPE::ITEM_TYPE_PET_LANGUAGE)
    return util::ShowPopupItemGetInfo(data_.itemtype, data_.iteminfo_ID);
  PopupManager::ShowPopupEx(
      {.popupType = PopupType::PET_LANG_INFO_EQUIP, .arg = PetLanguageArg{languageOf(data_)}});
}
