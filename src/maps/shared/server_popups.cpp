// The server's popups that are no more than a text from a table. A theme shows its own with `onServerPopup`.
#include "core/build_setting.h"
#include "core/mlog.h"
#include "data/records/effect_types.h"
#include "data/records/match_player.h"
#include "data/records/rows_map.h"
#include "data/records/rows_theme_map.h"
#include "data/tables/data_manager.h"
#include "maps/shared/map_phase.h"
#include "maps/shared/over_board.h"
#include "match/board/board_sides.h"
#include "match/board/hud_places.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/core/theme.h"
#include "match/core/theme_trait.h"
#include "match/pieces/alert_control.h"
#include "match/popups/match_toasts.h"
#include "text/text_of.h"
#include "ui/awaited_motions.h"

using engine::Routine;
using Kind = P_GC_SHOW_POPUP::EPopup;
using text::format;

namespace {

constexpr float showTime = 2;

// Takes each popup message, chooses by its type and waits for the routine that tells it. The texts
// come from table rows or from keys put together out of the message's numbers, whose meaning
// differs from type to type.
class ServerPopups : public MatchTheme {
 public:
  void created() override { main().after<P_GC_SHOW_POPUP>(*this, &ServerPopups::show); }

 private:
  Routine show(P_GC_SHOW_POPUP p);
  Routine tellCastle(P_GC_SHOW_POPUP p) const;
  Routine tellMusical(P_GC_SHOW_POPUP p);
  Routine tellHack(P_GC_SHOW_POPUP p) const;
  Routine tellMask(P_GC_SHOW_POPUP p) const;
  MatchToasts& toasts() const { return MatchToasts::of(main()); }
};
// Present in every match, whatever its map, so a type that is not handled here has to pass in
// silence.
const Theme<ServerPopups> registered{[](const ingame_main&) { return true; }};

Routine ServerPopups::show(P_GC_SHOW_POPUP p) {
  constexpr int32_t forDevelopers = -1;
  switch (p.popupType) {
    case Kind::Map5th:
      co_return co_await tellCastle(p);
    case Kind::BroadWay:
      co_return co_await tellMusical(p);
    case Kind::PotionMap:
      // Without a row for this number nothing is shown, and the routine ends at once.
      if (const auto* row = tables().GetMapAbilityInfo(MAP_ABILITY_TYPE::MAT_POTION_SHOP, p.arg1))
        co_await toasts().ShowCommonToast(row->nameIndex.str(), row->descIndex.str(), showTime);
      co_return;
    case Kind::DiceFunk:
      co_return co_await tellHack(p);
    case Kind::Masquerade:
      co_return co_await tellMask(p);
    case Kind::MasqueradeRestrictive:
      // Ends without waiting for the toast, unlike the castle's popup, which stays for the whole
      // show time.
      co_return toasts().ShowCommonToastPopup("masq_select_cant1", "masq_select_cant2", showTime);
    case forDevelopers:
      if (BuildSetting::_isShowLog)
        MLog::Log(format("<color=#FFAAF3FF> [ABILITY_ALERT] type:{0} origin: {1} modify:{2}</color>", p.arg1,
                         p.arg2, p.arg3));
      co_return;
    default:
      co_return;
  }
}

// The colour is that of the player in the message, the ending that of the viewer. With arg1 = 3,
// arg2 = 0 and a red player on the viewer's side, the key is
// "toast_castle_active_exception_3_red_mine". With arg2 = 1 the row's own key takes the place of
// the first part.
Routine ServerPopups::tellCastle(P_GC_SHOW_POPUP p) const {
  const MAP_5TH_DATA* row = tables()._dicMap5thData.find(p.arg1);
  if (!row) co_return engine::logError("there is no castle " + std::to_string(p.arg1));
  const int32_t home = main().ExpectPlayer(p.playerID).PlayInfo()._startBlockType;
  const char* const side = home == redStart ? "red" : "blue";
  const std::string key = p.arg2 == 1 ? format("{0}_{1}", row->desc.str(), side)
                                      : format("toast_castle_active_exception_{0}_{1}", p.arg1, side);
  const Player* near = nearPlayer(main());
  // With no near player the text is the one for the enemy.
  const bool isMine = near && near->PlayInfo()._startBlockType == home;
  toasts().ShowCommonToastPopup(row->title.str(), key + (isMine ? "_mine" : "_enemy"), showTime);
  co_await engine::seconds(showTime);
}

// The arguments are tried in order, and -1 passes to the next. So arg1 = 2 with arg2 = 1 gives
// "musical_title_2" and "musical_desc_fail_2", while arg1 = -1 with arg2 = 3 gives
// "musical_map_move_desc_3". If both are -1, arg3 decides, and a negative one shows nothing.
Routine ServerPopups::tellMusical(P_GC_SHOW_POPUP p) {
  if (p.arg1 != -1) {
    toasts().ShowCommonToastPopup(format("musical_title_{0}", p.arg1),
                                  format(p.arg2 >= 1 ? "musical_desc_fail_{0}" : "musical_desc_{0}", p.arg1),
                                  showTime);
    co_await engine::seconds(showTime);
  } else if (p.arg2 != -1) {
    const auto alert = overBoard(stage(), "INGAME_ALERT_BROADWAY");
    writePart(alert, "lb_desc", text::of(format("musical_map_move_desc_{0}", p.arg2)));
    // The hiding runs by itself under a name, so this routine doesn't wait for it. A second alert
    // restarts it, and the earlier countdown cannot hide the newer text.
    restart(util::DelayDeactive(alert, showTime), "mainActor");
  } else if (p.arg3 == 0) {
    toasts().ShowCommonToastPopup("map_hero_buff_alert_title", "map_hero_buff_alert_desc", showTime);
    co_await engine::realSeconds(showTime);
  } else if (p.arg3 > 0) {
    co_await toasts().ShowCommonToast("musical_not_active_title", "musical_not_active_desc", showTime);
  }
}

Routine ServerPopups::tellHack(P_GC_SHOW_POPUP p) const {
  constexpr int32_t perfectHack = 4;
  // A number from 0 up that has no row shows nothing: the branch below takes only negative ones.
  if (const auto* row = p.arg1 >= 0 ? tables().GetDiceFunkHackingDataList(p.arg1) : nullptr) {
    const auto shown = overBoard(stage(), "INGAME_POPUP_TOAST_SUCCESS_CYBERPUNK");
    // Exactly one of the two colours is on, pink for group 4 alone.
    showPart(shown, "pink", row->group == perfectHack);
    showPart(shown, "purple", row->group != perfectHack);
    writePart(shown, "text_title", text::of(row->nameIndex.str()));
    writePart(shown, "text_sub", text::of(row->descIndex.str()));
    co_await util::DelayDeactive(shown, showTime);
  } else if (p.arg1 < 0 && p.arg2 >= 1) {
    // The texts are numbered one higher than the argument: 1 gives "cracking_title_2". It is
    // widened before the addition, so the largest 32-bit value cannot overflow.
    const int64_t step = int64_t{p.arg2} + 1;
    co_await toasts().ShowCommonToast(format("cracking_title_{0}", step), format("cracking_desc_{0}", step),
                                      showTime);
  }
  // Reached on every path, also when nothing was shown. Since the popups above are awaited, the
  // alert stays until they are over.
  endAlerts(stage(), hackAlert);
}

// The own side is shown the mask itself, by the masquerade.
Routine ServerPopups::tellMask(P_GC_SHOW_POPUP p) const {
  if (main().IsOnMySide(p.playerID)) co_return;
  // The row is looked up under the ability of the map being played, and its key gets an ending:
  // "x" becomes "x_popup". Without a row nothing is shown.
  if (const auto* row = tables().GetMapAbilityInfo(mapAbilityOf(main()), p.arg1))
    co_await toasts().ShowCommonToast("masq_another_title", row->descIndex.str() + "_popup", showTime);
}

}  // namespace
