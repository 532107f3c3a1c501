// The bay: a player may freeze a few cities, and whoever comes by slips to a stop there. Frost lies over the
// beach while the player at this device looks for a city.
#include "data/records/effect_types.h"
#include "maps/shared/city_token.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/core/match_requests.h"
#include "net/messages/map_items.h"

namespace {

struct Freezes : CityTokens {};
const MatchHandler ice{storeCityTokens<Freezes, P_GC_USE_ICE>};

class UIMessageBeach : public CityTokenTheme {
  void created() override {
    setUp({.tokens = &main().state<Freezes>(),
           .countAtStart = 3,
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
    thawing_.end();
    showPart(stage()._goMapBG, "FX_Freezing", true);
    playClips(stage()._goMapBG->find("FX_Freezing"), "freezing_0");
  }
  void pickEnds(bool) override {
    playClips(stage()._goMapBG->find("FX_Freezing"), "freezing_1");
    thawing_ = start(CancelBeachIceState());
    tellPickIsOver();
  }
  engine::Routine CancelBeachIceState() const {
    co_await engine::seconds(3);
    showPart(stage()._goMapBG, "FX_Freezing", false);
  }

  engine::RoutineHandle thawing_;
};
const Theme<UIMessageBeach> registered{MAP_ABILITY_TYPE::MAT_BEACH};

}  // namespace
