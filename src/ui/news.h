// What the player didn't ask for and is told only once. A dialog takes the place of the one that is open, so news
// wait for each other and for any other dialog, and come back when one has taken their place. During a match and
// while a mini game runs they wait, too.
#pragma once

#include <optional>

#include "core/saved.h"
#include "engine/object.h"
#include "ui/popup_info.h"

void tellNews(PopupInfo news);  // a dialog or any other popup; dropped once it isn't wanted any more

// What follows from the player's records and concerns them wherever they were, such as a match that was decided
// without them. It is told also after a new start, and once for each `id`:
//
//   const LastingNews place{"PLACE", [] -> std::optional<LastingNews::Item> {
//     if (!isPlaceRefused()) return {};
//     return {{.id = contest(), .popup = {.message = text::of("Tournament_91")}}};
//   }};
class LastingNews {
 public:
  struct Item {
    std::string id;
    PopupInfo popup;
  };
  LastingNews(const std::string& name, std::optional<Item> (*latest)());
  std::string told() const { return told_; }  // the last one's `id`
  void markTold(const std::string& id) const { told_.set(id); }
  void look() const;

 private:
  Saved<std::string> told_;
  std::optional<Item> (*latest_)();
};

// For what can't wait. A message whose place it takes is told again afterwards.
engine::Ref<engine::Object> tellAtOnce(PopupInfo urgent);

bool mustDialogsWait();  // another one would give way, or there is no room
