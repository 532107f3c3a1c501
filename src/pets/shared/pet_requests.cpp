#include "pets/shared/pet_requests.h"

#include "app/game_global.h"
#include "app/journey.h"
#include "core/mlog.h"
#include "data/records/define.h"
#include "items/owned/inventory.h"
#include "net/game/after_login.h"
#include "net/game/numbered_pages.h"
#include "net/messages/pets.h"
#include "pets/shared/pet_events.h"
#include "pets/shared/pet_manager.h"
#include "rules/alert_marks.h"
#include "ui/popup_manager.h"
#include "ui/scene_watch.h"

namespace {

void store(const USER_PET_INFO& pet) {
  pets().AddOrUpdate(pet);
  marksChanged()();
}
void store(const USER_ITEM_OTHER& item) { inventory().AddOrUpdateOtherItem(item); }

const net::AfterLogin ask{net::LoginStep::pets,
                          [](const P_GC_LOGIN_USER_INFO&) { NetworkProcess::Send_CG_PET_LIST(0); }};
// A match tires them, and the login's request may have been refused.
const SceneWatch askAgain{[](SceneMessageEx&) {
  const bool isMissing = global().currentScene == SCENE::SCENE_PET && pets().AllPet().empty();
  if (journey().leftScene == SCENE::SCENE_GAME || isMissing) NetworkProcess::Send_CG_PET_LIST(0);
}};
const MarkSource isNew{Mark::pet, [] { return pets().IsNew(); }};

const net::OnMessage listed{[](const P_GC_PET_LIST& page) {
  for (const USER_PET_INFO& pet : page.info)
    if (pet.seq > 0) pets().AddOrUpdate(pet);
  if (net::turnPage(page)) {
    NetworkProcess::Send_CG_PET_LIST(page.reqPageNum + 1);
    return;
  }
  pets().isKnown = true;
  marksChanged()();
}};

const net::OnMessage equipment{[](const P_GC_PET_EQUIP_INFO& notice) {
  pets().UpdateEquip(notice.info);
  publishPetInventory();
}};
const net::OnMessage equipped{
    [](const P_GC_PET_EQUIP& reply) { pets().UpdateEquip(reply.userPetEquipInfo); }};
const net::OnMessage lobbyPet{
    [](const P_GC_PET_LOBBY_FIX& reply) { pets().UpdateEquip(reply.userPetEquipInfo); }};
// The gift itself comes by mail.
const net::OnMessage lobbyReward{
    [](const P_GC_PET_LOBBY_REWARD& reply) { pets().UpdateEquip(reply.userPetEquipInfo); }};

const net::OnMessage hatched{[](const P_GC_PET_HATCHING& reply) {
  if (reply.userPetInfo.seq < 1) return;
  store(reply.userPetInfo);
  publish(EVENT_PET_HATCHING{reply.userPetInfo.seq});
}};

const net::OnMessage told{[](const P_GC_PET_INFO& notice) { store(notice.userPetInfo); }};
// What is equipped stays as it is: a pet that comes along can't be given away, and the lobby does without one
// that has left.
const net::OnMessage released{[](const P_GC_PET_KILL& reply) {
  pets().RemovePet(reply.petSeq);
  marksChanged()();
}};
const net::OnMessage renamed{[](const P_GC_PET_NICKNAME_CHANGE& reply) { store(reply.userPetInfo); }};

// --- care. The pet house counts up from the old values, so it hears of the new ones before they are stored.

const net::OnMessage fed{[](const P_GC_PET_FOOD& reply) {
  publish(EVENT_UPDATE_PET_LEVEL_UP{reply.userPetInfo});
  store(reply.userPetInfo);
  store(reply.otherItemInfo);
}};
const net::OnMessage playedWith{[](const P_GC_PET_TOY& reply) {
  publish(EVENT_UPDATE_PET_HEART_UP{reply.userPetInfo});
  store(reply.userPetInfo);
  store(reply.otherItemInfo);
}};
const net::OnMessage heartRewarded{[](const P_GC_PET_HEART_REWARD& reply) {
  store(reply.userPetInfo);
  pets().UpdateEquip(reply.userPetEquipInfo);
  publish(EVENT_UPDATE_PET{reply.userPetInfo});
}};
const net::OnMessage sold{[](const P_GC_PET_ITEM_SELL& reply) { store(reply.otherItemInfo); }};

// --- training

const net::OnMessage training{[](const P_GC_PET_TRAINING& reply) {
  store(reply.userPetInfo);
  pets().UpdateEquip(reply.userPetEquipInfo);
  publish(EVENT_TRAINING_PET_STATUS{reply.userPetInfo});
}};
const net::OnMessage trained{[](const P_GC_PET_TRAINING_RESULT& reply) {
  const USER_PET_INFO before = pets().GetPet(reply.userPetInfo.seq);
  publish(EVENT_TRAINING_PET_STATUS_RESULT{before, reply.userPetInfo});
  store(reply.userPetInfo);
  publishPetInventory();
  publish(EVENT_UPDATE_PET{pets().GetPet(before.seq)});
}};
const net::OnMessage learning{[](const P_GC_PET_EDUCATION& reply) {
  store(reply.userPetInfo);
  pets().UpdateEquip(reply.userPetEquipInfo);
  store(reply.otherItemInfo);
  publish(EVENT_PET_EDUCATION{reply.userPetInfo});
}};
const net::OnMessage learnt{[](const P_GC_PET_EDUCATION_RESULT& reply) {
  store(reply.userPetInfo);
  publishPetInventory();
  publish(EVENT_UPDATE_PET{pets().GetPet(reply.userPetInfo.seq)});
}};
const net::OnMessage speaks{[](const P_GC_EQUIP_PET_LANG& reply) {
  pets().UpdateLang(reply.petSeq, reply.onTriggerAbilityIds);
  inventory().UpdateOtherItem(reply.userItemInfo);
  publish(EVENT_EQUIP_PET_LANG{reply.equipSlotIdx});
}};

}  // namespace

void publishPetInventory() {
  publish(EVENT_UPDATE_PET_INVENTORY{Define::PET_TAB_TYPES::Max, pets().AllPet()});
}

namespace NetworkProcess {

net::Sent Send_CG_PET_LIST(int32_t reqPageNum) { return net::send(P_CG_PET_LIST{.reqPageNum = reqPageNum}); }

net::Sent Send_CG_PET_EQUIP(int64_t petSeq) { return net::send(P_CG_PET_EQUIP{.petSeq = petSeq}); }

net::Sent Send_CG_PET_HATCHING(int64_t eggSeq) { return net::send(P_CG_PET_HATCHING{.eggSeq = eggSeq}); }

net::Sent Send_CG_PET_TRAINING(int64_t petSeq, int32_t healthCount, int32_t agilityCount,
                               int32_t intelligenceCount, bool useCash) {
  return net::send(P_CG_PET_TRAINING{.petSeq = petSeq,
                                     .healthCnt = healthCount,
                                     .agilityCnt = agilityCount,
                                     .inteligenceCnt = intelligenceCount,
                                     .useCash = useCash});
}

net::Sent Send_CG_PET_EDUCATION(int64_t petSeq, int64_t itemSeq, int32_t slot, bool useCash) {
  return net::send(
      P_CG_PET_EDUCATION{.petSeq = petSeq, .bookSeq = itemSeq, .slot = slot, .useCash = useCash});
}

net::Sent Send_CG_PET_FOOD(int64_t petSeq, int64_t itemSeq, int32_t itemCount) {
  return net::send(P_CG_PET_FOOD{.petSeq = petSeq, .foodSeq = itemSeq, .cnt = itemCount});
}

net::Sent Send_CG_PET_TOY(int64_t petSeq, int64_t itemSeq, int32_t itemCount) {
  return net::send(P_CG_PET_TOY{.petSeq = petSeq, .toySeq = itemSeq, .cnt = itemCount});
}

net::Sent Send_CG_PET_TRAINING_RESULT(int64_t petSeq, bool useCash) {
  return net::send(P_CG_PET_TRAINING_RESULT{.petSeq = petSeq, .useCash = useCash});
}

net::Sent Send_CG_PET_EDUCATION_RESULT(int64_t petSeq, bool useCash) {
  return net::send(P_CG_PET_EDUCATION_RESULT{.petSeq = petSeq, .useCash = useCash});
}

net::Sent Send_CG_PET_KILL(int64_t petSeq) { return net::send(P_CG_PET_KILL{.petSeq = petSeq}); }

net::Sent Send_CG_PET_NICKNAME_CHANGE(int64_t petSeq, std::string_view name) {
  P_CG_PET_NICKNAME_CHANGE request{.petSeq = petSeq};
  MLog::Log("CG_PET_NICKNAME_CHANGE : " + std::string(name));
  if (!request.nickName.fits(name)) {
    PopupManager::ShowToastID("s1947");
    return {};
  }
  request.nickName = name;
  return net::send(request);
}

net::Sent Send_CG_PET_LOBBY_FIX(int64_t petSeq) { return net::send(P_CG_PET_LOBBY_FIX{.petSeq = petSeq}); }
net::Sent Send_CG_PET_LOBBY_REWARD() { return net::send(P_CG_PET_LOBBY_REWARD()); }
net::Sent Send_CG_PET_HEART_REWARD(int64_t petSeq) {
  return net::send(P_CG_PET_HEART_REWARD{.petSeq = petSeq});
}

net::Sent Send_CG_PET_ITEM_SELL(int64_t itemSeq, int32_t count) {
  return net::send(P_CG_PET_ITEM_SELL{.itemSeq = itemSeq, .cnt = count});
}

net::Sent Send_CG_EQUIP_PET_LANG(int64_t petSeq, int64_t langSeq, int32_t slotIdx) {
  return net::send(P_CG_EQUIP_PET_LANG{.petSeq = petSeq, .langSeq = langSeq, .slotIdx = slotIdx});
}

}  // namespace NetworkProcess
