/*
 * Sends the player's wishes about worn and locked items to the server and stores what its replies
 * say. The senders change no item themselves; the handlers write the replies into the inventory,
 * the deck list and the worn equipment. Worn items have records of their own beside the
 * inventory's, so a change may have to reach both. Saving a deck can take two rounds: the reply to
 * the save asks for the deck to be used, and the reply to that puts its cards on.
 */
#include "items/owned/equipping.h"

#include "app/event_states.h"
#include "app/game_global.h"
#include "app/remembered.h"
#include "engine/log.h"
#include "items/owned/account_updates.h"
#include "items/owned/inventory.h"
#include "net/messages/owned_items.h"
#include "text/format.h"

namespace {

// Guards the use of a reply's index in seq_list. When it is out of range, the handlers stop before
// storing anything.
bool isDeck(int32_t index) {
  if (index >= 0 && index < std::ssize(holdings().SkillDeckInfo.seq_list)) return true;
  engine::logError("there is no skill deck " + std::to_string(index));
  return false;
}

// Stored here and not by the screen that has asked, because that may be closed when the reply comes.
const net::OnMessage characterWorn{[](const P_GC_EQUIP_USER_ITEM_CHARACTER& reply) {
  inventory().EquipCharacter(reply.userItemInfo.seq);
  if (const auto worn = inventory().GetCharacter(reply.userItemInfo.seq, false))
    NetworkProcess::UpdateEquipInfo(worn->userItemCharacter);  // with its hidden card and its ability
}};
const net::OnMessage diceWorn{[](const P_GC_EQUIP_USER_ITEM_DICE& reply) {
  // The first dice goes on before the second, because its strength decides whether a second one
  // may be worn.
  inventory().EquipDice(reply.userItemInfo.seq);
  inventory().EquipSecondDice(reply.userItemSecondDiceInfo.seq);
}};

// Indexes of decks that were saved for maps only and whose reply is still awaited.
struct DecksForMaps {
  std::set<int32_t> sent;
};

const net::OnMessage deckChosen{[](const P_GC_EQUIP_USER_ITEM_SKILLCARD& reply) {
  if (!isDeck(reply.index)) return net::Pass::stop;
  holdings().SkillDeckInfo.index = reply.index;
  int32_t slot = 0;
  for (int64_t seq : holdings().SkillDeckInfo.seq_list[reply.index]) {
    global().ownRecords().EquipInfo.skillList.skillList[slot] = {};  // removes the card of the last deck
    // A seq of 0 or less is an empty slot and is not logged. A card that is not owned is logged,
    // yet slot still moves on, so the later cards keep their places.
    if (seq > 0 && !inventory().HasSkillCard(seq))
      engine::logError(text::format("the deck holds card {0}, which the player does not own", seq));
    inventory().EquipSkillCard(seq, slot++);
  }
  return net::Pass::on;
}};

const net::OnMessage deckSaved{[](const P_GC_EQUIP_USER_ITEM_SKILLCARD_DECK& reply) {
  if (!isDeck(reply.index)) return net::Pass::stop;
  // deckChosen takes the cards from this list and only the index from its reply, so the list must
  // be changed before the deck is asked for.
  holdings().SkillDeckInfo.seq_list[reply.index] = reply.userItemSeq;
  // erase gives 0 for a deck without a mark, and it stands first so that a mark is used up in
  // either case. With deck 0 in use, a map save of deck 2 asks for nothing, while one of deck 0
  // does, because the worn cards have to follow the change.
  if (gameState<DecksForMaps>().sent.erase(reply.index) == 0 || reply.index == holdings().SkillDeckInfo.index)
    NetworkProcess::Send_CG_EQUIP_USER_SKILLCARD(reply.index);
  return net::Pass::on;
}};

const net::OnMessage titleWorn{
    [](const P_GC_EQUIP_CHARACTER_TITLE& reply) { global().ownRecords().EquipInfo.titleID = reply.titleID; }};

const net::OnMessage titleUnlocked{
    [](const P_GC_UNLOCK_CHARACTER_TITLE& reply) { inventory().AddTitle(reply.userTitle); }};

const net::OnMessage hiddenCardWorn{[](const P_GC_EQUIP_CHARACTER_HIDDEN_CARD& reply) {
  USER_ITEM_CHARACTER& equipped = global().ownRecords().EquipInfo.character;
  // The worn record changes only if it belongs to the character in the reply; the inventory's
  // record changes whether that character is worn or not.
  if (equipped.seq == reply.userCharacterSeq) equipped.hidden_card = reply.hiddenCardID;
  if (const auto character = inventory().GetCharacter(reply.userCharacterSeq, false))
    character->userItemCharacter.hidden_card = reply.hiddenCardID;
}};

const net::OnMessage hiddenCardUnlocked{[](const P_GC_UNLOCK_CHARACTER_HIDDEN_CARD& reply) {
  // Two characters of one draw may unlock the same card, both before the first answer is here.
  inventory().AddHiddenCard(reply.userhiddenCard);
  remembered::hasNewHiddenCard.set(true);
}};

const net::OnMessage cardLocked{[](const P_GC_LOCK_USER_ITEM_SKILL& reply) {
  if (const auto card = inventory().GetSkillCard(reply.userItemSeq)) card->setLock(reply.isLock);
}};

const net::OnMessage characterLocked{[](const P_GC_LOCK_USER_ITEM_CHARACTER& reply) {
  if (const auto character = inventory().GetCharacter(reply.userItemSeq, true))
    character->setLock(reply.isLock);
}};

// Rebuilds every slot from the reply, so goods that it no longer names come off. userItemSeq needs
// at least as many entries as there are slots.
const net::OnMessage goodsWorn{[](const P_GC_EQUIP_USER_ITEM_GOODS& worn) {
  auto& slots = global().ownRecords().EquipInfo.goodsList.goodsList;
  for (size_t slot = 0; slot < slots.size(); ++slot) {
    const int64_t seq = worn.userItemSeq[slot];
    slots[slot] = {};
    // Numbers below 1 mean an empty slot and are kept as they came, so -1 does not become 0.
    if (seq < 1) {
      slots[slot].seq = seq;
    } else if (const auto goods = inventory().GetGoods(seq)) {
      goods->_isNew = false;
      slots[slot] = goods->_userItemGoods;
    } else {
      engine::logError(text::format("the server has equipped goods {0}, which the player does not own", seq));
    }
  }
}};

const net::OnMessage goodsLocked{[](const P_GC_LOCK_USER_ITEM_GOODS& reply) {
  if (const auto goods = inventory().GetGoods(reply.userItemSeq)) goods->setLock(reply.isLock);
}};

}  // namespace

namespace NetworkProcess {

net::Sent Send_CG_EQUIP_USER_CHARACTER(int64_t userItemSeq) {
  return net::send(P_CG_EQUIP_USER_CHARACTER{.userItemSeq = userItemSeq});
}

net::Sent Send_CG_EQUIP_USER_DICE(int64_t userItemSeq, int32_t equipSlot) {
  return net::send(P_CG_EQUIP_USER_DICE{.userItemSeq = userItemSeq, .equipSlot = equipSlot});
}

net::Sent Send_CG_EQUIP_USER_SKILLCARD(int32_t index) {
  return net::send(P_CG_EQUIP_USER_SKILLCARD{.index = index});
}

net::Sent Send_CG_EQUIP_USER_SKILLCARD_DECK(int32_t index, const std::array<int64_t, 9>& userItemSeq,
                                            bool isForMaps) {
  // The mark is set before the request goes out, so that deckSaved finds it. An ordinary save
  // removes a mark left by an earlier map save; otherwise its reply could be taken for a map save
  // and the deck would not be put to use.
  std::set<int32_t>& forMaps = gameState<DecksForMaps>().sent;
  if (isForMaps)
    forMaps.insert(index);
  else
    forMaps.erase(index);
  return net::send(P_CG_EQUIP_USER_SKILLCARD_DECK{.index = index, .userItemSeq = userItemSeq});
}

net::Sent Send_CG_EQUIP_USER_GOODS(const std::array<int64_t, 8>& userItemSeq) {
  return net::send(P_CG_EQUIP_USER_GOODS{.userItemSeq = userItemSeq});
}

net::Sent Send_CG_EQUIP_CHARACTER_TITLE(int32_t titleID) {
  return net::send(P_CG_EQUIP_CHARACTER_TITLE{.titleID = titleID});
}

net::Sent Send_CG_EQUIP_CHARACTER_HIDDEN_CARD(int64_t userCharacterSeq, int32_t hiddenCardID,
                                              bool useMembership) {
  return buyOrUsePoints(P_CG_EQUIP_CHARACTER_HIDDEN_CARD{
      .userCharacterSeq = userCharacterSeq, .hiddenCardID = hiddenCardID, .useMembership = useMembership});
}

net::Sent Send_CG_UNLOCK_CHARACTER_HIDDEN_CARD(int64_t userCharacterSeq, int32_t hiddenCardID) {
  return net::send(
      P_CG_UNLOCK_CHARACTER_HIDDEN_CARD{.userCharacterSeq = userCharacterSeq, .hiddenCardID = hiddenCardID});
}

net::Sent Send_CG_UNLOCK_CHARACTER_TITLE(int32_t titleID) {
  return net::send(P_CG_UNLOCK_CHARACTER_TITLE{.titleID = titleID});
}

net::Sent Send_CG_LOCK_USER_ITEM_CHARACTER(int64_t userItemSeq, bool isLock) {
  return net::send(P_CG_LOCK_USER_ITEM_CHARACTER{.userItemSeq = userItemSeq, .isLock = isLock});
}

net::Sent Send_CG_LOCK_USER_ITEM_SKILL(int64_t userItemSeq, bool isLock) {
  return net::send(P_CG_LOCK_USER_ITEM_SKILL{.userItemSeq = userItemSeq, .isLock = isLock});
}

net::Sent Send_CG_LOCK_USER_ITEM_GOODS(int64_t userItemSeq, bool isLock) {
  return net::send(P_CG_LOCK_USER_ITEM_GOODS{.userItemSeq = userItemSeq, .isLock = isLock});
}

}  // namespace NetworkProcess

int32_t carriedCardOf(const USER_ITEM_CHARACTER& character) {
  return character.hidden_card >= 1
             ? character.hidden_card
             : Character::GetCharacterSkillID(character.iteminfo_char_ID, character.grade);
}

bool mayCarryHiddenCard(int32_t characterGrade) {
  return characterGrade >= Define::CHARACTER_GRADE_TYPE::CHARACTER_GRADE_TYPE_8;
}

bool unlockHiddenCardOf(const USER_ITEM_CHARACTER& character) {
  const int32_t skill = Character::GetCharacterSkillID(character.iteminfo_char_ID, character.grade);
  // A skill below 1 means that there is no card to unlock. True says only that a request was made:
  // the card is owned once the reply is stored, so a second call before that asks again.
  if (skill < 1 || inventory().hasHiddenCard(skill)) return false;
  NetworkProcess::Send_CG_UNLOCK_CHARACTER_HIDDEN_CARD(character.seq, skill);
  return true;
}
