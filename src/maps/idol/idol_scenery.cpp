// The searchlights in the middle of the stadium.
#include "data/records/effect_types.h"
#include "match/board/match_stage.h"
#include "match/board/scenery.h"
#include "match/board/stage_parts.h"
#include "match/core/theme.h"

namespace {

class IdolScenery : public MatchTheme {
 public:
  void created() override {
    // A stage other than live plays the ready clip, so a further value of the enum would look like
    // ready.
    main().at<ConcertIs>(*this, [this](ConcertIs concert) {
      PlayConcertMapEffect(concert.stage == ConcertIs::live ? "ingame__IdolSoccer_consert_live"
                                                            : "ingame_IdolSoccer_consert_ready");
    });
  }

 private:
  void PlayConcertMapEffect(std::string_view aniName) const {
    // One name picks the child and also completes the prefab path, so renaming the prefab means
    // renaming the object too.
    const std::string name = "eff_idolsocer_concert_center";
    playClips(childFrom(*stage()._particleEffectRoot, name, "Effect/Prefab/map/" + name), aniName);
  }
};
const Theme<IdolScenery> registered{MAP_ABILITY_TYPE::MAT_IDOL};

}  // namespace
