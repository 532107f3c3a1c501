// Rewards for what was dropped in matches. They stand on two tracks: a round that begins anew when it is full,
// and a ladder that is climbed once.
#include "app/game_global.h"
#include "app/lobby_state.h"
#include "core/sound_manager.h"
#include "data/records/define.h"
#include "data/records/rows_event.h"
#include "data/tables/data_manager.h"
#include "engine/clip.h"
#include "engine/world.h"
#include "items/icons/alltype_icon.h"
#include "items/item_info.h"
#include "items/owned/mailbox.h"
#include "text/string_manager.h"
#include "ui/awaited_motions.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "widgets/progress_bar.h"
#include "widgets/texture.h"

namespace {

using engine::Object;
using engine::Routine;

constexpr const char* rowTemplate = "Prefab/LOBBY_POPUP_BLACK_MARKET_LIST";
constexpr const char *stampClip = "lobby_popup_black_market_stamp",
                     *resetClip = "lobby_popup_black_market_reset";

const USER_PRIVILEGE_INFO& own() { return global().privilegeInfo; }

// What had been dropped before the last match.
int64_t dropsBefore() {
  return std::max<int64_t>(0, own().dropreward_accrue_value - lobbyState().gainDropRewardCount);
}

REWARD_ITEM_INFO rewardOf(const DROP_REWARD_TABLE& row) {
  return {row.reward_itemtype, row.reward_iteminfo, row.reward_iteminfo_value, row.mail_nickname_index,
          row.mail_message_index};
}

std::string dropPicture() {
  return StringManager::GetTextureNameFromItemType(Define::ITEM_TYPE::ITEM_TYPE_DROP_REWARD, 0);
}

void playOn(Object& object, std::string_view clip) {
  if (const auto player = object.get<engine::ClipPlayer>(); player && !player->playing(clip))
    player->play(clip);
}

// Scrolls to the last reward that was reached.
void scrollToReached(auto& rows, int64_t reached) {
  size_t last = 0;
  for (size_t i = 0; i < rows.size(); ++i)
    if (rows[i].limit_value <= reached) last = i;
  if (!rows.empty()) rows.scrollTo(last);
}

// A reward of either track.
class RewardUnit : public ListRow<DROP_REWARD_TABLE> {
 public:
  void Show(const DROP_REWARD_TABLE& row) override {
    const REWARD_ITEM_INFO reward = rewardOf(row);
    ITEM_alltype_icon& icon = ITEM_alltype_icon::at(*icon_);
    icon.Initialize(reward);
    icon.OffBtnView();
    dropIcon_->setPath(dropPicture());
    limit_->setText(std::to_string(row.limit_value));
    title_->setText(strings().GetItemCountString(reward, false));
    viewButton_->setActive(util::IsPackage(reward) != util::PACKAGE_TYPE::NONE);
    items::onTap(*viewButton_, *this, [reward] { util::OnPackageOrItemGetInfo(reward); });
  }
  void VisibleCompleteIcon(bool on) {
    complete_->setActive(false);
    complete_->setActive(on);
    effectStamp_->setActive(false);
  }
  void CompleteReward() {
    SoundManager::PlayEffect("FX_Goods_Equip");
    playOn(object(), stampClip);
    effectStamp_->setActive(true);
  }
  void ResetReward() {
    playOn(object(), resetClip);
    effectStamp_->setActive(false);
  }

 private:
  Bound<Object> complete_{this, "complete"}, effectStamp_{this, "eff_black_market_stamp"},
      viewButton_{this, "btn_view"}, icon_{this, "PI_ALLTYPE"};
  Bound<widget::Texture> dropIcon_{this, "Label/icon_pearl"};
  Bound<widget::Label> limit_{this, "Label"}, title_{this, "club_reward"};
};
const TemplateClass<RewardUnit> unit{"DropRewardUnit", "LOBBY_POPUP_BLACK_MARKET_LIST"};

class POPUP_lobby_popup_drop_reward : public POPUP_Base {
 public:
  void OnInitialized() override;

 private:
  const auto& repeatRows() const { return tables()._repeat_drop_reward; }
  const auto& accrueRows() const { return tables()._accrue_drop_reward; }
  const DROP_REWARD_TABLE* GetAccrueRewardInfo(int64_t count) const;
  int64_t cycleLength() const;
  int64_t nextLimit(int64_t reached) const;

  Routine CoProgressBar();
  Routine fill(int64_t to, int64_t limit);
  Routine restartCycle();
  Routine CompleteAccrue();
  void markReached(int64_t reached);
  Routine appeared();
  void SetValueLabel(int64_t value, int64_t limit) {
    repeatValueLabel_->setText(text::format("[ffd75f]{0}[-][ffffff]/{1}[-]", value, limit));
  }
  void CheckAccrueRewardComplete();
  void SetAccrueRewardInfo(int64_t accrueCount);
  void SkipRepeatRewardGauge() { isSkipping_ = true; }
  void OnButton_btn_close();
  void OnButton_btn_show_accrue_reward_list();
  void OnButton_btn_detail_reward_info();

  Bound<widget::Label> totalLabel_{this, "Label"}, periodLabel_{this, "period_Label"},
      repeatValueLabel_{this, "Repeat/progress/Label"}, accrueValueLabel_{this, "Accure/reward_info/Label"},
      rewardNameLabel_{this, "Accure/reward_info/bg/text"};
  Bound<widget::Texture> dropIcon_{this, "Label/icon_pearl"},
      accrueDropIcon_{this, "Accure/reward_info/Label/icon_pearl"},
      repeatDropIcon_{this, "Repeat/progress/icon_pearl"};
  Bound<widget::ProgressBar> repeatProgress_{this, "Repeat/progress"};
  Rows<RewardUnit> repeatUnits_{this, "Repeat/ScrollView_repeat", rowTemplate};
  Bound<Object> progressEffect_{this, "Repeat/progress/eff_black_market_progress"},
      progressCompleteEffect_{this, "Repeat/progress/eff_black_market_progress_complete"},
      accrueViewButton_{this, "Accure/btn_view"}, accrueReward_{this, "Accure/reward_info/PI_ALLTYPE"},
      accrueStamp_{this, "Accure/complete_ani"}, list_{this, "btn_on"};

  int64_t reached_ = 0;  // in the running round; rewards up to there are stamped
  bool isSkipping_ = false, isRunning_ = false;
};
const Popup<POPUP_lobby_popup_drop_reward> popup{"POPUP_lobby_popup_drop_reward"};
using Drops = POPUP_lobby_popup_drop_reward;

void Drops::OnInitialized() {
  POPUP_Base::OnInitialized();
  InitBack(&Drops::OnButton_btn_close, "x_button");
  items::onTap(*list_, *this, [this] { OnButton_btn_show_accrue_reward_list(); });
  items::onTap(*accrueViewButton_, *this, [this] { OnButton_btn_detail_reward_info(); });
  for (const auto& icon : {&dropIcon_, &repeatDropIcon_, &accrueDropIcon_}) (*icon)->setPath(dropPicture());
  totalLabel_->setText(std::to_string(own().dropreward_accrue_value));
  periodLabel_->setText(text::of(tables()._drop_reward_ui_info->period.view()));
  progressEffect_->setActive(false);
  progressCompleteEffect_->setActive(false);

  reached_ = cycleLength() > 0 ? dropsBefore() % cycleLength() : dropsBefore();
  repeatUnits_.decorate = [this](RewardUnit& row) {
    row.VisibleCompleteIcon(row.item().limit_value <= reached_);
  };
  repeatUnits_.set({repeatRows().begin(), repeatRows().end()});
  scrollToReached(repeatUnits_, reached_);
  start(CoProgressBar());
  CheckAccrueRewardComplete();
}

int64_t Drops::cycleLength() const {
  return repeatRows().empty() ? 0 : (repeatRows().end() - 1)->limit_value;
}

int64_t Drops::nextLimit(int64_t reached) const {
  for (const DROP_REWARD_TABLE& row : repeatRows())
    if (row.limit_value > reached) return row.limit_value;
  return 0;
}

Routine Drops::appeared() {
  const auto appearing = object().get<engine::ClipPlayer>();
  co_await engine::until([=] { return !appearing || !appearing->playing("common_popup_in"); });
}

// The gauge runs from the drops before the last match to those after it, and stamps what it passes.
Routine Drops::CoProgressBar() {
  int64_t gained = std::abs(lobbyState().gainDropRewardCount);
  int64_t position = reached_;
  if (nextLimit(position) == 0) co_return;
  isRunning_ = true;
  SetValueLabel(position, nextLimit(position));
  repeatProgress_->setValue(float(position) / float(nextLimit(position)));
  co_await appeared();
  progressEffect_->setActive(gained > 0);
  for (;;) {
    const int64_t limit = nextLimit(position), target = std::min(limit, position + gained);
    gained -= target - position;
    co_await fill(target, limit);
    position = target;
    if (target < limit) break;
    markReached(limit);
    co_await engine::seconds(isSkipping_ ? 0.1 : 0.6);
    if (limit == cycleLength()) {
      co_await restartCycle();
      position = 0;
    }
    if (gained == 0) break;
    repeatProgress_->setValue(0);
  }
  progressEffect_->setActive(false);
  progressCompleteEffect_->setActive(false);
  SetValueLabel(own().dropreward_repeat_value, nextLimit(position));
  repeatProgress_->setValue(float(position) / float(nextLimit(position)));
  isRunning_ = false;
}

Routine Drops::fill(int64_t to, int64_t limit) {
  const float target = float(to) / float(limit);
  for (float value = repeatProgress_->value(); value < target; co_await engine::nextFrame()) {
    const float barsPerSecond = isSkipping_ ? 5 : 0.5F;
    value = std::min(target, value + barsPerSecond * engine::World::current().time.frame);
    repeatProgress_->setValue(value);
    SetValueLabel(int64_t(value * float(limit)), limit);
  }
  SetValueLabel(to, limit);
}

void Drops::markReached(int64_t reached) {
  reached_ = reached;
  for (size_t i = 0; i < repeatUnits_.size(); ++i)
    if (repeatUnits_[i].limit_value == reached) {
      repeatUnits_.scrollTo(i);
      if (const auto row = repeatUnits_.row(i)) row->CompleteReward();
    }
  progressCompleteEffect_->setActive(true);
}

Routine Drops::restartCycle() {
  reached_ = 0;
  for (size_t i = 0; i < repeatUnits_.size(); ++i)
    if (const auto row = repeatUnits_.row(i)) row->ResetReward();
  co_await engine::seconds(1);
  if (!repeatUnits_.empty()) repeatUnits_.scrollTo(0);
}

// --- the ladder

const DROP_REWARD_TABLE* Drops::GetAccrueRewardInfo(int64_t count) const {
  if (accrueRows().empty()) return nullptr;
  for (const DROP_REWARD_TABLE& row : accrueRows())
    if (row.limit_value > count) return &row;
  return &*(accrueRows().end() - 1);
}

void Drops::CheckAccrueRewardComplete() {
  const int64_t all = own().dropreward_accrue_value, before = dropsBefore();
  const DROP_REWARD_TABLE* target = GetAccrueRewardInfo(before);
  accrueStamp_->setActive(false);
  if (!target) return;
  if (all >= (accrueRows().end() - 1)->limit_value) {
    accrueStamp_->setActive(true);
    SetAccrueRewardInfo(all);
  } else if (before < target->limit_value && target->limit_value <= all) {
    start(CompleteAccrue());
  } else {
    SetAccrueRewardInfo(before);
  }
}

void Drops::SetAccrueRewardInfo(int64_t accrueCount) {
  const DROP_REWARD_TABLE* row = GetAccrueRewardInfo(accrueCount);
  const REWARD_ITEM_INFO reward = rewardOf(*row);
  accrueValueLabel_->setText(std::to_string(row->limit_value));
  rewardNameLabel_->setText(strings().GetItemCountString(reward, false));
  ITEM_alltype_icon& icon = ITEM_alltype_icon::at(*accrueReward_);
  icon.Initialize(reward);
  icon.OffBtnView();
  accrueViewButton_->setActive(util::IsPackage(reward) != util::PACKAGE_TYPE::NONE);
}

Routine Drops::CompleteAccrue() {
  SetAccrueRewardInfo(dropsBefore());
  co_await appeared();
  accrueStamp_->setActive(true);
  co_await util::WaitAnimation(accrueStamp_, stampClip);
  playOn(*accrueStamp_, resetClip);
  SetAccrueRewardInfo(own().dropreward_accrue_value);
}

// --- buttons

// While the gauge still runs, the first press only brings it to its end.
void Drops::OnButton_btn_close() {
  if (isRunning_ && !isSkipping_) return SkipRepeatRewardGauge();
  lobbyState().gainDropRewardCount = 0;
  lobbyState().needDropRewardPopup = false;
  NetworkProcess::Send_CG_USER_MAIL_LIST();
  Close();
}

void Drops::OnButton_btn_show_accrue_reward_list() {
  SkipRepeatRewardGauge();
  open({.popupType = PopupType::DROP_ACCRUE_REWARD_LIST});
}

void Drops::OnButton_btn_detail_reward_info() {
  const DROP_REWARD_TABLE* row = GetAccrueRewardInfo(own().dropreward_accrue_value);
  if (!row || util::IsPackage(rewardOf(*row)) == util::PACKAGE_TYPE::NONE) return;
  progressEffect_->setActive(false);
  progressCompleteEffect_->setActive(false);
  util::OnPackageOrItemGetInfo(rewardOf(*row));
}

// --- the whole ladder

class POPUP_lobby_popup_drop_reward_accure : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { Close(); }, "x_button");
    const int64_t reached = own().dropreward_accrue_value;
    rows_.decorate = [reached](RewardUnit& row) {
      row.VisibleCompleteIcon(row.item().limit_value <= reached);
    };
    const auto& rows = tables()._accrue_drop_reward;
    rows_.set({rows.begin(), rows.end()});
    scrollToReached(rows_, reached);
  }

 private:
  Rows<RewardUnit> rows_{this, "ScrollList/ScrollView", rowTemplate};
};
const Popup<POPUP_lobby_popup_drop_reward_accure> ladder{"POPUP_lobby_popup_drop_reward_accure"};

}  // namespace
