// The keys of what the game remembers on this device (engine/settings.h). Newer builds read what older ones
// wrote, so no text here may change. Flags are 1 or 0, times are seconds on the server's clock.
// Those that keep accounts apart stand in app/account_setting_keys.h.
#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <vector>

namespace StoredSettingKeys {

inline constexpr const char* LOCAL_LANGUAGE = "LOCAL_LANGUAGE";
inline constexpr const char* SHOW_PROFILE_PHOTO = "ShowProfilePhoto";
inline constexpr const char* SOUND_SET = "SoundSet";
inline constexpr const char* BGM_INDEX = "BGM_INDEX";
inline constexpr const char* LOBBY_NOTIFICATION_CHECK_TIME = "LOBBY_NOTIFICATION_CHECK_TIME";
inline constexpr const char* GRAPHIC_HIGH = "GRAPHIC_HIGH";
inline constexpr const char* VIBRATION = "Vibration";
inline constexpr const char* VIBRATION_MATCHSUCCESS = "VIBRATION_MATCHSUCCESS";
inline constexpr const char* SKILL_BOOK_SHOW_NAME = "SKILL_BOOK_SHOW_NAME";
inline constexpr const char* GOODS_BOOK_SHOW_NAME = "GOODS_BOOK_SHOW_NAME";
inline constexpr const char* AD_VEY_SHOW_COUNT = "AD_VEY_SHOW_COUNT";
inline constexpr const char* AD_VEY_SHOW_TIME = "AD_VEY_SHOW_TIME";
inline constexpr const char* GUILD_SKIN_SHOWN = "GUILD_SKIN_SHOWN";
inline constexpr const char* GUILD_SKIN_ALERT_SHOWN = "GUILD_SKIN_ALERT_SHOWN";
inline constexpr const char* PUSH_AGREE_CHK = "PushAgreeChk";
inline constexpr const char* PUSH_SET = "PushSet";
inline constexpr const char* GUILD_CHAT_ALRAM = "GuildChatAlram";
inline constexpr const char* IS_QA_VERSION = "Is_QA_VERSION";
inline constexpr const char* SHOWLOG_ACCOUNTSEQ = "SHOWLOG_ACCOUNTSEQ";
inline constexpr const char* PAVLEK_USER_KEY = "pavlek_userkey";
inline constexpr const char* PAVLEK_IP = "pavlek_ip";
inline constexpr const char* PAVLEK_PORT = "pavlek_port";
inline constexpr const char* PAVLEK_WEB_CONN_TYPE = "pavlek_webConnType";
inline constexpr const char* PAVLEK_IS_CHINA = "pavlek_ischina";
inline constexpr const char* LOCAL_PUSH = "LOCAL_PUSH";
inline constexpr const char* LOCAL_PUSH_COUNT = "LOCAL_PUSH_COUNT";
inline constexpr const char* SEASONAL_TITLE_NAME = "SEASONAL_TITLE_NAME";
inline constexpr const char* NOT_TODAY_SHOW_IAP_TARGET_AD = "NOT_TODAY_SHOW_IAP_TARGET_AD";
inline constexpr const char* MINIGAME_OPTION = "MINIGAME_OPTION";
inline constexpr const char* MINIGAME_NOTICE = "MINIGAME_NOTICE";
inline constexpr const char* TESTMODE_JSON_DATA = "TESTMODE_JSON_DATA";
inline constexpr const char* GUILD_LEVEL_OLD_DATA = "GuildLevelOldData";
inline constexpr const char* CHARACTER_HIDDEN_CARD_OPEN = "CHARACTER_HIDDEN_CARD_OPEN";
inline constexpr const char* CHARACTER_HIDDEN_CARD_ALERT = "CHARACTER_HIDDEN_CARD_ALERT";
inline constexpr const char* LEAGUE_TOURNAMENT_GUIDE_POPUP = "LEAGUE_TOURNAMENT_GUIDE_POPUP";
inline constexpr const char* LIMIT_TOURNAMENT_GUIDE_POPUP = "LIMIT_TOURNAMENT_GUIDE_POPUP";
inline constexpr const char* GOODS_TRANSCEND_TOOL_TIP = "GOODS_TRANSCEND_TOOL_TIP";
inline constexpr const char* COLORFUL_MAP_GUIDE_1 = "COLORFUL_MAP_GUIDE_1";
inline constexpr const char* COLORFUL_MAP_GUIDE_2 = "COLORFUL_MAP_GUIDE_2";
inline constexpr const char* EXPEDITION_START_TUTORIAL = "EXPEDITION_START_TUTORIAL";
inline constexpr const char* SHOW_RANKER_LANDMARK = "SHOW_RANKER_LANDMARK";
inline constexpr const char* CONFIRM_COMPLETE_KEY_LIST = "CONFIRM_COMPLETE_KEY_LIST";
inline constexpr const char* BOOST_NEW = "BOOST_NEW";
inline constexpr const char* BOOST_ACTIVE = "BOOST_ACTIVE";
inline constexpr const char* STEPPING_STONE_RESET = "STEPPING_STONE_RESET";
inline constexpr const char* PET_GUIDE_KEY = "PET_GUIDE";
inline constexpr const char* MAP_SETTING_VER = "MAP_SETTING_VER";
inline constexpr const char* FREE_MODE = "FREE_MODE";
inline constexpr const char* FREE_MODE_MAP = "FREE_MODE_MAP";
inline constexpr const char* MATCH_MODE = "MATCH_MODE_NEW";
inline constexpr const char* MATCH_MODE_TEAM = "MATCH_MODE_TEAM_NEW";
inline constexpr const char* MATCH_MODE_MAP = "MATCH_MODE_MAP";
inline constexpr const char* MATCH_MODE_MAP_LIST = "MATCH_MODE_MAP_LIST";
inline constexpr const char* GUILD_MODE = "GUILD_MODE";
inline constexpr const char* TESTMODE_MODE_MAP = "TESTMODE_MODE_MAP";
inline constexpr const char* MODE_MAP_ = "MODE_MAP_LIST";
inline constexpr const char* MODE_MAP_ID_SUM = "MODE_MAP_ID_SUM";
inline constexpr const char* DEBUG_PAVLEK_LOCALIZE_KEY = "IsDebugPavlekLocalize";

// --- downloads; app/patch_version.h has more of them
inline constexpr const char* SAVED_PATCH_VERSION = "LAST_VERSION";  // 0: never patched
// The version of the optional download that the player has agreed to.
inline constexpr const char* REQUEST_ADDITIONAL_VERSION = "REQUEST_ADDITIONAL_VERSION";
inline constexpr const char* SAVED_ADDITIONAL_VERSION = "SAVED_ADDITIONAL_VERSION";

// --- one for each of some things
inline std::string MASTERY_KEY(int64_t index) { return "MASTERY_" + std::to_string(index); }
inline std::string PLAY_COUNT_PER_MAP(int64_t mapId) { return std::to_string(mapId) + "_MAP_PLAY_COUNT"; }
inline std::string TOURNAMENT_REGISTRATION_EFFECT(int64_t tid) {
  return std::to_string(tid) + "_TOURNAMENT_REGIST";
}
inline std::string LEAGUE_TOURNAMENT_REGISTRATION_EFFECT(const std::string& tid) {
  return tid + "_TOURNAMENT_REGIST";
}
inline std::string TOURNAMENT_APPLICANT(int64_t tid) { return std::to_string(tid) + "_TOURNAMENT_APPLICANT"; }
inline std::string LEAGUE_TOURNAMENT_APPLICANT(const std::string& tid) {
  return tid + "_LEAGUE_TOURNAMENT_APPLICANT";
}
inline std::string TOURNAMENT_PUSH(int64_t tid) { return std::to_string(tid) + "_TOURNAMENT_PUSH"; }
inline std::string DAY_SHOW_TARGET_IAP_AD_TIME(int64_t storeId) {
  return std::to_string(storeId) + "_DAY_SHOW_TARGET_AD_TIME";
}
inline std::string POPUP_STORE_ALERT(int64_t id) { return std::to_string(id) + "_POPUP_STORE_ALERT"; }
inline std::string GUILD_EMBLEM_ACTIVE_POPUP_VIEW(int64_t id) {
  return "GUILD_EMBLEM_ACTIVE_POPUP_VIEW_" + std::to_string(id);
}
inline std::string LOBBY_BANNER_GUIDE_POPUP(int64_t id) {
  return std::to_string(id) + "_LOBBY_BANNER_GUIDE_POPUP";
}
inline std::string BANNER_MALL_POPUP(int64_t seq) { return std::to_string(seq) + "_BANNER_MALL_POPUP"; }
inline std::string MISSION_POPUP(int64_t seq) { return std::to_string(seq) + "_MISSION_POPUP"; }

// --- lists of numbers, kept as one text. What is no number is left out.
std::vector<int32_t> GetListInt(std::string_view key, std::string_view delim);
void SetListInt(std::string_view key, std::span<const int32_t> lst, std::string_view delim);

// Forgets the modes and maps that were chosen last. `util::ClearMapSetting` also forgets the kind of match.
void DeleteMatchSettingMemory();
// Deletes the settings of a withdrawn account. Only the language, the flag of local reminders, the versions of
// the bundles and the device's id stay.
void DeleteAllForWithdrawal();

}  // namespace StoredSettingKeys
