#include "match/effects/placement.h"

#include "data/records/rows_map.h"
#include "engine/particles.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/camera_control.h"
#include "match/core/match_views.h"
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

// Skills as they are, buffs from 1000, abilities from 2000, the rest by numbers of their own.
int32_t lookOf(int32_t cause) {
  static const std::map<int32_t, int32_t> same{
      {43, 14},         {17, 16},      {209, 16},    {111, 28},     {5058, 28},    {178, 37},    {150, 56},
      {216, 56},        {191, 56},     {143, 62},    {1011011, 62}, {5062, 100},   {204, 18},    {215, 18},
      {266, 18},        {276, 18},     {179, 118},   {1078, 176},   {1103, 176},   {4002, 207},  {1087, 228},
      {1097, 228},      {1098, 228},   {1158, 228},  {5065, 228},   {960580, 246}, {301, 282},   {4020, 282},
      {161002, 282},    {120003, 282}, {1133, 1059}, {1241, 1059},  {1242, 1059},  {1243, 1059}, {1093, 1073},
      {1251, 1227},     {1305, 1304},  {1516, 1514}, {4516, 1514},  {5049, 5005},  {5052, 5005}, {5055, 5005},
      {120104, 120103}, {950068, 264}};
  constexpr int32_t charm = 100'100;
  if (cause >= charm && cause < charm + 8 && cause != charm + 6) return charm;
  const auto found = same.find(cause);
  return found == same.end() ? cause : found->second;
}

bool isOneOf(int32_t cause, std::initializer_list<int32_t> causes) {
  return std::ranges::find(causes, cause) != causes.end();
}

// They need no warp: what moved the piece has taken it away, or throws it over.
bool leavesByItself(int32_t cause) {
  return isOneOf(cause, {120003}) ||
         isOneOf(lookOf(cause), {16, 18, 28, 37, 83, 100, 101, 144, 254, 1028, 1074, 1514, 120103});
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

  void show(bool on) const {
    if (piece.RenderObject()) piece.RenderObject()->setActive(on);
  }
};

void Placement::created() {
  _stage = object().get<MatchStage>();
  _stage->main().after<P_GC_MOVE_TO_BLOCK>(*this, &Placement::MoveToBlock);
}

void Placement::tellStopped(const P_GC_MOVE_TO_BLOCK& p) const {
  const auto effects = _stage->GetCharEffect(p.playerID);
  if (!effects) return;
  if (isOneOf(p.causeType, {5001, 5022})) effects->StartBuffEffect("eff_goods_CharShield");
  if (p.causeType == 1143) effects->StartBuffEffect("eff_skill_rubber_reverse_2");
  if (p.causeType == 1077) effects->StartBuffEffect("eff_skill_Rubber2");
}

Routine Placement::MoveToBlock(P_GC_MOVE_TO_BLOCK p) {
  if (ingame_main::IsStopped(p)) {
    tellStopped(p);
    co_return;
  }
  const auto piece = _stage->GetIngameCharacter(p.playerID);
  if (!piece || !_stage->GetMount(p.blockID)) co_return;
  Move move{.player = p.playerID,
            .cause = p.causeType,
            .look = lookOf(p.causeType),
            .from = piece->CurrentBlock,
            .to = p.blockID,
            .piece = *piece};
  co_await leave(move);
  if (!leavesByItself(move.cause)) {
    co_await act(move, "warp_open", false);
    co_await engine::seconds(0.5f);
  }
  put(move);
  co_await comeDown(move);
  _stage->arrived(p.playerID);
}

void Placement::put(const Move& move) {
  const auto mount = _stage->GetMount(move.to);
  const auto next = _stage->GetRegion(_stage->main().ExpectBlock(move.to).Next()->Id());
  move.piece.Face(next->worldPosition().x > _stage->GetRegion(move.to)->worldPosition().x);
  move.piece.object().setParent(mount.get());
  move.piece.object().setWorldPosition(mount->worldPosition());
  move.piece.CurrentBlock = move.to;
}

Pending Placement::act(const Move& move, std::string_view animation, bool reserveIdle) const {
  return _stage->start(_stage->PlayCharAnimation(move.player, std::string(animation), reserveIdle));
}

// --- leaving -----------------------------------------------------------------------------------------------

Routine Placement::leave(Move& move) {
  const ingame_main& main = _stage->main();
  const Block& target = main.ExpectBlock(move.to);
  const auto onStart = _stage->GetBlockEffect(move.from);
  int32_t shown = move.look;
  if (move.cause == 191) shown = 0;  // seen on arrival only
  if (move.cause == 221 && target.Owner() != move.player) shown = 56;
  if (move.cause == 118 && !main.IsGoodBlock(target.BlockType())) {
    if (const auto effects = _stage->GetCharEffect(move.player))
      co_await effects->StartBuffEffect("eff_skill_WeirdInvitation2");
    co_return;
  }
  if (isOneOf(move.cause, {1012, 1013}) && onStart) onStart->ClearBuffEffect(1);
  if (move.cause == 1138)
    if (const auto effects = _stage->GetCharEffect(move.player);
        effects && effects->IsShown(0, "eff_skill_already_dead_1"))
      effects->ClearBuffEffect(0);
  if (move.cause == 234) act(move, "bad", true);
  MatchToasts::of(_stage->main()).showCharmOf(move.cause);
  co_await showCause(*_stage, departures, shown, {.from = move.player, .block = move.to, .start = move.from});

  switch (move.look) {
    case 16:
    case 100:
    case 144:
    case 254:
      move.show(false);
      break;
    case 18:
    case 101:
      ShowPushEffect(*_stage, move.player, move.to, move.look == 18 ? "Push" : "MoveOfVeruzivuzavi");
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
      MatchToasts::of(_stage->main())
          .WaitAndShowToast("AdventureMap_ability1_name", "AdventureMap_ability1_desc", 2);
      co_await slide(move);
      break;
    default:
      break;
  }
  if (move.cause < 2000 || move.cause > 2999) co_return;
  if (const auto alerts = _stage->GetCharAlert(move.player)) {
    const auto alert = alerts->OnShowItemAlert(itemAlert(move.cause));
    if (alert) co_await engine::seconds(lengthOf(alert, {"ingame_item_in", "ingame_item_out"}));
  }
}

Routine Placement::timedEffect(int32_t blockId, std::string effect, float time, const Move& move,
                               bool appears) {
  const auto effects = _stage->GetBlockEffect(blockId);
  const Pending over = effects ? effects->StartBuffEffect(std::move(effect)) : Pending();
  co_await engine::seconds(time);
  move.show(appears);
  co_await over;
}

Routine Placement::passPortal(int32_t blockId) {
  const auto region = _stage->GetRegion(blockId);
  const auto place = region ? region->find("block_ani") : nullptr;
  const auto portal = place ? childFrom(*place, "rpg_warp", "Effect/Prefab/map/eff_portal") : nullptr;
  if (portal) co_await util::DelayDeactiveByAnimation(portal, "eff_portal");
}

Routine Placement::slide(const Move& move) {
  const auto mount = _stage->GetMount(move.to);
  const auto next = _stage->GetRegion(_stage->main().ExpectBlock(move.to).Next()->Id());
  move.piece.Face(next->worldPosition().x > _stage->GetRegion(move.to)->worldPosition().x);
  if (const auto effects = _stage->GetCharEffect(move.player))
    effects->StartBuffEffect("Effect/Prefab/ingame/eff_character_trail_smoke", 0,
                             {.bAttachParent = true, .useFullPath = true});
  co_await util::MovePosition(move.piece.object(), mount->worldPosition(), 0.8f);
}

// --- arriving ----------------------------------------------------------------------------------------------

Routine Placement::comeDown(Move& move) {
  int32_t shown = move.look;
  if (move.cause == 221 && _stage->main().ExpectBlock(move.to).Owner() != move.player) shown = 56;
  if (isOneOf(move.cause, {1012, 1013}))
    if (const auto effects = _stage->GetBlockEffect(move.from)) effects->ClearBuffEffect(1);
  if (isOneOf(move.look, {16, 100, 254})) move.show(true);
  co_await showCause(*_stage, arrivals, shown, {.from = move.player, .block = move.to, .start = move.from});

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
    case 1514:
      if (move.cause == 4516) break;
      _stage->_cameraControl->PlayAnim("anim_camera_monster2");
      co_await act(move, "spend_landing", true);
      co_return;
    default:
      break;
  }
  co_await act(move, "warp_close", true);
  if (move.cause == 1028) co_await engine::seconds(1);
}
