#include "items/owned/play_boxes.h"

#include "core/mlog.h"
#include "net/game/wire.h"
#include "net/messages/play_boxes.h"

void OwnedPlayBoxes::LoadPlayBox(std::span<const USER_ITEM_PLAYBOX> boxes) {
  std::vector<USER_ITEM_PLAYBOX> bySlot(boxes.begin(), boxes.end());
  std::ranges::stable_sort(bySlot, {}, &USER_ITEM_PLAYBOX::slot);
  _playBoxList.clear();
  for (const USER_ITEM_PLAYBOX& record : bySlot) {
    if (record.seq == 0) continue;
    if (std::ranges::count(_playBoxList, record.seq,
                           [](const PlayBox& box) { return box.userItemPlayBox.seq; }))
      MLog::LogError("AddPlayBox failed. already has seq : " + std::to_string(record.seq));
    else if (const auto box = PlayBox::Create(record))
      _playBoxList.push_back(*box);
  }
}

namespace {

const net::Store told{[](const P_GC_PLAYBOX_USER_DATA& message) {
  playBoxes().SetPrePlayBox();
  playBoxes().LoadPlayBox(message.userItemPlayBoxArray);
}};

}  // namespace
