// For tests: whatever the rules know, the match has to show, and what is paid has to arrive somewhere.
#pragma once

#include "match/core/calm.h"
#include "net/messages/match_cards.h"
#include "net/messages/match_money.h"
#include "net/messages/match_turn.h"
#include "rules/board/board_rules.h"

class Audit {
 public:
  Audit(const BoardRules& rules, ingame_main& main) : rules_(rules), main_(main), brought_(owned()) {
    watching_ += main.played.listen([this](const PACKET_GAME_BASE& message) { count(message); });
    for (const auto& player : main._players)  // counts the players' bets
      watching_ += player->msgUpdateVey.listen([this](const Player&, int64_t change) { held_ -= change; });
  }

  bool isSettled() const { return isCalm(main_); }

  void compare() {
    ++comparisons;
    expect("all the money", brought_, owned() + held_);
    for (const auto& player : main_._players) {
      const USER_PLAY_INFO& told = rules_.infoOf(player->PlayerID());
      const std::string who = "player " + std::to_string(player->PlayerID());
      expect(who + "'s money", told._playMoney, player->PlayMoney);
      expect(who + "'s Vey", told._veyMoney, player->VeyMoney);
      expect(who + "'s block", told._currentBlockId, player->CurrentBlockId());
      expect(who + "'s take-overs", told._buyoutCount, player->GetBuyoutCount());
      expect(who + "'s cards", told._skillCount, player->SkillCount());
      expect(who + "'s loans", told._loanCount, player->PlayInfo()._loanCount);
      expect(who + "'s turns in prison", told._prisonRemainedCount, player->PrisonRemainedCount());
      expect(who + "'s bankruptcy", told._isBankrup, player->Bankruptcy);
    }
    for (const Block& block : rules_.Board()) {
      const BoardBlock& shown = main_.ExpectBlock(block.GetId());
      const std::string which = "block " + std::to_string(block.GetId());
      expect(which + "'s owner", block.GetOwner(), shown.Owner());
      expect(which + "'s grade", std::max(block.GetGrade(), 0),
             shown.IsGhost ? 0 : shown.Grade());  // a ghost is only seen
      expect(which + "'s ghost", block.GhostGrade(), shown.IsGhost ? shown.Grade() : 0);
      if (shown.Grade() > 0)
        expect(which + "'s toll", rules_.tollOf(block), main_.GetBlockCurrentToll(&shown));
    }
  }

  int32_t turnsEnded = 0, comparisons = 0, cardsUsed = 0;
  std::string mistake;  // the first

 private:
  int64_t owned() const {
    int64_t sum = 0;
    for (const auto& player : main_._players) sum += player->PlayMoney + player->VeyMoney;
    return sum;
  }
  void count(const PACKET_GAME_BASE& message) {
    if (message.type == P_GC_TURN_END::ID) ++turnsEnded;
    if (message.type == P_GC_PAY_TAX::ID) held_ += message.as<P_GC_PAY_TAX>().curAmount;
    if (message.type == P_GC_PAY_PRISON_BREAK_CHARGE::ID)
      held_ += message.as<P_GC_PAY_PRISON_BREAK_CHARGE>().charge;
    if (message.type == P_GC_MOVE_MONEY::ID) {  // also to the money box, or from the bank
      const auto& move = message.as<P_GC_MOVE_MONEY>();
      if (!main_.GetPlayer(move.toId)) held_ += move.amount;
      if (!main_.GetPlayer(move.fromId)) held_ -= move.amount;
    }
    if (message.type == P_GC_USE_SKILLCARD::ID) {
      const auto& use = message.as<P_GC_USE_SKILLCARD>();
      if (use.result == 0) ++cardsUsed;
      // A card that was aimed where it changes nothing may be refused.
      if (use.targetBlockID == -1 && use.targetPlayerID == -1) expect("a card's result", use.result, 0);
    }
    if (message.type == P_GC_GET_REWARD::ID) held_ -= message.as<P_GC_GET_REWARD>().amount;
    if (message.type == P_GC_LOTTO::ID) held_ -= message.as<P_GC_LOTTO>().lottoMoney;
  }
  void expect(const std::string& what, int64_t server, int64_t client) {
    if (server == client || !mistake.empty()) return;
    mistake = "After turn " + std::to_string(turnsEnded) + ' ' + what + " is " + std::to_string(server) +
              " for the server and " + std::to_string(client) + " for the client";
  }

  const BoardRules& rules_;
  ingame_main& main_;
  int64_t brought_, held_ = 0;  // what the players own together at first; what no player holds at present
  engine::Subscriptions watching_;
};
