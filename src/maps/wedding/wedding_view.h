// The bouquet on the board, its slot under the arch with its count and its holder, and the guide's marks.
#pragma once

#include "engine/object.h"
#include "maps/wedding/wedding_model.h"

class MatchStage;

class WeddingView : public engine::Component {
 public:
  void Initialize(MatchStage& stage);
  std::function<void()> OnToolTipClick;
  bool IsToolTipTouchBlock = true;  // false: the slot takes no tap

  void showAsItIs();
  void showCount() const;
  engine::Routine CoSpawnBouquet(BouquetSpawns spawns);
  engine::Routine CoUpdateBouquet(BouquetChanges changes);
  engine::Routine CoMoveToBouquet(BouquetFlies flies);
  engine::Routine CoTakeBouquet(BouquetIsTaken taken);
  engine::Routine CoRunBouquet(BouquetOpens opens);

  void ShowToolTip();
  void HideToolTip() const { toolTip_->setActive(false); }
  void showGuide(const std::vector<int32_t>& blocks);  // in place of the last one

  void update() override;

 private:
  using Place = engine::Ref<engine::Object>;
  const Bouquet& bouquet() const;
  void SetIcon(int32_t abilityId) const;
  void showPlace() const;
  engine::Pending play(std::string_view clip) const;  // of the bouquet that lies on a block
  engine::Pending SlotEffectAsync() const;
  engine::Routine CoBouquetTrail(int32_t fromBlock, int32_t toBlock) const;
  engine::Routine emptySlot() const;
  void placeOwnerInfo() const;
  void closeToolTipOnTouch();
  float zoom() const;
  bool isZoomedIn() const { return zoom() > 1.001f; }

  engine::Ref<MatchStage> stage_;
  Place slot_, bouquet_, bouquetTrail_, bouquetActivate_, ownerInfo_, toolTip_;
  std::vector<Place> enabledEffects_;
  bool isTouchSpent_ = false;  // the touch that is going on has opened or closed the tip
};
