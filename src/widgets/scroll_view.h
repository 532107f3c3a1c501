// Scrolls what lies under its panel, within the box of all shown widgets there: drawn or not. It moves the
// panel's object by an amount and the clip by as much the other way; code that scrolls by itself does the
// same.
#pragma once

#include "widgets/events.h"
#include "widgets/measure.h"
#include "widgets/panel.h"
#include "widgets/progress_bar.h"

namespace widget {

class ScrollView final : public engine::Component {
 public:
  enum class Movement { horizontal, vertical, both };
  Movement movement = Movement::vertical;
  bool moves(bool vertically) const {
    return movement == Movement::both || (movement == Movement::vertical) == vertically;
  }
  engine::Vec2 momentum;  // units a second; goes on after a drag

  engine::Ref<Panel> panel() const { return object().get<Panel>(); }
  Bounds extent() const { return bounds(object()); }  // in the panel's space

  // --- moving; none of these looks at the bounds unless it says so
  void resetPosition();  // to the start, at once
  void moveBy(engine::Vec2 amount);
  // Brings content back that was moved too far, and answers whether there was any. What fits rests at the
  // start.
  bool restrictWithinBounds(bool instantly, bool horizontally = true, bool vertically = true);
  void stopSpring();

  // --- bars of both axes
  engine::Ref<ProgressBar> bar(bool vertical) const { return bars_[vertical]; }
  void setBar(bool vertical, engine::Ref<ProgressBar> bar);
  void updateScrollBars(bool tell = true);
  void followBars();

  // --- what rows and bars pass on
  void press(bool down);
  void drag(engine::Vec2 pixels);
  void wheel(float steps);
  void pan(engine::Vec2 steps);
  Handlers<> dragFinished;  // the touch let go; momentum may go on

  void fields(engine::FieldVisitor& f) override;
  void created() override;
  void lateUpdate() override;
  void disabled() override;

 private:
  engine::Rect area() const;                         // where content may lie, in the panel's space
  engine::Vec2 allowed(engine::Vec2 amount) const;   // keeps the amount only along the axes that can move
  engine::Vec2 excess(const Bounds& content) const;  // by how much it lies too far
  engine::Vec2 toUnits(engine::Vec2 pixels) const;
  void letGo();

  engine::Ref<ProgressBar> bars_[2];  // horizontal, vertical
  int barHandlers_[2] = {};
  bool updatingBars_ = false;
  TouchPtr touch_;  // that holds the content
  bool dragged_ = false, settling_ = false;
  engine::Vec2 draggedNow_;  // since the last frame
};
constexpr const char* valueNames(ScrollView::Movement) { return "horizontal vertical both"; }

// Lets a touch on its object scroll the nearest view above it, or a given one. What is touched in a view
// gets one by itself. Only an area behind the view needs one, for swipes that begin in a gap.
class DragScroll : public Receiver {
 public:
  engine::Ref<ScrollView> view;

  void onPress(bool down) override;
  void onDrag(engine::Vec2 pixels) override;
  void onScroll(float steps) override;
  void onPan(engine::Vec2 steps) override;
  void fields(engine::FieldVisitor& f) override { f("view", view); }
  void disabled() override;

 private:
  engine::Ref<ScrollView> target() const;
  engine::Ref<ScrollView> pressed_;
};

// On a grid's object: when a drag lets go, the child nearest to the middle of the view settles there.
class CenterOnChild final : public engine::Component {
 public:
  Handlers<engine::Object&> centered;  // told as soon as the child is chosen
  Handlers<> finished;                 // the child stands in the centre
  float strength = 8;

  void recenter();
  void centerOn(engine::Object& child);

  void fields(engine::FieldVisitor& f) override { f("strength", strength); }
  void enabled() override;
  void disabled() override;
  void started() override { recenter(); }

 private:
  engine::Ref<ScrollView> view_;
  int handler_ = 0;
};

}  // namespace widget
