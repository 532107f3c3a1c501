// Introduces the players before the first turn, each on a panel with the card that tells their place in the
// order of turns.
#pragma once

#include "data/records/kinds.h"
#include "match/board/hud_places.h"
#include "match/board/match_stage.h"

class popup_choose_first_player : public engine::Component {
 public:
  static std::string templateOf(PlayKind playType);
  engine::Routine Show(MatchStage& stage);  // fills it and plays its intro

  // --- for its clips
  void MovePortrait();
  void PlayOrderNumSound();

 private:
  using Place = engine::Ref<engine::Object>;
  struct Panel {
    int32_t number;  // from 1. Guilds and nations don't stand where their panels in the match are
    const Player* player;
    Place face, card;
    bool isOnTheRight() const { return isPanelOnRight(number - 1); }
  };

  const ingame_main& main() const { return stage_->main(); }
  std::array<const Player*, 4> seating() const;
  Panel addPanel(int32_t number, const Player& player);
  void SettingData();
  void SettingDataNationalWarTeam();
  void showHotTime() const;

  void showName(const Panel& panel, const Player& player, const std::string& row = "") const;
  void showPicture(const Panel& panel) const;
  void showTicket(const Panel& panel) const;
  static void showRankersGlow(const Panel& panel);
  void showRanking(const Panel& panel) const;
  void showGuild(const Panel& panel) const;
  void showCharacter(const Panel& panel) const;
  void showStanding(const Panel& panel) const;
  void showNation(const Panel& panel, int32_t warGroup, bool isOwn) const;
  static void showOrder(const Panel& panel, int32_t order);

  engine::Ref<MatchStage> stage_;
  std::vector<Panel> panels_;
};
