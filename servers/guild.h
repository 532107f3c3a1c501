// Guilds and their members. Each feature keeps what it needs of a guild as a state:
// `guild.state<Dispatches>()`.
//
//   Guild* guild = guilds(player.servers).of(player);
//   if (!guild || !guild->member(player.id)->leads()) return player.refuse(ERROR_CHANGE_GUILD_SKIN);
#pragma once

#include <boost/json/object.hpp>
#include <optional>
#include <string>
#include <vector>

#include "data/records/web_guild.h"
#include "servers/servers.h"

struct GUILD_COMMON_REWARD;
struct GUILD_EMBLEM_INFO;

namespace servers {

struct GuildMember {
  using Grade = GuildUserInfo::GUILD_USER_GRADE;
  bool isMaster() const { return grade == Grade::GUILD_USER_MASTER; }
  bool leads() const { return grade != Grade::GUILD_USER_USER; }  // the master or an admin

  int64_t accountSeq = 0;
  int32_t grade = Grade::GUILD_USER_USER;
  int64_t joinTime = 0, stampTime = 0, stampRewardTime = 0;
  int64_t donatePoint = 0, weekPoint = 0, coopPoint = 0;
  std::string week, rewardedWeek;  // the last in which it ranked, and the last that it took the reward for
  int32_t coinDonations = 0;       // on the day of `coinDonationTime`
  int64_t coinDonationTime = 0;
};

class Guild : public HasStates<Guild> {
 public:
  Guild(Servers& servers, int64_t seq, std::string name)
      : servers(servers), seq(seq), name(std::move(name)) {}
  GuildMember* member(int64_t accountSeq);
  GuildMember& master();
  int64_t weekPoint() const;
  int64_t skinAbility(int32_t abilityType) const;  // in percent, 0 if its look has no such ability
  int32_t stampedYesterday() const;                // made up: half of those who were members then
  boost::json::object describe();                  // as a GuildInfo
  boost::json::object describe(const GuildMember& member) const;
  // `more` are further keys of a GuildHistoryInfo.
  void tell(GuildHistoryInfo::GUILD_HISTORY_TYPE::Type type, const Player* who,
            boost::json::object more = {});
  void gainExperience(int64_t gain);
  void gainWeekPoints(const Player& member, int64_t vey);
  // For its points. False when there are too few, or it is awake.
  bool wakeEmblem(const GUILD_EMBLEM_INFO& emblem, const Player& by);

  Servers& servers;
  const int64_t seq;
  std::string name, notice, about;
  int32_t mcc = 0;
  bool takesMembers = true;
  int64_t exp = 0;
  std::vector<GuildMember> members;
  std::vector<boost::json::object> board, history;  // the newest first

  int32_t skin = 0;  // the look of its headquarters
  std::vector<int32_t> skins{1};
  int64_t skinResetTime = 0;
  std::map<int32_t, int64_t> emblemEnds;
  int64_t emblemCharge = 0;
};

class Guilds {
 public:
  explicit Guilds(Servers& servers);
  Guild* find(int64_t seq);
  Guild* of(const Player& player) { return find(player.userInfo.guildSeq); }
  const std::vector<std::unique_ptr<Guild>>& all() const { return all_; }
  bool isFreeName(std::string_view name) const;

  Guild& found(const std::string& name, Player& master);
  static int32_t room();  // how many members a guild can have
  static void join(Guild& guild, Player& player, int32_t grade = GuildMember::Grade::GUILD_USER_USER);
  void leave(Guild& guild, Player& player);  // the last one closes it
  void close(Guild& guild);
  // Everybody hears it in the guild's chat, and the player at the next login at the latest.
  void banish(Guild& guild, Player& player, const Player& by);

 private:
  Servers& servers_;
  std::vector<std::unique_ptr<Guild>> all_;
};
inline Guilds& guilds(Servers& servers) { return servers.state<Guilds>(); }

// The present week of the guild matches.
GuildWeekRankInfo guildWeek(Servers& servers);

// A match for the guild uses up one of the player's, which come back with time, and brings the guild the Vey that
// it wins.
bool mayPlayForGuild(Player& player);
void bookGuildMatch(Player& player, int64_t wonVey);

// What members get for something that they do for their guild, by its Define::GUILD_COMMON_REWARD_INFO.
const GUILD_COMMON_REWARD* commonReward(int32_t type);

// What a player is told of guilds: invitations, and that they were banished.
struct GuildEvents {
  std::vector<USER_GUILD_EVENT_INFO> all;  // by rising number
};
void addGuildEvent(Player& player, int32_t type, const Guild& guild);

}  // namespace servers
