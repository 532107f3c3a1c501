// Two magical singers offer their help, and whoever has the turn takes one. The others see the same offer,
// until the server tells everybody the answer.
#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"
#include "maps/shared/ability_rows.h"
#include "maps/shared/map_phase.h"
#include "maps/shared/timed_choice.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/core/match_requests.h"
#include "match/core/theme.h"
#include "net/messages/map_magic.h"
#include "text/text_of.h"

namespace {

constexpr int32_t theme = MAP_ABILITY_TYPE::MAT_MAGIC_GIRL;
enum Side : int32_t { left, right };

// The phase is 1 if conditionType is the side's first number, and otherwise 2. It matters only
// when the table has no row, because the text key is then built from it: 85 on the right gives
// select_magic_girl_right_phase_2.
ThemeOption singerOn(Side side, int32_t conditionType, int32_t stack) {
  constexpr int32_t firstOnLeft = 82, firstOnRight = 84;
  const std::string name = side == left ? "left" : "right";
  const int phase = conditionType == (side == left ? firstOnLeft : firstOnRight) ? 1 : 2;
  const MAP_ABILITY_INFO* row = tables().GetMapAbilityInfo(theme, conditionType);
  return {.value = side,
          .title = text::of("magic_girl_" + name),
          .text = text::of(row ? row->descIndex.str()
                               : text::format("select_magic_girl_{0}_phase_{1}", name, phase)),
          .icon = "magic_girl/" + name,
          .note = text::of("magic_girl_stack", stack)};
}

class MagicGirl : public MatchTheme {
 public:
  void created() override {
    main().after<P_GC_SELECT_MAGIC_GIRL>(*this, &MagicGirl::offer);
    main().after<P_GC_SHARED_STATUS>(*this, &MagicGirl::CoSelect);
  }
  void restore(ingame_main&, const MatchRestored&) override;

 private:
  void offer(const P_GC_SELECT_MAGIC_GIRL& p);
  engine::Routine CoSelect(P_GC_SHARED_STATUS p);
  TimedChoice& popup() const { return TimedChoice::of(main(), "INGAME_POPUP_SELECT_MAGIC_GIRL"); }

  Choice choice_;
  // Set from what the popup's offer returns, cleared when an answer is sent or announced. While it
  // is set, an error cancels the popup instead of dismissing it, and a CANCEL status is passed
  // over.
  bool owesAnswer_ = false;
};
const Theme<MagicGirl> registered{theme};

void MagicGirl::offer(const P_GC_SELECT_MAGIC_GIRL& p) {
  // A local player on auto-play gets the observer's popup, but the waiting text still follows
  // isLocal alone.
  const bool isLocal = main().IsLocalPlayer(p.playerID), isMy = isLocal && !main().IsAutoPlay;
  // Whoever only watches gets two seconds less: a normalPopupTime of 10 gives 10 to the chooser
  // and 8 to the others.
  choice_ = {
      .popupType =
          isMy ? INGAME_POPUP_TYPE::SELECT_MAGIC_GIRL : INGAME_POPUP_TYPE::SELECT_MAGIC_GIRL_OBSERVER,
      .title = text::of("magic_girl_choose"),
      .hint = text::of("magic_girl_hint"),
      .options = {singerOn(left, p.leftIndex, p.leftStack), singerOn(right, p.rightIndex, p.rightStack)},
      .seconds = main().MapLogicInfo().normalPopupTime - (isMy ? 0 : 2),
      .isSeenFirst = true,
      .staysUntilAnnounced = true,
      .waiting = text::of(isLocal ? "select_magic_girl_me" : "select_magic_girl_oberserver"),
      .isWatched = true,
      .send = [this, p](int32_t side) {
        // Cleared before the request goes out, so that a refusal coming back finds the answer
        // given and can open the offer again.
        owesAnswer_ = false;
        if (side == Choice::nothing) return popup().dismiss();
        // What is sent is the index of the chosen singer, not the side. The lambda holds its own
        // copy of the message, as it runs after offer has returned.
        NetworkProcess::Send_CG_SELECT_MAGIC_GIRL(side == left ? p.leftIndex : p.rightIndex);
      }};
  owesAnswer_ = popup().offer(p.playerID, choice_);
}

engine::Routine MagicGirl::CoSelect(P_GC_SHARED_STATUS p) {
  const std::string status = p.status.str();
  if (!status.starts_with("SELECT_MAGIC_GIRL_") || !popup().mayHearFrom(p.playerID)) co_return;
  if (status == "SELECT_MAGIC_GIRL_LEFT" || status == "SELECT_MAGIC_GIRL_RIGHT") {
    owesAnswer_ = false;
    co_await popup().announce(status.ends_with("LEFT") ? left : right);
  } else if (status == "SELECT_MAGIC_GIRL_ERROR") {
    if (owesAnswer_)
      popup().Cancel();
    else
      popup().dismiss();
  } else if (status == "SELECT_MAGIC_GIRL_CANCEL" && !owesAnswer_) {
    // The server has refused an answer. If the time runs out now, chance does not give another one.
    choice_.atTimeOut = Choice::AtTimeOut::nothing;
    // The offer is kept in choice_ for this moment. The new time-out rule has to be set before
    // turnPage is given the choice.
    popup().askAgain();
    popup().turnPage(choice_);
  }
}

void MagicGirl::restore(ingame_main&, const MatchRestored&) {
  if (!isPowerUnlimited(main())) return;
  // This is a reference into the shared notes, so the assignment below changes the idle clip
  // there, and the same clip is then played at once.
  std::string& idle = main().notes<MapPhase>().backgroundIdle;
  idle = lateMagicGirls;
  playClips(stage()._goMapBG, idle);
}

}  // namespace
