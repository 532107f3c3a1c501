/*
 * Shows the charm to be laid on a block and offers to exchange it for another during the first
 * half of the time. The exchange is a callback that comes with each offer; a tap uses it up and
 * the timer drops it. Closing the popup also closes `SelectRegion`.
 */
#include "maps/shared/charm_choice.h"

#include "data/records/rows_map.h"
#include "items/icons/item_parts.h"
#include "maps/shared/option_cards.h"
#include "match/aiming/select_region.h"
#include "match/board/stage_parts.h"
#include "match/core/ingame_main.h"
#include "match/team_colors.h"

namespace {
const MatchPopup<popup_select_charm> registered{"popup_select_charm", "INGAME_POPUP_SELECT_CHARM"};
}

void popup_select_charm::Init(ingame_popup_manager& popups) {
  popup_base::Init(popups);
  limitTime_ = main().MapLogicInfo().charmSelectTime;
  // The callback is taken out of `refresh_` before it is called, so a second tap finds nothing to
  // run. It is also skipped once the popup is no longer shown.
  items::onTap(*object().find("box/refresh"), *this, [this] {
    showPart(object(), "refresh", false);
    if (const auto refresh = std::exchange(refresh_, {}); refresh && IsShow()) refresh();
  });
}

// The old texts are cleared before the popup appears; `describe` fills them later. Restarting the
// timer keeps that of an earlier offer from ending this one's exchange.
void popup_select_charm::Show(Offer offer) {
  refresh_ = std::move(offer.refresh);
  showThemeIcon(object(), offer.icon);
  ApplyTeamColorForUI(object(), offer.colorIndex);
  describe("", "", false);
  popup_base::Show();
  restart(CheckRefreshTime(), "CheckRefreshTime");
}

void popup_select_charm::describe(const std::string& title, const std::string& text, bool isSpecial) {
  writePart(object(), "text_title", title);
  writePart(object(), "text_sub", text);
  showPart(object(), "special", isSpecial);
  playClips(object().find("box"), "charm_turns");
}

// Whole seconds only: a limit of 15 gives 7. A limit of 1 gives 0, so the button is hidden again
// without a wait.
engine::Routine popup_select_charm::CheckRefreshTime() {
  showPart(object(), "refresh", true);
  if (const int32_t seconds = limitTime_ / 2; seconds > 0) co_await engine::seconds(seconds);
  showPart(object(), "refresh", false);
  refresh_ = {};
}

engine::Pending popup_select_charm::OnClosing() {
  main().object().get<SelectRegion>()->Close();
  return {};
}
