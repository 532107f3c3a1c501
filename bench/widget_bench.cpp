#include <benchmark/benchmark.h>

#include "engine/world.h"
#include "widgets/label.h"
#include "widgets/root.h"
#include "widgets/ui.h"

namespace {

using namespace widget;

// 4,000 labels on ten panels.
struct Crowd {
  engine::World world;
  std::vector<Label*> labels;
  Crowd() {
    engine::Object& root = engine::Object::create("root");
    root.add<Root>();
    for (int i = 0; i < 10; ++i) {
      engine::Object& list = engine::Object::create("list", &root);
      list.add<Panel>();
      for (int k = 0; k < 400; ++k) {
        Label& label = engine::Object::create("label", &list).add<Label>();
        label.object().setPosition({float(k % 20) * 60 - 600, float(k / 20) * 30 - 300});
        label.setText("row " + std::to_string(k));
        labels.push_back(&label);
      }
    }
    Ui::get().refresh();
  }
  void work() {
    for (Label* label : labels) benchmark::DoNotOptimize(label->object().poseVersion());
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
    for (int i = 0; i < 10; ++i) crowd.labels[i * 400 + 7]->setText(std::to_string(now % 6000 + i));
    crowd.world.frame(0.001);
  }
}
BENCHMARK(widgetsWithTenCountdowns)->Unit(benchmark::kMicrosecond);

void widgetsThatAllMove(benchmark::State& state) {
  Crowd crowd;
  float x = 0;
  for (auto _ : state) {
    crowd.labels[0]->object().parent()->parent()->setPosition({x += 0.001f, 0});
    crowd.world.frame(0.001);
  }
}
BENCHMARK(widgetsThatAllMove)->Unit(benchmark::kMicrosecond);

// What it costs to look at each of them.
void plainLoopOverWidgets(benchmark::State& state) {
  Crowd crowd;
  for (auto _ : state) crowd.work();
}
BENCHMARK(plainLoopOverWidgets)->Unit(benchmark::kMicrosecond);

}  // namespace
