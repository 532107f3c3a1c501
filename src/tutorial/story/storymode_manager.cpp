#include "tutorial/story/storymode_manager.h"

#include "app/application.h"
#include "app/content_records.h"
#include "app/game_global.h"
#include "app/lesson_states.h"
#include "app/lobby_state.h"
#include "app/match_entry.h"
#include "app/story_flow.h"
#include "core/saved.h"
#include "core/sound_manager.h"
#include "data/tables/data_manager.h"
#include "data/tables/story_phases.h"
#include "engine/draw.h"
#include "engine/log.h"
#include "items/owned/item_lists.h"
#include "match/core/story_match.h"
#include "match/entry/match_making.h"
#include "net/game/handler_order.h"
#include "net/messages/matching.h"
#include "platform/front/analytics.h"
#include "platform/front/player_helpers.h"
#include "text/text_of.h"
#include "tutorial/story/story_in_match.h"
#include "ui/near_match.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "ui/wait_lock.h"

using Phase = STORYMODE_PHASE_TYPE;

namespace {

STORYMODE_PHASE_INFO phaseOf(Phase::Type type) {
  STORYMODE_PHASE_INFO phase;
  phase.type = type;
  return phase;
}

const Saved<int32_t> matchMainPhase{"STORY_MATCH_MAIN_PHASE"}, matchSubPhase{"STORY_MATCH_SUB_PHASE"};

bool isPlaying() { return StorymodeManager::Instance().stage() != nullptr; }

const net::OnMessage started{[](const P_GC_STORYMODE_GAME_START&) { StorymodeManager::Instance().resume(); },
                             net::afterOthers};

// The match did not come about, and the player has been told why.
void abandon() {
  if (!isPlaying()) return;
  StorymodeManager::Instance().Clear();
  SoundManager::PlayLobbyBGM();
  for (const PopupType::Type type : {PopupType::STORY_TITLE, PopupType::STORY_SCRIPT})
    if (POPUP_Base* popup = PopupManager::GetPopupRoot(type)) popup->Close();
}

// Its tables or its board may be missing, so nobody is led to the first match twice in a login.
void countFirstMatch() {
  if (int32_t* state = lessonState("tutorial_ingame"))
    *state = Define::TUTORIAL_STATE::TUTORIAL_STATE_SUCCESS;
}

const engine::Fill starts{storyFlow.Start,
                          [](int32_t mainPhase, int32_t subPhase, bool isReplay, bool isReplayIngame) {
                            StorymodeManager::Instance().Start(mainPhase, subPhase, isReplay, isReplayIngame);
                          }},
    goesOn{storyFlow.MoveNext, [](bool success) { StorymodeManager::Instance().MoveNext(success); }},
    ends{storyFlow.Clear, [] { StorymodeManager::Instance().Clear(); }};

}  // namespace

// --- the way through the stages

int32_t StorymodeManager::completedOf(int32_t mainPhase) {
  return storymodeInfo().GetCompletedStoryModePhase(mainPhase);
}

bool StorymodeManager::IsCompleted(int32_t mainPhase, int32_t subPhase) {
  return subPhase <= completedOf(mainPhase);
}

bool StorymodeManager::IsLocked(int32_t mainPhase, int32_t subPhase) {
  return subPhase > completedOf(mainPhase) + 1;
}

bool StorymodeManager::IsLastSubPhase(int32_t mainPhase, int32_t subPhase) {
  const auto stages = tables().GetStoryModeInfoList(mainPhase);
  return !stages.empty() && stages.back()->subPhase == subPhase;
}

bool StorymodeManager::isRetry() const {
  if (!curInfo_) return false;
  return curInfo_->mainPhase == storyTutorial ? util::IsClearIngameTutorial()
                                              : IsCompleted(curInfo_->mainPhase, curInfo_->subPhase);
}

// --- a stage

void StorymodeManager::Clear() {
  if (curInfo_ && curInfo_->mainPhase == storyTutorial) countFirstMatch();
  curInfo_ = nullptr;
  lstPhaseInfo_.clear();
  curPhaseIndex_ = -1;
  isReplay_ = false;
  matchMainPhase.forget();
  matchSubPhase.forget();
  gameState<StoryMatch>() = {};
}

void StorymodeManager::Start(int32_t mainPhase, int32_t subPhase, bool isReplay, bool isReplayIngame) {
  Clear();
  const STORYMODE_INFO* stage = tables().GetStoryModeInfo(mainPhase, subPhase);
  if (!stage && mainPhase == storyTutorial) {
    countFirstMatch();
    global().ChangeScene(SCENE::SCENE_LOBBY);
  }
  if (!stage) return;
  take(*stage);
  isReplay_ = isReplay;
  gameState<StoryMatch>().isReplayIngame = isReplayIngame;
  if (mainPhase == storyTutorial && !isReplayIngame)
    RUVPluginHelper::SendEvent(InAppLog::InGameTutorial_Start, "InGame Tutorial Start");
  MoveNext(true);
}

void StorymodeManager::take(const STORYMODE_INFO& stage) {
  curInfo_ = &stage;
  StoryMatch& match = gameState<StoryMatch>();
  match.isPlaying = true;
  match.isTutorial = stage.mainPhase == storyTutorial;
  const auto own = tables()._storymodePhaseMap.find(storyPhasesKey(stage.mainPhase, stage.subPhase));
  lstPhaseInfo_ = {phaseOf(Phase::TITLE)};
  lstPhaseInfo_.insert(lstPhaseInfo_.end(), own.begin(), own.end());
  lstPhaseInfo_.push_back(phaseOf(Phase::GAME_EXIT));
}

void StorymodeManager::resume() {
  if (curInfo_ || !matchSubPhase.exists()) return;
  const STORYMODE_INFO* stage = tables().GetStoryModeInfo(matchMainPhase, matchSubPhase);
  if (!stage) return;
  take(*stage);
  storymodeInfo().selectedMainPhase = stage->mainPhase;
  while (phase() != Phase::GAME && curPhaseIndex_ < std::ssize(lstPhaseInfo_)) ++curPhaseIndex_;
}

int32_t StorymodeManager::phase() const {
  const bool isOnTheWay = curPhaseIndex_ >= 0 && curPhaseIndex_ < std::ssize(lstPhaseInfo_);
  return isOnTheWay ? *lstPhaseInfo_[curPhaseIndex_].type : -1;
}

void StorymodeManager::MoveNext(bool success) {
  if (!curInfo_) return ExitIngame();
  if (!success) return showStoryResult(false);
  do {
    ++curPhaseIndex_;
  } while (isReplay_ && (phase() == Phase::GAME || phase() == Phase::GAME_SUCCESS));
  if (phase() == -1)
    ExitIngame();
  else
    ProcessPhase();
}

void StorymodeManager::ProcessPhase() {
  const STORYMODE_KEY key{curInfo_->mainPhase, curInfo_->subPhase};
  engine::log("StorymodeManager:ProcessPhase:" + key.ToString() + ":" + std::to_string(curPhaseIndex_));
  switch (phase()) {
    case Phase::TITLE: {
      const bool isTutorial = curInfo_->mainPhase == storyTutorial;
      StoryTitleArg title{
          text::of(curInfo_->title.view()),
          text::of(isTutorial ? "story_title_start01" : "story_title_start02", curInfo_->subPhase)};
      return tell({.popupType = PopupType::STORY_TITLE, .arg = std::move(title), .isLock = false});
    }
    case Phase::STORY:
      return playScript(lstPhaseInfo_[curPhaseIndex_].arg.str());
    case Phase::GAME:
      return unlessMatchHasComeNear(PopupManager::Instance(), [this] { askForMatch(); }, abandon);
    case Phase::GAME_SUCCESS:
      return showStoryResult(true);
    case Phase::GAME_EXIT:
      if (!isReplay_) return ExitIngame();
      SoundManager::PlayLobbyBGM();
      return Clear();
    default:
      return;
  }
}

void StorymodeManager::playScript(const std::string& name) {
  const bool isKnown = data::firstWhere(
      tables()._storyScriptList, [&](const STORY_SCRIPT_FILE& file) { return file.name.view() == name; });
  // Phones of this size.
  const bool isTooSlow = engine::Screen::width() == 2436 && engine::Screen::height() == 1125;
  if (!isKnown || isTooSlow) return MoveNext(true);
  tell({.popupType = PopupType::STORY_SCRIPT, .arg = StoryScriptArg{name, true, isReplay_}, .isLock = false});
}

void StorymodeManager::tell(PopupInfo info) {
  const int32_t index = curPhaseIndex_;  // a script without a word leads on at once
  if (const auto popup = PopupManager::ShowPopupEx(std::move(info)))
    engine::startFree(forgetUnlessLedOn(popup, index), "forgetUnlessLedOn");
  else
    MoveNext(true);
}

// Who is called away while the stage is told plays another match next, which is not the stage's.
engine::Routine StorymodeManager::forgetUnlessLedOn(engine::Ref<engine::Object> told, int32_t index) {
  co_await engine::until([&] { return !told || Instance().curPhaseIndex_ != index; });
  if (Instance().curPhaseIndex_ == index) Instance().Clear();
}

void StorymodeManager::askForMatch() {
  using Play = Define::PLAY_TYPE;
  if (curInfo_->mainPhase == storyTutorial) return PlayTutorialInGame(!isRetry());
  const int32_t players = curInfo_->playerCount;
  global().chooseMatch(players == 4   ? Play::PLAY_TYPE_AI_4
                       : players == 3 ? Play::PLAY_TYPE_AI_3
                                      : Play::PLAY_TYPE_AI_2,
                       curInfo_->mapID);
  matchMainPhase.set(curInfo_->mainPhase);
  matchSubPhase.set(curInfo_->subPhase);
  const net::Sent asked = NetworkProcess::Send_CG_STORYMODE_MATCH(curInfo_->id);
  gameState<MatchEntry>().asked = asked;
  engine::startFree(awaitMatch(asked), "awaitMatch");
}

// Without this the player would be left with a title card that never goes.
engine::Routine StorymodeManager::awaitMatch(net::Sent asked) {
  const WaitLock sign;
  const auto started = co_await reply<P_GC_STORYMODE_GAME_START>(asked);
  if (!started || !global().isBoundForMatch()) abandon();
}

void StorymodeManager::noteEnd(bool success) {
  gameState<StoryMatch>().isResultReceived = true;
  if (!success) return;
  // A match that was begun on another device: only the server knows which stage it is.
  if (!curInfo_) {
    NetworkProcess::Send_CG_STORYMODE_LIST();
    return;
  }
  const auto [mainPhase, subPhase] = STORYMODE_KEY{curInfo_->mainPhase, curInfo_->subPhase};
  if (IsCompleted(mainPhase, subPhase)) return;
  GG_STORYMODE_INFO& story = storymodeInfo();
  story.dicCompletedStoryModePhase[mainPhase] = subPhase;
  if (!IsLastSubPhase(mainPhase, subPhase)) story.unlockDirectionStorymodeKey = {mainPhase, subPhase};
}

void StorymodeManager::ExitIngame() {
  const bool isTutorial = curInfo_ && curInfo_->mainPhase == storyTutorial;
  if (isTutorial || global().isInMatch()) {
    global().OutMatchRoom();
    global().ChangeScene(isTutorial ? SCENE::SCENE_LOBBY : storySceneOf(storymodeInfo().selectedMainPhase));
  }
  Clear();
}

void closeUnlessMatchFollows(POPUP_Base& popup) {
  if (StorymodeManager::Instance().phase() != Phase::GAME) popup.Close();
}
