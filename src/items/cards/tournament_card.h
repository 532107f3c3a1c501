// A skill card's place in a tournament's loadout. Dropped on another one, the two swap.
#pragma once

#include "items/cards/small_card.h"

class ITEM_skillcard_tournament_list : public ITEM_skillcard_small_list {
 public:
  using Swap =
      std::function<void(ITEM_skillcard_tournament_list& target, ITEM_skillcard_tournament_list& origin)>;

  static ITEM_skillcard_tournament_list& at(engine::Object& place) {
    return items::placed<ITEM_skillcard_tournament_list>(place, templatePath);
  }

  void InitializeTournament(std::shared_ptr<SkillCard> skillCard, int32_t slotIndex);  // none: an empty place
  void SetSwapItemCallback(Swap callback) { onSwapCallback_ = std::move(callback); }
  void InvokeSwapCallback(ITEM_skillcard_tournament_list* origin);

  void onDragStart() override;
  void onDragEnd() override;
  void OnFinishMoveSpring() override;
  void ProcessOnDragDropRelease(GUIRuvDragDropItem* targetItem) override;

 protected:
  void onClone(engine::Object& original) override;

 private:
  Swap onSwapCallback_;
};
