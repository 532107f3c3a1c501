// Does the lobby get along with a game server that says what the stand-in never says? Each field and each message that
// comes outside of a match is another one for once, in a login and a tour of the lobby with its screens:
//
//   tools/contrary lobby EXPEDITION PLAYBOX
//
// Most lines are right: without pets the pet house is empty. Which values are likely, and what the player should see
// then, is for the reader to judge.
#include "net/messages/lobby.h"

#include "net/messages/adverts.h"
#include "net/messages/badges.h"
#include "net/messages/crafting.h"
#include "net/messages/expedition.h"
#include "net/messages/friends.h"
#include "net/messages/gacha.h"
#include "net/messages/guild.h"
#include "net/messages/guild_dispatch.h"
#include "net/messages/guild_raid.h"
#include "net/messages/hardcore.h"
#include "net/messages/league_tournament.h"
#include "net/messages/lobby_events.h"
#include "net/messages/login.h"
#include "net/messages/mail.h"
#include "net/messages/map_tuning.h"
#include "net/messages/mastery.h"
#include "net/messages/matching.h"
#include "net/messages/mini_games.h"
#include "net/messages/mission_betting.h"
#include "net/messages/missions.h"
#include "net/messages/offers.h"
#include "net/messages/owned_items.h"
#include "net/messages/pets.h"
#include "net/messages/play_boxes.h"
#include "net/messages/rankings.h"
#include "net/messages/season_pass.h"
#include "net/messages/shop.h"
#include "net/messages/story.h"
#include "net/messages/team_tag.h"
#include "net/messages/tournament.h"
#include "net/messages/tournament_betting.h"
#include "net/messages/trial.h"
#include "net/messages/world_run.h"
#include "testing/contrary/changed_messages.h"

const std::map<std::string_view, Walk> longReplies = WALKS_OF(
    P_GC_ADVERTISING_LIST, P_GC_AD_MISSION_LIST, P_GC_COLLECT_ITEM_LIST, P_GC_EXPEDITION_INFO,
    P_GC_EXPEDITION_VS_INFO, P_GC_GUILD_DISPATCH_INFO, P_GC_GUILD_DISPATCH_REWARD_INFO,
    P_GC_GUILD_DISPATCH_USER_INFO, P_GC_GUILD_RAID_EQUIP_INFO, P_GC_GUILD_RAID_SCHEDULE,
    P_GC_LEAGUE_TOURNAMENT_MATCHTABLE_IN_GROUP, P_GC_LEAGUE_TOURNAMENT_WINNER, P_GC_LOCALLOGIN,
    P_GC_LOGIN_USER_INFO, P_GC_PET_EQUIP_INFO, P_GC_PET_LIST, P_GC_PLAYBOX_DATA, P_GC_PLAYBOX_KEY_USER_DATA,
    P_GC_PLAYBOX_USER_DATA, P_GC_REFRESH_BLOCK_ENHANCE_INFO, P_GC_REFRESH_DUELIST_INFO,
    P_GC_REFRESH_EXPEDITION_SHOP_BUY_LIST, P_GC_REFRESH_GACHA_MILEAGE_INFO_LIST,
    P_GC_REFRESH_GACHA_TICKET_INFO_LIST, P_GC_REFRESH_LADDER_RANK_SCHEDULE, P_GC_REFRESH_LP_BURNING_SCHEDULE,
    P_GC_REFRESH_LUCKY_DRAW_INFO, P_GC_REFRESH_MASTERY_INFO, P_GC_REFRESH_MATCHING_CARD_INFO,
    P_GC_REFRESH_MISSION_BETTING_SCHEDULE, P_GC_REFRESH_ODD_RANK_SCHEDULE, P_GC_REFRESH_SELECT_GACHA,
    P_GC_REFRESH_STEPPING_STONE_INFO, P_GC_REFRESH_UP_DOWN_INFO, P_GC_REFRESH_WORLD_RUN_SCHEDULE,
    P_GC_SCHEDULE_INFO, P_GC_SCHEDULE_TEAM_TAG_TOURNAMENT, P_GC_STORYMODE_LIST,
    P_GC_TEAM_TAG_TOURNAMENT_GROUP_INFO, P_GC_TOURNAMENT_INFO, P_GC_TOURNAMENT_MATCHTABLE_IN_GROUP,
    P_GC_TOURNAMENT_ROUND_BETTING_INFO, P_GC_TOURNAMENT_WINLOSE_BETTING_INFO,
    P_GC_TOURNAMENT_WINNER_BETTING_INFO, P_GC_TRANSFORM_SKILL_INFO_LIST, P_GC_UPDATE_GAME_RECORD_INFO,
    P_GC_UPDATE_USER_GUILD_INFO, P_GC_UPDATE_USER_RESERVED_MISSION, P_GC_UPDATE_WALLET_INFO,
    P_GC_USER_BADGE_DATA, P_GC_USER_DETAIL_INFO, P_GC_USER_GUILD_EVENT_LIST, P_GC_USER_GUILD_MISSION_LIST,
    P_GC_USER_HARDCORE_EQUIP_INFO, P_GC_USER_HARDCORE_INFO, P_GC_USER_ITEM_CHARACTER_LIST,
    P_GC_USER_ITEM_DICE_LIST, P_GC_USER_ITEM_GOODS_LIST, P_GC_USER_ITEM_HIDDEN_CARD_LIST,
    P_GC_USER_ITEM_LANDMARK_LIST, P_GC_USER_ITEM_OTHER_LIST, P_GC_USER_ITEM_SKILLCARD_LIST,
    P_GC_USER_MAIL_ETC_LIST, P_GC_USER_MAIL_LIST, P_GC_USER_MAKE_ITEM_LIST, P_GC_USER_MALL_INFO_LIST,
    P_GC_USER_MISSION_COMPLETE_ITEM_LIST, P_GC_USER_MISSION_GUIDE_EXTRA_REWARD, P_GC_USER_MISSION_LIST,
    P_GC_USER_POPUPSTORE_LIST, P_GC_USER_RECOMMEND_INFO, P_GC_USER_RESERVED_MISSION_LIST,
    P_GC_USER_TITLE_LIST, P_GC_USER_TOURNAMENT_EQUIP_INFO, P_GC_USER_TRIAL_INFO);

bool isMeant(const MessageKind& kind) { return !isMatchMessage(kind.id); }
bool isMeant(const MessageKind& kind, std::string_view field) {
  return isMeant(kind) && !field.ends_with("accountSeq");  // everybody has an account
}

TEST(Contrary, Lobby) {
  EXPECT_GT(playEachChange("lobby", [] { Visitor().visitTheLobby(); }), 0u);
}
