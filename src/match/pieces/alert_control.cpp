#include "match/pieces/alert_control.h"

#include "engine/assets.h"
#include "engine/letter_case.h"
#include "engine/log.h"
#include "engine/world.h"
#include "match/board/match_stage.h"
#include "match/core/match_server.h"
#include "match/pieces/alert_component.h"
#include "match/pieces/ingame_character.h"
#include "net/messages/match_talk.h"
#include "text/string_manager.h"
#include "ui/awaited_motions.h"
#include "ui/find.h"
#include "widgets/label.h"
#include "widgets/make.h"

using engine::Pending;
using engine::Routine;

namespace {

const engine::ComponentClass<alert_control> control{"alert_control"};
const engine::ComponentClass<alert_queue_control> queue{"alert_queue_control"};

// An ability's own alert has this name and the ability's number. Where that is missing, this one stands in.
constexpr std::string_view anyAbility = "Prefab/INGAME_ALERT_ITEM_STATUS_Ability";

}  // namespace

// --- what both have in common

void AlertMaker::Init(const MatchStage& stage, std::string_view mountName) {
  mountName_ = mountName;
  uiAlertMount_ = stage._uiRoot ? stage._uiRoot->findDeep("alert_mount") : nullptr;
  const auto piece = object().get<ingame_character>();
  const Player* player = piece ? stage.main().GetPlayer(piece->PlayerID) : nullptr;
  addDepth_ = player ? player->SlotIndex * 10 : 0;
}

AlertMaker::Alert AlertMaker::make(std::string_view name) const {
  if (!uiAlertMount_) return {};
  std::string path = "Prefab/" + std::string(name);
  if (path.starts_with(anyAbility) && !engine::assets::hasTemplate(path)) path = anyAbility;
  const Alert alert = engine::assets::instantiate(path, uiAlertMount_.get());
  if (!alert) return {};
  alert->setName(std::string(name));
  alert->setActive(false);
  alert->getOrAdd<alert_component>();
  if (addDepth_ != 0) widget::addDepth(*alert, addDepth_);
  return alert;
}

AlertMaker::Alert AlertMaker::kept(std::string_view name) {
  const auto place = alertMap_.try_emplace(engine::lowerCase(name)).first;
  if (!place->second) place->second = make(name);
  return place->second;
}

alert_component& AlertMaker::on(const Alert& alert) { return *alert->get<alert_component>(); }

void AlertMaker::place(const Alert& alert, float offset) const {
  on(alert).SetOffset(offset);
  on(alert).SetTrace(util::FindChildRecursive(object(), mountName_));
}

// An alert on its way out is hidden first, or the end of that would hide it when it has come again.
Pending AlertMaker::bring(const Alert& alert, bool isItem) {
  if (on(alert).isLeaving()) alert->setActive(false);
  alert->setActive(true);
  // A counter comes again with every turn. Each of these routines moves it now and then: one is enough.
  on(alert).stop("Show");
  return on(alert).start(on(alert).Show(isItem), "Show");
}

AlertMaker::Alert AlertMaker::GetAlert(std::string_view name) const {
  const auto found = alertMap_.find(engine::lowerCase(name));
  return found == alertMap_.end() ? nullptr : found->second;
}

void AlertMaker::destroyed() {
  for (const auto& [name, alert] : alertMap_)
    if (alert) alert->destroy();
}

// --- in slots

alert_control::Alert alert_control::show(std::string_view name, int alertIdx, float offset, bool isItem) {
  Alert& slot = curAlerts_.at(alertIdx);
  if (slot && slot->active()) {
    if (slot->name() == name && !on(slot).isLeaving()) {
      on(slot).SetOffset(offset);
      return slot;
    }
    slot->setActive(false);
  }
  slot = kept(name);
  if (alertIdx == 0) staying_ = nullptr;
  if (!slot) return {};
  bring(slot, isItem);
  place(slot, offset);
  if (alertIdx == 0) spoke();
  return slot;
}

alert_control::Alert alert_control::OnShowAlert(std::string_view name, int alertIdx, float offset) {
  const Alert alert = show(name, alertIdx, offset, false);
  if (alertIdx == 0) staying_ = alert;
  return alert;
}

alert_control::Alert alert_control::OnShowAlert(std::string_view name, float second, int alertIdx) {
  if (!object().activeInHierarchy()) return {};
  const Alert alert = show(name, alertIdx, 0, false);
  if (alert) on(alert).start(on(alert).SetDeactive(second));
  return alert;
}

alert_control::Alert alert_control::OnShowItemAlert(std::string_view name, int alertIdx, float offset) {
  return show(name, alertIdx, offset, true);
}

Pending alert_control::hide(const Alert& alert, bool immediately) {
  if (!alert || !alert->activeInHierarchy()) return {};
  if (!immediately) return on(alert).start(on(alert).Off());
  alert->setActive(false);
  return {};
}

void alert_control::Off(std::string_view name) { hide(GetAlert(name), !object().activeInHierarchy()); }

void alert_control::OffCurrentAlert(int alertIdx, bool immediately) {
  hide(std::exchange(curAlerts_.at(alertIdx), nullptr), immediately);
}

void alert_control::OffStaying() { hide(std::exchange(staying_, nullptr), !object().activeInHierarchy()); }

Routine alert_control::OffAllAlertCo(bool immediately) {
  for (Alert& slot : curAlerts_) {
    const Alert alert = slot;
    co_await hide(alert, immediately);
    if (slot == alert) slot = nullptr;
  }
}

// --- attached

std::vector<alert_control::AttachAlertData>::iterator alert_control::attached(std::string_view name) {
  return std::ranges::find_if(attachAlerts_, [name](const AttachAlertData& one) {
    return one._goAlert && one._goAlert->name() == name;
  });
}

alert_control::Alert alert_control::OnAttachAlert(std::string_view name, int32_t causeType, float offset) {
  if (!object().activeInHierarchy()) return {};
  auto found = attached(name);
  if (found == attachAlerts_.end()) {
    const Alert made = make(name);
    if (!made) return {};
    found = attachAlerts_.insert(found, {causeType, made});
  }
  found->_causeType = causeType;
  const Alert alert = found->_goAlert;
  bring(alert, false);
  place(alert, offset);
  return alert;
}

void alert_control::OffAttachAlert(int32_t causeType) {
  const auto found = std::ranges::find(attachAlerts_, causeType, &AttachAlertData::_causeType);
  if (found != attachAlerts_.end()) hide(found->_goAlert, !object().activeInHierarchy());
}

void alert_control::OffAttachAlert(std::string_view name) {
  const auto found = attached(name);
  if (found != attachAlerts_.end()) hide(found->_goAlert, !object().activeInHierarchy());
}

void alert_control::destroyed() {
  for (const AttachAlertData& attached : attachAlerts_)
    if (attached._goAlert) attached._goAlert->destroy();
  AlertMaker::destroyed();
}

void alert_control::SendOnceInTurn_CG_SHARED_STATUS(std::string_view status) {
  if (status == prevSharedStatus_) return;
  if (!decltype(P_CG_SHARED_STATUS::status)::fits(status))
    return engine::logError("A shared status is too long: " + std::string(status));
  prevSharedStatus_ = status;
  MatchServer::post(P_CG_SHARED_STATUS{.status = status});
}

// --- one after another

namespace {

// Writes the ability's name, and what it has just done.
void tellAbility(engine::Object& alert, int32_t abilityType) {
  for (const auto& [path, key] :
       {std::pair{"main/ability_name", "ability_name_"}, std::pair{"main/ability_alert", "ability_alert_"}})
    if (const auto label = util::GetComponent<widget::Label>(alert, path, true))
      label->setText(strings().GetString(key + std::to_string(abilityType)));
}

}  // namespace

alert_queue_control::Alert alert_queue_control::OnShowItemAlert(std::string_view name, int32_t abilityType,
                                                                bool isUseAbilityMessage,
                                                                bool isBossAbility) {
  constexpr float besidePiece = -0.3f;
  const Alert alert = kept(name);
  if (!alert) return {};
  on(alert)._leftRightOffset = true;
  place(alert, besidePiece);
  curAlerts_.push_back({alert, abilityType, isUseAbilityMessage && !isBossAbility && abilityType != -1});
  if (curAlerts_.size() == 1) start(CoPlayAlert(), "CoPlayAlert");
  return alert;
}

bool alert_queue_control::isExist(int32_t abilityType) const {
  return std::ranges::find(curAlerts_, abilityType, &AlertQueueInfo::_abilityType) != curAlerts_.end();
}

Routine alert_queue_control::CoPlayAlert() {
  while (!curAlerts_.empty()) {
    const AlertQueueInfo info = curAlerts_.front();
    if (info._goAlert) {
      if (info.tellsAbility) tellAbility(*info._goAlert, info._abilityType);
      co_await bring(info._goAlert, true);
    }
    curAlerts_.pop_front();
  }
}
