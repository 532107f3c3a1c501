// What the reveals have in common.
#pragma once

#include "data/records/kinds.h"
#include "items/icons/item_parts.h"
#include "widgets/label.h"
#include "widgets/texture.h"

struct GACHA_MALL_INFO;
class SkillCard;

namespace reveals {

// The music is low for as long as one lives.
class QuietMusic {
 public:
  QuietMusic();
  QuietMusic(const QuietMusic&) = delete;
  ~QuietMusic();
};

// A button of "frames/reveal_priced".
class PricedButton {
 public:
  PricedButton(engine::Component* owner, const std::string& path)
      : button(owner, path),
        price(owner, path + "/upgrade/lblPrice"),
        icon(owner, path + "/upgrade/ico_flour") {}
  void show(ItemKind itemType, int64_t value, int32_t itemId = 0) const;

  items::Part button;
  Bound<widget::Label> price;
  Bound<widget::Texture> icon;
};

int32_t starsOf(const SkillCard& card);                                 // 1 to 6, which the clips distinguish
void showFace(engine::Object& place, std::shared_ptr<SkillCard> card);  // shows the card without buttons

int32_t buyCountOf(int32_t mallIndex, int32_t productID);
int64_t nextCardPrice(const GACHA_MALL_INFO& product);
void showBonusToasts(int32_t mallIndex, int32_t productID);  // of the purchase that was just made

}  // namespace reveals
