// Enchanting, mixing and transcending skill cards, and making editions of them.
#include <boost/json/parse.hpp>

#include "core/resource_manager.h"
#include "data/records/define.h"
#include "data/records/json_node.h"
#include "data/records/mix_slots.h"
#include "data/records/rows_item.h"
#include "data/records/rows_mastery.h"
#include "data/records/rows_skillcard.h"
#include "data/records/rows_skillcard_upgrade.h"
#include "data/tables/data_manager.h"
#include "engine/text_parts.h"
#include "net/messages/crafting.h"
#include "net/messages/login.h"
#include "net/messages/skill_cards.h"
#include "servers/mailbox.h"
#include "servers/odds.h"
#include "servers/servers.h"
#include "servers/stamps.h"
#include "servers/trade.h"

namespace servers {
namespace {

using enum Define::ITEM_TYPE::Type;
using Error = PACKET_ERROR_CODE;
using Benefit = Define::MEMBERSHIP_BENEFITS_TYPE;
using Cards = std::vector<USER_ITEM_SKILL>;

constexpr int32_t greatMixTicket = 31;
constexpr int32_t nameTag = 1;  // a type of material that puts a name on a card

Cards& cardsOf(Player& player) { return player.state<Belongings>().skillCards; }
std::vector<USER_ITEM_OTHER>& othersOf(Player& player) { return player.state<Keepsakes>().others; }
const ITEM_SKILLCARD& rowOf(const USER_ITEM_SKILL& card) {
  return *tables()._itemSkillCardMap.find(card.iteminfo_skill_ID);
}

USER_ITEM_SKILL& addCard(Player& player, int32_t id) {
  return cardsOf(player).emplace_back(USER_ITEM_SKILL{.seq = player.nextSeq(), .iteminfo_skill_ID = id});
}

const OnNewAccount stocked{[](Player& player) {
  const bool isHoarder = player.kind == AccountKind::hoarder;
  if (player.kind != AccountKind::sample && !isHoarder) return;
  const int usualCount = isHoarder ? 60 : 8;
  for (const ITEM_SKILL_ENCHANT_MATERIAL& material : tables()._skillEnchantMaterial)
    for (int i = 0; i < (material.type == nameTag ? 2 : usualCount); ++i)
      othersOf(player).push_back({player.nextSeq(), ITEM_TYPE_SKILLENCHANT_MATERIAL, material.id, 1,
                                  player.servers.clock.now() + (3 + 3 * (i % 9)) * day});
  grant(player, ITEM_TYPE_SKILLENCHANT_TICKET, 3, 1);
  grant(player, ITEM_TYPE_SKILLCARD_TRANSCEND_TICKET, 1, 1);
  grant(player, ITEM_TYPE_FREE_ENCHANT, 1, greatMixTicket);
  if (isHoarder) return;

  // Cards to mix and to feed, and one that has reached the last step.
  for (const int32_t id : {2, 2, 3, 3, 4, 4, 6, 6, 8, 8, 10, 10, 11, 11, 9, 9, 9, 9, 9, 9, 31, 31})
    addCard(player, id);
  const auto& steps = tables()._skillCardTranscendRequireExpInfoList;
  USER_ITEM_SKILL& finished = addCard(player, 27);
  for (const auto& step : steps)
    if (!step.isMaxLevel) finished.transcendExp = step.exp;
  finished.transcendAbilityID1 = 1;
}};

// --- enchanting

using Material = const ITEM_SKILL_ENCHANT_MATERIAL*;

// The materials with those serial numbers; zeros are skipped. None if one of them is not owned, has run out
// of time or is named twice.
std::vector<Material> materialsOf(Player& player, std::span<const int64_t> seqs) {
  std::vector<Material> named;
  for (const int64_t seq : seqs) {
    if (seq <= 0) continue;
    const USER_ITEM_OTHER* item = findOwned(othersOf(player), seq);
    if (!item || item->itemtype != ITEM_TYPE_SKILLENCHANT_MATERIAL ||
        item->limittime <= player.servers.clock.now() || std::ranges::count(seqs, seq) > 1)
      return {};
    named.push_back(tables().GetSkillEnchantMaterial(item->iteminfo_ID));
  }
  return named;
}

int32_t anotherAbility(Player& player, const USER_ITEM_SKILL& card) {
  std::vector<int32_t> others;
  for (const int32_t id : tables().GetSkillEnchantAbilityList(rowOf(card).enchantProbId)->enchantID)
    if (id != card.enchantAbilityID) others.push_back(id);
  return player.chance.among(others);
}

const Answer enchant{[](Player& player, const P_CG_ENCHANT_SKILL& request) {
  USER_ITEM_SKILL* card = findOwned(cardsOf(player), request.userItemSeq);
  const auto materials = materialsOf(player, request.seq_list);
  int64_t price = 0;
  for (const Material material : materials) price += material->needGoldValue;
  const bool canBeEnchanted = card && card->enchantCount < rowOf(*card).maxEnchantCount &&
                              !materials.empty() &&
                              std::ranges::count(materials, nameTag, &ITEM_SKILL_ENCHANT_MATERIAL::type) == 0;
  const auto payPrice = [&] {
    return request.useMembership ? payWithPoints(player, Benefit::SKILLCARD_ENCHANT)
                                 : pay(player, ITEM_TYPE_GOLD, price);
  };
  if (!canBeEnchanted || !payPrice()) return player.refuse(Error::ERROR_ENCHANT_SKILL);

  P_GC_ENCHANT_SKILL reply;
  const ITEM_SKILLCARD& row = rowOf(*card);
  auto next = materials.begin();
  for (size_t slot = 0; slot < request.seq_list.size(); ++slot) {
    if (request.seq_list[slot] <= 0) continue;
    const ITEM_SKILL_ENCHANT_MATERIAL& material = **next;
    ++next;
    const bool isOfBonusGroup = material.group == row.enchantMaterialBonusGroup;
    const int32_t luck = player.chance.between(1, 6) == 6 ? 2 : 1;
    const int32_t percent = luck * (isOfBonusGroup ? row.enchantMaterialBonusMultiply : 100);
    card->enchant_exp += material.exp * percent / 100;
    reply.enchantMultiply[slot] = percent;
    reply.userItemOther[slot] = *usePieces(player, request.seq_list[slot], ITEM_TYPE_SKILLENCHANT_MATERIAL);
  }
  if (card->enchant_exp >= tables()._skillEnchantInfo->maxExp) {
    card->enchant_exp = 0;
    ++card->enchantCount;
    card->enchantAbilityID = anotherAbility(player, *card);
  }
  refreshEquipped(player);
  reply.userItemInfo = *card;
  reply.seq_list = request.seq_list;
  reply.walletInfo = player.wallet;
  player.send(reply);
}};

const Answer reroll{[](Player& player, const P_CG_ENCHANT_SKILL_ABILITY_CHANGE& request) {
  USER_ITEM_SKILL* card = findOwned(cardsOf(player), request.userItemSeq);
  if (!card || card->enchantCount < 1) return player.refuse(Error::ERROR_ENCHANT_SKILL_ABILITY_CHANGE);
  const auto ticket = usePieces(player, request.userItemOtherSeq, ITEM_TYPE_SKILLENCHANT_TICKET);
  if (!ticket) return player.refuse(Error::ERROR_ENCHANT_SKILL_ABILITY_CHANGE);
  card->enchantAbilityID = anotherAbility(player, *card);
  refreshEquipped(player);
  P_GC_ENCHANT_SKILL_ABILITY_CHANGE reply;
  reply.userItemInfo = *card;
  reply.userItemOther = *ticket;
  player.send(reply);
}};

const Answer putName{[](Player& player, const P_CG_USE_MAKE_SKILLCARD_RANKER_EDITION& request) {
  USER_ITEM_SKILL* card = findOwned(cardsOf(player), request.skillcardSeq);
  const auto tags = materialsOf(player, {&request.consumeItemSeq, 1});
  const bool takesName = card && card->nameTagID <= 0 && !tags.empty() && tags[0]->type == nameTag;
  if (!takesName || !pay(player, ITEM_TYPE_GOLD, tags[0]->needGoldValue))
    return player.refuse(Error::ERROR_USE_MAKE_SKILLCARD_RANKER_EDITION);
  card->nameTagID = tags[0]->id;
  refreshEquipped(player);
  P_GC_USE_MAKE_SKILLCARD_RANKER_EDITION reply;
  reply.skillcard = *card;
  reply.consumedItem = *usePieces(player, request.consumeItemSeq, ITEM_TYPE_SKILLENCHANT_MATERIAL);
  player.send(reply);
}};

const Answer sellMaterials{[](Player& player, const P_CG_SELL_SKILL_ENCHANT_MATERIAL& request) {
  const auto materials = materialsOf(player, request.userItemSeqs);
  if (materials.empty() ||
      std::ranges::any_of(materials, [](Material one) { return one->rewardItemInfo.reward_ItemType < 1; }))
    return player.refuse(Error::ERROR_SELL_SKILL_ENCHANT_MATERIAL);
  for (const Material material : materials) {
    const REWARD_ITEM_INFO& reward = material->rewardItemInfo;
    grant(player, reward.reward_ItemType, reward.reward_iteminfo_value, reward.reward_iteminfoID);
  }
  removeOwned(othersOf(player), request.userItemSeqs);
  P_GC_SELL_SKILL_ENCHANT_MATERIAL reply;
  reply.userItemSeqs = request.userItemSeqs;
  reply.walletInfo = player.wallet;
  player.send(reply);
}};

// --- mixing

struct MixMileage {
  std::map<int32_t, int32_t> points;  // by recipe
};

const OnUserInfo tellMileage{[](Player& player, P_GC_LOGIN_USER_INFO& login) {
  const auto& points = player.state<MixMileage>().points;
  auto& told = login.userSkillcardMixInfo;
  size_t count = 0;
  for (const auto& [recipe, mileage] : points)
    if (count < told.size()) told[count++] = {recipe, mileage};
}};

bool fills(const SKILLCARD_MIX_PROB_INFO& recipe, const Cards& cards) {
  if (cards.size() != recipe.slotGrade.size()) return false;
  for (size_t slot = 0; slot < cards.size(); ++slot)
    if (!takesCard(recipe, slot, rowOf(cards[slot]))) return false;
  return true;
}

// The cards that the recipe names. If it names none, all that are one level above its range.
std::vector<int32_t> resultsOf(const SKILLCARD_MIX_PROB_INFO& recipe) {
  std::vector<int32_t> ids;
  for (const std::string_view piece : engine::splitAt(recipe.mixResultSkillCardID.view(), ";"))
    if (const int32_t id = data::toInt(piece); id > 0) ids.push_back(id);
  if (ids.empty())
    for (const ITEM_SKILLCARD& card : tables()._itemSkillCardMap)
      if (card.level == recipe.maxGrade + 1 && canBeOwned(card)) ids.push_back(card.id);
  return ids;
}

const OnOdds odds{[](int32_t itemType, int32_t id, std::vector<Prize>& prizes) {
  if (itemType == ITEM_TYPE_SKILLENCHANT_TICKET) {
    const auto* list = tables().GetSkillEnchantAbilityList(id);
    if (list) prizes = equallyLikely(*list->enchantID);
  } else if (itemType == ITEM_TYPE_SKILLCARD) {
    const auto* recipe = data::firstWhere(tables()._skillCardMix_ProbInfoList,
                                          [&](auto& row) { return row.skill_grade_ProbID == id; });
    if (recipe) prizes = equallyLikely(resultsOf(*recipe));
  }
}};

bool payForMix(Player& player, const SKILLCARD_MIX_PROB_INFO& recipe, const P_CG_MIX_SKILLCARD& request) {
  if (request.ticketID > 0) return pay(player, ITEM_TYPE_FREE_ENCHANT, 1, request.ticketID);
  return request.useMembership ? payWithPoints(player, Benefit::SKILLCARD_MIX)
                               : pay(player, recipe.sell_ItemType, recipe.sell_value);
}

const Answer mix{[](Player& player, const P_CG_MIX_SKILLCARD& request) {
  const auto* recipe = data::firstWhere(tables()._skillCardMix_ProbInfoList,
                                        [&](const auto& row) { return row.skillCardMixID == request.mixID; });
  const auto cards = spendable(player, cardsOf(player), request.userItemSeq);
  const bool canBeMixed = recipe && cards && fills(*recipe, *cards);
  if (!canBeMixed || !payForMix(player, *recipe, request)) return player.refuse(Error::ERROR_MIX_SKILLCARD);

  removeOwned(cardsOf(player), request.userItemSeq);
  player.wallet.mileage_value += recipe->mileage_value;
  P_GC_MIX_SKILLCARD reply;
  if (recipe->mixMileagePoint > 0) {
    int32_t& points = player.state<MixMileage>().points[request.mixID];
    points = int32_t(std::min<int64_t>(points + recipe->mixMileagePoint,
                                       setting(GLOBAL_DATA::MAX_SKILLMIX_MILEAGE_POINT)));
    reply.userSkillcardMixInfo = {request.mixID, points};
  }
  reply.mixUserItemSeq = request.userItemSeq;
  reply.walletInfo = player.wallet;
  reply.userItemInfo = addCard(player, player.chance.among(resultsOf(*recipe)));
  reply.userItemTicketInfo = countedItem(player, ITEM_TYPE_FREE_ENCHANT, request.ticketID);
  player.send(reply);
}};

const Answer takeMileage{[](Player& player, const P_CG_SKILLMIX_MILEAGE_REWARD& request) {
  const auto* tier = data::firstWhere(tables()._skillcardMixMileageList, [&](const auto& row) {
    return row.mixMileageID == request.mixMileageID && row.mixProbID == request.mixID;
  });
  int32_t& points = player.state<MixMileage>().points[request.mixID];
  if (!tier || points < tier->needMileagePoint) return player.refuse(Error::ERROR_SKILLMIX_MILEAGE_REWARD);
  points -= tier->needMileagePoint;
  P_GC_SKILLMIX_MILEAGE_REWARD reply;
  reply.userSkillcardMixInfo = {request.mixID, points};
  reply.rewardMailInfo = mail(player, tier->rewardInfo);
  player.send(reply);
}};

// --- editions

// The cards that each slot takes when the edition makes that skill card. None if the edition does not make
// it.
std::optional<std::array<std::vector<int32_t>, 3>> partsOf(std::string_view index, int32_t skillId) {
  const auto file = ResourceManager::LoadByte("Data/EditionSkillInfo");
  const boost::json::value offers = boost::json::parse(std::string(file->begin(), file->end()));
  for (const data::JsonNode& offer : data::JsonNode(offers).elements()) {
    if (offer["index"].toText() != index || offer["_editionSkillId"].toInt() != skillId) continue;
    std::array<std::vector<int32_t>, 3> slots;
    for (size_t slot = 0; slot < slots.size(); ++slot)
      offer["_listPartSkillInfo"].read(std::to_string(slot), slots[slot]);
    return slots;
  }
  return {};
}

const Answer makeEdition{[](Player& player, const P_CG_USE_SKILLCARD_EDITION_ITEM& request) {
  const auto* edition = tables()._skillCardEdition.find(request.index.view());
  const auto slots = partsOf(request.index.view(), request.rewardSkillId);
  const int64_t now = player.servers.clock.now();
  bool fits = edition && slots && edition->startTime <= now && now <= edition->startEnd;
  std::vector<int64_t> seqs;
  for (size_t slot = 0; fits && slot < slots->size(); ++slot) {
    if ((*slots)[slot].empty()) continue;
    const int64_t seq = request.info[slot][0].seq;
    seqs.push_back(seq);
    const USER_ITEM_SKILL* part = findOwned(cardsOf(player), seq);
    fits = part && std::ranges::count((*slots)[slot], part->iteminfo_skill_ID) > 0;
  }
  if (!fits || !spendable(player, cardsOf(player), seqs))
    return player.refuse(Error::ERROR_USE_MISSION_COMPLETE_ITEM);
  removeOwned(cardsOf(player), seqs);
  P_GC_USE_SKILLCARD_EDITION_ITEM reply;
  for (size_t i = 0; i < seqs.size(); ++i) reply.info[i][0] = {seqs[i], ITEM_TYPE_SKILLCARD, 1};
  reply.userItemInfo = addCard(player, request.rewardSkillId);
  reply.userWalletInfo = player.wallet;
  player.send(reply);
}};

// --- transcending

int32_t levelOf(const USER_ITEM_SKILL& card) {
  const auto& steps = tables()._skillCardTranscendRequireExpInfoList;
  return card.GetTranscendLevel({steps.begin(), steps.end()});
}

// What the card can get at its next step, or else what it could get at the present one. Some cards have a list
// of their own. Empty for a card that can't be transcended.
auto abilitiesFor(const USER_ITEM_SKILL& card) {
  const auto listed = [level = levelOf(card)](const auto& table, int32_t type) {
    const SKILLCARD_TRANSCEND_PROB_INFO* found = nullptr;
    for (const int32_t step : {level + 1, level})
      if (!found)
        found =
            data::firstWhere(table, [&](const auto& row) { return row.type == type && row.level == step; });
    return found;
  };
  const auto* odds = listed(tables()._skillCardTranscendProbpInfoFirstList, rowOf(card).id);
  if (!odds) odds = listed(tables()._skillCardTranscendProbpInfoList, rowOf(card).type);
  return data::allWhere(tables()._skillCardTranscendAbilityInfoList, [&](const auto& ability) {
    return odds && ability.prob > 0 && std::ranges::count(odds->idList, ability.id) > 0;
  });
}

int32_t oneOf(Player& player, const auto& abilities) {  // 0: there are none
  const auto* drawn = player.chance.weighted(abilities, [](const auto* ability) { return ability->prob; });
  return drawn ? (*drawn)->id : 0;
}

USER_ITEM_OTHER giveFragments(Player& player, const USER_ITEM_SKILL& card) {
  const auto* gain = data::firstWhere(tables()._masterySkillCardTranscendList,
                                      [&](const auto& row) { return row.transcendLevel == levelOf(card); });
  if (!gain) return {};
  return grantFragments(player, Define::MASTERY_TYPE::SKILLCARD, rowOf(card).type, gain->count);
}

struct FeedWorth {
  int32_t exp = 0;
  int64_t gold = 0;
};

// Some cards feed any other; the rest only cards of their own type. None if `food` can't be fed to the
// target.
std::optional<FeedWorth> worthOf(const USER_ITEM_SKILL& food, const USER_ITEM_SKILL& target) {
  if (food.seq == target.seq) return {};
  const ITEM_SKILLCARD& card = rowOf(food);
  if (const auto* row = data::firstWhere(tables()._skillCardTranscendFixedConsumeInfoList,
                                         [&](const auto& one) { return one.id == card.id; }))
    return FeedWorth{row->exp, row->requestItemInfo.itemValue};
  if (card.type != rowOf(target).type) return {};
  const auto isOfLevel = [&](const auto& one) {
    return one.level == card.level && one.season == card.season;
  };
  const auto* row = data::firstWhere(tables()._skillCardTranscendConsumeInfoList, isOfLevel);
  if (!row) return {};
  return FeedWorth{row->exp, row->requestItemInfo.itemValue};
}

std::optional<FeedWorth> worthOf(const Cards& food, const USER_ITEM_SKILL& target) {
  FeedWorth sum;
  for (const USER_ITEM_SKILL& one : food) {
    const auto worth = worthOf(one, target);
    if (!worth) return {};
    sum.exp += worth->exp;
    sum.gold += worth->gold;
  }
  return sum;
}

// Experience beyond the next step is lost. A card at the last step stays there and draws another ability.
const Answer transcend{[](Player& player, const P_CG_TRANSCEND_SKILLCARD& request) {
  const USER_ITEM_SKILL* target = findOwned(cardsOf(player), request.userItemSeq);
  if (!target) return player.refuse(Error::ERROR_EXIT_ON_CG_TRANSCEND_SKILLCARD);
  const auto food = spendable(player, cardsOf(player), request.seq_list);
  const auto worth = food ? worthOf(*food, *target) : std::nullopt;
  const auto abilities = abilitiesFor(*target);
  const bool canTranscend = worth && target->transcendAbilityIDTemp <= 0 && !abilities.empty() &&
                            !target->IsMaxChangeGold(*tables()._skillCardTranscendConstInfo);
  const auto payPrice = [&] {
    return request.useMembership ? payWithPoints(player, Benefit::SKILLCARD_TRANSCEND)
                                 : pay(player, ITEM_TYPE_GOLD, worth->gold);
  };
  if (!canTranscend || !payPrice()) return player.refuse(Error::ERROR_EXIT_ON_CG_TRANSCEND_SKILLCARD);

  removeOwned(cardsOf(player), request.seq_list);
  USER_ITEM_SKILL& card = *findOwned(cardsOf(player), request.userItemSeq);
  const auto& steps = tables()._skillCardTranscendRequireExpInfoList;
  const auto level = static_cast<size_t>(levelOf(card));
  P_GC_TRANSCEND_SKILLCARD reply;
  card.transcendExp = std::min(card.transcendExp + worth->exp, steps[level].exp);
  reply.isNewAbility = card.transcendExp == steps[level].exp;
  if (reply.isNewAbility) {
    if (steps[level].isMaxLevel) {
      card.transcendExp = steps[level - 1].exp;
      ++card.transcendEnchantCount;
    }
    // The first ability is the card's at once. Later the player chooses between the old and the new one.
    const int32_t drawn = oneOf(player, abilities);
    if (level == 0)
      card.transcendAbilityID1 = drawn;
    else
      card.transcendAbilityIDTemp = drawn;
    reply.userItemMasteryInfo = giveFragments(player, card);
  }
  refreshEquipped(player);
  reply.userItemInfo = card;
  reply.seq_list = request.seq_list;
  reply.walletInfo = player.wallet;
  player.send(reply);
}};

const Answer drawAgain{[](Player& player, const P_CG_TRANSCEND_SKILLCARD_ABILITY_CHANGE& request) {
  USER_ITEM_SKILL* card = findOwned(cardsOf(player), request.userItemSeq);
  constexpr int32_t refusal = Error::ERROR_EXIT_ON_CG_TRANSCEND_SKILLCARD_ABILITY_CHANGE;
  if (!card || card->transcendAbilityIDTemp != 0 ||
      levelOf(*card) < tables().SKILLCARDT_TRANSCEND_MAX_LEVEL())
    return player.refuse(refusal);
  const auto ticket = usePieces(player, request.userOtherItemSeq, ITEM_TYPE_SKILLCARD_TRANSCEND_TICKET);
  if (!ticket) return player.refuse(refusal);
  card->transcendAbilityIDTemp = oneOf(player, abilitiesFor(*card));
  P_GC_TRANSCEND_SKILL_ABILITY_CHANGE reply;
  reply.userItemInfo = *card;
  reply.userItemOther = *ticket;
  reply.userItemMasteryInfo = giveFragments(player, *card);
  player.send(reply);
}};

const Answer chooseAbility{[](Player& player, const P_CG_TRANSCEND_SKILLCARD_ABILITY_SELECT& request) {
  USER_ITEM_SKILL* card = findOwned(cardsOf(player), request.userItemSeq);
  if (!card || card->transcendAbilityIDTemp < 1)
    return player.refuse(Error::ERROR_EXIT_ON_CG_TRANSCEND_SKILLCARD_ABILITY_SELECT);
  const int32_t drawn = std::exchange(card->transcendAbilityIDTemp, 0);
  if (request.slotType == 1) card->transcendAbilityID1 = drawn;
  refreshEquipped(player);
  P_GC_TRANSCEND_SKILL_ABILITY_SELECT reply;
  reply.userItemInfo = *card;
  player.send(reply);
}};

const Answer buyTicket{[](Player& player, const P_CG_TRANSCEND_SKILLCARD_BUY_ITEM_OTHER&) {
  const auto& ticket = tables()._skillCardTranscendTicketInfoList[0];
  if (!pay(player, ticket.requestItemInfo.itemType, ticket.requestItemInfo.itemValue))
    return player.refuse(Error::ERROR_EXIT_ON_CG_TRANSCEND_SKILLCARD_BUY_TICKET);
  grant(player, ITEM_TYPE_SKILLCARD_TRANSCEND_TICKET, 1, ticket.id);
  P_GC_TRANSCEND_SKILL_BUY_TICKET reply;
  reply.userItemInfo = countedItem(player, ITEM_TYPE_SKILLCARD_TRANSCEND_TICKET, ticket.id);
  reply.walletInfo = player.wallet;
  player.send(reply);
}};

}  // namespace
}  // namespace servers
