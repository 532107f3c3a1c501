// The land of sweets: its block offers chocolate or candy, and late in the match it is candy time.
#include <set>

#include "data/records/effect_types.h"
#include "maps/shared/timed_choice.h"
#include "maps/shared/told_anew.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/cards/skill_card_hud.h"
#include "match/core/map_model.h"
#include "match/core/match_requests.h"
#include "match/core/match_rules.h"
#include "match/core/theme.h"
#include "match/core/theme_trait.h"
#include "net/messages/map_items.h"
#include "net/messages/match_talk.h"
#include "text/text_of.h"

using engine::Routine;

namespace {

struct Candies {
  std::set<int32_t> blocks;  // each lies there until a piece comes by
};

// Adds to the candies already lying there instead of replacing them. A block named twice is kept
// once, and an id without a block on this board is skipped.
Routine Deferred_GC_CANDY_TIME(ingame_main& main, P_GC_CANDY_TIME p) {
  for (const int32_t blockId : p._candyTimeBuffBlockId)
    if (main.GetBlock(blockId)) main.state<Candies>().blocks.insert(blockId);
  co_return;
}
const MatchHandler candyTime{Deferred_GC_CANDY_TIME};

struct CandyIsTaken {  // a moment
  int32_t blockId;
};
// Both ways in which a candy can go, a piece passing by or the callback of dropUntold, raise the
// same CandyIsTaken, so the view needs just one listener to hide it.
void follow(ingame_main& main) {
  main.at<PiecePasses>(main, [&main](const PiecePasses& piece) {
    // erase returns how many entries it removed, so a piece that passes a block without candy
    // raises no moment.
    if (main.state<Candies>().blocks.erase(piece.blockId)) main.moment(CandyIsTaken{piece.blockId});
  });
  dropUntold<P_GC_CANDY_TIME>(
      main, main.state<Candies>().blocks, [](const P_GC_CANDY_TIME& p) { return p._candyTimeBuffBlockId; },
      [&main](int32_t blockId) { main.moment(CandyIsTaken{blockId}); });
}
const ThemeTrait<MapModel> model{{MAP_ABILITY_TYPE::MAT_SWEET_LIFE}, {follow}};

// An option can be taken while its refusal is empty. With the counts 2 and -1 the chocolate is
// open and the candy shows the locked text; with 2 and 0 the candy shows that there is none.
std::vector<ThemeOption> sweetsOf(const P_GC_SELECT_SUGAR_HIGH& p) {
  const auto [choco, candy] = p._sugarHighSelect;
  return {{.value = 0,
           .title = text::of("Sweety_select_choco_name"),
           .text = text::of("Sweety_select_choco_desc"),
           .icon = "sweet_life/choco",
           .refusal = choco > 0 ? "" : text::of("Sweety_select_none_choco_alert_desc")},
          {.value = 1,
           .title = text::of("Sweety_select_candy_name"),
           .text = text::of("Sweety_select_candy_desc"),
           .icon = "sweet_life/candy",
           .refusal = candy > 0     ? ""
                      : candy == -1 ? text::of("Sweety_select_candy_locked")
                                    : text::of("Sweety_select_candy_none")}};
}

// The choice of sweets, on whichever map the server offers them.
class SweetChoice : public MatchTheme {
 public:
  void created() override;

 private:
  TimedChoice& choice() const { return TimedChoice::of(main(), "INGAME_POPUP_SWEETY_SELECT"); }
  Routine offer(P_GC_SELECT_SUGAR_HIGH p);

  // The player of the latest offer, -1 before the first one; the status message below is judged by
  // it.
  int64_t chooser_ = -1;
};
const Theme<SweetChoice> anywhere{[](const ingame_main&) { return true; }};

class SweetLife : public MatchTheme {
 public:
  void created() override;

 private:
  void showCandies() const;
};
const Theme<SweetLife> registered{MAP_ABILITY_TYPE::MAT_SWEET_LIFE};

void SweetChoice::created() {
  main().after<P_GC_SELECT_SUGAR_HIGH>(*this, [this](const P_GC_SELECT_SUGAR_HIGH& p) {
    chooser_ = main().ExpectPlayer(p.playerID).PlayerID();
    start(offer(p));
  });
  main().after<P_GC_SHARED_STATUS>(*this, [this](const P_GC_SHARED_STATUS& p) {
    // The message that the choice is over closes the popup only where somebody else was choosing;
    // the chooser's own popup is left alone here.
    const std::string status = p.status.str();
    if (status.find("INGAME_STATUS_ALERT_SELECT_SUGAR_HIGH_OVER") != status.npos &&
        !main().IsLocalPlayer(chooser_))
      choice().dismiss();
  });
}

void SweetLife::created() {
  // The view listens after the message, once the handler above has put the blocks into Candies,
  // because showCandies reads the state and not the message.
  main().after<P_GC_CANDY_TIME>(*this, [this](const P_GC_CANDY_TIME&) { showCandies(); });
  main().showState.listen(*this, &SweetLife::showCandies);
  main().at<CandyIsTaken>(*this, [this](const CandyIsTaken& candy) {
    showPart(stage().GetRegion(candy.blockId), "eff_candyTime", false);
  });
}

// Takes the message by value, because the coroutine goes on after the listener that started it has
// returned.
Routine SweetChoice::offer(P_GC_SELECT_SUGAR_HIGH p) {
  Choice sweets{.popupType = INGAME_POPUP_TYPE::SELECT_SUGAR_HIGH,
                .title = text::of("Sweety_select_title"),
                .hint = text::of("theme_take_a_card"),
                .options = sweetsOf(p),
                .waiting = text::of("Sweety_select_waiting", nameInColor(stage(), p.playerID)),
                .waitingIcon = "sweet_life/candy",
                .send = NetworkProcess::Send_CG_SELECT_SUGAR_HIGH};
  TimedChoice& popup = choice();
  // If the popup does not take the offer, the routine ends before the hand is touched, so nothing
  // has to be brought back.
  if (!popup.offer(p.playerID, std::move(sweets))) co_return;
  const auto hand = SkillCardHud::of(main());
  // Hiding runs as a routine of the hand itself and is not awaited, so the wait for the popup's
  // end begins at once.
  hand->start(hand->Show(false));
  co_await engine::until([&popup] { return !popup.IsShow(); });
  hand->MySkillCardVisible(true);
}

// Draws every candy of the state, so it serves both a new candy time and a stage that is shown
// with candies already lying on it.
void SweetLife::showCandies() const {
  for (const int32_t blockId : main().state<Candies>().blocks)
    childFrom(*stage().GetRegion(blockId), "eff_candyTime", "Effect/Prefab/skill/eff_skill_CookieOfMelody_1")
        ->setActive(true);
}

}  // namespace
