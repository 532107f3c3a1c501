#include "match/popups/match_offers.h"

#include "app/game_global.h"
#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "match/aiming/select_region.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/core/block_filters.h"
#include "match/core/causes.h"
#include "match/core/crossing_ways.h"
#include "match/core/map_rules.h"
#include "match/core/match_rules.h"
#include "match/core/match_views.h"
#include "match/core/players_on.h"
#include "match/core/theme_trait.h"
#include "match/hud/hud_purses.h"
#include "match/hud/ingame_hud.h"
#include "match/hud/match_hud.h"
#include "match/hud/start_money.h"
#include "match/pieces/alert_control.h"
#include "match/pieces/buff_effect_control.h"
#include "match/popups/cross_block_popup.h"
#include "match/popups/ingame_popup_manager.h"
#include "match/popups/match_toasts.h"
#include "match/popups/offer_popups.h"
#include "match/popups/over_limit_betting.h"
#include "match/popups/popup_openers.h"
#include "net/messages/map_music.h"
#include "net/messages/match_board.h"
#include "net/messages/match_money.h"
#include "net/messages/match_talk.h"
#include "net/messages/match_turn.h"
#include "rules/play_rules.h"
#include "text/string_manager.h"
#include "ui/awaited_motions.h"

using TYPE = INGAME_POPUP_TYPE;

namespace {

const engine::ComponentClass<MatchOffers> registered{"MatchOffers"};
const MatchView<MatchOffers> matchView{ViewOrder::offers};

constexpr std::string_view statusAlerts = "INGAME_STATUS_ALERT_";  // how the names of the bubbles begin
constexpr std::string_view choosing = choosingAlert.substr(statusAlerts.size());

using enum BettingStyle::Type;
enum class Crossing { untold, lucky, misery };

// On some maps only these blocks are crossings, though others count as good or bad as well.
Crossing crossingOf(const ingame_main& main, BoardBlock::Type type) {
  if (!themeTrait<MapRules>(main).hasStrictCrossings)
    return main.IsGoodBlock(type) ? Crossing::lucky : Crossing::misery;
  switch (type) {
    case BoardBlock::BT_GOOD_CROSS:
    case BoardBlock::BT_GET_ACQUIRING:
    case BoardBlock::BT_GET_BLOCK:
    case BoardBlock::BT_LOTTO:
    case BoardBlock::BT_GO_START:
    case BoardBlock::BT_GUN_SALUTE:
    case BoardBlock::BT_ROBBERY:
    case BoardBlock::BT_GO_TAROT:
    case BoardBlock::BT_GET_BLOCK_BY_COUNT:
      return Crossing::lucky;
    default:
      return bringsMisfortune(type) ? Crossing::misery : Crossing::untold;
  }
}

}  // namespace

void hideChoosingAlert(const MatchStage& stage, int64_t playerID) {
  if (const auto alerts = stage.GetCharAlert(playerID)) alerts->Off(choosingAlert);
}

void MatchOffers::created() {
  main_ = ingame_main::of(*this);
  main_->after<P_GC_BUYOUT>(*this, &MatchOffers::offerBuyout);
  main_->after<P_GC_BETTING>(*this, &MatchOffers::offerBetting);
  main_->after<P_GC_LOAN>(*this, &MatchOffers::offerLoan);
  main_->after<P_GC_SELECT_PRISON_BREAK_WAY>(*this, &MatchOffers::offerPrisonBreak);
  main_->after<P_GC_ON_CROSS_BLOCK>(*this, &MatchOffers::tellCrossBlock);
  main_->after<P_GC_OVER_LIMIT_BETTING>(*this, &MatchOffers::offerOverLimitBetting);
  main_->after<P_GC_OVER_LIMIT_BETTING_RESULT>(*this, &MatchOffers::endOverLimitBetting);
  main_->after<P_GC_SELECT_BLOCK>(*this, &MatchOffers::offerBlock);
  main_->after<P_GC_SELECT_BLOCK_WHEN_START_TURN>(*this, &MatchOffers::offerBlockAtTurnStart);
  main_->after<P_GC_SELECT_REGION>(*this, &MatchOffers::offerRegion);
  main_->after<P_GC_SELECT_TELEPORT_CITY>(*this, [this](const P_GC_SELECT_TELEPORT_CITY& message) {
    if (!main_->IsLocalPlayer(message.playerID)) return say(message.playerID, choosing);
    object().get<SelectRegion>()->Show(message.ID, {});
  });
  main_->after<P_GC_SELECT_CONCERT_BLOCK>(*this, [this](const P_GC_SELECT_CONCERT_BLOCK& message) {
    if (!main_->IsLocalPlayer(message.playerID)) return;
    object().get<SelectRegion>()->Show(message.ID, OwnerCode::mine, SelectRegion::cities, -1,
                                       SelectRegion::listed(message._excludeBlockList), -1);
  });
  main_->before<P_GC_GIVE_TURN>(*this, [this](const P_GC_GIVE_TURN&) { ++turns_; });
  main_->before<P_GC_LOAN_RESULT>(*this,
                                  [this](const P_GC_LOAN_RESULT& message) { endLoan(message.playerID); });
  main_->joined.listen(*this, [this](const Player& player) {
    player.msgUpdateMoney.listen(*this, [this](const Player& payer, int64_t money, int64_t vey, bool) {
      lastPayments_[payer.PlayerID()] = money > 0 ? Payment() : Payment{-money, -vey};
    });
    player.wentBankrupt.listen(*this, [this](const Player& out) { endLoan(out.PlayerID()); });
    player.msgGetTurn.listen(*this, [this](const Player& next) {
      if (next.PrisonRemainedCount() > 0 && !main_->IsLocalPlayer(next.PlayerID()))
        say(next.PlayerID(), "JAILBREAK_TRY");
    });
    player.msgLostTurn.listen(*this, [this](const Player& before) {
      // What is said of a player who decides also goes when no answer comes.
      const auto stage = object().get<MatchStage>();
      if (const auto alerts = stage ? stage->GetCharAlert(before.PlayerID()) : nullptr) alerts->OffStaying();
    });
  });
}

// The rules server of this device also takes answers by key. Then the popup has to go.
void MatchOffers::update() {
  static const std::map<int32_t, int32_t> offers{{TYPE::ACQUIRING, P_GC_BUYOUT::ID},
                                                 {TYPE::BETTING, P_GC_BETTING::ID},
                                                 {TYPE::LOAN, P_GC_LOAN::ID},
                                                 {TYPE::PRISON_BREAK, P_GC_SELECT_PRISON_BREAK_WAY::ID}};
  const ingame_popup_manager& popups = ingame_popup_manager::of(*main_);
  const auto offer = offers.find(popups.CurPopupType());
  if (offer != offers.end() && !main_->server().awaitsAnswerTo(offer->second))
    popups.CurPopupObject()->SimpleCancel();
}

void MatchOffers::say(int64_t playerID, std::string_view alert) const {
  const auto stage = object().get<MatchStage>();
  if (const auto alerts = stage ? stage->GetCharAlert(playerID) : nullptr)
    alerts->OnShowAlert(std::string(statusAlerts) + std::string(alert));
}

void MatchOffers::fallSilent(int64_t playerID, std::string_view alert) const {
  const auto stage = object().get<MatchStage>();
  if (const auto alerts = stage ? stage->GetCharAlert(playerID) : nullptr)
    alerts->Off(std::string(statusAlerts) + std::string(alert));
}

// The server has not waited for the answer while another decision was open.
bool MatchOffers::isTooLate(uint32_t turn) const {
  return turns_ != turn || main_->HasPacket(P_GC_GIVE_TURN::ID);
}

void MatchOffers::offerBuyout(const P_GC_BUYOUT& message) {
  main_->ExpectBlock(message.blockId);  // an unknown block ends here, before a popup opens
  if (!main_->IsLocalPlayer(message.playerID)) return say(message.playerID, "ACQUIRING");
  if (auto* popup = ingame_popup_manager::of(*main_).Show<popup_acquiring>(TYPE::ACQUIRING))
    popup->Show(main_->ExpectPlayer(message.playerID).GetBuyoutCount(), message.blockId);
}

void MatchOffers::offerBetting(const P_GC_BETTING& message) {
  main_->ExpectBlock(message.blockId);  // an unknown block ends here, before a popup opens
  const int32_t style = main_->MapLogicInfo().blockBettingType;
  // Who cannot pay for one step of two may still afford the other.
  if (!message.enable && style != stack) {
    if (const auto stage = object().get<MatchStage>())
      if (const auto alerts = stage->GetCharAlert(message.playerID))
        alerts->OnShowAlert("INGAME_STATUS_ALERT_BATTING_NOVEY", 2.0f);
    return;
  }
  if (!main_->IsLocalPlayer(message.playerID)) return say(message.playerID, "BETTING");

  PopupOpeners& openers = PopupOpeners::of(*main_);
  switch (style) {
    case stack:
      start(openers.ShowStackBettingPopup(message.blockId, message.enable));
      break;
    case sweety:
      start(openers.ShowSweetyBettingPopup(message.playerID, message.blockId, message.sweetCount[0],
                                           message.sweetCount[1]));
      break;
    case ofTheme:
      break;
    case camp:
      start(openers.ShowCampBettingPopup(message.playerID, message.blockId, message.cookId));
      break;
    default:
      start(openers.ShowBettingPopup(message.playerID, message.blockId));
  }
}

engine::Routine MatchOffers::offerLoan(P_GC_LOAN message) {
  const bool mine = main_->IsLocalPlayer(message.playerID);
  if (message.amount == -1) {
    if (!mine) co_return;
    say(message.playerID, "NO_LOAN");
    co_await engine::seconds(2);
    fallSilent(message.playerID, "NO_LOAN");
    co_return;
  }
  if (!mine) {
    say(message.playerID, "LOAN");
    co_return;
  }
  if (message.causeValue < 0) {
    co_await askAboutLoan(message, turns_);
    co_return;
  }
  start(offerLoanAtBlock(message), "offerLoanAtBlock");
}

engine::Routine MatchOffers::askAboutLoan(P_GC_LOAN message, uint32_t turn) {
  co_await ingame_popup_manager::of(*main_).decided();
  // The player first sees what the toll has taken, from the cash and from the Vey. Their time to answer is running.
  const auto hud = object().get<MatchHud>();
  const auto panel = hud ? hud->Of(message.playerID) : nullptr;
  if (const engine::Pending change = panel ? panel->purses().lastChange() : engine::Pending(); !change.done())
    co_await main_->whenOrAfter([&change] { return change.done(); }, 5);
  if (isTooLate(turn)) co_return;
  co_await PopupOpeners::of(*main_).ShowLoanPopup(message.playerID, message.amount, message.isTeamChangeGame,
                                                  lastPayments_[message.playerID]);
}

// The question comes when the piece has reached the block whose toll its player cannot pay, or when no move follows:
// then it may be there already.
engine::Routine MatchOffers::offerLoanAtBlock(P_GC_LOAN message) {
  const uint32_t turn = turns_;
  if (main_->GetBlock(message.causeValue)) {
    const engine::Pending passed = main_->whenPiecePasses(message.playerID, message.causeValue);
    constexpr float patience = 2;  // the move may come a little later
    for (float idleSince = main_->ElapsedTimeSinceGameStart;
         !passed.done() && main_->ElapsedTimeSinceGameStart < idleSince + patience;
         co_await engine::nextFrame())
      if (!main_->isIdle()) idleSince = main_->ElapsedTimeSinceGameStart;
  }
  co_await askAboutLoan(message, turn);
}

// The server may have decided without waiting for the answer, which would then be one to its next question.
void MatchOffers::endLoan(int64_t playerID) {
  fallSilent(playerID, "LOAN");
  if (playerID != main_->ViewerID()) return;
  stop("offerLoanAtBlock");
  for (const int32_t question : {TYPE::LOAN, TYPE::TEAM_CHANGE_LOAN})
    if (const auto open = ingame_popup_manager::of(*main_).GetActivePopup(question)) open->SimpleCancel();
}

engine::Routine MatchOffers::offerPrisonBreak(P_GC_SELECT_PRISON_BREAK_WAY message) {
  // Only the prisoner's alert is seen now, not those of others on the prison's block.
  const auto stage = object().get<MatchStage>();
  const Player& prisoner = main_->ExpectPlayer(message.playerID);
  for (const auto& other : playersOn(*main_, prisoner.CurrentBlockId()))
    if (other.get() != &prisoner)
      if (const auto alerts = stage ? stage->GetCharAlert(other->PlayerID()) : nullptr)
        alerts->OffCurrentAlert(0, true);
  if (!main_->IsLocalPlayer(message.playerID)) {
    say(message.playerID, "JAILBREAK_POPUP_SELECT");
    co_return;
  }
  co_await ingame_popup_manager::of(*main_).decided();
  if (main_->HasPacket(P_GC_GIVE_TURN::ID)) co_return;
  if (auto* popup = ingame_popup_manager::of(*main_).Show<popup_jail_break>(TYPE::PRISON_BREAK))
    popup->Show(message.breakCharge, message.discountValue);
}

engine::Routine MatchOffers::tellCrossBlock(P_GC_ON_CROSS_BLOCK message) {
  const Crossing kind = crossingOf(*main_, static_cast<BoardBlock::Type>(message.blockType));
  if (kind == Crossing::untold) co_return;
  const bool good = kind == Crossing::lucky;
  auto* popup = ingame_popup_manager::of(*main_).Show<popup_cross_block>(good ? TYPE::LUCKY_CROSS_BLOCK
                                                                              : TYPE::MISERY_CROSS_BLOCK);
  if (popup == nullptr) co_return;
  popup->Show(message.blockType, message.enable);
  co_await engine::seconds(1);
}

// --- offers of other kinds of matches

void MatchOffers::offerOverLimitBetting(const P_GC_OVER_LIMIT_BETTING& message) {
  if (!main_->IsLocalPlayer(message.playerID)) return say(message.playerID, "OVER_LIMIT_BETTING");
  start(PopupOpeners::of(*main_).ShowIngamePopup<popup_base>(TYPE::OVER_LIMIT_BETTING));
}

engine::Routine MatchOffers::endOverLimitBetting(P_GC_OVER_LIMIT_BETTING_RESULT message) {
  const bool applies = util::IsOverLimitBetting(global().RoomInfo.playType);
  if (const auto toast = applies ? ingame_popup_manager::of(*main_).AddToPanel(
                                       "Prefab/INGAME_POPUP_TOAST_OVER_LIMIT_BETTING")
                                 : nullptr) {
    co_await toast->getOrAdd<popup_ingame_popup_toast_over_limit_betting>().CoShow(
        message.selectedIndex, main_->IsLocalPlayer(message.playerID), message.breakthroughRatio);
    if (toast) toast->destroy();
  }
  fallSilent(message.playerID, "OVER_LIMIT_BETTING");
  fallSilent(message.loanPlayerId, "LOAN");
  if (const auto stakes = object().get<StartMoney>();
      stakes && message.selectedIndex > 0 && main_->IsOnMySide(message.playerID))
    stakes->TellRaisedGameMoney();
}

engine::Routine MatchOffers::offerBlock(P_GC_SELECT_BLOCK message) {
  const bool isForKnife = message._causeId == cause::pirateKnife;
  if (!main_->IsLocalPlayer(message.playerID)) {
    if (isForKnife) say(message.playerID, "SKILL_TARGET_CITY");
    co_return;
  }
  const ingame_popup_manager& popups = ingame_popup_manager::of(*main_);
  // A card may have to be discarded first.
  if (isForKnife) co_await engine::until([&] { return popups.CurPopupType() != TYPE::SKILLCARD_DUMP; });
  object().get<SelectRegion>()->Show(P_GC_SELECT_BLOCK::ID, message._ownerType, message._selectType,
                                     message._blockType, SelectRegion::listed(message._excludeBlockList),
                                     message._causeId);
}

engine::Routine MatchOffers::offerBlockAtTurnStart(P_GC_SELECT_BLOCK_WHEN_START_TURN message) {
  if (main_->IsLocalPlayer(message.playerID)) {
    co_await main_->whenOwnersSettled();
    co_await ingame_popup_manager::of(*main_).decided();
    if (main_->HasPacket(P_GC_GIVE_TURN::ID)) co_return;
    object().get<SelectRegion>()->Show(P_GC_SELECT_BLOCK_WHEN_START_TURN::ID,
                                       SelectRegion::listed(message._excludeBlockList));
  } else if (cause::isAnyOf(message._causeId, {cause::chosenAtTurnStart, cause::chosenAtTurnStartToo})) {
    fallSilent(message.playerID, choosing);
    say(message.playerID, choosing);
  }
}

void MatchOffers::offerRegion(const P_GC_SELECT_REGION& message) {
  if (main_->IsLocalPlayer(message.playerID))
    return object().get<SelectRegion>()->Show(P_GC_SELECT_REGION::ID, {});
  say(message.playerID, choosing);
}
