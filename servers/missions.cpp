// The missions that there are, and how far each player is. They begin anew at midnight, and the week's on
// Sunday.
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
#include "servers/malls.h"
#include "servers/map_tuning.h"
#include "servers/servers.h"
#include "servers/stamps.h"

namespace servers {
namespace {

using Type = Define::USER_MISSION_TYPE;
using Category = Define::MISSION_CATEGORY;
using Log = Define::MISSION_LOG_TYPE;
using Move = UIDefine::DIRECT_MOVE_TYPE;
using ITEM = Define::ITEM_TYPE;
using boost::json::object;

constexpr int64_t day = 24 * 3600, week = 7 * day, always = 4102444800;  // until 2100

// --- the definitions

struct Reward {
  int32_t type, id;
  int64_t value;
};

object mission(std::string_view type, int32_t category, int64_t seq, int32_t goal, int64_t amount,
               Reward reward, std::string_view text, int32_t shortCut = Move::NONE) {
  return {{"mission_type", type},
          {"mission_category", category},
          {"mission_seq", seq},
          {"complete_type", goal},
          {"complete_arg1", std::to_string(amount)},
          {"complete_arg2", 0},
          {"reward_type", reward.type},
          {"reward_info", reward.id},
          {"reward_value", reward.value},
          {"mission_title", text},
          {"mission_desc", text},
          {"short_cut", shortCut}};
}

object with(object mission, const object& more) {
  for (const auto& [key, value] : more) mission[key] = value;
  return mission;
}

object from(int64_t start, int64_t end) { return {{"start_time", start}, {"end_time", end}}; }

boost::json::array common(int64_t now) {
  const int64_t today = now / day, midnight = today * day, sunday = (today + 4) / 7 * week - 4 * day;
  const object thisDay = from(midnight, midnight + day), forGood = from(0, always);
  boost::json::array all{
      with(mission("MT_DAILY", Category::MC_DAILY, today * 100 + 1, Log::MLT_PLAY_TYPE_GRADE_AND_GUILD, 1,
                   {ITEM::ITEM_TYPE_GOLD, 0, 3000}, "mission_ranked_match", Move::INGAME),
           thisDay),
      with(mission("MT_DAILY", Category::MC_DAILY, today * 100 + 2, Log::MLT_PLAY_TYPE_PRACTICE, 1,
                   {ITEM::ITEM_TYPE_GOLD, 0, 2000}, "mission_practice", Move::PLAY_PRACTICE),
           thisDay),
      with(mission("MT_DAILY", Category::MC_DAILY, today * 100 + 3, Log::MLT_SHOW_MAILBOX, 1,
                   {ITEM::ITEM_TYPE_GOLD, 0, 1000}, "mission_mailbox", Move::MAIL_BOX),
           thisDay),
      with(mission("MT_CALENDAR", Category::MC_SPECIAL_EVENT, 11, Log::MLT_PLAY_TYPE_GRADE_AND_GUILD_WIN, 3,
                   {ITEM::ITEM_TYPE_CASH, 0, 30}, "mission_ranked_win", Move::INGAME),
           with(from(sunday + 5 * day, sunday + week), {{"display_order", 1}})),
      with(mission("MT_CALENDAR", Category::MC_EVENT, 12, Log::MLT_MOVE_PLAYBOX, 1,
                   {ITEM::ITEM_TYPE_VEY, 0, 5'000'000}, "mission_play_boxes", Move::PLAY_BOX),
           forGood),
      with(mission("MT_CALENDAR", Category::MC_MEGAPHONE, 13, Log::MLT_PLAY_TYPE_GRADE_AND_GUILD_WIN, 10,
                   {ITEM::ITEM_TYPE_CASH, 0, 50}, "mission_ranked_win", Move::INGAME),
           with(forGood, {{"mission_megaphone", "mission_ranked_win_news"}}))};
  for (int32_t step = 1; step <= 3; ++step)  // one after the other
    all.push_back(with(
        mission("MT_CALENDAR", Category::MC_LINK, 20 + step, Log::MLT_PLAY_TYPE_GRADE_AND_GUILD,
                step * step * 5, {ITEM::ITEM_TYPE_CASH, 0, 10 * step}, "mission_ranked_match", Move::INGAME),
        with(forGood, {{"mission_group", 1}, {"mission_groupseq", step}})));
  for (int32_t step = 1; step <= 3; ++step)  // the lobby shows the first that is left
    all.push_back(
        with(mission("MT_WEEK", Category::MC_WEEK, sunday / day * 10 + step,
                     step == 2 ? Log::MLT_PLAY_TYPE_GRADE_AND_GUILD_WIN : Log::MLT_PLAY_TYPE_GRADE_AND_GUILD,
                     step, {ITEM::ITEM_TYPE_GOLD, 0, 5000 * step},
                     step == 2 ? "mission_ranked_win" : "mission_ranked_match", Move::INGAME),
             from(sunday, sunday + week)));
  for (int32_t step = 1; step <= 3; ++step)  // of the guild's members
    for (const bool isDaily : {true, false})
      all.push_back(with(
          mission(isDaily ? "MT_GUILD_DAILY" : "MT_GUILD_WEEKLY", Category::MC_DAILY,
                  (isDaily ? today : sunday / day) * 100 + (isDaily ? 70 : 80) + step,
                  step == 2 ? Log::MLT_PLAY_TYPE_GRADE_AND_GUILD_WIN : Log::MLT_PLAY_TYPE_GRADE_AND_GUILD,
                  step * (isDaily ? 1 : 5), {ITEM::ITEM_TYPE_CRAFT, 11000, step * (isDaily ? 20 : 100)},
                  step == 2 ? "mission_ranked_win" : "mission_ranked_match", Move::INGAME),
          isDaily ? thisDay : from(sunday, sunday + week)));
  // The event guide's, with a reward for all of them together.
  const std::pair<int32_t, std::string_view> asked[] = {
      {Log::MLT_CONNECTED, "mission_log_in"},
      {Log::MLT_PLAY_TYPE_GRADE_AND_GUILD, "mission_ranked_match"},
      {Log::MLT_SHOW_MAILBOX, "mission_mailbox"},
      {Log::MLT_PLAY_TYPE_PRACTICE, "mission_practice"}};
  boost::json::array guided;
  for (const auto& [goal, text] : asked) {
    const int32_t place = int32_t(guided.size()) + 1;
    guided.push_back(with(mission("MT_BUNDLE_SUB", Category::MC_EVENT, 1400 + place, goal, 1,
                                  {ITEM::ITEM_TYPE_GOLD, 0, 1000 * place}, text),
                          with(forGood, {{"display_order", place}})));
  }
  all.push_back(with(mission("MT_BUNDLE_MAIN", Category::MC_EVENT, 1400, Log::MLT_REWARD_MISSION,
                             int64_t(guided.size()), {ITEM::ITEM_TYPE_CASH, 0, 100}, "mission_whole_week"),
                     with(forGood, {{"trigger_type", 1}, {"missions", guided}})));
  for (int32_t step = 1; step <= 4; ++step)
    all.push_back(with(mission("MT_CONTENTS", Category::MC_CONTENTS, 40 + step,
                               step % 2 ? Log::MLT_PLAY_TYPE_GRADE_AND_GUILD : Log::MLT_MOVE_SCENE, step,
                               {ITEM::ITEM_TYPE_GOLD, 0, 1000 * step},
                               step % 2 ? "mission_ranked_match" : "mission_look_around",
                               step % 2 ? Move::INGAME : Move::GOODS_SCENE),
                       {{"mission_group", (step + 1) / 2},
                        {"mission_groupseq", step},
                        {"mission_order", 1},
                        {"userType", int32_t{MissionInfo::Newbie}},
                        {"limit_level", 1},
                        {"reward_type_add", int32_t{ITEM::ITEM_TYPE_CASH}},
                        {"reward_info_add", 0},
                        {"reward_value_add", 5}}));

  // On each day one of the two is free.
  boost::json::array parts;
  for (int32_t weekDay = 1; weekDay <= 7; ++weekDay)
    for (int32_t part = 1; part <= 2; ++part)
      parts.push_back(
          with(mission("MT_PERIOD_SUB", Category::MC_EVENT, sunday / day * 100 + weekDay * 10 + part,
                       part == 1 ? Log::MLT_CONNECTED : Log::MLT_PLAY_TYPE_GRADE_AND_GUILD,
                       part == 1 ? 1 : weekDay, {ITEM::ITEM_TYPE_GOLD, 0, 500 * weekDay},
                       part == 1 ? "mission_log_in" : "mission_ranked_match",
                       part == 1 ? Move::NONE : Move::INGAME),
               with(from(sunday + (weekDay - 1) * day, sunday + week), {{"week_day", weekDay}})));
  all.push_back(
      with(mission("MT_PERIOD_MAIN", Category::MC_EVENT, sunday / day, Log::MLT_REWARD_MISSION, 14,
                   {ITEM::ITEM_TYPE_CASH, 0, 200}, "mission_whole_week"),
           with(from(sunday, sunday + week), {{"period_title", "mission_whole_week"}, {"missions", parts}})));
  all.push_back(tuningMissions(now));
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

constexpr int32_t classOfOthers = 4;  // who has no right to such missions sees those of the best

bool isForMember(const MissionInfo& one, const USER_MEMBERSHIP_INFO& own) {
  const bool mayClaim = own.GetBenefits(Define::MEMBERSHIP_BENEFITS_TYPE::MISSION) != nullptr;
  return one.membershipGroup == own.groupID && one.classType == (mayClaim ? own.classType : classOfOthers);
}

boost::json::array ofMembers() {
  boost::json::array all;
  for (int32_t group = 0; group <= 2; ++group)  // 0: of who is no member, then one for each month
    for (int32_t classType = 0; classType <= classOfOthers; ++classType)
      for (int32_t step = 1; step <= 2; ++step)
        all.push_back(with(mission("MT_MEMBERSHIP", Category::MC_EVENT, group * 100 + classType * 10 + step,
                                   Log::MLT_PLAY_TYPE_GRADE_AND_GUILD_WIN, step * 2,
                                   {ITEM::ITEM_TYPE_CASH, 0, 20}, "mission_ranked_win", Move::INGAME),
                           {{"classType", classType}, {"membership_group", group}, {"mission_group", step}}));
  return all;
}

// Who draws the new dice within three days has the other missions as well, and until the event is over.
boost::json::array ofItems() {
  const std::tuple<int32_t, int32_t, std::string_view> asked[] = {
      {Log::MLT_GACHAMALL_DICE_ID_RUN, 1, "mission_draw_dice"},
      {Log::MLT_PLAY_TYPE_GRADE_AND_GUILD, 1, "mission_ranked_match"},
      {Log::MLT_PLAY_TYPE_PRACTICE, 2, "mission_practice"}};
  const object forGood = from(0, always);
  boost::json::array parts;
  for (const auto& [goal, amount, text] : asked) {
    const int32_t place = int32_t(parts.size()) + 1;
    parts.push_back(with(mission("MT_ITEM_SUB", Category::MC_ITEM_DICE, 1600 + place, goal, amount,
                                 {ITEM::ITEM_TYPE_GOLD, 0, 2000 * place}, text),
                         with(forGood, {{"display_order", place}})));
  }
  return {with(mission("MT_ITEM_MAIN", Category::MC_ITEM_DICE, 1600, Log::MLT_REWARD_MISSION,
                       int64_t(parts.size()), {ITEM::ITEM_TYPE_CASH, 0, 150}, "mission_draw_dice"),
               with(forGood, {{"days", 3}, {"start_key_mission_seq", 1601}, {"sub", parts}}))};
}

// Each opens a look of the guild's headquarters.
boost::json::array ofGuildSkins() {
  boost::json::array all;
  for (const GUILD_SKIN_INFO& skin : DataManager::get()._dicGuildSkinInfo)
    if (skin.id != 0)
      all.push_back(
          with(mission("MT_GUILD_SKIN", Category::MC_HIDDEN, skin.id, Log::MLT_PLAY_TYPE_GRADE_AND_GUILD,
                       3 * skin.id, {ITEM::ITEM_TYPE_CRAFT, 11000, 10 * skin.id}, "guild_skin_mission_match"),
               {{"reward_skin_seq", skin.id}, {"start_time", 0}, {"end_time", always}}));
  return all;
}

const WebAnswer lists[] = {
    {"/mission/missions",
     [](const WebRequest& request) {
       const int64_t now = request.servers.clock.now();
       return success({{"missions", common(now)},
                       {"guild_mission_daily_endtime", (now / day + 1) * day},
                       {"guild_mission_weekly_endtime", ((now / day + 4) / 7 + 1) * week - 4 * day}});
     }},
    {"/mission/purchase_missions2", [](const WebRequest&) { return success({{"missions", sold()}}); }},
    {"/mission/guild_skin_missions2",
     [](const WebRequest&) { return success({{"missions", ofGuildSkins()}}); }},
    {"/mission/membership_missions", [](const WebRequest&) { return json(ofMembers()); }},
    {"/mission/itemMissions", [](const WebRequest&) { return success({{"missions", ofItems()}}); }}};

// Nobody has verified an address.
const WebAnswer email{"/misc/VerifiedEmail", [](const WebRequest&) {
                        return success({{"verified", 0},
                                        {"reward", object{{"itemType", int32_t{ITEM::ITEM_TYPE_CASH}},
                                                          {"itemInfoID", 0},
                                                          {"itemValue", 30}}}});
                      }};

// --- the players

struct Progress {
  std::map<MissionPrimaryKey, USER_MISSION_INFO> all;
  std::set<int64_t> exchanged;  // missions of the week that an advert has taken away
};

bool isOfGuild(int32_t type) {
  return type == Type::MT_GUILD_DAILY || type == Type::MT_GUILD_WEEKLY || type == Type::MT_WEEKDAY;
}

std::vector<MissionInfo> missionsOf(Player& player) {
  const int64_t now = player.servers.clock.now();
  std::vector<MissionInfo> found = guideMissions(player);
  const auto isOpen = [&](const MissionInfo& one) {
    if (one.mission_type == Type::MT_PERIOD_WEEKS_MAIN || one.mission_type == Type::MT_PERIOD_WEEKS_SUB)
      return false;
    if (one.mission_type == Type::MT_MEMBERSHIP) return isForMember(one, player.state<Membership>().info);
    if (isOfGuild(one.mission_type) && player.userInfo.guildSeq < 1) return false;
    if (one.mission_type == Type::MT_CONTENTS) return player.kind == AccountKind::newPlayer;
    if (player.state<Progress>().exchanged.contains(one.mission_seq)) return false;
    if (one.mission_type == Type::MT_PURCHASE_SUB)
      return player.privilege.purchase_mission > 0 && one.mainSeq == player.privilege.purchase_mission;
    return one.mission_type == Type::MT_PURCHASE_MAIN || (one.start_time_ <= now && now < one.end_time_);
  };
  for (const boost::json::array& list : {common(now), sold(), ofMembers(), ofItems(), ofGuildSkins()})
    for (const boost::json::value& node : list) {
      MissionInfo one;
      one.ParseJson(node);
      for (const auto& part : one.missions)
        if (isOpen(*part)) found.push_back(*part);
      if (isOpen(one)) found.push_back(std::move(one));
    }
  if (player.userInfo.guildSeq > 0)
    for (const GUILD_WEEKDAY_MISSION* row :
         DataManager::get().GetGuildWeekDayMissionList((now / day + 4) % 7)) {
      MissionInfo& one = found.emplace_back();
      one.mission_type = Type::MT_WEEKDAY;
      one.mission_seq = row->index;
      one.complete.key = row->completeType;
      one.complete.value = row->completeArg;
      one.reward = row->reward;
    }
  for (const auto& [key, progress] : player.state<Progress>().all) {
    const auto* row = key.type == Type::MT_MISSIONBETTING
                          ? DataManager::get().GetMissionBettingInfo(static_cast<int32_t>(key.seq))
                          : nullptr;
    if (!row) continue;
    MissionInfo& one = found.emplace_back();
    one.mission_type = key.type;
    one.mission_seq = key.seq;
    one.complete.key = row->MissionType;
    one.complete.value = row->arg1;
    one.reward = row->RewardInfo;
  }
  return found;
}

// A weekday's mission has the same number in each week.
USER_MISSION_INFO& progressOf(Player& player, const MissionPrimaryKey& key) {
  auto& all = player.state<Progress>().all;
  if (const auto old = all.find(key); key.type == Type::MT_WEEKDAY && old != all.end() &&
                                      old->second.begin_time / day != player.servers.clock.now() / day)
    all.erase(old);
  return player.state<Progress>()
      .all
      .try_emplace(key, USER_MISSION_INFO{.mission_type = key.type,
                                          .mission_seq = key.seq,
                                          .begin_time = player.servers.clock.now()})
      .first->second;
}

// A level's missions stand in the table; the second row is for those who have bought the package.
void takeLevels(Player& player) {
  const int32_t level = DataManager::get().ExpToUserLevel(player.userInfo.exp);
  for (const LEVELUP_PACKAGE_INFO& row : DataManager::get().LevelUpPackageList)
    if (row.level <= level) progressOf(player, {Type::MT_LEVELUP, row.level + 100 * row.purchase}).cval = 1;
}

// From the next one after `last` on.
template <class Page>
int64_t fill(Page& page, const std::map<MissionPrimaryKey, USER_MISSION_INFO>& all,
             const MissionPrimaryKey& last) {
  auto next = last.type == -1 ? all.begin() : all.upper_bound(last);
  size_t count = 0;
  for (; next != all.end() && count < page.missionInfo.size(); ++next)
    page.missionInfo[count++] = next->second;
  return next == all.end() ? -1 : 0;
}

const Answer list{[](Player& player, const P_CG_USER_MISSION_LIST& request) {
  takeLevels(player);
  for (const MissionInfo& one : missionsOf(player))
    if (one.mission_type == Type::MT_WEEK)
      progressOf(player, one.key()).begin_time = one.end_time_;  // of these it tells when they close
    else if (one.mission_type == Type::MT_CONTENTS || one.mission_type == Type::MT_BUNDLE_SUB ||
             one.mission_type == Type::MT_ITEM_SUB)
      progressOf(player, one.key());
  P_GC_USER_MISSION_LIST page;
  const bool isLast =
      fill(page, player.state<Progress>().all, {request.lastMissionType, request.lastMissionSeq}) == -1;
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
  player.send(P_GC_USER_MISSION_GUIDE_EXTRA_REWARD());
}};

const OnUserInfo tell{[](Player& player, P_GC_LOGIN_USER_INFO& login) {
  const GuideKey guide = guideOf(player);
  login.missionDuelistType = guide.userType;
  login.missionDuelistGroup = guide.group;
}};

// The day on which a login was last counted.
struct LastVisit {
  int64_t day = 0;
};

void countVisit(Player& player) {
  const int64_t today = player.servers.clock.now() / day;
  if (std::exchange(player.state<LastVisit>().day, today) != today) countMission(player, Log::MLT_CONNECTED);
}

// Who is there at midnight is told of the new missions.
struct Midnight {
  explicit Midnight(Servers& servers) : today(servers.clock.now() / day) {
    servers.clock.every(1, [this, &servers] {
      if (std::exchange(today, servers.clock.now() / day) == servers.clock.now() / day) return;
      P_GC_REFRESH_WEB_DATA notice;
      notice.webRefreshType = Define::WEB_REFRESH_TYPE::MISSION;
      for (Player* player : servers.accounts())
        if (player->isOnline()) {
          player->send(notice);
          countVisit(*player);
        }
    });
  }
  int64_t today;
};

const OnLogin loggedIn{[](Player& player) {
  player.servers.state<Midnight>();
  countVisit(player);
}};

const Answer noticed{
    [](Player& player, const P_CG_NOTICE_USER_MISSION& request) { countMission(player, request.mltType); }};

// --- rewards

const MissionInfo* claimable(Player& player, const MissionPrimaryKey& key,
                             const std::vector<MissionInfo>& all) {
  const auto one = std::ranges::find(all, key, &MissionInfo::key);
  if (one == all.end()) return nullptr;
  const USER_MISSION_INFO& progress = progressOf(player, key);
  return !progress.rval && progress.cval >= one->complete.value ? &*one : nullptr;
}

const LEVELUP_PACKAGE_INFO* claimableLevel(Player& player, int64_t seq) {
  if (seq >= 100 && player.privilege.levelup_package == 0) return nullptr;
  const auto& rows = DataManager::get().LevelUpPackageList;
  const auto row = std::ranges::find_if(
      rows, [&](const LEVELUP_PACKAGE_INFO& one) { return one.level + 100 * one.purchase == seq; });
  const USER_MISSION_INFO& progress = progressOf(player, {Type::MT_LEVELUP, seq});
  return row != rows.end() && progress.cval >= 1 && !progress.rval ? &*row : nullptr;
}

// A week's or a bought mission counts the rewards of its parts.
void countPart(Player& player, const MissionPrimaryKey& part, const std::vector<MissionInfo>& all) {
  for (const MissionInfo& main : all) {
    if (std::ranges::none_of(main.missions, [&](const auto& one) { return one->key() == part; })) continue;
    P_GC_UPDATE_USER_MISSION notice;
    ++progressOf(player, main.key()).cval;
    notice.userMissionInfo = progressOf(player, main.key());
    player.send(notice);
  }
}

void mailReward(Player& player, REWARD_ITEM_INFO reward) {
  if (reward.nameIndex.view().empty()) {
    reward.nameIndex = "mail_mission";
    reward.messageIndex = "mail_mission_desc";
  }
  mail(player, reward);
}

const Answer reward{[](Player& player, const P_CG_REWARD_USER_MISSION& request) {
  const MissionPrimaryKey key{request.mission_type, request.mission_seq};
  const std::vector<MissionInfo> all = missionsOf(player);
  const MissionInfo* one = claimable(player, key, all);
  const LEVELUP_PACKAGE_INFO* level =
      key.type == Type::MT_LEVELUP ? claimableLevel(player, key.seq) : nullptr;
  if (!one && !level) return player.refuse(PACKET_ERROR_CODE::ERROR_RECEIVE_MISSION_REWARD);
  USER_MISSION_INFO& progress = progressOf(player, key);
  progress.rval = true;
  mailReward(player, one ? one->reward : level->rewardItemInfo);
  countPart(player, key, all);
  P_GC_REWARD_USER_MISSION reply;
  reply.userMissionInfo = progress;
  player.send(reply);
}};

// An advert brings another mission of the week, or pays this one's reward with its own.
const OnAdvertWatched forWeek{[](Player& player, AdvertClaim& claim) {
  const int32_t type = claim.request.advertisingType;
  const MissionPrimaryKey key{Type::MT_WEEK, claim.request.advertisingValue};
  if (type == ADVERTISING_TYPE::AD_MISSION_WEEK_CHANGE) {
    claim.isRefused = player.state<Progress>().all.erase(key) == 0;
    player.state<Progress>().exchanged.insert(key.seq);
    claim.reply.deleteMissionSeq = key.seq;
  } else if (type == ADVERTISING_TYPE::AD_MISSION_WEEK_REWARD_CHANGE) {
    const std::vector<MissionInfo> all = missionsOf(player);
    const MissionInfo* one = claimable(player, key, all);
    claim.isRefused = one == nullptr;
    if (!one) return;
    mailReward(player, one->reward);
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
  mailReward(player, one->reward);
  if (request.isAdversiting) {
    mailReward(player, one->contents.rewardAdd);
    countWatchedAdvert(player);
  }
  P_GC_REWARD_CONTENTS_USER_MISSION reply;
  reply.userMissionInfo = progressOf(player, key);
  reply.isAdversiting = request.isAdversiting;
  player.send(reply);
}};

}  // namespace

void beginBoughtMissions(Player& player, int32_t group) {
  player.privilege.purchase_mission = group;
  P_GC_INSERT_USER_MISSION notice;
  notice.userMissionInfo = progressOf(player, {Type::MT_PURCHASE_MAIN, group}) = {
      .mission_type = Type::MT_PURCHASE_MAIN, .mission_seq = group, .begin_time = player.servers.clock.now()};
  player.send(notice);
}

bool hasTakenReward(Player& player, const MissionPrimaryKey& key) { return progressOf(player, key).rval; }

void giveBettingMission(Player& player, int32_t id) {
  progressOf(player, {Type::MT_MISSIONBETTING, id}) = {
      .mission_type = Type::MT_MISSIONBETTING, .mission_seq = id, .begin_time = player.servers.clock.now()};
}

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
    isNew ? send(P_GC_INSERT_USER_MISSION()) : send(P_GC_UPDATE_USER_MISSION());
  }
}

}  // namespace servers
