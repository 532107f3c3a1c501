// Guild raids: always one boss to fight, with owned items and what guild mates lend.
#include "servers/guild_raid.h"

#include "data/records/define.h"
#include "data/records/rows_guild_activity.h"
#include "data/tables/data_manager.h"
#include "net/messages/guild_raid.h"
#include "net/messages/matching.h"
#include "servers/guild.h"
#include "servers/servers.h"

namespace servers {

namespace {

constexpr int64_t day = 86400;
constexpr int32_t season = 1;
constexpr int64_t scorePerPoint = Define::ONE_HUNDRED_MILLION;

struct RaidScore {
  int64_t points = 0;
};

int64_t today(const Servers& servers) { return servers.clock.now() / day * day; }
RaidRecord& of(Player& player) { return player.state<RaidRecord>(); }

const GUILD_RAID_BOSS_INFO* boss() {
  const auto bosses = DataManager::get().GetGuildRaidInfoList();
  return bosses.empty() ? nullptr : bosses.front();
}

// --- the season, which began today

const Answer schedule{[](Player& player, const P_CG_GUILD_RAID_SCHEDULE&) {
  P_GC_GUILD_RAID_SCHEDULE reply;
  reply.current.season = season;
  reply.current.id = boss() ? boss()->id : 0;
  reply.current.startTime = today(player.servers);
  reply.current.runTime = reply.current.startTime + 5 * day;
  reply.current.coolTime = reply.current.runTime + day / 2;
  reply.current.rewardTime = reply.current.endTime = reply.current.startTime + 7 * day;
  player.send(reply);
}};

void tellRecord(Player& player) {
  P_GC_GUILD_RAID_USER_INFO record;
  record.userInfo = of(player).info;
  player.send(record);
}
const Answer record{[](Player& player, const P_CG_GUILD_RAID_USER_INFO&) { tellRecord(player); }};

const Answer buyTicket{[](Player& player, const P_CG_GUILD_RAID_BUY_TICKET&) {
  const auto& fees = DataManager::get().GuildRaidConfig->_chargeFee;
  USER_GUILD_RAID_INFO& info = of(player).info;
  if (info.chargeCount >= std::ssize(fees) || player.wallet.cash_value < fees[info.chargeCount])
    return player.refuse(PACKET_ERROR_CODE::ERROR_GUILD_RAID_BUY_TICKET);
  player.wallet.cash_value -= fees[info.chargeCount++];
  ++info.ticketCnt;
  P_GC_GUILD_RAID_BUY_TICKET reply;
  reply.info = info;
  reply.userWalletInfo = player.wallet;
  player.send(reply);
}};

// --- teams

const Answer teams{[](Player& player, const P_CG_GUILD_RAID_EQUIP_INFO&) {
  P_GC_GUILD_RAID_EQUIP_INFO reply;
  reply.equipInfo = of(player).teams;
  player.send(reply);
}};

bool holds(const auto& owned, int64_t seq) {
  return std::ranges::any_of(owned, [&](const auto& item) { return item.seq == seq; });
}

bool ownsAll(Player& player, const USER_GUILD_RAID_EQUIP_INFO& team) {
  const Belongings& owned = player.state<Belongings>();
  const auto all = [](const auto& seqs, const auto& items) {
    return std::ranges::all_of(seqs, [&](int64_t seq) { return seq < 1 || holds(items, seq); });
  };
  return all(std::array{team.characterSeq}, owned.characters) && all(std::array{team.diceSeq}, owned.dice) &&
         all(team.skillcardSeq, owned.skillCards) && all(team.goodsSeq, owned.goods);
}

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
  if ((request.skillcardSeq > 0 && !holds(owned.skillCards, request.skillcardSeq)) ||
      (request.goodsSeq > 0 && !holds(owned.goods, request.goodsSeq)))
    return player.refuse(PACKET_ERROR_CODE::ERROR_GUILD_RAID_SUPPORT_ITEM);
  of(player).lentSkill = request.skillcardSeq;
  of(player).lentGoods = request.goodsSeq;
  P_GC_GUILD_RAID_SUPPORT_ITEM reply;
  reply.skillcardSeq = request.skillcardSeq;
  reply.goodsSeq = request.goodsSeq;
  player.send(reply);
}};

template <class Item>
const Item* lentOf(const std::vector<Item>& owned, int64_t seq, bool isOther) {
  if (isOther && seq == 0) return owned.empty() ? nullptr : &owned.front();  // everybody else is generous
  const auto found = std::ranges::find(owned, seq, &Item::seq);
  return found == owned.end() ? nullptr : &*found;
}
const USER_ITEM_SKILL* lentSkill(Player& lender) {
  return lentOf(lender.state<Belongings>().skillCards, of(lender).lentSkill,
                lender.kind == AccountKind::other);
}
const USER_ITEM_GOODS* lentGoods(Player& lender) {
  return lentOf(lender.state<Belongings>().goods, of(lender).lentGoods, lender.kind == AccountKind::other);
}

const WebAnswer lentItems{"/guild/GuildRaidSupportItem", [](const WebRequest& request) {
                            Servers& servers = request.servers;
                            Guild* guild = guilds(servers).find(request.number("guildSeq"));
                            Player* player = servers.find(request.number("userKey"));
                            if (!guild || !player) return success();
                            boost::json::array skills, goods, usedSkills, usedGoods;
                            for (const GuildMember& member : guild->members) {
                              Player* lender = servers.find(member.accountSeq);
                              if (!lender) continue;
                              if (const auto* card = lentSkill(*lender))
                                skills.push_back({{"accountSeq", member.accountSeq},
                                                  {"seq", card->seq},
                                                  {"id", card->iteminfo_skill_ID},
                                                  {"exp", card->enchant_exp},
                                                  {"grade", card->grade}});
                              if (const auto* piece = lentGoods(*lender))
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
                          }};

// --- the rankings. The other guilds have fought already.

int64_t pointsOf(Guild& guild) { return guild.state<RaidScore>().points + guild.seq % 7 * 2; }

const WebAnswer guildRanks{
    "/guild/GuildRaidGuildRankList", [](const WebRequest& request) {
      std::vector<Guild*> all;
      for (const auto& guild : guilds(request.servers).all()) all.push_back(guild.get());
      std::ranges::stable_sort(all, std::greater<>(), [](Guild* guild) { return pointsOf(*guild); });
      boost::json::array ranked;
      int64_t myRank = 0, myScore = 0;
      for (int64_t rank = 0; Guild * guild : all) {
        auto entry = guild->describe();
        entry["rank"] = entry["raidRank"] = ++rank;
        entry["rankpoint"] = entry["raidPoint"] = pointsOf(*guild);
        if (guild->seq == request.number("guildSeq")) {
          myRank = rank;
          myScore = pointsOf(*guild);
        }
        ranked.push_back(std::move(entry));
      }
      return success({{"myRank", myRank}, {"myScore", myScore}, {"lstUserInfo", ranked}});
    }};

const WebAnswer members{
    "/guild/GuildRaidContributionRankList", [](const WebRequest& request) {
      boost::json::array ranked;
      std::vector<Player*> fighters;
      if (Guild* guild = guilds(request.servers).find(request.number("guildSeq")))
        for (const GuildMember& member : guild->members)
          if (Player* player = request.servers.find(member.accountSeq);
              player && of(*player).info.guildAddScore > 0)
            fighters.push_back(player);
      std::ranges::stable_sort(fighters, std::greater<>(),
                               [](Player* one) { return of(*one).info.guildAddScore; });
      for (int32_t rank = 0; Player * player : fighters)
        ranked.push_back({{"userKey", player->id}, {"rank", ++rank}, {"rankpoint", raidPoints(*player)}});
      return success({{"lstUserInfo", ranked}});
    }};

// Nobody has a season behind them.
const Answer reward{[](Player& player, const P_CG_GUILD_RAID_REWARD&) {
  player.refuse(PACKET_ERROR_CODE::ERROR_GUILD_RAID_REWARD);
}};

}  // namespace

RaidRecord::RaidRecord(Player& player) {
  info.season = season;
  info.id = boss() ? boss()->id : 0;
  info.ticketCnt = DataManager::get().GuildRaidConfig->_resetTicketCount;
  info.resetTime = today(player.servers) + day;
  const auto& slots = player.equip.goodsList.goodsList;
  for (int32_t number = 0; auto& team : teams) {
    team.slotNumber = ++number;
    for (size_t i = 0; i < team.goodsSeq.size(); ++i) team.goodsSeq[i] = std::min<int64_t>(slots[i].seq, 0);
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
      own.info.ticketCnt < 1 || team == own.teams.end() || !team->IsValidate())
    return std::nullopt;
  const Belongings& owned = player.state<Belongings>();
  const auto take = [](const auto& items, int64_t seq, auto& into) {
    const auto found =
        std::ranges::find_if(items, [&](const auto& item) { return seq > 0 && item.seq == seq; });
    if (found != items.end()) into = *found;
  };
  USER_EQUIP_INFO equip;
  take(owned.characters, team->characterSeq, equip.character);
  take(owned.dice, team->diceSeq, equip.dice);
  for (size_t i = 0; i < team->skillcardSeq.size(); ++i)
    take(owned.skillCards, team->skillcardSeq[i], equip.skillList.skillList[i]);
  for (size_t i = 0; i < team->goodsSeq.size(); ++i)
    take(owned.goods, team->goodsSeq[i], equip.goodsList.goodsList[i]);
  if (request.supportSkill.iteminfo_skill_ID > 0) own.usedSkills.insert(request.supportSkillOwnerAccountSeq);
  if (request.supportGoods.iteminfo_ID > 0) own.usedGoods.insert(request.supportGoodsOwnerAccountSeq);
  --own.info.ticketCnt;
  return equip;
}

int64_t raidPoints(Player& player) { return of(player).info.guildAddScore / scorePerPoint; }

int64_t bookRaid(Player& player, bool isWon) {
  const int64_t score = (isWon ? 25 : 10) * scorePerPoint;
  USER_GUILD_RAID_INFO& info = of(player).info;
  info.guildAddScore += score;
  info.todayMaxScore = std::max(info.todayMaxScore, score);
  if (Guild* guild = guilds(player.servers).of(player))
    guild->state<RaidScore>().points += score / scorePerPoint;
  tellRecord(player);
  return score;
}

}  // namespace servers
