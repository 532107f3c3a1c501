// Brings the result onto the screen when the match is over. Stands on the match controller's object.
#pragma once

#include "engine/component.h"

class ingame_main;
struct P_GC_GAME_END;

class MatchEnd : public engine::Component {
 public:
  void created() override;

 private:
  engine::Routine showResult(P_GC_GAME_END message);
  engine::Ref<ingame_main> _main;
};
