// Night falls on the desert: its start and its prison change with the background.
#include "data/records/effect_types.h"
#include "maps/shared/map_phase.h"
#include "match/board/match_stage.h"
#include "match/board/scenery_parts.h"
#include "match/board/stage_parts.h"
#include "match/core/players_on.h"
#include "match/core/theme.h"
#include "ui/awaited_motions.h"

using Place = MatchStage::Place;

namespace {

class DesertNight : public MatchTheme {
 public:
  void created() override;

 private:
  void fall();
  bool IsPlayersInPrison() const;
  engine::Routine lockAgain(Place prison) const;

  bool isNight_ = false;
};
const Theme<DesertNight> registered{MAP_ABILITY_TYPE::MAT_DESERT};

// The start and the prison change when the background's clip says so, or else at its end.
void DesertNight::created() {
  if (stage()._goMapBG)
    stage()._goMapBG->getOrAdd<WorldMapBGEvent>().onChangePhase = [self = engine::Ref<DesertNight>(this)] {
      if (self) self->fall();
    };
  main().at<PhaseChanged>(*this, [this](const PhaseChanged&) { fall(); });
  main().showState.listen(*this, [this] {
    if (!main().notes<MapPhase>().backgroundIdle.empty()) fall();
  });
}

void DesertNight::fall() {
  if (std::exchange(isNight_, true)) return;
  const Place home = stage().GetRegion(BoardBlock::BT_START),
              prison = stage().GetRegion(BoardBlock::BT_PRISON);
  showPart(home, "GameObject_day", false);
  showPart(home, "GameObject_night", true);
  for (const char* part : {"INGAME_OBJECT_PRISON_BACK_day", "INGAME_OBJECT_PRISON_FRONT_day"})
    showPart(prison, part, false);
  for (const char* part : {"INGAME_OBJECT_PRISON_BACK_night", "INGAME_OBJECT_PRISON_FRONT_night"})
    showPart(prison, part, true);
  if (prison && IsPlayersInPrison()) start(lockAgain(prison));
}

bool DesertNight::IsPlayersInPrison() const {
  return !playersOn(main(), main().GetBlock(BoardBlock::BT_PRISON)->Id()).empty();
}

engine::Routine DesertNight::lockAgain(Place prison) const {
  const Place front = prison->findDeep("INGAME_OBJECT_PRISON_FRONT_night");
  const Place back = prison->findDeep("INGAME_OBJECT_PRISON_BACK_night");
  if (!front || !back) co_return;
  util::Animations all;
  all.emplace_back(prison->get<engine::ClipPlayer>(), "ingame_block_prison_bounce_lock");
  all.emplace_back(front->get<engine::ClipPlayer>(), "ingame_object_prison_lock");
  all.emplace_back(back->get<engine::ClipPlayer>(), "ingame_object_prison_lock");
  co_await util::WaitAnimations(std::move(all), false);
  playClips(front, "ingame_object_prison_lock_stand");
  playClips(back, "ingame_object_prison_lock_stand");
}

}  // namespace
