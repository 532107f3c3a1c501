/*
 * Gives map makers components that look into a running match or move its blocks. Data about the
 * match is fetched on request through `runningMatch`, so the init methods must be called after
 * loading has ended; until then there is little to tell and no block moves. What they gathered is
 * told through `lines`, which reads the current values each time, while `BlockDownTest` works on
 * its own in every late update.
 */
#include "devtools/map_tools.h"

#include "app/game_global.h"
#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"
#include "devtools/fixed_dice.h"
#include "engine/log.h"
#include "engine/world.h"
#include "match/board/match_stage.h"
#include "match/pieces/ingame_character.h"
#include "text/format.h"
#include "ui/map_guide_arg.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"

namespace devtools {

namespace {

// The strings are the names by which a terminal line reaches the class and its methods, as in
// `MapTestController.RollDice`.
const engine::ComponentClass<MapTestController> mapTest{
    "MapTestController",
    {{"InitMapData", &MapTestController::InitMapData},
     {"InitMap4thBuffData", &MapTestController::InitMap4thBuffData},
     {"ShowMapGuide", &MapTestController::ShowMapGuide},
     {"RollDice", &MapTestController::RollDice},
     {"AddStackTrace", &MapTestController::AddStackTrace}}};
const engine::ComponentClass<MapBlockInfoController> blockInfo{"MapBlockInfoController",
                                                               {{"Init", &MapBlockInfoController::Init}}};
const engine::ComponentClass<BlockDownTest> blockDown{"BlockDownTest",
                                                      {{"Initialize", &BlockDownTest::Initialize}}};

engine::Ref<MapTestController> current;

// Gives null, with a warning, when there is no match or its loading hasn't ended, so callers must
// test the result.
engine::Ref<ingame_main> runningMatch() {
  const auto main = engine::World::current().findComponent<ingame_main>();
  if (!main || !main->_isLoadEnd) {
    engine::logWarning("No match runs.");
    return {};
  }
  return main;
}

std::string line(std::string_view name, text::Value value) { return text::format("{0}:{1}", name, value); }

}  // namespace

// --- the whole match

engine::Ref<MapTestController> MapTestController::Instance() { return current; }

// A newer controller takes the place of an older one in `current`. Outliving scene changes lets
// the notes and settings of one scene be used in the next.
void MapTestController::created() {
  current = this;
  object().keepAcrossScenes();
}

// Clearing first keeps a second call from listing players twice; without a running match the list
// ends up empty.
void MapTestController::InitMapData() {
  playerList_.clear();
  if (const auto main = runningMatch())
    for (auto& player : main->_players) playerList_.emplace_back(player.get());
}

// Keeps pointers into the table, not copies, so they hold only as long as its rows stay where they
// are.
void MapTestController::InitMap4thBuffData() {
  buffRows_.clear();
  for (const MAP_4TH_BUFF_DATA& row : tables()._map4thBuffDataDic) buffRows_.push_back(&row);
}

void MapTestController::ShowMapGuide() {
  PopupManager::ShowPopupEx({.popupType = PopupType::MAP_POPUP_GUIDE, .arg = MapGuideArg{._mapID = mapID}});
}

void MapTestController::RollDice() { fixDice(dice.x, dice.y); }

void MapTestController::AddStackTrace(std::string value) {
  stackTraces_.push_front({engine::World::current().time.count, engine::stackTrace(), std::move(value)});
}

// Takes the caller's own text where `AddStackTrace` captures the stack.
void MapTestController::AddStackString(std::string text, std::string value) {
  stackTraces_.push_front({engine::World::current().time.count, std::move(text), std::move(value)});
}

// The list of players is the one from the last `InitMapData`, but their block and money are read
// now. A player whose reference has become empty is left out.
Lines MapTestController::lines() {
  Lines lines = fieldLines(*this);
  for (const auto& player : playerList_)
    if (player)
      lines.push_back(text::format("player {0}: {1}, block {2}, money {3}", player->PlayerID(),
                                   player->NickName(), player->CurrentBlockId(), player->PlayMoney));
  // The prefix marks where a line comes from: the field buffID appears as "buff.buffID:1".
  for (const MAP_4TH_BUFF_DATA* row : buffRows_)
    for (std::string& line : recordLines(*row, "buff.")) lines.push_back(std::move(line));
  for (const StackTraceEntry& one : stackTraces_)
    lines.push_back(
        text::format("frame {0}: {1}\n{2}", one.frameCount, one.value.value_or(""), one.stackTrace));
  return lines;
}

// --- one block

namespace {

Lines ownFields(const BoardBlock& block) {
  Lines lines{line("id", block.Id()),
              line("blockType", block.BlockType()),
              line("originType", block.BlockOriginType()),
              line("group", block.Group()),
              line("maxGrade", block.MaxGrade()),
              line("owner", block.Owner()),
              line("campId", block.CampId()),
              line("BaseTollAdditiolValue", block.BaseTollAdditiolValue),
              line("_ingameMapAbilityMaxTollValue", block._ingameMapAbilityMaxTollValue),
              line("IsGhost", block.IsGhost ? 1 : 0),
              line("IsDark", block.IsDark ? 1 : 0)};
  // A neighbour that doesn't exist gets no line, so a missing name means null.
  for (const auto& [name, neighbour] :
       {std::pair("next", block.Next()), std::pair("prev", block.Prev()), std::pair("by", block.By())})
    if (neighbour) lines.push_back(line(name, neighbour->Id()));
  return lines;
}

}  // namespace

// May be called again to turn to another block. An unknown id brings a warning but is kept, and
// both readings then give no lines.
void MapBlockInfoController::Init(int blockId) {
  main_ = runningMatch();
  blockId_ = blockId;
  if (main_ && !main_->GetBlock(blockId))
    engine::logWarning("The board has no block " + std::to_string(blockId));
  // Captures the match and the id by value, because the function runs after `Init` has returned,
  // and looks the block up at each reading instead of keeping a pointer to it.
  object().getOrAdd<DataDebug>().Init([main = main_, blockId] {
    const BoardBlock* block = main ? main->GetBlock(blockId) : nullptr;
    return block ? ownFields(*block) : Lines();
  });
}

// Tells the toll from its parts to the result: the base value for each grade, the multipliers, the
// final value, then the attached buffs.
Lines MapBlockInfoController::lines() {
  const BoardBlock* block = main_ ? main_->GetBlock(blockId_) : nullptr;
  if (!block) return {};
  Lines lines{line("등급", block->Grade())};
  for (int32_t grade = 1; grade <= 6; ++grade)
    lines.push_back(line("블록기본값" + std::to_string(grade), block->GetToll(grade)));
  // The factor 0.01 turns hundredths into a multiplier: 150 is told as 1.5.
  lines.push_back(line("블록기본값배수", main_->_multiplyBlockDefaultToll * 0.01));
  lines.push_back(line("블록버프배수", block->GetMultiplyValue()));
  lines.push_back(line("룸이주는배수", global().RoomInfo.multiplyValue * 0.01));
  lines.push_back(line("최종값", main_->GetBlockCurrentToll(block)));
  for (const BUFF_INFO& buff : block->GetBuffControl()._attachedBuffInfoList)
    lines.push_back(text::format("버프타입:{0} 값:{1}", buff.buffType, buff.value));
  // The `DataDebug` that `Init` added supplies the block's own fields, which come last.
  if (const auto data = object().get<DataDebug>())
    for (std::string& own : data->lines()) lines.push_back(std::move(own));
  return lines;
}

// --- sinking blocks

void BlockDownTest::Initialize() {
  main_ = runningMatch();
  if (!main_) return;
  // `try_emplace` keeps the first position noted for a block. A second call while blocks are sunk
  // therefore doesn't take a sunken height for the start.
  for (const auto& block : main_->_blocks)
    if (const auto& region = main_->_regionMap.at(block->Id()))
      origPos_.try_emplace(block->Id(), region->worldPosition());
}

// Blocks move first and pieces follow, so that a piece takes the height its mount has in this same
// frame.
void BlockDownTest::lateUpdate() {
  if (!main_) return;
  for (const auto& [id, start] : origPos_) {
    const auto& region = main_->_regionMap.at(id);
    if (!region) continue;
    const bool isPressed = std::ranges::any_of(
        main_->_players, [id = id](const auto& player) { return player->CurrentBlockId() == id; });
    // With the defaults and a start height of 1, a pressed block goes to 0.98, 0.96 and so on, and
    // stops at 0.5 after 25 frames. A free block climbs by the same step, and the clamp stops it
    // at 1. `_maxValue` must not be negative, since `std::clamp` needs a lower bound that isn't
    // above the upper one.
    const float y = region->worldPosition().y + (isPressed ? -_speed : _speed);
    region->setWorldPosition({start.x, std::clamp(y, start.y - _maxValue, start.y), start.z});
  }
  const auto stage = main_->object().get<MatchStage>();
  if (!stage) return;
  for (const auto& [playerId, piece] : stage->_characters) {
    const auto mount = piece ? stage->GetMount(piece->CurrentBlock) : nullptr;
    if (!mount) continue;
    const engine::Vec3 place = piece->object().worldPosition();
    // Only the height comes from the mount; x and z stay the piece's own, so its way across the
    // board isn't disturbed.
    piece->object().setWorldPosition({place.x, mount->worldPosition().y, place.z});
  }
}

}  // namespace devtools
