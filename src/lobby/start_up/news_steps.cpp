// The start-up steps that tell what has happened while the lobby was not shown.
#include "app/event_states.h"
#include "app/game_global.h"
#include "app/holdings.h"
#include "app/journey.h"
#include "app/late_taps.h"
#include "app/lobby_state.h"
#include "app/player_status.h"
#include "app/remembered.h"
#include "app/user_charges.h"
#include "commerce/adverts/lost_vey.h"
#include "commerce/billing/billing_controller.h"
#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/records/last_match.h"
#include "data/records/rows_character.h"
#include "data/tables/data_manager.h"
#include "items/loadouts/arena_preset.h"
#include "items/loadouts/loadout_panels.h"
#include "items/owned/character_titles.h"
#include "items/owned/equipping.h"
#include "items/owned/inventory.h"
#include "items/wallet_checks.h"
#include "lobby/arena_loadout.h"
#include "lobby/lobby_scene_message.h"
#include "lobby/start_up/popup_chain.h"
#include "platform/front/analytics.h"
#include "platform/front/notice_args.h"
#include "platform/front/tessly_controller.h"
#include "rules/stamp_rules.h"
#include "society/match_log/last_games.h"
#include "text/text_of.h"
#include "ui/kit.h"
#include "ui/popup_types.h"

namespace {

using Shown = engine::Task<bool>;
using Lobby = LobbySceneMessage;
using Guide = Define::USER_GUIDE_POPUP;

Shown ItemRecoveryAsync(Lobby&) {
  // The flag is set as it is read, so a second run does not restore again. The step answers false
  // because it puts no popup before the player.
  if (!std::exchange(lobbyState()._RestoreItemExecuted, true))
    TesslyBillingController::instance().RestoreItem();
  co_return false;
}

Shown NoticeAsync(Lobby&) {
  if (util::IsAppleReview() || TesslyController::GetImageNoticeCount() < 1 ||
      lobbyState()._IsImageNoticeShowed)
    co_return false;
  const auto& hiddenAt = remembered::noticesHiddenAt;
  // A hidden notice stays away for a day: hidden at 100000, with a day of 86400 seconds, it is
  // held back up to and including 186400. The mark below is not set in that case, so a later visit
  // looks again.
  if (hiddenAt.exists() && hiddenAt.get() >= now() - TimeManager::DAY_SEC) co_return false;
  lobbyState()._IsImageNoticeShowed = true;  // once after each login, not after each match
  if (tables().GetUiDefineValue(UIDefine::SHOW_LOBBY_WEBVIEW) < 1) co_return false;
  constexpr int mostPages = 10;
  // The popup takes the last index, not the count: 3 images give 2, and 25 give 9. The check for
  // fewer than one image above keeps this from falling below 0.
  const int last = std::min(TesslyController::GetImageNoticeCount(), mostPages) - 1;
  co_return offer({.popupType = PopupType::IMG_NOTICE, .arg = ImageNoticeArg{.MaxIndex = last}});
}

Shown DailyStampAsync(Lobby&) {
  // Either source is enough; the step ends here only when neither the week's stamps nor the
  // membership has anything to receive.
  if (!ExtensionDefine::CanReceive(stamps().userWeekStampInfo) &&
      !ExtensionDefine::CanReceive(global().UserMembershipInfo))
    co_return false;
  if (refused(util::whyNoStamps())) co_return false;
  if (global().GetMyLevel() == 1) RUVPluginHelper::SendEvent(InAppLog::Into_Lobby);
  co_return offer({.popupType = PopupType::USER_GUIDE_POPUP, .arg = int32_t(Guide::STAMP)});
}

// Not every level has a bonus, so the popup does not wait for one.
Shown LevelUpAsync(Lobby&) {
  // Taking the level leaves -1 behind, so one rise is told once. The note is written on each run,
  // which keeps an earlier visit's true from lingering.
  const int32_t level = std::exchange(holdings().levelUp, -1);
  startUpNotes()._isShowLevelUp = level >= 1;
  co_return level >= 1 && offer({.popupType = PopupType::USER_LEVEL_UP, .arg = level});
}

Shown ComebackUserEquippedAsync(Lobby&) {
  // The setting is used up by reading it; 0 or less means there is nothing to tell.
  if (std::exchange(lobbyState()._comebackUserEquipSetting, -1) <= 0) co_return false;
  unlockHiddenCardOf(global().EquipInfo.character);
  titles::RefreshNewCharacterTitle();
  offer({.popupType = PopupType::COMEBACK_USER_CHANGE_EQUIP_GUIDE});
  co_return true;
}

struct VeyWait {
  bool isTold = false;  // once in a login
};

// Lost Vey that may come back. Whoever closes this gives it up, and may be closing one popup after another.
Shown offerVey(PopupInfo popup) {
  // The extra wait applies only to a popup that was shown, so a refused offer does not hold up the
  // steps after it.
  const bool isShown = offer(std::move(popup));
  if (isShown) co_await letTapsPass(0.6);  // beside the time that every popup has
  co_return isShown;
}

// The server took the player for present, so it doesn't tell the result any more. The log of matches has it.
bool offerLastMatches() {
  return offer({.popupType = PopupType::OKCANCEL,
                .message = text::of("last_match_unheard"),
                .okBtnName = "last_games_title",
                .cancelBtnName = "b1017",
                .okAction = showLastGames});
}

Shown ResultNotifyAndVeyDefenseAsync(Lobby&) {
  // VeyRecoveryAsync reads this note, so it is cleared before any early return can leave the last
  // visit's value standing.
  startUpNotes()._isVeyRecoveryPrevPopupShowed = false;
  // Read before it is forgotten, and forgotten whichever way the step goes on, so an unheard
  // result is offered once. When the player was missing at the end, the disconnect popup takes the
  // place of that offer.
  const bool isUnheard = remembered::awaitsResult;
  remembered::awaitsResult.forget();
  if (global().gameRecordInfo.lastType != endedWithoutThePlayer)
    co_return isUnheard ? offerLastMatches() : false;
  const bool isShown = co_await offerVey({.popupType = PopupType::DISCONNECT_RESULT});
  // When the popup could not be shown, the record of the last game is cleared from here instead.
  if (!isShown) NetworkProcess::Send_CG_CLEAR_LAST_GAME_RECORD();
  // Only with a shield does this popup give Vey back. Without one, the recovery of Vey may be offered next.
  startUpNotes()._isVeyRecoveryPrevPopupShowed = isShown && GetVeyShieldCount() >= 1;
  co_return isShown;
}

// The offer lasts for some minutes, and comes back when something has closed it unread.
bool isVeyRecoveryOver() {
  // Zero means no offer has been made, which never counts as over. An answer is kept as the time
  // of the offer it belongs to, so a new offer with another time is open again. Offered at 1000
  // for 5 minutes, it runs out at 1300: at 1299 it is still open.
  const int64_t offeredAt = remembered::veyRecoveryOfferedAt;
  const int64_t lasts = tables().GetUiDefineValue(UIDefine::VEY_RECOVERY_TIME) * TimeManager::MIN_SEC;
  return offeredAt != 0 && (remembered::veyRecoveryAnswered == offeredAt || now() >= offeredAt + lasts);
}

Shown VeyRecoveryAsync(Lobby&) {
  // The way back is taken out whatever follows, so it counts for one run. Coming back from the
  // shop passes over both the earlier popup's note and the time limit.
  const bool isBackFromShop = std::exchange(gameState<LackProperty>()._lackPropertyPreviousSequence,
                                            LackProperty::NONE) == LackProperty::VEY_RECOVERY;
  if (!isBackFromShop && (startUpNotes()._isVeyRecoveryPrevPopupShowed || isVeyRecoveryOver()))
    co_return false;
  // The mark is touched only while Vey must wait. The first run then finds false and goes on,
  // later runs stop here; this holds for a return from the shop too.
  if (mustVeyWait() && std::exchange(gameState<VeyWait>().isTold, true)) co_return false;
  co_return util::GetRecoverableVey() >= 1 &&
      co_await offerVey({.popupType = PopupType::VEY_RECOVERY, .arg = false});
}

Shown FreeChargeVeyAsync(Lobby&) {
  // Tested before the amount is taken, so a charge that arrives before the player has played stays
  // for a later visit. Taking it leaves -1, which ends the offer.
  if (!journey().hasPlayed || holdings().ChargedVey <= 0) co_return false;
  co_return offer({.popupType = PopupType::FREE_CHARGE_VEY, .arg = std::exchange(holdings().ChargedVey, -1)});
}

Shown EmergencySupportAsync(Lobby&) {
  const int64_t vey = global().gameRecordInfo.recovery_able_vey;
  // A refusal counts only while Vey must wait; otherwise the support is offered again as long as
  // there is Vey to recover.
  const bool isDeclined = mustVeyWait() && lobbyState().isSupportDeclined;
  co_return vey > 0 && !isDeclined && co_await offerVey({.popupType = PopupType::EMERGENCY_TICKET});
}

Shown ThreeConsecutiveLossesRewardAsync(Lobby&) {
  if (lobbyState().continuousLoseCountForReward != Define::MAX_CONTINUOUS_LOSE_REWARD) co_return false;
  co_return offer({.popupType = PopupType::CONTINUOUS_LOSE_REWARD});
}

Shown BlackMarketAsync(Lobby&) {
  if (!lobbyState().needDropRewardPopup) co_return false;
  co_return offer({.popupType = PopupType::DROP_REWARD});
}

// Goods whose trial has ended come off, and with them those in the slots behind theirs.
Shown TrialGoodsUnequipAsync(Lobby&) {
  const auto& worn = global().EquipInfo.goodsList.goodsList;
  // The smart store step reads this later, so it must be empty when no trial has ended this time.
  startUpNotes()._trialInfo = {};
  std::array<int64_t, 8> kept{};
  // Slots go in rising order because a slot behind looks back at what was kept in its main slot.
  // With 4 main slots, slot 5 depends on slot 1: if the trial in slot 1 has ended, slot 5 is
  // emptied even when its own goods are still good.
  for (int32_t slot = 0; slot < std::ssize(kept); ++slot) {
    const int64_t seq = worn[slot].seq;
    // A seq that the inventory does not find counts as not ended, so it is not taken off on that
    // account.
    const auto goods = inventory().GetGoods(seq);
    const bool hasEnded = goods && goods->IsTrialFinished();
    // When several trials have ended, the highest trial ID is the one kept for the store offer.
    if (hasEnded)
      startUpNotes()._trialInfo = {true, std::max(startUpNotes()._trialInfo.itemId, goods->_trialID())};
    const bool stays = !hasEnded && (slot < mainGoodsSlots || kept[slot - mainGoodsSlots] >= 1);
    kept[slot] = stays ? seq : emptyGoodsSlot(slot);
  }
  // All eight slots are sent together, and only when a trial has ended; a slot emptied for want of
  // its main goods does not cause a request by itself.
  if (startUpNotes()._trialInfo.isUnEquip) NetworkProcess::Send_CG_EQUIP_USER_GOODS(kept);
  co_return startUpNotes()._trialInfo.isUnEquip;
}

Shown LeagueTournamentIconHighlightedAsync(Lobby& lobby) { co_return lobby.LeagueTournamentRefresh(); }
Shown MissionBettingResultPopupAsync(Lobby& lobby) { co_return lobby.ShowMissionBettingPopup(); }

Shown LobbyPetAsync(Lobby& lobby) {
  // The answer depends on whether the view is still alive after the call, not on whether there was
  // a reward.
  lobby.ShowLobbyPetReward();
  co_return lobby._guiLobby.alive();
}

Shown MatchUpArenaPreset(Lobby&) {
  // The loadout matters here only during auto match, and a passed check ends the step without a
  // popup.
  if (!global().IsAutoMatch() || util::CheckMatchUpArenaPreset()) co_return false;
  co_return offer(missingArenaLoadout());
}

// A new step needs a function that takes the lobby and gives Shown, and a row here that ties it to
// its place in StartUpOrder.
const StartUpStep steps[] = {
    {StartUpOrder::ITEM_RECOVERY, ItemRecoveryAsync},
    {StartUpOrder::NOTICE, NoticeAsync},
    {StartUpOrder::DAYILY_STAMP, DailyStampAsync},
    {StartUpOrder::LEVEL_UP, LevelUpAsync},
    {StartUpOrder::COMBACK_USER_EQUIPPED, ComebackUserEquippedAsync},
    {StartUpOrder::RESULT_NOTIFY_AND_VEY_DEFENSE, ResultNotifyAndVeyDefenseAsync},
    {StartUpOrder::VEY_RECOVERY, VeyRecoveryAsync},
    {StartUpOrder::FREE_CHARGE_VEY, FreeChargeVeyAsync},
    {StartUpOrder::EMERGENCY_SUPPORT, EmergencySupportAsync},
    {StartUpOrder::THREE_CONSECUTIVE_LOSSES_REWARD, ThreeConsecutiveLossesRewardAsync},
    {StartUpOrder::BLACK_MARKET, BlackMarketAsync},
    {StartUpOrder::LEAGUE_TOURNAMENT_ICON_HIGHLIGHTED, LeagueTournamentIconHighlightedAsync},
    {StartUpOrder::TRIAL_GOODS_UNEQUIP, TrialGoodsUnequipAsync},
    {StartUpOrder::MISSION_BETTING_RESULTS, MissionBettingResultPopupAsync},
    {StartUpOrder::LOBBY_PET, LobbyPetAsync},
    {StartUpOrder::MATCHUP_ARENA_PRESET, MatchUpArenaPreset},
};

}  // namespace
