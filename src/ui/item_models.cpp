#include "ui/item_models.h"

#include "data/records/rows_character.h"
#include "data/records/rows_dice.h"
#include "data/tables/data_manager.h"
#include "engine/assets.h"
#include "engine/random.h"
#include "text/format.h"

namespace util {

using engine::Object;
using engine::Ref;

namespace {

const engine::ComponentClass<NoneRotateDice> registered{"NoneRotateDice"};

// The number in the names of a dice's effects and clips. A dice without a model has those of the common one.
int32_t numberInNames(int32_t diceId, bool isCommon) {
  constexpr int32_t commonDice = 1;
  return isCommon ? commonDice : diceId;
}

void showRandomFace(Object& dice) {
  constexpr engine::Vec3 faces[] = {{90, 0, 0}, {180, 0, 0}, {270, 0, 0},
                                    {0, 0, 90}, {0, 0, 180}, {0, 0, 270}};
  if (!dice.inChildren<NoneRotateDice>(true))
    dice.setAngles(faces[engine::random::range(0, int(std::size(faces)))]);
}

}  // namespace

Model GetDiceResourceObject(std::string_view name) {
  std::string path = "Dice/" + std::string(name);
  if (engine::assets::hasTemplate(path)) return {std::move(path), false};
  return {"Dice/DICE_common", true};
}

std::string GetDiceShadowResourceObject(std::string_view name) {
  std::string path = "Dice/" + std::string(name);
  return engine::assets::hasTemplate(path) ? path : "Dice/DiceShadowMesh_Common_03_Round_L";
}

Model GetCharacterResourceObject(std::string_view path) {
  if (engine::assets::hasTemplate(path)) return {std::string(path), false};
  return {"Character/INGAME_CHARACTER_common", true};
}

bool isSolid(const ITEM_CHARACTER& character) { return character.use3D >= 1; }

std::string characterModelPath(const ITEM_CHARACTER& character, bool isSolid) {
  return (isSolid ? "Character/" : "Prefab/") + character.prefabName.str();
}

Model characterModel(const ITEM_CHARACTER& character) {
  return GetCharacterResourceObject(characterModelPath(character, isSolid(character)));
}

Model solidCharacterModel(int32_t characterId) {
  return GetCharacterResourceObject(text::format("Character/INGAME_CHARACTER_{0:D2}", characterId));
}

std::string GetDiceRollBounceEffectPrefab(int32_t diceId, bool isCommon) {
  return std::string(diceEffects) +
         text::format("dice_effect_bounce_{0:D2}_0", numberInNames(diceId, isCommon));
}

std::string GetDiceRollAnimation(int32_t diceId, const engine::ClipPlayer* ani, std::string_view pattern,
                                 bool isCommon) {
  if (ani == nullptr) return {};
  std::string name = text::format(pattern, numberInNames(diceId, isCommon));
  return ani->has(name) ? name : "dice_dust_compose_dice_3d_roll";
}

std::optional<DiceRoll> CreateDice(const ITEM_DICE& dice, const DicePlaces& places,
                                   const engine::ClipPlayer* rollAnimation) {
  const DICE_PREFAB_DATA* const prefab = tables().GetDicePrefab(dice.itemInfoID);
  if (prefab == nullptr || prefab->prefabName[0].empty()) return {};
  const auto [model, isCommon] = GetDiceResourceObject(prefab->prefabName[0].view());
  const DICE_EFFECT* const effect = tables().GetDiceEffect(dice.itemInfoID, isCommon);
  const auto addEffect = [](const std::string& path, const auto& parents) {
    for (Object* parent : parents) engine::assets::instantiate(path, parent);
  };

  for (Object* parent : places.model)
    if (const Ref<Object> made = engine::assets::instantiate(model, parent)) {
      made->setLayer(parent->layer(), true);
      showRandomFace(*made);
    }
  // The last effects are those of the highest level: each dice is shown at its best.
  if (effect != nullptr && !effect->tailEffectName.back().empty())
    addEffect(std::string(diceEffects) + effect->tailEffectName.back().str(), places.tail);
  if (effect != nullptr && !effect->bounceEffectName.back().empty()) {
    addEffect(GetDiceRollBounceEffectPrefab(dice.itemInfoID, isCommon), places.bounce);
    addEffect(std::string(diceEffects) + effect->bounceEffectName.back().str(), places.secondBounce);
  }
  return DiceRoll{
      "Sound/" + dice.swingSoundName.str(), "Sound/" + dice.boundSoundName.str(),
      GetDiceRollAnimation(dice.itemInfoID, rollAnimation, "dice_dust_compose_dice_3d_roll_{0}", isCommon)};
}

}  // namespace util
