#include "match/buffs/character_swaps.h"

#include "engine/assets.h"
#include "match/board/match_stage.h"
#include "match/buffs/character_buff_effects.h"
#include "match/hud/hud_identity.h"
#include "match/hud/ingame_hud.h"
#include "match/pieces/buff_effect_control.h"
#include "match/pieces/ingame_character.h"
#include "match/team_colors.h"
#include "text/format.h"
#include "ui/item_models.h"

using engine::Routine;

namespace {

// The effects of the old body have gone with it.
void dress(const MatchStage& stage, const ingame_character& piece) {
  ApplyTeamColor(piece.object(), piece.ColorIndex);
  if (piece.Use3D) ApplyTeamColor3D(piece.object(), piece.ColorIndex);
  if (!piece.RenderObject()) return;
  piece.RenderObject()->getOrAdd<buffEffect_control>();
  stage.object().get<CharacterBuffEffects>()->showState(stage.main().ExpectPlayer(piece.PlayerID));
}

}  // namespace

Routine ChangeCharacter(MatchStage& stage, int32_t changeCharId) {
  const int64_t me = stage.main().ViewerID();
  const auto piece = stage.GetIngameCharacter(me);
  if (!piece) co_return;
  stage.start(stage.DetachTurnMarkFromCharacter());
  co_await engine::nextFrame();
  co_await piece->PlayAni("warp_open", false);
  piece->ChangeCharacterResource();
  co_await engine::nextFrame();
  dress(stage, *piece);
  engine::notBuilt("direction_tutorial.ChangeLargePortraitMe");
  constexpr int32_t grade = 3;
  if (const auto hud = stage.GetHUD(me))
    hud->get<UIIngameHud>()->identity().ChangeHUDPortrait(changeCharId, grade);
  stage.start(stage.AttachTurnMarkToCharacter(me));
  co_await piece->PlayAni("warp_close", true);
}

Routine ChangeInGameCharacter(MatchStage& stage, int64_t accountId, int32_t characterId) {
  stage.start(stage.DetachTurnMarkFromCharacter());
  co_await engine::nextFrame();
  const auto piece = stage.GetIngameCharacter(accountId);
  if (!piece) co_return;
  const auto model = engine::assets::instantiate(
      util::GetCharacterResourceObject(text::format("Character/INGAME_CHARACTER_{0:D2}", characterId)).path);
  if (!model) co_return;
  piece->ChangeInGameCharacterResource(model.get());
  model->destroyNow();
  dress(stage, *piece);
}
