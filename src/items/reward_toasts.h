// Toasts over the lobby that announce a reward. There is one of each kind; a new play starts it anew. In the
// match they do nothing.
#pragma once

#include "data/records/item_base.h"
#include "engine/math.h"

struct FadingToastLook {
  bool playEffect = false;
  engine::Vec2 offset = {};  // 1 is the size of the screen
  engine::Vec2 scale = {};   // of the background; 0,0 keeps the size that it was drawn with
};

// The argument of the popup GUILD_TOAST_SKIN_ALERT.
struct GuildSkinAlert {
  enum Type : int32_t { none, firstVisit, firstVisitAfterCreation, newSkin, changedSkin };
  int32_t _type = none, _skinID = 0;
};

namespace util {

// The key's text takes the reward's name and count. Without a reward it stands alone.
void ShowRewardToast(std::string_view key, std::optional<REWARD_ITEM_INFO> reward, bool playEffect = false);
inline void ShowMissionRewardToast(std::optional<REWARD_ITEM_INFO> reward) {
  ShowRewardToast("new_misson_popup_alert", std::move(reward));
}
void ShowMissionRewardToast(const REWARD_ITEM_INFO& reward, const REWARD_ITEM_INFO& more);  // both in one

void ShowRewardToastAlpha(std::string_view key, std::optional<REWARD_ITEM_INFO> reward,
                          FadingToastLook look = {});
void ShowRewardToastAlphaUsedText(std::string_view text, std::optional<REWARD_ITEM_INFO> reward,
                                  FadingToastLook look = {});  // nothing without a reward
void ShowIconToastAlpha(std::string_view key, std::string_view iconPath, FadingToastLook look = {});

GuildSkinAlert ShowGuildSkinAlert();  // returns what the toast shows

}  // namespace util
