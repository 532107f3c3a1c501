// Effects on a block, one for each type of buff, so that several buffs are seen at once and each effect goes
// with its own buff. Effects start at once; who wants to can wait until they are over.
//
//   BlockBuffEffectAttacher::on(stage, blockId).StartBuffEffect(BFT_FINAL_BLOW, "eff_skill_Finalblow_2");
#pragma once

#include <map>
#include <span>

#include "engine/object.h"

class MatchStage;

class BlockBuffEffectAttacher : public engine::Component {
 public:
  using Effect = engine::Ref<engine::Object>;
  // Throws for an unknown block.
  static BlockBuffEffectAttacher& on(const MatchStage& stage, int32_t blockId);

  struct How {
    bool bAutoClear = true;      // the effect goes when it is over; else it stays
    bool bAttachParent = false;  // hangs beside the block, not below it
    float delayTime = 0;
    bool useFullPath = false;  // else a name without a folder comes from "Effect/Prefab/skill/"
    engine::Vec3 rotate = {};
    int32_t colorIndex = -1;  // of a player's colour; -1: the effect keeps its own
    bool isDark = false;      // half as bright; only with a colour
    std::string animationPath = {},
                aniStr = {};  // the effect ends with this clip of this part; else with its particles
  };
  engine::Pending StartBuffEffect(int32_t buffType, std::string buffEffectName, How how);
  engine::Pending StartBuffEffect(int32_t buffType, std::string buffEffectName) {
    return StartBuffEffect(buffType, std::move(buffEffectName), {});
  }
  // These stay on the block and move with it. Over when the effect has arrived.
  engine::Pending StartSimpleBuffEffect(int32_t buffType, const std::string& path,
                                        std::string_view aniName = {}, const std::string& aniPath = {});
  engine::Pending StartPirateKnifeBuffEffect(int32_t num);
  engine::Pending StartSelectCityColorGroupBuffEffect();

  engine::Pending ChangeBuffEffectAnimation(int32_t buffType, bool bAutoClear, std::string animationPath,
                                            std::string aniStr);
  Effect ChangeOrAttachBuffEffect(int32_t buffType, const std::string& buffEffectName,
                                  bool bAttachParent = false, bool useFullPath = false);
  Effect GetBuffEffectObject(int32_t buffType) const;
  void ClearBuffEffect(int32_t buffType);

  // --- by the order in which they lie; the last sibling is in front, at depth 0
  void ClearIndexBuffEffect(size_t index);
  void ClearLastBuffEffect() { ClearIndexBuffEffect(buffEffectMap_.size() - 1); }
  void SetBuffDepth(int32_t buffType, int depth) const;
  void SetBuffLastDepth(int32_t buffType) const;

  // --- showing only some of the effects
  void ShowEffectOnce(int32_t buffType) const { ShowBuffTypes({&buffType, 1}); }
  void ShowBuffTypes(std::span<const int32_t> buffTypes) const;

  // --- beside the effect of a type, and gone with it. Always by the full path.
  engine::Pending StartSubBuffEffect(int32_t buffType, std::string effectPath, bool isAutoClear = true);
  void StopSubBuffEffect(int32_t buffType, std::string_view effectPath);
  void ClearSubBuffEffect(int32_t buffType);

 private:
  Effect attach(int32_t buffType, const std::string& path, const std::string& name, engine::Object* parent);
  engine::Routine play(int32_t buffType, std::string name, How how);
  engine::Routine playClip(int32_t buffType, bool bAutoClear, std::string animationPath, std::string aniStr);
  engine::Routine playBeside(int32_t buffType, std::string effectPath, bool isAutoClear);
  void clearIfStill(int32_t buffType, const Effect& effect);

  std::map<int32_t, Effect> buffEffectMap_;
  std::map<int32_t, std::vector<Effect>> subBuffEffect_;
};
