// What the schedule tells of each content: dates and hours, in the device's time or in UTC.
#pragma once

#include "society/schedule/schedule_orders.h"

struct ScheduleRow {
  struct Line {
    std::string caption, value;
    bool operator==(const Line&) const = default;
  };
  std::string title, icon;  // a sprite
  std::vector<Line> lines;
  bool operator==(const ScheduleRow&) const = default;
};

bool showsUTC();
void showUTC(bool on);  // until the program ends

// The contents that run or start within a week. The team tag match comes first, the others by their start.
std::vector<ScheduleRow> scheduleRows();
