/*
 * Builds a hidden widget miniature for the board regions that carry a BaseBlockLink and hands it
 * out by block ID. MakeBlocks goes through the regions once and either stacks fixed pictures or
 * copies the region's own sprite renderers. GetHistoryBlock finds nothing until that has run.
 * Showing and hiding a miniature is left to the caller.
 */
#include "match/history/history_block.h"

#include "engine/log.h"
#include "engine/sprite_renderer.h"
#include "match/board_markers.h"
#include "match/core/board_block.h"
#include "widgets/make.h"
#include "widgets/texture.h"

using engine::Object;
using engine::Ref;

namespace {

const engine::ComponentClass<SkillHistoryBlock> registered{"SkillHistoryBlock"};

// Scales places and sizes alike, so the parts of a copy keep fitting together: 1.5 units become
// 150 pixels.
constexpr float pixelsPerUnit = 100;

// Splits at the last slash, so "a/b/c" is picture c of atlas a/b. The depth is counted before the
// child is added, hence the + 1.
widget::Sprite& addPicture(Object& miniature, const std::string& picture) {
  const size_t slash = picture.rfind('/');
  auto& sprite = widget::addSprite(miniature, picture.substr(0, slash), picture.substr(slash + 1),
                                   static_cast<int>(miniature.childCount()) + 1);
  sprite.useNativeSize();
  return sprite;
}

// The signs of the special blocks are in no atlas.
Object& addCopyOf(Object& miniature, const engine::SpriteRenderer& source) {
  if (!source.picture().starts_with("Sprite/")) return addPicture(miniature, source.picture()).object();
  Object& copy = widget::addChild(miniature, "Sprite");
  auto& texture = copy.add<widget::Texture>();
  texture.setPath(source.picture());
  // The copy is already a child here, so the count alone gives the same depths as addPicture: 1
  // for the first, 2 for the second.
  texture.setDepth(static_cast<int>(miniature.childCount()));
  texture.setWidth(static_cast<int>(source.size().x * pixelsPerUnit));
  texture.setHeight(static_cast<int>(source.size().y * pixelsPerUnit));
  return copy;
}

// Copies the pictures of a block, from the farthest to the nearest.
void copyPictures(Object& region, Object& miniature) {
  auto pictures = region.allInChildren<engine::SpriteRenderer>(false);
  const auto buildings = region.findDeep("building_mount");
  const auto mount = region.findDeep("char_mount");
  // Leaves out renderers that are switched off, number signs, and what stands on the two mounts. A
  // region may lack either mount.
  std::erase_if(pictures, [&](const auto& one) {
    const Object& object = one->object();
    return !one->isEnabled() || object.name().find("number") != std::string::npos ||
           (buildings && object.isChildOf(*buildings)) || (mount && object.isChildOf(*mount));
  });
  // Depths follow the order of adding, so z values 0, 2, 1 must be copied as 2, 1, 0. Equal ones
  // keep their order.
  std::ranges::stable_sort(pictures, std::greater(),
                           [](const auto& one) { return one->object().position().z; });
  for (const auto& source : pictures) {
    Object& copy = addCopyOf(miniature, *source);
    const engine::Vec3 place = source->object().position();
    copy.setPosition({place.x * pixelsPerUnit, place.y * pixelsPerUnit, 0});
    copy.setRotation(source->object().rotation());
    copy.setScale(source->object().scale());
  }
}

}  // namespace

void SkillHistoryBlock::fields(engine::FieldVisitor& f) {
  f("PrisonBlockSprite", PrisonBlockSprite);
  f("PrisonBlockNameSprite", PrisonBlockNameSprite);
  f("MiniBattleBlockSprite", MiniBattleBlockSprite);
  f("MiniBattleCoinSprite", MiniBattleCoinSprite);
  f("MiniBattleRSPSprite", MiniBattleRSPSprite);
  f("MiniBattleCNBSprite", MiniBattleCNBSprite);
  f("MiniBattlePenaltySprite", MiniBattlePenaltySprite);
}

void SkillHistoryBlock::MakeBlocks(const std::vector<Ref<Object>>& mapRegions, int32_t miniBattleType) {
  const std::array marks{MiniBattleCoinSprite, MiniBattleRSPSprite, MiniBattleCNBSprite,
                         MiniBattlePenaltySprite};
  for (const Ref<Object>& region : mapRegions) {
    const auto link = region ? region->get<BaseBlockLink>() : nullptr;
    if (!link) continue;
    Object& miniature = widget::addChild(object(), link->blockName);
    if (link->blockType == BoardBlock::BT_PRISON) {
      addPicture(miniature, PrisonBlockSprite);
      addPicture(miniature, PrisonBlockNameSprite);
    } else if (link->blockType == BoardBlock::BT_MINI_BATTLE) {
      addPicture(miniature, MiniBattleBlockSprite);
      // The type is the index into marks: 2 takes the CNB picture, while -1 or 4 falls back to the
      // coin.
      addPicture(miniature,
                 marks[miniBattleType >= 0 && miniBattleType < std::ssize(marks) ? miniBattleType : 0]);
    } else {
      copyPictures(*region, miniature);
    }
    miniature.setActive(false);
    mapHistoryBlocks_[link->GetBlockID()] = miniature;
  }
}

// The result is empty for an unknown ID, so callers have to test it.
Ref<Object> SkillHistoryBlock::GetHistoryBlock(int32_t blockId) const {
  if (const auto found = mapHistoryBlocks_.find(blockId); found != mapHistoryBlocks_.end())
    return found->second;
  engine::logWarning("[GetHistoryBlock] blockId:" + std::to_string(blockId) + " null");
  return {};
}
