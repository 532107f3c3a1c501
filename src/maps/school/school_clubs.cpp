// In place of the plain bet a player founds one of two clubs on the block, and another one guesses which.
#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "data/records/rows_theme_map.h"
#include "data/tables/data_manager.h"
#include "engine/random.h"
#include "maps/shared/over_board.h"
#include "maps/shared/timed_choice.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/core/match_requests.h"
#include "match/core/theme.h"
#include "match/popups/match_toasts.h"
#include "net/messages/map_school.h"
#include "net/messages/match_money.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/awaited_motions.h"

namespace {

// The guess raises its alert under this key and a lost turn ends it under the same one, so both
// uses must name the same string.
constexpr const char* betting = "INGAME_STATUS_ALERT_BETTING";

// A club without a row still yields a card that bears its id alone. The id is what the answer
// sends, so the choice stays possible.
ThemeOption cardOf(int32_t clubId) {
  const SCHOOL_CLUB_DATA* club = tables().GetSchoolClubData(clubId);
  if (!club) return {.value = clubId};
  return {.value = clubId,
          .title = text::of(club->nameIndex.str()),
          .text = text::of(club->descIndex.str()),
          .icon = "school/" + club->resource.str()};
}

// One of the two is always named: by chance when the time is over and none is marked.
Choice choiceOf(std::array<int32_t, 2> clubs, int32_t blockId, void (*send)(int32_t club, int32_t blockId)) {
  // Founding and guessing share this popup and pass in their own request as `send`. The lambda
  // copies what it captures, because it runs after this function has returned.
  return {.popupType = INGAME_POPUP_TYPE::BETTING_SCHOOL,
          .options = {cardOf(clubs[0]), cardOf(clubs[1])},
          .atTimeOut = Choice::AtTimeOut::selected,
          .needsConfirming = true,
          .send = [=](int32_t club) {
            // `Choice::nothing` is no club id, so it is replaced before anything is sent. The
            // index must be 0 or 1, as `clubs` holds two ids.
            send(club == Choice::nothing ? clubs[engine::random::range(0, 2)] : club, blockId);
          }};
}

// The last matching row wins, so the order of the rows counts. If the first row has 10 and 2 as
// its values and the next 5 and 3, then 12 remaining rounds match neither and give 1, 7 give 2,
// and 4 match both and give 3.
int32_t badgesAtStake(int32_t remainedCycle) {
  constexpr int32_t increaseBadge = 89;
  int32_t badges = 1;
  for (const MAP_ABILITY_INFO& row : tables().GetMapAbilityInfoList(MAP_ABILITY_TYPE::MAT_SCHOOL))
    if (row.conditionType == increaseBadge && row.conditionValue1 >= remainedCycle)
      badges = row.conditionValue2;
  return badges;
}

// The theme is chosen by the betting style and not by a map ability, unlike themes registered
// under a MAT_ value.
bool betsOnClubs(const ingame_main& main) {
  return main.MapLogicInfo().blockBettingType == BettingStyle::ofTheme;
}

// Keeps no state between messages: the clubs and the block come with each of them. One message
// opens the founder's choice, the next that of the guesser, and the last brings the toast with the
// outcome.
class SchoolClubs : public MatchTheme {
 public:
  void created() override;

 private:
  void offerFounding(const P_GC_BETTING& p) const;
  void offerGuess(const P_GC_PREDICTION_SCHOOL_CLUB& p) const;
  // Takes the message by value, since the routine still runs while the toast is on show.
  engine::Routine tellResult(P_GC_SELECT_SCHOOL_CLUB_RESULT p) const;
  void offer(int64_t playerID, Choice choice, bool isGuess) const;
};
const Theme<SchoolClubs> registered{betsOnClubs};

void SchoolClubs::created() {
  main().after<P_GC_BETTING>(*this, &SchoolClubs::offerFounding);
  main().after<P_GC_PREDICTION_SCHOOL_CLUB>(*this, &SchoolClubs::offerGuess);
  main().after<P_GC_SELECT_SCHOOL_CLUB_RESULT>(*this, &SchoolClubs::tellResult);
  // The lost turn is signalled by the single player, so the listener is added to each one on
  // joining.
  main().joined.listen(*this, [this](const Player& player) {
    player.msgLostTurn.listen(*this, [this](const Player&) { endAlerts(stage(), betting); });
  });
}

void SchoolClubs::offer(int64_t playerID, Choice choice, bool isGuess) const {
  TimedChoice& popup = TimedChoice::of(main(), "INGAME_POPUP_BETTING_SCHOOL");
  // When the popup doesn't take the offer there is nothing to decorate, so its parts are left
  // alone.
  if (!popup.offer(playerID, std::move(choice))) return;
  showPart(popup.object(), "eff_question", isGuess);
  if (isGuess) playClips(popup.object().findDeep("eff_question"), "wonder");
}

void SchoolClubs::offerFounding(const P_GC_BETTING& p) const {
  const BoardBlock* block = main().GetBlock(p.blockId);
  // The block is checked here because the fee below is worked out from it.
  if (!p.enable || !block || !main().IsLocalPlayer(p.playerID)) return;
  Choice choice = choiceOf(p.schoolCount, p.blockId, NetworkProcess::Send_CG_BETTING);
  choice.title = text::of("school_club_found");
  choice.hint = text::of("school_club_found_hint");
  // Both cards show the same fee, as it depends on the block and not on the club.
  for (ThemeOption& club : choice.options)
    club.hint =
        text::of("school_club_fee", StringManager::GetStringFromMoney(main().GetBettingFee(*block, 1)));
  offer(p.playerID, std::move(choice), false);
}

// Has no check for the local player, unlike the founding: `popup.offer` gets the player's id and
// decides.
void SchoolClubs::offerGuess(const P_GC_PREDICTION_SCHOOL_CLUB& p) const {
  Choice choice = choiceOf(p.schoolCount, p.blockId, NetworkProcess::Send_CG_PREDICTION_SCHOOL_CLUB);
  choice.title = text::of("school_club_guess");
  choice.hint = text::of("school_club_guess_hint");
  choice.seconds = main().MapLogicInfo().normalPopupTime / 2;
  choice.alert = betting;
  offer(p.playerID, std::move(choice), true);
}

// Only the two whom it concerns are told. The badges go to the guesser who is right, else to the founder.
engine::Routine SchoolClubs::tellResult(P_GC_SELECT_SCHOOL_CLUB_RESULT p) const {
  const bool isFounder = main().IsLocalPlayer(p.playerID), isRight = p.selectedClubId == p.predictionClubId;
  if (!isFounder && !main().IsLocalPlayer(p.predictionPlayerId)) co_return;
  const auto toast = overBoard(stage(), "INGAME_POPUP_TOAST_SCHOOL");
  // The outcome is always the guesser's, whoever reads it. After a right guess the founder gets
  // "school_club_success_result" and the guesser "school_club_success"; the line below adds
  // "_desc" for the longer text.
  const std::string result =
      text::format("school_club_{0}{1}", isRight ? "success" : "fail", isFounder ? "_result" : "");
  writePart(toast, "text_title", text::of(result));
  writePart(toast, "text_sub", text::of(result + "_desc"));
  writePart(toast, "badge_num", text::format("+{0}", badgesAtStake(main()._remainedCycle)));
  toast->setActive(true);
  co_await MatchToasts::ShowMapAbilityToastPopup(toast);
}

}  // namespace
