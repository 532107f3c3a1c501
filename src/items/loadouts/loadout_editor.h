// Sets up a loadout: a tap on a place slides in the list of what may stand there, and a choice fills it. On
// the root of a popup whose template has "size" (frames/loadout_panels), "bg_black", "list_left" and
// "list_right".
//
//   editor().shown = [this] { return shownOf(preset); };
//   editor().offer = [this](LoadoutSlot slot) { return offersFor(slot); };
//   editor().equip = [this](LoadoutSlot slot, const LoadoutItem& item) { return put(preset, slot, item); };
//   editor().Refresh();
#pragma once

#include "items/loadouts/loadout_list.h"
#include "items/loadouts/loadout_panels.h"

class LoadoutEditor : public engine::Component {
 public:
  std::function<ShownLoadout()> shown;
  std::function<Refusal(LoadoutSlot)> whyNot;  // no list opens for that place; may be left out
  std::function<LoadoutOffer(LoadoutSlot)> offer;
  std::function<Refusal(LoadoutSlot, const LoadoutItem&)> equip;     // a refusal leaves the list open
  std::function<void(LoadoutSlot target, LoadoutSlot origin)> swap;  // left out, nothing can be dragged

  void Refresh();
  // What is saved takes the place of the stored loadout, so nothing can be changed until that has been told, or the
  // player has waited for long. If it comes after that, `show` is called again, and leaves what the player has chosen
  // meanwhile.
  engine::Routine awaitStored(std::function<bool()> isTold, std::function<void()> show);
  void choose(LoadoutSlot slot);
  bool closeLists();  // false when none was open
  bool isChoosing() const { return slot_.kind != TournamentItem::None; }
  bool IsItemDragging() const { return isItemDragging_; }

  void started() override;
  void disabled() override { isItemDragging_ = false; }

 private:
  LoadoutPanels& panels() const { return panels_->getOrAdd<LoadoutPanels>(); }
  LoadoutList& list() const {
    return (slot_.kind == TournamentItem::SkillCard ? left_ : right_)->getOrAdd<LoadoutList>();
  }
  void OnEquipItem(const LoadoutItem& item);

  items::Part panels_{this, "size"}, left_{this, "list_left"}, right_{this, "list_right"},
      goBlackCover_{this, "bg_black"}, hint_{this, "label_desc"};
  LoadoutSlot slot_;  // being filled
  bool isItemDragging_ = false, isLoading_ = false;
};
