// The story mode: stages, opponents, phases and scripts.
#pragma once

#include "core/named_constants.h"
#include "data/records/codec.h"
#include "data/records/item_base.h"
#include "data/records/skill_script.h"
#include "data/records/table.h"

struct STORYMODE_PHASE_TYPE {
  // storyPhase takes GAME_EXIT as the highest number. A constant added behind it would be refused
  // as a number until that check changes.
  NAMED_CONSTANTS(TITLE, STORY, GAME, GAME_SUCCESS, GAME_EXIT)
};
// The STORYMODE_PHASE_TYPE of this name or number. Throws std::invalid_argument for another.
int32_t storyPhase(std::string_view name);

struct STORYMODE_QUEST_TYPE {
  enum Type : int32_t {
    // Counting from 1 leaves 0 for an empty slot, and PASS_START comes to 11. The files hold these
    // numbers, so a new type belongs at the end: one in the middle would renumber those after it.
    BANKRUPT = 1,
    WIN_LIMIT_TURN,
    BUILD_BUILDING,
    HAVE_RESORT,
    MAKE_VEY,
    BETTING_N_TIMES,
    SKILL_USE_N_TIMES_LESS,
    SKILL_USE_N_TIMES_MORE,
    ACQUISITION_N_TIMES,
    STAMP_GOLD_COW,
    PASS_START
  };
};

// What happens in a match before somebody says a line.
struct STORY_INGAME_SCRIPT_TYPE {
  enum Type : int32_t {
    // Runs from 1 to 13, apart from the quest types: 2 is GIVE_TURN here and WIN_LIMIT_TURN there.
    // The same rule holds for adding a type.
    BANKRUPT = 1,
    GIVE_TURN,
    SCRIPT_INDEX,
    LOSE_VEY,
    OWN_BLOCK,
    BUFF_BLOCK,
    LOAN,
    USE_SKILL,
    GOLD_COW,
    ARRIVE_RESORT,
    INPUT_DELAY,
    ARRIVE_BLOCK,
    GIVE_TURN_PAUSE
  };
};

struct STORYMODE_KEY {
  int32_t mainPhase = 0;
  int32_t subPhase = 0;
  // Compares mainPhase first and then subPhase, because they are declared in that order: {1, 9}
  // comes before {2, 1}. Swapping the two declarations would change how keys sort.
  auto operator<=>(const STORYMODE_KEY&) const = default;
  std::string ToString() const;
};

// Has no table of its own. One slot takes 4 + 8 = 12 bytes, and the three in STORYMODE_INFO take
// 36 of its 496.
struct STORYMODE_QUEST_ITEM_INFO {
  int32_t id = 0;  // STORYMODE_QUEST_TYPE; an empty slot has 0 or less
  int64_t value = 0;
  void fields(auto&& f) { FIELDS(id, value); }
};

// equipID names the STORYMODE_EQUIP_INFO of the player, who comes first, and of the opponents.
struct STORYMODE_INFO {
  static constexpr data::Table table{496, "Storymode"};
  int32_t id = 0;
  int32_t mainPhase = 0;
  int32_t subPhase = 0;
  int32_t mapID = 0;
  int64_t startVey = 0;
  data::Text<32> title;
  int32_t playerCount = 0;
  int32_t isTeam = 0;
  int32_t selectFirstPlayer = 0;
  std::array<int32_t, 4> equipID{};
  std::array<STORYMODE_QUEST_ITEM_INFO, 3> questItemInfo;
  REWARD_ITEM_INFO rewardItemInfo;
  data::Text<128> image;
  int32_t ingameScriptID = 0;
  data::Text<128> loadingTip;
  data::Text<32> loadingTipStrPrefix;
  int32_t mapPresetID = 0;
  void fields(auto&& f) {
    FIELDS(id, mainPhase, subPhase, mapID, startVey, title, playerCount, isTeam, selectFirstPlayer, equipID,
           questItemInfo, rewardItemInfo, image, ingameScriptID, loadingTip, loadingTipStrPrefix,
           mapPresetID);
  }
};

struct STORYMODE_EQUIP_GOODS_INFO {
  int32_t goodsID = 0;
  int32_t goodsLevel = 0;
  void fields(auto&& f) { FIELDS(goodsID, goodsLevel); }
};

struct STORYMODE_EQUIP_INFO {
  static constexpr data::Table table{100, "Storymode_Equip"};
  int32_t id = 0;
  int32_t aiLevel = 0;
  int32_t characterID = 0;
  int32_t characterGrade = 0;
  int32_t characterLevel = 0;
  int32_t diceID = 0;
  int32_t diceGrade = 0;
  int32_t isRanromSkill = 0;
  std::array<int32_t, 9> skillID{};
  std::array<STORYMODE_EQUIP_GOODS_INFO, 8> goodsID;  // the file fills the first four
  void fields(auto&& f) {
    FIELDS(id, aiLevel, characterID, characterGrade, characterLevel, diceID, diceGrade, isRanromSkill,
           skillID);
    // The file has room for four pairs: 8 * 4 + 9 * 4 + 4 * 8 = 100 bytes. Entries 4 to 7 stay at
    // 0 after reading, so an id of 0 has to be expected there. Running the loop to 8 would read 32
    // bytes past the end of the row.
    for (int i = 0; i < 4; ++i) FIELDS(goodsID[i]);
  }
};

struct STORY_MODE_SCRIPT {
  // The name is a pattern. STORY_SCRIPT_FILE supplies the file names, so that list has to be known
  // first.
  static constexpr data::Table table{336, "Client/{0}"};
  ScriptText<128> scriptListStory;
  data::Text<16> speakPivot;
  data::Text<32> name;
  data::Text<32> nameDesc;
  data::Text<128> storyScript;
  void fields(auto&& f) { FIELDS(scriptListStory, speakPivot, name, nameDesc, storyScript); }
};

struct STORYMODE_PHASE_INFO {
  static constexpr data::Table table{160, "Storymode_Phase_{0}_{1}", "Storymode_Phase_0"};
  // The text may be a name or a number. storyPhase throws for anything else, so a misspelled phase
  // fails and does not pass for TITLE.
  data::Converted<data::Text<32>, storyPhase> type;
  data::Text<128> arg;
  void fields(auto&& f) { FIELDS(type, arg); }
};

using STORY_SCRIPT = SKILL_SCRIPT;

// Names the files of STORY_MODE_SCRIPT.
struct STORY_SCRIPT_FILE {
  static constexpr data::Table table{32, "Client/Story_Script_List"};
  data::Text<32> name;
  void fields(auto&& f) { FIELDS(name); }
};

struct STORY_INGAME_SCRIPT {
  static constexpr data::Table table{280, "Client/Story_Ingame_Script_{0}"};
  int32_t id = 0;
  int32_t playerID = 0;
  data::Text<128> stringKey;
  int32_t conditionType = 0;    // STORY_INGAME_SCRIPT_TYPE
  data::Text<128> scriptValue;  // one or two numbers to compare with
  int32_t nextId = 0;
  int32_t repeatCount = 0;
  int32_t priority = 0;
  void fields(auto&& f) {
    FIELDS(id, playerID, stringKey, conditionType, scriptValue, nextId, repeatCount, priority);
  }
};

struct MISSION_MAIN_STORY_INFO {
  // 4 + 4 + 8 + 2 * 32 + 3 * 128 + 80 = 544, the last 80 being the reward.
  static constexpr data::Table table{544, "mainStory"};
  int32_t index = 0;
  int32_t completeType = 0;
  int64_t completeArg1 = 0;
  data::Text<32> storyName;
  data::Text<32> storyDesc;
  data::Text<128> thumbnailImage;
  data::Text<128> storyResource;
  data::Text<128> unLockDesc;
  REWARD_ITEM_INFO rewardInfo;
  void fields(auto&& f) {
    FIELDS(index, completeType, completeArg1, storyName, storyDesc, thumbnailImage, storyResource, unLockDesc,
           rewardInfo);
  }
};
