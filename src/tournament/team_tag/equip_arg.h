// What the popup for the team tag match's loadout (PopupType::TEAM_TAG_EQUIP) is opened with.
#pragma once

#include "data/records/user_equip.h"

struct TeamTagEquipArg {
  USER_TOURNAMENT_EQUIP_INFO _myEquipInfo;
};
