// A list of 3,000 rows: the work of one frame, without drawing.
#include <benchmark/benchmark.h>

#include "app/game_global.h"
#include "engine/world.h"
#include "ui/gui_manager.h"
#include "ui/kit.h"
#include "ui/search_box.h"

namespace {

struct NameRow : ListRow<std::string> {
  Bound<widget::Label> name{this, "name"};
  void Show(const std::string& item) override { name->setText(item); }
};

struct GUILongList : UIRootEx {
  Rows<NameRow> rows{this, "Anchor/list/ScrollView", "Anchor/list/row"};
};
// The name has to match the one that LongList asks for, since the result is cast to GUILongList
// without a check.
const TemplateClass<GUILongList> registered{"GUILongList", "KIT_SAMPLES"};

struct LongList {
  LongList() {
    const int32_t scene = global().currentScene = GameGlobal::SCENE::SCENE_LOBBY;
    screen = static_cast<GUILongList*>(
        GUIManager::Instance()->CreateCurrentRootUI(scene, "GUILongList", "Prefab/KIT_SAMPLES"));
    std::vector<std::string> names;
    for (int i = 0; i < 3000; ++i) names.push_back("Lucky card no. " + std::to_string(i));
    screen->rows.set(std::move(names));
    // Takes the first frame with the new rows out of the measurement.
    world.frame(0.016);
  }
  // Runs before the members are destroyed, so the reset still finds the world alive.
  ~LongList() { GameGlobal::DoReset(); }

  engine::World world;
  GUILongList* screen;
};

void longListAtRest(benchmark::State& state) {
  LongList list;
  for (auto _ : state) list.world.frame(0.016);
}
BENCHMARK(longListAtRest)->Unit(benchmark::kMicrosecond);

// Two new rows in every frame: faster than a finger flings it.
void longListScrolls(benchmark::State& state) {
  LongList list;
  size_t line = 0;
  for (auto _ : state) {
    // Goes 2, 4, up to 2998, then back to 0: one long jump in every 1,500 frames.
    list.screen->rows.scrollTo((line += 2) % 3000);
    list.world.frame(0.016);
  }
}
BENCHMARK(longListScrolls)->Unit(benchmark::kMicrosecond);

void longListIsFiltered(benchmark::State& state) {
  LongList list;
  size_t typed = 0;
  for (auto _ : state) {
    // The length of the search text runs from 1 to 7, then 0, then 1 again, so the filter differs
    // in every frame. All seven characters occur in 11 names: those of 299 and of 2990 to 2999.
    list.screen->rows.filter(UISearchController::matcher(std::string("no. 299").substr(0, ++typed % 8)));
    list.world.frame(0.016);
  }
}
BENCHMARK(longListIsFiltered)->Unit(benchmark::kMicrosecond);

}  // namespace
