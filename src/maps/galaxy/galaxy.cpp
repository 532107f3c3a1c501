// The galaxy of a room is a rule for the whole match. Here it is only named: at the start, on the HUD and
// when the server announces it.
#include <boost/algorithm/string/erase.hpp>

#include "app/game_global.h"
#include "data/records/rows_theme_ability.h"
#include "data/tables/data_manager.h"
#include "engine/assets.h"
#include "engine/numbers.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/core/theme.h"
#include "match/popups/ingame_popup_manager.h"
#include "match/popups/match_toasts.h"
#include "match/talk/log_command.h"
#include "net/messages/map_items.h"
#include "net/messages/match_talk.h"
#include "text/text_of.h"
#include "ui/awaited_motions.h"
#include "ui/find.h"
#include "widgets/label.h"
#include "widgets/texture.h"

using engine::Routine;
using Place = MatchStage::Place;

namespace {

// An id of 0 or less counts as a room without a galaxy.
int32_t roomsGalaxy() { return global().RoomInfo.galaxyData.galaxyID; }

// Null when the tables have no such id; the callers check for it.
const GALAXY_INFO* galaxyOf(int32_t id) {
  return data::firstWhere(tables().GalaxyInfos, [id](const GALAXY_INFO& row) { return row.id == id; });
}

void showIcon(const Place& root, std::string_view path, const GALAXY_INFO& galaxy) {
  if (const auto icon = util::GetComponent<widget::Texture>(*root, path))
    icon->setPath("Sprite" + galaxy.galaxyIcon.str());
}

// Both the sign on the HUD and the opening alert read the room's galaxy afresh, so a changed id
// takes effect with the next RefreshHUD. The server's announcement is separate: it shows the id in
// its message and leaves the sign alone.
class Galaxy : public MatchTheme {
 public:
  void created() override;
  Routine open(bool isRestored) override;

 private:
  static constexpr float duration = 1.5f, stopTime = 3, loopDuration = 1;  // seconds

  void RefreshHUD();
  Routine LoopGalaxyTopUICo(const GALAXY_INFO* galaxy);
  void ShowGalaxy(const P_GC_SHOW_GALAXY& p);
  Routine announce();
  void Cheat(const P_GC_LOG& p);

  // The sign on the HUD, and the announcement while one is on the screen.
  Place goGalaxy_, showGalaxyGo_;
  engine::Ref<widget::Label> label_;
};
// Every match has it: the server can announce a galaxy, or set one, also in a room without any.
const Theme<Galaxy> registered{[](const ingame_main&) { return true; }};

void Galaxy::created() {
  goGalaxy_ = util::Find(*stage()._uiRoot, "AnchorTop/bg_turn_new/txt_type_galaxy");
  // Without the sign nothing below is registered, so this theme then ignores announcements and log
  // lines too.
  if (!goGalaxy_) return;
  label_ = util::GetComponent<widget::Label>(*goGalaxy_, "txt_time");
  goGalaxy_->setActive(roomsGalaxy() > 0);
  // Stands there until RefreshHUD writes the name, in a new match at the opening alert.
  label_->setText(text::of("galaxy_Selecting"));
  // open() does not refresh the sign of a restored match, so here it gets its name at once.
  if (main().IsWatcher() || main()._isGameStart) RefreshHUD();
  // The sign's x is relative to its parent, so the negated x of the parent cancels it: with the
  // parent at 300 the sign goes to -300, which adds up to 0, the middle.
  main().showState.listen(*this, [this] {
    // A third player's panel stands in its usual place.
    if (main()._players.size() > 2)
      goGalaxy_->setPosition({-goGalaxy_->parent()->position().x, goGalaxy_->position().y, 0});
  });
  main().after<P_GC_SHOW_GALAXY>(*this, &Galaxy::ShowGalaxy);
  main().after<P_GC_LOG>(*this, &Galaxy::Cheat);
}

Routine Galaxy::open(bool isRestored) {
  if (isRestored || roomsGalaxy() <= 0) co_return;
  const GALAXY_INFO* galaxy = galaxyOf(roomsGalaxy());
  // created() has already switched the sign on for any id above 0, so an unknown one has to take
  // it away again.
  if (!galaxy) {
    engine::logError("there is no galaxy " + std::to_string(roomsGalaxy()));
    co_return goGalaxy_->setActive(false);
  }
  const ingame_popup_manager& popups = ingame_popup_manager::of(main());
  const Place effect = popups.AddToPanel("Prefab/INGAME_EFFECT_GALAXY");
  const Place alert = popups.AddToPanel("Prefab/INGAME_ALERT_GALAXY");
  RefreshHUD();
  // The wait belongs to the alert. If that could not be made, the effect goes at once as well.
  if (alert) {
    showIcon(alert, "icon", *galaxy);
    writePart(alert, "label_title", text::of(galaxy->galaxyName));
    writePart(alert, "label", text::of(galaxy->galaxyDesc, galaxy->value));
    co_await engine::seconds(duration);
  }
  for (const Place& made : {alert, effect})
    if (made) made->destroy();
}

void Galaxy::RefreshHUD() {
  const GALAXY_INFO* galaxy = galaxyOf(roomsGalaxy());
  if (!galaxy || !goGalaxy_) return;
  goGalaxy_->setActive(true);
  showIcon(goGalaxy_, "icon", *galaxy);
  // A routine still running from an earlier call would go on fading the label and write the former
  // galaxy's text over the new name. Stopped midway it leaves the label half faded, hence the full
  // alpha next.
  stop("LoopGalaxyTopUICo");
  label_->setAlpha(1);
  label_->setText(text::of(galaxy->galaxyName));
  // A short description of "-1" means that there is none, and the name stays.
  if (galaxy->galaxyShortDesc.view() != "-1") start(LoopGalaxyTopUICo(galaxy), "LoopGalaxyTopUICo");
}

// The name stands for 3 seconds and fades out in 1; the text changes while it is invisible and
// fades in during 1 more. After these 5 seconds the routine ends and the short description
// remains. The row is held by pointer, so it must stay in the tables meanwhile.
Routine Galaxy::LoopGalaxyTopUICo(const GALAXY_INFO* galaxy) {
  const auto fade = [label = label_](float alpha) {
    if (label) label->setAlpha(alpha);
  };
  co_await engine::seconds(stopTime);
  co_await engine::Tween::value(1, 0, loopDuration, fade);
  label_->setText(text::of(galaxy->galaxyShortDesc, galaxy->value));
  co_await engine::Tween::value(0, 1, loopDuration, fade);
}

void Galaxy::ShowGalaxy(const P_GC_SHOW_GALAXY& p) {
  // An announcement that comes while another one stands is dropped, not queued.
  if (showGalaxyGo_) return;
  const GALAXY_INFO* galaxy = galaxyOf(p.galaxyID);
  if (!galaxy) return engine::logError("there is no galaxy " + std::to_string(p.galaxyID));
  showGalaxyGo_ =
      engine::assets::instantiate("Prefab/INGAME_UI_TURN_GALAXY", stage()._uiRoot->find("AnchorTop").get());
  if (!showGalaxyGo_) return;
  showIcon(showGalaxyGo_, "UI/icon", *galaxy);
  writePart(showGalaxyGo_, "Label", text::of(galaxy->galaxyName));
  start(announce());
}

Routine Galaxy::announce() {
  co_await util::WaitAnimation(showGalaxyGo_, "ani_galaxy_turn_in");
  // Once it is gone, ShowGalaxy accepts the next one. It is checked because the object may have
  // disappeared during the wait.
  if (showGalaxyGo_) showGalaxyGo_->destroy();
}

// A developer's server changes the galaxy with a line of its log: "galaxy 12".
void Galaxy::Cheat(const P_GC_LOG& p) {
  if (p.log.view().find(LogCommand::galaxy) == std::string_view::npos) return;
  const std::string rest = boost::erase_all_copy(p.log.str(), LogCommand::galaxy);
  const auto id = engine::toNumber<int32_t>(rest);
  // Text that is no number, or an id without a row, leaves the galaxy as it was.
  if (!id || !galaxyOf(*id)) return;
  // Has to come before RefreshHUD, which reads the id from the room.
  global().changeGalaxy(*id);
  RefreshHUD();
  MatchToasts::of(main()).ShowCommonToastPopup("Galaxy", rest, 2);
}

}  // namespace
