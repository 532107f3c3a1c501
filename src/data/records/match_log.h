// The log of a player's last matches, as the friend service keeps it.
#pragma once

#include "data/records/json_node.h"

struct RoomInfoRecord {
  int32_t mapId = 0;
  int64_t roomStartTime = 0;
  int64_t firstPlayerId = 0;  // the player who moved first
  void ParseJson(data::JsonNode node);
};

// A learned research note.
struct ResearchNoteInfo {
  int32_t chapterId = 0;
  int32_t idx = 0;
  void ParseJson(data::JsonNode node);
};

struct CharacterRecord {
  int32_t charId = 0;
  int32_t grade = 0;
  int32_t hiddenSkillId = 0;
  void ParseJson(data::JsonNode node);
};

struct DiceRecord {
  int32_t diceId = 0;
  int64_t enchantValue = 0;
  void ParseJson(data::JsonNode node);
};

struct PlayerRecord {
  int64_t playerId = 0;
  int32_t slotIndex = 0;  // even seats are red, odd seats blue
  int32_t mcc = 0;
  int32_t pinButton = 0;  // shown in place of the flag
  int64_t exp = 0;
  std::string nickName;
  int32_t ladderGrade = 0;
  int32_t isWin = 0;
  int64_t veyChange = 0;
  std::vector<ResearchNoteInfo> notes;
  CharacterRecord character;
  DiceRecord dice;
  void ParseJson(data::JsonNode node);
};

struct MasteryRecord {
  int32_t masteryAbilityId = 0;
  int32_t masteryAbilityValue = 0;
  int32_t masteryActiveRate = 0;
  int32_t masteryBuffActiveRate = 0;
  void ParseJson(data::JsonNode node);
};

struct SkillCardRecord {
  int32_t skillId = 0;
  bool isCharSkill = false;
  int32_t enchantId = 0;
  int32_t useTransform = 0;
  int32_t turnEnhance = 0;
  int32_t reinforceLevel = 0;
  int64_t termTimeLimit = 0;
  int64_t chargeShotValue = 0;
  int32_t transcendAbilityId = 0;
  int32_t transcendLevel = 0;
  int32_t imprintId = 0;
  int32_t imprintLevel = 0;
  MasteryRecord mastery;
  int64_t targetPlayerId = 0;
  int32_t targetValue = 0;
  void ParseJson(data::JsonNode node);
};

struct GoodsRecord {
  int64_t ownerId = 0;
  int32_t goodsId = 0;
  int64_t exp = 0;
  int32_t remainedActiveCount = 0;
  int32_t transcendAbilityId = 0;
  int32_t transcendGrade = 0;
  int32_t imprintId = 0;
  int32_t imprintLevel = 0;
  int32_t trialTime = 0;
  MasteryRecord mastery;
  void ParseJson(data::JsonNode node);
};

// One use of an item. Its kind tells which of the two records it has.
struct UserItemRecord {
  int32_t gameCycle = 0;
  int64_t currentPlayerId = 0;  // whose turn it was
  int64_t triggerPlayerId = 0;  // the player who used it
  int32_t itemType = 0;         // Define::ITEM_TYPE
  std::optional<SkillCardRecord> skillCard;
  std::optional<GoodsRecord> goods;
  void ParseJson(data::JsonNode node);
};

struct GameRecordHistory {
  RoomInfoRecord room;
  std::vector<PlayerRecord> players;
  std::vector<UserItemRecord> use_items;
  void ParseJson(data::JsonNode node);
};

// The newest match first. Each entry is a match's JSON. What cannot be read is logged and left out.
std::vector<GameRecordHistory> readMatchLog(const std::vector<std::string>& entries);
