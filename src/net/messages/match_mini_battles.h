// Mini-battles.
#pragma once

#include "data/records/match_player.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

// Covers a mini-battle from its opening through the selection to the result. The client's choice
// travels as a request, and the match side has separate messages for the start, the selection and
// the outcome.
struct P_CG_MINI_BATTLE_SELECT : net::Request<Packet_CG::CG_MINI_BATTLE_SELECT> {
  int32_t _select = 0;
  void fields(auto&& f) { FIELDS(_select); }
};

struct P_GC_ON_MINI_BATTLE : net::MatchMessage<Packet_GC::GC_ON_MINI_BATTLE> {
  int32_t curMiniBattleMultiplyValue = 0;
  int32_t curMiniBattlePlayerCount = 0;
  int64_t curMiniBattleSuccessReward = 0;
  int64_t curMiniBattleFailReward = 0;
  // The dice and skill multipliers are sent apart from curMiniBattleMultiplyValue; nothing here
  // derives one from the others.
  int32_t multiplyValueByDice = 0;
  int32_t multiplyValueBySKill = 0;
  int64_t targetMiniBattlePlayer = 0;
  void fields(auto&& f) {
    FIELDS(curMiniBattleMultiplyValue, curMiniBattlePlayerCount, curMiniBattleSuccessReward,
           curMiniBattleFailReward, multiplyValueByDice, multiplyValueBySKill, targetMiniBattlePlayer);
  }
};

struct P_GC_MINI_BATTLE_SELECT : net::MatchMessage<Packet_GC::GC_MINI_BATTLE_SELECT> {
  int32_t select = 0;
  void fields(auto&& f) { FIELDS(select); }
};

struct P_GC_MINI_BATTLE_RESULT : net::MatchMessage<Packet_GC::GC_MINI_BATTLE_RESULT> {
  // Holds four entries whatever curMiniBattlePlayerCount was, and this message carries no count of
  // its own.
  std::array<MINI_BATTLE_RESULT_PLAYER_INFO, 4> resultList;
  int32_t selectResult = 0;
  void fields(auto&& f) { FIELDS(resultList, selectResult); }
};
