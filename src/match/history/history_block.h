// Small copies of the board's blocks, made of widgets, to be shown in the history.
#pragma once

#include "engine/object.h"

class SkillHistoryBlock : public engine::Component {
 public:
  // Makes a hidden copy of each block. What players have built is not on it.
  void MakeBlocks(const std::vector<engine::Ref<engine::Object>>& mapRegions, int32_t miniBattleType);
  engine::Ref<engine::Object> GetHistoryBlock(int32_t blockId) const;

  void fields(engine::FieldVisitor& f) override;

 private:
  // "atlas/name" each: these two blocks move on the board, and have pictures that stand still here.
  std::string PrisonBlockSprite, PrisonBlockNameSprite, MiniBattleBlockSprite;
  std::string MiniBattleCoinSprite, MiniBattleRSPSprite, MiniBattleCNBSprite, MiniBattlePenaltySprite;
  std::map<int32_t, engine::Ref<engine::Object>> mapHistoryBlocks_;
};
