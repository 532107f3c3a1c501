/*
 * Works out from the tables, the player's records and the inventory which guide missions can be
 * claimed, which phase is to be paid and which goals are met by things already owned. A record
 * that has reached its count is claimable, but takeable only once the missions before it are
 * claimed. CheckGuideMission() goes the other way and tells the server of goals; it marks nothing
 * as met itself, since the records are the mission manager's.
 */
#include "missions/duelist/guide_missions.h"

#include "app/guild_manager.h"
#include "data/records/rows_mission.h"
#include "data/tables/data_manager.h"
#include "items/owned/inventory.h"
#include "rules/dice_rules.h"
#include "rules/fixed_groups.h"

namespace {

using Category = Define::MISSION_CATEGORY;
using Item = Define::ITEM_TYPE;
using Row = DUELIST_GUIDE_MISSION_INFO;

constexpr int32_t guide = Define::USER_MISSION_TYPE::MT_GUIDE;

// Which of the two things that a goal may ask for an owned item has reached.
struct Met {
  // The order matters: the comparison looks at grade first, so a copy that meets the grade alone
  // beats one that meets the extra alone.
  bool grade = false, extra = false;
  auto operator<=>(const Met&) const = default;
};

// By the copy that meets the most; none without a copy.
std::optional<Met> ownedItem(const Row& row) {
  std::optional<Met> most;
  const auto add = [&](int64_t grade, int64_t extra) {
    // A negative itemGrade or itemArg counts as unmet. With itemGrade -1 and itemArg 3, a copy of
    // grade 6 and level 3 gives {false, true}.
    const Met met{row.itemGrade >= 0 && grade >= row.itemGrade, row.itemArg >= 0 && extra >= row.itemArg};
    if (!most || met > *most) most = met;
  };
  switch (row.itemType) {
    case Item::ITEM_TYPE_CHARACTER:
      for (const auto& [seq, held] : inventory()._characterList)
        if (held->iteminfo_char_ID() == row.itemId) add(held->grade(), held->_level());
      break;
    case Item::ITEM_TYPE_DICE:
      if (const auto held = inventory().GetDice(row.itemId))
        add(held->enchant_value, ExtensionDefine::GetHoleCount(*held));
      break;
    case Item::ITEM_TYPE_SKILLCARD:
      for (const auto& held : inventory()._skillCardList)
        if (held->_userItemSkill.iteminfo_skill_ID == row.itemId)
          add(held->enchant_count(), held->GetTranscendLevel());
      break;
    case Item::ITEM_TYPE_GOODS:
      for (const auto& held : inventory()._lstGoods)
        if (held->_userItemGoods.iteminfo_ID == row.itemId)
          add(held->_grade(), std::max<int64_t>(held->_level(), held->_transcendGrade()));
      break;
  }
  return most;
}

void notice(const Row& row, int64_t seq, int32_t grade = -1, int32_t extra = -1) {
  NetworkProcess::Send_CG_NOTICE_USER_MISSION(row.missionType, seq, grade, extra);
}

void noticeItem(const Row& row) {
  const bool isItem = row.itemType == Item::ITEM_TYPE_CHARACTER || row.itemType == Item::ITEM_TYPE_DICE ||
                      row.itemType == Item::ITEM_TYPE_SKILLCARD || row.itemType == Item::ITEM_TYPE_GOODS;
  if (!isItem) return notice(row, row.itemId);
  const std::optional<Met> met = ownedItem(row);
  if (!met) return;
  // Sends the values the goal asks for, not those of the copy, and -1 for a part that is not
  // reached.
  if (met->grade || met->extra)
    return notice(row, row.itemId, met->grade ? row.itemGrade : -1, met->extra ? row.itemArg : -1);
  // Owned, but neither part is met. Characters and dice are still named by their id, the others
  // are sent as -1.
  const bool namesItem = row.itemType == Item::ITEM_TYPE_CHARACTER || row.itemType == Item::ITEM_TYPE_DICE;
  notice(row, namesItem ? row.itemId : -1);
}

void checkCategory(int32_t category) {
  const MissionManager& missions = missionManager();
  for (const Row& row : tables().GetDuelistGuideMissions(
           {missions.MissionDuelistType, missions.MissionDuelistGroup, category})) {
    if (util::isClaimable(row)) return;
    // The first row to get past this check ends the walk, even if noticeItem() has nothing to
    // send. Only a guild goal of a player without a guild lets it go on.
    if (util::guideRecord(row.missionId) || !row.isCheckEnable) continue;
    noticeItem(row);
    if (row.missionType != Define::MISSION_LOG_TYPE::MLT_JOIN_GUILD) return;
    if (!GuildManager::IsGuildJoin()) continue;
    return notice(row, -1);
  }
}

}  // namespace

namespace util {

const USER_MISSION_INFO* guideRecord(int64_t missionId) {
  return missionManager().GetUserMission({guide, missionId});
}

bool isClaimable(const Row& mission) {
  const USER_MISSION_INFO* record = guideRecord(mission.missionId);
  return record && record->isClaimable(mission.arg1);
}

bool isClaimed(const Row& mission) {
  const USER_MISSION_INFO* record = guideRecord(mission.missionId);
  return record && record->rval;
}

bool isTakeable(const Row& mission) {
  const DUELIST_GUIDE_MISSION_KEY_INFO& key = mission.key;
  const bool hasChapters = GetDuelistGuideType(key.group) == Define::DUELIST_GUIDE_TYPES::NEWBIE;
  const auto comesFirst = [&](int32_t category) {
    const auto rows = tables().GetDuelistGuideMissions({key.userType, key.group, category});
    const auto open = std::ranges::find_if_not(rows, isClaimed);
    // In the mission's own category the first unclaimed one must be itself; in an earlier chapter
    // any unclaimed one blocks. With mission 1 unclaimed and 2 met, open is 1, so 2 has to wait.
    return open != rows.end() && open->missionId != mission.missionId;
  };
  return isClaimable(mission) && std::ranges::none_of(guideCategories, [&](int32_t category) {
           return (category == key.category || (hasChapters && category < key.category)) &&
                  comesFirst(category);
         });
}

GuideMissions GetReceiveRewardGuideMissionList() {
  GuideMissions found;
  for (const USER_MISSION_INFO& record : missionManager().GetUserMissions(guide)) {
    const Row* row = tables().GetDuelistGuideMission(record.mission_seq);
    if (row && isTakeable(*row)) found.push_back(row);
  }
  // Stable, so that missions of one category keep the order of their records.
  std::ranges::stable_sort(found, {}, [](const Row* row) { return row->key.category; });
  return found;
}

const MISSION_GUIDE_EXTRA_REWARD* duePhaseReward() {
  const MissionManager& missions = missionManager();
  return data::firstWhere(tables()._lstMissionGuideExtraReward, [&](const MISSION_GUIDE_EXTRA_REWARD& row) {
    const auto mission = missions.GetMission({guide, row.missionSeq});
    // Claimed, but not in the list of phases already paid. Once that list has it, the search finds
    // the next one.
    return mission && missions.rval(*mission) &&
           std::ranges::count(missions._lstUserMissionGuideExtraReward, row.missionSeq,
                              &USER_MISSION_GUIDE_EXTRA_REWARD::mission_seq) == 0;
  });
}

bool IsProgressingGuideMission() {
  const MissionManager& missions = missionManager();
  if (!missions.hasDuelistMissions()) return false;
  const GuideMissions rows =
      tables().GetDuelistGuideMissions(missions.MissionDuelistType, missions.MissionDuelistGroup);
  // A mission that is met but unclaimed still counts as open. Without rows the result is false, as
  // all_of holds for an empty list.
  return !std::ranges::all_of(rows, [](const Row* row) { return isClaimed(*row); });
}

void CheckGuideMission() {
  using enum Define::MISSION_CATEGORY::Type;
  // Goes by number rather than through guideCategories, so the duelist categories must all lie
  // between these two.
  for (int32_t category = MC_DUELIST_GUIDE_CHAR; category <= MC_DUELIST_GUIDE_GOODS; ++category)
    checkCategory(category);
}

MissionManager::Mission GetProgressingGuideMission() {
  for (const auto& mission : missionManager().GetMissionList({Category::MC_GUIDE}))
    if (!missionManager().rval(*mission)) return mission;
  return nullptr;
}

bool CanGuideMissionTutorial(std::string_view fileName) {
  const auto mission = GetProgressingGuideMission();
  return mission && mission->tutorial_filename == fileName;
}

}  // namespace util
