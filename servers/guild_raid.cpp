// Guild raids: always one boss to fight, with owned items, and a card and a piece of equipment of guild mates.
#include "servers/guild_raid.h"

#include "data/records/define.h"
#include "data/records/rows_guild_activity.h"
#include "data/tables/data_manager.h"
#include "net/messages/guild_raid.h"
#include "net/messages/matching.h"
#include "rules/board/raid_score.h"
#include "servers/adverts.h"
#include "servers/guild.h"
#include "servers/mailbox.h"
#include "servers/owned_loadout.h"
#include "servers/servers.h"
#include "servers/strict.h"
#include "servers/trade.h"

namespace servers {

namespace {

const GUILD_RAID_BOSS_INFO* boss() {
  const auto bosses = tables().GetGuildRaidInfoList();
  return bosses.empty() ? nullptr : bosses.front();
}

void beginSeason(GUILD_RAID_SCHEDULE& times, int32_t number, int64_t start) {
  times = {.season = number, .id = boss() ? boss()->id : 0, .startTime = start};
  times.runTime = start + 5 * day;
  times.coolTime = times.runTime + day / 2;
  times.rewardTime = times.endTime = start + week;
}

const GUILD_RAID_SCHEDULE& seasonOf(Servers& servers) {
  GUILD_RAID_SCHEDULE& times = servers.state<RaidSeason>().times;
  while (servers.clock.now() >= times.endTime) beginSeason(times, times.season + 1, times.endTime);
  return times;
}

// Each day fills the tickets up. Who has bought more keeps them.
void beginDay(USER_GUILD_RAID_INFO& info, const Clock& clock) {
  info.ticketCnt = std::max(info.ticketCnt, tables().GuildRaidConfig->_resetTicketCount);
  info.chargeCount = 0;
  info.todayMaxScore = 0;
  info.resetTime = clock.tomorrow();
}

RaidRecord& of(Player& player) {
  RaidRecord& own = player.state<RaidRecord>();
  const Clock& clock = player.servers.clock;
  if (const auto& season = seasonOf(player.servers); own.info.season != season.season) {
    own.info = {.season = season.season, .id = season.id, .rewardSeason = own.info.rewardSeason};
    own.usedSkills.clear();
    own.usedGoods.clear();
  }
  if (clock.now() >= own.info.resetTime) beginDay(own.info, clock);
  return own;
}

const Answer schedule{[](Player& player, const P_CG_GUILD_RAID_SCHEDULE&) {
  P_GC_GUILD_RAID_SCHEDULE reply;
  reply.current = seasonOf(player.servers);
  player.send(reply);
}};

void tellRecord(Player& player) {
  P_GC_GUILD_RAID_USER_INFO record;
  record.userInfo = of(player).info;
  player.send(record);
}
const Answer record{[](Player& player, const P_CG_GUILD_RAID_USER_INFO&) { tellRecord(player); }};

const Answer buyTicket{[](Player& player, const P_CG_GUILD_RAID_BUY_TICKET&) {
  const auto& fees = tables().GuildRaidConfig->_chargeFee;
  USER_GUILD_RAID_INFO& info = of(player).info;
  if (info.chargeCount >= std::ssize(fees) ||
      !pay(player, Define::ITEM_TYPE::ITEM_TYPE_CASH, fees[info.chargeCount]))
    return player.refuse(PACKET_ERROR_CODE::ERROR_GUILD_RAID_BUY_TICKET);
  ++info.chargeCount;
  ++info.ticketCnt;
  P_GC_GUILD_RAID_BUY_TICKET reply;
  reply.info = info;
  reply.userWalletInfo = player.wallet;
  player.send(reply);
}};

const AfterAdvert ticketEarned{[](Player& player, int32_t type) {
  if (type != ADVERTISING_TYPE::AD_GUILD_RAID_TICKET) return;
  ++of(player).info.ticketCnt;
  tellRecord(player);
}};

// --- teams

const Answer teams{[](Player& player, const P_CG_GUILD_RAID_EQUIP_INFO&) {
  P_GC_GUILD_RAID_EQUIP_INFO reply;
  reply.equipInfo = of(player).teams;
  player.send(reply);
}};

const Answer keepTeams{[](Player& player, const P_CG_GUILD_RAID_EQUIP& request) {
  for (const auto& team : request._equipInfo)
    if (!ownsAll(player, team)) return player.refuse(PACKET_ERROR_CODE::ERROR_GUILD_RAID_EQUIP);
  P_GC_GUILD_RAID_EQUIP_INFO reply;
  reply.equipInfo = of(player).teams = request._equipInfo;
  player.send(reply);
}};

// --- what members lend

const Answer lend{[](Player& player, const P_CG_GUILD_RAID_SUPPORT_ITEM& request) {
  const Belongings& owned = player.state<Belongings>();
  if ((request.skillcardSeq > 0 && !findOwned(owned.skillCards, request.skillcardSeq)) ||
      (request.goodsSeq > 0 && !findOwned(owned.goods, request.goodsSeq)))
    return player.refuse(PACKET_ERROR_CODE::ERROR_GUILD_RAID_SUPPORT_ITEM);
  of(player).lentSkill = request.skillcardSeq;
  of(player).lentGoods = request.goodsSeq;
  P_GC_GUILD_RAID_SUPPORT_ITEM reply;
  reply.skillcardSeq = request.skillcardSeq;
  reply.goodsSeq = request.goodsSeq;
  player.send(reply);
}};

// None if the member lends nothing. The other people all lend their first item.
template <class Item>
const Item* lentBy(const Player& member, const std::vector<Item>& owned, int64_t seq) {
  if (member.kind != AccountKind::other) return findOwned(owned, seq);
  return owned.empty() ? nullptr : &owned.front();
}

template <class Item>
Item borrow(Player* lender, std::vector<Item> Belongings::* owned, int64_t RaidRecord::* lentSeq,
            std::set<int64_t>& lenders) {
  const Item* const lent =
      lender ? lentBy(*lender, lender->state<Belongings>().*owned, of(*lender).*lentSeq) : nullptr;
  if (!lent) return {};
  lenders.insert(lender->id);
  return *lent;
}

const WebAnswer lentItems("/guild/GuildRaidSupportItem", [](const WebRequest& request) {
  Servers& servers = request.servers;
  Guild* guild = guilds(servers).find(request.number("guildSeq"));
  Player* player = servers.find(request.number("userKey"));
  if (!guild || !player) return success();
  boost::json::array skills, goods, usedSkills, usedGoods;
  for (const GuildMember& member : guild->members) {
    Player* lender = servers.find(member.accountSeq);
    if (!lender) continue;
    const Belongings& owned = lender->state<Belongings>();
    if (const auto* card = lentBy(*lender, owned.skillCards, of(*lender).lentSkill))
      skills.push_back({{"accountSeq", member.accountSeq},
                        {"seq", card->seq},
                        {"id", card->iteminfo_skill_ID},
                        {"exp", card->enchant_exp},
                        {"grade", card->grade}});
    if (const auto* piece = lentBy(*lender, owned.goods, of(*lender).lentGoods))
      goods.push_back({{"accountSeq", member.accountSeq},
                       {"seq", piece->seq},
                       {"id", piece->iteminfo_ID},
                       {"exp", piece->exp},
                       {"grade", piece->grade}});
  }
  for (const int64_t lender : of(*player).usedSkills) usedSkills.push_back(lender);
  for (const int64_t lender : of(*player).usedGoods) usedGoods.push_back(lender);
  return success({{"guildSupportItemSkillcard", skills},
                  {"guildSupportItemGoods", goods},
                  {"guildSupportUseSkillcard", usedSkills},
                  {"guildSupportUseGoods", usedGoods}});
});

// --- the rankings, in which nobody stands without a point

// The other people's come from their points of the week, as if they had fought already.
int64_t pointsOf(Servers& servers, const GuildMember& one) {
  Player* player = servers.find(one.accountSeq);
  return player && player->kind != AccountKind::other ? raidPoints(*player) : one.weekPoint / 10;
}

int64_t pointsOf(Servers& servers, const Guild& guild) {
  int64_t sum = 0;
  for (const GuildMember& one : guild.members) sum += pointsOf(servers, one);
  return sum;
}

std::vector<Guild*> bestGuildsFirst(Servers& servers) {
  std::vector<Guild*> all;
  for (const auto& guild : guilds(servers).all()) all.push_back(guild.get());
  std::ranges::stable_sort(all, std::greater<>(), [&](Guild* guild) { return pointsOf(servers, *guild); });
  return all;
}

const WebAnswer guildRanks("/guild/GuildRaidGuildRankList", [](const WebRequest& request) {
  boost::json::array ranked;
  int64_t myRank = 0, myScore = 0;
  for (Guild* guild : bestGuildsFirst(request.servers)) {
    if (pointsOf(request.servers, *guild) < 1) break;
    const int64_t rank = std::ssize(ranked) + 1;
    auto entry = guild->describe();
    entry["rank"] = entry["raidRank"] = rank;
    entry["rankpoint"] = entry["raidPoint"] = pointsOf(request.servers, *guild);
    if (guild->seq == request.number("guildSeq")) {
      myRank = rank;
      myScore = pointsOf(request.servers, *guild);
    }
    ranked.push_back(std::move(entry));
  }
  return success({{"myRank", myRank}, {"myScore", myScore}, {"lstUserInfo", ranked}});
});

// The guild's members by their raid points, the best first.
boost::json::array raiders(Servers& servers, Guild& guild) {
  const auto points = [&](const GuildMember* one) { return pointsOf(servers, *one); };
  boost::json::array all;
  std::vector<const GuildMember*> best;
  for (const GuildMember& one : guild.members) best.push_back(&one);
  std::ranges::stable_sort(best, std::greater<>(), points);
  for (const GuildMember* one : best) {
    if (points(one) < 1) break;
    boost::json::object line = guild.describe(*one);
    const int64_t rank = std::ssize(all) + 1;
    line["rank"] = line["raidRank"] = rank;
    line["raidPoint"] = line["rankpoint"] = points(one);
    line["userkey"] = one->accountSeq;
    line["guildname"] = guild.name;
    all.push_back(std::move(line));
  }
  return all;
}

const WebAnswer members("/guild/GuildRaidContributionRankList", [](const WebRequest& request) {
  boost::json::array ranked;
  if (Guild* guild = guilds(request.servers).find(request.number("guildSeq")))
    for (const auto& one : raiders(request.servers, *guild))
      ranked.push_back(
          {{"userKey", one.at("userkey")}, {"rank", one.at("raidRank")}, {"rankpoint", one.at("raidPoint")}});
  return success({{"lstUserInfo", ranked}});
});

const WebAnswer players("/guild/GuildRaidDamageRankList", [](const WebRequest& request) {
  Guild* guild = guilds(request.servers).of(request.player("userKey"));
  if (!guild) return success({{"lstUserInfo", boost::json::array()}});
  boost::json::array all = raiders(request.servers, *guild);
  boost::json::object reply{{"peopleCount", all.size()}};
  for (const auto& one : all) {
    if (one.at("userkey").as_int64() != request.number("userKey")) continue;
    reply["myRank"] = one.at("raidRank");
    reply["myScore"] = one.at("raidPoint");
  }
  reply["lstUserInfo"] = std::move(all);
  return success(std::move(reply));
});

// What a ranker has fought with. Here it is what they wear now.
const WebAnswer rankersTeam("/guild/GuildRaidUsePreset", [](const WebRequest& request) {
  const Player* player = request.servers.find(request.number("userKey"));
  if (!player) return success();
  const USER_EQUIP_INFO& worn = player->equip;
  boost::json::object team{{"accountSeq", player->id},
                           {"characterID", worn.character.iteminfo_char_ID},
                           {"diceID", worn.dice.iteminfo_dice_ID}};
  const auto& cards = worn.skillList.skillList;
  for (size_t i = 0; i < cards.size(); ++i)
    team["skillID" + std::to_string(i + 1)] = cards[i].iteminfo_skill_ID;
  const auto& goods = worn.goodsList.goodsList;
  for (size_t i = 0; i < goods.size(); ++i) team["goodsID" + std::to_string(i + 1)] = goods[i].iteminfo_ID;
  return success({{"usePreset", team}});
});

const WebAnswer heroes("/guild/GuildRaidBestList", [](const WebRequest& request) {
  boost::json::array all;
  for (Guild* guild : bestGuildsFirst(request.servers)) {
    boost::json::array members = raiders(request.servers, *guild);
    members.resize(std::min<size_t>(3, members.size()));
    const int64_t rank = std::ssize(all) + 1;
    all.push_back({{"guildSeq", guild->seq},
                   {"rank", rank},
                   {"raidPoint", pointsOf(request.servers, *guild)},
                   {"guildname", guild->name},
                   {"mcc", guild->mcc},
                   {"userList", members}});
    if (rank == 3) break;
  }
  return success({{"lstUserInfo", all}});
});

// --- the reward of the season, once for each who has fought

void pay(Player& player, const std::vector<const GUILD_RAID_RANK_REWARD*>& tiers, int64_t rank,
         std::array<USER_MAIL_INFO, 2>& mails) {
  const auto tier = std::ranges::find_if(
      tiers, [rank](const auto* one) { return one->minRank <= rank && rank <= one->maxRank; });
  if (tier == tiers.end()) return;
  for (size_t i = 0; i < mails.size(); ++i)
    if ((*tier)->rewardInfo[i].reward_ItemType > 0) mails[i] = mail(player, (*tier)->rewardInfo[i]);
}

const Answer reward{[](Player& player, const P_CG_GUILD_RAID_REWARD&) {
  const GUILD_RAID_SCHEDULE& season = seasonOf(player.servers);
  Guild* const guild = guilds(player.servers).of(player);
  USER_GUILD_RAID_INFO& info = of(player).info;
  if (!guild || !season.IsEnableReward(player.servers.clock.now()) || info.rewardSeason == season.season)
    return player.refuse(PACKET_ERROR_CODE::ERROR_GUILD_RAID_REWARD);
  info.rewardSeason = season.season;
  P_GC_GUILD_RAID_REWARD reply;
  reply.success = raidPoints(player) > 0 ? 0 : 1;
  reply.season = season.season;
  if (reply.success == 0) {
    const auto best = bestGuildsFirst(player.servers);
    reply.guildRank = std::ranges::find(best, guild) - best.begin() + 1;
    reply.guildScore = pointsOf(player.servers, *guild) * util::scorePerRaidPoint;
    for (const auto& one : raiders(player.servers, *guild))
      if (one.at("userkey").as_int64() == player.id) reply.damageRank = one.at("raidRank").as_int64();
    reply.damageScore = info.guildAddScore;
    pay(player, tables().GetGuildRaidGuildRankInfoList(season.season), reply.guildRank,
        reply.userMailInfoGuildRank);
    pay(player, tables().GetGuildRaidScoreRankInfoList(season.season), reply.damageRank,
        reply.userMailInfoDamageRank);
  }
  reply.info = info;
  player.send(reply);
}};

}  // namespace

RaidSeason::RaidSeason(Servers& servers) {
  beginSeason(times, 1, servers.clock.today());
  const int64_t end = eventEnd(servers, times.runTime);
  if (end == times.runTime) return;
  times.runTime = end;
  times.coolTime = end + 30;
  times.rewardTime = times.endTime = end + 180;
}

RaidRecord::RaidRecord(Player& player) {
  const GUILD_RAID_SCHEDULE& season = seasonOf(player.servers);
  info.season = season.season;
  info.id = season.id;
  beginDay(info, player.servers.clock);
  const auto& slots = player.equip.goodsList.goodsList;
  for (size_t number = 0; number < teams.size(); ++number) {
    auto& team = teams[number];
    team.slotNumber = static_cast<int32_t>(number) + 1;
    for (size_t i = 0; i < team.goodsSeq.size(); ++i)
      team.goodsSeq[i] = std::min<int64_t>(slots[i].seq, 0);  // -1 for a slot that is not open
  }
}

USER_GUILD_RAID_EQUIP_INFO wornTeam(const Player& player) {
  const USER_EQUIP_INFO& worn = player.equip;
  USER_GUILD_RAID_EQUIP_INFO team;
  team.slotNumber = 1;
  team.characterSeq = worn.character.seq;
  team.diceSeq = worn.dice.seq;
  for (size_t i = 0; i < team.skillcardSeq.size(); ++i)
    team.skillcardSeq[i] = worn.skillList.skillList[i].seq;
  for (size_t i = 0; i < team.goodsSeq.size(); ++i) team.goodsSeq[i] = worn.goodsList.goodsList[i].seq;
  return team;
}

std::optional<USER_EQUIP_INFO> beginRaid(Player& player, const P_CG_GUILD_RAID_MATCH& request) {
  RaidRecord& own = of(player);
  const auto team = std::ranges::find(own.teams, request.presetId, &USER_GUILD_RAID_EQUIP_INFO::slotNumber);
  if (!guilds(player.servers).of(player) || !boss() || request.bossID != boss()->id ||
      player.servers.clock.now() >= seasonOf(player.servers).runTime || own.info.ticketCnt < 1 ||
      team == own.teams.end() || !team->IsValidate())
    return std::nullopt;
  const auto lenderOf = [&](int32_t item, int64_t id) {
    return item > 0 ? player.servers.find(id) : nullptr;
  };
  own.supportSkill =
      borrow(lenderOf(request.supportSkill.iteminfo_skill_ID, request.supportSkillOwnerAccountSeq),
             &Belongings::skillCards, &RaidRecord::lentSkill, own.usedSkills);
  own.supportGoods = borrow(lenderOf(request.supportGoods.iteminfo_ID, request.supportGoodsOwnerAccountSeq),
                            &Belongings::goods, &RaidRecord::lentGoods, own.usedGoods);
  --own.info.ticketCnt;
  return ownedEquipment(player, *team);
}

int64_t raidPoints(Player& player) { return of(player).info.guildAddScore / util::scorePerRaidPoint; }

void bookRaid(Player& player, int64_t wonMoney) {
  USER_GUILD_RAID_INFO& info = of(player).info;
  // In whole points, as the match has shown them.
  info.guildAddScore += util::GuildRaidCalcScore(wonMoney) * util::scorePerRaidPoint;
  info.todayMaxScore = std::max(info.todayMaxScore, wonMoney);
  if (hearsUnasked(player)) tellRecord(player);
}

}  // namespace servers
