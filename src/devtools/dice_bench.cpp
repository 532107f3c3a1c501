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
#include "engine/text_parts.h"
#include "engine/world.h"
#include "match/board/match_stage.h"
#include "match/pieces/dice_manager.h"
#include "match/pieces/roll_button.h"
#include "ui/find.h"
#include "ui/item_models.h"
#include "widgets/listener.h"

namespace devtools {

using engine::Object;
using engine::Ref;

namespace {

const engine::ComponentClass<TestThrowDice> throwing{
    "TestThrowDice",
    {{"PressRoll", &TestThrowDice::PressRoll}, {"ReleaseRoll", &TestThrowDice::ReleaseRoll}}};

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

// --- throwing

void TestThrowDice::fields(engine::FieldVisitor& f) {
  f("_diceId", _diceId);
  f("_diceGrade", _diceGrade);
  f("_mapId", _mapId);
  f("_velocity", _velocity);
  f("_waitTime", _waitTime);
  f("_diceNumber", _diceNumber);
}

void TestThrowDice::created() {
  global().currentScene = GameGlobal::SCENE::SCENE_GAME;
  global().RoomSetting(Define::PLAY_TYPE::PLAY_TYPE_FREE_INDIVIDUAL_2, _mapId, 1,
                       Define::ROOM_STATE::ROOM_STATE_PLAY);
  global().ownRecords().OwnerInfo.accountSeq = global().ownRecords().account_Seq = playerId;

  Object& match = Object::create("MainMessage");
  match.add<ingame_main>().CurrentMyPlayerID = playerId;
  stage_ = match.add<MatchStage>();
  stage_->_particleEffectRoot = Object::create("ParticleEffectRoot");
  diceManager_ = object().add<DiceManager>();
  prepareMap();
  prepareButton();
  preparePlayer();
  showButton(true);
}

void TestThrowDice::prepareMap() {
  ingame_main& main = *stage_->object().get<ingame_main>();
  ROOM_INFO room = global().RoomInfo;
  room.mapID = _mapId;
  global().beginMatch(room, global().Users);
  main.LoadMapRows();
  if (background_) background_->destroy();
  background_ = engine::assets::instantiate("Prefab/" + main._mapBaseInfo->bgPrefabPath.str());
  cachedMapId_ = _mapId;
  if (!background_) return;
  background_->setWorldPosition({0, 0, 3});
  const MAP_SKIN_INFO* const skin = tables().GetMapSkinBGMInfo(_mapId);
  const auto picture = util::GetComponent<engine::SpriteRenderer>(*background_, "background", true);
  if (!skin || !picture) return;
  if (const auto sprite = engine::assets::sprite("Sprite/" + skin->mapBGImageName.str()))
    picture->setSprite(sprite);
}

void TestThrowDice::prepareButton() {
  const auto screen = engine::World::current().find("UIRoot")->find("AnchorBottom");
  rollButton_ = engine::assets::instantiate("Prefab/" + stage_->main()._mapBaseInfo->rollBtnPrefabPath.str(),
                                            screen.get());
  if (!rollButton_) return engine::logError("The map has no roll button.");
  lockObj_ = util::FindChildRecursive(*rollButton_, "lock_roll");
  if (lockObj_) lockObj_->setActive(false);
  for (const char* mode : UIMessageRollBTN::kinds) {
    const auto root = rollButton_->find(mode);
    if (!root) continue;
    if (mode == std::string_view("triple") || mode == std::string_view("single")) {
      std::string effect = mode;
      effect.front() = static_cast<char>(std::toupper(effect.front()));
      engine::assets::instantiate("Effect/Prefab/skill/eff_skill_" + effect, root.get());
    }
    buttons_.push_back({root, root->find("btn_roll"), RollGauge(*root)});
    if (const auto& button = buttons_.back().button)
      widget::Listener::of(*button).press.set(
          [this](Object&, bool down) {
            if (down)
              PressRoll();
            else
              ReleaseRoll();
          },
          this);
  }
  for (const char* change : {"btn_select_dis", "btn_select_main", "btn_select_second"})
    if (const auto part = rollButton_->findDeep(change)) part->setActive(false);
}

void TestThrowDice::preparePlayer() {
  global().UserAccountSetting(0, playerId);
  USER_ITEM_DICE& dice = global().Users.at(0)->_equipInfo->dice;
  dice.iteminfo_dice_ID = _diceId;
  dice.enchant_value = _diceGrade;
  ingame_main& main = *stage_->object().get<ingame_main>();
  main._players.push_back(std::make_unique<Player>(main, global().Users.at(0)));
  diceManager_->SetupDice(*stage_, *main._players.back());
}

void TestThrowDice::showButton(bool on) {
  constexpr size_t mode = UIMessageRollBTN::BTN_TYPE::DOUBLE;
  if (!rollButton_) return;
  for (size_t i = 0; i < buttons_.size(); ++i) buttons_[i].root->setActive(i == mode);
  if (mode < buttons_.size()) current_ = buttons_[mode];
  rollPress_ = false;
  current_.gauge.clear();
  put(*rollButton_, normal);
  rollButton_->setActive(on);
}

float TestThrowDice::gauge() const { return current_.gauge.bar ? current_.gauge.bar->value() : 0; }

void TestThrowDice::PressRoll() {
  if (rollPress_ || isThrow_ || !current_.gauge.bar || (lockObj_ && lockObj_->active())) return;
  put(*rollButton_, clicked);
  rollPress_ = true;
  current_.gauge.begin();
}

void TestThrowDice::update() {
  if (!rollPress_) return;
  if (widget::Events::get().lastHit() != current_.button) return cancel();
  current_.gauge.run(_velocity);
}

void TestThrowDice::cancel() {
  SoundManager::StopEffect();
  rollPress_ = false;
  put(*rollButton_, normal);
  current_.gauge.clear();
}

void TestThrowDice::ReleaseRoll() {
  if (!rollPress_) return;
  SoundManager::StopEffect();
  rollPress_ = false;
  start(throwDice(), "throwDice");
}

engine::Routine TestThrowDice::throwDice() {
  isThrow_ = true;
  showButton(false);
  const Player& player = stage_->main().ExpectPlayer(playerId);
  diceManager_->ThrowDice(player, 0, player.EquipInfo().dice.iteminfo_dice_ID,
                          {_diceNumber.Dice1, _diceNumber.Dice2, 0});
  co_await engine::seconds(_waitTime);
  showButton(true);
  isThrow_ = false;
  applyChanges();
}

void TestThrowDice::fieldsChanged() {
  if (stage_ && !isThrow_) applyChanges();
}

void TestThrowDice::applyChanges() {
  Player* const player = stage_->object().get<ingame_main>()->GetPlayer(playerId);
  if (!player) return;
  USER_ITEM_DICE& dice = player->EquipInfo().dice;
  const bool isOther = dice.iteminfo_dice_ID != _diceId || dice.enchant_value != _diceGrade;
  if (isOther && tables()._itemDiceMap.contains(_diceId)) {
    dice.iteminfo_dice_ID = _diceId;
    dice.enchant_value = _diceGrade;
    diceManager_->SetupDice(*stage_, *player);
  }
  if (_mapId != cachedMapId_ && tables().GetMapBaseInfo(_mapId)) prepareMap();
}

// --- bouncing

namespace {

const engine::ComponentClass<DiceBounceGenerator> bouncing{
    "DiceBounceGenerator", {{"PlayBounceEffect", &DiceBounceGenerator::PlayBounceEffect}}};

void showAll(const std::vector<std::string>& effects, engine::Vec3 place) {
  for (const std::string& one : effects)
    if (const auto effect = engine::assets::instantiate(one)) effect->setWorldPosition(place);
}

// "DICE_red" is "red".
std::string shortName(const std::string& prefab) {
  std::string name = data::lowerCase(engine::lastPart(prefab));
  return name.substr(name.find('_') + 1);
}

}  // namespace

void DiceBounceGenerator::fields(engine::FieldVisitor& f) {
  f("playerType", playerType);
  f("dicePrefab", dicePrefab);
  f("bounceEffectA", bounceEffectA);
  f("bounceEffectB", bounceEffectB);
  f("fullScrEffect", fullScrEffect);
  f("tailEffect", tailEffect);
}

void DiceBounceGenerator::created() {
  diceGo_ = engine::assets::instantiate(dicePrefab, &object());
  if (!diceGo_) return engine::logError("there is no die " + dicePrefab);
  diceGo_->setSiblingIndex(0);
  for (const std::string& tail : tailEffect) engine::assets::instantiate(tail, diceGo_.get());
  if (const auto parent = object().parent()) dicePos_ = parent->position();
}

void DiceBounceGenerator::PlayBounceEffect(std::string bounceType) {
  if (!diceGo_) return;
  if (bounceType == "1") showAll(bounceEffectA, diceGo_->worldPosition());
  if (bounceType == "2") showAll(bounceEffectB, diceGo_->worldPosition());
}

std::string DiceBounceGenerator::clipOf(PlayerType player, int way, std::string_view prefix) {
  return std::string(prefix) + std::to_string(static_cast<int>(player) + 1) + "_0" + std::to_string(way);
}

void DiceBounceGenerator::enabled() {
  if (diceGo_) start(bounce(), "bounce");
}

engine::Routine DiceBounceGenerator::bounce() {
  using engine::random::range;
  if (const auto parent = object().parent())
    parent->setPosition({dicePos_.x + range(-0.1f, 0.1f), 0, dicePos_.z + range(-0.2f, 0.2f)});
  face_ = range(1, 7);
  clipName_ = clipOf(playerType, range(1, ways + 1));
  diceAniClipName_ = "anim_dice_" + shortName(dicePrefab) + '_' + std::to_string(face_);
  engine::log(diceAniClipName_);
  showAll(fullScrEffect, {});

  if (object().name() == "dice_Tr2") {  // the second die follows the first
    constexpr double later = 0.2;
    diceGo_->setActive(false);
    co_await engine::seconds(later);
    diceGo_->setActive(true);
  }
  if (!diceGo_->inChildren<NoneRotateDice>(true))
    diceGo_->setAngles(DiceManager::GetRotationForDiceNum(face_));
  if (const auto clips = object().get<engine::ClipPlayer>()) clips->play(clipName_);
  const auto number = util::FindChildRecursive(object(), "dice_anim", true);
  if (const auto clips = number ? number->get<engine::ClipPlayer>() : nullptr) clips->play(diceAniClipName_);
}

}  // namespace devtools
