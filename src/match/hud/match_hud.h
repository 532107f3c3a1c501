// The players' panels of a match and what they hear of. Stands on the match controller's object, after the
// stage.
#pragma once

#include <map>

#include "engine/component.h"

class MatchStage;
class Player;
class UIIngameHud;
class ingame_main;
class money_control;
struct P_GC_EFFECT_SCRIPT;

class MatchHud : public engine::Component {
 public:
  engine::Ref<UIIngameHud> Of(int64_t playerID) const;  // none for somebody without a panel

  void created() override;

 private:
  void join(const Player& player);
  void follow(const Player& player, UIIngameHud& hud);
  void begin();  // everybody sits, also when the match is shown anew
  void showState();
  void tellRestriction(const P_GC_EFFECT_SCRIPT& message) const;  // of a national war
  void UpdateLatency(int64_t latency) const;
  void showExitButton();
  void showRollGuide();
  void refreshCounters();

  engine::Ref<const ingame_main> main_;
  engine::Ref<MatchStage> stage_;
  engine::Ref<money_control> money_;
  std::map<int64_t, engine::Ref<UIIngameHud>> huds_;  // by account
  engine::Ref<UIIngameHud> lifted_;                   // in front of a popup
};
