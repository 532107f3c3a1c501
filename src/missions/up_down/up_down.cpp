// A hidden number is to be found. Each ticket throws three numbers; the one that is picked tells where it lies.
#include "missions/up_down/up_down.h"

#include "core/sound_manager.h"
#include "data/records/rows_minigame.h"
#include "data/tables/data_manager.h"
#include "engine/cause.h"
#include "items/icons/alltype_icon.h"
#include "missions/rps/rps.h"
#include "missions/shared/guide_page.h"
#include "net/messages/mini_games.h"
#include "rules/event_times.h"
#include "text/item_count.h"
#include "text/string_manager.h"
#include "ui/awaited_motions.h"
#include "ui/guide_popup.h"
#include "ui/kit.h"
#include "ui/news.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "ui/ui_events.h"
#include "widgets/grid.h"

namespace {

using items::Part;
using Label = Bound<widget::Label>;
using engine::Routine;
using Rewards = std::vector<const UPDOWN_REWARD_INFO*>;
using Won = std::array<ITEM_BASE, 2>;

const USER_UP_DOWN_INFO& state() { return upDown().UserUpDownInfo; }
bool hasNumbers() { return state()._diceValue[0] > 0; }
bool isOver(int64_t time) { return time < now(); }

using enum UPDOWN_REWARD_INFO::Kind;
Rewards rewardsOf(UPDOWN_REWARD_INFO::Kind kind) {
  Rewards rows;
  for (const UPDOWN_REWARD_INFO& row : tables().UpdownRewards.find(kind)) rows.push_back(&row);
  std::ranges::stable_sort(rows, {}, &UPDOWN_REWARD_INFO::_successTimes);
  return rows;
}

class BANNER_Updown : public GuidePage {
 public:
  void Show(const USER_GUIDE_POPUP&) override {
    listWinCountRewards_ = rewardsOf(forWins);
    listPlayCountRewards_ = rewardsOf(forFewAttempts);
    std::ranges::reverse(listPlayCountRewards_);
    isEnableClick_ = true;
    selectIndex_ = -1;
    InitComponent();
    if (!std::exchange(listens_, true))
      engine::Broker::common().listen<EVENT_REFRESH_UPDOWN>(*this, [this](const EVENT_REFRESH_UPDOWN& news) {
        if (object().activeInHierarchy()) refresh(news.isImmediate, news._reward);
      });
    restart(begin(), "begin");
  }

 private:
  Routine begin() {
    const auto show = [this](bool isKnown) {
      loading_->setActive(!isKnown);
      game_->setActive(isKnown);
      prizes_->setActive(isKnown);
    };
    if (state()._targetValue < 0) {
      show(false);
      engine::setCause(engine::Cause::again);
      co_await untilTold<P_GC_REFRESH_UP_DOWN_INFO>(NetworkProcess::Send_CG_REFRESH_UP_DOWN_INFO);
    }
    show(true);
    refresh(true, {});
  }

  enum UpDownState { Ready, Select, ResultUp, ResultDown, Success };

  void InitComponent() {
    showPrizes(winPrizes_, listWinCountRewards_);
    showPrizes(bonusPrizes_, listPlayCountRewards_);
    for (size_t i = 0; i < goWinCountRewards_.size() && i < listWinCountRewards_.size(); ++i)
      winNeeds_[i]->setText(std::to_string(listWinCountRewards_[i]->_successTimes));
    for (size_t i = 0; i < goPlayCountRewards_.size() && i < listPlayCountRewards_.size(); ++i)
      bonusNeeds_[i]->setText(text::of("updown_bonus", listPlayCountRewards_[i]->_successTimes));
    const int32_t lamps = listWinCountRewards_.empty() ? 0 : listWinCountRewards_.back()->_successTimes;
    for (size_t i = 0; i < lampPlaces_.size(); ++i) lampPlaces_[i]->setActive(int32_t(i) < lamps);
    for (size_t slot = 0; slot < goNumbers_.size(); ++slot)
      items::onTap(*goNumbers_[slot], *this, [this, slot] { onNumber(int32_t(slot)); });
    items::onTap(*ticketButton_, *this, [this] { onTicket(); });
    items::onTap(*rules_, *this, [] { PopupManager::ShowPopupEx({.popupType = PopupType::UPDOWN_GUIDE}); });
    goFinish_->setActive(false);
  }

  struct Prizes {
    BoundList<engine::Object> all;
    BoundList<widget::Texture> icons;
    BoundList<widget::Label> counts;
    BoundList<engine::Object> taken;
  };
  static void showPrizes(const Prizes& places, const Rewards& rows) {
    for (size_t i = 0; i < places.all.size(); ++i) {
      places.all[i]->setActive(i < rows.size());
      if (i >= rows.size()) continue;
      const REWARD_ITEM_INFO& prize = rows[i]->_rewardItemInfo;
      places.icons[i]->setPath(
          StringManager::GetTextureNameFromItemType(prize.reward_ItemType, prize.reward_iteminfoID));
      places.counts[i]->setText(text::timesText(prize));
    }
  }

  // --- what the server has told
  void refresh(bool isImmediate, const Won& won) {
    refresh_.end();  // two at once would draw over each other
    refresh_ = start(CoRefresh(isImmediate, won));
  }

  static UpDownState hintFor(int32_t pick) {
    if (pick == state()._targetValue) return Success;
    return pick > state()._targetValue ? ResultDown : ResultUp;
  }

  UpDownState display() const {
    if (state()._isReward) return Success;
    if (state()._beforeValue < 1) return hasNumbers() ? Select : Ready;
    return state()._beforeValue > state()._targetValue ? ResultDown : ResultUp;
  }

  void showStatus(UpDownState shown, int32_t number) {
    for (size_t i = 0; i < goStatus_.size(); ++i) goStatus_[i]->setActive(int(i) == shown);
    if (const auto place = goStatus_[shown]->findDeep("label_num"))
      place->getOrAdd<widget::Label>().setText(std::to_string(number));
  }

  void mark(bool on) {
    for (const auto& select : selects_) select->setActive(on);
  }
  engine::Pending play(size_t slot, const char* clip) {
    return goNumbers_[slot]->getOrAdd<engine::ClipPlayer>().run(clip);
  }
  void turnBack(size_t slot, bool isImmediate) {
    setNumber(slot, "");
    if (isImmediate)
      play(slot, "number_first_ani");
    else
      play(slot, int(slot) == selectIndex_ ? "number_select_back_ani" : "number_not_select_back_ani");
  }
  engine::Pending turnUp(size_t slot) {
    setNumber(slot, std::to_string(state()._diceValue[slot]));
    SoundManager::PlayEffect("FX_Dice_Bounce1");
    return play(slot, "number_choose_flip_ani");
  }
  void setNumber(size_t slot, const std::string& number) {
    numbers_[slot]->setText(number);
    selectedNumbers_[slot]->setText(number);
  }

  void showCounts() {
    lblTryCount_->setText(text::of("quest_clear_max_time", state()._playCount));
    for (size_t i = 0; i < goWinCount_.size(); ++i) goWinCount_[i]->setActive(int32_t(i) < state()._winCount);
    for (size_t i = 0; i < winPrizes_.taken.size() && i < listWinCountRewards_.size(); ++i)
      winPrizes_.taken[i]->setActive(state()._winCount >= listWinCountRewards_[i]->_successTimes);
    const bool wasFast =
        listPlayCountRewards_.size() > 1 && state()._playCount <= listPlayCountRewards_[1]->_successTimes;
    bonusPrizes_.taken[0]->setActive(state()._isReward && !wasFast);
    bonusPrizes_.taken[1]->setActive(state()._isReward && wasFast);
    lblTicketCount_->setText(std::to_string(state()._remainCount));
    goTicketDisable_->setActive(state()._isReward);
  }

  Routine CoRefresh(bool isImmediate, Won won) {
    showCounts();
    time_.until(state()._resetTime, [](int64_t left) { return util::GetRemainTime(left); });
    const UpDownState shown = display();
    showStatus(shown, state()._beforeValue);
    goNumbersRoot_->setActive(!state()._isReward);
    goFinish_->setActive(state()._isReward);
    switch (shown) {
      case Ready:
        mark(false);
        for (size_t slot = 0; slot < goNumbers_.size(); ++slot) turnBack(slot, true);
        break;
      case Select:
        for (size_t slot = 0; slot < goNumbers_.size(); ++slot) {
          const engine::Pending isUp = turnUp(slot);
          if (!isImmediate) co_await isUp;
        }
        mark(true);
        break;
      case ResultUp:
      case ResultDown:
        for (size_t slot = 0; slot < goNumbers_.size(); ++slot) {
          if (hasNumbers())
            turnUp(slot);
          else
            turnBack(slot, isImmediate);
        }
        mark(hasNumbers());
        break;
      case Success:
        if (std::ranges::any_of(won, [](const ITEM_BASE& item) { return item.itemType > 0; })) {
          SoundManager::PlayEffect("FX_Upgrade_Success");
          showResult({.popupType = PopupType::UPDOWN_REWARD, .arg = won});
        }
        break;
    }
    isEnableClick_ = true;
    selectIndex_ = -1;
  }

  // --- the player
  void onTicket() {
    if (!isEnableClick_) return;
    if (state()._isReward || isOver(state()._resetTime))
      return PopupManager::ShowToastID("updown_wait_nexttime");
    if (hasNumbers()) return;
    if (state()._remainCount < 1) return PopupManager::ShowToastID("updown_lack_ticket");
    isEnableClick_ = false;
    start(throwNumbers());
  }

  // After a refusal or a lost connection the page shows again what holds.
  Routine throwNumbers() {
    if (!co_await reply<P_GC_UP_DOWN_THROW>(NetworkProcess::Send_CG_UP_DOWN_THROW())) refresh(true, {});
  }

  void onNumber(int32_t slot) {
    if (!isEnableClick_ || state()._isReward || !hasNumbers()) return;
    isEnableClick_ = false;
    start(CoSelectNum(slot));
  }

  Routine CoSelectNum(int32_t slot) {
    selectIndex_ = slot;
    mark(false);
    const int32_t pick = state()._diceValue[slot];
    const UpDownState hint = hintFor(pick);
    showStatus(hint, pick);
    goStatus_[hint]->getOrAdd<engine::ClipPlayer>().play("updown_info_in");
    SoundManager::PlayEffect(hint == Success ? "FX_dice_Fantastic" : "FX_dice_good");
    co_await play(slot, "number_select_ani");
    if (!co_await reply<P_GC_UP_DOWN_SELECT>(NetworkProcess::Send_CG_UP_DOWN_SELECT(slot))) refresh(true, {});
  }

  Part loading_{this, "loading"}, game_{this, "game_console"}, prizes_{this, "Reward"};
  Countdown time_{this, "EventTime/label_time"};
  BoundList<engine::Object> lampPlaces_{this, "Reward/wins_reward/lamp_0{1..5}"},
      goWinCount_{this, "Reward/wins_reward/on/reward_on/img_on_0{1..5}"},
      goWinCountRewards_{this, "Reward/wins_reward/reward_item/item_0{1..3}"},
      goPlayCountRewards_{this, "Reward/bouns_reward/text_box_0{1..2}"};
  BoundList<widget::Label> winNeeds_{this, "Reward/wins_reward/reward_item/item_0{1..3}/label_wins"},
      bonusNeeds_{this, "Reward/bouns_reward/text_box_0{1..2}/label_limit"};
  Prizes winPrizes_{{this, "Reward/wins_reward/reward_item/item_0{1..3}"},
                    {this, "Reward/wins_reward/reward_item/item_0{1..3}/icon_reward"},
                    {this, "Reward/wins_reward/reward_item/item_0{1..3}/label_reward"},
                    {this, "Reward/wins_reward/reward_item/item_0{1..3}/img_clear"}},
      bonusPrizes_{{this, "Reward/bouns_reward/text_box_0{1..2}"},
                   {this, "Reward/bouns_reward/text_box_0{1..2}/reward/icon_reward"},
                   {this, "Reward/bouns_reward/text_box_0{1..2}/reward/label_reward"},
                   {this, "Reward/bouns_reward/text_box_0{1..2}/img_clear"}};
  Label lblTryCount_{this, "game_console/attempt/label_attempt_number"},
      lblTicketCount_{this, "game_console/btn_use_ticket/btn_use_ticket/Count"};
  std::array<Part, 5> goStatus_{
      Part{this, "game_console/up_down_info/info_standby"}, Part{this, "game_console/select_number"},
      Part{this, "game_console/up_down_info/info_up"}, Part{this, "game_console/up_down_info/info_down"},
      Part{this, "game_console/up_down_info/info_success"}};
  Part goNumbersRoot_{this, "game_console/number"}, ticketButton_{this, "game_console/btn_use_ticket"},
      goTicketDisable_{this, "game_console/btn_use_ticket/btn_use_ticket/dim"},
      goFinish_{this, "game_console/up_down_info/finish"}, rules_{this, "notice_message/btn_tooltip"};
  BoundList<engine::Object> goNumbers_{this, "game_console/number/btn_number/slot_0{1..3}"},
      selects_{this, "game_console/number/btn_number/slot_0{1..3}/Select"};
  BoundList<widget::Label> numbers_{this, "game_console/number/btn_number/slot_0{1..3}/img_slot"},
      selectedNumbers_{this, "game_console/number/btn_number/slot_0{1..3}/img_slot_select"};

  Rewards listWinCountRewards_, listPlayCountRewards_;  // by rising wins; by falling attempts
  engine::RoutineHandle refresh_;
  bool isEnableClick_ = true, listens_ = false;
  int32_t selectIndex_ = -1;  // the slot picked last
};

bool canThrow() { return util::CanUpDown() && !state()._isReward && state()._remainCount > 0; }
// The lobby's button tells of this game only while rock, paper, scissors has challenges left.
const GuidePageClass<BANNER_Updown, P_GC_REFRESH_UP_DOWN_INFO, P_GC_UP_DOWN_THROW, P_GC_UP_DOWN_SELECT> page{
    Define::USER_GUIDE_POPUP::UPDOWN,
    "BANNER_Updown",
    {.canTake = canThrow, .marksLobby = util::hasRPSChallenge}};

class POPUP_popup_updown_reward_alert : public PopupWith<Won> {
 public:
  void OnInitialized() override {
    PopupWith::OnInitialized();
    InitBack([this] { OnButton_btn_ok(); }, "btn_ok");
    for (size_t i = 0; i < rewards_.size(); ++i) {
      const ITEM_BASE& item = arg()[i];
      rewards_[i]->setActive(item.itemType > 0);
      if (item.itemType <= 0) continue;
      auto& icon = ITEM_alltype_icon::at(*icons_[i]);
      icon.Initialize(item);
      icon.SetCountText(strings().GetItemCountString(item.itemType, item.itemValue, item.itemInfoID, false));
    }
    grid_->reposition();
  }

 private:
  void OnButton_btn_ok() {
    if (const auto action = _PopupInfo.okAction) action();
    if (_PopupInfo.isImmediately)
      PopupManager::ClosePopupExImmediately(&object());
    else
      Close();
  }

  BoundList<engine::Object> rewards_{this, "rewards/reward_{1..2}"},
      icons_{this, "rewards/reward_{1..2}/PI_ICON"};
  Bound<widget::Grid> grid_{this, "rewards"};
};
const Popup<POPUP_popup_updown_reward_alert> alert{"POPUP_popup_updown_reward_alert"};

struct POPUP_updown_guide : POPUP_GuideBase {};
const Popup<POPUP_updown_guide> rules{"POPUP_updown_guide"};

}  // namespace
