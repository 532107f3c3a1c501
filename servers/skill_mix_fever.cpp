// The schedule of the fever times for mixing cards. There are none.
#include "net/messages/skill_cards.h"
#include "servers/servers.h"

namespace servers {
namespace {

const Answer fever{
    [](Player& player, const P_CG_SKILLMIX_FEVER_INFO&) { player.send(P_GC_SKILLMIX_FEVER_INFO()); }};

}  // namespace
}  // namespace servers
