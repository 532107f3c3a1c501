// What may stand in a place of a loadout: an item that the player owns, one that a mode lends to everybody,
// or in somebody else's loadout their own. Lent ones have the highest grade and level, but cards and
// equipment are not transcended: the player's own may be better.
#pragma once

#include "data/records/define.h"
#include "data/records/kinds.h"
#include "items/owned/character.h"
#include "items/owned/goods.h"
#include "items/owned/skill_card.h"

struct LoadoutItem {
  struct Foreign {
    std::shared_ptr<Character> character = {};
    std::shared_ptr<SkillCard> card = {};
    std::shared_ptr<Goods> goods = {};
    std::optional<USER_ITEM_DICE> dice = {};
  };

  int32_t itemType = 0;  // a Define::ITEM_TYPE
  int64_t seq = 0;       // of an owned item; 0 for a lent one
  int32_t id = 0;        // of a lent item, in the catalogue

  std::shared_ptr<const Foreign> foreign = {};  // in place of both: what somebody else has

  static LoadoutItem othersOwn(ItemKind itemType, Foreign item);
  // The same item as somebody else's: the player's own notes and masteries add nothing to it.
  LoadoutItem asOthersOwn() const;

  bool operator==(const LoadoutItem&) const = default;

  // None for an item of another kind, and for one that is gone.
  std::shared_ptr<Character> character() const;
  std::shared_ptr<SkillCard> card() const;
  std::shared_ptr<Goods> goods() const;
  std::optional<USER_ITEM_DICE> dice() const;
  bool isThere() const { return character() || card() || goods() || dice(); }

  // Opens its information; for an owned one that may lead on to the screen of its kind.
  void tellAbout(bool leadsOn = false, bool isSecondDice = false) const;
};
