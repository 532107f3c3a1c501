// Shows texts whose keys the server sends, and lines of its log.
#include "data/records/effect_types.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/core/match_rules.h"
#include "match/core/match_views.h"
#include "match/core/theme_trait.h"
#include "match/hud/hud_look.h"
#include "match/pieces/alert_control.h"
#include "match/popups/ingame_popup_manager.h"
#include "match/popups/match_toasts.h"
#include "match/talk/log_command.h"
#include "net/messages/map_items.h"
#include "net/messages/match_talk.h"
#include "text/string_manager.h"

namespace {

class ServerNotices : public engine::Component {
 public:
  void created() override {
    stage_ = object().get<MatchStage>();
    main().after<P_GC_SHOW_STRINGKEY_POPUP>(*this, &ServerNotices::showText);
    main().after<P_GC_LOG>(*this, &ServerNotices::showLog);
  }

 private:
  const ingame_main& main() const { return stage_->main(); }
  engine::Routine showText(P_GC_SHOW_STRINGKEY_POPUP p);
  void showLog(const P_GC_LOG& p) const;

  engine::Ref<MatchStage> stage_;
};
const MatchView<ServerNotices> view{ViewOrder::serverNotices};

constexpr float shownFor = 2;  // seconds

// Takes the packet by value, because the routine may pause and go on after its caller's packet is
// gone.
engine::Routine ServerNotices::showText(P_GC_SHOW_STRINGKEY_POPUP p) {
  using enum P_GC_SHOW_STRINGKEY_POPUP::EPopupType::Type;
  const std::string title = p._titleIndex.str(), text = p._descIndex.str();
  // These two kinds are meant for one player and end here for everyone else. The other kinds are
  // shown whoever the packet names.
  if ((p._popupType == OnlyShowMe || p._popupType == OnlyShowMeIgnorePopup) &&
      !main().IsLocalPlayer(p.playerID))
    co_return;

  MatchToasts& toasts = MatchToasts::of(main());
  if (p._popupType == CharAlert) {
    engine::log("Alert of player " + std::to_string(p.playerID) + ": " + title);
    // A player without alerts, or a title that is no alert's name, leaves only the entry in the
    // log.
    if (const auto alerts = stage_->GetCharAlert(p.playerID); alerts && isAlertName(title))
      alerts->OnShowAlert(title, shownFor);
  } else if (themeTrait<HudLook>(p._popupType).hasToast) {
    co_return;
  } else if (p._popupType == TeamTagGoodsDecrease) {
    // This kind ends only when its toast has gone; its text takes the player's name.
    co_await toasts.ShowCommonToastString(
        strings().GetString(title), strings().Format(text, {main().ExpectPlayer(p.playerID).NickName()}),
        shownFor);
  } else {
    toasts.ShowCommonToastPopup(title, text, shownFor, p._popupType == OnlyShowMeIgnorePopup);
    // The toast above does not hold the routine up, so this kind waits out the same two seconds
    // itself.
    if (p._popupType == Delay) co_await engine::seconds(shownFor);
  }
}

// Player 1 is not player 12, so the number has to end after the id.
bool names(const std::string& line, int64_t playerID) {
  const std::string name = "Player: " + std::to_string(playerID);
  // In "Player: 12 news Player: 1" the first hit for player 1 is followed by 2 and is passed over,
  // while the second ends the line. Reading at the end is allowed, as a std::string has a null
  // character there.
  for (size_t at = line.find(name); at != line.npos; at = line.find(name, at + 1))
    if (!std::isdigit(static_cast<unsigned char>(line[at + name.size()]))) return true;
  return false;
}

// The first word that fits decides, so the order of the tests counts: a line with both "[gp]" and
// "mqrs" is treated as "[gp]" and becomes a toast. A line that no branch ends falls through to the
// toast at the bottom.
void ServerNotices::showLog(const P_GC_LOG& p) const {
  const std::string line = p.log.str();
  const auto has = [&line](std::string_view word) { return line.find(word) != line.npos; };
  if (has(LogCommand::galaxy)) return;
  if (has("[gp]")) {
    if (!names(line, main().CurrentMyPlayerID)) return;
  } else if (has("Masquerade") || has("[ui]")) {
    return engine::log(line);
  } else if (has("mqrs")) {
    engine::log(line);
    bool isTaken = false;
    // The listener answers through the reference to isTaken, so it has to set it before moment()
    // returns.
    main().moment(LogCommand{p.playerID, line, isTaken});
    if (!isTaken) engine::log("Failed Client MQRS");
    return;
  } else if (line.starts_with("infinityProb100")) {
    return engine::log("<color=#FFAAF3AA>" + line + "</color>");
  }
  MatchToasts::of(main()).ShowCommonToastPopup("Log", line, shownFor);
}

}  // namespace
