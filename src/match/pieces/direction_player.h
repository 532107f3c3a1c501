// Walks a player's piece over the board, block by block, whenever the player moves. The way is the model's
// (WayAhead). Each step is a clip of its template, whose events call the DL_ methods.
#pragma once

#include "engine/clip.h"

class BoardBlock;
class MatchStage;
class Player;
class ingame_character;

class direction_player : public engine::Component {
 public:
  void Init(const Player& player, MatchStage& stage);  // hears of the player's moves from now on

  // --- for the clips
  void DL_CharacterAnimation(std::string name);
  void DL_CurrentRegionAnimation(std::string name);
  void DL_NextRegionAnimation(std::string name);
  void DL_MoveCharacterPositionToNextRegion(float time);
  void DL_AttachCharacterToCurrentRegion();
  void DL_AttachCharacterToNextRegion();
  void DL_DetachCharacterFromCurrentRegion();
  void DL_DetachCharacterFromNextRegion();

 private:
  struct Walk;
  engine::Routine OnMoveForward(const Player& player, int32_t distance, int32_t causeType);
  engine::Routine OnMoveBackward(const Player& player, int32_t distance, int32_t causeType);
  void showFork(bool on) const;

  engine::Routine walk(const Player& player, int32_t distance, int32_t causeType, bool forward);
  engine::Routine finish(Walk& walk);
  // Each begins what comes with the step, and returns the step's clip.
  std::string beginStep(Walk& walk, const BoardBlock& next);
  std::string beginLastStep(Walk& walk, const BoardBlock& next);
  bool meetObstacles(Walk& walk, const BoardBlock& at) const;
  void slide(Walk& walk, const BoardBlock& at) const;
  void warnOfBuffs(const BoardBlock& next) const;
  void affectOnTheWay(const Walk& walk, const BoardBlock& block) const;
  void welcome(const BoardBlock& at) const;
  bool isOpponent(int64_t playerID) const;
  void ProcessPassPrison(int32_t blockId) const;
  void hideSlidingEffect(const ingame_character& piece) const;
  engine::Pending play(std::string_view clip) const;

  engine::Ref<MatchStage> stage_;
  int64_t id_ = -1;
};
