// Brings the result onto the screen when the match is over. Stands on the match controller's object.
#pragma once

#include "engine/component.h"

class ingame_main;
class popup_result;
struct BATTLE_RESULT_PLAYER_INFO;
struct P_GC_EXIT_PLAY;
struct P_GC_GAME_END;
struct USER_INGAME_QUEST_INFO;

class MatchEnd : public engine::Component {
 public:
  void created() override;

 private:
  void closePopups() const;
  void showFeelings(const P_GC_GAME_END& message);  // winners rejoice, the others mourn
  engine::Routine showResult(P_GC_GAME_END message);
  void showOwnResult(const P_GC_EXIT_PLAY& message);
  popup_result* show(std::vector<BATTLE_RESULT_PLAYER_INFO> results, int32_t myIdx,
                     const USER_INGAME_QUEST_INFO& quest, int32_t trialStage);

  engine::Ref<const ingame_main> main_;
};
