// What the abilities of characters and dice change when they work.
#include "data/records/match_player.h"
#include "data/records/user_equip.h"
#include "match/core/drop_items.h"
#include "match/core/held_cards.h"
#include "match/core/ingame_main.h"
#include "match/core/turn_dice.h"
#include "match/goods/match_goods.h"
#include "net/messages/match_abilities.h"
#include "net/messages/match_cards.h"

using engine::Routine;

// The flags are tested in a fixed order and the first one set wins. A message with both
// isBossAbility and isCharAbility counts as ofBoss, and plain is left for one with none of the
// five.
InvokedAbility kindOfAbility(const P_GC_INVOKE_ABILITY& message) {
  using enum InvokedAbility;
  if (message.isSkillTarget) return targetOfCard;
  if (message.isBossAbility) return ofBoss;
  if (message.isCharAbility) return ofCharacter;
  if (message.isDiceControlValue) return diceControl;
  return message.isActiveResearchNote ? researchNote : plain;
}

namespace {

// The message comes by value because this routine outlives the handler that starts it. Both
// moments wait until the piece has passed.
Routine pickUpAfter(engine::Pending passed, ingame_main& main, P_GC_INVOKE_ABILITY p) {
  co_await passed;
  main.moment(GiftWithinReach{p.targetPlayerID, p.arg});
  main.moment(DropItemAbilityWorks{p.playerID});
}

Routine Deferred_GC_INVOKE_ABILITY(ingame_main& main, P_GC_INVOKE_ABILITY p) {
  using Ability = Define::ABILITY_TYPE;
  // A missing player is checked only after the pick-up has been started, so the pick-up doesn't
  // depend on this lookup.
  Player* const player = main.GetPlayer(p.playerID);
  const InvokedAbility kind = kindOfAbility(p);
  const bool isPlain = kind == InvokedAbility::plain;
  if (isPlain && p.abilityType == Ability::ABILITY_TAKE_DROP_ITEM)
    main.start(pickUpAfter(main.whenPiecePasses(p.targetPlayerID, p.arg), main, p));
  if (!player) co_return;
  if (kind == InvokedAbility::ofCharacter && p.abilityType == Ability::ABILITY_REACTIVE_CHAR_SKILL)
    player->ReactiveCharSkillTurn = p.arg;
  if (kind == InvokedAbility::diceControl) player->AbilityDiceControlBuffValue = p.arg;
  if (isPlain && p.abilityType == Ability::ABILITY_ATTACH_CHARM) player->DiceControlBuffValue = p.arg;
}
const MatchHandler invokeAbility{Deferred_GC_INVOKE_ABILITY};

Routine Deferred_GC_ACTIVE_OTHER_SKILL(ingame_main& main, P_GC_ACTIVE_OTHER_SKILL p) {
  using Skill = P_GC_ACTIVE_OTHER_SKILL::EOtherSkillType;
  using State = P_GC_ACTIVE_OTHER_SKILL::EOtherSkillState;
  Player& player = main.ExpectPlayer(p.playerID);
  const bool isActive = p.othrSkillState == State::Active;
  // Active clears the used mark and Deactive sets it. Other states leave it alone.
  if (p.otherSkillType == Skill::Support && (isActive || p.othrSkillState == State::Deactive))
    player.PlayInfo()._usedSupportSkill = !isActive;
  if (p.otherSkillType != Skill::Char || !isActive) co_return;
  // Takes the turn that Deferred_GC_INVOKE_ABILITY stored and leaves -1, so it serves one
  // activation only.
  const int32_t since = std::exchange(player.ReactiveCharSkillTurn, -1);
  player.PlayInfo()._usedCharSkill = false;
  // A card whose startTurnEnhance is -1 stays that way. Otherwise a stored 12 gives 12, while 0 or
  // -1 gives the cycles remaining now.
  if (const auto& card = handOf(main, p.playerID).charSkill; card && card->startTurnEnhance != -1)
    card->startTurnEnhance = since > 0 ? since : main._remainedCycle;
}
const MatchHandler otherSkill{Deferred_GC_ACTIVE_OTHER_SKILL};

Routine Deferred_GC_CHANGE_DICE(ingame_main& main, P_GC_CHANGE_DICE p) {
  if (main.IsAutoPlay || !main.IsOwnerTurn() || p.playerID != main._currentTurnUserId ||
      main.CurTurnPhase.get() == ingame_main::TURN_PHASE::DICE_PHASE)
    co_return;
  Player& player = main.ExpectPlayer(p.playerID);
  player.EnableSecondDice = p.enableSecond;
  const USER_EQUIP_INFO& equip = player.EquipInfo();
  // The second die needs a negative enableSecond as well as its ID. With 5 as the second die,
  // changeDiceId=5 and enableSecond=1 change nothing unless the first die is 5 too.
  const bool isSecond =
      p.changeDiceId > 0 && p.changeDiceId == equip.secondDice.iteminfo_dice_ID && p.enableSecond < 0;
  if (isSecond || p.changeDiceId == equip.dice.iteminfo_dice_ID)
    main.state<TurnDice>().diceId = p.changeDiceId;
}
const MatchHandler changeDice{Deferred_GC_CHANGE_DICE};

}  // namespace
