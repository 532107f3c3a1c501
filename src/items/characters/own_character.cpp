// Puts the character that the player wears below a template's object.
#include "app/game_global.h"
#include "engine/component.h"
#include "items/characters/large_portrait.h"

namespace {

struct OwnCharacter final : engine::Component {
  void enabled() override {
    const int32_t worn = global().EquipInfo.character.iteminfo_char_ID;
    GUICharacterLargePrefab::Create(worn, object(), -1);
  }
};
const engine::ComponentClass<OwnCharacter> ownCharacter{"OwnCharacter"};

}  // namespace
