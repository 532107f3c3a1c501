// What the game server's replies change, wherever the player is.
#include "app/game_global.h"
#include "app/guild_manager.h"
#include "app/holdings.h"
#include "app/item_holds.h"
#include "app/journey.h"
#include "app/lobby_state.h"
#include "app/remembered.h"
#include "app/schedules.h"
#include "app/tickets.h"
#include "app/timed_records.h"
#include "core/mlog.h"
#include "data/records/rows_guild.h"
#include "data/records/rows_guild_activity.h"
#include "data/tables/data_manager.h"
#include "guild/shared/guild_events.h"
#include "guild/shared/guild_news.h"
#include "guild/shared/guild_requests.h"
#include "guild/shared/raid_teams.h"
#include "items/owned/inventory.h"
#include "missions/board/mission_manager.h"
#include "net/game/after_login.h"
#include "net/messages/errors.h"
#include "net/messages/guild.h"
#include "net/messages/guild_dispatch.h"
#include "net/messages/guild_raid.h"
#include "net/messages/guild_shop.h"
#include "net/messages/login.h"
#include "rules/alert_marks.h"
#include "rules/guild_rewards.h"
#include "text/amount_in_words.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/news.h"
#include "ui/popup_manager.h"
#include "ui/scene_watch.h"

namespace {

using namespace NetworkProcess;
using net::OnMessage;
using Deed = Define::GUILD_COMMON_REWARD_INFO;

// --- membership

template <class Reply>
void enterGuild(const Reply& reply) {
  guild().Clear();  // late answers may have told of the guild before
  global().ownRecords().OwnerInfo.guildSeq = reply.guildSeq;
  global().ownRecords().OwnerInfo.guildName = reply.guildName;
  global().ownRecords().OwnerInfo.guildJoinTime = now();
  remembered::ownGuild.set(reply.guildName.str());
  holdings().userGuildInfo = reply.userGuildInfo;
}

void leaveGuild() {
  forgetGuild();
  guildEvents()._lstGuildEventInfo.clear();
  Send_CG_UPDATE_USER_GUILD_INFO();
}

engine::Routine refreshMembership() {
  co_await guild().SendOwnerInfo(false);
  guildChanged()();
}

engine::Routine refreshGuild() {
  co_await guild().SendOwnerGuildInfo(false);
  guildChanged()();
}

const OnMessage membership[] = {
    OnMessage([](const P_GC_CREATE_GUILD& reply) { enterGuild(reply); }),
    OnMessage([](const P_GC_JOIN_GUILD& reply) {
      enterGuild(reply);
      guildEvents().drop(reply.guildSeq);
      Send_CG_USER_GUILD_MISSION_LIST(-1);
    }),
    OnMessage([](const P_GC_LEAVE_GUILD&) { leaveGuild(); }),
    OnMessage([](const P_GC_DELETE_GUILD&) { leaveGuild(); }),
    OnMessage([](const P_GC_CHANGE_GUILDNAME& reply) {
      global().ownRecords().OwnerInfo.guildName = reply.nickName;
      if (auto& own = guild()._ownerGuildInfo) own->guildname = reply.nickName.str();
    }),
    OnMessage([](const P_GC_LIBERATION_GUILD_SKIN&) { engine::startFree(refreshMembership()); }),
    OnMessage([](const P_GC_CHANGE_GUILD_SKIN& reply) {
      if (auto& own = guild()._ownerGuildInfo) {
        own->equip_skin_id = reply.skinID;
        own->guild_skin_reset_time = reply.resetTime;
      }
    }),
    OnMessage([](const P_GC_ERROR& error) {  // another leader may have changed it first
      if (error.errorCode == PACKET_ERROR_CODE::ERROR_CHANGE_GUILD_SKIN && GuildManager::IsGuildJoin())
        engine::startFree(refreshGuild());
    }),
};

// --- the week. Its rewards come by mail

const OnMessage activity[] = {
    OnMessage([](const P_GC_REWARD_GUILD_COOP& reply) {
      holdings().userGuildInfo = reply.userGuildInfo;
      PopupManager::ShowToastID("s1907");
    }),
    OnMessage([](const P_GC_BUY_GUILD_PLAY_COUNT& reply) { holdings().userGuildInfo = reply.userGuildInfo; }),
};

// --- donations and shop

void donatedForShop(const P_GC_DONATE_GUILD_SHOP& reply) {
  inventory().AddOrUpdateOtherItem(reply.userItemOther);
  const int64_t before = guild()._ownerInfo ? guild()._ownerInfo->donate_point : 0;
  if (auto& own = guild()._ownerInfo) own->donate_point = reply.donate_Point;
  ++guild()._guildUserDonateInfo.shopCount;
  const USER_MAIL_INFO& reward = reply.rewardMailInfo;
  PopupManager::ShowToast(text::of("result_guildshop_donate", reply.donate_Point - before,
                                   amountInWords(reward.itemType, reward.itemValue, reward.iteminfo_ID)));
}

void tellBought(const std::string& what, const std::string& where = "") {
  showResult({.message = text::of("guildshop_buy_success", what) + where});
}

void bought(const P_GC_BUY_GUILD_SHOP& reply) {
  using ShopType = Define::GUILD_SHOP_TYPE;
  inventory().AddOrUpdateOtherItem(reply.userItemInfo);
  if (reply.guildShopType == ShopType::GUILD_SHOP_NORMAL) {
    const auto* row = data::firstWhere(
        tables()._guildShopInfoNormalList,
        [&](const GUILD_SHOP_INFO_NORMAL& one) { return one.id == reply.guildShopNormalID; });
    if (!row) return MLog::LogError("unknown guild shop product " + std::to_string(reply.guildShopNormalID));
    tellBought(amountInWords(row->rewardItem), "\n" + text::of("item_info_in_mail"));
  } else if (reply.guildShopType == ShopType::GUILD_SHOP_BUFF) {
    auto& held = global().ownRecords().EquipInfo.userGuildShop;
    auto place = std::ranges::find(held, reply.userGuildShop.seq, &USER_GUILD_SHOP::seq);
    if (place == held.end())
      place = std::ranges::find_if(held, [](const USER_GUILD_SHOP& one) { return one.count < 1; });
    if (place != held.end()) *place = reply.userGuildShop;
    const auto* row = data::firstWhere(tables()._guildShopInfoBuffList, [&](const GUILD_SHOP_INFO_BUFF& one) {
      return one.id == reply.userGuildShop.productID;
    });
    if (!row) return MLog::LogError("unknown guild buff " + std::to_string(reply.userGuildShop.productID));
    tellBought(text::of(row->nameStringIndex), "\n" + text::of("guildshop_buff_use"));
  }
}

const OnMessage economy[] = {
    OnMessage(donatedForShop),
    OnMessage(bought),
    OnMessage([](const P_GC_USER_GUILD_SHOP_INFO& told) {
      global().ownRecords().EquipInfo.userGuildShop = told.userGuildShop;
      inventory().UpdateOtherItem(told.guildCoinInfo);
    }),
    OnMessage([](const P_GC_DONATE_GUILD_COIN& reply) {
      inventory().AddOrUpdateOtherItem(reply.userItemOther);
      if (auto& own = guild()._ownerInfo) {
        own->donate_point = reply.donate_Point;
        own->guildCoin_donate_count = reply.donate_Count;
        own->guildCoin_donate_time = now();
      }
      if (auto& own = guild()._ownerGuildInfo) own->guild_exp = reply.guildExp;
      if (const auto* row = guildCommonReward(Deed::GUILD_COIN_DONATE))
        PopupManager::ShowToastID("s_guild_donate_toast", {row->exp});
    }),
};

// --- emblems

GuildEmblemInfo& heldEmblems() {  // the guild's service may not have told of them yet
  auto& held = guild()._guildEmblemInfo;
  return held ? *held : held.emplace();
}

const OnMessage emblems[] = {
    OnMessage([](const P_GC_CHARGE_GUILD_EMBLEM& reply) {
      inventory().AddOrUpdateOtherItem(reply.userItemInfo);
      heldEmblems().emblemChargePoint = reply.charge_point;
      if (const auto* row = guildCommonReward(Deed::GUILD_EMBLEM_CHARGE))
        PopupManager::ShowToastID("result_emblem_charge", {row->emblemChargePoint * reply.count});
    }),
    OnMessage([](const P_GC_USE_GUILD_EMBLEM& reply) {
      USER_EQUIP_INFO& equipped = global().ownRecords().EquipInfo;
      if (reply.emblemID < 1 || reply.emblemID > std::ssize(equipped.guildEmblemID))
        return MLog::LogError("unknown guild emblem " + std::to_string(reply.emblemID));
      equipped.guildEmblemID[reply.emblemID - 1] = reply.emblemID;
      equipped.guildEmblemLimitTime[reply.emblemID - 1] = reply.limitTime;
      equipped.guildEmblemLevel = guild().GetGuildLevel();
      heldEmblems().DicEmblemInfo[reply.emblemID] = reply.limitTime;
      heldEmblems().emblemChargePoint = reply.charge_point;
    }),
};

// --- dispatches

// Stores the reward. The server counts the slots from 1.
void keepReward(const GUILD_DISPATCH_REWARD_INFO& info) {
  auto& rewards = guild()._arrGuildDispatchRewardInfo;
  if (info.index >= 1 && info.index <= std::ssize(rewards)) rewards[info.index - 1] = info;
}

void keepOwnPart(const GUILD_DISPATCH_USER_INFO& own) {
  for (GUILD_DISPATCH_USER_INFO& part : guild()._lstGuildDispatchUserInfo)
    if (part.index == own.index) part = own;
}

// Among its rewards a guild's master gets coins, each for the slot that it names.
void keepCoins(std::span<const ITEM_BASE> masterRewards) {
  auto& rewards = guild()._arrGuildDispatchRewardInfo;
  for (const ITEM_BASE& reward : masterRewards)
    if (reward.itemType == Define::ITEM_TYPE::ITEM_TYPE_GUILD_DISPATCH_CHANGE_COIN && reward.itemValue > 0 &&
        reward.itemInfoID >= 1 && reward.itemInfoID <= std::ssize(rewards))
      rewards[reward.itemInfoID - 1].coinCount = static_cast<int32_t>(reward.itemValue);
}

const OnMessage dispatches[] = {
    OnMessage([](const P_GC_GUILD_DISPATCH_INFO& reply) { setGuildDispatch(reply.info); }),
    OnMessage([](const P_GC_GUILD_DISPATCH_REWARD_INFO& reply) {
      guild()._arrGuildDispatchRewardInfo = reply.info;
    }),
    OnMessage([](const P_GC_GUILD_DISPATCH_SEND& reply) {
      setGuildDispatch(reply.info);
      keepReward(reply.rewardInfo);
    }),
    OnMessage([](const P_GC_GUILD_DISPATCH_SUPPORT& reply) {
      inventory().UpdateOtherItem(reply.itemInfo);
      keepReward(reply.info);
      Send_CG_GUILD_DISPATCH_USER_INFO();  // who has helped is rewarded
    }),
    OnMessage([](const P_GC_GUILD_DISPATCH_CHANGE_REWARD& reply) {
      if (auto& info = guild().GuildDispatchInfo) info->changeDispatchCount = reply.changeDispatchCount;
      keepReward(reply.info);
    }),
    OnMessage([](const P_GC_GUILD_DISPATCH_REWARD& reply) {
      keepOwnPart(reply.info);
      keepCoins(reply.masterRewardInfo);
    }),
    OnMessage([](const P_GC_GUILD_DISPATCH_USER_INFO& reply) {
      guild()._lstGuildDispatchUserInfo.assign(reply.info.begin(), reply.info.end());
    }),
    OnMessage([](const P_GC_GUILD_DISPATCH_CHANGE_REWARD_FREE& reply) {
      keepReward(reply.info);
      if (auto& info = guild().GuildDispatchInfo) info->beforeRewardId = -1;
    }),
    // A refusal shows that the client's data is out of date, so it is loaded again.
    OnMessage([](const P_GC_ERROR& error) {
      using Code = PACKET_ERROR_CODE;
      if (error.errorCode == Code::ERROR_GUILD_DISPATCH_SEND && error.errorValue == DISPATCH_REFUSAL::REFUSED)
        Send_CG_GUILD_DISPATCH_INFO();
      else if ((error.errorCode == Code::ERROR_GUILD_DISPATCH_SEND &&
                error.errorValue == DISPATCH_REFUSAL::OUTDATED) ||
               (error.errorCode == Code::ERROR_GUILD_DISPATCH_CHANGE_REWARD &&
                error.errorValue == DISPATCH_REFUSAL::TOO_FEW_COINS))
        Send_CG_GUILD_DISPATCH_REWARD_INFO();
    }),
};

// Nobody is told unasked that members can take the reward, or that another dispatch was sent.
int64_t nextDispatchNews() {
  const auto& info = guild().GuildDispatchInfo;
  if (!info) return 0;
  const auto* times = tables().GetDispatchScheduleInfo(info->selectDispatchTimePresetId);
  const bool awaitsReward = times && !info->isReward && now() < info->endTime;
  return awaitsReward ? std::min(info->resetTime, info->endTime - times->stayTime) : info->resetTime;
}
const TimedRecord dispatch{{.ask =
                                [] {
                                  if (GuildManager::IsGuildJoin()) Send_CG_GUILD_DISPATCH_INFO();
                                },
                            .end = nextDispatchNews,
                            .login = net::LoginStep::guildDispatch,
                            .isWanted = GuildManager::IsGuildJoin}};

// --- the raid

const TimedRecord raidRecords[] = {
    {{.ask = Send_CG_GUILD_RAID_USER_INFO,
      .end = [] { return tickets().UserGuildRaidInfo.resetTime; },
      .login = net::LoginStep::guildRaidUser,
      .isWanted = GuildManager::IsGuildJoin}},
    {{.ask = Send_CG_GUILD_RAID_SCHEDULE,
      .end = [] { return schedules().UserGuildRaidSchedule.endTime; },
      .login = net::LoginStep::guildRaidSchedule,
      .forget = [] { schedules().UserGuildRaidSchedule = {}; }}},
};

const SceneWatch afterAMatch{[](SceneMessageEx&) {
  if (journey().leftScene == GameGlobal::SCENE::SCENE_GAME && GuildManager::IsGuildJoin())
    Send_CG_GUILD_RAID_USER_INFO();
}};

// Loads the lent items, and updates the marks that depend on them.
engine::Routine refreshLentItems() {
  co_await raid::loadLentItems();
  marksChanged()();
  guildChanged()();
}

const OnMessage raid[] = {
    OnMessage([](const P_GC_GUILD_RAID_SCHEDULE&) {  // a new season begins without points
      if (GuildManager::IsGuildJoin()) Send_CG_GUILD_RAID_USER_INFO();
    }),
    OnMessage([](const P_GC_GUILD_RAID_USER_INFO& reply) {
      tickets().UserGuildRaidInfo = reply.userInfo;
      Send_CG_GUILD_RAID_EQUIP_INFO();
    }),
    OnMessage([](const P_GC_GUILD_RAID_EQUIP_INFO& reply) {
      auto& teams = global().UserGuildRaidEquipInfo;
      teams.assign(reply.equipInfo.begin(), reply.equipInfo.end());
      for (size_t i = 0; i < teams.size(); ++i) teams[i].slotNumber = static_cast<int32_t>(i) + 1;
    }),
    OnMessage([](const P_GC_GUILD_RAID_SUPPORT_ITEM&) { engine::startFree(refreshLentItems()); }),
    OnMessage([](const P_GC_GUILD_RAID_REWARD& reply) {
      MLog::Log("GuildRaidReward season:" + std::to_string(reply.season));
      tickets().UserGuildRaidInfo = reply.info;
    }),
    OnMessage([](const P_GC_GUILD_RAID_BUY_TICKET& reply) { tickets().UserGuildRaidInfo = reply.info; }),
};

// --- the lobby's mark: the reward of a check-in waits, or nothing is lent to the raid

const MarkSource reward{Mark::guild, [] { return isStampRewardWaiting(); }},
    raidWantsHelp{Mark::guild,
                  [] { return GuildManager::IsGuildJoin() && !guild().IsRaidSupportItemRegistered(); }, true};

}  // namespace
