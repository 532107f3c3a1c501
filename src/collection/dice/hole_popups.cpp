// The popups of a dice's sockets: the question before a purchase, its result, and what the sockets hold.
#include "collection/characters/character_requests.h"
#include "collection/dice/dice_looks.h"
#include "collection/dice/dice_requests.h"
#include "collection/dice/hole_args.h"
#include "data/records/rows_character_upgrade.h"
#include "data/tables/data_manager.h"
#include "engine/log.h"
#include "items/dice_rows/dice_3d.h"
#include "items/dice_rows/dice_holes.h"
#include "items/mastery_fragments.h"
#include "items/owned/inventory.h"
#include "text/amount_in_words.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/awaited_motions.h"
#include "ui/popup_manager.h"
#include "ui/template_class.h"

namespace {

using items::Part;
using Label = Bound<widget::Label>;
using Picture = Bound<widget::Texture>;

// --- the question

class POPUP_dice_popup_transcend_buy : public PopupWith<DiceHoleBuyArg> {
 public:
  // Shows one of three questions, chosen by the state in the argument.
  void OnInitialized() override;

 private:
  void askToOpen();
  void askToCarve();
  void askToTranscendCharacter();
  // Sends the request once the popup has closed.
  void sendOnTap(const Part& button, std::function<void()> request);

  Label title_{this, "Anchor/title/label"};
  Part nickGo_{this, "Anchor/set_nick"}, holeGo_{this, "Anchor/set_carve"},
      workmanShipBtnGo_{this, "Anchor/transcend_button"}, holeBtnGO_{this, "Anchor/carve_button"};
  Label nickML_{this, "Anchor/set_nick/label"}, workmansShipBtnML_{this, "Anchor/transcend_button/lb"},
      workmansShipCountML_{this, "Anchor/transcend_button/price/count"};
  Label holeQuestionML_{this, "Anchor/set_carve/lb_question"}, holeDescML_{this, "Anchor/set_carve/lb_desc"},
      holeAbilityML_{this, "Anchor/set_carve/lb_ability"}, holeBtnNameML_{this, "Anchor/carve_button/lb"},
      holeCountML_{this, "Anchor/carve_button/price/count"};
  Picture workmanshipTexture_{this, "Anchor/transcend_button/price/icon"};
};
using Buy = POPUP_dice_popup_transcend_buy;
const Popup<Buy> buy{"POPUP_dice_popup_transcend_buy"};

// Hides both text blocks and both buttons first, and the one matching state shows again what it
// needs. If the state lacks the record that it depends on, nothing comes back but the cancel
// button, so there is nothing to send from.
void Buy::OnInitialized() {
  POPUP_Base::OnInitialized();
  InitBack([this] { Close(); }, "Anchor/btn_cancel");
  Set_CbClickBackBoard({});
  items::hide(nickGo_, holeGo_, workmanShipBtnGo_, holeBtnGO_);
  const DiceHoleBuyArg::EState state = arg().eState;
  if (state == DiceHoleBuyArg::WorkmanShip && arg().itemDiceInfo) askToOpen();
  if (state == DiceHoleBuyArg::Hole && arg().itemDiceInfo) askToCarve();
  if (state == DiceHoleBuyArg::CharTranscendMtrl && arg().charTrsdTicket && arg().charTrsdProb)
    askToTranscendCharacter();
}

// The tap doesn't call the request. It stores it as the popup's closing action and closes with OK.
// By the time it runs, the popup can no longer be relied on, which is why the callers capture
// plain sequence numbers and socket numbers by value and not this.
void Buy::sendOnTap(const Part& button, std::function<void()> request) {
  button->setActive(true);
  items::onTap(*button, *this, [this, request = std::move(request)] {
    // Set before Close, so that the action is in place whenever the closing gets to it.
    _PopupInfo.endAniOkAction = request;
    Close(PopupInfo::EVENT_TYPE::OK);
  });
}

// The price depends on the socket as well as on the dice, and is paid in the dust of this very
// dice, so its name goes into the question and its picture beside the price.
void Buy::askToOpen() {
  const ITEM_DICE& kind = *arg().itemDiceInfo;
  const std::string dust = strings().GetItemTypeString(util::LoadSo<GUIDiceSo>()._workmanShipNeedItemType,
                                                       tables().GetDiceDustItemInfoID(kind.itemInfoID));
  title_->setText(text::of("dice_workmanship"));
  nickGo_->setActive(true);
  nickML_->setText(text::of("popup_dice_workmanship_question", dust));
  workmansShipCountML_->setText(
      StringManager::GetStringThousandMarking(GUIDiceSo::GetWorkmanshipPrice(arg().diceHole, kind)));
  workmanshipTexture_->setPath(dice::dustPictureOf(kind));
  sendOnTap(workmanShipBtnGo_, [seq = arg().userItemDice.seq, hole = arg().diceHole] {
    NetworkProcess::Send_CG_DICE_HOLE_PUNCHING(seq, hole);
  });
}

// Has two wordings: one for an empty socket, and one for a socket whose dice is to be replaced.
// The second also compares the old ability with the new one.
void Buy::askToCarve() {
  const USER_ITEM_DICE &host = arg().userItemDice, &candidate = arg().willHoleUserItemDice;
  const int32_t hole = arg().diceHole;
  sendOnTap(holeBtnGO_, [seq = host.seq, hole, source = candidate.seq] {
    NetworkProcess::Send_CG_DICE_HOLE_UPDATE(seq, hole, source);
  });
  holeCountML_->setText(StringManager::GetStringThousandMarking(GUIDiceSo::GetHolePrice()));
  const ITEM_DICE* coming = dice::kindOf(candidate);
  if (!coming)
    return engine::logError(text::format("There is no dice {0} to carve in", candidate.iteminfo_dice_ID));

  // A socket holds the sequence number of the dice carved into it, and 0 or less means empty. An
  // index outside the list counts as empty too: with three entries, 0 to 2 are read, while -1 and
  // 3 give 0.
  const int64_t inside = hole >= 0 && hole < std::ssize(host.hole) ? host.hole[hole] : 0;
  const bool replaces = inside > 0;
  const GUIDiceSo& so = util::LoadSo<GUIDiceSo>();
  for (const Label* caption : {&title_, &holeBtnNameML_})
    (*caption)->setText(text::of(replaces ? so._btnHoleName_1 : so._btnHoleName_0));
  holeGo_->setActive(true);
  holeQuestionML_->setText(
      text::of(replaces ? "popup_dice_carve_change" : "popup_dice_carve_question", dice::nameOf(*coming)));
  // Nothing is lost when an empty socket is filled, so only the newcomer's ability is shown and
  // the comparison below is skipped.
  if (!replaces) {
    holeDescML_->setText(text::of("popup_dice_carve_desc", dice::nameOf(*arg().itemDiceInfo)));
    holeAbilityML_->setText(
        text::of("carve_popup_ability", dice::carveAbilityOf(*coming), coming->holeAbilityValue));
    return;
  }
  holeDescML_->setText(text::of("popup_dice_carve_change_desc"));
  // The old dice is known only by its sequence number and has to be looked up among the player's
  // own. If it or its kind isn't found, the comparison is left out and the rest of the question
  // stands.
  const auto carved = inventory().GetDiceBySeq(inside);
  if (const ITEM_DICE* going = carved ? dice::kindOf(*carved) : nullptr)
    holeAbilityML_->setText(text::of("pop_dice_carve_change_ability", dice::carveAbilityOf(*going),
                                     going->holeAbilityValue, dice::carveAbilityOf(*coming),
                                     coming->holeAbilityValue));
}

// Borrows the text block of the carving question and the button of the opening question, so the
// names of those parts don't fit what they show here. The price is the ticket, with its own
// picture and count.
void Buy::askToTranscendCharacter() {
  std::set<int32_t> named;
  std::string names;
  for (const int32_t id : arg().charTrsdProb->additionalAbilities) {
    const auto* ability = tables().GetCharTrsdAbilityInfo(id);
    // Several rows can lead to the same ability, and the set lets each be named once: rows with
    // the abilities 7, 7 and 9 give two names. The null check must come first, since the insertion
    // reads the row.
    if (!ability || !named.insert(ability->abilityId).second) continue;
    if (!names.empty()) names += ", ";
    names += text::of(ability->name.view());
  }
  const REWARD_ITEM_INFO& ticket = arg().charTrsdTicket->itemInfo;
  holeGo_->setActive(true);
  holeAbilityML_->setText(names);
  holeQuestionML_->setText(text::of("change_popup_rare_up_desc_1", amountInWords(ticket)));
  holeDescML_->setText(text::of("change_popup_rare_up_desc_2", arg().charTrsdTicket->additionalProbCount));
  for (const Label* caption : {&title_, &workmansShipBtnML_}) (*caption)->setText(text::of("s180321_3"));
  workmanshipTexture_->setPath(
      StringManager::GetTextureNameFromItemType(ticket.reward_ItemType, ticket.reward_iteminfoID));
  workmansShipCountML_->setText(std::to_string(ticket.reward_iteminfo_value));
  sendOnTap(workmanShipBtnGo_,
            [seq = arg().charSeq] { NetworkProcess::Send_CG_TRANSCEND_CHARACTER(seq, -1, -1); });
}

// --- the result

// A component on the stars. Their clip calls it at the moment when the number of stars is to change.
struct POPUP_dice_popup_transcend_Event : engine::Component {
  // Starts as a function that does nothing, because the clip may call it when no handler was set,
  // and calling an empty std::function throws.
  std::function<void()> OnChangeStar = [] {};
  void OnChangeStarFunc() { OnChangeStar(); }
};
const engine::ComponentClass<POPUP_dice_popup_transcend_Event> starEvent{
    "POPUP_dice_popup_transcend_Event",
    {{"OnChangeStarFunc", &POPUP_dice_popup_transcend_Event::OnChangeStarFunc}}};

// Shows the result of opening or filling a socket. It can't be closed before its animation has ended.
class POPUP_dice_popup_transcend : public PopupWith<DiceHoleResultArg> {
 public:
  void OnInitialized() override;

 private:
  void Refresh_WorkmanShip(ITEM_dice_hole& holes);
  engine::Routine Refresh_Hole(engine::Ref<ITEM_dice_hole> holes);
  engine::Routine playStars();
  void showStep(bool isShown, const std::string& step);
  void EndAnimation();
  void OnButton_btn_close();
  int32_t openHoles() { return ExtensionDefine::GetHoleCount(arg().userItemDice); }

  Label resultTitleML_{this, "Anchor/dice_info/title/Label"},
      resultDiceAbilityNameML_{this, "Anchor/dice_info/ability/table/label_title"},
      resultDiceAbilityValueML_{this, "Anchor/dice_info/ability/table/lb_ability"},
      starHoleLabel_{this, "Anchor/dice_info/star/transcend/lb_step"};
  Picture resultDiceTexture_{this, "Anchor/dice_info/dice/img_dice"};
  Part holes_{this, "Anchor/dice_info/grid"}, starAnimation_{this, "Anchor/dice_info/star"},
      star6Go_{this, "Anchor/dice_info/star/6"}, step_{this, "Anchor/dice_info/star/transcend"},
      masteryFragments_{this, "Anchor/ITEM_TRANSCEND_MASTERY_FRAGMENTS"}, goOn_{this, "btn_close"};
  Bound<POPUP_dice_popup_transcend_Event> event_{this, "Anchor/dice_info/star"};
};
using Result = POPUP_dice_popup_transcend;
const Popup<Result> result{"POPUP_dice_popup_transcend"};

// Takes away the back key and the close button until EndAnimation gives them back. Every way out
// of here must therefore lead to EndAnimation, at once or after its animation, or the player could
// not leave the popup.
void Result::OnInitialized() {
  POPUP_Base::OnInitialized();
  // Takes the back key, so that it does not reach the screen behind.
  backButtonEvent_ = BackButtonController::Keep(*this, [] {});
  items::hide(masteryFragments_, goOn_);
  // Without the dice's record there is nothing to animate, so the popup can be closed at once.
  if (!arg().itemDiceInfo) return EndAnimation();
  resultDiceTexture_->setPath(items::pictureOf(*arg().itemDiceInfo));
  auto& holes = ITEM_dice_hole::at(*holes_);
  holes.Initialize(&arg().userItemDice, arg().itemDiceInfo);
  holes.SetCollider(false);
  if (arg().eState == DiceHoleBuyArg::Hole)
    start(Refresh_Hole(&holes));
  else
    Refresh_WorkmanShip(holes);
}

// The step mark and the sixth star stand in for each other: exactly one of the two is active. The
// label is written in both cases.
void Result::showStep(bool isShown, const std::string& step) {
  step_->setActive(isShown);
  star6Go_->setActive(!isShown);
  starHoleLabel_->setText(step);
}

// Plays in three stages: the effect on the socket, then the clip of the stars, then EndAnimation.
// For the first socket the sixth star is still shown at the start, and for a later one the step
// mark. The clip's call then switches to the count taken from the host.
void Result::Refresh_WorkmanShip(ITEM_dice_hole& holes) {
  const int32_t hole = arg().diceHole;
  resultTitleML_->setText(text::of("dice_workmanship_result_title"));
  showStep(hole != DICE_HOLE::HOLE_1, std::to_string(std::max(hole, 1)));
  // Must be set before the effect starts, since the effect's end starts the clip that calls it.
  event_->OnChangeStar = [this] { showStep(true, util::GetDiceHoleCountString(arg().userItemDice)); };
  // The callback comes after the effect and may find the popup gone, so it holds a Ref and tests
  // it before use.
  holes.PlayEffect("Effect/Prefab/ui_effect/dice/LockonEffect", hole, [self = engine::Ref<Result>(this)] {
    if (self) self->start(self->playStars());
  });
}

// The first socket has a clip of its own, and the later ones share the other. OnChangeStar is
// called from within the clip, before the wait is over.
engine::Routine Result::playStars() {
  co_await util::WaitAnimation(engine::Ref<engine::Object>(starAnimation_),
                               arg().diceHole == DICE_HOLE::HOLE_1 ? "star1_khb" : "star2_khb");
  EndAnimation();
}

// Needs no call from the stars, because carving leaves the number of open sockets as it is. The
// step mark is shown from the start.
engine::Routine Result::Refresh_Hole(engine::Ref<ITEM_dice_hole> holes) {
  resultTitleML_->setText(text::of("dice_carve_result_title"));
  showStep(true, util::GetDiceHoleCountString(arg().userItemDice));
  if (const ITEM_DICE* carved = dice::kindOf(arg().willHoleUserItemDice))
    dice::showCarving(*resultDiceAbilityNameML_, *resultDiceAbilityValueML_, *carved);
  holes->Play_HoleAnimation(arg().diceHole, "imprinting_khb");
  // A fixed second, not tied to the length of the socket's animation. If that clip becomes longer,
  // this wait has to grow with it.
  co_await engine::seconds(1);
  EndAnimation();
}

// The common end of all paths. The key that did nothing is dropped before InitBack sets the real
// handler. The fragments are updated only after an opening, since the && stops at the state for a
// carving, and the update's answer decides whether they are shown.
void Result::EndAnimation() {
  dropBackKey();
  goOn_->setActive(true);
  InitBack(&Result::OnButton_btn_close);
  masteryFragments_->setActive(arg().eState == DiceHoleBuyArg::WorkmanShip &&
                               ITEM_TRANSCEND_MASTERY_FRAGMENTS::at(*masteryFragments_)
                                   .UpdateDiceMasteryHole(openHoles(), arg().userItemDice.iteminfo_dice_ID));
}

void Result::OnButton_btn_close() {
  // The visible fragments serve as the sign that this opening earned some, so no separate flag is
  // kept. The toast must be raised before the popup is accepted and its parts may go.
  if (masteryFragments_->active())
    PopupManager::ShowToastID("mastery_dicecarve_alert_result",
                              {tables().GetMasteryDiceHoleCount(openHoles())});
  Accept();
}

// --- what the sockets hold

class POPUP_dice_popup_carve_info : public PopupWith<const ITEM_DICE*> {
 public:
  void OnInitialized() override;

 private:
  void Refresh();
  engine::Routine Update_Hologram();

  Label lblName_{this, "dice_info/lbl_dice_name"};
  Part btnPlay_{this, "dice_info/btn_play"}, preview_{this, "dice_info/dice/dice_3d"},
      hole_{this, "ability_info/grid"}, hologram_{this, "ability_info/grid/ability3"};
  DiceGradeMarks grade_{this, "dice_info/star", "{1..6}"};
  // A copy that Refresh fills. The hologram's test and wait read it, so Refresh has to run before
  // them.
  USER_ITEM_DICE userItemDice_;
};
using CarveInfo = POPUP_dice_popup_carve_info;
const Popup<CarveInfo> carveInfo{"POPUP_dice_popup_carve_info"};

void CarveInfo::OnInitialized() {
  POPUP_Base::OnInitialized();
  InitBack([this] { Accept(); });
  // Without a dice only the back key is set up, so the popup can still be closed.
  if (!arg()) return;
  items::onTap(*btnPlay_, *this, [this] { GUI3DDice::at(*preview_).Play(); });
  Refresh();
  if (userItemDice_.IsHologram()) start(Update_Hologram());
}

// Reads the player's record anew at each call, so a second call after the boost has ended shows
// the dice without it. The record is copied because the facts it comes from last only for this
// statement.
void CarveInfo::Refresh() {
  userItemDice_ = *dice::factsOf(*arg()).userItemDice;
  lblName_->setText(dice::nameOf(*arg()));
  grade_.show(userItemDice_.enchant_value, &userItemDice_);
  GUI3DDice::at(*preview_).SetDice3D_Model(*arg());
  // Refresh can run twice on the same parts, and getOrAdd then finds the component of the first
  // run instead of adding another.
  hole_->getOrAdd<ITEM_POPUP_dice_popup_desc_tooltip_hole>().Initialize_DicePopupCarveInfo(userItemDice_);
  hologram_->getOrAdd<ITEM_POPUP_dice_popup_desc_tooltip_hologram>().Initialize_DicePopupCarveInfo(
      userItemDice_);
  // Comes last, after both blocks have been filled, because their content can change what the
  // table has to arrange.
  if (const auto table = hole_->get<widget::Table>()) table->reposition();
}

// Waits once and redraws once, and does not start itself again.
engine::Routine CarveInfo::Update_Hologram() {
  co_await untilBoostEnds(userItemDice_);
  Refresh();
}

}  // namespace
