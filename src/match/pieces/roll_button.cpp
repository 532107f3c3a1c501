/*
 * Turns the time a button is held into the strength of a throw. A finger and the space key both
 * lead to `PressRoll`; `update` then runs the gauge, and letting go ends in `ThrowDice` or
 * `Cancel`. `rollBtnPress_` says that the button is held and `pressKey_` that the key holds it,
 * which keeps one from releasing what the other pressed. `Init` has to come first, as it stores
 * the stage and looks up the kinds of button; `VisibleUIRollBTN_Type` later makes one of them
 * `current_`, whose gauge is the one that runs.
 */
#include "match/pieces/roll_button.h"

#include "app/game_global.h"
#include "core/sound_manager.h"
#include "data/records/rows_map.h"
#include "data/records/user_equip.h"
#include "engine/assets.h"
#include "engine/draw.h"
#include "engine/input.h"
#include "engine/random.h"
#include "match/board/block_buff_alert.h"
#include "match/board/match_stage.h"
#include "match/core/match_requests.h"
#include "match/hud/empty_click.h"
#include "match/pieces/dice_control.h"
#include "match/pieces/second_dice_switch.h"
#include "match/popups/ingame_popup_manager.h"
#include "text/string_manager.h"
#include "ui/find.h"
#include "widgets/event_camera.h"
#include "widgets/events.h"
#include "widgets/listener.h"
#include "widgets/panel.h"

using engine::Object;
using engine::Ref;
using widget::Listener;

namespace {

const engine::ComponentClass<UIMessageRollBTN> registered{"UIMessageRollBTN"};

constexpr const char* microGauges[] = {"double/gauge/gauge_1_3", "double/gauge/gauge_4_6",
                                       "double/gauge/gauge_7_9", "double/gauge/gauge_10_12"};

constexpr engine::Key rollKey = engine::Key::space;

constexpr float gaugeSpeed = 0.65f;  // parts of the gauge in a second
// The button comes closer while it is held, and its gauge in front of the cards.
struct Place {
  engine::Vec3 position;
  float scale;
  int depth;
};
constexpr Place atRest{{555, 190, 0}, 0.7f, 20}, held{{500, 220, 0}, 1.2f, 29},
    heldBesideBoard{{540, 160, 0}, 0.95f, 29};

// On flatter screens than this the board's corner would lie below the large button.
bool isFlat() { return engine::Screen::width() * 9 > engine::Screen::height() * 16; }

// The button's sparks grow and shrink with it, as all particles do with their object.
void put(Object& button, const Place& place) {
  button.setPosition(place.position);
  button.setScale({place.scale, place.scale, 1});
  button.getOrAdd<widget::Panel>().setDepth(place.depth);
}

void show(const Ref<Object>& object, bool on) {
  if (object) object->setActive(on);
}

}  // namespace

void UIMessageRollBTN::Init(MatchStage& stage) {
  stage_ = stage;
  btnLock_ = object().findDeep("lock_roll");
  for (size_t i = 0; i < btnList_.size(); ++i) {
    btnList_[i] = bind(kinds[i]);
    // A kind that this button lacks stays empty and gets no listener.
    if (!btnList_[i].button) continue;
    Listener::of(*btnList_[i].button)
        .press.set(
            [this](Object&, bool isDown) {
              if (isDown)
                OnPress();
              else
                OnRelease();
            },
            this);
  }
  for (size_t i = 0; i < microProgressBarList_.size(); ++i) {
    Kind& micro = microProgressBarList_[i];
    micro.root = object().find(microGauges[i]);
    micro.gauge.bar = micro.root ? micro.root->get<widget::ProgressBar>() : nullptr;
    // The narrower gauges borrow the button and the leader line of the plain kind, so that one
    // must be bound before. Its listener serves them too.
    micro.gauge.leaderLine = btnList_[BTN_TYPE::DOUBLE].gauge.leaderLine;
    micro.button = btnList_[BTN_TYPE::DOUBLE].button;
    show(micro.root, false);
  }
  for (const auto& [type, effect] :
       {std::pair(BTN_TYPE::TRIPLE, "Triple"), std::pair(BTN_TYPE::SINGLE, "Single")})
    if (const auto& root = btnList_[type].root)
      engine::assets::instantiate(std::string("Effect/Prefab/skill/eff_skill_") + effect, root.get());
  object().getOrAdd<SecondDiceSwitch>().Init(stage.main());
  Lock(false, "s1808");
  EnableChangeButton(-1);
  VisibleUIRollBTN_Type(BTN_TYPE::DOUBLE);
  object().setActive(false);
}

UIMessageRollBTN::Kind UIMessageRollBTN::bind(std::string_view path) const {
  const Ref<Object> root = object().find(path);
  // The empty result has neither root nor button, which is what callers test for.
  if (!root) return {};
  return {root, root->find("btn_roll"), RollGauge(*root)};
}

void UIMessageRollBTN::Lock(bool on, std::string_view textKey) const {
  show(btnLock_, on);
  if (const auto why = btnLock_ ? util::GetComponent<widget::Label>(*btnLock_, "text_01", true) : nullptr)
    why->setText(strings().GetString(textKey));
}

void UIMessageRollBTN::ShowLockText(bool on) const {
  for (const char* line : {"text_01", "text_02"}) show(btnLock_ ? btnLock_->find(line) : nullptr, on);
}

// --- what it looks like

void UIMessageRollBTN::VisibleUIRollBTN(bool active, int32_t btnType) {
  // Showing is refused here, but hiding still goes through in auto play and after the end.
  if (active && (stage_->main().IsAutoPlay || stage_->main()._isGameEnd)) return;
  VisibleUIRollBTN_Type(btnType);
  if (rollBtnPress_) Cancel();
  put(object(), atRest);
  object().setActive(active);
  showDiceNumbers(active, BlockBuffAlert::statues, showStatueDiceNumTurnCount_);
  showDiceNumbers(active, BlockBuffAlert::trainers, showSpartaTrainerDiceNumTurnCount_);
}

// Some buffs of blocks wait for a number on the dice. Their blocks tell it once a round.
void UIMessageRollBTN::showDiceNumbers(bool isActive, std::array<int32_t, 2> kinds, int32_t& shownInCycle) {
  const ingame_main& main = stage_->main();
  // Settled before the loop, so several blocks can tell their number in the same pass. If 12
  // rounds are left and `shownInCycle` is 13, the numbers are shown and 12 is noted; the next call
  // in that round hides them.
  const bool isNews = isActive && shownInCycle != main._remainedCycle;
  for (const auto& block : main._blocks) {
    const BUFF_INFO* buff = nullptr;
    for (const int32_t type : kinds)
      if (!buff) buff = block->GetBuffControl().GetBuffByType(type);
    // Blocks without such a buff, or with one aimed at somebody else, are neither shown nor
    // hidden.
    if (!buff || !main.IsLocalPlayer(buff->targetPlayerId)) continue;
    // Noted when a block was found, so a buff that turns up later in the round can still tell its
    // number.
    if (isNews) shownInCycle = main._remainedCycle;
    const auto region = stage_->GetRegion(block->Id());
    const auto alert = region ? region->get<BlockBuffAlert>() : nullptr;
    if (!alert) continue;
    const bool areStatues = kinds == BlockBuffAlert::statues;
    if (areStatues && isNews)
      alert->Show_ST_STATUES_DiceNum();
    else if (areStatues)
      alert->Hide_ST_STATUES_DiceNum();
    else if (isNews)
      alert->Show_ST_SPARTA_TRAINING_DiceNum();
    else
      alert->Hide_ST_SPARTA_TRAINING_DiceNum();
  }
}

void UIMessageRollBTN::VisibleUIRollBTN_Type(int32_t btnType) {
  // Comes before the check for auto play, so no narrow gauge is left standing there.
  for (const Kind& micro : microProgressBarList_) show(micro.root, false);
  if (stage_->main().IsAutoPlay) return;
  int32_t shown = btnType;
  // A range to hold the dice to outweighs the kind asked for: TRIPLE with `MicroDice` 2 shows
  // DOUBLE, or SECOND_MICRO with the second dice.
  if (MicroDice >= 1)
    shown = isSecond_ ? BTN_TYPE::SECOND_MICRO : BTN_TYPE::DOUBLE;
  else if (isSecond_ && btnType == BTN_TYPE::DOUBLE)
    shown = BTN_TYPE::SECOND;
  if (!btnList_.at(shown).root) shown = BTN_TYPE::DOUBLE;  // this button has none of that kind

  for (int32_t type = 0; type < BTN_TYPE::MAX; ++type) show(btnList_[type].root, type == shown);
  // Must happen before `current_` changes, because `Cancel` clears the gauge that was running.
  if (rollBtnPress_) Cancel();
  current_ = btnList_[shown];
  if (MicroDice >= 1 && !isSecond_) {
    // 1 to 4 become the entries 0 to 3, and anything larger counts as 4.
    const Kind& micro = microProgressBarList_.at(std::min(MicroDice, 4) - 1);
    show(micro.root, true);
    // Without a bar the plain gauge stays in use.
    if (micro.gauge.bar) current_ = micro;
  }
  current_.gauge.clear();
}

void UIMessageRollBTN::EnableChangeButton(int32_t enableState) {
  object().getOrAdd<SecondDiceSwitch>().Show(OwnsSecondDice, enableState, isSecond_);
}

// 1 at rest; held it is 1.2 / 0.7, about 1.71, or 0.95 / 0.7, about 1.36, on flat screens.
float UIMessageRollBTN::growth() const { return object().scale().x / atRest.scale; }

// --- the throw

// A finger and the key do not take the button from each other.
void UIMessageRollBTN::OnPress() {
  if (!pressKey_) PressRoll();
}

// A touch that was taken away, as by a phone call, has nothing under it.
void UIMessageRollBTN::OnRelease() {
  if (pressKey_ || !rollBtnPress_) return;
  if (widget::Events::get().touch()->under)
    ThrowDice(false);
  else
    Cancel();
}

void UIMessageRollBTN::OnPressKeyboard() {
  if (rollBtnPress_) return;
  PressRoll();
  // `PressRoll` may refuse, as when the button is locked; the key then holds nothing and its
  // release must not throw.
  pressKey_ = rollBtnPress_;
}

void UIMessageRollBTN::OnReleaseKeyboard() {
  if (pressKey_) ReleaseRoll();
}

void UIMessageRollBTN::followKey() {
  const engine::Input& input = engine::Input::get();
  // Letting go is looked at before the conditions below. Text input or a popup keeps a new press
  // from starting, but one under way still ends with the key.
  if (!input.held(rollKey)) OnReleaseKeyboard();
  if (input.pressed(rollKey) && !input.wantsText() &&
      !ingame_popup_manager::of(stage_->main()).IsPopupOpen() && isInReach())
    OnPressKeyboard();
}

// Whether a finger could press it: windows lie over it, and so does whatever a lesson keeps from being touched.
bool UIMessageRollBTN::isInReach() const {
  const auto camera = current_.button ? engine::Camera::ofLayer(current_.button->layer()) : nullptr;
  if (!camera || widget::Events::get().ignoreAll) return false;
  // Tests the spot where the button is drawn, as if a finger touched it there.
  const engine::Vec2 place(camera->worldToScreen(current_.button->worldPosition()));
  const auto uppermost = widget::hitTest(place).object;
  // A panel that closes at a tap beside it also closes when the dice are thrown.
  return uppermost && (uppermost == current_.button || uppermost->get<Empty_Click>());
}

bool UIMessageRollBTN::isFingerOnIt() const {
  const auto hit = widget::Events::get().lastHit();
  // While the spotlight of a lesson closes in on the button, a blocker lies over it.
  const bool isGuided = global().isIngameTutorial && hit && hit->name().find("Blocker") != std::string::npos;
  return hit == current_.button || isGuided;
}

void UIMessageRollBTN::closeOtherPanels() const {
  stage_->main().OnIngamePopupClose(Define::INAGEM_POPUP_CLOSE_TYPE::CLOSE);
}

void UIMessageRollBTN::PressRoll() {
  // A throw by hand takes its strength from the bar, so without one no press begins.
  if (rollBtnPress_ || IsLocked() || !current_.gauge.bar) return;
  put(object(), isFlat() ? heldBesideBoard : held);
  rollBtnPress_ = true;
  current_.gauge.begin();
  show(object().find("btn_selcet"), false);  // it lies over the gauge's end
  stage_->main().server().noteClick(MatchServer::Click::rollPress);
  closeOtherPanels();
}

void UIMessageRollBTN::update() {
  followKey();
  if (!rollBtnPress_) return;
  // A press by key goes on wherever the pointer is; a finger that slides off takes its press back
  // without a throw.
  if (!pressKey_ && !isFingerOnIt()) {
    Cancel();
    return closeOtherPanels();
  }
  current_.gauge.run(gaugeSpeed);
}

void UIMessageRollBTN::ReleaseRoll() {
  if (rollBtnPress_) ThrowDice(false);
}

void UIMessageRollBTN::ThrowDice(bool isForce) {
  // A gauge at 0.37 gives 37. Without a bar an unforced throw keeps 0.
  float strength = 0;  // in percent
  if (isForce)
    strength = static_cast<float>(engine::random::range(0, 100));
  else if (current_.gauge.bar)
    strength = current_.gauge.power() * 100;
  // Follows the reading of the gauge, which `Cancel` clears.
  if (rollBtnPress_) Cancel();
  // A throw by hand starts the count of automatic ones over; a forced one leaves it.
  if (!isForce) stage_->_diceControl->AutoThrowCount = 0;
  stage_->_diceControl->OnDiceButton(strength, isForce);
}

void UIMessageRollBTN::Cancel() {
  SoundManager::StopEffect();
  // Both fall together: `pressKey_` left on would make `OnPress` ignore the next finger.
  rollBtnPress_ = pressKey_ = false;
  put(object(), atRest);
  show(object().find("btn_selcet"), true);
  current_.gauge.clear();
}
