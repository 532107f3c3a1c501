// Names and values that the screens share.
#pragma once

#include <cstdint>
#include <string_view>

#include "core/last_error.h"
#include "engine/math.h"

struct UIDefine {
  // The settings of the user interface, by their place in the table.
  enum TYPE : int32_t {
    USE_FRIEND_RANK,
    MAX_GUILD_NAME,
    NEWBIE_LEVEL_LIMIT,
    NEWBIE_WIN_RATE_LIMIT,
    NEWBIE_SKILL_LEVEL_LIMIT,
    NEWBIE_TRY_COUNT_LIMIT,
    MATCH_DISCONNECT_WAIT_TIME,
    SIDEMENU_UNFOLD_LEVEL,
    CHAT_COLOR_VIP_LEVEL,
    INVITE_DELAY,
    TIME_OUT,
    MAX_IMG_NOTICE_COUNT,
    IMG_NOTICE_ROLLING_TIME,
    START_PACKAGE_SHOW_USERLEVEL,
    CHAT_LIMIT_LEVEL,
    BEGGINER_MATCH_GUIDE_LEVEL_LIMIT,
    BEGGINER_MATCH_GUIDE_TIME_LIMIT,
    TESSLY_LOGIN_WAIT_TIME,
    VEY_RECOVERY_TIME,
    SKIP_INTRO_MOVIE,
    SKIP_GACHA_MOVIE,
    DOWNLOAD_TEXTURE_KEEPING_DAY,
    MINIGAME_FEVER_ADD_PERCENTAGE,
    MINIGAME_FEVER_HOLD_TIME,
    LOBBY_TIMEBOX_ALERT_TIME,
    OBSERVER_CHAT_EMOTICON_LIMIT_TIME,
    ROTATE_GACHA_SKILLCARD,
    LOCAL_PUSH_STATE,
    LOCAL_PUSH_TIMEBOX,
    LOCAL_PUSH_HOTTIME,
    LOCAL_PUSH_TOURNAMENT,
    LOCAL_PUSH_TIMESTAMP,
    START_CHARACTER_ID,
    FREE_CHARGE_LIMIT_VEY,
    USE_HOTTIME_ICON,
    AGIT_MAX_PLAYER_LOW,
    AGIT_MAX_PLAYER_MID,
    NEWBE_ORIGINAL_TIP,
    RIZODUV_TUTORIAL_LIMIT_VEY,
    USE_AI_SKILL_CARD_RECOMMEND,
    MERCENARY_LIMIT_LEVEL,
    GUILDMATCH_LIMIT_VEY,
    USE_SCROLLVIEW_DRAG_EXTENTION,
    STORYMODE_LEVEL_LIMIT_ID,
    STORYMODE_LEVEL_LIMIT,
    CHARACTER_STAT_MAX,
    ABILITY_COLOR_MONOPOLY_TOLL_INCREASE,
    ABILITY_GOLDENCOW_TOLL_INCREASE,
    CHALENGER_CHAR_SIZE_RATE,
    COMPLETE_DEFAULT_TAB,
    BANNER_MALL_TAB_NEWBIE,
    BANNER_MALL_TAB_COMEBACK,
    BANNER_MALL_TAB_VIP,
    LEAGUE_TOURNAMENT_GUIDE_TIME,
    OPEN_TAPTAP_LEVEL,
    SHOW_LOBBY_WEBVIEW,
    SHOW_SEASON_POPUP_TAB,
    LIMIT_GUILD_MATCH_LEVEL,
    LIMIT_SELECT_POPUP_STORE_LEVEL,
    SPOTLIGHT_ALPHA_TUTORIAL,
    SPOTLIGHT_ALPHA,
    COMPLETE_LIST_SORT,
    GUILD_EMBLEM_ACTIVE_GRADE,
    BYTES_BUNDLE_TEST,
    LIMIT_CHALLENGE_MODE_PLAY_LEVEL,
    CHAR_UI_TAB_COUNT,
    POPUP_STORE_COUNT,
    MAP_SELECT_LEVEL_LIMIT,
    MAP_TUTO_LEVEL_LIMIT,
    NEWBIE_POPUP_TIME,
    LOCAL_PUSH_EXPEDITION_GO,
    GUILD_RAID_PRESET_VIP_LEVEL,
    GUILD_RAID_POINT_RATE,
    USE_OLD_SHIELD_EFFECT,
    AUTO_MATCH_LOBBY_NOTICE,
    AUTO_MATCH_LOBBY_DAYILY_STAMP,
    AUTO_MATCH_LOBBY_LEVEL_UP,
    AUTO_MATCH_LOBBY_VEY_RECOVERY,
    AUTO_MATCH_LOBBY_TENTEN_PROMOTION,
    AUTO_MATCH_LOBBY_FREE_CHARGE_VEY,
    AUTO_MATCH_LOBBY_EMERGENCY_SUPPORT,
    AUTO_MATCH_LOBBY_THREE_CONSECUTIVE_LOSSES_REWARD,
    AUTO_MATCH_LOBBY_BLACK_MARKET,
    AUTO_MATCH_LOBBY_RATING_INDUCTION,
    AUTO_MATCH_LOBBY_POPUP_STORE,
    AUTO_MATCH_LOBBY_GUIDE_MISSION_POPUP_STORE,
    AUTO_MATCH_LOBBY_STORE,
    AUTO_MATCH_LOBBY_BANNER_MALL_POPUP,
    AUTO_MATCH_LOBBY_MISSION_POPUP,
    AUTO_MATCH_LOBBY_EMERGENCY_POPUP_STORE,
    AUTO_MATCH_LOBBY_TOURNAMENT_CONFIRMED,
    AUTO_MATCH_LOBBY_LADDER_GROUP_BATCH_END_POPUP,
    AUTO_MATCH_LOBBY_RANK_GRADE_POPUP,
    AUTO_MATCH_LOBBY_MISSION_BETTING_RESULTS,
    AUTO_MATCH_LOBBY_RECOMMEND_TEAMMATE_TO_FRIEND,
    AUTO_MATCH_LOBBY_TOURNAMENT_PRESETS,
    AUTO_MATCH_LOBBY_SPOT_POPUP,
    AUTO_MATCH_LOBBY_TRIAL_GOODS_SMART_STORE_POPUP,
    AUTO_MATCH_LOBBY_GUIDE_MISSION_LAST,
    AUTO_MATCH_TIMER,
    AUTO_MATCH_MATCHUP_ARENA_PRESET,
    AUTO_MATCH_RETRY_COUNT,
    AUTO_MATCH_JACKPOT_WINNER,
    THROW_DICE_SPEED,
    NEWBIE_AD_FREE_PRODUCT_ID,
    DICE_ENCHANT_ABLE_ENCHANT_CHECK_LEVEL,
    APP_REVIEW_MIN_LEVEL,
    TEST,
  };

  // clang-format off
  struct BANNERMALL_DISPLAY_ORDER {
    enum Type : int32_t {
      START_FIRST, START_SECOND, MONTH_LOW, MONTH_MID, MONTH_HIGH, DAY_PASS, DAY_PASS_SKILLCARD, AD_FREE
    };
  };
  struct SORT_STATE {
    enum Type : int32_t {
      NONE, NEW_ASCENDING, NEW_DESCENDING, GRADE_ASCENDING, GRADE_DESCENDING, ABILITY_ASCENDING,
      ABILITY_DESCENDING
    };
  };
  struct SKILL_TOOLTIP_TYPE {
    enum Type : int32_t {
      TURN, HOLOGRAM, ILLUSION, OPTION, BLACK, INFINITY_, TREM, SUBSCRIPTION, TRANSCEND, RESEARCH, IMPIRNT,
      TRANSFORM, DECREASEGOODS, INSTALLATION, MASTERY, EDITION
    };
  };
  struct SKILL_TOOLTIP_OPTION_TYPE {
    enum Type : int32_t {
      IMMUNE = 1
    };
  };
  struct MAP_DISPLAY_ORDER {
    enum Type : int32_t {
      NONE = -1, PRACTICE, ROOKIE, PRO, MASTER, GRAND, UNIVERSE, GUILD_MINOR = 100, GUILD_MAJOR
    };
  };
  struct START_PACKAGE_TYPE {
    enum Type : int32_t {
      INVALID, FIRST, SECOND
    };
  };
  struct PingLatencyState {
    enum Type : int32_t {
      VERY_GOOD = 1, GOOD, NORMAL, BAD
    };
  };
  struct DIRECT_MOVE_TYPE {
    enum Type : int32_t {
      NONE, VEY_MALL, SHOP, CHARACTER_DRAW, DICE_DRAW, SKILLCARD_DRAW, COMPLETE, GOODS_DRAW, INGAME, GUILD,
      MONTH_STAMP, SHOP_GOLD, MISSION, POWDER_MALL, DAILY_REWARD, GP_REWARD, LUXURY_SHOP, SHOP_TOPAZ,
      SHOP_RECOMMEND, GOODS_SMELT, SKILLCARD_MIX_LIST, PROMOTION_CHARACTER, GUIDE_MISSION, COLLECT, RANKING,
      CHARACTER_ENCHANT, CHARACTER_COMBINE, SKILL_BOOK, DICE_SCENE, GOODS_SCENE, FRIEND, PLAY_PRACTICE = 32,
      PLAY_GAME_ROOKIE, PLAY_GAME_PRO, PLAY_GAME_MASTER, PLAY_GAME_GRAND, TIME_BOX, SKILLCARD_ENCHANT,
      CHANGE_NICKNAME, PLAY_GAME_UNIVERSE, GUILD_SHOP, GUILD_EMBLERM, MINIGAME, TOURNAMENT, PLAY_GAME_GUILD,
      PERIOD_MISSION, CHARACTER_BOOK, CHARACTER_EQUIP, TEST_MODE, GOODS_BOOK, MAIL_BOX, BANNER_MALL,
      SKILLCARD_EQUIP, SKILLCARD_EDITION, SUB_STORY, OPTION_POPUP, TIME_REWARD, GOODS_TRANSCEND,
      SKILLCARD_TRANSCEND, PLAY_BOX, GOODS_EQUIP, CHARACTER_TITLE, CHARACTER_SELL, DICE_EQUIP, DICE_ENCHANT,
      DICE_HOLE, DICE_SELL, RESEARCH_CHARACTER, RESEARCH_DICE, RESEARCH_GOODS, RESEARCH_SKILLCARD,
      RESEARCH_GUILD, COMPLETE_NORMAL, COMPLETE_CONTINUE, COLLECT_GOODS, COLLECT_SKILLCARD,
      OPTION_POPUP_GAME_INFO, GOODS_SELL, SHOP_NO_DOWORK, GUILD_CREATE, GUILD_AGIT, MINIGAME_TABTAB,
      MINIGAME_PENALTYKICK, MINIGAME_EXPEDITION, CHARACTER_TRANSCEND, BOOST_POPUP, GOODS_IMPRINT,
      SKILLCARD_IMPRINT, GOODS_MASTERY, GAMBLER_PASS, MODE_OPTION_POPUP, LOBBY_ADVERTISING_POPUP,
      SHOP_MEDAL, PET_SHOP_FOOD, BOX_GACHAN, LOBBY_SCENE, MAX
    };
  };
  struct TIMEBOX_REWARD_TYPE {
    enum Type : int32_t {
      BANNER = 1, REWARD
    };
  };
  struct CLIENT_ERROR_CODE {
    enum Type : int32_t {
      CL_TESSLY_ACCOUNT_NULL, CL_TESSLY_GET_GLOBALSERVERINFO_FAIL, CL_INSTALL_PATCH_RESULT_FILE_DATA_NONE,
      CL_INSTALL_PATCH_RESULT_FILE_DOWN_FAIL, CL_PATCH_RESULT_FILE_DATA_NONE,
      CL_PATCH_RESULT_FILE_DOWN_FAIL, CL_PATCH_FILE_DOWN_FAIL, CL_PATCH_FILE_DOWN_FAIL_TIME_OUT,
      CL_GET_VERSION_SERVER_INFO_FAIL, CL_GUID_MISSION_COUNT_ZERO, CL_NETWORK_ERROR, CL_TESSLY_LOGIN_ERROR,
      CL_TESSLY_OTHER_LOGIN_ERROR, CL_TESSLY_GUEST_LOGIN_ERROR, CL_TESSLY_LOGIN_ACCESS_FAIL_ERROR,
      CL_WAIT_FOR_TIME_OUT, CL_CHECK_BUNDLE_VERSION_TIME_OUT, CL_CONNECT_GAMESERVER_FAIL,
      CL_CONNECT_LOGINSERVER_TIME_OUT, CL_CONNECT_LOGINSERVER_FAIL, CL_CONNECT_LOGINSERVER_RESULT_DATA_FAIL,
      CL_CONNECT_LOGINSERVER_RESULT_DATA_NOT_ENOUGH_ARGS, CL_COWAIT_NEXT_PING_OVER,
      CL_CALLBACK_SOCKET_DISCONNECT, CL_GC_ERROR, CL_COWAIT_MATCH_POPUP, CL_TESSLY_GET_PROFILE_ERROR,
      CL_PATCH_BYTES_FILE_DOWN_FAIL, CL_PATCH_BYTES_FILE_SIZE_CHECK_FAIL, CL_GUEST_MODE_LOGIN_FAILED,
      CL_CHINA_REALNAME_FAIL, CL_CHINA_REALNAME_USER_CANCEL
    };
  };
  struct CompleteTab {
    enum Type : int32_t {
      NONE, EVENT, ALWAYS, CONTINUE, VALUATION
    };
  };
  struct GAME_LOG_CATEGORY_TYPE {
    enum Type : int32_t {
      SHOW_POPUPSTORE = 1000, POPUPSTORE_SELECT_ITEM, POPUPSTORE_SHOW_DETAIL, POPUPSTORE_BUY_ITEM,
      POPUPSTORE_CANCEL_BUY_ITEM, POPUPSTORE_CLOSE, SHOW_BANNER_MALL = 2000, BANNER_MALL_BUY_BUTTON,
      BANNER_MALL_BUY_ITEM, BANNER_MALL_CANCEL_BUY_ITEM, BANNER_MALL_CLOSE, SHOW_WALLET_MALL = 3000,
      WALLET_MALL_BUY_BUTTON, WALLET_MALL_BUY_ITEM, WALLET_MALL_CANCEL_BUY_ITEM, WALLET_MALL_CLOSE,
      SHOW_CHARACTER_GACHA = 4000, CHARACTER_GACHA_SELECT_ITEM, CHARACTER_GACHA_SHOW_REWARD,
      CHARACTER_GACHA_BUY_ITEM, CHARACTER_GACHA_BUY_CANCEL_ITEM, CHARACTER_GACHA_SHOW_CHARACTER_BOOK,
      CHARACTER_GACHA_CLOSE, SKILLCARD_GACHA = 5000, SKILLCARD_GACHA_SELECT_ITEM,
      SKILLCARD_GACHA_SHOW_REWARD, SKILLCARD_GACHA_BUY_ITEM, SKILLCARD_GACHA_BUY_CANCEL_ITEM,
      SKILLCARD_GACHA_SHOW_SKILLCARD_BOOK, SKILLCARD_GACHA_CLOSE, DICE_GACHA = 6000, DICE_GACHA_SELECT_ITEM,
      DICE_GACHA_BUY_ITEM, DICE_GACHA_BUY_CANCEL_ITEM, DICE_GACHA_CLOSE, GOODS_GACHA = 7000,
      GOODS_GACHA_SHOW_REWARD, GOODS_GACHA_SELECT_ITEM, GOODS_GACHA_BUY_ITEM, GOODS_GACHA_BUY_CANCEL_ITEM,
      GOODS_GACHA_SHOW_GOODS_BOOK, GOODS_GACHA_CLOSE, COMMON_LOBBY_TO_SHOP = 9000, COMMON_SHOW_PROBABILITY,
      COMMON_BILLING_CANCEL = 9999
    };
  };
  struct CHAR_SMELT_STATE {
    enum Type : int32_t {
      NONE = -1, RANDOM = 1, FIX, RANDOM_FIX, EXP
    };
  };
  struct IMPRINT_RAGNE {
    enum Type : int32_t {
      COMMON_MIN = 26, COMMON_MAX = 50, UNCOMMON_MIN, UNCOMMON_MAX = 75
    };
  };
  struct GOODS_SLOT_TYPE {
    enum Type : int32_t {
      MAIN, SUB
    };
  };
  struct UILobbyPopupOrderTypes {
    enum Type : int32_t {
      None, ITEM_RECOVERY, NOTICE, LOBBY_5TH_VIDEO, DAYILY_STAMP, LEVEL_UP, COMBACK_USER_EQUIPPED,
      RESULT_NOTIFY_AND_VEY_DEFENSE, VEY_RECOVERY, TENTEN_PROMOTION, FREE_CHARGE_VEY, EMERGENCY_SUPPORT,
      THREE_CONSECUTIVE_LOSSES_REWARD, BLACK_MARKET, RATING_INDUCTION, POPUP_STORE,
      GUIDE_MISSION_POPUP_STORE, STORE, BANNER_MALL_POPUP, MISSION_POPUP, EMERGENCY_POPUP_STORE,
      TOURNAMENT_CONFIRMED, TOURNAMENT_ICON_HIGHLIGHTED, LEAGUE_TOURNAMENT_ICON_HIGHLIGHTED,
      MAIL_PACKAGE_ALERT, LADDER_GROUP_BATCH_END_POPUP, RANK_GRADE_POPUP, TRIAL_GOODS_UNEQUIP,
      MISSION_BETTING_RESULTS, RECOMMEND_TEAMMATE_TO_FRIEND, TOURNAMENT_PRESETS, SPOT_POPUP,
      TRIAL_GOODS_SMART_STORE_POPUP, GUIDE_MISSION_LAST, LOBBY_PET, MATCHUP_ARENA_PRESET, JACKPOT_WINNER
    };
  };
  struct UIInstantNewIconType {
    enum Type : int32_t {
      MINIGAME, COMPLETE, MASTERY, STAMP_AD, RECOMMEND_MALL_MATERIAL, DIAMOND_SHOP, GACHA_VIP_CHAR,
      GACHA_VIP_SKILL, GACHA_VIP_GOODS, LEVEL_UP
    };
  };
  // clang-format on

  // Times are seconds.
  static constexpr int32_t SKILL_TOOLTIP_MAX_COUNT = 5;
  static constexpr engine::Color CharacterCompareLabelColorPlus{133 / 255.f, 235 / 255.f, 12 / 255.f};
  static constexpr engine::Color CharacterCompareLabelColorMinus{235 / 255.f, 53 / 255.f, 43 / 255.f};
  static constexpr engine::Color CharacterCompareLabelColorDefault{1, 1, 1};
  static constexpr engine::Color CharacterStatLabelColorDefault{228 / 255.f, 186 / 255.f, 89 / 255.f};
  static constexpr engine::Color CharacterStatLabelColorOver{163 / 255.f, 58 / 255.f, 251 / 255.f};
  static constexpr engine::Color CharacterStatLabelColorMaxOver{243 / 255.f, 41 / 255.f, 37 / 255.f};
  static constexpr float CharacterProgressAddVal = 20;
  static constexpr float CharacterProgressAccelVal = 180;
  static constexpr float CharacterUpgradeProgressAddVal = 4;
  static constexpr int32_t CharacterStatMax = 200;
  static constexpr int32_t CharacterStatMax_Ingame = 200;
  static constexpr int32_t CharacterStatOver = 100;
  static constexpr float CharacterSellResultPopupDissaperTime = 2;
  static constexpr int32_t CharacterTemplateDepth = 25;
  static constexpr std::string_view CharacterSmallListTexSmallStarBronze =
      "Sprite/icon_group/icon_star/common_icon_star_bronze";
  static constexpr std::string_view CharacterSmallListTexSmallStarBlue =
      "Sprite/icon_group/icon_star/common_icon_star_blue";
  static constexpr std::string_view CharacterSmallListTexSmallStarPurple =
      "Sprite/icon_group/icon_star/common_icon_star_purple";
  static constexpr std::string_view CharacterSmallListTexSmallStarGold =
      "Sprite/icon_group/icon_star/common_icon_star_gold";
  static constexpr std::string_view CharacterSmallListTexSmallStarGold5 =
      "Sprite/icon_group/icon_star/common_icon_star_gold_5";
  static constexpr std::string_view CharacterSmallListTexSmallStar6 =
      "Sprite/icon_group/icon_star/common_icon_star_6";
  static constexpr std::string_view CharacterSmallListTexSmallStar6Gold =
      "Sprite/icon_group/icon_star/common_icon_star_gold_6";
  static constexpr std::string_view CharacterSmallListTexSmallStar6Transcend =
      "Sprite/icon_group/icon_star/character_icon_star_transcend_6";
  static constexpr std::string_view CharacterTexStarGoldPlus =
      "Sprite/icon_group/icon_star/common_icon_star_gold_PLUS";
  static constexpr std::string_view CharacterTexStarPlatinumPlus =
      "Sprite/icon_group/icon_star/common_icon_star_platinum_PLUS";
  static constexpr std::string_view CharacterTexStarDiamondPlus =
      "Sprite/icon_group/icon_star/common_icon_star_diamond_PLUS";
  static constexpr std::string_view CharacterTexStarDiamondSkillPlus =
      "Sprite/icon_group/icon_star/common_icon_star_gold_diamond_skill_PLUS";
  static constexpr std::string_view CharacterTex6StarGoldPlus =
      "Sprite/icon_group/icon_star/common_icon_6star_gold_PLUS";
  static constexpr std::string_view CharacterTex6StarPlatinumPlus =
      "Sprite/icon_group/icon_star/common_icon_6star_platinum_PLUS";
  static constexpr std::string_view CharacterTex6StarDiamondPlus =
      "Sprite/icon_group/icon_star/common_icon_6star_diamond_PLUS";
  static constexpr std::string_view CharacterSmallListSpFrameGold = "frame_grade_gold";
  static constexpr std::string_view CharacterSmallListSpFramePlatinum = "frame_grade_platinum";
  static constexpr std::string_view CharacterSmallListSpFrameDiamond = "frame_grade_diamond";
  static constexpr std::string_view CharacterSmallListSpFrame6Star = "frame_grade_diamond";
  static constexpr std::string_view CharacterSmallListSpFrame6StarGold = "frame_grade_6star_gold";
  static constexpr std::string_view CharacterSmallListSpFrame6StarPlatinum = "frame_grade_6star_platinum";
  static constexpr std::string_view CharacterSmallListSpFrame6StarDiamond = "frame_grade_6star_diamond";
  static constexpr std::string_view CharacterSmallListSpBoxGradeNormal = "bg_char";
  static constexpr std::string_view CharacterSmallListSpBoxGrade6star = "bg_char_6star";
  static constexpr std::string_view CharacterSmallListSpBoxGrade6starGold = "bg_char_6star_gold";
  static constexpr std::string_view CharacterSmallListSpBoxGrade6starPlatinum = "bg_char_6star_platinum";
  static constexpr std::string_view CharacterSmallListSpBoxGrade6starDiamond = "bg_char_6star_diamond";
  static constexpr std::string_view CharacterSmallListSpTxtGold = "txt_grade_gold";
  static constexpr std::string_view CharacterSmallListSpTxtPlatinum = "txt_grade_platinum";
  static constexpr std::string_view CharacterSmallListSpTxtDiamond = "txt_grade_diamond";
  static constexpr std::string_view CharacterSmallListSpTxtDiamondSkill = "txt_grade_diamond_skill";
  static constexpr std::string_view CharacterEffectHighGradePath = "Effect/Prefab/ui_effect";
  static constexpr std::string_view CharacterEffectHighGradeGold = "eff_label_gold";
  static constexpr std::string_view CharacterEffectHighGradePlatinum = "eff_label_platinum";
  static constexpr std::string_view CharacterEffectHighGradeDiamind = "eff_label_diamond";
  static constexpr std::string_view CharacterEffectHighGradeSkill = "eff_character_skill";
  static constexpr std::string_view CharacterEffectHighGrade6Star = "eff_label_6star";
  static constexpr std::string_view CharacterEffectHighGrade6StarGold = "eff_label_6star_gold";
  static constexpr std::string_view CharacterEffectHighGrade6StarPlatinum = "eff_label_6star_platinum";
  static constexpr std::string_view CharacterEffectHighGrade6StarDiamond = "eff_label_6star_diamond";
  static constexpr float SkillCardSmallDragUpPosY = 30;
  static constexpr float SkillCardSmallDragAlpha = 0.5f;
  static constexpr float SkillCardLargeDragAlpha = 0.5f;
  static constexpr int32_t SkillCardMaxOverlapCount = 99;
  static constexpr int32_t SkillCardBookColumnCount = 6;
  static constexpr int32_t SkillCardBookLowCount = 3;
  static constexpr int32_t GoodsBookColumnCount = 5;
  static constexpr int32_t GoodsBookLowCount = 3;
  static constexpr std::string_view SkillCardBookCountFormat = "[ffd941]{0}[-] / {1}";
  static constexpr int32_t SkillCardGradeRangeBegin = 2;
  static constexpr int32_t SkillCardGradeRangeEnd = 7;
  static constexpr int32_t SPECIAL_SKILL_SEASON = 9999;
  static constexpr int32_t SUBSCRIPTION_SKILL_SEASON = 99999;
  static constexpr int32_t TERM_SKILL_SEASON = 1000000;
  static constexpr float ScrollViewDragDeltaWeightX = 2.7f;
  static constexpr float DragSpringStrength = 20;
  static constexpr float StartDragWaitTime = 0.3f;
  static constexpr float LobbyCharacterClickSoundWaitTime = 5;
  static constexpr int32_t LobbyImageNoticeMax = 10;
  static constexpr int32_t LobbyImportantImageNoticeMax = 2;
  static constexpr float ShopBannerRolliingTime = 5;
  static constexpr std::string_view ShopVipExpFormat = "[e5bb59]{0}[-] / {1}";
  static constexpr float ChatLimitTime = 10;
  static constexpr int32_t ChatLimitCountMax = 3;
  static constexpr std::string_view DefaultChatColor = "96d2b4";
  static constexpr std::string_view INGAME_CHAT_ME_COLOR = "0000ff";
  static constexpr std::string_view INGAME_CHAT_ENEMY_COLOR = "ff0000";
  static constexpr std::string_view INGAME_CHAT_MYTEAM_COLOR = "00ff00";
  static constexpr std::string_view AGIT_NAME_COLOR = "ffffff";
  static constexpr std::string_view AGIT_NAME_ME_COLOR = "2EFE2E";
  static constexpr int32_t AiModeCharacterTemplateDepth = 7;
  static constexpr float MatchTipRollingTime = 10;
  static constexpr float MailAllReceiveDelay = 0.2f;
  static constexpr int32_t MAIL_ALERT_TIME = 172800;
  static constexpr float NotcieRealtimeRemainTime = 3;
  static constexpr float InviteRoomPopupShowDuration = 30;
  static constexpr int32_t MaxPopupSize = 5;
  static inline const engine::Vec3 CommonPopupInAniStartScale{0.6f, 0.6f, 0.6f};
  static constexpr int32_t MaxProductWithRewardCount = 3;
  static constexpr int32_t VipCard1LimitLevel = 4;
  static constexpr int32_t VipCard2LimitLevel = 7;
  static constexpr int32_t VipCard3LimitLevel = 9;
  static constexpr std::string_view GuildMemberCountFormat = "[ffde47]{0}[-] [f3edcb]/ {1}[-]";
  static constexpr std::string_view GuildMemberCountFormat2 = "[ffde47]{0}[-] [ffffff]/ {1}[-]";
  static constexpr int32_t GuildCreateLevelLlmit = 5;
  static constexpr int32_t GuildNameMin = 2;
  static constexpr int32_t GuildDisplayMax = 10;
  static constexpr int32_t GuildBoardMaxLen = 50;
  static constexpr int32_t GuildUserNameMax = 12;
  static constexpr std::string_view RandomBoxCountFormat = "{0} [928977]/ {1}[-]";
  static constexpr std::string_view GoodsEnchantSourceCountFormat = "[ffd941]{0}[-] / {1}";
  static constexpr int32_t GoodsGradeRangeBegin = 2;
  static constexpr int32_t GoodsGradeRangeEnd = 7;
  static constexpr float GoodsEnchantPrgMaxDiff = 1500;
  static constexpr float ShopNavigationSkillCardBuyPopupWaitSec = 0.6f;
  static constexpr float ShopNavigationCommonWaitSec = 0.3f;
  static constexpr int32_t TutorialMeCharacterID = 1;
  static constexpr int32_t TutorialMeCharacterIDAd = 51;
  static constexpr int32_t TutorialEnemyCharacterID = 22;
  static constexpr int32_t TutorialMeCharacterGrade = 1;
  static constexpr int32_t TutorialEnemyCharacterGrade = 1;
  static constexpr int32_t TutorialMeDiceID = 1;
  static constexpr int32_t TutorialEnemyDiceID = 500;
  static constexpr int32_t MaxDisplayMap = 3;
  static constexpr int32_t CLIENT_ERROR_CODE_INDEX = util::clientErrors;
  static constexpr int32_t MAX_SHOW_ACTIVE_CHARM_GUIDE = 5;
  static constexpr int32_t MAX_LIMIT_USER_LEVEL_TEAM_RANDOM_MATCH = 5;
  static constexpr float GUILD_CHAT_BUBBLE_SHOW_TIME = 2;

  // Parts of templates; the UI defines them (tab_binders.h).
  class SortButton;
  class SortButton2;
  class LadderGradeImage;
};

// While matches are found automatically, this popup of the lobby's start is skipped if the setting is 1 or
// more.
struct UIDefineAttribute {
  UIDefine::UILobbyPopupOrderTypes::Type OrderType;
  UIDefine::TYPE Type;
};
// The same for a popup that is always skipped, or never.
struct UIDefineAutoMatchAttribute {
  UIDefine::UILobbyPopupOrderTypes::Type OrderType;
  bool IsIgnoreAutoMatch;
};
