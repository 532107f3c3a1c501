// The board: a ring of blocks, of which the first is the start.
#pragma once

#include "engine/object.h"

class BlockRun;
class RunEventCtrl;
struct MAP_RUN_INFO;

class WorldMapRunCtrl : public engine::Component {
 public:
  std::vector<engine::Ref<BlockRun>> _blockRuns;  // in their order on the ring
  const MAP_RUN_INFO* _mapRunInfo = nullptr;

  // The blocks move as the steps' clips say, and stand at these places.
  void Initialize(RunEventCtrl& runEventCtrl, std::vector<engine::Vec3> blockRunPositions);
  void Create(const MAP_RUN_INFO& map);
  void ReCreate(const MAP_RUN_INFO& map);  // the same blocks then show its rows
  engine::Ref<BlockRun> ReCreateByHalfHalf(int32_t blockIndex, int32_t changedBlockId);
  engine::Ref<BlockRun> GetBlock(int32_t index) const;

 private:
  void show(BlockRun& block) const;

  std::vector<engine::Vec3> blockRunPositions_;
};

// Plays a clip of its template and is gone after it.
struct WaitAnimationAsync : engine::Component {
  std::string _aniName;

  engine::Pending PlayAnimationAsync(std::string_view clip) const;
  engine::Routine PlayAnimationAsync();
  void fields(engine::FieldVisitor& f) override { f("_aniName", _aniName); }
};
