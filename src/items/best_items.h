// Items at the highest grade and level that their kind reaches, as modes lend them and popups praise them.
// Nobody owns them. Empty for an unknown id.
#pragma once

#include "data/records/user_items.h"

namespace items {

USER_ITEM_CHARACTER bestCharacter(int32_t id);
USER_ITEM_DICE bestDice(int32_t id);
USER_ITEM_GOODS bestGoods(int32_t id);

}  // namespace items
