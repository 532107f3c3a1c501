#include "items/loadouts/loadout_editor.h"

#include "engine/broker.h"
#include "ui/kit.h"
#include "ui/ui_events.h"

void LoadoutEditor::started() {
  engine::Broker::common().listen<EVENT_TOURNAMENT_EQUIP_ITEM_DRAG>(
      *this, [this](const EVENT_TOURNAMENT_EQUIP_ITEM_DRAG& drag) { isItemDragging_ = drag.IsDragging; });
}

void LoadoutEditor::Refresh() {
  panels().tapped = [this](LoadoutSlot slot) { choose(slot); };
  if (swap) panels().swapped = swap;
  panels().show(shown());
  panels().ClearSelect();
}

void LoadoutEditor::choose(LoadoutSlot slot) {
  if (isItemDragging_ || isChoosing() || (whyNot && refused(whyNot(slot)))) return;
  slot_ = slot;
  panels().select(slot);
  goBlackCover_->setActive(true);
  items::onTap(*goBlackCover_, *this, [this] { closeLists(); });
  list().equip = [this](const LoadoutItem& item) { OnEquipItem(item); };
  list().closed = [this] { closeLists(); };
  list().show(offer(slot));
}

void LoadoutEditor::OnEquipItem(const LoadoutItem& item) {
  if (isChoosing() && !refused(equip(slot_, item))) closeLists();
}

bool LoadoutEditor::closeLists() {
  if (!isChoosing()) return false;
  list().hide();
  slot_ = {};
  goBlackCover_->setActive(false);
  Refresh();
  return true;
}
