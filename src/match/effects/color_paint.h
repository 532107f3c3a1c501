// The map of colours: who paints a block gets it shown in their colour, and a brush sweeps over the side of
// the board where somebody has completed a colour. Stands on the match controller's object, after the stage.
#pragma once

#include <array>

#include "engine/component.h"

class BoardBlock;
class MatchStage;
class ingame_main;

class ColorPaint : public engine::Component {
 public:
  // The brush comes for the first completed colour and then for every sixth one.
  void CountMonopoly(const BoardBlock& block, int32_t colorIndex);

  engine::Routine Paint(int32_t blockId, int32_t buffType);  // with the buff that has just come
  void TellTollAbility(int64_t playerID) const;              // of a character whose colours earn more

  void created() override;

 private:
  void guide(int32_t page, int64_t painter);
  void BrushEffect(const BoardBlock& block, int32_t colorIndex);

  engine::Ref<ingame_main> _main;
  engine::Ref<MatchStage> _stage;
  std::array<engine::Ref<engine::Object>, 4> _goColorfulBrush;  // by the colours of the sides, from 1
};
