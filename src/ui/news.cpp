#include "ui/news.h"

#include "app/application.h"
#include "app/game_global.h"
#include "app/late_taps.h"
#include "core/game_state.h"
#include "core/tomorrow.h"
#include "net/game/wire.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/back_board.h"
#include "ui/find.h"
#include "ui/gui_manager.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/scene_message_ex.h"
#include "ui/scene_watch.h"
#include "ui/wait_lock.h"
#include "widgets/label.h"

namespace {

struct Unread {
  PopupInfo popup;
  const LastingNews* source = nullptr;
  std::string id = {};
  std::function<void()> read = {};
};
struct News {
  std::deque<Unread> unread;
  engine::Ref<POPUP_Base> shown;  // the first of them
  engine::Subscription closing;
};

struct ComingAgain {
  std::set<const LastingNews*> sources;
};

std::vector<const LastingNews*>& lasting() {
  static std::vector<const LastingNews*> all;
  return all;
}

bool canRead() {
  return !global().isIn(SCENE::SCENE_NONE, SCENE::SCENE_LOGIN, SCENE::SCENE_CHARCREATE, SCENE::SCENE_GAME,
                        SCENE::SCENE_MINIGAME_TAPTAP, SCENE::SCENE_MINIGAME_PENALTY);
}

void markRead() {
  auto& unread = gameState<News>().unread;
  if (unread.empty()) return;
  const Unread first = std::move(unread.front());
  unread.pop_front();
  if (first.source) first.source->markTold(first.id);
  if (first.read) first.read();
}

// The player was about to touch what lies below, or to press the back key, which a new dialog sets free.
engine::Ref<engine::Object> show(PopupInfo news) {
  const auto dialog = PopupManager::ShowPopupEx(std::move(news));
  engine::startFree(letTapsPass(), "letTapsPass");
  return dialog;
}

engine::Routine letAnswer(engine::Ref<POPUP_Base> urgent) {
  letOnlyButtonsAnswer(*urgent);  // nobody is asked twice
  co_await letTapsPass(1);
  co_await makeWayFor(urgent);
}

void showNext() {
  auto& [unread, shown, closing] = gameState<News>();
  const auto type = shown ? shown->_PopupInfo.popupType : PopupInfo::noPopup;
  const bool isReminder = type == PopupType::OKCANCEL && !unread.empty() && unread.front().source;
  // The answer to any other late question tells that it is too late.
  if ((type == PopupType::OK || isReminder) && shown->isOpen() && !shown->_PopupInfo.isWanted())
    shown->Close();
  if (mustDialogsWait() || !canRead() || (shown && !GUIManager::isCommon(shown->_PopupInfo.popupType)))
    return;
  while (!unread.empty() && !unread.front().popup.isWanted()) unread.pop_front();
  if (unread.empty()) return;
  PopupInfo next = unread.front().popup;
  const bool isDialog = GUIManager::isCommon(next.popupType);
  const bool isBetweenMatches = global().IsAutoMatch() && global().isIn(SCENE::SCENE_LOBBY);
  if (isDialog && isBetweenMatches) return;  // the series would wait for who may not be there
  if (!isDialog && mustWindowsWait()) {
    std::ranges::rotate(unread, unread.begin() + 1);
    return;
  }
  if (isDialog) {
    for (auto* answer : {&next.okAction, &next.cancelAction})
      *answer = [then = *answer] {
        markRead();
        if (then) then();
      };
  }
  const auto popup = show(std::move(next));
  shown = popup ? popup->get<POPUP_Base>() : nullptr;
  if (isDialog) return;
  if (!shown || !shown->isOpen()) {  // it has nothing to show
    shown = {};
    return markRead();
  }
  if (isBetweenMatches) global().SetAutoMatch(false);  // a reward ends the series
  closing =
      PopupManager::Instance().OnPopupTypesRemove.listen([type = shown->_PopupInfo.popupType](auto closed) {
        if (closed != type || !gameState<News>().shown) return;
        gameState<News>().shown = {};
        markRead();
      });
}

// Its time goes on while it waits, and while it stands open.
void renew(Unread& news, const std::string& message) {
  const std::string old = std::exchange(news.popup.message, message);
  const auto& shown = gameState<News>().shown;
  if (old == message || !shown || shown->_PopupInfo.message != old) return;
  shown->_PopupInfo.message = message;
  if (const auto label = util::GetComponent<widget::Label>(shown->object(), "Anchor/set_nick/label"))
    label->setText(message);
}

engine::Routine showAll() {
  for (;; co_await engine::seconds(0.5)) showNext();
}

engine::Routine lookForLasting() {
  for (;; co_await engine::seconds(1))
    for (const LastingNews* one : lasting()) one->look();
}
const SceneWatch everywhere{[](SceneMessageEx& scene) {
  scene.start(showAll(), "showNews");
  if (!global().isIn(SCENE::SCENE_NONE, SCENE::SCENE_LOGIN, SCENE::SCENE_CHARCREATE))
    scene.start(lookForLasting(), "lookForLasting");
}};

}  // namespace

void tellNews(PopupInfo news, std::function<void()> read) {
  gameState<News>().unread.push_back({.popup = std::move(news), .read = std::move(read)});
  showNext();
}

void showResult(PopupInfo result) {
  if (canRead() && (GUIManager::isCommon(result.popupType) || !mustWindowsWait()))
    show(std::move(result));
  else
    tellNews(std::move(result));
}

LastingNews::LastingNews(const std::string& name, std::optional<Item> (*latest)())
    : told_("TOLD_" + name), latest_(latest) {
  lasting().push_back(this);
}

void LastingNews::look() const {
  std::optional<Item> item = latest_();
  if (!item) return;
  auto& comingAgain = gameState<ComingAgain>().sources;
  if (item->comesAgain) comingAgain.insert(this);
  if (item->id.empty()) {
    if (comingAgain.erase(this) != 0) told_.forget();
    return;
  }
  if (told_.get() == item->id) return;
  auto& unread = gameState<News>().unread;
  const auto queued = std::ranges::find_if(
      unread, [&](const Unread& one) { return one.source == this && one.id == item->id; });
  if (queued != unread.end()) return renew(*queued, item->popup.message);
  if (global().IsAutoMatch()) return;
  item->popup._askerIsThere = [this, id = item->id] {
    const auto now = latest_();
    return now && now->id == id && told_.get() != id;
  };
  unread.push_back({std::move(item->popup), this, std::move(item->id)});
}

std::optional<LastingNews::Item> rewardsAtStake(int64_t end, int lastDays, std::string_view text,
                                                std::function<void()> take) {
  if (!global().isIn(SCENE::SCENE_LOBBY)) return {};
  if (end == 0) return LastingNews::Item();
  const int64_t left = end - now();
  if (left > lastDays * TimeManager::DAY_SEC || left <= 0) return {};
  return {{.id = std::to_string(tomorrow()),
           .popup = {.popupType = PopupType::OKCANCEL,
                     .message = text::of(text, strings().TimeToStrHMS(left)),
                     .okAction = std::move(take)},
           .comesAgain = left <= TimeManager::DAY_SEC}};
}

engine::Ref<engine::Object> tellAtOnce(PopupInfo urgent) {
  auto& [unread, shown, closing] = gameState<News>();
  for (const PopupType::Type type : {PopupType::OK, PopupType::TITLE_OK}) {
    const POPUP_Base* const message = PopupManager::GetPopupRoot(type);
    if (!message || !message->isOpen() || message == shown.get()) continue;
    PopupInfo& again = unread.emplace_back(message->_PopupInfo).popup;
    if (again.okAction)  // it may lead on from this scene only
      again._askerIsThere = [scene = global().currentScene, isThere = again._askerIsThere] {
        return global().isIn(scene) && (!isThere || isThere());
      };
  }
  const auto dialog = PopupManager::ShowPopupEx(std::move(urgent));
  if (dialog) engine::startFree(letAnswer(dialog->get<POPUP_Base>()), "letAnswer");
  return dialog;
}

bool mustWindowsWait() {
  constexpr std::array rooms{SCENE::SCENE_TOURNAMENT_ROOM, SCENE::SCENE_LEAGUE_TOURNAMENT_ROOM,
                             SCENE::SCENE_FINAL_TOURNAMENT_ROOM, SCENE::SCENE_TEAM_TAG_MATCH};
  return std::ranges::any_of(
      rooms, [](SceneKind room) { return global().currentScene == room || global()._nextScene == room; });
}

bool mustDialogsWait() {
  if (!net::isConnected()) return true;         // which is being told
  if (IsGuideTutorialInProcess()) return true;  // a lesson covers dialogs, and they its lit button
  // A popup opens above all others, also when those below have closed.
  constexpr int uppermost = GUIManager::MAX_POPUP - 1;
  if (GUIManager::openPopups() > 0 && GUIManager::Instance()->GetLastPopupDepth() == uppermost) return true;
  for (int32_t type = PopupType::COMMON_BEGIN + 1; type < PopupType::COMMON_END; ++type)
    if (const POPUP_Base* dialog = PopupManager::GetPopupRoot(PopupType::Type(type)))
      if (dialog->isOpen() || dialog->_PopupInfo.endAniOkAction || dialog->_PopupInfo.endAniCancelAction)
        return true;
  return false;
}
