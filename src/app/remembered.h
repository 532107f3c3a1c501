// What the device remembers for several features.
#pragma once

#include "app/account_saved.h"

namespace remembered {

inline const Saved<int32_t> raidSeasonSeen{"ENTER_AGIT_GUILD_RAID_SEASON", -1};
inline const Saved<int32_t> tuningSeasonSeen{"CHANGE_MAP_TUNING_SEASON"};  // by its map ability
// When the season began whose odd ranking the player has opened last.
inline const Saved<std::string> openedOddRanking{"OPEN_ODD_RANK"};
// The season of which the next two tell.
inline const Saved<int32_t> oddRankSeason{"ODDRANK_SEASON", -1};
// The place in that ranking that an account was told last: toldOddRank.of(accountSeq). -1: none.
inline const DeviceSaved<int32_t> toldOddRank{"ODDRANK_", -1};
// 1 asks for the note that the player has been put into a group of that ranking, 0 says that it was shown.
inline const Saved<int32_t> oddRankGroupNote{"ASSIGN_ODDRANK_GROUP", -1};
// When the next series of adverts for the daily stamp begins, as of the day their popup was last opened.
inline const Saved<int64_t> stampAdSeen{"LOBBY_SAVEND_AD_ENDTIME"};
// How many matches against people were begun here. The first few explain the charms.
inline const Saved<int32_t> matchesWithCharmGuide{"SHOW_ACTIVE_CHARM_GUIDE"};

// A hidden card was unlocked, and the book of characters was not opened since.
inline const Saved<bool> hasNewHiddenCard{"CHARACTER_HIDDEN_CARD_OPEN"};

// The guild's looks were opened once.
inline const Saved<bool> guildLooksOpened{"GUILD_SKIN_SHOWN"};
// The look that the headquarters had when this account was there last.
inline const AccountSaved<int32_t> guildLookSeen{"{account}_GUILD_SKIN_LAST_SKIN_ID"};
inline const AccountSaved<int32_t> guildLookAnnounced{"{account}_GUILD_SKIN_PREV_ID"};
inline const Saved<int32_t> guildLevelSeen{"GuildLevelOldData"};  // 0: of no guild
// The name of the player's guild. It stays when the guild is lost, until the player has been told.
inline const Saved<std::string> ownGuild{"OWN_GUILD"};
// Written by an older version: the round of guild matches whose common bonus it had shown. It is only removed.
inline const Saved<int32_t> coopBuffShownFor{"SHOW_GUILD_COOP_BUFF"};

// When this account was offered last to win back lost Vey. 0: not since its last match for Vey.
inline const AccountSaved<int64_t> veyRecoveryOfferedAt{"{account}_LAST_VEY_RECOVERY_POPUP_OPEN_TIME"};
inline const AccountSaved<int64_t> veyRecoveryAnswered{"{account}_VEY_RECOVERY_ANSWERED"};  // by that time
// A ranked match or one of guilds has begun, and its result was not heard yet.
inline const Saved<bool> awaitsResult{"RANKED_MATCH_AWAITS_RESULT"};
inline const AccountSaved<int64_t> giftMallUsedAt{"{account}_GIFT_MALL_USE_TIME"};
// When the player wanted to see no more notices for a day.
inline const DeviceSaved<int64_t> noticesHiddenAt{"LOBBY_NOTIFICATION_CHECK_TIME"};

// By the number of a cup: the player was told of the place in it, or has entered its room; and the stage of which
// the device reminds.
inline const Saved<int32_t> cupPlaceTold{"{}_TOURNAMENT_APPLICANT"}, cupReminder{"{}_TOURNAMENT_PUSH"};

// The cards of the packs that were on offer at the last visit there.
inline const AccountSaved<std::string> packCardsSeen{"{account}_MYCARD_PACK_NEW_LIST"};
inline const AccountSaved<bool> packsVisited{"{account}_MYCARD_PACK_NEW_SHOWN"};

inline const AccountSaved<int32_t> petShopVisited{"PET_SCENE_FIRST_ENTER_{account}"};
inline const Saved<std::string> recipesSeen{"CONFIRM_COMPLETE_KEY_LIST"};
inline const DeviceSaved<int32_t> localPush{"LOCAL_PUSH"};  // read by older versions

}  // namespace remembered
