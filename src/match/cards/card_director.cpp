/*
 * Turns card messages and player events into motions on the screen. CardTable holds the cards and
 * effects that all players share in the middle, and makes a Director for each player who joins;
 * the Director listens to that player's events and plays them at the deck on the player's edge of
 * the screen. What happens then depends on whether the viewer owns the cards: own cards go on into
 * the hand, while for others it is mostly the deck that moves. LoadPrefab() has to run before a
 * card is shown, since the shared cards are used without a check.
 */
#include "match/cards/card_director.h"

#include "app/input_hold.h"
#include "core/sound_manager.h"
#include "data/settings/global_so.h"
#include "data/settings/settings_asset.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/buffs/transcend_alert.h"
#include "match/cards/simple_card.h"
#include "match/cards/skill_card_hud.h"
#include "match/core/card_moments.h"
#include "match/core/match_views.h"
#include "match/hud/ingame_hud.h"
#include "match/hud/match_hud.h"
#include "match/popups/ingame_popup_manager.h"
#include "net/messages/match_cards.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/awaited_motions.h"
#include "ui/find.h"
#include "widgets/make.h"

using engine::Object;
using engine::Ref;
using engine::Routine;
using Director = direction_skillcard;

namespace {

const engine::ComponentClass<CardTable> table{"CardTable"};
const engine::ComponentClass<Director> director{"direction_skillcard"};
const MatchView<CardTable> view{ViewOrder::cardTable};

constexpr float slideTime = 0.1f;

Ref<Object> hiddenFrom(Object& parent, const std::string& path) {
  const Ref<Object> made = widget::addTemplate(parent, path);
  items::hide(made);
  return made;
}

// For cards known by their id alone, which no hand holds: the skill's default parameter stands in
// for the values that a taken card brings along.
HeldCard plainCard(int32_t skillId) { return {.skillId = skillId, .parameter = defaultParameterOf(skillId)}; }

// Hides the card after its clip only if it still holds the same data, compared by pointer. The
// cards are shared, so another routine may have given this one new data in the meantime; hiding it
// then would cut that routine's motion short.
Routine showAlone(UIMessageSkillCard& card, std::string clip) {
  const std::shared_ptr<HeldCard> shown = card.held();
  card.object().setActive(true);
  co_await card.PlayAnimation(clip);
  if (card.held() == shown) card.object().setActive(false);
}

}  // namespace

// --- the table

void CardTable::created() {
  main_ = ingame_main::of(*this);
  stage_ = object().get<MatchStage>();
  main_->boardLoaded.listen(*this, [this](Object&) { LoadPrefab(); });
  main_->joined.listen(*this, [this](const Player& player) { join(player); });
  main_->after<P_GC_ADDED_SKILLCARD_TO_DECK>(*this, &CardTable::PlayAddSkillCardToDeck);
  main_->after<P_GC_ADDED_SKILLCARD_LIST_TO_DECK>(*this,
                                                  &CardTable::PlayAddSkillCardListToDeckByMadnessFestival);
  main_->after<P_GC_ACTIVE_SKILLCARD_TRANSCEND_ABILITY>(
      *this, [this](const P_GC_ACTIVE_SKILLCARD_TRANSCEND_ABILITY& p) {
        // For a player who is not in the match there is no alert, only an empty Pending.
        return main_->GetPlayer(p.playerID) ? ingame_alert_skillcard_transcend::Show(*stage_, p)
                                            : engine::Pending();
      });
  main_->at<EventCardComes>(*this, [this](EventCardComes) {
    const std::string name = "INGAME_POPUP_SKILLCARD_DRAW_TOAST";
    return util::DelayDeactiveByAnimation(childFrom(*stage_->UIEffectRoot, name, "Prefab/" + name),
                                          "ingame_ui_skillcard_draw_toast");
  });
}

// Three separate cards, so that a drawn card, one put into a deck and one from an infinity skill
// do not overwrite each other's data. They stay inactive until a routine shows them.
void CardTable::LoadPrefab() {
  if (!stage_->_uiRoot) return;
  Object& root = *stage_->_uiRoot;
  constexpr int aboveTheHud = 60;
  for (Ref<UIMessageSkillCard>* card : {&_drawedSkillCard, &addedSkillCardToDeck_, &infinityDrawSkillCard_}) {
    *card = UIMessageSkillCard::makeDummy(root);
    (*card)->SetDepth(aboveTheHud);
    (*card)->object().setScale({1.1f, 1.1f, 1});
    (*card)->object().setActive(false);
  }
  // The three cards are made alike; this name tells the infinity card from the others.
  infinityDrawSkillCard_->object().setName("INFINITY_DRAW_CARD");
  infinityDrawSkillCardEff_ = hiddenFrom(root, "Prefab/INGAME_EFFECT_SKILLCARD_INFINITY_DRAW");
  goSkillShuffleRoot_ = util::Find(root, "AlwaysOnTop/Panel/skill_shuffle/skill_shuffle");
}

void CardTable::join(const Player& player) {
  const Ref<Object> made =
      stage_->_uiRoot ? widget::addTemplate(*stage_->_uiRoot, "Prefab/INGAME_DIRECTION_SKILLCARD") : nullptr;
  // Leaving before the map is touched keeps an earlier Director in place and adds no empty entry.
  if (!made) return;
  Ref<Director>& known = directors_[player.PlayerID()];
  // A player who joins again gets a new Director. The old one goes at once, before Init() makes
  // the new one listen to the same events.
  if (known) known->object().destroyNow();
  known = made->getOrAdd<Director>();
  known->Init(player, *this);
}

Ref<Director> CardTable::directorOf(int64_t playerID) const {
  const auto found = directors_.find(playerID);
  return found == directors_.end() ? nullptr : found->second;
}

// Does nothing where the match has no HUD panels or the player has none.
void CardTable::RefreshSkillHUD(int64_t playerID) const {
  const auto panels = object().get<MatchHud>();
  if (const auto panel = panels ? panels->Of(playerID) : nullptr) panel->RefreshSkillCount();
}

// Tells what a card does that acts as soon as it is drawn.
void CardTable::showBlackPopup(const HeldCard& card) {
  if (!blackSkillPopup_)
    blackSkillPopup_ = ingame_popup_manager::of(*main_).AddToPanel("Prefab/INGAME_POPUP_SKILLCARD_BLACK");
  const SkillCardDesc values{
      .isInGame = true, .useWhenDraw = true, .timeLimit = 0, .termTimeLimit = card.termTimeLimit};
  writePart(blackSkillPopup_, "text_sub", card.row() ? strings().GetSkillCardDesc(*card.row(), values) : "");
  // The popup is reused. The routine of the card before has to be stopped, or its end would hide
  // the popup while the new text is being read; stopping the clip lets the motion begin anew.
  stop("black");
  if (const auto clips = blackSkillPopup_ ? blackSkillPopup_->get<engine::ClipPlayer>() : nullptr)
    clips->stop();
  start(util::DelayDeactiveByAnimation(blackSkillPopup_, "ingame_popup_skillcard_black"), "black");
}

// Takes the black popup away early, but only if the dump popup is open by now. Otherwise the
// popup's own routine hides it when its clip is over.
void CardTable::clearForDiscard() const {
  if (ingame_popup_manager::of(*main_).CurPopupType() == INGAME_POPUP_TYPE::SKILLCARD_DUMP)
    items::hide(blackSkillPopup_);
}

Routine CardTable::showInfinityCard(std::string clip) const {
  if (infinityDrawSkillCardEff_) infinityDrawSkillCardEff_->setActive(true);
  playClips(infinityDrawSkillCardEff_, "ingame_effect_skillcard_intinity_daraw_boll");
  co_await showAlone(*infinityDrawSkillCard_, clip);
  items::hide(infinityDrawSkillCardEff_);
}

Routine CardTable::PlayAddSkillCardToDeck(P_GC_ADDED_SKILLCARD_TO_DECK p) {
  addedSkillCardToDeck_->SetSkillData(main_->GetPlayer(p.playerID), plainCard(p.skillID));
  co_await showAlone(*addedSkillCardToDeck_, "ingame_skillcard_opponent_secondmovement");
  co_await engine::seconds(0.5);
}

Routine CardTable::PlayAddSkillCardListToDeckByMadnessFestival(P_GC_ADDED_SKILLCARD_LIST_TO_DECK p) {
  UIMessageSkillCard& card = *addedSkillCardToDeck_;
  // An id of -1 marks an empty place: 20, 21, -1 counts as 2.
  const auto count = std::ranges::count_if(p.addedSkillIds, [](int32_t id) { return id != -1; });
  card.SetSkillData(nullptr, plainCard(p.addedSkillIds[0]));
  // PlayAddSkillCardToDeck() uses the same card, so its font size is kept here and put back after
  // the clip.
  const int fontSize = card.FontSize();
  card.SetFontSize(util::LoadSo<GlobalSo>().CommonSkillCardFontSizeByMadnessFestival);
  card.SetDescText(text::of("madeness_festival_desc_format", count));
  co_await showAlone(card, "ingame_skillcard_madnessfestival");
  card.SetFontSize(fontSize);
  if (const auto target = directorOf(p.targetPlayerId)) co_await target->ReturnToDeck();
  co_await engine::seconds(0.5);
}

Routine CardTable::ShowSmallSkillCard(std::shared_ptr<SkillCard> skillCard, std::string descKey) {
  if (!simpleSkillCard_)
    if (const auto made = hiddenFrom(*stage_->UIEffectRoot, "Prefab/INGAME_POPUP_GOODS_INVALIDATE"))
      simpleSkillCard_ = made->getOrAdd<ITEM_skillcard_simple_ingame>();
  // The popup is made at its first use and kept. Without it or without a card the routine ends at
  // once.
  if (!simpleSkillCard_ || !skillCard) co_return;
  simpleSkillCard_->SetInfo(*skillCard, descKey);
  co_await util::DelayDeactive(simpleSkillCard_->object(), 3);
}

// --- a player's deck

void Director::Init(const Player& player, CardTable& table) {
  player_ = player;
  table_ = table;
  const MatchStage& stage = *table.stage_;
  // Index 0 takes the prefab that ends in 01. A negative index, or an edge that is not found,
  // leaves the player without a deck, and showDeck() then has nothing to switch.
  const int32_t hudIndex = stage.GetHUDIndex(player.PlayerID());
  const auto edge = hudIndex < 0 ? nullptr : stage._uiRoot->find(UIIngameHud::anchorName(hudIndex));
  if (edge)
    skillDeck_ =
        hiddenFrom(*edge, "Prefab/INGAME_OBJECT_SKILLCARD_DECK_HUD_0" + std::to_string(hudIndex + 1));
  if (skillDeck_)
    for (const auto& back : skillDeck_->allInChildren<widget::Sprite>(true))
      if (back->name() == plainCardBack) dressCardBack(*back, &player);

  // Three events share one handler and differ only in the way. The listener copies `way`, because
  // the list of pairs is gone after the loop.
  for (const auto& [event, way] : {std::pair(&player.msgTakeSkillCard, Way::drawn),
                                   std::pair(&player.msgTakeSkillCardByInfinity, Way::infinity),
                                   std::pair(&player.msgApplySelectSkillCard, Way::selected)})
    event->listen(*this, [this, way](const Player&, TakenSkillCard card) { return take(card, way); });
  player.msgOnlyDrawSkillCard.listen(*this, [this](const Player&, int32_t skillId, bool isSelected) {
    return OnOnlyDrawSkillCard(skillId, isSelected);
  });
  player.msgSelectSkillCard.listen(
      *this, [this](const Player&, const std::vector<TakenSkillCard>& offered, int32_t cause) {
        // The drawn card is shared and may still be on the screen, so it makes room before the
        // offered cards come.
        table_->_drawedSkillCard->object().setActive(false);
        hand().ProcessNewSkillCardList(offered, cause);
        table_->clearForDiscard();
      });
  player.msgAddedSkillCard.listen(*this, [this](const Player&) { showCount(); });
  player.msgRemoveSkillCard.listen(*this, [this](const Player&, int32_t) { return RemoveSkillCard(); });
  player.msgReturnSkillCard.listen(
      *this, [this](const Player&, std::vector<int32_t> list) { return ReturnSkillCard(list); });
  player.msgChangeSkillCard.listen(
      *this, [this](const Player&, std::vector<int32_t> places) { return ChangeSkillCard(places); });
}

// A watcher owns no cards, even if ViewerID() names this player.
bool Director::isOwn() const {
  return !table_->main_->IsWatcher() && table_->main_->ViewerID() == player_->PlayerID();
}

SkillCardHud& Director::hand() const { return *SkillCardHud::of(*table_->main_); }

// Comes after the motions, so that the number in the HUD includes a new card only once it has been
// seen to arrive.
void Director::showCount() const {
  table_->RefreshSkillHUD(player_->PlayerID());
  hand().ProcessPopupSkillCardDumpWait();
}

engine::Pending Director::deck(std::string_view motion) const {
  return util::WaitAnimation(skillDeck_, "ingame_object_skillcard_deck_" + std::string(motion));
}

// Without a part the whole deck is meant. A missing deck or part gives null, and nothing is
// switched.
void Director::showDeck(bool on, std::string_view part) const {
  if (const auto shown = skillDeck_ && !part.empty() ? skillDeck_->find(part) : skillDeck_)
    shown->setActive(on);
}

// `begin` runs when the deck has appeared, just before its main motion, so that what it starts is
// seen beside that motion and not after it.
Routine Director::withDeck(std::string motion, std::function<void()> begin) {
  showDeck(true);
  co_await deck("appear");
  if (begin) begin();
  co_await deck(motion);
  co_await deck("disappear");
  showDeck(false);
}

Routine Director::ReturnToDeck() { return withDeck("return"); }

// --- drawing

Routine Director::take(TakenSkillCard taken, Way way) {
  const HeldCard card = heldCardOf(*table_->main_, player_->PlayerID(), taken);
  // A card taken by infinity does not count as acting, whatever the message says: it gets neither
  // the black popup nor the extra second.
  const bool acts = taken.useSkillWhenDraw && way != Way::infinity;
  if (isOwn() && way == Way::selected) hand().endChoice();
  if (isOwn()) SoundManager::PlayEffect("Voice_Ingame_SkillCard_Get");
  // What another player draws stays unknown: only the deck moves. Two cases are exceptions: a card
  // from infinity is shown in the middle, and one that acts at once is explained to everybody by
  // the black popup.
  if (way == Way::infinity)
    co_await takeByInfinity(card);
  else if (isOwn())
    co_await drawOwn(card, acts);
  else if (acts)
    co_await withDeck("acqusition_eff", [&] { table_->showBlackPopup(card); });
  else
    co_await withDeck("acqusition_other");
  if (isOwn()) hand().showAgain();
  if (acts) co_await engine::seconds(1);
  showCount();
}

Routine Director::drawOwn(HeldCard card, bool acts) {
  engine::Pending shown;
  // The card's motion starts beside that of the deck, and either may last longer, so it is awaited
  // separately afterwards. The lambda can take the locals by reference because this routine waits
  // until withDeck() is through.
  co_await withDeck("acqusition", [&] {
    if (acts) table_->showBlackPopup(card);
    shown = start(PlayDrawedSkillCardAnimation(
        card, acts ? "ingame_skillcard_acqusition_eff" : "ingame_skillcard_acqusition"));
  });
  co_await shown;
}

Routine Director::takeByInfinity(HeldCard card) {
  UIMessageSkillCard& shown = *table_->infinityDrawSkillCard_;
  shown.SetSkillData(player_.get(), std::move(card));
  // Other viewers see the card without the frames and with a clip of its own; only the owner's
  // hand receives it afterwards.
  if (!isOwn()) shown.DisableFramesChild();
  co_await table_->showInfinityCard(isOwn() ? "ingame_skillcard_infinity_draw"
                                            : "ingame_skillcard_infinity_draw_eff");
  if (isOwn()) hand().CreateOwnerSkillCard(shown.object(), slideTime);
}

Routine Director::PlayDrawedSkillCardAnimation(HeldCard card, std::string name) {
  UIMessageSkillCard& shown = *table_->_drawedSkillCard;
  shown.SetSkillData(player_.get(), std::move(card));
  co_await showAlone(shown, name);
  // showAlone() has normally switched the shared card off by now. The hand gets its object all the
  // same, with 0.1 seconds for the slide, and only then is the popup cleared.
  hand().CreateOwnerSkillCard(shown.object(), slideTime);
  table_->clearForDiscard();
}

// Shows a card that is drawn but does not enter the hand: unlike drawOwn(), this never calls
// CreateOwnerSkillCard(). The clips are not awaited here, so fixed times separate the steps.
Routine Director::OnOnlyDrawSkillCard(int32_t skillId, bool isSelected) {
  UIMessageSkillCard& shown = *table_->_drawedSkillCard;
  if (isSelected && isOwn()) hand().endChoice();
  co_await withDeck("acqusition", [&] {
    table_->showBlackPopup(plainCard(skillId));
    shown.SetSkillData(player_.get(), plainCard(skillId));
    shown.object().setActive(true);
    playClips(shown.object(), "ingame_skillcard_acqusition_eff");
  });
  co_await engine::seconds(0.867);
  playClips(shown.object(), "ingame_skillcard_madnessfestival_disappear");
  // The card stays active while the clip takes it away; the hand returns only after that.
  co_await engine::seconds(2);
  shown.object().setActive(false);
  if (isOwn()) hand().showAgain();
  showCount();
}

// Borrows the infinity card and its effect. Hand and count are left as they are.
Routine Director::DrawToDeck(int32_t skillId) {
  table_->infinityDrawSkillCard_->SetSkillData(player_.get(), plainCard(skillId));
  co_await table_->showInfinityCard("ingame_skillcard_infinity_draw");
}

// --- leaving the hand

Routine Director::RemoveSkillCard() {
  // The number falls at once, when the card leaves, and does not wait for the hand's motion.
  // showCount() at the end refreshes it again and lets the hand go on with a waiting popup.
  table_->RefreshSkillHUD(player_->PlayerID());
  if (isOwn()) co_await hand().RemoveMySkillCard();
  showCount();
}

Routine Director::ReturnSkillCard(std::vector<int32_t> list) {
  // The own hand needs to know which cards go; for another player's hidden hand their number is
  // enough.
  co_await (isOwn() ? hand().ReturnSkillCard(list, skillDeck_) : ReturnSkillCardOtherPlayer(list.size()));
  showCount();
}

Routine Director::ReturnSkillCardOtherPlayer(size_t count) {
  // The deck's body is switched off before the whole is switched on, so that it is not seen for a
  // moment before the cards have come.
  showDeck(false, "main/carddeck");
  showDeck(true);
  // The cards first gather and then go into the deck one by one. For two cards: return1, the pile
  // is switched on, return1, the deck appears, return2, the pile is switched off, return2. The
  // pile goes before the last card's motion, since nothing is left lying then. With no cards the
  // deck just comes and goes.
  for (size_t i = 0; i < count; ++i) {
    co_await deck("acqusition_other_return1");
    showDeck(true, "carddeck_return_object");
  }
  showDeck(true, "main/carddeck");
  co_await deck("appear");
  for (size_t left = count; left > 0; --left) {
    if (left == 1) showDeck(false, "carddeck_return_object");
    co_await deck("acqusition_other_return2");
  }
  co_await deck("disappear");
  showDeck(false);
}

Routine Director::ChangeSkillCard(std::vector<int32_t> handSkillSlots) {
  if (!isOwn())
    co_await exchangeOthers();
  else if (table_->main_->IsAutoPlay)
    co_await hand().ChangeSkillCard(handSkillSlots, skillDeck_);
  else
    co_await exchangeOwn(handSkillSlots);
  showCount();
}

Routine Director::exchangeOwn(std::vector<int32_t> handSkillSlots) {
  // Lives as long as the routine, so taps on the board are ignored until the whole exchange is
  // over.
  const InputHold hold;
  const Ref<Object> shuffle = table_->goSkillShuffleRoot_;
  shuffle->setActive(true);
  co_await util::WaitAnimation(shuffle, "skill_shuffle_in");
  // The hand's two steps lie between the three motions of the shuffle, and each is awaited: the
  // cards change after the shuffling and before the picture leaves.
  co_await hand().ShuffleSkillCard(handSkillSlots, skillDeck_);
  co_await util::WaitAnimation(shuffle, "skill_shuffle");
  co_await hand().ChangeSkillCard(handSkillSlots, skillDeck_);
  co_await util::WaitAnimation(shuffle, "skill_shuffle_out");
  shuffle->setActive(false);
}

// The same three shuffle motions as in exchangeOwn(), with the deck's shuffler_in and shuffler_out
// in place of the hand's steps. The places are not needed, as this hand is not seen. The deck
// comes before the shuffle and leaves after it.
Routine Director::exchangeOthers() {
  const Ref<Object> shuffle = table_->goSkillShuffleRoot_;
  showDeck(true);
  co_await deck("appear");
  shuffle->setActive(true);
  co_await util::WaitAnimation(shuffle, "skill_shuffle_in");
  co_await deck("shuffler_in");
  co_await util::WaitAnimation(shuffle, "skill_shuffle");
  co_await deck("shuffler_out");
  co_await util::WaitAnimation(shuffle, "skill_shuffle_out");
  shuffle->setActive(false);
  co_await deck("disappear");
  showDeck(false);
}
