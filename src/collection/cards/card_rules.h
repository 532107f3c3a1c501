// What the screen of the skill cards decides, without a widget: its states, the order of its list and what is
// in it, and what may go into a deck.
#pragma once

#include <array>
#include <span>

#include "items/owned/skill_card.h"
#include "rules/refusal.h"

struct SKILLCARD_MIX_PROB_INFO;
struct SKILL_ENCHANT_ABILITY;

// In the states PACKET_WAIT_... the chosen tab opens once the server has stored the deck that is shown. Those
// for the back button and the presets are never entered.
enum class SKILL_STATE : int32_t {
  NONE,
  INVEN,
  INVEN_EQUIP,  // a card of the list was chosen, and the player taps the slot for it
  INVEN_PRESET,
  INVEN_LOCK,
  MIX_LIST,
  MIX,
  MIX_MILEAGE,
  SELL,
  PACKET_WAIT_FOR_BACK_BUTTON,
  PACKET_WAIT_FOR_MIX_BUTTON,
  PACKET_WAIT_FOR_PRESET_BUTTON,
  ENCHANT,
  TRANSCEND,
  TRANSCEND_SELECT,  // a card is chosen, and the list offers materials for it
  PACKET_WAIT_FOR_TRANSCEND,
  EDITION_MIX,
  PACKET_WAIT_FOR_ENCHANT,
  PACKET_WAIT_FOR_EDITION_MIX,
  MATERIAL_SELL,
  IMPRINT_SELECT,
  IMPRINT_SELL,
  PACKET_WAIT_FOR_IMPRINT,
};

namespace cards {

using Card = std::shared_ptr<SkillCard>;
using Cards = std::vector<Card>;
using Deck = std::array<Card, 9>;  // the first three are the hand that a match begins with
using DeckSeqs = std::array<int64_t, 9>;

// --- states
// The state whose layout a state has; NONE for the states that wait for the server.
SKILL_STATE GetStateFamily(SKILL_STATE state);
inline bool isAnyOf(SKILL_STATE state, std::initializer_list<SKILL_STATE> states) {
  return std::ranges::count(states, state) > 0;
}
bool heedsBans(SKILL_STATE state);  // whether a card that a tournament or a raid holds can't be picked in it

// --- the list. An order is a UIDefine::SORT_STATE; an unknown one goes by grade, downwards.
void sort(Cards& list, int32_t order, SKILL_STATE state);
// An open panel may hide further cards, see SkillPanel::lists.
bool isListedIn(SKILL_STATE state, const SkillCard& card);
bool IsTranscendMaterial(const SkillCard& card);  // true for cards that can only be fed to others
// Whether the list offers the card for the recipe. That does not mean that one of the slots takes it.
bool fitsRecipe(const SKILLCARD_MIX_PROB_INFO& recipe, const SkillCard& card);
Refusal whyNotPick(const SkillCard& card, bool withBans);
// The abilities of which an enchant draws one for this card.
std::vector<const SKILL_ENCHANT_ABILITY*> enchantAbilitiesOf(const SkillCard& card);

// --- the deck
Deck equippedDeck();  // as the server has it; a card that is not owned leaves its slot empty
DeckSeqs equippedSeqs();
DeckSeqs seqsOf(const Deck& deck);
Refusal whyDeckIsInvalid(const Deck& deck);  // nothing where the player owns no card to mend it with
Refusal whyNotEquip(const Deck& deck, const SkillCard& card, int slot);
// The slot that holds a card of the same group.
std::optional<int> slotOfGroup(const Deck& deck, const SkillCard& card);
// The slot aimed at if it holds a card of the same group or the deck is full, else the first empty one.
int GetEmptyOrEquippedSlot(const Deck& deck, const SkillCard& card, int slot);

// --- the card of the day, and the subscriber's own in its place
std::vector<int32_t> cardsOfTheDay();
Cards subscriptionChoices();
Refusal whyNotSubscribeTo(const SkillCard& card);
// A card of the subscription card's type stays out of the decks. Once the subscription has ended, the player
// is offered to give that card up.
Refusal whySubscriptionForbids(const SkillCard& card);

}  // namespace cards
