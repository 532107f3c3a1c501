// The story mode and the tutorials.
#pragma once

#include "data/records/mode_records.h"
#include "data/records/user_items.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

struct P_CG_STORYMODE_MATCH : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_STORYMODE_MATCH;
  P_CG_STORYMODE_MATCH() { type = ID; }
  int32_t storyID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(storyID);
  }
};

struct P_CG_STORYMODE_LIST : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_STORYMODE_LIST;
  P_CG_STORYMODE_LIST() { type = ID; }
  int64_t lastSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(lastSeq);
  }
};

struct P_CG_USE_TUTORIAL : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_USE_TUTORIAL;
  P_CG_USE_TUTORIAL() { type = ID; }
  int32_t tutorialIndex = 0;
  int32_t state = 0;
  int64_t userItemSeq_character = 0;
  int64_t userItemSeq_DiceDust = 0;
  int64_t userItemSeq_Goods = 0;
  int32_t iteminfoID_Dice = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(tutorialIndex, state, userItemSeq_character, userItemSeq_DiceDust, userItemSeq_Goods,
           iteminfoID_Dice);
  }
};

struct P_CG_SKIP_TUTORIAL : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_SKIP_TUTORIAL;
  P_CG_SKIP_TUTORIAL() { type = ID; }
  int32_t tutorialIndex = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(tutorialIndex);
  }
};

struct P_GC_USE_TUTORIAL : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_USE_TUTORIAL;
  int32_t tutorialIndex = 0;
  int32_t state = 0;
  std::array<USER_ITEM_CHARACTER, 10> userItemInfo_character;
  USER_ITEM_DICE userItemInfo_dice;
  USER_ITEM_SKILL userItemInfo_skill;
  USER_ITEM_GOODS userItemInfo_goods;
  int32_t createResult = 0;
  USER_ITEM_OTHER userItemInfo_other;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(tutorialIndex, state, userItemInfo_character, userItemInfo_dice, userItemInfo_skill,
           userItemInfo_goods, createResult, userItemInfo_other);
  }
};

struct P_GC_STORYMODE_LIST : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_STORYMODE_LIST;
  int32_t maxCount = 0;
  std::array<USER_STORYMODE_INFO, 20> substoryList;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(maxCount, substoryList);
  }
};
