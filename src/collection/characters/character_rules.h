// What may be done with an owned character, and what it would cost and bring. The server has the last word.
#pragma once

#include "items/owned/inventory.h"
#include "rules/refusal.h"

struct CHAR_PROBABILITY_EVENT_INFO;
struct CHAR_TRANSCEND_ABILITY_INFO;
struct CHAR_TRANSCEND_TICKET;

using CharacterPtr = std::shared_ptr<Character>;
using Characters = std::vector<CharacterPtr>;

// The steps of the character screen.
enum class CharacterState {
  NONE,
  EQUIP,
  EQUIP_LOCK,
  ENCHANT_SELECT_TARGET,
  ENCHANT_SELECT_FEED,
  ENCHANT_SELECT_FEED_CONFIRM,
  TITLE,
  SELL,
  TRANSCEND_SELECT_TARGET
};

namespace characters {

constexpr bool isEquipFamily(CharacterState state) {
  return state == CharacterState::EQUIP || state == CharacterState::EQUIP_LOCK;
}
constexpr bool isEnchantFamily(CharacterState state) {
  return state >= CharacterState::ENCHANT_SELECT_TARGET &&
         state <= CharacterState::ENCHANT_SELECT_FEED_CONFIRM;
}

std::string nameOf(const Character& character);
bool isEquipped(const Character& character);
bool isAtMaxLevel(const Character& character);
bool isFullyGrown(const Character& character);                     // at the last level of its last grade
std::vector<Character::Stat> statsOf(const Character& character);  // with what its mastery adds
// The event that strengthens this character now.
const EVENT_CHARACTER_STAT_BUFF_INFO* eventOf(const Character& character);
CharacterPtr sample(int32_t id, int32_t grade, int32_t level = 1);  // a character to show that nobody owns

// Refuses a character that is on an expedition, in a tournament or in a guild raid. One that the last two
// hold can still be equipped, so with `toEquip` they are no reason to refuse.
Refusal whyIsAway(const Character& character, bool toEquip = false);
bool isListed(const Character& character, CharacterState state);
bool CanEvolve(const Character& character, CharacterState state);
// `order` is a UIDefine::SORT_STATE. The equipped one comes first; what can't be chosen, and the chosen
// feeds, come last. So do, in the lock mode, those that a guild raid holds.
void sort(Characters& list, int32_t order, CharacterState state, const Characters& feeds);

// --- enchanting
Refusal whyNotEnchant(const Character& target);

class Feeding {
 public:
  Feeding(const Character& target, const Characters& feeds);
  int64_t expSum() const { return exp_; }
  int64_t charged() const;  // the price after the VIP's discount
  bool isFull() const;
  int32_t level() const { return levelWith(exp_); }
  int32_t bestLevel() const;  // with an excellent result
  static int32_t discount();  // percent
  void add(const Character& feed);

 private:
  int32_t levelWith(int64_t exp) const;
  const Character& target_;
  int64_t exp_ = 0, price_ = 0;
};

bool isValuable(const Character& character);  // the player is asked before such a one is fed or sold

// --- evolving
struct RandomEvolve {
  explicit RandomEvolve(const Character& character);

  bool isPossible = true;
  std::string infoKey = "pop_char_random_smelt_desc";
  int32_t resultId = -1, resultGrade = 0;  // -1 and -2: chance decides
  int32_t minGrade = -1, maxGrade = -1;    // the range of grades that an event can bring
  int32_t priceType = 0;
  int64_t price = 0;
  int32_t probId = 0, eventProbId = 0;
};
Refusal whyNotEvolveByChance(const Character& character);
// Null while an event strengthens the character, because tickets don't count then.
const OtherItem* freeTicket(const Character& character, int32_t kind);
CharacterPtr evolveMaterial(const Character& target, int32_t materialId);  // the least developed copy

// --- transcending
const CHAR_TRANSCEND_ABILITY_INFO* abilityOf(const Character& character);
bool isPlusAbility(const CHAR_TRANSCEND_ABILITY_INFO* ability);
int64_t firstTranscendPrice(const Character& character);
const CHAR_TRANSCEND_TICKET* ticketRow(int32_t ticketId);
const OtherItem* bestTicket();

struct AbilityChance {
  int32_t id = 0;
  double chance = 0;  // 0 to 1
  bool isCurrent = false;
};
// The current one comes last, and can't be drawn again. Every try makes the plus ability likelier.
std::vector<AbilityChance> abilityChances(std::span<const int32_t> abilities, int32_t current, int32_t tries);

// How many fragments of its mastery come with a new character.
int32_t masteryFragmentsOf(int32_t characterId, int32_t grade);
int32_t masteryFragmentsOf(const Character& gained);

}  // namespace characters
