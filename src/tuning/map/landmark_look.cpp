#include "tuning/map/landmark_look.h"

#include "data/records/rows_map_tuning.h"
#include "data/records/user_items.h"
#include "text/text_of.h"
#include "ui/find.h"
#include "widgets/label.h"
#include "widgets/sprite.h"

using engine::Object;

namespace {

void write(const Object& at, std::string_view path, const std::string& text) {
  if (const auto label = util::GetComponent<widget::Label>(at, path)) label->setText(text);
}
void show(const Object& at, std::string_view path, bool isShown) {
  if (const auto part = util::Find(at, path)) part->setActive(isShown);
}

}  // namespace

namespace tuning {

std::string pictureOf(const BLOCK_ENHANCE_ABILITY_INFO& ability) {
  return "Sprite" + ability.displayResource.str();
}

void showPicture(widget::Sprite& sprite, const ITEM_LANDMARK& row) {
  sprite.setAtlas(row.atlasName.view());
  sprite.setName(row.atlasSpriteName.view());
}

void showCard(Object& card, const ITEM_LANDMARK& row, const USER_ITEM_LANDMARK& owned) {
  for (const auto& [frame, grade] : {std::pair{"card_uncommon", uncommon}, {"card_rare", rare}}) {
    show(card, frame, row.grade == grade);
    write(card, std::string(frame) + "/ItemName/lblItemName", text::of(row.nameIndex.view()));
  }
  const int32_t steps = owned.breakthrough_level();
  show(card, "ascension", steps > 0);
  write(card, "ascension/Label", std::to_string(steps));
  write(card, "level/Label", text::format("Lv.{0}", owned.level));
  if (const auto picture = util::GetComponent<widget::Sprite>(card, "landmark")) showPicture(*picture, row);
}

std::string heldOf(int64_t held, int64_t need, std::string_view enoughColor, std::string_view shortColor) {
  const std::string_view color = held < need ? shortColor : enoughColor;
  return color.empty() ? text::format("{0}/{1}", held, need)
                       : text::format("[{0}]{1}[-]/{2}", color, held, need);
}

}  // namespace tuning
