/*
 * Gives a player's piece another body in the middle of a match and brings the portrait on the
 * panel into line. Both public routines take the mark of the turn off, exchange the body, dress
 * the new one with colours and lasting effects, and put the mark back. ChangeCharacter does this
 * for the viewer with a body the piece already has at hand. CoWaitChangedCharacter loads the model
 * of a substitute, can do without animation, and holds back money through a flag in MatchHolds
 * until it ends.
 */
#include "match/buffs/character_swaps.h"

#include "engine/assets.h"
#include "match/board/match_stage.h"
#include "match/buffs/character_buff_effects.h"
#include "match/core/character_change.h"
#include "match/core/emotion.h"
#include "match/core/held_cards.h"
#include "match/core/match_holds.h"
#include "match/hud/hud_identity.h"
#include "match/hud/hud_purses.h"
#include "match/hud/ingame_hud.h"
#include "match/local/match_lesson.h"
#include "match/pieces/buff_effect_control.h"
#include "match/pieces/ingame_character.h"
#include "match/team_colors.h"
#include "ui/item_models.h"

using engine::Routine;

namespace {

// Colours the new body and gives it the effects that have gone with the old one.
void dress(const MatchStage& stage, const ingame_character& piece) {
  ApplyTeamColor(piece.object(), piece.ColorIndex);
  ApplyBuildingColor(piece.object(), piece.ColorIndex);
  if (piece.Use3D) ApplyTeamColor3D(piece.object(), piece.ColorIndex);
  // The colours go to the piece itself, but effects need a body to stand on.
  if (!piece.RenderObject()) return;
  // The control comes before showState, so that the new body has one when the effect of a current
  // buff is put back.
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
  if (const auto lesson = MatchLesson::running()) lesson->ChangeLargePortraitMe();
  // The caller hands in no grade, so the portrait is drawn with this one.
  constexpr int32_t grade = 3;
  if (const auto hud = stage.GetHUD(me))
    hud->get<UIIngameHud>()->identity().ChangeHUDPortrait(changeCharId, grade);
  stage.start(stage.AttachTurnMarkToCharacter(me));
  co_await piece->PlayAni("warp_close", true);
}

namespace {

// Gives the piece another body. The mark of the turn is off the piece afterwards.
Routine ChangeInGameCharacter(MatchStage& stage, int64_t accountId, int32_t characterId) {
  co_await stage.start(stage.DetachTurnMarkFromCharacter());  // or it would go with the old body
  co_await engine::nextFrame();
  // The piece is looked up only after the waits, as it may have gone meanwhile.
  const auto piece = stage.GetIngameCharacter(accountId);
  if (!piece) co_return;
  const auto model = engine::assets::instantiate(util::solidCharacterModel(characterId).path);
  if (!model) co_return;
  piece->ChangeInGameCharacterResource(model.get());
  // The instance was only the source for the new body and must not stay in the scene beside it.
  model->destroyNow();
  dress(stage, *piece);
}

Routine greet(engine::Ref<UIIngameHud> hud, const ingame_main& main) {
  co_await hud->EndChange();
  main.moment(Emotion{hud->player().PlayerID(), EMOTION_TYPE::ET_HELLO});
}

// While one of these exists no money flies. It ends with the swap, also when that is cut short.
struct MoneyHeld {
  engine::Ref<const ingame_main> main;
  explicit MoneyHeld(const ingame_main& main) : main(main) {
    main.notes<MatchHolds>()._isWaitChangedCharacter = true;
  }
  ~MoneyHeld() {
    // The routine that holds this object can outlast the match, so the reference is tested first.
    if (main) main->notes<MatchHolds>()._isWaitChangedCharacter = false;
  }
};

}  // namespace

Routine CoWaitChangedCharacter(MatchStage& stage, const Player& player, size_t substitute, bool isAnimation) {
  const ingame_main& main = stage.main();
  const int64_t id = player.PlayerID();
  // A copy, since the routine waits several times before it uses the grade. An index outside the
  // list makes at() throw, so callers check it first.
  const USER_ITEM_CHARACTER character = player.EquipInfo().characterSub.at(substitute);
  const MoneyHeld held(main);
  const auto panel = stage.GetHUD(id);
  const auto hud = panel ? panel->get<UIIngameHud>() : nullptr;
  // For a bankrupt player only the panel changes and the news goes out.
  const auto piece = player.Bankruptcy ? nullptr : stage.GetIngameCharacter(id);
  isAnimation = isAnimation && hud && piece;
  // A loan or a payment that is being shown ends first. The hold already stands, so no new money
  // sets off during this wait.
  if (hud) co_await engine::until([&] { return !hud->purses().showsVeyFallOrCashRise(); });

  if (isAnimation) {
    // The piece and the panel open together, and only the panel is waited for.
    piece->start(piece->PlayAni("warp_open", false));
    co_await hud->BeginChange();
  }
  if (piece) co_await ChangeInGameCharacter(stage, id, character.iteminfo_char_ID);
  main.moment(CharacterChanged{id, isAnimation});
  if (hud) hud->identity().ChangeHUDPortrait(character.iteminfo_char_ID, character.grade);
  if (!piece) co_return;

  if (isAnimation) {
    // The greeting runs beside the closing warp and does not delay it.
    hud->start(greet(hud, main));
    co_await piece->PlayAni("warp_close", true);
    piece->start(piece->PlayAni("in_turn", true));
  } else {
    // Off and on again, so that the idle clip starts afresh on the new body.
    piece->ActiveIdleAni(false);
    piece->ActiveIdleAni(true);
  }
  if (const auto solid = piece->RenderObject() ? piece->RenderObject()->find("main_3d") : nullptr)
    solid->setScale({1, 1, 1});
  // The mark returns to whoever has the turn, who need not be the player that was changed.
  if (main.GetPlayer(main._currentTurnUserId))
    stage.start(stage.AttachTurnMarkToCharacter(main._currentTurnUserId));
}
