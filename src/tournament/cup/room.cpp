// The tournament's waiting room.
#include "app/remembered.h"
#include "match/entry/match_making.h"
#include "tournament/shared/cup_requests.h"
#include "tournament/shared/tournament_texts.h"
#include "tournament/shared/waiting_room.h"
#include "ui/scene_message_ex.h"

namespace {

struct CupMessages {
  using Info = P_GC_TOURNAMENT_INFO;
  using Entry = P_GC_TOURNAMENT_PLAYER_INFO;
  using DefaultWin = P_GC_TOURNAMENT_NOTICE_DEFAULT_WIN;
  using Table = P_GC_TOURNAMENT_MATCHTABLE_IN_GROUP;
  using Opponent = P_GC_TOURNAMENT_GET_OPPONENT;
  using Cancel = P_GC_TOURNAMENT_CANCEL;
  static int64_t seqOf(const Opponent& told) { return told.opponentSeq; }
};

class GUItournamentRoom : public BracketRoom {
  void hearServer() override { hear<CupMessages>(); }
  BracketRoom::Entry entry() const override { return entryOf(cup()); }
  TournamentItemBan::EContent content() const override { return TournamentItemBan::Tournament; }
  int64_t joinsEnd() const override {
    const auto times = cup().stageTimes();
    return times ? times->joinsEnd : 0;
  }
  int startSeconds() const override { return 3; }
  bool showsTrophies() const override { return true; }

  Saved<int32_t> placeTold() const override {
    return remembered::cupPlaceTold.of(cup().info ? cup().info->tournamentID : 0);
  }
  std::string tournamentName() const override { return cupTitle(); }
  std::string roundTitle() const override {
    if (cup().IsFinalStage()) return text::of("Tournament_22");
    const int32_t group = cup()._tournamentPlayInfo ? cup()._tournamentPlayInfo->group : 1;
    return cupRoundTitle(cup().stage(), group);
  }

  net::Sent search() override {
    if (!cup().info) return {};
    return NetworkProcess::Send_CG_AUTO_MATCH(Define::PLAY_TYPE::PLAY_TYPE_TOURNAMENT_INDIVIDUAL,
                                              cup().info->mapID);
  }
  void askEntry() override { NetworkProcess::Send_CG_TOURNAMENT_PLAYER_INFO(); }
  void askOwnGroup() override { NetworkProcess::Send_CG_TOURNAMENT_MATCHTABLE_IN_GROUP(); }
  void askOpponent() override { NetworkProcess::Send_CG_TOURNAMENT_GET_OPPONENT(); }
};
const TemplateClass<GUItournamentRoom> screen{"GUItournamentRoom", "TOURNAMENT_ROOM_UI"};

struct TournamentRoomSceneMessage : SceneMessageEx {};
const Scene<TournamentRoomSceneMessage> scene{
    SCENE::SCENE_TOURNAMENT_ROOM,
    "GUItournamentRoom",
    "Prefab/GUI/Tournament/TOURNAMENT_ROOM_UI",
    {.asksTime = true, .backTo = [] { return SCENE::SCENE_LOBBY; }}};

}  // namespace
