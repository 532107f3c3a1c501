// A language to look at, to give to a pet, and to compare with the one that the pet speaks now.
#include "data/records/rows_pet.h"
#include "data/tables/data_manager.h"
#include "items/icons/item_parts.h"
#include "items/icons/pet_language_icon.h"
#include "items/pet_language_arg.h"
#include "items/pet_language_text.h"
#include "text/text_of.h"
#include "ui/guide_popup.h"
#include "ui/kit.h"
#include "ui/popup_types.h"

namespace {

struct LanguageParts {
  LanguageParts(engine::Component* popup, const std::string& icon, const std::string& name,
                const std::string& desc)
      : icon{popup, icon}, name{popup, name}, desc{popup, desc} {}
  void show(const PET_LANG_INFO* language) const {
    if (!language) return;
    icon->setName(util::GetPetLangSpriteName(language->langType));
    name->setText(text::of(language->name.view()));
    desc->setText(petLanguageText(*language));
  }
  Bound<widget::Sprite> icon;
  Bound<widget::Label> name, desc;
};

class POPUP_pet_lang_info_equip : public PopupWith<PetLanguageArg> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { Close(); }, "info/btn_close");
    items::onTap(*ok_, *this, [this] { Close(); });
    items::onTap(*cancel_, *this, [this] { Close(); });
    items::onTap(*change_, *this, [this] { OnEquip(); });
    const bool canBeGiven = _PopupInfo.okAction != nullptr;
    change_->setActive(canBeGiven);
    cancel_->setActive(canBeGiven);
    ok_->setActive(!canBeGiven);
    language_.show(arg().language);
  }

 private:
  void OnEquip() {
    const PET_LANG_OPEN_INFO* open =
        arg().language ? tables().PetLangOpenInfo.find(arg().language->langType) : nullptr;
    if (!open) return;
    if (arg().petLevel < open->openLevel) return PopupManager::ShowToastID("pet_lang_slot_lock_desc");
    Accept();
  }

  items::Part ok_{this, "info/nomalGroup/btn_ok"}, change_{this, "info/nomalGroup/btn_change"},
      cancel_{this, "info/nomalGroup/btn_cancel"};
  LanguageParts language_{this, "info/Item_info/icon_lang", "info/Item_info/name", "info/Item_info/desc"};
};
const Popup<POPUP_pet_lang_info_equip> info{"POPUP_pet_lang_info_equip"};

class POPUP_pet_lang_compare_equip : public PopupWith<PetLanguageArg> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { Close(); }, "Anchor/btn_cancel");
    items::onTap(*change_, *this, [this] {
      if (arg().language == arg().spoken) PopupManager::ShowToastID("toast_skillbook_ability");
      open({.popupType = PopupType::PET_LANG_COMPARE_EQUIP_CONFIRM, .okAction = [this] { Accept(); }});
    });
    now_.show(arg().spoken);
    instead_.show(arg().language);
  }

 private:
  items::Part change_{this, "Anchor/btn_change"};
  LanguageParts now_{this, "Anchor/slot_equip/icon_frame/icon_lang", "Anchor/slot_equip/name",
                     "Anchor/slot_equip/label"},
      instead_{this, "Anchor/slot_change/icon_frame/icon_lang", "Anchor/slot_change/name",
               "Anchor/slot_change/label"};
};
const Popup<POPUP_pet_lang_compare_equip> compare{"POPUP_pet_lang_compare_equip"};

class POPUP_pet_lang_equip_confirm : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { Close(); }, "Btn/btn_cancel");
    items::onTap(*ok_, *this, [this] { Accept(); });
  }

 private:
  items::Part ok_{this, "Btn/btn_ok"};
};
const Popup<POPUP_pet_lang_equip_confirm> confirm{"POPUP_pet_lang_equip_confirm"};

struct POPUP_common_popup_pet_lang_guide : POPUP_GuideBase {};
const Popup<POPUP_common_popup_pet_lang_guide> guide{"POPUP_common_popup_pet_lang_guide"};

}  // namespace
