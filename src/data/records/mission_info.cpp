/*
 * Turns the JSON definition of a mission into a MissionInfo, and megaphone missions back into
 * JSON. ParseJson settles the type first, then reads the shared keys, and last calls
 * readFieldsOfType, which picks further keys by type. For main missions that leads to readParts,
 * which calls ParseJson again for each part, so a definition is read as a tree. ToJson writes a
 * flat subset under the same keys, so that ParseJson can read it back. The table of type names
 * serves both directions.
 */
#include "data/records/mission_info.h"

#include <algorithm>
#include <array>
#include <boost/json.hpp>

#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/records/names.h"
#include "data/records/received_json.h"

using Type = Define::USER_MISSION_TYPE;
using Category = Define::MISSION_CATEGORY;
using Log = Define::MISSION_LOG_TYPE;

namespace {

// A name's position is the number of its type: MT_DAILY at index 2 is type 2. A name out of order
// would change the types that are read and written, and the size check below would not notice.
constexpr std::array typeNames{"MT_NONE",
                               "MT_CALENDAR",
                               "MT_DAILY",
                               "MT_LOCALLOGIN",
                               "MT_ACHIEVE",
                               "MT_GUIDE",
                               "MT_PERIOD_MAIN",
                               "MT_PERIOD_SUB",
                               "MT_GUILD_DAILY",
                               "MT_GUILD_WEEKLY",
                               "MT_PURCHASE_MAIN",
                               "MT_PURCHASE_SUB",
                               "MT_GUILD_SKIN",
                               "MT_MAIN_STORY",
                               "MT_BUNDLE_MAIN",
                               "MT_BUNDLE_SUB",
                               "MT_WEEK",
                               "MT_PERSONAL_GUILD",
                               "MT_INGAME",
                               "MT_LEVELUP",
                               "MT_RANKER",
                               "MT_NEWBIE_DAILY",
                               "MT_CONTENTS",
                               "MT_MEMBERSHIP",
                               "MT_WEEKDAY",
                               "MT_MISSIONBETTING",
                               "MT_ITEM_MAIN",
                               "MT_ITEM_SUB",
                               "MT_PERIOD_WEEKS_MAIN",
                               "MT_PERIOD_WEEKS_SUB",
                               "MT_REPEAT"};
static_assert(typeNames.size() == Type::MT_REPEAT + 1);

// Takes a name or plain digits: "MT_DAILY" and "2" both give 2. Digits are not checked against the
// table, so "99" gives 99, while an empty text, a sign or an unknown name throws JsonError.
int32_t typeOf(data::JsonNode node) {
  const std::string text = node.toText();
  const auto name = std::ranges::find(typeNames, text);
  if (name != typeNames.end()) return static_cast<int32_t>(name - typeNames.begin());
  const bool isNumber =
      !text.empty() && std::ranges::all_of(text, [](char c) { return c >= '0' && c <= '9'; });
  if (!isNumber) throw data::JsonError("no type of mission is called \"" + text + '"');
  return data::toInt(text);
}

REWARD_ITEM_INFO rewardOf(data::JsonNode node, std::string_view type, std::string_view id,
                          std::string_view value) {
  REWARD_ITEM_INFO reward;
  node.read(type, reward.reward_ItemType);
  node.read(id, reward.reward_iteminfoID);
  node.read(value, reward.reward_iteminfo_value);
  return reward;
}

// Parses each element as a mission of its own and appends it to main. By then main must hold its
// type, mission_seq and days, as the type decides whether the parts copy the other two.
void readParts(MissionInfo& main, data::JsonNode list) {
  data::each(list, [&main](data::JsonNode element) {
    auto part = std::make_shared<MissionInfo>();
    part->ParseJson(element);
    if (main.mission_type == Type::MT_PURCHASE_MAIN) {
      // Set only after ParseJson, which resets the whole part and would wipe both values.
      part->mainSeq = main.mission_seq;
      part->days = main.days;
    }
    main.missions.push_back(std::move(part));
  });
}

void readFieldsOfType(MissionInfo& mission, data::JsonNode node) {
  switch (mission.mission_type) {
    case Type::MT_PERIOD_MAIN:
    case Type::MT_PERIOD_WEEKS_MAIN:
      READ(node, mission.period_title);
      readParts(mission, node["missions"]);
      break;
    case Type::MT_BUNDLE_MAIN:
      readParts(mission, node["missions"]);
      break;
    case Type::MT_PURCHASE_MAIN:
      READ(node, mission.limitlevel, mission.purchase_group);
      readParts(mission, node["sub"]);
      break;
    case Type::MT_ITEM_MAIN:
      readParts(mission, node["sub"]);
      break;
    case Type::MT_WEEK:
      READ(node, mission.level, mission.chance);
      break;
    case Type::MT_MEMBERSHIP:
      READ(node, mission.classType);
      node.read("membership_group", mission.membershipGroup);
      break;
    case Type::MT_CONTENTS:
      READ(node, mission.contents.mission_order);
      node.read("userType", mission.contents.eUserType);
      READ(node, mission.contents.limit_level);
      mission.contents.rewardAdd = rewardOf(node, "reward_type_add", "reward_info_add", "reward_value_add");
      break;
    default:
      break;
  }
}

}  // namespace

void AchieveMission::ParseJson(data::JsonNode node) { READ(node, msg, google, apple); }

// A number outside the table comes back as digits, which typeOf accepts again: 99 becomes "99".
std::string MissionInfo::typeName() const {
  const bool isNamed = mission_type >= 0 && mission_type < std::ssize(typeNames);
  return isNamed ? typeNames[mission_type] : std::to_string(mission_type);
}

bool MissionInfo::IsBillingPromotion() const { return complete.key == Log::MLT_BILLING_PROMOTION; }
bool MissionInfo::IsIngameQuest() const {
  return mission_type == Type::MT_DAILY && complete.key == Log::MLT_INGAME_QUEST_MAX;
}

// Whatever the mission held is dropped first, so an unknown type that throws leaves it empty and
// not with its old content.
void MissionInfo::ParseJson(data::JsonNode node) {
  *this = {};
  mission_type = typeOf(node["mission_type"]);
  READ(node, mission_seq);
  if (node["complete_type"].exists()) {
    node.read("complete_type", complete.key);
    node.read("complete_arg1", complete.value);
    // The same argument is kept in several forms: "4" gives iValue 4 and sValue "4".
    node.read("complete_arg1", complete.iValue);
    node.read("complete_arg1", complete.sValue);
    node.read("complete_arg2", completeExt);
  }
  // Depends on mission_type and complete.key, so both must be read before.
  if (IsIngameQuest()) {
    READ(node, full_start_time, full_end_time);
  }
  // The flat keys win over the nested object when both are present.
  reward = node["reward_type"].exists() ? rewardOf(node, "reward_type", "reward_info", "reward_value")
                                        : rewardOf(node["reward"], "type", "info", "value");
  READ(node, mission_title, mission_desc, mission_category, mission_group, mission_groupseq,
       mission_megaphone, start_time, end_time, start_second, end_second);
  achieve.ParseJson(node["achieve"]);
  READ(node, short_cut);
  // Without the key the member keeps its -1, which differs from a sent 0.
  if (const auto option = node["optionValue_sender_megaphone"]; option.exists())
    optionValue_sender_megaphone = option.toInt();
  READ(node, requirement_type, requirement_arg1, display_order, guide_mission_forced,
       guide_mission_reward_forced, short_cut_tutorial, tutorial_filename, skip_complete_popup,
       guide_mission_use_skip, week_day, reward_skin_seq, trigger_type, group_seq, reward_time, days);
  // A text sent as null ends up empty, which for mission_megaphone means that nothing is
  // announced.
  for (std::string* text :
       {&mission_title, &mission_desc, &mission_megaphone, &short_cut_tutorial, &tutorial_filename})
    *text = data::withoutNull(*text);
  itemMissionViewTime = days * TimeManager::DAY_SEC;
  if (const auto trigger = node["start_key_mission_seq"]; trigger.exists())
    itemMissionTriggerSeq = trigger.toInt();
  // Stays last, because parts of a purchase take over the mission_seq and days read above.
  readFieldsOfType(*this, node);
}

// Parts, requirements and guide settings are not written, so a mission read back from this text
// has defaults there. The option value is the caller's; the member optionValue_sender_megaphone is
// not used.
std::string MissionInfo::ToJson(int32_t optionValue) const {
  if (mission_category != Category::MC_MEGAPHONE && mission_category != Category::MC_SPECIAL_MEGAPHONE)
    return {};
  boost::json::object node{{"mission_type", typeName()},
                           {"mission_seq", mission_seq},
                           {"mission_title", mission_title},
                           {"mission_desc", mission_desc},
                           {"mission_category", mission_category},
                           {"mission_group", mission_group},
                           {"mission_groupseq", mission_groupseq},
                           {"mission_megaphone", mission_megaphone},
                           {"start_time", start_time},
                           {"end_time", end_time},
                           {"optionValue_sender_megaphone", optionValue}};
  // Without a goal the keys are left out, so hasGoal() is false after reading back too.
  if (hasGoal()) {
    node["complete_type"] = complete.key;
    // The text form is enough, as ParseJson derives the numeric ones from the same key.
    node["complete_arg1"] = complete.sValue;
    node["complete_arg2"] = completeExt;
  }
  if (hasReward()) {
    node["reward_type"] = reward.reward_ItemType;
    node["reward_info"] = reward.reward_iteminfoID;
    node["reward_value"] = reward.reward_iteminfo_value;
  }
  return boost::json::serialize(node);
}
