#pragma once

#include "data/records/rows_map.h"

// Such a charm is told when it wakes. On the board only its owner's side can tell it from a normal one.
inline bool isSpecialCharm(const CHARM_DATA& charm) { return charm.groupID > 0; }
