#include "pets/pet_slots.h"

#include "data/records/rows_pet.h"
#include "items/icons/pet_language_icon.h"
#include "items/pet_language_text.h"
#include "text/text_of.h"
#include "ui/awaited_motions.h"

namespace {
const engine::ComponentClass<PetSlots> registered{"PetSlots"};
}

void PetSlots::Init(int32_t langType, std::function<void(int32_t)> cbClick) {
  langType_ = langType;
  cbClick_ = std::move(cbClick);
  items::onTap(*frame_, *this, [this] {
    if (langInfo_ && cbClick_) cbClick_(langType_);
  });
}

void PetSlots::SetLang(const PET_LANG_INFO* equipLang) {
  langInfo_ = equipLang;
  goLang_->setActive(equipLang);
  if (!equipLang) return;
  const std::string name = text::of(equipLang->name.view());
  name_->setText(name);
  tipTitle_->setText(name);
  picture_->setName(util::GetPetLangSpriteName(equipLang->langType));
  tipText_->setText(petLanguageText(*equipLang));
}

void PetSlots::SetLock(bool isLock, int32_t openLevel) {
  goLock_->setActive(isLock);
  if (lockLevel_) lockLevel_->setText(openLevel == -1 ? "" : text::format("Lv.{0}", openLevel));
}

void PetSlots::PlayEquipEffect() {
  goEquipEffect_->setActive(false);
  util::DelayDeactiveByEffectAlive(*goEquipEffect_);
}
