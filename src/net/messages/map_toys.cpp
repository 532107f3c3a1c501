/*
 * Groups the toys of an update by team and registers the four toy messages.
 */
#include "net/messages/map_toys.h"

#include "net/messages/message_registry.h"

std::map<int32_t, std::vector<TOY_INFO>> P_GC_UPDATE_TOYS::toyInfos() const {
  std::map<int32_t, std::vector<TOY_INFO>> byTeam;
  // The index operator creates a team's list at its first toy. No entry is skipped, so the list
  // sizes add up to eight.
  for (const TOY_INFO& toy : toys) byTeam[toy._teamType].push_back(toy);
  return byTeam;
}

namespace {
REGISTER_MESSAGES(P_CG_USE_TOY_ABILITY, P_GC_UPDATE_TOYS, P_GC_INSTALL_TOY, P_GC_UNINSTALL_TOY)
}
