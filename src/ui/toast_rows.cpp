/*
 * Keeps a list of the rooms that visible toasts fill, and moves a new toast down until it fits
 * between or below them.
 */
#include "ui/toast_rows.h"

#include "core/game_state.h"

namespace {

// In units below the screen's upper edge.
struct Room {
  engine::Ref<const widget::Widget> plate;
  float top = 0, bottom = 0;
};

struct ToastRooms {
  std::vector<Room> taken;  // from above
};

}  // namespace

void placeAmongToasts(widget::Anchor& toast, const widget::Widget& plate) {
  constexpr float gap = 4, lowest = 440;
  toast.place();
  auto& taken = gameState<ToastRooms>().taken;
  // The toast's own former room goes too, or it would have to make way for itself.
  std::erase_if(taken, [&](const Room& room) {
    return !room.plate || room.plate.get() == &plate || !room.plate->object().activeInHierarchy();
  });
  if (toast.relativeOffset.x != 0 || toast.relativeOffset.y != 0) return;  // it hangs elsewhere

  const float middle = -toast.offset.y - plate.object().position().y,
              half = static_cast<float>(plate.height()) * plate.object().scale().y / 2;
  Room room{engine::Ref(&plate), middle - half, middle + half};
  const float own = room.top;
  // One pass is enough because the rooms are sorted by top. A toast at 20 to 80 meets one at 10 to
  // 70 and moves to 74 to 134.
  for (const Room& other : taken) {
    if (other.top >= room.bottom + gap || other.bottom + gap <= room.top) continue;
    room.bottom += other.bottom + gap - room.top;
    room.top = other.bottom + gap;
  }
  // Too low: the toast stays where its anchor put it and takes no room.
  if (room.bottom > lowest) return;
  toast.object().setPosition(toast.object().position() - engine::Vec3{0, room.top - own, 0});
  taken.insert(std::ranges::upper_bound(taken, room.top, {}, &Room::top), std::move(room));
}
