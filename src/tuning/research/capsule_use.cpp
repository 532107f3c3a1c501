// Capsules: the server picks the note that one fills, and the screen reveals it by a light that wanders over
// the notes. A button that is held goes on using them.
#include "app/application.h"
#include "core/list_ex.h"
#include "data/records/define.h"
#include "data/records/research_chapter.h"
#include "engine/input.h"
#include "engine/log.h"
#include "items/owned/research_holdings.h"
#include "items/owned/research_marks.h"
#include "net/messages/research.h"
#include "tuning/research/gui_research.h"
#include "tuning/research/popup_args.h"
#include "tuning/research/research_requests.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/questions.h"
#include "ui/replies.h"
#include "widgets/event_camera.h"

using ITEM = Define::ITEM_TYPE;

namespace {

// The wait for an answer takes the touch from its button, so the finger itself is asked.
bool isFingerDown(const engine::Object* onButton = nullptr) {
  return std::ranges::any_of(engine::Input::get().touches(), [&](const engine::Touch& touch) {
    return touch.phase != engine::TouchPhase::ended && touch.phase != engine::TouchPhase::cancelled &&
           (!onButton || widget::hitTest(touch.position).object.get() == onButton);
  });
}

}  // namespace

void GUIresearch::bindCapsules() {
  for (const CapsuleButton* one : {&goChapterCapsule_, &goCommonCapsule_, &goGuildCapsule_}) {
    const bool isCommon = one == &goCommonCapsule_;
    auto& touches = widget::Listener::of(*one->button);
    // In a lesson each click uses one capsule, and holding the button does nothing more.
    touches.press.set(
        [this, isCommon](engine::Object& button, bool down) {
          if (!isFingerDown()) held_.reset();
          if (down && !IsGuideTutorialInProcess()) useFrom(button, isCommon);
        },
        this);
    touches.click.set(
        [this, isCommon](engine::Object& button) {
          if (IsGuideTutorialInProcess()) {
            useFrom(button, isCommon);
            held_.reset();
          }
        },
        this);
    items::onTap(*one->cover, *this, [this] { tellWhyCovered(); });
  }
  items::onTap(*goEffRewardSkip_, *this, [this] { skipDraw(); });
}

void GUIresearch::tellWhyCovered() {
  const research::ChapterPtr chapter = current();
  PopupManager::ShowToastID(chapter && chapter->_isLock ? "chapter_lock_alert" : "capsule_disable");
}

void GUIresearch::useFrom(engine::Object& button, bool isCommon) {
  held_.reset();
  const research::ChapterPtr chapter = current();
  if (!chapter)
    return engine::log("OnButton_btn_use_chapter_capsule chapter null: " + std::to_string(currentChapterId_));
  if (chapter->_isLock) return;
  if (UseCapsule(*chapter, isCommon ? Define::RESEARCH_COMMON_CAPSULE : chapter->_chapterId))
    held_ = Press{button, isCommon};
}

bool GUIresearch::UseCapsule(const research::ResearchChapter& chapter, int32_t capsuleId) {
  if (!isEnableUseCapsule_) {
    engine::log("wait effect");
    return false;
  }
  if (isWaitPacket_) return false;
  if (research::isGuildChapter(chapter._chapterId) && refused(research::whyNoGuildResearch())) return false;
  if (research::isGuildChapter(chapter._chapterId) && capsuleId == Define::RESEARCH_COMMON_CAPSULE) {
    PopupManager::ShowToastID("mb_guild_use_common_alert_desc");
    return false;
  }
  if (chapter.full() >= notesOfChapter) return false;

  research::CapsuleUseArg use{noteTypeOf(chapter._chapterId), chapter._chapterId, ITEM::ITEM_TYPE_CAPSULE, 1,
                              capsuleId};
  if (researchHoldings().GetResearchCapsuleCount(capsuleId) < 1) {
    use._useItemType = chapter._info->m_buy_capsule_item_type;
    use._useCount = static_cast<int32_t>(chapter._info->m_buy_capsule_item_value);
    isAsked_ = false;
  }
  if (!isAsked_) {
    open({.popupType = PopupType::RESEARCH_CAPSULE_USE, .arg = use});
    return false;
  }
  start(send(use._chapterId, use._useItemType, use._capsuleId, use._useCount));
  return true;
}

// A refusal and a lost connection free the buttons as well; the player has been told.
engine::Routine GUIresearch::send(int32_t chapterId, ItemKind itemType, int32_t capsuleId, int32_t count) {
  isWaitPacket_ = true;
  const auto sent = NetworkProcess::Send_CG_USE_CAPSULE(chapterId, itemType, capsuleId, count);
  const bool isUsed = (co_await reply<P_GC_USE_CAPSULE>(sent)).has_value();
  isWaitPacket_ = false;
  if (!isUsed) held_.reset();
}

void GUIresearch::capsuleUsed(const USER_RESEARCH_NOTE_INFO& note) {
  isWaitPacket_ = false;
  isAsked_ = true;
  if (!isFingerDown()) held_.reset();
  showStock(currentChapterId_);
  const bool isShown = note.m_chapter_id == currentChapterId_;
  if (held_ || !isShown) return skipDraw();
  isEnableUseCapsule_ = false;
  goEffRewardSkip_->setActive(true);
  draw_.end();
  draw_ = start(CoUseCapsule(note));
}

engine::Routine GUIresearch::CoUseCapsule(USER_RESEARCH_NOTE_INFO note) {
  std::vector<ResearchItem*> order;
  ResearchItem* target = nullptr;
  for (const auto& slot : itemReward_) {
    slot->hideEffects();
    order.push_back(&*slot);
    if (slot->shows(note.m_chapter_id, note.m_idx)) target = &*slot;
  }
  ListEx::Shuffle(order);
  if (!target) order.clear();
  constexpr std::array delays{0.1, 0.2};
  for (const double delay : delays) {
    if (target) order.push_back(target);  // each round ends on it, the second one for longer
    for (ResearchItem* slot : order) {
      slot->setLit(true);
      co_await engine::seconds(delay);
      slot->setLit(false);
    }
  }
  goEffRewardSkip_->setActive(false);
  Refresh();
}

void GUIresearch::skipDraw() {
  goEffRewardSkip_->setActive(false);
  draw_.end();
  for (const auto& slot : itemReward_) slot->hideEffects();
  Refresh();
}

engine::Routine GUIresearch::CoUseCapsuleContinuous() {
  constexpr double stepSeconds = 0.5;
  while (true) {
    if (held_ && !isWaitPacket_) useAgain(*held_);
    co_await engine::seconds(stepSeconds);
  }
}

void GUIresearch::useAgain(Press press) {
  if (press.button && isFingerDown(press.button.get()))
    useFrom(*press.button, press.isCommon);
  else
    held_.reset();
}
