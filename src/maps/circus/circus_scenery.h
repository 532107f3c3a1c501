// The two tents, which grow with their side's cities, and the ticket that waves while the player at this
// device looks for a city to put it on.
#pragma once

#include "match/core/theme.h"

class BoardBlock;

class CircusScenery : public MatchTheme {
 public:
  enum State { cancelled = -1, picking, placed };
  // When the hand's pick ends, `picking` becomes one of the others by itself. The ticket is of the type 0 or
  // 1: the player's place in the order of turns, modulo 2.
  void SetCircusTicketState(State state, int32_t ticketType);

  void created() override;
  void fillBlockInfo(const BlockCardOpens& opens) override;

 private:
  engine::Routine CancelCircusTicketState();
  void sellTicket() const;
  void followOwner(const BoardBlock& block, int64_t previous) const;
  void RefreshCircusLevel(int64_t playerId, bool hasMore) const;
  void showLevels() const;
  engine::Ref<engine::Object> ofBackground(std::string_view path) const;

  State state_ = cancelled;
  int32_t ticketType_ = 0;
  engine::RoutineHandle clearing_;
  engine::Ref<engine::Object> goSelectCircusTicket_;
};
