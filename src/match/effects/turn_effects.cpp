// What is seen around a change of turn and a throw, beside what the pieces, the dice and the panels show by
// themselves.
#include "data/records/rows_map.h"
#include "data/records/user_equip.h"
#include "engine/random.h"
#include "match/board/match_stage.h"
#include "match/board/prison_look.h"
#include "match/board/stage_parts.h"
#include "match/buffs/lasting_looks.h"
#include "match/buffs/status_marks.h"
#include "match/core/causes.h"
#include "match/core/first_round.h"
#include "match/core/leaving.h"
#include "match/core/match_rules.h"
#include "match/core/match_views.h"
#include "match/core/theme_trait.h"
#include "match/effects/player_marks.h"
#include "match/pieces/alert_control.h"
#include "match/pieces/buff_effect_control.h"
#include "match/pieces/dice_control.h"
#include "match/popups/ingame_popup_manager.h"
#include "match/popups/match_toasts.h"
#include "net/messages/match_turn.h"
#include "text/string_manager.h"
#include "ui/awaited_motions.h"

using engine::Routine;

namespace {

class TurnEffects : public engine::Component {
 public:
  void created() override;

 private:
  void clearAway(bool isMine);
  Routine brightenLater(engine::Ref<popup_base> closed);
  bool isOwnFirstTurn(const P_GC_GIVE_TURN& p) const;
  void showOwnLandmarks(const Player& player);
  Routine tellDice(TurnBegan turn);
  Routine begin(P_GC_GIVE_TURN p);
  void showBuff(const Player& player);
  void stirFisher() const;
  void refreshBlock(int32_t blockId, int64_t playerID);
  std::string warnOfBubbles(int64_t playerID);
  void beforeThrow(const P_GC_THROW_DICE& p);

  engine::Ref<const ingame_main> main_;
  engine::Ref<MatchStage> stage_;
};
const MatchView<TurnEffects> view{ViewOrder::turnEffects};

void TurnEffects::created() {
  main_ = ingame_main::of(*this);
  stage_ = object().get<MatchStage>();
  main_->before<P_GC_GIVE_TURN>(*this, [this](const P_GC_GIVE_TURN& p) {
    clearAway(main_->IsLocalPlayer(p.toId));
    if (isOwnFirstTurn(p)) showOwnLandmarks(main_->ExpectPlayer(p.toId));
  });
  main_->at<TurnBegan>(*this, &TurnEffects::tellDice);
  main_->at<ResultShown>(*this, [this](ResultShown) { stop("brightenLater"); });  // it is dark behind it, too
  main_->after<P_GC_GIVE_TURN>(*this, &TurnEffects::begin);
  main_->at<AutoPlayStopIgnored>(*this, [this](const AutoPlayStopIgnored&) {
    const auto notice =
        stage_->_uiRoot ? stage_->_uiRoot->find("AnchorBottom/auto_progress/main/alert_reconnect") : nullptr;
    if (notice) notice->setActive(true);
    playClips(notice, "ingame_alert_in");
  });
  main_->before<P_GC_THROW_DICE>(*this, &TurnEffects::beforeThrow);
}

// --- a change of turn

void TurnEffects::clearAway(bool isMine) {
  stage_->_isIgnoreCameraZoom = false;  // the last turn may have ended without a walk
  // Who was reading a card or a help needs the board now.
  const ingame_popup_manager& popups = ingame_popup_manager::of(*main_);
  const IngamePopupTemplate& open = ingamePopupTemplate(popups.CurPopupType());
  const auto read = popups.CurPopupObject();
  if (!isMine || !open.givesWay || open.isDecision || !read) return;
  const bool isDark = read->darkens();
  read->Cancel();
  if (isDark && !popups.coversBoard()) restart(brightenLater(read), "brightenLater");
}

// A question may come with the turn, and the board would flash up before it.
Routine TurnEffects::brightenLater(engine::Ref<popup_base> closed) {
  ingame_popup_manager& popups = ingame_popup_manager::of(*main_);
  popups.ActiveBaseUI(false);
  co_await engine::seconds(0.15);
  if (closed) popups.brightenAfter(*closed);
}

bool TurnEffects::isOwnFirstTurn(const P_GC_GIVE_TURN& p) const {
  const bool goesOn = p.playerID == p.toId && main_->CurrentTurnPlayerId.get() != -1;
  return main_->IsLocalPlayer(p.toId) && !goesOn && isOfFirstRound(*main_, p.remainedCycle);
}

void TurnEffects::showOwnLandmarks(const Player& player) {
  for (const auto& block : main_->_blocks) {
    const auto effects = stage_->GetBlockEffect(block->Id());
    if (effects && main_->GetLandMarkItemIdFromBlockEnhanceInfo(player.PlayerID(), block->Id()) != -1)
      effects->StartBuffEffect("Effect/Prefab/ingame/eff_powerful_landmark_start", 0, {.useFullPath = true});
  }
}

Routine TurnEffects::tellDice(TurnBegan turn) {
  const Player& player = main_->ExpectPlayer(turn.playerID);
  if (player.MicroCtrlValue > 0 && main_->IsLocalPlayer(turn.playerID) && stage_->_uiPopupPanel) {
    const std::string name = "INGAME_ALERT_MICRO_CONTROL";
    co_await util::DelayDeactive(childFrom(*stage_->_uiPopupPanel, name, "Prefab/" + name), 1.3f);
  }
  if (const auto alerts = stage_->GetCharAlert(turn.playerID); alerts && player.DoubleDiceAtFirstTurn)
    alerts->OnShowItemAlert("INGAME_ALERT_ITEM_STATUS_INSTANCES_DOUBLE_DICE");
}

Routine TurnEffects::begin(P_GC_GIVE_TURN p) {
  const Player& player = main_->ExpectPlayer(p.toId);
  const bool isChange = p.playerID != p.toId;
  if (isChange && !p.skipInTurnAni) start(stage_->PlayCharAnimation(p.toId, "in_turn", true));
  showBuff(player);

  stirFisher();
  for (const auto& block : main_->_blocks) refreshBlock(block->Id(), p.toId);
  RefreshFinalBlowEffect(*stage_, player);
  RefreshSleepWalkingEffect(*stage_, &player);

  if (const std::string notice = isChange ? warnOfBubbles(p.toId) : ""; !notice.empty()) {
    const auto banner = stage_->_uiRoot->findDeep("INGAME_UI_EFFECT_MYTURN");  // it would cover the toast
    co_await engine::until([&] { return !banner || !banner->active(); });
    co_await MatchToasts::of(*main_).ShowCommonToastString(strings().GetString("aqua"), notice, 2);
  }
}

void TurnEffects::showBuff(const Player& player) {
  const int32_t buff = player.GetBuffInfo().buffType;
  if (ingame_main::IsIgnoreCameraZoomByBuff(buff)) {
    stage_->_isIgnoreCameraZoom = true;
  } else if (buff == BUFF_TYPE::BFT_LONG_JUMP) {
    stage_->_particleEffectRoot->get<buffEffect_control>()->StartBuffEffect("eff_skill_longjump1", 0,
                                                                            {.bAutoClear = false});
  } else if (buff == BUFF_TYPE::BFT_POWER_UP || buff == BUFF_TYPE::BFT_TWO_SPA) {
    if (const auto effects = stage_->GetCharEffect(player.PlayerID()))
      effects->StartBuffEffect("eff_skill_PowerUp_2");
  }
}

// On some maps somebody fishes at the prison, and now and then gets a bite.
void TurnEffects::stirFisher() const {
  constexpr int bites = 5;  // in a hundred turns
  const BoardBlock* prison = main_->GetBlock(BoardBlock::BT_PRISON);
  if (prison && themeTrait<PrisonLook>(*main_).hasFisher && engine::random::range(0, 100) < bites)
    playClips(partOfBlock(*stage_, prison->Id(), "block_ani/FISHING"), "ingame_summer_prison_fishing_random",
              {"ingame_summer_prison_fishing_idle"});
}

// Candy lures the opponents of who has put it there; the numbers of the last trick star go.
void TurnEffects::refreshBlock(int32_t blockId, int64_t playerID) {
  const auto region = stage_->GetRegion(blockId);
  if (!region) return;
  if (const BUFF_INFO* candy =
          main_->ExpectBlock(blockId).GetBuffControl().GetBuffByType(BUFF_TYPE::BFT_SUGAR_HIGH_CANDY)) {
    const auto house = standingOn(*stage_, blockId, candy->buffType);
    const bool lures = !main_->IsSameTeam(candy->triggerPlayerId, playerID);
    showPart(house, smallCandyLure, lures && !isLargeCandy(*candy));
    showPart(house, largeCandyLure, lures && isLargeCandy(*candy));
  }
  const auto moving = region->find("block_ani");
  for (size_t i = 0; moving && i < moving->childCount(); ++i)
    if (moving->child(i).name().starts_with(orderMark)) moving->child(i).setActive(false);
}

// Bubbles that burst with the next round tremble. Returns what the viewer is told of the last one; empty:
// nothing.
std::string TurnEffects::warnOfBubbles(int64_t playerID) {
  std::string notice;
  for (const auto& block : main_->_blocks) {
    const BUFF_INFO* bubble = block->GetBuffControl().GetBuffByType(BUFF_TYPE::BFT_AQUA_BUBBLE);
    if (!bubble || !isAboutToBurst(*bubble)) continue;
    playClips(standingOn(*stage_, block->Id(), bubble->buffType), tremblingBubble);
    const bool isOwn = bubble->triggerPlayerId == playerID;
    if (main_->IsWatcher() ? !isOwn : main_->IsLocalPlayer(playerID))
      notice = strings().Format(isOwn ? "bubble_own_crash" : "bubble_other_hit",
                                {nameInColor(*stage_, bubble->triggerPlayerId)});
  }
  return notice;
}

// --- a throw

void TurnEffects::beforeThrow(const P_GC_THROW_DICE& p) {
  const Player* player = main_->GetPlayer(p.playerID);
  if (!player) return;
  using enum BUFF_TYPE::Type;
  if (cause::isAnyOf(player->GetBuffInfo().buffType,
                     {BFT_FIX_DOUBLE_DICE, BFT_USE_TRIPLE_DICE, BFT_HIGH_JUMP, BFT_DICECONTROL,
                      BFT_SLOW_N_DECREASE_GOODS_ACTIVE_RATE, BFT_FIX_DOUBLE_DICE_BUFF}))
    EnlargeBuffUI(*stage_, p.playerID);
  if (player->EquipInfo().secondDice.iteminfo_dice_ID > 0) showSecondDiceSign(*stage_, false);
}

}  // namespace
