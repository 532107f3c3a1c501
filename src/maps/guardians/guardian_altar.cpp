#include "maps/guardians/guardian_altar.h"

#include "data/records/define.h"
#include "data/records/rows_theme_ability.h"
#include "data/tables/data_manager.h"
#include "engine/sprite_renderer.h"
#include "items/icons/item_parts.h"
#include "maps/guardians/guardian_model.h"
#include "match/board/board_place.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/board_markers.h"
#include "match/buffs/trails.h"
#include "match/core/effect_script.h"
#include "match/pieces/alert_control.h"
#include "net/messages/map_guardians.h"
#include "net/messages/match_talk.h"
#include "text/format.h"
#include "ui/awaited_motions.h"
#include "ui/find.h"
#include "widgets/sprite.h"

using engine::Routine;
using Model = GuardianModel;
using text::format;

namespace {

constexpr int32_t labelCause = Define::START_4RUVS_IDX_FOR_CAUSE;

struct Look {
  const char *name, *circle, *badge;
};
constexpr Look looks[Model::guardians] = {{"firebird", "suzaku", "effects/4guardian_R"},
                                          {"white_tiger", "whihtiger", "effects/4guardian_P"},
                                          {"turtle_snake", "blacktortoise", "effects/4guardian_G"},
                                          {"blue_dragon", "bluedragon", "effects/4guardian_B"}};

Routine showPoints(engine::Ref<engine::Object> mark) {
  co_await util::WaitAnimation(mark->find("main"), "ingame_4guardians_power_font");
  if (mark) mark->setActive(false);
}

}  // namespace

std::string GuardianAltar::nameOf(int32_t guardianType) {
  return Model::isGuardian(guardianType) ? looks[guardianType - 1].name : "";
}

void GuardianAltar::created() {
  stage_ = object().get<MatchStage>();
  const ingame_main& main = stage_->main();
  main.showState.listen(*this, &GuardianAltar::showAsItIs);
  main.after<P_GC_SET_GUARDIAN_POINT>(*this, [this](const P_GC_SET_GUARDIAN_POINT&) { showFires(false); });
  main.after<P_GC_UPDATE_USER_GUARDIAN_POINT>(*this, [this](const P_GC_UPDATE_USER_GUARDIAN_POINT& p) {
    if (!stage_->main().IsOnMySide(p.playerID)) return;
    showFires(true);
    if (isShowBlockGuardianPointUI_) UpdateBlockGuardianPoint();
  });
  main.before<P_GC_UPDATE_GUARDIAN_ABILITY>(*this, [this](const P_GC_UPDATE_GUARDIAN_ABILITY& p) {
    const int32_t over = model().currentAbilityId;
    return activate(p.needDirection ? circleOf(Model::guardianOf(over), over) : nullptr);
  });
  main.after<P_GC_UPDATE_GUARDIAN_ABILITY>(*this, &GuardianAltar::showNewAbility);
  main.after<P_GC_EFFECT_SCRIPT>(*this, &GuardianAltar::playEffect);
}

const Model& GuardianAltar::model() const { return stage_->main().state<Model>(); }

int32_t GuardianAltar::viewersPoints(int32_t guardianType) const {
  return model().GetUserGuardianPoint(stage_->main(), stage_->main().ViewerID(), guardianType);
}

void GuardianAltar::showAsItIs() {
  for (int32_t type = 1; type <= Model::guardians; ++type)
    if (const Place fire = fireOf(type)) fire->getOrAdd<alert_control>().Init(*stage_, "mark_mount");
  showFires(true);
  if (const Place circle = circleOf(Model::guardianOf(model().currentAbilityId), model().currentAbilityId)) {
    circle->setActive(true);
    playClips(circle, "FX_4guardians_loop");
  }
  if (const Place button = stage_->_uiRoot->findDeep("btn_power_points")) {
    button->setActive(!stage_->main().IsWatcher());
    items::onTap(*button, *this, [this] { ToggleShowBlockGuardianPowerUI(); });
  }
}

Routine GuardianAltar::playEffect(P_GC_EFFECT_SCRIPT p) {
  using Effect = Define::EFFECT_SCRIPT_TYPE;
  const int32_t abilityId = numberOf(p, 0), guardian = Model::guardianOf(abilityId);
  if (p._effectType == Effect::EFFECT_PRE_USE_GUARDIAN_ABILITY)
    co_await activate(circleOf(guardian, model().currentAbilityId));
  if (p._effectType == Effect::EFFECT_POST_USE_GUARDIAN_ABILITY)
    co_await bringIn(circleOf(guardian, abilityId));
  if (p._effectType == Effect::EFFECT_GAIN_GUARDIAN_POINT) co_await showGain(p);
}

// The point of the start is taken when the piece comes there, which a later message tells.
Routine GuardianAltar::showGain(P_GC_EFFECT_SCRIPT p) {
  const BoardBlock* block = stage_->main().GetBlock(numberOf(p, 0));
  if (!block || !stage_->main().IsOnMySide(p.playerID)) co_return;
  const int32_t type = numberOf(p, 1), points = numberOf(p, 2);
  const engine::Vec3 from = stage_->GetRegion(block->Id())->worldPosition();
  if (block->BlockType() != BoardBlock::BT_START)
    co_return co_await CoShowGetGuardianPointEffect(type, points, from);
  block->AddBlockAction(p.playerID, [self = engine::Ref<GuardianAltar>(*this), type, points, from] {
    if (self) self->start(self->CoShowGetGuardianPointEffect(type, points, from));
  });
}

// --- the fires

GuardianAltar::Place GuardianAltar::fireOf(int32_t guardianType) const {
  return stage_->_goMapBG->find(format("Central_altar/Fire_0{0}", guardianType));
}

void GuardianAltar::showFires(bool areLit) const {
  for (int32_t type = 1; type <= Model::guardians; ++type) {
    const int32_t level = areLit ? model().CalcGuardianPointLevel(viewersPoints(type)) : 0;
    for (int32_t step = 1; step <= Model::maxStep; ++step)
      showPart(fireOf(type), format("Fire_00{0}", step), step == level);
  }
}

// Over when the point has arrived at its guardian's fire.
Routine GuardianAltar::CoShowGetGuardianPointEffect(int32_t guardianType, int32_t guardianPoint,
                                                    engine::Vec3 from) {
  const Place fire = fireOf(guardianType);
  Trails& trails = Trails::of(*stage_);
  const Place trail = fire ? trails.take("Effect/Prefab/map/eff_4guardians_power_get") : nullptr;
  if (!trail) co_return;
  trail->setWorldPosition({from.x, from.y, overTheBoard});
  const Place badge = util::Find(*trail, "Materaial");
  if (const auto picture = badge ? badge->get<engine::SpriteRenderer>() : nullptr)
    picture->setPicture(looks[Model::isGuardian(guardianType) ? guardianType - 1 : 0].badge);
  co_await util::WaitAnimation(badge, "ingame_4guardians_power_get");
  playClips(badge, "gold_cow_trail");
  co_await Trails::fly(trail, from, fire->worldPosition());

  if (const Place tail = trails.take("Effect/Prefab/eff_4guardians_trail_hit")) {
    tail->setWorldPosition({fire->worldPosition().x, fire->worldPosition().y, overTheBoard});
    util::DelayDeactiveByEffectAlive(tail, {}, true);
  }
  if (const Place mark =
          trails.take("Prefab/INGAME_UI_ROOT/ingame_4guardians_power_font", stage_->UIEffectRoot.get())) {
    util::TransToUIWorldPoint(*mark, *fire);
    writePart(mark, "txt", format("+{0}", guardianPoint));
    start(showPoints(mark));
  }
}

// --- the circles

// A rare ability has a circle of its own.
GuardianAltar::Place GuardianAltar::circleOf(int32_t guardianType, int32_t abilityId) const {
  const auto* ability = tables().GuardianAbilityDatas.find(abilityId);
  if (!ability || !Model::isGuardian(guardianType)) return {};
  return stage_->_goMapBG->find(format("Central_altar/4guardians_central/{0}_0{1}",
                                       looks[guardianType - 1].circle, ability->rare != 0 ? 1 : 2));
}

Routine GuardianAltar::activate(Place circle) const {
  if (!circle) co_return;
  circle->setActive(true);
  co_await util::WaitAnimation(circle, "FX_4guardians_activated");
  circle->setActive(false);
}

// All circles stand in the same place, so the others are hidden.
Routine GuardianAltar::bringIn(Place circle) const {
  if (!circle) co_return;
  const Place all = circle->parent();
  for (size_t i = 0; i < all->childCount(); ++i) all->child(i).setActive(&all->child(i) == circle.get());
  co_await util::WaitAnimation(circle, "FX_4guardians_in");
  playClips(circle, "FX_4guardians_loop");
}

Routine GuardianAltar::showNewAbility(P_GC_UPDATE_GUARDIAN_ABILITY p) {
  if (!p.needDirection) co_return;
  if (!tables().GuardianAbilityDatas.find(p.currentAbilityId))
    co_return engine::log(format("Deferred_GC_UPDATE_GUARDIAN_ABILITY cur: {0}  next: {1}",
                                 p.currentAbilityId, p.nextAbilityId));
  co_await bringIn(circleOf(Model::guardianOf(p.currentAbilityId), p.currentAbilityId));
}

// --- the labels

void GuardianAltar::ToggleShowBlockGuardianPowerUI() {
  isShowBlockGuardianPointUI_ = !isShowBlockGuardianPointUI_;
  for (const auto& block : stage_->main()._blocks) {
    const auto guardian = stage_->GetRegion(block->Id())->get<block_guardian>();
    const auto alerts = stage_->GetBlockAlert(block->Id());
    const auto points = model()._guardianBlockPoints.find(block->Id());
    if (!guardian || !alerts) continue;
    if (points == model()._guardianBlockPoints.end())
      alerts->OffAttachAlert(labelCause);
    else if (Model::isGuardian(guardian->eGuardianType))
      ShowGuardianPoints(*alerts, guardian->eGuardianType, points->second, 0);
  }
  UpdateBlockGuardianPoint();
}

void GuardianAltar::UpdateBlockGuardianPoint() const {
  for (int32_t type = 1; type <= Model::guardians; ++type)
    if (const Place fire = fireOf(type))
      ShowGuardianPoints(*fire->get<alert_control>(), type, viewersPoints(type), 0.05f);
}

void GuardianAltar::ShowGuardianPoints(alert_control& alerts, int32_t guardianType, int32_t guardianPoint,
                                       float offset) const {
  const Place label = isShowBlockGuardianPointUI_
                          ? alerts.OnAttachAlert("INGAME_ALERT_POINTS_GUARDIAN", labelCause, offset)
                          : nullptr;
  if (!label) return alerts.OffAttachAlert(labelCause);
  label->findDeep("icon")->get<widget::Sprite>()->set("guardians/" + nameOf(guardianType));
  writePart(label, "point", std::to_string(guardianPoint));
}
