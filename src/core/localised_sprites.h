// Pictures in the scene that contain words.
#pragma once

#include "engine/object.h"

// Replaces every picture on or below `obj` by that of the player's language, if there is one.
void AdjustSpriteRendererLocalizing(engine::Object& obj);
