// Shows what a block or a card does to the character, in time with a move or a warp. The server's message
// names the cause as its `eDirection`. The effect of the block itself comes first.
#pragma once

#include "engine/object.h"
#include "engine/routine.h"

class BlockRun;
class RunController;

class RunDirectionCtrl : public engine::Component {
 public:
  enum class ETiming {
    BeforeMove,
    BeforeTeleport,
    AfterMove,
    AfterTeleport,
    BeforeWrapClose  // the character is on the warp's target and not yet to be seen
  };
  using Block = engine::Ref<BlockRun>;

  // On the block where the character is, or during a move where it ends. `preBlockRun`: where a warp began.
  engine::Routine PlayDirection(int32_t eDirection, ETiming eTiming, int32_t distance = 0,
                                Block preBlockRun = {});

  void created() override;

 private:
  engine::Routine PlayCurrentBlockDirection(ETiming eTiming, Block block, int32_t distance);
  engine::Routine PlayRunPictoEffect(int32_t distance) const;
  engine::Routine ShowPushEffectAsync() const;
  engine::Routine FlyPower() const;
  engine::Routine ShowStop() const;
  engine::Routine ShowDevilReset() const;
  engine::Routine ShowWayBack(Block from, Block to) const;
  engine::Ref<engine::Object> onScreen(std::string_view path) const;

  engine::Ref<RunController> runCtrl_;
};
