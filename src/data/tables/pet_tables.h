// Pets: their kinds, eggs, levels, abilities, rewards and languages.
#pragma once

#include "data/tables/table.h"

struct LOBBY_PET_REWARD_DATA;
struct PET_ABILITY_DATA;
struct PET_CONFIG_DATA;
struct PET_DATA;
struct PET_DISPOSITION_DADA;
struct PET_DISPOSITION_PROB;
struct PET_EGG_DATA;
struct PET_EMOJI_DATA;
struct PET_HEART_REWARD_DATA;
struct PET_ITEM_DATA;
struct PET_LANG_INFO;
struct PET_LANG_OPEN_INFO;
struct PET_LEVEL_DATA;
struct PET_PROB;
struct PET_STATUS_DATA;

// Holds the pet tables as public members that callers search directly. A TableMap finds one row by
// its key, a TableGroups all rows that share a key, and a TableRecord is a single row. The keys
// are set in the constructor, so a new keyed table needs an entry there as well.
class PetTables {
 public:
  data::TableMap<PET_DATA> PetDatas;
  data::TableMap<PET_EGG_DATA> PetEggDatas;
  // Grouped by probId.
  data::TableGroups<PET_PROB> PetProbs;
  data::TableGroups<PET_LEVEL_DATA> PetLevels;  // by dispositionType
  data::TableMap<PET_DISPOSITION_DADA> PetDisposition;
  data::TableGroups<PET_DISPOSITION_PROB> PetDispositionProbs;                 // by petGroupId
  data::TableGroups<PET_HEART_REWARD_DATA> PetHeartDatas;                      // by petID
  data::TableMap<LOBBY_PET_REWARD_DATA> PetLobbyRewards;                       // by cnt
  // Both parts are needed for a look-up, the ability first and the level second.
  data::TableMap<PET_ABILITY_DATA, std::pair<int32_t, int32_t>> PetAbilities;  // by abilityID and level
  data::TableMap<PET_EMOJI_DATA> PetEmojis;
  data::TableRecord<PET_CONFIG_DATA> PetConfig;
  data::TableMap<PET_ITEM_DATA> PetItems;
  data::TableMap<PET_STATUS_DATA> PetStatus;  // by statusType
  data::TableMap<PET_LANG_INFO> PetLangInfo;
  data::TableMap<PET_LANG_OPEN_INFO> PetLangOpenInfo;  // by langType

 protected:
  // Protected, as is the destructor, so this class is only usable as a base of another.
  PetTables();
  ~PetTables();
};
