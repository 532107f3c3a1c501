// Every popup of a match, with its template and how it stands to the others.
#pragma once

#include <cstdint>

struct INGAME_POPUP_TYPE {
  // clang-format off
  enum Type : int32_t {
    NONE, ACQUIRING, BETTING, BETTING_STACK, BETTING_SWEETY, BETTING_HELP, LUCKY_CROSS_BLOCK,
    MISERY_CROSS_BLOCK, PRISON_BREAK, LOAN, MINI_BATTLE, SKILLCARD_DUMP, DRAW, BLOCK_INFO, PLAYER_INFO, EXIT,
    QUICK_START, RANK_SHIELD, ROULETTE, SELECT_REGION, SELECT_CHARM, SELECT_REGION_1VS1, HIDDEN_TRACK,
    SELECT_CONCERT_BLOCK, SELECT_QUEST, OWN_QUEST, SELECT_COLORFUL_BLOCK, COLORFUL_GUIDE, SELECT_PAPER,
    SELECT_SUGAR_HIGH, SELECT_COW_KING, SELECT_AQUA_CRASH, SELECT_MAP4THBUFF, SELECT_MAGIC_CARD,
    SELECT_MAGIC_CARD_ENEMY, SELECT_MAGIC_GIRL, SELECT_MAGIC_GIRL_OBSERVER, BETTING_SCHOOL, DICE_USE,
    MASQUERADE, MASK_MASQUERADE, GUILD_RAID_PLAYER_INFO, DICE_FUNK_SELECT, DICE_FUNK_CRACKING_SELECT,
    TUTORIAL_EXIT, TUTORIAL_EXIT_REPLAY, TUTORIAL_RESULT, TUTORIAL_ADPOPUP, OVER_LIMIT_BETTING,
    TEAM_CHANGE_LOAN, YELLOW_DRAGON_SELECT, WESTERN_ARMORY, WESTERN_MARK, SELECT_BLOCK_NO_TIME, CAMP_FIRE,
    CAMP_FOOD_BOX, BETTING_CAMP, MAX
  };
  // clang-format on
};

struct IngamePopupTemplate {
  const char* name = nullptr;      // below "Prefab/"; null: it is drawn elsewhere
  bool notDuringAutoPlay = false;  // refused then
  bool isDecision = false;         // others wait until it is decided
  bool replacesOthers = false;     // closes what is open
  bool givesWay = false;           // closed as soon as another one opens
  bool blocksOthers = false;       // nothing else opens meanwhile, not even what has closed it
  bool endsWithMatch = false;      // closed when the result arrives
  bool opensItself = false;        // nobody has anything to fill in
  bool comesUnasked = false;  // of those that give way or open themselves, which the player opens otherwise
};
const IngamePopupTemplate& ingamePopupTemplate(int32_t type);
const char* miniBattleTemplate(int32_t miniBattleType);
