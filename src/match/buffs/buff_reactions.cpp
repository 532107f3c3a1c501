#include "match/buffs/buff_reactions.h"

#include "core/mlog.h"
#include "data/settings/global_so.h"
#include "engine/particles.h"
#include "match/board/block_buff_alert.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/buffs/effect_paths.h"
#include "match/buffs/lasting_looks.h"
#include "match/buffs/tames.h"
#include "match/buffs/trails.h"
#include "match/core/block_filters.h"
#include "match/core/causes.h"
#include "match/core/match_holds.h"
#include "match/core/match_rules.h"
#include "match/core/theme.h"
#include "match/core/theme_trait.h"
#include "match/effects/arrival_effects.h"
#include "match/effects/cause_effects.h"
#include "match/pieces/alert_control.h"
#include "match/pieces/buff_effect_control.h"
#include "match/pieces/ingame_character.h"
#include "match/popups/ingame_popup_manager.h"
#include "match/popups/match_toasts.h"
#include "ui/awaited_motions.h"

using engine::Pending;
using engine::Routine;

namespace {

using enum BUFF_TYPE::Type;
using enum SKILL_TYPE::Type;
using Step = BuffReaction::Step;
using Block = BoardBlock;

// --- steps that a single row needs

const blockBuff_control& buffsAt(const BuffArrival& buff) {
  return buff.stage.main().ExpectBlock(buff.blockId).GetBuffControl();
}

engine::Vec3 placeOf(const BuffArrival& buff) { return buff.stage.GetRegion(buff.blockId)->worldPosition(); }

// A mechanical panda raises the tolls of its master's blocks from where it stands.
Routine pandaSends(BuffArrival buff) {
  const ingame_main& main = buff.stage.main();
  MLog::Log(std::to_string(buff.info.causeID));  // the panda's block
  const Block* source = main.GetBlock(buff.info.causeID);
  if (!source) {
    playEffect(buff, {"eff_skill_Draw_Tollup"});
    co_return;
  }
  const auto isMasters = [&](int32_t type) {
    const BUFF_INFO* panda = source->GetBuffControl().GetBuffByType(type);
    return panda && panda->triggerPlayerId == main.ExpectBlock(buff.blockId).Owner();
  };
  if (isMasters(BFT_MECHANIC_PANDA) || isMasters(BFT_MECHANIC_PANDA_FORCE))
    Trails::of(buff.stage)
        .StartTrailEffect(buff.stage.GetRegion(source->Id())->worldPosition(), placeOf(buff),
                          "Effect/Prefab/eff_skill_mecha_panda_trail",
                          "Effect/Prefab/eff_skill_mecha_panda_block");
}

// Gifts fly from the box to every block of the player. Over when the last one has set off.
Routine sendGifts(MatchStage& stage, int64_t playerID, engine::Vec3 from) {
  for (const auto& block : stage.main()._blocks) {
    if (isThemePlace(*block) || block->IsEmpty() || block->Owner() != playerID) continue;
    co_await engine::seconds(betweenTrails);
    Trails::of(stage).StartTrailToBlockEffect(from, stage.GetRegion(block->Id())->worldPosition());
  }
}

Routine giftBoxActs(BuffArrival buff) {
  constexpr double sends = 0, holdsFast = 2, wardsOff = 3;  // the buff's value
  Tames& tames = Tames::of(buff.stage);
  const int64_t inside = buff.info.triggerPlayerId;
  const bool isHeldFast = buff.info.value == holdsFast;
  if (buff.info.value == sends) {
    tames.PlayAni(inside, BFT_IMMOBILITY, "eff_skill_giftbox_shoot");
    co_await sendGifts(buff.stage, inside, placeOf(buff));
  } else if (isHeldFast || buff.info.value == wardsOff) {
    co_await tames.ShowAlert(inside, BFT_IMMOBILITY,
                             isHeldFast ? "ingame_cannot_move" : "ingame_buff_immunized",
                             "eff_skill_giftbox_defense");
  }
}

Routine fromGoldCow(BuffArrival buff) {
  if (const auto cow = buff.stage.GetRegion(Block::BT_GOLD_COW))
    co_await Trails::of(buff.stage).StartGoldCowTrailEffect(cow->worldPosition(), placeOf(buff));
}

Routine fromSuckedBlock(BuffArrival buff) {
  if (const auto sucked =
          buff.stage.GetRegion(buff.stage.main().notes<BloodSucking>()._bloodSuckingSkillTargetID))
    co_await Trails::of(buff.stage)
        .StartTrailEffect(sucked->worldPosition(), placeOf(buff),
                          "Effect/Prefab/skill/eff_skill_BloodSucking_3");
}

Routine fromRoulette(BuffArrival buff) {
  if (const auto roulette = buff.stage.GetRegion(Block::BT_ROULETTE))
    co_await Trails::of(buff.stage).StartTrailEffect(roulette->worldPosition(), placeOf(buff));
}

Routine fromTrigger(BuffArrival buff) {
  const auto piece = buff.stage.GetIngameCharacter(buff.info.triggerPlayerId);
  if (const auto under = piece ? buff.stage.GetRegion(piece->CurrentBlock) : nullptr)
    co_await Trails::of(buff.stage).StartTrailEffect(under->worldPosition(), placeOf(buff));
}

Routine tellAbility(BuffArrival buff) {
  const std::string alert = alertOfAbility(buff.info.causeType);
  const auto alerts = buff.stage.GetCharAlert(buff.info.triggerPlayerId);
  if (!alerts) co_return;
  const auto& shown = alerts->CurAlert();
  if (!shown || shown->name() != alert || !shown->activeInHierarchy()) alerts->OnShowItemAlert(alert);
}

Routine afterRandomBlock(BuffArrival buff) {
  co_await buff.stage.object().get<ArrivalEffects>()->arriveRandomBlockEffect;
}

// Waits until the effect in the block's first slot is over. One that stays is not waited for.
Routine whenSlotIsFree(BuffArrival buff) {
  const auto effects = buff.stage.GetBlockEffect(buff.blockId);
  while (const auto effect = effects->CurBuffEffect()) {
    const auto particles = effect->inChildren<engine::ParticleSystem>();
    if (!particles || particles->loop || !effect->activeInHierarchy()) break;
    co_await engine::nextFrame();
    if (!particles || !particles->alive()) break;
  }
}

Routine openMoon(BuffArrival buff) {
  if (const BUFF_INFO* moon = buffsAt(buff).GetBuffByType(BFT_INCREASE_TOLL_BY_MOON))
    putOn(buff.stage, buff.blockId, moon->buffType, *moon);
  co_return;
}

Routine afterCrystal(BuffArrival buff) {
  co_await engine::until([&] { return buff.stage.main().notes<MatchHolds>()._isFinishCrystalAnimation; });
}

Routine afterMiniBattle(BuffArrival buff) {
  const auto& popups = ingame_popup_manager::of(buff.stage.main());
  co_await engine::until([&] { return popups.CurPopupType() != INGAME_POPUP_TYPE::MINI_BATTLE; });
}

Routine tellCharm(BuffArrival buff) {
  MatchToasts::of(buff.stage.main()).showCharmOf(buff.info.causeType);
  co_return;
}

Routine tellConcertMonopoly(BuffArrival buff) {
  buff.stage.GetBlockAlert(buff.blockId)->OnShowAlert("INGAME_ALERT_CONCERT_MONOPOLY_BUFF", 2.0f);
  buff.stage.GetRegion(buff.blockId)->get<BlockBuffAlert>()->ShowBuffAlert(2);
  co_return;
}

Routine sciFiTollUp(BuffArrival buff) {
  const auto own = themeTrait<BuffLooks>(buff.stage.main()).rulerTollUp;
  playEffect(buff, {own ? own(buff.stage.main()) : "Effect/Prefab/skill/eff_sf_tollup_C"});
  co_return;
}

Routine doorOpens(BuffArrival) { co_await engine::seconds(1.5); }

Routine markTarget(BuffArrival buff) {
  if (const auto effects = buff.stage.GetCharEffect(buff.info.targetPlayerId))
    co_await effects->StartBuffEffect("eff_skill_target_character");
}

Routine stirSprouts(BuffArrival buff) {
  for (const auto& block : buff.stage.main()._blocks)
    stir(buff.stage, block->Id(), BFT_MYSTERIOUS_SPROUT, "eff_Skill_sprout_active");
  co_return;
}

// --- what the tables are written with

const BuffReaction::Among any;
const std::vector<Step> nothing;

Step once(const char* effect, int slot = 0) { return {effect, slot}; }
Step started(const char* effect, int slot = 0) {
  return {.effect = effect, .slot = slot, .isAwaited = false};
}
Step keep(int32_t look) { return {.look = look}; }
Step run(Routine (*action)(BuffArrival)) { return {.action = action}; }
const Step targetMark = once("eff_skill_target_block");
const Step tollUp = once("eff_skill_Draw_Tollup");

// The reaction to a buff of `type` or of its stronger kinds: after `before`, it leaves its lasting look on
// the block.
BuffReaction stays(int32_t type, std::vector<Step> before = {}) {
  const LastingLook& look = *lookOfBuff(type);
  before.push_back(keep(type));
  return {any, {look.types.begin(), look.types.end()}, std::move(before)};
}

bool isFirstSpike(const BuffArrival& buff) { return buff.additionalData == 1; }
bool lowers(const BuffArrival& buff) { return buff.info.value <= 0; }
bool hasValue(const BuffArrival& buff) { return buff.info.value != 0; }

bool isAmong(int32_t number, const BuffReaction::Among& among) {
  return among.empty() || std::ranges::any_of(among, [&](auto range) { return range.contains(number); });
}

}  // namespace

// clang-format off
std::span<const BuffReaction> cardReactions() {
  static const std::vector<BuffReaction> rows{
      {{ST_COUNTER_ATTACK, ST_IMPROVE_TOLL, ST_CHARM_ENCHANT}, any, {once("eff_skill_Counterattack")}},
      {{ST_CELEBRITY_VISIT, cause::goods(59)}, any, {once("eff_skill_Celebrity_Visit")}},
      {{ST_SYMBOL_OF_WEALTH, ST_BETTING_STRENGTH}, any, {once("eff_skill_Symbol_of_Wealth")}},
      {{ST_INVESTIGATION_SCENE, cause::goods(32)}, any, {once("eff_skill_Investigation_Scene")}},
      {{ST_VACATION_PLANS}, any, {once("eff_skill_VacationPlans")}},
      {{ST_LEAVE_IT_TO_FATE, ST_BEST_BUFF, cause::ability(Define::ABILITY_TYPE::ABILITY_TOLL_UP_BY_ARRIVE_GOLDCOW)},
       any, {once("eff_skill_Leaveittofate_3")}},
      {{ST_RECONSTRUCTION}, {BFT_RECONSTRUCTION}, {keep(BFT_RECONSTRUCTION)}},
      {{ST_RECONSTRUCTION}, any, nothing},
      {{ST_RAINBOW_PARTY}, any, {once("eff_skill_RainbowParty")}},
      {{ST_CONTROL_MARKET_PRICE, ST_SHADOW_VISIT}, any, {once("eff_skill_BlockCountTollUp")}},
      {{ST_SET_NEW_STRONG_POINT}, any, {keep(BFT_RESERVED_GET)}},
      {{ST_EMERGENCE_PIRATE_KING}, {BFT_INCREASE_BLOCK_TOLL}, {once("eff_skill_EmergencePirateKing_1")}},
      {{ST_NAVAL_BASE}, any, {keep(BFT_MOVE_RANDOM_AT_ARRIVE)}},
      {{ST_NAVY_ENFORCEMENT}, any, {keep(BFT_MOVE_PRISON_AT_ARRIVE)}},
      {{ST_COOKIES_OF_MELODY}, any, {keep(BFT_LOSE_MONEY_AT_ARRIVE)}},
      {{ST_COW_GAME_OF_DUVEV}, any, {keep(BFT_OWNER_CHANGE)}},
      {{ST_INCOMPLETE_REMOCON}, any, {once("eff_skill_IncompleteRemocon")}},
      {{ST_LEAVE_IT_TO_CHANCE}, any, {once("eff_skill_LeaveItToChance2")}},
      {{ST_CRAZY, ST_FORCE_WITH_YOU, cause::goods(60), cause::goods(64)}, any, {once("eff_skill_Crazy")}},
      {{ST_WEIRD_SPUIT}, any, {once("eff_skill_WeirdSpuit_2")}},
      {{ST_MEGA_SPIKE}, any, {once("eff_skill_MegaSpike_1")}, nullptr, isFirstSpike},
      {{ST_MEGA_SPIKE}, any, {once("eff_skill_MegaSpike_2")}},
      {{ST_GROWTH_PANDA}, any, {keep(BFT_GROWTH_PANDA)}},
      {{ST_BARRIER}, any, {once("eff_skill_Barrier")}},
      {{ST_CLOWN_CURSE}, {BFT_MULTIPLY_BLOCK_TOLL}, {started("eff_skill_ClownCurse_2")}, nullptr, lowers},
      {{ST_CLOWN_CURSE}, {BFT_MULTIPLY_BLOCK_TOLL}, nothing},
      {{ST_CODE_NAME_P}, {BFT_MECHANIC_PANDA, BFT_MECHANIC_PANDA_FORCE}, {keep(BFT_MECHANIC_PANDA)}},
      {{ST_CODE_NAME_P}, {BFT_INCREASE_BLOCK_TOLL, BFT_MULTIPLY_BLOCK_TOLL}, {run(pandaSends)}},
      {{ST_CODE_NAME_P}, any, nothing},
      {{ST_SKY_SWING}, {BFT_MULTIPLY_BLOCK_TOLL}, {targetMark}},
      {{ST_SKY_SWING}, any, nothing},
      {{cause::buff(BFT_GROWTH_PANDA)}, any, {once("eff_skill_GrowthPanda_2")}},
      // Cards that are no more than their script, and have no look of their own.
      {{{901, 999}}, {BFT_INCREASE_BLOCK_TOLL}, {tollUp}},
  };
  return rows;
}

std::span<const BuffReaction> otherReactions() {
  using cause::ability, cause::buff, cause::charm, cause::mapCondition, cause::weddingAbility;
  constexpr CodeRange ofRaids{cause::raidMap(1),
                              Define::START_FAIRY_TALE_IDX_FOR_CAUSE - 1},
      ofWeddings{weddingAbility(0), weddingAbility(998)},
      ofQuests{Define::START_QUEST_IDX_FOR_CAUSE, Define::START_PAPER_IDX_FOR_CAUSE - 1},
      ofTarots = CodeRange::after(Define::START_TAROT_IDX_FOR_CAUSE, 19999),
      ofFourTarots = CodeRange::after(Define::START_FOUR_TAROT_IDX_FOR_CAUSE);
  static const std::vector<BuffReaction> rows{
      {{ST_NEATLY_SANDCASTLE}, any, {keep(BFT_SANDCASTLE)}},
      {{ST_SPECIAL_GIFT}, {BFT_IMMOBILITY_EFFECT}, {run(giftBoxActs)}},
      {{buff(BFT_SANDCASTLE), cause::otherSandcastle}, any, {once("eff_skill_NeatlySandcastle_2")}},
      stays(BFT_MAGIC_CAP),
      stays(BFT_SPY_INFILTRATION),
      {any, {BFT_GOLD_COW}, {run(fromGoldCow)}},

      // --- skills
      {{ST_WAILING_WALL}, any, {keep(BFT_WALL)}},
      {{ST_TRAVEL_RIP_OFF}, any, {once("eff_skill_GoogleVacation")}},
      {{ST_ICE_BARRIER}, any, {keep(BFT_ICE_BARRIER)}},
      {{ST_REMOTELY_CONQUEST}, any, {keep(BFT_RESERVED_GET_2)}},
      {{ST_HOMERUN}, any, {once("eff_skill_Homerun_2")}, nullptr, hasValue},
      {{ST_HOMERUN}, any, nothing},
      {{ST_EXIT_OF_PRISON}, {BFT_MOVE_START_BLOCK_AT_ARRIVE}, {keep(BFT_MOVE_START_BLOCK_AT_ARRIVE)}},
      {{ST_EXIT_OF_PRISON}, {BFT_MOVE_TARGET_BLOCK_AT_ARRIVE}, {keep(BFT_MOVE_TARGET_BLOCK_AT_ARRIVE)}},
      {{ST_REVERSE_COUNTER}, any, {once("eff_goods_Block_Clean")}},
      {{ST_BLOOD_SUCKING}, any, {run(fromSuckedBlock)}},
      {{ST_PERSEVERANCE, buff(99)}, any, {once("eff_skill_prison_endure_1")}},
      {{ST_BERSERK}, any, {once("eff_skill_violence_1")}},
      {{ST_CURSE_DOLL}, any, {keep(BFT_PASS_BLOCK_CURSE_CHARM)}},
      {{ST_EYE_CATCHING}, {BFT_WALL}, {keep(BFT_WALL)}},
      {{buff(BFT_CRAPSHOOT_OF_DUVEV)}, any, {once("eff_duvev_upgrade")}},
      {{buff(BFT_HORROR_SPEEDING)}, any, {once("eff_skill_HorrorSpeeding_2")}},
      stays(BFT_DEVIL_DOLL),

      // --- abilities, goods, charms and the older maps
      {{buff(BFT_NEW_TOWN)}, any, {once("eff_skill_newtown_2")}},
      {{{cause::firstAbility, cause::lastAbility}}, any, {run(tellAbility)}},
      {{buff(BFT_INCRESE_TOLL_BY_BUFF_BLOCK)}, any, {run(afterRandomBlock), once("eff_lostcity_burf_block")}},
      {{cause::mapRule(4), cause::mapRule(5)}, any, {once("eff_treasure_up")}},
      {{cause::mapRule(6)}, any, {run(whenSlotIsFree), run(openMoon), once("eff_mystery_supermoon")}},
      {{cause::mapRule(7)}, any, {run(whenSlotIsFree), once("eff_mystery_up_1")}},
      {{cause::mapRule(8), cause::mapRule(9)}, any, {once("eff_mystery_up_2")}},
      {{cause::mapRule(12)}, any, {targetMark, run(fromRoulette), once("eff_duvev_upgrade")}},
      {{cause::mapRule(13)}, any, {targetMark, run(fromTrigger), once("eff_summer_festival")}},
      {{cause::mapRule(16), cause::mapRule(18)}, any, {started("eff_champion_prison_up")}},
      {{cause::buffAtStartBlock}, any, {run(afterCrystal), started("eff_icecrystal_buff")}},
      {{cause::mapRule(504), {charm(1), charm(3)}}, any, nothing},
      {{cause::goods(33), cause::goods(34)}, any, {once("eff_goods_BlockTollUp")}},
      {{cause::winterRobbery}, any, {targetMark, run(fromTrigger), once("eff_winter_2")}},
      {{cause::winterTollUp, mapCondition(61)}, any, {once("eff_winter_tollup")}},
      {{cause::gameTollUp, cause::gameTollUpToo}, any, {once("Effect/Prefab/ingame/eff_game_tollup")}},
      {{buff(BFT_INCRESE_TOLL_BY_BANKRUP)}, any, {}, &BuffLooks::curtainCall},
      {{buff(BFT_INCRESE_TOLL_BY_BANKRUP)}, any, nothing},
      {{buff(BFT_BLACK_HOLE)}, any, {keep(BFT_BLACK_HOLE)}},
      {{buff(BFT_ENEMY_BLACK_HOLE)}, any, {keep(BFT_ENEMY_BLACK_HOLE)}},
      {{cause::mapRule(512)}, any, {run(afterMiniBattle), started("eff_skill_Draw_Tollup")}},
      {{charm(4)}, any, {keep(BFT_PASS_BLOCK_CURSE_CHARM)}},
      {{charm(106)}, any, {run(tellCharm), keep(BFT_CHARM_WALL)}},
      {{ofTarots, ofFourTarots}, {BFT_INCREASE_BLOCK_TOLL}, {targetMark, tollUp}},
      {{ofTarots, ofFourTarots}, any, nothing},

      stays(BFT_CONCERT_TICKET),
      stays(BFT_MINI_BLACK_HOLE),
      stays(BFT_PAPER_BLACK_HOLE_OTHER, {once("eff_skill_SweetTrap_start", 3)}),
      stays(BFT_SPELL_POWER),

      {{cause::mapRule(27)}, any, {run(tellConcertMonopoly)}},
      {{cause::mapRule(521)}, any, {keep(BFT_CONCERT)}},
      {{cause::fairyTale(105)}, any, {}, &BuffLooks::taleTollUp},
      {{cause::tollRaisedByMap}, any, {}, &BuffLooks::tollUp},
      {any, {BFT_INCREASE_BLOCK_TOLL}, {}, &BuffLooks::anyTollUp},
      {{cause::tollRaisedByMap}, any, {once("Effect/Prefab/ingame/eff_idolSoccer_tollup")}},
      {{ofQuests}, any, {once("Effect/Prefab/ingame/eff_spa_Hologram_block")}},
      {{cause::paper(1005)}, any, {once("Effect/Prefab/ingame/eff_paper_tollup")}},
      {{cause::paper(2006)}, {BFT_CHARM_WALL}, {targetMark, keep(BFT_CHARM_WALL)}},
      {{cause::paper(2006)}, {BFT_PASS_BLOCK_CURSE_CHARM_SKILL}, {targetMark, keep(BFT_PASS_BLOCK_CURSE_CHARM)}},
      {{cause::paper(2006)}, any, nothing},
      {{cause::candy(544)}, any, {tollUp}},
      {{cause::gameMap(103)}, {BFT_CHARM_WALL, BFT_GAMEMAP_WALL}, {targetMark, keep(BFT_GAMEMAP_WALL)}},
      {{cause::gameMap(103)}, any, {targetMark, keep(BFT_WALL)}},

      {{cause::ofTempleArtifact}, {BFT_INCREASE_BLOCK_TOLL}, {once("Effect/Prefab/ingame/eff_skytemple_artifact_citybuff")}},
      stays(BFT_WATCH_YOUR_STEP),
      stays(BFT_PASS_BLOCK_STEAL_BLOCK, {{.effect = "eff_skill_Crow", .clip = "eff_skill_Crow_in"}}),
      stays(BFT_AQUA_BUBBLE),
      stays(BFT_STATUE_OF_MERMAID),
      {any, {BFT_MAGIC_DOOR}, {keep(BFT_MAGIC_DOOR), run(doorOpens)}},
      {{cause::aqua(552)}, any, {tollUp}},
      {any, {BFT_INCREASE_TOLL_SIGN}, {}, &BuffLooks::signTollUp},
      {any, {BFT_INCREASE_TOLL_SIGN}, {once("eff_skill_Sign_Tollup")}},
      {{cause::desert(69), cause::desertTollUp}, any, {started("Effect/Prefab/ingame/eff_desert_tollup")}},
      {{cause::sciFiTollUp}, any, {run(sciFiTollUp)}},
      stays(BFT_THIEF_AREA),
      {{cause::broadway(569)}, any, {started("Effect/Prefab/ingame/eff_broadway_tollup")}},

      {{ST_SPECIAL_GIFT}, {BFT_DEFENSE_STEAL_ON_CITY}, nothing},
      stays(BFT_DEFENSE_STEAL_ON_CITY),
      stays(BFT_NAUGHTY_CAT),
      stays(BFT_RADIO_TRANSCEIVER),
      stays(BFT_STATUES),
      stays(BFT_SPARTA_TRAINOR, {run(markTarget)}),
      stays(BFT_BUNCH_OF_BANANAS),

      {{ofWeddings}, {BFT_WEDDING_WALL}, {keep(BFT_WEDDING_WALL)}},
      {{ofRaids}, {BFT_INCREASE_TOLL_BY_MAP_ABILITY}, {started("Effect/Prefab/ingame/eff_raid_tollup")}},
      {{ofRaids}, {BFT_GR4_RADIO_TRANSCEIVER, BFT_GR4_RADIO_TRANSCEIVER_REINFORCE}, {keep(BFT_GR4_RADIO_TRANSCEIVER)}},
      {{ofRaids}, {BFT_GUILD_RAID_INCREASE_TOLL_23CITY},
       {{.effect = "Effect/Prefab/ingame/eff_raid_tollup", .slot = 3, .delay = 0.5f}}},
      {{ofWeddings, ofRaids}, any, nothing},

      stays(BFT_MYSTERIOUS_SPROUT, {targetMark}),
      stays(BFT_STRANGE_THIEF_AREA, {targetMark}),
      {{cause::goods(196)}, {BFT_INCREASE_BLOCK_TOLL}, {run(stirSprouts)}},
      stays(BFT_FIRECRACKER, {targetMark}),
      stays(BFT_DAMAGE_AMPLIFIER, {targetMark}),
      stays(BFT_SUCTION_PIPE, {targetMark}),
  };
  return rows;
}
// clang-format on

Pending playEffect(const BuffArrival& buff, const Step& step) {
  return buff.stage.GetBlockEffect(buff.blockId)
      ->StartBuffEffect(
          step.effect, step.slot,
          {.delayTime = step.delay, .useFullPath = isWholePath(step.effect), .aniStr = step.clip});
}

const std::vector<Step>& BuffReaction::stepsIn(const ingame_main& main) const {
  return ofTheme ? themeTrait<BuffLooks>(main).*ofTheme : steps;
}

const BuffReaction* reactionTo(const BuffArrival& buff, std::span<const BuffReaction> table) {
  for (const BuffReaction& row : table)
    if (isAmong(buff.info.causeType, row.causes) && isAmong(buff.info.buffType, row.types) &&
        (!row.ofTheme || !row.stepsIn(buff.stage.main()).empty()) && (!row.when || row.when(buff)))
      return &row;
  return nullptr;
}

Routine react(BuffArrival buff) {
  const ingame_main& main = buff.stage.main();
  if (buff.info.buffType == BFT_INCREASE_BLOCK_TOLL && isDrawnSkill(main, buff.info.causeType))
    co_return co_await playEffect(buff, tollUp);

  if (const BuffReaction* row = reactionTo(buff, cardReactions())) co_return co_await play(row, buff);
  if (auto shown = themeShowsBuff(main, buff.blockId, buff.info, BuffMoment::added))
    co_return co_await std::move(*shown);
  if (const BuffReaction* row = reactionTo(buff, otherReactions())) co_await play(row, buff);
}

Routine play(const BuffReaction* row, BuffArrival buff) {
  for (const Step& step : row->stepsIn(buff.stage.main())) {
    if (step.action) {
      co_await step.action(buff);
      continue;
    }
    const Pending over =
        step.look != 0 ? putOn(buff.stage, buff.blockId, step.look, buff.info) : playEffect(buff, step);
    if (step.isAwaited) co_await over;
  }
}
