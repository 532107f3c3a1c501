// A language to look at, to give to a pet, and to compare with the one that the pet speaks now.
#include "core/context.h"
#include "data/records/rows_pet.h"
#include "data/tables/data_manager.h"
#include "items/icons/item_parts.h"
#include "items/icons/pet_language_icon.h"
#include "text/text_of.h"
#include "ui/guide_popup.h"
#include "ui/kit.h"
#include "ui/popup_types.h"

namespace {

struct LanguageParts {
  LanguageParts(engine::Component* popup, const std::string& icon, const std::string& name,
                const std::string& desc)
      : icon{popup, icon}, name{popup, name}, desc{popup, desc} {}
  void show(const PET_LANG_INFO& language) const {
    icon->setName(util::GetPetLangSpriteName(language.langType));
    name->setText(text::of(language.name.view()));
    desc->setText(text::of(language.desc.view()));
  }
  Bound<widget::Sprite> icon;
  Bound<widget::Label> name, desc;
};

PET_LANG_INFO languageIn(const Context& context, std::string_view key) {
  const auto* row = context.GetValue<const PET_LANG_INFO*>(key, nullptr);
  return row ? *row : PET_LANG_INFO();
}

void equip(PopupInfo& info, int64_t langSeq, int32_t slot) {
  if (!info.okActionContext) return;
  Context answer;
  answer.AddContextData("EquipLangSeq", langSeq);
  answer.AddContextData("EquipLangSlot", slot);
  info.okActionContext(answer);
}

// Shows a language. Only with "EquipLangSeq" in its argument can it be given to the pet.
class POPUP_pet_lang_info_equip : public PopupWith<Context> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { Close(); }, "info/btn_close");
    items::onTap(*ok_, *this, [this] { Close(); });
    items::onTap(*cancel_, *this, [this] { Close(); });
    items::onTap(*change_, *this, [this] { OnEquip(); });
    data_ = languageIn(arg(), "LangInfo");
    equipSeq_ = arg().GetValue("EquipLangSeq", int64_t{-1});
    change_->setActive(equipSeq_ != -1), cancel_->setActive(equipSeq_ != -1);
    ok_->setActive(equipSeq_ == -1);
    language_.show(data_);
  }

 private:
  void OnEquip() {
    const PET_LANG_OPEN_INFO* open = tables().PetLangOpenInfo.find(data_.langType);
    if (!open) return;
    if (arg().GetValue("SelectPetLevel", -1) < open->openLevel)
      return PopupManager::ShowToastID("pet_lang_slot_lock_desc");
    equip(_PopupInfo, equipSeq_, arg().GetValue("EquipLangSlot", -1));
    Close();
  }

  items::Part ok_{this, "info/nomalGroup/btn_ok"}, change_{this, "info/nomalGroup/btn_change"},
      cancel_{this, "info/nomalGroup/btn_cancel"};
  LanguageParts language_{this, "info/Item_info/icon_lang", "info/Item_info/name", "info/Item_info/desc"};
  PET_LANG_INFO data_;
  int64_t equipSeq_ = -1;
};
const Popup<POPUP_pet_lang_info_equip> info{"POPUP_pet_lang_info_equip"};

class POPUP_pet_lang_compare_equip : public PopupWith<Context> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { Close(); }, "Anchor/btn_cancel");
    items::onTap(*change_, *this, [this] { OnEquip(); });
    now_.show(languageIn(arg(), "LangInfo"));
    instead_.show(languageIn(arg(), "ChangeLangInfo"));
  }

 private:
  void OnEquip() {
    open({.popupType = PopupType::PET_LANG_COMPARE_EQUIP_CONFIRM, .okAction = [this] {
            equip(_PopupInfo, arg().GetValue("EquipLangSeq", int64_t{-1}),
                  languageIn(arg(), "ChangeLangInfo").langType - 1);
            Close();
          }});
  }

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
