#include "tournament/shared/tournament_watch.h"

#include "app/application.h"
#include "app/game_global.h"
#include "app/journey.h"
#include "app/lead_to.h"
#include "app/match_entry.h"
#include "app/schedules.h"
#include "app/story_flow.h"
#include "app/timed_records.h"
#include "app/tournament_state.h"
#include "core/pauses.h"
#include "core/time_manager.h"
#include "engine/until.h"
#include "items/owned/mailbox.h"
#include "match/core/ingame_main.h"
#include "match/core/leaving.h"
#include "match/core/match_views.h"
#include "match/core/room_rules.h"
#include "match/entry/match_making.h"
#include "match/entry/match_start.h"
#include "match/popups/popup_openers.h"
#include "net/game/handler_order.h"
#include "net/game/questions.h"
#include "net/messages/match_turn.h"
#include "rules/alert_marks.h"
#include "rules/play_rules.h"
#include "rules/play_type_helper.h"
#include "rules/tournament_rules.h"
#include "text/text_of.h"
#include "tournament/shared/cup_requests.h"
#include "tournament/shared/item_ban.h"
#include "tournament/shared/lobby_states.h"
#include "tournament/shared/tournament_texts.h"
#include "ui/countdown.h"
#include "ui/current_gui.h"
#include "ui/find.h"
#include "ui/near_match.h"
#include "ui/news.h"
#include "ui/popup_base.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/scene_message_ex.h"
#include "ui/scene_watch.h"
#include "widgets/label.h"

namespace {

using enum Define::TOURNAMENT_STATE::Type;

// The match to which a contest has called last.
struct Call {
  int64_t match = 0;
  bool isAnswered = false;
  engine::Ref<POPUP_Base> dialog = {};

  bool isShown() const { return dialog && dialog->isOpen(); }
  // By a window that a late answer has opened. The player wouldn't see the time run out.
  bool isCovered() const {
    const GUIManager* const gui = currentGui();
    const int top = gui && isShown() ? gui->GetLastPopupDepth() : -1;
    return top >= 0 && top + 1 < GUIManager::MAX_POPUP && gui->layer(top)._PopupBase != dialog;
  }
};
struct Calls {
  std::map<std::string_view, Call> last;
};

// `Cup` and `League` tell `watch` what differs between the two. `followUp` is called when a moment has come.
struct Cup {
  static constexpr std::string_view name = "cup";
  static constexpr int32_t room = SCENE::SCENE_TOURNAMENT_ROOM;
  static constexpr int64_t lingers = 0;
  static TOURNAMENT_INFO& bracket() { return cup(); }
  static constexpr auto title = cupTitle;
  static bool& isMatching() { return tournamentLobby()._isTournamentMatching; }
  static int64_t& target() { return tournamentLobby().tournamentTime; }
  static std::array<int64_t, 4> phaseEnds() {
    const P_GC_TOURNAMENT_INFO& info = *bracket().info;
    return {info.timestampForRegistrationEnd, info.timestampForDoingMatchBegin,
            info.timestampForShowResultBegin, info.timestampForShowResultEnd};
  }
  static bool isPlayed() { return bracket().matchTableInfo && bracket().matchTableInfo->isPlayingGame; }
  static int32_t firstStage() { return bracket().info->maxStageCount; }
  static void askEntry() { NetworkProcess::Send_CG_TOURNAMENT_PLAYER_INFO(); }
  static void askOpponent() { NetworkProcess::Send_CG_TOURNAMENT_GET_OPPONENT(); }
  static void followUp() { askEntry(); }
  static void askRanks() {}
};

struct League {
  static constexpr std::string_view name = "league";
  static constexpr int32_t room = SCENE::SCENE_LEAGUE_TOURNAMENT_ROOM;
  static constexpr int64_t lingers = StageTimes::lingers;
  static LEAGUE_TOURNAMENT_INFO& bracket() { return league(); }
  static constexpr auto title = leagueTitle;
  static bool& isMatching() { return tournamentLobby()._isLeagueTournamentMatching; }
  static int64_t& target() { return tournamentLobby().leagueTournamentTime; }
  static std::array<int64_t, 4> phaseEnds() {
    const LEAGUE_TOURNAMENT_TIME_INFO& times = *bracket().timeInfo;
    return {times.registEndTime, times.matchStartTime, times.resultGuideStartTime, times.resultGuideEndTime};
  }
  // Who does not play is shown the stage to its end, whether a match still runs or not, and the final to the
  // end of all matches.
  static bool isPlayed() {
    if (!bracket().matchTableInfo) return false;
    return bracket().IsCurrentRoundApplicant() ? bracket().matchTableInfo->isPlayingGame
                                               : !bracket().IsFinalStage();
  }
  static int32_t firstStage() { return bracket().GetMaxStage(); }
  static void askEntry() { NetworkProcess::Send_CG_LEAGUE_TOURNAMENT_PLAYER_INFO(); }
  static void askOpponent() { NetworkProcess::Send_CG_LEAGUE_TOURNAMENT_GET_OPPONENT(); }
  static void followUp() {
    if (tournamentLobby()._leagueTournamentLobbyState == Define::TOURNAMENT_LOBBY_STATE::TOURNAMENT_REWARD &&
        bracket().state() == TST_NONE) {
      bracket() = {};
      if (global().isIn(SCENE::SCENE_LEAGUE_TOURNAMENT_REWARD)) global().ChangeScene(SCENE::SCENE_LOBBY);
    } else {
      // The entry comes with it.
      NetworkProcess::Send_CG_LEAGUE_TOURNAMENT_MATCHTABLE_INFO(bracket().stage());
    }
  }
  static void askRanks() {
    if (bracket().state() == TST_DOING_TOURNAMENT && !std::exchange(bracket()._isRefreshRankLadderList, true))
      NetworkProcess::Send_CG_LEAGUE_TOURNAMENT_RANK_LADDER_INFO();
  }
};

struct Moment {
  int64_t time;
  bool canJoin = false;  // the player's match can be joined until then
  bool operator==(const Moment&) const = default;
};

// What comes next for the player while the matches are played.
template <class Kind>
std::optional<Moment> nextOfStages() {
  const auto times = Kind::bracket().stageTimes();
  if (!times) return {};
  const int64_t now = ::now(), end = times->end + Kind::lingers;
  const bool plays = Kind::bracket().IsCurrentRoundApplicant();
  if (Kind::bracket().hasMatch() && times->canJoin(now)) return Moment{times->joinsEnd, true};
  if (Kind::isPlayed() && now <= end) return Moment{end};
  if (plays && now < times->begin) return Moment{times->begin};
  return Moment{now >= times->begin && now < times->next ? times->next : times->matchesEnd};
}

template <class Kind>
std::optional<Moment> nextMoment() {
  if (!Kind::bracket().info) return {};
  const auto ends = Kind::phaseEnds();
  switch (Kind::bracket().state()) {
    case TST_DOING_REGISTRATION:
      return Moment{ends[0]};
    case TST_PREPARE_DOING_TOURNAMENT:
      return Moment{ends[1]};
    case TST_DOING_TOURNAMENT:
      return nextOfStages<Kind>();
    case TST_PREPARE_RESULTING:
      return Moment{ends[2]};
    case TST_RESULTING:
      return Moment{ends[3]};
    default:
      return {};
  }
}

// Since when the player's entry may be another one: the places were drawn, or a stage began.
template <class Kind>
int64_t lastChange() {
  const auto times = Kind::bracket().stageTimes();
  int64_t last = 0;
  for (const int64_t change : {Kind::phaseEnds()[0], times ? times->begin : 0})
    if (change <= now()) last = std::max(last, change);
  return last;
}

// The servers may have refused to tell it, and nobody is called to a match who doesn't know of it.
template <class Kind>
bool isEntryUnknown() {
  return Kind::bracket().info && Kind::bracket().state() != TST_NONE &&
         (!Kind::bracket()._tournamentPlayInfo || Kind::bracket().enteredAt < lastChange<Kind>());
}

// The service that tells the entry may hang from before the places are drawn. Whoever has an opponent then has a match.
template <class Kind>
bool mayHaveFirstMatch() {
  const auto& own = Kind::bracket()._tournamentPlayInfo;
  const auto times = Kind::bracket().stageTimes();
  return isEntryUnknown<Kind>() && own && own->isApplyed && !Kind::bracket().takesPart() && times &&
         times->canJoin(now()) && Kind::bracket().stage() == Kind::firstStage();
}

template <class Kind>
void takePlaceFromOpponent() {
  if (!mayHaveFirstMatch<Kind>()) return;
  auto& own = *Kind::bracket()._tournamentPlayInfo;
  own.tindex = 0;
  own.group = 1;
  own.stage = Kind::firstStage();
}
const net::OnMessage cupOpponent{[](const P_GC_TOURNAMENT_GET_OPPONENT&) { takePlaceFromOpponent<Cup>(); }};
const net::OnMessage leagueOpponent{
    [](const P_GC_LEAGUE_TOURNAMENT_GET_OPPONENT&) { takePlaceFromOpponent<League>(); }};

// It comes by mail, of which nobody tells, at some time after the results are out.
template <auto bracket>
TimedRecord reward() {
  return {{.ask = NetworkProcess::Send_CG_USER_MAIL_LIST,
           .end = [] { return bracket().stageTimes().value_or(StageTimes()).resultBegin; },
           .isWanted = [] { return bracket().state() == TST_RESULTING && bracket().takesPart(); }}};
}
const TimedRecord rewards[] = {
    reward<cup>(),
    reward<league>(),
    {{.ask = NetworkProcess::Send_CG_USER_MAIL_LIST,
      .end = [] { return schedules()._scheduleFinalTournamentTimeInfo->timestampForShowResultBegin; },
      .isWanted = [] { return finals().State() == TST_RESULTING && finals().IsApplicantPlayer(); }}}};

// Looks anew each time, as an answer may have changed what comes next.
template <class Kind>
engine::Routine watch() {
  constexpr int64_t soon = 10, patience = 5;  // seconds
  std::optional<Moment> next;
  bool hasAsked = false;
  net::Questions entry;
  Pauses pauses(patience, 60);
  for (int64_t askAt = now() + patience;; co_await engine::seconds(0.5)) {
    if (Kind::bracket().info) Kind::askRanks();
    if (!isEntryUnknown<Kind>()) {
      askAt = now() + patience;
      pauses = Pauses(patience, 60);
    } else if (now() >= askAt) {
      if (!entry.areOpen()) entry = net::Questions(Kind::askEntry);
      const bool mayMissMatch = mayHaveFirstMatch<Kind>();
      if (mayMissMatch) Kind::askOpponent();
      askAt = now() + (mayMissMatch ? patience : std::lround(pauses.next()));
    }
    const std::optional<Moment> before = std::exchange(next, nextMoment<Kind>());
    Kind::target() = next ? next->time : 0;
    Kind::isMatching() = next && next->canJoin;
    if (Kind::isMatching())
      callToMatch(Kind::name, next->time,
                  {.text = "Tournament_73",
                   .isOpen = [] { return Kind::isMatching(); },
                   .room = Kind::room,
                   .enter = [] { leadTo(Kind::room); },
                   .joinsEnd = next->time,
                   .name = Kind::title()});
    if (next == before) {
      if (next && next->time - now() < soon && !std::exchange(hasAsked, true)) Kind::askEntry();
      continue;
    }
    hasAsked = false;
    if (before && before->time <= now() && Kind::bracket().info) {
      // Matches are over with their stage, but not with the time to join them.
      if (Kind::bracket().matchTableInfo && !before->canJoin)
        Kind::bracket().matchTableInfo->isPlayingGame = false;
      Kind::followUp();
    }
    marksChanged()();
  }
}

// Asks anew with each phase, as nobody is told unasked who has won a game.
engine::Routine watchFinal() {
  using enum Define::FINAL_TOURNAMENT_LOBBY_STATE::Type;
  net::Questions infos;
  for (auto state = FT_NONE;; co_await engine::seconds(0.5)) {
    tournamentLobby().finalTournamentTime = util::GetFTLimitTime();
    if (TournamentItemBan::isOn(TournamentItemBan::FinalTournament) &&
        (!finals()._info || !finals()._listPlayerInfo) && !infos.areOpen())
      infos = net::Questions([] { tournaments().RefreshFinalTournamentInfos(); });
    const auto before = std::exchange(state, CurFinalTournamentLobbyState());
    if (state == FT_MATCH_JOIN)
      callToMatch("final", FinalTournamentInfo::stageEnd().value_or(0),
                  {.text = "Tournament_73",
                   .isOpen = [] { return CurFinalTournamentLobbyState() == FT_MATCH_JOIN; },
                   .room = SCENE::SCENE_FINAL_TOURNAMENT_ROOM,
                   .enter = [] { leadTo(SCENE::SCENE_FINAL_TOURNAMENT_ROOM); },
                   .joinsEnd = tournamentLobby().finalTournamentTime,
                   .name = finalTitle()});
    // Who isn't there while their game should be played has lost it, or won it.
    const bool isMissed = state == FT_MATCH_PLAY && finals().IsApplicantPlayer() &&
                          now() >= finals().refreshedAt + Define::MAX_FINAL_TOURNAMENT_WAIT_TIME;
    if (state == before && !isMissed) continue;
    tournaments().RefreshFinalTournamentInfos();
    marksChanged()();
  }
}

const SceneWatch everywhere{[](SceneMessageEx& scene) {
  if (global().isIn(SCENE::SCENE_NONE, SCENE::SCENE_LOGIN, SCENE::SCENE_CHARCREATE, SCENE::SCENE_GAME))
    return;
  // The contests' own scenes count by themselves.
  if (!global().isIn(SCENE::SCENE_TOURNAMENT_LOBBY, SCENE::SCENE_TOURNAMENT_MATCH,
                     SCENE::SCENE_TOURNAMENT_ROOM, SCENE::SCENE_TOURNAMENT_REWARD))
    scene.restart(watch<Cup>(), "watchCup");
  if (!global().isIn(SCENE::SCENE_LEAGUE_TOURNAMENT_LOBBY, SCENE::SCENE_LEAGUE_TOURNAMENT_MATCH,
                     SCENE::SCENE_LEAGUE_TOURNAMENT_FINAL_MATCH, SCENE::SCENE_LEAGUE_TOURNAMENT_ROOM))
    scene.restart(watch<League>(), "watchLeague");
  if (!global().isIn(SCENE::SCENE_FINAL_TOURNAMENT_READY, SCENE::SCENE_FINAL_TOURNAMENT_ROOM,
                     SCENE::SCENE_FINAL_TOURNAMENT_MATCH, SCENE::SCENE_FINAL_TOURNAMENT_RESULT))
    scene.restart(watchFinal(), "watchFinal");
}};

std::string textOf(const MatchCall& call, int64_t secondsLeft) {
  const std::string text = toldOf(call.name, call.text);
  if (call.joinsEnd == 0) return text;
  return text + "\n" + text::of("tournament_call_time", Countdown::minutes(secondsLeft));
}

// Another match has been found, which is played first.
bool isAboutToPlay() { return matchEntry().isInGameReady() && MatchEntrance::isHeld(); }

// The question goes once it can't be answered any more.
engine::Routine endWithMatch(engine::Ref<POPUP_Base> call, bool (*isOpen)()) {
  co_await engine::until([=] { return !isOpen() || isAboutToPlay(); });
  PopupManager::ClosePopupEx(&call->object());
}

bool isContestMatch(int32_t playType) {
  return util::IsSingleTournament(playType) || PlayTypeHelper::IsPlayTeamTagMode(playType);
}

// A match may last longer than anybody expected at its start. Leaving it asks with what that costs, and the lobby then
// calls to the other one.
engine::Routine tellWhoPlays(engine::Ref<const ingame_main> match) {
  constexpr int64_t soon = 120;
  const auto isPlayed = [=] { return match && !match->_isGameEnd; };
  const auto question = [](const util::OwnMatch& own) {
    return text::of("own_match_begins") + "\n" +
           text::of("tournament_call_time", Countdown::minutes(std::max<int64_t>(own.joinsEnd - now(), 0)));
  };
  for (int64_t told = 0, asked = 0; isPlayed(); co_await engine::seconds(0.5)) {
    const auto own = util::ownMatchNear(soon);
    if (!own) continue;
    if (own->begin > now() && std::exchange(told, own->begin) != own->begin)
      PopupManager::ShowToast(text::of("own_match_near", Countdown::minutes(own->begin - now())));
    if (own->begin > now() || asked == own->begin || mustDialogsWait()) continue;
    asked = own->begin;
    const auto shown =
        tellAtOnce({.popupType = PopupType::OKCANCEL, .message = question(*own), .okAction = [=] {
                      if (isPlayed()) PopupOpeners::of(*match).ShowExitPopup();
                    }});
    const auto dialog = shown ? shown->get<POPUP_Base>() : nullptr;
    if (!dialog) continue;
    if (const auto label = util::GetComponent<widget::Label>(*shown, "Anchor/set_nick/label"))
      Countdown::on(*label, *dialog, own->joinsEnd, [=](int64_t) { return question(*own); });
    co_await engine::until(
        [=] { return !dialog || !dialog->isOpen() || !isPlayed() || now() >= own->joinsEnd; });
    if (dialog) dialog->Close();
  }
}

class FromMatches : public CallsFromMatches {
  void begin() override {
    start(watch<Cup>(), "watchCup");
    start(watch<League>(), "watchLeague");
    start(watchFinal(), "watchFinal");
  }
  void beginForWhoPlays() override {
    if (!isContestMatch(global().RoomInfo.playType))
      start(tellWhoPlays(ingame_main::of(*this)), "tellWhoPlays");
  }
};
const MatchView<FromMatches> fromMatches{ViewOrder::callsToMatches};

void leaveResult(const ingame_main& match) {
  match.moment(PlayerLeaves{});
  global().OutMatchRoom();
  storyFlow.Clear();
}

// The server may refuse the way there or the search for the opponent, and a match may begin that was asked for before
// the call, also when the player is there already. Then the player is asked again.
engine::Routine goToMatch(std::string_view contest, MatchCall call) {
  if (const auto watched = ingame_main::current(); watched && global().isObserverMode) {
    watched->OnExit(false);
    co_await engine::until(
        [] { return !ingame_main::current() && global()._nextScene == SCENE::SCENE_NONE; });
    if (global().isIn(call.room)) co_return;  // its bracket leads there by itself
  }
  if (!call.isOpen()) co_return PopupManager::ShowToastID("Tournament_89");
  if (const auto played = ingame_main::current(); played && !IsWatchedMatch()) leaveResult(*played);
  call.enter();
  constexpr double patience = 10;
  co_await engine::until([&] { return global().isIn(call.room); }, patience);
  if (global().isIn(call.room)) {
    co_await engine::until([=] { return !global().isIn(call.room); });
    if (global().isInMatch()) {
      if (isContestMatch(global().RoomInfo.playType)) co_return;
    } else {
      // Another contest's match may come between.
      co_await engine::until([] { return global().isIn(SCENE::SCENE_LOBBY); });
      if (!hasMatchComeNear()) co_return;
    }
  }
  gameState<Calls>().last[contest] = {};  // as a new call it waits for no message that stands open
}

// Such a match is still to be played, so the player is called to it again.
const net::OnMessage couldNotBeStarted{
    [](const P_GC_GAME_END& end) {
      if (!end.roomInitPlaySuccess && isContestMatch(global().RoomInfo.playType)) gameState<Calls>() = {};
    },
    net::afterOthers};

struct Decisions {
  std::map<std::string, double> heardAt;
};
bool isForEarlierMatch(double told) {
  return told < journey().arrivedAt &&
         global().isIn(SCENE::SCENE_TOURNAMENT_ROOM, SCENE::SCENE_LEAGUE_TOURNAMENT_ROOM,
                       SCENE::SCENE_FINAL_TOURNAMENT_ROOM, SCENE::SCENE_TEAM_TAG_MATCH);
}

}  // namespace

void CallsFromMatches::created() {
  if (IsWatchedMatch()) return begin();
  beginForWhoPlays();
  const ingame_main& match = *ingame_main::of(*this);
  match.at<ResultShown>(*this, [this](ResultShown) { start(beginForWhoStays(), "beginForWhoStays"); });
}

engine::Routine CallsFromMatches::beginForWhoStays() {
  co_await engine::seconds(8);  // some results close by themselves, and others are read first
  begin();
}

bool isBeforeNextMatch(const std::string& decision) {
  const auto heard = gameState<Decisions>().heardAt.try_emplace(decision, engine::realTime()).first;
  return isForEarlierMatch(heard->second);
}

void tellOfNoMatch(std::string message) {
  tellNews({.message = std::move(message),
            ._askerIsThere = [told = engine::realTime()] { return !isForEarlierMatch(told); }});
}

engine::Routine leaveOnceTold() {
  constexpr double patience = 10;
  co_await engine::until([] { return GUIManager::openPopups() == 0; }, patience);
  PopupManager::CloseAllPopup();  // the lobby tells what is unread
  global().ChangeScene(SCENE::SCENE_LOBBY);
}

void callToMatch(std::string_view contest, int64_t match, MatchCall call) {
  if (!net::isConnected() || IsGuideTutorialInProcess() || isAboutToPlay()) return;
  Call& last = gameState<Calls>().last[contest];
  // Any other dialog takes the place of the one that is open, and the call has to come back after it.
  const bool isOld = last.match == match;
  const bool mustWait = (last.isShown() || mustDialogsWait()) && !last.isCovered();
  if (isOld && (last.isAnswered || mustWait)) return;
  last = {.match = match};
  NetworkProcess::CancelMatch();
  const auto answered = [contest] { gameState<Calls>().last[contest].isAnswered = true; };
  PopupInfo question{.popupType = PopupType::OKCANCEL,
                     .message = textOf(call, call.joinsEnd - now()),
                     .okAction =
                         [call, answered, contest] {
                           answered();
                           agreeToMissMatch(false);
                           global().ClearLock();  // nobody waits any more for what was asked for before
                           engine::startFree(goToMatch(contest, call), "goToMatch");
                         },
                     .cancelAction =
                         [answered] {
                           answered();
                           agreeToMissMatch();
                         }};
  const auto shown = tellAtOnce(std::move(question));
  const auto dialog = shown ? shown->get<POPUP_Base>() : nullptr;
  if (!dialog) return;
  last.dialog = dialog;
  dialog->start(endWithMatch(dialog, call.isOpen));
  const auto label = util::GetComponent<widget::Label>(*shown, "Anchor/set_nick/label");
  if (label && call.joinsEnd != 0)
    Countdown::on(*label, *dialog, call.joinsEnd, [call](int64_t left) { return textOf(call, left); });
}
