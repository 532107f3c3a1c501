// Pictures in the world that have words on them.
#pragma once

#include "engine/object.h"

// Every picture on or below `obj` whose sheet the language's own folder has as well is taken from there.
void AdjustSpriteRendererLocalizing(engine::Object& obj);
