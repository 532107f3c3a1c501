// What members do in their guild's headquarters: donating, changing its look and name, banishing, and taking the
// week's reward.
#include "data/records/define.h"
#include "data/records/rows_guild.h"
#include "data/records/rows_item.h"
#include "data/tables/data_manager.h"
#include "net/messages/guild.h"
#include "net/messages/guild_shop.h"
#include "servers/guild.h"
#include "servers/guild_life.h"
#include "servers/mailbox.h"
#include "servers/missions.h"
#include "servers/trade.h"

namespace servers {
namespace {

using Error = PACKET_ERROR_CODE;
using History = GuildHistoryInfo::GUILD_HISTORY_TYPE;

const Answer donate{[](Player& player, const P_CG_DONATE_GUILD_COIN&) {
  const auto* terms = commonReward(Define::GUILD_COMMON_REWARD_INFO::GUILD_COIN_DONATE);
  Guild* const guild = guilds(player.servers).of(player);
  GuildMember* const member = guild ? guild->member(player.id) : nullptr;
  if (!member || !terms) return player.refuse(Error::ERROR_DONATE_GUILD_COIN);
  const Clock& clock = player.servers.clock;
  if (member->coinDonationTime < clock.today()) member->coinDonations = 0;
  constexpr int32_t cheaperDonations = Define::ABILITY_TYPE::ABILITY_GUILD_SKIN_DISCOUNT_GUILD_COIN_DONATE;
  const int64_t saved = guild->skinAbility(cheaperDonations);
  const int64_t price = terms->donate_ItemValue - terms->donate_ItemValue * saved / 100;
  if (member->coinDonations >= setting(GLOBAL_DATA::MAX_GUILD_COIN_DONATE_COUNT) ||
      !pay(player, terms->donate_ItemType, price, terms->donate_ItemID))
    return player.refuse(Error::ERROR_DONATE_GUILD_COIN);
  ++member->coinDonations;
  member->coinDonationTime = clock.now();
  member->donatePoint += terms->guildPoint;
  guild->tell(History::GUILD_HISTORY_GUILD_DONATION, &player, {{"vey", price}});
  guild->gainExperience(terms->exp);
  P_GC_DONATE_GUILD_COIN reply;
  reply.guildExp = guild->exp;
  reply.donate_Point = member->donatePoint;
  reply.donate_Count = member->coinDonations;
  reply.userItemOther = countedItem(player, terms->donate_ItemType, terms->donate_ItemID);
  reply.rewardMailInfo = mail(player, terms->rewardItem, "mail_guild");
  player.send(reply);
}};

// --- looks

const Answer openSkin{[](Player& player, const P_CG_LIBERATION_GUILD_SKIN& request) {
  const auto skin = static_cast<int32_t>(request.missionSeq);  // a skin's mission has the skin's number
  Guild* const guild = guilds(player.servers).of(player);
  const bool isDone = tables()._dicGuildSkinInfo.find(skin) &&
                      hasTakenReward(player, {Define::USER_MISSION_TYPE::MT_GUILD_SKIN, request.missionSeq});
  if (!guild || !isDone || std::ranges::count(guild->skins, skin) > 0)
    return player.refuse(Error::ERROR_CHANGE_GUILD_SKIN);
  guild->skins.push_back(skin);
  guild->tell(History::GUILD_HISTORY_FIXED_GUILD_SKIN, &player, {{"skinID", skin}});
  P_GC_LIBERATION_GUILD_SKIN reply;
  reply.missionSeq = request.missionSeq;
  player.send(reply);
}};

const WebAnswer skinRewards("/friend/GetGuildSkinMissionReward", [](const WebRequest& request) {
  boost::json::array taken;
  for (const GUILD_SKIN_INFO& skin : tables()._dicGuildSkinInfo)
    if (hasTakenReward(request.player("userKey"), {Define::USER_MISSION_TYPE::MT_GUILD_SKIN, skin.id}))
      taken.push_back(boost::json::object{{"mission_seq", skin.id}});
  return success({{"guildSkinMissionRewardList", taken}});
});

const Answer wearSkin{[](Player& player, const P_CG_CHANGE_GUILD_SKIN& request) {
  Guild* const guild = guilds(player.servers).of(player);
  const int64_t now = player.servers.clock.now();
  if (!guild || !guild->member(player.id)->leads() || guild->skinResetTime > now ||
      (request.skinID != 0 && std::ranges::count(guild->skins, request.skinID) == 0))
    return player.refuse(Error::ERROR_CHANGE_GUILD_SKIN);
  guild->skin = request.skinID;
  guild->skinResetTime = now + setting(GLOBAL_DATA::GUILD_SKIN_CHANGE_LIMIT_SEC);
  guild->tell(History::GUILD_HISTORY_CHANGE_GUILD_SKIN, &player, {{"skinID", request.skinID}});
  P_GC_CHANGE_GUILD_SKIN reply;
  reply.skinID = guild->skin;
  reply.resetTime = guild->skinResetTime;
  player.send(reply);
}};

// --- its name and its members

const Answer rename{[](Player& player, const P_CG_CHANGE_GUILDNAME& request) {
  Guilds& all = guilds(player.servers);
  Guild* const guild = all.of(player);
  const std::string name = request.guildName.str();
  const REWARD_ITEM_INFO& price = tables()._guildCreateInfo->rewardItemInfo;
  if (!all.isFreeName(name)) return player.refuse(Error::ERROR_CHECK_NICKNAME_FILTER);
  if (!guild || !guild->member(player.id)->isMaster() ||
      !pay(player, price.reward_ItemType, price.reward_iteminfo_value))
    return player.refuse(Error::ERROR_BUY_CHANGE_NICKNAME);
  guild->name = name;
  for (const GuildMember& one : guild->members)
    player.servers.find(one.accountSeq)->userInfo.guildName = name;
  guild->tell(History::GUILD_HISTORY_CHANGE_GUILDNAME, &player);
  P_GC_CHANGE_GUILDNAME reply;
  reply.nickName = name;
  reply.userWalletInfo = player.wallet;
  player.send(reply);
}};

const Answer banish{[](Player& player, const P_CG_BANISH_GUILD& request) {
  Guilds& all = guilds(player.servers);
  Guild* const guild = all.of(player);
  const GuildMember* const target = guild ? guild->member(request.targetSeq) : nullptr;
  if (!target || !guild->member(player.id)->leads() || target->leads())
    return player.refuse(Error::ERROR_BANISH_GUILD);
  all.banish(*guild, *player.servers.find(request.targetSeq), player);
  P_GC_BANISH_GUILD reply;
  reply.guildSeq = guild->seq;
  reply.targetSeq = request.targetSeq;
  player.send(reply);
}};

// --- the week's reward

// The first rewards are for ranks, all others for points.
const RANK_REWARD_GUILD_INFO* weekRewardFor(int64_t rank, int64_t points) {
  return data::firstWhere(tables()._rankRewardGuildInfoList, [&](const RANK_REWARD_GUILD_INFO& row) {
    return row.rank_min == -1 ? row.scoreMin <= points && points <= row.scoreMax
                              : row.rank_min <= rank && rank <= row.rank_max;
  });
}

const Answer weekReward{[](Player& player, const P_CG_USE_RANK_REWARD_GUILD& request) {
  Guild* const guild = guilds(player.servers).of(player);
  GuildMember* const member = guild ? guild->member(player.id) : nullptr;
  const std::string week = request.week_rankname.str();
  if (!member || member->week != week || member->rewardedWeek == week)
    return player.refuse(Error::ERROR_USE_RANK_REWARD_GUILD);
  member->rewardedWeek = week;
  P_GC_USE_RANK_REWARD_GUILD reply;
  if (const auto* row = weekRewardFor(guild->describe()["rank"].as_int64(), guild->weekPoint())) {
    for (size_t i = 0; i < reply.userMailInfo_rank.size(); ++i)
      if (row->rewardItemInfo[i].reward_ItemType > 0)
        reply.userMailInfo_rank[i] = mail(player, row->rewardItemInfo[i]);
    const bool isBest =
        std::ranges::max(guild->members, {}, &GuildMember::weekPoint).weekPoint == member->weekPoint;
    if (isBest && row->rewardItemInfoMvp.reward_ItemType > 0)
      reply.userMailInfo_mvp = mail(player, row->rewardItemInfoMvp);
    // The master brings what pays for the guild's dispatches.
    auto& treasure = guild->state<Dispatches>();
    if (member->isMaster() && std::exchange(treasure.filledWeek, week) != week)
      treasure.info.commonCoinCount += reply.commonCoin = row->guildMasterRewardValue;
  }
  player.send(reply);
}};

}  // namespace
}  // namespace servers
