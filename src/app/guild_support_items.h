// An item that a member of the guild lends for its raid. Without an id, nothing is lent.
#pragma once

#include <utility>

#include "data/records/user_items.h"

struct GuildSupportItem {
  bool IsUsed = false;  // already used in this season
  int64_t userSeq = 0;  // the member who lends it
};

struct GuildRaidSupportSkill : GuildSupportItem {
  USER_ITEM_SKILL skill;
  int64_t drawTime = 0;

  bool IsVaild() const { return skill.iteminfo_skill_ID > 0; }
};

class GuildRaidSupportGoods : public GuildSupportItem {
 public:
  USER_ITEM_GOODS goods;
  int32_t curGoodsRemainTurnByImprint = 0;

  bool IsVaild() const { return goods.iteminfo_ID > 0; }
  int32_t CurGoodsActiveCount() const { return curGoodsActiveCount_; }
  int32_t PrevGoodsActiveCount() const { return prevGoodsActiveCount_; }
  // A negative count means "without limit", and stays.
  void SetCurGoodsActiveCount(int32_t count) {
    if (curGoodsActiveCount_ >= 0) prevGoodsActiveCount_ = std::exchange(curGoodsActiveCount_, count);
  }

 private:
  int32_t curGoodsActiveCount_ = 0, prevGoodsActiveCount_ = -1;
};
