#include "servers/national_war.h"

#include "data/records/define.h"
#include "data/tables/data_manager.h"
#include "net/messages/chat.h"
#include "net/messages/national_war.h"
#include "net/web/middleware.h"
#include "servers/friends.h"
#include "servers/mailbox.h"
#include "servers/match/hosted_match.h"

namespace servers {
namespace {

using enum Define::ITEM_TYPE::Type;
using Megaphone = middleware::MEGAPHONE_TYPE;
using boost::json::array, boost::json::object;

constexpr double minute = 60;
// How long the season stays in each war_state.
constexpr double lasts[] = {0, 10 * minute, 20 * minute, 2 * minute, minute, 20 * minute, 5 * minute};
constexpr int32_t map = 2, restricts[] = {1, 5, 6}, points[] = {1, 2, 1}, hardcorePoints = 3;
constexpr int32_t pointsForFall = 1, pointsForTeamWin = 3;  // two against two
// A side's card, up to that number of its matches.
constexpr struct {
  int32_t matches, card, ofBattle;
} sideCards[] = {{1000, 1, 2}, {2500, 9, 5}, {5000, 8, 7}};
constexpr int32_t others = 30;  // how many of the other people stand in the ranking for each side

NationalWar& warOf(const WebRequest& request) { return request.servers.state<NationalWar>(); }

// --- what the season gives

object reward(int32_t type, bool isForWinners, int32_t value, int32_t item, int32_t id, int64_t count) {
  return {{"reward_type", type},     {"win_lose", isForWinners},
          {"value", value},          {"item_type", item},
          {"item_id", id},           {"item_value", count},
          {"sender", "mail_reward"}, {"title", "mail_reward_desc"}};
}

array rewards() {
  array all;
  for (int32_t type = war_reward_type::rank_reward; type < war_reward_type::eof; type += 2)
    for (const bool isForWinners : {true, false}) {
      if (type == war_reward_type::mua_rank_reward && !isForWinners) break;  // the arena has no sides
      const int32_t share = isForWinners ? 2 : 1;
      for (int32_t rank = 1; rank <= 10; ++rank) {
        all.push_back(reward(type, isForWinners, rank, ITEM_TYPE_CASH, 1, (11 - rank) * 10 * share));
        if (rank <= 3) all.push_back(reward(type, isForWinners, rank, ITEM_TYPE_SKILLCARD, 24 + rank, 1));
      }
      for (const int32_t wins : {20, 10, 5, 3, 1}) {
        all.push_back(reward(type + 1, isForWinners, wins, ITEM_TYPE_GOLD, 1, wins * 2000 * share));
        if (wins >= 10) all.push_back(reward(type + 1, isForWinners, wins, ITEM_TYPE_CASH, 1, wins * share));
      }
    }
  return all;
}

object config() {
  object all{{"map_id", std::to_string(map)},
             {"data_update_interval", "60"},
             {"fake_win_count_condition", "0"},
             {"ladderSeason", "1"},
             {"ladderRound", "1"},
             {"fake_fb_point_count_condition", "0"},
             {"kill_fb_point", std::to_string(pointsForFall)},
             {"win_fb_point", std::to_string(pointsForTeamWin)},
             {"restrict_point_hardcore", std::to_string(hardcorePoints)}};
  for (int slot = 0; slot < 3; ++slot) {
    const std::string number = std::to_string(slot + 1);
    all["restrict_" + number] = std::to_string(restricts[slot]);
    all["restrict_point_" + number] = std::to_string(points[slot]);
  }
  return all;
}

const WebAnswer info("/middleware/war/get_war_info", [](const WebRequest& request) {
  const NationalWar& war = warOf(request);
  object times;
  for (int32_t state = war_state::ready; state < war_state::eof; ++state)
    times[constantsOf(war_state::Type()).name(state)] = isoText(war.begins(state));
  array sides;
  for (const int32_t group : {war_group::A, war_group::B}) {
    const Player& leader = request.servers.person(200 + group);
    sides.push_back({{"season_id", war.season},
                     {"group_id", group},
                     {"win_or_lose", war.wins[group] > war.wins[1 - group]},
                     {"nickName", leader.userInfo.nickName.str()},
                     {"guildName", leader.userInfo.guildName.str()}});
  }
  array cards;
  for (const auto& one : sideCards)
    cards.push_back(
        {{"skill_card_id", one.card}, {"play_count", one.matches}, {"fb_point_skill_card_id", one.ofBattle}});
  return success({{"time_table", times},
                  {"season_info",
                   {{"season_id", war.season},
                    {"start_date", isoText(war.begins(war_state::ready))},
                    {"end_date", isoText(war.begins(war_state::final))},
                    {"state", war.state}}},
                  {"match_groups", sides},
                  {"rewards", rewards()},
                  {"skill_cards", cards},
                  {"config", config()},
                  {"my_group_id", warOf(request).fighter(request.player("user_seq")).group},
                  {"playMode", std::to_string(war.mode)}});
});

// --- who has done what

object standing(const NationalWar& war, const Player& player, int32_t group, int32_t wins, int32_t losses) {
  return {{"season_id", war.season},
          {"user_seq", player.id},
          {"group_id", group},
          {"ranking", 0},
          {"win", wins},
          {"lose", losses},
          {"giveup", 0},
          {"pin", pinOf(player)}};
}

// The players of both sides, the best first. Each side has its own numbers.
array ranking(Servers& servers, NationalWar& war) {
  std::vector<object> all;
  const auto add = [&](const Player& player, int32_t group, int32_t wins, int32_t losses) {
    tellRanker(all.emplace_back(standing(war, player, group, wins, losses)), player);
  };
  for (const auto& [id, one] : war.fighters)
    if (one.win > 0) add(*servers.find(id), one.group, one.win, one.lose);
  if (war.state > war_state::ready)
    for (int32_t number = 0; number < 2 * others; ++number)
      add(servers.person(200 + number), number % 2, 1 + (2 * others - number) / 4, 1);
  std::ranges::stable_sort(all, std::greater(), [](const object& row) { return row.at("win").as_int64(); });
  int32_t places[2] = {};
  array rows;
  for (object& row : all) {
    row["ranking"] = ++places[row.at("group_id").as_int64()];
    rows.emplace_back(std::move(row));
  }
  return rows;
}

// Mails everybody who has played two rewards: for the rank, and for the highest number of wins that they have
// reached among those that have a reward.
void payOut(Servers& servers, NationalWar& war) {
  const int64_t forRank = war.mode * 2, forWins = forRank + 1;  // each mode has two types of war_reward_type
  const array rows = ranking(servers, war), prizes = rewards();
  for (const auto& [id, one] : war.fighters) {
    if (one.win + one.lose == 0) continue;
    int64_t rank = 0, reached = 0;
    for (const auto& row : rows)
      if (row.at("user_seq").as_int64() == id) rank = row.at("ranking").as_int64();
    for (const auto& prize : prizes) {
      const int64_t wins = prize.at("value").as_int64();
      if (prize.at("reward_type").as_int64() == forWins && wins <= one.win) reached = std::max(reached, wins);
    }
    for (const auto& prize : prizes) {
      const auto number = [&](const char* key) { return prize.at(key).as_int64(); };
      const bool isEarned = (number("reward_type") == forRank && number("value") == rank) ||
                            (number("reward_type") == forWins && number("value") == reached);
      const bool hasWon = war.wins[one.group] > war.wins[1 - one.group];
      if (!isEarned || (war.mode != war_mode::MATCHUP_ARENA && prize.at("win_lose").as_bool() != hasWon))
        continue;
      mail(*servers.find(id),
           {int32_t(number("item_type")), int32_t(number("item_id")), number("item_value"), {}, {}},
           "mail_contest");
    }
  }
}

object recordOf(const war_user_restrict_record& chosen) {
  return {{"season_id", chosen.season_id},
          {"user_seq", chosen.user_seq},
          {"restrict_hardcore", chosen.restrict_hardcore},
          {"restrict_1", chosen.restrict_1},
          {"restrict_2", chosen.restrict_2},
          {"restrict_3", chosen.restrict_3}};
}

const WebAnswer record("/middleware/war/get_war_record", [](const WebRequest& request) {
  NationalWar& war = warOf(request);
  const Player& player = request.player("user_seq");
  const NationalWar::Fighter& own = war.fighter(player);
  const array rows = ranking(request.servers, war);
  object mine = standing(war, player, own.group, own.win, own.win + own.lose > 0 ? own.lose : -1);
  mine["giveup"] = own.giveup;
  for (const auto& row : rows)
    if (row.at("user_seq").as_int64() == player.id) mine["ranking"] = row.at("ranking");
  array groups;
  for (const int32_t group : {war_group::A, war_group::B})
    groups.push_back({{"group_id", group},
                      {"win_count", war.state > war_state::ready ? war.wins[group] : 0},
                      {"win", war.wins[group] > war.wins[1 - group]}});
  return success({{"myLose", own.lose},
                  {"my_ranking", mine},
                  {"user_ranking", rows},
                  {"group_record", groups},
                  {"giveup", own.giveup},
                  {"restrict_record", recordOf(own.restricts)}});
});

const WebAnswer playCount("/middleware/war/get_war_play_count", [](const WebRequest& request) {
  const NationalWar& war = warOf(request);
  array counts;
  for (const int32_t group : {war_group::A, war_group::B})
    counts.push_back({{"season_id", war.season}, {"group_id", group}, {"count", war.matches[group]}});
  return success({{"play_counts", counts}});
});

const WebAnswer restriction("/middleware/war/war_restrict", [](const WebRequest& request) {
  NationalWar& war = warOf(request);
  const object& wish = request.json.at("user_restrict_record").as_object();
  const auto number = [&](const char* key) { return wish.at(key).to_number<int64_t>(); };
  const Player* player = request.servers.find(number("user_seq"));
  if (!player || number("season_id") != war.season || war.mode != war_mode::SINGLE_RESTRICT ||
      war.state > war_state::start)
    return failure(middleware::code::fail);
  war_user_restrict_record chosen{war.season, player->id};
  int32_t* const slots[] = {&chosen.restrict_1, &chosen.restrict_2, &chosen.restrict_3};
  for (int slot = 0; slot < 3; ++slot) {
    const int64_t type = number(("restrict_" + std::to_string(slot + 1)).c_str());
    if (type > 0 && type != restricts[slot]) return failure(middleware::code::fail);
    *slots[slot] = type > 0 ? restricts[slot] : 0;
  }
  const bool hasAny = std::ranges::any_of(slots, [](const int32_t* type) { return *type > 0; });
  chosen.restrict_hardcore = hasAny && number("restrict_hardcore") == 1;
  war.fighter(*player).restricts = chosen;
  return success({{"user_restrict_record", recordOf(chosen)}});
});

}  // namespace

NationalWar::NationalWar(Servers& servers) : season(servers.clock.minutes()), servers_(servers) {
  enter(war_state::ready);
}

void NationalWar::enter(int32_t next) {
  servers_.clock.cancel(std::exchange(next_, 0));
  if (next >= war_state::eof) {
    fighters.clear();
    wins = winsOfOthers;
    matches = matchesOfOthers;
    ++season;
    mode = (mode + 1) % war_mode::eof;
    next = war_state::ready;
  }
  state = next;
  running_[state] = servers_.clock.running();
  for (int32_t earlier = state; earlier > war_state::ready; --earlier)
    running_[earlier - 1] = std::min(running_[earlier - 1], running_[earlier] - lasts[earlier - 1]);
  for (int32_t later = state; later + 1 < war_state::eof; ++later)
    running_[later + 1] = running_[later] + lasts[later];
  next_ = servers_.clock.after(lasts[state], [this] { goOn(); });

  if (state == war_state::open) payOut(servers_, *this);
  P_GC_NTF_WAR_STATE notice;
  notice.season_id = season;
  notice.state = state;
  for (const Player* player : servers_.accounts()) player->send(notice);
  if (state == war_state::open && mode != war_mode::MATCHUP_ARENA) announce(Megaphone::NATIONAL_WAR_FINAL);
}

// The last matches count, too, however long they take.
void NationalWar::goOn() {
  constexpr double pause = 5;
  if (state == war_state::wait && isFought())
    next_ = servers_.clock.after(pause, [this] { goOn(); });
  else
    enter(state + 1);
}

bool NationalWar::isFought() const {
  return std::ranges::any_of(servers_.accounts(), [](Player* player) {
    const auto match = HostedMatch::of(*player);
    return match && !match->IsOver() && (match->category().isNationalWar || match->category().isMatchUpArena);
  });
}

int64_t NationalWar::begins(int32_t which) const {
  return servers_.clock.now() + std::llround(running_[which] - servers_.clock.running());
}

NationalWar::Fighter& NationalWar::fighter(const Player& player) {
  const auto [found, isNew] = fighters.try_emplace(player.id);
  if (isNew) found->second.group = fighters.size() % 2 == 1 ? war_group::A : war_group::B;
  return found->second;
}

int32_t NationalWar::cardOf(int32_t group) const {
  for (const auto& one : sideCards)
    if (matches[group] <= one.matches) return mode == war_mode::FACTION_BATTLE ? one.ofBattle : one.card;
  return -1;
}

int32_t NationalWar::pointsOf(const war_user_restrict_record& chosen) const {
  if (mode != war_mode::SINGLE_RESTRICT) return 0;
  return (chosen.restrict_1 > 0 ? points[0] : 0) + (chosen.restrict_2 > 0 ? points[1] : 0) +
         (chosen.restrict_3 > 0 ? points[2] : 0) + (chosen.restrict_hardcore == 1 ? hardcorePoints : 0);
}

int32_t NationalWar::book(const Player& player, bool isWon, int32_t fallenRivals) {
  Fighter& one = fighter(player);
  int32_t gain = 0;
  if (mode == war_mode::FACTION_BATTLE)
    gain = (isWon ? pointsForTeamWin : 0) + fallenRivals * pointsForFall;
  else if (isWon)
    gain = 1 + pointsOf(one.restricts);
  one.win += gain;
  ++matches[one.group];
  wins[one.group] += gain;
  if (!isWon) {
    ++one.lose;
    ++wins[1 - one.group];
  }
  if (mode != war_mode::MATCHUP_ARENA) announce(Megaphone::NATIONAL_WAR);
  return gain;
}

void NationalWar::announce(int32_t megaphone) const {
  P_HC_USER_MEGAPHONE call;
  call.chatData = std::to_string(megaphone);
  for (const std::string_view part : {"war", "0", "1"})
    call.chatData.append(middleware::megaphoneDelimiter).append(part);
  for (Connection* const to : servers_.connections(Service::chat))
    if (to->player && tables().ExpToUserLevel(to->player->userInfo.exp) >= lowestWarLevel) to->send(call);
}

}  // namespace servers
