// What a tap on an item opens.
#pragma once

#include "data/records/item_base.h"
#include "data/records/kinds.h"

struct ItemGetInfoArg {
  int32_t itemType = 0, itemInfoID = 0;  // type 0: the caller fills the popup
  int32_t grade = 0;                     // for a dice its enchant value
  int32_t level = 1;
  int64_t ownerId = -1;  // whose notes and mastery a skill card shows
  int panelDepth = 0;    // 0: the depth of the popup's layer
};

struct PackageInfoArg {
  std::vector<REWARD_ITEM_INFO> rewardItemInfos;
  std::string packageName;  // a name key (text/item_texts.h), told of the first item; or a finished text
};

namespace util {

enum class PACKAGE_TYPE { NONE, INFO, DETAIL };  // DETAIL: the player can look at the contents
PACKAGE_TYPE IsPackage(const REWARD_ITEM_INFO& reward);
inline bool hasContentsToView(const REWARD_ITEM_INFO& reward) {
  return IsPackage(reward) == PACKAGE_TYPE::DETAIL;
}
// Whether a mileage reward's icon offers to list what the reward can give.
bool hasListedContents(const REWARD_ITEM_INFO& reward);

// Opens the popup that suits this reward best: a package's contents, or the item's information.
void OnPackageOrItemGetInfo(const REWARD_ITEM_INFO& reward, int64_t ownerId = -1);
bool OnPackage(const REWARD_ITEM_INFO& reward, int64_t ownerId = -1);  // false for what is no package

constexpr int32_t medalId = 10001;  // under which the information about medals of every kind stands
void ShowPopupItemGetInfo(ItemKind itemType, int32_t itemInfoID, int32_t grade = 0, int32_t level = 1,
                          int64_t ownerId = -1);
bool ShowPopupCustomDecorate(DecoKind decoType,
                             int32_t itemId);  // false for a kind without a preview
void ShowPackagePopup(std::vector<REWARD_ITEM_INFO> rewards, std::string packageName);

}  // namespace util
