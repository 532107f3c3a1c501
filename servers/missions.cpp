// All missions, and how far each player is with them. The daily ones begin anew at midnight, the weekly ones
// on Sunday.
#include "servers/missions.h"

#include "data/records/define.h"
#include "data/records/mission_info.h"
#include "data/records/rows_guild.h"
#include "data/records/rows_guild_activity.h"
#include "data/records/rows_mission.h"
#include "data/tables/data_manager.h"
#include "data/tables/ui_define.h"
#include "net/messages/guild.h"
#include "net/messages/lobby.h"
#include "net/messages/login.h"
#include "net/messages/missions.h"
#include "servers/adverts.h"
#include "servers/duelist_guide.h"
#include "servers/lessons.h"
#include "servers/mailbox.h"
#include "servers/map_tuning.h"
#include "servers/mission_json.h"
#include "servers/servers.h"
#include "servers/stamps.h"
#include "servers/strict.h"

namespace servers {
namespace {

using Type = Define::USER_MISSION_TYPE;
using Category = Define::MISSION_CATEGORY;
using Log = Define::MISSION_LOG_TYPE;
using Move = UIDefine::DIRECT_MOVE_TYPE;
using ITEM = Define::ITEM_TYPE;
using boost::json::object;

constexpr int64_t always = 4'102'444'800;  // until 2100
constexpr int32_t guildToken = Define::GUILD_COIN_ITEMINFO_ID;

// --- the definitions

object with(object mission, const object& more) {
  for (const auto& [key, value] : more) mission[key] = value;
  return mission;
}

object from(int64_t start, int64_t end) { return {{"start_time", start}, {"end_time", end}}; }

object forGood() { return from(0, always); }
object thisDay(const Clock& clock) { return from(clock.today(), clock.tomorrow()); }

int64_t sunday(const Clock& clock) { return clock.today() - clock.weekday() * day; }
object thisWeek(const Clock& clock) { return from(sunday(clock), sunday(clock) + week); }

// Missions that come again bear the number of their day, or of their week's first day.
int64_t number(int64_t time) { return time / day; }

boost::json::array ofTheDay(const Clock& clock) {
  const auto daily = [&](int32_t place, int32_t goal, int64_t gold, std::string_view text, int32_t shortCut) {
    return with(mission("MT_DAILY", Category::MC_DAILY, number(clock.today()) * 100 + place, goal, 1,
                        {ITEM::ITEM_TYPE_GOLD, 0, gold}, text, shortCut),
                thisDay(clock));
  };
  return {daily(1, Log::MLT_PLAY_TYPE_GRADE_AND_GUILD, 3000, "mission_ranked_match", Move::INGAME),
          daily(2, Log::MLT_PLAY_TYPE_PRACTICE, 2000, "mission_practice", Move::TEST_MODE),
          daily(3, Log::MLT_SHOW_MAILBOX, 1000, "mission_mailbox", Move::MAIL_BOX)};
}

// The calendar's missions: some events, and three that follow one another.
boost::json::array ofTheCalendar(const Clock& clock) {
  const int64_t friday = sunday(clock) + 5 * day;
  boost::json::array all{
      with(mission("MT_CALENDAR", Category::MC_SPECIAL_EVENT, number(friday) * 100 + 11,
                   Log::MLT_PLAY_TYPE_GRADE_AND_GUILD_WIN, 3, {ITEM::ITEM_TYPE_CASH, 0, 30},
                   "mission_ranked_win", Move::INGAME),
           with(from(friday, friday + 2 * day), {{"display_order", 1}})),
      with(mission("MT_CALENDAR", Category::MC_EVENT, 12, Log::MLT_MOVE_PLAYBOX, 1,
                   {ITEM::ITEM_TYPE_VEY, 0, 5'000'000}, "mission_play_boxes", Move::PLAY_BOX),
           forGood()),
      with(mission("MT_CALENDAR", Category::MC_MEGAPHONE, 13, Log::MLT_PLAY_TYPE_GRADE_AND_GUILD_WIN, 10,
                   {ITEM::ITEM_TYPE_CASH, 0, 50}, "mission_ranked_win", Move::INGAME),
           with(forGood(), {{"mission_megaphone", "mission_ranked_win_news"}}))};
  for (int32_t step = 1; step <= 3; ++step)
    all.push_back(with(
        mission("MT_CALENDAR", Category::MC_LINK, 20 + step, Log::MLT_PLAY_TYPE_GRADE_AND_GUILD,
                step * step * 5, {ITEM::ITEM_TYPE_CASH, 0, 10 * step}, "mission_ranked_match", Move::INGAME),
        with(forGood(), {{"mission_group", 1}, {"mission_groupseq", step}})));
  return all;
}

// The second of three missions asks for wins, the others for matches.
struct MatchGoal {
  int32_t type;
  std::string_view text;
};
MatchGoal goalOfStep(int32_t step) {
  if (step == 2) return {Log::MLT_PLAY_TYPE_GRADE_AND_GUILD_WIN, "mission_ranked_win"};
  return {Log::MLT_PLAY_TYPE_GRADE_AND_GUILD, "mission_ranked_match"};
}

constexpr int32_t stepsOfTheWeek = 3;

// The lobby shows the first one whose reward is not taken yet. Behind them stand as many others, which take the place
// of those that are exchanged.
boost::json::array ofTheWeek(const Clock& clock) {
  boost::json::array all;
  const auto add = [&](int32_t place, int32_t step, const MatchGoal& goal, int32_t move) {
    all.push_back(with(mission("MT_WEEK", Category::MC_WEEK, number(sunday(clock)) * 10 + place, goal.type,
                               step, {ITEM::ITEM_TYPE_GOLD, 0, 5000 * step}, goal.text, move),
                       thisWeek(clock)));
  };
  for (int32_t step = 1; step <= stepsOfTheWeek; ++step) add(step, step, goalOfStep(step), Move::INGAME);
  for (int32_t step = 1; step <= stepsOfTheWeek; ++step)
    add(stepsOfTheWeek + step, step, {Log::MLT_PLAY_TYPE_PRACTICE, "mission_practice"}, Move::TEST_MODE);
  return all;
}

boost::json::array ofTheGuild(const Clock& clock) {
  boost::json::array all;
  for (int32_t step = 1; step <= 3; ++step) {
    const MatchGoal goal = goalOfStep(step);
    all.push_back(
        with(mission("MT_GUILD_DAILY", Category::MC_DAILY, number(clock.today()) * 100 + 70 + step, goal.type,
                     step, {ITEM::ITEM_TYPE_CRAFT, guildToken, 20 * step}, goal.text, Move::INGAME),
             thisDay(clock)));
    all.push_back(with(
        mission("MT_GUILD_WEEKLY", Category::MC_DAILY, number(sunday(clock)) * 100 + 80 + step, goal.type,
                5 * step, {ITEM::ITEM_TYPE_CRAFT, guildToken, 100 * step}, goal.text, Move::INGAME),
        thisWeek(clock)));
  }
  return all;
}

// The event guide's page of missions, with a reward for all of them together.
object ofTheGuide() {
  const std::pair<int32_t, std::string_view> asked[] = {
      {Log::MLT_CONNECTED, "mission_log_in"},
      {Log::MLT_PLAY_TYPE_GRADE_AND_GUILD, "mission_ranked_match"},
      {Log::MLT_SHOW_MAILBOX, "mission_mailbox"},
      {Log::MLT_PLAY_TYPE_PRACTICE, "mission_practice"}};
  boost::json::array parts;
  for (const auto& [goal, text] : asked) {
    const int32_t place = int32_t(parts.size()) + 1;
    parts.push_back(with(mission("MT_BUNDLE_SUB", Category::MC_EVENT, 1400 + place, goal, 1,
                                 {ITEM::ITEM_TYPE_GOLD, 0, 1000 * place}, text),
                         with(forGood(), {{"display_order", place}})));
  }
  return with(mission("MT_BUNDLE_MAIN", Category::MC_EVENT, 1400, Log::MLT_REWARD_MISSION,
                      int64_t(parts.size()), {ITEM::ITEM_TYPE_CASH, 0, 100}, "mission_whole_week"),
              with(forGood(), {{"trigger_type", 1}, {"missions", parts}}));
}

// Two groups for newcomers, or for those who have come back. In each, one mission asks for matches and the next for a
// look around.
boost::json::array ofWelcome(int32_t userType) {
  boost::json::array all;
  for (int32_t step = 1; step <= 4; ++step) {
    const bool isMatch = step % 2 == 1;
    all.push_back(with(mission("MT_CONTENTS", Category::MC_CONTENTS, 40 * userType + step,
                               isMatch ? Log::MLT_PLAY_TYPE_GRADE_AND_GUILD : Log::MLT_MOVE_SCENE, step,
                               {ITEM::ITEM_TYPE_GOLD, 0, 1000 * step},
                               isMatch ? "mission_ranked_match" : "mission_look_around",
                               isMatch ? Move::INGAME : Move::DICE_SCENE),
                       {{"mission_group", (step + 1) / 2},
                        {"mission_groupseq", step},
                        {"mission_order", 1},
                        {"userType", userType},
                        {"limit_level", 1},
                        {"reward_type_add", int32_t{ITEM::ITEM_TYPE_CASH}},
                        {"reward_info_add", 0},
                        {"reward_value_add", 5}}));
  }
  return all;
}

// A newcomer's lessons about the collection. The first one that is open waits in its screen, so those to which the tutor
// in the lobby sends the player stand first, and those behind a tab last. Each opens at a level: a calendar mission for
// others' stamps is listed only while its reward waits.
boost::json::array ofTheLessons() {
  constexpr std::pair<std::string_view, int32_t> lessons[] = {
      {"tutorial_goods_gacha", 4},       {"tutorial_skillcard_gacha", 2},   {"tutorial_skillcard_equip", 2},
      {"tutorial_character_gacha", 1},   {"tutorial_dice_gacha", 3},        {"tutorial_goods_enchant", 4},
      {"tutorial_goods_smelt", 5},       {"tutorial_character_enchant", 5}, {"tutorial_skillcard_mix", 5},
      {"tutorial_skillcard_enchant", 6},
  };
  boost::json::array all;
  for (const auto& [lesson, level] : lessons)
    all.push_back(
        with(mission("MT_CALENDAR", Category::MC_GUIDE, 501 + std::ssize(all), Log::MLT_USER_LEVEL, level, {},
                     "lesson_mission"),
             with(forGood(), {{"tutorial_filename", lesson},
                              {"requirement_type", int32_t{Define::USER_STAMP_TYPE::COMEBACK_ALL}}})));
  return all;
}

// Two missions for each day of the week, the first only for logging in, and a reward for all of them.
object ofTheWeekdays(const Clock& clock) {
  const int64_t start = sunday(clock);
  boost::json::array parts;
  for (int32_t weekDay = 1; weekDay <= 7; ++weekDay) {
    const auto part = [&](int32_t place, int32_t goal, int64_t amount, std::string_view text,
                          int32_t shortCut) {
      return with(mission("MT_PERIOD_SUB", Category::MC_EVENT, number(start) * 100 + weekDay * 10 + place,
                          goal, amount, {ITEM::ITEM_TYPE_GOLD, 0, 500 * weekDay}, text, shortCut),
                  with(from(start + (weekDay - 1) * day, start + week), {{"week_day", weekDay}}));
    };
    parts.push_back(part(1, Log::MLT_CONNECTED, 1, "mission_log_in", Move::NONE));
    parts.push_back(
        part(2, Log::MLT_PLAY_TYPE_GRADE_AND_GUILD, weekDay, "mission_ranked_match", Move::INGAME));
  }
  return with(mission("MT_PERIOD_MAIN", Category::MC_EVENT, number(start), Log::MLT_REWARD_MISSION,
                      int64_t(parts.size()), {ITEM::ITEM_TYPE_CASH, 0, 200}, "mission_whole_week"),
              with(thisWeek(clock), {{"period_title", "mission_whole_week"}, {"missions", parts}}));
}

boost::json::array common(Servers& servers) {
  const Clock& clock = servers.clock;
  boost::json::array all = ofTheDay(clock);
  const auto add = [&](const boost::json::array& more) { all.insert(all.end(), more.begin(), more.end()); };
  add(ofTheCalendar(clock));
  add(ofTheWeek(clock));
  add(ofTheGuild(clock));
  all.push_back(ofTheGuide());
  add(ofWelcome(MissionInfo::Newbie));
  add(ofWelcome(MissionInfo::Comback));
  add(ofTheLessons());
  all.push_back(ofTheWeekdays(clock));
  all.push_back(tuningMissions(servers));
  return all;
}

boost::json::array sold() {
  boost::json::array all;
  for (int32_t group = 1; group <= 2; ++group) {
    boost::json::array parts;
    for (int32_t part = 1; part <= 3; ++part)
      parts.push_back(mission("MT_PURCHASE_SUB", Category::MC_EVENT, group * 100 + part,
                              Log::MLT_PLAY_TYPE_GRADE_AND_GUILD, part * group,
                              {ITEM::ITEM_TYPE_CASH, 0, 40 * group}, "mission_ranked_match", Move::INGAME));
    all.push_back(with(mission("MT_PURCHASE_MAIN", Category::MC_EVENT, group, Log::MLT_REWARD_MISSION, 3,
                               {ITEM::ITEM_TYPE_CASH, 0, 300 * group}, "mission_bought"),
                       {{"purchase_group", group}, {"limitlevel", 1}, {"days", 14}, {"sub", parts}}));
  }
  return all;
}

// Who may not claim such missions is shown those of this class.
constexpr int32_t bestClass = Define::MEMBERSHIP_CLASS_TYPE::CLASS_SS;

bool isForMember(const MissionInfo& one, Player& player) {
  const USER_MEMBERSHIP_INFO& own = membershipOf(player);
  const bool mayClaim = benefitOf(player, Define::MEMBERSHIP_BENEFITS_TYPE::MISSION) != nullptr;
  return one.membershipGroup == own.groupID && one.classType == (mayClaim ? own.classType : bestClass);
}

boost::json::array ofMembers() {
  boost::json::array all;
  constexpr int32_t nonMembers = 0, lastMonth = 2;  // the groups between are those of the months
  for (int32_t group = nonMembers; group <= lastMonth; ++group)
    for (int32_t classType = 0; classType <= bestClass; ++classType)
      for (int32_t step = 1; step <= 2; ++step)
        all.push_back(with(mission("MT_MEMBERSHIP", Category::MC_EVENT, group * 100 + classType * 10 + step,
                                   Log::MLT_PLAY_TYPE_GRADE_AND_GUILD_WIN, step * 2,
                                   {ITEM::ITEM_TYPE_CASH, 0, 20}, "mission_ranked_win", Move::INGAME),
                           {{"classType", classType}, {"membership_group", group}, {"mission_group", step}}));
  return all;
}

// Missions about a new item: whoever draws the dice within three days gets the other missions as well.
boost::json::array ofItems() {
  const std::tuple<int32_t, int32_t, std::string_view> asked[] = {
      {Log::MLT_GACHAMALL_DICE_ID_RUN, 1, "mission_draw_dice"},
      {Log::MLT_PLAY_TYPE_GRADE_AND_GUILD, 1, "mission_ranked_match"},
      {Log::MLT_PLAY_TYPE_PRACTICE, 2, "mission_practice"}};
  boost::json::array parts;
  for (const auto& [goal, amount, text] : asked) {
    const int32_t place = int32_t(parts.size()) + 1;
    parts.push_back(with(mission("MT_ITEM_SUB", Category::MC_ITEM_DICE, 1600 + place, goal, amount,
                                 {ITEM::ITEM_TYPE_GOLD, 0, 2000 * place}, text),
                         with(forGood(), {{"display_order", place}})));
  }
  return {with(mission("MT_ITEM_MAIN", Category::MC_ITEM_DICE, 1600, Log::MLT_REWARD_MISSION,
                       int64_t(parts.size()), {ITEM::ITEM_TYPE_CASH, 0, 150}, "mission_draw_dice"),
               with(forGood(), {{"days", 3}, {"start_key_mission_seq", 1601}, {"sub", parts}}))};
}

// Each mission opens a look of the guild's headquarters.
boost::json::array ofGuildSkins() {
  boost::json::array all;
  for (const GUILD_SKIN_INFO& skin : tables()._dicGuildSkinInfo)
    if (skin.id != 0)
      all.push_back(with(
          mission("MT_GUILD_SKIN", Category::MC_HIDDEN, skin.id, Log::MLT_PLAY_TYPE_GRADE_AND_GUILD,
                  3 * skin.id, {ITEM::ITEM_TYPE_CRAFT, guildToken, 10 * skin.id}, "guild_skin_mission_match"),
          {{"reward_skin_seq", skin.id}, {"start_time", 0}, {"end_time", always}}));
  return all;
}

const WebAnswer lists[] = {
    {"/mission/missions",
     [](const WebRequest& request) {
       const Clock& clock = request.servers.clock;
       return success({{"missions", common(request.servers)},
                       {"guild_mission_daily_endtime", clock.tomorrow()},
                       {"guild_mission_weekly_endtime", sunday(clock) + week}});
     }},
    {"/mission/purchase_missions2", [](const WebRequest&) { return success({{"missions", sold()}}); }},
    {"/mission/guild_skin_missions2",
     [](const WebRequest&) { return success({{"missions", ofGuildSkins()}}); }},
    {"/mission/membership_missions", [](const WebRequest&) { return json(ofMembers()); }},
    {"/mission/itemMissions", [](const WebRequest&) { return success({{"missions", ofItems()}}); }}};

// There is no page on which a player could verify an address.
const WebAnswer email("/misc/VerifiedEmail", [](const WebRequest&) { return success({{"verified", 1}}); });

// --- the players

struct Progress {
  std::map<MissionPrimaryKey, USER_MISSION_INFO> all;
  std::vector<int64_t> exchanged;  // missions of the week that the player has got rid of for an advert
  std::vector<USER_MISSION_GUIDE_EXTRA_REWARD> phases;  // of the guide, whose rewards were taken
};

int64_t exchangedWith(const Progress& progress, int64_t missionOfTheWeek) {  // in the same week
  return std::ranges::count(progress.exchanged, missionOfTheWeek / 10, [](int64_t seq) { return seq / 10; });
}

bool isOfGuild(int32_t type) {
  return type == Type::MT_GUILD_DAILY || type == Type::MT_GUILD_WEEKLY || type == Type::MT_WEEKDAY;
}

// Whether the player has that mission now. Those of map tuning are counted in map_tuning.cpp.
bool isOpen(Player& player, const MissionInfo& one) {
  const int64_t now = player.servers.clock.now(), bought = player.privilege.purchase_mission;
  if (isOfGuild(one.mission_type) && player.userInfo.guildSeq < 1) return false;
  if (one.mission_category == Category::MC_GUIDE) return player.kind == AccountKind::newPlayer;
  switch (one.mission_type) {
    case Type::MT_PERIOD_WEEKS_MAIN:
    case Type::MT_PERIOD_WEEKS_SUB:
      return false;
    case Type::MT_MEMBERSHIP:
      return isForMember(one, player);
    case Type::MT_CONTENTS:
      return player.kind == (one.contents.eUserType == MissionInfo::Newbie ? AccountKind::newPlayer
                                                                           : AccountKind::returning);
    case Type::MT_WEEK: {
      const Progress& progress = player.state<Progress>();
      return one.start_time <= now && now < one.end_time &&
             std::ranges::count(progress.exchanged, one.mission_seq) == 0 &&
             one.mission_seq % 10 <= stepsOfTheWeek + exchangedWith(progress, one.mission_seq);
    }
    case Type::MT_PURCHASE_MAIN:
      return true;
    case Type::MT_PURCHASE_SUB:
      return bought > 0 && one.mainSeq == bought;
    default:
      return one.start_time <= now && now < one.end_time;
  }
}

std::vector<MissionInfo> missionsOf(Player& player) {
  const Clock& clock = player.servers.clock;
  std::vector<MissionInfo> found = guideMissions(player);
  for (const boost::json::array& list :
       {common(player.servers), sold(), ofMembers(), ofItems(), ofGuildSkins()})
    for (const boost::json::value& node : list) {
      MissionInfo one;
      one.ParseJson(node);
      for (const auto& part : one.missions)
        if (isOpen(player, *part)) found.push_back(*part);
      if (isOpen(player, one)) found.push_back(std::move(one));
    }
  const auto add = [&](const MissionPrimaryKey& key, int32_t goal, int64_t amount,
                       const REWARD_ITEM_INFO& reward) {
    MissionInfo& one = found.emplace_back();
    one.mission_type = key.type;
    one.mission_seq = key.seq;
    one.complete.key = goal;
    one.complete.value = amount;
    one.reward = reward;
  };
  if (player.userInfo.guildSeq > 0)
    for (const GUILD_WEEKDAY_MISSION* row : tables().GetGuildWeekDayMissionList(clock.weekday()))
      add({Type::MT_WEEKDAY, row->index}, row->completeType, row->completeArg, row->reward);
  for (const auto& [key, progress] : player.state<Progress>().all) {
    if (key.type != Type::MT_MISSIONBETTING) continue;
    if (const auto* row = tables().GetMissionBettingInfo(static_cast<int32_t>(key.seq)))
      add(key, row->MissionType, row->arg1, row->RewardInfo);
  }
  return found;
}

// None if the player has not begun the mission.
USER_MISSION_INFO* begunMission(Player& player, const MissionPrimaryKey& key) {
  auto& all = player.state<Progress>().all;
  const auto known = all.find(key);
  if (known == all.end()) return nullptr;
  // A weekday's mission has the same number in each week.
  const bool isOfLastWeek =
      key.type == Type::MT_WEEKDAY && known->second.begin_time < player.servers.clock.today();
  return isOfLastWeek ? nullptr : &known->second;
}

USER_MISSION_INFO& beginAnew(Player& player, const MissionPrimaryKey& key) {
  USER_MISSION_INFO& progress = player.state<Progress>().all[key];
  progress = {.mission_type = key.type, .mission_seq = key.seq, .begin_time = player.servers.clock.now()};
  return progress;
}

// Begins the mission if the player has not begun it.
USER_MISSION_INFO& progressOf(Player& player, const MissionPrimaryKey& key) {
  USER_MISSION_INFO* const begun = begunMission(player, key);
  return begun ? *begun : beginAnew(player, key);
}

// Each level has two rows, and the second is for those who have bought the package.
MissionPrimaryKey keyOf(const LEVELUP_PACKAGE_INFO& row) { return {Type::MT_LEVELUP, row.missionSeq()}; }

// The missions of the levels that the player has reached are done. Answers those that were not before.
std::vector<USER_MISSION_INFO> takeLevels(Player& player) {
  const int32_t level = tables().ExpToUserLevel(player.userInfo.exp);
  std::vector<USER_MISSION_INFO> done;
  for (const LEVELUP_PACKAGE_INFO& row : tables().LevelUpPackageList) {
    if (row.level > level) continue;
    USER_MISSION_INFO& progress = progressOf(player, keyOf(row));
    if (std::exchange(progress.cval, 1) == 0) done.push_back(progress);
  }
  return done;
}

// The lessons of the levels that the player has reached are open until they are over. Answers those that have changed.
std::vector<USER_MISSION_INFO> takeLessons(Player& player) {
  const int32_t level = tables().ExpToUserLevel(player.userInfo.exp);
  std::vector<USER_MISSION_INFO> changed;
  for (const MissionInfo& one : missionsOf(player)) {
    if (one.tutorial_filename.empty() || one.complete.value > level) continue;
    const bool isOver = isLessonOver(player, one.tutorial_filename);
    const USER_MISSION_INFO* known = begunMission(player, one.key());
    if (known ? known->rval == isOver : isOver) continue;
    USER_MISSION_INFO& progress = progressOf(player, one.key());
    progress.cval = one.complete.value;
    progress.rval = isOver;
    changed.push_back(progress);
  }
  return changed;
}

USER_MISSION_INFO& beginWeekly(Player& player, const MissionInfo& one) {
  USER_MISSION_INFO& progress = progressOf(player, one.key());
  progress.begin_time = one.end_time;  // the client reads there when it closes
  return progress;
}

// The client asks for the next page by the last mission that it has; -1 is none.
const Answer list{[](Player& player, const P_CG_USER_MISSION_LIST& request) {
  takeLevels(player);
  takeLessons(player);
  for (const MissionInfo& one : missionsOf(player))
    if (one.mission_type == Type::MT_WEEK)
      beginWeekly(player, one);
    else if (one.mission_type == Type::MT_CONTENTS || one.mission_type == Type::MT_BUNDLE_SUB ||
             one.mission_type == Type::MT_ITEM_SUB)
      progressOf(player, one.key());

  const auto& all = player.state<Progress>().all;
  auto next = request.lastMissionType == -1
                  ? all.begin()
                  : all.upper_bound({request.lastMissionType, request.lastMissionSeq});
  P_GC_USER_MISSION_LIST page;
  for (size_t count = 0; next != all.end() && count < page.missionInfo.size(); ++count, ++next)
    page.missionInfo[count] = next->second;
  const bool isLast = next == all.end();
  page.nextMissionType = isLast ? -1 : page.missionInfo.back().mission_type;
  page.nextMissionSeq = isLast ? -1 : page.missionInfo.back().mission_seq;
  player.send(page);
}};

const Answer guildList{[](Player& player, const P_CG_USER_GUILD_MISSION_LIST&) {
  P_GC_USER_GUILD_MISSION_LIST page;
  page.nextMissionSeq = -1;
  size_t count = 0;
  for (const MissionInfo& one : missionsOf(player))
    if (isOfGuild(one.mission_type) && count < page.missionInfo.size())
      page.missionInfo[count++] = progressOf(player, one.key());
  player.send(page);
}};

const Answer extraRewards{[](Player& player, const P_CG_USER_MISSION_GUIDE_EXTRA_REWARD&) {
  P_GC_USER_MISSION_GUIDE_EXTRA_REWARD reply;
  std::ranges::copy(player.state<Progress>().phases, reply.rewardInfo.begin());
  player.send(reply);
}};

const OnUserInfo tell{[](Player& player, P_GC_LOGIN_USER_INFO& login) {
  const GuideKey guide = guideOf(player);
  login.missionDuelistType = guide.userType;
  login.missionDuelistGroup = guide.group;
}};

struct LastVisit {
  int64_t day = 0;  // when it began
};

// Once a day.
void countVisit(Player& player) {
  const int64_t today = player.servers.clock.today();
  if (std::exchange(player.state<LastVisit>().day, today) != today) countMission(player, Log::MLT_CONNECTED);
}

// At midnight all players who are online are told of the new missions.
struct Midnight {
  explicit Midnight(Servers& servers) : today(servers.clock.today()) {
    servers.clock.every(1, [this, &servers] {
      if (today == servers.clock.today()) return;
      today = servers.clock.today();
      P_GC_REFRESH_WEB_DATA notice;
      notice.webRefreshType = Define::WEB_REFRESH_TYPE::MISSION;
      for (Player* player : servers.accounts())
        if (player->isOnline()) {
          if (hearsUnasked(*player)) player->send(notice);
          countVisit(*player);
        }
    });
  }
  int64_t today;
};

// Any of the web services may have something new.
const Incident news{[](Player& player) {
  P_GC_REFRESH_WEB_DATA notice;
  notice.webRefreshType = int32_t(player.chance.between(0, Define::WEB_REFRESH_TYPE::WINNING_RATES));
  player.send(notice);
}};

const OnLogin loggedIn{[](Player& player) {
  player.servers.state<Midnight>();
  countVisit(player);
}};

const Answer noticed{
    [](Player& player, const P_CG_NOTICE_USER_MISSION& request) { countMission(player, request.mltType); }};

// --- rewards

// The mission, if its reward can be taken.
const MissionInfo* claimable(Player& player, const MissionPrimaryKey& key,
                             const std::vector<MissionInfo>& all) {
  const auto one = std::ranges::find(all, key, &MissionInfo::key);
  if (one == all.end()) return nullptr;
  const USER_MISSION_INFO* progress = begunMission(player, key);
  return progress && progress->isClaimable(one->complete.value) ? &*one : nullptr;
}

const LEVELUP_PACKAGE_INFO* claimableLevel(Player& player, const MissionPrimaryKey& key) {
  const LEVELUP_PACKAGE_INFO* row = data::firstWhere(
      tables().LevelUpPackageList, [&](const LEVELUP_PACKAGE_INFO& one) { return keyOf(one) == key; });
  if (!row || (row->purchase > 0 && player.privilege.levelup_package == 0)) return nullptr;
  const USER_MISSION_INFO* progress = begunMission(player, key);
  return progress && progress->cval >= 1 && !progress->rval ? row : nullptr;
}

// A mission that is made of others counts the rewards that were taken for them.
void countPart(Player& player, const MissionPrimaryKey& part, const std::vector<MissionInfo>& all) {
  for (const MissionInfo& main : all) {
    if (std::ranges::none_of(main.missions, [&](const auto& one) { return one->key() == part; })) continue;
    P_GC_UPDATE_USER_MISSION notice;
    ++progressOf(player, main.key()).cval;
    notice.userMissionInfo = progressOf(player, main.key());
    player.send(notice);
  }
}

const Answer reward{[](Player& player, const P_CG_REWARD_USER_MISSION& request) {
  const MissionPrimaryKey key{request.mission_type, request.mission_seq};
  const std::vector<MissionInfo> all = missionsOf(player);
  const MissionInfo* one = claimable(player, key, all);
  const LEVELUP_PACKAGE_INFO* level = claimableLevel(player, key);
  if (!one && !level) return player.refuse(PACKET_ERROR_CODE::ERROR_RECEIVE_MISSION_REWARD);
  USER_MISSION_INFO& progress = progressOf(player, key);
  progress.rval = true;
  mail(player, one ? one->reward : level->rewardItemInfo, "mail_mission");
  countPart(player, key, all);
  P_GC_REWARD_USER_MISSION reply;
  reply.userMissionInfo = progress;
  player.send(reply);
}};

const Answer phaseReward{[](Player& player, const P_CG_USER_MISSION_GUIDE_EXTRA_REWARD_REQ& request) {
  auto& taken = player.state<Progress>().phases;
  const auto* row = data::firstWhere(tables()._lstMissionGuideExtraReward,
                                     [&](const auto& one) { return one.missionSeq == request.missionSeq; });
  const USER_MISSION_INFO* progress = begunMission(player, {Type::MT_GUIDE, request.missionSeq});
  if (!row || !progress || !progress->rval ||
      std::ranges::count(taken, request.missionSeq, &USER_MISSION_GUIDE_EXTRA_REWARD::mission_seq) > 0)
    return player.refuse(PACKET_ERROR_CODE::ERROR_RECEIVE_MISSION_REWARD);
  P_GC_USER_MISSION_GUIDE_EXTRA_REWARD_REP reply;
  reply.rewardInfo = taken.emplace_back(request.missionSeq, player.servers.clock.now());
  REWARD_ITEM_INFO reward;
  reward.reward_ItemType = row->rewardItemType;
  reward.reward_iteminfoID = row->rewardItemID;
  reward.reward_iteminfo_value = row->rewardItemValue;
  mail(player, reward, "mail_mission");
  player.send(reply);
}};

// For an advert a mission of the week is taken away, and another one takes its place; or its reward is paid.
const OnAdvertWatched forWeek{[](Player& player, AdvertClaim& claim) {
  const int32_t type = claim.request.advertisingType;
  const MissionPrimaryKey key{Type::MT_WEEK, claim.request.advertisingValue};
  if (type == ADVERTISING_TYPE::AD_MISSION_WEEK_CHANGE) {
    Progress& progress = player.state<Progress>();
    claim.isRefused = progress.all.erase(key) == 0;
    if (claim.isRefused) return;
    // When all others have had their turn, the one that went first comes back.
    if (exchangedWith(progress, key.seq) == stepsOfTheWeek)
      progress.exchanged.erase(progress.exchanged.end() - stepsOfTheWeek);
    progress.exchanged.push_back(key.seq);
    claim.reply.deleteMissionSeq = key.seq;
    for (const MissionInfo& one : missionsOf(player)) {
      if (one.mission_type != Type::MT_WEEK || begunMission(player, one.key())) continue;
      P_GC_INSERT_USER_MISSION notice;
      notice.userMissionInfo = beginWeekly(player, one);
      player.send(notice);
      claim.reply.createMissionSeq = one.mission_seq;
    }
  } else if (type == ADVERTISING_TYPE::AD_MISSION_WEEK_REWARD_CHANGE) {
    const std::vector<MissionInfo> all = missionsOf(player);
    const MissionInfo* one = claimable(player, key, all);
    claim.isRefused = one == nullptr;
    if (!one) return;
    mail(player, one->reward, "mail_mission");
    claim.reply.weekMissionSeq = key.seq;
    P_GC_UPDATE_USER_MISSION notice;
    progressOf(player, key).rval = true;
    notice.userMissionInfo = progressOf(player, key);
    player.send(notice);
  }
}};

const Answer contentsReward{[](Player& player, const P_CG_REWARD_CONTENTS_USER_MISSION& request) {
  const MissionPrimaryKey key{Type::MT_CONTENTS, request.mission_seq};
  const std::vector<MissionInfo> all = missionsOf(player);
  const MissionInfo* one = claimable(player, key, all);
  if (!one) return player.refuse(PACKET_ERROR_CODE::ERROR_REWARD_CONTENTS_USER_MISSION);
  progressOf(player, key).rval = true;
  mail(player, one->reward, "mail_mission");
  if (request.isAdversiting) {
    mail(player, one->contents.rewardAdd, "mail_mission");
    countWatchedAdvert(player);
  }
  P_GC_REWARD_CONTENTS_USER_MISSION reply;
  reply.userMissionInfo = progressOf(player, key);
  reply.isAdversiting = request.isAdversiting;
  player.send(reply);
}};

}  // namespace

void tellReachedLevels(Player& player) {
  for (const USER_MISSION_INFO& done : takeLevels(player)) {
    P_GC_INSERT_USER_MISSION notice;
    notice.userMissionInfo = done;
    player.send(notice);
  }
  tellLessons(player);
}

void tellLessons(Player& player) {
  for (const USER_MISSION_INFO& changed : takeLessons(player)) {
    P_GC_UPDATE_USER_MISSION notice;
    notice.userMissionInfo = changed;
    player.send(notice);
  }
}

void beginBoughtMissions(Player& player, int32_t group) {
  player.privilege.purchase_mission = group;
  P_GC_INSERT_USER_MISSION notice;
  notice.userMissionInfo = beginAnew(player, {Type::MT_PURCHASE_MAIN, group});
  player.send(notice);
}

bool hasTakenReward(Player& player, const MissionPrimaryKey& key) {
  const USER_MISSION_INFO* progress = begunMission(player, key);
  return progress && progress->rval;
}

void giveBettingMission(Player& player, int32_t id) { beginAnew(player, {Type::MT_MISSIONBETTING, id}); }

void countMission(Player& player, int32_t logType, int64_t amount) {
  countTuningMission(player, logType, amount);
  for (const MissionInfo& one : missionsOf(player)) {
    if (one.complete.key != logType) continue;
    const bool isNew = !player.state<Progress>().all.contains(one.key());
    USER_MISSION_INFO& progress = progressOf(player, one.key());
    if (progress.rval || progress.cval >= one.complete.value) continue;
    progress.cval = std::min(progress.cval + amount, one.complete.value);
    const auto send = [&](auto notice) {
      notice.userMissionInfo = progress;
      player.send(notice);
    };
    if (isNew)
      send(P_GC_INSERT_USER_MISSION());
    else
      send(P_GC_UPDATE_USER_MISSION());
  }
}

}  // namespace servers
