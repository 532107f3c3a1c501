#include "ui/news.h"

#include "app/game_global.h"
#include "core/game_state.h"
#include "ui/gui_manager.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/scene_message_ex.h"
#include "ui/scene_watch.h"

namespace {

using SCENE = GameGlobal::SCENE;

struct News {
  std::deque<PopupInfo> unread;
};

bool canRead() {
  return !global().isIn(SCENE::SCENE_NONE, SCENE::SCENE_LOGIN, SCENE::SCENE_CHARCREATE, SCENE::SCENE_GAME,
                        SCENE::SCENE_MINIGAME);
}

void markRead() {
  if (auto& unread = gameState<News>().unread; !unread.empty()) unread.pop_front();
}

void showNext() {
  const auto& unread = gameState<News>().unread;
  if (mustDialogsWait() || !canRead()) return;
  while (!unread.empty() && !unread.front().isWanted()) markRead();
  if (unread.empty()) return;
  PopupInfo next = unread.front();
  for (auto* answer : {&next.okAction, &next.cancelAction})
    *answer = [then = *answer] {
      markRead();
      if (then) then();
    };
  PopupManager::ShowPopupEx(std::move(next));
}

engine::Routine showAll() {
  for (;; co_await engine::seconds(0.5)) showNext();
}
const SceneWatch everywhere{[](SceneMessageEx& scene) { scene.start(showAll(), "showNews"); }};

}  // namespace

void tellNews(PopupInfo news) {
  gameState<News>().unread.push_back(std::move(news));
  showNext();
}

bool mustDialogsWait() {
  if (GUIManager::openPopups() >= GUIManager::MAX_POPUP) return true;
  for (int32_t type = PopupType::COMMON_BEGIN + 1; type < PopupType::COMMON_END; ++type)
    if (PopupManager::GetPopupRoot(type)) return true;
  return false;
}
