// Cities that are ghosts without ever having had an owner.
#include "match/board/block_control.h"
#include "match/board/match_stage.h"
#include "match/core/theme.h"
#include "net/messages/map_items.h"

using engine::Routine;

namespace {

Routine Deferred_GC_GHOST_CITY_INFO(ingame_main& main, P_GC_GHOST_CITY_INFO p) {
  for (const auto& city : p.cityList) {
    BoardBlock& block = main.ExpectBlock(city.id);
    block.SetGrade(city.grade, false);
    block.IsGhost = true;
  }
  co_return;
}
const MatchHandler haunt{Deferred_GC_GHOST_CITY_INFO};

class GhostTowns : public MatchTheme {
 public:
  void created() override { main().after<P_GC_GHOST_CITY_INFO>(*this, &GhostTowns::CreateGhostCity); }

 private:
  Routine CreateGhostCity(P_GC_GHOST_CITY_INFO p) {
    std::set<int32_t> shown;  // each house is built once, however often its city is listed
    for (const auto& city : p.cityList)
      if (shown.insert(city.id).second) stage()._blockControl->ShowBuilding(main().ExpectBlock(city.id));
    co_await engine::seconds(1);
  }
};
const Theme<GhostTowns> registered{[](const ingame_main&) { return true; }};

}  // namespace
