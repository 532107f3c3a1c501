// The castles, the crown and the two cannons on the board.
#include "core/sound_manager.h"
#include "data/records/define_types.h"
#include "data/records/effect_types.h"
#include "data/records/rows_theme_map.h"
#include "data/tables/data_manager.h"
#include "engine/sprite_renderer.h"
#include "maps/fifth/siege.h"
#include "match/board/board_sides.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/buffs/trails.h"
#include "match/core/block_filters.h"
#include "match/core/ingame_main.h"
#include "match/core/theme.h"
#include "match/pieces/buff_effect_control.h"
#include "match/popups/block_card_facts.h"
#include "net/messages/map_camp.h"
#include "text/format.h"
#include "ui/awaited_motions.h"
#include "ui/template_parts.h"

using engine::Routine;
using Kind = Define::MAP5TH_INFO_TYPE;
using State = Define::MAP5TH_INFO_STATE;

namespace {

// Whatever is not red counts as blue, so callers must rule out nobody first.
std::string crownClip(Siege::Side side) {
  return side == Siege::red ? "ingame_5th_crown_red" : "ingame_5th_crown_blue";
}

// Draws the Siege state and never changes it. The whole state is drawn whenever the match is shown
// afresh; after a camp message its motion is played as well, around a redraw of all the blocks.
class SiegeView : public MatchTheme {
 public:
  void created() override;
  void fillBlockInfo(const BlockCardOpens& opens) override;

 private:
  const Siege& siege() const { return main().state<Siege>(); }
  // The colour as stored for the castle, not worked out from its owner. A castle without an entry
  // is nobody's and is shown gray.
  Siege::Side colorOf(int32_t blockId) const {
    return siege().campColors.contains(blockId) ? siege().campColors.at(blockId) : Siege::nobody;
  }
  Routine showChange(P_GC_CAMP_STATE p) const;
  Routine shoot(int32_t cannonId, int32_t targetId) const;
  Routine raiseCrown(int32_t blockId, bool isInForce) const;
  void showBlocks() const;
  void showCastle(int32_t blockId) const;
  void showCannon(int32_t blockId, Siege::Side side) const;
  void showCrown(int32_t blockId) const;
};
const Theme<SiegeView> registered{MAP_ABILITY_TYPE::MAT_5TH};

void SiegeView::created() {
  main().showState.listen(*this, [this] {
    showBlocks();
    // A crown that already stands goes straight to its loop, without the clip that raises it.
    for (const auto& [blockId, crown] : siege().crowns)
      if (crown.tower != Siege::nobody)
        playClips(partOfBlock(stage(), blockId, "block_ani"), crownClip(crown.tower) + "_loop");
  });
  // Must run after the message has been stored, because showChange and what it calls read the new
  // owners, colours and crowns from the state.
  main().after<P_GC_CAMP_STATE>(*this, &SiegeView::showChange);
}

// Filled in for whatever block is opened. One that has no owner or is no castle gets -1, which the
// card has to expect.
void SiegeView::fillBlockInfo(const BlockCardOpens& opens) {
  opens.facts.campOwner = campOwner(main(), opens.block.Id());
  opens.facts.campAbility = GetCampAbilityId(main(), opens.block.Id());
}

Routine SiegeView::showChange(P_GC_CAMP_STATE p) const {
  if (p.infoType == Kind::CANON && p.infoState == State::CANON_SHOOT)
    co_await shoot(p.infoBlockId, p.infoAdditionalValue);
  const auto effects = stage().GetBlockEffect(p.infoBlockId);
  const bool hasNewAbility = p.infoType == Kind::CAMP && p.infoState == State::CAMP_CHANGE_ABILITY;
  if (effects && hasNewAbility)
    effects->StartBuffEffect("Effect/Prefab/ingame/eff_5th_block", 0, {.useFullPath = true});
  // Redraws every block, not just the one in the message: a castle that changes hands also changes
  // the level on the cannons of both sides.
  showBlocks();
  if (p.infoType == Kind::CENTRAL &&
      (p.infoState == State::CENTRAL_WAIT || p.infoState == State::CENTRAL_ACTIVE))
    co_await raiseCrown(p.infoBlockId, p.infoState == State::CENTRAL_ACTIVE);
}

Routine SiegeView::shoot(int32_t cannonId, int32_t targetId) const {
  const auto cannon = stage().GetRegion(cannonId), target = stage().GetRegion(targetId);
  if (!cannon || !target) co_return;
  // Hidden as the shot leaves. The redraw that follows keeps it hidden, since the cannon is among
  // emptyCannons by then.
  showPart(cannon, "boom_mount", false);
  SoundManager::PlayEffect("FX_Ingame_Collapse");
  // The target already has the shooter's colour in the state, so the trail flies in that colour.
  co_await Trails::of(stage()).StartCanonTrailEffect(*cannon, *target, colorOf(targetId),
                                                     "Effect/Prefab/eff_5th_bomb_trail",
                                                     "Effect/Prefab/ingame/eff_5th_bomb");
}

Routine SiegeView::raiseCrown(int32_t blockId, bool isInForce) const {
  const auto crown = siege().crowns.find(blockId);
  // Without a tower there is no side to choose a clip for.
  if (crown == siege().crowns.end() || crown->second.tower == Siege::nobody) co_return;
  const std::string clip = crownClip(crown->second.tower);
  const auto figure = partOfBlock(stage(), blockId, "block_ani");
  // The first clip has to end before the loop starts. For a red crown in force,
  // "ingame_5th_crown_red_act" plays once and "ingame_5th_crown_red_loop" goes on after it.
  co_await util::WaitAnimation(figure, isInForce ? clip + "_act" : clip);
  playClips(figure, clip + "_loop");
}

void SiegeView::showBlocks() const {
  for (const auto& block : main()._blocks) {
    const BoardBlock::Type type = block->BlockType();
    if (type == BoardBlock::BT_CAMP) showCastle(block->Id());
    if (type == BoardBlock::BT_CENTRAL) showCrown(block->Id());
    if (isCanon(*block)) showCannon(block->Id(), sideOfBase(*block) == redStart ? Siege::red : Siege::blue);
  }
}

void SiegeView::showCastle(int32_t blockId) const {
  const auto region = stage().GetRegion(blockId);
  const Siege::Side side = colorOf(blockId);
  // The side has one of three values, so exactly one of these pictures is turned on and the other
  // two are turned off.
  showPart(region, "block_red", side == Siege::red);
  showPart(region, "block_blue", side == Siege::blue);
  showPart(region, "block_gray", side == Siege::nobody);

  const int32_t ability = GetCampAbilityId(main(), blockId);
  const MAP_5TH_DATA* castle = tables()._dicMap5thData.find(ability);
  // The colour is already right at this point; only the sign keeps its old picture. The ability
  // may be -1 here, when no start row names this castle.
  if (!castle) return engine::logErrorOnce("there is no castle " + std::to_string(ability));
  const auto sign = partOfBlock(stage(), blockId, "block_ani/block_tile_name");
  if (!sign) return;
  const auto renderer = sign->get<engine::SpriteRenderer>();
  const auto pictures = sign->get<MultipleSpriteContainer>();
  const std::string picture = pictures ? pictures->GetSprite(castle->pictoName.view()) : "";
  // A sign without its parts, or a picture name that the container does not know, leaves the old
  // picture instead of a blank one.
  if (renderer && !picture.empty()) renderer->setPicture(picture);
}

void SiegeView::showCannon(int32_t blockId, Siege::Side side) const {
  showPart(stage().GetRegion(blockId), "boom_mount", !siege().emptyCannons.contains(blockId));
  const auto level = partOfBlock(stage(), blockId, "block_ani/cannon_level");
  if (!level) return;
  // The level is the number of castles that the cannon's side owns, so it changes without any
  // message about the cannon. With none, the whole sign is hidden.
  const int32_t count = campCount(main(), side);
  level->setActive(count > 0);
  // Padded to two digits: three castles give "cannon_level_03". Just the child with that very name
  // is turned on, so a count without a child of its own shows no number.
  const std::string shown = text::format("cannon_level_{0:00}", count);
  if (const auto pivot = level->find("pivot"))
    for (size_t i = 0; i < pivot->childCount(); ++i)
      pivot->child(i).setActive(pivot->child(i).name() == shown);
}

void SiegeView::showCrown(int32_t blockId) const {
  const auto figure = partOfBlock(stage(), blockId, "block_ani");
  if (!figure) return;
  // A block without an entry gets a default Crown, with nobody on the tower or the ground, and so
  // appears gray.
  const Siege::Crown crown = siege().crowns.contains(blockId) ? siege().crowns.at(blockId) : Siege::Crown();
  showPart(figure, "block_gray_tower", crown.tower == Siege::nobody);
  // Tower and ground are set apart from each other, so while a crown waits the two can show
  // different sides. Setting both colours each time also turns off the side that has lost it.
  for (const Siege::Side side : {Siege::red, Siege::blue}) {
    const std::string name = side == Siege::red ? "block_red" : "block_blue";
    showPart(figure, name, crown.ground == side);
    showPart(figure, name + "_tower", crown.tower == side);
    showPart(figure, name + "_crown", crown.tower == side);
  }
  showPart(figure, "eff_crown_loop", crown.ground != Siege::nobody);
  // The loop started by created or raiseCrown would otherwise run on after the crown is gone.
  if (const auto clips = figure->get<engine::ClipPlayer>(); clips && crown.tower == Siege::nobody)
    clips->stop();
}

}  // namespace
