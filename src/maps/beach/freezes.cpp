// The bay: a player may freeze a few cities, and whoever comes by slips to a stop there.
#include "data/records/effect_types.h"
#include "maps/beach/beach_scenery.h"
#include "maps/shared/city_token.h"
#include "match/core/match_requests.h"
#include "net/messages/map_items.h"

namespace {

struct Freezes : CityTokens {};
const MatchHandler ice{storeCityTokens<Freezes, P_GC_USE_ICE>};

class UIMessageBeach : public CityTokenTheme {
  void created() override {
    setUp({.tokens = &main().state<Freezes>(),
           .atTheStart = 3,
           .pick = {.kind = SkillCardHud::EType::IceBlock,
                    .withoutBuff = BUFF_TYPE::BFT_ICE,
                    .status = "SELECT_ICE_TARGET_CITY",
                    .prompt = "beach_map_use_freeze"},
           .waiting = "beach_map_waiting_freeze",
           .cannotTitle = "cannot_use_freeze_alert_title",
           .cannotText = "cannot_use_freeze_alert_desc",
           .send = NetworkProcess::Send_CG_USE_ICE});
  }
  std::string iconOf(const Player&) const override { return "beach/freeze"; }
  void pickBegins(const Player&) override {
    object().get<BeachScenery>()->SetBeachIceState(BeachScenery::picking);
  }
};
const Theme<UIMessageBeach> registered{MAP_ABILITY_TYPE::MAT_BEACH};

}  // namespace
