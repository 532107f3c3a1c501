// Tells of abilities as they work, and brings the buttons of skills and dice up to date.
#include "data/records/rows_collection.h"
#include "data/records/user_equip.h"
#include "data/tables/data_manager.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/cards/skill_buttons.h"
#include "match/cards/skill_card_hud.h"
#include "match/core/match_views.h"
#include "match/core/turn_dice.h"
#include "match/effects/player_marks.h"
#include "match/goods/match_goods.h"
#include "match/pieces/alert_control.h"
#include "match/pieces/dice_control.h"
#include "match/pieces/ingame_character.h"
#include "match/popups/match_toasts.h"
#include "net/messages/match_abilities.h"
#include "net/messages/match_cards.h"
#include "net/messages/match_turn.h"
#include "text/text_of.h"
#include "ui/awaited_motions.h"

using engine::Routine;
using Ability = Define::ABILITY_TYPE;

namespace {

// Listens to the match's messages and turns them into alerts, animations and button states on the
// stage. What tell() awaits holds the match up; what it merely says or starts runs beside it. The
// records are changed elsewhere: this class reads them, and keeps only whether the upgrade was
// told.
class AbilityAlerts : public engine::Component {
 public:
  void created() override;

 private:
  // Takes the message by value, as the routine goes on over several frames and needs its own copy.
  Routine tell(P_GC_INVOKE_ABILITY p);
  Routine tellOfBoss(P_GC_INVOKE_ABILITY p);
  void say(int64_t playerID, std::string_view what, int32_t abilityType, bool namesAbility,
           bool isBoss = false) const;
  void refreshSkill(const P_GC_ACTIVE_OTHER_SKILL& p) const;
  void changeDice(const P_GC_CHANGE_DICE& p);
  // The name serves twice, for the child of the popup panel and for the template it is made from.
  engine::Ref<engine::Object> overBoard(const std::string& name) const {
    return childFrom(*stage_->_uiPopupPanel, name, "Prefab/" + name);
  }

  engine::Ref<MatchStage> stage_;
  bool wasUpgradeTold_ = false;  // in this turn
};
const MatchView<AbilityAlerts> view{ViewOrder::abilityAlerts};

void AbilityAlerts::created() {
  // Comes first, because the listeners below reach the match and its parts through stage_.
  stage_ = object().get<MatchStage>();
  const ingame_main& main = stage_->main();
  main.before<P_GC_INVOKE_ABILITY>(*this, &AbilityAlerts::tell);
  // A gift is told of when it works, not when its ability is announced. tell() leaves this type
  // out for that reason; otherwise the player would read of it twice.
  main.at<DropItemAbilityWorks>(*this, [this](const DropItemAbilityWorks& ability) {
    constexpr int32_t type = Ability::ABILITY_TAKE_DROP_ITEM;
    say(ability.playerID, "Ability_" + std::to_string(type), type, false);
  });
  main.after<P_GC_ACTIVE_CHAR_SPECIAL_ABILITY>(*this, [this](const P_GC_ACTIVE_CHAR_SPECIAL_ABILITY& p) {
    if (const ITEM_GOODS* row = goodsRow(p.goodsId))
      start(object().get<PlayerMarks>()->ShowCharSpecialAbility(p.playerID, row));
  });
  main.after<P_GC_ACTIVE_OTHER_SKILL>(*this, &AbilityAlerts::refreshSkill);
  // A match that is shown anew has lost the sign, so it is derived again from the turn's state.
  // With second dice 3 and TurnDice at 3 it returns; in another player's turn `second` is 0 and
  // nothing is shown.
  main.loaded.listen(*this, [this, &main] {
    const Player* own = main.IsOwnerTurn() ? main.Viewer() : nullptr;
    const int32_t second = own ? own->EquipInfo().secondDice.iteminfo_dice_ID : 0;
    if (second > 0 && second == main.state<TurnDice>().diceId && stage_->_diceControl->IsActive())
      showSecondDiceSign(*stage_, true);
  });
  main.after<P_GC_CHANGE_DICE>(*this, &AbilityAlerts::changeDice);
  // A new turn may tell of the upgrade once more, and starts without the sign whoever had it.
  main.before<P_GC_GIVE_TURN>(*this, [this](const P_GC_GIVE_TURN&) {
    wasUpgradeTold_ = false;
    showSecondDiceSign(*stage_, false);
  });
}

// Builds the text's key from the common prefix and `what`, such as
// INGAME_ALERT_ITEM_STATUS_BOSS_SKILL. A player without an alert queue is passed over silently.
void AbilityAlerts::say(int64_t playerID, std::string_view what, int32_t abilityType, bool namesAbility,
                        bool isBoss) const {
  if (const auto alerts = stage_->GetCharAlertQueue(playerID))
    alerts->OnShowItemAlert("INGAME_ALERT_ITEM_STATUS_" + std::string(what), abilityType, namesAbility,
                            isBoss);
}

Routine AbilityAlerts::tell(P_GC_INVOKE_ABILITY p) {
  // Exactly one branch runs. A message flagged both as a card's target and as a character's
  // ability is treated as the target.
  const InvokedAbility kind = kindOfAbility(p);
  if (kind == InvokedAbility::targetOfCard) {
    stage_->main().ExpectPlayer(p.targetPlayerID);  // an unknown player ends here
    co_await markAsTarget(*stage_, p.targetPlayerID);
  } else if (kind == InvokedAbility::ofBoss) {
    co_await tellOfBoss(p);
  } else if (kind == InvokedAbility::ofCharacter) {
    say(p.playerID, "CHARACTER_ABILITY", p.abilityType, true);
    // The alert is shown in any case; the failed takeover also plays on the piece, and the match
    // waits for it. Without a piece the alert is all.
    if (const auto piece = stage_->GetIngameCharacter(p.playerID);
        piece && p.abilityType == Ability::ABILITY_DEFENCE_TAKEOVER)
      co_await playOnPiece(*piece, takeOverFailure);
  } else if (kind == InvokedAbility::diceControl) {
    // Other types of this kind change their number without being told.
    if (p.abilityType == Ability::ABILITY_BETTING_DICECTRL_STACK_UP)
      say(p.playerID, "DICE_ABILITY", p.abilityType, true);
  } else if (kind == InvokedAbility::researchNote) {
    // The type is the note's chapter and arg picks the note in it. An unknown pair shows nothing
    // and holds nothing up.
    if (const RESEARCH_NOTE* note = tables().GetResearchNoteListByChapterId(p.abilityType, p.arg))
      co_await MatchToasts::of(stage_->main())
          .ShowCommonToastString(text::of("research_note_alert_title"), text::of(note->m_title.view()), 2);
  } else if (p.abilityType == Ability::ABILITY_GOLDENCOW_DOUBLE) {
    say(p.playerID, "GOLDENCOW_DOUBLE", p.abilityType, false);
  } else if (p.abilityType != Ability::ABILITY_TAKE_DROP_ITEM) {
    say(p.playerID, "DICE_ABILITY", p.abilityType, true);
  }
}

// ONLY_ALERT speaks without waiting, BAD_ANIMATION moves the piece without a word, and DEFAULT
// does both, with "in_turn" as its animation. Any other arg does nothing.
Routine AbilityAlerts::tellOfBoss(P_GC_INVOKE_ABILITY p) {
  using enum Define::BOSS_ABILITY_ARG::Type;
  if (p.arg == ONLY_ALERT || p.arg == DEFAULT) say(p.playerID, "BOSS_SKILL", p.abilityType, true, true);
  if (p.arg != BAD_ANIMATION && p.arg != DEFAULT) co_return;
  // Started, not awaited: the match goes on after one second, however long the animation lasts.
  start(stage_->PlayCharAnimation(p.playerID, p.arg == BAD_ANIMATION ? "bad" : "in_turn", true));
  co_await engine::seconds(1);
}

void AbilityAlerts::refreshSkill(const P_GC_ACTIVE_OTHER_SKILL& p) const {
  using Skill = P_GC_ACTIVE_OTHER_SKILL::EOtherSkillType;
  const auto hand = SkillCardHud::of(stage_->main());
  if (p.otherSkillType == Skill::Support && hand->UIMsgSupportSkill) hand->UIMsgSupportSkill->RefreshState();
  // A support skill ends at the check below, its button having been refreshed already.
  const auto button = p.otherSkillType == Skill::Char ? hand->_uiMsgCharSkill : nullptr;
  if (!button) return;
  const auto card = button->UIMsgSkillCard;
  // Only the viewer's own skill that comes back starts its growth over. A card that grows by turns
  // keeps its level here; one that is reinforced goes to 0 before the button is refreshed.
  if (card && p.othrSkillState == P_GC_ACTIVE_OTHER_SKILL::EOtherSkillState::Active &&
      p.playerID == stage_->main().ViewerID()) {
    if (!card->IsTurnEnhance() && card->IsReinforce()) card->UpdateReinforceLevel(0);
    button->Refresh_TurnEnhanceOrReinforceLevel();
  }
  button->RefreshState();
}

void AbilityAlerts::changeDice(const P_GC_CHANGE_DICE& p) {
  const ingame_main& main = stage_->main();
  dice_control& dice = *stage_->_diceControl;
  // Taken down before the early return, so that no sign outlasts a change, even in automatic play
  // or another's turn. The last line puts it up again if the message calls for the second dice.
  showSecondDiceSign(*stage_, false);
  if (main.IsAutoPlay || !main.IsOwnerTurn() || !dice.IsActive()) return;
  if (p.playerID == main._currentTurnUserId && p.changeDiceId == main.state<TurnDice>().diceId) {
    const Player& player = main.ExpectPlayer(p.playerID);
    // With main dice 1 and second dice 3, a change to 1 takes the first branch and a change to 3
    // the other.
    if (p.changeDiceId == player.EquipInfo().dice.iteminfo_dice_ID) {
      dice.ChangeMainDice();
    } else {
      dice.ChangeSecondDice();
      // The flag is set only once MicroCtrlValue is above 0, so a change without an upgrade does
      // not use up the turn's one notice.
      if (player.MicroCtrlValue > 0 && !std::exchange(wasUpgradeTold_, true))
        start(util::DelayDeactive(overBoard("INGAME_ALERT_HIDDEN_UPGRADE"), 1.3f));
    }
  }
  if (p.isChangeSecondDice) showSecondDiceSign(*stage_, true);
}

}  // namespace
