// The octopus in the middle of the reef, which blows the bubbles.
#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"
#include "maps/shared/ability_rows.h"
#include "match/board/match_stage.h"
#include "match/board/scenery.h"
#include "match/board/stage_parts.h"
#include "match/buffs/lasting_looks.h"
#include "match/buffs/trails.h"
#include "match/core/theme.h"
#include "match/pieces/buff_effect_control.h"
#include "ui/awaited_motions.h"
#include "ui/find.h"

using engine::Routine;

namespace {

class AquaCrashScenery : public MatchTheme {
 public:
  void created() override {
    main().showState.listen(*this, [this] { playClips(octopus(), inItsMood("idle")); });
    main().at<BubbleIsBlown>(
        *this, [this](BubbleIsBlown bubble) { return PlayAquaBubbleMapBGAnimation(bubble.blockId); });
  }

 private:
  MatchStage::Place octopus() const {
    return stage()._goMapBG ? stage()._goMapBG->find("parts/P_Octopus") : nullptr;
  }

  std::string inItsMood(const std::string& clip) const {
    constexpr int32_t angersOctopus = 33;  // the condition of the ability that says from when on
    const auto* row = tables().GetMapAbilityInfo(MAP_ABILITY_TYPE::MAT_AQUA_CRASH, angersOctopus);
    const int32_t left = main()._remainedCycle;
    const bool hasBegun = left > 0 || main().GetPlayer(main()._currentTurnUserId);
    const bool isAngry = hasBegun && row && limitOf(*row) >= left;
    return isAngry ? clip + "_angry" : clip;
  }

  Routine PlayAquaBubbleMapBGAnimation(int32_t blockId) {
    const auto region = stage().GetRegion(blockId);
    if (!octopus() || !region) co_return;
    co_await stage().GetBlockEffect(blockId)->StartBuffEffect("eff_skill_target_block");
    co_await util::WaitAnimation(octopus(), inItsMood("gimmick"));
    playClips(octopus(), inItsMood("idle"));
    if (const auto mouth = util::FindChildRecursive(*octopus(), "ingame_sprite_background_28_01_9"))
      co_await Trails::of(stage()).StartTrailEffect(mouth->worldPosition(), region->worldPosition(),
                                                    "Effect/Prefab/map/eff_bubble_trail");
    const auto holder = region->find("block_ani");
    const LastingLook& look = *lookOfBuff(BUFF_TYPE::BFT_AQUA_BUBBLE);
    const auto bubble = holder ? childFrom(*holder, look.objectName(), look.templatePath()) : nullptr;
    if (!bubble) co_return;
    bubble->setActive(true);
    co_await util::WaitAnimation(bubble, look.in);
  }
};
const Theme<AquaCrashScenery> registered{MAP_ABILITY_TYPE::MAT_AQUA_CRASH};

}  // namespace
