// What is dropped in matches pays twice: in a round that begins anew, and on a ladder that is climbed once.
#include "app/game_global.h"
#include "app/lobby_state.h"
#include "core/sound_manager.h"
#include "data/records/rows_event.h"
#include "data/tables/data_manager.h"
#include "engine/clip.h"
#include "engine/world.h"
#include "items/icons/alltype_icon.h"
#include "items/item_info.h"
#include "missions/guide/hero.h"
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

const USER_PRIVILEGE_INFO& own() { return GameGlobal::Instance().privilegeInfo; }

REWARD_ITEM_INFO rewardOf(const DROP_REWARD_TABLE& row) {
  return {row.reward_itemtype, row.reward_iteminfo, row.reward_iteminfo_value, row.mail_nickname_index,
          row.mail_message_index};
}

std::string dropPicture() {
  return "Sprite" + DataManager::get()._drop_reward_ui_info->ui_display_resource.str();
}

void playOn(Object& object, std::string_view clip) {
  if (const auto player = object.get<engine::ClipPlayer>(); player && !player->playing(clip))
    player->play(clip);
}

// A reward of either track.
class RewardUnit : public ListRow<DROP_REWARD_TABLE> {
 public:
  void Show(const DROP_REWARD_TABLE& row) override {
    const REWARD_ITEM_INFO reward = rewardOf(row);
    ITEM_alltype_icon& icon = ITEM_alltype_icon::at(*alltype_icon);
    icon.Initialize(reward);
    icon.OffBtnView();
    dropicon->setPath(dropPicture());
    achieveValue->setText(std::to_string(row.limit_value));
    rewardTitle->setText(StringManager::Instance().GetItemCountString(reward, false));
    btnView->setActive(util::IsPackage(reward) != util::PACKAGE_TYPE::NONE);
    items::onTap(*btnView, *this, [reward] { util::OnPackageOrItemGetInfo(reward); });
  }
  void VisibleCompleteIcon(bool on) {
    complete->setActive(false);
    complete->setActive(on);
    effectStamp->setActive(false);
  }
  void CompleteReward() {
    SoundManager::PlayEffect("FX_Goods_Equip");
    playOn(object(), stampClip);
    effectStamp->setActive(true);
  }
  void ResetReward() {
    playOn(object(), resetClip);
    effectStamp->setActive(false);
  }

 private:
  Bound<Object> complete{this, "complete"}, effectStamp{this, "eff_black_market_stamp"},
      btnView{this, "btn_view"}, alltype_icon{this, "PI_ALLTYPE"};
  Bound<widget::Texture> dropicon{this, "Label/icon_pearl"};
  Bound<widget::Label> achieveValue{this, "Label"}, rewardTitle{this, "club_reward"};
};
const TemplateClass<RewardUnit> unit{"DropRewardUnit", "LOBBY_POPUP_BLACK_MARKET_LIST"};

class POPUP_lobby_popup_drop_reward : public POPUP_Base {
 public:
  void OnInitialized() override;

 private:
  const auto& repeatRows() const { return DataManager::get()._repeat_drop_reward; }
  const auto& accrueRows() const { return DataManager::get()._accrue_drop_reward; }
  const DROP_REWARD_TABLE* GetAccrueRewardInfo(int64_t count) const;
  int64_t cycleLength() const;
  int64_t nextLimit(int64_t reached) const;

  Routine CoProgressBar();
  Routine fill(int64_t to, int64_t limit);
  Routine restartCycle();
  Routine CompleteAccrue();
  void markReached(int64_t reached);
  void center(int64_t limit);
  void SetValueLabel(int64_t cur_value, int64_t limit_value) {
    repeat_value_label->setText(text::format("[ffd75f]{0}[-][ffffff]/{1}[-]", cur_value, limit_value));
  }
  void CheckAccrueRewardComplete();
  void SetAccrueRewardInfo(int64_t accrueCount);
  void SkipRepeatRewardGauge() { isSkip = true; }
  void OnButton_btn_close();
  void OnButton_btn_show_accrue_reward_list();
  void OnButton_btn_detail_reward_info();

  Bound<widget::Label> drop_type_label{this, "Label"}, period_label{this, "period_Label"},
      repeat_value_label{this, "Repeat/progress/Label"},
      accrue_reward_value_label{this, "Accure/reward_info/Label"},
      reward_name_label{this, "Accure/reward_info/bg/text"};
  Bound<widget::Texture> drop_icon{this, "Label/icon_pearl"},
      accrue_drop_icon{this, "Accure/reward_info/Label/icon_pearl"},
      repeat_drop_icon{this, "Repeat/progress/icon_pearl"};
  Bound<widget::ProgressBar> repeat_progressbar{this, "Repeat/progress"};
  Rows<RewardUnit> repeat_units{this, "Repeat/ScrollView_repeat", rowTemplate};
  Bound<Object> eff_repeat_progress{this, "Repeat/progress/eff_black_market_progress"},
      eff_repeat_progress_complete{this, "Repeat/progress/eff_black_market_progress_complete"},
      accrue_btn_view{this, "Accure/btn_view"}, accrue_reward_item{this, "Accure/reward_info/PI_ALLTYPE"},
      accrue_complete_ani{this, "Accure/complete_ani"}, list_{this, "btn_on"};

  int64_t reached_ = 0;  // in the running round; rewards up to there are stamped
  bool isSkip = false, isRunning_ = false;
};
const Popup<POPUP_lobby_popup_drop_reward> popup{"POPUP_lobby_popup_drop_reward"};
using Drops = POPUP_lobby_popup_drop_reward;

void Drops::OnInitialized() {
  POPUP_Base::OnInitialized();
  InitBack(&Drops::OnButton_btn_close, "x_button");
  items::onTap(*list_, *this, [this] { OnButton_btn_show_accrue_reward_list(); });
  items::onTap(*accrue_btn_view, *this, [this] { OnButton_btn_detail_reward_info(); });
  for (const auto& icon : {&drop_icon, &repeat_drop_icon, &accrue_drop_icon}) (*icon)->setPath(dropPicture());
  drop_type_label->setText(std::to_string(own().dropreward_accrue_value));
  period_label->setText(text::of(DataManager::get()._drop_reward_ui_info->period.view()));
  eff_repeat_progress->setActive(false), eff_repeat_progress_complete->setActive(false);

  const int64_t before =
      std::max<int64_t>(0, own().dropreward_accrue_value - lobbyState().gainDropRewardCount);
  reached_ = cycleLength() > 0 ? before % cycleLength() : before;
  repeat_units.decorate = [this](RewardUnit& row) {
    row.VisibleCompleteIcon(row.item().limit_value <= reached_);
  };
  repeat_units.set({repeatRows().begin(), repeatRows().end()});
  center(reached_);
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

void Drops::center(int64_t limit) {
  size_t last = 0;
  for (size_t i = 0; i < repeat_units.size(); ++i)
    if (repeat_units[i].limit_value <= limit) last = i;
  if (!repeat_units.empty()) repeat_units.scrollTo(last);
}

// The gauge runs from the drops before the last match to those after it, and stamps what it passes.
Routine Drops::CoProgressBar() {
  int64_t gained = std::abs(lobbyState().gainDropRewardCount);
  int64_t position = reached_;
  const auto appearing = object().get<engine::ClipPlayer>();
  if (nextLimit(position) == 0) co_return;
  isRunning_ = true;
  SetValueLabel(position, nextLimit(position));
  repeat_progressbar->setValue(float(position) / float(nextLimit(position)));
  co_await engine::until([=] { return !appearing || !appearing->playing("common_popup_in"); });
  eff_repeat_progress->setActive(gained > 0);
  for (;;) {
    const int64_t limit = nextLimit(position), target = std::min(limit, position + gained);
    gained -= target - position;
    co_await fill(target, limit);
    position = target;
    if (target < limit) break;
    markReached(limit);
    co_await engine::seconds(isSkip ? 0.1 : 0.6);
    if (limit == cycleLength()) {
      co_await restartCycle();
      position = 0;
    }
    if (gained == 0) break;
    repeat_progressbar->setValue(0);
  }
  eff_repeat_progress->setActive(false), eff_repeat_progress_complete->setActive(false);
  SetValueLabel(own().dropreward_repeat_value, nextLimit(position));
  repeat_progressbar->setValue(float(position) / float(nextLimit(position)));
  isRunning_ = false;
}

Routine Drops::fill(int64_t to, int64_t limit) {
  const float target = float(to) / float(limit);
  for (float value = repeat_progressbar->value(); value < target; co_await engine::nextFrame()) {
    const float barsPerSecond = isSkip ? 5 : 0.5F;
    value = std::min(target, value + barsPerSecond * engine::World::current().time.frame);
    repeat_progressbar->setValue(value);
    SetValueLabel(int64_t(value * float(limit)), limit);
  }
  SetValueLabel(to, limit);
}

void Drops::markReached(int64_t reached) {
  reached_ = reached;
  for (size_t i = 0; i < repeat_units.size(); ++i)
    if (repeat_units[i].limit_value == reached) {
      repeat_units.scrollTo(i);
      if (const auto row = repeat_units.row(i)) row->CompleteReward();
    }
  eff_repeat_progress_complete->setActive(true);
}

Routine Drops::restartCycle() {
  reached_ = 0;
  for (size_t i = 0; i < repeat_units.size(); ++i)
    if (const auto row = repeat_units.row(i)) row->ResetReward();
  co_await engine::seconds(1);
  if (!repeat_units.empty()) repeat_units.scrollTo(0);
}

// --- the ladder

const DROP_REWARD_TABLE* Drops::GetAccrueRewardInfo(int64_t count) const {
  if (accrueRows().empty()) return nullptr;
  for (const DROP_REWARD_TABLE& row : accrueRows())
    if (row.limit_value > count) return &row;
  return &*(accrueRows().end() - 1);
}

void Drops::CheckAccrueRewardComplete() {
  const int64_t now = own().dropreward_accrue_value, before = now - lobbyState().gainDropRewardCount;
  const DROP_REWARD_TABLE* target = GetAccrueRewardInfo(before);
  accrue_complete_ani->setActive(false);
  if (!target) return;
  if (now >= (accrueRows().end() - 1)->limit_value) {
    accrue_complete_ani->setActive(true);
    SetAccrueRewardInfo(now);
  } else if (before < target->limit_value && target->limit_value <= now) {
    start(CompleteAccrue());
  } else {
    SetAccrueRewardInfo(before);
  }
}

void Drops::SetAccrueRewardInfo(int64_t accrueCount) {
  const DROP_REWARD_TABLE* row = GetAccrueRewardInfo(accrueCount);
  const REWARD_ITEM_INFO reward = rewardOf(*row);
  accrue_reward_value_label->setText(std::to_string(row->limit_value));
  reward_name_label->setText(StringManager::Instance().GetItemCountString(reward, false));
  ITEM_alltype_icon& icon = ITEM_alltype_icon::at(*accrue_reward_item);
  icon.Initialize(reward);
  icon.OffBtnView();
  accrue_btn_view->setActive(util::IsPackage(reward) != util::PACKAGE_TYPE::NONE);
}

Routine Drops::CompleteAccrue() {
  SetAccrueRewardInfo(own().dropreward_accrue_value - lobbyState().gainDropRewardCount);
  const auto appearing = object().get<engine::ClipPlayer>();
  co_await engine::until([=] { return !appearing || !appearing->playing("common_popup_in"); });
  accrue_complete_ani->setActive(true);
  co_await util::WaitAnimation(accrue_complete_ani, stampClip);
  playOn(*accrue_complete_ani, resetClip);
  SetAccrueRewardInfo(own().dropreward_accrue_value);
}

// --- buttons

// The first press only hurries.
void Drops::OnButton_btn_close() {
  if (isRunning_ && !isSkip) return SkipRepeatRewardGauge();
  lobbyState().gainDropRewardCount = 0;
  lobbyState().needDropRewardPopup = false;
  guide::refreshMail();
  Close();
}

void Drops::OnButton_btn_show_accrue_reward_list() {
  SkipRepeatRewardGauge();
  open({.popupType = PopupType::DROP_ACCRUE_REWARD_LIST});
}

void Drops::OnButton_btn_detail_reward_info() {
  const DROP_REWARD_TABLE* row = GetAccrueRewardInfo(own().dropreward_accrue_value);
  if (!row || util::IsPackage(rewardOf(*row)) == util::PACKAGE_TYPE::NONE) return;
  eff_repeat_progress->setActive(false), eff_repeat_progress_complete->setActive(false);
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
    const auto& rows = DataManager::get()._accrue_drop_reward;
    rows_.set({rows.begin(), rows.end()});
    size_t last = 0;
    for (size_t i = 0; i < rows_.size(); ++i)
      if (rows_[i].limit_value <= reached) last = i;
    if (!rows_.empty()) rows_.scrollTo(last);
  }

 private:
  Rows<RewardUnit> rows_{this, "ScrollList/ScrollView", rowTemplate};
};
const Popup<POPUP_lobby_popup_drop_reward_accure> ladder{"POPUP_lobby_popup_drop_reward_accure"};

}  // namespace
