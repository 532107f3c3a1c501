#include "collection/shared/capacity.h"

#include "core/sound_manager.h"
#include "text/text_of.h"
#include "ui/popup_manager.h"

namespace collection {

void showCapacity(widget::Label& label, size_t owned, int32_t room) {
  const auto count = static_cast<int64_t>(owned);
  label.setText(text::of(count < room ? "SKILL_COUNT" : "SKILL_COUNT_MAX", count, room));
}

void announceMoreRoom(int32_t room) {
  PopupManager::ShowToastID("GOODS_EXTEND_INVEN_COMPLETE", {room});
  SoundManager::PlayEffect("FX_Goods_Expand");
}

}  // namespace collection
