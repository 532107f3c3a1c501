#include "ui/lock_checks.h"

#include "app/game_global.h"
#include "app/guild_manager.h"
#include "core/game_state.h"
#include "data/records/names.h"
#include "rules/content_rules.h"
#include "rules/name_rules.h"
#include "ui/find.h"
#include "ui/popup_manager.h"
#include "ui/questions.h"

static const engine::Fill levels{SceneFlow::refusesScene, util::ProcessIsUserLevelLocked};

namespace util {

bool ProcessIsUserLevelLocked(SceneKind scene) {
  if (global().isInMatch()) return IsUserLevelLocked(scene);
  return refused(whySceneIsLocked(scene));
}

void SetLevelLock(engine::Object& lock, int32_t level) {
  if (const auto label = GetComponent<widget::Label>(lock, "label"))
    label->setText(text::of("LEVEL_LOCK", level));
}

bool IsEnableCharTranscend(int32_t level, int32_t grade, bool showToast) {
  const Refusal why = whyNotTranscend(level, grade);
  return showToast ? !refused(why) : !why;
}

bool IsPossibleGuildName(std::string_view name) { return !refused(whyNotGuildName(name)); }

bool refusesLongChat(std::string_view line) {
  const bool isTooLong = line.size() > data::longestWritten;
  if (isTooLong) PopupManager::ShowToastID("r_chat_error7");
  return isTooLong;
}

bool IsRequestAdListFull() {
  if (!gameState<AdRequests>()._isRequestFullAdList) return false;
  PopupManager::ShowToastID("ad_retry_alert_desc");
  return true;
}

bool lacksGuildRecord() {
  GuildManager& guild = GuildManager::instance();
  if (!GuildManager::IsGuildJoin() || guild._ownerGuildInfo) return false;
  guild.SendOwnerGuildInfo(false);  // the player can enter with the next tap
  PopupManager::ShowToastID("error_guild_info_null");
  return true;
}

}  // namespace util
