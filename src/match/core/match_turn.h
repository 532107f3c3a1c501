// Whose turn it is and how far it has come.
#pragma once

#include "data/records/define.h"
#include "engine/reactive.h"

struct MatchTurn {
  struct TURN_PHASE {
    enum Type : int32_t { BEFORE_SKILL_PHASE, SKILL_PHASE, BEFORE_DICE_PHASE, DICE_PHASE };
  };

  engine::Property<int32_t> CurTurnPhase{TURN_PHASE::BEFORE_SKILL_PHASE};
  engine::Property<int64_t> CurrentTurnPlayerId{-1};
  int64_t _currentTurnUserId = -1;    // the same; set before the players hear of it
  int32_t _remainedCycle = -1;        // rounds left, the present one included
  int32_t _serverRemainedCycle = -1;  // of the newest change of turn received, which may still wait
  int64_t _serverCurPlayerID = -1;
  bool _isPausedTurn = false;         // nobody can act: a new turn begins so, until the server opens it
  bool _isPausedTurnBySkill = false;  // MatchInput::PausedTurnBySkill
  bool _isLoadEnd = false;            // the match has been built
  bool _isGameStart = false;          // the items for the start are applied, or have been
  bool _isGameEnd = false;            // its end or the player's exit has arrived; never true for who watches
  engine::Property<bool> IsAutoPlay{false};  // of the player at this device
  // The round in which the player has asked to end auto play, until the server agrees; -1: has not asked.
  engine::Property<int32_t> _autoPlayOffCalledTurn{-1};
  int32_t _applyStartItemCount = 0;   // players whose items for the start have been applied
  bool IsReadOk = false;              // the server has been told that the first turn may come
  int32_t DiceDoubleCount = -1;       // doubles in a row, of who has the turn; -1: the last throw was none
  int64_t _blizzardCurPlayerID = -1;  // who slides over the ice

  int32_t _curDirectionPlayCount = 0;  // changes of owner and bankruptcies that are being shown
  bool _isWaitProcessBankrupt = false;

  int32_t RecentlyUseMiniBattleMultiple = 0;  // by which the last mini battle raised its stake

  engine::Event<int32_t> OnIngamePopupClose;  // Define::INAGEM_POPUP_CLOSE_TYPE
  engine::Event<int32_t> OnIngameEvent;       // Define::INGAME_EVENT
};
