// What is seen of the server's small commands (core/effect_script.h). Panels show their own commands.
#include "data/records/effect_types.h"
#include "data/records/match_player.h"
#include "data/records/rows_map.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/buffs/character_swaps.h"
#include "match/buffs/lasting_looks.h"
#include "match/buffs/status_marks.h"
#include "match/buffs/tames.h"
#include "match/cards/skill_buttons.h"
#include "match/cards/skill_card_hud.h"
#include "match/core/character_change.h"
#include "match/core/effect_script.h"
#include "match/core/match_rules.h"
#include "match/core/match_views.h"
#include "match/effects/player_marks.h"
#include "match/goods/goods_view.h"
#include "match/pieces/buff_effect_control.h"
#include "match/pieces/dice_control.h"
#include "match/pieces/ingame_character.h"
#include "net/messages/match_talk.h"
#include "ui/awaited_motions.h"

using engine::Object;
using engine::Pending;
using engine::Ref;
using engine::Routine;

namespace {

using enum Define::EFFECT_SCRIPT_TYPE::Type;
using Script = P_GC_EFFECT_SCRIPT;

// Receives each script command and hands it on by what it names. The numbers that come with a
// command mean different things from one command to another, so each case reads them in its own
// way.
class EffectScriptView : public engine::Component {
 public:
  void created() override {
    main_ = ingame_main::of(*this);
    stage_ = object().get<MatchStage>();
    main_->after<Script>(*this, &EffectScriptView::coEffectScript);
  }

 private:
  Routine coEffectScript(Script p);
  Routine ofPlayer(Script p, const Player& player);
  Routine ofBlock(Script p, const BoardBlock& block);

  Routine changeCharacter(int64_t playerID, bool isAnimation);
  Routine setOffFirecrackers(const BoardBlock& block, int32_t buffType);

  Ref<const ingame_main> main_;
  Ref<MatchStage> stage_;
};
const MatchView<EffectScriptView> view{ViewOrder::effectScript};

// A command is about a player, a block or the strip of goods. Who or what it names may be missing.
Routine EffectScriptView::coEffectScript(Script p) {
  // The first number is read as a block here, while ofPlayer may read it as a switch or an index.
  // One command can therefore pass through both methods, and each leaves alone what it has no case
  // for. The block's part waits until the player's part is over.
  if (const Player* player = main_->GetPlayer(p.playerID)) co_await ofPlayer(p, *player);
  if (const BoardBlock* block = main_->GetBlock(numberOf(p, 0))) co_await ofBlock(p, *block);
  if (p._effectType != EFFECT_UPDATE_GOODS_STREAM) co_return;
  GoodsView& goods = *object().get<GoodsView>();
  // The number 1 shows the strip, and every other number hides it.
  co_await (numberOf(p, 0) == 1 ? goods.showStream(p.playerID) : goods.hideStream());
}

Routine EffectScriptView::ofPlayer(Script p, const Player& player) {
  const int64_t id = p.playerID;
  const int32_t a0 = numberOf(p, 0), a1 = numberOf(p, 1);
  const bool isMine = main_->IsLocalPlayer(id);
  // The hand on the screen is the viewer's. For another player it stays null, and the commands for
  // cards do nothing.
  const auto hand = isMine && id == main_->ViewerID() ? SkillCardHud::of(*main_) : nullptr;
  switch (p._effectType) {
    case EFFECT_FINAL_BLOW:
      co_return EffectFinalBlow(*stage_, player);
    case EFFECT_BET_WINNIG_MOVE:
      co_return EffectBetWinningMove(*stage_, player, a0);
    case DICE_BUTTON_VISIBLE:
      if (isMine) stage_->_diceControl->ButtonEnable(a0 == 1);
      break;
    case SKILL_REINFORCE_LEVEL:
      // The command may name no skill that can be found, and then no card is touched.
      if (const auto skill = reinforcedSkillOf(p); skill && hand)
        hand->UpdateSkillCard(skill->skillType, skill->level, skill->isCharSkill, skill->isSupportSkill);
      break;
    case EFFECT_SKILL_TARGET_CHARACTER:
      co_await markAsTarget(*stage_, id);
      break;
    case REFRESH_CHAR_SKILL_TURN:
      // The card of the character's skill can be missing even when there is a hand.
      if (!hand || !hand->_uiMsgCharSkill) break;
      hand->_uiMsgCharSkill->UpdatePlayerInfo();
      hand->_uiMsgCharSkill->SkillCardTurnEnhanceAndReinforceVisible(true);
      hand->CharacterSkillCardTurnEnhance();
      hand->_uiMsgCharSkill->RefreshState();
      break;
    case CHANGEED_CHARACTER:
      // The number must agree with the substitute that the player's state has selected. A negative
      // one selects nobody, and a command that does not match is passed over.
      if (a0 >= 0 && player.PlayInfo()._selectTeamCharIndex == a0) co_await changeCharacter(id, a1 != 0);
      break;
    case CHANGEED_CHARACTER_CHEAT:
      // Here the number is a character to load, not a place among the substitutes. The load gets
      // half a second before the swap, which is animated whatever the second number says.
      MatchStage::PreLoadCharacter(a0);
      co_await engine::seconds(0.5);
      co_await changeCharacter(id, true);
      break;
    case SKILL_CARD_VISIBLE:
      if (hand) hand->MySkillCardVisible(a0 != 0);
      break;
    case EFFECT_RUN_TAME_FX:
      co_return Tames::of(*stage_).act(id, a0);
    default:
      break;
  }
}

Routine EffectScriptView::ofBlock(Script p, const BoardBlock& block) {
  const auto effects = stage_->GetBlockEffect(block.Id());
  const int32_t a1 = numberOf(p, 1);
  switch (p._effectType) {
    case EFFECT_SLEEP_WALKING:
      co_return EffectSleepWalking(*stage_, block.Id(), a1);
    case EFFECT_ST_TOUR_COURSE:
      if (const auto light =
              childFrom(effects->object(), "eff_tour_course", "Effect/Prefab/eff_skill_spotlight"))
        light->setActive(a1 == 1);
      break;
    case EFFECT_ST_SKY_SWING_SUM_MUL_BLOCK:
      // With 1 the command lasts as long as the effect does. With 0 the effect is only started,
      // and other numbers do nothing.
      if (a1 == 1) co_await effects->StartBuffEffect("eff_skill_WeirdSpuit_2");
      if (a1 == 0) effects->StartBuffEffect("eff_skill_WeirdSpuit_1");
      break;
    case EFFECT_FIRECRACKER_ACTIVE:
      co_return co_await setOffFirecrackers(block, a1);
    default:
      break;
  }
}

// --- commands that take longer to show

Routine EffectScriptView::changeCharacter(int64_t playerID, bool isAnimation) {
  const Player& player = main_->ExpectPlayer(playerID);
  // The place comes from the player's state, not from the command. It is checked before the call,
  // because CoWaitChangedCharacter takes it as a valid index.
  const int32_t place = player.PlayInfo()._selectTeamCharIndex;
  if (substituteAt(player, place)) co_await CoWaitChangedCharacter(*stage_, player, place, isAnimation);
}

Routine explode(Ref<Object> firecracker) {
  co_await util::WaitAnimation(firecracker->find(lookOfBuff(BUFF_TYPE::BFT_FIRECRACKER)->animated),
                               "eff_Skill_Firecracker_active");
  // The block may have lost its firecracker while the clip was running.
  if (firecracker) firecracker->setActive(false);
}

// All firecrackers that one use of a card has laid go off together.
Routine EffectScriptView::setOffFirecrackers(const BoardBlock& block, int32_t buffType) {
  // The block that is named serves as the pattern for the others. The pointer is used only up to
  // the wait at the end, as the buffs may change during it.
  const BUFF_INFO* lit = block.GetBuffControl().GetBuffByType(buffType);
  if (!lit) co_return;
  std::vector<Pending> bangs;
  for (const auto& other : main_->_blocks) {
    const BUFF_INFO* buff = other->GetBuffControl().GetBuffByType(buffType);
    // One use of a card is known by player, type of cause and its ID together. If blocks 7 and 8
    // were laid with cause 300 and block 10 with 301, a command for block 7 sets off 7 and 8 and
    // leaves 10 standing.
    if (!buff || buff->triggerPlayerId != lit->triggerPlayerId || buff->causeType != lit->causeType ||
        buff->causeID != lit->causeID)
      continue;
    // A block can have the buff without an object standing on it, and then there is nothing to
    // explode.
    if (const auto firecracker = standingOn(*stage_, other->Id(), BUFF_TYPE::BFT_FIRECRACKER))
      bangs.push_back(start(explode(firecracker)));
  }
  // The explosions were all started in the loop, so this wait is as long as the longest of them,
  // not their sum.
  co_await engine::whenAll(std::move(bangs));
}

}  // namespace
