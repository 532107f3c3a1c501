// Requests during a match: dice, skill cards, the board's questions, chat and auto-play.
#pragma once

#include "data/records/user_account.h"
#include "data/records/user_equip.h"
#include "net/game/packet_base.h"

// Match flow, skill cards, board decisions and table talk

struct P_CG_LOADING_SUCCESS : PACKET_BASE {
  static constexpr int ID = 10425;
  P_CG_LOADING_SUCCESS() { type = ID; }
};

struct P_CG_READY_OK : PACKET_BASE {
  static constexpr int ID = 10426;
  P_CG_READY_OK() { type = ID; }
};

struct P_CG_THROW_DICE : PACKET_BASE {
  static constexpr int ID = 10427;
  P_CG_THROW_DICE() { type = ID; }
  float gaugeValue = 0;
  bool isForce = false;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(gaugeValue, isForce);
  }
};

struct P_CG_FINISH_TURN : PACKET_BASE {
  static constexpr int ID = 10428;
  P_CG_FINISH_TURN() { type = ID; }
};

struct P_CG_REMOVE_SKILLCARD : PACKET_BASE {
  static constexpr int ID = 10429;
  P_CG_REMOVE_SKILLCARD() { type = ID; }
  int32_t skillIdx = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(skillIdx);
  }
};

struct P_CG_USE_SKILLCARD : PACKET_BASE {
  static constexpr int ID = 10430;
  P_CG_USE_SKILLCARD() { type = ID; }
  int32_t skillIndex = 0;
  int32_t skillID = 0;
  int32_t targetBlockID = 0;
  int64_t targetPlayerID = 0;
  bool isCharSkill = false;
  bool isSupportSkill = false;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(skillIndex, skillID, targetBlockID, targetPlayerID, isCharSkill, isSupportSkill);
  }
};

struct P_CG_SHARED_STATUS : PACKET_BASE {
  static constexpr int ID = 10431;
  P_CG_SHARED_STATUS() { type = ID; }
  data::Text<513> status;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(status);
  }
};

struct P_CG_CONTINUE_INGAME : PACKET_BASE {
  static constexpr int ID = 10440;
  P_CG_CONTINUE_INGAME() { type = ID; }
};

struct P_CG_BUYOUT : PACKET_BASE {
  static constexpr int ID = 10436;
  P_CG_BUYOUT() { type = ID; }
  bool _needBuyout = false;
  int32_t _blockID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_needBuyout, _blockID);
  }
};

struct P_CG_BETTING : PACKET_BASE {
  static constexpr int ID = 10437;
  P_CG_BETTING() { type = ID; }
  int32_t _bettingType = 0;
  int32_t _blockID = 0;
  int32_t _cook_id = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_bettingType, _blockID, _cook_id);
  }
};

struct P_CG_SELECT_PRISON_BREAK_WAY : PACKET_BASE {
  static constexpr int ID = 10438;
  P_CG_SELECT_PRISON_BREAK_WAY() { type = ID; }
  bool _byMoney = false;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_byMoney);
  }
};

struct P_CG_LOAN : PACKET_BASE {
  static constexpr int ID = 10439;
  P_CG_LOAN() { type = ID; }
  bool _useLoan = false;
  int32_t _subCharEquipIndex = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_useLoan, _subCharEquipIndex);
  }
};

struct P_CG_MINI_BATTLE_SELECT : PACKET_BASE {
  static constexpr int ID = 10441;
  P_CG_MINI_BATTLE_SELECT() { type = ID; }
  int32_t _select = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_select);
  }
};

struct P_CG_DRAW_SELECT_CARD : PACKET_BASE {
  static constexpr int ID = 10442;
  P_CG_DRAW_SELECT_CARD() { type = ID; }
  int32_t _select = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_select);
  }
};

struct P_GG_USER_DISCONNECTED : PACKET_BASE {
  static constexpr int ID = 10497;
  P_GG_USER_DISCONNECTED() { type = ID; }
};

struct P_CG_EMOTICON : PACKET_BASE {
  static constexpr int ID = 10432;
  P_CG_EMOTICON() { type = ID; }
  int32_t _emotionType = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_emotionType);
  }
};

struct P_CG_INGAME_CHAT : PACKET_BASE {
  static constexpr int ID = 10433;
  P_CG_INGAME_CHAT() { type = ID; }
  bool isSameTeam = false;
  data::Text<129> chat;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(isSameTeam, chat);
  }
};

struct P_CG_AUTO_PLAY : PACKET_BASE {
  static constexpr int ID = 10434;
  P_CG_AUTO_PLAY() { type = ID; }
  int32_t _gameCycle = 0;
  bool _on = false;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_gameCycle, _on);
  }
};

struct P_CG_APPLICATION_PAUSE : PACKET_BASE {
  static constexpr int ID = 10435;
  P_CG_APPLICATION_PAUSE() { type = ID; }
  bool _isPause = false;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_isPause);
  }
};

struct P_CG_SELECT_REGION : PACKET_BASE {
  static constexpr int ID = 10443;
  P_CG_SELECT_REGION() { type = ID; }
  int32_t _block_group = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_block_group);
  }
};

struct P_CG_SELECT_TELEPORT_CITY : PACKET_BASE {
  static constexpr int ID = 10444;
  P_CG_SELECT_TELEPORT_CITY() { type = ID; }
  int32_t _blockID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_blockID);
  }
};

// Auto-play settings (lobby)

struct P_CG_AUTOPLAY_OPTION : PACKET_BASE {
  static constexpr int ID = 10057;
  P_CG_AUTOPLAY_OPTION() { type = ID; }
  USER_AUTOPLAY_OPTION option;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(option);
  }
};

// Charms

struct P_CG_SELECT_CHARM_BLOCK : PACKET_BASE {
  static constexpr int ID = 10445;
  P_CG_SELECT_CHARM_BLOCK() { type = ID; }
  int32_t _blockID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_blockID);
  }
};

struct P_CG_ACTIVE_CHARM : PACKET_BASE {
  static constexpr int ID = 10446;
  P_CG_ACTIVE_CHARM() { type = ID; }
  int32_t _charmID = 0;
  int32_t _blockID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_charmID, _blockID);
  }
};

struct P_CG_REFRESH_SELECT_CHARM : PACKET_BASE {
  static constexpr int ID = 10447;
  P_CG_REFRESH_SELECT_CHARM() { type = ID; }
};

// Test-mode match (lobby)

struct P_CG_TESTMODE_MATCH : PACKET_BASE {
  static constexpr int ID = 10061;
  P_CG_TESTMODE_MATCH() { type = ID; }
  int32_t mapID = 0;
  int32_t rankerModeValue = 0;
  USER_TEST_EQUIP_INFO testEquipInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mapID, rankerModeValue, testEquipInfo);
  }
};

// Map-specific choices

struct P_CG_SELECT_TAROT : PACKET_BASE {
  static constexpr int ID = 10448;
  P_CG_SELECT_TAROT() { type = ID; }
  int32_t tarotID = 0;
  int32_t targetBlockID = 0;
  int64_t targetPlayerID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(tarotID, targetBlockID, targetPlayerID);
  }
};

struct P_CG_SELECT_BLOCK : PACKET_BASE {
  static constexpr int ID = 10449;
  P_CG_SELECT_BLOCK() { type = ID; }
  int32_t blockID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(blockID);
  }
};

struct P_CG_SELECT_HIDDEN : PACKET_BASE {
  static constexpr int ID = 10450;
  P_CG_SELECT_HIDDEN() { type = ID; }
  int32_t selectIndex = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(selectIndex);
  }
};

struct P_CG_SELECT_QUEST : PACKET_BASE {
  static constexpr int ID = 10451;
  P_CG_SELECT_QUEST() { type = ID; }
  int32_t selectIndex = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(selectIndex);
  }
};

struct P_CG_USE_QUEST : PACKET_BASE {
  static constexpr int ID = 10452;
  P_CG_USE_QUEST() { type = ID; }
  int32_t questId = 0;
  int32_t targetBlockID = 0;
  int64_t targetPlayerID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(questId, targetBlockID, targetPlayerID);
  }
};

struct P_CG_CHANGE_DICE : PACKET_BASE {
  static constexpr int ID = 10457;
  P_CG_CHANGE_DICE() { type = ID; }
  int32_t slotId = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(slotId);
  }
};

struct P_CG_SELECT_COLORFUL_BLOCK : PACKET_BASE {
  static constexpr int ID = 10454;
  P_CG_SELECT_COLORFUL_BLOCK() { type = ID; }
  int32_t blockID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(blockID);
  }
};

struct P_CG_SELECT_COLORFUL_BLOCK_ONOFF : PACKET_BASE {
  static constexpr int ID = 10453;
  P_CG_SELECT_COLORFUL_BLOCK_ONOFF() { type = ID; }
  int32_t selectOption = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(selectOption);
  }
};

struct P_CG_SELECT_PAPER : PACKET_BASE {
  static constexpr int ID = 10455;
  P_CG_SELECT_PAPER() { type = ID; }
  int32_t paperID = 0;
  int32_t targetBlockID = 0;
  int64_t targetPlayerID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(paperID, targetBlockID, targetPlayerID);
  }
};

struct P_CG_SELECT_SUGAR_HIGH : PACKET_BASE {
  static constexpr int ID = 10456;
  P_CG_SELECT_SUGAR_HIGH() { type = ID; }
  int32_t selectSugarHigh = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(selectSugarHigh);
  }
};

struct P_CG_SELECT_AQUA_CRASH : PACKET_BASE {
  static constexpr int ID = 10458;
  P_CG_SELECT_AQUA_CRASH() { type = ID; }
  int32_t selectIndex = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(selectIndex);
  }
};

struct P_CG_SELECT_BLOCK_WHEN_START_TURN : PACKET_BASE {
  static constexpr int ID = 10459;
  P_CG_SELECT_BLOCK_WHEN_START_TURN() { type = ID; }
  int32_t blockID = 0;
  int32_t selectBuffID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(blockID, selectBuffID);
  }
};

struct P_CG_REFRESH_MAP_4TH_BUFF : PACKET_BASE {
  static constexpr int ID = 10460;
  P_CG_REFRESH_MAP_4TH_BUFF() { type = ID; }
  int32_t coinCost = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(coinCost);
  }
};

struct P_CG_SELECT_FOUR_TAROT : PACKET_BASE {
  static constexpr int ID = 10461;
  P_CG_SELECT_FOUR_TAROT() { type = ID; }
  int32_t fourTarotID = 0;
  int32_t targetBlockID = 0;
  int64_t targetPlayerID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(fourTarotID, targetBlockID, targetPlayerID);
  }
};
