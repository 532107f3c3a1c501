// What the blocks cost, written over them: all of them while the player has asked for it, and what the next
// throw can reach while a throw is expected. Stands on the match controller's object, after the stage
// and the highlights.
#pragma once

#include "match/core/board_hold.h"

class BoardBlock;
class MatchStage;
class Player;
class ingame_main;

// A moment: what the dice can reach is shown, or no longer. A theme whose own piece is about to walk shows
// that one's reach instead, and sets `isTaken`.
struct ReachAsked {
  bool isShown;
  const std::vector<engine::Ref<engine::Object>>& numbers;
  bool& isTaken;
};

class TollLabels : public engine::Component {
 public:
  bool IsShowBlockTollUI() const { return isShowBlockTollUI_; }
  void ShowBlockTollUI(bool bShow);
  void refreshToll(const BoardBlock& block);  // of a block that has changed, while all tolls are shown
  void redrawReach();  // the board has changed; nothing happens while no reach is shown
  void ToggleShowBlockTollUI() { ShowBlockTollUI(!isShowBlockTollUI_); }

  // The blocks that the dice can reach, numbered; the others lie in the dark. Only in the own turn of an
  // online match.
  void ShowBlockTollUIByDice(bool bShow);
  bool IsShowBlockTollUIByDice() const { return isShowBlockTollUIByDice_; }  // stays while a piece walks
  void showWalk(int32_t steps);  // of an open card, in place of the dice's reach; below 0 back, 0: none
  enum class Risk { none, toll, ruin };
  static void pinNumber(engine::Object& number, const engine::Object& region, int32_t distance, Risk risk);
  void stepAside();                               // hides all tolls and numbers, for a choice on the board
  int64_t tollOf(const BoardBlock& block) const;  // 0: there is none
  static constexpr int slot = 1;                  // of each block's alerts
  static bool isLabel(const engine::Object& alert);
  static bool isTurnCount(const engine::Object& alert);  // says for how long the toll is another one

  void created() override;
  void update() override;

 private:
  struct Reach;
  void followWalks();
  void followTurns();
  void updateButton();
  double paidBy(const Player& payer, const BoardBlock& block) const;  // of the toll, who may have a discount
  bool ruins(const BoardBlock& block, const Player& payer) const;     // who has less than its toll
  void showToll(const BoardBlock& block, bool isDanger, const Player* payer);
  enum class Tolls { all, dangerous };
  void hideToll(const BoardBlock& block, Tolls which, bool immediately = false);
  void hideReach();
  Reach reachOf(const Player& player) const;
  void drawReach(const Player& player, Reach reach);
  bool isDangerous(const BoardBlock& block, const Player& mover) const;
  void makeNumbers();

  engine::Ref<const ingame_main> main_;
  engine::Ref<MatchStage> stage_;
  engine::Ref<engine::Object> button_;
  std::vector<engine::Ref<engine::Object>> movableBlockNumber_;
  bool isShowBlockTollUI_ = false, isShowBlockTollUIByDice_ = false;
  BoardHold walkHold_;         // while a piece is followed
  bool isCardPlayed_ = false;  // the tolls can't be asked for until it is over
  bool isButtonFree_ = true;
  bool isRollHeld_ = false;
  int32_t walk_ = 0;
};
