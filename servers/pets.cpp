// The pet house: hatching, food and toys, training, languages, and who comes along.
#include "servers/pets.h"

#include "data/records/define.h"
#include "data/records/rows_pet.h"
#include "data/tables/data_manager.h"
#include "net/messages/pets.h"
#include "servers/mailbox.h"
#include "servers/servers.h"
#include "servers/trade.h"

namespace servers {
namespace {

using ITEM = Define::ITEM_TYPE;
using CODE = PACKET_ERROR_CODE;
constexpr int64_t secondsADay = 86400;

const PET_CONFIG_DATA& rules() { return *tables().PetConfig; }
int64_t now(const Player& player) { return player.servers.clock.now(); }
USER_PET_EQUIP_INFO& worn(Player& player) { return player.equip.petEquipInfo; }

int32_t drawn(Player& player, const auto& rows, auto id) {
  std::vector<int32_t> lots;
  for (const auto& row : rows) lots.insert(lots.end(), std::max(row.prob, 0), row.*id);
  return lots.empty() ? 0 : player.chance.among(lots);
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
  pet.resetTime = (now(player) / secondsADay + 1) * secondsADay;
}

void gainExp(USER_PET_INFO& pet, int32_t exp) {
  pet.exp += exp;
  for (const PET_LEVEL_DATA* row; (row = levelRow(pet, pet.level)) && pet.exp >= row->limitExp;) {
    if (!levelRow(pet, pet.level + 1)) {
      pet.exp = row->limitExp;
      return;
    }
    ++pet.level;
    pet.currentStatPoint += row->status;
  }
}

int32_t heartStep(const USER_PET_INFO& pet) {
  int32_t step = 0;
  for (const PET_HEART_REWARD_DATA& row : tables().PetHeartDatas.find(pet.id))
    if (row.heartExp <= pet.heartExp) step = std::max(step, row.missionID);
  return step;
}

bool isBusy(const USER_PET_INFO& pet) { return pet.trainingTime > 0 || pet.skillEducationTime > 0; }

// By the day that has begun since. The client counts the meals of a new day by itself.
void beginDay(Player& player, USER_PET_INFO& pet) {
  if (now(player) < pet.resetTime) return;
  pet.eatCnt = pet.toyCnt = 0;
  pet.resetTime = (now(player) / secondsADay + 1) * secondsADay;
}

// None for an egg.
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

// What a match knows of the pet that comes along.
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

// One of the counted items, used up as far as `count` goes; none when there are too few.
const PET_ITEM_DATA* useUp(Player& player, int64_t itemSeq, int32_t itemType, int32_t count,
                           USER_ITEM_OTHER& left) {
  auto& others = player.state<Keepsakes>().others;
  USER_ITEM_OTHER* item = findOwned(others, itemSeq);
  if (!item || item->itemtype != itemType || count < 1 || item->value < count) return nullptr;
  const PET_ITEM_DATA* row = tables().PetItems.find(item->iteminfo_ID);
  if (!row) return nullptr;
  item->value -= count;
  left = *item;
  if (item->value == 0) removeOwned<USER_ITEM_OTHER>(others, {&itemSeq, 1});
  return row;
}

int32_t priceOfHurry(int64_t seconds) {  // for each five minutes that have begun
  return static_cast<int32_t>(rules().EducationJustCompleteReqItemValue * ((seconds + 299) / 300));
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
  player.send(notice);
}

bool isPetHouseFull(Player& player) {
  return std::ssize(player.state<PetHouse>().pets) >= rules().inventoryCnt;
}

namespace {

const OnNewAccount stocked{[](Player& player) {
  if (player.kind != AccountKind::sample && player.kind != AccountKind::hoarder) return;
  if (tables().PetDatas.empty()) return;
  for (const PET_ITEM_DATA& item : tables().PetItems) {
    const int32_t type = item.recoveryStamina > 0 ? ITEM::ITEM_TYPE_PET_FOOD
                         : item.educationTime > 0 ? ITEM::ITEM_TYPE_PET_SKILLBOOK
                                                  : ITEM::ITEM_TYPE_PET_TOY;
    grant(player, type, type == ITEM::ITEM_TYPE_PET_SKILLBOOK ? 2 : 12, item.id);
  }
  for (const PET_LANG_INFO& language : tables().PetLangInfo)
    grant(player, ITEM::ITEM_TYPE_PET_LANGUAGE, 1, language.id);

  // One of each kind at another point of its life, an egg that is ready, and one that takes its time.
  int32_t level = 5;
  for (const PET_DATA& kind : tables().PetDatas) {
    USER_PET_INFO& pet = addPet(player, kind.id, std::max(level--, 1));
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
  for (int32_t more = rules().inventoryCnt; player.kind == AccountKind::hoarder && !isPetHouseFull(player);)
    addPet(player, 1 + --more % static_cast<int32_t>(tables().PetDatas.size()));
  takeAlong(player);
}};

const Answer list{[](Player& player, const P_CG_PET_LIST& request) {
  const auto& held = player.state<PetHouse>().pets;
  P_GC_PET_LIST page;
  const int64_t size = std::ssize(page.info), first = request.reqPageNum * size;
  page.reqPageNum = request.reqPageNum;
  page.maxPageNum = static_cast<int32_t>(std::max<int64_t>(std::ssize(held) - 1, 0) / size);
  for (int64_t i = 0; i < size && first >= 0 && first + i < std::ssize(held); ++i)
    page.info[i] = held[first + i];
  player.send(page);
}};

const Answer equipment{[](Player& player, const P_CG_PET_EQUIP_INFO&) {
  P_GC_PET_EQUIP_INFO reply;
  reply.info = worn(player);
  player.send(reply);
}};

const Answer equip{[](Player& player, const P_CG_PET_EQUIP& request) {
  const USER_PET_INFO* pet = petOf(player, request.petSeq);
  if (!pet || isBusy(*pet)) return player.refuse(CODE::ERROR_PET_EQUIP);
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
  if (!pet || request.nickName.empty() ||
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
  const bool eats = kind && !isBusy(*pet) && pet->eatCnt + request.cnt <= kind->eatCnt;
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
  const bool plays = kind && !isBusy(*pet) && pet->toyCnt + request.cnt <= kind->toyCnt;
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
  P_GC_PET_ITEM_SELL reply;
  auto& others = player.state<Keepsakes>().others;
  USER_ITEM_OTHER* item = findOwned(others, request.itemSeq);
  constexpr std::array sellable{ITEM::ITEM_TYPE_PET_FOOD, ITEM::ITEM_TYPE_PET_TOY,
                                ITEM::ITEM_TYPE_PET_SKILLBOOK, ITEM::ITEM_TYPE_PET_LANGUAGE};
  if (!item || std::ranges::count(sellable, item->itemtype) == 0 || request.cnt < 1 ||
      item->value < request.cnt)
    return player.refuse(CODE::ERROR_PET_ITEM_SELL);
  item->value -= request.cnt;
  reply.otherItemInfo = *item;
  if (item->value == 0) removeOwned<USER_ITEM_OTHER>(others, {&request.itemSeq, 1});
  grant(player, rules().PetItemSellPriceType, int64_t{rules().PetItemSellPriceValue} * request.cnt);
  reply.walletInfo = player.wallet;
  player.send(reply);
}};

const Answer heartReward{[](Player& player, const P_CG_PET_HEART_REWARD& request) {
  USER_PET_INFO* pet = petOf(player, request.petSeq);
  const int32_t next = pet ? std::ranges::max(pet->heartReward) + 1 : 0;
  const auto steps = tables().PetHeartDatas.find(pet ? pet->id : 0);
  const auto step = std::ranges::find(steps, next, &PET_HEART_REWARD_DATA::missionID);
  if (step == steps.end() || heartStep(*pet) < next || next > std::ssize(pet->heartReward))
    return player.refuse(CODE::ERROR_PET_HEART_REWARD);
  pet->heartReward[next - 1] = next;
  if (step->specialReward == 1) {
    auto& emoticons = worn(player).emojiList;
    const int32_t emoticon = tables().PetDatas.find(pet->id)->emojiID;
    if (const auto free = std::ranges::find(emoticons, 0);
        free != emoticons.end() && std::ranges::count(emoticons, emoticon) == 0)
      *free = emoticon;
  }
  for (const REWARD_ITEM_INFO* reward : {&step->rewardItem_1, &step->rewardItem_2})
    if (reward->reward_ItemType > 0 && reward->reward_iteminfo_value > 0) mail(player, *reward);
  if (step->specialReward == 2 && worn(player).resetTime == 0) worn(player).resetTime = now(player);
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
    return step.specialReward == 2 && std::ranges::count(pet.heartReward, step.missionID) > 0;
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
  worn(player).resetTime = (now(player) / secondsADay + 1) * secondsADay;
  P_GC_PET_LOBBY_REWARD reply;
  reply.userPetEquipInfo = worn(player);
  reply.userMailInfo =
      mail(player, player.chance.between(1, std::max(row->prob1 + row->prob2, 1)) <= row->prob1
                       ? row->rewardItem_1
                       : row->rewardItem_2);
  player.send(reply);
}};

// --- training. A pet that learns stays at home, unless the lesson ends at once.

const Answer train{[](Player& player, const P_CG_PET_TRAINING& request) {
  USER_PET_INFO* pet = petOf(player, request.petSeq);
  const int64_t points = int64_t{request.healthCnt} + request.agilityCnt + request.inteligenceCnt;
  const int64_t seconds = points * rules().EducationTime * 60;
  if (!pet || isBusy(*pet) || std::min({request.healthCnt, request.agilityCnt, request.inteligenceCnt}) < 0 ||
      points < 1 || points > pet->currentStatPoint ||
      (request.useCash && !payHurry(player, seconds / 300 * rules().EducationJustCompleteReqItemValue)))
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
  // The disposition may add a point to its own value.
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
  if (!pet || !book || isBusy(*pet) || request.slot < 0 || request.slot > std::ssize(pet->extendAbility) ||
      (isBasic ? book->baseAbilityType : book->extendAbilityType) < 1 ||
      (request.useCash && !payHurry(player, std::max<int64_t>(book->educationTime / 300, 1) *
                                                rules().EducationJustCompleteReqItemValue)))
    return player.refuse(CODE::ERROR_PET_EDUCATION);
  useUp(player, request.bookSeq, ITEM::ITEM_TYPE_PET_SKILLBOOK, 1, reply.otherItemInfo);
  pet->extendAbilityTrainingSlot = request.slot;
  (isBasic ? pet->baseAbilityTraining : pet->extendAbilityTraining) =
      isBasic ? book->baseAbilityType : book->extendAbilityType;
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
  P_GC_PET_EDUCATION_RESULT reply;
  const int32_t slot = reply.resultSlot = pet->extendAbilityTrainingSlot;
  int32_t& learnt = slot > 0 ? pet->extendAbility[slot - 1] : pet->baseAbility;
  learnt = reply.resultAbility = slot > 0 ? pet->extendAbilityTraining : pet->baseAbilityTraining;
  pet->baseAbilityTraining = pet->extendAbilityTraining = pet->extendAbilityTrainingSlot = 0;
  pet->skillEducationTime = 0;
  reply.userPetInfo = *pet;
  reply.walletInfo = player.wallet;
  player.send(reply);
}};

// A language is used up by the pet that learns it.
const Answer speak{[](Player& player, const P_CG_EQUIP_PET_LANG& request) {
  USER_PET_INFO* pet = petOf(player, request.petSeq);
  auto& others = player.state<Keepsakes>().others;
  USER_ITEM_OTHER* item = findOwned(others, request.langSeq);
  const PET_LANG_INFO* language = item && item->itemtype == ITEM::ITEM_TYPE_PET_LANGUAGE
                                      ? tables().PetLangInfo.find(item->iteminfo_ID)
                                      : nullptr;
  const PET_LANG_OPEN_INFO* slot = language ? tables().PetLangOpenInfo.find(language->langType) : nullptr;
  if (!pet || !language || (slot && pet->level < slot->openLevel)) return player.refuse(CODE::ERROR_PET);
  P_GC_EQUIP_PET_LANG reply;
  pet->onTriggerAbilityIds.at(language->langType - 1) = language->id;
  --item->value;
  reply.userItemInfo = *item;
  if (item->value == 0) removeOwned<USER_ITEM_OTHER>(others, {&request.langSeq, 1});
  takeAlong(player);
  reply.petSeq = pet->seq;
  reply.equipSlotIdx = request.slotIdx;
  reply.onTriggerAbilityIds = pet->onTriggerAbilityIds;
  player.send(reply);
}};

}  // namespace
}  // namespace servers
