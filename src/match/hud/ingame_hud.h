// A player's panel on the screen of a match: the time left, the rank, the small counters beside it, and what
// a tap on it does. It lies in the dark while others have the turn. Who it is and the money are parts of
// their own.
#pragma once

#include "match/board/hud_places.h"
#include "ui/bound.h"
#include "widgets/label.h"
#include "widgets/progress_bar.h"
#include "widgets/sprite.h"

class HudIdentity;
class HudPurses;
class MatchStage;
class Player;
class ingame_main;

class UIIngameHud : public engine::Component {
 public:
  static std::string templatePath(int32_t hudIndex);
  static const char* anchorName(int32_t hudIndex) {
    return isPanelAtTop(hudIndex) ? "AnchorTop" : "AnchorBottom";
  }

  void SetupPlayerHUD(MatchStage& stage, const Player& player, int32_t hudIndex);
  const Player& player() const { return *player_; }
  HudIdentity& identity() const;
  HudPurses& purses() const;

  // --- turns
  void OnGetTurn();
  void OnLostTurn();
  void ChangeDark(bool isDark);

  // --- counters and marks
  void RefreshBuyoutHUD();
  void RefreshSkillCount();            // how many cards there are, where the hand itself is not seen
  void RefreshCoinHUD(int32_t coins);  // on maps that have coins
  void RefreshOwnedBlockCount();
  void ShowOwnedBlockCount(bool bShow);  // or else the goods, which have the same place
  void IncreaseTollByCharmBlockCountUI();
  void RefreshMapAbilityGrade();
  void RefreshMarks();  // of who is bankrupt or has left. They take the place of the count of cards.
  void showMedal(bool on) { rankBadge_->setActive(on); }
  void RefreshRank(int32_t rank, bool isLate);  // late in a match, changes have stronger effects
  void ShowGuildRaidBossLevel(int32_t level, bool hasJustGrown);
  void UpdateLatency(int64_t latency);  // in milliseconds; only the own panel shows it

  // --- moves
  // Up: in front of a popup, at `place` if the popup has one for it. Else back to the panel's own place. One
  // move follows the other.
  engine::Pending MoveMyHud(bool bUp, engine::Ref<engine::Object> place = nullptr, bool tellsVey = true,
                            float moveTime = 0.1f);
  // Each clip is there twice, for panels at the top and at the bottom. `clip` is the end of both names.
  engine::Pending PlayAtItsEdge(std::string_view clip);

  // --- another character: the portrait turns away, and back
  engine::Pending BeginChange();
  engine::Routine EndChange();

  // --- taps
  // while `active`, a tap on the panel aims a card at the player
  engine::Routine MovePlayerHUDForSkill(bool active);
  void Onclick_PlayerHUD();

 private:
  const ingame_main& main() const;
  void setUpCounters();
  void setUpHonours();
  // A part of the panel's side that faces the middle of the screen.
  engine::Ref<engine::Object> counter(std::string_view path) const;
  void showCounter(std::string_view name, bool on, int32_t count);
  engine::Ref<engine::Object> HudActiveEffect() const;
  void showTurn(bool on);

  engine::Routine ProcessLimitTime();
  void showImpatience(float elapsed, size_t& complaints) const;  // `complaints`: those of this turn so far
  engine::Routine BlinkProgressBar();
  bool isPaused() const;
  engine::Routine changeRank(int32_t rank, bool isLate);

  engine::Routine CoMoveMyHud(engine::Pending before, bool bUp, engine::Ref<engine::Object> place,
                              bool tellsVey, float moveTime);
  engine::Routine MovePlayerHUD(engine::Vec3 targetPos, engine::Vec3 targetScale, float moveTime);
  engine::Routine ClickPlayerHUDForSkill();
  void ClickPlayerHUDForPopup();

  engine::Ref<MatchStage> stage_;
  const Player* player_ = nullptr;
  int32_t hudIndex_ = 0;
  engine::Vec3 hudOriginPos_;  // as seen from its anchor
  engine::Pending lastMove_;
  std::vector<engine::Ref<widget::Widget>> listHudWidgets_;  // those that are darkened
  bool isDark_ = false;
  bool areTollsShown_ = false;
  bool hudBtnWaitingSkillSelect_ = false;
  int32_t rank_ = -1;
  bool hasBeenFirst_ = false;

  Bound<engine::Object> moneyBg_{this, "main/bg_moneyinfo"}, room_{this, "room"},
      turnLine_{this, "main/UserInfo_line"};
  Bound<engine::Object> bankruptMark_{this, "main/bankruptcy"}, goneMark_{this, "exit_player"};
  Bound<engine::Object> teamChange_{this, "team_change"};
  Bound<engine::Object> selectTarget_{this, "select_target"}, touchEffect_{this, "touch_effect"};
  Bound<widget::Sprite> ping_{this, "main/ping", mayBeMissing};
  BoundList<engine::Object> levelUpIcons_{this, "main/boss_level_up/img_level_0{1..3}"};

  Bound<widget::ProgressBar> timeBar_{this, "main/Progress Bar"};
  Bound<widget::ProgressBar> whiteTimeBar_{this, "main/Progress Bar_white"};
  Bound<widget::Sprite> whiteTimeSprite_{this, "main/Progress Bar_white/Foreground"};

  Bound<engine::Object> ranking_{this, "main/ranking"}, rankBadge_{this, "main/ranking/rank_ani"};
  Bound<widget::Label> rankText_{this, "main/ranking/rank_ani/txt_rankingNum"};
  Bound<engine::Object> firstAlert_{this, "ranking_1st_alert"};
  Bound<engine::Object> firstAgain_{this, "ranking_1st_alert/img_retake"};
  Bound<engine::Object> firstEver_{this, "ranking_1st_alert/img_achievement"};
};
