// Plays a stage of the story: its title, the scripts before and after, and the match between them. Each phase
// calls `MoveNext` when it is over.
#pragma once

#include <vector>

#include "core/game_state.h"
#include "data/records/rows_story.h"
#include "net/game/wire.h"

class POPUP_Base;
struct PopupInfo;

class StorymodeManager {
 public:
  static StorymodeManager& Instance() { return gameState<StorymodeManager>(); }

  // A replay shows the scripts again, without the match. `isReplayIngame` is the match that teaches the game,
  // played once more.
  void Start(int32_t mainPhase, int32_t subPhase, bool isReplay = false, bool isReplayIngame = false);
  void resume();  // the stage whose match a new login has led back to, if it was begun on this device
  void MoveNext(bool success);
  void Clear();

  const STORYMODE_INFO* stage() const { return curInfo_; }  // null: none is played
  int32_t phase() const;                                    // a STORYMODE_PHASE_TYPE; -1 for none
  // Whether the stage has been cleared already. After its match is won that is so for the first time, too.
  bool isRetry() const;

  // The server has ended the match.
  void noteEnd(bool success);

  // --- the way through the stages
  static int32_t completedOf(int32_t mainPhase);  // the last sub phase that was cleared; 0 for none
  static bool IsCompleted(int32_t mainPhase, int32_t subPhase);
  static bool IsLocked(int32_t mainPhase, int32_t subPhase);
  static bool IsLastSubPhase(int32_t mainPhase, int32_t subPhase);

 private:
  void take(const STORYMODE_INFO& stage);
  void ProcessPhase();
  void playScript(const std::string& name);
  void tell(PopupInfo info);
  void askForMatch();
  static engine::Routine awaitMatch(net::Sent asked);
  static engine::Routine forgetUnlessLedOn(engine::Ref<engine::Object> told, int32_t index);
  void ExitIngame();

  const STORYMODE_INFO* curInfo_ = nullptr;
  std::vector<STORYMODE_PHASE_INFO> lstPhaseInfo_;
  int32_t curPhaseIndex_ = -1;
  bool isReplay_ = false;
};

// What the popup of a script is told.
struct StoryScriptArg {
  std::string name;
  bool isSkip = false;    // the script can be skipped
  bool isReplay = false;  // some backgrounds are shown only then
};

// What the title card is told.
struct StoryTitleArg {
  std::string title, number;
};

// Closes a popup of the story, unless the match comes next: then it stays until that covers it.
void closeUnlessMatchFollows(POPUP_Base& popup);
