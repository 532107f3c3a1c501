/*
 * Shows the tame buffs of players as figures on the board, fed by the match's events. A coming
 * buff takes a figure from a pool, colours it and places it; a going buff hides the figure and
 * frees it for the next of its type. Between the two, arrivals place the figures anew, moves hide
 * them, and buff changes rewrite their turns. The gift box is the exception: it stands where the
 * trigger's piece was and does not follow anyone. Pool entries carry the state the methods share:
 * an owner of -1 means free, and `isShown` tells whether the entry clip has been played.
 */
#include "match/buffs/tames.h"

#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "data/records/user_equip.h"
#include "engine/assets.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/buffs/effect_paths.h"
#include "match/core/match_views.h"
#include "match/core/pet_moments.h"
#include "match/effects/move_effects.h"
#include "match/pieces/alert_control.h"
#include "match/pieces/ingame_character.h"
#include "match/team_colors.h"
#include "text/string_manager.h"
#include "ui/awaited_motions.h"
#include "ui/find.h"
#include "widgets/sprite.h"

using engine::Object;
using engine::Ref;
using engine::Routine;

namespace {

using enum BUFF_TYPE::Type;
using enum TameKind::Tint;

const engine::ComponentClass<Tames> registered{"Tames"};
const MatchView<Tames> view{ViewOrder::tames};

// Most kinds name their clips alike.
TameKind usual(std::vector<int32_t> types, const std::string& effect, TameKind::Tint tint,
               const std::string& act = {}, bool actsAtEnemy = false) {
  // For "eff_skill_lamplight" with "_skill" the clips are "eff_skill_lamplight_in", "_idle" and
  // "_out" on the same stem, and "eff_skill_lamplight_skill" to act. Without a suffix `act` stays
  // empty, which later means that there is nothing to act.
  return {std::move(types),
          effect,
          tint,
          effect + "_in",
          effect + "_idle",
          effect + "_out",
          act.empty() ? act : effect + act,
          actsAtEnemy};
}

// Null for a buff that has no figure. Types get into the pool after passing this lookup, so code
// that starts from a pooled figure may dereference the result.
const TameKind* kindOf(int32_t buffType) {
  for (const TameKind& kind : tameKinds())
    if (std::ranges::count(kind.types, buffType) != 0) return &kind;
  return nullptr;
}

// Cuts off what is playing and queues the clips in order. Empty names are skipped, so callers can
// pass an optional action between two clips.
void play(const Ref<Object>& tame, std::initializer_list<std::string_view> clips) {
  const auto player = tame ? tame->get<engine::ClipPlayer>() : nullptr;
  if (!player) return;
  player->stop();
  for (const std::string_view clip : clips)
    if (!clip.empty()) player->queue(clip);
}

}  // namespace

const std::vector<TameKind>& tameKinds() {
  // Built once and never changed, so pointers from `kindOf` stay valid. Types in one row share
  // their looks, but not their pooled figures.
  static const std::vector<TameKind> kinds{
      {{BFT_CASPER}, "eff_skill_Ghost", ofOwner, "ghost_in", "ghost_idle_a", "ghost_out"},
      {{BFT_IMMOBILITY},
       "eff_skill_giftbox_01",
       ofTrigger,
       "eff_skill_giftbox_in",
       "eff_skill_giftbox_idle",
       "eff_skill_giftbox_out"},
      {{BFT_OMINOUS_ENERGY}, "eff_skill_EvilEye", ofOwner, "Evileye_in", "Evileye_idle", "Evileye_out"},
      usual({BFT_HUNTERS_EYE, BFT_HUNTERS_EYE_FORCE}, "eff_skill_bountyhunter", ofOwner, "_firing"),
      usual({BFT_LAMP_LIGHT}, "eff_skill_lamplight", ofOwner, "_skill", true),
      {.types = {BFT_DRUMSTICK, BFT_DRUMSTICK_FORCE},
       .effect = "eff_skill_drumstick",
       .tint = ofOwner,
       .in = "eff_skill_toy_in",
       .idle = "eff_skill_toy_idle",
       .out = "eff_skill_toy_out",
       .isDrawnLookingLeft = true},
      usual({BFT_BLURRY_EYES_SNAKE, BFT_BLIND_EYES_SNAKE, BFT_TRICK_EYES_SNAKE}, "eff_skill_vipersfang",
            ofOwner, "_skill"),
      usual({BFT_DEFENCE_DEBUFF_TAME}, "eff_skill_shield", ofOwner, "_skill", true),
      usual({BFT_PLUNDER_TAME, BFT_PLUNDER_FORCE_TAME}, "eff_skill_glutton", ofTrigger, "_active", true),
      usual({BFT_VENGEFUL_DOLL_TAME, BFT_VENGEFUL_DOLL_FORCE_TAME}, "eff_skill_voodoo_doll", ofTrigger),
      usual({BFT_ALARM_TAME, BFT_ALARM_TAME_FORCE}, "eff_goods_alarm_clock", ofOwner, "_active"),
  };
  return kinds;
}

// The component must already be on the stage's object, as the result is dereferenced unchecked.
Tames& Tames::of(const MatchStage& stage) { return *stage.object().get<Tames>(); }

void Tames::created() {
  stage_ = object().get<MatchStage>();
  const ingame_main& main = stage_->main();
  // The routine is handed back to the event, while a going tame is dealt with on the spot.
  main.at<TameComes>(*this,
                     [this](const TameComes& tame) { return AddTameToChar(tame.playerID, tame.buffType); });
  main.at<TameGoes>(*this, [this](const TameGoes& tame) { ReturnTameObject(tame.playerID, tame.buffType); });
  main.joined.listen(*this, [this](const Player& player) {
    player.buffChanged.listen(*this, [this](const Player& own, int32_t) { SetSkillTurn(own.PlayerID()); });
  });
  // When the whole state is shown, no tame has just come, so the figures are made from the buffs
  // the players already hold.
  main.showState.listen(*this, [this] {
    for (const auto& player : stage_->main()._players)
      for (const BUFF_INFO& tame : player->TameBuff.GetTameBuffInfos())
        start(AddTameToChar(player->PlayerID(), tame.buffType));
  });
  stage_->arrived.listen(*this, [this](int64_t playerID) {
    ShowTameObject(playerID, stage_->main().ExpectPlayer(playerID).CurrentBlockId());
  });
}

// --- the pool

Ref<Object> Tames::GetActiveTameObject(int64_t playerId, int32_t tameType) const {
  // Free figures have owner -1 and so do not match a real player's id.
  for (const TameObject& tame : pool_)
    if (tame.type == tameType && tame.ownerId == playerId) return tame.figure;
  return {};
}

// Hands out a free figure of exactly this type, or makes one. The reference points into a vector
// that may grow with the next call, so it must not be kept across a wait. The type needs a kind,
// as its template path comes from there.
Tames::TameObject& Tames::TakeTameObject(int64_t triggerPlayerId, int64_t playerId, int32_t tameType) {
  auto tame =
      std::ranges::find_if(pool_, [&](auto& one) { return one.type == tameType && one.ownerId == -1; });
  if (tame == pool_.end()) {
    const auto made =
        engine::assets::instantiate(effectPath(kindOf(tameType)->effect), stage_->_particleEffectRoot.get());
    made->add<alert_control>().Init(*stage_, "mark_mount");
    // Inserting may move the entries, so the iterator is taken anew from the result.
    tame = pool_.insert(tame, {tameType, made});
  }
  *tame = {tameType, tame->figure, triggerPlayerId, playerId};
  // The entry has just been rewritten with `isShown` false, so that the next `place` plays the
  // entry clip even on a figure used before.
  tame->figure->setActive(true);
  return *tame;
}

void Tames::ReturnTameObject(int64_t playerId, int32_t tameType) {
  for (TameObject& tame : pool_) {
    if (tame.type != tameType || tame.ownerId != playerId) continue;
    // This has to come before the entry is reset, which forgets who the trigger was.
    if (tameType == BFT_IMMOBILITY) showPiece(tame.triggerId, true);
    tame.figure->get<alert_control>()->OffCurrentAlert(0, true);
    tame.figure->setActive(false);
    // Keeps the type and the figure; the ids fall back to -1, which puts the figure up for reuse.
    tame = {tameType, tame.figure};
  }
}

// --- coming

Routine Tames::AddTameToChar(int64_t playerID, int32_t buffType) {
  const Player& player = stage_->main().ExpectPlayer(playerID);
  // The player must hold the buff at the call. It is copied because the player's list can change
  // while the pet makes way, and after that wait it is looked up again.
  const BUFF_INFO buff = *player.TameBuff.TameBuffInfo(buffType);
  co_await stage_->main().moment(PetMakesWay{playerID});
  if (!player.TameBuff.TameBuffInfo(buffType)) co_return;  // the tame is gone already
  const TameKind* kind = kindOf(buffType);
  const auto piece = stage_->GetIngameCharacter(playerID);
  if (buffType == BFT_IMMOBILITY) {
    co_await boxIn(playerID, buff);
  } else if (kind && piece) {
    // This reference is safe to use because nothing is awaited before its last use.
    TameObject& tame = TakeTameObject(buff.triggerPlayerId, playerID, buffType);
    const int32_t color = stage_->GetColorIndex(kind->tint == ofTrigger ? buff.triggerPlayerId : playerID);
    ApplyTeamColor(*tame.figure, color);
    place(tame, piece->CurrentBlock);
  }
  co_await engine::nextFrame();
}

// The player who has caused the buff hides in a gift box.
Routine Tames::boxIn(int64_t playerID, BUFF_INFO buff) {
  // Without a piece or its block no figure is taken, and the trigger's piece stays visible.
  const auto piece = stage_->GetIngameCharacter(buff.triggerPlayerId);
  const auto ground = piece ? partOfBlock(*stage_, piece->CurrentBlock, "block_ani") : nullptr;
  if (!ground) co_return;
  // A copy, not a reference: while the entry clip is awaited another tame may come and make the
  // pool grow.
  const TameObject tame = TakeTameObject(buff.triggerPlayerId, playerID, buff.buffType);
  showPiece(buff.triggerPlayerId, false);
  if (const auto box = util::Find(*tame.figure, "giftbox/Box_01")) ApplyTeamColor(*box, piece->ColorIndex);
  tame.figure->setWorldPosition(ground->worldPosition());
  const TameKind& kind = *kindOf(buff.buffType);
  co_await util::WaitAnimation(tame.figure, kind.in);
  play(tame.figure, {kind.idle});
  showTurns(tame);
}

// Hiding works for anyone with a rendered piece, but a bankrupt player's piece is not brought
// back, for instance when their gift box goes.
void Tames::showPiece(int64_t playerID, bool on) const {
  const auto piece = stage_->GetIngameCharacter(playerID);
  if (!piece || !piece->RenderObject() || (on && stage_->main().ExpectPlayer(playerID).Bankruptcy)) return;
  piece->RenderObject()->setActive(on);
  piece->ActiveIdleAni(on);
}

// Safe to repeat for a figure that already stands: it moves and turns, but its clips are not
// restarted.
void Tames::place(TameObject& tame, int32_t blockId) {
  const auto spot = placeBehind(*stage_, blockId);
  if (!spot) return;
  // The tames of one player stand side by side.
  const auto& held = stage_->main().ExpectPlayer(tame.ownerId).TameBuff.GetTameBuffInfos();
  constexpr float shifts[] = {0, 0.5f, -0.5f};
  // The rank among the held tames picks the shift: the first stands in the middle, the second at
  // +0.5, the third at -0.5, and a rank of 3 would wrap round to the middle.
  const size_t rank = std::ranges::find(held, tame.type, &BUFF_INFO::buffType) - held.begin();
  Object& figure = *tame.figure;
  figure.setWorldPosition(spot->position + engine::Vec3(shifts[rank % std::size(shifts)], 0, 0));

  const TameKind& kind = *kindOf(tame.type);
  // Mirrors the figure when the wanted direction differs from the drawn one. The drumstick, drawn
  // looking left, gets -1 where the others get 1.
  if (const auto turned = util::Find(figure, "main/scale"))
    turned->setScale({spot->looksRight != kind.isDrawnLookingLeft ? 1.0f : -1.0f, 1, 1});

  const BoardBlock& block = stage_->main().ExpectBlock(blockId);
  // Stays empty for the other kinds and blocks, and `play` then goes from the entry clip straight
  // to the idle one.
  std::string_view action =
      kind.actsAtEnemy && block.IsEnemyBlock(tame.triggerId) ? kind.act : std::string_view();
  if (tame.type == BFT_CASPER && block.BlockType() == BoardBlock::BT_DEAL)
    action = spot->block.Owner() == tame.triggerId ? "ghost_idle_b" : "ghost_idle_c";
  // Sets the flag and tests its old value in one step, so the entry is played once until
  // `HideTameObjectWhenMove` clears it.
  if (!std::exchange(tame.isShown, true)) play(tame.figure, {kind.in, action, kind.idle});
  showTurns(tame);
}

// --- following their player

void Tames::ShowTameObject(int64_t playerId, int32_t blockId) {
  // A player who moves on at once would have the tame come in just to leave again.
  if (isAboutToMove(stage_->main(), playerId)) return;
  for (TameObject& tame : pool_)
    if (tame.ownerId == playerId && tame.type != BFT_IMMOBILITY) place(tame, blockId);
}

// The entry keeps its owner, so the figure is not free while it is away; the next `place` brings
// it in again. The exit clip is played just once even if this is called twice, but the alert is
// switched off either way.
void Tames::HideTameObjectWhenMove(int64_t playerId) {
  for (TameObject& tame : pool_) {
    if (tame.ownerId != playerId || tame.type == BFT_IMMOBILITY) continue;
    if (std::exchange(tame.isShown, false)) play(tame.figure, {kindOf(tame.type)->out});
    tame.figure->get<alert_control>()->OffCurrentAlert();
  }
}

// --- what they tell and do

void Tames::showTurns(const TameObject& tame) const {
  const auto alert = tame.figure->get<alert_control>()->OnShowAlert(
      tame.type == BFT_IMMOBILITY ? "INGAME_STATUS_ALERT_SPECIAL_GIFT"
                                  : "INGAME_STATUS_ALERT_LITTLEGHOST_TURN");
  if (!alert) return;
  if (const auto icon =
          tame.type == BFT_IMMOBILITY ? nullptr : util::GetComponent<widget::Sprite>(*alert, "icon"))
    icon->setName("ingame_status_alert_littleghost_turn_team_" + colorNameOf(*stage_, tame.triggerId));
  // The number is written after the alert is up, since it goes into the alert that is current.
  SetSkillTurn(tame.ownerId);
}

// Rewrites the turns of all tames the player holds, as a change to their buffs does not say here
// which tame it concerns. A negative count, such as -1, is shown as endless.
void Tames::SetSkillTurn(int64_t playerID) const {
  for (const BUFF_INFO& buff : stage_->main().ExpectPlayer(playerID).TameBuff.GetTameBuffInfos())
    if (const auto figure = GetActiveTameObject(playerID, buff.buffType))
      writePart(figure->get<alert_control>()->CurAlert(), "skill_turn",
                buff.remainTurnCount < 0 ? "∞" : std::to_string(buff.remainTurnCount));
}

void Tames::PlayAni(int64_t playerID, int32_t buffType, std::string_view playAni) const {
  if (const auto figure = GetActiveTameObject(playerID, buffType))
    play(figure, {playAni, kindOf(buffType)->idle});
}

void Tames::act(int64_t playerID, int32_t buffType) const {
  // Without this check an empty clip would still stop the figure and restart its idling.
  if (const TameKind* kind = kindOf(buffType); kind && !kind->act.empty())
    PlayAni(playerID, buffType, kind->act);
}

// The strings are taken by value because the routine outlives the call. The figure plays its clip
// even when there is no alert to carry the words.
Routine Tames::ShowAlert(int64_t playerID, int32_t buffType, std::string stringKey, std::string playAni) {
  PlayAni(playerID, buffType, playAni);
  const auto figure = GetActiveTameObject(playerID, buffType);
  const auto alert = figure ? figure->get<alert_control>()->CurAlert() : nullptr;
  const auto words = alert ? alert->find("alert") : nullptr;
  if (!words) co_return;
  writePart(words, "text_alert", strings().GetString(stringKey));
  words->setActive(true);
  co_await util::WaitAnimation(words, "ingame_alert_in");
  co_await engine::seconds(1.5);
  co_await util::WaitAnimation(words, "ingame_alert_out");
  // The words are tested again, since they may have gone during the waits.
  if (words) words->setActive(false);
}
