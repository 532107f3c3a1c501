// Items that a mode lends. They have no serial number, because the player does not own them.
#pragma once

#include "data/records/user_items.h"

struct ITEM_CHARACTER;
struct ITEM_GOODS;

namespace servers {

// At the highest grade and level.
USER_ITEM_CHARACTER lent(const ITEM_CHARACTER& row);
USER_ITEM_GOODS lent(const ITEM_GOODS& row);
USER_ITEM_DICE lentDice(int32_t id);

inline USER_ITEM_SKILL lentCard(int32_t id) { return {.seq = -1, .iteminfo_skill_ID = id, .limittime = -1}; }

}  // namespace servers
