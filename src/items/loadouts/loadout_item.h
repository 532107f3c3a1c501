// What may stand in a place of a loadout: an item that the player owns, or one that a mode lends to
// everybody, which is at its best.
#pragma once

#include "data/records/define.h"
#include "items/owned/character.h"
#include "items/owned/goods.h"
#include "items/owned/skill_card.h"

struct LoadoutItem {
  int32_t itemType = 0;  // a Define::ITEM_TYPE
  int64_t seq = 0;       // of the owned one,
  int32_t id = 0;        // or else of the catalogue

  bool operator==(const LoadoutItem&) const = default;

  // None for an item of another kind, and for one that is gone.
  std::shared_ptr<Character> character() const;
  std::shared_ptr<SkillCard> card() const;
  std::shared_ptr<Goods> goods() const;
  std::optional<USER_ITEM_DICE> dice() const;
  bool isThere() const { return character() || card() || goods() || dice(); }

  void tellAbout() const;  // opens its information
};
