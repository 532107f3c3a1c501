// The guild service, and what the game server has to do with guilds themselves.
#include "servers/guild.h"

#include "data/records/rows_guild.h"
#include "data/records/rows_item.h"
#include "data/tables/data_manager.h"
#include "data/tables/ui_define.h"
#include "net/messages/chat.h"
#include "net/messages/guild.h"
#include "net/messages/guild_shop.h"
#include "net/messages/login.h"
#include "net/web/web_codes.h"
#include "servers/friends.h"
#include "servers/mailbox.h"
#include "servers/pages.h"
#include "servers/strict.h"
#include "servers/trade.h"

namespace servers {

using Error = PACKET_ERROR_CODE;
using History = GuildHistoryInfo::GUILD_HISTORY_TYPE;
using Grade = GuildMember::Grade;
using CommonReward = Define::GUILD_COMMON_REWARD_INFO;

namespace {

constexpr int firstMember = 2000;  // the members of the first guilds are the other people from that number on
constexpr int invitation = 0, banishment = 1;

int64_t now(const Servers& servers) { return servers.clock.now(); }

}  // namespace

const GUILD_COMMON_REWARD* commonReward(int32_t type) {
  return data::firstWhere(tables()._guildCommonRewardList,
                          [type](const GUILD_COMMON_REWARD& row) { return row.type == type; });
}

GuildWeekRankInfo guildWeek(Servers& servers) {
  const RANK_INFO_GUILD& plan = *tables()._rank_info_guild;
  const int64_t number = servers.clock.weekNumber(), start = firstMonday + number * week;
  GuildWeekRankInfo told;
  told.totalRankerCount = static_cast<int32_t>(std::ssize(guilds(servers).all()));
  told.thisWeekStartTime = start + plan.startHour * hour;
  told.thisWeekEndTime = told.thisWeekStartTime + plan.playHour * hour;
  told.nextWeekStartTime = told.thisWeekStartTime + week;
  told.curRankName = std::to_string(number);
  told.curOpRankName = number;
  told.nextOpRankName = number + 1;
  told.rewardHour = plan.rewardHour;
  for (size_t i = 0; i < told.matchableSeconds.size(); ++i) {
    const auto& [from, to] = plan.matchableSeconds[i];
    told.matchableSeconds[i] =
        from < to ? GuildWeekRankInfo::Window{from, to} : GuildWeekRankInfo::Window{-1, -1};
  }
  return told;
}

// --- guilds

GuildMember* Guild::member(int64_t accountSeq) {
  const auto found = std::ranges::find(members, accountSeq, &GuildMember::accountSeq);
  return found == members.end() ? nullptr : &*found;
}

GuildMember& Guild::master() { return *std::ranges::min_element(members, {}, &GuildMember::grade); }

int64_t Guild::weekPoint() const {
  int64_t sum = 0;
  for (const GuildMember& one : members) sum += one.weekPoint;
  return sum;
}

int32_t Guild::stampedYesterday() const {
  const int64_t today = servers.clock.today();
  const auto all = std::ranges::count_if(members, [=](const auto& one) { return one.joinTime < today; });
  return static_cast<int32_t>((all + 1) / 2);
}

int64_t Guild::skinAbility(int32_t abilityType) const {
  return std::max(tables().GetGuildSkinAbilityValue(skin, abilityType), 0);
}

boost::json::object Guild::describe() {
  const auto& all = guilds(servers).all();
  const int64_t points = weekPoint();
  const auto better =
      std::ranges::count_if(all, [&](const auto& other) { return other->weekPoint() > points; });
  const GuildWeekRankInfo present = guildWeek(servers);
  int64_t coop = 0;
  for (const GuildMember& one : members) coop += one.coopPoint;
  boost::json::array owned;
  for (const int32_t id : skins) owned.push_back(boost::json::object{{"skin_id", id}});
  return {{"guild_seq", seq},
          {"guildname", name},
          {"account_seq", master().accountSeq},
          {"nickname", servers.find(master().accountSeq)->userInfo.nickName.str()},
          {"user_count_cur", members.size()},
          {"user_count_max", Guilds::room()},
          {"notice", notice},
          {"about", about},
          {"join_flag", takesMembers},
          {"mcc", mcc},
          {"rank", points > 0 ? better + 1 : 0},
          {"week_rankname", points > 0 ? present.curRankName : ""},
          {"week_rankpoint", points},
          {"op_rankname", present.curOpRankName},
          {"op_rankpoint", coop},
          {"guild_exp", exp},
          {"prevRank", seq},
          {"prevRankScore", 12000 / seq},
          {"equip_skin_id", skin},
          {"skin_id_list", owned},
          {"guild_skin_reset_time", skinResetTime}};
}

boost::json::object Guild::describe(const GuildMember& member) const {
  const Player& player = *servers.find(member.accountSeq);
  boost::json::object one = servers::describe(player);
  for (const auto& [key, value] : boost::json::object{{"seq", member.accountSeq},
                                                      {"guild_seq", seq},
                                                      {"account_seq", member.accountSeq},
                                                      {"grade", member.grade},
                                                      {"stamp_time", member.stampTime},
                                                      {"week_rankname", member.week},
                                                      {"week_rankpoint", member.weekPoint},
                                                      {"reward_rankname", member.rewardedWeek},
                                                      {"donate_point", member.donatePoint},
                                                      {"rank_point", player.record.ladder_point},
                                                      {"LadderPlayCnt", 20},
                                                      {"op_rankname", guildWeek(servers).curOpRankName},
                                                      {"op_rankpoint", member.coopPoint},
                                                      {"join_time", member.joinTime},
                                                      {"participate_guild_game", true},
                                                      {"guildcoin_donate_count", member.coinDonations},
                                                      {"guildcoin_donate_time", member.coinDonationTime}})
    one[key] = value;
  const auto isBetter = [&](const GuildMember& other) { return other.weekPoint > member.weekPoint; };
  const bool isOnPodium = std::ranges::count_if(members, isBetter) < 3;
  // The made people win the same each week, and those on the podium of the headquarters are always there.
  if (player.kind == AccountKind::other) one["week_rankname"] = guildWeek(servers).curRankName;
  if (player.kind == AccountKind::other && isOnPodium) one["login_time"] = now(servers);
  return one;
}

void Guild::tell(History::Type type, const Player* who, boost::json::object more) {
  boost::json::object line{{"type", int(type)}, {"dateTime", now(servers)}, {"guildname", name}};
  if (who) {
    line["userKey"] = who->id;
    line["nickname"] = who->userInfo.nickName.str();
  }
  for (const auto& [key, value] : more) line[key] = value;
  history.insert(history.begin(), std::move(line));
}

void Guild::gainExperience(int64_t gain) {
  const int32_t before = tables().GetGuildLevel(exp);
  exp += gain;
  const int32_t level = tables().GetGuildLevel(exp);
  if (level > before) tell(History::GUILD_HISTORY_GUILD_LEVEL_UP, nullptr, {{"guildLevel", level}});
}

void Guild::gainWeekPoints(const Player& player, int64_t vey) {
  GuildMember* const one = member(player.id);
  if (!one) return;
  const std::string week = guildWeek(servers).curRankName;
  if (std::exchange(one->week, week) != week) one->weekPoint = 0;
  one->weekPoint += vey;
}

bool Guild::wakeEmblem(const GUILD_EMBLEM_INFO& emblem, const Player& by) {
  int64_t& end = emblemEnds[emblem.emblemID];
  if (emblemCharge < emblem.activePoint || end > now(servers)) return false;
  end = now(servers) + emblem.activeTime * 60;
  emblemCharge -= emblem.activePoint;
  tell(History::GUILD_HISTORY_EMBLEM_ACTIVE, &by, {{"emblemID", emblem.emblemID}});
  return true;
}

bool mayPlayForGuild(Player& player) {
  const RANK_INFO_GUILD& terms = *tables()._rank_info_guild;
  const int64_t untilAll = player.state<USER_GUILD_INFO>().chargePlayTime - now(player.servers);
  return guilds(player.servers).of(player) &&
         untilAll <= (terms.limitPlayCount - 1) * terms.chargePlayCountTime;
}

void bookGuildMatch(Player& player, int64_t wonVey) {
  int64_t& allBack = player.state<USER_GUILD_INFO>().chargePlayTime;
  allBack = std::max(allBack, now(player.servers)) + tables()._rank_info_guild->chargePlayCountTime;
  Guild* const guild = guilds(player.servers).of(player);
  if (!guild || wonVey <= 0) return;
  guild->gainWeekPoints(player, wonVey);
  guild->tell(History::GUILD_HISTORY_GUILD_BATTLE_WIN, &player, {{"vey", wonVey}});
}

// --- all guilds

Guilds::Guilds(Servers& servers) : servers_(servers) {
  struct Start {
    const char *name, *about;
    int people;
    bool takesMembers;
    int64_t exp;
  };
  constexpr Start starts[] = {{"DiceOwls", "We play late and laugh a lot.", 11, true, 59600},
                              {"SixSails", "Sailors of the big board.", 8, true, 61000},
                              {"VelvetPaw", "Cats first, dice second.", 5, true, 5400},
                              {"IronRing", "Ask for an invitation.", 9, false, 150500},
                              {"LuckySeven", "Seven friends and a kettle.", 7, true, 900},
                              {"FullHouse", "Not a free chair left.", 30, true, 30000}};
  int person = firstMember;
  for (const Start& start : starts) {
    Guild& guild = found(start.name, servers.person(person));
    for (int i = 1; i < start.people; ++i)
      join(guild, servers.person(person + i), i < 3 ? Grade::GUILD_USER_ADMIN : Grade::GUILD_USER_USER);
    guild.about = start.about;
    guild.notice = "Welcome! The best hour is nine in the evening.";
    guild.takesMembers = start.takesMembers;
    guild.exp = start.exp;
    guild.emblemCharge = 150;
    guild.emblemEnds[1] = now(servers) + 5 * hour;
    for (GuildMember& one : guild.members) {
      const int64_t number = one.accountSeq % 97;
      one.joinTime = now(servers) - (10 + number) * day;
      one.weekPoint = 40 * number;
      one.week = std::to_string(servers.clock.weekNumber());
      one.donatePoint = 7 * number;
      one.coopPoint = number;
      if (number % 3 == 0) one.stampTime = now(servers) - hour;
    }
    person += start.people;
  }
}

Guild* Guilds::find(int64_t seq) {
  const auto found = std::ranges::find(all_, seq, [](const auto& guild) { return guild->seq; });
  return found == all_.end() ? nullptr : found->get();
}

bool Guilds::isFreeName(std::string_view name) const {
  return !name.empty() && std::ranges::none_of(all_, [&](const auto& one) { return one->name == name; });
}

Guild& Guilds::found(const std::string& name, Player& master) {
  const int64_t seq = all_.empty() ? 1 : all_.back()->seq + 1;
  Guild& guild = *all_.emplace_back(std::make_unique<Guild>(servers_, seq, name));
  guild.mcc = master.userInfo.mcc;
  guild.tell(History::GUILD_HISTORY_CREATE, &master);
  join(guild, master, Grade::GUILD_USER_MASTER);
  return guild;
}

int32_t Guilds::room() { return tables()._guildCreateInfo->usercountMax; }

void Guilds::join(Guild& guild, Player& player, int32_t grade) {
  GuildMember& member = guild.members.emplace_back();
  member.accountSeq = player.id;
  member.grade = grade;
  member.joinTime = now(guild.servers);
  player.userInfo.guildSeq = guild.seq;
  player.userInfo.guildName = guild.name;
  player.userInfo.guildJoinTime = now(guild.servers);
  if (grade != Grade::GUILD_USER_MASTER) guild.tell(History::GUILD_HISTORY_JOIN, &player);
}

void Guilds::leave(Guild& guild, Player& player) {
  std::erase_if(guild.members, [&](const GuildMember& one) { return one.accountSeq == player.id; });
  player.userInfo.guildSeq = 0;
  player.userInfo.guildName = {};
  player.userInfo.guildJoinTime = 0;
  constexpr int32_t coin = Define::ITEM_TYPE::ITEM_TYPE_GUILD_USER_COIN, coinId = 1;
  pay(player, coin, amountOf(player, coin, coinId), coinId);  // they go with the guild
  if (guild.members.empty()) std::erase_if(all_, [&](const auto& one) { return one.get() == &guild; });
}

void Guilds::close(Guild& guild) {
  std::vector<int64_t> members;
  for (const GuildMember& one : guild.members) members.push_back(one.accountSeq);
  for (const int64_t id : members) leave(guild, *servers_.find(id));
}

void Guilds::banish(Guild& guild, Player& player, const Player& by) {
  P_HC_GUILD_NOTIFICATION_BANISH notice;
  notice.accountSeq = player.id;
  notice.sex = player.userInfo.sex;
  notice.nickName = player.userInfo.nickName;
  for (Connection* const to : servers_.connections(Service::guildChat))
    if (to->player && to->player->userInfo.guildSeq == guild.seq) to->send(notice);
  addGuildEvent(player, banishment, guild);
  guild.tell(History::GUILD_HISTORY_BANISH, &player, {{"kickerNickName", by.userInfo.nickName.str()}});
  leave(guild, player);
}

namespace {

const Incident thrownOut{[](Player& player) {
  Guild* const guild = guilds(player.servers).of(player);
  if (guild && !guild->member(player.id)->isMaster() && player.chance.between(1, 4) == 1)
    guilds(player.servers).banish(*guild, player, *player.servers.find(guild->master().accountSeq));
}};

}  // namespace

void addGuildEvent(Player& player, int32_t type, const Guild& guild) {
  USER_GUILD_EVENT_INFO event;
  event.seq = player.nextSeq();
  event.createtime = now(player.servers);
  event.type = type;
  event.guildSeq = guild.seq;
  event.guildName = guild.name;
  event.mcc = guild.mcc;
  player.state<GuildEvents>().all.push_back(event);
}

namespace {

// --- new accounts: some are members of the first guild, and new players are invited into two

const OnNewAccount belongs{[](Player& player) {
  if (player.kind == AccountKind::other || player.userInfo.guildSeq > 0) return;
  Guilds& all = guilds(player.servers);
  if (player.kind == AccountKind::newPlayer)
    for (const int64_t seq : {3, 4})
      if (const Guild* inviting = all.find(seq)) addGuildEvent(player, invitation, *inviting);
  Guild* const guild = all.find(1);  // its members may have closed it
  if (!guild || (player.kind != AccountKind::sample && player.kind != AccountKind::hoarder)) return;
  const bool isFirst = player.servers.accounts().empty();
  if (isFirst) guild->master().grade = Grade::GUILD_USER_ADMIN;
  Guilds::join(*guild, player, isFirst ? Grade::GUILD_USER_MASTER : Grade::GUILD_USER_USER);
  const int64_t aMonthAgo = now(player.servers) - 30 * day;
  player.userInfo.guildJoinTime = aMonthAgo;
  guild->member(player.id)->joinTime = aMonthAgo;
}};

const OnUserInfo tellStanding{[](Player& player, P_GC_LOGIN_USER_INFO& login) {
  USER_GUILD_INFO& standing = player.state<USER_GUILD_INFO>();
  standing.op_rankname = guildWeek(player.servers).curOpRankName;
  standing.guildPlayCount = tables()._rank_info_guild->limitPlayCount;
  login.userGuildInfo = standing;
}};

const Answer standing{[](Player& player, const P_CG_UPDATE_USER_GUILD_INFO&) {
  P_GC_UPDATE_USER_GUILD_INFO reply;
  reply.guildInfo = player.state<USER_GUILD_INFO>();
  player.send(reply);
}};

// --- founding, joining, leaving

const Answer create{[](Player& player, const P_CG_CREATE_GUILD& request) {
  const GUILD_CREATE_INFO& terms = *tables()._guildCreateInfo;
  Guilds& all = guilds(player.servers);
  const std::string name = request.guildName.str();
  if (all.of(player) || tables().ExpToUserLevel(player.userInfo.exp) < terms.limituserlevel)
    return player.refuse(Error::ERROR_CREATE_GUILD);
  if (!all.isFreeName(name)) return player.refuse(Error::ERROR_CREATE_GUILD_NAME);
  if (!pay(player, terms.itemType, terms.iteminfo_value)) return player.refuse(Error::ERROR_CREATE_GUILD);
  Guild& guild = all.found(name, player);
  guild.mcc = request.mcc;
  P_GC_CREATE_GUILD reply;
  reply.guildSeq = guild.seq;
  reply.guildName = guild.name;
  reply.walletInfo = player.wallet;
  reply.userGuildInfo = player.state<USER_GUILD_INFO>();
  player.send(reply);
}};

const Answer join{[](Player& player, const P_CG_JOIN_GUILD& request) {
  Guilds& all = guilds(player.servers);
  Guild* guild = all.find(request.guildSeq);
  const bool isInvited = std::ranges::any_of(player.state<GuildEvents>().all, [&](const auto& event) {
    return event.type == invitation && event.guildSeq == request.guildSeq &&
           event.seq == request.guildeventSeq;
  });
  if (!guild || all.of(player) || (!guild->takesMembers && !(request.bypass && isInvited)))
    return player.refuse(Error::ERROR_JOIN_GUILD);
  if (std::ssize(guild->members) >= Guilds::room()) return player.refuse(Error::ERROR_JOIN_GUILD_MAXUSER);
  Guilds::join(*guild, player);
  P_GC_JOIN_GUILD reply;
  reply.guildSeq = guild->seq;
  reply.guildName = guild->name;
  reply.userGuildInfo = player.state<USER_GUILD_INFO>();
  player.send(reply);
}};

const Answer leave{[](Player& player, const P_CG_LEAVE_GUILD& request) {
  Guilds& all = guilds(player.servers);
  Guild* guild = all.of(player);
  if (!guild || guild->seq != request.guildSeq || guild->member(player.id)->isMaster())
    return player.refuse(Error::ERROR_LEAVE_GUILD);
  guild->tell(History::GUILD_HISTORY_LEAVE, &player);
  all.leave(*guild, player);
  P_GC_LEAVE_GUILD reply;
  reply.guildSeq = request.guildSeq;
  player.send(reply);
}};

const Answer remove{[](Player& player, const P_CG_DELETE_GUILD& request) {
  Guilds& all = guilds(player.servers);
  Guild* guild = all.of(player);
  if (!guild || guild->seq != request.guildSeq || !guild->member(player.id)->isMaster() ||
      guild->members.size() > 1)
    return player.refuse(Error::ERROR_DELETE_GUILD);
  all.close(*guild);
  P_GC_DELETE_GUILD reply;
  reply.guildSeq = request.guildSeq;
  player.send(reply);
}};

const Answer events{[](Player& player, const P_CG_USER_GUILD_EVENT_LIST& request) {
  sendPageAfter(player, &P_GC_USER_GUILD_EVENT_LIST::itemlList, player.state<GuildEvents>().all,
                request.lastSeq);
}};

const Answer eventRead{[](Player& player, const P_CG_DELETE_USER_GUILD_EVENT& request) {
  std::erase_if(player.state<GuildEvents>().all,
                [&](const auto& event) { return request.seq == -1 || event.seq == request.seq; });
}};

// --- emblems

const Answer chargeEmblems{[](Player& player, const P_CG_CHARGE_GUILD_EMBLEM& request) {
  const auto* terms = commonReward(CommonReward::GUILD_EMBLEM_CHARGE);
  Guild* guild = guilds(player.servers).of(player);
  const int64_t most = setting(GLOBAL_DATA::MAX_GUILD_EMBLEM_CHARGE_POINT);
  const bool canBeCharged = guild && terms && request.count >= 1 &&
                            guild->emblemCharge + terms->emblemChargePoint * (request.count - 1) < most;
  if (!canBeCharged ||
      !pay(player, terms->donate_ItemType, terms->donate_ItemValue * request.count, terms->donate_ItemID))
    return player.refuse(Error::ERROR_CHARGE_GUILD_EMBLEM);
  guild->emblemCharge = std::min(most, guild->emblemCharge + terms->emblemChargePoint * request.count);
  P_GC_CHARGE_GUILD_EMBLEM reply;
  reply.charge_point = guild->emblemCharge;
  reply.count = request.count;
  reply.userItemInfo = countedItem(player, terms->donate_ItemType, terms->donate_ItemID);
  REWARD_ITEM_INFO thanks = terms->rewardItem;
  thanks.reward_iteminfo_value *= request.count;
  reply.rewardMailInfo = mail(player, thanks, "mail_guild");
  player.send(reply);
}};

const Answer wakeEmblem{[](Player& player, const P_CG_USE_GUILD_EMBLEM& request) {
  Guild* guild = guilds(player.servers).of(player);
  const auto* emblem = data::firstWhere(tables()._guildEmblemList, [&](const GUILD_EMBLEM_INFO& row) {
    return row.emblemID == request.emblemID;
  });
  if (!guild || !emblem || !guild->member(player.id)->leads())
    return player.refuse(Error::ERROR_USE_GUILD_EMBLEM);
  const bool hasPoints = guild->emblemCharge >= emblem->activePoint;
  if (!guild->wakeEmblem(*emblem, player))
    return player.refuse(hasPoints ? Error::ERROR_ACTIVE_USE_GUILD_EMBLEM : Error::ERROR_USE_GUILD_EMBLEM);
  P_GC_USE_GUILD_EMBLEM reply;
  reply.emblemID = emblem->emblemID;
  reply.charge_point = guild->emblemCharge;
  reply.limitTime = guild->emblemEnds[emblem->emblemID];
  player.send(reply);
}};

// --- the web service: looking things up

using Run = WebReply (*)(Guild& guild, const WebRequest& request);

// For requests about a guild. They name it by "guildSeq".
WebAnswer::Run ofGuild(Run run) {
  return [run](const WebRequest& request) {
    Guild* guild = guilds(request.servers).find(request.number("guildSeq"));
    return guild ? run(*guild, request) : failure(ResultType::ERROR_INVALID_GUILDKEY);
  };
}

boost::json::array list(boost::json::object one) { return {std::move(one)}; }

template <class Lines>
boost::json::array asArray(const Lines& lines) {
  boost::json::array all;
  for (const auto& line : lines) all.push_back(line);
  return all;
}

WebReply members(Guild& guild, const WebRequest&) {
  boost::json::array all;
  for (const GuildMember& one : guild.members) all.push_back(guild.describe(one));
  return success({{"lstGuildUserInfo", all}});
}

std::vector<Guild*> ranked(Servers& servers) {
  std::vector<Guild*> all;
  for (const auto& guild : guilds(servers).all()) all.push_back(guild.get());
  std::ranges::stable_sort(all, std::greater(), &Guild::weekPoint);
  return all;
}

boost::json::array describe(const std::vector<Guild*>& some) {
  boost::json::array all;
  for (Guild* guild : some) all.push_back(guild->describe());
  return all;
}

WebReply search(const WebRequest& request, std::string_view field, std::string (*name)(Guild&)) {
  std::vector<Guild*> found;
  for (const auto& guild : guilds(request.servers).all())
    if (name(*guild) == request.text(field)) found.push_back(guild.get());
  return success({{"guildInfo", describe(found)}});
}

const WebAnswer lookUps[] = {
    {"/guild/GuildInfo",
     [](const WebRequest& request) {
       Guild* guild = guilds(request.servers).find(request.number("guildSeq"));
       return success({{"guildInfo", guild ? list(guild->describe()) : boost::json::array()}});
     }},
    {"/guild/GuildRecommendList",
     [](const WebRequest& request) {
       return success({{"lstGuildInfo", describe(ranked(request.servers))}});
     }},
    {"/guild/GuildSearchByMasterName",
     [](const WebRequest& request) {
       return search(request, "masterName", [](Guild& guild) {
         return guild.servers.find(guild.master().accountSeq)->userInfo.nickName.str();
       });
     }},
    {"/guild/GuildSearchByGuildName",
     [](const WebRequest& request) {
       return search(request, "guildName", [](Guild& guild) { return guild.name; });
     }},
    {"/guild/GuildUserInfo",
     [](const WebRequest& request) {
       Guild* guild = guilds(request.servers).find(request.number("guildSeq"));
       const GuildMember* member = guild ? guild->member(request.number("userKey")) : nullptr;
       return member ? success({{"guildUserInfo", guild->describe(*member)}}) : success();
     }},
    {"/guild/GuildUserInfoList", ofGuild(members)},
    {"/guild/GuildUserRankList", ofGuild(members)},
    {"/guild/GuildBoardList", ofGuild([](Guild& guild, const WebRequest&) {
       return success({{"lstBoardNormal", asArray(guild.board)}});
     })},
    {"/guild/GuildHistory", ofGuild([](Guild& guild, const WebRequest&) {
       return success({{"lstBoardHistory", asArray(guild.history)}});
     })},
    {"/guild/GuildStampInfo", ofGuild([](Guild& guild, const WebRequest&) {
       const int64_t today = guild.servers.clock.today();
       const auto stamped =
           std::ranges::count_if(guild.members, [&](auto& one) { return one.stampTime >= today; });
       return success(
           {{"lstGuildStampInfo", boost::json::array{{{"standard_stamp_time", today}, {"count", stamped}},
                                                     {{"standard_stamp_time", today - day},
                                                      {"count", guild.stampedYesterday()}}}}});
     })},
    {"/guild/GuildRankInfo",
     [](const WebRequest& request) {
       std::vector<Guild*> all = ranked(request.servers);
       return success({{"lstTopRank", describe(all)}, {"lstMyRankAround", describe(all)}});
     }},
    {"/guild/GuildLastWeekRanker",
     [](const WebRequest& request) {
       return success({{"lastWeekGuildRanker", describe(ranked(request.servers))}});
     }},
    {"/guild/GuildOpRankPoint", ofGuild([](Guild& guild, const WebRequest&) {
       return success({{"opRankPoint", guild.describe()["op_rankpoint"]}});
     })},
    {"/guild/GuildSchedule",
     [](const WebRequest& request) {
       const GuildWeekRankInfo week = guildWeek(request.servers);
       boost::json::array windows;
       for (const auto& [start, end] : week.matchableSeconds)
         windows.push_back(boost::json::object{{"start", start}, {"end", end}});
       return success({{"totalRankerCount", week.totalRankerCount},
                       {"thisWeekStartTime", week.thisWeekStartTime},
                       {"thisWeekEndTime", week.thisWeekEndTime},
                       {"nextWeekStartTime", week.nextWeekStartTime},
                       {"curRankName", week.curRankName},
                       {"curOpRankName", week.curOpRankName},
                       {"nextOpRankName", week.nextOpRankName},
                       {"rewardHour", week.rewardHour},
                       {"matchableSeconds", windows}});
     }},
    {"/guild/GuildEmblem", ofGuild([](Guild& guild, const WebRequest&) {
       boost::json::object info{{"emblem_charge", guild.emblemCharge}};
       int place = 0;
       for (const GUILD_EMBLEM_INFO& emblem : tables()._guildEmblemList)
         info["emblem_activelimittime_" + std::to_string(++place)] = guild.emblemEnds[emblem.emblemID];
       return success({{"info", list(info)}});
     })},
    {"/guild/GuildUserDonate", ofGuild([](Guild& guild, const WebRequest& request) {
       const GuildMember* member = guild.member(request.number("userKey"));
       return success({{"guildUserInfo", list({{"donate_time", member ? member->coinDonationTime : 0}})}});
     })},
};

// --- the web service: changes. Those that the member's grade does not allow are refused.

enum class Right { member, admin, master };

WebAnswer::Run change(Right right, Run run) {
  return [right, run](const WebRequest& request) {
    Guild* guild = guilds(request.servers).find(request.number("guildSeq"));
    const GuildMember* member = guild ? guild->member(request.number("userKey")) : nullptr;
    if (!member) return failure(ResultType::ERROR_NOT_GUILD_MEMBER);
    if ((right == Right::admin && !member->leads()) || (right == Right::master && !member->isMaster()))
      return failure(ResultType::ERROR_INVALID_GUILD_GRADE);
    return run(*guild, request);
  };
}

// As long as the game lets people type; none otherwise.
std::optional<std::string> written(const WebRequest& request, const char* field) {
  const std::string text = request.text(field);
  const auto isLetter = [](char byte) { return (byte & 0xC0) != 0x80; };
  return std::ranges::count_if(text, isLetter) > UIDefine::GuildBoardMaxLen ? std::nullopt
                                                                            : std::optional(text);
}

WebReply writeOnBoard(Guild& guild, const WebRequest& request) {
  const auto text = written(request, "comment");
  if (!text) return failure(ResultType::INVALID);
  guild.board.insert(
      guild.board.begin(),
      {{"userKey", request.number("userKey")}, {"comment", *text}, {"dateTime", now(guild.servers)}});
  return success();
}

WebReply writeNotice(Guild& guild, const WebRequest& request) {
  const auto text = written(request, "notice");
  if (!text) return failure(ResultType::INVALID);
  guild.notice = *text;
  guild.tell(History::GUILD_HISTORY_CHANGE_NOTICE, &request.player("userKey"));
  return success();
}

WebReply writeAbout(Guild& guild, const WebRequest& request) {
  const auto text = written(request, "about");
  if (!text) return failure(ResultType::INVALID);
  guild.about = *text;
  guild.tell(History::GUILD_HISTORY_CHANGE_ABOUT, &request.player("userKey"));
  return success();
}

WebReply openOrClose(Guild& guild, const WebRequest& request) {
  guild.takesMembers = request.number("join_flag") != 0;
  return success();
}

// The people who are made from the seed have no client that could answer.
void acceptLater(const Guild& guild, Player& invited) {
  constexpr double thinkingTime = 2;
  guild.servers.clock.after(thinkingTime, [&all = guilds(guild.servers), seq = guild.seq, &invited] {
    Guild* const inviting = all.find(seq);
    if (inviting && !all.of(invited) && std::ssize(inviting->members) < Guilds::room())
      Guilds::join(*inviting, invited);
  });
}

WebReply invite(Guild& guild, const WebRequest& request) {
  Player& invited = request.player("invitedUserKey");
  if (invited.userInfo.guildSeq > 0) return failure(ResultType::ERROR_ALREADY_HAS_GUILD);
  std::erase_if(invited.state<GuildEvents>().all, [&](const USER_GUILD_EVENT_INFO& event) {
    return event.type == invitation && event.guildSeq == guild.seq;
  });
  addGuildEvent(invited, invitation, guild);
  if (invited.kind == AccountKind::other) acceptLater(guild, invited);
  return success();
}

WebReply banish(Guild& guild, const WebRequest& request) {
  const GuildMember* target = guild.member(request.number("banUserKey"));
  if (!target) return failure(ResultType::ERROR_NOT_GUILD_MEMBER);
  if (target->leads()) return failure(ResultType::ERROR_INVALID_GUILD_GRADE);
  guilds(guild.servers).banish(guild, request.player("banUserKey"), request.player("userKey"));
  return success();
}

WebReply changeGrade(Guild& guild, const WebRequest& request) {
  GuildMember* target = guild.member(request.number("targetUserKey"));
  const auto grade = static_cast<int32_t>(request.number("targetGrade"));
  if (!target) return failure(ResultType::ERROR_NOT_GUILD_MEMBER);
  if (target->isMaster() || (grade != Grade::GUILD_USER_ADMIN && grade != Grade::GUILD_USER_USER))
    return failure(ResultType::ERROR_INVALID_GUILD_GRADE);
  target->grade = grade;
  guild.tell(target->leads() ? History::GUILD_HISTORY_ADMIN_UP : History::GUILD_HISTORY_ADMIN_DOWN,
             &request.player("targetUserKey"));
  return success();
}

WebReply changeMaster(Guild& guild, const WebRequest& request) {
  GuildMember* target = guild.member(request.number("targetUserKey"));
  if (!target) return failure(ResultType::ERROR_NOT_GUILD_MEMBER);
  guild.master().grade = Grade::GUILD_USER_USER;
  target->grade = Grade::GUILD_USER_MASTER;
  guild.tell(History::GUILD_HISTORY_MASTER_CHANGE, &request.player("targetUserKey"));
  return success();
}

WebReply changeFlag(Guild& guild, const WebRequest& request) {
  guild.mcc = static_cast<int32_t>(request.number("mcc"));
  guild.tell(History::GUILD_HISTORY_CHANGE_FLAG, &request.player("userKey"));
  return success();
}

WebReply stamp(Guild& guild, const WebRequest& request) {
  GuildMember& member = *guild.member(request.number("userKey"));
  if (member.stampTime >= guild.servers.clock.today()) return failure(ResultType::ERROR_ALREADY_GUILD_STAMP);
  member.stampTime = now(guild.servers);
  if (const auto* terms = commonReward(CommonReward::GUILD_STAMP)) {
    guild.gainExperience(terms->exp);
    member.donatePoint += terms->guildPoint;
  }
  return success();
}

// A reward for those who were members yesterday. The more of them have stamped, the better it is, and
// the guild's level adds another.
WebReply rewardForStamps(Guild& guild, const WebRequest& request) {
  const int64_t today = guild.servers.clock.today();
  GuildMember& member = *guild.member(request.number("userKey"));
  if (member.joinTime >= today) return failure(ResultType::ERROR_GUILD_REWARD_NOT_STAMP_YESTERDAY);
  if (member.stampRewardTime >= today) return failure(ResultType::ERROR_ALREADY_GUILD_STAMP);
  member.stampRewardTime = now(guild.servers);
  const GUILD_STAMP_INFO* best = data::lastWhere(
      tables()._guildStampInfoList,
      [&](const GUILD_STAMP_INFO& row) { return row.memberCount <= guild.stampedYesterday(); });
  if (best) mail(request.player("userKey"), best->rewardItemInfo);
  const int32_t level = tables().GetGuildLevel(guild.exp);
  const GUILD_STAMP_LEVEL_INFO* added =
      data::lastWhere(tables()._guildStampLevelInfoList,
                      [&](const GUILD_STAMP_LEVEL_INFO& row) { return row.level <= level; });
  if (added) mail(request.player("userKey"), added->rewardItem);
  member.stampTime = 0;  // by that the client knows that it is taken, and offers the stamp for today
  return success();
}

const WebAnswer changes[] = {
    {"/guild/GuildBoardWrite", change(Right::member, writeOnBoard)},
    {"/guild/GuildNoticeWrite", change(Right::admin, writeNotice)},
    {"/guild/GuildAboutWrite", change(Right::admin, writeAbout)},
    {"/guild/GuildUpdateJoinFlag", change(Right::admin, openOrClose)},
    {"/guild/GuildInvite", change(Right::admin, invite)},
    {"/guild/GuildBanish", change(Right::admin, banish)},
    {"/guild/GuildUpdateUserGrade", change(Right::master, changeGrade)},
    {"/guild/GuildChangeMaster", change(Right::master, changeMaster)},
    {"/guild/GuildChangeFlag", change(Right::admin, changeFlag)},
    {"/guild/GuildMasterDelegation",
     change(Right::member, [](Guild&, const WebRequest&) { return success(); })},
    {"/guild/GuildStamp", change(Right::member, stamp)},
    {"/guild/GuildStampReward", change(Right::member, rewardForStamps)},
};

// --- the friend service keeps which looks of the headquarters a member has seen

struct SeenSkins {
  std::vector<int32_t> ids;
};

const WebAnswer skins[] = {
    {"/friend/InsertSkinDirect",
     [](const WebRequest& request) {
       const auto id = static_cast<int32_t>(request.number("skinID"));
       request.player("userKey").state<SeenSkins>().ids.push_back(id);
       return success({{"skinID", id}});
     }},
    {"/friend/GetSkinDirectList",
     [](const WebRequest& request) {
       boost::json::array seen;
       for (const int32_t id : request.player("userKey").state<SeenSkins>().ids)
         seen.push_back(boost::json::object{{"skin_id", id}});
       return success({{"skinDirectList", seen}});
     }},
};

}  // namespace
}  // namespace servers
