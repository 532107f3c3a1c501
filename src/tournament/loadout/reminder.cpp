/*
 * Reminds the player of loadouts that are still missing for the cup or the final. In scenes past
 * the login and outside a game, a routine asks for new loadouts once a second and notes in due
 * what was asked for. When the answer is there, remindOfLoadouts checks that something is lacking
 * and that this timing has had no reminder yet, then tells the news. Its OK button leads to the
 * popup or scene where loadouts are set up.
 */
#include "tournament/loadout/reminder.h"

#include "app/game_global.h"
#include "app/lead_to.h"
#include "app/tournament_state.h"
#include "core/time_manager.h"
#include "match/entry/match_making.h"
#include "tournament/loadout/equip_arg.h"
#include "tournament/shared/cup_requests.h"
#include "tournament/shared/tournament_texts.h"
#include "ui/news.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/scene_message_ex.h"
#include "ui/scene_watch.h"

namespace {

using Ban = TournamentItemBan;

struct Reminders {
  std::set<Ban::EContentTiming> given;  // since the player has come to the lobby
  std::set<Ban::EContent> due;          // once the servers have told the new loadouts
};

// The next one needs loadouts, too.
const net::OnMessage finalCancelled{
    [](const P_GC_FINAL_TOURNAMENT_CANCEL&) { gameState<Reminders>().given.erase(Ban::PresetFT); }};

bool lacksCupLoadout() {
  const Ban::EContentTiming timing = Ban::GetContentTiming(Ban::Tournament);
  const bool isPlayed = timing == Ban::IngT1 || timing == Ban::IngT2;
  if (!Ban::isOn(Ban::Tournament) || !cup().isStillIn() || isPlayed) return false;
  // Nothing is lacking while registration is still open, unless the timing is already right before
  // a part of the cup.
  const bool isClosed =
      cup().info->timestampForRegistrationEnd < now() || timing == Ban::BeforeT1 || timing == Ban::BeforeT2;
  // Valid loadouts alone are not enough: a player who has them but has not applied is still
  // reminded.
  const bool isReady =
      tournamentItemBan().IsValidEquipItem(Ban::Tournament) && cup()._tournamentPlayInfo->isApplyed;
  return isClosed && !isReady;
}

// The league ends up false in the last line, so it is asked for below but not reminded of.
bool lacksLoadout(Ban::EContent content) {
  if (tournamentItemBan().loadouts(content).empty()) return false;  // they are not known yet
  if (content == Ban::Tournament) return lacksCupLoadout();
  return content == Ban::FinalTournament && Ban::isFinalist() && Ban::canChangeLoadouts(content) &&
         !tournamentItemBan().IsValidEquipItem(content);
}

void applyForTournament() {
  const auto& own = cup()._tournamentPlayInfo;
  if (own && !own->isApplyed) NetworkProcess::Send_CG_TOURNAMENT_APPLY();
}

void setUpLoadouts(Ban::EContent content) {
  // Asked again, because the player may answer the news long after it was made.
  if (!lacksLoadout(content)) return PopupManager::ShowToastID("preset_end_alert_desc");
  if (content != Ban::Tournament) return leadTo(SCENE::SCENE_FINAL_TOURNAMENT_READY);
  NetworkProcess::CancelMatch();  // or a match would take the player away from them
  PopupManager::ShowPopupEx({.popupType = PopupType::TOURNAMENT_EQUIP,
                             .arg = TournamentEquipArg{.content = content, .isShowLobby = true},
                             .okAction = applyForTournament});
}

// Who has come to change loadouts knows, and a waiting room leads to the lobby, which reminds.
bool mayRemind() {
  return !global().isIn(SCENE::SCENE_TOURNAMENT_LOBBY, SCENE::SCENE_FINAL_TOURNAMENT_READY) &&
         !isWaitingRoom(global().currentScene);
}

engine::Routine watchLoadouts() {
  for (;; co_await engine::seconds(1)) {
    TournamentItemBan& loadouts = tournamentItemBan();  // a lost connection drops the old ones
    auto& due = gameState<Reminders>().due;
    loadouts.askForNewLoadouts(Ban::LeagueTournament);
    // After a login the lobby's start reminds of the cup, among its other news.
    const bool isNoNews = loadouts.askedTiming(Ban::Tournament) == Ban::None;
    // Leaves out the first request, when the asked timing was still None; later ones make the cup
    // due.
    if (loadouts.askForNewLoadouts(Ban::Tournament) && !isNoNews) due.insert(Ban::Tournament);
    if (loadouts.askForNewLoadouts(Ban::FinalTournament)) due.insert(Ban::FinalTournament);
    // An entry goes as soon as the answer is there, even in a scene where mayRemind says no: that
    // reminder is skipped, not put off.
    std::erase_if(due, [&](Ban::EContent content) {
      const bool isTold = !loadouts.isAsked(content);
      if (isTold && mayRemind()) remindOfLoadouts(content);
      return isTold;
    });
  }
}

const SceneWatch everywhere{[](SceneMessageEx& scene) {
  if (global().isIn(SCENE::SCENE_NONE, SCENE::SCENE_LOGIN, SCENE::SCENE_CHARCREATE, SCENE::SCENE_GAME))
    return;
  // Each arrival in the lobby makes all timings count as not yet reminded.
  if (global().isIn(SCENE::SCENE_LOBBY)) gameState<Reminders>().given.clear();
  scene.restart(watchLoadouts(), "watchLoadouts");
}};

}  // namespace

bool remindOfLoadouts(Ban::EContent content) {
  if (!lacksLoadout(content)) return false;
  // Comes after the check above, so a call with nothing lacking does not use up the reminder. The
  // timing is the key, not the content: the cup can remind once at BeforeT1 and again at BeforeT2.
  if (!gameState<Reminders>().given.insert(Ban::GetContentTiming(content)).second) return false;
  tellNews({.popupType = PopupType::OKCANCEL,
            .message = toldOf(content == Ban::Tournament ? cupTitle() : finalTitle(),
                              "do_not_apply_user_preset_guide"),
            .okAction = [content] { setUpLoadouts(content); },
            ._askerIsThere = [content] { return lacksLoadout(content) && mayRemind(); }});
  return true;
}
