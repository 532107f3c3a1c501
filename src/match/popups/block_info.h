// Opens the card of a block that is tapped. A tap beside all blocks closes it, and so does a change of what
// it tells. Stands on the match controller's object, after the stage.
#pragma once

#include "engine/component.h"
#include "engine/physics.h"

class MatchStage;
class ingame_main;
class ingame_popup_manager;
class popup_block_info;
struct BaseBlockLink;

class BlockInfo : public engine::Component {
 public:
  bool IsShowBlockInfoPopup() const;
  engine::Routine ShowBlockInfoPopup(engine::Ref<BaseBlockLink> link);  // after the one before it has left
  engine::Routine ShowBlockInfoPopup(int32_t blockID);
  void HideBlockInfoPopup();
  bool isCovered(engine::Vec2 screen) const;  // by a notice or a panel

  void created() override;
  void update() override;

 private:
  bool mayOpen() const;
  engine::Ref<engine::Collider2D> blockAt(engine::Vec2 screen) const;
  void tapped(const engine::Collider2D& block);
  void leave();
  struct Facts {
    int64_t owner = -1, toll = 0;
    int32_t grade = 0;
    bool operator==(const Facts&) const = default;
  };
  Facts factsOf(int32_t blockId) const;

  engine::Ref<const ingame_main> main_;
  engine::Ref<MatchStage> stage_;
  engine::Ref<ingame_popup_manager> popups_;
  engine::Ref<popup_block_info> blockInfoPopup_;
  engine::Ref<engine::Collider2D> pressed_;
  bool pressedNothing_ = false;
  bool isShowBlockInfoPopup_ = false;
  double quietUntil_ = 0;
  int32_t shownBlock_ = -1;
  Facts told_;
};
