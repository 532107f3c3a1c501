// Leads a newcomer through the first match: what the tutor says, what is lit, and what the rules server on
// this device is to do next. Its script is the lesson "tutorial_ingame".
//
// Who left it after a mission goes on there: until then the phases only bring the board up to date.
#pragma once

#include "app/account_saved.h"
#include "items/characters/large_portrait.h"
#include "match/board/match_stage.h"
#include "match/local/match_lesson.h"
#include "tutorial/lessons/tutorial_manager.h"
#include "tutorial/shared/spot_light.h"

class Player;
class UIIngameHud;

inline const AccountSaved<int32_t> lastMissionCompleted{"{account}_COMPLETED_LAST_MISSION_IDX"};

class direction_tutorial : public MatchLesson, private PhasePlayer {
 public:
  void Init(ingame_main& main, dummy_server& dummyServer) override;
  void begin() override;
  void OnClick_EndTrigger(int32_t endTriggerType) override;
  void ChangeLargePortraitMe() override { isChangeCharAd_ = true; }
  void OnBackKey() override;

  void OnClick_Dialog();
  void lateUpdate() override;

 private:
  using Place = engine::Ref<engine::Object>;
  using Routine = engine::Routine;

  void ProcessTutorialPhase(const TutorialPhase& phase) override;
  void TerminateTutorialPhase() override;

  static bool isReplay();  // the player knows the first match, and plays it once more

  // --- set-up
  void makeOverlay();
  void bindExits();
  void CheckForceProcess();
  void MakePopupTutorialContinue();
  void ToggleTutorialQuit();

  // --- leaving and ending
  void OnShowPopupTutorialExit();
  void report(bool isExit);
  Routine awaitReport(int32_t index, bool isExit);
  void showResult();
  void OnExitFromTutorial();

  // --- phases
  Routine Process(TutorialPhase phase);
  // These begin what the phase does; it can end when what they answer has ended.
  engine::Pending act(const TutorialPhase& phase);
  engine::Pending offerCharacter(const TutorialPhase& phase);
  engine::Pending present(const TutorialPhase& phase);
  Routine CheckTimeEndTrigger(double seconds, int32_t phase);
  Routine moveOnInNextFrame(int32_t phase);
  void moveOn(int32_t phase);  // unless it has ended meanwhile

  // --- what is said and shown
  Routine ShowDialog(bool isEnemy, std::string text, bool isAdvert);
  Routine ApplyUIlabelFadeInOut(bool isFadeIn);
  void speak(const TutorialPhase& phase);
  void showSpotLight(const TutorialPhase& phase);
  void showBlockArrow(int32_t blockId);
  void placeArrow();
  void showParts(const TutorialPhase& phase, bool on);
  Routine ActiveTouchBaseUI(bool bActive);
  Routine ShowGoodEffect(std::string name);
  engine::Pending showTarget(const TutorialPhase& phase);
  engine::Pending movePrisonDoor(bool isIn);
  void lightBlocks(std::string_view which);
  void moveHud(bool isCenter);
  Routine FillPlayMoney();

  // --- missions
  engine::Pending startMission(const TutorialPhase& phase);
  engine::Pending completeMission(const TutorialPhase& phase);
  void takeMission(const PhaseArguments& args);  // onto the banner
  Routine MissionStart(TutorialPhase phase);
  Routine MissionComplete(TutorialPhase phase);
  Routine endResume(TutorialPhase phase);

  // --- commands of SEND_PACKET
  void command(const PhaseArguments& args);
  void giveTurn(const PhaseArguments& args);
  void passTurn(int64_t from);
  void throwDice(const PhaseArguments& args);
  void jump(int32_t steps);
  void moveForward(const PhaseArguments& args);
  void moveToBlock(const PhaseArguments& args);
  void crossBlock(const PhaseArguments& args);
  void getBlock(const PhaseArguments& args);
  void clearBlock(const PhaseArguments& args);
  void moveMoney(const PhaseArguments& args);
  void bankrupt(const PhaseArguments& args);
  void takeCards(const PhaseArguments& args);
  void showGoldCow(const PhaseArguments& args);
  void clearGoldCow(const PhaseArguments& args);
  void addBuff(const PhaseArguments& args);
  void removeBuff(const PhaseArguments& args);
  void offerBetting(const PhaseArguments& args);
  void offerBuyout(const PhaseArguments& args);
  void moveTurnMark(bool isEnemy);

  int64_t me() const;
  int64_t who(std::string_view name) const { return name == "enemy" ? enemyPlayerID_ : me(); }
  int64_t turnPlayer() const;
  Player& player(int64_t id) const;
  engine::Ref<UIIngameHud> hud(int64_t id) const;
  MatchStage& stage() const;
  Place part(std::string_view name, bool exactly = true) const;  // anywhere in the overlay

  TutorialManager tutorialManager_{*this};
  engine::Ref<ingame_main> main_;
  engine::Ref<dummy_server> dummyServer_;
  int64_t enemyPlayerID_ = -1, currentReward_ = 0, totalReward_ = 0;
  Place tutorialRoot_, blockTouchBox_, goDialog_, goBlockArrow_, arrowTarget_, goBtnExit_, goNavi_, goReward_,
      goEffectAddReward_, goCurStep_, charTurnCursor_, goPopupTutorialContinue_, reconnectedInfo_;
  GUICharacterLargePrefab::Portrait largePrefabMe_, largePrefabMeAd_, largePrefabEnemy_;
  engine::Ref<widget::Label> dialogLabel_;
  engine::Ref<GUISpotLight> spotLight_;
  bool enableCloseDialog_ = true, forceProcess_ = false, isChangeCharAd_ = false, isOver_ = false;
  int32_t completedLastMissionIdx_ = 0;
};
