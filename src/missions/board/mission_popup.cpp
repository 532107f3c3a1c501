/*
 * Runs the mission window: its tabs, the rows in each, the reward for finishing a whole set, and
 * the purchase of further sets. MissionManager holds the missions and their progress, and the
 * window only reads from it. News from the manager, from server messages and from the passing of
 * time lead to Refresh(), which builds the current tab's list anew with MakeList(). Claims go out
 * as requests, and their replies come back through the listeners set up in OnInitialized(). The
 * reward for a whole set is claimed without a tap, as soon as the manager reports it as waiting.
 */
#include "missions/board/mission_popup.h"

#include "app/game_global.h"
#include "app/lobby_requests.h"
#include "app/patch_version.h"
#include "app/player_status.h"
#include "app/soft_restart.h"
#include "commerce/shared/mall_requests.h"
#include "core/dates.h"
#include "core/saved.h"
#include "core/sound_manager.h"
#include "core/time_manager.h"
#include "core/time_window.h"
#include "data/records/define.h"
#include "data/records/rows_ads.h"
#include "data/records/rows_item.h"
#include "data/records/rows_shop.h"
#include "data/tables/data_manager.h"
#include "items/icons/alltype_icon.h"
#include "items/owned/account_updates.h"
#include "items/owned/mailbox.h"
#include "items/purchase_dialogs.h"
#include "items/reward_toasts.h"
#include "items/wallet_checks.h"
#include "missions/board/level_package.h"
#include "missions/board/verified_email.h"
#include "missions/shared/reward_panel.h"
#include "net/messages/missions.h"
#include "net/messages/offers.h"
#include "session/ads_manager.h"
#include "session/keep_alive.h"
#include "text/mission_texts.h"
#include "text/string_manager.h"
#include "tuning/craft/complete_items.h"
#include "ui/awaited_motions.h"
#include "ui/gui_manager.h"
#include "ui/kit.h"
#include "ui/membership_renewal.h"
#include "ui/popup_types.h"
#include "ui/scene_message_ex.h"
#include "ui/yes_no_dialog.h"
#include "widgets/texture.h"

using Type = Define::USER_MISSION_TYPE;
using Category = Define::MISSION_CATEGORY;
using Log = Define::MISSION_LOG_TYPE;
using Mission = MissionManager::Mission;
using Missions = MissionManager::Missions;
using Window = POPUP_common_popup_mission;

namespace {

const Popup<Window> popup{"POPUP_common_popup_mission"};

// One prefab serves the rows of all five lists; the level package draws its own page.
constexpr const char* row = "Prefab/COMMON_POPUP_MISSION_LIST";

bool isLink(const MissionInfo& mission) {
  return mission.mission_category == Category::MC_LINK ||
         mission.mission_category == Category::MC_SPECIAL_LINK;
}
// Contents missions form chains as links do, but only links count as links for the rows and for
// the split of bought parts.
bool isChained(const MissionInfo& mission) {
  return isLink(mission) || mission.mission_category == Category::MC_CONTENTS;
}

using ChainPlace = std::pair<int32_t, int32_t>;
// Pairs compare by group first and then by step, so (1, 3) comes before (2, 1).
ChainPlace chainPlace(const MissionInfo& mission) {
  return {mission.mission_group, mission.mission_groupseq};
}

// A billing promotion is listed even before the player has progress in it.
bool isListed(const MissionInfo& mission) {
  // Other missions follow the manager's validity rule. A promotion needs only an open time window
  // and a reward not yet taken.
  const MissionManager& missions = missionManager();
  if (!mission.IsBillingPromotion()) return missions.IsValidMission(mission);
  return !missions.rval(mission) &&
         TimeWindow{missions.start_time(mission), missions.end_time(mission)}.isOpen(TimeWindow::withoutEnd);
}

// isAtGoal is negated because false sorts before true, which puts finished missions first. AddList
// keeps the first mission it meets of a group, so this order decides which one is shown.
void sortChains(Missions& missions) {
  std::ranges::stable_sort(missions, {}, [](const Mission& one) {
    return std::pair(!missionManager().isAtGoal(*one), chainPlace(*one));
  });
}

// Of a chain only the first mission that remains is listed.
void AddList(std::vector<MissionEntry>& list, const Missions& missions, MissionEntry::TYPE type) {
  // Looks for an earlier mission of the group in the list itself, not in the input. A step that
  // was turned down is not in the list, so the next step of its group can still take the place.
  for (const Mission& mission : missions) {
    const bool isLater = isChained(*mission) && std::ranges::any_of(list, [&](const MissionEntry& one) {
                           return one.mission && one.mission->mission_group == mission->mission_group &&
                                  isChained(*one.mission);
                         });
    // The download has a row of its own until it can be claimed.
    const bool isDownload =
        mission->complete.key == Log::MLT_ADDITIONAL_BUNDLE && !missionManager().CanReceive(*mission);
    if (isLater || isDownload || !isListed(*mission)) continue;
    // The count includes the mission itself, so a contents mission that stands alone gives 1 and
    // has no next.
    const bool hasNext = mission->mission_category == Category::MC_CONTENTS &&
                         std::ranges::count_if(missions, [&](const Mission& other) {
                           return other->mission_group == mission->mission_group;
                         }) > 1;
    // The row is marked as a link also when it is a contents mission with further steps in its
    // group.
    list.push_back({.type = type, .mission = mission, .isLink = isLink(*mission) || hasNext});
  }
}

// The download stands first, then the adverts, then the missions: what is done before what is not.
void SortMission(std::vector<MissionEntry>& list) {
  // The order of these names is the order of the rows, since they are compared as numbers.
  enum { download, advert, others };
  const auto kindOf = [](const MissionEntry& entry) {
    if (entry.type == MissionEntry::DOWNLOAD) return download;
    return entry.type == MissionEntry::ADS ? advert : others;
  };
  // Builds the key to sort by. Missions at their goal come first, then the higher display_order,
  // which is negated so that 5 (-5) precedes 2 (-2), then the earlier end; key and chain place
  // settle ties.
  const auto place = [&](const MissionEntry& entry) {
    const Mission& one = entry.mission;
    const int kind = kindOf(entry);
    // A download row may have no mission, so the kind is checked before the pointer is used. Rows
    // of the same kind get equal keys here, and the stable sort leaves them in the order they were
    // added.
    if (kind != others || !one)
      return std::tuple(kind, false, 0, int64_t{0}, MissionPrimaryKey(), ChainPlace());
    return std::tuple(kind, !missionManager().isAtGoal(*one), -one->display_order,
                      missionManager().end_time(*one), one->key(), chainPlace(*one));
  };
  std::ranges::stable_sort(list, {}, place);
}

// The first of a set that may still be watched.
void addAdvert(std::vector<MissionEntry>& list, std::span<const int32_t> types) {
  // Adds one row at most. A type qualifies if it can be watched now, has a row in the tables and
  // has repeats left; the order within types is the order of preference.
  const auto type = std::ranges::find_if(types, [](int32_t one) {
    return AdsManager::CanAds(one) && tables().GetAdsInfo(one) && !tables().IsAdsMaxRepeatCount(one);
  });
  if (type != types.end())
    list.push_back({.type = MissionEntry::ADS, .mission = {}, .advertisingType = *type});
}

// The reward that belongs to the download, as long as it has no progress yet. Null means the
// download is offered without one.
Mission downloadMission() {
  const MissionManager& missions = missionManager();
  for (const Mission& mission : missions.GetMissionList({Category::MC_EVENT}))
    if (mission->complete.key == Log::MLT_ADDITIONAL_BUNDLE && missions.cval(*mission) == 0 &&
        missions.IsValidMission(*mission))
      return mission;
  return nullptr;
}

}  // namespace

// page is the path of the tab's content, so the same panel works for the weekly and the bought
// missions. date and remain sit on the same label: the countdown writes over whatever text is
// there.
Window::MainReward::MainReward(Window* popup, const std::string& page)
    : root(popup, page + "/reward"),
      complete(popup, page + "/reward/complete"),
      icon(popup, page + "/reward/item/PI_ICON"),
      effectReceived(popup, page + "/reward/item/Sprite/eff_reward_get"),
      effectWaiting(popup, page + "/reward/item/Sprite/eff_reward_icon"),
      effectProgress(popup, page + "/reward/graph/eff_reward_graph"),
      date(popup, page + "/reward/lbl_date"),
      desc(popup, page + "/reward/lbl_desc"),
      percent(popup, page + "/reward/graph/label"),
      remain(popup, page + "/reward/lbl_date"),
      bar(popup, page + "/reward/graph") {}

// Every node's path carries the day, counted from 1. The last two nodes before the new mark lie
// under closed and tell apart why a day is closed.
Window::DayTab::DayTab(Window* popup, int32_t day)
    : root(popup, text::format("list_box_weekly_mission/tab/day{0}", day)),
      on(popup, text::format("list_box_weekly_mission/tab/day{0}/on", day)),
      off(popup, text::format("list_box_weekly_mission/tab/day{0}/off", day)),
      closed(popup, text::format("list_box_weekly_mission/tab/day{0}/off-02", day)),
      closedYet(popup, text::format("list_box_weekly_mission/tab/day{0}/off-02/Label", day)),
      closedForever(popup, text::format("list_box_weekly_mission/tab/day{0}/off-02/Sprite", day)),
      isNew(popup, text::format("list_box_weekly_mission/tab/day{0}/new", day)) {}

Window::POPUP_common_popup_mission()
    : tabs_(this, {{MissionTab::COMMON, "Tab/btn_nomal_mission", "list_box_nomal_mission"},
                   {MissionTab::PERIOD, "Tab/btn_weekly_mission", "list_box_weekly_mission"},
                   {MissionTab::PURCHASE, "Tab/btn_buy_mission", "list_box_buy_mission"},
                   {MissionTab::LEVEL_UP_PACKAGE, "Tab/btn_level_mission", "list_box_level_mission"},
                   {MissionTab::CONTENTS, "Tab/btn_contents_mission", "list_box_contents_mission"},
                   {MissionTab::MEMBERSHIP, "Tab/btn_Membership_mission", "list_box_Membership_mission"}}),
      common_(this, "list_box_nomal_mission/ScrollView", row),
      period_(this, "list_box_weekly_mission/ScrollView", row),
      purchase_(this, "list_box_buy_mission/ScrollView", row),
      contents_(this, "list_box_contents_mission/ScrollView", row),
      membership_(this, "list_box_Membership_mission/ScrollView", row) {
  // Day 1 lands at index 0, which is why the rest of the code reads days_[day - 1].
  for (int32_t day = 1; day <= TimeManager::WEEK_DAY; ++day) days_.emplace_back(this, day);
}

// --- opening and closing

void Window::OnInitialized() {
  // The day, the buttons, the listeners and the two hooks of tabs_ are in place before the first
  // tab is opened, because opening may refresh the lists and send a claim straight away.
  PopupWith::OnInitialized();
  InitBack([this] { OnButton_btn_close(); });
  levelUpPackage_ = levelPage_->getOrAdd<Mission_LevelUpPackage>();
  start(watchLevelSale());
  periodDayNum_ = missionManager().GetTodaysDayNumOfPeriod();
  bindButtons();
  listenToNews();
  showOfferedTabs();
  tabs_.whyNot = [this](MissionTab tab) { return whyNot(tab); };
  tabs_.opened = [this](MissionTab) {
    Refresh();
    SendReceiveMainRewardIfPossible();
  };
  SoundManager::PlayEffect("Sound/Voice_Lobby_CheckMission");
  // Any argument at all leads to the level package; its content is not looked at.
  tabs_.open(arg() ? MissionTab::LEVEL_UP_PACKAGE : defaultTab());
  askForEmail(web::unlocked);
  AdsManager::Send_CG_ADVERTISING_LIST();  // they count matches, too
  // The tutorial runs only if the contents tab came up, the player is a newcomer and nothing is
  // saved under its key yet.
  if (tabs_.isOpen(MissionTab::CONTENTS) && util::IsNewbieStampUser() &&
      !Saved<bool>("tutorial_newbie_guide_mission").exists())
    if (auto* scene = SceneMessageEx::current()) scene->ProcessTutorialLocal("tutorial_newbie_guide_mission");
}

void Window::bindButtons() {
  // day is captured by value, so each button keeps its own number after the loop has moved on.
  for (int32_t day = 1; day <= std::ssize(days_); ++day)
    items::onTap(*days_[day - 1].root, *this, [this, day] {
      // Whether a day may be chosen is read from what showDays() last displayed.
      if (days_[day - 1].closed->active()) return;
      periodDayNum_ = day;
      Refresh();
    });
  items::onTap(*buy_, *this, [this] { start(ProcessShopPurchase(), "ProcessShopPurchase"); });
  items::onTap(*membershipPopupBtn_, *this, [this] {
    PopupManager::ShowPopupEx({.popupType = PopupType::MEMBERSHIP_INFO});
    Close();
  });
}

// Every way the content can change is tied to a refresh here. The listeners belong to this window.
void Window::listenToNews() {
  listen(missionManager().changed, &Window::Refresh);
  // Catches changes no message announces, such as a mission that runs out while the window is
  // open.
  listen(engine::changesOf([this] { return shown(); }), &Window::Refresh);
  listen(engine::changesOf([] { return global().userStampInfo.type; }), [this] {  // their weeks may be over
    showOfferedTabs();
    // If the tab under the player's eyes is no longer offered, another has to be opened, or the
    // window would stay on a page without a button.
    if (tabs_.isOpen(MissionTab::CONTENTS) && !util::CanContentsMission()) tabs_.open(defaultTab());
  });
  listen(accountUpdates().mailReceived, [] { completeItems().RefreshAll(); });
  util::closeWhenMembershipRenews(*this, [this] { OnButton_btn_close(); });
  on<P_GC_ADVERTISING_LIST>(*this, [this](const P_GC_ADVERTISING_LIST&) { Refresh(); });
  // Progress messages only matter here for a restart that is waiting; the rows follow the
  // manager's own signal.
  on<P_GC_INSERT_USER_MISSION>(*this, [this](const P_GC_INSERT_USER_MISSION&) { onProgress(); });
  on<P_GC_UPDATE_USER_MISSION>(*this, [this](const P_GC_UPDATE_USER_MISSION&) { onProgress(); });
  on<P_GC_UPDATE_ADVERTISING>(*this, [this](const P_GC_UPDATE_ADVERTISING&) {
    onProgress();
    Refresh();
  });
  on<P_GC_USE_ADVERTISING>(*this, [this](const P_GC_USE_ADVERTISING&) { Refresh(); });
  // A purchase is confirmed by one of two messages, this one or the next; both end in the same
  // celebration.
  on<P_GC_BUY_ITEM_PACKAGE>(*this, [this](const P_GC_BUY_ITEM_PACKAGE&) {
    Refresh();
    start(Co_DirectionBuyPurchase(), "direction");
  });
  on<P_GC_UPDATE_IAP_INFO>(*this, [this](const P_GC_UPDATE_IAP_INFO&) {
    Refresh();
    start(Co_DirectionBuyPurchase(), "direction");
  });
  on<P_GC_REWARD_USER_MISSION>(*this, [this](const P_GC_REWARD_USER_MISSION& reply) {
    // The part just rewarded may have been the last one missing, so the reward for the whole set
    // is tried after each reply.
    SendReceiveMainRewardIfPossible();
    const int32_t type = reply.userMissionInfo.mission_type;
    // Only the main mission of a set gets the final scene; the parts pass by.
    if (type == Type::MT_PURCHASE_MAIN || type == Type::MT_PERIOD_MAIN)
      start(Co_DirectionFinalReward(type == Type::MT_PURCHASE_MAIN), "direction");
  });
}

void Window::askForEmail(bool isLock) {
  // Remembered before the request, because the reply overwrites the state. The toast is for the
  // change alone: someone verified earlier must not see it at each opening.
  const bool wasVerified = gameState<VERIFY_EMAIL>().verified != 0;
  WebNetworkMgr::SendVerifiedEmail(
      [self = engine::Ref<Window>(this), wasVerified](const auto&) {
        // The reply may arrive after the window was closed or destroyed. self notices both, where
        // a plain this would dangle.
        if (!self || !self->isOpen()) return;
        self->Refresh();
        self->SendReceiveMainRewardIfPossible();
        const VERIFY_EMAIL& email = gameState<VERIFY_EMAIL>();
        // An itemType of 0 means there is no reward to show.
        if (!wasVerified && email.verified != 0 && email.itemType != 0)
          util::ShowMissionRewardToast(REWARD_ITEM_INFO{email.itemType, email.itemInfoID, email.itemValue});
      },
      isLock);
}

// The player may have verified the address in the browser meanwhile.
void Window::paused(bool isPause) {
  // Runs on the return to the game, not on leaving it, and stops asking once the address is
  // verified.
  if (!isPause && isOpen() && gameState<VERIFY_EMAIL>().verified == 0) askForEmail(web::locked);
}

// When the sale of the level package ends, this popup closes, whichever tab is open.
engine::Routine Window::watchLevelSale() {
  // Without a running sale there is nothing to watch. Going on would fall through the loop and
  // close the window at once.
  if (!util::IsLevelUpPackageNewBie()) co_return;
  while (util::IsLevelUpPackageNewBie() && !util::IsLevelUpPackagePurchase()) co_await engine::seconds(0.34F);
  // The loop also ends with a purchase, and then the window stays open.
  if (util::IsLevelUpPackagePurchase()) co_return;
  PopupManager::ShowToastID("level_sell_deadline_alert");
  // Closes the same way as the button does, so the server gets its notice here too.
  OnButton_btn_close();
}

void Window::OnButton_btn_close() {
  // The button, the back key, the end of the sale and a membership renewal all lead here, so a
  // second call must not send the notice again.
  if (!isOpen()) return;
  Close();
  // One notice per closing. It names the purchase list if that tab was shown at some time while
  // the window was open, even if another tab is open now.
  missionManager().Send_CG_NOTICE_USER_MISSION(purchaseMissionShown_ ? Log::MLT_SHOW_MT_PURCHASE_LIST
                                                                     : Log::MLT_SHOW_MT_MISSION_LIST);
}

void Window::showOfferedTabs() {
  const bool hasContents = util::CanContentsMission();
  if (hasContents)
    tabs_.button(MissionTab::CONTENTS)
        .SetLabel(text::of(util::IsNewbieStampUser() ? "contents_mission" : "contents_mission_retrun"));
  tabs_.button(MissionTab::CONTENTS)._Go->setActive(hasContents);
  tabs_.button(MissionTab::LEVEL_UP_PACKAGE)._Go->setActive(util::CanLevelUpPackage());
  // After buttons have been hidden or shown, the strip has to close the gaps.
  tabStrip_->reposition();
}

// --- tabs

MissionTab Window::defaultTab() const {
  // Picks the first tab with something to claim, in the order contents, common, level package,
  // period, membership. The purchase tab is never chosen. With nothing to claim it is contents if
  // offered, otherwise common.
  const bool hasContents = util::CanContentsMission();
  if (hasContents && IsNew(MissionTab::CONTENTS)) return MissionTab::CONTENTS;
  if (IsNew(MissionTab::COMMON)) return MissionTab::COMMON;
  if (IsNew(MissionTab::LEVEL_UP_PACKAGE)) return MissionTab::LEVEL_UP_PACKAGE;
  // The main mission is checked as well, since whyNot() refuses the tab without one.
  if (missionManager().GetPeriodMainMission() && IsNew(MissionTab::PERIOD)) return MissionTab::PERIOD;
  if (IsNew(MissionTab::MEMBERSHIP)) return MissionTab::MEMBERSHIP;
  return hasContents ? MissionTab::CONTENTS : MissionTab::COMMON;
}

// True if the tab has at least one reward to claim. Refresh() uses it for the marks on the buttons
// and defaultTab() for its choice, so the two agree.
bool Window::IsNew(MissionTab tab) const {
  const MissionManager& missions = missionManager();
  switch (tab) {
    case MissionTab::COMMON:
      return missions.GetRewardPossibleMissionCount() > 0;
    case MissionTab::PERIOD:
      return missions.GetRewardPossiblePeriodMissionCount(MissionManager::allDays) > 0;
    case MissionTab::PURCHASE:
      return missions.GetRewardPossiblePurchaseMissionCount() > 0;
    case MissionTab::LEVEL_UP_PACKAGE:
      return util::GetCanReceiveLevelUpPackageReward() > 0;
    case MissionTab::CONTENTS:
      return missions.GetContentsMissionRewardPossibleMissionCount() > 0;
    case MissionTab::MEMBERSHIP:
      return missions.GetMembershipMissionRewardPossibleMissionCount() > 0;
  }
  return false;
}

// An empty Refusal lets the tab open. Only two tabs can be refused: purchase without any main
// mission, and period without a current one.
Refusal Window::whyNot(MissionTab tab) const {
  const MissionManager& missions = missionManager();
  const bool isClosed =
      (tab == MissionTab::PURCHASE && missions.GetMissionList(Type::MT_PURCHASE_MAIN).empty()) ||
      (tab == MissionTab::PERIOD && !missions.GetPeriodMainMission());
  return isClosed ? Refusal::toast("mission_limit_1") : Refusal();
}

// Null for the level package, which has no rows; callers must check.
Rows<ITEM_common_popup_mission_list>* Window::rowsOf(MissionTab tab) {
  switch (tab) {
    case MissionTab::COMMON:
      return &common_;
    case MissionTab::PERIOD:
      return &period_;
    case MissionTab::PURCHASE:
      return &purchase_;
    case MissionTab::CONTENTS:
      return &contents_;
    case MissionTab::MEMBERSHIP:
      return &membership_;
    default:
      return nullptr;
  }
}

// --- what a tab shows

std::vector<MissionEntry> Window::MakeList() const {
  // Builds the whole list anew and changes nothing, which matters because shown() calls it too,
  // merely to compare.
  const MissionManager& missions = missionManager();
  std::vector<MissionEntry> list;
  switch (tabs_.current()) {
    case MissionTab::COMMON: {
      for (const MissionManager::AdvertSet& adverts : MissionManager::advertSets()) addAdvert(list, adverts);
      AddList(list, missions.GetCommonMissionList(), MissionEntry::NORMAL);
      // The row is added even when downloadMission() finds no mission; the tap then restarts
      // without a report.
      if (util::CanAdditionalVersion())
        list.push_back({.type = MissionEntry::DOWNLOAD, .mission = downloadMission()});
      // Sorting has to come before AddList, which takes the first mission of each group.
      Missions chains = missions.GetCommonChainList();
      sortChains(chains);
      AddList(list, chains, MissionEntry::NORMAL);
      break;
    }
    case MissionTab::PERIOD:
      AddList(list, missions.GetPeriodMissionList(periodDayNum_), MissionEntry::PERIOD);
      break;
    case MissionTab::PURCHASE: {
      // Before a purchase the list stays empty, and showPurchase() puts the banner in its place.
      if (!missions.IsProgressingPurchaseMission()) return list;
      Missions parts = allParts(), chains;
      // The links are copied out before they are erased from parts, so each part ends up in
      // exactly one of the two lists.
      std::ranges::copy_if(parts, std::back_inserter(chains),
                           [](const Mission& part) { return isLink(*part); });
      std::erase_if(parts, [](const Mission& part) { return isLink(*part); });
      sortChains(chains);
      AddList(list, parts, MissionEntry::PERIOD);
      AddList(list, chains, MissionEntry::PERIOD);
      break;
    }
    case MissionTab::CONTENTS:
      // Without a current contents mission the tab is empty, the advert included.
      if (const Mission current = util::GetContentsMissionInfo()) {
        const int32_t advert = util::contentsMissionAdvert(current->contents.eUserType);
        addAdvert(list, {&advert, 1});
        AddList(list, missions.GetContentsMissionList(), MissionEntry::NORMAL);
      }
      break;
    case MissionTab::MEMBERSHIP:
      AddList(list, missions.GetMembershipMissionList(), MissionEntry::NORMAL);
      break;
    default:
      break;
  }
  SortMission(list);
  // Put in after the sort, so it stays above the download and the adverts.
  if (tabs_.isOpen(MissionTab::COMMON) && gameState<VERIFY_EMAIL>().verified == 0)
    list.insert(list.begin(), {.type = MissionEntry::VERIFY_EMAIL, .mission = {}});
  return list;
}

// What changes with the time alone.
std::vector<MissionPrimaryKey> Window::shown() const {
  // The first key is no mission: it carries today's day number, so that a new day is noticed even
  // if the rows stay the same. Rows without a mission leave no key, and their changes come by
  // other listeners.
  std::vector<MissionPrimaryKey> keys{{0, missionManager().GetTodaysDayNumOfPeriod()}};
  for (const MissionEntry& entry : MakeList())
    if (entry.mission) keys.push_back(entry.mission->key());
  return keys;
}

// The single place that brings the window in line with the manager; it may be called at any time
// and as often as needed. If day 5 was chosen and a new week stands at day 1, the choice drops to
// 1, and this happens before any list is built from it.
void Window::Refresh() {
  // A new week may begin under the open window; its later days are still closed.
  if (missionManager().GetPeriodMainMission())
    periodDayNum_ = std::min(periodDayNum_, missionManager().GetTodaysDayNumOfPeriod());
  for (const MissionTab tab : {MissionTab::COMMON, MissionTab::PERIOD, MissionTab::PURCHASE,
                               MissionTab::LEVEL_UP_PACKAGE, MissionTab::CONTENTS, MissionTab::MEMBERSHIP})
    tabs_.mark(tab, IsNew(tab));
  // The level package has no rows and is refreshed further down.
  if (auto* rows = rowsOf(tabs_.current())) rows->update(MakeList());
  const MissionManager& missions = missionManager();
  // Points to a set that could be bought, but not while one is still running.
  gradeEffect_->setActive(missions.CanBuyPurchaseMission() && !missions.IsProgressingPurchaseMission());
  if (tabs_.isOpen(MissionTab::PERIOD)) showDays();
  // Both tabs share the panel logic for the reward of a whole set.
  if (tabs_.isOpen(MissionTab::PERIOD) || tabs_.isOpen(MissionTab::PURCHASE)) RefreshReward();
  if (tabs_.isOpen(MissionTab::PURCHASE)) showPurchase();
  if (tabs_.isOpen(MissionTab::LEVEL_UP_PACKAGE)) levelUpPackage_->Refresh();

  const bool isForMembers = tabs_.isOpen(MissionTab::MEMBERSHIP);
  membershipPopupBtn_->setActive(isForMembers);
  eventBtn_->setActive(!isForMembers);
  locked_->setActive(isForMembers && !hasMemberMissions());
}

void Window::showDays() {
  const MissionManager& missions = missionManager();
  const int32_t today = missions.GetTodaysDayNumOfPeriod();
  for (int32_t day = 1; day <= std::ssize(days_); ++day) {
    DayTab& tab = days_[day - 1];
    const bool hasMissions = !missions.GetPeriodMissionList(day).empty(), isChosen = day == periodDayNum_;
    // A day opens when it has missions and has been reached. Exactly one of on, off and closed is
    // shown for each day. With missions on days 1, 2 and 4, and today being day 2, the first two
    // are open.
    const bool isOpen = hasMissions && day <= today;
    tab.on->setActive(isChosen);
    tab.off->setActive(!isChosen && isOpen);
    tab.closed->setActive(!isChosen && !isOpen);
    // In that example day 4 shows the label, since its missions are still to come, and day 3 the
    // sprite, since it has none.
    tab.closedYet->setActive(hasMissions);
    tab.closedForever->setActive(!hasMissions);
    tab.isNew->setActive(day <= today && missions.GetRewardPossiblePeriodMissionCount(day) > 0);
  }
  periodEmpty_->setText(text::of("mission_day_empty", periodDayNum_));
}

// --- the reward for all parts of a mission

Mission Window::mainMission() const {
  // The open tab decides which set is meant; tabs other than period and purchase have none, and
  // the result is null.
  if (tabs_.isOpen(MissionTab::PERIOD)) return missionManager().GetPeriodMainMission();
  if (!tabs_.isOpen(MissionTab::PURCHASE)) return nullptr;
  // The player's privileges name the set that was bought last.
  return missionManager().GetPurchaseMainMission(global().privilegeInfo.purchase_mission);
}

// Returns a copy, so MakeList() can take it apart without touching the stored mission.
Missions Window::allParts() const {
  const Mission main = mainMission();
  return main ? main->missions : Missions();
}

void Window::RefreshReward() {
  const MissionManager& missions = missionManager();
  MainReward& panel = mainReward();
  const Mission main = mainMission();
  items::hide(panel.effectReceived, panel.complete);
  // The countdown writes into the same label as date, so it must stop before that text is cleared
  // below.
  panel.remain.stop();
  if (!main) {
    for (const Label* label : {&panel.date, &panel.desc, &panel.percent}) (*label)->setText("");
    return panel.bar->setValue(0);
  }
  const Missions parts = allParts();
  // Counts the parts whose reward was taken. A part that is finished but not yet claimed does not
  // move the bar.
  const auto done = std::ranges::count_if(parts, [&](const Mission& part) { return missions.rval(*part); });
  // The check for an empty set avoids a division by zero.
  const float ratio = parts.empty() ? 0 : static_cast<float>(done) / static_cast<float>(parts.size());
  const bool isReceived = missions.rval(*main);
  panel.desc->setText(strings().GetItemCountString(main->reward, false));
  panel.bar->setValue(ratio);
  // The cast cuts off the fraction: 2 of 3 parts show as 66, not 67.
  panel.percent->setText(text::of("mission_percent", static_cast<int32_t>(ratio * 100)));
  panel.complete->setActive(isReceived);
  panel.effectWaiting->setActive(!isReceived);
  panel.effectProgress->setActive(!isReceived && ratio > 0);
  ITEM_alltype_icon::at(*panel.icon).Initialize(main->reward);
  // The two dates are turned into text once and captured by value; only the time left is worked
  // out again as the countdown runs.
  panel.remain.until(missions.end_time(*main), [begin = data::dayText(missions.start_time(*main)),
                                                end = data::dayText(missions.end_time(*main))](int64_t left) {
    return text::of("mission_period", begin, end, Countdown::daysOrClock(left));
  });
}

// Called when a tab opens, after the reply about the address and after every reward. It sends at
// most one claim per main mission from this window.
void Window::SendReceiveMainRewardIfPossible() {
  const MissionManager& missions = missionManager();
  const Mission main = mainMission();
  // On the purchase tab the set must also be running; otherwise no claim is sent.
  if (!main || !missions.isLastRewardWaiting(*main) || claimedMains_.contains(main->key()) ||
      (tabs_.isOpen(MissionTab::PURCHASE) && !missions.IsProgressingPurchaseMission()))
    return;
  // Noted before sending, so a call made while the reply is still on its way does not send a
  // second claim.
  claimedMains_.insert(main->key());  // a refusal is not answered with the same request
  NetworkProcess::Send_CG_REWARD_USER_MISSION(main->key());
}

void Window::congratulate() {
  // Switching the node off first makes the effect play again if it is still on from last time.
  congratulation_->setActive(false);
  congratulation_->setActive(true);
}

engine::Routine Window::Co_DirectionFinalReward(bool isPurchase) {
  // The mission and its panel are fetched before the wait, because they depend on the open tab and
  // the player may have moved on afterwards.
  const Mission main = mainMission();
  MainReward& panel = mainReward();
  {
    // Held only inside this block, so input is free again before the popup opens. The mark for
    // complete stays hidden until the effect has played.
    const InputHold hold;
    panel.complete->setActive(false);
    co_await util::DelayDeactiveByEffectAlive(*panel.effectReceived);
    panel.complete->setActive(true);
  }
  if (isPurchase) congratulate();
  if (main) open({.popupType = PopupType::MISSION_PERIOD_REWARD, .arg = main});
}

// --- missions that are bought

const SHOP_PACKAGE_INFO* Window::GetShopPackageInfo() const {
  // Looks for the package that sells the next set. The pointer leads into the tables and is null
  // when nothing is for sale.
  const Mission next = missionManager().GetNextPurchaseMission();
  if (!next) return nullptr;
  for (const ITEM_PACKAGE& package : tables()._itemPackageMap) {
    const REWARD_ITEM_INFO& first = package.rewardItemInfo[0];
    // A package is recognised by its first reward alone: the type must be a purchase mission and
    // the value the group of the next set.
    if (first.reward_ItemType != Define::ITEM_TYPE::ITEM_TYPE_PURCHASE_MISSION ||
        first.reward_iteminfo_value != next->purchase_group)
      continue;
    // A matching package that the shop does not list is passed over, and the search goes on.
    if (const auto* sold = tables()._shopPackageInfoMap.find(package.itemInfoID)) return sold;
  }
  return nullptr;
}

void Window::showPurchase() {
  const MissionManager& missions = missionManager();
  const bool isRunning = missions.IsProgressingPurchaseMission(), canBuy = missions.CanBuyPurchaseMission();
  // Remembered for the notice sent on closing.
  purchaseMissionShown_ = true;
  banner_->setActive(canBuy && !isRunning);
  boughtReward_.root->setActive(isRunning);
  if (canBuy) object().find("list_box_buy_mission/empty")->setActive(false);
  // The offer is filled in only if there is one to show; during a running set the reward panel
  // takes the banner's place.
  if (!canBuy || isRunning) return;
  const SHOP_PACKAGE_INFO* package = GetShopPackageInfo();
  // A set could be bought but no package sells it, so the player is told instead of seeing a
  // banner without a price.
  if (!package) return PopupManager::ShowToastID("s1941");
  price_->setText(StringManager::GetStringThousandMarking(package->sell_value));
  bannerImage_->setPath(std::string(StringManager::SpriteLocal()) + package->bannerImage.str());
  showOffer(missions.GetNextPurchaseMission());
}

// What the price pays for: the first of the missions, and what comes on top when all are done in time.
void Window::showOffer(const Mission& main) {
  // Goes by the labels, not the missions. With two missions the labels from the third on are
  // emptied, and missions beyond the last label are not shown.
  for (size_t i = 0; i < offered_.size(); ++i) {
    const Mission part = i < main->missions.size() ? main->missions[i] : nullptr;
    offered_[i]->setText(part ? text::format("{0}\n[6F4FD0]{1}[-]", MissionInfoHelper::Description(*part),
                                             strings().GetItemCountString(part->reward, true))
                              : "");
  }
  rewardForAll_->setText(text::of("mission_offer_all", main->missions.size(),
                                  strings().GetItemCountString(main->reward, true), main->days));
}

engine::Routine Window::ProcessShopPurchase() {
  const SHOP_PACKAGE_INFO* package = GetShopPackageInfo();
  if (!package) co_return PopupManager::ShowToastID("s1941");
  // The wallet comes before the question, so nobody confirms a price that cannot be paid.
  if (!util::CheckWallet(package->sell_ItemType, package->sell_value)) co_return;
  PopupInfo question{.popupType = PopupType::OKCANCEL,
                     .message = util::withPrice(util::purchaseQuestion(text::of(package->nameIndex.view())),
                                                package->sell_ItemType, package->sell_value),
                     .arg = util::oddsOfContents(package->rewardItemInfo)};
  if (!co_await confirm(std::move(question))) co_return;
  NetworkProcess::Send_CG_SERVER_TIME();
  // Does not wait for the outcome. The listeners for bought packages refresh the window and start
  // the celebration.
  NetworkProcess::Send_CG_BUY_ITEM_PACKAGE(package->productID);
}

engine::Routine Window::Co_DirectionBuyPurchase() {
  congratulate();
  // The popups that show what was bought come first.
  co_await engine::until([] { return GUIManager::openPopups() <= 1; });
  // Checked after the wait, since the tab may have changed while the other popups were open.
  if (tabs_.isOpen(MissionTab::PURCHASE))
    co_await util::DelayDeactiveByEffectAlive(*boughtReward_.effectReceived);
}

// --- claims

engine::Routine Window::claim(Mission mission) {
  // mission is a shared pointer taken by value, which keeps it alive during the wait. The result
  // is not needed: the reward is shown by the general handler, and the rows are refreshed either
  // way.
  co_await NetworkProcess::claimMission(mission->key());
  Refresh();
}

engine::Routine Window::claimContents(Mission mission) {
  // The false says that the claim does not come from an advert.
  const auto claimed = co_await reply<P_GC_REWARD_CONTENTS_USER_MISSION>(
      NetworkProcess::Send_CG_REWARD_CONTENTS_USER_MISSION(mission->mission_seq, false));
  if (!claimed || claimed->userMissionInfo.mission_seq < 1) co_return;  // nothing is given
  // The general handler shows nothing for this kind of reward, so the toast belongs here.
  util::ShowMissionRewardToast(mission->reward);
}

// Returns false if no reply came, and then shows nothing. Input is held until the coroutine ends,
// so the same advert cannot be tapped twice meanwhile.
engine::Task<bool> Window::claimAdvert(int32_t advertisingType) {
  const InputHold hold;
  const net::Sent sent = net::send(P_CG_USE_ADVERTISING{.advertisingType = advertisingType});
  if (!co_await reply<P_GC_USE_ADVERTISING>(sent)) co_return false;
  if (const ADS_INFO* advert = tables().GetAdsInfo(advertisingType))
    util::ShowMissionRewardToast(advert->rewardNoAdsItemInfo);
  // The reward comes by mail, so the list is fetched again.
  NetworkProcess::Send_CG_USER_MAIL_LIST();
  co_return true;
}

void Window::PlayRewardEffect(engine::Object& at) { playClaimEffect(*effects_, at.worldPosition()); }

void Window::downloadAdditionalBundle(const Mission& mission) {
  const auto restart = [] {
    // The wanted version has to be saved before the restart, which would otherwise lose it.
    StoredSettingKeys::REQUEST_ADDITIONAL_VERSION.set(global().patch_additional_version);
    restartGame();
  };
  // With no mission there is no progress to report, and the restart follows at once.
  if (!mission) return restart();
  // Stored before the report goes out, so that the answer finds it. The restart waits because the
  // report would be cut short by it.
  restartWhenReported_ = restart;
  NetworkProcess::Send_CG_NOTICE_USER_MISSION(Log::MLT_ADDITIONAL_BUNDLE, mission->mission_seq, -1, -1);
}

// Runs a waiting restart, if there is one. Exchanging it for an empty function first means it runs
// once, even if more progress arrives meanwhile.
void Window::onProgress() {
  if (const auto restart = std::exchange(restartWhenReported_, {})) restart();
}
