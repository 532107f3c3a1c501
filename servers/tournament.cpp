// No tournament is held here: nobody has applied, the brackets are empty, and no past final has a reward.
#include "net/messages/tournament.h"

#include "net/messages/final_tournament.h"
#include "net/messages/league_tournament.h"
#include "net/messages/rankings.h"
#include "servers/servers.h"

namespace servers {
namespace {

const Answer entry{
    [](Player& player, const P_CG_TOURNAMENT_PLAYER_INFO&) { player.send(P_GC_TOURNAMENT_PLAYER_INFO()); }};

const Answer table{[](Player& player, const P_CG_TOURNAMENT_MATCHTABLE_INFO&) {
  player.send(P_GC_TOURNAMENT_MATCHTABLE_INFO());
}};

const Answer group{[](Player& player, const P_CG_TOURNAMENT_MATCHTABLE_IN_GROUP& request) {
  P_GC_TOURNAMENT_MATCHTABLE_IN_GROUP reply;
  reply.group = request.group;
  reply.beginStage = request.stage;
  player.send(reply);
}};

const Answer leagueEntry{[](Player& player, const P_CG_LEAGUE_TOURNAMENT_PLAYER_INFO&) {
  player.send(P_GC_LEAGUE_TOURNAMENT_PLAYER_INFO());
}};

const Answer leagueTable{[](Player& player, const P_CG_LEAGUE_TOURNAMENT_MATCHTABLE_INFO&) {
  player.send(P_GC_LEAGUE_TOURNAMENT_MATCHTABLE_INFO());
}};

const Answer leagueGroup{[](Player& player, const P_CG_LEAGUE_TOURNAMENT_MATCHTABLE_IN_GROUP& request) {
  P_GC_LEAGUE_TOURNAMENT_MATCHTABLE_IN_GROUP reply;
  reply.tournamentGroupNumber = request.tournamentGroupNumber;
  reply.group = request.group;
  reply.beginStage = request.stage;
  player.send(reply);
}};

const Answer finals{
    [](Player& player, const P_CG_FINAL_TOURNAMENT_INFO&) { player.send(P_GC_FINAL_TOURNAMENT_INFO()); }};

const Answer finalists{[](Player& player, const P_CG_FINAL_TOURNAMENT_PLAYER_INFO&) {
  player.send(P_GC_FINAL_TOURNAMENT_PLAYER_INFO());
}};

}  // namespace
}  // namespace servers
