/*
 * Fills the lobby's panels about the player from the game's shared state: the owner's record, the
 * tables, the lobby's feeds and the event flags. Each panel ties its taps in created() and
 * rewrites its widgets in Refresh(), so a Refresh can be repeated at will. The membership and
 * gambler panels also refresh themselves when the server's message for them comes in. Two level-up
 * effects hang on shared marks that are used up when read, and the waiting is done by routines
 * which a later Refresh replaces by name.
 */
#include "lobby/hub/info_panels.h"

#include "app/content_records.h"
#include "app/event_states.h"
#include "app/game_global.h"
#include "app/holdings.h"
#include "app/player_status.h"
#include "data/records/rows_attendance.h"
#include "data/records/rows_membership.h"
#include "data/tables/data_manager.h"
#include "data/tables/store_front.h"
#include "engine/clip.h"
#include "items/owned/wallet_rules.h"
#include "items/player_display.h"
#include "lobby/hub/hub_rules.h"
#include "match/entry/match_making.h"
#include "missions/board/mission_manager.h"
#include "missions/duelist/guide_missions.h"
#include "net/messages/lobby.h"
#include "net/messages/membership.h"
#include "platform/front/game_services.h"
#include "platform/sdk/info_settings.h"
#include "rules/duelist_rules.h"
#include "rules/worn_decorations.h"
#include "text/mission_texts.h"
#include "text/string_manager.h"
#include "ui/membership_balloon.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "ui/row_setup.h"

namespace {

const engine::ComponentClass<GUILobbyUserInfo> userInfo{"GUILobbyUserInfo"};
const engine::ComponentClass<GUILobbyGameCenter> gameCenter{"GUILobbyGameCenter"};
const engine::ComponentClass<GUILobbyDuelistPassInfo> passInfo{"GUILobbyDuelistPassInfo"};
const engine::ComponentClass<GUILobbyMissionInfo> missionInfo{"GUILobbyMissionInfo"};
const engine::ComponentClass<GUILobbyMembershipInfo> membershipInfo{"GUILobbyMembershipInfo"};
const engine::ComponentClass<GUILobbyGamblerSeasonInfo> gamblerInfo{"GUILobbyGamblerSeasonInfo"};

// In seconds, like the times it is compared with: with two days left the pass shows its remaining
// time, with four it doesn't.
constexpr int64_t passEndsSoon = 3 * TimeManager::DAY_SEC;

// The level is worked out from the experience at each call, so it follows holdings() without a
// copy to keep up to date.
int32_t gamblerLevel() { return util::GetUserGamblerLevel(holdings().GamblerInfo.gamblerExp); }

// Whether one of the last so many levels had a reward, which has come by mail.
bool hasGiftAmong(int32_t levelsGained) {
  // At level 12 with 3 levels gained, levels 10, 11 and 12 are looked at. At level 2 with 5 gained
  // the start would be -2, so it is raised to 1.
  const int32_t reached = gamblerLevel();
  for (int32_t level = std::max(1, reached - levelsGained + 1); level <= reached; ++level) {
    // A level without a row in the table counts as one without a reward.
    const GAMBLER_INFO* row = tables().GetUserGamblerInfo(level);
    if (row && row->rewardItemInfo.reward_iteminfoID > 0) return true;
  }
  return false;
}

// A mission without progress is not claimable; the test comes first because an empty optional must
// not be dereferenced.
bool isClaimable(const std::optional<USER_MISSION_INFO>& progress, int64_t target) {
  return progress && progress->isClaimable(target);
}

}  // namespace

// --- the player

void GUILobbyUserInfo::created() {
  hub::onTap(*vipButton_, opensPopup(PopupType::VIP));
  // The flag and the pin button take turns in showing, so both lead to the same popup.
  for (const auto* emblem : {&goNationalFlag_, &goPinButton_})
    hub::onTap(**emblem, opensPopup(PopupType::POPUP_DECORATE_INVENTORY));
}

void GUILobbyUserInfo::Refresh() {
  const USER_INFO& owner = global().OwnerInfo;
  lblNick_->setText(owner.nickName.str());
  // A membership takes precedence: the VIP grade is hidden from members even when they have VIP
  // info.
  const bool showsVip = global().curUserVipInfo && !util::HasMembership();
  texVipGrade_->object().setActive(showsVip);
  if (showsVip) texVipGrade_->setPath(StringManager::GetTextureNameVIP());
  util::SetNationalFlagOrPinButton({goNationalFlag_, texNationalFlag_}, {goPinButton_, texPinButton_},
                                   owner.mcc, ownDecoration(Define::DECO_TYPE::PIN_BUTTON));
  lblLevel_->setText(std::to_string(global().GetMyLevel()));
  // Without a ratio the gauge stands at 0 and a fixed text takes the place of the percentage. The
  // percentage is cut off, not rounded: 0.567 gives "56%".
  const std::optional<double> ratio = hub::experienceRatio();
  prgExp_->setValue(float(ratio.value_or(0)));
  lblExp_->setText(ratio ? std::to_string(int(*ratio * 100)) + "%" : text::of("lobby_exp"));
  // The mark needs both a level-up and a player who hasn't yet visited that content, so a visit
  // alone puts it out.
  newGO_->setActive(isMarked(Mark::levelUp) && !hub::wasVisited(hub::Content::LEVEL_UP));
}

// --- the store's services

void GUILobbyGameCenter::created() {
  hub::onTap(*goBtnGoogle_, [this] { OnButton_btn_google(); });
  hub::onTap(*achievements_, GPGSController::ShowAchievement);
  hub::onTap(*leaderboard_, GPGSController::ShowLeaderBoard);
}

void GUILobbyGameCenter::Refresh() {
  constexpr int32_t marketsWithoutThem[] = {Market::ONESTORE, Market::AMAZON};
  // The button shows in every market except the two listed, for which the count is 1.
  goBtnGoogle_->setActive(
      std::ranges::count(marketsWithoutThem, Brevant::TesslyInfoSettings::TESSLY_CLIENT_SDK_MARKET) == 0);
}

void GUILobbyGameCenter::OnButton_btn_google() {
  // Without a login the tap only starts one; the two buttons behind it slide out at a later tap.
  if (!GPGSController::IsLogin()) return GPGSController::Login();
  if (const auto player = goBtnGoogle_->get<engine::ClipPlayer>())
    player->play(goBtnGoogleMore_->active() ? "gamecnter_and_out" : "gamecenter_and_in");
}

// --- the duelist pass

void GUILobbyDuelistPassInfo::created() {
  hub::onTap(*newGo_, [] {
    // Asked again at the tap, since the pass may have ended after the last Refresh showed the
    // button.
    if (!hub::canShowDuelistPass()) return PopupManager::ShowToastID("duelist_pass_stop_alert_desc");
    global().ChangeScene(GameGlobal::SCENE::SCENE_DUELIST_PASS);
  });
}

void GUILobbyDuelistPassInfo::Refresh() {
  using namespace ExtensionDefine;
  object().setActive(hub::canShowDuelistPass());
  // The hierarchy is asked, not only this object, so a hidden parent also ends the Refresh here.
  // The level-up flag below is then left for a later one.
  if (!object().activeInHierarchy()) return;
  const USER_DUELIST_INFO& user = duelistPass().UserDuelistInfo;
  util::SetActiveNew(*newGo_, CanReceiveRewardAll(user));
  levelLabel_->setText("Lv" + std::to_string(user.level));
  pointLabel_->setText(text::format("{0}/{1}", GetShownPoint(user), GetNextPoint(user)));
  progressBar_->setValue(GetPointValue01(user));

  // The exchange runs first and clears the flag whatever the second condition says. A level-up
  // noticed outside a game of the pass is therefore dropped, not celebrated later.
  if (std::exchange(eventStates().isDuelistPassLevelUp, false) && matchMaking().isDuelistPassStartGame)
    restart(hub::celebrate(particleGo_), "ShowLevelUpEffect");
  restart(UpdateResetTimeCo(), "UpdateResetTimeCo");
}

engine::Routine GUILobbyDuelistPassInfo::UpdateResetTimeCo() {
  // The end is read anew about three times a second, so a changed schedule is followed without a
  // restart. The routine finishes by itself once the end has passed.
  while (now() <= hub::duelistPassEnd()) {
    const int64_t end = hub::duelistPassEnd();
    resetTimeLabel_->object().setActive(end - now() <= passEndsSoon);
    resetTimeLabel_->setText(util::GetDuelistPassResetTimeText(hub::timeUntil(end)));
    co_await engine::seconds(0.34);
  }
}

// --- the mission

void GUILobbyMissionInfo::created() {
  hub::onTap(*link_, [this] { OnButton_btn_guide_mission(); });
}

void GUILobbyMissionInfo::Refresh() {
  const LobbyFeeds& feeds = lobbyFeeds();
  const bool hasWeekMission = feeds.weekMission && feeds.weekProgress;
  link_->setActive(feeds.guideMission || hasWeekMission);
  // A guide mission comes before that of the week. Only a newbie's guide with a row shows its own
  // description and progress; other guides get the general title, and a newbie's guide without a
  // row is never shown as claimable.
  if (const auto& guide = feeds.guideMission) {
    if (const DUELIST_GUIDE_MISSION_INFO* row = guide->isForNewbies ? guide->newbieRow : nullptr)
      return UpdateGuideMissionText(MissionInfoHelper::Description(ExtensionDefine::ToMissionInfo(*row)),
                                    isClaimable(guide->progress, row->arg1));
    return UpdateGuideMissionText(text::of("duelist_guide"),
                                  !guide->isForNewbies && util::CanReceiveRewardGuideMission());
  }
  // Having no week mission means "all clear" only after both the definitions and the player's list
  // have arrived; before that it means "loading".
  const bool isKnown = missionManager().hasCommonDefinitions() && missionManager().HasAllUserMissionList;
  if (!hasWeekMission)
    return UpdateGuideMissionText(text::of(isKnown ? "WEEK_MISSION_ALL_CLEAR" : "loading"), false);
  // The same target fills the text and decides whether the reward can be claimed, so the two can't
  // disagree.
  const int64_t target = feeds.weekMission->complete.value;
  std::string title = text::of(feeds.weekMission->mission_desc, target);
  std::ranges::replace(title, '\n', ' ');
  UpdateGuideMissionText(title, isClaimable(feeds.weekProgress, target));
}

// Exactly one of the link's two labels shows, whatever the last call left behind.
void GUILobbyMissionInfo::UpdateGuideMissionText(std::string_view title, bool claimable) {
  hub::show(*link_, "Label", !claimable);
  hub::show(*link_, "Label_Reward", claimable);
  lblGuideMissionTitle_->setText(title);
}

void GUILobbyMissionInfo::OnButton_btn_guide_mission() {
  // The same precedence as in Refresh, so the tap opens what the title names. With neither a guide
  // nor progress for the week, it does nothing.
  if (const auto& guide = lobbyFeeds().guideMission) return guide->show([] { marksChanged()(); });
  if (const auto& progress = lobbyFeeds().weekProgress)
    PopupManager::ShowPopupEx({.popupType = PopupType::WEEKLY_GUIDE_MISSION, .arg = *progress});
}

// --- the membership

void GUILobbyMembershipInfo::created() {
  hub::onTap(*iconRoot_, opensPopup(PopupType::MEMBERSHIP_INFO));
  on<P_GC_USER_MEMBERSHIP_INFO>(*this, [this](const P_GC_USER_MEMBERSHIP_INFO&) { Refresh(); });
}

void GUILobbyMembershipInfo::Refresh() {
  // The row stays null both without a membership and when the table lacks the class; either way
  // the icon is hidden.
  const MEMBERSHIP_INFO* row =
      util::HasMembership() ? tables().GetMembershipInfo(global().UserMembershipInfo.classType) : nullptr;
  iconRoot_->setActive(row != nullptr);
  if (row) util::showClassIcon(*membershipIcon_, *row);
}

// --- the gambler season

void GUILobbyGamblerSeasonInfo::created() {
  hub::onTap(*button_, opensPopup(PopupType::LOBBY_GAMBLER_INFO));
  on<P_GC_USER_GAMBLER_LEVEL_UP>(*this, [this](const P_GC_USER_GAMBLER_LEVEL_UP&) { Refresh(); });
}

void GUILobbyGamblerSeasonInfo::Refresh() {
  // Every Refresh replaces a waiting routine. No levels are lost by that, as the count stays in
  // the feeds until the wait is over.
  restart(ShowLevelUpEffect(), "ShowLevelUpEffect");
  lblSeason_->setText(text::of("GAMBLER_SEASON"));
  lblLevel_->setText("Lv " + std::to_string(gamblerLevel()));
}

engine::Routine GUILobbyGamblerSeasonInfo::ShowLevelUpEffect() {
  // The count is -1 once it has been used, so a further Refresh ends here and doesn't celebrate
  // twice.
  if (lobbyFeeds().gamblerLevelUp < 1) co_return;
  // Nobody is there to close a popup during a series of automatic matches.
  co_await engine::until([] { return holdings().levelUp <= 0 && !global().IsAutoMatch(); });
  co_await util::CoWaitPopup();
  const int32_t gained = std::exchange(lobbyFeeds().gamblerLevelUp, -1);  // not before: a refresh begins anew
  // The effect follows with or without a reward; only this message depends on one.
  if (hasGiftAmong(gained)) PopupManager::ShowPopupEx({.message = text::of("gambler_LV_reward_Ok")});
  start(hub::celebrate(goEffLevelUp_));
}
