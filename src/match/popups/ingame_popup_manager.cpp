#include "match/popups/ingame_popup_manager.h"

#include "core/game_state.h"
#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "engine/assets.h"
#include "engine/log.h"
#include "engine/text_parts.h"
#include "engine/world.h"
#include "match/core/ingame_main.h"
#include "match/core/story_match.h"
#include "widgets/make.h"
#include "widgets/panel.h"

using engine::Object;
using engine::Ref;

namespace {

const engine::ComponentClass<ingame_popup_manager> registered{"ingame_popup_manager"};

const engine::ComponentType* classOf(std::string_view templatePath) {
  const std::string_view name = engine::lastPart(templatePath);
  for (const TemplateUse& use : templateUses())
    if (use.templateName == name && use.type->base == &engine::componentType<popup_base>()) return use.type;
  return nullptr;
}

constexpr float backdropAlpha = 0.6f;

}  // namespace

ingame_popup_manager& ingame_popup_manager::of(const ingame_main& main) {
  auto& popups = main.object().getOrAdd<ingame_popup_manager>();
  popups.main_ = main;
  return popups;
}

// --- which one is open

bool ingame_popup_manager::makeRoomFor(int32_t popupType) {
  const StoryMatch& story = gameState<StoryMatch>();
  if (story.isPlaying && story.isResultReceived) return false;
  const IngamePopupTemplate& asked = ingamePopupTemplate(popupType);
  if ((main().IsAutoPlay || main()._isGameEnd) && asked.notDuringAutoPlay) return false;
  if (popupType != current_.type) {
    const IngamePopupTemplate& current = ingamePopupTemplate(current_.type);
    if (current_.popup && (current.givesWay || asked.replacesOthers)) current_.popup->SimpleCancel();
    if (current.blocksOthers) return false;
  }
  main().OnIngamePopupClose(Define::INAGEM_POPUP_CLOSE_TYPE::CLOSE);
  opening(popupType);
  return true;
}

Ref<Object> ingame_popup_manager::ShowFresh(int32_t popupType) {
  if (!makeRoomFor(popupType)) return {};
  const bool isBattle = popupType == INGAME_POPUP_TYPE::MINI_BATTLE;
  const char* const name = isBattle ? miniBattleTemplate(main()._miniBattleSettingInfo->miniBattleType)
                                    : ingamePopupTemplate(popupType).name;
  const Ref<Object> made = name ? AddToPanel("Prefab/" + std::string(name)) : nullptr;
  if (!made) return {};
  makeCurrent({.type = popupType, .fresh = made});
  return made;
}

Ref<popup_base> ingame_popup_manager::Show(int32_t popupType) {
  if (!makeRoomFor(popupType)) return {};
  const Ref<popup_base> popup = GetPopup(popupType);
  if (!popup) return {};
  makeCurrent({popupType, popup});
  if (ingamePopupTemplate(popupType).opensItself) popup->Show();
  return popup;
}

bool ingame_popup_manager::Admit(int32_t popupType, popup_base& popup) {
  if (!makeRoomFor(popupType)) return false;
  makeCurrent({popupType, popup});
  return true;
}

Ref<popup_base> ingame_popup_manager::GetPopup(int32_t type) {
  Ref<popup_base>& known = popupObjMap_[type];
  if (!known) known = AddPopup(type);
  return known;
}

Ref<popup_base> ingame_popup_manager::AddPopup(int32_t type) {
  const char* const name = ingamePopupTemplate(type).name;
  if (name == nullptr || !panel()) return {};
  const engine::ComponentType* const popupClass = classOf(name);
  if (popupClass == nullptr) {
    engine::logWarning("there is no class " + std::string(name) + " for a popup of the match");
    return {};
  }
  const Ref<Object> made = AddToPanel("Prefab/" + std::string(name));
  if (!made) return {};
  auto& popup = static_cast<popup_base&>(made->add(*popupClass));
  popup.Init(*this);
  made->setActive(false);
  return popup;
}

Ref<Object> ingame_popup_manager::AddToPanel(const std::string& templatePath) const {
  const Ref<Object> place = panel();
  const Ref<Object> made = place ? widget::addTemplate(*place, templatePath) : nullptr;
  if (!made) {
    engine::logError("there is no template " + templatePath);
    return {};
  }
  // Above the panel that darkens the board.
  const int own = made->getOrAdd<widget::Panel>().depth();
  if (const auto below = place->get<widget::Panel>())
    for (const auto& part : made->allInChildren<widget::Panel>(true))
      part->setDepth(part->depth() - own + below->depth() + 1);
  return made;
}

Ref<popup_base> ingame_popup_manager::GetActivePopup(int32_t type) const {
  const auto found = popupObjMap_.find(type);
  const bool shown = found != popupObjMap_.end() && found->second && found->second->object().active();
  return shown ? found->second : Ref<popup_base>();
}

bool ingame_popup_manager::IsWaitingDecision() const { return ingamePopupTemplate(current_.type).isDecision; }

engine::Routine ingame_popup_manager::decided() const {
  co_await engine::until([this] { return !IsWaitingDecision(); });
}

void ingame_popup_manager::makeCurrent(Open next) {
  if (current_.type != next.type) covered_.push_back(current_);
  std::erase_if(covered_, [&](const Open& one) { return one.type == next.type; });
  current_ = std::move(next);
}

void ingame_popup_manager::uncover() {
  const auto isOpen = [](const Open& one) { return one.fresh || (one.popup && one.popup->IsShow()); };
  while (!covered_.empty() && !isOpen(covered_.back())) covered_.pop_back();
  if (covered_.empty()) return ResetCurPopup();
  current_ = covered_.back();
  covered_.pop_back();
}

void ingame_popup_manager::ResetCurPopup() {
  current_ = {};
  covered_.clear();
}

void ingame_popup_manager::ResetCurPopup(const popup_base& closed) {
  if (current_.popup.get() == &closed) uncover();
}

void ingame_popup_manager::ResetCurPopup(int32_t closedType) {
  std::erase_if(covered_, [&](const Open& one) { return one.type == closedType; });
  if (current_.type == closedType) uncover();
}

void ingame_popup_manager::CloseCurPopupForBattleResult() {
  if (const auto exit = GetActivePopup(INGAME_POPUP_TYPE::EXIT)) exit->Cancel();
  if (current_.popup && ingamePopupTemplate(current_.type).endsWithMatch) current_.popup->Cancel();
  // Offers are answered no longer. One that stayed open until its time is over would then brighten the board
  // behind the result.
  for (const auto& [type, popup] : popupObjMap_)
    if (popup && (ingamePopupTemplate(type).notDuringAutoPlay || type == INGAME_POPUP_TYPE::DICE_USE))
      popup->SimpleCancel();
}

// --- the board behind them

Ref<Object> ingame_popup_manager::panel() const {
  const Ref<Object> root = engine::World::current().find("INGAME_UI_ROOT");
  return root ? root->find("popup_panel") : Ref<Object>();
}

void ingame_popup_manager::ActiveBaseUI(bool bActive) {
  const Ref<Object> place = panel();
  if (const auto box = place ? place->find("img_blackbox") : nullptr) {
    box->setActive(!bActive);
    SeeThroughBackdrop(false);
    if (!box->get<widget::Collider>()) widget::addWidgetCollider(*box);  // nothing behind it is touched
  }
}

void ingame_popup_manager::brightenAfter(const popup_base& closed) {
  // Something else may have lit the board up meanwhile: a choice that is made on the board does so.
  const Ref<Object> place = panel(), box = place ? place->find("img_blackbox") : nullptr;
  const auto darkens = [](const Ref<popup_base>& popup) { return popup->darkens(); };
  // Some of those that are open have never been the current one, such as the offer of a map's cards.
  const bool isCovered = (current_.fresh && current_.fresh.get() != &closed.object()) ||
                         (place && std::ranges::any_of(place->allInChildren<popup_base>(), darkens));
  ActiveBaseUI(!isCovered || !box || !box->active());
}

bool ingame_popup_manager::coversBoard() const {
  const Ref<Object> place = panel(), box = place ? place->find("img_blackbox") : nullptr;
  return IsPopupOpen() || (box && box->active());
}

bool ingame_popup_manager::SeeThroughBackdrop(bool on) {
  const Ref<Object> place = panel();
  const Ref<Object> box = place ? place->find("img_blackbox") : nullptr;
  const auto backdrop = box ? box->get<widget::Widget>() : nullptr;
  if (!backdrop) return false;
  const bool before = backdrop->alpha() < backdropAlpha;
  backdrop->setAlpha(on ? 0.01f * backdropAlpha : backdropAlpha);
  return before;
}
