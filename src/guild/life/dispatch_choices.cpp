// What is asked and shown around a dispatch: when it sets out, what it may bring, what it has brought, and
// whether a reward is changed for coins.
#include "app/guild_manager.h"
#include "core/tomorrow.h"
#include "data/records/rows_guild_activity.h"
#include "data/tables/data_manager.h"
#include "guild/guild_texts.h"
#include "guild/life/dispatch_args.h"
#include "guild/life/dispatches.h"
#include "guild/shared/guild_requests.h"
#include "items/icons/alltype_icon.h"
#include "items/purchase_dialogs.h"
#include "net/messages/errors.h"
#include "net/messages/guild_dispatch.h"
#include "text/string_manager.h"
#include "ui/kit.h"
#include "ui/replies.h"
#include "widgets/grid.h"
#include "widgets/toggle.h"

namespace {

using items::Part;
using Label = Bound<widget::Label>;
// Each slot is paid for with its own coin of this type: the slot's index picks the icon, and the
// count stands in the slot itself.
constexpr int32_t changeCoin = Define::ITEM_TYPE::ITEM_TYPE_GUILD_DISPATCH_CHANGE_COIN;

// --- another reward

class POPUP_common_popup_resize_yes_guild : public PopupWith<DispatchChangeArg> {
 public:
  void OnInitialized() override;

 private:
  engine::Routine OnButton_btn_yes();

  Label lblMessage_{this, "Anchor/label"}, lblYes_{this, "Anchor/Grid/btn_Change/label"},
      lblNo_{this, "Anchor/Grid/btn_cancel/label"}, lblPrice_{this, "Anchor/Grid/btn_Change/lblPrice"},
      lblCoinCount_{this, "Anchor/coin/label"};
  Bound<widget::Texture> texturePrice_{this, "Anchor/Grid/btn_Change/ico"},
      texturePrice2_{this, "Anchor/coin/ico"};
  Bound<widget::Button> yes_{this, "Anchor/Grid/btn_Change"};
  // The slot as it was when the window opened. It has to be a copy: whyOutdated() compares it with
  // what guild() holds later, and a pointer into guild() would compare the slot with itself.
  GUILD_DISPATCH_REWARD_INFO shown_;
};
const Popup<POPUP_common_popup_resize_yes_guild> change{"POPUP_common_popup_resize_yes_guild"};

void POPUP_common_popup_resize_yes_guild::OnInitialized() {
  PopupWith::OnInitialized();
  InitBack([this] { Cancel(); }, "Anchor/Grid/btn_cancel");
  yes_->clicked.set([this] { start(OnButton_btn_yes(), "yes"); }, this);
  // The text is set below in either case; with use_two_label this label is merely hidden.
  lblMessage_->object().setActive(!_PopupInfo.use_two_label);
  lblMessage_->setText(text::of(_PopupInfo.message));
  lblYes_->setText(text::of(_PopupInfo.okBtnName));
  lblNo_->setText(text::of(_PopupInfo.cancelBtnName));
  lblPrice_->setText(StringManager::GetStringThousandMarking(arg()._price));
  // The same icon stands on the button, beside the price, and above, beside the number of coins
  // that the guild has for this slot.
  const std::string icon = StringManager::GetTextureNameFromItemType(changeCoin, arg()._selectIndex);
  texturePrice_->setPath(icon);
  texturePrice2_->setPath(icon);
  // If the slot can't be found, shown_ keeps its default values and the window still opens.
  if (const auto* slot = dispatches::slot(arg()._selectIndex)) shown_ = *slot;
  lblCoinCount_->setText(StringManager::GetStringThousandMarking(shown_.coinCount));
}

// Another admin may have changed the reward already. Then this window closes, and tells it.
engine::Routine POPUP_common_popup_resize_yes_guild::OnButton_btn_yes() {
  // Checked first on what is known here, so that a lack of coins costs no request. With a price of
  // 3 and 2 coins the player gets a toast; if the slot is gone, nothing is said.
  if (!util::CheckGuildDispatchChangeCoin(arg()._price, arg()._selectIndex)) co_return;
  const net::Sent asked = NetworkProcess::Send_CG_GUILD_DISPATCH_REWARD_INFO();
  // The comparison has to come after the reply, as the slots in guild() may be old before it. This
  // line closes nothing itself: the window was opened through showWhileAllowed() with the same
  // whyOutdated() as its condition.
  if (!co_await reply<P_GC_GUILD_DISPATCH_REWARD_INFO>(asked) || dispatches::whyOutdated(shown_)) co_return;
  // Doesn't wait for the answer. The window closes at once, and the list behind it is refreshed
  // when the answer arrives.
  NetworkProcess::Send_CG_GUILD_DISPATCH_CHANGE_REWARD(arg()._selectIndex);
  Accept();
}

// --- when

class POPUP_guild_popup_dispatch_set_time : public PopupWith<DispatchTimeArg> {
 public:
  void OnInitialized() override;

 private:
  void showTimes();
  engine::Routine OnButton_btn_send();

  // Presets are numbered from 1 and the lists from 0, so preset 2 is presets_[1] and times_[1].
  BoundList<widget::Toggle> presets_{this, "Grid_Select Time/preset{1..3}"};
  BoundList<widget::Label> times_{this, "Grid_Select Time/preset{1..3}/Label"};
  Bound<widget::Button> goBtnOk_{this, "Btn/btn_ok"};
  // The first preset, unless the guild has chosen one before.
  int32_t selectPresetId_ = 1;
};
const Popup<POPUP_guild_popup_dispatch_set_time> setTime{"POPUP_guild_popup_dispatch_set_time"};

void POPUP_guild_popup_dispatch_set_time::OnInitialized() {
  PopupWith::OnInitialized();
  InitBack([this] { Close(); }, "Btn/btn_cancel");
  goBtnOk_->clicked.set([this] { start(OnButton_btn_send(), "send"); }, this);
  const auto& info = guild().GuildDispatchInfo;
  if (info && info->selectDispatchTimePresetId > 0) selectPresetId_ = info->selectDispatchTimePresetId;
  // Sets each toggle, so that none keeps the state it has in the prefab.
  for (int32_t id = 1; id <= std::ssize(presets_); ++id) presets_[id - 1]->setValue(id == selectPresetId_);
  showTimes();
  // The labels carry tomorrow's date, so they go stale when the day changes while the window is
  // open.
  listen(engine::changesOf(tomorrow), [this] { showTimes(); });
  // The window closes on the server's message and not on the press, so it stays open if the player
  // declines the question or no such message comes.
  on<P_GC_GUILD_DISPATCH_SEND>(*this, [this](const auto&) { Close(); });
}

// A schedule's times are counted from the start of a day. The date is that of the start, so a
// dispatch that ends on the next day still shows only the day it sets out.
void POPUP_guild_popup_dispatch_set_time::showTimes() {
  for (int32_t id = 1; id <= std::ssize(times_); ++id) {
    const auto* schedule = tables().GetDispatchScheduleInfo(id);
    // A preset without a schedule keeps the text that its label already has.
    if (!schedule) continue;
    const CalendarTime day = TimeManager::ToLocalTime(tomorrow() + schedule->startTime);
    times_[id - 1]->setText(text::format("{0:00}-{1:00} {2} ~ {3}", day.month, day.day,
                                         dispatchClock(schedule->startTime),
                                         dispatchClock(schedule->endTime)));
  }
}

// Reads the toggles, asks the player, and then sends. The slot is looked up again for the price,
// as it may have changed since the window opened.
engine::Routine POPUP_guild_popup_dispatch_set_time::OnButton_btn_send() {
  // Runs downwards, so the lowest preset that is on is written last and wins: with 2 and 3 on, the
  // result is 2. If none is on, the earlier choice stays.
  for (int32_t id = std::ssize(presets_); id >= 1; --id)
    if (presets_[id - 1]->value()) selectPresetId_ = id;
  std::string question = text::of("str_dispatch_send_check");
  const auto* slot = dispatches::slot(arg()._selectRewardId);
  // A price is added to the question only when there is one to pay. A free dispatch, or a slot
  // whose reward can't be found, gets the plain question.
  if (const auto* reward = slot ? dispatches::rewardOf(*slot) : nullptr; reward && reward->sendValue > 0)
    question = util::withPrice(
        question, text::of("dispatch_price", StringManager::GetStringThousandMarking(reward->sendValue)));
  if (!co_await confirm(std::move(question))) co_return;
  // The result isn't looked at, because the handler from OnInitialized() closes the window when
  // the message comes.
  co_await reply<P_GC_GUILD_DISPATCH_SEND>(
      NetworkProcess::Send_CG_GUILD_DISPATCH_SEND(arg()._selectRewardId, selectPresetId_, arg()._dispatchId));
}

// --- what it has brought

class POPUP_guild_popup_dispatch_reward : public PopupWith<P_GC_GUILD_DISPATCH_REWARD> {
 public:
  // Shows the reward itself and, below it, the change coins that came along.
  void OnInitialized() override;

 private:
  Part pi_{this, "PI_ALLTYPE"}, goAddReward_{this, "Add Reward"};
  Label lblRewardName_{this, "Label_reward"};
  // This list and the next two run in parallel: the same index is the same coin in all three.
  BoundList<engine::Object> coins_{this, "Add Reward/Reward/Reward/Coin_0{1..3}"};
  BoundList<widget::Label> counts_{this, "Add Reward/Reward/Reward/Coin_0{1..3}/label_Number"};
  BoundList<widget::Texture> icons_{this, "Add Reward/Reward/Reward/Coin_0{1..3}/ico"};
  Bound<widget::Table> uiTable_{this, "Add Reward/Reward/Reward"};
};
const Popup<POPUP_guild_popup_dispatch_reward> brought{"POPUP_guild_popup_dispatch_reward"};

void POPUP_guild_popup_dispatch_reward::OnInitialized() {
  PopupWith::OnInitialized();
  InitBack([this] { Close(); }, "Background");
  const ITEM_BASE& reward = arg().reward;
  ITEM_alltype_icon::at(*pi_).Initialize(reward);
  lblRewardName_->setText(
      strings().GetItemCountString(reward.itemType, reward.itemValue, reward.itemInfoID, false));
  bool hasCoins = false;
  for (size_t i = 0; i < coins_.size(); ++i) {
    // Takes the entry of the same position, so masterRewardInfo needs at least as many entries as
    // there are coins in the prefab.
    const ITEM_BASE& coin = arg().masterRewardInfo[i];
    // Other item types and amounts of 0 are left out, since the icon below is looked up for change
    // coins only.
    const bool isThere = coin.itemType == changeCoin && coin.itemValue > 0;
    hasCoins |= isThere;
    coins_[i]->setActive(isThere);
    if (!isThere) continue;
    counts_[i]->setText(text::format("{0}", coin.itemValue));
    // Here itemInfoID says which slot's coin it is, as the slot's index does in the window for
    // changing a reward.
    icons_[i]->setPath(StringManager::GetTextureNameFromItemType(changeCoin, coin.itemInfoID));
  }
  // Without a single coin the whole block goes, with its heading and frame, and not just the coins
  // in it.
  goAddReward_->setActive(hasCoins);
  // Has to come after the coins are switched on and off, so that the layout is made from the final
  // set.
  uiTable_->reposition();
}

// --- what it may bring

class ITEM_guild_itemreward_list : public ListRow<const GUILD_DISPATCH_REWARD*> {
 public:
  void Show(const GUILD_DISPATCH_REWARD* const& row) override {
    ITEM_alltype_icon::at(*pi_).Initialize(row->reward);
    lblName_->setText(strings().GetItemCountString(row->reward, false));
  }

 private:
  Part pi_{this, "list_box/PI_ICON"};
  Label lblName_{this, "Label"};
};
const TemplateClass<ITEM_guild_itemreward_list> rewardRow{"ITEM_guild_itemreward_list",
                                                          "GUILD_ITEMREWARD_LIST"};

// Lists the rewards of one group, which is the argument; a group that no row belongs to gives an
// empty list.
class POPUP_guild_popup_dispatch_rewardlist : public PopupWith<int32_t> {
 public:
  void OnInitialized() override {
    PopupWith::OnInitialized();
    InitBack([this] { Close(); });
    // Pointers into the table and not copies, so the table's rows must stay where they are while
    // the list is shown.
    std::vector<const GUILD_DISPATCH_REWARD*> found;
    for (const GUILD_DISPATCH_REWARD& row : tables()._listGuildDispatchReward)
      if (row.group == arg()) found.push_back(&row);
    rewards_.set(std::move(found));
  }

 private:
  Rows<ITEM_guild_itemreward_list> rewards_{this, "ScrollView", "Prefab/GUILD_ITEMREWARD_LIST"};
};
const Popup<POPUP_guild_popup_dispatch_rewardlist> rewardList{"POPUP_guild_popup_dispatch_rewardlist"};

}  // namespace
