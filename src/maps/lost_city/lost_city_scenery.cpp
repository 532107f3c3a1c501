// The disc over the temple, which tells what the shifting stones turn into.
#include "core/sound_manager.h"
#include "data/records/effect_types.h"
#include "engine/sprite_renderer.h"
#include "match/board/block_signs.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/board/toll_markers.h"
#include "match/core/theme.h"
#include "net/messages/match_board.h"
#include "ui/awaited_motions.h"

namespace {

class LostCityScenery : public MatchTheme {
 public:
  void created() override {
    main().before<P_GC_CHANGE_BLOCK_TYPE>(*this, [this](const P_GC_CHANGE_BLOCK_TYPE& p) {
      // Only the first entry's type is shown, so a message with five blocks still plays one clip.
      // An empty list has to leave here, before index 0 is read.
      if (p.blockList.empty()) return;
      // An earlier show may still be waiting for its clip. It is ended first, or it would later
      // hide the display that the new one has switched on.
      showing_.end();
      showing_ = start(ProcessRandomBlockEffect(p.blockList[0].blockType));
    });
  }

 private:
  engine::Routine ProcessRandomBlockEffect(int32_t changeBlockType) {
    constexpr const char* colors[] = {"yellow", "gray", "black"};  // by BlockMood
    const auto display =
        childFrom(*stage()._particleEffectRoot, "eff_map_lostcity", "Effect/Prefab/ingame/eff_map_lostcity");
    const auto disc = display ? display->find("lostcity_random_block_center") : nullptr;
    // Without a display the disc is null as well, so this one check covers both.
    if (!disc) co_return;
    if (const auto sign = disc->find("lostcity_random_block_center/pictogram"))
      sign->get<engine::SpriteRenderer>()->setPicture(signOfBlockType(changeBlockType));
    SoundManager::PlayEffect("FX_Lostcity_Change");
    display->setActive(true);
    // The mood is the index, so the names must keep the order of BlockMood.
    const std::string color = colors[static_cast<size_t>(moodOfChangeTo(changeBlockType))];
    co_await util::WaitAnimation(disc, "anim_lostcity_center_block_" + color);
    display->setActive(false);

    // Reached only after the clip has ended, so the number on the stone changes once the disc is
    // gone.
    const auto stone = stage().GetRegion(BoardBlock::BT_BUFF_BLOCK);
    if (const auto number = stone ? stone->inChildren<BuffBlockMultiple>(true) : nullptr)
      number->UpdateMultiplyValue();
  }

  engine::RoutineHandle showing_;
};
const Theme<LostCityScenery> registered{MAP_ABILITY_TYPE::MAT_LOST_CITY};

}  // namespace
