// The last things that were used in a match, for everybody to look up.
//
//   main.notes<UsedHistory>().add(InstallToyInfo{...});
#pragma once

#include <deque>
#include <variant>

#include "match/core/used_card_records.h"

struct UsedHistory {
  using Entry = std::variant<UsedSkillInfo, UsedClockWorkAbility, InstallToyInfo>;
  static constexpr size_t _maxCount = 4;

  std::deque<Entry> entries;  // the newest first
  engine::Event<> changed;

  void add(Entry entry) {
    entries.push_front(std::move(entry));
    if (entries.size() > _maxCount) entries.pop_back();
    changed();
  }
};
