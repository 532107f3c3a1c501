#include "modes/world_run/hud/small_parts.h"

#include "data/tables/data_manager.h"
#include "modes/world_run/shared/world_run_manager.h"
#include "text/text_of.h"
#include "ui/awaited_motions.h"
#include "ui/back_button.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/template_class.h"
#include "widgets/panel.h"
#include "widgets/tweens.h"

namespace {

const engine::ComponentClass<UIRunExit> way{"UIRunExit"};
const engine::ComponentClass<UIRunInfo> info{"UIRunInfo"};
const engine::ComponentClass<UIRunLucky> lucky{"UIRunLucky"};
const engine::ComponentClass<UIRunHelp> help{"UIRunHelp"};
const TemplateClass<UIRunGetMissionItem> item{
    "UIRunGetMissionItem",
    "run_get_mission_ui",
    {{"MoveToTargetTransform", &UIRunGetMissionItem::MoveToTargetTransform}}};

const BackKey backKey{BackKeyOrder::exit, [] {
                        if (!RunController::current()) return false;
                        UIRunExit::Show();
                        return true;
                      }};

}  // namespace

// --- the way out

void UIRunExit::Initialize(RunController&) {
  items::onTap(*btn_back_, *this, [] { Show(); });
}

void UIRunExit::Show() {
  PopupManager::ShowPopupEx({.popupType = PopupType::OKCANCEL,
                             .message = text::of("Worldrun_exit_confirm"),
                             .okAction = RunController::toLobby,
                             .isImmediately = true});
}

// --- the mission

void UIRunInfo::Initialize(RunController& run) {
  run.hud.missionCount = counter();
  run.events.missionChanged.listen(*this, &UIRunInfo::Refresh);
  run.events.stageSetUp.listen(*this, &UIRunInfo::Refresh);
  Refresh();
}

void UIRunInfo::Refresh() {
  const MISSION_RUN_INFO* mission = ownRun().GetMissionInfo();
  if (!mission) return;
  lb_stageLabel_->setText(text::of("worldrun_floor_number", ownRun().stage.get()));
  lb_missionLabel_->setText(text::of(mission->desc.view()));
  const auto show = [&](int32_t done, std::string_view all) {
    txt_numLabel_->setText(text::format("{0}/{1}", done, all));
  };
  const std::string_view value = mission->value.view();
  switch (mission->mission) {
    case MISSION_RUN_INFO::Key:
      return show(ownRun().GetKeyCount(), value);
    case MISSION_RUN_INFO::Point:
      return show(ownRun().missionPoint, value);
    case MISSION_RUN_INFO::Start:
      return show(ownRun().missionPassStart, value);
    case MISSION_RUN_INFO::Number:
      return show(ownRun().GetNumberCount(), std::to_string(std::ranges::count(value, ';') + 1));
    case MISSION_RUN_INFO::EradicateDevil:
      return show(ownRun().missionEradicateDevilCount, value);
    case MISSION_RUN_INFO::MoveCharacter:
      return show(ownRun().missionMoveCharacterCount, value);
    default:
      return;
  }
}

// --- the map's buff

void UIRunLucky::Initialize(RunController& run) {
  items::onTap(*touch_, *this, [this] { Show(); });
  // The text was about the last map.
  run.events.stageSetUp.listen(*this, [this] { object().setActive(false); });
  object().setActive(false);
}

void UIRunLucky::Show() {
  const MAP_RUN_INFO* map = ownRun().GetMapInfo();
  const BUFF_RUN_INFO* buff =
      map ? data::firstWhere(tables().BuffRunInfos,
                             [map](const BUFF_RUN_INFO& row) { return row.ID == map->mapBuffID; })
          : nullptr;
  object().setActive(buff != nullptr);
  if (!buff) return;
  buff_iconSprite_->setName(buff->spriteName.view());
  desc_buffLabel_->setText(text::of(buff->desc.view()));
  info_->setActive(true);
  if (const auto player = object().get<engine::ClipPlayer>()) player->replay("ani_run_lucky");
}

// --- the hint about moves

bool UIRunHelp::isAboutMoves() {
  const MISSION_RUN_INFO* mission = ownRun().GetMissionInfo();
  return !mission || mission->mission == MISSION_RUN_INFO::MoveCharacter;
}

void UIRunHelp::Initialize(RunController& run) {
  ResetPanel();
  engine::whenChanged(isAboutMoves).listen(*this, [this](bool is) {
    if (!is) ResetPanel();
  });
  run.eState.listen(*this, [this](EState now) {
    if (isStartPlay_ && isAboutMoves()) fade(now == EState::Idle);
  });
}

void UIRunHelp::fade(bool in) const { widget::TweenAlpha::begin(object(), 0.3f, in ? 1.f : 0.f); }

void UIRunHelp::ResetPanel() const {
  if (const auto tween = object().get<widget::TweenAlpha>()) tween->setEnabled(false);
  if (const auto panel = object().get<widget::Panel>()) panel->setAlpha(0);
}

// --- what was picked up

engine::Routine UIRunGetMissionItem::Initialize(engine::SpritePtr sprite, engine::Ref<engine::Object> target,
                                                std::function<void()> arrived) {
  run::showSprite(*renderer_, sprite);
  targetTransform_ = target;
  action_ = std::move(arrived);
  co_await util::WaitAnimation(engine::Ref<engine::Object>(object()), "ani_run_mission");
}

engine::Routine UIRunGetMissionItem::MoveToTargetTransform() {
  if (targetTransform_)
    co_await engine::Tween::move(object(), targetTransform_->worldPosition(), 0.3f, engine::Space::world);
  if (const auto arrived = std::exchange(action_, {})) arrived();
}
