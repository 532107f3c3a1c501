// A ring of face-down cards, seen from a little above. Whichever the player opens becomes the next of the
// cards that were drawn.
#pragma once

#include "commerce/reveals/spin_drag.h"
#include "items/icons/item_parts.h"
#include "items/owned/skill_card.h"

class DirectGachaSkillCard : public engine::Component {
 public:
  void Show(bool skipsFlight, std::function<void()> frontTapped);
  void HideCardTransform() {
    cards_->setActive(false);
    isClosed_ = true;
  }
  bool IsAbleClick() const { return spin_.isStill() && !IsPlayAnimation(); }

  // The card in front; the ring then stands still until `Reset`.
  engine::Routine open(std::shared_ptr<SkillCard> card, bool isSuperRare);
  engine::Routine Reset();
  // As `open`, but faster, and then the ring moves on by itself. True when the player has skipped it.
  engine::Task<bool> openFast(std::shared_ptr<SkillCard> card, bool isSuperRare);
  engine::Routine HideAllCard();

  void update() override;

 private:
  bool IsPlayAnimation() const { return isClosed_ || camera().playing(); }
  engine::ClipPlayer& camera() const;
  engine::Task<bool> turnFront(std::shared_ptr<SkillCard> card, bool isSuperRare, bool fast);
  void hear(engine::Object& touched, std::optional<size_t> card);
  size_t front() const;
  void place();

  items::Part area_{this, "SpinDragCollider"}, camera_animator_{this, "BG_FOG_LIGHT_CAMERA"},
      cards_{this, "BG_FOG_LIGHT_CAMERA/camera_anim/cards_tr"};
  std::vector<engine::Ref<engine::Object>> choose_card_list_;
  engine::Ref<engine::Object> effect_touch_card_;
  std::function<void()> frontTapped_;
  SpinDrag spin_;
  float check_stop_time_ = 0;
  bool isClosed_ = false;  // the ring takes no input
};
