// The messages that change a hand or a deck. The use of a card has its own file.
#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"
#include "engine/log.h"
#include "match/core/card_moments.h"
#include "match/core/held_cards.h"
#include "match/core/ingame_main.h"
#include "net/messages/match_cards.h"
#include "text/format.h"

using engine::Routine;

namespace {

constexpr int32_t ST_DRAW_CARD = 999;  // nobody but its holder sees what it is
constexpr int32_t MACT_FIRST_SKILL_DRAW = 22;

bool isEventDraw(const ingame_main& main, int32_t skillID) {
  const MAP_LOGIC_INFO& map = main.MapLogicInfo();
  if (map.skillRandomDrawID != 0 && tables().GetEventSkillCardInfo(map.skillRandomDrawID, skillID))
    return true;
  const MAP_ABILITY_INFO* firstDraw = tables().GetMapAbilityInfo(map.mapAbilityID, MACT_FIRST_SKILL_DRAW);
  if (!firstDraw || firstDraw->scriptList->empty()) return false;
  return std::ranges::any_of(firstDraw->scriptList->front().args,
                             [&](const std::string& argument) { return data::integer(argument) == skillID; });
}

engine::Pending whenDiscarded(const ingame_main& main, const Player& player) {
  return player.SkillCount() > int32_t{Hand::size} ? main.moment(FullHandWaits{}) : engine::Pending();
}

Routine Deferred_GC_TAKE_SKILLCARD(ingame_main& main, P_GC_TAKE_SKILLCARD p) {
  Player& player = main.ExpectPlayer(p.playerID);
  co_await engine::seconds(1);
  const bool isMine = main.IsLocalPlayer(p.playerID);
  if (isMine) {
    co_await whenDiscarded(main, player);
    if (isEventDraw(main, p.skillID)) co_await main.moment(EventCardComes{});
  }
  const TakenSkillCard card{p.skillID,
                            p.enchatAbilityID,
                            p.useSkillWhenDraw,
                            {p.isRedraw, p.reinforceLevel, p.useTransform, p.reinforceTransform}};
  if (!isMine && HeldCard{p.skillID}.type() == ST_DRAW_CARD)
    co_await player.AddedSkillCard();
  else
    co_await takeCard(main, player, card, p.isInfinitySkill, p.isSelected);
}
const MatchHandler take{Deferred_GC_TAKE_SKILLCARD};

Routine Deferred_GC_ONLY_DRAW_SKILLCARD(ingame_main& main, P_GC_ONLY_DRAW_SKILLCARD p) {
  Player& player = main.ExpectPlayer(p.playerID);
  co_await engine::seconds(1);
  co_await player.OnlyDrawSkillCard(p.addedSkillId, p.isSelected);
}
const MatchHandler onlyDraw{Deferred_GC_ONLY_DRAW_SKILLCARD};

Routine Deferred_GC_REMOVE_SKILLCARD(ingame_main& main, P_GC_REMOVE_SKILLCARD p) {
  co_await removeCard(main, main.ExpectPlayer(p.playerID), p.skillIdx);
}
const MatchHandler remove{Deferred_GC_REMOVE_SKILLCARD};

Routine Deferred_GC_RETURN_SKILLCARD(ingame_main& main, P_GC_RETURN_SKILLCARD p) {
  std::vector<int32_t> places;
  for (const int32_t place : p.skillIdx)
    if (place != -1 && std::ranges::count(places, place) == 0) places.push_back(place);
  if (!places.empty()) co_await returnCards(main, main.ExpectPlayer(p.playerID), places);
}
const MatchHandler giveBack{Deferred_GC_RETURN_SKILLCARD};

Routine Deferred_GC_SELECT_SKILLCARD_LIST(ingame_main& main, P_GC_SELECT_SKILLCARD_LIST p) {
  Player& player = main.ExpectPlayer(p.playerID);
  co_await engine::seconds(1);
  if (!main.IsLocalPlayer(p.playerID)) co_return;
  co_await whenDiscarded(main, player);
  std::vector<TakenSkillCard> offered;
  for (size_t i = 0; i < p.skillID.size(); ++i)
    if (p.skillID[i] >= 0)
      offered.push_back(
          {.skillId = p.skillID[i],
           .enchantAbilityId = p.enchantAbilityID[i],
           .parameter = {false, p.reinforceLevel[i], p.useTransform[i], p.reinforceTransform[i]}});
  if (offered.empty()) throw std::invalid_argument("the choice is among no cards");
  co_await player.SelectSkillCard(offered, p.causeType);
}
const MatchHandler select{Deferred_GC_SELECT_SKILLCARD_LIST};

// --- an exchange of cards with the deck

using DeckCard = P_GC_CHANGE_SKILLCARD::ChangeSkillCardDeckInfo;

// The card as it comes from the deck: the player's own copy, if it is equipped.
HeldCard drawnFrom(const Player& player, const DeckCard& card) {
  const USER_ITEM_SKILL* owned = equippedCard(player, card.skillID);
  if (!owned) return {.skillId = card.skillID, .parameter = defaultParameterOf(card.skillID)};
  return {card.skillID,
          owned->enchantAbilityID,
          owned->limittime,
          {false, card.reinforceLevel, card.useTransform, card.reinforceTransform}};
}

void exchange(ingame_main& main, const Player& player, std::vector<int32_t> places,
              const std::vector<DeckCard>& drawn) {
  auto& cards = handOf(main, player.PlayerID()).cards;
  std::erase_if(places, [&](int32_t place) { return place >= std::ssize(cards); });
  for (size_t i = 0; i < std::min(places.size(), drawn.size()); ++i)
    cards[places[i]] = bringIntoPlay(main, drawnFrom(player, drawn[i]));
  if (places.size() != drawn.size())
    engine::logError(
        text::format("changeObjects.Count != deckList.Count {0} {1}", places.size(), drawn.size()));
}

Routine Deferred_GC_CHANGE_SKILLCARD(ingame_main& main, P_GC_CHANGE_SKILLCARD p) {
  Player& player = main.ExpectPlayer(p.playerID);
  std::vector<int32_t> places;
  std::ranges::copy_if(p.handSkillSlot, std::back_inserter(places), [](int32_t place) { return place >= 0; });
  std::vector<DeckCard> drawn;
  std::ranges::copy_if(p.deckSkill, std::back_inserter(drawn),
                       [](const DeckCard& card) { return card.skillID > 0; });
  if (places.empty() || drawn.empty()) co_return;
  if (main.IsLocalPlayer(p.playerID)) exchange(main, player, places, drawn);
  co_await player.ChangeSkillCard(places);
}
const MatchHandler change{Deferred_GC_CHANGE_SKILLCARD};

// --- cards that come into a deck

// The server keeps the cards of a deck secret, so the model stays as it is and the card is only shown.
Routine Deferred_GC_ADDED_SKILLCARD_TO_DECK(ingame_main& main, P_GC_ADDED_SKILLCARD_TO_DECK p) {
  main.ExpectPlayer(p.playerID);
  co_return;
}
const MatchHandler addToDeck{Deferred_GC_ADDED_SKILLCARD_TO_DECK};

Routine Deferred_GC_ADDED_SKILLCARD_LIST_TO_DECK(ingame_main& main, P_GC_ADDED_SKILLCARD_LIST_TO_DECK p) {
  main.ExpectPlayer(p.targetPlayerId);
  co_return;
}
const MatchHandler addListToDeck{Deferred_GC_ADDED_SKILLCARD_LIST_TO_DECK};

// --- transcendence

Routine Deferred_GC_APPLY_SKILLCARD_TRANSCEND_ABILITY(ingame_main& main,
                                                      P_GC_APPLY_SKILLCARD_TRANSCEND_ABILITY p) {
  if (Player* player = main.GetPlayer(p._targetPlayerId); player && p._transcendId > 0)
    player->AddToSkillTranscendAbility(p._skillId, p._transcendId);
  co_return;
}
const MatchHandler applyTranscend{Deferred_GC_APPLY_SKILLCARD_TRANSCEND_ABILITY};

Routine Deferred_GC_REMOVE_SKILLCARD_TRANSCEND_ABILITY(ingame_main& main,
                                                       P_GC_REMOVE_SKILLCARD_TRANSCEND_ABILITY p) {
  if (Player* player = main.GetPlayer(p.playerID)) player->RemoveSkillTranscendAbility(p._skillId);
  co_return;
}
const MatchHandler removeTranscend{Deferred_GC_REMOVE_SKILLCARD_TRANSCEND_ABILITY};

}  // namespace
