// What the server offers: the popup for a player at this device, a bubble over the piece of anybody else.
// Stands on the match controller's object.
#pragma once

#include <map>

#include "engine/component.h"
#include "match/popups/offer_popups.h"

class MatchStage;
class ingame_main;
struct P_GC_BETTING;
struct P_GC_BUYOUT;
struct P_GC_LOAN;
struct P_GC_ON_CROSS_BLOCK;
struct P_GC_OVER_LIMIT_BETTING;
struct P_GC_OVER_LIMIT_BETTING_RESULT;
struct P_GC_SELECT_BLOCK;
struct P_GC_SELECT_BLOCK_WHEN_START_TURN;
struct P_GC_SELECT_PRISON_BREAK_WAY;
struct P_GC_SELECT_REGION;

// The bubble over the piece of who chooses a block.
constexpr std::string_view choosingAlert = "INGAME_STATUS_ALERT_SKILL_WAITING";
void hideChoosingAlert(const MatchStage& stage, int64_t playerID);

class MatchOffers : public engine::Component {
 public:
  void created() override;
  void update() override;

 private:
  void offerBuyout(const P_GC_BUYOUT& message);
  void offerBetting(const P_GC_BETTING& message);
  engine::Routine offerLoan(P_GC_LOAN message);
  engine::Routine offerLoanAtBlock(P_GC_LOAN message);
  engine::Routine askAboutLoan(P_GC_LOAN message, uint32_t turn);
  void endLoan(int64_t playerID);
  engine::Routine offerPrisonBreak(P_GC_SELECT_PRISON_BREAK_WAY message);
  engine::Routine tellCrossBlock(P_GC_ON_CROSS_BLOCK message);
  void offerOverLimitBetting(const P_GC_OVER_LIMIT_BETTING& message);
  engine::Routine endOverLimitBetting(P_GC_OVER_LIMIT_BETTING_RESULT message);
  engine::Routine offerBlock(P_GC_SELECT_BLOCK message);
  engine::Routine offerBlockAtTurnStart(P_GC_SELECT_BLOCK_WHEN_START_TURN message);
  void offerRegion(const P_GC_SELECT_REGION& message);

  bool isTooLate(uint32_t turn) const;  // the server has gone on since that turn
  // A bubble over the piece, until the offer is answered.
  void say(int64_t playerID, std::string_view alert) const;
  void fallSilent(int64_t playerID, std::string_view alert) const;

  engine::Ref<const ingame_main> main_;
  uint32_t turns_ = 0;                       // given so far
  std::map<int64_t, Payment> lastPayments_;  // by player; nothing once something has come in
};
