#include "match/effects/block_highlight.h"

#include "data/settings/global_so.h"
#include "data/settings/settings_asset.h"
#include "engine/sprite_renderer.h"
#include "match/board/board_habits.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/core/match_rules.h"
#include "match/core/match_views.h"
#include "match/core/theme_trait.h"
#include "match/pieces/buff_effect_control.h"
#include "match/pieces/ingame_character.h"
#include "match/team_colors.h"
#include "ui/find.h"
#include "widgets/sprite.h"

using engine::Object;
using engine::Routine;
using engine::Vec3;
using Block = BoardBlock;

namespace {

const engine::ComponentClass<BlockHighlight> registered{"BlockHighlight"};
const MatchView<BlockHighlight> matchView{ViewOrder::blockHighlight};

bool has(const std::vector<int32_t>& list, int32_t value) {
  return std::ranges::find(list, value) != list.end();
}

bool hasLight(const ingame_main& main) { return themeTrait<BoardHabits>(main).lightsChoices; }

}  // namespace

void BlockHighlight::created() {
  main_ = ingame_main::of(*this);
  stage_ = object().get<MatchStage>();
}

// --- highlighting

void BlockHighlight::highlight(const Block& block, bool flag) {
  const auto region = stage_->GetRegion(block.Id());
  const auto line = stage_->GetRegionLine(block.Id());
  if (!region || !line || line->active() == flag) return;
  region->setPosition(region->position() + Vec3(0, flag ? lift : -lift));
  line->setActive(flag);
}

void BlockHighlight::highlightWithLight(const Block& block, bool flag) {
  highlight(block, flag);
  if (!hasLight(*main_)) return;
  if (const auto light =
          keptOnBlock(*stage_, block.Id(), "eff_champion_superplay_selection", "Effect/Prefab/ingame/"))
    light->setActive(flag);
}

void BlockHighlight::seatPieces() {
  for (const auto& player : main_->_players) {
    const auto piece = stage_->GetIngameCharacter(player->PlayerID());
    const auto mount = stage_->GetMount(player->CurrentBlockId());
    if (piece && mount) piece->object().setWorldPosition(mount->worldPosition());
  }
}

void BlockHighlight::VisibleBlockLine(const Filter& filter, bool flag) {
  for (const auto& block : main_->_blocks) {
    const bool isPicked = passes(*main_, *block, filter, OwnerCodes::line);
    ChangeDark(*block, !isPicked);
    if (isPicked) highlight(*block, flag);
  }
  seatPieces();
}

void BlockHighlight::VisibleDealBlockLineWithColor(bool flag, const std::vector<int32_t>& exclude) {
  for (const auto& block : main_->_blocks) {
    const bool isPicked = block->BlockType() == Block::BT_DEAL && !has(exclude, block->Id());
    ChangeDark(*block, !isPicked);
    if (!isPicked) continue;
    const auto line = stage_->GetRegionLine(block->Id());
    const auto tile = line ? util::FindChildRecursive(*line, "eff_tile") : nullptr;
    if (const auto sprite = tile ? tile->get<widget::Sprite>() : nullptr)
      sprite->setColor(MatchStage::GetBlockGroupColor(flag ? block->Group() : -1));
    highlight(*block, flag);
  }
  seatPieces();
}

void BlockHighlight::VisibleBlockLineWithEffect(const Filter& filter, bool flag) {
  for (const auto& block : main_->_blocks)
    if (!isThemePlace(*block) && passes(*main_, *block, filter, OwnerCodes::effect))
      highlightWithLight(*block, flag);
  seatPieces();
}

void BlockHighlight::VisibleBlockLineWithEffectWithDark(const Filter& filter, bool flag,
                                                        std::vector<const Block*>& darkList) {
  for (const auto& block : main_->_blocks) {
    if (isThemePlace(*block)) continue;
    if (passes(*main_, *block, filter, OwnerCodes::dark)) {
      highlightWithLight(*block, flag);
    } else if (flag && !block->IsDark) {
      ChangeDark(*block, true);
      darkList.push_back(block.get());
    }
  }
  seatPieces();
}

void BlockHighlight::frame(const std::vector<int32_t>& blocks, bool flag) {
  for (const int32_t id : blocks) highlight(main_->ExpectBlock(id), flag);
  seatPieces();
}

void BlockHighlight::clear() {
  VisibleDealBlockLineWithColor(false);
  VisibleBlockLine({}, false);
  if (hasLight(*main_)) VisibleBlockLineWithEffect({}, false);
}

// --- light and dark

void ChangeObjectDark(Object& go, bool isDark) {
  const auto holder = go.find("block_ani");
  const auto mount = holder ? util::FindChildRecursive(*holder, "char_mount") : nullptr;
  const auto shade = holder ? holder->find("shade") : nullptr;  // keeps the dark block from looking brown
  if (shade) shade->setActive(isDark);
  const auto& ignored = util::LoadSo<GlobalSo>().IgnoreChangeObjectDark;
  const float factor = darkFactor(isDark);
  for (const auto& sprite : go.allInChildren<engine::SpriteRenderer>(true)) {
    if (mount && sprite->object().isChildOf(*mount)) continue;
    if (shade.get() == &sprite->object()) continue;
    if (const auto own = sprite->object().get<ModifyColor>(); own && own->_isIgnoreDark) continue;
    if (std::ranges::find(ignored, sprite->object().name()) != ignored.end()) continue;
    const engine::Color color = sprite->color;
    // Darkened pictures are no brighter than that. A brighter one was put there, or coloured, in the dark.
    if (!isDark && std::max({color.r, color.g, color.b}) > darkFactor(true)) continue;
    sprite->color = {color.r * factor, color.g * factor, color.b * factor, color.a};
  }
}

void BlockHighlight::ChangeDark(const Block& block, bool isDark) {
  const auto region = stage_->GetRegion(block.Id());
  if (!region || std::exchange(block.IsDark, isDark) == isDark) return;
  ChangeObjectDark(*region, isDark);
}

void BlockHighlight::ChangeAllBlockDark(bool isDark) {
  for (const auto& block : main_->_blocks) ChangeDark(*block, isDark);
}

void BlockHighlight::VisibleBlockArrow(const BoardBlock* fork) {
  for (const auto& block : main_->_blocks) {
    const auto region = block->By() ? stage_->GetRegion(block->Id()) : nullptr;
    const auto arrow = region ? util::FindChildRecursive(*region, "effect_forked_lord_arrow") : nullptr;
    if (arrow) arrow->setActive(block.get() == fork);
  }
}

Routine BlockHighlight::ShowBuffSlotTargetBlock(std::vector<int32_t> blockList) {
  std::erase(blockList, -1);
  if (blockList.empty()) co_return;
  for (const auto& block : main_->_blocks) {
    const bool isTarget = has(blockList, block->Id());
    ChangeDark(*block, !isTarget);
    const auto region = isTarget ? stage_->GetRegion(block->Id()) : nullptr;
    if (!region) continue;
    region->setPosition(region->position() + Vec3(0, lift));
    if (const auto effects = stage_->GetBlockEffect(block->Id()))
      effects->StartBuffEffect("Effect/Prefab/ingame/eff_Hologram_block", 0, {.useFullPath = true});
  }
  co_await engine::seconds(2.5f);
  for (const auto& block : main_->_blocks) {
    ChangeDark(*block, false);
    const auto region = has(blockList, block->Id()) ? stage_->GetRegion(block->Id()) : nullptr;
    if (region) region->setPosition(region->position() - Vec3(0, lift));
  }
}
