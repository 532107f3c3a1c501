// Lets the player choose what a script is aimed at: a player by their panel, a block on the board. A view of
// the match.
//
//   const std::optional<Aim> aim = co_await picker.pick(row.scriptList, PickOptions::ofMapAbility(kind));
//   if (aim) Send_CG_USE_PHANTOM(row.abilityId, aim->blockId, aim->playerId);
#pragma once

#include "match/aiming/target_rules.h"
#include "match/cards/skill_card_hud.h"

struct PickOptions {
  using EType = SkillCardHud::EType;
  EType kind = EType::Skill;  // what the hand is busy with meanwhile
  TargetRules rules = {};
  std::vector<Targets::Kind> withoutCancelBar = {};
  bool isTimed = false;  // a choice of a block by its owner ends without a block when the map's time is over
  std::function<void()> OnPickEnter = {};  // before each row that asks for something
  std::function<bool()> isOver = {};       // asked in every frame; true cancels the choice
  // What the player reads over the board: what to tap, and what that will do. Without a prompt it is said by
  // the kind of target.
  std::string prompt = {}, effect = {};
  bool isPrompted = true;  // false: another prompt stands there
  // Told to the other players, unless empty.
  std::string blockStatus = "INGAME_STATUS_ALERT_SKILL_TARGET_CITY";

  static PickOptions ofMapAbility(EType kind);
};

class TargetPicker : public engine::Component {
 public:
  enum class SKILL_PICK_PHASE { NONE_PICK, BLOCK_PICK, CHAR_PICK };
  SKILL_PICK_PHASE SkillPickPhase() const { return skillPickPhase_; }

  // None when the choice was cancelled or the script can't be read. A row that asks for a player where there
  // is none is skipped and leaves -1.
  engine::Task<std::optional<Aim>> pick(std::vector<SKILL_SCRIPT> script, PickOptions options);

  // For the players' panels. One that is tapped names its player. When it has shown the tap it puts all
  // panels back, unless a new choice has begun meanwhile.
  void SetSkillTargetPlayerId(int64_t playerID);
  void closePlayerChoice();

  void created() override;
  void update() override;

 private:
  struct Round;
  engine::Routine pickPlayer(Round& round, Targets targets);
  engine::Routine pickBlock(Round& round, Targets targets, bool isTimed);
  void say(const PickOptions& options, const Targets& targets);
  void placePrompt(const std::vector<int32_t>& blocks) const;
  void VisibleUIPlayerSelect(const std::vector<int64_t>& candidates);
  void giveBoardBack() const;
  void drop();
  SkillCardHud& hand() const;

  engine::Ref<MatchStage> stage_;
  SKILL_PICK_PHASE skillPickPhase_ = SKILL_PICK_PHASE::NONE_PICK;
  std::shared_ptr<Round> round_;
};
