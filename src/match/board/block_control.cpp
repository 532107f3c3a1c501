/*
 * Shows the cities and resorts on the board: puts them up, raises, colours and haunts them and
 * tears them down. Init hooks into the whole match, the two Listen methods into one block or
 * player; their messages run the Direction routines, which play a change, while ShowBuilding sets
 * up the finished state at once. Both ways share building() to find what stands there and build()
 * to create it. The Haunted mark tells a ghost from an ordinary building. Since the routines wait
 * for clips, what they found before a wait may be gone after it.
 */
#include "match/board/block_control.h"

#include "core/sound_manager.h"
#include "data/records/match_history.h"
#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"
#include "engine/assets.h"
#include "engine/clip.h"
#include "match/ability_limit.h"
#include "match/board/block_buff_alert.h"
#include "match/board/board_habits.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/core/causes.h"
#include "match/core/match_rules.h"
#include "match/core/theme_trait.h"
#include "match/effects/block_highlight.h"
#include "match/landmarks/enhanced_landmarks.h"
#include "match/pieces/alert_control.h"
#include "match/pieces/buff_effect_control.h"
#include "match/pieces/ingame_character.h"
#include "match/team_colors.h"
#include "net/messages/match_board.h"
#include "rules/event_times.h"
#include "ui/awaited_motions.h"
#include "ui/find.h"

using engine::ClipPlayer;
using engine::Object;
using engine::Ref;
using engine::Routine;
using Block = BoardBlock;

namespace {

const engine::ComponentClass<block_control> registered{"block_control"};

constexpr const char* cityPrefab = "Prefab/INGAME_OBJECT_BUILDING";

// The question about treasure comes first, so a board that hides treasure gets that building
// whether or not its resorts share a grade.
std::string resortPrefab(const ingame_main& main) {
  if (themeTrait<BoardHabits>(main).resortsHideTreasure) return "Prefab/INGAME_OBJECT_BUILDING_TREASURE";
  return sharesResortGrade(main) ? "Prefab/INGAME_OBJECT_BUILDING_VACATION"
                                 : "Prefab/INGAME_OBJECT_BUILDING_VACATION2";
}

struct Haunted : engine::Component {};  // on a building that is shown as a ghost

// Does something only for a block at its top grade that the match has marked for it. Otherwise the
// result is empty, and the callers await it all the same.
engine::Pending enhanceLandmark(const ingame_main& main, const Block& block) {
  if (!main.IsBuildEnhanceLandmark(block.Id()) || block.Grade() != block.MaxGrade()) return {};
  return main.moment(EnhancedLandmarkDue{block.Owner(), block.Id()});
}

// Passes a missing object on as a missing player, so that lookups can be nested without a check in
// between.
Ref<ClipPlayer> playerOf(const Ref<Object>& object) { return object ? object->get<ClipPlayer>() : nullptr; }

Ref<ClipPlayer> ground(const Ref<Object>& region) {
  return playerOf(region ? region->find("block_ani/ground") : nullptr);
}

std::string resortClip(int32_t grade) {
  return "ingame_object_building_vacation_level" + std::to_string(grade);
}

// Only the top grade has a rise of its own: with a highest grade of 3, grades 1 and 2 share the
// first clip.
std::string resortRise(const Block& resort, int32_t grade) {
  return grade == resort.MaxGrade() ? "ingame_object_building_vacation_generate2"
                                    : "ingame_object_building_vacation_generate";
}

// A resort with "end_in" gives ingame_object_building_vacation_ghost_end_in; for a city the part
// "vacation_" is left out.
std::string ghostClip(const Block& block, std::string_view what) {
  const bool isResort = block.BlockType() == Block::BT_RESORT;
  return std::string("ingame_object_building_") + (isResort ? "vacation_" : "") + "ghost_" +
         std::string(what);
}

}  // namespace

// Grade 2 with "stand" gives ingame_object_building_level2_stand.
std::string cityClip(int32_t grade, std::string_view what) {
  return "ingame_object_building_level" + std::to_string(grade) + "_" + std::string(what);
}

void block_control::Init(MatchStage& stage) {
  stage_ = stage;
  const ingame_main& main = stage.main();
  main.before<P_GC_PASS_START>(*this, [this](const P_GC_PASS_START& p) {
    // The check for the region also serves sayPassStart, which uses the alert of that block
    // without asking. The routine waits there until the piece really passes, so the alert does not
    // come ahead of the movement.
    if (stage_->GetRegion(p.blockId)) start(sayPassStart(p.playerID, p.blockId));
  });
  main.at<ResortReceived>(*this, [&main](const ResortReceived& resort) {
    // Usually the voice follows the grade, so grade 3 plays Voice_Ingame_Vacation_Get3. On boards
    // with hidden treasure it is the first one at every grade.
    const int32_t count = themeTrait<BoardHabits>(main).resortsHideTreasure ? 1 : resort.grade;
    SoundManager::PlayEffect("Voice_Ingame_Vacation_Get" + std::to_string(count));
  });
  main.showState.listen(*this, &block_control::showAsItIs);
}

Routine block_control::sayPassStart(int64_t playerID, int32_t blockId) {
  co_await stage_->main().whenPiecePasses(playerID, blockId);
  const auto alert = stage_->GetBlockAlert(blockId)->OnShowAlert("INGAME_STATUS_ALERT_PASS_START", 2.0f);
  if (alert)
    util::GetComponent<widget::Sprite>(*alert, "owner")->setName("owner_" + colorNameOf(*stage_, playerID));
}

// Brings the whole board to the present state of the match without playing how it came about.
// Bankrupt players are left out, even if they still have turns in prison.
void block_control::showAsItIs() {
  for (const auto& block : stage_->main()._blocks) ShowBuilding(*block);
  for (const auto& player : stage_->main()._players)
    if (player->PrisonRemainedCount() > 0 && !player->Bankruptcy) showPrisoner(*player);
}

void block_control::Listen(const Block& block) {
  block.msgGetBuilding.listen(*this, &block_control::DirectionGetBuilding);
  block.msgUpgradeBuilding.listen(*this, &block_control::DirectionUpgradeBuilding);
  block.msgGetResort.listen(*this, &block_control::DirectionGetResort);
  block.msgUpgradeResort.listen(*this, &block_control::DirectionUpgradeResort);
  block.msgClearOwner.listen(*this, &block_control::DirectionClearOwner);
  block.msgAbandoned.listen(*this, &block_control::DirectionBankruptBlock);
}

void block_control::Listen(const Player& player) {
  player.msgOnPrison.listen(*this, &block_control::DirectionPrison);
  player.wentBankrupt.listen(*this, [this](const Player& own) {
    // Somebody who goes bankrupt outside prison needs nothing here. The others have to be let out
    // before their turns there are over.
    if (own.PrisonRemainedCount() > 0) start(DirectionPrison(own, PrisonNews::letOutEarly));
  });
}

// --- what stands on a block

block_control::Place block_control::building(int32_t blockId) const {
  // Looked up anew at each call, because build() may have replaced the building since. Null if the
  // region, its mount or the building is missing, so callers have to check.
  const auto region = stage_->GetRegion(blockId);
  const auto mount = region ? util::FindChildRecursive(*region, "building_mount") : nullptr;
  return mount ? util::FindChildRecursive(*mount, "INGAME_OBJECT_BUILDING") : nullptr;
}

bool block_control::showsGhost(const Block& block) const {
  const Place shown = building(block.Id());
  return shown && shown->get<Haunted>();
}

// Afterwards an ordinary building stands on the block, in the colours of `owner`. One that is
// there already is kept and only coloured anew; a ghost is replaced, as its look has been changed
// for good. The result is null if nothing could be created.
block_control::Place block_control::build(const Block& block, int64_t owner, int32_t causeType) {
  const bool isResort = block.BlockType() == Block::BT_RESORT;
  Place shown = building(block.Id());
  if (shown && !showsGhost(block)) {
    shown->setActive(true);
    color(block, owner);  // it may have been somebody else's
    return shown;
  }
  // The ghost has to be gone before the new building comes, since building() searches under the
  // same mount and could find the old one.
  if (shown) shown->destroyNow();
  const auto region = stage_->GetRegion(block.Id());
  const auto mount = region ? util::FindChildRecursive(*region, "building_mount") : nullptr;
  const std::string prefab = isResort ? resortPrefab(stage_->main()) : cityPrefab;
  if (mount) shown = engine::assets::instantiate(prefab, mount.get());
  if (!shown) {
    engine::logErrorOnce("[DirectionGetBuilding] building null building: " + prefab);
    return {};
  }
  if (!isResort) addLandmark(*shown, owner, causeType);
  // A fresh building knows nothing of the state of its block, so the darkness has to be applied to
  // it here.
  if (block.IsDark) ChangeObjectDark(*shown, true);
  color(block, owner);
  return shown;
}

void block_control::addLandmark(Object& building, int64_t owner, int32_t causeType) const {
  const auto place = building.find("building4");
  // The landmark is put into its place as soon as the city is created, whatever the grade. A
  // building without this place goes without.
  if (!place) return;
  const auto piece = stage_->GetIngameCharacter(owner);
  std::string path(plainLandmark);
  // The cause comes before the character: a boss landmark looks the same whoever owns it. After
  // that comes the landmark of the owner's piece, unless that piece uses the default prefab or
  // names none.
  if (causeType == cause::bossLandmark) {
    path = "Prefab/INGAME_OBJECT_BUILDING4_CHAR_1003_23";
  } else if (piece && !piece->UseDefaultCharPrefab && !piece->LandMarkPrefab.empty()) {
    const USER_GAME_RECORD& record = stage_->main().ExpectPlayer(owner).GameRecordInfo();
    path =
        "Prefab/" + util::ChangeRankerLandMark(piece->LandMarkPrefab, record.rewardLadderType,
                                               record.rewardLadderRank, stage_->main().IsLocalPlayer(owner));
  }
  // A landmark that has no template is replaced by the plain one.
  if (!engine::assets::hasTemplate(path)) path = plainLandmark;
  engine::assets::instantiate(path, place.get());
}

// The ground and the building; not the pieces that stand on the block.
void block_control::color(const Block& block, int64_t owner) const {
  // The owner is passed in and not read from the block, because the two can differ: haunt clears
  // the colours of a block that may still have an owner, and a routine colours for the player its
  // message named.
  const auto region = stage_->GetRegion(block.Id());
  if (!region) return;
  for (const auto& found : {region->find("block_ani/ground"), region->findDeep("building_mount")}) {
    if (!found) continue;
    // -1 stands for nobody.
    if (owner == -1) {
      ClearTeamColor(*found, block.IsDark);
    } else {
      ApplyTeamColor(*found, stage_->GetColorIndex(owner), block.IsDark);
      ApplyBuildingColor(*found, stage_->GetColorIndex(owner));
    }
  }
}

void block_control::showTopGrade(const Block& block) const {
  if (block.Grade() != block.MaxGrade()) return;
  stage_->GetBlockAlert(block.Id())->OnShowAlert("INGAME_STATUS_ALERT_CITY_MAXLEVEL", 2.0f);
  stage_->GetBlockEffect(block.Id())
      ->StartBuffEffect("Effect/Prefab/ingame/eff_landmark_rises", 3,
                        {.useFullPath = true, .aniStr = "landmark_rises"});
  // The alert above uses the same alert control as the notices about buffs, so those are called up
  // again two seconds later.
  if (const auto buffs = stage_->GetRegion(block.Id())->get<BlockBuffAlert>()) buffs->ShowBuffAlert(2.0f);
}

// A piece that stands on the block goes up and down with it.
Routine block_control::carry(int64_t playerID, int32_t blockId, Routine motion) const {
  // The mount is chosen once, before the motion, so that the piece is taken off the same one it
  // was put on, even if its block changes meanwhile. A piece that stands elsewhere gets no mount.
  const auto piece = stage_->GetIngameCharacter(playerID);
  const auto mount = piece && piece->CurrentBlock == blockId ? stage_->GetMount(blockId) : nullptr;
  stage_->AttachCharacterTo(playerID, mount);
  co_await std::move(motion);
  stage_->DetachCharacterFrom(playerID, mount);
}

Routine block_control::stand(const Block& block, bool waitAll) const {
  const auto region = stage_->GetRegion(block.Id());
  co_await util::WaitAnimations({{playerOf(building(block.Id())), cityClip(block.Grade(), "stand")},
                                 {playerOf(region), "ingame_block_deal_bounce_building_level1"},
                                 {ground(region), "ingame_block_deal_ground_stand"}},
                                waitAll);
}

void block_control::ShowBuilding(const Block& block) {
  // A ghost is shown without an owner too, but below grade 1 there is no building in either case.
  if ((block.Owner() == -1 && !block.IsGhost) || block.Grade() < 1) return;
  const auto player = playerOf(build(block, block.Owner(), -1));
  if (!player) return;
  const bool isResort = block.BlockType() == Block::BT_RESORT;
  const std::string clip = isResort ? resortClip(block.Grade()) : cityClip(block.Grade(), "stand");
  // Takes the last moment of the clip, so the building stands finished at once and does not grow.
  if (const auto state = player->state(clip)) player->sample(clip, state->length());
  const auto under = ground(stage_->GetRegion(block.Id()));
  if (under && !(isResort && block.IsGhost)) under->play("ingame_block_deal_ground_stand");
  if (isResort) SetSpecialResortGrade(block);
  // Has to come last, since it clears the colours that build() has just given and lays the ghost's
  // look over the building.
  if (block.IsGhost) haunt(block, player->object(), true);
}

// Plays only the first half of the ghost's end. The haunted object stays until the caller replaces
// it through build(), and the caller then plays "end_out" on the new one.
Routine block_control::endGhost(const Block& block) {
  const Place ghost = building(block.Id());
  if (!ghost) co_return;
  if (const auto effect = ghost->find("eff_ghost_start_looping")) effect->setActive(false);
  co_await util::WaitAnimation(playerOf(ghost), ghostClip(block, "end_in"));
}

// --- cities

Routine block_control::DirectionGetBuilding(const Block& block, int64_t pId, bool isDowngrade,
                                            int32_t causeType) {
  if (!stage_->GetRegion(block.Id()) || !stage_->main().GetPlayer(pId)) {
    engine::logError("[DirectionGetBuilding] player [" + std::to_string(pId) + "] is not found block[" +
                     std::to_string(block.Id()) + "] causeType [" + std::to_string(causeType) + "]");
    co_return;
  }
  // A downgrade is no building by the player, so neither the gesture nor the toll ability is shown
  // for it.
  if (!isDowngrade) stage_->start(stage_->PlayCharAnimation(pId, "build", true));

  // Has to be asked before the building is put up, or the block would never be found empty. A
  // ghost counts as a building here, so waking one does not tell the ability.
  if (!isDowngrade && !building(block.Id()))
    tellTollAbility(*stage_, pId, Define::ABILITY_TYPE::ABILITY_DEAL_TOLL_INCREASE,
                    "INGAME_ALERT_ITEM_STATUS_DEAL_TOLL_INCREASE", "item_alert010");
  co_await (showsGhost(block) ? wakeCity(block, pId, causeType) : raiseCity(block, pId, causeType));
  co_await enhanceLandmark(stage_->main(), block);
}

// The building is there already, as a ghost.
Routine block_control::wakeCity(const Block& city, int64_t owner, int32_t causeType) {
  co_await endGhost(city);
  const auto shown = playerOf(build(city, owner, causeType));
  // Sets the finished pose of the grade. It calls build() again, which finds the new building and
  // only colours it.
  ShowBuilding(city);
  if (shown) shown->play(ghostClip(city, "end_out"));
}

Routine block_control::raiseCity(const Block& city, int64_t owner, int32_t causeType) {
  const auto shown = playerOf(build(city, owner, causeType));
  const auto region = stage_->GetRegion(city.Id());
  // The ground rises only with the first grade; later ones find it there already.
  if (city.Grade() == 1)
    co_await util::WaitAnimations(
        {{shown, cityClip(1, "generate")}, {ground(region), "ingame_block_deal_ground_generate"}}, true);
  else
    co_await util::WaitAnimation(shown, cityClip(city.Grade(), "generate"));
  if (city.Owner() != owner) co_return;  // lost meanwhile
  showTopGrade(city);
  co_await carry(owner, city.Id(), stand(city, true));
}

Routine block_control::DirectionUpgradeBuilding(const Block& block, int64_t) {
  showTopGrade(block);
  const auto shown = playerOf(building(block.Id()));
  if (!shown) co_return;
  const int32_t grade = block.Grade();
  // Two upgrades may follow each other quickly. Grade 3 waits here until the clip of grade 2 has
  // run out and does not cut it off; grade 1 has nothing to wait for. The wait also ends if the
  // building disappears.
  co_await engine::until(
      [&] { return !shown || grade <= 1 || !shown->playing(cityClip(grade - 1, "generate")); });
  co_await util::WaitAnimation(shown, cityClip(grade, "generate"));
  co_await stand(block, false);
  co_await enhanceLandmark(stage_->main(), block);
}

// The clips come first and the colours go last, so building and ground vanish in the colours of
// the former owner. The ground is cleared even if no building stood there.
Routine block_control::DirectionClearOwner(const Block& block) {
  const auto region = stage_->GetRegion(block.Id());
  if (const Place shown = building(block.Id())) {
    const bool isCity = block.BlockType() == Block::BT_DEAL;
    co_await util::WaitAnimations({{playerOf(shown), isCity ? cityClip(block.Grade(), "destroy")
                                                            : "ingame_object_building_vacation_destroy"},
                                   {ground(region), isCity ? "ingame_block_deal_ground_disappear"
                                                           : "ingame_block_resort_ground_disappear"}},
                                  true);
    // The building may have been removed while the clips ran. Taking it off its parent first makes
    // sure that building() no longer finds it, even if it lives on for a moment.
    if (shown) {
      shown->setParent(nullptr);
      shown->destroy();
    }
  }
  color(block, -1);
}

// --- resorts

Routine block_control::DirectionGetResort(const Block& block, int64_t pId) {
  const bool isShared = sharesResortGrade(stage_->main());
  // Kept from before the waits, to notice below whether the resort has changed in the meantime.
  const int32_t grade = block.Grade();
  stage_->start(stage_->PlayCharAnimation(pId, "build", true));

  // Has to be remembered now, because build() replaces the ghost and its mark goes with it.
  const bool wasGhost = showsGhost(block);
  if (wasGhost) co_await endGhost(block);
  const auto shown = playerOf(build(block, pId, -1));
  tellTollAbility(*stage_, pId, Define::ABILITY_TYPE::ABILITY_RESORT_TOLL_INCREASE,
                  "INGAME_ALERT_ITEM_STATUS_RESORT_TOLL_INCREASE", "item_alert008");
  if (isShared)
    co_await util::WaitAnimations(
        {{shown, "ingame_object_building_vacation_generate"},
         {ground(stage_->GetRegion(block.Id())), "ingame_block_resort_ground_generate"}},
        true);
  else
    co_await util::WaitAnimation(shown, resortRise(block, grade));
  // If the resort was lost or raised further during the rise, the clip for the old grade is left
  // out.
  if (!block.IsEmpty() && block.Grade() == grade)
    co_await carry(pId, block.Id(), util::WaitAnimations({{shown, resortClip(grade)}}, true));
  if (wasGhost && shown) shown->play(ghostClip(block, "end_out"));
  if (grade == block.MaxGrade()) co_await stage_->PlayCharAnimation(pId, "good", true);
  SetSpecialResortGrade(block);
}

Routine block_control::DirectionUpgradeResort(const Block& block, int64_t pId, bool preBankruptBlock) {
  const auto shown = playerOf(build(block, pId, -1));
  // Without an owner's resort or a building there is nothing to play, but the treasures are still
  // brought into line with the grade.
  if (block.IsEmpty() || !shown) co_return SetSpecialResortGrade(block);
  const int32_t grade = block.Grade();
  // Where resorts have grades of their own, the building rises once more. Where they share one it
  // just changes its level, and the ground comes back only for a block that was bankrupt before.
  if (!sharesResortGrade(stage_->main()))
    co_await util::WaitAnimation(shown, resortRise(block, grade));
  else if (const auto under = ground(stage_->GetRegion(block.Id())); preBankruptBlock && under)
    under->play("ingame_block_resort_ground_generate");
  co_await util::WaitAnimation(shown, resortClip(grade));
  SetSpecialResortGrade(block);
}

// Each of the map's abilities has a treasure, which lies there at one grade of the resort. The last one stays
// at all higher grades.
void block_control::SetSpecialResortGrade(const Block& resort) const {
  if (!themeTrait<BoardHabits>(stage_->main()).resortsHideTreasure) return;
  const auto rows = tables().GetMapAbilityInfoList(mapAbilityOf(stage_->main()));
  for (size_t i = 0; i < rows.size(); ++i) {
    const int32_t needed = limitOf(rows[i]);
    // The treasures are numbered from 1, the rows from 0. With needed grades of 1, 2 and 3, a
    // resort of grade 2 shows only eff_treasure_2, and one of grade 4 still shows eff_treasure_3.
    showPart(building(resort.Id()), "eff_treasure_" + std::to_string(i + 1),
             i + 1 == rows.size() ? resort.Grade() >= needed : resort.Grade() == needed);
  }
}

// --- ghosts

Routine block_control::DirectionBankruptBlock(const Block& block) {
  const auto region = stage_->GetRegion(block.Id());
  if (!region) co_return;
  if (const auto paint = region->find("block_ani/PI_Paint")) paint->setActive(false);
  const Place shown = building(block.Id());
  const auto player = playerOf(shown);
  if (!player) co_return;
  // Marked before the wait, so that whoever takes the block while the clips run already finds a
  // ghost and replaces it.
  shown->getOrAdd<Haunted>();
  // Read before the wait, since the owner may change during the clips.
  const bool hadOwner = block.Owner() != -1;
  if (block.BlockType() != Block::BT_DEAL)
    co_await util::WaitAnimations({{player, "ingame_object_building_vacation_destroy"},
                                   {ground(region), "ingame_block_resort_ground_disappear"}},
                                  true);
  if (shown) haunt(block, *shown, hadOwner);
}

// Turns a standing building into a ghost, and can be called again on one that is marked already.
// The loop is queued, so a clip that is still running comes to its end first. `byOwner` decides
// only whether a city shows its ghost effects; the pale look and the cleared colours come in any
// case.
void block_control::haunt(const Block& block, Object& building, bool byOwner) const {
  building.getOrAdd<Haunted>();
  if (const auto player = building.get<ClipPlayer>()) player->queue(ghostClip(block, "start_looping"));
  if (block.BlockType() == Block::BT_DEAL)
    for (const char* ghost : {"eff_ghost_start_looping", "eff_ghost_start_looping/ghost/tw1",
                              "eff_ghost_start_looping/222", "eff_ghost_start_looping/holloween"})
      if (const auto effect = building.find(ghost)) effect->setActive(byOwner);
  if (const auto effect = util::FindChildRecursive(building, landmarkGlow)) effect->destroy();
  color(block, -1);
  ApplyBuildingGhost(building);
  ApplyObjectAlpha(building, 0.5f);
}

// Leaves the building in place: it only plays the smoke and then gives the building the ghost's
// look.
Routine block_control::DirectionDestroyBuilding(int32_t blockId) {
  const Place shown = building(blockId);
  const Place smoke = shown ? util::FindChildRecursive(*shown, "destroy", true) : nullptr;
  if (!smoke) co_return;
  smoke->setActive(true);
  co_await util::WaitParticleEffectAlive(smoke);
  // The smoke is part of the building, so as long as it exists the building does too and needs no
  // check of its own.
  if (!smoke) co_return;
  ApplyBuildingGhost(*shown);
  smoke->setActive(false);
}
