/*
 * Builds sets of three dice ahead of time and plays throws with them, over several frames. The
 * sets are kept by the place of a player's panel, so SetupDice has to run for a place before
 * ThrowDice finds anything there. ThrowDice only chooses faces, landing places, clips and delays;
 * update counts the delays down, starts each die through Throw and puts the dice away when their
 * display time is over. While a die rolls, its clip calls PlayBounceEffect, whose effects gather
 * under one particle root that all places share.
 */
#include "match/pieces/dice_manager.h"

#include <boost/algorithm/string/erase.hpp>

#include "core/game_state.h"
#include "core/graphics.h"
#include "core/sound_manager.h"
#include "data/records/rows_dice.h"
#include "data/records/user_equip.h"
#include "data/tables/data_manager.h"
#include "data/tables/ui_define.h"
#include "engine/assets.h"
#include "engine/random.h"
#include "engine/world.h"
#include "match/board/match_stage.h"
#include "match/core/story_match.h"
#include "text/format.h"
#include "ui/awaited_motions.h"
#include "ui/board_sounds.h"
#include "ui/item_models.h"

using engine::ClipPlayer;
using engine::Object;
using engine::Ref;
using engine::Vec3;

namespace {

const engine::ComponentClass<DiceManager> manager{"DiceManager"};
const engine::ComponentClass<MirrorScaleByPosition> mirror{"MirrorScaleByPosition"};
// The method is registered under its name because the clips of a throw call it by that name.
const engine::ComponentClass<DiceBounceEffect> bounce{
    "DiceBounceEffect", {{"PlayBounceEffect", &DiceBounceEffect::PlayBounceEffect}}};

constexpr std::string_view clips = "Effect/anim/";
constexpr float betweenDice = 0.2f;  // in seconds

// Dice without a row of their own for models are named after their picture in the shop.
std::string modelName(const ITEM_DICE& dice, const DICE_PREFAB_DATA* row) {
  if (row) return row->prefabName[0].str();
  return boost::erase_all_copy(dice.prefabName.str(), "/icon_group/img_shop/");
}

// An empty result stands for no effect, be it that the name is empty, is "-1" or has no template.
// Callers therefore need to test only for emptiness.
std::string effectPath(std::string_view name) {
  const std::string path = std::string(util::diceEffects).append(name);
  return !name.empty() && name != "-1" && engine::assets::hasTemplate(path) ? path : std::string();
}

template <size_t count>
std::string_view atLevel(const std::array<data::Text<32>, count>& names, int64_t level) {
  // A level outside the table gives an empty name: with 3 names, levels 0 to 2 are found, while -1
  // and 3 give nothing.
  return level >= 0 && level < static_cast<int64_t>(count) ? names[level].view() : std::string_view();
}

void speedUp(ClipPlayer& player, std::string_view clip) {
  // This multiplies the speed the clip has, so it may run only once for each added clip: at a
  // factor of 1.5 a second call would make it 2.25.
  player.state(clip)->speed *= DiceManager::ADDITIONAL_DICE_SPEED();
}

bool addClip(ClipPlayer& player, const std::string& name) {
  const auto clip = engine::assets::clip(std::string(clips) + name);
  if (!clip) return false;
  player.add(clip, name);
  speedUp(player, name);
  return true;
}

}  // namespace

// Flips relative to the present scale, so a second call with a positive value would turn the part
// back.
void MirrorScaleByPosition::MirrorScale(float pivotValue) {
  const Vec3 scale = object().scale();
  if (pivotValue > 0) object().setScale({-scale.x, scale.y, scale.z});
}

void DiceBounceEffect::PlayBounceEffect(std::string bounce_index) {
  const int number = engine::random::range(0, bounceSounds);
  // The count is passed before it goes up, so the first bounce after a throw is number 0; Throw
  // resets it.
  playBounce("Sound/" + _Bounce_Sound + std::to_string(number), bounces++, Dice_Index);
  std::string path;
  if (bounce_index == "1") path = _Bounce_Effect[0];
  if (bounce_index == "2") path = _Bounce_Effect[1];
  // With a kind other than "1" or "2", or a kind without a template, the bounce is only heard.
  if (path.empty() || !_Particle_Root) return;
  const auto effect = engine::assets::instantiate(path, _Particle_Root.get());
  if (!effect) return;
  effect->setName("BounceEF_" + std::to_string(Player_Index) + "_" + std::to_string(Dice_Index));
  effect->setWorldPosition(object().worldPosition() + Vec3(0, 0, -0.1f));
  for (const auto& part : effect->allInChildren<MirrorScaleByPosition>(false))
    part->MirrorScale(object().worldPosition().x);
}

// --- the dice of a player

struct DiceManager::Die {
  Ref<Object> root, model;
  Ref<ClipPlayer> throwing, shadow, number;  // "dice_Tr", "dice_Tr_shadow", "dice_anim"
  // 0 means that this die takes no part in the throw.
  int32_t face = 0;
  // Above 0 only while the die waits for its start; update takes 0 or less as started or not
  // thrown.
  float delay = 0;  // until it starts
  std::string throwClip, shadowClip;
};

struct DiceManager::cDiceObject {
  const ITEM_DICE* info = nullptr;
  std::string model, shadowModel;  // templates
  std::array<Die, 3> dice;
  std::vector<std::string> throwClips;
  std::string shadowSuffix, tailEffect, swingSound;
  std::array<std::string, 2> bounceEffects;
  Ref<Object> throwEffect;
  bool turnsToFace = true;
  // Set by ThrowDice and cleared by HideDice; update passes over sets without it.
  bool isThrown = false;
  bool isHeard = false;  // the swing is heard once for all dice of a throw
  // Runs from ThrowDice on, so the waiting time of the later dice counts too.
  float displayTime = 0;
};

float DiceManager::ADDITIONAL_DICE_SPEED() {
  // The lower bound of 1 keeps dice from slowing down and DICE_DISPLAYTIME from dividing by 0. A
  // table value of 2 shows the dice for 1.75 seconds instead of 3.5.
  return std::max(1.0f, tables().GetUiDefineFloatValue(UIDefine::THROW_DICE_SPEED));
}

Vec3 DiceManager::GetRotationForDiceNum(int32_t face) {
  // Indexed by the face itself, so entry 0 is only a filler; face 1 needs no turn.
  constexpr Vec3 turned[] = {{}, {}, {-90, 0, 0}, {0, -90, 0}, {0, 90, 0}, {90, 0, 0}, {180, 0, 0}};
  return face >= 1 && face <= 6 ? turned[face] : Vec3();
}

void DiceManager::created() {
  const auto root = engine::World::current().find("DiceRoot");
  Object* parent = root ? root.get() : &object();
  diceList_ = Object::create("DiceList", parent);
  diceList_->setAngles({-45, 0, 0});
  // Beside the dice list and not in it, so that effects do not take over its tilt of -45 degrees.
  particleRoot_ = Object::create("ParticleRoot", parent);
}

void DiceManager::destroyed() {
  // Both may hang under DiceRoot, which does not belong to this component, so they would not go
  // away along with it.
  for (const auto& made : {diceList_, particleRoot_})
    if (made) made->destroy();
}

void DiceManager::SetupDice(const MatchStage& stage, const Player& player) {
  const int32_t place = stage.GetHUDIndex(player.PlayerID());
  const USER_EQUIP_INFO& equip = player.EquipInfo();
  // Has to come before the assignment below, after which HideDice can no longer reach the old set.
  HideDice(place);  // the dice that are replaced
  diceObjectList_[place] = SetupMainDice(stage, place, equip.dice);
  if (equip.secondDice.iteminfo_dice_ID > 0)
    secondDiceObjectList_[place] = SetupMainDice(stage, place, equip.secondDice);
  // makeDie does not switch the new dice off, so they are put away here until a throw.
  HideDice(place);
}

std::shared_ptr<DiceManager::cDiceObject> DiceManager::SetupMainDice(const MatchStage& stage,
                                                                     int32_t hudIndex,
                                                                     const USER_ITEM_DICE& dice) {
  std::shared_ptr<cDiceObject> set(new cDiceObject);
  set->info = tables()._itemDiceMap.find(dice.iteminfo_dice_ID);
  // Unknown dice fall back to row 1. Without that row too, the set is returned without info and
  // without roots, which is why ThrowDice and HideDice check the root of each die.
  if (!set->info) set->info = tables()._itemDiceMap.find(1);
  if (!set->info) return set;

  const DICE_PREFAB_DATA* prefab = tables().GetDicePrefab(set->info->itemInfoID);
  const auto [model, isCommon] = util::GetDiceResourceObject(modelName(*set->info, prefab));
  const DICE_EFFECT* effect = tables().GetDiceEffect(set->info->itemInfoID, isCommon);
  set->model = model;
  set->swingSound = set->info->swingSoundName.str();
  // With low graphics the names of shadow and effects stay empty, and later steps take that as
  // none. The clips of the throw are still added below.
  if (options::graphics.get() != options::Graphics::low) {
    if (prefab && !prefab->shadowPrefabName.empty())
      set->shadowModel = util::GetDiceShadowResourceObject(prefab->shadowPrefabName.view());
    if (effect) addEffects(*set, stage, *effect, isCommon, dice.enchant_value);
  }
  // Comes after the effects, because makeDie copies the bounce templates and the shadow model from
  // the set into each die.
  for (int i = 0; i < std::ssize(set->dice); ++i) {
    makeDie(*set, hudIndex, i);
    if (effect) addThrowClips(*set, set->dice[i], hudIndex, *effect);
  }
  return set;
}

void DiceManager::addEffects(cDiceObject& set, const MatchStage& stage, const DICE_EFFECT& effect,
                             bool isCommon, int64_t level) {
  set.shadowSuffix = effect.shadowAnimationNameSuffix.str();
  set.tailEffect = effectPath(atLevel(effect.tailEffectName, level));
  set.bounceEffects[1] = effectPath(atLevel(effect.bounceEffectName, level));
  const std::string first = util::GetDiceRollBounceEffectPrefab(set.info->itemInfoID, isCommon);
  // The effect for bounces of kind "1" has no level of its own, but is used only where the level
  // names a bounce effect.
  if (!atLevel(effect.bounceEffectName, level).empty() && engine::assets::hasTemplate(first))
    set.bounceEffects[0] = first;

  const std::string thrown(atLevel(effect.throwEffectName, level));
  // No name or "-1" is an ordinary case and passes silently; a name whose template is missing is
  // logged.
  if (thrown.empty() || thrown == "-1") return;
  const std::string path = effectPath(thrown);
  if (path.empty()) return engine::logError("SetupMainDice throwEffect " + thrown + " is nothing resource");
  set.throwEffect = engine::assets::instantiate(path, stage._particleEffectRoot.get());
  if (!set.throwEffect) return engine::logError("SetupMainDice throwEffect " + thrown + " is nothing null");
  set.throwEffect->setActive(false);
}

void DiceManager::makeDie(cDiceObject& set, int32_t hudIndex, int32_t index) const {
  Die& die = set.dice[index];
  const std::string name = std::to_string(hudIndex) + "_Player_Dice" + std::to_string(index + 1);
  die.root = Object::create(name, diceList_.get());
  Object& body = Object::create("dice_Tr", die.root.get());
  Object& shade = Object::create("dice_Tr_shadow", die.root.get());
  die.throwing = body.add<ClipPlayer>();
  die.shadow = shade.add<ClipPlayer>();
  die.model = engine::assets::instantiate(set.model, &body);
  if (!set.shadowModel.empty()) engine::assets::instantiate(set.shadowModel, &shade);
  if (die.model) {
    // The first die decides for the whole set whether models are turned to their face.
    if (index == 0) set.turnsToFace = !die.model->inChildren<NoneRotateDice>(true);
    const auto number = die.model->findDeep("dice_anim");
    die.number = number ? number->get<ClipPlayer>() : nullptr;
    if (die.number)
      for (const auto& state : die.number->states()) state->speed *= ADDITIONAL_DICE_SPEED();
  }
  auto& bounces = body.add<DiceBounceEffect>();
  bounces._Particle_Root = particleRoot_;
  bounces._Bounce_Effect = set.bounceEffects;
  bounces._Bounce_Sound = set.info->boundSoundName.str();
  bounces.Player_Index = hudIndex;
  bounces.Dice_Index = index;
  // Done last, so that body, shadow and models are already there to be put on the layer.
  die.root->setLayer(engine::layerByName("Dice"), true);
}

// Each panel's dice fly in by clips of their own.
void DiceManager::addThrowClips(cDiceObject& set, const Die& die, int32_t hudIndex,
                                const DICE_EFFECT& effect) {
  // Runs once for each die of the set; without clearing, every name would be listed three times.
  set.throwClips.clear();
  constexpr int32_t mostClips = 99;  // their names have two digits
  for (int clip = 1; clip <= std::min(effect.animationCount, mostClips); ++clip) {
    // For place 0 and clip 3 the name is the prefix followed by "1_03".
    const std::string name =
        text::format("{0}{1}_{2:D2}", effect.animationNamePrefix.view(), hudIndex + 1, clip);
    // Only clips that could be loaded are listed, so a throw never draws a missing one.
    if (addClip(*die.throwing, name)) set.throwClips.push_back(name);
    if (!set.shadowSuffix.empty()) addClip(*die.shadow, name + set.shadowSuffix);
  }
}

// --- a throw

Vec3 DiceManager::GetEndPos(size_t index, size_t count) {
  // Each coordinate strays by up to 0.1 so that no two throws land quite alike. The fixed parts
  // keep dice apart: two dice lie around (-0.2, -0.2) and (0.2, 0) in x and z.
  const auto about = [](float place) { return place + engine::random::range(-0.1f, 0.1f); };
  if (index == 2) return {about(-0.05f), 0, about(0.3f)};
  if (index == 1) return count == 2 ? Vec3(about(0.2f), 0, about(0)) : Vec3(about(0.3f), 0, about(-0.05f));
  if (count == 1) return {about(0), 0, about(0.1f)};
  return count == 2 ? Vec3(about(-0.2f), 0, about(-0.2f)) : Vec3(about(-0.25f), 0, about(-0.25f));
}

void DiceManager::ThrowDice(const Player& pl, int32_t playerIndex, int32_t diceId,
                            std::array<int32_t, 3> faces) {
  const USER_EQUIP_INFO& equip = pl.EquipInfo();
  const bool isMain = diceId == equip.dice.iteminfo_dice_ID;
  const bool isSecond = !isMain && diceId > 0 && diceId == equip.secondDice.iteminfo_dice_ID;
  // Dice that the player has not equipped are refused, except in the tutorial, where the main set
  // stands in for them.
  if (!isMain && !isSecond && !gameState<StoryMatch>().isTutorial)
    return engine::logError("diceObject == null id:" + std::to_string(diceId));
  const Sets& sets = isSecond ? secondDiceObjectList_ : diceObjectList_;
  const auto found = sets.find(playerIndex);
  if (found == sets.end()) return;

  cDiceObject& set = *found->second;
  HideDice(set);  // those of the last throw may still lie there
  set.isThrown = true;
  set.isHeard = false;
  set.displayTime = 0;
  if (set.throwEffect) util::DelayDeactiveByEffectAlive(set.throwEffect);
  const size_t count = std::ranges::count_if(faces, [](int32_t face) { return face > 0; });
  std::vector<std::string> ways = set.throwClips;  // each die takes another one, while there are any
  for (size_t i = 0; i < faces.size(); ++i) {
    Die& die = set.dice[i];
    die.face = faces[i];
    die.delay = 0;
    if (die.face <= 0 || !die.root) continue;
    // The dice start after 0.001, 0.201 and 0.401 seconds. The small extra matters for the first
    // one, since update would never start a die with a delay of 0.
    die.delay = static_cast<float>(i) * betweenDice + 0.001f;
    // With fewer clips than dice the choice starts over: of two clips, the third die may draw
    // either again.
    if (ways.empty()) ways = set.throwClips;
    if (!ways.empty()) {
      const auto way = ways.begin() + engine::random::range(0, static_cast<int>(ways.size()));
      die.throwClip = *way;
      die.shadowClip = set.shadowSuffix.empty() ? std::string() : *way + set.shadowSuffix;
      ways.erase(way);
    }
    die.root->setActive(true);
    die.root->setPosition(GetEndPos(i, count));
    // The root is already active, so body and shadow stay off until Throw, or a waiting die would
    // be seen lying there.
    die.throwing->object().setActive(false);
    die.shadow->object().setActive(false);
  }
}

void DiceManager::update() {
  for (const Sets* sets : {&diceObjectList_, &secondDiceObjectList_})
    for (const auto& [place, set] : *sets) {
      if (!set->isThrown) continue;
      const float passed = engine::World::current().time.frame;
      for (Die& die : set->dice) {
        // Each die starts once, as its delay is 0 or less from then on. A frame longer than 0.401
        // seconds starts all three together.
        if (die.delay <= 0) continue;
        die.delay -= passed;
        if (die.delay <= 0) Throw(*set, die);
      }
      set->displayTime += passed;
      // Puts away both sets of this place. It changes only the sets and not the maps, so the loop
      // over them can go on.
      if (set->displayTime >= DICE_DISPLAYTIME()) HideDice(place);
    }
}

void DiceManager::Throw(cDiceObject& dice, Die& die) {
  Object& body = die.throwing->object();
  body.setActive(true);
  die.shadow->object().setActive(true);
  // The model is turned inside the body that the clip moves, so one clip serves for all six faces.
  if (dice.turnsToFace && die.model) die.model->setAngles(GetRotationForDiceNum(die.face));
  die.throwing->play(die.throwClip);
  die.shadow->play(die.shadowClip);
  if (die.number) {
    die.number->replay(text::format("anim_dice_{0:D2}_{1}", dice.info->itemInfoID, die.face));
  }
  // A tail left from an earlier throw goes at once, so that the name belongs to the new one alone.
  if (const auto tail = body.find("TailEF")) tail->destroyNow();
  if (!dice.tailEffect.empty())
    if (const auto tail = engine::assets::instantiate(dice.tailEffect, &body)) tail->setName("TailEF");
  if (const auto bounces = body.get<DiceBounceEffect>()) bounces->bounces = 0;
  // The flag belongs to the set, so the first die that starts makes the sound and the others stay
  // silent.
  if (!dice.isHeard) SoundManager::PlayEffect(dice.swingSound);
  dice.isHeard = true;
}

void DiceManager::HideDice(int32_t playerIndex) {
  for (const Sets* sets : {&diceObjectList_, &secondDiceObjectList_})
    if (const auto found = sets->find(playerIndex); found != sets->end()) HideDice(*found->second);
  while (particleRoot_ && particleRoot_->childCount() > 0) particleRoot_->child(0).destroyNow();
}

// Also true while thrown dice still wait for their delay, as the flag is set at the start of
// ThrowDice.
bool DiceManager::areDiceShown() const {
  return std::ranges::any_of(std::array{&diceObjectList_, &secondDiceObjectList_}, [](const Sets* sets) {
    return std::ranges::any_of(*sets, [](const auto& set) { return set.second->isThrown; });
  });
}

void DiceManager::HideDice(cDiceObject& dice) {
  // Delays that are still running may stay as they are: update skips the set from here on, and
  // ThrowDice sets them anew. Hiding a set twice does no harm.
  dice.isThrown = false;
  if (dice.throwEffect) dice.throwEffect->setActive(false);
  for (Die& die : dice.dice) {
    if (!die.root) continue;
    die.throwing->stop();
    die.shadow->stop();
    if (const auto tail = die.throwing->object().find("TailEF")) tail->destroyNow();
    die.root->setActive(false);
  }
}
