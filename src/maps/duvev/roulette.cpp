// The oasis has a wheel of bonuses. The server has chosen before it turns.
#include "core/sound_manager.h"
#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"
#include "engine/random.h"
#include "maps/shared/ability_rows.h"
#include "maps/shared/map_phase.h"
#include "match/board/stage_parts.h"
#include "match/core/theme.h"
#include "match/core/theme_trait.h"
#include "match/popups/ingame_popup_manager.h"
#include "match/popups/match_popup.h"
#include "text/format.h"
#include "ui/awaited_motions.h"

using engine::Routine;

namespace {

constexpr int32_t segments = 8;  // rows 1 to 8 of the map's abilities; row 0 tells when the wheel turns

class popup_roulette : public popup_base {
 public:
  void Show(int32_t selectIdx) {
    takesBackKey_ = false;
    SetWheelDataInfo(engine::random::range(1, segments));
    popup_base::Show();
    restart(DirectionSelect(selectIdx), "DirectionSelect");
  }

 private:
  void SetWheelDataInfo(int32_t idx);
  Routine DirectionSelect(int32_t selectIdx);
};
const MatchPopup<popup_roulette> popup{"popup_roulette", "INGAME_POPUP_ROULETTE"};

// Writes the bonuses on the wheel. Every turn ends on the first segment, so the list begins with `idx`. The
// two colours change places with it, so that each bonus keeps its own.
void popup_roulette::SetWheelDataInfo(int32_t idx) {
  const auto rows = tables().GetMapAbilityInfoList(mapAbilityOf(main()));
  showPart(object(), "Sprite1", idx % 2 == 0);
  showPart(object(), "Sprite2", idx % 2 != 0);
  for (int32_t segment = 1; segment <= segments; ++segment) {
    writePart(object(), text::format("{0:D2}", segment),
              idx < std::ssize(rows) ? text::format("+{0}%", argumentOf(rows[idx], 1)) : "-");
    idx = idx % segments + 1;
  }
}

Routine popup_roulette::DirectionSelect(int32_t selectIdx) {
  const auto board = object().find("wheel_board");
  playClips(board, "ingame_popup_roulette_rest");
  co_await util::WaitAnimation(object(), "common_popup_in");
  playClips(board, "ingame_popup_roulette_in");
  SoundManager::PlayEffect("FX_Ingame_Roulette");
  SetWheelDataInfo(selectIdx);
  co_await engine::seconds(2);
  co_await util::WaitAnimation(board,
                               text::format("ingame_popup_roulette_stop_{0}", engine::random::range(1, 4)));
  Cancel();
}

class Duvev : public MatchTheme {
 public:
  void created() override { main().at<MapAbilityTold>(*this, &Duvev::turnWheel); }

 private:
  Routine turnWheel(MapAbilityTold told) {
    const int32_t bonus = told.p.arg2;
    if (told.buffType != MAP_ABILITY_BUFF::MABT_ROULETTE_BUFF || bonus == 0) co_return;
    if (bonus < 0 || bonus > segments)
      co_return engine::logError("the wheel has no bonus " + std::to_string(bonus));
    const engine::Ref<popup_roulette> wheel(
        ingame_popup_manager::of(main()).Show<popup_roulette>(INGAME_POPUP_TYPE::ROULETTE));
    if (wheel) wheel->Show(bonus);
    co_await engine::until([&wheel] { return !wheel || !wheel->IsShow(); });
  }
};
const Theme<Duvev> registered{MAP_ABILITY_TYPE::MAT_DUVEV};

}  // namespace
