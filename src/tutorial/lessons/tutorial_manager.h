// Leads through the phases of one lesson. It knows their order only; who performs them tells when one is
// over.
//
//   TutorialManager lesson{*this};                          // a component that is a PhasePlayer
//   if (lesson.LoadPhaseList("tutorial_ingame")) lesson.ProcessPhase(0);
//   lesson.MoveNextPhase();                                 // an end trigger of the phase has fired
#pragma once

#include <optional>

#include "app/input_hold.h"
#include "tutorial/lessons/tutorial_phase.h"

// The lesson that leads newcomers to their first reward; analytics hear how far they come.
inline constexpr std::string_view firstRewardLesson = "tutorial_newbie_guide_popup";

class PhasePlayer {
 public:
  virtual void ProcessTutorialPhase(const TutorialPhase& phase) = 0;  // may move on before it returns
  virtual void TerminateTutorialPhase() = 0;                          // the lesson is over, or broken off

 protected:
  ~PhasePlayer() = default;
};

class TutorialManager {
 public:
  explicit TutorialManager(PhasePlayer& director) : directionBehaviour_(director) {}

  bool LoadPhaseList(std::string_view fileName);  // false, and logged: there is none, or it can't be read
  void ProcessPhase(int32_t index);               // past the last one the lesson is done, for good
  void MoveNextPhase();
  void BreakTutorial();  // it may be begun again

  // Null between lessons.
  const TutorialPhase* CurTutorialPhase() const { return phaseAt(curTutorialPhase_); }
  const TutorialPhase* NextTutorialPhase() const { return phaseAt(curIndex_ + 1); }
  // Of the last lesson, also of one that was broken off; empty once it is done.
  const std::string& tutorialName() const { return tutorialName_; }
  const std::string& filePath() const { return filePath_; }

 private:
  const TutorialPhase* phaseAt(int32_t index) const;
  void forget();

  PhasePlayer& directionBehaviour_;
  std::string filePath_, tutorialName_;
  std::vector<TutorialPhase> tutorialPhaseList_;
  int32_t curIndex_ = 0, curTutorialPhase_ = -1;
  std::optional<InputHold> hold_;
};
