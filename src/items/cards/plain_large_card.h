// Nothing in the game uses this: take items/cards/large_card.h.
//
// The large card without what only matches, rare draws and transformations add. Its stars are one picture for
// each grade.
#pragma once

#include "items/cards/large_card.h"

class ITEM_skillcard_large_list : public ITEM_skillcard_large_list_new {
 public:
  static ITEM_skillcard_large_list& at(engine::Object& place) {
    return items::placed<ITEM_skillcard_large_list>(place, "Prefab/SKILLCARD_LARGE_LIST");
  }
  bool OnlyInfo = false;  // the tooltip describes the card as one that nobody owns

  using ITEM_skillcard_large_list_new::Initialize;
  void Initialize(std::shared_ptr<SkillCard> skillCard) override;
  void ProcessOnDragDropRelease(GUIRuvDragDropItem* targetItem) override;
  void disabled() override { ITEM_large_list::disabled(); }  // its tooltip stays open

 private:
  void SetInfo() override;

  BoundList<engine::Object> dicGoStar_{this, "{2..6}star"}, starBacks_{this, "{2..6}star/Background"};
};
