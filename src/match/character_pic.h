#pragma once

#include "engine/log.h"
#include "engine/object.h"

class ingame_main;
class ITEM_CharacterPic;

namespace util {

// Shows that player on the object's character picture; null when it has none.
inline ITEM_CharacterPic* UpdateCharacterPic(engine::Object& /*targetGO*/, ingame_main&,
                                             int64_t /*playerId*/) {
  engine::notBuilt("ITEM_CharacterPic.Initialize");
  return nullptr;
}

}  // namespace util
