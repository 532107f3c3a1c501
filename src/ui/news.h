// What the player didn't ask for and is told only once. A dialog takes the place of the one that is open, so news
// wait for each other and for any other dialog. They count as told when the player has closed them: those that went
// with their scene, or gave way to another dialog, come back. During a match and while a mini game runs they wait.
#pragma once

#include <optional>

#include "core/saved.h"
#include "engine/object.h"
#include "ui/popup_info.h"

// A dialog or any other popup, dropped once it isn't wanted any more. `read` is called once the player has closed it.
void tellNews(PopupInfo news, std::function<void()> read = {});

// What the player's own doing has brought. It is shown at once, unless a match has begun or called meanwhile.
void showResult(PopupInfo result);

// What follows from the player's records and concerns them wherever they were, such as a match that was decided
// without them. It is told also after a new start, and to each account on the device once for each `id`:
//
//   const LastingNews place{"PLACE", [] -> std::optional<LastingNews::Item> {
//     if (!isPlaceRefused()) return {};
//     return {{.id = contest(), .popup = {.message = text::of("Tournament_91")}}};
//   }};
class LastingNews {
 public:
  struct Item {
    std::string id;  // empty: there is nothing to tell any more
    PopupInfo popup;
    bool comesAgain = false;  // after there was nothing to tell, the same `id` is news again
  };
  LastingNews(const std::string& name, std::optional<Item> (*latest)());
  std::string told() const { return told_; }  // the last one's `id`
  void markTold(const std::string& id) const { told_.set(id); }
  void look() const;

 private:
  Saved<std::string> told_;
  std::optional<Item> (*latest_)();
};

// Rewards that are lost unless the player takes them until `end`, for LastingNews: in the lobby, once on each of the
// last days. On the very last one, who has taken them is also told of what they earn afterwards. `end` is 0 while there
// are none; `text` is told the time that is left, and the question closes with it.
std::optional<LastingNews::Item> rewardsAtStake(int64_t end, int lastDays, std::string_view text,
                                                std::function<void()> take);

// For what can't wait. A message whose place it takes is told again afterwards.
engine::Ref<engine::Object> tellAtOnce(PopupInfo urgent);

// The connection is lost, a lesson goes on, another dialog would give way, or there is no room.
bool mustDialogsWait();
bool mustWindowsWait();  // a contest's player is to press "Ready!", which others than dialogs would cover
