/*
 * Sorts the skin table into groups and answers which skins the guild owns, wears or can still
 * collect. The groups' methods ask the free functions about each skin, and those read the guild
 * and mission data at the time of the call, so nothing here has to be refreshed.
 */
#include "guild/headquarters/guild_skins.h"

#include "app/guild_manager.h"
#include "data/records/define.h"
#include "data/records/rows_guild.h"
#include "data/tables/data_manager.h"

namespace {

// Empty without guild info; then only skin 0 counts as owned and none as equipped.
const std::optional<GuildInfo>& own() { return guild()._ownerGuildInfo; }

}  // namespace

bool GuildSkinGroup::hasSkin() const {
  return std::ranges::any_of(_lst, [](const auto* skin) { return ownsGuildSkin(skin->id); });
}
bool GuildSkinGroup::isEquip() const {
  return std::ranges::any_of(_lst, [](const auto* skin) { return isGuildSkinEquipped(skin->id); });
}
bool GuildSkinGroup::hasNew() const {
  return std::ranges::any_of(_lst, [](const auto* skin) { return hasGuildSkinReward(*skin); });
}

std::vector<GuildSkinGroup> guildSkinGroups() {
  std::vector<GuildSkinGroup> groups;
  for (const GUILD_SKIN_INFO& skin : tables()._dicGuildSkinInfo) {
    // Groups keep the order of their first row: rows of groups 7, 3, 7 give group 7 index 0 with
    // two skins and group 3 index 1.
    auto group = std::ranges::find(groups, skin.group, &GuildSkinGroup::group);
    if (group == groups.end())
      group = groups.insert(groups.end(), {skin.group, static_cast<int32_t>(std::ssize(groups))});
    // Points into the table, so the groups must not outlive its rows.
    group->_lst.push_back(&skin);
  }
  for (GuildSkinGroup& group : groups)
    std::ranges::stable_sort(group._lst, {}, &GUILD_SKIN_INFO::displayOrder);
  return groups;
}

bool ownsGuildSkin(int32_t id) {
  return id == 0 || (own() && std::ranges::count(own()->skin_id_list, id) > 0);
}

bool isGuildSkinEquipped(int32_t id) { return own() && own()->equip_skin_id == id; }

MissionManager::Mission guildSkinMission(int32_t id) {
  for (const auto& mission : missionManager().GetMissionList(Define::USER_MISSION_TYPE::MT_GUILD_SKIN))
    if (mission->reward_skin_seq == id) return mission;
  // Callers must expect null: not every skin has a mission.
  return nullptr;
}

bool isGuildSkinRewarded(const MissionInfo& mission) {
  return guild().isSkinRewardTaken(mission.mission_seq);
}

bool hasGuildSkinReward(const GUILD_SKIN_INFO& skin) {
  const auto mission = guildSkinMission(skin.id);
  return mission && !isGuildSkinRewarded(*mission) && missionManager().IsRewardPossibleMission(*mission);
}
