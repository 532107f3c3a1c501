#include "match/pieces/roll_button.h"

#include "core/sound_manager.h"
#include "data/records/user_equip.h"
#include "engine/clip.h"
#include "engine/input.h"
#include "engine/random.h"
#include "engine/world.h"
#include "match/board/match_stage.h"
#include "match/core/match_requests.h"
#include "match/pieces/dice_control.h"
#include "ui/find.h"
#include "widgets/listener.h"

using engine::Object;
using engine::Ref;
using widget::Listener;

namespace {

const engine::ComponentClass<UIMessageRollBTN> registered{"UIMessageRollBTN"};

constexpr const char* kinds[] = {"double", "fortune", "misery", "triple", "single", "second", "second_micro"};
constexpr const char* microGauges[] = {"double/gauge/gauge_1_3", "double/gauge/gauge_4_6",
                                       "double/gauge/gauge_7_9", "double/gauge/gauge_10_12"};
constexpr std::string_view lineClip = "btn_roll_gauge_leader_line", sound = "FX_Btn_Roll";

constexpr float gaugeBottom = 0.15f, gaugeTop = 0.67f;  // as far as the gauge's picture is filled
constexpr float gaugeSpeed = 0.65f;                     // parts of that in a second
// It comes closer while it is held.
struct Place {
  engine::Vec3 position;
  float scale;
};
constexpr Place atRest{{555, 190, 0}, 0.7f}, held{{500, 220, 0}, 1.2f};

void put(Object& button, const Place& place) {
  button.setPosition(place.position);
  button.setScale({place.scale, place.scale, 1});
}

void show(const Ref<Object>& object, bool on) {
  if (object) object->setActive(on);
}

}  // namespace

void UIMessageRollBTN::Init(MatchStage& stage) {
  _stage = stage;
  _btnLock = object().findDeep("lock_roll");
  for (size_t i = 0; i < _btnList.size(); ++i) {
    _btnList[i] = bind(kinds[i]);
    if (!_btnList[i].button) continue;
    Listener::of(*_btnList[i].button)
        .press.set([this](Object&, bool down) { down ? PressRoll() : ReleaseRoll(); }, this);
  }
  for (size_t i = 0; i < _microProgressBarList.size(); ++i) {
    Kind& micro = _microProgressBarList[i];
    micro.root = object().find(microGauges[i]);
    micro.gauge = micro.root ? micro.root->get<widget::ProgressBar>() : nullptr;
    micro.leaderLine = _btnList[BTN_TYPE::DOUBLE].leaderLine;
    micro.button = _btnList[BTN_TYPE::DOUBLE].button;
    show(micro.root, false);
  }
  _goBtnDis = object().findDeep("btn_select_dis");
  _goBtnMain = object().findDeep("btn_select_main");
  _goBtnSecond = object().findDeep("btn_select_second");
  for (const auto& change : {_goBtnMain, _goBtnSecond})
    if (change)
      Listener::of(*change).click.set(
          [slot = change == _goBtnSecond ? 1 : 0](Object&) { NetworkProcess::Send_CG_CHANGE_DICE(slot); },
          this);
  Lock(false);
  EnableChangeButton(-1);
  VisibleUIRollBTN_Type(BTN_TYPE::DOUBLE);
  object().setActive(false);
}

UIMessageRollBTN::Kind UIMessageRollBTN::bind(std::string_view path) const {
  const Ref<Object> root = object().find(path);
  if (!root) return {};
  const Ref<Object> gauge = root->find("gauge");
  return {root, root->find("btn_roll"), root->find("leader_line"),
          gauge ? gauge->get<widget::ProgressBar>() : nullptr};
}

void UIMessageRollBTN::Lock(bool on) const { show(_btnLock, on); }

// --- what it looks like ------------------------------------------------------------------------------------

void UIMessageRollBTN::VisibleUIRollBTN(bool active, int32_t btnType) {
  if (active && _stage->main().IsAutoPlay) return;
  VisibleUIRollBTN_Type(btnType);
  put(object(), _rollBtnPress ? held : atRest);
  object().setActive(active);
}

void UIMessageRollBTN::VisibleUIRollBTN_Type(int32_t btnType) {
  for (const Kind& micro : _microProgressBarList) show(micro.root, false);
  if (_stage->main().IsAutoPlay) return;
  int32_t shown = btnType;
  if (MicroDice >= 1)
    shown = _isSecond ? BTN_TYPE::SECOND_MICRO : BTN_TYPE::DOUBLE;
  else if (_isSecond && btnType == BTN_TYPE::DOUBLE)
    shown = BTN_TYPE::SECOND;
  if (!_btnList.at(shown).root) shown = BTN_TYPE::DOUBLE;  // this button has none of that kind

  for (int32_t type = 0; type < BTN_TYPE::MAX; ++type) show(_btnList[type].root, type == shown);
  if (_rollBtnPress) Cancel();
  _current = _btnList[shown];
  if (MicroDice >= 1 && !_isSecond) {
    const Kind& micro = _microProgressBarList.at(std::min(MicroDice, 4) - 1);
    show(micro.root, true);
    if (micro.gauge) _current = micro;
  }
  clear();
}

void UIMessageRollBTN::EnableChangeButton(int32_t enableState) {
  const Player* player = _stage->main().GetPlayer(_stage->main()._currentTurnUserId);
  const bool hasSecond = player && player->EquipInfo().secondDice.iteminfo_dice_ID > 0;
  show(_goBtnDis, hasSecond && enableState >= 0);
  show(_goBtnMain, hasSecond && enableState < 0 && _isSecond);
  show(_goBtnSecond, hasSecond && enableState < 0 && !_isSecond);
}

// --- the throw ---------------------------------------------------------------------------------------------

void UIMessageRollBTN::PressRoll() {
  if (_rollBtnPress || IsLocked() || !_current.gauge) return;
  clear();
  put(object(), held);
  _rollBtnPress = true;
  show(_current.leaderLine, true);
  if (const auto line = _current.leaderLine ? _current.leaderLine->get<engine::ClipPlayer>() : nullptr)
    line->sample(lineClip, 0);
  SoundManager::PlayEffect(sound);
  _stage->main().server().noteClick(MatchServer::Click::rollPress);
  _stage->main().OnIngamePopupClose(Define::INAGEM_POPUP_CLOSE_TYPE::CLOSE);
}

void UIMessageRollBTN::update() {
  if (!_rollBtnPress) return;
  if (widget::Events::get().lastHit() != _current.button) return Cancel();

  const float step = (gaugeTop - gaugeBottom) * gaugeSpeed * engine::World::current().time.frame;
  const float value = _current.gauge->value() + (_directionUp ? step : -step);
  if (value >= gaugeTop) _directionUp = false;
  if (value <= gaugeBottom) {
    _directionUp = true;
    SoundManager::PlayEffect(sound);
  }
  _current.gauge->setValue(std::clamp(value, gaugeBottom, gaugeTop));
  if (const auto line = _current.leaderLine ? _current.leaderLine->get<engine::ClipPlayer>() : nullptr)
    line->sample(lineClip, power());
}

float UIMessageRollBTN::power() const {
  return (_current.gauge->value() - gaugeBottom) / (gaugeTop - gaugeBottom);
}

void UIMessageRollBTN::ReleaseRoll() {
  if (_rollBtnPress) ThrowDice(false);
}

void UIMessageRollBTN::ThrowDice(bool isForce) {
  const float strength = isForce          ? static_cast<float>(engine::random::range(0, 100))
                         : _current.gauge ? power() * 100
                                          : 0;
  if (_rollBtnPress) Cancel();
  if (!isForce) _stage->_diceControl->AutoThrowCount = 0;
  _stage->_diceControl->OnDiceButton(strength, isForce);
}

void UIMessageRollBTN::Cancel() {
  SoundManager::StopEffect();
  _rollBtnPress = false;
  put(object(), atRest);
  clear();
}

void UIMessageRollBTN::clear() {
  _directionUp = true;
  if (_current.gauge) _current.gauge->setValue(gaugeBottom);
  show(_current.leaderLine, false);
}
