// The story mode and the tutorials.
#pragma once

#include "data/records/mode_records.h"
#include "data/records/user_items.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

struct P_CG_STORYMODE_MATCH : net::Request<Packet_CG::CG_STORYMODE_MATCH> {
  int32_t storyID = 0;
  void fields(auto&& f) { FIELDS(storyID); }
};

struct P_CG_STORYMODE_LIST : net::Question<Packet_CG::CG_STORYMODE_LIST> {
  int64_t lastSeq = 0;
  void fields(auto&& f) { FIELDS(lastSeq); }
};

struct P_CG_USE_TUTORIAL : net::Report<Packet_CG::CG_USE_TUTORIAL> {
  int32_t tutorialIndex = 0;
  int32_t state = 0;
  int64_t userItemSeq_character = 0;
  int64_t userItemSeq_DiceDust = 0;
  int64_t userItemSeq_Goods = 0;
  int32_t iteminfoID_Dice = 0;
  void fields(auto&& f) {
    FIELDS(tutorialIndex, state, userItemSeq_character, userItemSeq_DiceDust, userItemSeq_Goods,
           iteminfoID_Dice);
  }
};

struct P_CG_SKIP_TUTORIAL : net::Note<Packet_CG::CG_SKIP_TUTORIAL> {
  int32_t tutorialIndex = 0;
  void fields(auto&& f) { FIELDS(tutorialIndex); }
};

struct P_GC_USE_TUTORIAL : net::Message<Packet_GC::GC_USE_TUTORIAL> {
  int32_t tutorialIndex = 0;
  int32_t state = 0;
  std::array<USER_ITEM_CHARACTER, 10> userItemInfo_character;
  USER_ITEM_DICE userItemInfo_dice;
  USER_ITEM_SKILL userItemInfo_skill;
  USER_ITEM_GOODS userItemInfo_goods;
  int32_t createResult = 0;
  USER_ITEM_OTHER userItemInfo_other;
  void fields(auto&& f) {
    FIELDS(tutorialIndex, state, userItemInfo_character, userItemInfo_dice, userItemInfo_skill,
           userItemInfo_goods, createResult, userItemInfo_other);
  }
};

struct P_GC_STORYMODE_LIST : net::Message<Packet_GC::GC_STORYMODE_LIST> {
  int32_t maxCount = 0;
  std::array<USER_STORYMODE_INFO, 20> substoryList;
  void fields(auto&& f) { FIELDS(maxCount, substoryList); }
};
