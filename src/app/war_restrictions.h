// What a player does without in their matches of the war, for more points. The season offers three
// restrictions; hardcore goes with at least one of them.
//
//   WarRestrictions chosen(InterleagueManager::instance()._warUserRestrictInfo);
//   chosen.toggle(0);
//   points->setText(std::to_string(chosen.points()));
#pragma once

#include "data/records/league_records.h"

struct WAR_RESTRICT_INFO;

class WarRestrictions {
 public:
  static constexpr int slots = 3;
  static const WAR_RESTRICT_INFO* offered(int slot);  // none when the season or the tables lack it

  explicit WarRestrictions(const war_user_restrict_record& record) : record_(record) {}
  const war_user_restrict_record& record() const { return record_; }

  bool has(int slot) const { return at(slot) > 0; }
  int first() const;  // -1: none
  bool isHardcore() const { return record_.restrict_hardcore == 1; }
  int32_t points() const;

  void toggle(int slot);
  void toggleHardcore();

 private:
  int32_t at(int slot) const;
  war_user_restrict_record record_;
};
