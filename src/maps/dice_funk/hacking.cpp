// The district's firewall: a gauge in the middle of the board fills, and who completes the hack chooses what
// it brings.
#include "core/sound_manager.h"
#include "data/records/effect_types.h"
#include "data/records/rows_theme_map.h"
#include "data/tables/data_manager.h"
#include "maps/shared/map_digits.h"
#include "maps/shared/over_board.h"
#include "maps/shared/timed_choice.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/core/match_requests.h"
#include "match/core/theme.h"
#include "net/messages/map_hacking.h"
#include "text/text_of.h"
#include "ui/awaited_motions.h"

using engine::Routine;

namespace {

struct Firewall {
  enum EGaugeUpdateState { CREATE, UPDATE, ACTIVE };
  int32_t level = 0;  // 0: none yet
  int32_t percent = 0;
  EGaugeUpdateState last = ACTIVE;  // so that the first update makes a new wall, as after each hack
};

Routine Deferred_GC_UPDATE_HACKING_DATA(ingame_main& main, P_GC_UPDATE_HACKING_DATA p) {
  Firewall& wall = main.state<Firewall>();
  const bool isNew = wall.last == Firewall::ACTIVE || wall.level == 0;
  wall = {p.hackingLevel, p.curGauge,
          p.resultId[0] > 0 ? Firewall::ACTIVE
          : isNew           ? Firewall::CREATE
                            : Firewall::UPDATE};
  co_return;
}
const MatchHandler hackingData{Deferred_GC_UPDATE_HACKING_DATA};

class Hacking : public MatchTheme {
 public:
  void created() override {
    main().showState.listen(*this, &Hacking::showGauge);
    main().after<P_GC_UPDATE_HACKING_DATA>(*this, &Hacking::UpdateGauge);
  }

 private:
  MatchStage::Place gauge() const {
    return childFrom(*stage()._goMapBG, "POPUP_BOARD_CYBERPUNK", "Prefab/INGAME_POPUP_BOARD_CYBERPUNK");
  }
  void showGrade() const;
  void showGauge() const;
  Routine countOn() const;
  Routine UpdateGauge(P_GC_UPDATE_HACKING_DATA p);
  Routine celebrate(bool isExact) const;
  void offerResults(const P_GC_UPDATE_HACKING_DATA& p) const;
};
const Theme<Hacking> registered{MAP_ABILITY_TYPE::MAT_DICE_FUNK};

void Hacking::showGrade() const {
  constexpr std::array boards{"board_blue", "board_green", "board_red"};
  const Firewall& wall = main().state<Firewall>();
  const auto shown = gauge();
  const bool stands = wall.level >= 1 && wall.level <= std::ssize(boards);
  showPart(shown, "main", stands);
  showPart(stage()._goMapBG, "centre", !stands);
  for (int32_t level = 1; level <= std::ssize(boards); ++level)
    showPart(shown, boards[level - 1], level == wall.level);
}

void Hacking::showGauge() const {
  showGrade();
  const auto shown = gauge();
  const int32_t percent = std::clamp(main().state<Firewall>().percent, 0, 999);
  shown->findDeep("gauge")->setScale({std::min(1.0f, static_cast<float>(percent) / 100), 1, 1});
  for (const int32_t place : {1, 10, 100}) {
    const auto digit = shown->findDeep(text::format("digit_{0}", place));
    digit->setActive(place == 1 || percent >= place);
    showDigit(*digit, percent / place % 10);
  }
}

Routine Hacking::countOn() const {
  co_await util::WaitAnimation(gauge(), "ingame_cyberpunk_number_change");
  showGauge();
}

Routine Hacking::UpdateGauge(P_GC_UPDATE_HACKING_DATA p) {
  const auto state = main().state<Firewall>().last;
  stop("count");
  if (state == Firewall::UPDATE) {
    showGrade();
    start(countOn(), "count");
    co_return;
  }
  showGauge();
  playClips(gauge(), state == Firewall::CREATE ? "ingame_cyberpunk_create" : "ingame_cyberpunk_hacked");
  if (state == Firewall::CREATE) co_return;
  co_await celebrate(p.correctGauge > 0);
  offerResults(p);
}

Routine Hacking::celebrate(bool isExact) const {
  const auto success = overBoard(stage(), "INGAME_POPUP_SUCCESS_CYBERPUNK");
  writePart(success, "label", text::of(isExact ? "hacking_exact" : "hacking_done"));
  success->setActive(true);
  SoundManager::PlayEffect(isExact ? "FX_Upgrade_Great" : "FX_Upgrade_Success");
  co_await util::DelayDeactiveByAnimation(
      success, isExact ? "INGAME_POPUP_SUCCESS_CYBERPUNK_PINK" : "INGAME_POPUP_SUCCESS_CYBERPUNK_PURPLE");
}

// The first result is known. The second is a gamble, or the best of all after an exact hack.
void Hacking::offerResults(const P_GC_UPDATE_HACKING_DATA& p) const {
  const DICE_FUNK_HACKING_DATA* known = tables().GetDiceFunkHackingDataList(p.resultId[0]);
  const std::string second = p.correctGauge > 0 ? "hacking_perfect" : "hacking_random";
  TimedChoice::of(main(), "INGAME_POPUP_SELECT_CYBERPUNK")
      .offer(p.playerID, {.popupType = INGAME_POPUP_TYPE::DICE_FUNK_SELECT,
                          .title = text::of("hacking_choose"),
                          .options = {{.value = 0,
                                       .title = known ? text::of(known->nameIndex.str()) : "",
                                       .text = known ? text::of(known->descIndex.str()) : "",
                                       .icon = "theme/terminal"},
                                      {.value = 1,
                                       .title = text::of(second),
                                       .text = text::of(second + "_desc"),
                                       .icon = "dice_funk/" + second}},
                          .atTimeOut = Choice::AtTimeOut::selected,
                          .needsConfirming = true,
                          .alert = hackAlert,
                          .send = [](int32_t index) {
                            NetworkProcess::Send_CG_SELECT_HACKING_RESULT(std::max(index, 0));
                          }});
}

}  // namespace
