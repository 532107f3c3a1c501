#include "data/records/web_ranking.h"

#include "data/records/received_json.h"

void WeekMyInfo::ParseJson(data::JsonNode node) {
  if (!node.exists() || node.isNull()) return;
  rankParsed = true;
  READ(node, rank, rankpoint);
}

void LadderRankInfo::ParseJson(data::JsonNode node) {
  READ(node, curWeekLadderGrade, curWeekLadderGroup, curWeekLadderRank, curWeekLadderPeopleCount,
       curWeekLadderPoint);
}

void SeasonRankInfo::ParseJson(data::JsonNode node) {
  READ(node, rankType, updateHour);
  if (data::JsonNode mine = node["myRankInfo"]; mine.isArray()) {
    data::each(mine, [this](data::JsonNode standing) {
      const int32_t type = standing["rank_type"].toInt();
      if (type < 1 || type > std::ssize(myInfo)) throw data::JsonError("rank_type " + std::to_string(type));
      myInfo[type - 1] = {true, standing["ranking"].toInt(), standing["score"].toLong()};
    });
  } else {
    myInfo = {};
  }
  READ(node, lstUserInfo);
}

void TeamTagRankInfo::ParseJson(data::JsonNode node) { READ(node, updateHour, lstUserInfo); }

void LadderRanker::ParseJson(data::JsonNode node) {
  auto readSlots = [&](const std::string& key, auto& slots) {
    for (size_t i = 0; i < slots.size(); ++i) node.read(key + std::to_string(i + 1), slots[i]);
  };
  READ(node, rank);
  node.read("account_seq", accountSeq);
  node.read("LadderSeason", ladderSeason);
  node.read("LadderRound", ladderRound);
  node.read("LadderPoint", ladderPoint);
  readSlots("skill", skillList);
  readSlots("goods", goodsList);
  readSlots("dice", diceList);
  READ(node, character, characterTranscendID);
}
