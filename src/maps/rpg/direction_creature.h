// Walks a creature of the map over the board. It steps from block to block like a player's piece, but the
// blocks do nothing to it.
#pragma once

#include "engine/object.h"

class MatchStage;
class ingame_character;

class direction_creature : public engine::Component {
 public:
  // A new creature from that template, standing on the block.
  static engine::Ref<direction_creature> JoinCreature(MatchStage& stage, const std::string& path,
                                                      int32_t blockId);

  const engine::Ref<ingame_character>& creature() const { return ic_; }
  void putOn(int32_t blockId) const;
  engine::Routine OnMoveForward(int32_t destBlockId) { return walk(destBlockId, true); }
  engine::Routine OnMoveBackward(int32_t destBlockId) { return walk(destBlockId, false); }

  // --- for the clips
  void DL_CharacterAnimation(std::string name);
  void DL_NextRegionAnimation(std::string name);
  void DL_MoveCharacterPositionToNextRegion(float time);
  void DL_AttachCharacterToNextRegion();
  void DL_DetachCharacterFromCurrentRegion();

 private:
  engine::Routine walk(int32_t destBlockId, bool isForward);
  engine::Pending play(const std::string& clip) const;
  void AttachDestMarkToRegion(int32_t blockId, bool isForward);
  void DetachDestMarkFromRegion();

  engine::Ref<MatchStage> stage_;
  engine::Ref<ingame_character> ic_;
  engine::Ref<engine::Object> goCreatureArrow_;
  int32_t stepsLeft_ = 0;  // after the one that it takes
};
