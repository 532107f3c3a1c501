/*
 * Converts an owned mastery to the compact form it has on an equipped item and back, and words its
 * ability. The equipped form keeps the board's bonus and the mission's bonus apart;
 * `masteryPercent` joins them, and `GetCharacterAbility` cuts the sum to a whole percent. The way
 * back is lossy, since only these two numbers are restored.
 */
#include "rules/mastery_rules.h"

#include "data/records/define.h"
#include "data/records/rows_dice.h"
#include "data/records/rows_mastery.h"
#include "data/tables/data_manager.h"
#include "text/string_manager.h"
#include "text/text_of.h"

std::optional<USER_MASTERY_EQUIP_INFO> ExtensionDefine::ToMasteryEquipInfo(const USER_MASTERY_INFO& mastery) {
  const MASTERY_INFO* info = tables().GetMasteryInfo(mastery.id);
  if (info == nullptr) return {};
  USER_MASTERY_EQUIP_INFO equipped;
  equipped.masteryAbilityId = mastery.AbilityId();
  // Without an ability row the value keeps the record's default. CHARACTER masteries count by
  // their rate, others by their first value.
  if (const MASTERY_ABILITY_INFO* ability = mastery.AbilityInfo())
    equipped.masteryAbilityValue =
        info->_masteryType == Define::MASTERY_TYPE::CHARACTER ? ability->activeRate : ability->abilityValue1;
  equipped.increaseInfo.masteryBuffActiveRate = mastery.missionValue;
  equipped.increaseInfo.masteryActiveRate = static_cast<int32_t>(std::floor(mastery.MasteryIncrease()));
  return equipped;
}

// The whole board bonus goes into the first slot; the id, the ability and the single nodes are not
// recovered.
USER_MASTERY_INFO ExtensionDefine::ToMasteryInfo(const USER_MASTERY_EQUIP_INFO& equipped) {
  USER_MASTERY_INFO mastery;
  mastery.slot[0] = equipped.increaseInfo.masteryActiveRate;
  mastery.missionValue = equipped.increaseInfo.masteryBuffActiveRate;
  return mastery;
}

// A negative board rate gives 0 whatever the mission adds. Otherwise the fraction is dropped: 250
// and 3 make 2.5 + 3 = 5.5, so 5.
int32_t ExtensionDefine::GetCharacterAbility(const USER_MASTERY_EQUIP_INFO& equipped) {
  const USER_MASTERY_INCREASE_INFO& increase = equipped.increaseInfo;
  return increase.masteryActiveRate < 0 ? 0 : static_cast<int32_t>(masteryPercent(increase));
}

double ExtensionDefine::masteryPercent(const USER_MASTERY_INCREASE_INFO& increase) {
  return increase.masteryActiveRate / 100.0 + increase.masteryBuffActiveRate;
}

MasteryAbilityText textOf(const MASTERY_ABILITY_INFO& ability, const ITEM_DICE* dice) {
  constexpr int32_t firstGrade = 3;  // the lowest whose own ability a dice's table lists
  const int32_t grade = ability.abilityValue2;
  // Without a dice, or below that grade, the text shows the mastery's own rate; otherwise it names
  // the raised ability and shows `abilityValue1`.
  if (!dice || grade < firstGrade)
    return {text::of(ability.name.view()), text::of(ability.desc.view(), ability.activeRate)};
  const std::string raised =
      strings().GetAbilityName(tables().GetDiceAbility(dice->abilityIndex, grade - firstGrade, grade).type);
  return {text::of(ability.name.view(), raised),
          text::of(ability.desc.view(), raised, ability.abilityValue1)};
}
