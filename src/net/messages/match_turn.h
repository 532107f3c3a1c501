// The course of a match: its start, turns, dice, auto play, its end.
#pragma once

#include "data/records/match_extras.h"
#include "data/records/match_player.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

// Describes each message by a class whose `fields` hands its members to a visitor in the order of
// the bytes. The registry uses that one list to read, to write and to walk a message, so a member
// missing from FIELDS is neither sent nor received. Requests of the client go out behind a header
// of 8 bytes, while the server's match messages have one of 32. The default values matter too, as
// a field that the sender leaves alone is written with its default.
struct P_CG_EXIT_PLAY : net::Request<Packet_CG::CG_EXIT_PLAY> {
  bool useRankShield = false;
  bool useMembership = false;
  void fields(auto&& f) { FIELDS(useRankShield, useMembership); }
};

// There is no body, so the id is all it says. The base supplies an empty `fields`, which the
// registry needs of every class.
struct P_CG_LOADING_SUCCESS : net::Request<Packet_CG::CG_LOADING_SUCCESS> {};

struct P_CG_READY_OK : net::Request<Packet_CG::CG_READY_OK> {};

struct P_CG_THROW_DICE : net::Request<Packet_CG::CG_THROW_DICE> {
  // Sent as the four bytes of the float, with no padding before the flag: 0.5 and a set isForce
  // give 00 00 00 3F 01, and 8 + 5 = 13 bytes in all.
  float gaugeValue = 0;
  bool isForce = false;
  void fields(auto&& f) { FIELDS(gaugeValue, isForce); }
};

struct P_CG_FINISH_TURN : net::Request<Packet_CG::CG_FINISH_TURN> {};

struct P_CG_DRAW_SELECT_CARD : net::Request<Packet_CG::CG_DRAW_SELECT_CARD> {
  int32_t _select = 0;
  void fields(auto&& f) { FIELDS(_select); }
};

// Its id stands in Packet_CG although its letters are GG. The registry tells the direction from
// the number and not from the name.
struct P_GG_USER_DISCONNECTED : net::Request<Packet_CG::GG_USER_DISCONNECTED> {};

struct P_CG_AUTO_PLAY : net::Request<Packet_CG::CG_AUTO_PLAY> {
  int32_t _gameCycle = 0;
  bool _on = false;
  void fields(auto&& f) { FIELDS(_gameCycle, _on); }
};

struct P_CG_APPLICATION_PAUSE : net::Request<Packet_CG::CG_APPLICATION_PAUSE> {
  bool _isPause = false;
  void fields(auto&& f) { FIELDS(_isPause); }
};

struct P_GC_DELAY_TIME : net::MatchMessage<Packet_GC::GC_DELAY_TIME> {
  double time = 0;
  void fields(auto&& f) { FIELDS(time); }
};

struct P_GC_AUTO_PLAY : net::MatchMessage<Packet_GC::GC_AUTO_PLAY> {
  bool on = false;
  bool byApplicationPause = false;
  void fields(auto&& f) { FIELDS(on, byApplicationPause); }
};

// Has no body, like P_GC_TURN_OVER below; only the id tells the two apart.
struct P_GC_TURN_END : net::MatchMessage<Packet_GC::GC_TURN_END> {};

struct P_GC_EXIT_PLAY : net::MatchMessage<Packet_GC::GC_EXIT_PLAY> {
  int64_t userId = 0;
  // The same three records come for one player here and for four players in P_GC_GAME_END, so a
  // change to one of them moves the bytes of both messages.
  BATTLE_RESULT_PLAYER_INFO playResult;
  USER_INGAME_MISSION_INFO playMissionInfo;
  USER_INGAME_QUEST_INFO playIngameQuestInfo;
  void fields(auto&& f) { FIELDS(userId, playResult, playMissionInfo, playIngameQuestInfo); }
};

struct P_GC_TURN_OVER : net::MatchMessage<Packet_GC::GC_TURN_OVER> {};

struct P_GC_DRAW : net::MatchMessage<Packet_GC::GC_DRAW> {
  // The array has no count before it. Four ids of 8 bytes are sent, and the unused ones are 0
  // unless the sender sets them.
  std::array<int64_t, 4> drawPlayerIDList{};
  void fields(auto&& f) { FIELDS(drawPlayerIDList); }
};

struct P_GC_DRAW_SELECT_CARD : net::MatchMessage<Packet_GC::GC_DRAW_SELECT_CARD> {
  int32_t selectCardIdx = 0;
  void fields(auto&& f) { FIELDS(selectCardIdx); }
};

struct P_GC_DRAW_RESULT : net::MatchMessage<Packet_GC::GC_DRAW_RESULT> {
  std::array<int64_t, 4> drawPlayerIDList{};
  std::array<int32_t, 4> drawCardNumList{};
  void fields(auto&& f) { FIELDS(drawPlayerIDList, drawCardNumList); }
};

struct P_GC_GAME_END : net::MatchMessage<Packet_GC::GC_GAME_END> {
  // One byte on the wire, which puts everything behind it at uneven offsets. The message has to be
  // read field by field and cannot be laid over a struct.
  bool roomInitPlaySuccess = false;
  data::Name loseGuildName;
  std::array<BATTLE_RESULT_PLAYER_INFO, 4> playResultInfoList;
  std::array<USER_INGAME_MISSION_INFO, 4> playMissionInfoList;
  std::array<USER_INGAME_QUEST_INFO, 4> playIngameQuestInfo;
  int32_t trialStage = 0;
  void fields(auto&& f) {
    FIELDS(roomInitPlaySuccess, loseGuildName, playResultInfoList, playMissionInfoList, playIngameQuestInfo,
           trialStage);
  }
};

struct P_GC_DROP_ITEM : net::MatchMessage<Packet_GC::GC_DROP_ITEM> {
  // An entry has a `fields` of its own, by which the list's visitor goes through its 3 * 4 = 12
  // bytes.
  struct DropItem {
    int32_t blockID = 0;
    int32_t probID = 0;
    int32_t itemID = 0;
    void fields(auto&& f) { FIELDS(blockID, probID, itemID); }
  };
  int32_t itemCount = 0;
  std::vector<DropItem> itemList;
  void fields(auto&& f) {
    // The count has to be visited first: a reader must know it before it can tell how many entries
    // follow.
    FIELDS(itemCount);
    f.names("itemList").counted(itemList, itemCount);
  }
};

struct P_GC_APPLY_START_ITEM : net::MatchMessage<Packet_GC::GC_APPLY_START_ITEM> {
  // Four rows of four numbers and then two more, 64 + 8 = 72 bytes of body without any count.
  std::array<std::array<int32_t, 4>, 4> startItemValue{};
  std::array<int32_t, 2> todayEffectCity{};
  void fields(auto&& f) { FIELDS(startItemValue, todayEffectCity); }
};

struct P_GC_GIVE_TURN : net::MatchMessage<Packet_GC::GC_GIVE_TURN> {
  // An unfilled message says -1 here and in the two dice fields below, so clearing this class to
  // zeros would not give the same message as constructing it.
  int64_t toId = -1;
  int32_t remainedCycle = 0;
  int32_t curMiniBattleMultiplyValue = 0;
  int32_t diceNum = 0;
  int32_t diceId = 0;
  int32_t enableSecondDice = -1;
  int32_t activeMicroDiceCtrl = -1;
  bool skipInTurnAni = false;
  bool isFairyTurn = false;
  // All four are spelled out because {2} would set only the first and leave the other three at 0.
  std::array<int32_t, 4> isEnableClockWork{2, 2, 2, 2};
  void fields(auto&& f) {
    FIELDS(toId, remainedCycle, curMiniBattleMultiplyValue, diceNum, diceId, enableSecondDice,
           activeMicroDiceCtrl, skipInTurnAni, isFairyTurn, isEnableClockWork);
  }
};

struct P_GC_PAUSE_TURN : net::MatchMessage<Packet_GC::GC_PAUSE_TURN> {
  bool bIs = false;
  void fields(auto&& f) { FIELDS(bIs); }
};

struct P_GC_THROW_DICE : net::MatchMessage<Packet_GC::GC_THROW_DICE> {
  // Seven numbers and a flag make 7 * 4 + 1 = 29 bytes of body.
  int32_t dice1 = 0;
  int32_t dice2 = 0;
  int32_t dice3 = 0;
  int32_t jump = 0;
  int32_t curDiceCtrlValue = 0;
  int32_t diceCtrlAbilityValue = 0;
  int32_t throwDiceId = 0;
  bool successControl = false;
  void fields(auto&& f) {
    FIELDS(dice1, dice2, dice3, jump, curDiceCtrlValue, diceCtrlAbilityValue, throwDiceId, successControl);
  }
};
