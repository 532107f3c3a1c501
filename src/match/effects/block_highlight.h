// Shows which blocks can be picked: those are lifted and framed, and others may lie in the dark. Nothing of
// the match changes. Stands on the match controller's object, after the stage.
//
//   highlight.VisibleBlockLine({.ownerType = OwnerCode::mine}, true);  // cities and resorts
//   highlight.VisibleBlockLine({}, false);                             // as before
#pragma once

#include "engine/object.h"
#include "match/core/block_filters.h"

class BoardBlock;
class MatchStage;
class ingame_main;

class BlockHighlight : public engine::Component {
 public:
  using Filter = BlockFilter;
  static constexpr float lift = 0.2f;  // of a block that can be picked

  void VisibleBlockLine(const Filter& filter, bool flag);  // the others become dark
  void VisibleDealBlockLineWithColor(bool flag, const std::vector<int32_t>& exclude = {});
  void VisibleBlockLineWithEffect(const Filter& filter, bool flag);  // the others stay as they are
  // Adds to the list what has become dark, for the caller to light again.
  void VisibleBlockLineWithEffectWithDark(const Filter& filter, bool flag,
                                          std::vector<const BoardBlock*>& darkList);

  void frame(const std::vector<int32_t>& blocks, bool flag);  // the others stay as they are
  void clear();                                               // no block is lifted or dark

  void ChangeDark(const BoardBlock& block, bool isDark);
  void ChangeAllBlockDark(bool isDark);
  void VisibleBlockArrow(const BoardBlock* fork);  // if the way branches here; all others are hidden
  engine::Routine ShowBuffSlotTargetBlock(std::vector<int32_t> blockList);  // for a moment

  void created() override;

 private:
  void highlight(const BoardBlock& block, bool flag);
  void highlightWithLight(const BoardBlock& block, bool flag);  // on maps that have lights
  void seatPieces();

  engine::Ref<const ingame_main> main_;
  engine::Ref<MatchStage> stage_;
};

// Makes all pictures below the object half as bright, or as bright as before. GlobalSo names those that are
// left out; so are the pieces that stand there.
void ChangeObjectDark(engine::Object& go, bool isDark);
// What a colour is multiplied with on its way into the dark, and back.
constexpr float darkFactor(bool isDark) { return isDark ? 0.5f : 2; }
