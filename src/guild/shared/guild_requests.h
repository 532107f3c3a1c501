// What the game server decides about guilds. The guild service is asked through GuildManager.
#pragma once

#include <array>
#include <string>

#include "core/time_window.h"
#include "engine/routine.h"
#include "net/game/wire.h"

struct GUILD_DISPATCH_INFO;
struct USER_GUILD_RAID_EQUIP_INFO;

namespace NetworkProcess {

// --- membership. A guild's name that is too long for the message is not sent.
net::Sent Send_CG_CREATE_GUILD(const std::string& guildName, int32_t mcc);
// The last two are for a player who was invited.
net::Sent Send_CG_JOIN_GUILD(int64_t seq, bool bypass, int64_t guildeventSeq);
net::Sent Send_CG_LEAVE_GUILD();
net::Sent Send_CG_DELETE_GUILD();
net::Sent Send_CG_BANISH_GUILD(int64_t targetSeq, const std::string& targetName);
net::Sent Send_CG_CHANGE_GUILDNAME(const std::string& guildName);

// --- the headquarters' skin
net::Sent Send_CG_CHANGE_GUILD_SKIN(int32_t skinID);
net::Sent Send_CG_LIBERATION_GUILD_SKIN(int64_t missionSeq);

// --- the week
net::Sent Send_CG_USE_RANK_REWARD_GUILD(const std::string& rankName);
net::Sent Send_CG_REWARD_GUILD_COOP(int64_t guildSeq, int32_t rewardCoopGrade);
net::Sent Send_CG_BUY_GUILD_PLAY_COUNT();

// --- donations, shop and emblems
net::Sent Send_CG_DONATE_GUILD_COIN(int64_t userItemSeq);
net::Sent Send_CG_DONATE_GUILD_SHOP(int64_t userItemSeq);
net::Sent Send_CG_BUY_GUILD_SHOP(int64_t userItemSeq, int32_t productID, int32_t shopLevel, int32_t shopType);
net::Sent Send_CG_DONATE_GUILD_EMBLEM(int32_t emblemID, int64_t userItemSeq);
net::Sent Send_CG_CHARGE_GUILD_EMBLEM(int64_t itemSeq, int32_t deltaCount);
net::Sent Send_CG_USE_GUILD_EMBLEM(int32_t emblemID, int32_t level);

// --- dispatches
net::Sent Send_CG_GUILD_DISPATCH_INFO();
net::Sent Send_CG_GUILD_DISPATCH_REWARD_INFO();
net::Sent Send_CG_GUILD_DISPATCH_SEND(int32_t selectIndex, int32_t selectTimePreset, int32_t dispatchId);
net::Sent Send_CG_GUILD_DISPATCH_SUPPORT();
net::Sent Send_CG_GUILD_DISPATCH_CHANGE_REWARD(int32_t selectIndex);
net::Sent Send_CG_GUILD_DISPATCH_CHANGE_REWARD_FREE(int32_t selectIndex);
net::Sent Send_CG_GUILD_DISPATCH_REWARD();
net::Sent Send_CG_GUILD_DISPATCH_USER_INFO();

// --- the raid
net::Sent Send_CG_GUILD_RAID_SCHEDULE();
net::Sent Send_CG_GUILD_RAID_USER_INFO();
net::Sent Send_CG_GUILD_RAID_EQUIP_INFO();
net::Sent Send_CG_GUILD_RAID_EQUIP(const std::array<USER_GUILD_RAID_EQUIP_INFO, 4>& equipInfo);
net::Sent Send_CG_GUILD_RAID_SUPPORT_ITEM(int64_t supportGoods, int64_t supportSkill);
net::Sent Send_CG_GUILD_RAID_REWARD();
net::Sent Send_CG_GUILD_RAID_BUY_TICKET();

}  // namespace NetworkProcess

// The player has no guild any more: all that was known of it goes.
void forgetGuild();

// Asks before guild tokens are spent. An admin may change the guild's look at any time, and with it the prices: then
// the player is asked anew.
engine::Task<bool> confirmPrice(std::function<std::string()> question);

// The guild and the player's place in it, which change with each match for the guild.
engine::Routine loadOwnGuild();

// Stores the dispatch, and schedules the reminder of the next one again.
void setGuildDispatch(const GUILD_DISPATCH_INFO& info);
void planDispatchReminder();
TimeWindow dispatchVisit();  // closed without a dispatch
