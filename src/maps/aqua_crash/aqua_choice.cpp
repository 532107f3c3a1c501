// The octopus holds out two shells, and does not say what is in them. The server may offer them on any map.
#include "maps/shared/timed_choice.h"
#include "match/core/ingame_main.h"
#include "match/core/match_requests.h"
#include "match/core/theme.h"
#include "net/messages/map_items.h"
#include "text/text_of.h"

namespace {

struct LastShell {  // the one that the player took, and takes again when the time is over
  int32_t index = 0;
};

ThemeOption shell(int32_t index, const char* icon) {
  return {.value = index, .title = "?", .text = text::of("aqua_select_hidden"), .icon = icon};
}

class AquaChoice : public MatchTheme {
 public:
  void created() override {
    main().after<P_GC_SELECT_AQUA_CRASH>(*this, [this](const P_GC_SELECT_AQUA_CRASH& p) {
      TimedChoice::of(main(), "INGAME_POPUP_AQUA_SELECT")
          .offer(p.playerID,
                 {.popupType = INGAME_POPUP_TYPE::SELECT_AQUA_CRASH,
                  .title = text::of("aqua_select_title"),
                  .hint = text::of("aqua_select_hint"),
                  .options = {shell(0, "aqua_crash/shell_pink"), shell(1, "aqua_crash/shell_blue")},
                  .atTimeOut = Choice::AtTimeOut::selected,
                  .preselected = main().notes<LastShell>().index,
                  .send = [this](int32_t index) {
                    main().notes<LastShell>().index = index;
                    NetworkProcess::Send_CG_SELECT_AQUA_CRASH(index);
                  }});
    });
  }
};
const Theme<AquaChoice> registered{[](const ingame_main&) { return true; }};

}  // namespace
