// Dispatches, the guild shop, and more guild matches for money.
#include "servers/guild_life.h"

#include "data/records/define.h"
#include "data/records/rows_guild.h"
#include "data/records/rows_guild_activity.h"
#include "data/records/rows_item.h"
#include "data/tables/data_manager.h"
#include "net/messages/guild_dispatch.h"
#include "net/messages/guild_shop.h"
#include "servers/guild.h"
#include "servers/mailbox.h"
#include "servers/trade.h"

namespace servers {
namespace {

using Error = PACKET_ERROR_CODE;
using ITEM = Define::ITEM_TYPE;
constexpr int32_t tokenId = Define::GUILD_COIN_ITEMINFO_ID, userCoinId = 1;

const OnNewAccount stocked{[](Player& player) {
  if (player.kind != AccountKind::sample && player.kind != AccountKind::hoarder) return;
  grant(player, ITEM::ITEM_TYPE_CRAFT, 500, tokenId);
  grant(player, ITEM::ITEM_TYPE_GUILD_USER_COIN, 30, userCoinId);
}};

// --- dispatches

// Gives the place another of its rewards than it has.
void drawReward(Chance& chance, GUILD_DISPATCH_REWARD_INFO& slot) {
  std::vector<int32_t> ids;
  for (const GUILD_DISPATCH_REWARD& row : tables()._listGuildDispatchReward)
    if (row.group == slot.index && row.id != slot.dispatchId) ids.push_back(row.id);
  if (!ids.empty()) slot.dispatchId = chance.among(ids);
}

const GUILD_DISPATCH_SCHEDULE* scheduleOf(const GUILD_DISPATCH_INFO& info) {
  return tables().GetDispatchScheduleInfo(info.selectDispatchTimePresetId);
}

// What the player has done for this visit. None: nothing, or only for an earlier one or another guild.
GUILD_DISPATCH_USER_INFO* partIn(Player& player, const GUILD_DISPATCH_REWARD_INFO& slot) {
  GUILD_DISPATCH_USER_INFO& part = player.state<DispatchParts>().all[slot.index - 1];
  const bool isOfThis = part.guildSeq == slot.guild_seq && part.round == slot.round && part.count >= 1;
  return isOfThis ? &part : nullptr;
}

// What a visit brings to each of its helpers: more with more supplies, and twice as much with all of them.
REWARD_ITEM_INFO rewardFor(const GUILD_DISPATCH_REWARD& row, int32_t supplies) {
  REWARD_ITEM_INFO reward = row.reward;
  if (row.maxGuage > 0)
    reward.reward_iteminfo_value += reward.reward_iteminfo_value * supplies / row.maxGuage;
  return reward;
}

// After the visit its helpers get what they have not taken, and its supplies are used up.
void endVisit(Guild& guild) {
  Dispatches& dispatches = guild.state<Dispatches>();
  GUILD_DISPATCH_REWARD_INFO* slot = dispatches.slot(dispatches.info.selectDispatchIndex);
  if (!slot) return;
  const int32_t supplies = std::exchange(slot->guage, 0);
  slot->accumulateCount = 0;
  const auto* row = tables().GetGuildDispatchReward(slot->dispatchId);
  if (!row) return;
  for (Player* one : guild.servers.accounts()) {
    GUILD_DISPATCH_USER_INFO* part = guild.member(one->id) ? partIn(*one, *slot) : nullptr;
    if (part && !std::exchange(part->isReward, true)) mail(*one, rewardFor(*row, supplies));
  }
}

// The guild leaves on `day`.
void sendOut(Guild& guild, const Player& leader, GUILD_DISPATCH_REWARD_INFO& slot, int32_t preset,
             int64_t day) {
  GUILD_DISPATCH_INFO& info = guild.state<Dispatches>().info;
  const GUILD_DISPATCH_SCHEDULE& schedule = *tables().GetDispatchScheduleInfo(preset);
  info.selectDispatchIndex = info.beforeRewardId = slot.index;
  info.selectDispatchTimePresetId = preset;
  info.startTime = day + schedule.startTime;
  info.endTime = day + schedule.endTime;
  info.isSendDispatch = guild.servers.clock.now() < info.startTime;
  info.isReward = false;
  ++slot.round;
  guild.tell(GuildHistoryInfo::GUILD_HISTORY_TYPE::GUILD_HISTORY_DISPATCH_SEND, &leader,
             {{"emblemID", preset}, {"emblemLevel", guild.servers.clock.now()}});
}

// The people who are made from the seed have no client to lead with. Their guild goes to the first place each day, which
// costs nothing, and wakes its emblems as soon as it can.
void leadByItself(Guild& guild) {
  const auto isPerson = [&guild](const GuildMember& one) {
    return one.leads() && guild.servers.find(one.accountSeq)->kind != AccountKind::other;
  };
  if (std::ranges::any_of(guild.members, isPerson)) return;
  const Player& master = *guild.servers.find(guild.master().accountSeq);
  const Clock& clock = guild.servers.clock;
  Dispatches& dispatches = guild.state<Dispatches>();
  if (!dispatches.info.isSendDispatch && clock.now() >= dispatches.info.endTime) {
    const auto hasBegun = [&](const auto& row) { return clock.today() + row.startTime <= clock.now(); };
    const auto* schedule = data::lastWhere(tables()._listGuildDispatchSchedule, hasBegun);
    const bool isFirst = dispatches.info.endTime == 0;  // it is under way when the servers start
    sendOut(guild, master, dispatches.slots[0], schedule ? schedule->id : 1,
            isFirst ? clock.today() : clock.tomorrow());
  }
  for (const GUILD_EMBLEM_INFO& emblem : tables()._guildEmblemList) guild.wakeEmblem(emblem, master);
}

// Brings the dispatch up to the present time. It leaves on the day after it was sent, and members can take
// the reward during the last part of it. Each day brings new changes of rewards.
void updateDispatch(Guild& guild) {
  GUILD_DISPATCH_INFO& info = guild.state<Dispatches>().info;
  guild.servers.clock.renew(info.resetTime, info.changeDispatchCount);
  const int64_t now = guild.servers.clock.now();
  const GUILD_DISPATCH_SCHEDULE* schedule = scheduleOf(info);
  if (schedule && info.endTime != 0) {
    if (now >= info.startTime) info.isSendDispatch = false;
    info.isReward = now >= info.endTime - schedule->stayTime && now < info.endTime;
    if (now >= info.endTime) endVisit(guild);
  }
  leadByItself(guild);
}

const OnUserInfo backHome{[](Player& player, P_GC_LOGIN_USER_INFO&) {
  if (Guild* guild = guilds(player.servers).of(player)) updateDispatch(*guild);
}};

template <class Request>
Answer ofLeader(int32_t error, void (*run)(Player&, Guild&, Dispatches&, const Request&)) {
  return Answer([error, run](Player& player, const Request& request) {
    Guild* guild = guilds(player.servers).of(player);
    if (!guild || !guild->member(player.id)->leads()) return player.refuse(error);
    updateDispatch(*guild);
    run(player, *guild, guild->state<Dispatches>(), request);
  });
}

const Answer info{[](Player& player, const P_CG_GUILD_DISPATCH_INFO&) {
  P_GC_GUILD_DISPATCH_INFO reply;
  if (Guild* guild = guilds(player.servers).of(player)) {
    updateDispatch(*guild);
    reply.info = guild->state<Dispatches>().info;
  }
  player.send(reply);
}};

const Answer slots{[](Player& player, const P_CG_GUILD_DISPATCH_REWARD_INFO&) {
  P_GC_GUILD_DISPATCH_REWARD_INFO reply;
  if (Guild* guild = guilds(player.servers).of(player)) reply.info = guild->state<Dispatches>().slots;
  player.send(reply);
}};

const Answer parts{[](Player& player, const P_CG_GUILD_DISPATCH_USER_INFO&) {
  P_GC_GUILD_DISPATCH_USER_INFO reply;
  // The client tells visits by their place and round, which other guilds have, too.
  for (const GUILD_DISPATCH_USER_INFO& part : player.state<DispatchParts>().all)
    if (part.index > 0 && part.guildSeq == player.userInfo.guildSeq) reply.info[part.index - 1] = part;
  player.send(reply);
}};

const Answer send = ofLeader<P_CG_GUILD_DISPATCH_SEND>(
    Error::ERROR_GUILD_DISPATCH_SEND,
    [](Player& player, Guild& guild, Dispatches& dispatches, const P_CG_GUILD_DISPATCH_SEND& request) {
      GUILD_DISPATCH_INFO& info = dispatches.info;
      const int64_t now = player.servers.clock.now();
      GUILD_DISPATCH_REWARD_INFO* slot = dispatches.slot(request.select_Index);
      const auto* schedule = tables().GetDispatchScheduleInfo(request.select_time_preset);
      const auto* reward = slot ? tables().GetGuildDispatchReward(slot->dispatchId) : nullptr;
      if (!reward || slot->dispatchId != request.select_dispatch_id)
        return player.refuse(Error::ERROR_GUILD_DISPATCH_SEND, DISPATCH_REFUSAL::OUTDATED);
      if (!schedule || info.isSendDispatch || now < info.endTime || info.commonCoinCount < reward->sendValue)
        return player.refuse(Error::ERROR_GUILD_DISPATCH_SEND, DISPATCH_REFUSAL::REFUSED);
      info.commonCoinCount -= reward->sendValue;
      sendOut(guild, player, *slot, request.select_time_preset, player.servers.clock.tomorrow());
      P_GC_GUILD_DISPATCH_SEND reply;
      reply.info = info;
      reply.rewardInfo = *slot;
      player.send(reply);
    });

const Answer support{[](Player& player, const P_CG_GUILD_DISPATCH_SUPPORT&) {
  Guild* guild = guilds(player.servers).of(player);
  if (!guild) return player.refuse(Error::ERROR_GUILD_DISPATCH);
  updateDispatch(*guild);
  Dispatches& dispatches = guild->state<Dispatches>();
  const int64_t now = player.servers.clock.now();
  GUILD_DISPATCH_REWARD_INFO* slot = dispatches.slot(dispatches.info.selectDispatchIndex);
  const auto* schedule = scheduleOf(dispatches.info);
  const auto* reward = slot ? tables().GetGuildDispatchReward(slot->dispatchId) : nullptr;
  // Once somebody may have taken the reward, it grows no more.
  const bool takesSupport = reward && schedule && now >= dispatches.info.startTime &&
                            now < dispatches.info.endTime - schedule->stayTime &&
                            slot->guage < reward->maxGuage;
  if (!takesSupport || !pay(player, ITEM::ITEM_TYPE_GUILD_USER_COIN, 1, userCoinId))
    return player.refuse(Error::ERROR_GUILD_DISPATCH);
  ++slot->accumulateCount;
  slot->guage += schedule->addGuageValue;
  for (const GUILD_DISPATCH_BONUS& tier : tables()._listGuildDispatchBonus)
    if (tier.count == slot->accumulateCount) slot->guage += tier.bonus;
  slot->guage = std::min(slot->guage, reward->maxGuage);
  if (GUILD_DISPATCH_USER_INFO* part = partIn(player, *slot))
    ++part->count;
  else
    player.state<DispatchParts>().all[slot->index - 1] = {
        .guildSeq = guild->seq, .index = slot->index, .round = slot->round, .count = 1};
  P_GC_GUILD_DISPATCH_SUPPORT reply;
  reply.info = *slot;
  reply.itemInfo = countedItem(player, ITEM::ITEM_TYPE_GUILD_USER_COIN, userCoinId);
  player.send(reply);
}};

const Answer change = ofLeader<P_CG_GUILD_DISPATCH_CHANGE_REWARD>(
    Error::ERROR_GUILD_DISPATCH_CHANGE_REWARD,
    [](Player& player, Guild&, Dispatches& dispatches, const P_CG_GUILD_DISPATCH_CHANGE_REWARD& request) {
      GUILD_DISPATCH_REWARD_INFO* slot = dispatches.slot(request.selectIndex);
      const int32_t price = tables().GetDispatchScheduleInfo(1)->changeValue;
      const bool isVisited = slot && slot->index == dispatches.info.selectDispatchIndex &&
                             player.servers.clock.now() < dispatches.info.endTime;
      if (!slot || isVisited || dispatches.info.isSendDispatch ||
          dispatches.info.changeDispatchCount >= setting(GLOBAL_DATA::MAX_GUILD_DISPATCH_CHANGE_COUNT))
        return player.refuse(Error::ERROR_GUILD_DISPATCH_CHANGE_REWARD);
      if (slot->coinCount < price)
        return player.refuse(Error::ERROR_GUILD_DISPATCH_CHANGE_REWARD, DISPATCH_REFUSAL::TOO_FEW_COINS);
      slot->coinCount -= price;
      drawReward(player.chance, *slot);
      P_GC_GUILD_DISPATCH_CHANGE_REWARD reply;
      reply.info = *slot;
      reply.changeDispatchCount = ++dispatches.info.changeDispatchCount;
      player.send(reply);
    });

// The place that was visited last can change its reward once for free.
const Answer changeFree = ofLeader<P_CG_GUILD_DISPATCH_CHANGE_REWARD_FREE>(
    Error::ERROR_GUILD_DISPATCH_CHANGE_REWARD, [](Player& player, Guild&, Dispatches& dispatches,
                                                  const P_CG_GUILD_DISPATCH_CHANGE_REWARD_FREE& request) {
      GUILD_DISPATCH_REWARD_INFO* slot = dispatches.slot(request.selectIndex);
      if (!slot || dispatches.info.beforeRewardId != slot->index ||
          player.servers.clock.now() < dispatches.info.endTime)
        return player.refuse(Error::ERROR_GUILD_DISPATCH_CHANGE_REWARD);
      dispatches.info.beforeRewardId = -1;
      drawReward(player.chance, *slot);
      P_GC_GUILD_DISPATCH_CHANGE_REWARD_FREE reply;
      reply.info = *slot;
      player.send(reply);
    });

const Answer reward{[](Player& player, const P_CG_GUILD_DISPATCH_REWARD&) {
  Guild* guild = guilds(player.servers).of(player);
  if (!guild) return player.refuse(Error::ERROR_GUILD_DISPATCH);
  updateDispatch(*guild);
  Dispatches& dispatches = guild->state<Dispatches>();
  GUILD_DISPATCH_REWARD_INFO* slot = dispatches.slot(dispatches.info.selectDispatchIndex);
  const auto* row = slot ? tables().GetGuildDispatchReward(slot->dispatchId) : nullptr;
  if (!row || !dispatches.info.isReward) return player.refuse(Error::ERROR_GUILD_DISPATCH);
  GUILD_DISPATCH_USER_INFO* part = partIn(player, *slot);
  if (!part || part->isReward) return player.refuse(Error::ERROR_GUILD_DISPATCH);
  part->isReward = true;
  const REWARD_ITEM_INFO item = rewardFor(*row, slot->guage);
  mail(player, item);
  P_GC_GUILD_DISPATCH_REWARD reply;
  reply.reward = {item.reward_ItemType, item.reward_iteminfoID, item.reward_iteminfo_value};
  reply.info = *part;
  if (guild->member(player.id)->isMaster())
    reply.masterRewardInfo[0] = {ITEM::ITEM_TYPE_GUILD_DISPATCH_CHANGE_COIN, slot->index, ++slot->coinCount};
  player.send(reply);
}};

// --- the shop, and more matches

// A buff for the next matches; null if it can't be had.
USER_GUILD_SHOP* buyBuff(Player& player, const Guild& guild, int32_t productID) {
  const auto* row =
      data::firstWhere(tables()._guildShopInfoBuffList, [&](const auto& one) { return one.id == productID; });
  auto& held = player.equip.userGuildShop;
  const auto place = std::ranges::find_if(held, [](const USER_GUILD_SHOP& one) { return one.count < 1; });
  if (!row || place == held.end()) return nullptr;
  constexpr int32_t shopDiscount = Define::ABILITY_TYPE::ABILITY_GUILD_SKIN_DISCOUNT_GUILD_SHOP_ITEM;
  const int64_t percent = 100 - guild.skinAbility(shopDiscount);
  if (!pay(player, ITEM::ITEM_TYPE_CRAFT, row->useItemValue * percent / 100, tokenId)) return nullptr;
  if (place->seq == 0) place->seq = player.nextSeq();
  place->productID = row->id;
  place->count = row->useCount;
  place->level = tables().GetGuildLevel(guild.exp);
  return &*place;
}

bool buyItem(Player& player, P_GC_BUY_GUILD_SHOP& reply, int32_t productID) {
  const auto* row = data::firstWhere(tables()._guildShopInfoNormalList,
                                     [&](const auto& one) { return one.id == productID; });
  if (!row || !pay(player, ITEM::ITEM_TYPE_CRAFT, row->useItemValue, tokenId)) return false;
  reply.guildShopNormalID = row->id;
  reply.userMailInfo = mail(player, row->rewardItem);
  return true;
}

const Answer buy{[](Player& player, const P_CG_BUY_GUILD_SHOP& request) {
  const Guild* guild = guilds(player.servers).of(player);
  P_GC_BUY_GUILD_SHOP reply;
  reply.guildShopType = request.shopType;
  const bool isForBuffs = request.shopType == Define::GUILD_SHOP_TYPE::GUILD_SHOP_BUFF;
  const USER_GUILD_SHOP* buff = guild && isForBuffs ? buyBuff(player, *guild, request.productID) : nullptr;
  if (buff) reply.userGuildShop = *buff;
  if (!buff && (!guild || isForBuffs || !buyItem(player, reply, request.productID)))
    return player.refuse(Error::ERROR_BUY_GUILD_SHOP);
  reply.userItemInfo = countedItem(player, ITEM::ITEM_TYPE_CRAFT, tokenId);
  player.send(reply);
}};

const Answer buyPlays{[](Player& player, const P_CG_BUY_GUILD_PLAY_COUNT&) {
  const RANK_INFO_GUILD& terms = *tables()._rank_info_guild;
  if (!guilds(player.servers).of(player) || !pay(player, terms.sellItemType, terms.sellItemValue))
    return player.refuse(Error::ERROR_BUY_GUILD_PLAY_COUNT);
  USER_GUILD_INFO& standing = player.state<USER_GUILD_INFO>();
  standing.guildPlayCount += terms.sellPlayCount;
  standing.chargePlayTime -= terms.sellPlayCount * terms.chargePlayCountTime;
  P_GC_BUY_GUILD_PLAY_COUNT reply;
  reply.userGuildInfo = standing;
  reply.walletInfo = player.wallet;
  player.send(reply);
}};

}  // namespace

std::vector<const GUILD_SHOP_BUFF_INDEX*> useGuildItems(Player& player, const GuildItems& chosen) {
  std::vector<const GUILD_SHOP_BUFF_INDEX*> effects;
  const Guild* guild = guilds(player.servers).of(player);
  if (!guild) return effects;
  auto& held = player.equip.userGuildShop;
  for (size_t slot = 0; slot < chosen.toBuy.size(); ++slot) {
    USER_GUILD_SHOP* item = nullptr;
    if (chosen.toBuy[slot] > 0) item = buyBuff(player, *guild, chosen.toBuy[slot]);
    if (chosen.held[slot] > 0) item = findOwned(held, chosen.held[slot]);
    if (!item || item->count < 1) continue;
    --item->count;
    const auto* row = data::firstWhere(tables()._guildShopInfoBuffList,
                                       [&](const auto& one) { return one.id == item->productID; });
    const auto levels = tables()._guildShopBuffIndexMap.find(row ? row->buffIndex : 0);
    if (const auto* effect =
            data::firstWhere(levels, [&](const auto& one) { return one.level == item->level; }))
      effects.push_back(effect);
  }
  if (effects.empty()) return effects;
  P_GC_USER_GUILD_SHOP_INFO left;
  left.userGuildShop = held;
  left.guildCoinInfo = countedItem(player, ITEM::ITEM_TYPE_CRAFT, tokenId);
  player.send(left);
  return effects;
}

Dispatches::Dispatches(Guild& guild) {
  // The last member may close the guild.
  guild.servers.clock.every(1, [&servers = guild.servers, seq = guild.seq] {
    if (Guild* present = guilds(servers).find(seq)) updateDispatch(*present);
  });
  info.guild_seq = guild.seq;
  info.commonCoinCount = 1500;
  info.beforeRewardId = -1;
  for (size_t i = 0; i < slots.size(); ++i) {
    slots[i].guild_seq = guild.seq;
    slots[i].index = static_cast<int32_t>(i) + 1;
    slots[i].coinCount = 2;
    drawReward(guild.servers.chance, slots[i]);
  }
}

GUILD_DISPATCH_REWARD_INFO* Dispatches::slot(int32_t index) {
  return index >= 1 && index <= std::ssize(slots) ? &slots[index - 1] : nullptr;
}

}  // namespace servers
