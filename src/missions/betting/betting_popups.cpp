// The board of the mission betting, the entry of a stake, and the missions that were won.
#include "app/friend_manager.h"
#include "app/friend_requests.h"
#include "app/game_global.h"
#include "core/tomorrow.h"
#include "data/records/rows_mission.h"
#include "data/tables/data_manager.h"
#include "items/icons/alltype_icon.h"
#include "items/icons/user_widgets.h"
#include "lobby/hub/hub_rules.h"
#include "missions/betting/betting_args.h"
#include "missions/betting/betting_rules.h"
#include "net/messages/mission_betting.h"
#include "net/messages/missions.h"
#include "text/item_count.h"
#include "text/string_manager.h"
#include "ui/awaited_motions.h"
#include "ui/guide_popup.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "ui/ui_events.h"
#include "widgets/last_click.h"
#include "widgets/text_input.h"

using namespace betting;

namespace {

using items::Part;
using Label = Bound<widget::Label>;
using Mission = MissionManager::Mission;

std::string moneyText(int64_t vey) { return StringManager::GetStringFromMoney(vey); }
const MISSION_BETTING_HISTORY* yesterday() { return missionBets().MissionBettingSchedule.YesterdayHistory(); }

struct SlotArg {
  int32_t slot = 0;
};

// A new day has begun, and what is shown is of the last one.
void closeWithTheDay(POPUP_Base& popup) {
  popup.listen(engine::Broker::common().received<EVENT_MISSION_BETTING_POPUP_CLOSE>(),
               [&popup](const EVENT_MISSION_BETTING_POPUP_CLOSE&) { popup.Close(); });
}

// --- a slot of the board

class ITEM_mission_betting_item : public engine::Component {
 public:
  std::function<void(int32_t slot)> OnItemClick;

  void Initialize(int32_t slot) {
    slotId_ = slot;
    if (const auto* row = tables().GetMissionBettingInfoBySlotId(slot)) {
      ITEM_alltype_icon::at(*icon_).Initialize(row->RewardInfo);
      prizeName_->setText(strings().GetItemCountString(row->RewardInfo, false));
    }
    for (const Part* button : {&bet_, &betMore_, &info_})
      items::onTap(**button, *this, [this] { OnItemClick(slotId_); });
    showWinner(nullptr);
    price_->setText("");
    UpdateButtonState();
  }

  void UpdateButtonState() {
    const bool isOpen = !isOver(), canBet = isOpen && !whyNotBet(slotId_), hasStake = stakeOf(slotId_);
    closed_->setActive(!isOpen);
    bet_->setActive(canBet && !hasStake);
    betMore_->setActive(canBet && hasStake);
    info_->setActive(isOpen && !canBet);
  }

  void showWinner(const UserInfo* user) {
    profile_->setActive(user != nullptr);
    ownPrize_->setActive(user && global().IsOwner(user->userkey()));
    if (!user) return;
    ITEM_UserPic::at(*picture_).Refresh(*user);
    nickname_->setText(user->nickname);
  }

  void showPrice(int64_t vey, bool counts) {
    if (counts)
      start(util::ChangeNumberLabel(price_, 0, vey, 1, true, false), "price");
    else
      price_->setText(moneyText(vey));
  }

  void PlayRewardFx() { util::DelayDeactiveByEffectAlive(*effect_); }

 private:
  int32_t slotId_ = 0;
  Part icon_{this, "Anchor/ItemInfo/PI_ALLTYPE"}, profile_{this, "Anchor/LP"},
      picture_{this, "Anchor/LP/PI_User"}, ownPrize_{this, "Anchor/prize bg"},
      effect_{this, "Anchor/FX_Reward"}, bet_{this, "Anchor/btn_betting"},
      betMore_{this, "Anchor/btn_additional_bet"}, closed_{this, "Anchor/btn_betting_impossible"},
      info_{this, "Anchor/btn_betting_info"};
  Label price_{this, "Anchor/ItemInfo/ItemName/lblItemName/SCROLL_TEXT_PANEL/scroll_text"},
      nickname_{this, "Anchor/LP/lblLPLimit"}, prizeName_{this, "Anchor/ItemInfo/prize"};
};
const engine::ComponentClass<ITEM_mission_betting_item> slotClass{"ITEM_mission_betting_item"};

// --- the board

class POPUP_mission_betting_popup : public PopupWith<MissionBettingArgs> {
 public:
  void OnInitialized() override {
    PopupWith::OnInitialized();
    InitBack([this] { Close(); }, "info_center/btn_close");
    closeWithTheDay(*this);
    items::onTap(*guide_, *this, [this] { openChild({.popupType = PopupType::MISSION_BETTING_GUIDE}); });
    items::onTap(*missions_, *this, [this] { open({.popupType = PopupType::MISSION_BETTING_MY_MISSION}); });
    items::onTap(*confirm_, *this, [this] { start(OnResult(), "OnResult"); });
    items::onTap(*veyMall_, *this, [] { hub::openVeyMall(); });

    CreateItems(*unlimited_, arg().UnlimitedSlotId);
    CreateItems(*limited_, arg().LimitedSlotId);
    const bool ends = isOver();
    impossibleTextObj_->setActive(ends);
    dayPlace_->setActive(!ends);
    seasonLeft_.until(arg().ScheduleEndTime, [](int64_t left) {
      return text::of("betting_season_left", strings().TimeToStrDayOrHourMin(left));
    });
    if (!ends) dayLeft_.until(tomorrow());
    Refresh();
    on<P_GC_REFRESH_USER_MISSION_BETTING_LIST>(
        *this, [this](const P_GC_REFRESH_USER_MISSION_BETTING_LIST&) { Refresh(); });
    on<P_GC_MISSION_BETTING_RUN>(*this, [this](const P_GC_MISSION_BETTING_RUN&) { Refresh(); });
    on<P_GC_REFRESH_MISSION_BETTING_SCHEDULE>(*this, [this](const P_GC_REFRESH_MISSION_BETTING_SCHEDULE&) {
      if (std::exchange(isResultClick_, false)) start(UpdateWinners(true), "winners");
    });
  }

 private:
  void CreateItems(engine::Object& table, const std::vector<int32_t>& slots) {
    for (size_t i = 0; i < table.childCount(); ++i) {
      table.child(i).setActive(i < slots.size());
      if (i >= slots.size()) continue;
      auto& item = table.child(i).getOrAdd<ITEM_mission_betting_item>();
      item.OnItemClick = [this](int32_t slot) {
        open({.popupType = PopupType::MISSION_BETTING_ADVANCE, .arg = SlotArg{slot}});
      };
      item.Initialize(slots[i]);
      items_[slots[i]] = item;
    }
  }

  void Refresh() {
    for (const auto& [slot, item] : items_)
      if (item) item->UpdateButtonState();
    result_->setActive(hasResult());
    if (!hasResult() && !isResultClick_) start(UpdateWinners(false), "winners");
  }

  engine::Routine UpdateWinners(bool playAnimation) {
    const auto* day = yesterday();
    if (!day) co_return;
    const MISSION_BETTING_HISTORY shown = *day;
    for (const int64_t winner : shown.lotteryAccountSeq)
      if (winner > 0 && !FriendManager::instance().GetUserPic(winner)) {
        const auto found =
            co_await WebNetworkMgr::SendGetUsersInfo({}, std::to_string(winner), web::unlocked);
        if (found && !found->lstUserInfo.empty())
          FriendManager::instance().UpdateUserPic(found->lstUserInfo[0]);
      }
    for (const auto& [slot, item] : items_) {
      const int64_t winner = shown.GetWinnerSeq(slot - 1);
      if (!item) continue;
      item->showWinner(winner > 0 ? FriendManager::instance().GetUserPic(winner) : nullptr);
      if (winner > 0) item->showPrice(shown.GetWinnerVey(slot - 1), playAnimation);
    }
  }

  engine::Routine OnResult() {
    isResultClick_ = true;
    const auto result =
        co_await reply<P_GC_MISSION_BETTING_REWARD>(NetworkProcess::Send_CG_MISSION_BETTING_REWARD());
    if (!result) {
      isResultClick_ = false;
      co_return;
    }
    result_->setActive(false);
    bool hasWon = false;
    for (int32_t slot = 1; slot <= std::ssize(result->slot); ++slot) {
      if (result->slot[slot - 1] <= 0 || !global().IsOwner(result->slot[slot - 1])) continue;
      hasWon = true;
      if (const auto item = items_[slot]) item->PlayRewardFx();
    }
    PopupManager::ShowToastTitleByStringManager(
        hasWon ? "betting_success_alert_title" : "betting_fail_alert_title",
        hasWon ? "betting_success_alert_desc" : "betting_fail_alert_desc", PopupManager::TOAST::TITLE_COMMON);
  }

  Part unlimited_{this, "info_center/List/unlimited"}, limited_{this, "info_center/List/limited"},
      impossibleTextObj_{this, "info_center/label_batting_impossible"},
      dayPlace_{this, "info_center/label_batting_end_time"}, result_{this, "info_center/result"},
      confirm_{this, "info_center/result/confirm"}, guide_{this, "title_left/left_title/btn_guide"},
      missions_{this, "title_left/left_title/btn_purchase"}, veyMall_{this, "AnchorleftTop/btn_vey mall"};
  Countdown seasonLeft_{this, "title_left/left_title/warning_message"},
      dayLeft_{this, "info_center/label_batting_end_time"};
  std::map<int32_t, engine::Ref<ITEM_mission_betting_item>> items_;  // by slot
  bool isResultClick_ = false;
};
const Popup<POPUP_mission_betting_popup> board{"POPUP_mission_betting_popup"};

// --- a mission that may be won, or was

class ITEM_mission_betting_mission_item : public ListRow<Mission> {
 public:
  void Show(const Mission& mission) override {
    ITEM_alltype_icon::at(*icon_).Initialize(mission->reward);
    const auto* row = tables().GetMissionBettingInfo(static_cast<int32_t>(mission->mission_seq));
    description_->setText(row && row->arg2 >= 1 ? text::of(mission->mission_desc, row->arg1, row->arg2)
                                                : text::of(mission->mission_desc, mission->complete.value));
    count_->setText(text::timesText(mission->reward));
    remain_.stop();
    if (!claim) return;  // the short row
    const MissionManager& missions = missionManager();
    claim->setActive(missions.CanReceive(*mission));
    progress_->setActive(!missions.CanReceive(*mission));
    done_->setText(text::of("mission_count", std::min(missions.cval(*mission), mission->complete.value),
                            mission->complete.value));
    remain_.until(mission->end_time, Countdown::daysOrClock);
  }

  Part claim{this, "btn/btn_on", mayBeMissing}, claimTouch{this, "btn/btn_on/background", mayBeMissing};

 private:
  Part icon_{this, "list_box/PI_ICON"}, progress_{this, "btn/btn_off_time", mayBeMissing};
  Label description_{this, "desc"}, count_{this, "Count/label"},
      done_{this, "btn/btn_off_time/count", mayBeMissing};
  Countdown remain_{this, "btn/btn_off_time/lblRemain", mayBeMissing};
};
const TemplateClass<ITEM_mission_betting_mission_item> missionRow{"ITEM_mission_betting_mission_item",
                                                                  "MISSION_BETTING_MY_MISSION_LIST"};
const TemplateUseOf<ITEM_mission_betting_mission_item> shortRow{"MISSION_BETTING_MY_MISSION_LIST_SMALL"};

class POPUP_mission_betting_my_mission : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { Close(); });
    closeWithTheDay(*this);
    rows_.decorate = [this](ITEM_mission_betting_mission_item& row) {
      items::onTap(*row.claimTouch, row,
                   [this, mission = row.item()] { start(OnReward(mission), "OnReward"); });
    };
    rows_.set(ownMissions());
    listen(missionManager().changed, [this] { rows_.update(ownMissions()); });
  }

 private:
  engine::Routine OnReward(Mission mission) {
    if (!co_await NetworkProcess::claimMission(mission->key())) co_return;
    PopupManager::ShowToastID("AD_reward_alert_desc");
    missionManager().RemoveMission(mission->mission_type, mission->mission_seq);
    rows_.update(ownMissions());
  }

  Rows<ITEM_mission_betting_mission_item> rows_{
      this, "ScrollView", "Prefab/MissionBetting/MISSION_BETTING_MY_MISSION_LIST", "label_None"};
};
const Popup<POPUP_mission_betting_my_mission> ownMissionsPopup{"POPUP_mission_betting_my_mission"};

// --- the entry of a stake

class POPUP_mission_betting_advance : public PopupWith<SlotArg> {
 public:
  void OnInitialized() override {
    PopupWith::OnInitialized();
    InitBack([this] { Close(); }, "background_right/btn_close");
    closeWithTheDay(*this);
    items::onTap(*max_, *this, [this] { OnMaxAmount(); });
    items::onTap(*bet_, *this, [this] { start(OnBetting(), "OnBetting"); });
    inputField_->placeholder = text::of("s2037");
    inputField_->setValue("");
    inputField_->submitted.set([this] { CheckBettingAmount(); });

    MissionManager::Missions missions;
    for (const MissionBettingInfo* row : tables().GetMissionBettingList(slot()))
      missions.push_back(missionOf(*row));
    missions_.set(std::move(missions));

    const auto* stake = stakeOf(slot());
    const int64_t limit = limitOf(slot());
    amountBetting_->setText(stake ? moneyText(stake->bettingAccumulateVey) : "0");
    amountPossible_->setText(moneyText(maximum(slot())));
    minBidPoint_->setText(text::of("betting_minimum", moneyText(unit)));
    maxBidPoint_->object().setActive(limit >= 0);
    maxBidPoint_->setText(text::of("betting_maximum", moneyText(std::max<int64_t>(limit, 0))));
    const auto* day = yesterday();
    const bool hadWinner = day && day->day > 0 && day->GetWinnerSeq(slot() - 1) >= 1;
    bettingRate_->setText(hadWinner ? text::format("{0}:1", day->GetBettingTotalCount(slot() - 1)) : "");
    bidAmount_->setText(hadWinner ? moneyText(day->GetWinnerVey(slot() - 1)) : "");
  }

 private:
  int32_t slot() { return arg().slot; }
  void enter(int64_t units) { inputField_->setValue(std::to_string(units)); }

  void OnMaxAmount() {
    if (!refused(whyNotBet(slot()))) enter(maximum(slot()) / unit);
  }

  // What was typed, in units. If it can't be staked: none, the player is told why, and the field is emptied
  // or gets the largest stake.
  std::optional<int64_t> CheckBettingAmount() {
    const std::string typed = inputField_->value();
    const auto units = data::integer(typed);
    if (typed.empty() || !units || *units <= 0) {
      PopupManager::ShowToastID(typed.empty() ? "enter_betting_vey_alert_desc" : "mb_enter_vey_guide");
      inputField_->setValue("");
    } else if (refused(whyNotBet(slot()))) {
      inputField_->setValue("");
    } else if (refused(whyNotBet(slot(), *units))) {
      OnMaxAmount();
      widget::endTaps();  // a second one would stake what nobody has read yet
    } else {
      return *units;
    }
    return {};
  }

  engine::Routine OnBetting() {
    if (isOver()) co_return;
    const auto units = CheckBettingAmount();
    if (!units || !co_await confirm(text::of("betting_ask", moneyText(amountOf(*units))))) co_return;
    if (!co_await reply<P_GC_MISSION_BETTING_RUN>(
            NetworkProcess::Send_CG_MISSION_BETTING_RUN(slot(), amountOf(*units))))
      co_return;
    PopupManager::ShowToastID("mb_complete_betting");
    Close();
  }

  static std::string right(const char* below) { return std::string("background_right/info/") + below; }
  Bound<widget::TextInput> inputField_{this, right("input_group/Input")};
  Part max_{this, right("input_group/btn_next_detail")}, bet_{this, right("Btn_gacha")};
  Label amountBetting_{this, right("bid_discrip/label_my_count")},
      amountPossible_{this, right("bid_discrip/label_possible_count")},
      minBidPoint_{this, right("input_group/label_max_bid_point")},
      maxBidPoint_{this, right("input_group/label_max_point")},
      bettingRate_{this, "background_left/info/bid_discrip/label_my_count"},
      bidAmount_{this, "background_left/info/bid_discrip/label_possible_count"};
  Rows<ITEM_mission_betting_mission_item> missions_{
      this, "background_left/ScrollView", "Prefab/MissionBetting/MISSION_BETTING_MY_MISSION_LIST_SMALL"};
};
const Popup<POPUP_mission_betting_advance> advance{"POPUP_mission_betting_advance"};

struct POPUP_mission_betting_guide : POPUP_GuideBase {};
const Popup<POPUP_mission_betting_guide> guide{"POPUP_mission_betting_guide"};

}  // namespace
