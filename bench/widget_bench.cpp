/*
 * Measures what a frame costs with 4,000 labels: when nothing changes, when ten texts change, when
 * all of them move, and when the frame is also recorded and compared. Each benchmark builds its
 * own Crowd, whose world then runs one frame per iteration. The exception is the plain loop, which
 * runs no frames and only reads positions, as a reference.
 */
#include <benchmark/benchmark.h>

#include "engine/frame_list.h"
#include "engine/world.h"
#include "widgets/label.h"
#include "widgets/root.h"
#include "widgets/ui.h"

namespace {

using namespace widget;

// 4,000 labels on ten panels.
struct Crowd {
  engine::World world;
  // Plain pointers that own nothing; they hold only as long as the objects in the world.
  std::vector<Label*> labels;
  Crowd() {
    engine::Object& root = engine::Object::create("root");
    root.add<Root>();
    for (int i = 0; i < 10; ++i) {
      engine::Object& list = engine::Object::create("list", &root);
      list.add<Panel>();
      for (int k = 0; k < 400; ++k) {
        Label& label = engine::Object::create("label", &list).add<Label>();
        // A grid of 20 by 20 on each panel: k = 21 is column 1, row 1, at (-540, -270).
        label.object().setPosition({float(k % 20) * 60 - 600, float(k / 20) * 30 - 300});
        label.setText("row " + std::to_string(k));
        labels.push_back(&label);
      }
    }
    Ui::get().refresh();
  }
  void lookAtEach() {
    for (Label* label : labels) benchmark::DoNotOptimize(label->object().worldPosition());
  }
};

void widgetsAtRest(benchmark::State& state) {
  Crowd crowd;
  for (auto _ : state) crowd.world.frame(0.001);
}
BENCHMARK(widgetsAtRest)->Unit(benchmark::kMicrosecond);

void widgetsWithTenCountdowns(benchmark::State& state) {
  Crowd crowd;
  int now = 0;
  for (auto _ : state) {
    ++now;
    // Picks the eighth label of each panel: 7, 407, up to 3607. Since now grows by one, each of
    // these texts differs from that of the frame before.
    for (int i = 0; i < 10; ++i) crowd.labels[i * 400 + 7]->setText(std::to_string(now % 6000 + i));
    crowd.world.frame(0.001);
  }
}
BENCHMARK(widgetsWithTenCountdowns)->Unit(benchmark::kMicrosecond);

void widgetsThatAllMove(benchmark::State& state) {
  Crowd crowd;
  float x = 0;
  for (auto _ : state) {
    // From the label to its panel and on to the root, so that one changed position moves all
    // labels. x keeps growing, so the root is never set to the place it already has.
    crowd.labels[0]->object().parent()->parent()->setPosition({x += 0.001f, 0});
    crowd.world.frame(0.001);
  }
}
BENCHMARK(widgetsThatAllMove)->Unit(benchmark::kMicrosecond);

struct Block : Widget {
  void fill(Geometry& geometry) override { geometry.quad({}, rect(), {0, 0, 1, 1}, {1, 1, 1, 1}); }
};

// With the window's part: finding out that there is nothing new to show.
void seenWidgetsAtRest(benchmark::State& state) {
  Crowd crowd;
  engine::Object::create("camera").add<engine::Camera>();
  for (Label* label : crowd.labels) {
    label->setText({});
    label->object().add<Block>().setSize(50, 20);
  }
  engine::FrameList frame, shown;
  crowd.world.frame(0.001);
  // Recorded once as the reference. The comparison in the loop is part of what is measured, and a
  // difference fails the benchmark.
  engine::recordFrame(shown);
  for (auto _ : state) {
    crowd.world.frame(0.001);
    engine::recordFrame(frame);
    if (!(frame == shown)) state.SkipWithError("something changed");
  }
  state.counters["corners"] = double(frame.vertices.size());
}
BENCHMARK(seenWidgetsAtRest)->Unit(benchmark::kMicrosecond);

// For comparison: a plain loop that looks at each widget.
void plainLoopOverWidgets(benchmark::State& state) {
  Crowd crowd;
  // DoNotOptimize in lookAtEach keeps the compiler from dropping reads whose results nobody uses.
  for (auto _ : state) crowd.lookAtEach();
}
BENCHMARK(plainLoopOverWidgets)->Unit(benchmark::kMicrosecond);

}  // namespace
