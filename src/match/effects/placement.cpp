#include "match/effects/placement.h"

#include <ranges>

#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"
#include "engine/particles.h"
#include "match/board/block_buff_alert.h"
#include "match/board/match_stage.h"
#include "match/board/scenery.h"
#include "match/board/stage_parts.h"
#include "match/buffs/lasting_looks.h"
#include "match/buffs/tames.h"
#include "match/camera_control.h"
#include "match/core/causes.h"
#include "match/core/match_rules.h"
#include "match/core/match_views.h"
#include "match/core/pet_moments.h"
#include "match/core/piece_put.h"
#include "match/effects/board_moments.h"
#include "match/effects/cause_effects.h"
#include "match/effects/move_effects.h"
#include "match/pieces/alert_control.h"
#include "match/pieces/buff_effect_control.h"
#include "match/pieces/ingame_character.h"
#include "match/popups/match_toasts.h"
#include "net/messages/match_board.h"
#include "ui/awaited_motions.h"

using engine::Object;
using engine::Pending;
using engine::Ref;
using engine::Routine;
using Block = BoardBlock;

namespace {

const engine::ComponentClass<Placement> registered{"Placement"};
const MatchView<Placement> matchView{1000};

constexpr int32_t spa = 150'001, paper = 160'001, tarot = 200'001;  // the first of 9999 causes each
constexpr int32_t charm = 100'100;                                  // the first of those that move a piece

bool isIn(int32_t cause, int32_t first) { return cause >= first && cause < first + 9999; }

// Some of a map's tarot cards strike as a laser.
bool isLaser(const ingame_main& main, int32_t cause) {
  constexpr int32_t laserCondition = 58;
  const int32_t theme = main.MapLogicInfo().mapAbilityID;
  if (!isIn(cause, tarot) || theme == 0) return false;
  const std::string card = std::to_string(cause - tarot + 1);
  return std::ranges::any_of(DataManager::get().GetMapAbilityInfoList(theme),
                             [&](const MAP_ABILITY_INFO& row) {
                               return row.conditionType == laserCondition && !row.scriptList.empty() &&
                                      std::ranges::count(row.scriptList[0].args, card) > 0;
                             });
}

// Skills as they are, buffs from 1000, abilities from 2000, the rest by numbers of their own.
int32_t lookOf(int32_t cause) {
  static const std::map<int32_t, int32_t> same{
      {43, 14},         {17, 16},      {209, 16},    {111, 28},    {5058, 28},      {178, 37},
      {150, 56},        {216, 56},     {191, 56},    {143, 62},    {1011011, 62},   {5062, 100},
      {204, 18},        {215, 18},     {266, 18},    {276, 18},    {179, 118},      {1078, 176},
      {1103, 176},      {4002, 207},   {1087, 228},  {1097, 228},  {1098, 228},     {1158, 228},
      {5065, 228},      {960580, 246}, {301, 282},   {4020, 282},  {161002, 282},   {120003, 282},
      {1133, 1059},     {1241, 1059},  {1242, 1059}, {1243, 1059}, {1093, 1073},    {1251, 1227},
      {1305, 1304},     {1516, 1514},  {4516, 1514}, {5049, 5005}, {5052, 5005},    {5055, 5005},
      {120104, 120103}, {950068, 264}, {1301, 1300}, {1577, 1576}, {162001, 162001}};
  if (cause >= charm && cause < charm + 8 && cause != charm + 6) return charm;
  const auto found = same.find(cause);
  if (found != same.end()) return found->second;
  return isIn(cause, spa) ? spa : isIn(cause, paper) ? paper : cause;
}

bool isOneOf(int32_t cause, std::initializer_list<int32_t> causes) {
  return std::ranges::find(causes, cause) != causes.end();
}

// They need no warp: what moved the piece has taken it away, or throws it over.
bool leavesByItself(int32_t cause) {
  return isOneOf(cause, {120003}) || isOneOf(lookOf(cause), {16, 18, 28, 37, 83, 100, 101, 144, 254, 1028,
                                                             1074, 1514, 1576, 4023, 120103, 180048, 180551});
}

std::string itemAlert(int32_t cause) {
  const std::string prefix = "INGAME_ALERT_ITEM_STATUS_";
  switch (cause) {
    case 2009:
      return prefix + "SECRET_PATH";
    case 2011:
      return prefix + "LUCKY_LOAD_JUMP";
    case 2017:
      return prefix + "BEST_TAX";
    case 2019:
      return prefix + "MISERY_MOVE_LUCKY";
    case 2023:
      return prefix + "START_MOVE_JAIL";
    default:
      return prefix + "Ability_" + std::to_string(cause - 2000);
  }
}

}  // namespace

struct Placement::Move {
  int64_t player;
  int32_t cause, look;  // and whose effects it is shown with
  int32_t from, to;
  ingame_character& piece;
  int64_t causePlayer;

  void show(bool on) const {
    if (piece.RenderObject()) piece.RenderObject()->setActive(on);
  }
};

void Placement::created() {
  stage_ = object().get<MatchStage>();
  stage_->main().at<PiecePut>(*this, &Placement::MoveToBlock);
  stage_->main().after<P_GC_MOVE_TO_BLOCK>(*this, [this](const P_GC_MOVE_TO_BLOCK& p) {
    if (ingame_main::IsStopped(p)) tellStopped(p);
  });
}

void Placement::tellStopped(const P_GC_MOVE_TO_BLOCK& p) const {
  const auto effects = stage_->GetCharEffect(p.playerID);
  if (!effects) return;
  if (isOneOf(p.causeType, {5001, 5022})) effects->StartBuffEffect("eff_goods_CharShield");
  if (p.causeType == 1143) effects->StartBuffEffect("eff_skill_rubber_reverse_2");
  if (p.causeType == 1077) effects->StartBuffEffect("eff_skill_Rubber2");
}

Routine Placement::MoveToBlock(PiecePut p) {
  const auto piece = stage_->GetIngameCharacter(p.playerID);
  if (!piece || !stage_->GetMount(p.blockID)) co_return;
  Move move{.player = p.playerID,
            .cause = p.causeType,
            .look = lookOf(p.causeType),
            .from = piece->CurrentBlock,
            .to = p.blockID,
            .piece = *piece,
            .causePlayer = p.causePlayerId};
  Tames::of(*stage_).HideTameObjectWhenMove(p.playerID);
  stage_->main().moment(PetOwnerLeaves{p.playerID});
  const bool fromBalloon = stage_->main().ExpectBlock(move.from).BlockType() == Block::BT_RESERVE_MOVE_BLOCK;
  const auto balloon = fromBalloon ? partOfBlock(*stage_, move.from, "block_ani/HOT_AIR_BALLOON") : nullptr;
  co_await util::WaitAnimation(balloon, "ingame_adventure_balloon_out");
  co_await leave(move);
  if (!leavesByItself(move.cause)) {
    co_await act(move, "warp_open", false);
    co_await engine::seconds(0.5f);
  }
  put(move);
  stage_->main().moment(PieceStops{p.playerID, p.blockID});
  const auto stays = [&](const auto& other) {
    return !other->Bankruptcy && other->CurrentBlockId() == move.from;
  };
  if (std::ranges::any_of(stage_->main()._players, stays))
    playClips(balloon, "ingame_adventure_balloon_in", {"ingame_adventure_balloon_idle"});
  co_await comeDown(move);
  stage_->arrived(p.playerID);
  if (const auto effects = stage_->GetCharEffect(p.playerID); effects && p.causeType == 252)
    co_await effects->StartBuffEffect("eff_Skill_TheSecondMovement_2", 1);
}

void Placement::put(const Move& move) {
  const auto mount = stage_->GetMount(move.to);
  const auto next = stage_->GetRegion(stage_->main().ExpectBlock(move.to).Next()->Id());
  move.piece.Face(next->worldPosition().x > stage_->GetRegion(move.to)->worldPosition().x);
  move.piece.object().setParent(mount.get());
  move.piece.object().setWorldPosition(mount->worldPosition());
  move.piece.CurrentBlock = move.to;
}

Pending Placement::act(const Move& move, std::string_view animation, bool reserveIdle) const {
  return stage_->start(stage_->PlayCharAnimation(move.player, std::string(animation), reserveIdle));
}

// --- leaving -----------------------------------------------------------------------------------------------

Routine Placement::leave(Move& move) {
  const ingame_main& main = stage_->main();
  const Block& target = main.ExpectBlock(move.to);
  const auto onStart = stage_->GetBlockEffect(move.from);
  int32_t shown = move.look;
  if (move.cause == 191) shown = 0;  // seen on arrival only
  if (move.cause == 221 && target.Owner() != move.player) shown = 56;
  if (move.cause == 118 && !main.IsGoodBlock(target.BlockType())) {
    if (const auto effects = stage_->GetCharEffect(move.player))
      co_await effects->StartBuffEffect("eff_skill_WeirdInvitation2");
    co_return;
  }
  if (isOneOf(move.cause, {1012, 1013}) && onStart) onStart->ClearBuffEffect(1);
  if (move.cause == 1138)
    if (const auto effects = stage_->GetCharEffect(move.player);
        effects && effects->IsShown(0, "eff_skill_already_dead_1"))
      effects->ClearBuffEffect(0);
  if (move.cause == 234) act(move, "bad", true);
  if (move.look == charm) MatchToasts::of(stage_->main()).showCharmOf(move.cause);
  co_await announce(move);
  co_await showCause(*stage_, departures, shown, {.from = move.player, .block = move.to, .start = move.from});

  switch (move.look) {
    case 16:
    case 100:
    case 144:
    case 254:
      move.show(false);
      break;
    case 18:
    case 101:
      ShowPushEffect(*stage_, move.player, move.to, move.look == 18 ? "Push" : "MoveOfVeruzivuzavi");
      co_await engine::seconds(0.8f);
      break;
    case 28:
      co_await timedEffect(move.from, "eff_skill_Dimension_Travel", 0.7f, move, false);
      break;
    case 37:
      co_await timedEffect(move.from, "eff_skill_City_Visit", 0.9f, move, false);
      break;
    case 83:
      co_await timedEffect(move.from, "eff_skill_PirateShipInvasion_1", 0.9f, move, false);
      break;
    case 264:
      co_await passPortal(move.from);
      break;
    case 1074:
      for (const char* animation : {"spend_final_open", "spend_final", "spend_final_landing"})
        co_await act(move, animation, true);
      break;
    case 1514:
      MatchToasts::of(stage_->main())
          .ShowCommonToastPopup("AdventureMap_ability1_name", "AdventureMap_ability1_desc", 2);
      co_await slide(move);
      break;
    case 1276:
      co_await takeNumber(move);
      break;
    case 1576:
      if (const auto hat = partOfBlock(*stage_, move.from, "block_ani/eff_skill_magicianhat")) {
        co_await util::WaitAnimation(hat, "magicianhat_trigger");
        playClips(hat, "magicianhat_in", {"magicianhat_idle"});
      }
      co_await act(move, "warp_open", true);
      break;
    case 4014:
      co_await playOnBlock(*stage_, move.from, "eff_summer_water_1");
      break;
    case 4023:
      move.piece.ActivePlayAni(false);
      co_await move.piece.ForcePlayAni("walk_ready");
      move.show(false);
      break;
    case 4520:
      stage_->main().moment(ConcertIs{ConcertIs::live});
      break;
    case 180551:
      act(move, "jump_out", false);
      co_await slide(move);
      break;
    default:
      co_await stage_->main().moment(PieceDeparts{move.cause, move.player, move.to});
      break;
  }
  if (const auto effects = stage_->GetCharEffect(move.player); effects && isLaser(main, move.cause)) {
    effects->StartBuffEffect("Effect/Prefab/map/eff_laser", 0, {.useFullPath = true});
    co_await engine::seconds(2.5f);
  }
  if (move.cause < 2000 || move.cause > 2999) co_return;
  if (const auto alerts = stage_->GetCharAlert(move.player)) {
    const auto alert = alerts->OnShowItemAlert(itemAlert(move.cause));
    if (alert) co_await engine::seconds(lengthOf(alert, {"ingame_item_in", "ingame_item_out"}));
  }
}

// What has caused the move stirs first.
Routine Placement::announce(const Move& move) {
  const auto onTarget = stage_->GetRegion(move.to)->get<BlockBuffAlert>();
  switch (move.look) {
    case 255:
      onTarget->Active_ST_STATUES();
      stir(*stage_, move.to, BUFF_TYPE::BFT_STATUES, "eff_skill_Statues_trigger");
      break;
    case 270:
      co_await onTarget->Active_ST_SPARTA_TRAINING(stage_->main().IsLocalPlayer(move.player));
      break;
    case 1300:
      Tames::of(*stage_).act(move.causePlayer, move.cause - cause::buff(0));  // the hunter fires
      break;
    case 180048:
      co_await MatchToasts::of(stage_->main())
          .ShowCommonToast("bubble_map_special_name_2", "bubble_map_ability_desc_2", 2);
      break;
    default:
      break;
  }
}

// The trick star's number for this player leaves the block.
Routine Placement::takeNumber(const Move& move) {
  std::string order = "0";
  for (const auto& [player, number] :
       stage_->main().state<TrickStarOrder>()._trickStartEffectOrder | std::views::reverse)
    if (player == move.player) order = std::to_string(number);
  const auto mark = partOfBlock(*stage_, move.from, "block_ani/eff_number_order_" + order);
  if (!mark) co_return;
  mark->setPosition({mark->position().x, mark->position().y, -5});
  co_await engine::realSeconds(0.5);
  co_await util::DelayDeactiveByAnimation(mark, "eff_number_order_0" + order + "_gone");
}

Routine Placement::landByBalloon(const Move& move) {
  playOnBlock(*stage_, move.to, "eff_Adventure_Balloon");
  co_await engine::seconds(1);
  move.show(true);
  move.piece.ActivePlayAni(false);
  move.piece.ForcePlayAni("walk");
  co_await move.piece.ForcePlayAni("walk_landing");
  move.piece.ActivePlayAni(true);
}

Routine Placement::timedEffect(int32_t blockId, std::string effect, float time, const Move& move,
                               bool appears) {
  const auto effects = stage_->GetBlockEffect(blockId);
  const Pending over = effects ? effects->StartBuffEffect(std::move(effect)) : Pending();
  co_await engine::seconds(time);
  move.show(appears);
  co_await over;
}

Routine Placement::passPortal(int32_t blockId) {
  const auto region = stage_->GetRegion(blockId);
  const auto place = region ? region->find("block_ani") : nullptr;
  const auto portal = place ? childFrom(*place, "rpg_warp", "Effect/Prefab/map/eff_portal") : nullptr;
  if (portal) co_await util::DelayDeactiveByAnimation(portal, "eff_portal");
}

Routine Placement::slide(const Move& move) {
  const auto mount = stage_->GetMount(move.to);
  const auto next = stage_->GetRegion(stage_->main().ExpectBlock(move.to).Next()->Id());
  move.piece.Face(next->worldPosition().x > stage_->GetRegion(move.to)->worldPosition().x);
  if (const auto effects = stage_->GetCharEffect(move.player))
    effects->StartBuffEffect("Effect/Prefab/ingame/eff_character_trail_smoke", 0,
                             {.bAttachParent = true, .useFullPath = true});
  co_await util::MovePosition(move.piece.object(), mount->worldPosition(), 0.8f);
}

// --- arriving ----------------------------------------------------------------------------------------------

Routine Placement::comeDown(Move& move) {
  int32_t shown = move.look;
  if (move.cause == 221 && stage_->main().ExpectBlock(move.to).Owner() != move.player) shown = 56;
  if (isOneOf(move.cause, {1012, 1013}))
    if (const auto effects = stage_->GetBlockEffect(move.from)) effects->ClearBuffEffect(1);
  if (isIn(move.cause, paper)) shown = paper;
  if (isLaser(stage_->main(), move.cause))
    shown = tarot;
  else if (move.cause == tarot)
    shown = 0;
  if (isOneOf(move.look, {16, 100, 254})) move.show(true);
  co_await showCause(*stage_, arrivals, shown, {.from = move.player, .block = move.to, .start = move.from});

  switch (move.look) {
    case 18:
      co_await act(move, move.cause == 276 ? "warp_close" : "push_back", true);
      co_return;
    case 28:
      co_await timedEffect(move.to, "eff_skill_Dimension_Travel", 0.7f, move, true);
      co_return;
    case 37:
      co_await timedEffect(move.to, "eff_skill_City_Visit", 0.9f, move, true);
      co_return;
    case 83:
      co_await timedEffect(move.to, "eff_skill_PirateShipInvasion_2", 0.9f, move, true);
      co_return;
    case 144:
      move.show(true);
      co_return;
    case 264:
      co_await passPortal(move.to);
      break;
    case 1074:
      co_return;
    case 255:
      playClips(partOfBlock(*stage_, move.to, "block_ani/eff_skill_statues"), "eff_skill_Statues_idle");
      break;
    case 270:
      playClips(partOfBlock(*stage_, move.to, "block_ani/eff_skill_coach"), "eff_skill_coach_idle");
      break;
    case 4014:
      co_await playOnBlock(*stage_, move.to, "eff_summer_water_2");
      break;
    case 4015:
      playOnBlock(*stage_, move.to, "eff_champion_superplay_selected");
      break;
    case 4023:
      co_return co_await landByBalloon(move);
    case 1514:
    case 180551:
      if (move.cause == 4516) break;
      stage_->_cameraControl->PlayAnim("anim_camera_monster2");
      co_await act(move, "spend_landing", true);
      co_return;
    default:
      break;
  }
  co_await act(move, "warp_close", true);
  if (move.cause == 1028) co_await engine::seconds(1);
}
