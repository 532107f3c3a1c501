#include "app/settings_of_account.h"

#include "core/saved.h"
#include "data/records/rows_guide.h"
#include "data/tables/data_manager.h"
#include "engine/settings_owner.h"

namespace {

// Parts of the keys under which an account's own affairs are kept: what it has seen, learned, been told and
// chosen. Those in app/account_setting_keys.h keep the accounts apart by themselves. What only concerns the
// device, such as its sound, stays for everybody.
constexpr std::string_view ownedParts[] = {"AD_VEY_SHOW_",
                                           "ASSIGN_ODDRANK_GROUP",
                                           "BOOST_ACTIVE",
                                           "BOOST_NEW",
                                           "CHANGE_MAP_TUNING_SEASON",
                                           "CHARACTER_HIDDEN_CARD_",
                                           "CONFIRM_COMPLETE_KEY_LIST",
                                           "ENTER_AGIT_GUILD_RAID_SEASON",
                                           "EXPEDITION_START_TUTORIAL",
                                           "GOODS_TRANSCEND_TOOL_TIP",
                                           "GUILD_EMBLEM_ACTIVE_POPUP_VIEW_",
                                           "GUILD_RAID_BOSS_",
                                           "GUILD_SKIN_ALERT_SHOWN",
                                           "GUILD_SKIN_SHOWN",
                                           "GuildLevelOldData",
                                           "IsNewBadge",
                                           "LOBBY_SAVEND_AD_ENDTIME",
                                           "MASTERY_",
                                           "MINIGAME_NOTICE",
                                           "NOT_TODAY_SHOW_IAP_TARGET_AD",
                                           "OPEN_ODD_RANK",
                                           "OPEN_RAID_BOSS_IDS",
                                           "PET_GUIDE",
                                           "PLAYBOX_TUTORIAL",
                                           "RECOMMEND_SHOP_MARK_LIST",
                                           "SHOW_ACTIVE_CHARM_GUIDE",
                                           "SHOW_GUILD_COOP_BUFF",
                                           "SHOW_RANKER_LANDMARK",
                                           "SHOW_TENTEN_FINAL_REWARD",
                                           "SHOW_WAR_RESULT",
                                           "STEPPING_STONE_RESET",
                                           "STORY_MATCH_",
                                           "TENTENN_ALERT_",
                                           "TESTMODE_JSON_DATA",
                                           "USE_GUILD_ITEM_",
                                           "USE_INSTANCE_",
                                           "_BANNER_MALL_POPUP",
                                           "_DAY_SHOW_TARGET_AD_TIME",
                                           "_LOBBY_BANNER_GUIDE_POPUP",
                                           "_MAP_PLAY_COUNT",
                                           "_MISSION_POPUP",
                                           "_POPUP_STORE_ALERT",
                                           "_TOURNAMENT_APPLICANT",
                                           "_TOURNAMENT_GUIDE_POPUP",
                                           "_TOURNAMENT_PUSH",
                                           "_TOURNAMENT_REGIST",
                                           "tutorial_"};

// The guide of a screen is kept under the name of what it explains.
bool isOwned(std::string_view key) {
  return guideContent(key) != EContent::None ||
         std::ranges::any_of(ownedParts, [key](std::string_view part) { return key.find(part) != key.npos; });
}

const Saved<int64_t> owner{"SETTINGS_OWNER"};

}  // namespace

void useSettingsOf(int64_t account) {
  const int64_t before = owner;
  if (before == account) return;
  if (before != 0) engine::settings::changeOwner(std::to_string(before), std::to_string(account), isOwned);
  owner.set(account);
  DataManager::get().LoadLocalTutorials();
}
