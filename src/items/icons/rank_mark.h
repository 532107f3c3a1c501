// An item's place among the week's winners ("ranking" in the template of its cell). The first three have a look
// of their own.
#pragma once

#include "items/icons/item_parts.h"
#include "rules/fixed_groups.h"

class RankMark {
 public:
  explicit RankMark(engine::Component* owner) : owner_(owner) {}

  void show(int32_t rank) const {
    const bool isTop = rank <= util::podium;
    mark_->setActive(true);
    top_->setActive(isTop);
    other_->setActive(!isTop);
    (isTop ? topText_ : otherText_)->setText(std::to_string(rank));
  }
  void hide() const { mark_->setActive(false); }
  // Writes a text into the look of the first three, while it is shown.
  void write(std::string_view text) const {
    if (top_->active()) topText_->setText(text);
  }

 private:
  engine::Component* owner_;
  items::Part mark_{owner_, "ranking"}, top_{owner_, "ranking/top_3"}, other_{owner_, "ranking/top_etc"};
  Bound<widget::Label> topText_{owner_, "ranking/top_3/num_rank"},
      otherText_{owner_, "ranking/top_etc/num_rank"};
};
