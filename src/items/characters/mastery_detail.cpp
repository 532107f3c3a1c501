#include "items/characters/mastery_detail.h"

#include "data/records/rows_character_upgrade.h"
#include "data/records/rows_mastery.h"
#include "data/tables/data_manager.h"
#include "text/display_names.h"
#include "text/text_of.h"
#include "widgets/grid.h"

void showTranscendence(widget::Label& title, widget::Label& text,
                       const CHAR_TRANSCEND_ABILITY_INFO* ability) {
  title.setText(text::of(ability ? ability->name.view() : "transcend_ability_info_title"));
  text.setText(ability ? util::describeTranscendence(*ability) : text::of("non_ability_desc"));
}

USER_MASTERY_EQUIP_INFO CharacterMasteryDetailInfo::inWholePercent(USER_MASTERY_EQUIP_INFO mastery) {
  mastery.increaseInfo.masteryActiveRate /= 100;
  return mastery;
}

void CharacterMasteryDetailInfo::Refresh(const USER_MASTERY_EQUIP_INFO* mastery) {
  const auto total = mastery ? mastery->increaseInfo.TotalValue() : 0;
  object().setActive(mastery && lblMasteryInfo_ && lblMasteryAbility_ && mastery->addsAnything());
  if (!object().active()) return;
  lblMasteryInfo_->object().setActive(total > 0);
  lblMasteryInfo_->setText(text::of("EventDice_Stat2", total));
  const MASTERY_ABILITY_INFO* ability =
      mastery->masteryAbilityId > 0 ? tables().GetMasteryAbilityInfo(mastery->masteryAbilityId) : nullptr;
  lblMasteryAbility_->object().setActive(ability);
  if (ability) lblMasteryAbility_->setText(text::of(ability->desc.view(), ability->activeRate));
  if (const auto table = object().get<widget::Table>()) table->reposition();
}
