// Whoever finds a ticket on a city is sent to one of the two tents by a wheel.
#include "core/sound_manager.h"
#include "data/records/define.h"
#include "data/records/effect_types.h"
#include "engine/random.h"
#include "maps/circus/circus_rules.h"
#include "maps/shared/over_board.h"
#include "match/board/stage_parts.h"
#include "match/core/ingame_main.h"
#include "match/core/theme.h"
#include "match/effects/board_moments.h"
#include "text/text_of.h"
#include "ui/awaited_motions.h"

namespace {

class CircusWheel : public MatchTheme {
  void created() override { main().at<PieceDeparts>(*this, &CircusWheel::spin); }
  engine::Routine spin(PieceDeparts move) const;
};
const Theme<CircusWheel> registered{MAP_ABILITY_TYPE::MAT_CIRCUS};

engine::Routine CircusWheel::spin(PieceDeparts move) const {
  constexpr int32_t byTheWheel = Define::START_CIRSCUS_IDX_FOR_CAUSE + 1;
  if (move.causeType != byTheWheel) co_return;
  const auto wheel = overBoard(stage(), "INGAME_CIRCUSROULETTE");
  const BoardBlock::Type tent = main().ExpectBlock(move.toBlockId).BlockType();
  const bool isOwnTent = tent == GetCircusType(main().ExpectPlayer(move.playerID));
  wheel->setActive(true);
  for (const char* part : {"Alert", "eff_Light_Firecracker", "eff_dark_Firecracker"})
    showPart(wheel, part, false);
  showPart(wheel, "red", tent == redCircus);
  showPart(wheel, "blue", tent == blueCircus);
  writePart(wheel, "text", text::of(isOwnTent ? "toast_start_circus_desc_1" : "toast_start_circus_desc_2"));
  co_await util::WaitAnimation(wheel, "circusroulette_in");
  SoundManager::PlayEffect("FX_Circus_Wheel");
  co_await util::WaitAnimation(wheel, "circusroulette_idle");
  co_await util::WaitAnimation(wheel, "circusroulette_stop_" + std::to_string(engine::random::range(1, 4)));
  showPart(wheel, "Alert", true);
  showPart(wheel, isOwnTent ? "eff_Light_Firecracker" : "eff_dark_Firecracker", true);
  SoundManager::PlayEffect(isOwnTent ? "FX_Ingame_GiftGet" : "FX_Ingame_Lock");
  co_await util::WaitAnimation(wheel, "circusroulette_result");
  wheel->setActive(false);
}

}  // namespace
