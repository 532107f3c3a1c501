// Models of dice and characters, and what stands in for those that were not delivered.
#pragma once

#include "engine/clip.h"
#include "engine/object.h"

struct ITEM_CHARACTER;
struct ITEM_DICE;

namespace util {

constexpr std::string_view diceEffects = "Effect/Prefab/dice/";  // the folder of their templates

struct Model {
  std::string path;       // of its template
  bool isCommon = false;  // the common one stands in
};
Model GetDiceResourceObject(std::string_view name);
std::string GetDiceShadowResourceObject(std::string_view name);
// Whether the character's own model is a solid one. It may be missing, and a solid one stands in then.
bool isSolid(const ITEM_CHARACTER& character);
constexpr std::string_view flatClips = "ingame_character_";  // how the names of flat characters' clips begin
std::string characterModelPath(const ITEM_CHARACTER& character, bool isSolid);
Model GetCharacterResourceObject(std::string_view path);
Model characterModel(const ITEM_CHARACTER& character);
Model solidCharacterModel(int32_t characterId);

std::string GetDiceRollBounceEffectPrefab(int32_t diceId, bool isCommon);
// The dice's own clip by `pattern` ("roll_{0}"), or that of the dust machine if `ani` lacks it; empty without
// `ani`.
std::string GetDiceRollAnimation(int32_t diceId, const engine::ClipPlayer* ani, std::string_view pattern,
                                 bool isCommon);

// Where the parts of a pair of dice are hung, left and right; the places may be the same.
struct DicePlaces {
  std::array<engine::Object*, 2> model, tail, bounce, secondBounce;
};
struct DiceRoll {
  std::string swingSound, boundSound, animation;
};
// None when nothing is known of this dice.
std::optional<DiceRoll> CreateDice(const ITEM_DICE& dice, const DicePlaces& places,
                                   const engine::ClipPlayer* rollAnimation);

}  // namespace util

// Marks models of dice that always show the same side up.
struct NoneRotateDice : engine::Component {};
