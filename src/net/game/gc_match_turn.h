// What the game server says during a match: turns, dice, movement, blocks, money and skill cards.
#pragma once

#include "data/records/match_player.h"
#include "net/game/packet_base.h"

// Defines the messages by which the game server reports match events, one plain data struct per
// event and no game logic. Each struct extends PACKET_GAME_BASE; where it adds members, its fields
// method shows a visitor the base members first and then its own in declaration order. The visitor
// decides what happens to each member, so one list can serve both reading and writing, and the
// order of that list is part of the message format. Because fields is a template it cannot be
// virtual: the caller must hold the concrete type, since through a base reference only the base
// members are visited.
struct P_GC_APPLY_START_ITEM : PACKET_GAME_BASE {
  static constexpr int ID = 20524;
  // A 4 by 4 table held as an array of rows, zeroed by the braces. Elements lie row by row, so
  // startItemValue[2][1] is at flat position 2 * 4 + 1 = 9 of the 16.
  std::array<std::array<int32_t, 4>, 4> startItemValue{};
  std::array<int32_t, 2> todayEffectCity{};
  void fields(auto&& f) {
    // The base goes first because both ends have to agree on the member order. The qualified name
    // is required: a bare fields(f) would find this same method and recurse without end. f is
    // passed on as an lvalue, so a single visitor object, with any position it keeps, runs through
    // base and derived members alike.
    PACKET_GAME_BASE::fields(f);
    FIELDS(startItemValue, todayEffectCity);
  }
};

struct P_GC_GIVE_TURN : PACKET_GAME_BASE {
  static constexpr int ID = 20525;
  int64_t toId = -1;
  int32_t remainedCycle = 0;
  int32_t curMiniBattleMultiplyValue = 0;
  int32_t diceNum = 0;
  int32_t diceId = 0;
  // This and the next member are int32_t starting at -1 rather than bool, so a value nobody set
  // stays distinct from both 0 and 1.
  int32_t enableSecondDice = -1;
  int32_t activeMicroDiceCtrl = -1;
  bool skipInTurnAni = false;
  bool isFairyTurn = false;
  // All four 2s must be written out: {2} would set the first element and zero the other three. If
  // the array grows, the list has to grow with it, or the new element starts at 0.
  std::array<int32_t, 4> isEnableClockWork{2, 2, 2, 2};
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(toId, remainedCycle, curMiniBattleMultiplyValue, diceNum, diceId, enableSecondDice,
           activeMicroDiceCtrl, skipInTurnAni, isFairyTurn, isEnableClockWork);
  }
};

struct P_GC_PAUSE_TURN : PACKET_GAME_BASE {
  static constexpr int ID = 20526;
  bool bIs = false;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(bIs);
  }
};

struct P_GC_SKILL_STATE : PACKET_GAME_BASE {
  static constexpr int ID = 20527;
  std::array<int32_t, 4> useRestriction{};
  std::array<int32_t, 4> useRestrictionTransform{};
  std::array<int32_t, 4> useRestrictionTransformIgnoreSpecialState{};
  std::array<int32_t, 4> reinforceRestrictionTransform{};
  // Three entries, while the arrays around it have four, so one loop bound cannot serve them all;
  // index 3 is out of range here.
  std::array<int32_t, 3> useProbability{};
  std::array<int32_t, 4> useRestrictSkillCardRemainTurnByImprint{};
  // A single value beside the four-entry list that follows. It starts at -1 and the list at zeros,
  // so the two differ in what an untouched value looks like.
  int32_t useGameMapItemRestriction = -1;
  std::array<int32_t, 4> useGameMapItemRestrictionList{};
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(useRestriction, useRestrictionTransform, useRestrictionTransformIgnoreSpecialState,
           reinforceRestrictionTransform, useProbability, useRestrictSkillCardRemainTurnByImprint,
           useGameMapItemRestriction, useGameMapItemRestrictionList);
  }
};

struct P_GC_THROW_DICE : PACKET_GAME_BASE {
  static constexpr int ID = 20528;
  // All three dice are visited whatever the throw used, so a die the sender leaves alone still
  // travels, as 0. No total is carried; a receiver that wants one adds the dice itself.
  int32_t dice1 = 0;
  int32_t dice2 = 0;
  int32_t dice3 = 0;
  int32_t jump = 0;
  int32_t curDiceCtrlValue = 0;
  int32_t diceCtrlAbilityValue = 0;
  int32_t throwDiceId = 0;
  bool successControl = false;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(dice1, dice2, dice3, jump, curDiceCtrlValue, diceCtrlAbilityValue, throwDiceId, successControl);
  }
};

// Has the same members as P_GC_MOVE_BACKWARD, and none of them names the direction: it lies in the
// packet type alone, ID 20529 against 20530. A handler shared by the two has to be told which one
// it was given.
struct P_GC_MOVE_FORWARD : PACKET_GAME_BASE {
  static constexpr int ID = 20529;
  int32_t fakeStep = 0;
  int32_t step = 0;
  int32_t causeType = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(fakeStep, step, causeType);
  }
};

struct P_GC_MOVE_BACKWARD : PACKET_GAME_BASE {
  static constexpr int ID = 20530;
  int32_t fakeStep = 0;
  int32_t step = 0;
  int32_t causeType = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(fakeStep, step, causeType);
  }
};

// Names the destination block instead of a step count, so the receiver need not work out the
// target from the current position as it must for the two step packets.
struct P_GC_MOVE_TO_BLOCK : PACKET_GAME_BASE {
  static constexpr int ID = 20531;
  int32_t blockID = 0;
  int32_t causeType = 0;
  bool useTransform = false;
  // An int64_t after a lone bool usually leaves padding bytes in the struct. The visitor is handed
  // named members and never sees that padding, so copying the raw struct would not give the same
  // layout as visiting 4 + 4 + 1 + 8 = 17 bytes of values.
  int64_t causePlayerId = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(blockID, causeType, useTransform, causePlayerId);
  }
};

// Lists no owner, unlike P_GC_CHANGE_BLOCK_OWNER, so of the data in this packet only the base
// members could tell who got the block.
struct P_GC_GET_BLOCK : PACKET_GAME_BASE {
  static constexpr int ID = 20532;
  int32_t blockID = -1;
  int32_t grade = -1;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(blockID, grade);
  }
};

struct P_GC_CHANGE_BLOCK_OWNER : PACKET_GAME_BASE {
  static constexpr int ID = 20533;
  // Player ids are int64_t throughout these packets while block ids are int32_t; storing a player
  // id in an int32_t on the way would cut off its upper half.
  int64_t newOwnerID = -1;
  int32_t blockID = -1;
  int32_t grade = -1;
  int32_t causeType = 0;
  bool useTransform = false;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(newOwnerID, blockID, grade, causeType, useTransform);
  }
};

struct P_GC_CHANGE_BLOCK_GRADE : PACKET_GAME_BASE {
  static constexpr int ID = 20534;
  int32_t blockID = -1;
  int32_t grade = -1;
  // Starts at -1, whereas causeType in P_GC_CHANGE_BLOCK_OWNER starts at 0, so a test for an unset
  // cause has to know which packet it is looking at.
  int32_t causeType = -1;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(blockID, grade, causeType);
  }
};

struct P_GC_MOVE_MONEY : PACKET_GAME_BASE {
  static constexpr int ID = 20535;
  int64_t fromId = -1;
  int64_t toId = -1;
  // Both balances are from before the transfer, and no resulting balance is carried. With
  // toBeforeMoney 1000 and amount 300, a receiver that wants the new figure adds them itself and
  // gets 1300.
  int64_t fromBeforeMoney = 0;
  int64_t toBeforeMoney = 0;
  int64_t amount = 0;
  int32_t causeType = 0;
  int32_t causeValue = 0;
  bool fromVey = false;
  bool toVey = false;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(fromId, toId, fromBeforeMoney, toBeforeMoney, amount, causeType, causeValue, fromVey, toVey);
  }
};

struct P_GC_MOVE_MONEY_SIMULTANEOUSLY : PACKET_GAME_BASE {
  static constexpr int ID = 20536;
  // The three arrays are parallel: fromIdList[1], toIdList[1] and amountList[1] belong to one
  // transfer, so they must be filled and reordered together. All three slots are visited each
  // time, and unused ones travel as zeros. Ids start at 0 here, not at -1 as in P_GC_MOVE_MONEY.
  std::array<int64_t, 3> fromIdList{};
  std::array<int64_t, 3> toIdList{};
  std::array<int64_t, 3> amountList{};
  int32_t causeType = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(fromIdList, toIdList, amountList, causeType);
  }
};

struct P_GC_PAY_TOLL : PACKET_GAME_BASE {
  static constexpr int ID = 20537;
  // The receiver's id is listed but not the payer's, although the payer's earlier balance follows;
  // P_GC_MOVE_MONEY, by contrast, lists both ids.
  int64_t toId = -1;
  int64_t fromBeforeMoney = 0;
  int64_t toBeforeMoney = 0;
  int64_t amount = 0;
  // A double, while discountValue in P_GC_PAY_TAX and P_GC_SELECT_PRISON_BREAK_WAY is an int32_t.
  // Converting a value such as 0.5 to that type would give 0.
  double discountValue = 0;
  int32_t causeType = -1;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(toId, fromBeforeMoney, toBeforeMoney, amount, discountValue, causeType);
  }
};

struct P_GC_TAKE_SKILLCARD : PACKET_GAME_BASE {
  static constexpr int ID = 20538;
  int32_t skillID = -1;
  int32_t enchatAbilityID = -1;
  bool useSkillWhenDraw = false;
  bool isInfinitySkill = false;
  bool isByTranscendAbility = false;
  bool isRedraw = false;
  bool isSelected = false;
  int32_t reinforceLevel = 1;
  int32_t reinforceTransform = 1;
  // An int32_t starting at 1, whereas the member of the same name in P_GC_MOVE_TO_BLOCK and
  // P_GC_CHANGE_BLOCK_OWNER is a bool starting at false, so the two cannot be handled alike.
  int32_t useTransform = 1;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(skillID, enchatAbilityID, useSkillWhenDraw, isInfinitySkill, isByTranscendAbility, isRedraw,
           isSelected, reinforceLevel, reinforceTransform, useTransform);
  }
};

struct P_GC_RETURN_SKILLCARD : PACKET_GAME_BASE {
  // IDs do not follow declaration order here: this one is 20540 and P_GC_REMOVE_SKILLCARD,
  // declared next, is 20539. Numbering the structs by their position would swap the two messages.
  static constexpr int ID = 20540;
  // Carries up to three indices where P_GC_REMOVE_SKILLCARD carries one. Each slot starts at -1,
  // since 0 can be a real index and could not mark a slot as unused.
  std::array<int32_t, 3> skillIdx{-1, -1, -1};
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(skillIdx);
  }
};

struct P_GC_REMOVE_SKILLCARD : PACKET_GAME_BASE {
  static constexpr int ID = 20539;
  int32_t skillIdx = -1;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(skillIdx);
  }
};

struct P_GC_SELECT_SKILLCARD_LIST : PACKET_GAME_BASE {
  // Lies well outside the run of IDs around it, so a range check from 20524 to 20578 would miss
  // this packet.
  static constexpr int ID = 20681;
  // Slot i of the five arrays describes one card, with the same starting values as the matching
  // members of P_GC_TAKE_SKILLCARD. The repeated -1 and 1 are needed, because a shorter list would
  // leave the remaining slots at 0.
  std::array<int32_t, 3> skillID{-1, -1, -1};
  std::array<int32_t, 3> enchantAbilityID{-1, -1, -1};
  std::array<int32_t, 3> reinforceLevel{1, 1, 1};
  std::array<int32_t, 3> reinforceTransform{1, 1, 1};
  std::array<int32_t, 3> useTransform{1, 1, 1};
  int32_t causeType = -1;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(skillID, enchantAbilityID, reinforceLevel, reinforceTransform, useTransform, causeType);
  }
};

struct P_GC_USE_SKILLCARD : PACKET_GAME_BASE {
  static constexpr int ID = 20541;
  // The wrapper struct scopes the enumerators, as in Result::RC_AVOID, while the plain enum inside
  // still converts to int32_t without a cast. Going back from the stored number to Result::Type
  // needs a static_cast.
  struct Result {
    enum Type : int32_t { RC_SUCCESS = 0, RC_AVOID = 1, RC_ERROR = 2 };
  };
  // The starting value 0 is RC_SUCCESS, so a packet left untouched reports success; avoidance and
  // error have to be written explicitly.
  int32_t result = 0;  // a Result
  int32_t skillIndex = 0;
  int32_t skillId = -1;
  // Starts at 0, while the comparable members of P_GC_TAKE_SKILLCARD and
  // P_GC_SELECT_SKILLCARD_LIST start at -1. Checking for -1 alone would not catch an untouched
  // value here.
  int32_t enchantAbilityId = 0;
  int64_t targetPlayerID = -1;
  int32_t targetBlockID = 0;
  bool isCharSkill = false;
  // Not a bool despite its name: the starting -1 counts as true in a plain condition, so compare
  // against an explicit value instead.
  int32_t isActiveInfinityState = -1;
  int32_t imprintId = 0;
  int32_t imprintLevel = 0;
  bool isUseTransform = false;
  int32_t startTurnEnhance = -1;
  bool isSupportSkill = false;
  int32_t currentTurnEnhance = -1;
  int32_t currentReinforceLevel = 1;
  int32_t useTransform = 1;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(result, skillIndex, skillId, enchantAbilityId, targetPlayerID, targetBlockID, isCharSkill,
           isActiveInfinityState, imprintId, imprintLevel, isUseTransform, startTurnEnhance, isSupportSkill,
           currentTurnEnhance, currentReinforceLevel, useTransform);
  }
};

struct P_GC_LOTTO : PACKET_GAME_BASE {
  static constexpr int ID = 20542;
  int64_t toBeforeMoney = 0;
  int64_t lottoMoney = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(toBeforeMoney, lottoMoney);
  }
};

struct P_GC_CHANGE_BUYOUT_COUNT : PACKET_GAME_BASE {
  static constexpr int ID = 20543;
  int32_t buyoutCount = 0;
  int32_t causeType = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(buyoutCount, causeType);
  }
};

struct P_GC_PASS_START : PACKET_GAME_BASE {
  static constexpr int ID = 20544;
  int32_t blockId = -1;
  // Starts at 1 rather than 0, so a sender that means no increase has to store 0 itself.
  int32_t increaseGrade = 1;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(blockId, increaseGrade);
  }
};

struct P_GC_ON_PRISON : PACKET_GAME_BASE {
  static constexpr int ID = 20545;
  int32_t blockId = -1;
  int32_t remainedCount = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(blockId, remainedCount);
  }
};

struct P_GC_SELECT_PRISON_BREAK_WAY : PACKET_GAME_BASE {
  static constexpr int ID = 20546;
  int64_t breakCharge = 0;
  int32_t discountValue = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(breakCharge, discountValue);
  }
};

struct P_GC_ON_CROSS_BLOCK : PACKET_GAME_BASE {
  static constexpr int ID = 20551;
  int32_t blockType = 0;
  bool enable = false;
  int64_t value = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(blockType, enable, value);
  }
};

struct P_GC_ON_MINI_BATTLE : PACKET_GAME_BASE {
  static constexpr int ID = 20547;
  int32_t curMiniBattleMultiplyValue = 0;
  int32_t curMiniBattlePlayerCount = 0;
  int64_t curMiniBattleSuccessReward = 0;
  int64_t curMiniBattleFailReward = 0;
  // The multiplier travels as a current value and again as a dice and a skill figure. Nothing here
  // combines them, so keeping the three consistent is up to the sender.
  int32_t multiplyValueByDice = 0;
  int32_t multiplyValueBySKill = 0;
  int64_t targetMiniBattlePlayer = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(curMiniBattleMultiplyValue, curMiniBattlePlayerCount, curMiniBattleSuccessReward,
           curMiniBattleFailReward, multiplyValueByDice, multiplyValueBySKill, targetMiniBattlePlayer);
  }
};

struct P_GC_MINI_BATTLE_SELECT : PACKET_GAME_BASE {
  static constexpr int ID = 20548;
  int32_t select = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(select);
  }
};

struct P_GC_MINI_BATTLE_RESULT : PACKET_GAME_BASE {
  static constexpr int ID = 20549;
  // Has no initializer of its own, so what the elements start with rests on the record type. All
  // four are visited even if fewer players took part, and the visitor must accept this record type
  // as well as plain numbers.
  std::array<MINI_BATTLE_RESULT_PLAYER_INFO, 4> resultList;
  int32_t selectResult = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(resultList, selectResult);
  }
};

struct P_GC_ON_GOLD_COW : PACKET_GAME_BASE {
  static constexpr int ID = 20550;
  int32_t goldCowStep = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(goldCowStep);
  }
};

struct P_GC_SKILL_ENCHANT_BLOCK : PACKET_GAME_BASE {
  int32_t blockID = 0;
  int32_t multipleValue = 0;
  int32_t limitCycle = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(blockID, multipleValue, limitCycle);
  }
};

struct P_GC_PAY_TAX : PACKET_GAME_BASE {
  static constexpr int ID = 20552;
  int64_t fromBeforeMoney = 0;
  int64_t baseTax = 0;
  int32_t buildingCount = 0;
  int32_t discountValue = 0;
  // Both amounts are sent and neither is computed here, so whoever fills the packet must keep them
  // in step with baseTax, buildingCount and discountValue.
  int64_t originalAmount = 0;
  int64_t curAmount = 0;
  int32_t causeType = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(fromBeforeMoney, baseTax, buildingCount, discountValue, originalAmount, curAmount, causeType);
  }
};

struct P_GC_PAY_PRISON_BREAK_CHARGE : PACKET_GAME_BASE {
  static constexpr int ID = 20553;
  int64_t fromBeforeMoney = 0;
  int64_t charge = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(fromBeforeMoney, charge);
  }
};

struct P_GC_GET_REWARD : PACKET_GAME_BASE {
  static constexpr int ID = 20554;
  int64_t toBeforeMoney = 0;
  int64_t amount = 0;
  int32_t causeType = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(toBeforeMoney, amount, causeType);
  }
};

struct P_GC_BANKRUPT : PACKET_GAME_BASE {
  static constexpr int ID = 20555;
  int32_t exp = 0;
  int32_t gamblerExp = 0;
  int64_t ladderpoint = 0;
  int32_t causeType = 0;
  int32_t causeID = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(exp, gamblerExp, ladderpoint, causeType, causeID);
  }
};

struct P_GC_BUYOUT : PACKET_GAME_BASE {
  static constexpr int ID = 20556;
  int32_t blockId = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(blockId);
  }
};

// Adds no members, so its arrival is the whole message. A call to fields finds the inherited
// method and visits the base members alone.
struct P_GC_USE_BUYOUT : PACKET_GAME_BASE {
  static constexpr int ID = 20557;
};

struct P_GC_BETTING : PACKET_GAME_BASE {
  static constexpr int ID = 20558;
  bool enable = false;
  int32_t blockId = 0;
  int32_t cookId = 0;
  int32_t stackCount = 0;
  std::array<int32_t, 2> sweetCount{};
  std::array<int32_t, 2> schoolCount{};
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(enable, blockId, cookId, stackCount, sweetCount, schoolCount);
  }
};

struct P_GC_LOAN : PACKET_GAME_BASE {
  static constexpr int ID = 20559;
  int64_t amount = 0;
  int32_t causeValue = -1;
  bool isTeamChangeGame = false;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(amount, causeValue, isTeamChangeGame);
  }
};

struct P_GC_LOAN_RESULT : PACKET_GAME_BASE {
  static constexpr int ID = 20560;
  int64_t amount = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(amount);
  }
};

// The first six members match those of P_GC_MODIFY_BUFF_FROM_BLOCK, but then the lists part:
// causeType is ninth here and seventh there. One reading routine therefore cannot serve both
// packets.
struct P_GC_ADD_BUFF_TO_BLOCK : PACKET_GAME_BASE {
  static constexpr int ID = 20566;
  int32_t blockID = 0;
  int32_t buffType = 0;
  double buffValue = 0;
  int64_t triggerPlayerID = 0;
  int32_t turnCount = 0;
  // Sent beside turnCount, not in place of it, so a receiver gets both values and has to look at
  // this flag before relying on the count.
  bool isImmortal = false;
  double additionalData = 0;
  int64_t targetPlayerID = 0;
  int32_t causeType = 0;
  int32_t causeID = 0;
  int32_t activeCount = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(blockID, buffType, buffValue, triggerPlayerID, turnCount, isImmortal, additionalData,
           targetPlayerID, causeType, causeID, activeCount);
  }
};

struct P_GC_MODIFY_BUFF_FROM_BLOCK : PACKET_GAME_BASE {
  static constexpr int ID = 20567;
  int32_t blockID = 0;
  int32_t buffType = 0;
  double buffValue = 0;
  int64_t triggerPlayerID = 0;
  int32_t turnCount = 0;
  bool isImmortal = false;
  int32_t causeType = 0;
  double additional = 0;
  double additional2 = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(blockID, buffType, buffValue, triggerPlayerID, turnCount, isImmortal, causeType, additional,
           additional2);
  }
};

struct P_GC_REMOVE_BUFF_FROM_BLOCK : PACKET_GAME_BASE {
  static constexpr int ID = 20568;
  int32_t blockID = 0;
  int32_t buffType = 0;
  int32_t refreshMultipleValue = 0;
  int32_t targetBlock = 0;
  int32_t causeType = 0;
  int32_t causeId = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(blockID, buffType, refreshMultipleValue, targetBlock, causeType, causeId);
  }
};

struct P_GC_ADD_BUFF_TO_CHAR : PACKET_GAME_BASE {
  static constexpr int ID = 20569;
  int64_t targetPlayerID = 0;
  int32_t buffType = 0;
  double buffValue = 0;
  int64_t triggerPlayerID = 0;
  int32_t turnCount = 0;
  int32_t causeType = 0;
  int32_t causeId = 0;
  double additionalData = 0;
  double additionalData2 = 0;
  // Starts at 0 here and in P_GC_REMOVE_BUFF_FROM_CHAR but at -1 in P_GC_GIVE_TURN, so an
  // untouched value cannot be told from a deliberate 0.
  int32_t enableSecondDice = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(targetPlayerID, buffType, buffValue, triggerPlayerID, turnCount, causeType, causeId,
           additionalData, additionalData2, enableSecondDice);
  }
};

struct P_GC_REMOVE_BUFF_FROM_CHAR : PACKET_GAME_BASE {
  static constexpr int ID = 20570;
  int64_t targetPlayerID = 0;
  int32_t buffType = 0;
  // P_GC_ADD_BUFF_TO_CHAR lists no slot number among its own members, so a receiver cannot simply
  // match this value against one saved from that packet.
  int32_t buffSlotNum = 0;
  int32_t enableSecondDice = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(targetPlayerID, buffType, buffSlotNum, enableSecondDice);
  }
};

struct P_GC_ADD_ABILITY_BUFF_TO_CHAR : PACKET_GAME_BASE {
  static constexpr int ID = 20571;
  int64_t targetPlayerID = 0;
  int32_t abilityType = 0;
  int32_t abilityValue = 0;
  int32_t abilityTurnCount = 0;
  int32_t causeType = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(targetPlayerID, abilityType, abilityValue, abilityTurnCount, causeType);
  }
};

// Lists a player but no abilityType, so its own data cannot single out one of several buffs
// announced by P_GC_ADD_ABILITY_BUFF_TO_CHAR.
struct P_GC_REMOVE_ABILITY_BUFF_FROM_CHAR : PACKET_GAME_BASE {
  static constexpr int ID = 20572;
  int64_t targetPlayerID = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(targetPlayerID);
  }
};

struct P_GC_SET_MAP_ABILITY_GRADE : PACKET_GAME_BASE {
  static constexpr int ID = 20573;
  int64_t targetPlayerID = 0;
  int32_t grade = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(targetPlayerID, grade);
  }
};

struct P_GC_SHOW_POPUP : PACKET_GAME_BASE {
  static constexpr int ID = 20574;
  struct EPopup {
    // The numbers are part of the message format, so existing ones must stay and a new popup takes
    // a free value such as 16. The fixed underlying type lets Type hold any int32_t, including
    // values with no enumerator, so a switch over it needs a default branch.
    enum Type : int32_t {
      Phase = 0,
      PharaohCurse = 1,
      Map5th = 2,
      BroadWay = 3,
      MagicSchool = 4,
      PotionMap = 5,
      DiceFunk = 6,
      Masquerade = 7,
      MasqueradeRestrictive = 8,
      FairyTale = 9,
      Map8th = 10,
      GuardianYellowDragon = 11,
      GaurdianUseAbility = 12,
      Wedding = 13,
      Toy = 14,
      DrX = 15
    };
  };
  int32_t popupType = 0;  // an EPopup
  // All four arguments are visited for each popup type, so a popup that needs fewer still sends
  // the rest, as zeros unless they were set.
  int32_t arg1 = 0;
  int32_t arg2 = 0;
  int32_t arg3 = 0;
  int32_t arg4 = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(popupType, arg1, arg2, arg3, arg4);
  }
};

struct P_GC_MOON_INFO : PACKET_GAME_BASE {
  static constexpr int ID = 20575;
  int32_t remainedCount = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(remainedCount);
  }
};

// Has the same single member as P_GC_MOON_INFO, so only the packet type tells which of the two
// counters is meant.
struct P_GC_PAPER_TRIGGER_INFO : PACKET_GAME_BASE {
  static constexpr int ID = 20576;
  int32_t remainedCount = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(remainedCount);
  }
};

struct P_GC_INVOKE_ABILITY : PACKET_GAME_BASE {
  static constexpr int ID = 20577;
  int64_t targetPlayerID = 0;
  int32_t abilityType = -1;
  int32_t arg = 0;
  bool isCharAbility = false;
  bool isDiceControlValue = false;
  bool isActiveResearchNote = false;
  bool isBossAbility = false;
  bool isSkillTarget = false;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(targetPlayerID, abilityType, arg, isCharAbility, isDiceControlValue, isActiveResearchNote,
           isBossAbility, isSkillTarget);
  }
};

struct P_GC_RUN_GOODS : PACKET_GAME_BASE {
  static constexpr int ID = 20578;
  struct TranscendEffectType {
    enum Type : int32_t { Normal = 1, Delay = 2 };
  };
  int64_t targetPlayerID = 0;
  int32_t goodsID = 0;
  int32_t slotIdx = 0;
  int32_t remainCount = 0;
  int32_t transcendAbilityId = 0;
  int32_t activeDefeceGoodsId = 0;
  int64_t activeDefeceGoodsPlayerId = 0;
  int32_t activeDefenceTranscendAbilityId = 0;
  int32_t imprintId = 0;
  int32_t imprintLevel = 0;
  int32_t imprintDirection = 0;
  int32_t activeGoodsValue100 = 0;
  // The starting 0 is neither Normal nor Delay, which keeps an unset value apart from both. It is
  // a selector rather than a flag: a plain truth test would treat 1 and 2 alike.
  int32_t isTranscendEffect = 0;  // a TranscendEffectType
  bool haveRun = false;
  bool isMasteryProtection = false;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(targetPlayerID, goodsID, slotIdx, remainCount, transcendAbilityId, activeDefeceGoodsId,
           activeDefeceGoodsPlayerId, activeDefenceTranscendAbilityId, imprintId, imprintLevel,
           imprintDirection, activeGoodsValue100, isTranscendEffect, haveRun, isMasteryProtection);
  }
};
