/*
 * Wires the taps of the headquarters' lower left corner and redraws its check-in, badges and
 * dispatch from what guild() and the missions hold. Initialize sets the handlers and then starts
 * load(), which ends in the owner's RefreshUI because other panels depend on the same data. The
 * check-in routines wait for their replies here and share isAsking_, so one of them runs at a
 * time. Dispatch requests are only sent here; their replies arrive in the scene, which refreshes
 * the screen. Countdowns call the refresh methods again when a time is reached, so the buttons
 * change without a tap.
 */
#include "guild/headquarters/guild_menu.h"

#include "app/game_global.h"
#include "app/guild_manager.h"
#include "app/remembered.h"
#include "core/tomorrow.h"
#include "data/records/rows_guild.h"
#include "data/tables/data_manager.h"
#include "guild/headquarters/green_button.h"
#include "guild/headquarters/gui_agit.h"
#include "guild/headquarters/guild_skins.h"
#include "guild/life/dispatches.h"
#include "guild/shared/guild_requests.h"
#include "items/icons/item_parts.h"
#include "items/owned/mailbox.h"
#include "rules/guild_rewards.h"
#include "text/string_manager.h"
#include "ui/awaited_motions.h"
#include "ui/popup_types.h"
#include "ui/row_setup.h"

namespace {

std::string hoursAndMinutes(int64_t left) { return strings().TimeToStrHM(left); }

// What a check-in brings the guild.
int64_t stampExp() {
  const auto* row = guildCommonReward(Define::GUILD_COMMON_REWARD_INFO::GUILD_STAMP);
  // Without a row the toast of stamp() names 0 points instead of failing.
  return row ? row->exp : 0;
}

void open(PopupType::Type popupType) { PopupManager::ShowPopupEx({.popupType = popupType}); }

}  // namespace

void GUIAgitGuildMenu::Initialize(GUIAgit& owner) {
  owner_ = owner;
  isAsking_ = false;
  // The tap belongs to the child "bg"; a button without that child simply gets no action.
  const auto does = [this](const Bound<engine::Object>& button, std::function<void()> action) {
    if (const auto touched = button->find("bg")) items::onTap(*touched, *this, std::move(action));
  };
  const auto opens = [&](const Bound<engine::Object>& button, PopupType::Type popupType) {
    // The type is captured by value, since the action runs long after this call has returned.
    does(button, [popupType] { open(popupType); });
  };
  opens(goBtnWidgetGuildWidget_, PopupType::GUILD_POPUP_WIDGET);
  opens(goBtnWidgetGuildHistory_, PopupType::GUILD_POPUP_BOARD);
  opens(goBtnWidgetGuildDispatch_, PopupType::GUILD_POPUP_DISPATCH);
  opens(shop_, PopupType::GUILD_POPUP_SHOP);
  items::onTap(*goBtnGuildMatch_, *this, [] { global().ChangeScene(GameGlobal::SCENE::SCENE_CHANNEL); });
  does(goBtnWidgetGuildMission_, [] {
    if (!refused(guild().whyNoActivity())) open(PopupType::MISSION_GUILD);
  });
  // The owner's flag is read at the tap, not here, so the popup opens as soon as the emblem has
  // been sent.
  does(goBtnWidgetGuildEmblem_, [this] {
    if (!owner_->_sendGuildEmblemSuccess) return PopupManager::ShowToastID("loading");
    open(PopupType::GUILD_POPUP_EMBLEM);
  });
  goBtnOpenClose_->clicked.set([this] { OnButton_btn_open_close(); }, this);
  goBtnStampAttend_->clicked.set([this] { start(stamp()); }, this);
  goBtnStampReward_->clicked.set([this] { start(takeStampReward()); }, this);
  goBtnStampRemainTime_->clicked.set([] { PopupManager::ShowToastID("GUILD_STAMP_REWARD_IMPOSSIBLE"); },
                                     this);
  stampInfo_->clicked.set([] { open(PopupType::GUILD_STAMP_REWARD); }, this);
  members_->clicked.set([] { open(PopupType::GUILD_MEMBER_LIST); }, this);
  skin_->clicked.set([this] { OnButton_btn_skin_change(); }, this);
  goBtnGuildDispatch_->clicked.set([] { OnButton_btn_guild_dispatch(); }, this);
  util::SetActiveNew(goBtnStampReward_->object(), true);
  start(load());
}

// The requests run one after the other and the screen is redrawn after both, so the panels see the
// guild and the member of the same moment.
engine::Routine GUIAgitGuildMenu::load() {
  co_await guild().SendOwnerGuildInfo(false);
  co_await guild().SendOwnerInfo(false);
  owner_->RefreshUI();  // the other panels show the guild and the member, too
}

void GUIAgitGuildMenu::Refresh() {
  goBtnGuildMatch_->setActive(guild().IsGuildMatchTime());
  RefreshStampBtn();
  RefreshNew();
  RefreshDispatch();
}

// Shows the reward of yesterday's check-in until it is taken, and then the button for today's.
void GUIAgitGuildMenu::RefreshStampBtn() {
  // While a reward waits and today's check-in is open, only the reward button shows; once it is
  // taken, a further refresh brings the button for today. Without a member, neither today's button
  // nor the remaining time is shown.
  const auto& member = guild()._ownerInfo;
  const bool isDone = member && hasCheckedInToday(*member);
  const bool hasReward = isStampRewardWaiting();
  goBtnStampRemainTime_->object().setActive(isDone);
  goBtnStampReward_->object().setActive(hasReward);
  goBtnStampAttend_->object().setActive(member && !isDone && !hasReward);
  showGreen(*goBtnStampAttend_, !guild().whyNoActivity());
  // When the countdown ends this method runs again and asks anew whether today is done, which
  // replaces the remaining time on a screen left open overnight.
  if (isDone) lblStampRemainTime_.until(tomorrow(), hoursAndMinutes, [this] { RefreshStampBtn(); });
  if (hasReward && !guild()._guildStampInfo) guild().SendGuildStampInfo();  // for its popup
}

void GUIAgitGuildMenu::RefreshNew() const {
  const MissionManager& missions = missionManager();
  // Outside a guild the count is 0 and the missions aren't asked, so the badge stays off.
  const int32_t rewards =
      GuildManager::IsGuildJoin() ? missions.GetRewardPossibleGuildMissionCount(true, true, true) : 0;
  util::SetActiveNew(*goBtnWidgetGuildWidget_, !guild().IsRaidSupportItemRegistered());
  util::SetActiveNew(*goBtnWidgetGuildMission_, rewards > 0, rewards);
  util::SetActiveNew(*goBtnWidgetGuildEmblem_, false);
  util::SetActiveNew(*goBtnWidgetGuildHistory_, false);
  util::SetActiveNew(*goBtnGuildSkin_,
                     GuildManager::IsGuildJoin() && missions.GetRewardPossibleGuildSkinMissionCount() > 0);
  // Stays on until the skin mode has been entered once through this menu; the flag is remembered,
  // so it is not tied to this visit.
  newLook_->setActive(!remembered::guildLooksOpened);
}

void GUIAgitGuildMenu::RefreshDispatch() {
  const auto& info = guild().GuildDispatchInfo;
  const bool isHere = dispatchVisit().isOpen(TimeWindow::withoutEnd);
  goGuildDispatch_->setActive(isHere);
  // Every refresh ends the former wait first. Otherwise repeated replies would pile up waits, and
  // one for an outdated start time could still fire.
  stop("Co_WaitDispatchTime");
  if (isHere)
    showVisit(*info);
  else if (info && now() < info->startTime)
    start(Co_WaitDispatchTime(info->startTime), "Co_WaitDispatchTime");
}

void GUIAgitGuildMenu::showVisit(const GUILD_DISPATCH_INFO& visit) {
  const GUILD_DISPATCH_USER_INFO* const part = dispatches::ownPart();
  // Three things must hold: the visit has reached its reward, the player took part, and has not
  // taken it yet. In any other case the text only says that the dispatch is here.
  const bool hasReward = visit.isReward && part && !part->isReward;
  dispatchText_->setText(text::of(hasReward ? "agit_dispatch_reward" : "agit_dispatch_here"));
  // At the end time the refresh finds the visit closed and hides the whole button.
  lblGuildDispatchTime_.until(visit.endTime, hoursAndMinutes, [this] { RefreshDispatch(); });
}

void GUIAgitGuildMenu::askAboutDispatch() {
  NetworkProcess::Send_CG_GUILD_DISPATCH_INFO();
  NetworkProcess::Send_CG_GUILD_DISPATCH_USER_INFO();
  NetworkProcess::Send_CG_GUILD_DISPATCH_REWARD_INFO();
}

engine::Routine GUIAgitGuildMenu::Co_WaitDispatchTime(int64_t start) {
  // Before the start the button is hidden, so nothing else would bring it up at the right moment
  // if no reply arrives then.
  co_await serverTime(start);
  RefreshDispatch();
}

// --- the check-in

engine::Routine GUIAgitGuildMenu::stamp() {
  // isAsking_ is tested first, so a second tap during a request ends here without asking for a
  // reason of refusal.
  if (isAsking_ || refused(guild().whyNoActivity())) co_return;
  isAsking_ = true;
  const bool isStamped = co_await guild().SendGuildStamp();
  if (isStamped) {
    // Guild and member are fetched again while isAsking_ is still set, so that further taps are
    // ignored until the new check-in is known here.
    co_await guild().SendOwnerGuildInfo();
    co_await guild().SendOwnerInfo();
    PopupManager::ShowToast(
        text::of("GUILD_STAMP_COMPLETE_RENEWAL", hoursAndMinutes(tomorrow() - now()), stampExp()));
  }
  // Cleared after a failure, too; otherwise neither check-in button would react again until the
  // next Initialize.
  isAsking_ = false;
  if (isStamped) owner_->RefreshUI();
}

engine::Routine GUIAgitGuildMenu::takeStampReward() {
  if (isAsking_) co_return;
  isAsking_ = true;
  const bool isPaid = co_await guild().SendGuildStampReward();
  if (isPaid) {
    // The mail list is requested without waiting for it. The member is awaited, because
    // RefreshStampBtn chooses the button from that data.
    NetworkProcess::Send_CG_USER_MAIL_LIST();
    co_await guild().SendOwnerInfo();
    RefreshStampBtn();
    PopupManager::ShowToastID("GUILD_STAMP_REWARD_SUCCESS");
  }
  isAsking_ = false;
}

// --- the other buttons

// The clips turn the button's arrow, so its angle tells whether the menu is unfolded.
void GUIAgitGuildMenu::OnButton_btn_open_close() const {
  // The tolerance absorbs rounding: an angle of 0.000001 counts as unfolded, one of 90 as folded.
  // While a clip is still turning the arrow, the menu therefore counts as folded.
  const bool isUnfolded = std::abs(goBtnOpenClose_->object().angles().z) < 1e-5F;
  util::WaitAnimation(goBtnOpenClose_->object().parent(),
                      isUnfolded ? "lobby_widget_out" : "lobby_widget_in");
}

void GUIAgitGuildMenu::OnButton_btn_skin_change() const {
  if (refused(guild().whyNoActivity())) return;
  // Set only after the check above, so a refused tap leaves the mark of the new looks in place.
  remembered::guildLooksOpened.set(true);
  owner_->enterSkinMode();
}

void GUIAgitGuildMenu::OnButton_btn_guild_dispatch() {
  const auto& info = guild().GuildDispatchInfo;
  if (!info) return;
  // Until the visit reaches its reward, the same button leads to the supplies. From then on it
  // takes the reward.
  if (!info->isReward) return open(PopupType::GUILD_POPUP_SUPPLY);
  // Without a chosen slot the tap does nothing, not even a toast.
  if (!dispatches::chosenSlot()) return;
  const GUILD_DISPATCH_USER_INFO* const part = dispatches::ownPart();
  if (!part) return PopupManager::ShowToastID("str_dispatch_not_reward");
  if (part->isReward) return PopupManager::ShowToastID("str_dispatch_already_reward");
  // Reached only by a member who took part and has not been paid. The reply opens the reward popup
  // in the scene's handler.
  NetworkProcess::Send_CG_GUILD_DISPATCH_REWARD();
}
