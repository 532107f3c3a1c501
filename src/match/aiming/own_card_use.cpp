// A card of the player at this device, from its use button to the server's answer.
#include "app/game_global.h"
#include "data/records/rows_skillcard.h"
#include "data/tables/skill_scripts.h"
#include "engine/numbers.h"
#include "match/aiming/card_use.h"
#include "match/aiming/target_picker.h"
#include "match/cards/skill_buttons.h"
#include "match/core/ingame_main.h"
#include "match/core/match_views.h"
#include "match/effects/toll_labels.h"
#include "match/popups/match_toasts.h"
#include "net/messages/match_turn.h"

using engine::Routine;
using Card = SkillCardHud::Card;

namespace {

class OwnCardUse : public engine::Component {
 public:
  void created() override;

 private:
  SkillCardHud& hand() const { return *SkillCardHud::of(*main_); }
  Routine ProcessSkillUse(Card view);
  std::vector<SKILL_SCRIPT> scriptOf(const HeldCard& card) const;
  void handOver(const Card& view, Aim aim);
  void spend(const CardUsed& use);
  Routine takeBack(CardAvoided avoided);
  void forgetUsedCard(const Card& card);

  engine::Ref<const ingame_main> main_;
  uint32_t cancels_ = 0;
};
const engine::ComponentClass<OwnCardUse> registered{"OwnCardUse"};
const MatchView<OwnCardUse> matchView{ViewOrder::ownCardUse};

// 0 also for a card that does something else as well: it is of use on cities whose grade can't change, too.
int32_t gradeStepsOf(const std::vector<SKILL_SCRIPT>& script) {
  int32_t steps = 0;
  for (const SKILL_SCRIPT& row : script) {
    if (IsPickRow(row)) continue;
    if (row.name != "changeGrade" || row.args.empty()) return 0;
    steps = engine::toNumber<int32_t>(row.args.front()).value_or(0);
  }
  return steps;
}

// How far the card leads its own player; below 0 back, 0: not at all, or the server decides.
int32_t ownWalkOf(const std::vector<SKILL_SCRIPT>& script) {
  const auto says = [](const SKILL_SCRIPT& row, std::string_view name) {
    return row.name == name && row.args.size() == 1;
  };
  if (script.size() != 2 || !says(script[0], "select") || script[0].args[0] != "me" ||
      !says(script[1], "move"))
    return 0;
  return engine::toNumber<int32_t>(script[1].args[0]).value_or(0);
}

void OwnCardUse::created() {
  main_ = ingame_main::of(*this);
  main_->loaded.listen(*this, [this] {
    hand().useAsked.listen(*this, &OwnCardUse::ProcessSkillUse);
    hand().opened.listen(*this, [this](const Card& card) {
      const bool isKnown = card && card->card().row();
      object().get<TollLabels>()->showWalk(isKnown ? ownWalkOf(scriptOf(card->card())) : 0);
    });
    hand().cancelled.listen(*this, [this](const auto&) { ++cancels_; });
  });
  main_->at<CardRefused>(*this, [this](CardRefused) {
    hand().OnClick_Cancel();
    if (main_->IsOwnerTurn() && !main_->IsAutoPlay)
      MatchToasts::of(*main_).ShowCommonToastPopup("card_refused", "card_refused_why", 2);
  });
  main_->at<CardUsed>(*this, &OwnCardUse::spend);
  main_->at<CardAvoided>(*this, &OwnCardUse::takeBack);
  // The server does not wait while the player aims: it throws the dice itself, or passes the turn on. A card
  // that was sent too late may never be answered.
  const auto giveUp = [this](const PACKET_GAME_BASE&) {
    if (!hand().busy && !hand().CurUseSkillCard) return;
    hand().OnClick_Cancel();
    object().get<TollLabels>()->ShowBlockTollUIByDice(false);
  };
  main_->before<P_GC_THROW_DICE>(*this, giveUp);
  main_->before<P_GC_GIVE_TURN>(*this, giveUp);
  // A card that the player hasn't sent: the server plays for them, and what they aim meanwhile is over.
  main_->before<P_GC_USE_SKILLCARD>(*this, [this](const P_GC_USE_SKILLCARD& use) {
    if (main_->IsLocalPlayer(use.playerID) && hand().busy && !hand().CurUseSkillCard) hand().OnClick_Cancel();
  });
  // In a later turn an answer is for another card, which the server may have played for the player.
  main_->before<P_GC_GIVE_TURN>(*this,
                                [this](const P_GC_GIVE_TURN&) { main_->notes<CardInUse>().card = nullptr; });
}

Routine OwnCardUse::ProcessSkillUse(Card view) {
  if (hand().InUseSkill()) co_return;
  hand().busy = SkillCardHud::EType::Skill;
  const uint32_t cancelsBefore = cancels_;
  co_await hand().PlayUse(view);
  if (cancels_ != cancelsBefore) co_return;
  const ITEM_SKILLCARD* const row = view ? view->card().row() : nullptr;
  if (!row || main_->IsAutoPlay) co_return hand().OnClick_Cancel();

  view->object().setActive(false);
  PickOptions options;
  options.rules.skillType = row->type;
  options.rules.restrictions =
      util::GetSkillUseRestriction(*row, global().RoomInfo.roomStartTime, view->card().IsActiveTransform());
  const std::vector<SKILL_SCRIPT> script = scriptOf(view->card());
  options.rules.gradeSteps = gradeStepsOf(script);
  options.effect = view->DescText();
  const auto aim = co_await object().get<TargetPicker>()->pick(script, options);
  if (aim) handOver(view, *aim);
}

std::vector<SKILL_SCRIPT> OwnCardUse::scriptOf(const HeldCard& card) const {
  const int64_t limit = main_->GetTermTimeLimit(main_->ViewerID(), card.skillId);
  if (const auto* expired = util::expiredCard(card.skillId, limit)) return *expired->scriptListWhenTimeLimit;
  return util::GetSkillScript(*card.row(), global().RoomInfo.roomStartTime, card.IsActiveTransform());
}

void OwnCardUse::handOver(const Card& view, Aim aim) {
  const int32_t place = hand().placeOf(view);
  if (!view || (place == -1 && view->card().kind == HeldCard::Kind::hand)) return hand().OnClick_Cancel();
  hand().CurUseSkillCard = view;
  main_->notes<CardInUse>().card = view->held();
  main_->OnUseSkillCard(place, view->SkillID(), aim.blockId, aim.playerId, view->IsCharSkill(),
                        view->IsSupportSKill());
  main_->PausedTurnBySkill();
}

// --- the answer

void OwnCardUse::forgetUsedCard(const Card& card) {
  if (card && hand().VisibleSkillCard() == card) hand().SetVisibleSkillCardObj({});
  hand().CurUseSkillCard = {};
}

void OwnCardUse::spend(const CardUsed& use) {
  if (!main_->IsLocalPlayer(use.p.playerID)) return;
  SkillButton* button = nullptr;
  if (use.p.isCharSkill)
    button = hand()._uiMsgCharSkill.get();
  else if (use.p.isSupportSkill)
    button = hand().UIMsgSupportSkill.get();
  if (button) {
    button->RefreshState();
    forgetUsedCard(button->UIMsgSkillCard);
  } else if (use.p.result == P_GC_USE_SKILLCARD::Result::RC_SUCCESS) {
    // If the answer was for another card, this one is still in the hand, and is put back there.
    if (hand().placeOf(hand().CurUseSkillCard) == -1) forgetUsedCard(hand().CurUseSkillCard);
    hand().dropSpentCards(0.1f);
    hand().ProcessSkillCardActive();
  }
}

Routine OwnCardUse::takeBack(CardAvoided avoided) {
  hand().OnClick_Cancel();
  co_await engine::nextFrame();
  const bool isHeld = avoided.skillIndex >= 0 && avoided.skillIndex < hand().GetSkillCount();
  forgetUsedCard(isHeld ? hand().cards()[avoided.skillIndex] : Card());
}

}  // namespace
