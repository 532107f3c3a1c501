#include "collection/cards/gui_skill.h"

#include "app/application.h"
#include "app/game_global.h"
#include "app/holdings.h"
#include "collection/cards/deck_panel.h"
#include "collection/cards/transcend_popups.h"
#include "collection/cards/upgrade_parts.h"
#include "collection/shared/capacity.h"
#include "core/time_manager.h"
#include "data/records/define.h"
#include "engine/log.h"
#include "items/loadouts/deck_button.h"
#include "items/owned/equipping.h"
#include "items/owned/inventory.h"
#include "lobby/notices/extend_inventory.h"
#include "net/messages/errors.h"
#include "net/messages/membership.h"
#include "net/messages/owned_items.h"
#include "net/messages/skill_cards.h"
#include "platform/front/share.h"
#include "rules/level_locks.h"
#include "rules/mix_hot_time.h"
#include "tuning/craft/crafting_requests.h"
#include "ui/find.h"
#include "ui/kit.h"
#include "ui/membership_balloon.h"
#include "ui/not_open_yet.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "widgets/make.h"

using enum SKILL_STATE;
using cards::GetStateFamily, cards::isAnyOf;
using engine::Object, engine::Ref;

namespace {

const TemplateClass<GUIskill> registered{"GUIskill", "SKILL_UI_ROOT"};

struct Tab {
  const char* button;
  SKILL_STATE first, waiting;
  std::vector<SKILL_STATE> further;
  int32_t guide;
};
const Tab tabs[] = {
    {"btn_tab_equip", INVEN, NONE, {}, EContent::SkillEquip},
    {"btn_tab_mix",
     MIX_LIST,
     PACKET_WAIT_FOR_MIX_BUTTON,
     {MIX, MIX_MILEAGE, SELL, MATERIAL_SELL, IMPRINT_SELL},
     EContent::SkillMix},
    {"btn_tab_enchant", ENCHANT, PACKET_WAIT_FOR_ENCHANT, {}, EContent::SkillEnchant},
    {"btn_tab_transcend", TRANSCEND, PACKET_WAIT_FOR_TRANSCEND, {TRANSCEND_SELECT}, EContent::SkillTranscend},
    {"btn_tab_edition_mix", EDITION_MIX, PACKET_WAIT_FOR_EDITION_MIX, {}, EContent::SkillEdition},
    {"btn_tab_imprint", IMPRINT_SELECT, PACKET_WAIT_FOR_IMPRINT, {}, EContent::skillImprint},
};

bool has(const std::vector<SKILL_STATE>& states, SKILL_STATE state) {
  return std::ranges::count(states, state) > 0;
}

// The tab that is highlighted in a state. In the states PACKET_WAIT_... that is still the deck's tab.
const Tab& tabOf(SKILL_STATE state) {
  for (const Tab& tab : tabs)
    if (tab.first == state || has(tab.further, state)) return tab;
  return tabs[0];
}

const Tab* tabThatWaitsIn(SKILL_STATE state) {
  const auto found = std::ranges::find(tabs, state, &Tab::waiting);
  return state == NONE || found == std::end(tabs) ? nullptr : found;
}

bool belongs(const SkillPanel::Place& place, SKILL_STATE family) {
  return has(place.shownIn, family) || has(place.keptIn, family);
}

// The membership benefit that applies in this state.
int32_t benefitIn(SKILL_STATE state) {
  using Benefit = Define::MEMBERSHIP_BENEFITS_TYPE;
  switch (state) {
    case TRANSCEND:
    case TRANSCEND_SELECT:
      return Benefit::SKILLCARD_TRANSCEND;
    case ENCHANT:
      return Benefit::SKILLCARD_ENCHANT;
    case IMPRINT_SELECT:
      return Benefit::SKILLCARD_IMPRINT;
    case MIX:
      return Benefit::SKILLCARD_MIX;
    default:
      return Benefit::NONE;
  }
}

}  // namespace

std::vector<SkillPanelKind>& skillPanelKinds() {
  static std::vector<SkillPanelKind> kinds;
  return kinds;
}

// --- a visit

void GUIskill::Initialize() {
  UIRootEx::Initialize();
  hearDrawResults();
  hearReplies();
}

void GUIskill::Release() {
  popupGacha_.close();
  UIRootEx::Release();
  awaitsDeck_ = isPresetChange_ = isNeedRefreshSkillCard_ = false;
  hidePanels([](const SkillPanelKind&) { return true; });
  owned_.clear();
}

void GUIskill::InitComponent() {
  for (const Tab& tab : tabs)
    TabButton().Init(util::Find(*tabs_, tab.button).get(), [this, &tab] { openTab(tab.first); }, this);
  items::onTap(*extend_, *this, [] { offerMoreRoom(InventoryKind::SKILL); });
  items::onTap(*closeTutorial_, *this, [this] { ShowEnchantTutorial(false); });
  for (const auto& area : endLockMode_) items::onTap(*area, *this, [this] { OnButton_btn_lock_message(); });
  auto& corner = corner_->getOrAdd<UICaptureOrGuideButton>();
  corner.OnCaptureClick = [this] { BtnTouch_Share(); };
  corner.Initialize();
  guiSkillEquip_ = panel<GUISkillEquip>();
}

void GUIskill::GUIBind() {
  _guiSkillRight().closeSearch();
  InitBack([this] { OnBackKeyPressed(); });
  items::onTap(*back_, *this, [this] { OnButton_btn_back(); });
  firstLoad_ = true;
  if (!std::exchange(initialized_, true)) InitComponent();
  guideCtrl_->Init([this] { return tabOf(State_).guide; }, object(), guideButton_.get());
  corner_->get<UICaptureOrGuideButton>()->UpdateContents();
  Sort(false);
}

void GUIskill::GUIInitialize(bool isPlayingTutorial) {
  stop("watchMixHottime");
  if (const auto end = mixHotTimeEnd()) start(watchMixHottime(*end), "watchMixHottime");
  assignState(NONE);
  sortState_ = UIDefine::SORT_STATE::GRADE_DESCENDING;
  if (_ReservedState != NONE)
    UpdateState(std::exchange(_ReservedState, NONE));
  else if (!ShowTranscendPopup())
    UpdateState(INVEN);
  if (isPlayingTutorial) SortBy(UIDefine::SORT_STATE::NEW_DESCENDING, false);
  SetScrollEnable(true);  // a lesson that was skipped may have stopped it
  UpdateScrollBar();
}

// A card that has drawn a new ability waits for the player to keep it or the old one.
bool GUIskill::ShowTranscendPopup() {
  const auto& owned = inventory()._skillCardList;
  const auto waiting = std::ranges::find_if(
      owned, [](const cards::Card& card) { return card->UserItemSkill().transcendAbilityIDTemp > 0; });
  if (waiting == owned.end()) return false;
  SetState(TRANSCEND);
  const USER_ITEM_SKILL& card = (*waiting)->UserItemSkill();
  open({.popupType = PopupType::SKILL_POPUP_TRANSCEND,
        .arg = SkillTranscendResultArg{card, card, {}, true, [this] { Sort(false); }}});
  return true;
}

engine::Routine GUIskill::watchMixHottime(int64_t end) {
  while (now() < end) co_await engine::seconds(0.5);
  open({.message = text::of("s_Hottime_End"),
        .okAction = [] { global().ChangeScene(GameGlobal::SCENE::SCENE_LOBBY); }});
}

void GUIskill::hearReplies() {
  on<P_GC_EQUIP_USER_ITEM_SKILLCARD>(*this, &GUIskill::OnReceive_GC_EQUIP_USER_ITEM_SKILLCARD);
  on<P_GC_SUBSCRIPTION_SKILLCARD_EQUIP>(*this, [this](const auto&) { RefreshDeck(); });
  on<P_GC_SKILLCARD_SELL>(*this, [this](const auto&) { Sort(false); });
  on<P_GC_MIX_SKILLCARD>(*this, [this](const P_GC_MIX_SKILLCARD& packet) {
    mixEffect_.end();
    mixEffect_ = start(CoPlayMixEffect(packet.userItemInfo.seq));
  });
  on<P_GC_LOCK_USER_ITEM_SKILL>(*this, [this](const P_GC_LOCK_USER_ITEM_SKILL& packet) {
    RefreshSkillCard(true);
    _guiSkillRight().PlayLockAni(packet.userItemSeq, packet.isLock);
  });
  on<P_GC_BUY_SKILLCARD_INVENTORY>(*this, [this](const P_GC_BUY_SKILLCARD_INVENTORY& packet) {
    collection::announceMoreRoom(packet.max_inventory);
    RefreshSkillCard(false);
  });
  on<P_GC_ERROR>(*this, [this](const P_GC_ERROR& error) {
    if (awaitsDeck_ && error.isLock) takeDeckBack();
    if (error.errorCode == PACKET_ERROR_CODE::ERROR_EXIT_ON_CG_TRANSCEND_SKILLCARD) SetState(TRANSCEND);
    if (error.errorCode != PACKET_ERROR_CODE::ERROR_USE_MISSION_COMPLETE_ITEM) return;
    tellItWasNotMade(error.errorCode);
  });
}

// --- states

void GUIskill::assignState(SKILL_STATE state) {
  State_ = state;
  engine::log("GUIskill state: " + std::to_string(static_cast<int32_t>(state)));
}

void GUIskill::SetState(SKILL_STATE state) {
  if (state != State_) UpdateState(state);
}

void GUIskill::UpdateState(SKILL_STATE state) {
  assignState(state);
  GUISkillRight& list = _guiSkillRight();
  list.closeSearch();
  list.SetImprintTab(state == IMPRINT_SELECT);
  showLockMode();
  SetParentMembershipBalloon();
  SubComponentShowHide();
  if (whyNotSimpleView()) list.GridSimpleView(false);
  RefreshDeck();
  corner_->get<UICaptureOrGuideButton>()->UpdateContents();
}

void GUIskill::SubComponentShowHide() {
  const SKILL_STATE family = GetStateFamily(State_);
  for (const Tab& tab : tabs)
    TabButton(tabs_->find(tab.button).get()).SetOn(family != NONE && &tab == &tabOf(family));

  if (isAnyOf(family, {INVEN, MIX_LIST, ENCHANT, TRANSCEND, TRANSCEND_SELECT, IMPRINT_SELECT}))
    _guiSkillRight().Show();
  else if (!isAnyOf(family, {MIX, MIX_MILEAGE, SELL}))
    _guiSkillRight().Hide();
  hidePanels([family](const SkillPanelKind& kind) { return !belongs(kind.place, family); });
  for (const SkillPanelKind& kind : skillPanelKinds())
    if (has(kind.place.shownIn, family)) panelOf(*kind.type).Show();
  guideCtrl_->Show(false);
}

void GUIskill::openTab(SKILL_STATE first) {
  if (first == ENCHANT && refused(whyLevelIsTooLow(Define::CONTENT_LEVEL_LIMIT::LL_SKILLCARD_ENCHANT)))
    return;
  if (first != INVEN) {
    if (!IsValidEquipSkillCard()) return;
    if (deck().EquipSkillCardChanged()) {
      assignState(tabOf(first).waiting);
      return SendEquipSkillcardItem();
    }
  }
  if (State_ != first) {
    UpdateState(first);
    return UpdateScrollBar();
  }
  for (const auto& open : openPanels()) open->OnTabAgain();
  if (isAnyOf(first, {INVEN, MIX_LIST})) UpdateScrollBar();
}

void GUIskill::showLockMode() {
  goLockMessage_->setActive(State_ == INVEN_LOCK);
  _guiSkillRight().showLockMode(State_ == INVEN_LOCK);
}

void GUIskill::OnButton_btn_lock_message() {
  if (isAnyOf(State_, {ENCHANT, TRANSCEND, TRANSCEND_SELECT, EDITION_MIX, IMPRINT_SELECT}))
    return PopupManager::ShowToastID("s_skill_lock_error");
  if (tabOf(State_).first == MIX_LIST) return UpdateState(INVEN_LOCK);
  assignState(State_ == INVEN_LOCK ? INVEN : INVEN_LOCK);
  showLockMode();
  _guiSkillRight().refreshMarks();
}

void GUIskill::OnBackKeyPressed() {
  if (goEnchantTutorial_->active()) return ShowEnchantTutorial(false);
  if (State_ == INVEN_EQUIP) return SetNormal();
  if (State_ == INVEN_LOCK) return OnButton_btn_lock_message();
  OnButton_btn_back();
}

void GUIskill::OnButton_btn_back() {
  if (IsGuideTutorialInProcess()) return;
  if (!IsValidEquipSkillCard() || State_ == INVEN_EQUIP) return;
  for (const auto& open : openPanels())
    if (open->OnBack()) return;
  if (const Tab& tab = tabOf(State_); has(tab.further, State_)) return UpdateState(tab.first);
  _guiSkillRight().closeSearch();
  global().ClearPrevScene();
  global().PrevScene();
}

// --- panels

Object& GUIskill::hangBelow(std::string_view pivot, std::string_view templatePath) {
  const Ref<Object> place = util::Find(object(), pivot);
  const Ref<Object> made = place ? widget::addTemplate(*place, templatePath) : nullptr;
  if (!made) throw std::runtime_error("the cards' screen can't show " + std::string(templatePath));
  made->setLayer(place->layer(), true);
  if (const auto around = place->inParents<widget::Panel>())
    for (const auto& inner : made->allInChildren<widget::Panel>(true))
      inner->setDepth(inner->depth() + around->depth() + 1);
  return *made;
}

SkillPanel& GUIskill::panelOf(const engine::ComponentType& type) {
  for (const MadePanel& made : panels_)
    if (made.kind->type == &type) return *made.panel;
  const auto kind = std::ranges::find(skillPanelKinds(), &type, &SkillPanelKind::type);
  if (kind == skillPanelKinds().end())
    throw std::logic_error(type.name + " is no panel of the cards' screen");
  Object& root = hangBelow(kind->place.pivot, kind->place.templatePath);
  root.addByName(type.name);
  SkillPanel& made = *root.get<SkillPanel>();
  made.screen_ = this;
  panels_.push_back({&*kind, made});
  made.Initialize();
  root.setActive(false);
  return made;
}

void GUIskill::hidePanels(const std::function<bool(const SkillPanelKind&)>& isHidden) {
  const std::vector<MadePanel> made = panels_;  // a copy, because hiding a panel may make another one
  for (const MadePanel& one : made)
    if (isHidden(*one.kind)) one.panel->Hide();
}

std::vector<Ref<SkillPanel>> GUIskill::openPanels() const {
  std::vector<Ref<SkillPanel>> open;
  for (const MadePanel& made : panels_)
    if (belongs(made.kind->place, GetStateFamily(State_))) open.push_back(made.panel);
  return open;
}

GUISkillRight& GUIskill::_guiSkillRight() {
  if (!guiSkillRight_) {
    guiSkillRight_ = hangBelow("Anchor/pivot_right", "Prefab/GUI/Skill/SKILL_UI_RIGHT").add<GUISkillRight>();
    guiSkillRight_->Initialize(*this);
  }
  return *guiSkillRight_;
}

void GUIskill::SetParentMembershipBalloon() {
  const int32_t benefit = benefitIn(State_);
  setMembershipBalloonVisible(benefit != Define::MEMBERSHIP_BENEFITS_TYPE::NONE &&
                              cards::hasBenefit(benefit));
}

void GUIskill::setMembershipBalloonVisible(bool visible) {
  const Part* place = &goMembershipPivot_;
  if (State_ == MIX) place = &goMembershipPivotMix_;
  if (State_ == IMPRINT_SELECT) place = &membershipPivotImprint_;
  for (const Part* pivot : {&goMembershipPivot_, &goMembershipPivotMix_, &membershipPivotImprint_})
    util::showMembershipBalloon(**pivot, visible && pivot == place);
}

void GUIskill::ActiveGachaPopup(bool active) {
  if (!active) return popupGacha_.close();
  if (State_ == INVEN_LOCK) OnButton_btn_lock_message();  // a shortcut can open the draw during the lock mode
  popupGacha_.open([this] {
    ActiveGachaPopup(false);
    if (State_ == NONE) SetState(INVEN);
    GUIBind();
  });
}

void GUIskill::BtnTouch_Share() {
  engine::log("Share Click");
  ShareController::instance().Share(logo_, SNS_REWARD_TYPE::SNS_REWARD_SKILL,
                                    corner_->find("cpature_reward"));
}

// --- the deck

GUISkillEquip& GUIskill::deck() { return panel<GUISkillEquip>(); }

void GUIskill::RefreshDeck() {
  deck().RefreshEquiplSkill();
  Sort(true);
}

bool GUIskill::IsValidEquipSkillCard() { return !refused(cards::whyDeckIsInvalid(deck().shown())); }

void GUIskill::SendEquipSkillcardItem() {
  awaitDeck(NetworkProcess::Send_CG_EQUIP_USER_SKILLCARD_DECK(holdings().SkillDeckInfo.index,
                                                              cards::seqsOf(deck().shown())),
            false);
}

void GUIskill::awaitDeck(const net::Sent& request, bool isPresetChange) {
  awaitsDeck_ = true;
  isPresetChange_ = isPresetChange;
  restart(watchDeck(request), "watchDeck");
}

// A deck takes two requests: it is stored first, and the reply to that sends the request which equips it.
engine::Routine GUIskill::watchDeck(net::Sent request) {
  co_await reply<P_GC_EQUIP_USER_ITEM_SKILLCARD>(request);
  if (awaitsDeck_) takeDeckBack();
}

void GUIskill::takeDeckBack() {
  awaitsDeck_ = isPresetChange_ = false;
  if (tabThatWaitsIn(State_)) return UpdateState(INVEN);
  RefreshDeck();
}

void GUIskill::OnReceive_GC_EQUIP_USER_ITEM_SKILLCARD(const P_GC_EQUIP_USER_ITEM_SKILLCARD& packet) {
  awaitsDeck_ = false;
  if (std::exchange(isPresetChange_, false)) tellDeck(packet.index);
  if (const Tab* tab = tabThatWaitsIn(State_)) return UpdateState(tab->first);
  if (GetStateFamily(State_) == INVEN) RefreshDeck();
}
