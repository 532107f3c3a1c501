// What the device remembers for several features. No key here may change.
#pragma once

#include "app/account_setting_keys.h"
#include "core/saved.h"
#include "core/stored_setting_keys.h"

namespace remembered {

inline const Saved<int32_t> raidSeasonSeen{"ENTER_AGIT_GUILD_RAID_SEASON", -1};
inline const Saved<int32_t> tuningSeasonSeen{"CHANGE_MAP_TUNING_SEASON"};  // by its map ability
// When the season began whose odd ranking the player has opened last.
inline const Saved<std::string> openedOddRanking{"OPEN_ODD_RANK"};
// The place in that ranking that an account was told last: toldOddRank.of(accountSeq). -1: none.
inline const DeviceSaved<int32_t> toldOddRank{"ODDRANK_", -1};
// 1 asks for the note that the player has been put into a group of that ranking, 0 says that it was shown.
inline const Saved<int32_t> oddRankGroupNote{"ASSIGN_ODDRANK_GROUP", -1};
// When the next series of adverts for the daily stamp begins, as of the day on which the player last saw one.
inline const Saved<int64_t> stampAdSeen{"LOBBY_SAVEND_AD_ENDTIME"};
// How many matches against people were begun here. The first few explain the charms.
inline const Saved<int32_t> matchesWithCharmGuide{"SHOW_ACTIVE_CHARM_GUIDE"};

// A hidden card was unlocked, and the book of characters was not opened since.
inline const Saved<bool> hasNewHiddenCard{StoredSettingKeys::CHARACTER_HIDDEN_CARD_OPEN};

// The guild's looks were opened once.
inline const Saved<bool> guildLooksOpened{StoredSettingKeys::GUILD_SKIN_SHOWN};
// The look that the headquarters had when this account was there last.
inline Saved<int32_t> guildLookSeen() { return Saved<int32_t>(StoredSettingKeys::GUILD_SKIN_LAST_SKIN_ID()); }
// The round of guild matches whose common bonus was shown.
inline const Saved<int32_t> coopBuffShownFor{"SHOW_GUILD_COOP_BUFF"};

// When this account was offered last to win back lost Vey. 0: not since its last match for Vey.
inline Saved<int64_t> veyRecoveryOfferedAt() {
  return Saved<int64_t>(StoredSettingKeys::LAST_VEY_RECOVERY_POPUP_OPEN_TIME());
}
// When the player wanted to see no more notices for a day.
inline const DeviceSaved<int64_t> noticesHiddenAt{StoredSettingKeys::LOBBY_NOTIFICATION_CHECK_TIME};

}  // namespace remembered
