// The hand: its places, its cards, and what it hears of the match.
#include "match/cards/skill_card_hud.h"

#include "app/game_global.h"
#include "core/screen_ratio.h"
#include "data/records/play_type_category.h"
#include "data/records/rows_map.h"
#include "data/records/skill_type.h"
#include "engine/draw.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/cards/discard_popup.h"
#include "match/cards/skill_buttons.h"
#include "match/core/card_moments.h"
#include "match/core/character_change.h"
#include "match/core/leaving.h"
#include "match/core/match_views.h"
#include "match/hud/empty_click.h"
#include "match/popups/ingame_popup_manager.h"
#include "net/messages/match_cards.h"
#include "net/messages/match_turn.h"
#include "rules/play_type_helper.h"
#include "text/format.h"
#include "ui/awaited_motions.h"
#include "ui/find.h"
#include "widgets/make.h"

using engine::Object;
using engine::Routine;

namespace {

const engine::ComponentClass<SkillCardHud> registered{"SkillCardHud",
                                                      {{"Empty_Click", &SkillCardHud::Empty_Click}}};
const MatchView<SkillCardHud> view{ViewOrder::hand};

constexpr int firstCardDepth = 23;  // above what catches a tap beside them
constexpr float slideTime = 0.1f;
constexpr std::array slotNames{"left01", "left02", "center", "right02", "right01"};

// One card stands in the middle, two beside it, three at both ends and in the middle.
size_t slotOf(size_t index, size_t count) { return count <= Hand::size ? 3 - count + 2 * index : 0; }

}  // namespace

engine::Ref<SkillCardHud> SkillCardHud::of(const ingame_main& main) {
  return main.object().get<SkillCardHud>();
}

void SkillCardHud::created() {
  inGame_ = ingame_main::of(*this);
  stage_ = object().get<MatchStage>();
  fittedRatio_ = screenRatio();
  inGame_->boardLoaded.listen(*this, [this](Object&) { LoadPrefab(); });
  inGame_->joined.listen(*this, [this](const Player& player) { listenTo(player); });
  inGame_->showState.listen(*this, &SkillCardHud::showState);
  listenToMatch();
}

// --- putting the hand up

void SkillCardHud::LoadPrefab() {
  if (!stage_->_uiRoot) return;
  Object& root = *stage_->_uiRoot;
  mySkillRoot_ = root.findDeep("Skill_bottom");
  LoadSkillHudSlotData();
  hudMySkillCancel_ = root.findDeep("btn_SkillCancel");
  items::onTap(*hudMySkillCancel_, *this, [this] { OnClick_Cancel(); });
  _hudMyScrollCancel = root.findDeep("btn_ScrollCancel");
  items::onTap(*_hudMyScrollCancel, *this, [this] { OnClick_ScrollCancel(); });
  emptyClick_ = root.findDeep("Empty_Click");
  emptyClick_->getOrAdd<::Empty_Click>().SkillHud = *this;
  _goSelectTargetAlert = root.findDeep("select_target_alert");
  popupSkillCardDumpWait_ =
      ingame_popup_manager::of(*inGame_).AddToPanel("Prefab/INGAME_POPUP_SKILLCARD_DUMP_WAIT");
  items::hide(popupSkillCardDumpWait_);
}

// Two players leave a corner of the screen free for the hand. With more it waits at the edge, and comes to
// the middle of the board while a card can be played.
void SkillCardHud::LoadSkillHudSlotData() {
  const Place centre = stage_->_uiRoot->findDeep("skillcard_select_center");
  const PlayTypeCategory* category = PlayTypeHelper::GetPlayTypeCategory(global().RoomInfo.playType);
  const bool hasCorner =
      inGame_->MapLogicInfo().ingameSkillHud == 1 && category && category->maxUserCount == 2;
  const bool isCrossed =
      std::ranges::any_of(inGame_->_blocks, [](const auto& block) { return block->By() != nullptr; });
  const std::string forward = isCrossed ? "SkillCard_below_" : "SkillCard_forward_";
  hudMySkillCardLocationSmall_ = util::Find(*centre, "SkillCard_small_center");
  for (size_t slot = 0; slot < slotNames.size(); ++slot) {
    const std::string name = slotNames[slot];
    hudMySkillCardsLocation_[slot] =
        util::Find(*mySkillRoot_, (hasCorner ? "SkillCard_1_1/SkillCard_small_" : "SkillCard_small_") + name);
    hudMySkillCardsLocationLarge_[slot] =
        util::Find(*centre, "SkillCard_large_" + (hasCorner ? "center" : name));
    forwardSlots_[slot] = hasCorner ? hudMySkillCardsLocation_[slot] : util::Find(*centre, forward + name);
  }
  if (const auto glow = util::GetComponent<engine::ClipPlayer>(*mySkillRoot_, "eff_start_turn");
      glow && hasCorner)
    glow->sample("in_corner", 0);
}

void SkillCardHud::listenToMatch() {
  const ingame_main& main = *inGame_;
  main.CurTurnPhase.stream().listen(*this, [this](int32_t) { ProcessSkillCardActive(); });
  main.after<P_GC_PAUSE_TURN>(*this, [this](const P_GC_PAUSE_TURN&) {
    ProcessSkillCardActive();
    if (holdsRoll() && !CurUseSkillCard && inGame_->IsOwnerTurn()) RollButtonLock(true);
  });
  main.after<P_GC_SKILL_STATE>(*this, [this](const P_GC_SKILL_STATE& p) {
    if (p.playerID == holder_) ProcessSkillCardState();
  });
  main.after<P_GC_GIVE_TURN>(*this, [this](const P_GC_GIVE_TURN& p) {
    if (inGame_->ViewerID() != holder_) showState();  // the device changes hands
    showAgain();  // the hand may still be away for a choice that has come to nothing
    if (std::exchange(shownCycle_, p.remainedCycle) != p.remainedCycle) SkillCardTurnEnhance();
    CharacterSkillCardTurnEnhance();
  });
  main.at<CharacterChanged>(*this, [this](const CharacterChanged& change) {
    if (change.playerID != holder_ || !mySkillRoot_ || inGame_->IsWatcher()) return;
    if (visibleSkillCard_ && buttonOf(*visibleSkillCard_)) OnClick_Cancel();  // the card goes with its button
    makeButtons(inGame_->ExpectPlayer(holder_));
    if (_uiMsgCharSkill && change.isAnimation) _uiMsgCharSkill->start(_uiMsgCharSkill->PlayChangeSkillFx());
  });
  main.after<P_GC_RUN_RESERVED_SKILLCARD>(*this, [this](const P_GC_RUN_RESERVED_SKILLCARD& p) {
    if (inGame_->IsLocalPlayer(p.playerID) && p.causeType == SKILL_TYPE::ST_NEED_HOUSE) RollButtonLock(true);
  });
  main.at<CardValuesChanged>(*this, [this](const CardValuesChanged&) { ResetSkillCardViewData(); });
  main.at<OpenChoicesEnd>(*this, [this](const OpenChoicesEnd&) { OnClick_Cancel(); });
  main.at<OverForPlayer>(*this, [this](OverForPlayer) { OnClick_Cancel(); });
  main.at<FullHandWaits>(
      *this, [this](FullHandWaits) { return start(ingame_popup_manager::of(*inGame_).decided()); });
  main.before<P_GC_GAME_END>(*this, [this](const P_GC_GAME_END&) {
    if (popup_) popup_->withdraw();
  });
}

void SkillCardHud::listenTo(const Player& player) {
  player.wentBankrupt.listen(*this, [this](const Player& out) {
    if (popup_ && out.PlayerID() == holder_) popup_->withdraw();
    ProcessSkillCardActive();
    ProcessPopupSkillCardDumpWait();
  });
  if (!inGame_->IsLocalPlayer(player.PlayerID())) return;
  player.msgLostTurn.listen(*this, [this](const Player&) { ProcessSkillCardActive(); });
  player.msgGetTurn.listen(*this, [this](const Player& me) {
    aimVeteranPredators(*inGame_, me);
    UpdateDescs();
  });
}

void SkillCardHud::showState() {
  Clear();
  holder_ = inGame_->ViewerID();
  shownCycle_ = inGame_->RoundsLeft();
  ProcessPopupSkillCardDumpWait();
  const Player* const viewer = inGame_->Viewer();
  if (!viewer || !mySkillRoot_ || inGame_->IsWatcher()) return;
  makeButtons(*viewer);
  isShown_ = !inGame_->IsAutoPlay && !viewer->Bankruptcy;
  isAwayForChoice_ = false;
  CreateMySkillCards({});
  ProcessNewSkillCard(0);
}

void SkillCardHud::makeButtons(const Player& viewer) {
  if (_uiMsgCharSkill) _uiMsgCharSkill->object().destroyNow();
  if (UIMsgSupportSkill) UIMsgSupportSkill->object().destroyNow();
  const auto make = [&]<class Button>(engine::Ref<Button>& button, const Place& place, const char* path) {
    const Place made = place ? widget::addTemplate(*place, path) : nullptr;
    if (!made) return;
    button = made->getOrAdd<Button>();
    button->Init(*this, *inGame_, viewer);
  };
  const Hand& hand = handOf(*inGame_, holder_);
  if (hand.charSkill)
    make(_uiMsgCharSkill, util::Find(*stage_->_uiRoot, "AnchorBottom/CharacterSkill_btn_point"),
         "Prefab/INGAME_BTN_CHARACTER_SKILL");
  if (const Place panel = stage_->GetHUD(holder_); panel && hand.supportSkill)
    make(UIMsgSupportSkill, panel->findDeep("scroll_btn_point_badge"),
         "Prefab/INGAME_BTN_TREASURE_ASSISTANCE");
}

SkillButton* SkillCardHud::buttonOf(const UIMessageSkillCard& card) const {
  if (card.IsCharSkill()) return _uiMsgCharSkill.get();
  return card.IsSupportSKill() ? UIMsgSupportSkill.get() : nullptr;
}

// --- the cards

const std::vector<std::shared_ptr<HeldCard>>& SkillCardHud::heldCards() const {
  return handOf(*inGame_, holder_).cards;
}

int32_t SkillCardHud::placeOf(const Card& card) const {
  const auto found = card ? std::ranges::find(heldCards(), card->held()) : heldCards().end();
  return found == heldCards().end() ? -1 : static_cast<int32_t>(found - heldCards().begin());
}

void SkillCardHud::fill(UIMessageSkillCard& card, std::shared_ptr<HeldCard> held) const {
  card.SetSkillData(inGame_->GetPlayer(holder_), std::move(held));
  card.object().setActive(isShown_);
  card.ProcessSkillCardActive();
}

// Makes views for the cards of the model that have none yet, which are always the last ones.
void SkillCardHud::CreateMySkillCards(const Place& from) {
  for (const auto& held : heldCards()) {
    if (std::ranges::any_of(mySkills_, [&](const Card& card) { return card->held() == held; })) continue;
    if (skillCardPool_.empty()) skillCardPool_.emplace_back(UIMessageSkillCard::make(*mySkillRoot_));
    mySkills_.push_back(skillCardPool_.back());
    skillCardPool_.pop_back();
    fill(*mySkills_.back(), held);
    mySkills_.back()->MoveTo(from, 0);
  }
}

void SkillCardHud::SkillCardPoolPush(const Card& card) {
  if (CurUseSkillCard == card) CurUseSkillCard = {};
  if (visibleSkillCard_ == card) {
    SetVisibleSkillCardObj({});
    if (emptyClick_->active()) Empty_Click();
  }
  card->ResetInitialize();
  skillCardPool_.push_back(card);
}

void SkillCardHud::Clear() {
  for (const Card& card : std::exchange(mySkills_, {})) SkillCardPoolPush(card);
}

void SkillCardHud::dropSpentCards(float time) {
  for (const Card& card : std::vector(mySkills_))
    if (placeOf(card) < 0) {
      std::erase(mySkills_, card);
      SkillCardPoolPush(card);
    }
  VisibleUISkillDeck(time);
  ProcessSkillCardActive();
}

void SkillCardHud::VisibleUISkillDeck(float time) {
  for (size_t i = 0; i < mySkills_.size(); ++i) {
    UIMessageSkillCard& card = *mySkills_[i];
    const size_t slot = slotOf(i, mySkills_.size());
    card.Location = (isForward_ ? forwardSlots_ : hudMySkillCardsLocation_)[slot];
    card.LocationLarge = hudMySkillCardsLocationLarge_[slot];
    card.LocationCenterSmall = hudMySkillCardLocationSmall_;
    if (visibleSkillCard_.get() == &card) continue;
    card.SetDepth(firstCardDepth + static_cast<int>(i));
    card.MoveTo(card.Location, time);
  }
}

// The places keep to the edges of the window, and the cards to their places.
void SkillCardHud::lateUpdate() {
  if (isDealing_ || std::exchange(fittedRatio_, screenRatio()) == screenRatio()) return;
  VisibleUISkillDeck(0);
  if (visibleSkillCard_ && placeOf(visibleSkillCard_) >= 0)
    visibleSkillCard_->MoveTo(visibleSkillCard_->LocationLarge, 0);
}

void SkillCardHud::bringForward(bool on) {
  if (std::exchange(isForward_, on) == on) return;
  VisibleUISkillDeck(2 * slideTime);
  if (const Place glow = mySkillRoot_->find("eff_start_turn")) glow->setActive(on);
}

Routine SkillCardHud::Show(bool bShow) {
  // There is no place for a fourth card: the hand comes back when one has been discarded.
  if (bShow && mySkills_.size() > Hand::size) {
    isAwayForChoice_ = true;
    co_return;
  }
  isShown_ = bShow;
  isAwayForChoice_ = false;
  if (!bShow) {
    if (visibleSkillCard_) OnClick_Cancel();
    SetMySkillCardView(false);
    co_await util::WaitAnimation(mySkillRoot_, "ingame_skill_bottomslot_out");
    co_return;
  }
  co_await util::WaitAnimation(mySkillRoot_, "ingame_skill_bottomslot_in");
  if (!isShown_) co_return;  // hidden again meanwhile
  for (const Card& card : mySkills_)
    if (card != CurUseSkillCard) card->CancelUse();
  VisibleUISkillDeck(0);
  ProcessSkillCardActive();
}

void SkillCardHud::MySkillCardVisible(bool isVisible) {
  if (!inGame_->IsAutoPlay) start(Show(isVisible));
}

void SkillCardHud::SetMySkillCardView(bool isView) {
  for (const Card& card : mySkills_) card->object().setActive(isView && isShown_);
  ProcessSkillCardActive();
}

// --- arrivals

void SkillCardHud::CreateOwnerSkillCard(const Place& from, float duration) {
  CreateMySkillCards(from);
  ProcessNewSkillCard(duration);
  ProcessPopupSkillCardDumpWait();
}

void SkillCardHud::ProcessNewSkillCard(float time) {
  if (inGame_->IsAutoPlay) return SetMySkillCardView(false);
  if (visibleSkillCard_) OnClick_Cancel();
  if (mySkills_.size() != Hand::size + 1) {
    VisibleUISkillDeck(time);
    ProcessSkillCardActive();
    return;
  }
  std::vector<HeldCard> copies;
  for (const auto& held : heldCards()) copies.push_back(*held);
  if (popup_skillcard_dump* popup = openPopup()) popup->Show(copies);
}

void SkillCardHud::ProcessNewSkillCardList(const std::vector<TakenSkillCard>& offered, int32_t causeType) {
  std::vector<HeldCard> copies;
  for (const TakenSkillCard& card : offered) copies.push_back(heldCardOf(*inGame_, holder_, card));
  if (popup_skillcard_dump* popup = openPopup()) popup->ShowList(copies, causeType);
  ProcessPopupSkillCardDumpWait();
}

void SkillCardHud::endChoice() {
  if (popup_ && !popup_->isDiscard()) popup_->withdraw();
  isAwayForChoice_ = !isShown_;
}

void SkillCardHud::showAgain() {
  const Player* const holder = inGame_->GetPlayer(holder_);
  const bool isDeciding = (popup_ && popup_->IsShow()) || mySkills_.size() > Hand::size;
  if (isAwayForChoice_ && !isDeciding && holder && !holder->Bankruptcy) MySkillCardVisible(true);
}

popup_skillcard_dump* SkillCardHud::openPopup() {
  start(Show(false));
  isAwayForChoice_ = true;
  if (popup_) popup_->withdraw();
  auto& popups = ingame_popup_manager::of(*inGame_);
  const Place made = popups.ShowFresh(INGAME_POPUP_TYPE::SKILLCARD_DUMP);
  if (!made) return nullptr;
  clearTheWay();
  popup_ = made->getOrAdd<popup_skillcard_dump>();
  popup_->Init(popups);
  return popup_.get();
}

void SkillCardHud::ProcessPopupSkillCardDumpWait() {
  if (!popupSkillCardDumpWait_) return;
  if (ingame_popup_manager::of(*inGame_).CurPopupType() == INGAME_POPUP_TYPE::SKILLCARD_DUMP) return;
  const bool someoneDiscards = std::ranges::any_of(inGame_->_players, [&](const auto& player) {
    return !player->Bankruptcy && !inGame_->IsLocalPlayer(player->PlayerID()) &&
           player->SkillCount() > int32_t{Hand::size};
  });
  if (popupSkillCardDumpWait_->active() == someoneDiscards) return;
  popupSkillCardDumpWait_->setActive(someoneDiscards);
  playClips(popupSkillCardDumpWait_, "ingame_popup_skillcard_dump_waiting");
}

Routine SkillCardHud::RemoveMySkillCard() {
  // The server has not waited for the answer, which would now cost a second card.
  if (popup_ && popup_->isDiscard()) popup_->withdraw();
  dropSpentCards(0);
  // Two cards had come at once, so one more has to go.
  if (mySkills_.size() > Hand::size) co_return ProcessNewSkillCard(0);
  if (!inGame_->IsAutoPlay) co_await Show(true);
}

// --- to the deck and back

std::vector<SkillCardHud::Card> SkillCardHud::cardsAt(const std::vector<int32_t>& places) const {
  std::vector<Card> cards;
  for (const int32_t place : places)
    if (place >= 0 && place < GetSkillCount()) cards.push_back(mySkills_[place]);
  return cards;
}

Routine SkillCardHud::turnFaceDown(std::vector<Card> cards, Place skillDeck) {
  if (visibleSkillCard_) OnClick_Cancel();
  if (skillDeck) hudMySkillCardLocationSmall_->setWorldPosition(skillDeck->worldPosition());
  for (const Card& card : cards)
    if (!inGame_->IsAutoPlay) co_await card->coReturnSkillCardReset();
}

Routine SkillCardHud::ReturnSkillCard(std::vector<int32_t> list, Place skillDeck) {
  if (inGame_->IsAutoPlay || !skillDeck) co_return dropSpentCards(0);
  const std::vector<Card> cards = cardsAt(list);
  isDealing_ = true;
  co_await turnFaceDown(cards, skillDeck);
  for (const Card& card : cards | std::views::reverse) co_await card->coReturnSkillCard();
  skillDeck->setActive(true);
  co_await util::WaitAnimation(skillDeck, "ingame_object_skillcard_deck_appear");
  for (const Card& card : cards) {
    card->object().setActive(false);
    co_await util::WaitAnimation(skillDeck, "ingame_object_skillcard_deck_return");
  }
  co_await util::WaitAnimation(skillDeck, "ingame_object_skillcard_deck_disappear");
  skillDeck->setActive(false);
  isDealing_ = false;
  dropSpentCards(slideTime);
}

Routine SkillCardHud::ShuffleSkillCard(std::vector<int32_t> handSkillSlots, Place skillDeck) {
  if (inGame_->IsAutoPlay || !skillDeck) co_return;
  const std::vector<Card> cards = cardsAt(handSkillSlots);
  isDealing_ = true;
  skillDeck->setActive(true);
  co_await util::WaitAnimation(skillDeck, "ingame_object_skillcard_deck_appear");
  co_await turnFaceDown(cards, skillDeck);
  playClips(skillDeck, text::format("ingame_object_skillcard_deck_shuffler_hud_01_in_{0}", cards.size()));
  std::vector<engine::Pending> moves;
  for (const Card& card : cards | std::views::reverse) moves.push_back(start(card->coShuffleSkillCard()));
  co_await engine::whenAll(std::move(moves));
}

Routine SkillCardHud::ChangeSkillCard(std::vector<int32_t> handSkillSlots, Place skillDeck) {
  playClips(skillDeck, text::format("ingame_object_skillcard_deck_shuffler_hud_01_out_{0}",
                                    cardsAt(handSkillSlots).size()));
  std::vector<engine::Pending> moves;
  for (const int32_t place : handSkillSlots) {
    if (place >= GetSkillCount() || place >= std::ssize(heldCards())) continue;
    fill(*mySkills_[place], heldCards()[place]);
    moves.push_back(start(mySkills_[place]->coChangeSkillCard(inGame_->IsAutoPlay)));
  }
  co_await engine::whenAll(std::move(moves));
  items::hide(skillDeck);
  isDealing_ = false;
  VisibleUISkillDeck(slideTime);
  ProcessSkillCardActive();
}

// --- live values

bool SkillCardHud::ProcessSkillCardActive() {
  bool isAnyUsable = false;
  for (const Card& card : mySkills_)
    if (card->ProcessSkillCardActive()) isAnyUsable = true;
  if (_uiMsgCharSkill) _uiMsgCharSkill->RefreshState();
  if (UIMsgSupportSkill) UIMsgSupportSkill->RefreshState();
  if (!isDealing_) bringForward(isAnyUsable && !busy);
  return isAnyUsable;
}

std::vector<SkillCardHud::Card> SkillCardHud::handAndLentCard() const {
  std::vector<Card> cards = mySkills_;
  if (UIMsgSupportSkill && UIMsgSupportSkill->UIMsgSkillCard)
    cards.push_back(UIMsgSupportSkill->UIMsgSkillCard);
  return cards;
}

void SkillCardHud::ProcessSkillCardState() {
  ProcessSkillCardActive();
  for (const Card& card : handAndLentCard()) card->ShowSkillState();
}

void SkillCardHud::UpdateSkillCard(int32_t skillType, int32_t reinforceLevel, bool isCharSkill,
                                   bool isSupportSkill) {
  if (isCharSkill) {
    if (!_uiMsgCharSkill) return;
    if (const Card& card = _uiMsgCharSkill->UIMsgSkillCard) card->UpdateReinforceLevel(reinforceLevel);
    return _uiMsgCharSkill->SkillCardReinforceLevel(true);
  }
  for (const Card& card : handAndLentCard())
    if (card->IsSupportSKill() ? isSupportSkill : card->card().type() == skillType)
      card->UpdateReinforceLevel(reinforceLevel);
  if (popup_) popup_->UpdateSkillCardReinforceLevel(skillType, reinforceLevel);
}

void SkillCardHud::UpdateSkillTargetValue(int32_t skillType, int64_t targetPlayerId, int32_t targetValue) {
  handOf(*inGame_, holder_).UpdateSkillTargetValue(*inGame_, skillType, targetPlayerId, targetValue);
  UpdateDescs();
}

void SkillCardHud::UpdateDescs() {
  for (const Card& card : mySkills_) card->UpdateDesc();
}

void SkillCardHud::ResetSkillCardViewData() {
  for (const Card& card : handAndLentCard()) card->SetViewData();
  if (_uiMsgCharSkill && _uiMsgCharSkill->UIMsgSkillCard) _uiMsgCharSkill->UIMsgSkillCard->UpdateDesc();
}

void SkillCardHud::SkillCardTurnEnhance() {
  for (const Card& card : handAndLentCard()) card->SkillCardTurnEnhance(true, true);
}

void SkillCardHud::CharacterSkillCardTurnEnhance() const {
  if (_uiMsgCharSkill) _uiMsgCharSkill->SkillCardTurnEnhance(true);
}
