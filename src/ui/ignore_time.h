// Writes beside a widget when what it shows begins or ends. Nothing in the game calls it: it is put in for as
// long as one works on a screen.
//
//   IgnoreTime::ShowTime(row.object(), {.endTime = end, .isEndTime = true, .path = "desc", .name = "end"});
#pragma once

#include "core/saved.h"
#include "engine/event.h"
#include "widgets/label.h"

namespace IgnoreTime {

inline const DeviceSaved<bool> OnOff{"OnOff", true};
inline engine::Event<> OnChangeStartEnd;  // raising it refreshes all labels

struct Note {
  int64_t startTime = -1, endTime = -1;  // -1: none
  bool isEndTime = false;                // which of them is written; the end a line lower
  std::string path;                      // a label below the widget, whose letters it takes over
  std::string name;                      // a new note replaces the one of this name
  int width = 220, height = 60, depth = 500;
  engine::Vec2 place{0, 60};
};
void ShowTime(engine::Object& shown, const Note& note);
void UpdateIgnoreTimeLabel(widget::Label& label, int64_t startTime, int64_t endTime, bool isEndTime);

}  // namespace IgnoreTime
