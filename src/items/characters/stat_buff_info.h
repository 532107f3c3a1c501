// What an event adds to a character or to goods. They show and hide themselves when it starts and ends.
#pragma once

#include "items/icons/item_parts.h"

class Countdown;
struct EVENT_CHARACTER_STAT_BUFF_INFO;
struct ITEM_GOODS;

// The ability that an event lends a character. `root` is shown for as long as there is one.
void showSpecialAbility(const EVENT_CHARACTER_STAT_BUFF_INFO* event, engine::Object& root,
                        widget::Label& title, widget::Label& description, Countdown& time);
std::string describeSpecialAbility(const ITEM_GOODS& ability);  // what it does

class StatBuffInfo : public engine::Component {
 public:
  // In a match, the time at which the room was started counts.
  bool IsStartBuff() const;
  bool IsEndBuff() const;
  virtual void Show(bool show);
  virtual void UpdateTime() {}
  void lateUpdate() override;

 protected:
  void watch(int64_t start, int64_t end, bool show_remain_time);

  Bound<widget::Widget> go_bg_{this, "bg"};
  Bound<widget::Label> ui_label_stat_{this, "label_stat"}, ui_label_time_{this, "label_date"};
  int64_t start_ = 0, end_ = 0;

 private:
  enum class CheckBuffState { NEED_CHECK, SHOW, DONE };

  CheckBuffState need_check_buff_state_ = CheckBuffState::DONE;
  bool show_remain_time_ = false;
};

// Template "Prefab/CHARACTER_STAT_BUFF_INFO". Nothing in the game uses it.
class ITEM_character_stat_buff_info : public StatBuffInfo {
 public:
  void SetInfo(const EVENT_CHARACTER_STAT_BUFF_INFO& buff, int depth, bool show_remain_time);
};

// Template "Prefab/DICE_STAT_BUFF_INFO". Nothing in the game uses it.
class ITEM_dice_stat_buff_info : public StatBuffInfo {
 public:
  // `buff` is a row of the tables, which is kept.
  void SetInfo(const EVENT_GOODS_STAT_BUFF_INFO& buff, int depth, bool show_remain_time);
  void Show(bool show) override;
  void UpdateTime() override;

 private:
  Bound<widget::Label> ui_label_grade_{this, "label"};
  const EVENT_GOODS_STAT_BUFF_INFO* dice_stat_buff_info_ = nullptr;
};
