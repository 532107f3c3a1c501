// Shows what becomes of the blocks: buildings that rise, fall and turn into ghosts, and the prison. Listens
// to every block and every player, and whoever changes them may wait until it has been seen.
#pragma once

#include <map>
#include <set>

#include "match/core/board_block.h"

class MatchStage;
class Player;

class block_control : public engine::Component {
 public:
  using Place = engine::Ref<engine::Object>;

  void Init(MatchStage& stage);
  void Listen(BoardBlock& block);  // from now on
  void Listen(Player& player);

  // Puts the building of a block up as it stands, without its rise.
  void ShowBuilding(const BoardBlock& block);
  engine::Routine DirectionDestoryBuilding(int32_t blockId);  // smoke, then a ghost

 private:
  engine::Routine DirectionGetBuilding(BoardBlock& block, int64_t pId, bool isDowngrade, int32_t causeType);
  engine::Routine DirectionUpgradeBuilding(BoardBlock& block, int64_t pId);
  engine::Routine DirectionGetResort(BoardBlock& block, int64_t pId);
  engine::Routine DirectionUpgradeResort(BoardBlock& block, int64_t pId, bool preBankruptBlock);
  engine::Routine DirectionClearOwner(BoardBlock& block);
  engine::Routine DirectionBankruptBlock(BoardBlock& block);
  engine::Routine DirectionPrison(Player& player);

  Place building(int32_t blockId) const;  // none while the block is empty
  bool isGhost(const BoardBlock& block) const { return _ghosts.contains(block.Id()); }
  engine::Routine endGhost(const BoardBlock& block);  // its building is about to be somebody's again
  Place build(const BoardBlock& block, int64_t owner, int32_t causeType);
  void addLandmark(engine::Object& building, int64_t owner, int32_t causeType) const;
  void color(const BoardBlock& block, int64_t owner) const;  // -1: nobody's
  void showTopGrade(const BoardBlock& block) const;
  engine::Routine stand(const BoardBlock& block, bool waitAll) const;

  engine::Ref<MatchStage> _stage;
  std::string _buildingPrefab, _resortPrefab;    // that suit the map
  std::set<int32_t> _ghosts;                     // blocks whose building outlived its owner
  std::map<int64_t, int32_t> _prisonCheckCount;  // turns that a prisoner has not sat out yet
};
