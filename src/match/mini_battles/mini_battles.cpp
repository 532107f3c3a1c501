// Hands the server's messages about a mini battle to its popup.
#include "data/records/rows_map.h"
#include "match/board/stage_parts.h"
#include "match/board/toll_markers.h"
#include "match/core/emotion.h"
#include "match/core/held_cards.h"
#include "match/core/match_views.h"
#include "match/core/mini_battle.h"
#include "match/effects/player_marks.h"
#include "match/mini_battles/mini_battle_popup.h"
#include "match/popups/ingame_popup_manager.h"
#include "match/popups/match_toasts.h"
#include "net/messages/match_talk.h"
#include "net/messages/match_turn.h"
#include "text/string_manager.h"
#include "ui/awaited_motions.h"

using engine::Pending;
using engine::Routine;

namespace {

class MiniBattles : public engine::Component {
 public:
  void created() override;

 private:
  Routine open(P_GC_ON_MINI_BATTLE message);
  Routine nameKeeper(const Player& keeper);
  Pending select(const P_GC_MINI_BATTLE_SELECT& message);
  Pending showResult(const P_GC_MINI_BATTLE_RESULT& message);
  void showEmoticon(const P_GC_EMOTICON& message) const;
  Pending closeUndecided();
  void awaitResult();
  Routine giveUpLater();
  void showMultiplier() const;

  engine::Ref<MatchStage> stage_;
  engine::Ref<popup_mini_battle> curMiniBattle_;
};
const MatchView<MiniBattles> view{ViewOrder::miniBattles};

void MiniBattles::created() {
  stage_ = object().get<MatchStage>();
  const ingame_main& main = stage_->main();
  main.after<P_GC_ON_MINI_BATTLE>(*this, &MiniBattles::open);
  main.after<P_GC_MINI_BATTLE_SELECT>(*this, &MiniBattles::select);
  main.before<P_GC_MINI_BATTLE_RESULT>(*this, &MiniBattles::showResult);
  main.onArrival<P_GC_EMOTICON>(*this, &MiniBattles::showEmoticon);
  main.before<P_GC_GAME_END>(*this, [this](const P_GC_GAME_END&) { return closeUndecided(); });
  // One of its players may have left, and nobody decides it any more.
  main.before<P_GC_GIVE_TURN>(*this, [this](const P_GC_GIVE_TURN&) { closeUndecided(); });
  main.state<MiniBattleStep>().changed.listen(*this, &MiniBattles::showMultiplier);
  main.showState.listen(*this, &MiniBattles::showMultiplier);
}

void MiniBattles::showMultiplier() const {
  const ingame_main& main = stage_->main();
  const BoardBlock* block = main.GetBlock(BoardBlock::BT_MINI_BATTLE);
  if (const auto number = block ? BlockNumber::placeOn(*stage_, block->Id()) : nullptr)
    number->getOrAdd<MiniBattleMultiple>().SetMultiplyValue(main.state<MiniBattleStep>().CurMultiplyValue);
}

Routine MiniBattles::open(P_GC_ON_MINI_BATTLE message) {
  const ingame_main& main = stage_->main();
  main.ExpectPlayer(message.playerID);
  co_await closeUndecided();
  const Player* keeper = main.GetPlayer(message.targetMiniBattlePlayer);
  if (keeper && main.MapLogicInfo().miniBattleType == MINI_BATTLE_TYPE::MBT_PENALTY)
    co_await nameKeeper(*keeper);
  const auto popup = ingame_popup_manager::of(main).ShowFresh(INGAME_POPUP_TYPE::MINI_BATTLE);
  if (!popup) co_return;
  main.moment(CardValuesChanged{});
  curMiniBattle_ = popup->get<popup_mini_battle>();
  awaitResult();
  curMiniBattle_->Init(*stage_, message);
  co_await curMiniBattle_->start(curMiniBattle_->Show());
}

Routine MiniBattles::nameKeeper(const Player& keeper) {
  start(MatchToasts::of(stage_->main())
            .ShowCommonToastString(strings().GetString("mini_battle_title_penalty"),
                                   strings().Format("mini_battle_desc_penalty", {keeper.NickName()}), 3));
  co_await markAsTarget(*stage_, keeper.PlayerID());
}

Pending MiniBattles::select(const P_GC_MINI_BATTLE_SELECT& message) {
  if (!curMiniBattle_ || stage_->main().IsWatcher() || !curMiniBattle_->isChoiceOf(message.playerID))
    return {};
  if (curMiniBattle_->offers(message.select)) return curMiniBattle_->choose(message.select);
  engine::logError("The mini battle has no choice " + std::to_string(message.select));
  return {};
}

Pending MiniBattles::showResult(const P_GC_MINI_BATTLE_RESULT& message) {
  if (!curMiniBattle_) return {};
  awaitResult();  // a draw is followed by another one
  return curMiniBattle_->judge(message);
}

void MiniBattles::awaitResult() { restart(giveUpLater(), "giveUpLater"); }

// Other messages wait for the popup to go, so it can't wait for ever. A late result still moves its money.
Routine MiniBattles::giveUpLater() {
  constexpr double patience = 90;  // seconds, beyond the time for choosing
  co_await engine::seconds(stage_->main()._miniBattleSettingInfo->miniBattlePopupTime + patience);
  if (!curMiniBattle_) co_return;
  engine::logError("The mini battle has got no result");
  closeUndecided();
}

void MiniBattles::showEmoticon(const P_GC_EMOTICON& message) const {
  if (curMiniBattle_ && isMiniBattleEmoticon(message.emotionType) && !stage_->main().IsWatcher())
    curMiniBattle_->ShowEmoticon(message.playerID, message.emotionType, false);
}

Pending MiniBattles::closeUndecided() {
  const auto popup = std::exchange(curMiniBattle_, nullptr);
  return popup ? popup->start(popup->Close()) : Pending();
}

}  // namespace
