// The loadout for expeditions: the player's own is set up here, another's can be looked at.
#pragma once

#include "data/records/expedition_records.h"
#include "modes/expedition/rival_loadout.h"

struct ExpeditionEquipArg {
  bool _isMyItem = true;
  USER_EXPEDITION_EQUIP_INFO _myEquipInfo = {};
  rep_expedition_item_info _enemyEquipInfo = {};
};
