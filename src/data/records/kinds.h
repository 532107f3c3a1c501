// The kinds that functions are asked about most often.
#pragma once

#include "core/kind_of.h"
#include "data/records/define.h"

using ItemKind = KindOf<Define::ITEM_TYPE>;
using PlayKind = KindOf<Define::PLAY_TYPE>;
using DecoKind = KindOf<Define::DECO_TYPE>;
