// What a match is played for, and how the players' start money is counted in before the first turn.
#pragma once

#include "engine/component.h"

class MatchHud;
class MatchStage;
class UIIngameHud;

class StartMoney : public engine::Component {
 public:
  void Init(MatchStage& stage, MatchHud& hud);
  engine::Routine Play();
  void showState();
  void TellRaisedGameMoney() const;  // that of the viewer's side

 private:
  engine::Routine PlayGameMoneyUI();
  engine::Routine PlayHudMoneyAnimation();
  engine::Routine PrePlayHUDAnimation(engine::Ref<UIIngameHud> hud);
  void emptyPurses() const;
  void showTournament() const;
  bool isMoneyAtStake() const;
  void fillTurnMoneyInfo();
  void showFreeMatch() const;
  int32_t raisePercent() const;
  void showRaisedGameMoney(int32_t percent) const;
  void hideFigure() const;
  void closeGaps() const;  // in the line of the title and the figure
  void showTitle(std::string_view key) const;

  engine::Ref<MatchStage> stage_;
  engine::Ref<MatchHud> hud_;
  engine::Ref<engine::Object> goTurnMoneyInfo_, goGameMoneyAlert_;
};
