#include "match/popups/ingame_popup_types.h"

namespace {

// In the order of INGAME_POPUP_TYPE.
constexpr IngamePopupTemplate templates[] = {
    {},  // NONE
    {.name = "INGAME_POPUP_ACQUIRING", .notDuringAutoPlay = true, .isDecision = true},
    {.name = "INGAME_POPUP_BETTING", .notDuringAutoPlay = true, .isDecision = true},
    {.name = "INGAME_POPUP_BETTING_STACK", .notDuringAutoPlay = true, .isDecision = true},
    {.name = "INGAME_POPUP_BETTING_SWEETY", .notDuringAutoPlay = true},
    {.name = "INGAME_POPUP_BETTING_HELP", .givesWay = true, .endsWithMatch = true, .opensItself = true},
    {.name = "INGAME_POPUP_LUCKY_ROAD"},
    {.name = "INGAME_POPUP_MISERY_ROAD"},
    {.name = "INGAME_POPUP_JAILBREAK", .notDuringAutoPlay = true, .isDecision = true},
    {.name = "INGAME_POPUP_LOAN", .notDuringAutoPlay = true, .isDecision = true},
    {.isDecision = true, .replacesOthers = true},  // MINI_BATTLE: see miniBattleTemplate
    {.name = "INGAME_POPUP_SKILLCARD_DUMP", .notDuringAutoPlay = true, .isDecision = true},
    {.name = "INGAME_POPUP_DRAW"},
    {},  // BLOCK_INFO
    {.name = "INGAME_POPUP_PLAYER_INFO_NEW", .givesWay = true, .endsWithMatch = true},
    {.name = "INGAME_POPUP_EXIT", .opensItself = true},
    {.name = "INGAME_POPUP_QUICK_START", .endsWithMatch = true, .opensItself = true},
    {.name = "INGAME_POPUP_GENIUS_SHIELD", .endsWithMatch = true, .opensItself = true},
    {.name = "INGAME_POPUP_ROULETTE"},
    {.name = "INGAME_POPUP_EVENT_SELECT_CITY_SUMMER", .notDuringAutoPlay = true, .isDecision = true},
    {.name = "INGAME_POPUP_SELECT_CHARM",
     .notDuringAutoPlay = true,
     .isDecision = true,
     .blocksOthers = true},
    {.name = "INGAME_ALERT_SELECT_BLOCK", .notDuringAutoPlay = true, .isDecision = true},
    {.name = "INGAME_POPUP_CONCERT_SELECT"},
    {.name = "INGAME_ALERT_SELECT_CONCERT_BLOCK", .notDuringAutoPlay = true, .isDecision = true},
    {.name = "Map_Block/map_instance/hot_spring/INGAME_quest_scroll",
     .notDuringAutoPlay = true,
     .isDecision = true,
     .replacesOthers = true,
     .blocksOthers = true},
    {.name = "Map_Block/map_instance/hot_spring/INGAME_quest_scroll_select", .givesWay = true},
    {},  // SELECT_COLORFUL_BLOCK
    {.name = "INGAME_ALERT_COLOR_BLOCK"},
    {},  // SELECT_PAPER
    {.name = "INGAME_POPUP_SWEETY_SELECT", .notDuringAutoPlay = true},
    {.name = "INGAME_POPUP_BUFF_SLOT", .notDuringAutoPlay = true},
    {.name = "INGAME_POPUP_BUFF_SLOT"},
    {.name = "INGAME_POPUP_SELECT_MAP4THBUFF",
     .notDuringAutoPlay = true,
     .isDecision = true,
     .blocksOthers = true},
    {.name = "INGAME_POPUP_WIZARD_SELECT",
     .notDuringAutoPlay = true,
     .isDecision = true,
     .replacesOthers = true,
     .blocksOthers = true},
    {.name = "INGAME_POPUP_WIZARD_SELECT_ENERMY",
     .notDuringAutoPlay = true,
     .isDecision = true,
     .replacesOthers = true,
     .blocksOthers = true},
    {.name = "INGAME_POPUP_SELECT_MAGIC_GIRL",
     .notDuringAutoPlay = true,
     .isDecision = true,
     .replacesOthers = true,
     .blocksOthers = true,
     .endsWithMatch = true},
    {.name = "INGAME_POPUP_SELECT_MAGIC_GIRL_OBSERVER",
     .isDecision = true,
     .givesWay = true,
     .blocksOthers = true,
     .endsWithMatch = true},
    {.name = "INGAME_POPUP_BETTING_SCHOOL", .notDuringAutoPlay = true, .isDecision = true},
    {.name = "INGAME_POPUP_DICE_USE"},
    {.name = "INGAME_POPUP_MASQUERADE"},
    {.name = "INGAME_POPUP_MASK_MASQUERADE", .endsWithMatch = true},
    {.name = "GUILD_RAID_INGAME_POPUP_PLAYER_INFO_NEW", .givesWay = true, .endsWithMatch = true},
    {.name = "INGAME_POPUP_SELECT_CYBERPUNK",
     .replacesOthers = true,
     .blocksOthers = true,
     .endsWithMatch = true},
    {.name = "INGAME_POPUP_SELECT_CRACKING_CYBERPUNK",
     .replacesOthers = true,
     .blocksOthers = true,
     .endsWithMatch = true},
    {.name = "tutorial/INGAME_TUTORIAL_POPUP_EXIT", .opensItself = true},
    {.name = "tutorial/INGAME_TUTORIAL_POPUP_EXIT_REPLAY", .opensItself = true, .comesUnasked = true},
    {.name = "tutorial/INGAME_TUTORIAL_RESULT", .opensItself = true, .comesUnasked = true},
    {.name = "tutorial/INGAME_TUTORIAL_AD", .opensItself = true, .comesUnasked = true},
    {.name = "INGAME_POPUP_OVER_LIMIT_BETTING", .notDuringAutoPlay = true, .isDecision = true},
    {.name = "INGAME_POPUP_LOAN_TEAM_CHANGE", .notDuringAutoPlay = true, .isDecision = true},
    {.name = "INGAME_POPUP_YELLOW_DRAGON", .notDuringAutoPlay = true, .isDecision = true},
    {.name = "INGAME_POPUP_WESTERN_ARMORY", .notDuringAutoPlay = true, .isDecision = true},
    {.name = "INGAME_POPUP_WESTERN_MARK", .notDuringAutoPlay = true, .isDecision = true},
    {.name = "INGAME_ALERT_SELECT_BLOCK_NO_TIME"},
    {.name = "Map_Block/map_instance/camp/INGAME_POPUP_CAMP_FIRE",
     .notDuringAutoPlay = true,
     .isDecision = true},
    {.name = "Map_Block/map_instance/camp/INGAME_POPUP_CAMP_FOOD",
     .notDuringAutoPlay = true,
     .isDecision = true},
    {.name = "INGAME_POPUP_BETTING_CAMP", .notDuringAutoPlay = true, .isDecision = true},
};
static_assert(sizeof(templates) / sizeof(templates[0]) == INGAME_POPUP_TYPE::MAX);

constexpr IngamePopupTemplate unknown;

}  // namespace

const IngamePopupTemplate& ingamePopupTemplate(int32_t type) {
  return type >= 0 && type < INGAME_POPUP_TYPE::MAX ? templates[type] : unknown;
}

const char* miniBattleTemplate(int32_t miniBattleType) {
  constexpr std::array names{"INGAME_POPUP_MINIBATTLE", "INGAME_POPUP_MINIBATTLE_RSP",
                             "INGAME_POPUP_MINIBATTLE_GOLDCOW", "INGAME_POPUP_MINIBATTLE_PENALTY"};
  return names.at(miniBattleType >= 0 && miniBattleType < std::ssize(names) ? miniBattleType : 1);
}
