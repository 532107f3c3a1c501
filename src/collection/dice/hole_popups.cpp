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
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/awaited_motions.h"
#include "ui/popup_manager.h"
#include "ui/template_class.h"

namespace {

using items::Part;
using Label = Bound<widget::Label>;
using Picture = Bound<widget::Texture>;

// --- the question ------------------------------------------------------------------------------------------

class POPUP_dice_popup_transcend_buy : public PopupWith<DiceHoleBuyArg> {
 public:
  void OnInitialized() override;

 private:
  void askToOpen();
  void askToCarve();
  void askToTranscendCharacter();
  void sends(const Part& button, std::function<void()> request);  // once the popup is gone

  Label title_{this, "Anchor/title/label"};
  Part _nickGo{this, "Anchor/set_nick"}, _holeGo{this, "Anchor/set_carve"},
      _workmanShipBtnGo{this, "Anchor/transcend_button"}, _holeBtnGO{this, "Anchor/carve_button"};
  Label _nickML{this, "Anchor/set_nick/label"}, _workmansShipBtnML{this, "Anchor/transcend_button/lb"},
      _workmansShipCountML{this, "Anchor/transcend_button/price/count"};
  Label _holeQuestionML{this, "Anchor/set_carve/lb_question"}, _holeDescML{this, "Anchor/set_carve/lb_desc"},
      _holeAbilityML{this, "Anchor/set_carve/lb_ability"}, _holeBtnNameML{this, "Anchor/carve_button/lb"},
      _holeCountML{this, "Anchor/carve_button/price/count"};
  Picture _workmanshipTexture{this, "Anchor/transcend_button/price/icon"};
};
using Buy = POPUP_dice_popup_transcend_buy;
const Popup<Buy> buy{"POPUP_dice_popup_transcend_buy"};

void Buy::OnInitialized() {
  POPUP_Base::OnInitialized();
  InitBack([this] { Close(); }, "Anchor/btn_cancel");
  Set_CbClickBackBoard({});
  items::hide(_nickGo, _holeGo, _workmanShipBtnGo, _holeBtnGO);
  const DiceHoleBuyArg::EState state = arg().eState;
  if (state == DiceHoleBuyArg::WorkmanShip && arg().itemDiceInfo) askToOpen();
  if (state == DiceHoleBuyArg::Hole && arg().itemDiceInfo) askToCarve();
  if (state == DiceHoleBuyArg::CharTranscendMtrl && arg().charTrsdTicket && arg().charTrsdProb)
    askToTranscendCharacter();
}

void Buy::sends(const Part& button, std::function<void()> request) {
  button->setActive(true);
  items::onTap(*button, *this, [this, request = std::move(request)] {
    _PopupInfo.endAniOkAction = request;
    Close(PopupInfo::EVENT_TYPE::OK);
  });
}

void Buy::askToOpen() {
  const ITEM_DICE& kind = *arg().itemDiceInfo;
  const std::string dust =
      StringManager::Instance().GetItemTypeString(util::LoadSo<GUIDiceSo>()._workmanShipNeedItemType,
                                                  DataManager::get().GetDiceDustItemInfoID(kind.itemInfoID));
  title_->setText(text::of("dice_workmanship"));
  _nickGo->setActive(true);
  _nickML->setText(text::of("popup_dice_workmanship_question", dust));
  _workmansShipCountML->setText(
      StringManager::GetStringThousandMarking(GUIDiceSo::GetWorkmanshipPrice(arg().diceHole, kind)));
  _workmanshipTexture->setPath(dice::dustPictureOf(kind));
  sends(_workmanShipBtnGo, [seq = arg().userItemDice.seq, hole = arg().diceHole] {
    NetworkProcess::Send_CG_DICE_HOLE_PUNCHING(seq, hole);
  });
}

void Buy::askToCarve() {
  const USER_ITEM_DICE &host = arg().userItemDice, &candidate = arg().willHoleUserItemDice;
  const int32_t hole = arg().diceHole;
  sends(_holeBtnGO, [seq = host.seq, hole, source = candidate.seq] {
    NetworkProcess::Send_CG_DICE_HOLE_UPDATE(seq, hole, source);
  });
  _holeCountML->setText(StringManager::GetStringThousandMarking(GUIDiceSo::GetHolePrice()));
  const ITEM_DICE* coming = dice::kindOf(candidate);
  if (!coming)
    return engine::logError(text::format("There is no dice {0} to carve in", candidate.iteminfo_dice_ID));

  const int64_t inside = hole >= 0 && hole < std::ssize(host.hole) ? host.hole[hole] : 0;
  const bool replaces = inside != 0 && inside != -1;
  const GUIDiceSo& so = util::LoadSo<GUIDiceSo>();
  for (const Label* caption : {&title_, &_holeBtnNameML})
    (*caption)->setText(text::of(replaces ? so._btnHoleName_1 : so._btnHoleName_0));
  _holeGo->setActive(true);
  _holeQuestionML->setText(
      text::of(replaces ? "popup_dice_carve_change" : "popup_dice_carve_question", dice::nameOf(*coming)));
  if (!replaces) {
    _holeDescML->setText(text::of("popup_dice_carve_desc", dice::nameOf(*arg().itemDiceInfo)));
    _holeAbilityML->setText(
        text::of("carve_popup_ability", dice::carveAbilityOf(*coming), coming->holeAbilityValue));
    return;
  }
  _holeDescML->setText(text::of("popup_dice_carve_change_desc"));
  const auto carved = inventory().GetDiceBySeq(inside);
  if (const ITEM_DICE* going = carved ? dice::kindOf(*carved) : nullptr)
    _holeAbilityML->setText(text::of("pop_dice_carve_change_ability", dice::carveAbilityOf(*going),
                                     going->holeAbilityValue, dice::carveAbilityOf(*coming),
                                     coming->holeAbilityValue));
}

void Buy::askToTranscendCharacter() {
  std::set<int32_t> kinds;
  std::string names;
  for (const int32_t id : arg().charTrsdProb->additionalAbilities)
    if (const auto* ability = DataManager::get().GetCharTrsdAbilityInfo(id);
        ability && kinds.insert(ability->abilityId).second)
      names += (kinds.size() > 1 ? ", " : "") + text::of(ability->name.view());
  const REWARD_ITEM_INFO& ticket = arg().charTrsdTicket->itemInfo;
  _holeGo->setActive(true);
  _holeAbilityML->setText(names);
  _holeQuestionML->setText(
      text::of("change_popup_rare_up_desc_1", StringManager::Instance().GetItemCountString(ticket, false)));
  _holeDescML->setText(text::of("change_popup_rare_up_desc_2", arg().charTrsdTicket->additionalProbCount));
  for (const Label* caption : {&title_, &_workmansShipBtnML}) (*caption)->setText(text::of("s180321_3"));
  _workmanshipTexture->setPath(
      StringManager::GetTextureNameFromItemType(ticket.reward_ItemType, ticket.reward_iteminfoID));
  _workmansShipCountML->setText(std::to_string(ticket.reward_iteminfo_value));
  sends(_workmanShipBtnGo,
        [seq = arg().charSeq] { NetworkProcess::Send_CG_TRANSCEND_CHARACTER(seq, -1, -1); });
}

// --- the result --------------------------------------------------------------------------------------------

// Stands on the stars, whose clip tells when the step is to change.
struct POPUP_dice_popup_transcend_Event : engine::Component {
  std::function<void()> OnChangeStar = [] {};
  void OnChangeStarFunc() { OnChangeStar(); }
};
const engine::ComponentClass<POPUP_dice_popup_transcend_Event> starEvent{
    "POPUP_dice_popup_transcend_Event",
    {{"OnChangeStarFunc", &POPUP_dice_popup_transcend_Event::OnChangeStarFunc}}};

// It can't be closed before it has played.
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

  Label _resultTitleML{this, "Anchor/dice_info/title/Label"},
      _resultDiceAbilityNameML{this, "Anchor/dice_info/ability/table/label_title"},
      _resultDiceAbilityValueML{this, "Anchor/dice_info/ability/table/lb_ability"},
      _starHoleLabel{this, "Anchor/dice_info/star/transcend/lb_step"};
  Picture _resultDiceTexture{this, "Anchor/dice_info/dice/img_dice"};
  Part holes_{this, "Anchor/dice_info/grid"}, _starAnimation{this, "Anchor/dice_info/star"},
      _star6Go{this, "Anchor/dice_info/star/6"}, step_{this, "Anchor/dice_info/star/transcend"},
      _masteryFragments{this, "Anchor/ITEM_TRANSCEND_MASTERY_FRAGMENTS"}, goOn_{this, "btn_close"};
  Bound<POPUP_dice_popup_transcend_Event> _event{this, "Anchor/dice_info/star"};
};
using Result = POPUP_dice_popup_transcend;
const Popup<Result> result{"POPUP_dice_popup_transcend"};

void Result::OnInitialized() {
  POPUP_Base::OnInitialized();
  _backButtonEvent = BackButtonController::Keep(*this, [] {});  // nor does the key reach the screen behind
  items::hide(_masteryFragments, goOn_);
  if (!arg().itemDiceInfo) return EndAnimation();
  _resultDiceTexture->setPath(items::pictureOf(*arg().itemDiceInfo));
  auto& holes = ITEM_dice_hole::at(*holes_);
  holes.Initialize(&arg().userItemDice, arg().itemDiceInfo);
  holes.SetCollider(false);
  if (arg().eState == DiceHoleBuyArg::Hole)
    start(Refresh_Hole(&holes));
  else
    Refresh_WorkmanShip(holes);
}

void Result::showStep(bool isShown, const std::string& step) {
  step_->setActive(isShown), _star6Go->setActive(!isShown);
  _starHoleLabel->setText(step);
}

void Result::Refresh_WorkmanShip(ITEM_dice_hole& holes) {
  const int32_t hole = arg().diceHole;
  _resultTitleML->setText(text::of("dice_workmanship_result_title"));
  showStep(hole != DICE_HOLE::HOLE_1, std::to_string(std::max(hole, 1)));
  _event->OnChangeStar = [this] { showStep(true, util::GetDiceHoleCountString(arg().userItemDice)); };
  holes.PlayEffect("Effect/Prefab/ui_effect/dice/LockonEffect", hole, [self = engine::Ref<Result>(this)] {
    if (self) self->start(self->playStars());
  });
}

engine::Routine Result::playStars() {
  co_await util::WaitAnimation(engine::Ref<engine::Object>(_starAnimation),
                               arg().diceHole == DICE_HOLE::HOLE_1 ? "star1_khb" : "star2_khb");
  EndAnimation();
}

engine::Routine Result::Refresh_Hole(engine::Ref<ITEM_dice_hole> holes) {
  _resultTitleML->setText(text::of("dice_carve_result_title"));
  showStep(true, util::GetDiceHoleCountString(arg().userItemDice));
  if (const ITEM_DICE* carved = dice::kindOf(arg().willHoleUserItemDice)) {
    _resultDiceAbilityNameML->setText(dice::carveAbilityOf(*carved));
    _resultDiceAbilityValueML->setText(text::of("item_ability_rise", carved->holeAbilityValue));
  }
  holes->Play_HoleAnimation(arg().diceHole, "imprinting_khb");
  co_await engine::seconds(1);
  EndAnimation();
}

void Result::EndAnimation() {
  dropBackKey();
  goOn_->setActive(true);
  InitBack(&Result::OnButton_btn_close);
  _masteryFragments->setActive(arg().eState == DiceHoleBuyArg::WorkmanShip &&
                               ITEM_TRANSCEND_MASTERY_FRAGMENTS::at(*_masteryFragments)
                                   .UpdateDiceMasteryHole(openHoles(), arg().userItemDice.iteminfo_dice_ID));
}

void Result::OnButton_btn_close() {
  if (_masteryFragments->active())
    PopupManager::ShowToastID("mastery_dicecarve_alert_result",
                              {DataManager::get().GetMasteryDiceHoleCount(openHoles())});
  Accept();
}

// --- what the sockets hold ---------------------------------------------------------------------------------

class POPUP_dice_popup_carve_info : public PopupWith<const ITEM_DICE*> {
 public:
  void OnInitialized() override;

 private:
  void Refresh();
  engine::Routine Update_Hologram();

  Label _lblName{this, "dice_info/lbl_dice_name"};
  Part _btnPlay{this, "dice_info/btn_play"}, preview_{this, "dice_info/dice/dice_3d"},
      _hole{this, "ability_info/grid"}, _hologram{this, "ability_info/grid/ability3"};
  DiceGradeMarks grade_{this, "dice_info/star", "{1..6}"};
  USER_ITEM_DICE _userItemDice;
};
using CarveInfo = POPUP_dice_popup_carve_info;
const Popup<CarveInfo> carveInfo{"POPUP_dice_popup_carve_info"};

void CarveInfo::OnInitialized() {
  POPUP_Base::OnInitialized();
  InitBack([this] { Accept(); });
  if (!arg()) return;
  items::onTap(*_btnPlay, *this, [this] { GUI3DDice::at(*preview_).Play(); });
  Refresh();
  if (_userItemDice.IsHologram()) start(Update_Hologram());
}

void CarveInfo::Refresh() {
  _userItemDice = *dice::factsOf(*arg()).userItemDice;
  _lblName->setText(dice::nameOf(*arg()));
  grade_.show(_userItemDice.enchant_value, &_userItemDice);
  GUI3DDice::at(*preview_).SetDice3D_Model(*arg());
  _hole->getOrAdd<ITEM_POPUP_dice_popup_desc_tooltip_hole>().Initialize_DicePopupCarveInfo(_userItemDice);
  _hologram->getOrAdd<ITEM_POPUP_dice_popup_desc_tooltip_hologram>().Initialize_DicePopupCarveInfo(
      _userItemDice);
  if (const auto table = _hole->get<widget::Table>()) table->reposition();
}

engine::Routine CarveInfo::Update_Hologram() {
  constexpr float lookSeconds = 0.33f;
  while (_userItemDice.IsHologram()) co_await engine::seconds(lookSeconds);
  Refresh();
}

}  // namespace
