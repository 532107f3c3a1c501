// For testers: what an item is to tables and servers, in a few short lines.
//
//   describe(*card)                                     "Id: 4\nSeq: 12\nType: 3\nS: 1 G: 2"
//   ItemDebug::ShowInfo(row, "icon", describe(*card));  as a label over the row's icon
#pragma once

#include <string>

#include "engine/reactive.h"

class Character;
class Goods;
class SkillCard;
class UIMessageSkillCard;
struct ITEM_DICE;
struct ItemGetInfoArg;
struct MALL_INFO;
struct MASQUERADE_CONDITION_INFO;
struct MissionInfo;
struct REWARD_ITEM_INFO;
struct SHOP_INFO;
struct USER_ITEM_DICE;
struct USER_PET_INFO;

namespace devtools {

std::string describe(const SkillCard& card);
std::string describe(const Character& character);
std::string describe(const Goods& goods);
std::string describe(const ITEM_DICE& row, const USER_ITEM_DICE& dice);
std::string describe(const MALL_INFO& product);
std::string describe(const REWARD_ITEM_INFO& reward);
std::string describe(const MissionInfo& mission);
std::string describe(const SHOP_INFO& product);
std::string describe(const MASQUERADE_CONDITION_INFO& condition);
std::string describe(const UIMessageSkillCard& card);
std::string describe(const USER_PET_INFO& pet);
std::string describe(const ItemGetInfoArg& item);  // of a random box also all its prizes

// Lays labels over the items that the screen shows, in a QA build and while that is switched on.
class ItemDebug : public engine::Component {
 public:
  static bool IsEnable() { return IsEnableRP(); }
  static void setIsEnable(bool on);  // outlasts restarts
  static engine::Observed<bool> IsEnableRP();

  // `raise` lifts the label above the target's middle, in UI units. An empty path is the parent itself.
  static void ShowInfo(engine::Object& parent, std::string_view targetPath, std::string_view text,
                       int raise = 0);
  static int CalculateNextDepth(const engine::Object& parent);  // above every widget at and below it

  void fields(engine::FieldVisitor& f) override;
  void started() override;
  void update() override;

 private:
  double next_ = 0;
};

}  // namespace devtools
