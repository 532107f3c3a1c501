/*
 * Offers a map buff in a popup, with a button that asks the server for another one at a price in
 * the map's coins. The routine at the end waits for the crystal animation, has the popup manager
 * open the popup and hands over player, buffs and price. A tap on the button compares the price
 * with the player's coins, sends the request and hides the button. The answer arrives at the
 * handler set in Init, which fills the popup anew and brings the button back.
 */
#include "maps/fourth/map_buff_choice.h"

#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "data/records/rows_theme_map.h"
#include "data/tables/data_manager.h"
#include "items/icons/item_parts.h"
#include "maps/fourth/coins.h"
#include "match/aiming/select_region.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/core/match_holds.h"
#include "match/core/match_requests.h"
#include "match/core/match_rules.h"
#include "match/popups/ingame_popup_manager.h"
#include "match/popups/match_toasts.h"
#include "match/team_colors.h"
#include "net/messages/map_items.h"
#include "text/text_of.h"
#include "widgets/last_click.h"

namespace {

class popup_select_map4thbuff : public popup_base {
 public:
  void Init(ingame_popup_manager& popups) override;
  void Show(int64_t playerID, std::span<const int32_t> selectBuffList, int32_t coinCost);

 private:
  void Refresh(std::span<const int32_t> refreshBuffList, int32_t coinCost);
  void OnButtonRefreshCharm();
  engine::Pending OnClosing() override {
    // Whatever closes the popup also ends the picking of a block, so the selection does not
    // outlive the offer.
    main().object().get<SelectRegion>()->Close();
    return {};
  }

  int64_t playerID_ = -1;
  // The price of the next offer. Refresh stores it so that a tap can check it without reading the
  // label.
  int32_t refreshCoin_ = 0;
};
const MatchPopup<popup_select_map4thbuff> registered{"popup_select_map4thbuff",
                                                     "INGAME_POPUP_SELECT_MAP4THBUFF"};

void popup_select_map4thbuff::Init(ingame_popup_manager& popups) {
  popup_base::Init(popups);
  darkensBoard_ = false;
  limitTime_ = main().MapLogicInfo().charmBlockSelectTime;
  // A map that is neither of the two shows neither picture.
  showPart(object(), "img_charm", isMap(main(), {MAP_ABILITY_TYPE::MAT_GHOST_CITY}));
  showPart(object(), "img_charm_02", isMap(main(), {MAP_ABILITY_TYPE::MAT_CASTLE}));
  items::onTap(*object().find("box/refresh"), *this, [this] { OnButtonRefreshCharm(); });
  main().after<P_GC_REFRESH_MAP_4TH_BUFF>(*this, [this](const P_GC_REFRESH_MAP_4TH_BUFF& p) {
    if (!IsShow()) return;
    Refresh(p._selectBuffIDList, p._refreshCoin);
    widget::endTaps(0.4);  // a hurried one would pay for another offer, unread
  });
}

void popup_select_map4thbuff::Show(int64_t playerID, std::span<const int32_t> selectBuffList,
                                   int32_t coinCost) {
  playerID_ = playerID;
  // The contents are filled before the base class shows the popup, so that it does not appear with
  // old ones.
  Refresh(selectBuffList, coinCost);
  ApplyTeamColorForUI(object(), main().object().get<MatchStage>()->GetColorIndex(playerID));
  popup_base::Show();
}

// Only the first id is shown. An empty list or an id without a row empties the text and hides the
// "special" part, while the price is still written.
void popup_select_map4thbuff::Refresh(std::span<const int32_t> refreshBuffList, int32_t coinCost) {
  const auto* buff = refreshBuffList.empty() ? nullptr : tables().GetMap4thBuffData(refreshBuffList[0]);
  refreshCoin_ = coinCost;
  writePart(object(), "text_sub", buff ? text::of(buff->desc.str()) : "");
  showPart(object(), "special", buff);
  writePart(object(), "coinLabel", std::to_string(coinCost));
  showPart(object(), "refresh", true);
}

void popup_select_map4thbuff::OnButtonRefreshCharm() {
  if (!IsShow()) return;
  // Widened to 64 bits before the subtraction. A price of 5 with 0 coins lacks 5 and brings only
  // the toast; 3 with 3 coins lacks 0 and the request goes out.
  if (const int64_t lacking = int64_t{refreshCoin_} - Map4th_Coin(main(), playerID_); lacking > 0)
    return MatchToasts::of(main()).ShowCommonToastPopup("fourth_coins_lack_title",
                                                        text::of("fourth_coins_lack", lacking), 1, true);
  NetworkProcess::Send_CG_REFRESH_MAP_4TH_BUFF();
  // Hidden until Refresh runs for the answer, so that one offer cannot be asked for twice.
  showPart(object(), "refresh", false);
}

}  // namespace

// The ids are taken by value because the routine reads them after its wait; `main` is a reference
// and has to outlive it.
engine::Routine ShowPopup_SelectMap4thBuff(const ingame_main& main, int64_t playerID,
                                           std::vector<int32_t> buffIds, int32_t coinCost) {
  co_await engine::until([&main] { return main.notes<MatchHolds>()._isFinishCrystalAnimation; });
  if (auto* popup =
          ingame_popup_manager::of(main).Show<popup_select_map4thbuff>(INGAME_POPUP_TYPE::SELECT_MAP4THBUFF))
    popup->Show(playerID, buffIds, coinCost);
}
