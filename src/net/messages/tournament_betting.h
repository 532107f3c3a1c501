// Bets on tournaments.
#pragma once

#include "data/records/tournament_records.h"
#include "data/records/user_account.h"
#include "data/records/user_items.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

// Carries three separate kinds of bets, on a round, on the winner and on win or lose, each with
// its own packet ids and its own record of the user's bets. For each kind there is a question for
// the present state, a charge, a bet and a message with the reward. The answers to a charge, a bet
// and a reward all bring the user's betting record along, so the receiver can replace what it
// holds. The three families look alike but their types are not interchangeable.
struct P_CG_TOURNAMENT_ROUND_BETTING_INFO : net::Question<Packet_CG::CG_TOURNAMENT_ROUND_BETTING_INFO> {};

struct P_CG_TOURNAMENT_WINNER_BETTING_INFO : net::Question<Packet_CG::CG_TOURNAMENT_WINNER_BETTING_INFO> {};

struct P_CG_TOURNAMENT_WINLOSE_BETTING_INFO : net::Question<Packet_CG::CG_TOURNAMENT_WINLOSE_BETTING_INFO> {};

// The three charges have the same body, so only the packet id tells which kind of bet is charged.
struct P_CG_TOURNAMENT_ROUND_BETTING_CHARGE : net::Request<Packet_CG::CG_TOURNAMENT_ROUND_BETTING_CHARGE> {
  int64_t value = 0;
  void fields(auto&& f) { FIELDS(value); }
};

struct P_CG_TOURNAMENT_WINNER_BETTING_CHARGE : net::Request<Packet_CG::CG_TOURNAMENT_WINNER_BETTING_CHARGE> {
  int64_t value = 0;
  void fields(auto&& f) { FIELDS(value); }
};

struct P_CG_TOURNAMENT_WINLOSE_BETTING_CHARGE
    : net::Request<Packet_CG::CG_TOURNAMENT_WINLOSE_BETTING_CHARGE> {
  int64_t value = 0;
  void fields(auto&& f) { FIELDS(value); }
};

// This bet and the other two share one layout, slot before value. The slot is an int32_t and the
// value an int64_t, so swapped arguments would compile and could narrow the amount.
struct P_CG_TOURNAMENT_WINNER_BET : net::Request<Packet_CG::CG_TOURNAMENT_WINNER_BET> {
  int32_t slot = 0;
  int64_t value = 0;
  void fields(auto&& f) { FIELDS(slot, value); }
};

struct P_CG_TOURNAMENT_WINLOSE_BET : net::Request<Packet_CG::CG_TOURNAMENT_WINLOSE_BET> {
  int32_t slot = 0;
  int64_t value = 0;
  void fields(auto&& f) { FIELDS(slot, value); }
};

struct P_CG_TOURNAMENT_ROUND_BET : net::Request<Packet_CG::CG_TOURNAMENT_ROUND_BET> {
  int32_t slot = 0;
  int64_t value = 0;
  void fields(auto&& f) { FIELDS(slot, value); }
};

// Names neither slot nor amount; both come back in P_GC_TOURNAMENT_WINNER_BETTING_REWARD.
struct P_CG_TOURNAMENT_WINNER_REWARD : net::Claim<Packet_CG::CG_TOURNAMENT_WINNER_REWARD> {};

// Its outcome comes in P_GC_TOURNAMENT_ROUND_BETTING_REWARD, which has no slot.
struct P_CG_TOURNAMENT_ROUND_REWARD : net::Claim<Packet_CG::CG_TOURNAMENT_ROUND_REWARD> {};

struct P_GC_TOURNAMENT_ROUND_BETTING_INFO : net::Message<Packet_GC::GC_TOURNAMENT_ROUND_BETTING_INFO> {
  TOURNAMENT_BETTING_CONFIG config;
  std::array<TOURNAMENT_BETTING_ROUND_PLAYER_INFO, 2> playerInfo;
  TOURNAMENT_ROUND_BETTING_USER_INFO userInfo;
  int32_t group = 0;
  // As long as playerInfo. The braces start both amounts at 0, which plain integers in an array
  // would not do by themselves. The other two info messages have neither these amounts nor a
  // group.
  std::array<int64_t, 2> betValues{};
  void fields(auto&& f) { FIELDS(config, playerInfo, userInfo, group, betValues); }
};

struct P_GC_TOURNAMENT_WINNER_BETTING_INFO : net::Message<Packet_GC::GC_TOURNAMENT_WINNER_BETTING_INFO> {
  TOURNAMENT_BETTING_CONFIG config;
  // Sixteen places here against two in the round and win or lose messages, so shared code should
  // ask the array for its size.
  std::array<TOURNAMENT_BETTING_WINNER_PLAYER_INFO, 16> playerInfo;
  TOURNAMENT_WINNER_BETTING_USER_INFO userInfo;
  void fields(auto&& f) { FIELDS(config, playerInfo, userInfo); }
};

struct P_GC_TOURNAMENT_WINLOSE_BETTING_INFO : net::Message<Packet_GC::GC_TOURNAMENT_WINLOSE_BETTING_INFO> {
  TOURNAMENT_BETTING_CONFIG config;
  std::array<TOURNAMENT_BETTING_WINLOSE_PLAYER_INFO, 2> playerInfo;
  TOURNAMENT_WINLOSE_BETTING_USER_INFO userInfo;
  void fields(auto&& f) { FIELDS(config, playerInfo, userInfo); }
};

struct P_GC_TOURNAMENT_ROUND_BETTING_CHARGE : net::Message<Packet_GC::GC_TOURNAMENT_ROUND_BETTING_CHARGE> {
  TOURNAMENT_ROUND_BETTING_USER_INFO bettingUserInfo;
  WALLET_INFO userWalletInfo;
  USER_ITEM_OTHER userItemInfo;
  // A charge brings the wallet and these points along with the items, while the answer to a bet
  // has only the items.
  int64_t ladderPoint = 0;
  void fields(auto&& f) { FIELDS(bettingUserInfo, userWalletInfo, userItemInfo, ladderPoint); }
};

// Has no wallet and no ladderPoint, so a receiver cannot refresh those from it.
struct P_GC_TOURNAMENT_ROUND_BET : net::Message<Packet_GC::GC_TOURNAMENT_ROUND_BET> {
  TOURNAMENT_ROUND_BETTING_USER_INFO bettingUserInfo;
  USER_ITEM_OTHER userItemInfo;
  void fields(auto&& f) { FIELDS(bettingUserInfo, userItemInfo); }
};

struct P_GC_TOURNAMENT_ROUND_BETTING_REWARD : net::Message<Packet_GC::GC_TOURNAMENT_ROUND_BETTING_REWARD> {
  TOURNAMENT_ROUND_BETTING_USER_INFO bettingUserInfo;
  // A number here but a bool in the other two reward messages. Passing it through a bool would
  // lose its value: 2 and 1 both become true.
  int32_t resultState = 0;
  int64_t resultRate = 0;
  int32_t rewardType = 0;
  int64_t rewardValue = 0;
  void fields(auto&& f) { FIELDS(bettingUserInfo, resultState, resultRate, rewardType, rewardValue); }
};

struct P_GC_TOURNAMENT_WINNER_BETTING_CHARGE : net::Message<Packet_GC::GC_TOURNAMENT_WINNER_BETTING_CHARGE> {
  TOURNAMENT_WINNER_BETTING_USER_INFO bettingUserInfo;
  WALLET_INFO userWalletInfo;
  USER_ITEM_OTHER userItemInfo;
  int64_t ladderPoint = 0;
  void fields(auto&& f) { FIELDS(bettingUserInfo, userWalletInfo, userItemInfo, ladderPoint); }
};

struct P_GC_TOURNAMENT_WINNER_BET : net::Message<Packet_GC::GC_TOURNAMENT_WINNER_BET> {
  TOURNAMENT_WINNER_BETTING_USER_INFO bettingUserInfo;
  USER_ITEM_OTHER userItemInfo;
  void fields(auto&& f) { FIELDS(bettingUserInfo, userItemInfo); }
};

struct P_GC_TOURNAMENT_WINNER_BETTING_REWARD : net::Message<Packet_GC::GC_TOURNAMENT_WINNER_BETTING_REWARD> {
  TOURNAMENT_WINNER_BETTING_USER_INFO bettingUserInfo;
  bool resultState = false;
  int64_t resultRate = 0;
  int32_t rewardType = 0;
  // An int64_t, while the slot of a bet is an int32_t, so comparing the two is fine but copying
  // this one back narrows it.
  int64_t rewardSlot = 0;
  int64_t rewardValue = 0;
  void fields(auto&& f) {
    FIELDS(bettingUserInfo, resultState, resultRate, rewardType, rewardSlot, rewardValue);
  }
};

struct P_GC_TOURNAMENT_WINLOSE_BETTING_CHARGE
    : net::Message<Packet_GC::GC_TOURNAMENT_WINLOSE_BETTING_CHARGE> {
  TOURNAMENT_WINLOSE_BETTING_USER_INFO bettingUserInfo;
  WALLET_INFO userWalletInfo;
  USER_ITEM_OTHER userItemInfo;
  int64_t ladderPoint = 0;
  void fields(auto&& f) { FIELDS(bettingUserInfo, userWalletInfo, userItemInfo, ladderPoint); }
};

struct P_GC_TOURNAMENT_WINLOSE_BET : net::Message<Packet_GC::GC_TOURNAMENT_WINLOSE_BET> {
  TOURNAMENT_WINLOSE_BETTING_USER_INFO bettingUserInfo;
  USER_ITEM_OTHER userItemInfo;
  void fields(auto&& f) { FIELDS(bettingUserInfo, userItemInfo); }
};

struct P_GC_TOURNAMENT_WINLOSE_BETTING_REWARD
    : net::Message<Packet_GC::GC_TOURNAMENT_WINLOSE_BETTING_REWARD> {
  // A type of its own: this record cannot be filled from the one in the winner messages, although
  // the rest of the body is the same.
  TOURNAMENT_WINLOSE_BETTING_USER_INFO bettingUserInfo;
  bool resultState = false;
  int64_t resultRate = 0;
  int32_t rewardType = 0;
  int64_t rewardSlot = 0;
  int64_t rewardValue = 0;
  void fields(auto&& f) {
    FIELDS(bettingUserInfo, resultState, resultRate, rewardType, rewardSlot, rewardValue);
  }
};
