#include "servers/match/card_rules.h"

#include "data/records/effect_types.h"
#include "data/records/pet_records.h"
#include "data/records/rows_character.h"
#include "data/records/rows_pet.h"
#include "data/records/rows_skillcard.h"
#include "data/tables/data_manager.h"
#include "net/messages/match_abilities.h"
#include "net/messages/match_board.h"
#include "net/messages/match_buffs.h"
#include "net/messages/match_cards.h"
#include "net/messages/match_money.h"
#include "net/messages/match_talk.h"
#include "net/messages/match_turn.h"
#include "rules/board/toll_multiplier.h"
#include "servers/lent_items.h"

namespace servers {

using Target = CardScript::Target;
using Effect = CardScript::Effect;

// --- the hand

void CardRules::deal(int64_t playerId, const USER_EQUIP_ITEM_SKILL_LIST& equipped,
                     const std::vector<int32_t>& ofToday) {
  CardSeat& seat = cards_[playerId];
  for (size_t slot = 0; slot < equipped.skillList.size(); ++slot) {
    const USER_ITEM_SKILL& card = equipped.skillList[slot];
    if (card.iteminfo_skill_ID <= 0) continue;
    if (slot < handSize)
      seat.hand.push_back(card);
    else
      seat.pile.push_back(card);
  }
  for (size_t i = 0; i < ofToday.size(); ++i)
    seat.pile.insert(seat.pile.begin() + std::min(2 * i, seat.pile.size()), lentCard(ofToday[i]));
  seat.takenIn.assign(seat.hand.size(), GameCycle());
  infoOf(playerId)._skillCount = static_cast<int32_t>(seat.hand.size());
}

void CardRules::giveCharacterSkill(int64_t playerId, const USER_ITEM_CHARACTER& character) {
  const auto* own = tables().GetCharacterSkillInfo(character.iteminfo_char_ID, character.grade);
  int32_t& skill = cards_[playerId].charSkill;
  if (character.hidden_card >= 1)
    skill = character.hidden_card;
  else
    skill = own ? own->skillID : -1;
}

// A buff on a player counts the ends of their turns, a buff on a block the beginnings of its owner's turns.
void CardRules::turnBegins(int64_t from) {
  const int64_t now = CurrentPlayerID();
  isCardUsed_ = false;
  if (from == now && current().turnsTaken > 0) return;  // after a double the same turn goes on
  if (std::exchange(current().hasPetSpoken, false)) tellLanguage(now, -1);
  isDrawDue_ = ++current().turnsTaken % roundsBetweenDraws == 0;
  endBuffs([&](TimedBuff& buff) {
    if (buff.ownerId == (buff.blockId == -1 ? from : now)) --buff.turns;
    return buff.turns <= 0 || infoOf(buff.ownerId)._isBankrup;
  });
}

void CardRules::mayThrow() {
  CardSeat& seat = current();
  if (std::exchange(isDrawDue_, false) && !seat.pile.empty()) {
    seat.hand.push_back(seat.pile.front());
    seat.takenIn.push_back(GameCycle());
    seat.pile.pop_front();
    ++currentInfo()._skillCount;
    P_GC_TAKE_SKILLCARD take;
    take.skillID = seat.hand.back().iteminfo_skill_ID;
    take.enchatAbilityID = seat.hand.back().enchantAbilityID;
    say(take, CurrentPlayerID());
    if (seat.hand.size() > handSize) return waitFor(Waiting::discard);
  }
  BoardRules::mayThrow();
  tellStates();
}

void CardRules::lend(int64_t playerId, int32_t skillId) {
  USER_ITEM_SKILL card;
  card.iteminfo_skill_ID = skillId;
  cards_.at(playerId).pile.push_front(card);
  if (playerId != CurrentPlayerID() || waiting() != Waiting::roll) return;
  isDrawDue_ = true;
  mayThrow();
}

void CardRules::tellStates() {
  P_GC_SKILL_STATE state;
  state.useRestriction.fill(SUT_MY_TURN);
  for (size_t index = 0; index < current().hand.size(); ++index)
    state.useRestriction.at(index) = restrictionOf(index);
  state.useRestriction.back() = charSkillRestriction();
  for (auto* other : {&state.useRestrictionTransform, &state.useRestrictionTransformIgnoreSpecialState,
                      &state.reinforceRestrictionTransform})
    other->fill(SUT_MY_TURN);
  for (size_t index = 0; index < current().hand.size(); ++index)
    if (isTransformed(current().hand[index].iteminfo_skill_ID))
      state.useRestrictionTransform.at(index) = state.useRestriction.at(index);
  if (isTransformed(current().charSkill)) state.useRestrictionTransform.back() = state.useRestriction.back();
  if (const int32_t lent = current().lentSkill; lent != -1) {
    const Restriction use = lentSkillRestriction();
    // as a transformed card, as it stands, the turns of a lock, as a reinforced one
    state.useGameMapItemRestrictionList = {isTransformed(lent) ? use : SUT_MY_TURN, use, 0, SUT_MY_TURN};
  }
  say(state, CurrentPlayerID());
}

void CardRules::spend(size_t index) {
  CardSeat& seat = current();
  seat.pile.push_back(seat.hand.at(index));
  seat.hand.erase(seat.hand.begin() + static_cast<ptrdiff_t>(index));
  seat.takenIn.erase(seat.takenIn.begin() + static_cast<ptrdiff_t>(index));
  --currentInfo()._skillCount;
}

bool CardRules::discard(int64_t sender, int32_t index) {
  if (sender != CurrentPlayerID() || waiting() != Waiting::discard) return false;
  P_GC_REMOVE_SKILLCARD removal;
  removal.skillIdx = index >= 0 && index < std::ssize(current().hand) ? index : int32_t{handSize};
  spend(removal.skillIdx);
  say(removal, sender);
  mayThrow();
  return true;
}

CardRules::Restriction CardRules::restrictionOf(size_t index) const {
  if (waiting() != Waiting::roll) return SUT_MY_TURN;
  if (isCardUsed_) return SUT_ALEADY_USE_SKILL;
  return whyNotPlay(handOf(CurrentPlayerID()).at(index).iteminfo_skill_ID);
}

CardRules::Restriction CardRules::whyNotPlay(int32_t cardId) const {
  const auto card = CardScript::of(cardId, isTransformed(cardId));
  if (card && isForbidden(*card)) return forbiddenKind;
  return usefulAimsOf(cardId).empty() ? nothingToAimAt : SUT_ENABLE_USE;
}

CardRules::Restriction CardRules::charSkillRestriction() const {
  return restrictionBeside(cards_.at(CurrentPlayerID()).charSkill, infoOf(CurrentPlayerID())._usedCharSkill);
}

CardRules::Restriction CardRules::lentSkillRestriction() const {
  return restrictionBeside(cards_.at(CurrentPlayerID()).lentSkill,
                           infoOf(CurrentPlayerID())._usedSupportSkill);
}

CardRules::Restriction CardRules::restrictionBeside(int32_t skill, bool isUsed) const {
  if (waiting() != Waiting::roll || skill == -1) return SUT_MY_TURN;
  if (isUsed) return SUT_ALEADY_USE_SKILL;
  return whyNotPlay(skill);
}

bool CardRules::isTransformed(int32_t cardId) const {
  return GameCycle() <= roundsOfTransformation && tables().GetSkillTransform(cardId);
}

int32_t CardRules::growthOf(size_t index) const {
  const CardSeat& seat = cards_.at(CurrentPlayerID());
  const int32_t id = seat.hand.at(index).iteminfo_skill_ID;
  const SKILL_TURN_ENHANCE* row = tables()._dicSkillTurnEnhance.find(id);
  if (!row) return -1;
  const int32_t most = isTransformed(id) ? row->transformMaxEnhanceCount : row->maxEnhanceCount;
  const int32_t rounds = seat.takenIn.at(index) - GameCycle() + 1;
  return most < 0 ? rounds : std::min(rounds, most);
}

bool CardRules::mayUse(int64_t sender, const P_CG_USE_SKILLCARD& request) const {
  if (sender != CurrentPlayerID()) return false;
  if (request.isSupportSkill)
    return cards_.at(sender).lentSkill == request.skillID && lentSkillRestriction() == SUT_ENABLE_USE;
  if (request.isCharSkill)
    return cards_.at(sender).charSkill == request.skillID && charSkillRestriction() == SUT_ENABLE_USE;
  const auto index = static_cast<size_t>(request.skillIndex);
  return index < handOf(sender).size() && handOf(sender)[index].iteminfo_skill_ID == request.skillID &&
         restrictionOf(index) == SUT_ENABLE_USE;
}

bool CardRules::useCard(int64_t sender, const P_CG_USE_SKILLCARD& request) {
  P_GC_USE_SKILLCARD use;
  use.skillIndex = request.skillIndex;
  use.skillId = request.skillID;
  use.targetBlockID = request.targetBlockID;
  use.targetPlayerID = request.targetPlayerID;
  use.isCharSkill = request.isCharSkill;
  use.isSupportSkill = request.isSupportSkill;
  use.isUseTransform = isTransformed(request.skillID);

  const Aim aim{request.targetBlockID, request.targetPlayerID};
  auto card = CardScript::of(request.skillID, isTransformed(request.skillID));
  if (!card || !mayUse(sender, request) || std::ranges::count(usefulAimsOf(request.skillID), aim) == 0) {
    use.result = P_GC_USE_SKILLCARD::Result::RC_ERROR;
    refuse(sender, use);
    return false;
  }

  if (request.isCharSkill || request.isSupportSkill) {
    (request.isCharSkill ? currentInfo()._usedCharSkill : currentInfo()._usedSupportSkill) = true;
    P_GC_PAUSE_TURN pause;  // only after a card's use the client waits by itself before it can throw
    pause.bIs = true;
    say(pause, sender);
  } else {
    use.enchantAbilityId = current().hand.at(request.skillIndex).enchantAbilityID;
    use.currentTurnEnhance = growthOf(request.skillIndex);
    if (use.currentTurnEnhance > 0) {
      use.startTurnEnhance = current().takenIn.at(request.skillIndex);
      card->amount *= use.currentTurnEnhance;
    }
    spend(request.skillIndex);
    isCardUsed_ = true;
  }
  waitFor(Waiting::nothing);
  say(use, sender);
  play(*card, aim);
  return true;
}

// --- a pet's languages

void CardRules::tellLanguage(int64_t playerId, int32_t slot) {
  P_GC_USE_PET_LANG language;
  language.usePetSlot = slot;
  say(language, playerId);
}

int32_t CardRules::speak(int64_t sender, const USER_PET_INFO& pet, int32_t slot) {
  const auto& known = pet.onTriggerAbilityIds;
  const PET_LANG_INFO* language =
      slot >= 0 && slot < std::ssize(known) ? tables().PetLangInfo.find(known[slot]) : nullptr;
  const auto script = language ? CardScript::of(*language->scriptList) : std::nullopt;
  CardSeat& seat = cards_.at(sender);
  const int32_t effort = script ? std::min(language->staminaConsume, pet.stamina - seat.petStaminaUsed) : 0;
  const bool maySpeak =
      sender == CurrentPlayerID() && waiting() == Waiting::roll && !seat.hasPetSpoken && effort > 0;
  if (!maySpeak || isForbidden(*script) || !isUseful(*script, Aim())) {
    P_GC_USE_PET_LANG refusal;
    refusal.usePetSlot = seat.hasPetSpoken ? slot : -1;
    refuse(sender, refusal);
    if (!maySpeak) return 0;
    P_GC_SHOW_STRINGKEY_POPUP why;
    why._popupType = P_GC_SHOW_STRINGKEY_POPUP::EPopupType::OnlyShowMe;
    why._titleIndex = language->name.view();
    why._descIndex = isForbidden(*script) ? "Skill_201" : "Skill_200";  // the same reasons as for cards
    refuse(sender, why);
    return 0;
  }
  seat.hasPetSpoken = true;
  waitFor(Waiting::nothing);
  tellLanguage(sender, slot);
  seat.petStaminaUsed += effort;
  P_GC_USE_PET_STAMINA tired;
  tired.petUseStamina = seat.petStaminaUsed;
  say(tired, sender);
  play(*script, Aim());
  return effort;
}

// --- targets

bool CardRules::reaches(const CardScript& card, int32_t blockId) const {
  if (card.ahead == 0 && card.behind == 0) return true;
  if (stepsTo(blockId, card.ahead) > 0) return true;
  const Block* back = &Board().at(infoOf(CurrentPlayerID())._currentBlockId);
  for (int32_t step = 1; step <= card.behind; ++step) {
    back = back->_prev;
    if (back->GetId() == blockId) return true;
  }
  return false;
}

int32_t CardRules::stepsTo(int32_t blockId, int32_t most) const {
  const Block* front = &Board().at(infoOf(CurrentPlayerID())._currentBlockId);
  for (int32_t step = 1; step <= most; ++step) {
    front = step == 1 ? front->NextAtFirst() : front->Next();
    if (front->GetId() == blockId) return step;
  }
  return 0;
}

bool CardRules::isWanted(const CardScript& card, int64_t ownerId) const {
  if (card.whose == CardScript::Whose::any) return true;
  if (card.whose == CardScript::Whose::own) return ownerId == CurrentPlayerID();  // not a team mate's
  return ownerId != -1 && !onOneSide(ownerId, CurrentPlayerID());
}

std::vector<CardRules::Aim> CardRules::targetsOf(const CardScript& card) const {
  if (card.target == Target::bank) return {Aim()};
  if (card.target == Target::user) return {{.playerId = CurrentPlayerID()}};
  std::vector<Aim> all;
  if (card.target == Target::players) {
    for (const Seat& seat : seats())
      if (!seat.info._isBankrup && isWanted(card, seat.id) && reaches(card, seat.info._currentBlockId))
        all.push_back({.playerId = seat.id});
    return all;
  }
  const int32_t kind = card.target == Target::resorts ? Block::BT_RESORT : Block::BT_DEAL;
  for (const Block& block : Board())
    if ((card.target == Target::blocks || block.GetBlockType() == kind) && isWanted(card, block.GetOwner()) &&
        reaches(card, block.GetId()))
      all.push_back({.blockId = block.GetId()});
  return all;
}

// A card for a colour group is aimed at any city of the group, whoever owns that city.
std::vector<CardRules::Aim> CardRules::aimsOf(const CardScript& card) const {
  if (!card.isPicked) return {Aim()};
  if (card.target != Target::group) return targetsOf(card);
  std::vector<Aim> all;
  for (const Block& block : Board())
    if (block.GetBlockType() == Block::BT_DEAL && !hitBy(card, {.blockId = block.GetId()}).empty())
      all.push_back({.blockId = block.GetId()});
  return all;
}

std::vector<CardRules::Aim> CardRules::hitBy(const CardScript& card, Aim aim) const {
  std::vector<Aim> all = targetsOf(card);
  std::erase_if(all, [&](Aim target) {
    if (!card.isPicked) return false;
    if (card.target != Target::group) return target != aim;
    return Board().at(target.blockId).GetGroup() != Board().at(aim.blockId).GetGroup();
  });
  return all;
}

bool CardRules::changes(const CardScript& card, Aim target) const {
  const USER_PLAY_INFO& user = infoOf(CurrentPlayerID());
  switch (card.effect) {
    case Effect::receive:
      return target.playerId == -1 || infoOf(target.playerId)._playMoney > 1;
    case Effect::move:
      return target.playerId != -1 && infoOf(target.playerId)._prisonRemainedCount == 0;
    case Effect::warp:
      return user._prisonRemainedCount == 0 && target.blockId != -1 && target.blockId != user._currentBlockId;
    case Effect::changeGrade:
      return target.blockId != -1 && Board()[target.blockId].GetOwner() != -1 &&
             gradeAfter(card, Board()[target.blockId]) != Board()[target.blockId].GetGrade();
    case Effect::buff:
      // On a player it takes the place of another one, so a weaker one would only do harm.
      return target.blockId != -1 || std::ranges::none_of(buffs_, [&](const TimedBuff& own) {
               return own.blockId == -1 && own.ownerId == CurrentPlayerID() && own.percent >= card.amount &&
                      own.turns >= card.turns;
             });
  }
  return false;
}

bool CardRules::isUseful(const CardScript& card, Aim aim) const {
  return std::ranges::any_of(hitBy(card, aim), [&](Aim target) { return changes(card, target); });
}

std::vector<CardRules::Aim> CardRules::usefulAims(size_t index) const {
  return usefulAimsOf(handOf(CurrentPlayerID()).at(index).iteminfo_skill_ID);
}

std::vector<CardRules::Aim> CardRules::usefulAimsOf(int32_t cardId) const {
  const auto card = CardScript::of(cardId, isTransformed(cardId));
  if (!card || isForbidden(*card)) return {};
  std::vector<Aim> all = aimsOf(*card);
  std::erase_if(all, [&](Aim aim) { return !isUseful(*card, aim); });
  return all;
}

// --- effects

void CardRules::play(const CardScript& card, Aim aim) {
  for (const Aim target : hitBy(card, aim))
    if (changes(card, target)) apply(card, target);
  if (card.movesUser())
    endTurnUnlessAsked();
  else
    mayThrow();
}

void CardRules::apply(const CardScript& card, Aim target) {
  switch (card.effect) {
    case Effect::receive:
      return receive(card, target.playerId);
    case Effect::move:
      return move(card, target.playerId);
    case Effect::warp:
      // Who goes to one of the next blocks walks there, so that a lap counts as it does with dice.
      if (const int32_t steps = stepsTo(target.blockId, card.ahead); steps > 0) return MoveForward(steps);
      return MoveToTargetBlockByID(CurrentPlayerID(), blockAt(target.blockId));
    case Effect::changeGrade: {
      Block& block = blockAt(target.blockId);
      block.SetGrade(gradeAfter(card, block));
      P_GC_CHANGE_BLOCK_GRADE change;
      change.blockID = block.GetId();
      change.grade = block.GetGrade();
      change.causeType = card.skillType;
      return say(change, CurrentPlayerID());
    }
    case Effect::buff:
      return lay(card, target.blockId);
  }
}

// From another player a card takes no more than half of their money.
void CardRules::receive(const CardScript& card, int64_t fromId) {
  int64_t amount = seats()[CurrentTurnSlot()].money * card.amount / 100;
  if (fromId != -1) amount = std::min(amount, infoOf(fromId)._playMoney / 2);
  transfer(fromId, CurrentPlayerID(), amount, card.skillType);
}

void CardRules::transfer(int64_t fromId, int64_t toId, int64_t amount, int32_t causeType) {
  P_GC_MOVE_MONEY money;
  money.fromId = fromId;
  money.toId = toId;
  money.amount = amount;
  money.causeType = causeType;
  // Answers what was there before. A purse without an end stays as it is.
  const auto change = [this](int64_t playerID, int64_t by) {
    USER_PLAY_INFO& info = infoOf(playerID);
    return std::exchange(info._playMoney, info._playMoney + (info._isInfinityMoney ? 0 : by));
  };
  if (fromId != -1) money.fromBeforeMoney = change(fromId, -amount);
  if (toId != -1) money.toBeforeMoney = change(toId, amount);
  say(money, toId == -1 ? fromId : toId);
}

void CardRules::move(const CardScript& card, int64_t playerId) {
  const bool isUser = playerId == CurrentPlayerID();
  if (isUser && card.amount > 0) return MoveForward(card.amount);
  int32_t& place = infoOf(playerId)._currentBlockId;
  Block* block = &blockAt(place);
  for (int32_t step = 0; step < std::abs(card.amount); ++step)
    block = card.amount > 0 ? block->Next() : block->_prev;
  const auto tellWalk = [&](auto walk) {
    walk.fakeStep = walk.step = std::abs(card.amount);
    walk.causeType = card.skillType;
    say(walk, playerId);
  };
  if (card.amount > 0)
    tellWalk(P_GC_MOVE_FORWARD());
  else
    tellWalk(P_GC_MOVE_BACKWARD());
  place = block->GetId();
  if (isUser) arriveAfterWalk(playerId, *block);
}

int32_t CardRules::gradeAfter(const CardScript& card, const Block& block) const {
  return std::clamp(block.GetGrade() + card.amount, 1, block.highestGrade());
}

// A buff takes the place of another one that lies there: on a block of one of its type, on a player of any.
void CardRules::lay(const CardScript& card, int32_t blockId) {
  const int64_t user = CurrentPlayerID();
  endBuffs([&](const TimedBuff& old) {
    return old.blockId == blockId && (blockId == -1 ? old.ownerId == user : old.type == card.buffType);
  });
  buffs_.push_back({blockId, user, card.buffType, card.amount, card.turns, card.skillType});
  if (blockId != -1)
    return addBuff(blockAt(blockId), card.buffType, card.amount, user, card.turns, card.skillType);
  P_GC_ADD_BUFF_TO_CHAR buff;
  buff.targetPlayerID = buff.triggerPlayerID = user;
  buff.buffType = card.buffType;
  buff.buffValue = card.amount;
  buff.turnCount = card.turns;
  buff.causeType = card.skillType;
  buff.enableSecondDice = secondDiceStateOf(user);
  say(buff, user);
}

void CardRules::endBuffs(const std::function<bool(TimedBuff&)>& isOver) {
  std::vector<TimedBuff> lasting;
  for (TimedBuff& buff : buffs_) {
    if (!isOver(buff)) {
      lasting.push_back(buff);
    } else if (buff.blockId != -1) {
      Block& block = blockAt(buff.blockId);
      if (block.GetBuff(buff.type)) removeBuff(block, buff.type);  // else it has ended with the block's owner
    } else {
      P_GC_REMOVE_BUFF_FROM_CHAR removal;
      removal.targetPlayerID = buff.ownerId;
      removal.buffType = buff.type;
      removal.enableSecondDice = secondDiceStateOf(buff.ownerId);
      say(removal, CurrentPlayerID());
    }
  }
  buffs_ = std::move(lasting);
}

int32_t CardRules::tollDiscountOf(int64_t playerId) const {
  const auto own = std::ranges::find_if(
      buffs_, [&](const TimedBuff& buff) { return buff.blockId == -1 && buff.ownerId == playerId; });
  return own == buffs_.end() ? 0 : 100 - static_cast<int32_t>(tollShareOf(own->type, own->percent));
}

}  // namespace servers
