#include "data/records/web_survey.h"

#include "core/dates.h"
#include "data/records/received_json.h"

void SurveyInfo::ParseJson(data::JsonNode root) {
  _listSurvey.clear();
  if (const data::JsonNode groups = root["surveyList"]; groups.isArray())
    data::each(groups, [this](data::JsonNode group) { group.readIfArray("surveys", _listSurvey); });
  std::erase_if(_listSurvey, [](const Survey& survey) { return survey._id == -1; });
}

void SurveyInfo::Survey::ParseJson(data::JsonNode node) {
  node.read("id", _id);
  node.read("mailTitle", _mailTitle);
  node.read("mailDesc", _mailDesc);
  node.read("mailDesc2", _mailDesc2);
  _startTime = data::clockDate(node["startTime"].toText());
  _endTime = data::clockDate(node["endTime"].toText());
  _listContents.clear();
  node.readIfArray("contents", _listContents);
}

void SurveyInfo::Survey::Contents::ParseJson(data::JsonNode node) {
  node.read("type", _type);
  node.read("required", _required);
  node.read("title", _title);
  node.read("desc", _desc);
  _listSelect.clear();
  node.readIfArray("select", _listSelect);
  node.read("limitBytes", _limitBytes);
  node.read("rewardType", _rewardItemInfo.reward_ItemType);
  node.read("rewardId", _rewardItemInfo.reward_iteminfoID);
  node.read("rewardValue", _rewardItemInfo.reward_iteminfo_value);
  _rewardItemInfo.nameIndex = data::Text<32>::cut(node.textAt("messageName"));
  _rewardItemInfo.messageIndex = data::Text<32>::cut(node.textAt("messageDesc"));
}
