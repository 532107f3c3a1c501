#include "match/buffs/board_shows.h"

#include "match/board/match_stage.h"
#include "match/buffs/trails.h"
#include "match/core/causes.h"

using engine::Routine;
using Block = BoardBlock;

namespace {

const engine::ComponentClass<BoardShows> registered{"BoardShows"};

}  // namespace

BoardShows& BoardShows::of(MatchStage& stage) { return stage.object().getOrAdd<BoardShows>(); }

void BoardShows::created() { stage_ = object().get<MatchStage>(); }

Routine BoardShows::ShowSpecialGiftEvenEffect(int64_t playerID, engine::Vec3 from) {
  for (const auto& block : stage_->main()._blocks) {
    const bool takesNoGift =
        cause::isAnyOf(block->BlockType(), {Block::BT_CENTRAL, Block::BT_CAMP, Block::BT_CANON_ODD,
                                            Block::BT_CANON, Block::BT_MAT, Block::BT_MAT_TOWER});
    if (takesNoGift || block->IsEmpty() || block->Owner() != playerID) continue;
    co_await engine::seconds(0.08);
    Trails::of(*stage_).StartTrailToBlockEffect(from, stage_->GetRegion(block->Id())->worldPosition());
  }
}
