// Who comes to a stage, on whichever map, chooses between a concert and a ticket. Nobody else sees that.
#include "maps/shared/timed_choice.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/core/match_requests.h"
#include "match/core/theme.h"
#include "net/messages/map_music.h"
#include "text/text_of.h"

namespace {

enum CONCERT_SELECT_TYPE : int32_t {
  SELECT_CONCERT_BLOCK,
  MOVE_CONCERT_BLOCK,
  MAKE_TICKET,
  NONE_CONCERT,
  NONE_MAKE_TICKET
};

ThemeOption optionOf(int32_t track, int32_t firstRefused) {
  const int64_t number = int64_t{track} + 1;
  ThemeOption option{.value = track,
                     .title = text::of(text::format("concert_select_title_{0:00}", number)),
                     .text = text::of(text::format("concert_select_desc_{0:00}", number)),
                     .icon = track == MAKE_TICKET || track == NONE_MAKE_TICKET ? "common/ico_ticket"
                             : track == MOVE_CONCERT_BLOCK                     ? "theme/spotlight"
                                                                               : "theme/microphone"};
  if (track >= firstRefused)
    option.refusal = text::of(track == NONE_CONCERT       ? "concert_open_fail"
                              : track == NONE_MAKE_TICKET ? "concert_ticket_fail2"
                                                          : "none_string");
  return option;
}

class HiddenTrack : public MatchTheme {
 public:
  void created() override { main().after<P_GC_ON_CONCERT>(*this, &HiddenTrack::offer); }

 private:
  void offer(const P_GC_ON_CONCERT& p) {
    TimedChoice& popup = TimedChoice::of(main(), "INGAME_POPUP_CONCERT_SELECT");
    const auto [left, right] = p._concertAbilityID;
    Choice tracks{.popupType = INGAME_POPUP_TYPE::HIDDEN_TRACK,
                  .title = text::of("concert_select_heading"),
                  .hint = text::of("theme_take_a_card"),
                  .options = {optionOf(left, NONE_CONCERT), optionOf(right, NONE_MAKE_TICKET)},
                  .atTimeOut = Choice::AtTimeOut::nothing,
                  .isSeenFirst = true,
                  .send = NetworkProcess::Send_CG_SELECT_HIDDEN};
    if (popup.offer(p.playerID, std::move(tracks)))
      showPortrait(*popup.object().findDeep("star"), stage(), main().ExpectPlayer(p.playerID));
  }
};
const Theme<HiddenTrack> registered{[](const ingame_main&) { return true; }};

}  // namespace
