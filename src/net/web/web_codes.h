// The web services, the names of their requests, and how those can end.
#pragma once

#include "core/named_constants.h"

// clang-format off
struct ServerType {
  NAMED_CONSTANTS(
    LoginServer, FriendServer, GuildServer, BillingServer, PromotionServer, NuboServer, MiscServer,
    MissionServer, MiddleWareServer)
};

// Each is the end of its request's address, letter for letter, unless that has a path of its own.
struct SendType {
  NAMED_CONSTANTS(
    GetAllFriendList, AcceptFriend, DenyFriend, DeleteFriend, GetMyRankInfo, GetRankList,
    GetLadderGroupRankList, GetUserLadderGroupRankInfo, GetMyAssetRankInfo, GetAssetRankList,
    GetLastWeekRanker, GetFriendRecommendList, GetUsersInfo, GetUsersInfoByNickName, RequestFriend,
    GetFriendRequestList, SendGiftPoint, GetChatServerInfo, GetGuildChatServerInfo, GetObserverServerInfo,
    ObserverRoomJoinCount, RedirectPage, RollbackWithdraw, GetUserInfoForFacebook,
    GetUserLeagueTournamentInfo, InsertSkinDirect, GetSkinDirectList, GetGuildSkinMissionReward,
    GuildInfo, GuildRecommendList, GuildSearchByMasterName, GuildSearchByGuildName, GuildUserInfo,
    GuildUserInfoList, GuildUserRankList, GuildBoardList, GuildBoardWrite, GuildHistory, GuildNoticeWrite,
    GuildAboutWrite, GuildUpdateJoinFlag, GuildInvite, GuildBanish, GuildUpdateUserGrade,
    GuildChangeMaster, GuildChangeFlag, GuildStampInfo, GuildStamp, GuildStampReward, GuildRankInfo,
    GuildLastWeekRanker, GuildOpRankPoint, GuildSchedule, GuildEmblem, GuildUserDonate,
    GuildMasterDelegation, GuildRaidSupportItem, GuildRaidGuildRankList, GuildRaidDamageRankList,
    GuildRaidContributionRankList, GuildRaidUsePreset, GuildRaidBestList, GiveMeInAppItem,
    GetWebDataPromotionCharacter, GetUserBillingInfo, CheckAvailableInAppItem, GetWebDataPopupStore,
    GiveMePopupStoreItem, GetWebDataPopupStoreUserBuyList, GiveMeSelectGachaItem, GiveMeSubscription,
    GetWebDataSmartPopupStore, GetWebDataEscalationStore, GetWebDataEscalationStoreUserBuyList,
    CheckAvailableEscalationStore, CheckSmartPopupStore, GiveMeEventItem,
    GetWebDataEventCashShopUserBuyList, promotionreward, promotionupdate, ImageNotice, Banner,
    MiscSkillCardRatingUserPointList, MiscSkillCardRatingAveragePoint, MiscSkillCardRatingAndReward,
    MiscSkillCardRatingUpdate, MiscGoodsRatingUserPointList, MiscGoodsRatingAveragePoint,
    MiscGoodsRatingAndReward, MiscGoodsRatingUpdate, MiscMallInfoAll, MiscProductBonus,
    GetWebDataMonthlyLimitedPackage, MiscDisplayImageInfo, MiscGetUserProductBonusList,
    MiscCheckTargetAdvertising, VerifiedEmail, MiscSkillMixHottime, SkillcardPopularityInMyCardPack,
    MiscGetItemProbabilityInfo, MiscGetTicketItemProbabilityInfo, MiscItemGetInfo, MiscUserGuidePopup,
    missions, purchase_missions2, guild_skin_missions2, middle_interleague_info,
    middle_interleague_user_ranking, middle_interleague_nation_ranking, GetGamblerRankList,
    GetJackpotHistoryList, rizoduv_auction_products, rizoduv_auction_my_bid_info, rizoduv_auction_bidding,
    rizoduv_auction_config, rizoduv_auction_get_winner, middle_nation_war_info, middle_nation_war_record,
    middle_nation_war_playcount, middle_nation_war_restrict, week_winning_rates, expedition_item_info,
    schedule, middle_schedule_interleague_info, GetOddRankList, GetWorldRunRankList,
    GetGeniusLadderRankList, GetNewbieLadderRankList, GetUserLadderInfo, GetGeniusLadderRankerList,
    GetGeniusLadderRankScore, GetNewbieLadderRankScore, membership_missions, GetTeamTagRankList,
    GetSurvey, SurveyResponse, itemMissions, GetDamageLadderRankList, GetGameRecordList,
    GetHardcoreMaxLadderRankList, GetHardcoreCurLadderRankList)
};

namespace web {
// What a request is for. A new name goes where it belongs, or this doesn't compile.
enum class Purpose {
  change,  // what is lost after it may have been done all the same
  way,     // leads on to a window or a payment, which may only follow the player's tap
  record   // may be asked again without the player
};
Purpose purposeOf(SendType::Type name);
}  // namespace web

// What became of the transfer. TIME_OUT: not a byte came, for whatever reason.
struct WWW_ERROR_CODE {
  NAMED_CONSTANTS(OK, UNKNOWN, TIME_OUT, SERVER_DOWNED)
};

// A reply's "result".
struct ResultType {
  enum Type : int32_t {
    NEED_TO_CLIENT_TERMINATE = -123456789, DO_NOT_COME_HERE = -111111, INVALID = -99999,
    REDIS_ERROR = -8000, REDIS_ERROR_GET_GAME_SERVER = -8001, ALREADY_GIVEN_INAPP_ITEM = -10000,
    DB_ERROR = -9000, DB_ERROR_LOGIN_PROCESS = -9001, DB_ROLLBACKED = -9100, ERROR_NOT_RATED = -4001,
    ERROR_ALREADY_RATED = -4000, ERROR_GIFTPOINT_LIMITTIME = -2200,
    ERROR_GUILD_REWARD_NOT_STAMP_YESTERDAY = 2155, ERROR_ALREADY_GUILD_STAMP = -2154,
    ERROR_GUILD_STAMP = -2153, ERROR_NOT_GUILD_MEMBER = -2152, ERROR_ALREADY_HAS_GUILD = -2151,
    ERROR_INVALID_GUILD_GRADE = -2150, ERROR_INVALID_GUILDKEY = -2103, ERROR_INVALID_USERKEY = -2101,
    ERROR_INVALID_NICKNAME = -2102, ERROR_MAX_FRIEND_COUNT_MINE = -2001,
    ERROR_MAX_FRIEND_COUNT_YOURS = -2002, ERROR_MAX_SPOINT_COUNT = -2003, TESSLY_ERROR = -1000,
    TESSLY_ERROR_NOT_EXIST_ACCESS_TOKEN = -1011, TESSLY_ERROR_CN_BLOCKED_LOGIN_FAILED = -1012,
    MONTHLY_GEM_ALREADY_BOUGHT = -600, ERROR_TESSLY_PAYINFO_RESULT_VALIDATE_FAIL = -503,
    ERROR_TESSLY_PAYINFO_RESULT_jsonTesslyResult_IS_NULL = -502,
    ERROR_TESSLY_PAYINFO_RESULT_ERROR_IS_NULL = -501, OK = 0
  };
};
// clang-format on
