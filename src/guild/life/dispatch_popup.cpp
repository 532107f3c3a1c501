// Where the guild can be sent, what each place brings, and how far its supplies are.
#include "app/guild_manager.h"
#include "data/records/rows_guild_activity.h"
#include "data/tables/data_manager.h"
#include "guild/life/dispatch_args.h"
#include "guild/life/dispatches.h"
#include "guild/shared/guild_requests.h"
#include "items/icons/alltype_icon.h"
#include "items/info/item_get_info.h"
#include "net/messages/guild_dispatch.h"
#include "text/item_count.h"
#include "text/string_manager.h"
#include "text/time_left.h"
#include "ui/guide_popup.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "ui/while_allowed.h"
#include "widgets/progress_bar.h"

namespace {

using items::Part;
using Label = Bound<widget::Label>;

// Carries its own copy of the slot, so a row goes on showing what it was given until the next
// Refresh() of the window.
struct DispatchSlot {
  GUILD_DISPATCH_REWARD_INFO info;
  bool isCheckGauge = false;  // shows how far its supplies are, and not its price
};

// One place to send the guild to. Show() works out a single state, which picks the button; the tap
// handlers then decide from that state and from the row's item.
class ITEM_guild_sending_list : public ListRow<DispatchSlot> {
 public:
  void Show(const DispatchSlot& slot) override;

 private:
  // Each state has one button in the table in Show(). A new state needs an entry there, or the row
  // would show no button at all.
  enum State { SEND = 1, SEND_FREE, UNDER_WAY, ELSEWHERE, SUPPLIES, SUPPLIES_OFF };

  State state(const GUILD_DISPATCH_REWARD& reward) const;
  void showReward(const GUILD_DISPATCH_REWARD& reward);
  // Like the checks of dispatches.h: the player is told why not.
  static bool checkMayDecide() { return util::CheckGuildAdmin() && !refused(guild().whyNoDispatch()); }
  void OnButton_btn_dispatch();
  void OnButton_btn_rewardChange();
  void OnButton_btn_QuestionMark();
  void OnButton_btn_RewardList();
  void OnButton_btn_FreeChangeReward();

  Label area_{this, "Anchor/ItemInfo/Area"}, name_{this, "Anchor/ItemInfo/Item/lblItemName"},
      count_{this, "Anchor/ItemInfo/LV/label"},
      price_{this, "Anchor/ItemInfo/btn_normal_Dispatch/Dispatch/cell/Text_Price"},
      sentText_{this, "Anchor/ItemInfo/btn_normal_Dispatching/label"};
  Part question_{this, "Anchor/ItemInfo/Item/item_Question Mark"},
      icon_{this, "Anchor/ItemInfo/Item/PI_ICON"};
  Part send_{this, "Anchor/ItemInfo/btn_normal_Dispatch"}, sendFree_{this, "Anchor/ItemInfo/btn_normal_Free"},
      underWay_{this, "Anchor/ItemInfo/btn_normal_Dispatching"},
      elsewhere_{this, "Anchor/ItemInfo/btn_off_Dispatch"},
      supplies_{this, "Anchor/ItemInfo/btn_normal_Supplies"},
      suppliesOff_{this, "Anchor/ItemInfo/btn_off_Supplies"};
  // Two bars, because each of the two supplies buttons has its own. Both are given the same value,
  // whichever is visible.
  Bound<widget::ProgressBar> gauge_{this, "Anchor/ItemInfo/btn_normal_Supplies/Supplies/progress"},
      gaugeOff_{this, "Anchor/ItemInfo/btn_off_Supplies/Supplies/progress"};
  Part change_{this, "Anchor/ItemInfo/Btn_RewardChange"}, list_{this, "Anchor/ItemInfo/Item/btn_view List"},
      full_{this, "Anchor/ItemInfo/update"}, cover_{this, "Anchor/ItemInfo/cover"};
  // Until the first Show() the row counts as one that can't be sent and whose reward can't be
  // changed.
  State state_ = ELSEWHERE;
};
const TemplateClass<ITEM_guild_sending_list> row{"ITEM_guild_sending_list", "ITEM_GUILD_SENDING_LIST"};

// The gauge mode is asked first, so it hides price and destination alike. Otherwise, with nothing
// under way, a sendValue of 500 gives SEND and 0 gives SEND_FREE; during a dispatch the chosen
// slot is UNDER_WAY and the others are ELSEWHERE.
ITEM_guild_sending_list::State ITEM_guild_sending_list::state(const GUILD_DISPATCH_REWARD& reward) const {
  const bool isUnderWay = dispatches::isUnderWay();
  if (item().isCheckGauge) return isUnderWay ? SUPPLIES_OFF : SUPPLIES;
  if (!isUnderWay) return reward.sendValue >= 1 ? SEND : SEND_FREE;
  // GuildDispatchInfo can be used without a check here, since isUnderWay() is true only if it is
  // there.
  return guild().GuildDispatchInfo->selectDispatchIndex == item().info.index ? UNDER_WAY : ELSEWHERE;
}

// Fills the row anew each time, as the same row may have shown another slot or state before. It
// sets both sides of each switch, on and off.
void ITEM_guild_sending_list::Show(const DispatchSlot& slot) {
  // An index below 1 is an empty slot. It is sorted out before rewardOf(), which would log an
  // error for an id without a reward.
  const auto* reward = slot.info.index > 0 ? dispatches::rewardOf(slot.info) : nullptr;
  object().find("Anchor")->setActive(reward != nullptr);
  if (!reward) return;
  // Must be set before the buttons, and stays for OnButton_btn_rewardChange(), which goes by the
  // state that the player sees.
  state_ = state(*reward);
  showReward(*reward);
  price_->setText(StringManager::GetStringThousandMarking(reward->sendValue));
  const std::pair<State, const Part*> buttons[] = {{SEND, &send_},          {SEND_FREE, &sendFree_},
                                                   {UNDER_WAY, &underWay_}, {ELSEWHERE, &elsewhere_},
                                                   {SUPPLIES, &supplies_},  {SUPPLIES_OFF, &suppliesOff_}};
  for (const auto& [shownIn, button] : buttons) (*button)->setActive(shownIn == state_);
  // A dispatch counts as under way from the moment it is sent. With a start at 1000, the text at
  // 999 is "dispatch_sent", and from 1000 on "dispatch_under_way".
  if (state_ == UNDER_WAY)
    sentText_->setText(
        text::of(now() < guild().GuildDispatchInfo->startTime ? "dispatch_sent" : "dispatch_under_way"));
  // The random slot has no fixed reward to show, so it offers no change, neither for coins nor for
  // free.
  const bool isRandom = slot.info.index == dispatches::randomSlot;
  change_->setActive(!isRandom);

  // After a dispatch the supplies of its slot are used up, and its reward can be changed for free.
  const auto& info = guild().GuildDispatchInfo;
  // beforeRewardId is compared with the slot's index here, not with the id of a reward. Until
  // endTime the slot doesn't count as the last one.
  const bool isLast = info && info->beforeRewardId == slot.info.index && now() >= info->endTime;
  // 30 of 120 gives 0.25; the casts keep the fraction, which a division of whole numbers would
  // drop. A maximum below 1 gives 0 and avoids a division by zero.
  const float filled = isLast || reward->maxGuage < 1
                           ? 0
                           : static_cast<float>(slot.info.guage) / static_cast<float>(reward->maxGuage);
  gauge_->setValue(filled);
  gaugeOff_->setValue(filled);
  cover_->setActive(isLast && !isRandom);
  // Appears only beside a button that can send, so it is hidden in the gauge mode and during a
  // dispatch even if the bar is full.
  full_->setActive((state_ == SEND || state_ == SEND_FREE) && filled >= 1);

  // The handlers keep no slot of their own but read item() when tapped, so they act on what the
  // row shows by then. The paid and the free button share one handler, which takes the price from
  // the reward.
  for (const Part* button : {&send_, &sendFree_})
    items::onTap(**button, *this, [this] { OnButton_btn_dispatch(); });
  items::onTap(*change_, *this, [this] { OnButton_btn_rewardChange(); });
  items::onTap(*question_, *this, [this] { OnButton_btn_QuestionMark(); });
  items::onTap(*list_, *this, [this] { OnButton_btn_RewardList(); });
  items::onTap(*cover_, *this, [this] { OnButton_btn_FreeChangeReward(); });
}

// Either the question mark or the icon with name and count is visible, never both.
void ITEM_guild_sending_list::showReward(const GUILD_DISPATCH_REWARD& row) {
  const bool isRandom = item().info.index == dispatches::randomSlot;
  const REWARD_ITEM_INFO& reward = row.reward;
  question_->setActive(isRandom);
  icon_->setActive(!isRandom);
  name_->object().setActive(!isRandom);
  count_->object().setActive(!isRandom);
  area_->setText(text::of(isRandom ? "str_dispatch_random" : row.display_str.view()));
  // The texts below are left as they were, because their objects have just been hidden.
  if (isRandom) return;
  ITEM_alltype_icon::at(*icon_).Initialize(reward);
  name_->setText(
      text::of(strings().GetItemTypeNameIndex(reward.reward_ItemType, false, reward.reward_iteminfoID)));
  count_->setText(text::timesText(reward));
}

// The checks run from left to right and stop at the first that fails, so the player sees one
// reason at most: first the rights, then whether the guild may dispatch, then its coins.
void ITEM_guild_sending_list::OnButton_btn_dispatch() {
  const auto* reward = dispatches::rewardOf(item().info);
  if (!reward || !checkMayDecide() || !util::CheckGuildCommonCoin(reward->sendValue)) return;
  // The slot is captured by value. The row's item is replaced on a refresh, and through a
  // reference the window would compare the new slot with itself and not notice the change.
  showWhileAllowed([shown = item().info] { return dispatches::whyOutdated(shown); },
                   {.popupType = PopupType::GUILD_POPUP_DISPATCH_SET_TIME,
                    .arg = DispatchTimeArg{item().info.index, item().info.dispatchId}});
}

void ITEM_guild_sending_list::OnButton_btn_rewardChange() {
  if (!checkMayDecide()) return;
  // The three states left over are those during a dispatch. SUPPLIES passes, because it only
  // occurs while nothing is under way.
  if (state_ != SEND && state_ != SEND_FREE && state_ != SUPPLIES)
    return PopupManager::ShowToastID("cannot_change_dispatch_reward");
  if (dispatches::changesLeft() < 1) return PopupManager::ShowToastID("str_dispatch_not_reward_change");
  // The price doesn't depend on the time of a dispatch, and stands with the first one.
  const auto* schedule = tables().GetDispatchScheduleInfo(1);
  // Whether there are enough coins isn't asked here but by the window, when the player agrees.
  // Slot index and price are all it is given; it looks up the slot itself.
  showWhileAllowed([shown = item().info] { return dispatches::whyOutdated(shown); },
                   {.popupType = PopupType::GUILD_DISPATCH_OKCANCEL,
                    .message = text::of("str_dispatch_reward_change_popup"),
                    .arg = DispatchChangeArg{item().info.index, schedule ? schedule->changeValue : 0}});
}

// The group of a slot's rewards has the number of the slot.
void ITEM_guild_sending_list::OnButton_btn_FreeChangeReward() {
  // Takes no coins and opens no window, so the request goes out on the tap. The cover that leads
  // here is only visible once the slot's dispatch has ended.
  const auto* reward = dispatches::rewardOf(item().info);
  if (reward && util::CheckGuildAdmin())
    NetworkProcess::Send_CG_GUILD_DISPATCH_CHANGE_REWARD_FREE(reward->group);
}

void ITEM_guild_sending_list::OnButton_btn_RewardList() {
  const auto* reward = dispatches::rewardOf(item().info);
  // The window expects an int32_t, so the 0 for a missing reward is written as one.
  PopupManager::ShowPopupEx(
      {.popupType = PopupType::GUILD_POPUP_DISPATCH_REWARDLIST, .arg = reward ? reward->group : int32_t{0}});
}

void ITEM_guild_sending_list::OnButton_btn_QuestionMark() {
  // There is no item to describe in the random slot. The window is opened with an empty argument
  // and filled afterwards, and both the popup and its component may be missing.
  const auto popup =
      PopupManager::ShowPopupEx({.popupType = PopupType::ITEM_GET_INFO, .arg = ItemGetInfoArg{}});
  if (auto* info = popup ? popup->get<POPUP_common_popup_item_get_info>().get() : nullptr)
    info->SetInfoNoneItem("Sprite/icon_group/icon_craft/craft_question_mark",
                          "free_dispatch_reward_item_info");
}

// Keeps nothing but the state of the checkbox. All else is read from guild() on each Refresh(), so
// messages, the clock and the checkbox can all lead to the same method.
class POPUP_guild_popup_dispatch : public POPUP_Base {
 public:
  void OnInitialized() override;

 private:
  void Refresh();
  void showTimes();

  Rows<ITEM_guild_sending_list> slots_{this, "ScrollView", "Prefab/ITEM_GUILD_SENDING_LIST"};
  Part check_{this, "CheckBox"}, goCheck_{this, "CheckBox/check"};
  Bound<widget::Button> goBtnGuide_{this, "btn_info"};
  Part lblCenterText_{this, "label_CenterText"},
      goRewardChangeCount_{this, "Number of changes in compensation"};
  Label mlRewardChangeCount_{this,
                             "Number of changes in compensation/label_Number of changes in compensation"},
      mlVisitingTime_{this, "label_Visiting Time"}, treasure_{this, "treasure/label"};
  // One switch for the whole list: Refresh() copies it into every DispatchSlot, and the rows take
  // their state from there.
  bool isCheckGauge_ = false;
};
const Popup<POPUP_guild_popup_dispatch> popup{"POPUP_guild_popup_dispatch"};

void POPUP_guild_popup_dispatch::OnInitialized() {
  POPUP_Base::OnInitialized();
  InitBack([this] { Close(); });
  goBtnGuide_->clicked.set([this] { open({.popupType = PopupType::GUILD_DISPATCH_GUIDE}); }, this);
  // The checkbox changes no data of the guild. The rows are rebuilt, because the mode is part of
  // what they are given.
  items::onTap(*check_, *this, [this] {
    isCheckGauge_ = !isCheckGauge_;
    Refresh();
  });
  // The packet is ignored and guild() is read instead, so the message must have been stored there
  // before this runs.
  const auto refresh = [this](const PACKET_BASE&) { Refresh(); };
  on<P_GC_GUILD_DISPATCH_INFO>(*this, refresh);
  on<P_GC_GUILD_DISPATCH_REWARD_INFO>(*this, refresh);
  on<P_GC_GUILD_DISPATCH_SEND>(*this, refresh);
  on<P_GC_GUILD_DISPATCH_CHANGE_REWARD>(*this, refresh);
  on<P_GC_GUILD_DISPATCH_CHANGE_REWARD_FREE>(*this, refresh);
  // A dispatch can end by the clock alone, without a message. The pair changes when either of its
  // two values does, and that triggers the refresh.
  listen(engine::changesOf([] {
           return std::pair(dispatches::isUnderWay(), dispatchVisit().isOpen(TimeWindow::withoutEnd));
         }),
         [this] { Refresh(); });
  // Shows what is known already, without waiting for a first message.
  Refresh();
}

// Rebuilds the rows from guild(), and leaves out the empty slots, whose index is below 1.
void POPUP_guild_popup_dispatch::Refresh() {
  goCheck_->setActive(isCheckGauge_);
  std::vector<DispatchSlot> slots;
  for (const GUILD_DISPATCH_REWARD_INFO& info : guild()._arrGuildDispatchRewardInfo)
    if (info.index > 0) slots.push_back({info, isCheckGauge_});
  slots_.update(std::move(slots));
  const auto& info = guild().GuildDispatchInfo;
  // Before the guild's dispatch data is there, the coins show as 0.
  treasure_->setText(StringManager::GetStringThousandMarking(info ? info->commonCoinCount : 0));
  showTimes();
}

// The label area has two faces. At rest it shows the centre text and how many changes are left;
// during a dispatch only the visiting time.
void POPUP_guild_popup_dispatch::showTimes() {
  const bool isUnderWay = dispatches::isUnderWay();
  lblCenterText_->setActive(!isUnderWay);
  goRewardChangeCount_->setActive(!isUnderWay);
  mlVisitingTime_->object().setActive(isUnderWay);
  if (!isUnderWay)
    return mlRewardChangeCount_->setText(
        text::of("dispatch_changes_left", dispatches::changesLeft(), dispatches::mostChanges()));
  // Both ends of the visit get their own date, so one that runs past midnight can still be read.
  const auto at = [](int64_t time) {
    const CalendarTime day = TimeManager::ToLocalTime(time);
    return text::format("{0:00}-{1:00} {2}", day.month, day.day, text::localClock(time));
  };
  const TimeWindow visit = dispatchVisit();
  mlVisitingTime_->setText(text::of("dispatch_visit", at(visit.start), at(visit.end)));
}

// Adds nothing to its base, but the popup needs a type of its own to be registered under its name.
struct POPUP_guild_dispatch_guide : POPUP_GuideBase {};
const Popup<POPUP_guild_dispatch_guide> guide{"POPUP_guild_dispatch_guide"};

}  // namespace
