// Cards and equipment as they were when a recorded match began. What was valid for a limited time is shown as
// valid, even if that time has ended since.
#pragma once

#include "data/records/match_log.h"
#include "items/owned/goods.h"
#include "items/owned/skill_card.h"

class RecordItemSkillCard final : public SkillCard {
 public:
  int64_t HologramTime() const override { return time_; }
  void setHologramTime(int64_t time) override { time_ = time; }

 private:
  int64_t time_ = -1;
};

class RecordItemGoods final : public Goods {
 public:
  std::string _desc() const override;
  std::string _desc_noTranscend() const override;
  int64_t HologramTime() const override { return time_; }
  void setHologramTime(int64_t time) override { time_ = time; }

 private:
  int64_t time_ = -1;
};

// The item as the player who used it had it, with their notes. A card has its mastery as well; that of equipment
// is only in the record. Null for an item that no table knows. `use` must hold a record of that kind.
std::shared_ptr<SkillCard> recordedCard(const GameRecordHistory& game, const UserItemRecord& use);
std::shared_ptr<Goods> recordedGoods(const GameRecordHistory& game, const UserItemRecord& use);

const PlayerRecord* playerOf(const GameRecordHistory& game, int64_t playerId);
