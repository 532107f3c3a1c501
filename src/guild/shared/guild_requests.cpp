/*
 * Builds the guild requests for the game server and keeps the guild state that the client holds in
 * step. A Send_ function fills one message and hands it to net::send(); texts are first checked or
 * cut to the length of their field. The functions after the namespace work on state shared through
 * guild(), global() and the reminder facts: forgetGuild() clears it, confirmPrice() loads it anew
 * between the player's consent and the payment, and setGuildDispatch() stores a dispatch before
 * its reminder is planned from it.
 */
#include "guild/shared/guild_requests.h"

#include "app/game_global.h"
#include "app/guild_manager.h"
#include "app/own_keys.h"
#include "app/remembered.h"
#include "core/mlog.h"
#include "guild/shared/guild_news.h"
#include "items/owned/inventory.h"
#include "missions/board/mission_manager.h"
#include "net/messages/guild.h"
#include "net/messages/guild_dispatch.h"
#include "net/messages/guild_raid.h"
#include "net/messages/guild_shop.h"
#include "platform/front/local_push.h"
#include "rules/alert_marks.h"
#include "society/chat/guild_chat_manager.h"
#include "ui/popup_manager.h"
#include "ui/while_allowed.h"

namespace {

// A zero has to end the text, so it may fill all bytes but the last.
template <int N>
bool put(data::Text<N>& field, const char* fieldName, const std::string& text) {
  // With N at 20, a text of 19 bytes passes and one of 20 is refused. Bytes are counted, not
  // letters, so a name in letters of several bytes reaches the limit sooner. An empty text passes.
  if (text.size() >= N) {
    MLog::LogCritical(std::string(fieldName) + " length is too long:" + std::to_string(text.size()));
    // The field keeps what it had, and the callers send nothing.
    return false;
  }
  field = text;
  return true;
}

}  // namespace

namespace NetworkProcess {

net::Sent Send_CG_CREATE_GUILD(const std::string& guildName, int32_t mcc) {
  P_CG_CREATE_GUILD request;
  request.mcc = mcc;
  // A refused name gives an empty net::Sent in place of a request under way. The other requests
  // that use put() do the same.
  return put(request.guildName, "guildName", guildName) ? net::send(request) : net::Sent();
}

net::Sent Send_CG_JOIN_GUILD(int64_t seq, bool bypass, int64_t guildeventSeq) {
  return net::send(P_CG_JOIN_GUILD{.guildSeq = seq, .guildeventSeq = guildeventSeq, .bypass = bypass});
}

net::Sent Send_CG_LEAVE_GUILD() { return net::send(P_CG_LEAVE_GUILD{.guildSeq = ownGuild()}); }

net::Sent Send_CG_DELETE_GUILD() { return net::send(P_CG_DELETE_GUILD{.guildSeq = ownGuild()}); }

// A target's name that is too long is cut, not refused as a guild's name is, so its length never
// stops the request. The targetSeq goes along unchanged.
net::Sent Send_CG_BANISH_GUILD(int64_t targetSeq, const std::string& targetName) {
  return net::send(P_CG_BANISH_GUILD{.guildSeq = ownGuild(),
                                     .mcc = global().OwnerInfo.mcc,
                                     .targetSeq = targetSeq,
                                     .targetName = data::Name::cut(targetName)});
}

net::Sent Send_CG_CHANGE_GUILDNAME(const std::string& guildName) {
  P_CG_CHANGE_GUILDNAME request;
  return put(request.guildName, "guildName", guildName) ? net::send(request) : net::Sent();
}

net::Sent Send_CG_CHANGE_GUILD_SKIN(int32_t skinID) {
  return net::send(P_CG_CHANGE_GUILD_SKIN{.skinID = skinID});
}

net::Sent Send_CG_LIBERATION_GUILD_SKIN(int64_t missionSeq) {
  return net::send(P_CG_LIBERATION_GUILD_SKIN{.missionSeq = missionSeq});
}

net::Sent Send_CG_USE_RANK_REWARD_GUILD(const std::string& rankName) {
  P_CG_USE_RANK_REWARD_GUILD request;
  return put(request.week_rankname, "week_rankname", rankName) ? net::send(request) : net::Sent();
}

// The guild comes from the caller here and is not looked up with ownGuild().
net::Sent Send_CG_REWARD_GUILD_COOP(int64_t guildSeq, int32_t rewardCoopGrade) {
  return net::send(P_CG_REWARD_GUILD_COOP{.guildSeq = guildSeq, .rewardCoopGrade = rewardCoopGrade});
}

net::Sent Send_CG_BUY_GUILD_PLAY_COUNT() { return net::send(P_CG_BUY_GUILD_PLAY_COUNT()); }

net::Sent Send_CG_DONATE_GUILD_COIN(int64_t userItemSeq) {
  return net::send(P_CG_DONATE_GUILD_COIN{.userItemSeq = userItemSeq});
}

net::Sent Send_CG_DONATE_GUILD_SHOP(int64_t userItemSeq) {
  return net::send(P_CG_DONATE_GUILD_SHOP{.userItemSeq = userItemSeq});
}

// The parameters stand in another order than the message's fields. Three of them are int32_t, so a
// mix-up would still compile; naming each field keeps them apart.
net::Sent Send_CG_BUY_GUILD_SHOP(int64_t userItemSeq, int32_t productID, int32_t shopLevel,
                                 int32_t shopType) {
  return net::send(P_CG_BUY_GUILD_SHOP{
      .shopLevel = shopLevel, .productID = productID, .userItemSeq = userItemSeq, .shopType = shopType});
}

net::Sent Send_CG_DONATE_GUILD_EMBLEM(int32_t emblemID, int64_t userItemSeq) {
  return net::send(P_CG_DONATE_GUILD_EMBLEM{.emblemID = emblemID, .userItemSeq = userItemSeq});
}

net::Sent Send_CG_CHARGE_GUILD_EMBLEM(int64_t itemSeq, int32_t deltaCount) {
  return net::send(P_CG_CHARGE_GUILD_EMBLEM{.userItemSeq = itemSeq, .count = deltaCount});
}

net::Sent Send_CG_USE_GUILD_EMBLEM(int32_t emblemID, int32_t level) {
  return net::send(P_CG_USE_GUILD_EMBLEM{.emblemID = emblemID, .level = level});
}

net::Sent Send_CG_GUILD_DISPATCH_INFO() { return net::send(P_CG_GUILD_DISPATCH_INFO()); }
net::Sent Send_CG_GUILD_DISPATCH_REWARD_INFO() { return net::send(P_CG_GUILD_DISPATCH_REWARD_INFO()); }
net::Sent Send_CG_GUILD_DISPATCH_SUPPORT() { return net::send(P_CG_GUILD_DISPATCH_SUPPORT()); }
net::Sent Send_CG_GUILD_DISPATCH_REWARD() { return net::send(P_CG_GUILD_DISPATCH_REWARD()); }
net::Sent Send_CG_GUILD_DISPATCH_USER_INFO() { return net::send(P_CG_GUILD_DISPATCH_USER_INFO()); }

net::Sent Send_CG_GUILD_DISPATCH_SEND(int32_t selectIndex, int32_t selectTimePreset, int32_t dispatchId) {
  return net::send(P_CG_GUILD_DISPATCH_SEND{
      .select_Index = selectIndex, .select_time_preset = selectTimePreset, .select_dispatch_id = dispatchId});
}

net::Sent Send_CG_GUILD_DISPATCH_CHANGE_REWARD(int32_t selectIndex) {
  return net::send(P_CG_GUILD_DISPATCH_CHANGE_REWARD{.selectIndex = selectIndex});
}

net::Sent Send_CG_GUILD_DISPATCH_CHANGE_REWARD_FREE(int32_t selectIndex) {
  return net::send(P_CG_GUILD_DISPATCH_CHANGE_REWARD_FREE{.selectIndex = selectIndex});
}

net::Sent Send_CG_GUILD_RAID_SCHEDULE() { return net::send(P_CG_GUILD_RAID_SCHEDULE()); }
net::Sent Send_CG_GUILD_RAID_USER_INFO() { return net::send(P_CG_GUILD_RAID_USER_INFO()); }
net::Sent Send_CG_GUILD_RAID_EQUIP_INFO() { return net::send(P_CG_GUILD_RAID_EQUIP_INFO()); }
net::Sent Send_CG_GUILD_RAID_REWARD() { return net::send(P_CG_GUILD_RAID_REWARD()); }
net::Sent Send_CG_GUILD_RAID_BUY_TICKET() { return net::send(P_CG_GUILD_RAID_BUY_TICKET()); }

// The array goes out whole, so a caller that changes one entry has to fill in the other three as
// well.
net::Sent Send_CG_GUILD_RAID_EQUIP(const std::array<USER_GUILD_RAID_EQUIP_INFO, 4>& equipInfo) {
  return net::send(P_CG_GUILD_RAID_EQUIP{._equipInfo = equipInfo});
}

// Goods come first here but second in the message. Both are int64_t, so the compiler would not
// notice if they were swapped.
net::Sent Send_CG_GUILD_RAID_SUPPORT_ITEM(int64_t supportGoods, int64_t supportSkill) {
  return net::send(P_CG_GUILD_RAID_SUPPORT_ITEM{.skillcardSeq = supportSkill, .goodsSeq = supportGoods});
}

}  // namespace NetworkProcess

// The progress of the guild's missions and its coins go with the guild.
void forgetGuild() {
  global().ownRecords().OwnerInfo.guildSeq = 0;
  global().ownRecords().OwnerInfo.guildName = {};
  GuildChatManager::Instance().DisconnectServer();
  remembered::guildLevelSeen.set(0);
  remembered::ownGuild.set("");
  // Has to come before planDispatchReminder() below, which reads the dispatch and the member from
  // guild() and would otherwise plan from the guild just left.
  guild().Clear();
  constexpr int32_t weekdays = Define::USER_MISSION_TYPE::MT_WEEKDAY;
  for (const USER_MISSION_INFO& progress : missionManager().GetUserMissions(weekdays))
    missionManager().RemoveMission(weekdays, progress.mission_seq);
  // The pointer is null when the player has no such coins, and then there is nothing to remove.
  // The lookup goes by type and id, the removal by the seq of the item found.
  if (const auto* coins = inventory().GetOtherItem(Define::ITEM_TYPE::ITEM_TYPE_GUILD_USER_COIN, 1))
    inventory().RemoveOtherItem(coins->seq);
  planDispatchReminder();
  // Comes last, so that whoever listens finds everything above already cleared.
  marksChanged()();
}

// Compares the text of the question before and after loading the guild anew. So question() has to
// contain the price and build it from the current guild at each call, or a change would go
// unnoticed. If the player agrees to 100 tokens and the guild then loads with a price of 120, the
// texts differ and the loop asks again with 120. True comes back only when the text has stayed the
// same; the paying itself is left to the caller.
engine::Task<bool> confirmPrice(std::function<std::string()> question) {
  for (;;) {
    // A no ends it at once, without a toast.
    if (!co_await askWhileAllowed([] { return Refusal(); }, question)) co_return false;
    // Has to be taken before the request below, which can replace the data that question() reads.
    const std::string agreed = question();
    // Without an answer the current price is unknown, so the player is told that nothing was paid
    // and the caller gets false.
    if (!co_await guild().SendOwnerGuildInfo()) {
      PopupManager::ShowToastID("nothing_paid");
      co_return false;
    }
    if (question() == agreed) co_return true;
    guildChanged()();  // the price is shown beside the question, too
    PopupManager::ShowToastID("question_changed");
  }
}

// Built from the stored dispatch at each call, so a window kept from earlier does not follow a
// later setGuildDispatch().
TimeWindow dispatchVisit() {
  const auto& info = guild().GuildDispatchInfo;
  return info ? TimeWindow{info->startTime, info->endTime} : TimeWindow();
}

void planDispatchReminder() {
  const auto& info = guild().GuildDispatchInfo;
  const auto& member = guild()._ownerInfo;
  auto& reminder = reminderFacts().guildDispatch;
  // Emptied first, so that a missing dispatch or member leaves no facts of an earlier plan behind.
  reminder.reset();
  // Both are needed: the start comes from the dispatch, the time of joining from the member.
  if (info && member) reminder = ReminderFacts::Dispatch{info->startTime, member->join_time};
  // Called with or without facts, so that the notification also follows when they have gone.
  LocalPushController::SetPushGuildDispatch();
}

void setGuildDispatch(const GUILD_DISPATCH_INFO& info) {
  // Stored first, because the planning reads the dispatch back from guild().
  guild().GuildDispatchInfo = info;
  planDispatchReminder();
}
