// The guild's missions: of the day, of the week, and the player's own with those of the weekday.
#include "app/guild_manager.h"
#include "core/tomorrow.h"
#include "data/records/define.h"
#include "engine/log.h"
#include "items/icons/alltype_icon.h"
#include "items/icons/reward_slots.h"
#include "items/reward_toasts.h"
#include "missions/board/mission_manager.h"
#include "missions/shared/reward_panel.h"
#include "net/messages/guild.h"
#include "net/messages/missions.h"
#include "text/mission_texts.h"
#include "text/string_manager.h"
#include "text/time_left.h"
#include "ui/direct_move_manager.h"
#include "ui/guide_popup.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "ui/row_setup.h"

namespace {

using items::Part;
using Label = Bound<widget::Label>;
using Type = Define::USER_MISSION_TYPE;
using Mission = MissionManager::Mission;

// Shows the guild missions whose reward is still open and lets the player claim them or jump to
// where they are done. The popup asks the server for the list when it opens, and each answer,
// mission change or new weekday leads to Refresh, which rebuilds the rows through MakeList for the
// tab in `tabtype_`. A row only draws its mission; a tap on its claim button goes back to the
// popup, whose claim() waits for the server and refreshes again. The mission data itself stays in
// the mission manager, so the popup keeps no list of its own. A second small popup explains when
// the daily and weekly missions end.
bool isOfWeekday(const MissionInfo& mission) { return mission.mission_type == Type::MT_WEEKDAY; }

class ITEM_guild_popup_mission_list : public ListRow<Mission> {
 public:
  void Show(const Mission& mission) override;

 private:
  void SetRewardBtn();
  void SetName();
  void SetReward();
  void SetCompleteValue();
  void OnButton_btn_receive();
  void OnButton_btn_short_cut();

  Part icon_{this, "PI_ICON"}, on_{this, "btn/btn_on"}, off_{this, "btn/btn_off"}, go_{this, "btn/btn_go"},
      offTime_{this, "btn/btn_off_time"}, closing_{this, "Closing"}, effect_{this, "btn/btn_on/eff"};
  Part onTouch_{this, "btn/btn_on/background"}, goTouch_{this, "btn/btn_go/background"};
  Label lblName_{this, "name"}, lblDesc_{this, "des"}, offCount_{this, "btn/btn_off/count"},
      goCount_{this, "btn/btn_go/count"}, timeCount_{this, "btn/btn_off_time/count"};
  Countdown remain_{this, "btn/btn_off_time/lblRemain"};
  // Set when a claim is sent and cleared by the next Show(), so further taps on the same row send
  // nothing while the answer is awaited.
  bool isOnRewardRequest_ = false;
};
const TemplateClass<ITEM_guild_popup_mission_list> row{"ITEM_guild_popup_mission_list",
                                                       "GUILD_POPUP_MISSION_LIST"};

class POPUP_guild_popup_mission : public POPUP_Base {
 public:
  void OnInitialized() override;
  // The mission is passed by value: the routine keeps its own handle across the wait, even if the
  // row has been given another mission by then.
  engine::Routine claim(Mission mission);
  void PlayRewardEffect(engine::Object& at);

 private:
  // One tab with the mission type it stands for. The two countdowns belong to its selected and
  // unselected looks; they may be missing, and Refresh() never starts them for the personal tab.
  struct Tab {
    Tab(engine::Component* popup, const std::string& path, int32_t type)
        : type(type),
          root(popup, path),
          on(popup, path + "/on/lb_time", mayBeMissing),
          off(popup, path + "/off/lb_time", mayBeMissing) {}
    int32_t type;
    Part root;
    Countdown on, off;
    TabButton button = {};
  };

  std::vector<Mission> MakeList(int32_t type) const;
  void Refresh();
  void ProcessTabClick(int32_t type);
  // Everything that walks the tabs goes through here, so the set of tabs that is hidden is neither
  // wired nor refreshed. `isPersonalMission_` therefore has to be settled before the tabs are
  // initialized.
  std::span<Tab> tabs() { return isPersonalMission_ ? std::span<Tab>(three_) : std::span<Tab>(two_); }

  Part goBtn2Tab_{this, "tab"}, goBtn3Tab_{this, "tab_3"}, goPivotEffect_{this, "list_box/pivotEff"};
  std::array<Tab, 2> two_{Tab{this, "tab/tab_daily", Type::MT_GUILD_DAILY},
                          Tab{this, "tab/tab_week", Type::MT_GUILD_WEEKLY}};
  std::array<Tab, 3> three_{Tab{this, "tab_3/tab_daily", Type::MT_GUILD_DAILY},
                            Tab{this, "tab_3/tab_week", Type::MT_GUILD_WEEKLY},
                            Tab{this, "tab_3/tab_challenge", Type::MT_PERSONAL_GUILD}};
  Rows<ITEM_guild_popup_mission_list> missions_{this, "list_box/ScrollView",
                                                "Prefab/GUI/Guild/GUILD_POPUP_MISSION_LIST"};
  Bound<widget::Button> guide_{this, "btn_guide"};
  int32_t tabtype_ = Type::MT_GUILD_DAILY;
  bool isPersonalMission_ = false;
};
const Popup<POPUP_guild_popup_mission> popup{"POPUP_guild_popup_mission"};

struct POPUP_guild_popup_mission_guide : POPUP_GuideBase {
  void OnInitialized() override {
    POPUP_GuideBase::OnInitialized();
    const int64_t dayEnd = missionManager().guild_mission_daily_endtime,
                  weekEnd = missionManager().guild_mission_weekly_endtime;
    // The weekday is taken after the conversion to local time, so that it agrees with the local
    // clock text of the same moment. Near midnight the weekday in UTC can be a different one.
    const int day = TimeManager::ToDayOfWeek(TimeManager::ToUTCTime(TimeManager::ToLocalTime(weekEnd)));
    ends_->setText(text::of("guild_mission_guide_2", text::localClock(dayEnd),
                            strings().GetDayOfWeekString(day), text::localClock(weekEnd)));
  }
  Bound<widget::Label> ends_{this, "step_2/label"};
};
const Popup<POPUP_guild_popup_mission_guide> guide{"POPUP_guild_popup_mission_guide"};

// --- a mission

void ITEM_guild_popup_mission_list::Show(const Mission& mission) {
  if (!mission) return engine::logError("missionInfo is null");
  isOnRewardRequest_ = false;
  // Rows are filled again with other missions. A countdown left from a weekday mission would run
  // on, as SetRewardBtn() starts one only for missions of the weekday.
  remain_.stop();
  SetRewardBtn();
  SetName();
  SetReward();
  SetCompleteValue();
  items::onTap(*onTouch_, *this, [this] { OnButton_btn_receive(); });
  items::onTap(*goTouch_, *this, [this] { OnButton_btn_short_cut(); });
}

void ITEM_guild_popup_mission_list::SetRewardBtn() {
  const MissionInfo& mission = *item();
  // Exactly one of the four buttons below is shown. A mission that can be claimed gets "on";
  // otherwise one of the weekday gets the countdown, and the rest depend on `short_cut`: 0 shows
  // the plain "off" button, 12 the "go" button. A weekday mission thus never offers the shortcut,
  // even if it has one.
  const bool canReceive = missionManager().CanReceive(mission), isTimed = isOfWeekday(mission);
  on_->setActive(canReceive);
  offTime_->setActive(!canReceive && isTimed);
  off_->setActive(!canReceive && !isTimed && mission.short_cut < 1);
  go_->setActive(!canReceive && !isTimed && mission.short_cut > 0);
  // Independent of the buttons: a weekday mission can be at its goal and still be marked as
  // closing. OnButton_btn_receive() asks for the same reason before it claims.
  closing_->setActive(isTimed && guild().whyNoDispatch());
  if (isTimed) remain_.until(tomorrow(), [](int64_t left) { return strings().TimeToStr(left, true); });
}

void ITEM_guild_popup_mission_list::SetName() {
  lblName_->setText(MissionInfoHelper::withAchievement(*item()));
}

void ITEM_guild_popup_mission_list::SetReward() {
  const MissionInfo& mission = *item();
  // A mission without a reward is only logged; the row is still filled, so the rest of the list
  // isn't affected.
  if (!mission.hasReward())
    engine::logError(
        text::format("Reward is NULL!! iid:{0}, type:{1}", mission.mission_seq, mission.mission_type));
  items::showReward(*icon_, *lblDesc_, mission.reward);
}

void ITEM_guild_popup_mission_list::SetCompleteValue() {
  const auto progress = missionManager().GetCompleteValue(*item());
  if (!progress) engine::logError("SetUI_Progressing complete is null!!");
  // All three counters are written although only one button is visible, and without progress they
  // are emptied. Otherwise a reused row could show the count of its previous mission.
  for (const Label* count : {&offCount_, &goCount_, &timeCount_})
    (*count)->setText(progress ? text::of("mission_count", progress->cur, progress->max) : "");
}

void ITEM_guild_popup_mission_list::OnButton_btn_receive() {
  auto* window = items::hostOf<POPUP_guild_popup_mission>(*this);
  // The weekday check comes last, so a refusal is only looked for when a claim would really be
  // sent. It also comes before the flag is set, so a refused tap leaves the row ready for another
  // try.
  if (!window || isOnRewardRequest_ || (isOfWeekday(*item()) && refused(guild().whyNoDispatch()))) return;
  isOnRewardRequest_ = true;
  // The effect plays with the tap and doesn't wait for the answer. The request is then started on
  // the window, since claim() works on the popup and not on this row.
  window->PlayRewardEffect(*effect_);
  window->start(window->claim(item()));
}

void ITEM_guild_popup_mission_list::OnButton_btn_short_cut() {
  // SetRewardBtn() shows this button only for a `short_cut` above 0, so the cast doesn't meet the
  // value for "no shortcut".
  DirectMoveManager::Instance().StartMove(DirectMoveManager::GUIDE_SHORT_CUT,
                                          static_cast<DirectMoveManager::Move>(item()->short_cut),
                                          MissionInfoHelper::Description(*item()), false);
}

// --- all of them

void POPUP_guild_popup_mission::OnInitialized() {
  POPUP_Base::OnInitialized();
  InitBack([this] { Close(); });
  guide_->clicked.set([this] { open({.popupType = PopupType::GUILD_MISSION_GUIDE}); }, this);
  // The list comes in pages. Only the one with `nextMissionSeq` -1, the last, triggers a redraw,
  // so the rows aren't rebuilt for each part. The handler is registered before the request below
  // is sent.
  on<P_GC_USER_GUILD_MISSION_LIST>(*this, [this](const P_GC_USER_GUILD_MISSION_LIST& page) {
    if (page.nextMissionSeq == -1) Refresh();
  });
  listen(missionManager().changed, [this] { Refresh(); });
  listen(engine::changesOf(tomorrow), [this] { Refresh(); });  // others belong to the new weekday
  NetworkProcess::Send_CG_USER_GUILD_MISSION_LIST(-1);

  const MissionManager& missions = missionManager();
  // The layout depends on whether there are personal missions at all, the first tab on whether any
  // of them is still listed. With two personal missions, both already claimed, the popup has three
  // tabs but opens on the daily one. The layout is chosen once per opening, and Refresh() doesn't
  // change it.
  isPersonalMission_ = !missions.GetMissionList(Type::MT_PERSONAL_GUILD).empty();
  tabtype_ = isPersonalMission_ && !MakeList(Type::MT_PERSONAL_GUILD).empty() ? Type::MT_PERSONAL_GUILD
                                                                              : Type::MT_GUILD_DAILY;
  goBtn2Tab_->setActive(!isPersonalMission_);
  goBtn3Tab_->setActive(isPersonalMission_);
  // The type is copied into the callback, so a tap doesn't depend on the loop variable.
  for (Tab& tab : tabs())
    tab.button.Init(&*tab.root, [this, type = tab.type] { ProcessTabClick(type); }, this);
  ProcessTabClick(tabtype_);
}

void POPUP_guild_popup_mission::ProcessTabClick(int32_t type) {
  tabtype_ = type;
  for (const Tab& tab : tabs()) tab.button.SetOn(tab.type == type);
  // Removes the rows of the previous tab, so that the update() in Refresh() starts from an empty
  // list and not from missions of another type.
  missions_.set({});
  Refresh();
}

// The missions of a type whose reward is not taken yet. All but those of the weekday are listed only once the
// server has told the player's progress.
std::vector<Mission> POPUP_guild_popup_mission::MakeList(int32_t type) const {
  const MissionManager& missions = missionManager();
  std::vector<Mission> list = missions.GetMissionList(type);
  std::erase_if(list, [&](const Mission& one) {
    return missions.rval(*one) || (!isOfWeekday(*one) && !missions.userInfo(*one));
  });
  // The sort key, smallest first: missions at their goal, then the higher `display_order`, the
  // earlier end, the type and the sequence number. One at its goal with order 1 gives (false, -1,
  // ...) and comes before an unfinished one with order 9, (true, -9, ...). Among unfinished ones,
  // 9 comes before 3, because -9 is less than -3.
  const auto place = [&](const Mission& one) {
    return std::tuple(!missions.isAtGoal(*one), -one->display_order, missions.end_time(*one),
                      one->mission_type, one->mission_seq);
  };
  std::ranges::stable_sort(list, {}, place);
  return list;
}

void POPUP_guild_popup_mission::Refresh() {
  missions_.update(MakeList(tabtype_));
  const MissionManager& missions = missionManager();
  for (Tab& tab : tabs()) {
    const bool isDaily = tab.type == Type::MT_GUILD_DAILY, isPersonal = tab.type == Type::MT_PERSONAL_GUILD;
    // The three flags choose the type to count, and exactly one is true: daily (true, false,
    // false), weekly (false, true, false), personal (false, false, true). The marks are renewed on
    // every visible tab, as a claim in the open one isn't the only thing that changes them.
    tab.button.SetNew(
        missions.GetRewardPossibleGuildMissionCount(isDaily, !isDaily && !isPersonal, isPersonal) > 0);
    // The personal tab has no common end time, so there is nothing to count down.
    if (isPersonal) continue;
    const int64_t end =
        isDaily ? missions.guild_mission_daily_endtime : missions.guild_mission_weekly_endtime;
    for (Countdown* label : {&tab.on, &tab.off}) label->until(end, Countdown::daysOrClock);
  }
}

// The reward counts as taken with the answer, and after a refusal the row can be tapped again.
engine::Routine POPUP_guild_popup_mission::claim(Mission mission) {
  const bool isPaid = co_await NetworkProcess::claimMission(mission->key());
  // Rewards of other missions are announced by the mission service, which doesn't know those of the weekday.
  if (isPaid && isOfWeekday(*mission)) util::ShowMissionRewardToast(mission->reward);
  // Runs after either outcome. A paid mission drops out in MakeList(), and Show() clears the
  // request flag of a row that stays.
  Refresh();
}

// The effect is placed under the popup's own pivot and takes only its position from the row's
// button, so it isn't bound to a row that may be refilled while it plays.
void POPUP_guild_popup_mission::PlayRewardEffect(engine::Object& at) {
  playClaimEffect(*goPivotEffect_, at.worldPosition());
}

}  // namespace
