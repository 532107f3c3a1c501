// Experience within a level, and how far the chosen materials would take it ("frames/collection_gauge").
//
//   Bound<ExpGauge> gauge{this, "progress"};
//   gauge->show([](int64_t exp) { return ExpGauge::Level{...}; }, exp);
//   gauge->forecast(exp + sum);              // whenever the materials change
//   co_await gauge->run(before, reply.exp);  // the result
#pragma once

#include "ui/bound.h"
#include "widgets/label.h"
#include "widgets/progress_bar.h"

class ExpGauge : public engine::Component {
 public:
  struct Level {
    int32_t number = 1;
    int64_t from = 0, to = 0;  // its range of experience
    bool isLast = false;
  };
  using Levels = std::function<Level(int64_t exp)>;

  void show(Levels levels, int64_t exp);  // without an animation or a forecast
  void forecast(int64_t exp);             // lets the light bar glide to `exp`
  // The full bar runs to `to`, with its sound. If the routine is ended early, the bar jumps there.
  engine::Routine run(int64_t from, int64_t to);

  std::function<void(int32_t level)> levelPassed;  // called while `run` plays

 private:
  engine::Routine glide(int64_t to, bool isResult);
  void draw(bool isResult);
  float currentPart(const Level& shown, bool isResult) const;

  Bound<widget::ProgressBar> current_{this, "ProgressBarCur"}, next_{this, "ProgressBarNext"};
  Bound<widget::Label> percent_{this, "ProgressBarCur/Label"};
  Levels levels_;
  int64_t owned_ = 0, wanted_ = 0;
  double shown_ = 0;
  engine::RoutineHandle forecast_;
};
