// Every text of the game:
//
//   strings().GetString("s1525")
//   strings().GetString("i_acquiring", 2)
//   strings().Format("p_skillbuffturn", {turns})
//
// Each topic has a header of its own, which this one only collects.
#pragma once

#include "text/ability_texts.h"
#include "text/filter_texts.h"
#include "text/goods_texts.h"
#include "text/icon_texts.h"
#include "text/item_texts.h"
#include "text/message_texts.h"
#include "text/money_texts.h"
#include "text/skill_texts.h"
#include "text/time_texts.h"

class StringManager final : public AbilityTexts,
                            public FilterTexts,
                            public GoodsTexts,
                            public IconTexts,
                            public ItemTexts,
                            public MessageTexts,
                            public MoneyTexts,
                            public SkillTexts,
                            public TimeTexts {
 public:
  static StringManager& Instance();  // made on first use
  static void DoReset();             // the next use makes a new, empty one
  static void OnApplicationQuit() { DoReset(); }

 private:
  StringManager() = default;
};

inline const StringManager& strings() { return StringManager::Instance(); }
