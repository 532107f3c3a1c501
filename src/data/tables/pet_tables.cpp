/*
 * Gives each keyed pet table the field by which its rows are found. Tables with one row per key
 * and tables that group several rows under a key are set up alike; their types in the header make
 * the difference.
 */
#include "data/tables/pet_tables.h"

#include "data/records/rows_pet.h"
#include "data/tables/table_reading.h"

using data::by;

// PetAbilities needs a pair as its key, because an ability is told apart by its level too.
PetTables::PetTables()
    : PetDatas(by<&PET_DATA::id>),
      PetEggDatas(by<&PET_EGG_DATA::id>),
      PetProbs(by<&PET_PROB::probId>),
      PetLevels(by<&PET_LEVEL_DATA::dispositionType>),
      PetDisposition(by<&PET_DISPOSITION_DADA::dispositionID>),
      PetDispositionProbs(by<&PET_DISPOSITION_PROB::petGroupId>),
      PetHeartDatas(by<&PET_HEART_REWARD_DATA::petID>),
      PetLobbyRewards(by<&LOBBY_PET_REWARD_DATA::cnt>),
      PetAbilities([](const PET_ABILITY_DATA& row) { return std::pair(row.abilityID, row.level); }),
      PetEmojis(by<&PET_EMOJI_DATA::id>),
      PetItems(by<&PET_ITEM_DATA::id>),
      PetStatus(by<&PET_STATUS_DATA::statusType>),
      PetLangInfo(by<&PET_LANG_INFO::id>),
      PetLangOpenInfo(by<&PET_LANG_OPEN_INFO::langType>) {}

PetTables::~PetTables() = default;
