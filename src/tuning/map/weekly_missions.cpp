// The season's missions, by week and day.
#include "core/time_manager.h"
#include "engine/log.h"
#include "items/icons/reward_slots.h"
#include "missions/board/mission_manager.h"
#include "net/messages/missions.h"
#include "text/mission_texts.h"
#include "text/string_manager.h"
#include "ui/countdown.h"
#include "ui/find.h"
#include "ui/kit.h"
#include "ui/news.h"
#include "ui/parts/label_layout.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "ui/tab_binders.h"
#include "widgets/grid.h"

namespace {

using Mission = MissionManager::Mission;
using Missions = MissionManager::Missions;

constexpr int32_t daysOfWeek = 7;

struct WeekAndDay {
  int32_t week, day;
  bool operator==(const WeekAndDay&) const = default;
};
WeekAndDay GetWeekAndDay(int32_t number) {  // both count from 1
  return {(number - 1) / daysOfWeek + 1, (number - 1) % daysOfWeek + 1};
}

int32_t today() { return missionManager().GetTodaysDayNumOfPeriodWeeks(); }
bool hasBegun(const MissionInfo& mission) { return mission.week_day <= today(); }
int64_t opensAt(const MissionInfo& mission) {
  return missionManager().start_time(mission) + (mission.week_day - 1) * TimeManager::DAY_SEC;
}

// --- a mission

class ITEM_period_weekly_mission_list : public ListRow<Mission> {
 public:
  std::function<void(const Mission&)> OnReward;

  void Show(const Mission& missionInfo) override {
    items::onTap(*touch_, *this, [this] {
      if (OnReward) OnReward(item());
    });
    const MissionManager& missions = missionManager();
    const MissionInfo& mission = *missionInfo;
    if (!mission.hasReward())
      engine::logError(
          text::format("Reward is NULL!! iid:{0}, type:{1}", mission.mission_seq, mission.mission_type));
    items::showReward(*icon_, *desc_, mission.reward);
    name_->setText(MissionInfoHelper::Description(mission));
    const bool isReady = missions.IsPeriodWeeksRewardPossible(mission);
    items::show(on_, isReady);
    items::show(off_, !isReady);
    if (!isReady)
      count_->setText(text::format("{0}/{1}", std::min(mission.complete.value, missions.r_cval(mission)),
                                   mission.complete.value));
  }

 private:
  items::Part icon_{this, "PI_ICON"}, off_{this, "weekly_mission/btn_off"},
      on_{this, "weekly_mission/btn_on"}, touch_{this, "weekly_mission/btn_on/background"};
  Bound<widget::Label> name_{this, "name"}, desc_{this, "desc"}, count_{this, "weekly_mission/btn_off/count"};
};
const TemplateClass<ITEM_period_weekly_mission_list> row{"ITEM_period_weekly_mission_list",
                                                         "ITEM_PERIOD_WEEKLY_MISSION_LIST"};

// --- all of them

class POPUP_common_popup_mission_map_tuning : public POPUP_Base {
 public:
  void OnInitialized() override;

 private:
  void readMissions();
  void tidyDay(WeekAndDay at);
  Missions claimable() const;
  void SetupWeekUI();
  void SetupDayUI();
  void showDay();
  void showMark(int32_t dayOfWeek);
  void SetupRewardUI();
  void SelectWeek(int32_t week);
  void SetDayLockUI(const MissionInfo& mission);
  void dropDown(bool isShown);
  void OnReward(const Mission& mission);
  void receiveAll();
  engine::Routine receive(Missions missions, const char* done);
  Missions& missionsOf(WeekAndDay at) { return missionDataMap_[at.week][at.day]; }

  Bound<widget::Sprite> spWeekDropDownUpDown_{this, "drop_down/btn_weekly_list/up_down"};
  Bound<widget::Label> lblCurSelectWeek_{this, "drop_down/btn_weekly_list/on"},
      mlEmpty_{this, "list_box_weekly_mission/empty/lbl"};
  items::Part weekButton_{this, "drop_down/btn_weekly_list"}, goGridWeeks_{this, "drop_down/grid_week_list"},
      goSrcGridWeek_{this, "drop_down/prefab"}, goEmpty_{this, "list_box_weekly_mission/empty"},
      goLock_{this, "list_box_weekly_mission/lock"}, receiveAll_{this, "btn_recieve_all"},
      goRewardReceiveAllOn_{this, "btn_recieve_all/on"}, goRewardReceiveAllOff_{this, "btn_recieve_all/off"};
  Bound<widget::Grid> gridWeek_{this, "drop_down/grid_week_list/grid"};
  Bound<GUIWidgetResizer> guiGridWeekBGResizer_{this, "drop_down/grid_week_list/list_bg"};
  BoundList<engine::Object> days_{this, "list_box_weekly_mission/tab/btn_tab_{1..7}day"};
  Countdown coTimer_{this, "list_box_weekly_mission/lock/label_clear"};
  Rows<ITEM_period_weekly_mission_list> gridReusedMission_{
      this, "list_box_weekly_mission/ScrollView", "Prefab/GUI/MapTuning/ITEM_PERIOD_WEEKLY_MISSION_LIST",
      "list_box_weekly_mission/none"};

  // The missions whose rewards were not taken yet, by week and day.
  std::map<int32_t, std::map<int32_t, Missions>> missionDataMap_;
  std::vector<int32_t> weeks_;  // in the order of their missions
  WeekAndDay shown_{1, 1}, listed_{0, 0};
  bool isShowDropDown_ = false;
  std::array<TabButton, daysOfWeek> tabDays_;
};
const Popup<POPUP_common_popup_mission_map_tuning> popup{"POPUP_common_popup_mission_map_tuning"};
using Weeks = POPUP_common_popup_mission_map_tuning;

void Weeks::OnInitialized() {
  POPUP_Base::OnInitialized();
  InitBack([this] { Close(); });
  for (int32_t day = 1; day <= daysOfWeek; ++day)
    tabDays_[day - 1].Init(
        days_[day - 1].get(),
        [this, day] {
          shown_.day = day;
          SetupDayUI();
        },
        this);
  gridReusedMission_.decorate = [this](ITEM_period_weekly_mission_list& row) {
    row.OnReward = [this](const Mission& mission) { OnReward(mission); };
  };
  items::onTap(*weekButton_, *this, [this] { dropDown(!isShowDropDown_); });
  items::onTap(*receiveAll_, *this, [this] { receiveAll(); });
  readMissions();
  listen(missionManager().changed, [this] {
    readMissions();
    SetupDayUI();
  });
  shown_ = GetWeekAndDay(std::max(today(), 1));
  SetupWeekUI();
  SetupDayUI();
}

void Weeks::readMissions() {
  const Missions all = missionManager().GetPeriodWeeksMissionList(MissionManager::allDays);
  if (all.empty()) return;  // while they are loaded anew
  missionDataMap_.clear();
  weeks_.clear();
  for (const Mission& mission : all) {
    const WeekAndDay at = GetWeekAndDay(mission->week_day);
    if (!missionDataMap_.contains(at.week)) weeks_.push_back(at.week);
    missionsOf(at).push_back(mission);
  }
  for (const auto& [week, days] : missionDataMap_)
    for (const auto& [day, missions] : days) tidyDay({week, day});
}

// Drops what has been rewarded; what is done comes first.
void Weeks::tidyDay(WeekAndDay at) {
  const MissionManager& missions = missionManager();
  Missions& all = missionsOf(at);
  std::erase_if(all, [&](const Mission& one) { return missions.r_rval(*one) == 0; });
  std::ranges::stable_sort(all, std::greater(), [&](const Mission& one) {
    return std::pair(missions.r_cval(*one) >= one->complete.value, one->reservedKey().complete_type);
  });
}

// Looked up whenever it is needed, because a day may begin while the popup is open.
Missions Weeks::claimable() const {
  Missions ready;
  for (const auto& [week, days] : missionDataMap_)
    for (const auto& [day, missions] : days)
      std::ranges::copy_if(missions, std::back_inserter(ready), [](const Mission& mission) {
        return missionManager().IsReservedRewardReady(*mission) && opensAt(*mission) <= now();
      });
  return ready;
}

// --- weeks

void Weeks::SetupWeekUI() {
  for (const int32_t week : weeks_) {
    engine::Object& entry = goSrcGridWeek_->instantiate(&gridWeek_->object());
    entry.setName("week_" + std::to_string(week));
    entry.setActive(true);
    for (const char* face : {"on", "off"})
      if (const auto label = util::GetComponent<widget::Label>(entry, face))
        label->setText(text::of("week_number", week));
    items::onTap(entry, *this, [this, week] { SelectWeek(week); });
  }
  lblCurSelectWeek_->setText(text::of("week_number", shown_.week));
  dropDown(false);
  gridWeek_->reposition();
  guiGridWeekBGResizer_->_padding.y = 3.0F - 3.0F * static_cast<float>(std::ssize(weeks_) - 1);
  guiGridWeekBGResizer_->Refresh();
}

void Weeks::dropDown(bool isShown) {
  isShowDropDown_ = isShown;
  spWeekDropDownUpDown_->setName(sortArrow(isShown));
  const auto showFace = [](const engine::Object& entry, const char* face, bool isOn) {
    if (const auto label = util::Find(entry, face)) label->setActive(isOn);
  };
  for (size_t i = 0; i < weeks_.size() && i < gridWeek_->object().childCount(); ++i) {
    const bool isChosen = weeks_[i] == shown_.week;
    showFace(gridWeek_->object().child(i), "on", isChosen);
    showFace(gridWeek_->object().child(i), "off", !isChosen);
  }
  goGridWeeks_->setActive(isShown);
}

void Weeks::SelectWeek(int32_t week) {
  if (!missionDataMap_.contains(week))
    return PopupManager::ShowToast(text::format("{0} weekly mission not found", week));
  shown_ = {week, 1};
  lblCurSelectWeek_->setText(text::of("week_number", week));
  dropDown(false);
  SetupDayUI();
}

// --- days

void Weeks::SetupDayUI() {
  for (int32_t day = 1; day <= daysOfWeek; ++day) {
    tabDays_[day - 1].SetOn(day == shown_.day);
    showMark(day);
  }
  showDay();
  SetupRewardUI();
}

void Weeks::showMark(int32_t dayOfWeek) {
  tabDays_[dayOfWeek - 1].SetNew(std::ranges::any_of(
      missionsOf({shown_.week, dayOfWeek}),
      [](const Mission& one) { return missionManager().IsPeriodWeeksRewardPossible(*one); }));
}

void Weeks::showDay() {
  const Missions& all = missionsOf(shown_);
  if (std::exchange(listed_, shown_) == shown_)
    gridReusedMission_.update(all);  // the player stays where they have scrolled to
  else
    gridReusedMission_.set(all);
  const bool isLocked = !std::ranges::all_of(all, [](const Mission& one) { return hasBegun(*one); });
  goLock_->setActive(isLocked);
  if (isLocked)
    SetDayLockUI(*all.front());
  else
    coTimer_.stop();
  goEmpty_->setActive(all.empty());
  const bool isKnown = missionManager().hasCommonDefinitions() && missionManager().HasAllUserMissionList;
  mlEmpty_->setText(isKnown ? text::of("tuning_missions_done", shown_.week, shown_.day)
                            : text::of("loading"));
}

void Weeks::SetDayLockUI(const MissionInfo& mission) {
  if (opensAt(mission) - now() < 1) return;
  coTimer_.until(
      opensAt(mission),
      [](int64_t left) { return text::of("open_remain_time", Countdown::daysOrClock(left)); },
      [this] {
        shown_ = GetWeekAndDay(std::max(today(), 1));
        lblCurSelectWeek_->setText(text::of("week_number", shown_.week));
        SetupDayUI();
      });
}

// --- rewards

void Weeks::SetupRewardUI() {
  const bool hasAny = !claimable().empty();
  goRewardReceiveAllOn_->setActive(hasAny);
  goRewardReceiveAllOff_->setActive(!hasAny);
}

void Weeks::OnReward(const Mission& mission) {
  if (hasBegun(*mission)) start(receive({mission}, "block_piece_mission_one_receive"));
}

void Weeks::receiveAll() {
  const Missions all = claimable();
  if (all.empty()) return PopupManager::ShowToastID("no_reward_to_get_toast");
  start(receive(all, "block_piece_mission_all_receive"));
}

// Claims the rewards one after another. The player is told of a refusal; it doesn't stop the others.
engine::Routine Weeks::receive(Missions missions, const char* done) {
  bool hasCome = false;
  for (const Mission& mission : missions) {
    if (!net::isConnected()) co_return;
    const auto sent = NetworkProcess::Send_CG_REWARD_USER_RESERVED_MISSION(mission->key());
    const auto claimed = co_await reply<P_GC_REWARD_USER_RESERVED_MISSION>(sent);
    hasCome |= claimed && claimed->userMissionInfo.complete_type >= 1;
  }
  if (hasCome) PopupManager::ShowToastID(done);
}

const LastingNews reminder{
    "TUNING_REWARDS", []() -> std::optional<LastingNews::Item> {
      const MissionManager& missions = missionManager();
      if (!missions.HasAllUserReservedMissionList) return {};  // they are being loaded anew
      const Mission all = missions.GetPeriodWeeksMainMission();
      const bool areDue = missions.GetRewardPossiblePeriodWeeksMissionCount(MissionManager::allDays) > 0;
      return rewardsAtStake(all && areDue ? missions.end_time(*all) : 0, 1, "tuning_rewards_at_stake",
                            [] { PopupManager::ShowPopupEx({.popupType = PopupType::MAP_TUNING_MISSION}); });
    }};

}  // namespace
