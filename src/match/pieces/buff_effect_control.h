// Effects on a piece, a block or the whole board, in four slots: starting one replaces what its slot held.
// They come from "Effect/Prefab/skill/" and are kept for the next time. Each start begins at once; who wants
// to can wait until the effect is over:
//
//   stage.GetBlockEffect(blockId)->StartBuffEffect("eff_skill_Wall", 1, {.bAutoClear = false});  // stays
//   co_await stage.GetCharEffect(playerID)->StartBuffEffect("eff_skill_Push");
#pragma once

#include <array>
#include <map>
#include <optional>

#include "engine/object.h"

class buffEffect_control : public engine::Component {
 public:
  using Effect = engine::Ref<engine::Object>;
  static constexpr int slots = 4;

  struct How {
    bool bAutoClear = true;      // leaves its slot when its particles are gone; else it stays
    bool bAttachParent = false;  // hangs beside this object, not below it
    float delayTime = 0;         // before the slot is taken over
    bool useFullPath = false;    // the name is the template's whole path
    int32_t colorIndex = -1;     // in the colour of a player
    bool isDark = false;         // half as bright; only with a colour
    std::optional<engine::Vec3> pos = {}, rotation = {};  // for an effect that is new here
    std::string aniStr = {};                              // is over with this clip, not with its particles
    std::string subBuffName = {};  // by its full path: plays once beside one that stays
  };
  engine::Pending StartBuffEffect(std::string buffName, int index, How how);
  engine::Pending StartBuffEffect(std::string buffName, int index = 0) {
    return StartBuffEffect(std::move(buffName), index, {});
  }

  // An effect beside that of a slot, and gone with it. Always by the full path.
  engine::Pending StartSubBuffEffect(int parentIndex, std::string effectPath, bool isAutoClear = true);
  void StopSubBuffEffect(int parentIndex, std::string_view effectPath);
  void ClearSubBuffEffect(int parentIndex);

  // A part of the effect in a slot, by its name.
  void ActiveChildBuffEffect(int slot, std::string_view effectName, std::string_view activeEffectName,
                             bool active);
  void ClearBuffEffect(int index = 0);
  // The effect only if it is that one; what is shown beside it goes in any case.
  void ClearBuffEffect(int index, std::string_view effName);
  const Effect& CurBuffEffect(int index = 0) const { return curBuffEffect_.at(index); }
  bool IsShown(int index, std::string_view effName) const;

  // --- for others who hold effects
  static void color(engine::Object& effect, int32_t colorIndex, bool isDark);
  static void putAway(const Effect& effect);  // hidden, with no particle left
  // A hidden one of the list is used again; else a new one joins it.
  static engine::Routine showBeside(engine::Object& parent, std::vector<Effect>& effects,
                                    std::string effectPath, bool isAutoClear);
  static void hideFirst(const std::vector<Effect>& effects, std::string_view effectPath);

 private:
  engine::Routine play(std::string buffName, int index, How how);
  engine::Routine playBeside(int parentIndex, std::string effectPath, bool isAutoClear);

  std::array<Effect, slots> curBuffEffect_;
  std::array<uint32_t, slots> starts_{};  // how often each slot was taken over
  std::map<std::string, Effect, std::less<>> buffEffectMap_;
  std::array<std::vector<Effect>, slots> subBuffEffect_;
};
