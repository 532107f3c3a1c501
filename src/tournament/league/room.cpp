// The league tournament's waiting room.
#include "core/saved.h"
#include "data/records/rows_tournament.h"
#include "match/entry/match_making.h"
#include "tournament/shared/cup_requests.h"
#include "tournament/shared/tournament_texts.h"
#include "tournament/shared/waiting_room.h"
#include "ui/scene_message_ex.h"

namespace {

struct LeagueMessages {
  using Info = P_GC_LEAGUE_TOURNAMENT_INFO;
  using Entry = P_GC_LEAGUE_TOURNAMENT_PLAYER_INFO;
  using DefaultWin = P_GC_LEAGUE_TOURNAMENT_NOTICE_DEFAULT_WIN;
  using Table = P_GC_LEAGUE_TOURNAMENT_MATCHTABLE_IN_GROUP;
  using Opponent = P_GC_LEAGUE_TOURNAMENT_GET_OPPONENT;
  using Cancel = P_GC_LEAGUE_TOURNAMENT_CANCEL;
  static int64_t seqOf(const Opponent& told) { return told.accountSeq; }
};

class GUILeagueTournamentRoom : public BracketRoom {
  void hearServer() override { hear<LeagueMessages>(); }
  BracketRoom::Entry entry() const override { return entryOf(league()); }
  TournamentItemBan::EContent content() const override { return TournamentItemBan::LeagueTournament; }
  int64_t joinsEnd() const override {
    const auto times = league().stageTimes();
    return times ? times->joinsEnd : 0;
  }
  Saved<int32_t> placeTold() const override {
    return Saved<int32_t>("{}_LEAGUE_TOURNAMENT_APPLICANT")
        .of(league().info ? league().info->tournamentID.str() : "");
  }
  std::string tournamentName() const override {
    const auto* texts = leagueTexts();
    return texts ? text::of(texts->tournamentName.str()) : "";
  }
  std::string roundTitle() const override {
    if (league().IsFinalStage()) return text::of("Tournament_22");
    return text::of("league_tournament_round_format", playersInStage(league().stage()));
  }

  net::Sent search() override {
    if (!league().info || !league()._tournamentPlayInfo) return {};
    const P_GC_LEAGUE_TOURNAMENT_PLAYER_INFO& own = *league()._tournamentPlayInfo;
    return NetworkProcess::Send_CG_AUTO_MATCH(Define::PLAY_TYPE::PLAY_TYPE_LEAGUE_TOURNAMENT_INDIVIDUAL,
                                              league().info->mapID, own.ladderGrade,
                                              own.tournamentGroupNumber);
  }
  void askEntry() override { NetworkProcess::Send_CG_LEAGUE_TOURNAMENT_PLAYER_INFO(); }
  void askOwnGroup() override { NetworkProcess::Send_CG_LEAGUE_TOURNAMENT_MATCHTABLE_IN_GROUP_MY_PLAYER(); }
  void askOpponent() override { NetworkProcess::Send_CG_LEAGUE_TOURNAMENT_GET_OPPONENT(); }
};
const TemplateClass<GUILeagueTournamentRoom> screen{"GUILeagueTournamentRoom", "TOURNAMENT_ROOM_UI"};

struct LeagueTournamentRoomSceneMessage : SceneMessageEx {};
const Scene<LeagueTournamentRoomSceneMessage> scene{
    SCENE::SCENE_LEAGUE_TOURNAMENT_ROOM,
    "GUILeagueTournamentRoom",
    "Prefab/GUI/Tournament/TOURNAMENT_ROOM_UI",
    {.asksTime = true, .backTo = [] { return SCENE::SCENE_LOBBY; }}};

}  // namespace
