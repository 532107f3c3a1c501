// The supplies of the dispatch that is under way, and what comes on top for many of them.
#include "app/guild_manager.h"
#include "core/mlog.h"
#include "core/time_manager.h"
#include "data/records/rows_guild_activity.h"
#include "data/tables/data_manager.h"
#include "engine/world.h"
#include "guild/life/dispatches.h"
#include "guild/shared/guild_requests.h"
#include "items/icons/item_parts.h"
#include "items/mall_price.h"
#include "net/messages/guild_dispatch.h"
#include "text/string_manager.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "widgets/progress_bar.h"

namespace {

using Label = Bound<widget::Label>;
using Tier = GUILD_DISPATCH_BONUS;

// Refresh builds one of these for every bonus row and sets the flag on at most one of them, so the
// list marks a single tier as the player's place.
struct SupplyTier {
  Tier tier;
  bool isHighestReached = false;
};

class ITEM_guild_supply_list : public ListRow<SupplyTier> {
 public:
  void Show(const SupplyTier& one) override {
    lblRewardName_->setText(text::of("str_dispatch_supply_person", one.tier.count));
    lblRewardCount_->setText(text::of("str_dispatch_supply_bonus", one.tier.bonus));
    goMyCount_->setActive(one.isHighestReached);
  }

 private:
  Label lblRewardName_{this, "reward/Label_person"}, lblRewardCount_{this, "reward/Label_payment"};
  items::Part goMyCount_{this, "reward/my"};
};
const TemplateClass<ITEM_guild_supply_list> row{"ITEM_guild_supply_list", "ITEM_GUILD_SUPPLY_LIST"};

class POPUP_guild_popup_supply : public POPUP_Base {
 public:
  void OnInitialized() override;

 private:
  void Refresh();
  engine::Routine Co_Progress(int32_t guage, int32_t maxGuage, int32_t bonus);
  engine::Routine OnButton_btn_supply();

  Rows<ITEM_guild_supply_list> tiers_{this, "GameObject/Scroll View", "Prefab/ITEM_GUILD_SUPPLY_LIST"};
  Bound<widget::ProgressBar> progGaugeBefore_{this, "GameObject/gauge_bar_before"},
      progGauge_{this, "GameObject/gauge_bar"};
  Countdown mlRemainTime_{this, "GameObject/label_CenterText"};
  Bound<widget::Button> goBtnGuide_{this, "GameObject/btn_info"}, supply_{this, "GameObject/btn_Change"};
  Label lblPrice_{this, "GameObject/btn_Change/lblPrice"}, gaugeText_{this, "GameObject/gauge_text"};
};
const Popup<POPUP_guild_popup_supply> popup{"POPUP_guild_popup_supply"};

void POPUP_guild_popup_supply::OnInitialized() {
  POPUP_Base::OnInitialized();
  InitBack([this] { Close(); }, "GameObject/btn_close");
  goBtnGuide_->clicked.set([this] { open({.popupType = PopupType::GUILD_DISPATCH_GUIDE}); }, this);
  supply_->clicked.set([this] { start(OnButton_btn_supply(), "supply"); }, this);
  // Refresh takes nothing from the packets; it rereads the dispatch state each time. One handler
  // can therefore serve all three messages, and a successful supply redraws the popup with no code
  // of its own in OnButton_btn_supply.
  const auto refresh = [this](const PACKET_BASE&) { Refresh(); };
  on<P_GC_GUILD_DISPATCH_SUPPORT>(*this, refresh);
  on<P_GC_GUILD_DISPATCH_INFO>(*this, refresh);
  on<P_GC_GUILD_DISPATCH_REWARD_INFO>(*this, refresh);
  // Draws what is already known before asking for news. The handlers above are registered by then,
  // so the answer finds them.
  Refresh();
  NetworkProcess::Send_CG_GUILD_DISPATCH_REWARD_INFO();  // others may have given something
}

// Redraws everything from the current dispatch. The running bar animation and the countdown are
// stopped first, because the early return for missing info would otherwise leave both going with
// old values.
void POPUP_guild_popup_supply::Refresh() {
  stop("Co_Progress");
  mlRemainTime_.stop();
  const auto& info = guild().GuildDispatchInfo;
  if (!info) return;
  const auto* slot = dispatches::chosenSlot();
  const auto* reward = slot ? dispatches::rewardOf(*slot) : nullptr;

  std::vector<SupplyTier> tiers;
  for (const Tier& tier : tables()._listGuildDispatchBonus) tiers.push_back({tier});
  // Looks for the first tier that is still out of reach, which needs the table sorted by rising
  // count. A count that is exactly met is reached. Without a slot the first tier already matches,
  // so none is reached.
  const auto above = std::ranges::find_if(
      tiers, [&](const SupplyTier& one) { return !slot || slot->accumulateCount < one.tier.count; });
  // The tier before the one found is the highest reached. With counts 10, 20, 30 and an
  // accumulateCount of 25, the search stops at index 2 and reached is 1. If all are reached the
  // search ends past the last tier, which gives index 2; an empty table or a count of 5 gives -1.
  const auto reached = above - tiers.begin() - 1;
  if (reached >= 0) tiers[reached].isHighestReached = true;
  const int32_t bonus = reached >= 0 ? tiers[reached].tier.bonus : 0;
  // The vector is moved away here, so the flag and the bonus have to be taken from it before this
  // line.
  tiers_.set(std::move(tiers));
  if (reached >= 0) tiers_.scrollTo(reached);

  // Empties both bars and the text, so that they stay blank if there is no reward row and the
  // animation starts from zero if there is one.
  progGauge_->setValue(0);
  progGaugeBefore_->setValue(0);
  gaugeText_->setText("");
  // A reward implies a slot, so slot needs no test of its own below. The test for a positive
  // maximum protects the division in Co_Progress.
  if (reward && reward->maxGuage > 0) {
    // The text caps the gauge at its maximum: 120 of 100 reads as 100. The animation below gets
    // the uncapped value.
    gaugeText_->setText(text::of("dispatch_supply_gauge", std::min(slot->guage, reward->maxGuage),
                                 reward->maxGuage, slot->accumulateCount));
    restart(Co_Progress(slot->guage, reward->maxGuage, bonus), "Co_Progress");
  }
  // Colours the price by the same amount, 1, that the button checks before it sends anything.
  lblPrice_->setColor(util::priceColor(util::CheckGuildUserCoin(1, false)));
  mlRemainTime_.until(
      info->endTime,
      [](int64_t left) { return text::of("dispatch_supply_left", strings().TimeToStr(left, true)); },
      [this] {
        PopupManager::ShowToastID("str_dispatch_time_out_toast");
        Close();
      });
}

// Both bars fill faster and faster; the lower one ends where the bonus begins.
engine::Routine POPUP_guild_popup_supply::Co_Progress(int32_t guage, int32_t maxGuage, int32_t bonus) {
  constexpr float speed = 100;
  struct Filling {
    float target, value = 0, extra = 0;
    // Adds one frame's growth and reports whether there was any left to do. At 0.02 seconds a
    // frame the steps are 2, 4 and 6, so value goes 2, 6, 12; a target of 10 is passed in the
    // third frame and shown() cuts off the surplus.
    bool grow(float seconds) {
      if (value >= target) return false;
      value += seconds * speed + extra;
      extra += seconds * speed;
      return true;
    }
  } before{static_cast<float>(guage - bonus)}, all{static_cast<float>(guage)};
  for (bool isGrowing = true; isGrowing;) {
    const float seconds = engine::World::current().time.frame;
    // Both calls are made before the results are joined, since a direct || would skip the second
    // bar whenever the first one still grows.
    const bool lower = before.grow(seconds), upper = all.grow(seconds);
    isGrowing = lower || upper;
    // Clamps the value to the target and to zero. With a gauge of 30 and a bonus of 50 the lower
    // target is -20: grow stops at once, and this keeps that bar at 0 instead of below it.
    const auto shown = [maxGuage](const Filling& one) {
      return std::max(0.0F, std::min(one.value, one.target)) / static_cast<float>(maxGuage);
    };
    progGaugeBefore_->setValue(shown(before));
    progGauge_->setValue(shown(all));
    co_await engine::nextFrame();
  }
}

// Checks in order for a dispatch that can't be supplied, for the coin and for a full gauge, and
// then asks the player. The pointers slot and reward are not used after the first co_await, as the
// data behind them may be replaced while the question is open.
engine::Routine POPUP_guild_popup_supply::OnButton_btn_supply() {
  if (refused(guild().whyNoDispatch()) || !util::CheckGuildUserCoin(1, true)) co_return;
  const auto* slot = dispatches::chosenSlot();
  const auto* reward = slot ? dispatches::rewardOf(*slot) : nullptr;
  if (!reward) {
    MLog::LogWarning("Guild Dispatch info null");
    co_return;
  }
  if (slot->guage >= reward->maxGuage) {
    PopupManager::ShowToastID("str_dispatch_support_max");
    co_return;
  }
  if (!co_await confirm(text::of("str_dispatch_supply"))) co_return;
  if (!co_await reply<P_GC_GUILD_DISPATCH_SUPPORT>(NetworkProcess::Send_CG_GUILD_DISPATCH_SUPPORT()))
    NetworkProcess::Send_CG_GUILD_DISPATCH_REWARD_INFO();  // others may have filled the bar meanwhile
}

}  // namespace
