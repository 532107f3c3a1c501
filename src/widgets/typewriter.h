// Shows the text of its label letter by letter, whenever it is enabled.
#pragma once

#include "widgets/label.h"

namespace widget {

class Typewriter : public engine::Component {
 public:
  float lettersPerSecond = 20;
  float fadeIn = 0;  // seconds that each letter takes to appear
  Handlers<> finished;

  void restart();
  void finish();  // shows the rest at once
  bool running() const { return running_; }

  void fields(engine::FieldVisitor& f) override;
  void enabled() override { restart(); }
  void disabled() override;
  void update() override;

 private:
  float shown_ = 0;
  bool running_ = false;
};

}  // namespace widget
