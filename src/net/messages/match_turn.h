// The course of a match: its start, turns, dice, auto play, its end.
#pragma once

#include "data/records/match_extras.h"
#include "data/records/match_player.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

struct P_CG_EXIT_PLAY : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_EXIT_PLAY;
  P_CG_EXIT_PLAY() { type = ID; }
  bool useRankShield = false;
  bool useMembership = false;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(useRankShield, useMembership);
  }
};

struct P_CG_LOADING_SUCCESS : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_LOADING_SUCCESS;
  P_CG_LOADING_SUCCESS() { type = ID; }
};

struct P_CG_READY_OK : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_READY_OK;
  P_CG_READY_OK() { type = ID; }
};

struct P_CG_THROW_DICE : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_THROW_DICE;
  P_CG_THROW_DICE() { type = ID; }
  float gaugeValue = 0;
  bool isForce = false;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(gaugeValue, isForce);
  }
};

struct P_CG_FINISH_TURN : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_FINISH_TURN;
  P_CG_FINISH_TURN() { type = ID; }
};

struct P_CG_DRAW_SELECT_CARD : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_DRAW_SELECT_CARD;
  P_CG_DRAW_SELECT_CARD() { type = ID; }
  int32_t _select = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_select);
  }
};

struct P_GG_USER_DISCONNECTED : PACKET_BASE {
  static constexpr int ID = Packet_CG::GG_USER_DISCONNECTED;
  P_GG_USER_DISCONNECTED() { type = ID; }
};

struct P_CG_AUTO_PLAY : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_AUTO_PLAY;
  P_CG_AUTO_PLAY() { type = ID; }
  int32_t _gameCycle = 0;
  bool _on = false;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_gameCycle, _on);
  }
};

struct P_CG_APPLICATION_PAUSE : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_APPLICATION_PAUSE;
  P_CG_APPLICATION_PAUSE() { type = ID; }
  bool _isPause = false;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_isPause);
  }
};

struct P_GC_DELAY_TIME : PACKET_GAME_BASE {
  static constexpr int ID = Packet_GC::GC_DELAY_TIME;
  double time = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(time);
  }
};

struct P_GC_AUTO_PLAY : PACKET_GAME_BASE {
  static constexpr int ID = Packet_GC::GC_AUTO_PLAY;
  bool on = false;
  bool byApplicationPause = false;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(on, byApplicationPause);
  }
};

struct P_GC_TURN_END : PACKET_GAME_BASE {
  static constexpr int ID = Packet_GC::GC_TURN_END;
};

struct P_GC_EXIT_PLAY : PACKET_GAME_BASE {
  static constexpr int ID = Packet_GC::GC_EXIT_PLAY;
  int64_t userId = 0;
  BATTLE_RESULT_PLAYER_INFO playResult;
  USER_INGAME_MISSION_INFO playMissionInfo;
  USER_INGAME_QUEST_INFO playIngameQuestInfo;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(userId, playResult, playMissionInfo, playIngameQuestInfo);
  }
};

struct P_GC_TURN_OVER : PACKET_GAME_BASE {
  static constexpr int ID = Packet_GC::GC_TURN_OVER;
};

struct P_GC_DRAW : PACKET_GAME_BASE {
  static constexpr int ID = Packet_GC::GC_DRAW;
  std::array<int64_t, 4> drawPlayerIDList{};
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(drawPlayerIDList);
  }
};

struct P_GC_DRAW_SELECT_CARD : PACKET_GAME_BASE {
  static constexpr int ID = Packet_GC::GC_DRAW_SELECT_CARD;
  int32_t selectCardIdx = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(selectCardIdx);
  }
};

struct P_GC_DRAW_RESULT : PACKET_GAME_BASE {
  static constexpr int ID = Packet_GC::GC_DRAW_RESULT;
  std::array<int64_t, 4> drawPlayerIDList{};
  std::array<int32_t, 4> drawCardNumList{};
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(drawPlayerIDList, drawCardNumList);
  }
};

struct P_GC_GAME_END : PACKET_GAME_BASE {
  static constexpr int ID = Packet_GC::GC_GAME_END;
  bool roomInitPlaySuccess = false;
  data::Text<61> loseGuildName;
  std::array<BATTLE_RESULT_PLAYER_INFO, 4> playResultInfoList;
  std::array<USER_INGAME_MISSION_INFO, 4> playMissionInfoList;
  std::array<USER_INGAME_QUEST_INFO, 4> playIngameQuestInfo;
  int32_t trialStage = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(roomInitPlaySuccess, loseGuildName, playResultInfoList, playMissionInfoList, playIngameQuestInfo,
           trialStage);
  }
};

struct P_GC_DROP_ITEM : PACKET_GAME_BASE {
  static constexpr int ID = Packet_GC::GC_DROP_ITEM;
  struct DropItem {
    int32_t blockID = 0;
    int32_t probID = 0;
    int32_t itemID = 0;
    void fields(auto&& f) { FIELDS(blockID, probID, itemID); }
  };
  int32_t itemCount = 0;
  std::vector<DropItem> itemList;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(itemCount);
    f.names("itemList").counted(itemList, itemCount);
  }
};

struct P_GC_APPLY_START_ITEM : PACKET_GAME_BASE {
  static constexpr int ID = Packet_GC::GC_APPLY_START_ITEM;
  std::array<std::array<int32_t, 4>, 4> startItemValue{};
  std::array<int32_t, 2> todayEffectCity{};
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(startItemValue, todayEffectCity);
  }
};

struct P_GC_GIVE_TURN : PACKET_GAME_BASE {
  static constexpr int ID = Packet_GC::GC_GIVE_TURN;
  int64_t toId = -1;
  int32_t remainedCycle = 0;
  int32_t curMiniBattleMultiplyValue = 0;
  int32_t diceNum = 0;
  int32_t diceId = 0;
  int32_t enableSecondDice = -1;
  int32_t activeMicroDiceCtrl = -1;
  bool skipInTurnAni = false;
  bool isFairyTurn = false;
  std::array<int32_t, 4> isEnableClockWork{2, 2, 2, 2};
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(toId, remainedCycle, curMiniBattleMultiplyValue, diceNum, diceId, enableSecondDice,
           activeMicroDiceCtrl, skipInTurnAni, isFairyTurn, isEnableClockWork);
  }
};

struct P_GC_PAUSE_TURN : PACKET_GAME_BASE {
  static constexpr int ID = Packet_GC::GC_PAUSE_TURN;
  bool bIs = false;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(bIs);
  }
};

struct P_GC_THROW_DICE : PACKET_GAME_BASE {
  static constexpr int ID = Packet_GC::GC_THROW_DICE;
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
