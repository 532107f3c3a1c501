// What the player has bought of the buffs that the guild's shop sells for matches.
#pragma once

#include "app/game_global.h"
#include "data/tables/table.h"

// Null without any, and when all of its uses are spent.
inline const USER_GUILD_SHOP* heldGuildBuff(int32_t productID) {
  return data::firstWhere(global().EquipInfo.userGuildShop, [&](const USER_GUILD_SHOP& one) {
    return one.productID == productID && one.count > 0;
  });
}
