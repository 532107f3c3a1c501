/*
 * Connects objects in the scene with the blocks of the board. The link components are registered
 * by name, fields hands their data to a visitor, and two lookups lead from an object to its link
 * or to the block's name.
 */
#include "match/board_markers.h"

#include "text/text_of.h"

namespace {
const engine::ComponentClass<block_link> link{"block_link"};
const engine::ComponentClass<FairyBlockLink> fairyLink{"FairyBlockLink"};
const engine::ComponentClass<block_deal> deal{"block_deal"};
const engine::ComponentClass<block_resort> resort{"block_resort"};
const engine::ComponentClass<block_camp> camp{"block_camp"};
const engine::ComponentClass<block_mat> mat{"block_mat"};
const engine::ComponentClass<block_guardian> guardian{"block_guardian"};
}  // namespace

// The first id stays: later calls change nothing and get the stored id back.
int32_t BaseBlockLink::SetBlockID(int32_t id) {
  if (blockID_ == -1) blockID_ = id;
  return blockID_;
}

void BaseBlockLink::fields(engine::FieldVisitor& f) {
  f("blockName", blockName);
  f("blockType", blockType);
  f("popupSpriteName", popupSpriteName);
  f("prevBlock", prevBlock);
  f("nextBlock", nextBlock);
  f("byBlock", byBlock);
}

// The link sits two levels above the touched object; if either level is missing, the result is
// null.
engine::Ref<BaseBlockLink> linkOf(const engine::Object& touched) {
  const auto inner = touched.parent();
  const auto block = inner ? inner->parent() : nullptr;
  return block ? block->get<BaseBlockLink>() : nullptr;
}

std::string blockNameAt(const engine::Ref<engine::Object>& place) {
  const auto link = place ? place->get<BaseBlockLink>() : nullptr;
  return link ? text::of(link->blockName) : "";
}
