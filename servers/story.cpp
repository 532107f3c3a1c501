// The story: each stage is a match against the computer, with goals of its own.
#include "net/messages/story.h"

#include "data/records/rows_story.h"
#include "data/tables/data_manager.h"
#include "servers/match/hosted_match.h"
#include "servers/owned_items.h"
#include "servers/servers.h"

namespace servers {
namespace {

bool isOpen(Player& player, const STORYMODE_INFO& stage) {
  return stage.subPhase == 1 ||
         std::ranges::any_of(player.state<Keepsakes>().stories, [&](const USER_STORYMODE_INFO& cleared) {
           return cleared.mainPhase == stage.mainPhase && cleared.subPhase >= stage.subPhase - 1;
         });
}

const Answer play{[](Player& player, const P_CG_STORYMODE_MATCH& request) {
  const STORYMODE_INFO* stage = data::firstWhere(tables()._storymodeInfoMap, [&](const STORYMODE_INFO& row) {
    return row.id > 0 && row.id == request.storyID;
  });
  const bool canBePlayed = stage && isOpen(player, *stage) && !HostedMatch::of(player);
  if (!canBePlayed || !HostedMatch::open(player, *stage)) player.refuse(PACKET_ERROR_CODE::ERROR_AUTO_MATCH);
}};

}  // namespace
}  // namespace servers
