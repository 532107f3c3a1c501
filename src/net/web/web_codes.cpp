/*
 * Sorts each request name into one of three purposes, which tell a caller what it may do when the
 * reply is lost or late. The sorting is one switch without state, so the answer depends on the
 * name alone. The wording of a name is no guide: some that begin with Get or Check are records and
 * others are ways.
 */
#include "net/web/web_codes.h"

// The switch has no default, because one would silence the compiler's check for names that no case
// handles. A name listed twice doesn't compile either.
web::Purpose web::purposeOf(SendType::Type name) {
  using enum SendType::Type;
  // clang-format off
  switch (name) {
    // When the reply to one of these is lost, the caller can't tell whether the service has acted.
    // Sending GuildBoardWrite again, for instance, could post twice, so a repeat isn't the
    // caller's to decide alone.
    case AcceptFriend: case DenyFriend: case DeleteFriend: case RequestFriend: case SendGiftPoint:
    case RedirectPage: case RollbackWithdraw: case InsertSkinDirect: case GuildBoardWrite:
    case GuildNoticeWrite: case GuildAboutWrite: case GuildUpdateJoinFlag: case GuildInvite: case GuildBanish:
    case GuildUpdateUserGrade: case GuildChangeMaster: case GuildChangeFlag: case GuildStamp:
    case GuildStampReward: case GuildMasterDelegation: case GiveMeInAppItem: case GiveMePopupStoreItem:
    case GiveMeSelectGachaItem: case GiveMeSubscription: case GiveMeEventItem: case promotionreward:
    case promotionupdate: case MiscSkillCardRatingAndReward: case MiscSkillCardRatingUpdate:
    // The rating names are split: those that update or reward are here, while the lists of points
    // and the averages are records.
    case MiscGoodsRatingAndReward: case MiscGoodsRatingUpdate: case rizoduv_auction_bidding:
    // Its neighbours middle_nation_war_info, _record and _playcount are records; this one is not.
    // Likewise GetSurvey is a record but SurveyResponse a change.
    case middle_nation_war_restrict: case SurveyResponse:
      return Purpose::change;
    // Asking again by itself would bring up the window or payment without a fresh tap, so these
    // are kept apart from the records although their names sound like plain questions.
    case GetUserInfoForFacebook: case GetGameRecordList: case CheckAvailableInAppItem:
    case CheckAvailableEscalationStore: case CheckSmartPopupStore:
      return Purpose::way;
    // Listing a name here permits repeats without the player, so a new one belongs here only if
    // asking twice does no more than asking once.
    case GetAllFriendList: case GetMyRankInfo: case GetRankList: case GetLadderGroupRankList:
    case GetUserLadderGroupRankInfo: case GetMyAssetRankInfo: case GetAssetRankList: case GetLastWeekRanker:
    case GetFriendRecommendList: case GetUsersInfo: case GetUsersInfoByNickName: case GetFriendRequestList:
    case GetChatServerInfo: case GetGuildChatServerInfo: case GetObserverServerInfo: case ObserverRoomJoinCount:
    case GetUserLeagueTournamentInfo: case GetSkinDirectList: case GetGuildSkinMissionReward: case GuildInfo:
    case GuildRecommendList: case GuildSearchByMasterName: case GuildSearchByGuildName: case GuildUserInfo:
    case GuildUserInfoList: case GuildUserRankList: case GuildBoardList: case GuildHistory: case GuildStampInfo:
    case GuildRankInfo: case GuildLastWeekRanker: case GuildOpRankPoint: case GuildSchedule: case GuildEmblem:
    case GuildUserDonate: case GuildRaidSupportItem: case GuildRaidGuildRankList: case GuildRaidDamageRankList:
    case GuildRaidContributionRankList: case GuildRaidUsePreset: case GuildRaidBestList:
    case GetWebDataPromotionCharacter: case GetUserBillingInfo: case GetWebDataPopupStore:
    case GetWebDataPopupStoreUserBuyList: case GetWebDataSmartPopupStore: case GetWebDataEscalationStore:
    case GetWebDataEscalationStoreUserBuyList: case GetWebDataEventCashShopUserBuyList: case ImageNotice:
    case Banner: case MiscSkillCardRatingUserPointList: case MiscSkillCardRatingAveragePoint:
    case MiscGoodsRatingUserPointList: case MiscGoodsRatingAveragePoint: case MiscMallInfoAll:
    case MiscProductBonus: case GetWebDataMonthlyLimitedPackage: case MiscDisplayImageInfo:
    case MiscGetUserProductBonusList: case MiscCheckTargetAdvertising: case VerifiedEmail:
    case MiscSkillMixHottime: case SkillcardPopularityInMyCardPack: case MiscGetItemProbabilityInfo:
    case MiscGetTicketItemProbabilityInfo: case MiscItemGetInfo: case MiscUserGuidePopup: case missions:
    case purchase_missions2: case guild_skin_missions2: case middle_interleague_info:
    case middle_interleague_user_ranking: case middle_interleague_nation_ranking: case GetGamblerRankList:
    case GetJackpotHistoryList: case rizoduv_auction_products: case rizoduv_auction_my_bid_info:
    case rizoduv_auction_config: case rizoduv_auction_get_winner: case middle_nation_war_info:
    case middle_nation_war_record: case middle_nation_war_playcount: case week_winning_rates:
    case expedition_item_info: case schedule: case middle_schedule_interleague_info: case GetOddRankList:
    case GetWorldRunRankList: case GetGeniusLadderRankList: case GetNewbieLadderRankList:
    case GetUserLadderInfo: case GetGeniusLadderRankerList: case GetGeniusLadderRankScore:
    case GetNewbieLadderRankScore: case membership_missions: case GetTeamTagRankList: case GetSurvey:
    case itemMissions: case GetDamageLadderRankList: case GetHardcoreMaxLadderRankList:
    case GetHardcoreCurLadderRankList:
      return Purpose::record;
  }
  // clang-format on
}
