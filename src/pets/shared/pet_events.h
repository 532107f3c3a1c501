// What the panels of the pet screen tell each other, and what the servers' replies tell them.
#pragma once

#include "data/records/pet_records.h"
#include "ui/ui_events.h"

enum class PetItemState { None, Selected, Apply };

struct EVENT_UPDATE_PET {
  USER_PET_INFO PetInfo;
};
struct EVENT_PET_HATCHING {
  int64_t Seq = 0;
};
struct EVENT_UPDATE_PET_INVENTORY {
  int32_t TabIndex = 0;  // Define::PET_TAB_TYPES
  std::vector<USER_PET_INFO> PetList;
};
struct EVENT_TRAINING_PET_SKILL {
  PetItemState State = PetItemState::None;
};
struct EVENT_TRAINING_PET_STATUS {
  USER_PET_INFO PetInfo;
};
struct EVENT_TRAINING_PET_STATUS_RESULT {
  USER_PET_INFO BeforePetInfo, AfterPetInfo;
};
struct EVENT_PET_EDUCATION {
  USER_PET_INFO PetInfo;
};
struct EVENT_SEND_CG_PET_EDUCATION {
  int64_t PetSeq = 0, ItemSeq = 0;
  bool IsCash = false;
};
struct EVENT_SKILL_TRAINING_CANCEL {};
struct EVENT_UPDATE_PET_SHOP_DATA {};
struct EVENT_UPDATE_PET_LEVEL_UP {
  USER_PET_INFO PetInfo;
};
struct EVENT_UPDATE_PET_HEART_UP {
  USER_PET_INFO PetInfo;
};
struct EVENT_EQUIP_PET_LANG {
  int32_t equipSlotIdx = -1;
};
