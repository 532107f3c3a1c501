#include "match/buffs/lasting_looks.h"

#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "data/records/skill_type.h"
#include "engine/sprite_renderer.h"
#include "engine/text_parts.h"
#include "match/board/board_sides.h"
#include "match/board/match_stage.h"
#include "match/board/scenery.h"
#include "match/board/stage_parts.h"
#include "match/buffs/block_attacher.h"
#include "match/buffs/effect_paths.h"
#include "match/core/buff_kinds.h"
#include "match/core/told_buff.h"
#include "match/pieces/buff_effect_control.h"
#include "match/team_colors.h"
#include "text/format.h"
#include "ui/awaited_motions.h"
#include "ui/find.h"

using engine::Object;
using engine::Pending;
using engine::Ref;
using engine::Routine;

struct BuffOnBlock {
  MatchStage& stage;
  const BoardBlock& block;
  BUFF_INFO info;  // in takeOff() the buff's row in the tables, because the buff itself is gone
};

namespace {

using enum BUFF_TYPE::Type;
using enum LastingLook::Tint;

constexpr const char* charmOfWall = "Effect/Prefab/map/eff_skill_Charm_invoke_loop";

// --- special cases of single rows

void chooseTicket(LastingLook& look, const BuffOnBlock& buff) {
  const Player* trigger = buff.stage.main().GetPlayer(buff.info.triggerPlayerId);
  const bool isRed = trigger && GetCircusType(*trigger) == redCircus;
  look.effect = isRed ? "Effect/Prefab/map/eff_Circus_ticket_R" : "Effect/Prefab/map/eff_Circus_ticket_B";
  const auto place = partOfBlock(buff.stage, buff.block.Id(), "block_ani");
  for (const char* ticket : {"eff_Circus_ticket_R", "eff_Circus_ticket_B"}) showPart(place, ticket, false);
  if (!trigger) {
    look.effect.clear();
    look.name = "eff_Circus_ticket";
  }
}

// The block of the day shows its factor while it is free; then the toll's marker does, and the block glows.
void chooseToday(LastingLook& look, const BuffOnBlock& buff) {
  const std::string factor = look.name, glow = "block_loop_ani_withoutnumber";
  for (const std::string& part : {factor, glow}) showPart(buff.stage.GetRegion(buff.block.Id()), part, false);
  if (buff.block.Owner() == -1) return;
  look.effect = "Effect/Prefab/ingame/" + glow;
  look.mount = "";
  look.name = glow;
}

void chooseCandy(LastingLook& look, const BuffOnBlock& buff) {
  look.in = isLargeCandy(buff.info) ? "eff_candy_build_large" : "eff_candy_build_small";
  look.out = look.in + "_break";
}

void chooseBubble(LastingLook& look, const BuffOnBlock& buff) {
  if (isAboutToBurst(buff.info)) look.idle = tremblingBubble;
}

void showSpyOfColor(Object& spy, const BuffOnBlock& buff, bool isOn) {
  const auto figures = isOn ? util::Find(spy, "pivot") : nullptr;
  if (!figures) return;
  const std::string color = colorNameOf(buff.stage, buff.info.triggerPlayerId);
  for (size_t i = 0; i < figures->childCount(); ++i)
    figures->child(i).setActive(figures->child(i).name() == color);
}

void showSignal(Object& signal, const BuffOnBlock& buff, bool isOn) {
  if (!isOn) return;
  const bool isStronger = buff.info.buffType == BFT_GR4_RADIO_TRANSCEIVER_REINFORCE;
  showPart(signal, "idle", !isStronger);
  showPart(signal, "reinforceidle", isStronger);
}

// The concert's stage takes the place of a landmark.
void showConcert(Object& concert, const BuffOnBlock& buff, bool isOn) {
  const auto building = util::FindChildRecursive(*concert.parent(), "INGAME_OBJECT_BUILDING");
  if (building && buff.block.Grade() >= buff.block.MaxGrade()) building->setActive(!isOn);
  if (isOn) buff.stage.main().moment(ConcertIs{ConcertIs::ready});
}

void hideLures(Object& candy, const BuffOnBlock&, bool isOn) {
  if (!isOn) return;
  for (const char* lure : {smallCandyLure, largeCandyLure}) showPart(candy, lure, false);
}

// --- the table

std::vector<LastingLook> makeLooks() {
  const LastingLook bomb{.types = {BFT_ENEMY_BLACK_HOLE},
                         .effect = "Prefab/Map_Block/map_instance/adventure/INGAME_ADVENTURE_GIMMICK_BOOM",
                         .name = "BOOM",
                         .in = "ingame_adventure_gimmick_boom_in",
                         .out = "ingame_adventure_gimmick_boom_out"};
  LastingLook bombOfTheMap = bomb;
  bombOfTheMap.types = {BFT_BLACK_HOLE};
  bombOfTheMap.mount = "adventure_mount";

  // clang-format off
  return {
      // In a slot of the block: the next effect in that slot takes the place of this one.
      {{BFT_RECONSTRUCTION}, "eff_skill_Reconstruction", 1},
      {.types = {BFT_RESERVED_GET}, .effect = "eff_skill_SetNewStrongPoint_1", .slot = 1},
      {{BFT_MOVE_RANDOM_AT_ARRIVE}, "eff_skill_NavalBase_1", 1},
      {{BFT_MOVE_PRISON_AT_ARRIVE}, "eff_skill_NavyEnforcement_1", 1},
      {{BFT_LOSE_MONEY_AT_ARRIVE}, "eff_skill_CookieOfMelody_1", 1},
      {{BFT_OWNER_CHANGE}, "eff_skill_CowGameOfDuvev", 1},
      {{BFT_GROWTH_PANDA}, "eff_skill_GrowthPanda_1", 1},
      {{BFT_GROWTH_PANDA_UPDATE}, "eff_skill_GrowthPanda_3", 1},
      {.types = {BFT_SANDCASTLE}, .effect = "eff_skill_NeatlySandcastle_1", .slot = 1, .outIsAwaited = true,
       .farewell = "eff_skill_NeatlySandcastle_3"},
      {.types = {BFT_WALL}, .effect = "eff_skill_WailingWall", .slot = 1},
      {{BFT_CHARM_WALL, BFT_GAMEMAP_WALL}, "eff_skill_WailingWall", 3},
      {{BFT_ICE_BARRIER}, "eff_skill_IceBarrier_1", 1},
      {.types = {BFT_RESERVED_GET_2}, .effect = "eff_skill_RemotelyConquest_1", .slot = 1},
      {{BFT_MOVE_START_BLOCK_AT_ARRIVE}, "eff_skill_ExitOfPrison_1", 1},
      {{BFT_MOVE_TARGET_BLOCK_AT_ARRIVE}, "eff_skill_ExitOfPrison_2", 1},
      {.types = {BFT_CONCERT_TICKET}, .effect = "Effect/Prefab/map/eff_consert_ticket", .slot = 2,
       .tint = withBlock},
      {{BFT_MINI_BLACK_HOLE}, "eff_skill_SmallBlackhall", 1},
      {{BFT_WATCH_YOUR_STEP}, "eff_skill_Banana", 1},
      {{BFT_PASS_BLOCK_STEAL_BLOCK}, "eff_skill_Crow_1", 1},
      {.types = {BFT_PAPER_BLACK_HOLE_OTHER}, .effect = "eff_skill_SweetTrap_loop", .slot = 3,
       .outIsAwaited = true, .farewell = "eff_skill_SweetTrap_end", .farewellSlot = 3},
      {{BFT_THIEF_AREA}, "eff_skill_WailingThief", 1},
      {.types = {BFT_DEFENSE_STEAL_ON_CITY}, .effect = "eff_skill_tornado_idle", .slot = 1,
       .outIsAwaited = true, .farewell = "eff_skill_tornado_delete", .farewellSlot = 1},
      {.types = {BFT_SPELL_POWER, BFT_SPELL_POWER_DEFENSE_STEAL}, .effect = "eff_mana_field_idle", .slot = 1,
       .farewell = "eff_mana_field_delete", .farewellSlot = 1},
      {{BFT_STATUE_OF_MERMAID, BFT_STATUE_OF_MERMAID_AND_IMMUNITY}, "eff_skill_mermaid_idle", 1},
      {{BFT_MAGIC_DOOR}, "eff_skill_magicdoor_01", 1},

      // Parts of every city.
      {.types = {BFT_COLOR_MONOPOLY}, .name = "eff_color_monopoly"},
      {.types = {BFT_MONOPOLY_COLORFUL}, .name = "PI_Paint", .tint = withBlock},
      {.types = {BFT_INCREASE_TOLL_BY_TODAY_EFFECT}, .effect = "Effect/Prefab/ingame/block_loop_ani",
       .name = "today_effect", .adapt = chooseToday},

      // Things of skills and goods.
      {.types = {BFT_PASS_BLOCK_CURSE_CHARM, BFT_PASS_BLOCK_CURSE_CHARM_SKILL},
       .effect = "Effect/Prefab/map/eff_Charm_curse", .mount = "", .idle = "anim_charm_curse_idle"},
      {.types = {BFT_DEVIL_DOLL}, .effect = "Effect/Prefab/map/eff_devil_idle", .mount = ""},
      {.types = {BFT_SPY_INFILTRATION}, .effect = "eff_skill_spy", .in = "ani_skill_spy_in",
       .out = "ani_skill_spy_out", .inIsAwaited = true, .dress = showSpyOfColor},
      {.types = {BFT_MAGIC_CAP, BFT_MAGIC_CAP_MAX_TOLL}, .effect = "eff_skill_magicianhat_01",
       .name = "eff_skill_magicianhat", .tint = ofOnePlayer, .in = "magicianhat_in", .idle = "magicianhat_idle"},
      {.types = {BFT_NAUGHTY_CAT}, .effect = "eff_skill_NaughtyCat_01",
       .in = "eff_skill_NaughtyCat_in", .idle = "eff_skill_NaughtyCat_idle", .out = "eff_skill_NaughtyCat_out"},
      {.types = {BFT_RADIO_TRANSCEIVER, BFT_RADIO_TRANSCEIVER_REINFORCE}, .effect = "eff_skill_signal",
       .in = "setup", .dress = showSignal},
      {.types = {BFT_GR4_RADIO_TRANSCEIVER, BFT_GR4_RADIO_TRANSCEIVER_REINFORCE}, .effect = "eff_skill_signal_2",
       .in = "setup", .dress = showSignal},
      {.types = {statueBuffs.begin(), statueBuffs.end()}, .effect = "eff_skill_statues",
       .in = "eff_skill_Statues_in", .idle = "eff_skill_Statues_idle", .out = "eff_skill_Statues_out",
       .targetsPart = "pivot/Panda_03"},
      {.types = {trainerBuffs.begin(), trainerBuffs.end()}, .effect = "eff_skill_coach",
       .in = "eff_skill_coach_in", .idle = "eff_skill_coach_idle", .out = "eff_skill_coach_out",
       .targetsPart = "pivot/Coach_03"},
      {{BFT_BUNCH_OF_BANANAS}, "eff_skill_Bananas"},
      {.types = {BFT_MECHANIC_PANDA, BFT_MECHANIC_PANDA_FORCE}, .effect = "eff_skill_mecha_panda",
       .in = "eff_skill_mecha_panda_in", .idle = "eff_skill_mecha_panda_idle", .out = "eff_skill_mecha_panda_out"},
      {.types = {BFT_STRANGE_THIEF_AREA}, .effect = "eff_skill_WailingStrangethief"},
      {.types = {BFT_MYSTERIOUS_SPROUT, BFT_MYSTERIOUS_SPROUT_FORCE}, .effect = "eff_skill_sprout",
       .in = "eff_Skill_sprout_in", .idle = "eff_Skill_sprout_idle", .out = "eff_Skill_sprout_out"},
      {.types = {BFT_DAMAGE_AMPLIFIER}, .effect = "eff_skill_secret_weapon",
       .in = "eff_skill_secret_weapon_in", .out = "eff_skill_secret_weapon_out", .outIsAwaited = true},
      {.types = {BFT_FIRECRACKER, BFT_FIRECRACKER_FORCE}, .effect = "eff_skill_Firecracker", .tint = withBlock,
       .animated = "firecracker", .in = "eff_Skill_Firecracker_in", .idle = "eff_Skill_Firecracker_idle",
       .out = "eff_Skill_Firecracker_out", .inIsAwaited = true, .outIsAwaited = true},
      {.types = {BFT_SUCTION_PIPE}, .effect = "eff_goods_energy_pump", .tint = withBlock,
       .in = "eff_goods_energy_pump_in", .idle = "eff_goods_energy_pump_idle", .out = "eff_goods_energy_pump_out",
       .inIsAwaited = true, .outIsAwaited = true},

      // Things of the maps.
      {.types = {BFT_INCREASE_TOLL_BY_MOON}, .name = "block_mystery", .in = "ingame_block_mystery_supermoon_open",
       .out = "ingame_block_mystery_supermoon_close", .outIsAwaited = true},
      bombOfTheMap,
      bomb,
      {.types = {BFT_CONCERT}, .effect = "Prefab/Map_Block/map_instance/idol/INGAME_OBJECT_BUILDING_consert",
       .mount = "building_mount", .name = "CONCERT", .dress = showConcert},
      {{BFT_SUGAR_HIGH_CHOCO}, "Effect/Prefab/map/eff_sweety_block_choco"},
      {.types = {BFT_SUGAR_HIGH_CANDY}, .effect = "Prefab/Map_Block/map_instance/sweety/INGAME_OBJECT_BUILDING_CANDY",
       .mount = "building_mount", .name = "INGAME_SUGAR_HIGH_CANDY", .outIsAwaited = true,
       .adapt = chooseCandy, .dress = hideLures},
      {.types = {BFT_AQUA_BUBBLE}, .effect = "Effect/Prefab/map/eff_bubble_summon", .name = "BUBBLE",
       .in = "ani_bubble_summon", .inIsAwaited = true, .waitsForServer = true, .adapt = chooseBubble},
      {.types = {BFT_ICE, BFT_GR4_NIGHT}, .effect = "eff_skill_Frost_2", .name = "eff_skill_Frost",
       .waitsForServer = true},
      {.types = {BFT_CIRCUS_TICKET}, .effect = "Effect/Prefab/map/eff_Circus_ticket_R", .adapt = chooseTicket},
      {.types = {BFT_WEDDING_WALL}, .effect = "Prefab/ingame_wedding_favors", .animated = "main",
       .in = "wedding_favors_in", .out = "wedding_favors_out"},
  };
  // clang-format on
}

// --- reading it

LastingLook adapted(LastingLook look, const BuffOnBlock& buff) {
  if (look.adapt) look.adapt(look, buff);
  return look;
}

bool holdsOneOf(const BoardBlock& block, const LastingLook& look) {
  return std::ranges::any_of(look.types,
                             [&](int32_t type) { return block.GetBuffControl().GetBuffByType(type); });
}

Ref<Object> mountOf(const MatchStage& stage, int32_t blockId, const LastingLook& look) {
  const auto region = stage.GetRegion(blockId);
  return region && !look.mount.empty() ? region->findDeep(look.mount) : region;
}

Ref<Object> find(const MatchStage& stage, int32_t blockId, const LastingLook& look) {
  if (look.slot != LastingLook::ownObject) {
    const auto effects = stage.GetBlockEffect(blockId);
    return effects && effects->IsShown(look.slot, look.effect) ? effects->CurBuffEffect(look.slot) : nullptr;
  }
  const auto mount = mountOf(stage, blockId, look);
  return mount ? mount->find(look.objectName()) : nullptr;
}

Ref<Object> animatedPart(const Ref<Object>& thing, const LastingLook& look) {
  return !thing || look.animated.empty() ? thing : util::Find(*thing, look.animated);
}

// A charm glows around the wall that stands there already, or brings one.
Ref<Object> takeSlot(const LastingLook& look, const BuffOnBlock& buff) {
  const auto effects = buff.stage.GetBlockEffect(buff.block.Id());
  const bool isCharm = look.types.front() == BFT_CHARM_WALL;
  const int slot = isCharm && effects->IsShown(1, look.effect) ? 1 : look.slot;
  if (slot == look.slot)
    effects->StartBuffEffect(look.effect, slot,
                             {.bAutoClear = false, .useFullPath = isWholePath(look.effect)});
  if (isCharm) effects->StartSubBuffEffect(slot, charmOfWall, false);
  return effects->CurBuffEffect(slot);
}

void tint(Object& thing, const LastingLook& look, const BuffOnBlock& buff) {
  const int32_t color = buff.stage.GetColorIndex(buff.info.triggerPlayerId);
  if (look.tint == ofOnePlayer) {
    for (const auto& part : thing.allInChildren<ModifyColor>(true))
      if (const auto sprite = part->object().get<engine::SpriteRenderer>())
        sprite->color = part->_colors.at(color);
  } else if (!buff.stage.GetIngameCharacter(buff.info.triggerPlayerId)) {
    ClearTeamColor(thing);  // the map's own
  } else {
    ApplyTeamColor(thing, color, look.tint == withBlock && buff.block.IsDark);
    ApplyBuildingColor(thing, color);
  }
}

// Marks a thing that is leaving. The routine that hides the thing runs on this mark, so the thing stays when
// the mark is destroyed. Once the thing is hidden, by whomever, it has left.
struct Leaving : engine::Component {
  void disabled() override {
    object().setActive(false);  // also where something above it was hidden, and will be shown again
    destroyNow();
  }
};
const engine::ComponentClass<Leaving> registered{"LastingLookLeaving"};

Pending show(const LastingLook& row, const BuffOnBlock& buff, bool arrives) {
  const LastingLook look = adapted(row, buff);
  Ref<Object> thing;
  if (look.slot != LastingLook::ownObject) {
    thing = takeSlot(look, buff);
  } else if (const auto mount = mountOf(buff.stage, buff.block.Id(), look)) {
    thing = look.effect.empty() ? mount->find(look.name)
                                : childFrom(*mount, look.objectName(), look.templatePath());
  }
  if (!thing) return {};
  if (const auto leaving = thing->get<Leaving>()) leaving->destroyNow();
  thing->setActive(true);
  tint(*thing, look, buff);
  if (const auto part = look.targetsPart.empty() ? nullptr : util::Find(*thing, look.targetsPart))
    part->setActive(buff.stage.main().IsLocalPlayer(buff.info.targetPlayerId));
  if (look.dress) look.dress(*thing, buff, true);

  const auto part = animatedPart(thing, look);
  const auto clips = part ? part->get<engine::ClipPlayer>() : nullptr;
  if (!clips || (look.in.empty() && look.idle.empty())) return {};
  clips->stop();
  Pending come;
  if (arrives)
    come = clips->run(look.in);
  else
    clips->sample(look.in, lengthOf(part, {look.in}));
  if (!look.idle.empty()) clips->queue(look.idle);
  return look.inIsAwaited ? come : Pending();
}

Routine leave(Ref<Object> thing, Ref<Object> animated, std::string clip) {
  const auto clips = animated ? animated->get<engine::ClipPlayer>() : nullptr;
  // A cat that is shooting finishes first.
  co_await engine::until([&] { return !clips || !clips->playing(shootingCat); });
  if (clips) clips->stop();
  co_await util::WaitAnimation(clips, clip);
  thing->setActive(false);
}

// Waits until the cat that is leaving has gone.
Routine bringCatBack(MatchStage& stage, int32_t blockId, BUFF_INFO buff, Ref<Object> cat) {
  co_await engine::until([&] { return !cat || !cat->activeInHierarchy(); });
  co_await putOn(stage, blockId, BFT_NAUGHTY_CAT, buff);
}

Pending pullKnife(const MatchStage& stage, int32_t blockId, bool byServer) {
  auto& attacher = BlockBuffEffectAttacher::on(stage, blockId);
  const int32_t number = GetPirateSwordNumber(blockId);
  return attacher.ChangeBuffEffectAnimation(
      BFT_PIRATE_KNIFE, true, pirateSword(number),
      byServer ? text::format("ingame_roulette_sword{0}_out", number) : "");
}

}  // namespace

std::string pirateSword(int32_t number) { return "eff_roulette_sword" + std::to_string(number); }

std::string pirateBounce(int32_t blockId) {
  return "ingame_blocks_bounce_roulette_" + std::to_string(GetPirateSwordNumber(blockId));
}

std::string LastingLook::templatePath() const { return effectPath(effect); }

std::string LastingLook::objectName() const {
  return name.empty() ? std::string(engine::lastPart(effect)) : name;
}

std::span<const LastingLook> lastingLooks() {
  static const std::vector<LastingLook> looks = makeLooks();
  return looks;
}

const LastingLook* lookOfBuff(int32_t buffType) {
  for (const LastingLook& look : lastingLooks())
    if (std::ranges::count(look.types, buffType) != 0) return &look;
  return nullptr;
}

Pending putOn(MatchStage& stage, int32_t blockId, int32_t lookType, const BUFF_INFO& buff) {
  const BoardBlock& block = stage.main().ExpectBlock(blockId);
  if (!block.GetBuffControl().GetBuffByType(buff.buffType)) return {};
  if (lookType == BFT_PIRATE_KNIFE)  // each side of the board has its own sword
    return BlockBuffEffectAttacher::on(stage, blockId)
        .StartPirateKnifeBuffEffect(GetPirateSwordNumber(blockId));
  if (const auto cat = lookType == BFT_NAUGHTY_CAT ? standingOn(stage, blockId, lookType) : nullptr;
      cat && cat->get<Leaving>())
    return stage.start(bringCatBack(stage, blockId, buff, cat));
  const LastingLook* look = lookOfBuff(lookType);
  return look ? show(*look, {stage, block, buff}, true) : Pending();
}

bool guardsUnseen(const BUFF_INFO& buff) {
  return buff.buffType == BFT_DEFENSE_STEAL_ON_CITY && buff.causeType == SKILL_TYPE::ST_SPECIAL_GIFT;
}

void showLasting(MatchStage& stage, int32_t blockId, const BUFF_INFO& buff) {
  if (guardsUnseen(buff)) return;
  if (const LastingLook* look = lookOfBuff(buff.buffType))
    show(*look, {stage, stage.main().ExpectBlock(blockId), buff}, false);
  else if (buff.buffType == BFT_PIRATE_KNIFE)
    putOn(stage, blockId, buff.buffType, buff);
}

Pending takeOff(MatchStage& stage, int32_t blockId, int32_t buffType, bool byServer) {
  if (buffType == BFT_PIRATE_KNIFE) return pullKnife(stage, blockId, byServer);
  const BoardBlock& block = stage.main().ExpectBlock(blockId);
  const LastingLook* row = lookOfBuff(buffType);
  if (!row || holdsOneOf(block, *row)) return {};
  const BuffOnBlock buff{stage, block, buffOfType(buffType)};
  const LastingLook look = adapted(*row, buff);
  const Ref<Object> thing = find(stage, blockId, look);

  Pending gone;
  if (look.slot != LastingLook::ownObject) {
    const auto effects = stage.GetBlockEffect(blockId);
    if (thing) effects->ClearBuffEffect(look.slot);
    if (look.types.front() == BFT_CHARM_WALL) effects->StopSubBuffEffect(1, charmOfWall);
    if (byServer && !look.farewell.empty()) gone = effects->StartBuffEffect(look.farewell, look.farewellSlot);
  } else if (thing && thing->activeInHierarchy() && !thing->get<Leaving>()) {
    if (look.dress) look.dress(*thing, buff, false);
    gone = thing->add<Leaving>().start(leave(thing, animatedPart(thing, look), look.out));
  } else if (thing && !thing->activeInHierarchy()) {
    thing->setActive(false);
  }
  return look.outIsAwaited ? gone : Pending();
}

bool isCovered(const BoardBlock& block) {
  const auto& buffs = block.GetBuffControl()._attachedBuffInfoList;
  return std::ranges::find(buffs, BUFF_EFFECT_TYPE::BET_BLOCK_OVERWRITE, &BUFF_INFO::buffEffectType) !=
         buffs.end();
}

Ref<Object> standingOn(const MatchStage& stage, int32_t blockId, int32_t buffType) {
  const LastingLook* look = lookOfBuff(buffType);
  const Ref<Object> thing = look ? find(stage, blockId, *look) : nullptr;
  return thing && thing->active() ? thing : nullptr;
}

// --- what some looks do while they stand

bool isLargeCandy(const BUFF_INFO& candy) { return candy.additionalData > 0; }
bool isAboutToBurst(const BUFF_INFO& bubble) { return bubble.remainTurnCount == 1; }

void stir(const MatchStage& stage, int32_t blockId, int32_t buffType, std::string_view clip) {
  const Ref<Object> thing = standingOn(stage, blockId, buffType);
  if (!thing || thing->get<Leaving>()) return;
  const LastingLook& look = *lookOfBuff(buffType);
  playClips(animatedPart(thing, look), clip, {look.idle});
}

void melt(const MatchStage& stage, int32_t blockId, const std::string& effect) {
  const auto place = partOfBlock(stage, blockId, "block_ani");
  if (!place) return;
  showPart(place, lookOfBuff(BFT_ICE)->objectName(), false);
  util::DelayDeactiveByEffectAlive(childFrom(*place, "eff_skill_Frost_Post", effect), {}, true);
}

void PlayAnimationDevilDollAction(const MatchStage& stage, int32_t blockId) {
  playOnBlock(stage, blockId, "eff_devil_act", "Effect/Prefab/map/");
}

Pending PlayCrowBlockAnimation(const MatchStage& stage, int32_t blockId) {
  return stage.GetBlockEffect(blockId)->StartBuffEffect("eff_skill_Crow_2", 0,
                                                        {.aniStr = "eff_skill_Crow_fly"});
}

int32_t GetPirateSwordNumber(int32_t blockId) {
  if (blockId < 7) return 3;
  if (blockId < 13) return 4;
  return blockId < 19 ? 1 : 2;
}
