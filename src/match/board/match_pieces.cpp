// The pieces on the board: who joins gets one, with all that belongs to it.
#include "app/game_global.h"
#include "core/color_markup.h"
#include "core/game_state.h"
#include "data/records/rows_character.h"
#include "data/records/rows_map.h"
#include "data/records/rows_rank.h"
#include "data/tables/data_manager.h"
#include "data/tables/ui_define.h"
#include "engine/assets.h"
#include "match/board/block_control.h"
#include "match/board/board_habits.h"
#include "match/board/fixed_character.h"
#include "match/board/hud_places.h"
#include "match/board/match_stage.h"
#include "match/board/piece_depths.h"
#include "match/board/prison_look.h"
#include "match/board/stage_parts.h"
#include "match/core/room_rules.h"
#include "match/core/theme_trait.h"
#include "match/local/match_lesson.h"
#include "match/pieces/alert_control.h"
#include "match/pieces/buff_effect_control.h"
#include "match/pieces/dice_control.h"
#include "match/pieces/direction_player.h"
#include "match/pieces/ingame_character.h"
#include "match/pieces/piece_character.h"
#include "match/ranker_honours.h"
#include "match/team_colors.h"
#include "rules/play_type_helper.h"
#include "ui/awaited_motions.h"
#include "ui/find.h"
#include "ui/item_models.h"

using engine::Object;
using engine::Ref;
using engine::Routine;

namespace {

void addRankerEffect(ingame_character& character, const USER_GAME_RECORD& record) {
  const auto* row = honourOf(tables()._rankerIngameCharEffect, record);
  const auto body =
      character.object().find(std::string(pieceBody) + (character.Use3D ? "/main_3d" : "/main"));
  const auto effect =
      row && body ? engine::assets::instantiate(row->charEffectName.view(), body.get()) : nullptr;
  if (!effect) return;
  character.CharLadderRankEffectAni = effect->get<engine::ClipPlayer>();
  if (const auto flare = effect->find("start")) flare->setActive(false);
}

}  // namespace

// --- joining

void MatchStage::join(const Player& player) {
  if (!CreateCharacter(player)) return engine::logError("Not found Users CharacterID");

  const auto steps = engine::assets::instantiate("Prefab/INGAME_DIRECTION_PLAYER");
  Object& director = steps ? *steps : Object::create("INGAME_DIRECTION_PLAYER");
  auto& direction = director.getOrAdd<direction_player>();
  direction.Init(player, *this);
  directionPlayerObjects_[player.PlayerID()] = direction;

  _diceControl->Listen(player);
  _blockControl->Listen(player);
  player.wentBankrupt.listen(*this, &MatchStage::showBankruptcy);
  player.leavesBlock.listen(*this, [this](const Player& own, int32_t blockId) { faceForward(own, blockId); });
  LoadCursorPrefab(player);
  prepareCompanions(player);
}

// The prison of the mansion is a mirror, and who sits in it is seen mirrored.
void MatchStage::faceForward(const Player& player, int32_t leftBlockId) const {
  const Block* left = main_->GetBlock(leftBlockId);
  const auto piece = GetIngameCharacter(player.PlayerID());
  if (themeTrait<PrisonLook>(*main_).unscalesAtFirstStep && left && left->BlockType() == Block::BT_PRISON &&
      piece && piece->RenderObject())
    piece->RenderObject()->setScale(piece->SrcScale);
}

void MatchStage::PreLoadCharacter(int32_t charId) {
  // The first copy makes the assets read the template, and they keep it.
  if (const auto copy = engine::assets::instantiate(util::solidCharacterModel(charId).path))
    copy->destroyNow();
}

void MatchStage::prepareCompanions(const Player& player) const {
  // Read now, so that a change of characters does not halt the match.
  for (const USER_ITEM_CHARACTER& sub : player.EquipInfo().characterSub)
    if (sub.seq > 0 && sub.iteminfo_char_ID > 0) PreLoadCharacter(sub.iteminfo_char_ID);
}

namespace {

// The tutorial may lend a stronger character in the middle of the match (buffs/character_swaps.h).
void prepareLentCharacter(Object& piece) {
  const ITEM_CHARACTER* row = tables()._itemCharacterMap.find(UIDefine::TutorialMeCharacterIDAd);
  if (!global().isIngameTutorial || !isCharacterOffered() || !row) return;
  const auto body = engine::assets::instantiate(util::characterModel(*row).path, &piece);
  if (!body) return;
  body->setName(preparedBody);
  body->add<buffEffect_control>();
  body->setActive(false);
}

// An object at the place where the player begins.
Object& putAtStart(const MatchStage& stage, const Player& player) {
  const bool startsOdd = player.PlayInfo()._startBlockType == BoardBlock::BT_START_ODD;
  const auto start = stage.GetRegion(startsOdd ? BoardBlock::BT_START_ODD : BoardBlock::BT_START);
  const auto mount = start ? util::FindChildRecursive(*start, "char_mount") : nullptr;
  Object& piece = Object::create("Char_" + std::to_string(player.SlotIndex));
  if (!mount) return piece;
  piece.setPosition(mount->worldPosition());
  piece.setScale(mount->worldScale());  // as large as the blocks are
  return piece;
}

util::Model bodyOf(const ITEM_CHARACTER& shown) {
  const int32_t fixCharID = gameState<FixedCharacter>().fixCharID;
  return fixCharID != -1 ? util::solidCharacterModel(fixCharID) : util::characterModel(shown);
}

}  // namespace

bool MatchStage::CreateCharacter(const Player& player) {
  const ITEM_CHARACTER* row = characterOrFirst(player.EquipInfo().character.iteminfo_char_ID);
  if (!row) return false;

  const ITEM_CHARACTER& shown = *shownCharacter(player);
  Object& piece = putAtStart(*this, player);
  const util::Model model = bodyOf(shown);
  if (const auto body = engine::assets::instantiate(model.path, &piece)) {
    body->setName(pieceBody);
    body->add<buffEffect_control>();
  }

  auto& character = piece.add<ingame_character>();
  character.PlayerID = player.PlayerID();
  character.CurrentBlock = player.CurrentBlockId();
  character.ColorIndex = colorIndexOf(player);
  character.Bankrupt = player.Bankruptcy;
  character.Use3D = util::isSolid(shown);
  if (character.Use3D && character.RenderObject()) character.SrcScale = character.RenderObject()->scale();
  character.LandMarkPrefab = row->landmarkPrefabName.str();
  character.UseDefaultCharPrefab = model.isCommon;
  addRankerEffect(character, player.GameRecordInfo());
  prepareLentCharacter(piece);
  piece.add<alert_control>().Init(*this, "mark_mount");
  piece.add<alert_queue_control>().Init(*this, "mark_mount");
  ApplyTeamColor(piece, character.ColorIndex);
  ApplyTeamColor3D(piece, character.ColorIndex);
  ApplyBuildingColor(piece, character.ColorIndex);
  character.ActiveIdleAni(true);
  _characters[player.PlayerID()] = character;
  return true;
}

void MatchStage::placePieces() {
  for (const auto& [id, piece] : _characters) {
    // Before the match begins, pieces at the second start of a map are on block 0 too, as far as the model
    // knows. So all pieces on block 0 stay where they were made.
    const bool isUnderWay = main_->_isGameStart;
    if (const auto mount = GetMount(piece->CurrentBlock); mount && (isUnderWay || piece->CurrentBlock != 0)) {
      const engine::Vec3 start = piece->object().worldPosition(), place = mount->worldPosition();
      if (isUnderWay) piece->Face(place.x > (piece->Use3D ? 0 : start.x));
      piece->object().setPosition(place);
    }
    if (piece->Bankrupt && piece->RenderObject()) piece->RenderObject()->setActive(false);
  }
  const Player* mover = main_->GetPlayer(main_->_currentTurnUserId);
  SortCharacterPos(playerInFront(*main_));
  if (mover && !mover->Bankruptcy && main_->CurTurnPhase != ingame_main::TURN_PHASE::DICE_PHASE)
    start(AttachTurnMarkToCharacter(mover->PlayerID()), "AttachTurnMarkToCharacter");
}

int32_t MatchStage::colorIndexOf(const Player& player) const {
  const int32_t playType = global().RoomInfo.playType, slot = player.SlotIndex;
  if (themeTrait<BoardHabits>(*main_).colorsByOrder && player.OrderNum >= 1 && player.OrderNum <= 4) {
    constexpr int32_t ofTeams[] = {0, 2, 1, 3};
    return IsTeamMatch() ? ofTeams[player.OrderNum - 1] : player.OrderNum - 1;
  }
  if (PlayTypeHelper::IsPlayTeamTagMode(playType))
    if (const auto side = teamTagSide(player.PlayerID())) return side == TeamTagSide::blue ? 1 : 0;
  if (PlayTypeHelper::IsPlayNationalWar(playType)) {
    const bool guests = player.WarGroupId != 0;
    if (!PlayTypeHelper::IsPlayNationalWarTeam(playType)) return guests ? 1 : 0;
    if (guests && slot < 2) return slot + 2;
    return !guests && slot >= 2 ? slot - 2 : slot;
  }
  return slot;
}

// --- looking things up

namespace {

template <class T>
Ref<T> onPiece(const Ref<ingame_character>& piece) {
  return piece ? piece->object().get<T>() : nullptr;
}

}  // namespace

Ref<ingame_character> MatchStage::GetIngameCharacter(int64_t playerID) const {
  const auto found = _characters.find(playerID);
  return found == _characters.end() ? nullptr : found->second;
}

Ref<alert_control> MatchStage::GetCharAlert(int64_t playerID) const {
  return onPiece<alert_control>(GetIngameCharacter(playerID));
}

Ref<alert_queue_control> MatchStage::GetCharAlertQueue(int64_t playerID) const {
  return onPiece<alert_queue_control>(GetIngameCharacter(playerID));
}

Ref<buffEffect_control> MatchStage::GetCharEffect(int64_t playerID) const {
  const auto piece = GetIngameCharacter(playerID);
  return piece && piece->RenderObject() ? piece->RenderObject()->get<buffEffect_control>() : nullptr;
}

int32_t MatchStage::GetColorIndex(int64_t playerID) const {
  const auto piece = GetIngameCharacter(playerID);
  return piece ? piece->ColorIndex : 1;
}

std::string MatchStage::GetPlayerNickNameWithTeamColor(int64_t playerID) const {
  const engine::Color color = ModifyColor().color(GetColorIndex(playerID));
  return ExtensionDefine::ToWidgetColor(main_->ExpectPlayer(playerID).NickName(), color);
}

int32_t MatchStage::GetHUDIndex(int64_t playerID) const { return ::GetHUDIndex(*main_, playerID); }

MatchStage::Place MatchStage::GetHUD(int64_t playerID) const {
  const int32_t index = GetHUDIndex(playerID);
  return index == -1 ? nullptr : _hudMainUI.at(index);
}

// --- moving and animating the pieces

Routine MatchStage::PlayCharAnimation(int64_t playerID, std::string aniName, bool reserveIdle) const {
  return PlayCreatureAni(GetIngameCharacter(playerID), std::move(aniName), reserveIdle);
}

void MatchStage::CharacterAnimation(int64_t playerID, std::string_view name) const {
  if (const auto piece = GetIngameCharacter(playerID)) piece->PlayClip(name);
}

void MatchStage::MoveCharacterPosition(int64_t playerID, engine::Vec3 dst, float time) const {
  if (const auto piece = GetIngameCharacter(playerID)) piece->SetDestination(dst, time);
}

void MatchStage::AttachCharacterTo(int64_t playerID, const Place& mount) const {
  if (const auto piece = GetIngameCharacter(playerID); piece && mount) piece->object().setParent(mount.get());
}

void MatchStage::DetachCharacterFrom(int64_t playerID, const Place& mount) const {
  const auto piece = GetIngameCharacter(playerID);
  if (piece && mount && piece->object().parent() == mount) piece->object().setParent(nullptr);
}

void MatchStage::SortCharacterPos(int64_t frontId) const {
  for (const PieceDepth& depth : pieceDepths(*main_, frontId)) {
    const auto piece = GetIngameCharacter(depth.playerID);
    if (!piece || !piece->RenderObject()) continue;
    const engine::Vec3 place = piece->RenderObject()->position();
    piece->RenderObject()->setPosition({place.x, place.y, depth.piece});
  }
}
