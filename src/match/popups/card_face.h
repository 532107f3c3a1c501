// A skill card that a popup of the match only shows: it is nobody's and takes no tap.
#pragma once

#include "engine/object.h"

bool showCardFace(engine::Object& place, int32_t skillID);  // false: no table knows it
