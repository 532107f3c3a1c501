// Made-up replies for web requests that a developer has marked with UseFakeServer, to work without services.
#include <boost/json/serialize.hpp>

#include "app/game_global.h"
#include "core/mlog.h"
#include "core/time_manager.h"
#include "data/records/rows_tip.h"
#include "data/tables/data_manager.h"
#include "engine/numbers.h"
#include "engine/random.h"
#include "net/web/web_network_mgr.h"

namespace {

using boost::json::array;
using boost::json::object;
using engine::random::range;
using std::to_string;
using web::Fields;

int pick(int least, int most) { return range(least, most + 1); }

std::string field(const Fields& fields, std::string_view name) {
  const auto found = std::ranges::find(fields, name, &Fields::value_type::first);
  return found == fields.end() ? "" : found->second;
}

int64_t number(std::string_view digits) { return engine::toNumber<int64_t>(digits).value_or(0); }

array listOf(int64_t count, auto make) {
  array list;
  for (int64_t i = 0; i < count; ++i) list.push_back(make(i));
  return list;
}

int32_t country() {
  const int n = pick(0, 51);
  const NationalFlagInfo* flag = n == 0 ? nullptr : tables()._dicNationalFlag.find(n);
  return flag ? flag->mcc : 0;
}

object user(int64_t key, int64_t rankpoint) {
  object made{{"userkey", key}, {"nickname", "Name_" + to_string(key)}, {"rankpoint", rankpoint}};
  made["exp"] = range(1, 100000);
  made["rank"] = range(0, 5) != 0 ? range(1, 1000) : -1;
  made["picture_reject_flag"] = range(1, 4) == 3;
  made["iteminfo_char_ID"] = range(1, 10);
  made["grade"] = made["charexp"] = 1;
  const int64_t logout = now() - range(1, 100000);
  made["logout_time"] = logout;
  made["lastSendGPTime"] = logout - range(1, 10000);
  return made;
}

object allFriends(const Fields& request) {
  const auto points = [](int64_t place) { return 10'000'000'000 - place * 355'700'000; };
  array users;
  const std::string phoneBook = field(request, "strListPhoneBookUserKey");
  for (std::string_view keys = phoneBook; !keys.empty();)
    if (const int64_t key = number(takeListed(keys))) users.push_back(user(key, points(users.size())));
  for (int64_t k = 0; k < 144; ++k) users.push_back(user(k * 10, points(k)));
  return {{"lstUserInfo", users}};
}

object myRank(const Fields&) {
  const int64_t now = ::now();
  return {{"thisWeekTime", now - 10000},
          {"nextWeekTime", now + 594800},
          {"lastWeekMyInfo", object{{"rank", -1}, {"rankpoint", 1'111'000'000}}},
          {"curWeekMyInfo", object{{"rank", -1}, {"rankpoint", 2'222'000'000}}}};
}

object rankList(const Fields& request) {
  const int64_t first = number(field(request, "minRank")), last = number(field(request, "maxRank"));
  return {{"lstUserInfo", listOf(last - first + 1, [&](int64_t i) {
             return object{{"userkey", i * 10},
                           {"rank", first + i},
                           {"rankpoint", 100'000'000'000 + i * 35'570'000},
                           {"nickname", "Name_" + to_string(i * 10)},
                           {"picture_reject_flag", range(1, 4) == 3},
                           {"iteminfo_char_ID", range(1, 10)},
                           {"grade", 0},
                           {"charexp", 1}};
           })}};
}

object strangers(int64_t keyStep, int64_t exp) {
  return {{"lstUserInfo", listOf(10, [&](int64_t i) {
             object made = user(i * keyStep, 1'000'000'000'000 - i * 3557);
             made["exp"] = exp;
             made["rank"] = -1;
             return made;
           })}};
}

object ranker(int64_t i, const char* name, const char* guild, const char* pointsKey, int64_t step) {
  return {{"mcc", country()},
          {"nickname", name + to_string(i)},
          {"guildname", guild + to_string(i)},
          {pointsKey, (i + 1) * step}};
}

object lastWeekRankers(const Fields&) {
  array season, assets;
  for (int i = 0; i < 3; ++i) {
    season.push_back(ranker(i, "test", "gggg", "rankpoint", 300'000'000));
    assets.push_back(ranker(i, "tttest", "gggggggg", "rankpoint", 3'300'000'000));
  }
  return {{"lastWeekSeasonRanker", season}, {"lastWeekAssetRanker", assets}};
}

object guildMembers(const Fields&) {
  return {{"lstGuildUserInfo", listOf(10, [](int64_t i) {
             return object{{"account_seq", 422 + i},
                           {"guild_seq", 1},
                           {"nickname", "kkk"},
                           {"picture_url", ""},
                           {"grade", 0},
                           {"exp", 200},
                           {"login_time", 1000},
                           {"picture_reject_flag", false},
                           {"mcc", 1}};
           })}};
}

object recommendedGuilds(const Fields&) {
  return {{"lstGuildInfo", listOf(150, [](int64_t i) {
             const std::string n = to_string(i);
             return object{{"guild_seq", i + 10},   {"guildname", "g_name" + n},
                           {"account_seq", i + 30}, {"nickname", "name" + n},
                           {"mcc", country()},      {"user_count_cur", pick(1, 30)},
                           {"user_count_max", 30},  {"notice", "공지" + n},
                           {"about", "소개글" + n}, {"join_flag", true}};
           })}};
}

object guildRanks(const Fields&) {
  constexpr int64_t step = 13'100'000'000, ownPlace = 10;
  const array top = listOf(1220, [](int64_t j) {
    return object{
        {"guild_seq", j + 10}, {"guildname", "g_name" + to_string(j)}, {"nickname", "name" + to_string(j)},
        {"rank", j + 1},       {"week_rankpoint", (80 - j) * step},    {"mcc", country()}};
  });
  const array around = listOf(20, [](int64_t i) {
    return object{{"guild_seq", i == ownPlace ? global().OwnerInfo.guildSeq : i + 10},
                  {"guildname", "ggg_name" + to_string(i)},
                  {"nickname", "name_fda" + to_string(i)},
                  {"about", "kkkkkkkkkk"},
                  {"rank", i + 300},
                  {"user_count_cur", 12},
                  {"user_count_max", 30},
                  {"week_rankpoint", (40 - i) * step},
                  {"mcc", country()}};
  });
  return {{"lstTopRank", top}, {"lstMyRankAround", around}};
}

object lastWeekGuilds(const Fields&) {
  return {{"lastWeekGuildRanker",
           listOf(3, [](int64_t i) { return ranker(i, "test", "gggg", "week_rankpoint", 300'000'000); })}};
}

object ownRatings(const Fields&) {
  return {{"lstSkillCardRatingItem", listOf(20, [](int64_t) {
             const std::string type = to_string(pick(0, 45));
             return object{{"typeSeason", type + ':' + to_string(pick(1, 3))}, {"rating", pick(1, 5)}};
           })}};
}

object rating(double value) { return {{"skillcardRatingItem", object{{"rating", value}}}}; }
object echo(const Fields& request, const char* key) { return {{key, number(field(request, key))}}; }
object nothing(const Fields&) { return {}; }

object rollbackWithdraw(const Fields&) {
  MLog::LogError("WebFakeServer Can not handle - ProcessRollbackWithdraw");
  return {};
}

const std::map<SendType::Type, object (*)(const Fields&)> replies{
    {SendType::GetAllFriendList, allFriends},
    {SendType::GetMyRankInfo, myRank},
    {SendType::GetRankList, rankList},
    {SendType::GetFriendRecommendList, [](const Fields&) { return strangers(10, 0); }},
    {SendType::RequestFriend, nothing},
    {SendType::GetFriendRequestList, [](const Fields&) { return strangers(10000, 35555); }},
    {SendType::AcceptFriend, [](const Fields& request) { return echo(request, "acceptUserKey"); }},
    {SendType::DenyFriend, [](const Fields& request) { return echo(request, "denyUserKey"); }},
    {SendType::DeleteFriend, [](const Fields& request) { return echo(request, "deleteUserKey"); }},
    {SendType::GetUsersInfo, nothing},
    {SendType::GetChatServerInfo, nothing},
    {SendType::RollbackWithdraw, rollbackWithdraw},
    {SendType::GetLastWeekRanker, lastWeekRankers},
    {SendType::GuildInfo, nothing},
    {SendType::GuildUserInfoList, guildMembers},
    {SendType::GuildHistory, nothing},
    {SendType::GuildRecommendList, recommendedGuilds},
    {SendType::GuildRankInfo, guildRanks},
    {SendType::GuildLastWeekRanker, lastWeekGuilds},
    {SendType::GuildOpRankPoint, nothing},
    {SendType::MiscSkillCardRatingUserPointList, ownRatings},
    {SendType::MiscSkillCardRatingAveragePoint, [](const Fields&) { return rating(range(1.0f, 5.0f)); }},
    {SendType::MiscSkillCardRatingAndReward, [](const Fields&) { return rating(4.8); }},
    {SendType::MiscSkillCardRatingUpdate, [](const Fields&) { return rating(4.8); }}};

const web::UseFakeServer used{[](SendType::Type name, const Fields& request) -> web::UseFakeServer::Make {
  const auto found = replies.find(name);
  if (found == replies.end()) return {};
  return [make = found->second, request] { return boost::json::serialize(make(request)); };
}};

}  // namespace
