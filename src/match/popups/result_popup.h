// The end of a match: who has won, what the match changed, and the way out of it. A tap anywhere closes it.
// What it tells depends on the kind of match, and each kind's template has only the parts that it needs.
#pragma once

#include "data/records/match_extras.h"
#include "data/records/match_player.h"
#include "engine/object.h"
#include "ui/back_button.h"
#include "widgets/label.h"

class ingame_main;

class popup_result : public engine::Component {
 public:
  // The template for this kind of match, below "Prefab/".
  static std::string TemplateFor(const ingame_main& main, bool isWin, int32_t playStageLevel);

  // The results of tournaments, and those that a spectator sees, show everybody who played.
  static bool NamesPlayers(const ingame_main& main);

  // `myIdx`: the row of the player at this device. `playStageLevel` is above 0 in trials.
  void Init(const ingame_main& main, std::vector<BATTLE_RESULT_PLAYER_INFO> resultInfoList, int32_t myIdx,
            const USER_INGAME_QUEST_INFO& userIngameQuestInfo, int32_t playStageLevel);
  void NameWinner(std::string_view name);  // where several people share the device, and "you" could be any

  void Close() { closeFor({}); }
  void leaveForLobby();  // ends a series of automatic matches, which would lead on from there
  void Share();
  void QuickStart();  // plays again
  void RankShield();

  void destroyed() override;

 private:
  void Show();
  void ShowTrialMode();
  void ShowLeaguePoints();
  void ShowQuest();
  void ShowPlayers();
  void ShowOwnResult();
  engine::Pending count(engine::Ref<widget::Label> amount, int64_t after);  // up from 0
  void finishCounting();
  void showVeyChange(const engine::Object& frame);
  void showWarResult(const engine::Object& frame) const;
  void showVeySums(const engine::Object& frame) const;
  engine::Routine ShowRaidScore();
  void ShowBestDamage();
  void ShowLoseCause();
  bool closesByItself() const;
  bool isAutoMatch() const;
  void RefreshGamble();
  void RefreshHardcorePoint();
  void UpdateStamp();
  engine::Routine letTapsClose();
  bool isInUse() const;  // a question or a window that was opened from here is open
  engine::Routine closeAtTimeOut();
  void closeFor(std::string_view tapped);  // by the name of its button
  void leaveFor(std::string_view tapped) const;
  engine::Routine CoStartCloseTimer();
  engine::Routine CoAutoMatchTimer();

  const BATTLE_RESULT_PLAYER_INFO& mine() const { return resultInfoList_[myIdx_]; }
  engine::Ref<engine::Object> frame() const;  // what winners see, or losers
  engine::Ref<engine::Object> show(std::string_view path, bool on = true) const;
  void write(std::string_view path, std::string_view text) const;

  engine::Ref<const ingame_main> main_;
  std::vector<BATTLE_RESULT_PLAYER_INFO> resultInfoList_;
  USER_INGAME_QUEST_INFO userIngameQuestInfo_;
  std::vector<std::pair<engine::Ref<widget::Label>, int64_t>> counted_;
  int32_t myIdx_ = 0;
  int32_t playStageLevel_ = 0;
  bool isLeaving_ = false;
  BackButtonController::Item backButtonEvent_;
};
