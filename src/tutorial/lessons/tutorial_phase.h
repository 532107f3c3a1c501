// What a lesson's file says: its phases in play order, and what ends each of them.
//
//   [{"type": "SHOW_DIALOGUE", "args": ["lesson_welcome"], "endTriggers": [{"type": "DIALOGUE_CLICK"}]}, ...]
//
// The lessons are written in content/tutorials/.
#pragma once

#include <string>
#include <vector>

#include "core/named_constants.h"

struct TUTORIAL_PHASE_TYPE {
  // clang-format off
  NAMED_CONSTANTS(
    SLEEP, SEND_PACKET, SHOW_DIALOGUE, SHOW_GAME_OBJECT, HIDE_GAME_OBJECT, SHOW_SPOT_LIGHT, HIDE_SPOT_LIGHT,
    SHOW_TOUCH_EFFECCT, SHOW_GOOD_EFFECCT, SHOW_BLOCK_ARROW, HIDE_BLOCK_ARROW, MOVE_HUD, BLOCK_INPUT,
    NEXT_TUTORIAL, SET_UILABEL, SHOW_DIALOGUE_FLIP, CALL_METHOD, SCROLL_ENABLE, SHOW_EMOTION_BALLOON,
    SHOW_SKILL_TARGET_EFFECT, MISSION_START, MISSION_COMPLETE, FILL_PLAY_MONEY, PLAY_PRISON_DIRECTION,
    TURN_ON_BLOCK, CUSTOM, GUIDE_TUTORIAL, LOBBY_CHECKPOPUPS, PREFAB_TUTORIAL, CHANGE_SCENE, SHOW_DIALOGUE_AD,
    SELECT_AD_CHAR, SHOW_DIALOGUE_GUIDE)
  // clang-format on
};

// Those of the match are told by MatchServer::Click.
struct TUTORIAL_PHASE_END_TRIGGER_TYPE {
  // clang-format off
  NAMED_CONSTANTS(
    TIME_END, FRAME_END, ROLL_BTN_PRESS, ROLL_BTN_CLICK, SKILL_CARD_CLICK, SKILL_CARD_USE_CLICK,
    SKILL_CARD_TARGET_CLICK, DIALOGUE_CLICK, ANIMATION_END, TARGET_UI_CLICK, TOUCH_SCREEN, RECV_PACKET,
    DIALOGUE_FLIP_CLICK, DIALOGUE_GUIDE_CLICK, BETTING_SELECT_CLICK, BETTING_CLICK, BUYOUT_USE_CLICK,
    TARGET_APPEAR, SELECT_AD, SCENE_CHANGED)
  // clang-format on
};

// What is missing reads as an empty text.
struct PhaseArguments : std::vector<std::string> {
  std::string_view text(size_t index) const { return index < size() ? std::string_view(at(index)) : ""; }
  // Throws std::invalid_argument for what is missing or no number.
  int64_t number(size_t index) const;
  double decimal(size_t index) const;
};

struct TutorialPhaseEndTrigger {
  TUTORIAL_PHASE_END_TRIGGER_TYPE::Type type = TUTORIAL_PHASE_END_TRIGGER_TYPE::TIME_END;
  PhaseArguments _argList, _argListEx;
};

struct TutorialPhase {
  int32_t index = 0, lineCount = 0;
  TUTORIAL_PHASE_TYPE::Type type = TUTORIAL_PHASE_TYPE::SLEEP;
  PhaseArguments _argList, _argListEx;
  std::vector<TutorialPhaseEndTrigger> _endTriggerList;

  bool endsBy(int32_t trigger) const;
};

// Throws std::runtime_error for what is no such list.
std::vector<TutorialPhase> readPhases(std::string_view json);
