// Money in a match: tolls, taxes, bets, take-overs, loans, bankruptcy.
#pragma once

#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

// Moves money matters between client and match: the client answers offers of buyouts, bets and
// loans, and the match reports payments, taxes, rewards and bankruptcy. Amounts of money are
// int64_t, while indexes, causes and counts are int32_t. Several messages carry balances from
// before a payment beside the amount, and none works out a new balance itself. As plain data
// structs they check nothing, so the ids, flags and amounts must be right before fields() shows
// them to a visitor.
struct P_CG_BUYOUT : net::Request<Packet_CG::CG_BUYOUT> {
  // The request can carry a refusal as well as a wish to buy. It starts false, so one left
  // unfilled declines.
  bool _needBuyout = false;
  int32_t _blockID = 0;
  void fields(auto&& f) { FIELDS(_needBuyout, _blockID); }
};

struct P_CG_BETTING : net::Request<Packet_CG::CG_BETTING> {
  int32_t _bettingType = 0;
  int32_t _blockID = 0;
  int32_t _cook_id = 0;
  void fields(auto&& f) { FIELDS(_bettingType, _blockID, _cook_id); }
};

struct P_CG_LOAN : net::Request<Packet_CG::CG_LOAN> {
  // Starts false, so a request that nobody filled in does not take the loan.
  bool _useLoan = false;
  int32_t _subCharEquipIndex = 0;
  void fields(auto&& f) { FIELDS(_useLoan, _subCharEquipIndex); }
};

struct P_CG_OVER_LIMIT_BETTING : net::Request<Packet_CG::CG_OVER_LIMIT_BETTING> {
  int32_t selecedtIndex = 0;
  void fields(auto&& f) { FIELDS(selecedtIndex); }
};

struct P_GC_REFRESH_MULTIPLE_VALUE : net::MatchMessage<Packet_GC::GC_REFRESH_MULTIPLE_VALUE> {
  int32_t blockID = 0;
  void fields(auto&& f) { FIELDS(blockID); }
};

struct P_GC_CHANGE_RECENTLY_LOSE_MONEY : net::MatchMessage<Packet_GC::GC_CHANGE_RECENTLY_LOSE_MONEY> {
  int64_t loseMoney = 0;
  void fields(auto&& f) { FIELDS(loseMoney); }
};

// Has no members of its own; the choice and its outcome are in P_CG_OVER_LIMIT_BETTING and
// P_GC_OVER_LIMIT_BETTING_RESULT.
struct P_GC_OVER_LIMIT_BETTING : net::MatchMessage<Packet_GC::GC_OVER_LIMIT_BETTING> {};

struct P_GC_OVER_LIMIT_BETTING_RESULT : net::MatchMessage<Packet_GC::GC_OVER_LIMIT_BETTING_RESULT> {
  int64_t loanPlayerId = 0;
  int32_t selectedIndex = 0;
  int32_t breakthroughRatio = 0;
  void fields(auto&& f) { FIELDS(loanPlayerId, selectedIndex, breakthroughRatio); }
};

struct P_GC_UPDATE_BLOCK_BASE_TOLL_ADDITIONAL
    : net::MatchMessage<Packet_GC::GC_UPDATE_BLOCK_BASE_TOLL_ADDITIONAL> {
  int32_t targetBlockId = 0;
  double additionalValue = 0;
  void fields(auto&& f) { FIELDS(targetBlockId, additionalValue); }
};

struct P_GC_MOVE_MONEY : net::MatchMessage<Packet_GC::GC_MOVE_MONEY> {
  // Static, so they take no room in a message and are not among its fields. For 500 paid by the
  // bank to player 7, fromId is -1, toId is 7 and amount is 500.
  static constexpr int64_t bank = -1, moneyBox = -2;  // in place of a player's id
  // Both ends start at -1, the value of bank, so an end nobody sets reads as the bank and not as
  // an unknown player.
  int64_t fromId = -1;
  int64_t toId = -1;
  int64_t fromBeforeMoney = 0;
  int64_t toBeforeMoney = 0;
  int64_t amount = 0;
  int32_t causeType = 0;
  int32_t causeValue = 0;
  bool fromVey = false;
  bool toVey = false;
  void fields(auto&& f) {
    FIELDS(fromId, toId, fromBeforeMoney, toBeforeMoney, amount, causeType, causeValue, fromVey, toVey);
  }
};

struct P_GC_MOVE_MONEY_SIMULTANEOUSLY : net::MatchMessage<Packet_GC::GC_MOVE_MONEY_SIMULTANEOUSLY> {
  // Three transfers at most, with payer, receiver and amount in three arrays of equal length.
  // Unused slots hold 0, which is neither bank nor moneyBox, and unlike P_GC_MOVE_MONEY no earlier
  // balances are sent.
  std::array<int64_t, 3> fromIdList{};
  std::array<int64_t, 3> toIdList{};
  std::array<int64_t, 3> amountList{};
  int32_t causeType = 0;
  void fields(auto&& f) { FIELDS(fromIdList, toIdList, amountList, causeType); }
};

struct P_GC_PAY_TOLL : net::MatchMessage<Packet_GC::GC_PAY_TOLL> {
  // Only the receiver is named among these members; there is no fromId beside fromBeforeMoney.
  int64_t toId = -1;
  int64_t fromBeforeMoney = 0;
  int64_t toBeforeMoney = 0;
  int64_t amount = 0;
  // A double here, while the discountValue of P_GC_PAY_TAX is an int32_t, so code shared by the
  // two would lose fractions if it used the integer type.
  double discountValue = 0;
  int32_t causeType = -1;
  void fields(auto&& f) { FIELDS(toId, fromBeforeMoney, toBeforeMoney, amount, discountValue, causeType); }
};

struct P_GC_LOTTO : net::MatchMessage<Packet_GC::GC_LOTTO> {
  int64_t toBeforeMoney = 0;
  int64_t lottoMoney = 0;
  void fields(auto&& f) { FIELDS(toBeforeMoney, lottoMoney); }
};

struct P_GC_CHANGE_BUYOUT_COUNT : net::MatchMessage<Packet_GC::GC_CHANGE_BUYOUT_COUNT> {
  int32_t buyoutCount = 0;
  int32_t causeType = 0;
  void fields(auto&& f) { FIELDS(buyoutCount, causeType); }
};

struct P_GC_PAY_TAX : net::MatchMessage<Packet_GC::GC_PAY_TAX> {
  int64_t fromBeforeMoney = 0;
  int64_t baseTax = 0;
  int32_t buildingCount = 0;
  int32_t discountValue = 0;
  // Both the original and the current amount are sent beside the base tax, building count and
  // discount, so a receiver need not repeat the calculation, and a sender has to keep them
  // consistent.
  int64_t originalAmount = 0;
  int64_t curAmount = 0;
  int32_t causeType = 0;
  void fields(auto&& f) {
    FIELDS(fromBeforeMoney, baseTax, buildingCount, discountValue, originalAmount, curAmount, causeType);
  }
};

struct P_GC_PAY_PRISON_BREAK_CHARGE : net::MatchMessage<Packet_GC::GC_PAY_PRISON_BREAK_CHARGE> {
  int64_t fromBeforeMoney = 0;
  int64_t charge = 0;
  void fields(auto&& f) { FIELDS(fromBeforeMoney, charge); }
};

struct P_GC_GET_REWARD : net::MatchMessage<Packet_GC::GC_GET_REWARD> {
  int64_t toBeforeMoney = 0;
  int64_t amount = 0;
  int32_t causeType = 0;
  void fields(auto&& f) { FIELDS(toBeforeMoney, amount, causeType); }
};

struct P_GC_BANKRUPT : net::MatchMessage<Packet_GC::GC_BANKRUPT> {
  int32_t exp = 0;
  int32_t gamblerExp = 0;
  int64_t ladderpoint = 0;
  int32_t causeType = 0;
  int32_t causeID = 0;
  void fields(auto&& f) { FIELDS(exp, gamblerExp, ladderpoint, causeType, causeID); }
};

struct P_GC_BUYOUT : net::MatchMessage<Packet_GC::GC_BUYOUT> {
  int32_t blockId = 0;
  void fields(auto&& f) { FIELDS(blockId); }
};

struct P_GC_USE_BUYOUT : net::MatchMessage<Packet_GC::GC_USE_BUYOUT> {};

struct P_GC_BETTING : net::MatchMessage<Packet_GC::GC_BETTING> {
  // Starts false while the other members start at 0, so test this flag and not blockId to learn
  // whether betting is enabled.
  bool enable = false;
  int32_t blockId = 0;
  int32_t cookId = 0;
  int32_t stackCount = 0;
  std::array<int32_t, 2> sweetCount{};
  std::array<int32_t, 2> schoolCount{};
  void fields(auto&& f) { FIELDS(enable, blockId, cookId, stackCount, sweetCount, schoolCount); }
};

struct P_GC_LOAN : net::MatchMessage<Packet_GC::GC_LOAN> {
  int64_t amount = 0;
  // Starts at -1, unlike the causeValue of P_GC_MOVE_MONEY, which starts at 0.
  int32_t causeValue = -1;
  bool isTeamChangeGame = false;
  void fields(auto&& f) { FIELDS(amount, causeValue, isTeamChangeGame); }
};

struct P_GC_LOAN_RESULT : net::MatchMessage<Packet_GC::GC_LOAN_RESULT> {
  int64_t amount = 0;
  void fields(auto&& f) { FIELDS(amount); }
};
