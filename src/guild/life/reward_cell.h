// What the popups about the rewards of a guild's week and of its raid have alike.
#pragma once

#include "data/records/mail_records.h"
#include "items/icons/item_parts.h"

namespace guildlife {

// A reward that has come by mail.
class ResultReward {
 public:
  ResultReward(engine::Component* popup, const std::string& path)
      : root_(popup, path), texIco_(popup, path + "/ico"), lblCount_(popup, path + "/item_count/label") {}
  void Init(const USER_MAIL_INFO& info) const;  // hidden for an empty one

 private:
  items::Part root_;
  Bound<widget::Texture> texIco_;
  Bound<widget::Label> lblCount_;
};

std::string rankRange(int64_t least, int64_t most);  // "3rd", "4th - 10th"

}  // namespace guildlife
