#include "items/loadouts/loadout_editor.h"

#include "engine/broker.h"
#include "engine/until.h"
#include "ui/empty_mark.h"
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

engine::Routine LoadoutEditor::awaitStored(std::function<bool()> isTold, std::function<void()> show) {
  const auto setLoading = [this](bool isLoading) {
    isLoading_ = isLoading;
    for (const char* button : {"btn_ok", "btn_auto", "btn_reset", "btn_my_item"})
      if (const auto found = object().find(button)) found->setActive(!isLoading);
  };
  if (!isTold()) {
    setLoading(true);
    EmptyMark::of(*hint_).isKnown = [self = engine::Ref<LoadoutEditor>(this)] {
      return self && !self->isLoading_;
    };
    constexpr double longest = 30;  // the servers may have nothing to tell of who has stored none
    co_await engine::until(isTold, longest);
    setLoading(false);
  }
  show();
  if (isTold()) co_return;
  co_await engine::until(isTold);
  show();
}

void LoadoutEditor::choose(LoadoutSlot slot) {
  if (isLoading_ || isItemDragging_ || isChoosing() || (whyNot && refused(whyNot(slot)))) return;
  slot_ = slot;
  panels().select(slot);
  goBlackCover_->setActive(true);
  items::onTap(*goBlackCover_, *this, [this] { closeLists(); });
  list().equip = [this](const LoadoutItem& item) { OnEquipItem(item); };
  list().closeTapped = [this] { closeLists(); };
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
