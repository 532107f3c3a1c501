#include "data/records/rows_character.h"
#include "data/records/rows_pet.h"
#include "data/records/user_equip.h"
#include "data/tables/data_manager.h"
#include "match/core/player.h"
#include "match/pets/match_pets.h"
#include "match/player_card/card_parts.h"
#include "match/player_card/card_sections.h"
#include "rules/pet_names.h"
#include "rules/pet_rules.h"
#include "text/text_of.h"
#include "ui/find.h"
#include "widgets/make.h"
#include "widgets/progress_bar.h"

using namespace player_card;
using engine::Object;

namespace {

void fillAbility(const Object& line, const PET_ABILITY_DATA& ability, int32_t value) {
  say(line, "label", text::of(ability.abilityName.view()));
  say(line, "lb_stat", std::to_string(value));
}

}  // namespace

void IngamePetToolTip::fill() {
  toolTipObj_->setActive(false);
  if (!ExtensionDefine::IsVaild(player_->EquipInfo().petInfo)) return;
  constexpr int fitOnOnePage = 4;
  const auto& learned = player_->EquipInfo().petInfo.extendAbility;
  maxPage_ = std::ranges::count_if(learned, [](int32_t id) { return id > 0; }) > fitOnOnePage ? 2 : 1;
  fillProfile();
  items::onTap(*profile_, *this, [this] { OnToolTipClick(); });
  items::onTap(*frame_, *this, [this] { UpdatePage(page_ % maxPage_ + 1); });
}

void IngamePetToolTip::fillProfile() {
  const USER_PET_INFO& pet = player_->EquipInfo().petInfo;
  const PET_DATA* row = tables().PetDatas.find(pet.id);
  profile_->setActive(row);
  if (!row) return;
  const PET_DISPOSITION_DADA* disposition = tables().PetDisposition.find(pet.dispositionID);
  icon_->setPath("Sprite" + row->portrait.str());
  say(*profile_, "pet_title/Label", petNameOf(pet));
  say(*profile_, "pet_lv", text::of("s1130") + std::to_string(pet.level));
  say(*profile_, "stamina/label", std::to_string(petStaminaLeft(*player_)));
  say(*profile_, "icon_love/Label", std::to_string(ExtensionDefine::HeartExpToStep(pet)));
  sayOrHide(*profile_, "disposition", disposition ? text::of(disposition->name.view()) : "");
}

// Besides its own ability the pet adds to abilities that its owner's character has, while it is not tired.
void IngamePetToolTip::fillAbilities() {
  const USER_EQUIP_INFO& equip = player_->EquipInfo();
  const USER_PET_ABILITY_INFO& abilities = equip.petAbilityInfo;
  const PET_ABILITY_DATA* base = tables().PetAbilities.find({abilities.baseAbilityType, equip.petInfo.level});
  show(*base_, "stat01", base);
  if (base) fillAbility(*base_->find("stat01"), *base, abilities.baseAbilityValue);

  const bool isTired = petStaminaLeft(*player_) < 1;
  const auto stats =
      tables().GetCharacterAbilityList(equip.character.iteminfo_char_ID, equip.character.grade);
  show(*additional_, "stamina_off", isTired);
  hasAdditional_ = false;
  for (size_t k = 0; k < abilityRows_.size(); ++k) {
    const int32_t type = abilities.extendAbilityType[k];
    hasAdditional_ |= type > 0;
    const PET_ABILITY_DATA* ability =
        type > 0 ? tables().PetAbilities.find({type, equip.petInfo.level}) : nullptr;
    Object& line = *abilityRows_[k];
    line.setActive(ability);
    if (!ability) continue;
    const bool works = !isTired && std::ranges::any_of(stats, [&](const CHARACTER_STATS* stat) {
      return stat->abilityType == ability->abilityType;
    });
    show(line, "on", works);
    show(line, "off", !works);
    fillAbility(*line.find(works ? "on" : "off"), *ability, abilities.extendAbilityValue[k]);
  }
}

void IngamePetToolTip::fillStatus() {
  const USER_PET_INFO& pet = player_->EquipInfo().petInfo;
  const PET_DISPOSITION_DADA* disposition = tables().PetDisposition.find(pet.dispositionID);
  hasStatus_ = disposition;
  if (!disposition) return;
  for (size_t i = 0; const auto& [key, value] : petStatsOf(pet)) {
    const Object& line = *statusRows_[i++];
    say(line, "propensity", text::of(key));
    say(line, "gauge_bar/status_value", std::to_string(value));
    if (const auto gauge = util::GetComponent<widget::ProgressBar>(line, "gauge_bar"))
      gauge->setValue(static_cast<float>(value) / static_cast<float>(std::max(disposition->maxStatus, 1)));
  }
}

void IngamePetToolTip::OnToolTipClick() {
  if (toolTipObj_->active() || !player_) return toolTipObj_->setActive(false);
  fillProfile();
  fillAbilities();
  fillStatus();
  UpdatePage(1);
}

void IngamePetToolTip::UpdatePage(int page) {
  page_ = page;
  base_->setActive(page == 1);
  additional_->setActive(page == 1 && hasAdditional_);
  status_->setActive(page == maxPage_ && hasStatus_);
  say(*toolTipObj_, "info/lb_page", text::format("{0}/{1}", page, maxPage_));
  openTip(*toolTipObj_);
  widget::addWidgetCollider(*frame_);
}
