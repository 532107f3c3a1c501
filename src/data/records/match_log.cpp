/*
 * Builds the match history from the JSON text of each match. readMatchLog parses an entry and
 * makes its names plain, then GameRecordHistory::ParseJson hands the parts down to the room, the
 * players and the item uses, which read their own keys. An entry that throws is dropped and the
 * others go on. The matches are sorted once all entries are through.
 */
#include "data/records/match_log.h"

#include "data/records/define.h"
#include "data/records/names.h"
#include "data/records/received_json.h"

namespace {

// 64-bit numbers come as texts. A plain number may have lost digits on its way and counts as none.
int64_t longText(data::JsonNode node) { return node.isText() ? node.toLong() : 0; }

}  // namespace

void RoomInfoRecord::ParseJson(data::JsonNode node) {
  READ(node, mapId);
  // A start time that is no text becomes 0, which puts the match at the end of the sorted list.
  roomStartTime = longText(node["roomStartTime"]);
  firstPlayerId = longText(node["firstPlayerId"]);
}

void ResearchNoteInfo::ParseJson(data::JsonNode node) { READ(node, chapterId, idx); }

void CharacterRecord::ParseJson(data::JsonNode node) { READ(node, charId, grade, hiddenSkillId); }

void DiceRecord::ParseJson(data::JsonNode node) {
  READ(node, diceId);
  enchantValue = longText(node["enchantValue"]);
}

void PlayerRecord::ParseJson(data::JsonNode node) {
  playerId = longText(node["playerId"]);
  READ(node, slotIndex, mcc, pinButton);
  exp = longText(node["exp"]);
  // A null name leaves nickName empty.
  if (!node["nickName"].isNull()) READ(node, nickName);
  READ(node, ladderGrade, isWin);
  veyChange = longText(node["veyChange"]);
  node.readIfArray("notes", notes);
  READ(node, character, dice);
}

void MasteryRecord::ParseJson(data::JsonNode node) {
  READ(node, masteryAbilityId, masteryAbilityValue, masteryActiveRate, masteryBuffActiveRate);
}

void SkillCardRecord::ParseJson(data::JsonNode node) {
  READ(node, skillId, isCharSkill, enchantId, useTransform, turnEnhance, reinforceLevel);
  termTimeLimit = longText(node["termTimeLimit"]);
  chargeShotValue = longText(node["chargeShotValue"]);
  READ(node, transcendAbilityId, transcendLevel, imprintId, imprintLevel, mastery);
  targetPlayerId = longText(node["targetPlayerId"]);
  READ(node, targetValue);
}

void GoodsRecord::ParseJson(data::JsonNode node) {
  ownerId = longText(node["ownerId"]);
  READ(node, goodsId);
  exp = longText(node["exp"]);
  READ(node, remainedActiveCount, transcendAbilityId, transcendGrade, imprintId, imprintLevel, trialTime,
       mastery);
}

void UserItemRecord::ParseJson(data::JsonNode node) {
  // itemType has to be read before the two checks below, which choose the record to create. A kind
  // that is neither leaves both empty.
  READ(node, gameCycle, currentPlayerId, triggerPlayerId, itemType);
  // The item's own keys stand in the same object.
  if (itemType == Define::ITEM_TYPE::ITEM_TYPE_SKILLCARD) skillCard.emplace().ParseJson(node);
  if (itemType == Define::ITEM_TYPE::ITEM_TYPE_GOODS) goods.emplace().ParseJson(node);
}

void GameRecordHistory::ParseJson(data::JsonNode node) {
  READ(node, room);
  // A match without a list of players or uses is still read, with that list empty.
  node.readIfArray("players", players);
  node.readIfArray("use_items", use_items);
}

std::vector<GameRecordHistory> readMatchLog(const std::vector<std::string>& entries) {
  const auto isNewer = [](const GameRecordHistory& a, const GameRecordHistory& b) {
    // Strictly greater, as sorting demands: two equal times must not both count as newer.
    return a.room.roomStartTime > b.room.roomStartTime;
  };
  std::vector<GameRecordHistory> matches;
  data::Entries all;
  // Each entry runs in a call of its own, so a throw ends that entry and not the loop.
  for (const std::string& entry : entries)
    all([&] {
      boost::json::value match = data::readJson(entry, data::largeJson);
      // Thrown instead of returned, so that this entry is treated like one that failed to parse.
      if (!match.is_object()) throw data::JsonError("a match of the log is no object");
      // Has to come before ParseJson, which copies the names out of the JSON.
      data::makeNamesPlain(match);
      GameRecordHistory history;
      history.ParseJson(match);
      // Reached only when the whole match was read, so no half-filled one gets into the result.
      matches.push_back(std::move(history));
    });
  // Stable, so matches with equal start times keep the order of their entries.
  std::ranges::stable_sort(matches, isNewer);
  return matches;
}
