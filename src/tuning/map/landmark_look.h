// What the tuning screens' templates show of landmarks and of a city's ability.
#pragma once

#include "data/records/rows_map_tuning.h"
#include "engine/object.h"

struct USER_ITEM_LANDMARK;
namespace widget {
class Sprite;
}

namespace tuning {

constexpr int32_t uncommon = ITEM_LANDMARK::uncommon, rare = ITEM_LANDMARK::rare;  // grades

std::string pictureOf(const BLOCK_ENHANCE_ABILITY_INFO& ability);
void showPicture(widget::Sprite& sprite, const ITEM_LANDMARK& row);
// Shows a landmark's frame, name, level and breakthroughs.
void showCard(engine::Object& card, const ITEM_LANDMARK& row, const USER_ITEM_LANDMARK& owned);
// "12/30", in one colour when there is enough and in another when not.
std::string heldOf(int64_t held, int64_t need, std::string_view enoughColor = "11FF00",
                   std::string_view shortColor = "ff0000");

}  // namespace tuning
