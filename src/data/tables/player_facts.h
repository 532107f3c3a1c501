// What look-ups in the tables, and texts, need to know of the player. The global state stands above both and
// tells them through this (rules/told_player_facts.cpp).
#pragma once

#include <cstdint>

struct USER_ADVERTISING_INFO;
struct USER_MEMBERSHIP_INFO;
struct VIP_INFO;
struct WALLET_INFO;

class PlayerFacts {
 public:
  static const PlayerFacts& get() { return *told_; }

  virtual int64_t accountSeq() const = 0;
  virtual const WALLET_INFO& wallet() const = 0;
  virtual const VIP_INFO* vip() const = 0;  // none before it is known
  virtual const USER_MEMBERSHIP_INFO& membership() const = 0;
  virtual bool hasMembership() const = 0;
  // Null for a kind that the player has never watched.
  virtual const USER_ADVERTISING_INFO* advertising(int32_t type) const = 0;
  virtual bool isReview() const = 0;  // a store is reviewing this build

  // --- of the match that is played or chosen
  virtual int64_t startMoney() const = 0;
  virtual int64_t hologramLimitTime() const = 0;
  virtual bool skillCardsExpire() const = 0;

 protected:
  PlayerFacts() { told_ = this; }
  ~PlayerFacts() = default;

 private:
  inline static const PlayerFacts* told_ = nullptr;
};
