// Performs the lessons outside of the match: boxes in which the tutor speaks, a light on what is to be
// touched, the lesson's requests. It stands beside the scene's controller, which names a lesson to it.
#pragma once

#include "net/game/wire.h"
#include "tutorial/lessons/guide_tutorial.h"
#include "tutorial/shared/spot_light.h"
#include "ui/scene_message_ex.h"

struct PACKET_BASE;

// Marks a part of a template for lessons that cannot know its path.
class FindActiveComponent : public engine::Component {
 public:
  std::string Target;
  void fields(engine::FieldVisitor& f) override { f("Target", Target); }
};

class DirectionTutorialOutGame : public TutorialDirector, private PhasePlayer {
 public:
  bool play(SceneMessageEx& scene, std::string_view phaseList) override;
  std::string_view playing() const override;
  void ToggleTutorialQuit() override;
  void BreakTutorial() override { tutorialManager_.BreakTutorial(); }
  void Release() override;

  void destroyed() override { Release(); }

 private:
  using Place = engine::Ref<engine::Object>;
  using Trigger = TutorialPhaseEndTrigger;
  using TriggerType = TUTORIAL_PHASE_END_TRIGGER_TYPE;
  struct Box {
    Place box;
    engine::Ref<widget::Label> label;
  };

  void ProcessTutorialPhase(const TutorialPhase& phase) override;
  void TerminateTutorialPhase() override { Release(); }

  // --- widgets
  void makeWidgets();
  Place make(std::string_view name, const Place& parent, std::string_view prefix = "Prefab/") const;
  void makeBox(Box& box, std::string_view name, TriggerType::Type click, TUTORIAL_PHASE_TYPE::Type phase);
  void showBox(Box& box, bool on);
  engine::Routine takeClicksSoon();
  void clickBox(Box& box, TriggerType::Type click, TUTORIAL_PHASE_TYPE::Type phase);

  // --- actions. What they throw is logged with the phase's line, and nothing of the phase is armed.
  void act(const TutorialPhase& phase);
  static void letScreenAct(const TutorialPhase& phase);  // what only the present screen can do
  void speak(Box& box, const TutorialPhase& phase);
  void showHighlight(const TutorialPhase& phase);
  void showSpotLight(const TutorialPhase& phase);
  void setLabel(const TutorialPhase& phase);
  void guideBar(const TutorialPhase& phase);
  void sendPacket(const TutorialPhase& phase);
  void useTutorial(std::string_view configFileName);
  engine::Routine awaitUse(net::Sent request);

  // --- targets
  static Place GetTargetUIRoot(std::string_view name);
  static Place findTarget(const TutorialPhase& phase, std::string_view root, std::string_view path,
                          const PhaseArguments& keywords);

  // --- end triggers; those of a phase end with it
  void arm(const TutorialPhase& phase);
  void watch(engine::Routine routine) { watches_.push_back(start(std::move(routine))); }
  engine::Routine whenTimeEnds(double seconds);
  engine::Routine whenFramesEnd(int64_t frames);
  engine::Routine whenTargetAppears(std::string root, std::string path, double delay);
  engine::Routine whenSceneChanged(double delay);
  engine::Routine whenTargetGoes();
  void armTargetClick(const TutorialPhase& phase, const Trigger& trigger);
  void armTouchScreen(const Trigger& trigger);
  void armPacket(std::string_view name);
  void OnRecvPacket(const PACKET_BASE& message);
  void disarm();
  void moveOn() { tutorialManager_.MoveNextPhase(); }
  engine::Routine later();
  engine::Routine breakOff();

  TutorialManager tutorialManager_{*this};
  engine::Ref<GuideTutorial> guideTutorial_;
  engine::Ref<GUISpotLight> spotLight_;
  Box goDialogue_, goDialogueFlip_, goDialogueGuide_;
  Place goPrefabTutorial_, goPopupTutorialContinue_, goBlockInput_, goTouchScreen_;
  bool isDialogueClickAble_ = false;
  int32_t waitPacketType_ = 0;  // 0: none
  std::vector<engine::RoutineHandle> watches_;
  Place clicked_;  // what the phase waits for
  int clickHook_ = 0;
  int32_t endedPhase_ = -1;  // the next one follows at the end of the frame
};
