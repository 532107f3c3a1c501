// What is seen of the fairy's road: its blocks, and the fairy on them.
#pragma once

#include "maps/fairy_tale/fairy_tale_model.h"

class MatchStage;
struct ReachAsked;

class FairyRoad : public engine::Component {
 public:
  // Leaves her marked as moving until PlayFinishWrapCo has run, so the two have to be called as a
  // pair.
  engine::Routine PlayStartWrapCo();   // she vanishes,
  engine::Routine PlayFinishWrapCo();  // and is back
  void ShowFinisher();
  void HideFinisher();

  void created() override;
  void update() override;

 private:
  using Place = engine::Ref<engine::Object>;
  // What is kept for one block: its object on the board, the finisher's effect while there is one,
  // and whether it was last darkened.
  struct Stone {
    Place region, finisher = {};
    bool isDark = false;
  };

  const ingame_main& main() const;
  const FairyTaleModel& model() const { return FairyTaleModel::of(main()); }
  bool isFairyTurn() const;
  engine::Vec3 spawnPosition(int32_t id) const;
  void showAsItIs();
  void dress(const FairyTaleBlock& block) const;
  void showChange(FairyBlockChanges change);
  void SetDark(Stone& stone, bool isDark);
  void showReach(const ReachAsked& asked);

  void SetStartBlock(int32_t id) const;
  engine::Routine PlayMoveCo(FairyWalks walk);
  engine::Routine PlayWrapCo(FairyWarps warp);
  engine::Routine playPortal(int32_t id) const;
  void endMove();

  engine::Ref<MatchStage> stage_;
  std::vector<Stone> stones_;  // by id
  // All empty when there is no road. The figure and the dice are children of the creature, so they
  // move along with it.
  Place creature_, figure_, dice_, cursor_;
  // isSuggesting_ is the state update last found, kept to notice a change.
  bool isMoving_ = false, isSuggesting_ = false;
};
