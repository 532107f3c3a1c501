/*
 * Shows two kinds of announcement: a floor's mission, and what a block does once the character has
 * landed on it. The mission's alert serves once: its routine fills it, plays it and destroys its
 * object. The block's alert is reused and follows the run's events: a reached block opens it, a
 * used card or a cleared mission closes it, and lateUpdate keeps it beside the character. One
 * handle holds its current routine, so that opening and closing replace each other.
 */
#include "modes/world_run/hud/alerts.h"

#include "modes/world_run/board/block_run.h"
#include "modes/world_run/board/character_run_ctrl.h"
#include "modes/world_run/shared/world_run_manager.h"
#include "text/text_of.h"
#include "ui/awaited_motions.h"
#include "ui/template_class.h"
#include "widgets/measure.h"
#include "widgets/panel.h"

using engine::Ref;
using engine::Routine;
using Kind = BLOCK_RUN_INFO::Kind;

namespace {

const TemplateClass<UIRunAlertMission> mission{"UIRunAlertMission", "RUN_INGAME_ALERT_MISSION"};

// What the block does on which the character has landed; it stays over the character.
class UIRunAlertBlockBuff : public RunPart {
 public:
  void Initialize(RunController& run) override {
    runCtrl_ = run;
    object().setActive(false);
    run.events.blockReached.listen(*this, &UIRunAlertBlockBuff::ShowBlockBuff);
    run.events.cardUsed.listen(*this, [this](CARD_RUN_DATA) { CloseBlockBuff(); });
    run.events.missionCleared.listen(*this, &UIRunAlertBlockBuff::CloseBlockBuff);
  }

  void lateUpdate() override {
    const auto walker = runCtrl_ ? runCtrl_->_characterRunCtrl : nullptr;
    const auto mount = walker ? walker->_markMountGo : nullptr;
    const auto camera = RunController::UICamera();
    if (!mount || !camera) return;
    constexpr float offsetY = 0.1f, viewportLimitY = 1.5f, viewportLimitYOffset = -0.5f;
    // Over the ring's three uppermost blocks there is no room. Their places on the board lie at 1.5 and more
    // in the view of the UI's camera, which is 2 units high.
    const bool isHigh = camera->worldToViewport(mount->worldPosition()).y >= viewportLimitY;
    const engine::Vec3 spot = widget::seenFrom(mount->worldPosition(), *mount, object());
    // At the ring's sides it would leave the screen.
    constexpr float halfWidth = 176;
    // Half the width in world units: at a parent scale of 0.01 it is 1.76. The parent's scale is
    // taken, so the alert's own scale has no effect on where it is held back.
    const float half = halfWidth * object().parent()->worldScale().x;
    const float left = camera->viewportToWorld({0, 0, 0}).x + half;
    const float right = camera->viewportToWorld({1, 0, 0}).x - half;
    object().setWorldPosition(
        {std::max(left, std::min(spot.x, right)), spot.y + (isHigh ? viewportLimitYOffset : offsetY), 0});
  }

 private:
  static constexpr float duration = 0.2f;
  static constexpr double delay = 1;

  struct Look {
    // Within the initializers, name is the parameter and not the label of the same name, so "good"
    // leads to "good/Texture".
    Look(engine::Component* owner, const std::string& name)
        : group(owner, name),
          icon(owner, name + "/Texture"),
          name(owner, name + "/text_02"),
          text(owner, name + "/text_01") {}
    items::Part group;
    Bound<widget::Texture> icon;
    Bound<widget::Label> name, text;
  };

  void ShowBlockBuff(Ref<BlockRun> block) {
    const BLOCK_RUN_INFO* row = block ? block->_blockRunInfo : nullptr;
    // Leaves before anything is changed, so a block with nothing to announce doesn't disturb an
    // alert that is still showing.
    if (!row || row->type == BLOCK_RUN_INFO::Type::Empty) return;
    const Look* shown = row->kind == Kind::Neutrality    ? &normal_
                        : row->kind == Kind::Disturbance ? &bad_
                        : row->kind == Kind::Help        ? &good_
                                                         : nullptr;
    if (!shown) return;
    for (const Look* look : {&good_, &bad_, &normal_}) look->group->setActive(look == shown);
    shown->icon->setPath(run::iconPath(*row));
    shown->name->setText(text::of(row->blockName.view()));
    shown->text->setText(text::of(row->alertDesc.view()));
    // The earlier routine has to end first, or its pop-out could still hide the new alert.
    showing_.end();
    object().setActive(true);
    // BLOCK_TWICE stays until a card is used or the mission is cleared. Other blocks' alerts take
    // 0.2 + 1 + 0.2 = 1.4 seconds.
    showing_ = start(show(row->ID == BLOCK_RUN_INFO::BLOCK::BLOCK_TWICE), "show");
  }

  Routine show(bool untilNextCard) {
    // Places the alert before it pops in, so that it doesn't begin where the last one stood.
    lateUpdate();
    co_await run::popIn(object(), duration);
    if (untilNextCard) co_return;
    co_await engine::seconds(delay);
    co_await run::popOut(object(), duration);
  }

  void CloseBlockBuff() {
    // Cards are also used while no alert is open, and then there is nothing to pop out.
    if (!object().active()) return;
    showing_.end();
    showing_ = start(run::popOut(object(), duration), "close");
  }

  Ref<RunController> runCtrl_;
  engine::RoutineHandle showing_;
  Look good_{this, "good"}, bad_{this, "bad"}, normal_{this, "normal"};
};
const engine::ComponentClass<UIRunAlertBlockBuff> blockAlert{"UIRunAlertBlockBuff"};

}  // namespace

Routine UIRunAlertMission::Show(int32_t missionID) {
  constexpr double delay = 3;
  const MISSION_RUN_INFO* row = run::missionInfo(missionID);
  // An unknown mission leaves no empty alert behind.
  if (!row) {
    object().destroy();
    co_return;
  }
  text_title_->setText(text::of(row->missionName.view()));
  text_sub_->setText(text::of(row->desc.view()));
  const std::pair<int32_t, const items::Part*> icons[] = {
      {MISSION_RUN_INFO::Key, &key_},
      {MISSION_RUN_INFO::Point, &point_},
      {MISSION_RUN_INFO::Start, &start_},
      {MISSION_RUN_INFO::Number, &number_},
      {MISSION_RUN_INFO::EradicateDevil, &eradicatedDevil_},
      {MISSION_RUN_INFO::MoveCharacter, &move_}};
  // Sets each icon on or off, so what the template had switched on doesn't matter; a mission
  // outside the list shows none.
  for (const auto& [kind, icon] : icons) (*icon)->setActive(kind == row->mission);
  co_await util::WaitAnimation(Ref<engine::Object>(object()), "ingame_toast_alert");
  // These three seconds begin only after the clip has ended.
  co_await engine::seconds(delay);
  object().destroy();
}
