#include "collection/shared/capacity.h"

#include "core/sound_manager.h"
#include "items/owned/inventory.h"
#include "text/text_of.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"

namespace collection {

void showCapacity(widget::Label& label, size_t owned, int32_t room) {
  const auto count = static_cast<int64_t>(owned);
  label.setText(text::of(count < room ? "SKILL_COUNT" : "SKILL_COUNT_MAX", count, room));
}

static bool isLargest(InventoryKind kind) {
  if (kind == InventoryKind::CHARACTER) return Character::IsMaxLevelInventory();
  if (kind == InventoryKind::GOODS) return Goods::IsMaxLevelInventory();
  return SkillCard::IsMaxLevelInventory();
}

void offerMoreRoom(InventoryKind kind) {
  if (isLargest(kind)) return PopupManager::ShowToastID("GOODS_EXTEND_INVEN_ERROR1");
  PopupManager::ShowPopupEx({.popupType = PopupType::EXTEND_INVENTORY, .arg = kind});
}

void announceMoreRoom(int32_t room) {
  PopupManager::ShowToastID("GOODS_EXTEND_INVEN_COMPLETE", {room});
  SoundManager::PlayEffect("FX_Goods_Expand");
}

}  // namespace collection
