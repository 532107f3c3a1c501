// The pet house: hatching, food and toys, training, languages, and who comes along.
#include "servers/pets.h"

#include "data/records/define.h"
#include "data/records/rows_pet.h"
#include "data/tables/data_manager.h"
#include "net/messages/pets.h"
#include "servers/mailbox.h"
#include "servers/pages.h"
#include "servers/servers.h"
#include "servers/strict.h"
#include "servers/trade.h"

namespace servers {
namespace {

using ITEM = Define::ITEM_TYPE;
using CODE = PACKET_ERROR_CODE;
constexpr int64_t fiveMinutes = 300;

const PET_CONFIG_DATA& rules() { return *tables().PetConfig; }
int64_t now(const Player& player) { return player.servers.clock.now(); }
USER_PET_EQUIP_INFO& worn(Player& player) { return player.equip.petEquipInfo; }

int32_t drawn(Player& player, const auto& rows, auto id) {  // 0 if there are none
  const auto* row = player.chance.weighted(rows, [](const auto& one) { return std::max(one.prob, 0); });
  return row ? row->*id : 0;
}

const PET_LEVEL_DATA* levelRow(const USER_PET_INFO& pet, int32_t level) {
  for (const PET_LEVEL_DATA& row : tables().PetLevels.find(pet.dispositionID))
    if (row.level == level) return &row;
  return nullptr;
}

int32_t maxStamina(const USER_PET_INFO& pet) {
  const PET_DATA* kind = tables().PetDatas.find(pet.id);
  return pet.health + (kind ? kind->defaultStamina : 0);
}

void hatch(Player& player, USER_PET_INFO& pet, int32_t petId, int32_t disposition) {
  const PET_DATA& kind = *tables().PetDatas.find(petId);
  const int64_t seq = pet.seq;
  pet = USER_PET_INFO();
  pet.seq = seq;
  pet.id = petId;
  pet.state = Define::PET_STATE::Pet;
  pet.level = 1;
  pet.health = kind.defaultHealth;
  pet.agility = kind.defaultAgility;
  pet.inteligence = kind.defaultInteligence;
  pet.dispositionID = disposition;
  pet.baseAbility = kind.baseAbility;
  pet.stamina = maxStamina(pet);
  pet.resetTime = player.servers.clock.tomorrow();
}

void gainExp(USER_PET_INFO& pet, int32_t exp) {
  pet.exp += exp;
  const PET_LEVEL_DATA* row = levelRow(pet, pet.level);
  while (row && pet.exp >= row->limitExp) {
    const PET_LEVEL_DATA* next = levelRow(pet, pet.level + 1);
    if (!next) {
      pet.exp = row->limitExp;
      return;
    }
    ++pet.level;
    pet.currentStatPoint += row->status;
    row = next;
  }
}

int32_t heartStep(const USER_PET_INFO& pet) {  // the last step that the pet's affection has reached
  int32_t step = 0;
  for (const PET_HEART_REWARD_DATA& row : tables().PetHeartDatas.find(pet.id))
    if (row.heartExp <= pet.heartExp) step = std::max(step, row.missionID);
  return step;
}

// Each day the pet can eat and play again. The client knows that, so it is not told.
void beginDay(Player& player, USER_PET_INFO& pet) {
  if (now(player) < pet.resetTime) return;
  pet.eatCnt = pet.toyCnt = 0;
  pet.resetTime = player.servers.clock.tomorrow();
}

// None for an egg. Begins the pet's new day if it is due.
USER_PET_INFO* petOf(Player& player, int64_t seq) {
  USER_PET_INFO* pet = findOwned(player.state<PetHouse>().pets, seq);
  if (!pet || pet->state != Define::PET_STATE::Pet) return nullptr;
  beginDay(player, *pet);
  return pet;
}

int32_t valueOf(int32_t ability, int32_t level) {
  const PET_ABILITY_DATA* row = tables().PetAbilities.find({ability, level});
  return row ? static_cast<int32_t>(row->abilityValue) : 0;
}

// Brings the equipment, which matches read, up to date with the equipped pet.
void takeAlong(Player& player) {
  const USER_PET_INFO* pet = petOf(player, worn(player).equipPetSeq);
  player.equip.petInfo = pet ? *pet : USER_PET_INFO();
  USER_PET_ABILITY_INFO& abilities = player.equip.petAbilityInfo = {};
  if (!pet) return;
  abilities.baseAbilityType = pet->baseAbility;
  abilities.baseAbilityValue = valueOf(pet->baseAbility, pet->level) + pet->baseAbilityAddStatValue;
  for (size_t slot = 0; slot < pet->extendAbility.size(); ++slot)
    if (const int32_t ability = pet->extendAbility[slot]; ability > 0) {
      abilities.extendAbilityType[slot] = ability;
      abilities.extendAbilityValue[slot] =
          valueOf(ability, pet->level) + pet->extendAbilityAddStatValue[slot];
    }
}

void stayAtHome(Player& player, int64_t petSeq) {
  if (worn(player).equipPetSeq == petSeq) worn(player).equipPetSeq = 0;
}

// Uses up some food, toys or skill books. None if there are too few.
const PET_ITEM_DATA* useUp(Player& player, int64_t itemSeq, int32_t itemType, int32_t count,
                           USER_ITEM_OTHER& left) {
  const auto used = usePieces(player, itemSeq, itemType, count);
  if (!used) return nullptr;
  left = *used;
  return tables().PetItems.find(used->iteminfo_ID);
}

// What it costs to end at once a training or a lesson that would go on for so long. Five minutes that have
// begun count whole; before a training begins, only whole ones count.
int32_t priceOfHurry(int64_t seconds) {
  const int64_t steps = (seconds + fiveMinutes - 1) / fiveMinutes;
  return static_cast<int32_t>(rules().EducationJustCompleteReqItemValue * steps);
}
bool payHurry(Player& player, int64_t price) {
  return pay(player, rules().EducationJustCompleteReqItemType, price);
}

}  // namespace

USER_PET_INFO& addEgg(Player& player, int32_t eggId) {
  const PET_EGG_DATA* row = tables().PetEggDatas.find(eggId);
  USER_PET_INFO& egg = player.state<PetHouse>().pets.emplace_back();
  egg.seq = player.nextSeq();
  egg.id = eggId;
  egg.state = Define::PET_STATE::Egg;
  egg.lifeTime = now(player) + (row ? row->lifeTimeSec : 0);
  return egg;
}

USER_PET_INFO& addPet(Player& player, int32_t petId, int32_t level) {
  USER_PET_INFO& pet = player.state<PetHouse>().pets.emplace_back();
  pet.seq = player.nextSeq();
  const auto dispositions = tables().PetDispositionProbs.find(tables().PetDatas.find(petId)->dispositionProb);
  hatch(player, pet, petId,
        dispositions.empty() ? 0 : dispositions[petId % dispositions.size()].dispositionType);
  if (const PET_LEVEL_DATA* before = levelRow(pet, level - 1)) gainExp(pet, before->limitExp);
  return pet;
}

void tirePet(Player& player, int64_t petSeq, int32_t effort) {
  USER_PET_INFO* pet = petOf(player, petSeq);
  if (!pet) return;
  pet->stamina = std::max(pet->stamina - effort, 0);
  takeAlong(player);
  P_GC_PET_INFO notice;
  notice.userPetInfo = *pet;
  if (hearsUnasked(player)) player.send(notice);
}

bool isPetHouseFull(Player& player) {
  return std::ssize(player.state<PetHouse>().pets) >= rules().inventoryCnt;
}

namespace {

int32_t typeOf(const PET_ITEM_DATA& item) {
  if (item.recoveryStamina > 0) return ITEM::ITEM_TYPE_PET_FOOD;
  return item.educationTime > 0 ? ITEM::ITEM_TYPE_PET_SKILLBOOK : ITEM::ITEM_TYPE_PET_TOY;
}

const OnNewAccount stocked{[](Player& player) {
  if (player.kind != AccountKind::sample && player.kind != AccountKind::hoarder) return;
  if (tables().PetDatas.empty()) return;
  for (const PET_ITEM_DATA& item : tables().PetItems) {
    const int32_t type = typeOf(item);
    grant(player, type, type == ITEM::ITEM_TYPE_PET_SKILLBOOK ? 2 : 12, item.id);
  }
  for (const PET_LANG_INFO& language : tables().PetLangInfo)
    grant(player, ITEM::ITEM_TYPE_PET_LANGUAGE, 1, language.id);

  // One pet of each kind, at different levels, an egg that can hatch now, and one that can't yet.
  int32_t level = 5;
  for (const PET_DATA& kind : tables().PetDatas) {
    USER_PET_INFO& pet = addPet(player, kind.id, std::max(level, 1));
    --level;
    pet.stamina = maxStamina(pet) * 2 / 3;
    pet.heartExp = 45 * std::max(level, 0);
    gainExp(pet, 40);
  }
  auto& house = player.state<PetHouse>().pets;
  house[0].onTriggerAbilityIds[0] = 1;
  house[0].extendAbility[0] = 5;
  worn(player).equipPetSeq = house[0].seq;
  addEgg(player, 1).lifeTime = now(player) - 60;
  addEgg(player, 1);
  const auto kinds = static_cast<int32_t>(tables().PetDatas.size());
  if (player.kind == AccountKind::hoarder)
    for (int32_t number = 0; !isPetHouseFull(player); ++number) addPet(player, 1 + number % kinds);
  takeAlong(player);
}};

const Answer list{[](Player& player, const P_CG_PET_LIST& request) {
  sendPage(player, &P_GC_PET_LIST::info, player.state<PetHouse>().pets, request.reqPageNum);
}};

const Answer equipment{[](Player& player, const P_CG_PET_EQUIP_INFO&) {
  P_GC_PET_EQUIP_INFO reply;
  reply.info = worn(player);
  player.send(reply);
}};

const Answer equip{[](Player& player, const P_CG_PET_EQUIP& request) {
  const USER_PET_INFO* pet = petOf(player, request.petSeq);
  if (!pet || pet->isTraining()) return player.refuse(CODE::ERROR_PET_EQUIP);
  worn(player).equipPetSeq = pet->seq;
  takeAlong(player);
  P_GC_PET_EQUIP reply;
  reply.userPetEquipInfo = worn(player);
  player.send(reply);
}};

const Answer hatching{[](Player& player, const P_CG_PET_HATCHING& request) {
  USER_PET_INFO* egg = findOwned(player.state<PetHouse>().pets, request.eggSeq);
  const PET_EGG_DATA* row =
      egg && egg->state == Define::PET_STATE::Egg ? tables().PetEggDatas.find(egg->id) : nullptr;
  if (!row || egg->lifeTime > now(player)) return player.refuse(CODE::ERROR_PET_HATCHING);
  const int32_t kind = drawn(player, tables().PetProbs.find(row->useProb), &PET_PROB::petId);
  const PET_DATA* pet = tables().PetDatas.find(kind);
  if (!pet) return player.refuse(CODE::ERROR_PET_HATCHING);
  hatch(player, *egg, kind,
        drawn(player, tables().PetDispositionProbs.find(pet->dispositionProb),
              &PET_DISPOSITION_PROB::dispositionType));
  P_GC_PET_HATCHING reply;
  reply.userPetInfo = *egg;
  player.send(reply);
}};

const Answer release{[](Player& player, const P_CG_PET_KILL& request) {
  if (!findOwned(player.state<PetHouse>().pets, request.petSeq) || worn(player).equipPetSeq == request.petSeq)
    return player.refuse(CODE::ERROR_PET_KILL);
  removeOwned<USER_PET_INFO>(player.state<PetHouse>().pets, {&request.petSeq, 1});
  if (worn(player).lobbyPetSeq == request.petSeq) worn(player).lobbyPetSeq = 0;
  P_GC_PET_KILL reply;
  reply.petSeq = request.petSeq;
  reply.userPetEquipInfo = worn(player);
  player.send(reply);
}};

// The first name is free.
const Answer rename{[](Player& player, const P_CG_PET_NICKNAME_CHANGE& request) {
  USER_PET_INFO* pet = petOf(player, request.petSeq);
  if (!pet || request.nickName.empty() || request.nickName == pet->petName ||
      (!pet->petName.empty() &&
       !pay(player, rules().nicknameChangeReqItemType, rules().nicknameChangeReqItemValue)))
    return player.refuse(CODE::ERROR_PET_NICKNAME);
  pet->petName = request.nickName;
  takeAlong(player);
  P_GC_PET_NICKNAME_CHANGE reply;
  reply.userPetInfo = *pet;
  reply.walletInfo = player.wallet;
  player.send(reply);
}};

// --- care

const Answer feed{[](Player& player, const P_CG_PET_FOOD& request) {
  USER_PET_INFO* pet = petOf(player, request.petSeq);
  const PET_DATA* kind = pet ? tables().PetDatas.find(pet->id) : nullptr;
  P_GC_PET_FOOD reply;
  const bool eats = kind && !pet->isTraining() && pet->eatCnt + request.cnt <= kind->eatCnt;
  const PET_ITEM_DATA* food =
      eats ? useUp(player, request.foodSeq, ITEM::ITEM_TYPE_PET_FOOD, request.cnt, reply.otherItemInfo)
           : nullptr;
  if (!food) return player.refuse(CODE::ERROR_PET_FOOD);
  pet->eatCnt += request.cnt;
  pet->stamina = std::min(pet->stamina + food->recoveryStamina * request.cnt, maxStamina(*pet));
  gainExp(*pet, food->addExp * request.cnt);
  takeAlong(player);
  reply.userPetInfo = *pet;
  player.send(reply);
}};

const Answer play{[](Player& player, const P_CG_PET_TOY& request) {
  USER_PET_INFO* pet = petOf(player, request.petSeq);
  const PET_DATA* kind = pet ? tables().PetDatas.find(pet->id) : nullptr;
  P_GC_PET_TOY reply;
  const bool plays = kind && !pet->isTraining() && pet->toyCnt + request.cnt <= kind->toyCnt;
  const PET_ITEM_DATA* toy =
      plays ? useUp(player, request.toySeq, ITEM::ITEM_TYPE_PET_TOY, request.cnt, reply.otherItemInfo)
            : nullptr;
  if (!toy) return player.refuse(CODE::ERROR_PET_TOY);
  pet->toyCnt += request.cnt;
  pet->heartExp +=
      (toy->exclusivePetID == pet->id ? toy->exclusiveHeart : toy->exclusiveNoneHeart) * request.cnt;
  reply.userPetInfo = *pet;
  player.send(reply);
}};

const Answer sell{[](Player& player, const P_CG_PET_ITEM_SELL& request) {
  constexpr std::array sellable{ITEM::ITEM_TYPE_PET_FOOD, ITEM::ITEM_TYPE_PET_TOY,
                                ITEM::ITEM_TYPE_PET_SKILLBOOK, ITEM::ITEM_TYPE_PET_LANGUAGE};
  const USER_ITEM_OTHER* item = findOwned(player.state<Keepsakes>().others, request.itemSeq);
  if (!item || std::ranges::count(sellable, item->itemtype) == 0)
    return player.refuse(CODE::ERROR_PET_ITEM_SELL);
  const auto left = usePieces(player, request.itemSeq, item->itemtype, request.cnt);
  if (!left) return player.refuse(CODE::ERROR_PET_ITEM_SELL);
  grant(player, rules().PetItemSellPriceType, int64_t{rules().PetItemSellPriceValue} * request.cnt);
  P_GC_PET_ITEM_SELL reply;
  reply.otherItemInfo = *left;
  reply.walletInfo = player.wallet;
  player.send(reply);
}};

// What a step of affection may bring beside its items.
enum SpecialReward : int32_t { emoticon = 1, walksInTheLobby };

const Answer heartReward{[](Player& player, const P_CG_PET_HEART_REWARD& request) {
  USER_PET_INFO* pet = petOf(player, request.petSeq);
  const int32_t next = pet ? std::ranges::max(pet->heartReward) + 1 : 0;
  const auto steps = tables().PetHeartDatas.find(pet ? pet->id : 0);
  const auto step = std::ranges::find(steps, next, &PET_HEART_REWARD_DATA::missionID);
  if (step == steps.end() || heartStep(*pet) < next || next > std::ssize(pet->heartReward))
    return player.refuse(CODE::ERROR_PET_HEART_REWARD);
  pet->heartReward[next - 1] = next;
  if (step->specialReward == emoticon) {
    auto& owned = worn(player).emojiList;
    const int32_t added = tables().PetDatas.find(pet->id)->emojiID;
    const auto free = std::ranges::find(owned, 0);
    if (free != owned.end() && std::ranges::count(owned, added) == 0) *free = added;
  }
  for (const REWARD_ITEM_INFO* reward : {&step->rewardItem_1, &step->rewardItem_2})
    if (reward->reward_ItemType > 0 && reward->reward_iteminfo_value > 0) mail(player, *reward);
  if (step->specialReward == walksInTheLobby && worn(player).resetTime == 0)
    worn(player).resetTime = now(player);
  takeAlong(player);
  P_GC_PET_HEART_REWARD reply;
  reply.userPetInfo = *pet;
  reply.userPetEquipInfo = worn(player);
  reply.rewardMissionID = next;
  player.send(reply);
}};

// --- the lobby

bool mayWalkInTheLobby(const USER_PET_INFO& pet) {
  return std::ranges::any_of(tables().PetHeartDatas.find(pet.id), [&](const PET_HEART_REWARD_DATA& step) {
    return step.specialReward == walksInTheLobby && std::ranges::count(pet.heartReward, step.missionID) > 0;
  });
}

const Answer walk{[](Player& player, const P_CG_PET_LOBBY_FIX& request) {
  const USER_PET_INFO* pet = petOf(player, request.petSeq);
  if (request.petSeq > 0 && (!pet || !mayWalkInTheLobby(*pet))) return player.refuse(CODE::ERROR_PET_LOBBY);
  worn(player).lobbyPetSeq = pet ? pet->seq : 0;
  P_GC_PET_LOBBY_FIX reply;
  reply.userPetEquipInfo = worn(player);
  player.send(reply);
}};

const Answer lobbyReward{[](Player& player, const P_CG_PET_LOBBY_REWARD&) {
  const auto& held = player.state<PetHouse>().pets;
  const LOBBY_PET_REWARD_DATA* row =
      tables().PetLobbyRewards.find(static_cast<int32_t>(std::ranges::count_if(held, mayWalkInTheLobby)));
  if (!row && !tables().PetLobbyRewards.empty()) row = tables().PetLobbyRewards.at(0);
  if (!row || std::ranges::none_of(held, mayWalkInTheLobby) || worn(player).resetTime > now(player))
    return player.refuse(CODE::ERROR_PET_LOBBY_REWARD);
  worn(player).resetTime = player.servers.clock.tomorrow();
  const bool isFirst = player.chance.between(1, std::max(row->prob1 + row->prob2, 1)) <= row->prob1;
  P_GC_PET_LOBBY_REWARD reply;
  reply.userPetEquipInfo = worn(player);
  reply.userMailInfo = mail(player, isFirst ? row->rewardItem_1 : row->rewardItem_2);
  player.send(reply);
}};

// --- training. A pet that learns can't come along to matches. For money the lesson ends at once.

const Answer train{[](Player& player, const P_CG_PET_TRAINING& request) {
  USER_PET_INFO* pet = petOf(player, request.petSeq);
  const int64_t points = int64_t{request.healthCnt} + request.agilityCnt + request.inteligenceCnt;
  const int64_t seconds = points * rules().EducationTime * 60;
  const bool canTrain = pet && !pet->isTraining() &&
                        std::min({request.healthCnt, request.agilityCnt, request.inteligenceCnt}) >= 0 &&
                        points >= 1 && points <= pet->currentStatPoint;
  const int64_t price = seconds / fiveMinutes * rules().EducationJustCompleteReqItemValue;
  if (!canTrain || (request.useCash && !payHurry(player, price)))
    return player.refuse(CODE::ERROR_PET_TRAINING);
  pet->currentStatPoint -= static_cast<int32_t>(points);
  pet->healthTraining = request.healthCnt;
  pet->agilityTraining = request.agilityCnt;
  pet->inteligenceTraining = request.inteligenceCnt;
  pet->trainingTime = now(player) + (request.useCash ? 0 : seconds);
  if (!request.useCash) {
    stayAtHome(player, pet->seq);
    takeAlong(player);
  }
  P_GC_PET_TRAINING reply;
  reply.userPetInfo = *pet;
  reply.walletInfo = player.wallet;
  reply.userPetEquipInfo = worn(player);
  player.send(reply);
}};

const Answer trained{[](Player& player, const P_CG_PET_TRAINING_RESULT& request) {
  USER_PET_INFO* pet = petOf(player, request.petSeq);
  const int64_t left = pet ? pet->trainingTime - now(player) : 0;
  if (!pet || pet->trainingTime < 1 ||
      (left > 0 && !(request.useCash && payHurry(player, priceOfHurry(left)))))
    return player.refuse(CODE::ERROR_PET_TRAINING);
  // A disposition favours one of the three values, which may grow by a point more.
  const PET_DISPOSITION_DADA* disposition = tables().PetDisposition.find(pet->dispositionID);
  const int32_t most = disposition ? disposition->maxStatus : 0;
  P_GC_PET_TRAINING_RESULT reply;
  const auto grow = [&](int32_t type, int32_t& value, int32_t& trained, int32_t& told) {
    const bool isLucky = trained > 0 && disposition && disposition->increseStatusType == type &&
                         player.chance.between(1, 100) <= disposition->increseStatusProb;
    const int32_t before = value;
    value = std::max(value, std::min(value + trained + isLucky, most));
    told = value - before;
    trained = 0;
  };
  grow(Define::PET_STATUS_TYPES::Health, pet->health, pet->healthTraining, reply.healthCnt);
  grow(Define::PET_STATUS_TYPES::Agility, pet->agility, pet->agilityTraining, reply.agilCnt);
  grow(Define::PET_STATUS_TYPES::Inteligence, pet->inteligence, pet->inteligenceTraining, reply.intCnt);
  pet->trainingTime = 0;
  takeAlong(player);
  reply.userPetInfo = *pet;
  reply.walletInfo = player.wallet;
  player.send(reply);
}};

const Answer teach{[](Player& player, const P_CG_PET_EDUCATION& request) {
  USER_PET_INFO* pet = petOf(player, request.petSeq);
  const USER_ITEM_OTHER* owned = findOwned(player.state<Keepsakes>().others, request.bookSeq);
  const PET_ITEM_DATA* book = owned && owned->itemtype == ITEM::ITEM_TYPE_PET_SKILLBOOK
                                  ? tables().PetItems.find(owned->iteminfo_ID)
                                  : nullptr;
  const bool isBasic = request.slot == 0;  // the others are counted from 1
  P_GC_PET_EDUCATION reply;
  const bool canLearn = pet && book && !pet->isTraining() && request.slot >= 0 &&
                        request.slot <= std::ssize(pet->extendAbility) &&
                        (isBasic ? book->baseAbilityType : book->extendAbilityType) >= 1;
  const int64_t each = rules().EducationJustCompleteReqItemValue;
  const int64_t price = book ? std::max(each, book->educationTime * each / fiveMinutes) : 0;
  if (!canLearn || (request.useCash && !payHurry(player, price)))
    return player.refuse(CODE::ERROR_PET_EDUCATION);
  useUp(player, request.bookSeq, ITEM::ITEM_TYPE_PET_SKILLBOOK, 1, reply.otherItemInfo);
  pet->extendAbilityTrainingSlot = request.slot;
  if (isBasic)
    pet->baseAbilityTraining = book->baseAbilityType;
  else
    pet->extendAbilityTraining = book->extendAbilityType;
  pet->skillEducationTime = now(player) + (request.useCash ? 0 : book->educationTime);
  if (!request.useCash) {
    stayAtHome(player, pet->seq);
    takeAlong(player);
  }
  reply.userPetInfo = *pet;
  reply.walletInfo = player.wallet;
  reply.userPetEquipInfo = worn(player);
  player.send(reply);
}};

const Answer taught{[](Player& player, const P_CG_PET_EDUCATION_RESULT& request) {
  USER_PET_INFO* pet = petOf(player, request.petSeq);
  const int64_t left = pet ? pet->skillEducationTime - now(player) : 0;
  if (!pet || pet->skillEducationTime < 1 ||
      (left > 0 && !(request.useCash && payHurry(player, priceOfHurry(left)))))
    return player.refuse(CODE::ERROR_PET_EDUCATION);
  const int32_t slot = pet->extendAbilityTrainingSlot;
  int32_t& learnt = slot > 0 ? pet->extendAbility[slot - 1] : pet->baseAbility;
  learnt = slot > 0 ? pet->extendAbilityTraining : pet->baseAbilityTraining;
  P_GC_PET_EDUCATION_RESULT reply;
  reply.resultSlot = slot;
  reply.resultAbility = learnt;
  pet->baseAbilityTraining = pet->extendAbilityTraining = pet->extendAbilityTrainingSlot = 0;
  pet->skillEducationTime = 0;
  takeAlong(player);
  reply.userPetInfo = *pet;
  reply.walletInfo = player.wallet;
  player.send(reply);
}};

// A language is used up by the pet that learns it.
const Answer speak{[](Player& player, const P_CG_EQUIP_PET_LANG& request) {
  USER_PET_INFO* pet = petOf(player, request.petSeq);
  const USER_ITEM_OTHER* item = findOwned(player.state<Keepsakes>().others, request.langSeq);
  const PET_LANG_INFO* language = item && item->itemtype == ITEM::ITEM_TYPE_PET_LANGUAGE
                                      ? tables().PetLangInfo.find(item->iteminfo_ID)
                                      : nullptr;
  const PET_LANG_OPEN_INFO* slot = language ? tables().PetLangOpenInfo.find(language->langType) : nullptr;
  if (!pet || !language || (slot && pet->level < slot->openLevel)) return player.refuse(CODE::ERROR_PET);
  int32_t& spoken = pet->onTriggerAbilityIds.at(language->langType - 1);
  if (spoken == language->id) return player.refuse(CODE::ERROR_PET);
  spoken = language->id;
  takeAlong(player);
  P_GC_EQUIP_PET_LANG reply;
  reply.userItemInfo = *usePieces(player, request.langSeq, ITEM::ITEM_TYPE_PET_LANGUAGE);
  reply.petSeq = pet->seq;
  reply.equipSlotIdx = request.slotIdx;
  reply.onTriggerAbilityIds = pet->onTriggerAbilityIds;
  player.send(reply);
}};

}  // namespace
}  // namespace servers
