// A pet's details before it comes along, how it compares with the one that does now, and the question before a
// pet is given away.
#include "data/records/rows_pet.h"
#include "data/tables/data_manager.h"
#include "pets/pet_abilities.h"
#include "pets/pet_icon.h"
#include "pets/shared/popup_args.h"
#include "text/change_texts.h"
#include "text/text_of.h"
#include "ui/kit.h"
#include "ui/template_class.h"
#include "widgets/progress_bar.h"

namespace {

// --- two pets

class POPUP_pet_compare : public PopupWith<TwoPetsArg> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { Close(); }, "pivotAni/btn_close");
    items::onTap(*ok_, *this, [this] { Accept(); });
    equip_.show(arg().first);
    change_.show(arg().second);
    for (int32_t slot = 0; slot < rowCount; ++slot) UpdateStatus(slot);
  }

 private:
  static constexpr int32_t rowCount = 7;  // the basic ability and six more

  struct Side {
    Side(engine::Component* popup, const std::string& root)
        : icon{popup, root + "PET_INFO"},
          languages{popup, root + "info_lang/"},
          rows{popup, root + "ScrollView/stat/stat_0{1..7}"} {}
    void show(const USER_PET_INFO& shown) {
      pet = shown;
      icon->getOrAdd<ITEM_pet_icon>().showAlone(pet);
      languages.show(pet);
      const PET_DISPOSITION_DADA* disposition = tables().PetDisposition.find(pet.dispositionID);
      maxStatus = disposition ? std::max(disposition->maxStatus, 1) : 1;
    }
    items::Part icon;
    PetLangMarks languages;
    BoundList<engine::Object> rows;
    USER_PET_INFO pet;
    int32_t maxStatus = 1;
  };

  static void say(const engine::Object& row, std::string_view path, const std::string& text) {
    if (const auto label = row.find(path)) label->getOrAdd<widget::Label>().setText(text);
  }

  void UpdateStatus(int32_t slot) {
    const PetAbility present(equip_.pet, slot), other(change_.pet, slot);
    const bool isSame = present.row && other.row && present.row->abilityID == other.row->abilityID;
    const int64_t difference = isSame ? present.row->abilityValue - other.row->abilityValue : 0;
    draw(equip_, slot, present, isSame, difference);
    draw(change_, slot, other, isSame, -difference);
  }

  static void draw(const Side& side, int32_t slot, const PetAbility& ability, bool isSame,
                   int64_t difference) {
    engine::Object& row = *side.rows[slot];
    row.setActive(ability.row);
    if (!ability.row) return;
    say(row, "lbl_name", text::of(ability.row->abilityName.view()));
    say(row, "progress/lblVal", std::to_string(ability.value));
    if (const auto bar = row.find("progress"); bar && bar->get<widget::ProgressBar>())
      bar->get<widget::ProgressBar>()->setValue(static_cast<float>(ability.value) /
                                                static_cast<float>(side.maxStatus));
    if (const auto label = row.find("lbl_num")) label->setActive(isSame);
    say(row, "lbl_num", text::changeText(difference));
  }

  items::Part ok_{this, "pivotAni/btn_ok"};
  Side equip_{this, "pivotAni/equip/"}, change_{this, "pivotAni/change/"};
};
const Popup<POPUP_pet_compare> compare{"POPUP_pet_compare"};

// --- one pet

class POPUP_pet_info_equip : public PopupWith<PetInfoArg> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { Close(); }, "info/btn_close");
    items::onTap(*ok_, *this, [this] { Close(); });
    items::onTap(*equip_, *this, [this] {
      if (!arg().isEquipped) Accept();
    });
    dim_->setActive(arg().isEquipped);
    icon_->getOrAdd<ITEM_pet_icon>().showAlone(arg().pet);
    languages_.show(arg().pet);
    auto& abilities = abilities_->getOrAdd<UIPetAbilityList>();
    abilities.Prefab = UIAbilityItem::largePath;
    abilities.Initialize();
    abilities.SelectPet(arg().pet.seq);
    abilities.UpdateContent();
  }

 private:
  items::Part icon_{this, "info/PET_INFO"}, abilities_{this, "info/skill"},
      equip_{this, "info/nomalGroup/btn_equip"}, dim_{this, "info/nomalGroup/btn_equip/dim"},
      ok_{this, "info/nomalGroup/btn_ok"};
  PetLangMarks languages_{this, "info/info_lang/"};
};
const Popup<POPUP_pet_info_equip> info{"POPUP_pet_info_equip"};

// --- goodbye

class POPUP_pet_giveup : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { Close(); });
    items::onTap(*cancel_, *this, [this] { Close(); });
    items::onTap(*agree_, *this, [this] {
      dim_->setActive(check_->active());
      check_->setActive(!check_->active());
    });
    items::onTap(*ok_, *this, [this] {
      if (!dim_->active()) Accept();
    });
    check_->setActive(false);
    dim_->setActive(true);
    description_->setText(text::of("popup_pet_giveup_desc"));
  }

 private:
  items::Part agree_{this, "CheckBox"}, check_{this, "CheckBox/checkbox/check"}, ok_{this, "Btn/btn_ok"},
      dim_{this, "Btn/btn_ok/dim"}, cancel_{this, "Btn/btn_cancel"};
  Bound<widget::Label> description_{this, "description"};
};
const Popup<POPUP_pet_giveup> giveup{"POPUP_pet_giveup"};

}  // namespace
