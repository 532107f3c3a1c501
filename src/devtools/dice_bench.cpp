#include "devtools/dice_bench.h"

#include "app/game_global.h"
#include "core/sound_manager.h"
#include "data/records/rows_dice.h"
#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"
#include "engine/assets.h"
#include "engine/log.h"
#include "engine/random.h"
#include "engine/sprite_renderer.h"
#include "engine/world.h"
#include "match/board/match_stage.h"
#include "match/pieces/dice_manager.h"
#include "match/pieces/roll_button.h"
#include "rules/play_type_helper.h"
#include "ui/find.h"
#include "ui/item_models.h"
#include "widgets/listener.h"

namespace devtools {

using engine::Object;
using engine::Ref;
using Mode = UIMessageRollBTN::BTN_TYPE;

namespace {

const engine::ComponentClass<TestThrowDice> throwing{
    "TestThrowDice",
    {{"PressRoll", &TestThrowDice::PressRoll}, {"ReleaseRoll", &TestThrowDice::ReleaseRoll}}};

constexpr const char* modes[] = {"double", "fortune", "misery", "triple", "single", "second", "second_micro"};
constexpr std::string_view lineClip = "btn_roll_gauge_leader_line", rollSound = "FX_Btn_Roll";
constexpr float gaugeBottom = 0.15f, gaugeTop = 0.67f;
constexpr int64_t playerId = 1;

struct Place {
  engine::Vec3 position;
  float scale;
};
constexpr Place normal{{515, 225, 0}, 0.7f}, clicked{{480, 190, 0}, 1.1f};

void put(Object& button, const Place& place) {
  button.setPosition(place.position);
  button.setScale({place.scale, place.scale, 1});
}

}  // namespace

// --- throwing ----------------------------------------------------------------------------------------------

void TestThrowDice::fields(engine::FieldVisitor& f) {
  f("_diceId", _diceId), f("_diceGrade", _diceGrade), f("_mapId", _mapId), f("_velocity", _velocity);
  f("_waitTime", _waitTime), f("_diceNumber", _diceNumber);
}

void TestThrowDice::created() {
  GameGlobal& global = GameGlobal::Instance();
  global.currentScene = GameGlobal::SCENE::SCENE_GAME;
  global.RoomSetting(Define::PLAY_TYPE::PLAY_TYPE_FREE_INDIVIDUAL_2, _mapId, 1,
                     Define::ROOM_STATE::ROOM_STATE_PLAY);
  global.OwnerInfo.accountSeq = global.account_Seq = playerId;

  Object& match = Object::create("MainMessage");
  match.add<ingame_main>().CurrentMyPlayerID = playerId;
  _stage = match.add<MatchStage>();
  _stage->_particleEffectRoot = Object::create("ParticleEffectRoot");
  _diceManager = object().add<DiceManager>();
  prepareMap();
  prepareButton();
  preparePlayer();
  showButton(true, Mode::DOUBLE);
}

void TestThrowDice::prepareMap() {
  ingame_main& main = _stage->main();
  GameGlobal::Instance().RoomInfo.mapID = _mapId;
  main.LoadMapRows();
  if (_background) _background->destroy();
  _background = engine::assets::instantiate("Prefab/" + main._mapBaseInfo->bgPrefabPath.str());
  _cachedMapId = _mapId;
  if (!_background) return;
  _background->setWorldPosition({0, 0, 3});
  const MAP_SKIN_INFO* const skin = DataManager::get().GetMapSkinBGMInfo(_mapId);
  const auto picture = util::GetComponent<engine::SpriteRenderer>(*_background, "background", true);
  if (!skin || !picture) return;
  if (const auto sprite = engine::assets::sprite("Sprite/" + skin->mapBGImageName.str()))
    picture->setSprite(sprite);
}

void TestThrowDice::prepareButton() {
  const auto screen = engine::World::current().find("UIRoot")->find("AnchorBottom");
  _rollButton = engine::assets::instantiate("Prefab/" + _stage->main()._mapBaseInfo->rollBtnPrefabPath.str(),
                                            screen.get());
  if (!_rollButton) return engine::logError("The map has no roll button.");
  _lockObj = util::FindChildRecursive(*_rollButton, "lock_roll");
  if (_lockObj) _lockObj->setActive(false);
  for (const char* mode : modes) {
    const auto root = _rollButton->find(mode);
    if (!root) continue;
    if (mode == std::string_view("triple") || mode == std::string_view("single")) {
      std::string effect = mode;
      effect.front() = static_cast<char>(std::toupper(effect.front()));
      engine::assets::instantiate("Effect/Prefab/skill/eff_skill_" + effect, root.get());
    }
    const auto gauge = root->find("gauge");
    _buttons.push_back({root, root->find("btn_roll"), root->find("leader_line"),
                        gauge ? gauge->get<widget::ProgressBar>() : nullptr});
    if (const auto& button = _buttons.back().button)
      widget::Listener::of(*button).press.set(
          [this](Object&, bool down) { down ? PressRoll() : ReleaseRoll(); }, this);
  }
  for (const char* change : {"btn_select_dis", "btn_select_main", "btn_select_second"})
    if (const auto part = _rollButton->findDeep(change)) part->setActive(false);
}

void TestThrowDice::preparePlayer() {
  GameGlobal& global = GameGlobal::Instance();
  global.UserAccountSetting(0, playerId);
  USER_ITEM_DICE& dice = global.Users.at(0)->_equipInfo->dice;
  dice.iteminfo_dice_ID = _diceId;
  dice.enchant_value = _diceGrade;
  ingame_main& main = _stage->main();
  main._players.push_back(std::make_unique<Player>(main, global.Users.at(0)));
  _diceManager->SetupDice(*_stage, *main._players.back());
}

void TestThrowDice::showButton(bool on, size_t mode) {
  if (!_rollButton) return;
  for (size_t i = 0; i < _buttons.size(); ++i) _buttons[i].root->setActive(i == mode);
  if (mode < _buttons.size()) _current = _buttons[mode];
  _rollPress = false;
  clearGauge();
  put(*_rollButton, normal);
  _rollButton->setActive(on);
}

void TestThrowDice::clearGauge() {
  _directionUp = true;
  if (_current.gauge) _current.gauge->setValue(gaugeBottom);
  if (_current.effect) _current.effect->setActive(false);
}

float TestThrowDice::gauge() const { return _current.gauge ? _current.gauge->value() : 0; }

void TestThrowDice::PressRoll() {
  if (_rollPress || _isThrow || !_current.gauge || (_lockObj && _lockObj->active())) return;
  clearGauge();
  put(*_rollButton, clicked);
  _rollPress = true;
  if (_current.effect) {
    _current.effect->setActive(true);
    if (const auto line = _current.effect->get<engine::ClipPlayer>()) line->sample(lineClip, 0);
  }
  SoundManager::PlayEffect(rollSound);
}

void TestThrowDice::update() {
  if (!_rollPress) return;
  if (widget::Events::get().lastHit() != _current.button) return cancel();
  const float step = (gaugeTop - gaugeBottom) * engine::World::current().time.frame * _velocity;
  const float value = _current.gauge->value() + (_directionUp ? step : -step);
  if (value >= gaugeTop) _directionUp = false;
  if (value <= gaugeBottom) {
    _directionUp = true;
    SoundManager::PlayEffect(rollSound);
  }
  _current.gauge->setValue(std::clamp(value, gaugeBottom, gaugeTop));
  if (const auto line = _current.effect ? _current.effect->get<engine::ClipPlayer>() : nullptr)
    line->sample(lineClip, (_current.gauge->value() - gaugeBottom) / (gaugeTop - gaugeBottom));
}

void TestThrowDice::cancel() {
  SoundManager::StopEffect();
  _rollPress = false;
  put(*_rollButton, normal);
  clearGauge();
}

void TestThrowDice::ReleaseRoll() {
  if (!_rollPress) return;
  SoundManager::StopEffect();
  _rollPress = false;
  start(throwDice(), "throwDice");
}

engine::Routine TestThrowDice::throwDice() {
  _isThrow = true;
  showButton(false, Mode::DOUBLE);
  const Player& player = _stage->main().ExpectPlayer(playerId);
  _diceManager->ThrowDice(player, 0, player.EquipInfo().dice.iteminfo_dice_ID,
                          {_diceNumber.Dice1, _diceNumber.Dice2, 0});
  co_await engine::seconds(_waitTime);
  showButton(true, Mode::DOUBLE);
  _isThrow = false;
  applyChanges();
}

void TestThrowDice::fieldsChanged() {
  if (_stage && !_isThrow) applyChanges();
}

void TestThrowDice::applyChanges() {
  const DataManager& tables = DataManager::get();
  Player* const player = _stage->main().GetPlayer(playerId);
  if (!player) return;
  USER_ITEM_DICE& dice = player->EquipInfo().dice;
  const bool isOther = dice.iteminfo_dice_ID != _diceId || dice.enchant_value != _diceGrade;
  if (isOther && tables._itemDiceMap.contains(_diceId)) {
    dice.iteminfo_dice_ID = _diceId;
    dice.enchant_value = _diceGrade;
    _diceManager->SetupDice(*_stage, *player);
  }
  if (_mapId != _cachedMapId && tables.GetMapBaseInfo(_mapId)) prepareMap();
}

// --- bouncing ----------------------------------------------------------------------------------------------

namespace {

const engine::ComponentClass<DiceBounceGenerator> bouncing{
    "DiceBounceGenerator", {{"PlayBounceEffect", &DiceBounceGenerator::PlayBounceEffect}}};

void showAll(const std::vector<std::string>& effects, engine::Vec3 place) {
  for (const std::string& one : effects)
    if (const auto effect = engine::assets::instantiate(one)) effect->setWorldPosition(place);
}

// "DICE_red" is "red".
std::string shortName(const std::string& prefab) {
  std::string name = data::lowerCase(std::string_view(prefab).substr(prefab.rfind('/') + 1));
  return name.substr(name.find('_') + 1);
}

}  // namespace

void DiceBounceGenerator::fields(engine::FieldVisitor& f) {
  f("playerType", playerType), f("dicePrefab", dicePrefab), f("bounceEffectA", bounceEffectA);
  f("bounceEffectB", bounceEffectB), f("fullScrEffect", fullScrEffect), f("tailEffect", tailEffect);
}

void DiceBounceGenerator::created() {
  _diceGo = engine::assets::instantiate(dicePrefab, &object());
  if (!_diceGo) return engine::logError("there is no die " + dicePrefab);
  _diceGo->setSiblingIndex(0);
  for (const std::string& tail : tailEffect) engine::assets::instantiate(tail, _diceGo.get());
  if (const auto parent = object().parent()) _dicePos = parent->position();
}

void DiceBounceGenerator::PlayBounceEffect(std::string bounceType) {
  if (!_diceGo) return;
  if (bounceType == "1") showAll(bounceEffectA, _diceGo->worldPosition());
  if (bounceType == "2") showAll(bounceEffectB, _diceGo->worldPosition());
}

void DiceBounceGenerator::enabled() {
  if (_diceGo) start(bounce(), "bounce");
}

engine::Routine DiceBounceGenerator::bounce() {
  using engine::random::range;
  if (const auto parent = object().parent())
    parent->setPosition({_dicePos.x + range(-0.1f, 0.1f), 0, _dicePos.z + range(-0.2f, 0.2f)});
  _face = range(1, 7);
  const int way = range(1, 5), player = static_cast<int>(playerType) + 1;
  _clipName = "dice_" + std::to_string(player) + "_0" + std::to_string(way);
  _diceAniClipName = "anim_dice_" + shortName(dicePrefab) + '_' + std::to_string(_face);
  engine::log(_diceAniClipName);
  showAll(fullScrEffect, {});

  if (object().name() == "dice_Tr2") {  // the second die follows the first
    constexpr double later = 0.2;
    _diceGo->setActive(false);
    co_await engine::seconds(later);
    _diceGo->setActive(true);
  }
  if (!_diceGo->inChildren<NoneRotateDice>(true))
    _diceGo->setAngles(DiceManager::GetRotationForDiceNum(_face));
  if (const auto clips = object().get<engine::ClipPlayer>()) clips->play(_clipName);
  const auto number = util::FindChildRecursive(object(), "dice_anim", true);
  if (const auto clips = number ? number->get<engine::ClipPlayer>() : nullptr) clips->play(_diceAniClipName);
}

}  // namespace devtools
