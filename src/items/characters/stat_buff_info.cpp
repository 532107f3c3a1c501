#include "items/characters/stat_buff_info.h"

#include "app/game_global.h"
#include "core/time_manager.h"
#include "data/records/rows_event.h"
#include "data/records/rows_goods.h"
#include "data/tables/data_manager.h"
#include "engine/text_parts.h"
#include "rules/skill_card_rules.h"
#include "text/text_of.h"
#include "ui/countdown.h"
#include "ui/template_class.h"
#include "widgets/panel.h"

namespace {
const TemplateClass<ITEM_character_stat_buff_info> character{"ITEM_character_stat_buff_info",
                                                             "CHARACTER_STAT_BUFF_INFO"};
const TemplateClass<ITEM_dice_stat_buff_info> dice{"ITEM_dice_stat_buff_info", "DICE_STAT_BUFF_INFO"};
}  // namespace

bool StatBuffInfo::IsStartBuff() const { return util::GetHologramLimitTime() >= start_; }
bool StatBuffInfo::IsEndBuff() const { return end_ < util::GetHologramLimitTime(); }

void StatBuffInfo::Show(bool show) {
  go_bg_->object().setActive(show);
  ui_label_stat_->object().setActive(show);
  ui_label_time_->object().setActive(show && show_remain_time_);
}

void StatBuffInfo::watch(int64_t start, int64_t end, bool show_remain_time) {
  start_ = start;
  end_ = end;
  show_remain_time_ = show_remain_time;
  Show(IsStartBuff() && !IsEndBuff());
  need_check_buff_state_ = IsEndBuff() ? CheckBuffState::DONE : CheckBuffState::NEED_CHECK;
}

void StatBuffInfo::lateUpdate() {
  if (need_check_buff_state_ == CheckBuffState::DONE || !IsStartBuff()) return;
  if (need_check_buff_state_ == CheckBuffState::NEED_CHECK) {
    need_check_buff_state_ = CheckBuffState::SHOW;
    Show(true);
  }
  const bool isOver = IsEndBuff();
  if (isOver) Show(false);
  if (isOver || global().isInMatch())
    need_check_buff_state_ = CheckBuffState::DONE;
  else
    UpdateTime();
}

void ITEM_character_stat_buff_info::SetInfo(const EVENT_CHARACTER_STAT_BUFF_INFO& buff, int depth,
                                            bool show_remain_time) {
  ui_label_stat_->setText(text::of(buff.stat_string_key.view(), buff.stat_value));
  ui_label_stat_->setDepth(depth + 1);
  ui_label_time_->setDepth(depth + 2);
  watch(*buff.start_time, *buff.end_time, show_remain_time);
}

void ITEM_dice_stat_buff_info::SetInfo(const EVENT_GOODS_STAT_BUFF_INFO& buff, int depth,
                                       bool show_remain_time) {
  dice_stat_buff_info_ = &buff;
  ui_label_stat_->setText(text::of(buff.stat_string_key_2.view(), buff.activeRate));
  ui_label_grade_->setText(text::of(buff.stat_string_key_1.view(), buff.grade));
  if (const auto panel = object().get<widget::Panel>()) panel->setDepth(depth);
  go_bg_->setDepth(depth + 1);
  ui_label_grade_->setDepth(depth + 2);
  ui_label_stat_->setDepth(depth + 2);
  ui_label_time_->setDepth(depth + 3);
  watch(TimeManager::ToUTCTime(buff.start_time.view()), TimeManager::ToUTCTime(buff.end_time.view()),
        show_remain_time);
}

void ITEM_dice_stat_buff_info::Show(bool show) {
  StatBuffInfo::Show(show);
  ui_label_grade_->object().setActive(show);
}

void ITEM_dice_stat_buff_info::UpdateTime() {
  if (end_ - now() < 1) return Show(false);
  ui_label_time_->setText(items::buffTimeText(*dice_stat_buff_info_));
}

void showSpecialAbility(const EVENT_CHARACTER_STAT_BUFF_INFO* event, engine::Object& root,
                        widget::Label& title, widget::Label& description, Countdown& time) {
  const ITEM_GOODS* ability = event ? tables()._itemGoodsMap.find(event->charSpecialAbilityId) : nullptr;
  root.setActive(ability != nullptr);
  if (!ability) return;
  title.setText(text::of(ability->name.view()));
  description.setText(describeSpecialAbility(*ability));
  time.until(*event->end_time, items::timeLeftText,
             [root = engine::Ref<engine::Object>(root)] { root->setActive(false); });
}

std::string describeSpecialAbility(const ITEM_GOODS& ability) {
  const auto rates = engine::filledParts(ability.rate[0].view(), ",");
  return text::filled(ability.desc.view(), std::vector<text::Value>(rates.begin(), rates.end()));
}
