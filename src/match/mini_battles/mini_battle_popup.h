// A short game between the player who stopped on its block, the examiner, and the others. The popup lets the
// player at this device choose once and plays what the server makes of it. Each kind of game derives from it.
#pragma once

#include "match/board/match_stage.h"
#include "net/messages/match_mini_battles.h"
#include "ui/template_class.h"

class popup_mini_battle : public engine::Component {
 public:
  virtual void Init(MatchStage& stage, const P_GC_ON_MINI_BATTLE& message);
  virtual engine::Routine Show() = 0;
  engine::Pending choose(int32_t select);  // the player's choice, or the server's for them
  // Ends the choosing, and the showing of a choice that has just been made.
  engine::Pending judge(const P_GC_MINI_BATTLE_RESULT& result);
  virtual void ShowEmoticon(int64_t /*playerId*/, int32_t /*type*/, bool /*directCall*/) {}
  engine::Routine Close();

  bool offers(int32_t select) const { return select >= 0 && select < std::ssize(choices_); }
  // What the server has chosen for one player must not take the choice from another.
  bool isChoiceOf(int64_t playerId) const {
    return !mayChoose() || !main().GetPlayer(playerId) || main().IsLocalPlayer(playerId);
  }

 protected:
  using Place = engine::Ref<engine::Object>;
  const ingame_main& main() const { return stage_->main(); }

  virtual engine::Routine SelectIndex(int32_t select) = 0;
  virtual engine::Routine ProcessResult(P_GC_MINI_BATTLE_RESULT result) = 0;

  // --- who takes part
  // Who sits on the near side of the table: the viewer, or for a spectator the player of the first panel.
  const Player* nearPlayer() const;
  bool isNear(int64_t playerId) const { return nearPlayer() && nearPlayer()->PlayerID() == playerId; }
  bool isOnlooker() const;  // watches, or is bankrupt
  std::vector<const Player*> opponents() const;
  bool examinerHasRewardAbility() const;           // told to the examiner only
  bool mayGoBankrupt(const Player& player) const;  // by losing this game
  int64_t mapReward() const;                       // what the winner gets where the map's ability pays it

  // --- the choice
  void RegisterCoinEvent(std::vector<Place> choices);  // in the order of their numbers
  void enableChoices(bool on) const;
  virtual bool mayChoose() const { return isPlayer_; }
  virtual void endChoosing();
  void startClock();
  virtual Place showClock();  // with a label "time_num"

  // --- parts of the template
  Place part(std::string_view path) const;
  static void show(const Place& root, std::string_view path, bool on);
  void show(std::string_view path, bool on) const { show(object(), path, on); }
  static void write(const Place& root, std::string_view path, const std::string& text);
  void write(std::string_view path, const std::string& text) const { write(object(), path, text); }
  engine::Pending play(std::string_view clip) const;
  engine::Pending play(std::string_view path, std::string_view clip) const;

  void SetPlayerPortrait(const Player& player, const Place& portrait, const Place& name) const;
  engine::Routine MovePlayerPortrait(const Player& player, Place portrait);
  void showWhoMayGoBankrupt(const Place& grid) const;  // for who watches

  engine::Ref<MatchStage> stage_;
  int64_t examinerID_ = 0;
  bool isExaminer_ = false;  // the examiner's side is shown
  bool isPlayer_ = true;     // somebody at this device chooses
  int32_t curParticipantCount_ = 0;
  int32_t multiplyValueByDice_ = 1;
  int32_t curMultiplyValueNum_ = 1;
  int64_t curMiniBattleSuccessReward_ = 0;  // goes to the examiner from each player who loses
  int64_t curMiniBattleFailReward_ = 0;     // goes from the examiner to each player who wins
  int32_t select_ = -1;
  Place goTimeCount_;

 private:
  engine::Routine CheckTime();
  void SelectCoin(int32_t select);

  std::vector<Place> choices_;
  bool isClosing_ = false;
};
