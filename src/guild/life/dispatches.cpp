/*
 * Answers what the dispatch windows need to know before they show or send something: whether a
 * dispatch is under way, which slot and reward are meant, and whether rights and coins suffice.
 * Nothing is stored here; each answer comes from what guild(), the inventory and the tables hold
 * at the time of the call, so it can differ after the next message. Slots are found by index, and
 * their dispatchId leads to the reward. The util checks show a toast on most refusals, so callers
 * needn't add their own.
 */
#include "guild/life/dispatches.h"

#include "app/guild_manager.h"
#include "core/mlog.h"
#include "core/time_manager.h"
#include "data/records/rows_guild_activity.h"
#include "data/records/rows_item.h"
#include "data/tables/data_manager.h"
#include "guild/shared/guild_rights.h"
#include "items/owned/inventory.h"
#include "ui/popup_manager.h"

namespace {
// Hands its first argument back, so that a check can tell the player and return its result in one
// expression.
bool enough(bool isEnough, std::string_view lack) {
  if (!isEnough) PopupManager::ShowToastID(lack);
  return isEnough;
}
}  // namespace

// The flag counts as well as the time. With an endTime of 2000 and the flag off, it is true at
// 1999 and false at 2000.
bool dispatches::isUnderWay() {
  const auto& info = guild().GuildDispatchInfo;
  return info && (info->isSendDispatch || now() < info->endTime);
}

// The pointer leads into guild()'s own array, so copy the slot if it has to outlast a change
// there. An index below 1 gives null even if an empty slot carries that number.
const GUILD_DISPATCH_REWARD_INFO* dispatches::slot(int32_t index) {
  const auto& slots = guild()._arrGuildDispatchRewardInfo;
  const auto found = std::ranges::find(slots, index, &GUILD_DISPATCH_REWARD_INFO::index);
  return index < 1 || found == slots.end() ? nullptr : &*found;
}

const GUILD_DISPATCH_REWARD_INFO* dispatches::chosenSlot() {
  const auto& info = guild().GuildDispatchInfo;
  return info ? slot(info->selectDispatchIndex) : nullptr;
}

const GUILD_DISPATCH_USER_INFO* dispatches::ownPart() {
  const GUILD_DISPATCH_REWARD_INFO* const place = chosenSlot();
  if (!place) return nullptr;
  const auto& parts = guild()._lstGuildDispatchUserInfo;
  const auto part = std::ranges::find_if(parts, [place](const GUILD_DISPATCH_USER_INFO& one) {
    // The round has to match too, or a part taken in an earlier round of the same slot would count
    // as one in this.
    return one.index == place->index && one.round == place->round;
  });
  return part == parts.end() ? nullptr : &*part;
}

const GUILD_DISPATCH_REWARD* dispatches::rewardOf(const GUILD_DISPATCH_REWARD_INFO& slot) {
  const auto* row = tables().GetGuildDispatchReward(slot.dispatchId);
  if (!row) MLog::LogError("dispatch ID " + std::to_string(slot.dispatchId) + " is NULL");
  return row;
}

// Compares a slot as it was shown with the present one. If dispatchId 12 was shown and the slot
// now has 15, it is outdated; so it is if the slot is gone or a dispatch has begun.
Refusal dispatches::whyOutdated(const GUILD_DISPATCH_REWARD_INFO& shown) {
  const GUILD_DISPATCH_REWARD_INFO* const present = slot(shown.index);
  const bool isThere = present && present->dispatchId == shown.dispatchId && !isUnderWay();
  return isThere ? Refusal() : Refusal::toast("dispatch_outdated");
}

int64_t dispatches::mostChanges() { return setting(GLOBAL_DATA::MAX_GUILD_DISPATCH_CHANGE_COUNT); }

int64_t dispatches::changesLeft() {
  const auto& info = guild().GuildDispatchInfo;
  // Never below 0: with a limit of 3 and 5 changes made, the result is 0 and not -2.
  return std::max<int64_t>(0, mostChanges() - (info ? info->changeDispatchCount : 0));
}

bool util::CheckGuildCommonCoin(int32_t price) {
  const auto& info = guild().GuildDispatchInfo;
  // Without dispatch data the guild counts as having 0 coins, so only a price of 0 passes.
  return enough((info ? info->commonCoinCount : 0) >= price, "str_dispatch_common_coin_lack");
}

bool util::CheckGuildDispatchChangeCoin(int32_t price, int32_t slotIndex) {
  const auto* slot = dispatches::slot(slotIndex);
  // A missing slot fails without a toast, because enough() isn't reached.
  return slot && enough(slot->coinCount >= price, "dispatch_change_coin_lack_alert");
}

bool util::CheckGuildUserCoin(int32_t price, bool isToast) {
  const bool has =
      inventory().GetOtherItemCount(Define::ITEM_TYPE::ITEM_TYPE_GUILD_USER_COIN, -1, false) >= price;
  // With isToast off it is a silent question, for callers that only want to know.
  return isToast ? enough(has, "str_dispatch_user_coin_lack") : has;
}

bool util::CheckGuildAdmin() { return enough(leadsGuild(), "str_guild_user_forbidden"); }
