#include "data/records/match_log.h"

#include "data/records/define.h"
#include "data/records/names.h"
#include "data/records/received_json.h"

namespace {

// 64-bit numbers come as texts. A plain number may have lost digits on its way and counts as none.
int64_t longText(data::JsonNode node) { return node.isText() ? node.toLong() : 0; }

}  // namespace

void RoomInfoRecord::ParseJson(data::JsonNode node) {
  node.read("mapId", mapId);
  roomStartTime = longText(node["roomStartTime"]);
  firstPlayerId = longText(node["firstPlayerId"]);
}

void ResearchNoteInfo::ParseJson(data::JsonNode node) {
  node.read("chapterId", chapterId);
  node.read("idx", idx);
}

void CharacterRecord::ParseJson(data::JsonNode node) {
  node.read("charId", charId);
  node.read("grade", grade);
  node.read("hiddenSkillId", hiddenSkillId);
}

void DiceRecord::ParseJson(data::JsonNode node) {
  node.read("diceId", diceId);
  enchantValue = longText(node["enchantValue"]);
}

void PlayerRecord::ParseJson(data::JsonNode node) {
  playerId = longText(node["playerId"]);
  node.read("slotIndex", slotIndex);
  node.read("mcc", mcc);
  node.read("pinButton", pinButton);
  exp = longText(node["exp"]);
  if (!node["nickName"].isNull()) node.read("nickName", nickName);
  node.read("ladderGrade", ladderGrade);
  node.read("isWin", isWin);
  veyChange = longText(node["veyChange"]);
  node.readIfArray("notes", notes);
  node.read("character", character);
  node.read("dice", dice);
}

void MasteryRecord::ParseJson(data::JsonNode node) {
  node.read("masteryAbilityId", masteryAbilityId);
  node.read("masteryAbilityValue", masteryAbilityValue);
  node.read("masteryActiveRate", masteryActiveRate);
  node.read("masteryBuffActiveRate", masteryBuffActiveRate);
}

void SkillCardRecord::ParseJson(data::JsonNode node) {
  node.read("skillId", skillId);
  node.read("isCharSkill", isCharSkill);
  node.read("enchantId", enchantId);
  node.read("useTransform", useTransform);
  node.read("turnEnhance", turnEnhance);
  node.read("reinforceLevel", reinforceLevel);
  termTimeLimit = longText(node["termTimeLimit"]);
  chargeShotValue = longText(node["chargeShotValue"]);
  node.read("transcendAbilityId", transcendAbilityId);
  node.read("transcendLevel", transcendLevel);
  node.read("imprintId", imprintId);
  node.read("imprintLevel", imprintLevel);
  node.read("mastery", mastery);
  targetPlayerId = longText(node["targetPlayerId"]);
  node.read("targetValue", targetValue);
}

void GoodsRecord::ParseJson(data::JsonNode node) {
  ownerId = longText(node["ownerId"]);
  node.read("goodsId", goodsId);
  exp = longText(node["exp"]);
  node.read("remainedActiveCount", remainedActiveCount);
  node.read("transcendAbilityId", transcendAbilityId);
  node.read("transcendGrade", transcendGrade);
  node.read("imprintId", imprintId);
  node.read("imprintLevel", imprintLevel);
  node.read("trialTime", trialTime);
  node.read("mastery", mastery);
}

void UserItemRecord::ParseJson(data::JsonNode node) {
  node.read("gameCycle", gameCycle);
  node.read("currentPlayerId", currentPlayerId);
  node.read("triggerPlayerId", triggerPlayerId);
  node.read("itemType", itemType);
  // The item's own keys stand in the same object.
  if (itemType == Define::ITEM_TYPE::ITEM_TYPE_SKILLCARD) skillCard.emplace().ParseJson(node);
  if (itemType == Define::ITEM_TYPE::ITEM_TYPE_GOODS) goods.emplace().ParseJson(node);
}

void GameRecordHistory::ParseJson(data::JsonNode node) {
  node.read("room", room);
  node.readIfArray("players", players);
  node.readIfArray("use_items", use_items);
}

std::vector<GameRecordHistory> readMatchLog(const std::vector<std::string>& entries) {
  const auto isNewer = [](const GameRecordHistory& a, const GameRecordHistory& b) {
    return a.room.roomStartTime > b.room.roomStartTime;
  };
  std::vector<GameRecordHistory> matches;
  data::Entries all;
  for (const std::string& entry : entries)
    all([&] {
      boost::json::value match = data::readJson(entry, data::largeJson);
      if (!match.is_object()) throw data::JsonError("a match of the log is no object");
      data::makeNamesPlain(match);
      GameRecordHistory history;
      history.ParseJson(match);
      matches.push_back(std::move(history));
    });
  std::ranges::stable_sort(matches, isNewer);
  return matches;
}
