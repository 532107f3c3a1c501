// Imprinting, without a widget: what an attempt is made of, what it costs, and how likely it is to succeed.
// Equipment and skill cards differ only in their Kind.
#pragma once

#include <optional>

#include "data/records/define.h"
#include "data/records/rows_imprint.h"
#include "data/records/user_items.h"

namespace imprint {

using Stack = USER_ITEM_OTHER;
using Stacks = std::vector<Stack>;

struct Kind {
  ImprintType::Type type;
  int32_t materialType, assistanceType, assistanceId;
  int32_t benefit;                // the benefit of a membership that lets its points pay
  std::string_view saleQuestion;  // the key of what is asked before materials are sold

  const IMPRINT_CONST_INFO* rules() const;
  const IMPRINT_ASSISTANCE_INFO* assistance() const;
  std::string assistanceIcon() const;
  Stacks ownedMaterials() const;
  bool isPayableInPoints() const;
};
inline constexpr Kind ofGoods{ImprintType::Goods,
                              Define::ITEM_TYPE::ITEM_TYPE_GOODS_IMPRINT,
                              Define::ITEM_TYPE::ITEM_TYPE_GOODS_IMPRINT_SUB,
                              1,
                              Define::MEMBERSHIP_BENEFITS_TYPE::GOODS_IMPRINT,
                              "s_goods_check_imprint_rare"};
inline constexpr Kind ofCards{ImprintType::SkillCard,
                              Define::ITEM_TYPE::ITEM_TYPE_SKILLCARD_IMPRINT,
                              Define::ITEM_TYPE::ITEM_TYPE_SKILLCARD_IMPRINT_SUB,
                              2,
                              Define::MEMBERSHIP_BENEFITS_TYPE::SKILLCARD_IMPRINT,
                              "s_skill_check_imprint_rare"};

// The piece or card that is worked on.
struct Target {
  int64_t seq = 0;
  int32_t imprintID = 0, imprintLevel = 0;
};

struct Price {
  int32_t type = 0, id = 0;
  int64_t value = 0;
};

// What the player has chosen for an attempt. The `value` of a stack is how many of it are used.
struct Attempt {
  enum class Mode { idle, imprint, enhance, reImprint, recovery };
  struct Odds {
    int32_t percent = 0;
    int32_t certain = 0;  // how many of the tries are sure to succeed
  };

  Kind kind = ofGoods;
  std::optional<Target> target = {};
  std::optional<Stack> material = {}, assistance = {};

  Mode mode() const;
  int32_t tries() const { return material ? int32_t(material->value) : 0; }
  std::optional<Price> price() const;  // none when the tables name no price
  Odds odds() const;
};

// How many units of assistance make each of the tries certain.
int64_t GetCountForMaxProb(const Attempt& attempt);

// `order` is a UIDefine::SORT_STATE; the stack of `firstId` stands before all others.
void sort(Stacks& stacks, int32_t order, int64_t Stack::* age, int32_t firstId = -1);

void PlusUserItemOther(Stacks& list, const Stack& item);
void MinusUserItemOther(Stacks& list, const Stack& item);
int64_t saleValue(const Stacks& stacks);  // in units of assistance

}  // namespace imprint
