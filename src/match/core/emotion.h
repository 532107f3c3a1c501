// What a player says or feels, in a balloon beside their panel:
//
//   main.moment(Emotion{playerID, EMOTION_TYPE::ET_BUILD});
#pragma once

#include <cstdint>

struct EMOTION_TYPE {
  // clang-format off
  enum Type : int32_t {
    ET_HELLO, ET_TAUNT, ET_HAPPY, ET_SAD, ET_RAGE,  // lines of the player's character
    ET_IMOTICON_START, ET_IMOTICON_END = 18,        // pictures
    ET_TIME_OVER_1, ET_TIME_OVER_2, ET_BUILD, ET_BUYOUT, ET_STARTBLOCK, ET_LOAN,  // lines that the match prompts
    ET_MINI_BATTLE_ROCK = 100, ET_MINI_BATTLE_SIZER, ET_MINI_BATTLE_PAPER,
    ET_MEMBERSHIP_IMOTICON_START = 119, ET_MEMBERSHIP_IMOTICON_END = 125,
    ET_MAX,  // a text
    ET_PET_IMOTICON_START = 1000, ET_PET_IMOTICON_END = 2000,
  };
  // clang-format on
};

// These are said inside a mini battle's popup, not over the board.
constexpr bool isMiniBattleEmoticon(int32_t type) {
  return type >= EMOTION_TYPE::ET_MINI_BATTLE_ROCK && type < EMOTION_TYPE::ET_MEMBERSHIP_IMOTICON_START;
}

// A moment; nobody waits for it.
struct Emotion {
  int64_t playerID;
  int32_t type;
  bool isSystem = false;  // shown without the character's voice
};
