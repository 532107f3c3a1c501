// What the tuning screens' templates show of a landmark.
#pragma once

#include "engine/object.h"

struct ITEM_LANDMARK;
struct USER_ITEM_LANDMARK;
namespace widget {
class Sprite;
}

namespace tuning {

constexpr int32_t uncommon = 1, rare = 2;  // grades

void showPicture(widget::Sprite& sprite, const ITEM_LANDMARK& row);
// Shows a landmark's frame, name, level and breakthroughs.
void showCard(engine::Object& card, const ITEM_LANDMARK& row, const USER_ITEM_LANDMARK& owned);
// "12/30", in one colour when there is enough and in another when not.
std::string heldOf(int64_t held, int64_t need, std::string_view enoughColor = "11FF00",
                   std::string_view shortColor = "ff0000");

}  // namespace tuning
