// A reward that has come by mail, as the results of a guild's week and raid show it.
#pragma once

#include "data/records/mail_records.h"
#include "items/icons/item_parts.h"

namespace guildlife {

class ResultReward {
 public:
  ResultReward(engine::Component* popup, const std::string& path)
      : root_(popup, path), _texIco(popup, path + "/ico"), _lblCount(popup, path + "/item_count/label") {}
  void Init(const USER_MAIL_INFO& info) const;  // hidden for an empty one

 private:
  items::Part root_;
  Bound<widget::Texture> _texIco;
  Bound<widget::Label> _lblCount;
};

std::string rankRange(int64_t least, int64_t most);  // "3rd", "4th - 10th"

}  // namespace guildlife
