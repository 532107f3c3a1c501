/*
 * Sets the special parts of six maps in motion when the match opens, and plays a part's motion
 * again when a buff of its ability acts. LivingBlocks::open() chooses by the map's ability, while
 * PlayMapAbilityBuffDirection() is called from outside with the buff's type. Both find ships and
 * statue through the same small lookups, which search the board anew each time, so no reference to
 * a part is kept. A missing part comes back as null.
 */
#include "maps/shared/living_blocks.h"

#include "data/records/effect_types.h"
#include "maps/shared/map_phase.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/core/theme.h"
#include "match/core/theme_trait.h"
#include "match/effects/move_effects.h"
#include "match/pieces/alert_control.h"
#include "ui/awaited_motions.h"
#include "ui/find.h"

using engine::Routine;
using Block = BoardBlock;
using Place = MatchStage::Place;
using enum MAP_ABILITY_TYPE::Type;

// Null when the board has no block of that type; callers hand the result to playClips() as it is,
// or test it before they reach into it.
Place partOfFirst(const MatchStage& stage, Block::Type type, std::string_view path) {
  const Place region = stage.GetRegion(type);
  return region ? region->find(path) : nullptr;
}

namespace {

Place navyOf(const MatchStage& stage) {
  return partOfFirst(stage, Block::BT_GOOD_CROSS, "block_ani/marin_block");
}
Place piratesOf(const MatchStage& stage) {
  return partOfFirst(stage, Block::BT_BAD_CROSS, "block_ani/pirate_block");
}
// Searched by name at any depth of the block, unlike the ships, which have a fixed path.
Place statueOf(const MatchStage& stage) {
  const Place region = stage.GetRegion(Block::BT_LEVEL_UP);
  return region ? region->findDeep("mystery_statue") : nullptr;
}

class LivingBlocks : public MatchTheme {
 public:
  Routine open(bool isRestored) override;

 private:
  Routine launchShips() const;
  Routine wakeMansion() const;
  void startSummer() const;
};
// An ability listed here also needs a case in open(); without one it falls to the default and
// nothing moves.
const Theme<LivingBlocks> registered{MAT_NAVY,          MAT_MYSTERY_MANSION, MAT_DUVEV,
                                     MAT_SUMMER_SPORTS, MAT_CHAMPION,        MAT_CASTLE};

// Leaves aside whether the match is restored, so the opening plays in either case.
Routine LivingBlocks::open(bool) {
  switch (mapAbilityOf(main())) {
    case MAT_NAVY:
      co_return co_await launchShips();
    case MAT_MYSTERY_MANSION:
      co_return co_await wakeMansion();
    case MAT_DUVEV:
      if (const Block* wheel = main().GetBlock(Block::BT_ROULETTE))
        co_await playOnBlock(stage(), wheel->Id(), "eff_roulette_start");
      co_return;
    case MAT_SUMMER_SPORTS:
      co_return startSummer();
    case MAT_CHAMPION:
      if (const Block* gate = main().GetBlock(Block::BT_SELECT_TELEPORT))
        co_await playOnBlock(stage(), gate->Id(), "eff_champion_superplay_on");
      co_return;
    case MAT_CASTLE:
      co_return playClips(stage()._goMapBG ? stage()._goMapBG->find("chain") : nullptr, "chain_idle");
    default:
      co_return;
  }
}

Routine LivingBlocks::launchShips() const {
  const Place navy = navyOf(stage()), pirates = piratesOf(stage());
  // Comes before the clips, which would not be seen on a ship that is switched off.
  for (const Place& ship : {navy, pirates})
    if (ship) ship->setActive(true);
  for (const auto& [type, alert] : {std::pair(Block::BT_GOOD_CROSS, "INGAME_STATUS_ALERT_NAVY"),
                                    std::pair(Block::BT_BAD_CROSS, "INGAME_STATUS_ALERT_PIRATE")})
    if (const Block* block = main().GetBlock(type))
      stage().GetBlockAlert(block->Id())->OnShowAlert(alert, 3.0f);
  playClips(navy, "ingame_event_map_marin_block_open");
  // Only the pirates' clip is waited for; both ships go over to their idle clips when it ends.
  co_await util::WaitAnimation(pirates, "ingame_event_map_pirate_block_open");
  playClips(navy, "ingame_event_map_marin_block_idle");
  playClips(pirates, "ingame_event_map_pirate_block_idle");
}

Routine LivingBlocks::wakeMansion() const {
  const Place statue = statueOf(stage());
  const Place prison = partOfFirst(stage(), Block::BT_PRISON, "block_ani/ingame_object_prison_mystery");
  // The two open together or not at all, as both clip players are reached into here. If one part
  // is missing, the other still gets its idle clip below.
  if (statue && prison) {
    util::Animations both;
    both.emplace_back(statue->get<engine::ClipPlayer>(), "ingame_object_statue_mystery_open");
    both.emplace_back(prison->get<engine::ClipPlayer>(), "ingame_object_prison_mystery_start");
    co_await util::WaitAnimations(std::move(both), false);
  }
  playClips(prison, "ingame_object_prison_mystery_stand");
  playClips(statue, "ingame_object_statue_mystery_idle");
}

// Waits for nothing, so the prison and all the buff regions start together and the opening goes on
// at once.
void LivingBlocks::startSummer() const {
  playClips(partOfFirst(stage(), Block::BT_PRISON, "block_ani/FISHING"),
            "ingame_summer_prison_fishing_start");
  for (const auto& block : main()._blocks) {
    if (block->BlockType() != Block::BT_REGION_BUFF) continue;
    playOnBlock(stage(), block->Id(), "eff_summer_start");
    dolphinJumps(stage(), block->Id());
  }
}

}  // namespace

// The idle clip given along with each use clip is the one the opening leaves that part in. Any
// other buff type does nothing.
void PlayMapAbilityBuffDirection(const MatchStage& stage, int32_t curBuffType) {
  if (curBuffType == MAP_ABILITY_BUFF::MABT_NAVY_SUPPORT)
    playClips(navyOf(stage), "ingame_event_map_marin_block_use", {"ingame_event_map_marin_block_idle"});
  if (curBuffType == MAP_ABILITY_BUFF::MABT_PIRATE_COUNTER)
    playClips(piratesOf(stage), "ingame_event_map_pirate_block_use", {"ingame_event_map_pirate_block_idle"});
  if (curBuffType == MAP_ABILITY_BUFF::MABT_MYSTERY_SUPPORT)
    playClips(statueOf(stage), "ingame_object_statue_mystery_use", {"ingame_object_statue_mystery_idle"});
}
