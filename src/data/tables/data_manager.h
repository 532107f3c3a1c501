// The store of all static game data: the tables that designers write.
//
//   tables().GetDiceEffect(diceItemID, false)
//   tables()._itemDiceMap.find(itemInfoID)
//
// Look-ups and tables keep their names; each topic has a header of its own, which this one only collects.
// Rows are named here and defined in data/records/rows_*.h: who reads a row includes that. table.h tells how
// tables behave.
#pragma once

#include "data/tables/ads_tables.h"
#include "data/tables/attendance_tables.h"
#include "data/tables/character_tables.h"
#include "data/tables/charge_tables.h"
#include "data/tables/collection_tables.h"
#include "data/tables/config_tables.h"
#include "data/tables/dice_tables.h"
#include "data/tables/duelist_tables.h"
#include "data/tables/event_buff_tables.h"
#include "data/tables/gacha_tables.h"
#include "data/tables/goods_tables.h"
#include "data/tables/guide_tables.h"
#include "data/tables/guild_raid_tables.h"
#include "data/tables/guild_tables.h"
#include "data/tables/iap_tables.h"
#include "data/tables/imprint_tables.h"
#include "data/tables/item_tables.h"
#include "data/tables/ladder_tables.h"
#include "data/tables/lobby_game_tables.h"
#include "data/tables/mall_tables.h"
#include "data/tables/map_tables.h"
#include "data/tables/map_tuning_tables.h"
#include "data/tables/mastery_tables.h"
#include "data/tables/membership_tables.h"
#include "data/tables/mode_tables.h"
#include "data/tables/offer_tables.h"
#include "data/tables/pet_tables.h"
#include "data/tables/presentation_tables.h"
#include "data/tables/rank_tables.h"
#include "data/tables/reward_tables.h"
#include "data/tables/shop_tables.h"
#include "data/tables/skillcard_tables.h"
#include "data/tables/skillcard_upgrade_tables.h"
#include "data/tables/story_tables.h"
#include "data/tables/theme_ability_tables.h"
#include "data/tables/theme_map_tables.h"
#include "data/tables/tournament_tables.h"
#include "data/tables/vip_tables.h"
#include "data/tables/world_run_tables.h"

class DataManager : public AdsTables,
                    public AttendanceTables,
                    public CharacterTables,
                    public ChargeTables,
                    public CollectionTables,
                    public ConfigTables,
                    public DiceTables,
                    public DuelistTables,
                    public EventBuffTables,
                    public GachaTables,
                    public GoodsTables,
                    public GuideTables,
                    public GuildRaidTables,
                    public GuildTables,
                    public IapTables,
                    public ImprintTables,
                    public ItemTables,
                    public LadderTables,
                    public LobbyGameTables,
                    public MallTables,
                    public MapTables,
                    public MapTuningTables,
                    public MasteryTables,
                    public MembershipTables,
                    public ModeTables,
                    public OfferTables,
                    public PetTables,
                    public PresentationTables,
                    public RankTables,
                    public RewardTables,
                    public ShopTables,
                    public SkillCardTables,
                    public SkillCardUpgradeTables,
                    public StoryTables,
                    public ThemeAbilityTables,
                    public ThemeMapTables,
                    public TournamentTables,
                    public VipTables,
                    public WorldRunTables {
 public:
  static DataManager& get();  // made on first use
  static void Clear();        // the next use makes a new one
  static void DoReset() { Clear(); }

  // Makes every table be read from its present file. Does nothing when that was done already.
  void LoadData();
  bool isLoad = false;

 private:
  DataManager() = default;
};

inline const DataManager& tables() { return DataManager::get(); }

// A value of the table "globaldata": `setting(GLOBAL_DATA::MAX_FRIEND_COUNT)`.
int64_t setting(int32_t which);
