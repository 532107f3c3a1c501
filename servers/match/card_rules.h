// The board's rules with skill cards. The rules of the cards are the stand-in's own, and as few as a match
// needs:
//
// - The first three equipped cards are the hand, the others the pile, where they take turns with the cards
//   that everybody has today. A spent card goes under the pile.
// - Every third round a card is drawn; of four, one has to go.
// - In the last rounds, cards that can transform have done so.
// - Some cards grow with each round in the hand.
// - One card before each throw. A card that moves its user takes the throw's place.
// - The character's skill is one more card, once in a match, and so is what a guild mate has lent for a raid.
// - What a pet says works like a card, once in its owner's turn, and tires it.
// - Who is moved by somebody else's card neither gains nor pays where they come to stand.
#pragma once

#include <deque>

#include "data/records/skill_restriction_type.h"
#include "data/records/user_equip.h"
#include "rules/board/board_rules.h"
#include "servers/match/card_script.h"

struct P_CG_USE_SKILLCARD;
struct USER_PET_INFO;
struct P_GC_CONTINUE_DATA_INFO;

namespace servers {

class CardRules : public BoardRules {
 public:
  static constexpr size_t handSize = 3;
  static constexpr int32_t roundsBetweenDraws = 3;
  static constexpr int32_t roundsOfTransformation = 10;  // the cards' texts say so
  // Why a card can't be used now.
  using Restriction = SKILL_USE_RESTRICTIONS_TYPE::Type;
  using enum SKILL_USE_RESTRICTIONS_TYPE::Type;
  static constexpr Restriction nothingToAimAt{200}, forbiddenKind{201};  // the stand-in's own reasons
  struct Aim {
    int32_t blockId = -1;
    int64_t playerId = -1;
    bool operator==(const Aim&) const = default;
  };

  void deal(int64_t playerId, const USER_EQUIP_ITEM_SKILL_LIST& equipped,
            const std::vector<int32_t>& ofToday = {});
  void giveCharacterSkill(int64_t playerId, const USER_ITEM_CHARACTER& character);
  void giveLentSkill(int64_t playerId, int32_t skillId) { cards_.at(playerId).lentSkill = skillId; }
  const std::vector<USER_ITEM_SKILL>& handOf(int64_t playerId) const { return cards_.at(playerId).hand; }

  // --- the cards of the player whose turn it is, by their place in the hand
  Restriction restrictionOf(size_t index) const;
  std::vector<Aim> usefulAims(size_t index) const;  // at which the card would change something
  // The client gets an answer in any case. False: the request was refused, and nothing has changed.
  bool useCard(int64_t sender, const P_CG_USE_SKILLCARD& request);
  bool discard(int64_t sender, int32_t index);

  void transfer(int64_t fromId, int64_t toId, int64_t amount, int32_t causeType);  // -1: the bank
  // Puts a card on top of the player's pile. If they may throw now, they draw it at once.
  void lend(int64_t playerId, int32_t skillId);
  // The pet says the language in that slot. Answers how much stamina it has cost; 0: it was refused.
  int32_t speak(int64_t sender, const USER_PET_INFO& pet, int32_t slot);

  // The state of the match, with the cards of that player; -1: without cards.
  virtual P_GC_CONTINUE_DATA_INFO snapshotFor(int64_t playerId) const;

 protected:
  void turnBegins(int64_t from) override;
  void mayThrow() override;
  int32_t tollDiscountOf(int64_t playerId) const override;
  virtual bool isForbidden(const CardScript& /*card*/) const { return false; }  // to who has the turn
  virtual void tellAlone(std::shared_ptr<PACKET_GAME_BASE> message) { tell(std::move(message)); }

 private:
  // Says why nothing has come of a request. That concerns only its sender.
  template <class Refusal>
  void refuse(int64_t sender, const Refusal& refusal) {
    const auto message = std::make_shared<Refusal>(refusal);
    message->playerID = sender;
    tellAlone(message);
  }
  struct CardSeat {
    std::vector<USER_ITEM_SKILL> hand;
    std::vector<int32_t> takenIn;  // the round, for each card of the hand
    std::deque<USER_ITEM_SKILL> pile;
    int32_t charSkill = -1, lentSkill = -1;
    int32_t turnsTaken = 0;
    int32_t petStaminaUsed = 0;
    bool hasPetSpoken = false;
  };
  struct TimedBuff {
    int32_t blockId;  // -1: it lies on its owner
    int64_t ownerId;
    int32_t type, percent, turns, causeType;
  };

  CardSeat& current() { return cards_.at(CurrentPlayerID()); }
  void spend(size_t index);
  void tellLanguage(int64_t playerId, int32_t slot);
  Restriction whyNotPlay(int32_t cardId) const;
  Restriction charSkillRestriction() const;
  Restriction lentSkillRestriction() const;
  Restriction restrictionBeside(int32_t skill, bool isUsed) const;  // of a card that is not in the hand
  bool isTransformed(int32_t cardId) const;
  int32_t growthOf(size_t index) const;  // how many times as strong the card is; -1: it does not grow
  bool mayUse(int64_t sender, const P_CG_USE_SKILLCARD& request) const;
  void tellStates();
  void endBuffs(const std::function<bool(TimedBuff&)>& isOver);

  // --- targets
  bool reaches(const CardScript& card, int32_t blockId) const;
  int32_t stepsTo(int32_t blockId, int32_t most) const;  // ahead, as the user would walk; 0: not that near
  bool isWanted(const CardScript& card, int64_t ownerId) const;
  std::vector<Aim> targetsOf(const CardScript& card) const;       // all that the card could work on
  std::vector<Aim> aimsOf(const CardScript& card) const;          // what a player may aim at
  std::vector<Aim> usefulAimsOf(int32_t cardId) const;            // at which the card would change something
  std::vector<Aim> hitBy(const CardScript& card, Aim aim) const;  // the targets that an aim stands for
  bool changes(const CardScript& card, Aim target) const;
  bool isUseful(const CardScript& card, Aim aim) const;

  // --- effects
  void play(const CardScript& card, Aim aim);  // and then the turn goes on
  void apply(const CardScript& card, Aim target);
  void receive(const CardScript& card, int64_t fromId);
  void move(const CardScript& card, int64_t playerId);
  int32_t gradeAfter(const CardScript& card, const Block& block) const;
  void lay(const CardScript& card, int32_t blockId);

  std::map<int64_t, CardSeat> cards_;
  std::vector<TimedBuff> buffs_;
  bool isCardUsed_ = false, isDrawDue_ = false;
};

}  // namespace servers
