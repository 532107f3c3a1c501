#include "tutorial/story/story_in_match.h"

#include "app/game_global.h"
#include "app/input_hold.h"
#include "app/late_taps.h"
#include "app/story_flow.h"
#include "data/tables/data_manager.h"
#include "engine/log.h"
#include "engine/world.h"
#include "match/core/after_match.h"
#include "match/core/ingame_main.h"
#include "match/core/leaving.h"
#include "match/core/match_server.h"
#include "match/core/match_views.h"
#include "match/core/story_match.h"
#include "match/core/theme.h"
#include "match/popups/popup_openers.h"
#include "match/quests/match_quests.h"
#include "match/rejoin/snapshot.h"
#include "match/talk/emotion_balloons.h"
#include "net/messages/match_story.h"
#include "net/messages/match_talk.h"
#include "tutorial/story/storymode_manager.h"
#include "ui/popup_manager.h"

using engine::Routine;
using Condition = STORY_INGAME_SCRIPT_TYPE;

namespace {

StorymodeManager& story() { return StorymodeManager::Instance(); }

// --- the goals

bool isReached(const STORYMODE_INFO& stage, const STORYMODE_QUEST_ITEM_INFO& progress) {
  if (progress.id < 1) return false;
  const auto goal = std::ranges::find(stage.questItemInfo, progress.id, &STORYMODE_QUEST_ITEM_INFO::id);
  return goal != stage.questItemInfo.end() && isReachedBeforeEnd(*goal, progress.value);
}

void takeProgress(StoryQuests& quests, std::span<const STORYMODE_QUEST_ITEM_INFO> told) {
  for (const STORYMODE_QUEST_ITEM_INFO& one : told) {
    const auto known = std::ranges::find(quests.progress, one.id, &STORYMODE_QUEST_ITEM_INFO::id);
    if (known != quests.progress.end()) known->value = one.value;
  }
}

int64_t reachedGoals(const StoryQuests& quests) {
  return std::ranges::count_if(quests.progress,
                               [&](const auto& progress) { return isReached(*quests.stage, progress); });
}

// --- the match

// What was said before, and is said now.
struct StoryTalk {
  const STORY_INGAME_SCRIPT* line = nullptr;
  std::map<int32_t, int32_t> timesSaid, saidInCycle;  // by the lines' ids
  bool pausesTurn = false;                            // until everything has been said
};

class StoryInMatch : public engine::Component {
 public:
  void created() override;
  Routine end(bool isSuccess);
  Routine showResult(bool isWin);

 private:
  void hear(const StoryIncident& incident);
  const STORY_INGAME_SCRIPT* lineFor(int32_t conditionType, std::span<const int64_t> values) const;
  void ProcessIngameScript(int32_t conditionType, std::span<const int64_t> values);
  Routine CoStoryIngameScript();
  void fallSilent();
  void endPause() const;
  StoryTalk& talk() const { return main_->notes<StoryTalk>(); }

  engine::Ref<const ingame_main> main_;
  bool hasEnded_ = false;
};
const MatchView<StoryInMatch> view{ViewOrder::story};

// The goals of the stage; none if it was begun on another device.
StoryQuests& questsOf(const ingame_main& main) {
  StoryQuests& quests = main.notes<StoryQuests>();
  const STORYMODE_INFO* stage = story().stage();
  if (quests.stage || !stage) return quests;
  quests.stage = *stage;
  quests._isRetry = story().isRetry();
  if (stage->mainPhase > storyTutorial)
    for (const auto& goal : stage->questItemInfo) quests.progress.push_back({goal.id, 0});
  return quests;
}

void StoryInMatch::created() {
  main_ = ingame_main::of(*this);
  questsOf(*main_);
  main_->at<StoryIncident>(*this, &StoryInMatch::hear);
  main_->at<PlayerLeaves>(*this, [this](PlayerLeaves) {
    fallSilent();
    endPause();  // the server may refuse to let the player go
  });
  main_->at<MatchForgotten>(*this, [this](MatchForgotten) { fallSilent(); });
  // The server may still be holding the turn for a line that the lost connection has ended.
  main_->at<MatchRestored>(*this, [this](const MatchRestored&) { endPause(); });
}

Routine StoryInMatch::end(bool isSuccess) {
  if (hasEnded_) co_return;  // a second message must not skip the result
  hasEnded_ = true;
  const StoryQuests& quests = main_->notes<StoryQuests>();
  RefreshStoryMode(*main_, story().stage(), quests.progress, true);
  {
    const InputHold hold;
    co_await engine::realSeconds(3);
  }
  if (!story().stage())  // it was begun on another device, and is left without a result
    tellAfterMatch([isSuccess] { PopupManager::ShowToastID(isSuccess ? "match_win" : "match_lose"); });
  story().MoveNext(isSuccess);
}

Routine StoryInMatch::showResult(bool isWin) {
  {
    const InputHold hold;
    co_await engine::realSeconds(2);
  }
  PopupOpeners::of(*main_).ShowResultStory(isWin);
  if (!isWin) story().Clear();
  co_await letTapsPass();  // a tap anywhere closes it
}

// --- what is said

const STORY_INGAME_SCRIPT* StoryInMatch::lineFor(int32_t conditionType,
                                                 std::span<const int64_t> values) const {
  const STORYMODE_INFO* stage = story().stage();
  const bool hasLines = stage && stage->ingameScriptID > 0;  // the first match has a tutor instead
  return hasLines ? tables().GetStoryIngameScriptList(stage->ingameScriptID, talk().timesSaid, conditionType,
                                                      values)
                  : nullptr;
}

void StoryInMatch::hear(const StoryIncident& incident) {
  ProcessIngameScript(incident.conditionType, incident.values);
  if (incident.conditionType != Condition::GIVE_TURN || !lineFor(Condition::GIVE_TURN_PAUSE, incident.values))
    return;
  MatchServer::post(P_CG_SHARED_STATUS{.status = "STORYMODE_PAUSE_ON"});
  talk().pausesTurn = true;
  ProcessIngameScript(Condition::GIVE_TURN_PAUSE, incident.values);
}

void StoryInMatch::ProcessIngameScript(int32_t conditionType, std::span<const int64_t> values) {
  const STORY_INGAME_SCRIPT* line = lineFor(conditionType, values);
  if (!line) return;
  StoryTalk& said = talk();
  if (said.line && line->priority >= said.line->priority) return;
  said.line = line;
  restart(CoStoryIngameScript(), "CoStoryIngameScript");
}

Routine StoryInMatch::CoStoryIngameScript() {
  StoryTalk& said = talk();
  while (said.line) {
    const STORY_INGAME_SCRIPT& line = *said.line;
    const int32_t cycle = main_->_remainedCycle;
    const auto last = said.saidInCycle.find(line.id);
    const auto* speaker = tables()._storymodeEquipInfoMap.find(line.playerID);
    if ((last != said.saidInCycle.end() && last->second == cycle) || !speaker) break;
    said.saidInCycle[line.id] = cycle;
    ++said.timesSaid[line.id];
    constexpr float shownFor = 3;
    if (const auto balloons = object().get<EmotionBalloons>())
      balloons->ShowStoryLine(speaker->characterID, line.stringKey.str(), shownFor);
    co_await engine::seconds(shownFor);
    if (!said.line || !story().stage()) break;
    if (said.line->nextId < 1) break;
    said.line = tables().GetStoryIngameScript(story().stage()->ingameScriptID, said.line->nextId);
  }
  said.line = nullptr;
  endPause();
}

void StoryInMatch::fallSilent() {
  stop("CoStoryIngameScript");
  talk().line = nullptr;
}

void StoryInMatch::endPause() const {
  if (std::exchange(talk().pausesTurn, false))
    MatchServer::post(P_CG_SHARED_STATUS{.status = "STORYMODE_PAUSE_OFF"});
}

// --- the messages

Routine Deferred_GC_STORYMODE_END(ingame_main& main, P_GC_STORYMODE_END p) {
  if (main.IsWatcher()) co_return;
  const bool isSuccess = p.success >= 1;
  story().noteEnd(isSuccess);
  if (const auto shown = main.object().get<StoryInMatch>()) shown->start(shown->end(isSuccess));
  co_return;
}
const MatchHandler storyEnd{Deferred_GC_STORYMODE_END};

Routine Deferred_GC_STORYMODE_QUEST(ingame_main& main, P_GC_STORYMODE_QUEST p) {
  StoryQuests& quests = questsOf(main);
  if (!quests.stage) co_return;
  const int64_t before = reachedGoals(quests);
  takeProgress(quests, p._storyModeQuestInfoList);
  RefreshStoryMode(main, story().stage(), quests.progress, reachedGoals(quests) != before);
}
const MatchHandler storyQuest{Deferred_GC_STORYMODE_QUEST};

}  // namespace

void showStoryResult(bool isWin) {
  const auto shown = engine::World::current().findComponent<StoryInMatch>();
  if (global().isInMatch() && shown) {
    shown->start(shown->showResult(isWin));
    return;
  }
  engine::logError("ShowGameResult failed. " +
                   (shown ? "invalid current scene:" + std::to_string(global().currentScene)
                          : std::string("cannot find ingame_main")));
  story().Clear();
}
