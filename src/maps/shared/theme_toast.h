// A theme's own short notices, one at a time and over everything else.
//
//   toast_ = ThemeToast::add(stage, "theme/toy_box");
//   toast_->Show({.text = text::of("toy_popup_nothing")});
#pragma once

#include <deque>

#include "engine/object.h"

class MatchStage;

class ThemeToast : public engine::Component {
 public:
  struct Note {
    std::string text;
    std::string title = {};
    std::string icon = {};  // in place of the theme's emblem
    float stay = 0.5f;      // seconds between its coming and its going
  };
  static engine::Ref<ThemeToast> add(MatchStage& stage, std::string emblem);

  engine::Pending enqueue(Note note);     // over when all that waits has been shown
  void Show(Note note);                   // the same, unless its text or its title is on show
  engine::Pending showIfFree(Note note);  // dropped while there is another
  bool IsVisible() const { return !notes_.empty(); }

 private:
  engine::Routine showAll();

  std::string emblem_;
  std::deque<Note> notes_;  // the first is on show
  engine::Pending showing_;
};
