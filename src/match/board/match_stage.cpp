// The board: what is put up for a map, and where things are on it.
#include "match/board/match_stage.h"

#include "app/game_global.h"
#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"
#include "engine/assets.h"
#include "engine/sprite_renderer.h"
#include "match/board/block_buff_alert.h"
#include "match/board/block_control.h"
#include "match/board/board_place.h"
#include "match/board/prison_fish.h"
#include "match/board/toll_markers.h"
#include "match/board_markers.h"
#include "match/camera_control.h"
#include "match/core/match_views.h"
#include "match/pieces/alert_control.h"
#include "match/pieces/buff_effect_control.h"
#include "match/pieces/dice_control.h"
#include "match/pieces/game_status_alert.h"
#include "ui/back_button.h"
#include "ui/find.h"
#include "ui/main_camera.h"
#include "widgets/measure.h"
#include "widgets/panel.h"
#include "widgets/root.h"

using engine::Object;
using engine::Ref;
using engine::Vec3;

namespace {

const engine::ComponentClass<MatchStage> registered{"MatchStage"};
const MatchView<MatchStage> matchView{ViewOrder::stage};

constexpr Vec3 backgroundPlace{0, 0, 3};

// A map may have several skins, of which one is drawn. A match that is shown anew keeps it.
struct DrawnSkin {
  // Empty until the first board is put up.
  std::optional<MAP_SKIN_INFO> skin;
};

// Starts from the table's row for the map, or from an empty one if there is none. The tutorial
// replaces just the picture and the music, so the row's other fields, such as the vignetting, stay
// in force there.
MAP_SKIN_INFO drawSkin() {
  const MAP_SKIN_INFO* row = tables().GetMapSkinBGMInfo(global().RoomInfo.mapID);
  MAP_SKIN_INFO skin = row ? *row : MAP_SKIN_INFO();
  if (!row || global().isIngameTutorial) {
    skin.mapBGImageName = "ingame_sprite_background_00";
    skin.mapBGMName = "BGM_Ingame_map01";
  }
  return skin;
}

// A block's line is a widget, which lies over the block while it is shown.
class LiesOverBlock : public engine::Component {
 public:
  void follow(Object& mount) { mount_ = mount; }
  // Placed on being shown as well as after each update, so a line that was hidden while the view
  // changed does not wait for the next update to be right.
  void enabled() override { place(); }
  void lateUpdate() override { place(); }

 private:
  // Converts the block's place into the widget's view, as the two may be seen by different
  // cameras. The depth is dropped to 0, and one factor scales both directions, so the line keeps
  // its proportions. Does nothing before follow has named a mount.
  void place() {
    if (!mount_) return;
    const Vec3 spot = widget::seenFrom(mount_->worldPosition(), *mount_, object());
    object().setWorldPosition({spot.x, spot.y, 0});
    const float scale = scaleOnBoard(*mount_, object());
    object().setScale({scale, scale, 1});
  }

  Ref<Object> mount_;
};

}  // namespace

MatchStage::MatchStage() : mapSkinBGMInfo_(new MAP_SKIN_INFO) {}
// Defined here, where MAP_SKIN_INFO is a complete type: the header only declares it, and the
// unique_ptr needs the whole type to delete it.
MatchStage::~MatchStage() = default;

// Adds the controls and subscribes to the match; the real work is done when its events come. The
// screen has to be prepared before a board is loaded, since putUp looks for the round panel and
// the block marks under the UI root that prepareScreen makes.
void MatchStage::created() {
  main_ = ingame_main::of(*this);
  _blockControl = object().add<block_control>();
  _diceControl = object().add<dice_control>();
  _cameraControl = object().getOrAdd<camera_control>();
  main_->preparing.listen(*this, &MatchStage::prepareScreen);
  main_->boardLoaded.listen(*this, [this](Object& board) { putUp(board); });
  main_->joined.listen(*this, [this](const Player& player) { join(player); });
  main_->showState.listen(*this, &MatchStage::placePieces);
  // Until the screen is there. Once the scene is the match, `matchBackKey.isHeld` decides instead.
  BackButtonController::instance().Wait = true;
  watchTurns();
}

// --- putting the board up

void MatchStage::prepareScreen() {
  addDiceAndUiCameras();
  Object& screen = Object::create("MatchUIRoot");
  screen.setLayer(engine::layerByName("UI"));
  screen.add<widget::Root>();
  screen.add<widget::Panel>();
  _uiRoot = engine::assets::instantiate("Prefab/INGAME_UI_ROOT", &screen);
  // The root may fail to load, so its parts are then left empty, and whoever uses them has to
  // check the handle.
  _uiPopupPanel = _uiRoot ? _uiRoot->find("popup_panel") : nullptr;
  UIEffectRoot = _uiRoot ? _uiRoot->find("Anchor/Panel/ui_effect_root") : nullptr;
  _particleEffectRoot = Object::create("ParticleEffectRoot");
  _particleEffectRoot->add<buffEffect_control>();
  BackButtonController::instance().Wait = false;
}

// Order matters: the skin is settled before loadBackground reads it, and _goMapBlock and the
// controls are set before the blocks are dressed. The lines come after that, as they look up each
// block's mount.
void MatchStage::putUp(Object& board) {
  // The skin is kept in the match's notes, not in the stage. The first board fills it, and later
  // boards of the same match find it there and draw none.
  auto& skin = main_->notes<DrawnSkin>().skin;
  if (!skin) skin = drawSkin();
  *mapSkinBGMInfo_ = *skin;
  _goMapBlock = board;
  board.setName("map_block");
  board.setPosition(boardPlace);
  loadBackground();
  _cameraControl->Init();
  _cameraControl->SetCameraSize(main_->MapLogicInfo());
  if (const auto& camera = _cameraControl->MainCamera()) camera->object().getOrAdd<engine::ClipPlayer>();
  _cameraControl->AddAnim("Effect/anim/anim_camera_monster2", "anim_camera_monster2");  // for a heavy landing

  _blockControl->Init(*this);
  for (const auto& block : main_->_blocks) {
    dressBlock(block->Id());
    _blockControl->Listen(*block);
  }
  loadBlockLines();
  _diceControl->Init(*this);
  if (const auto panel = _uiRoot ? _uiRoot->find("AnchorTop/bg_turn_new") : nullptr) {
    _gameStatusAlert = panel->getOrAdd<GameStatusAlert>();
    _gameStatusAlert->Init(*this);
  }
}

void MatchStage::loadBackground() {
  _goMapBG = engine::assets::instantiate("Prefab/" + main_->_mapBaseInfo->bgPrefabPath.str());
  if (!_goMapBG) return;
  _goMapBG->setPosition(backgroundPlace);
  const std::string image = mapSkinBGMInfo_->mapBGImageName.str();
  const auto picture = util::GetComponent<engine::SpriteRenderer>(*_goMapBG, "background", true);
  // An empty name or "-1" leaves the picture that the prefab brings along, and so does a sprite
  // that cannot be loaded.
  if (picture && !image.empty() && image != "-1")
    if (const auto sprite = engine::assets::sprite("Sprite/" + image)) picture->setSprite(sprite);
  for (const char* shadow : {"background_shadow_top_1", "background_shadow_top_2",
                             "background_shadow_bottom_1", "background_shadow_bottom_2"})
    if (const auto found = util::FindChildRecursive(*_goMapBG, shadow))
      found->setActive(mapSkinBGMInfo_->useVignetting);
}

void MatchStage::dressBlock(int32_t blockId) {
  Object& region = *GetRegion(blockId);
  const Vec3 place = region.position();
  // The depth follows the height on the board: blocks with equal y get equal z, whatever z the
  // template had.
  region.setPosition({place.x, place.y, place.y * depthByHeight});
  region.add<alert_control>().Init(*this, "char_mount");
  region.add<buffEffect_control>();
  region.add<BlockBuffAlert>().Init(*this, main_->ExpectBlock(blockId));

  // Only a block whose template has a place for buildings gets the marker for multiplied tolls.
  if (const auto mount = util::FindChildRecursive(region, "building_mount"))
    if (const auto marker = engine::assets::instantiate("Prefab/INGAME_EFFECT_MULTIPLE_PRICE", mount.get()))
      marker->getOrAdd<BlockMultipleToll>().Init(main_->ExpectBlock(blockId));
  putFishIn(region);
}

void MatchStage::loadBlockLines() {
  // Filled with empty handles for each region first, so that GetRegionLine can index it by any
  // valid id even if there are no block marks.
  regionLineMap_.assign(main_->_regionMap.size(), nullptr);
  const auto marks = _uiRoot ? _uiRoot->find("block_marks") : nullptr;
  if (!marks) return;
  for (int32_t id = 0; id < std::ssize(regionLineMap_); ++id) {
    const auto mount = GetMount(id);
    const auto line = engine::assets::instantiate("Prefab/INGAME_BLOCK_LINE", marks.get());
    if (!mount || !line) continue;
    line->setActive(false);
    line->add<LiesOverBlock>().follow(*mount);
    regionLineMap_[id] = line;
  }
}

// --- looking things up

MatchStage::Place MatchStage::GetRegion(int32_t blockId) const {
  // Block ids are indices into the region map: with 32 regions, 0 to 31 are found, while -1 and 32
  // give an empty handle.
  const auto& regions = main_->_regionMap;
  return blockId >= 0 && blockId < std::ssize(regions) ? regions[blockId] : nullptr;
}

// Gives the region with the lowest id when several blocks have the type.
MatchStage::Place MatchStage::GetRegion(Block::Type type) const {
  const auto is = [type](const Place& region) { return region->get<BaseBlockLink>()->blockType == type; };
  const auto found = std::ranges::find_if(main_->_regionMap, is);
  return found == main_->_regionMap.end() ? nullptr : *found;
}

MatchStage::Place MatchStage::GetMount(int32_t blockId) const {
  const auto region = GetRegion(blockId);
  return region ? util::FindChildRecursive(*region, "char_mount") : nullptr;
}

MatchStage::Place MatchStage::GetRegionLine(int32_t blockId) const {
  // GetRegion checks the id first; at relies on loadBlockLines having sized the vector like the
  // region map and would throw before that.
  return GetRegion(blockId) ? regionLineMap_.at(blockId) : nullptr;
}

Ref<alert_control> MatchStage::GetBlockAlert(int32_t blockId) const {
  const auto region = GetRegion(blockId);
  return region ? region->get<alert_control>() : nullptr;
}

Ref<buffEffect_control> MatchStage::GetBlockEffect(int32_t blockId) const {
  const auto region = GetRegion(blockId);
  return region ? region->get<buffEffect_control>() : nullptr;
}

Ref<BlockMultipleToll> MatchStage::GetBlockMultiplyTollAlert(int32_t blockId) const {
  const auto region = GetRegion(blockId);
  return region ? region->inChildren<BlockMultipleToll>(true) : nullptr;
}

void MatchStage::RegionAnimation(int32_t blockId, std::string_view name) const {
  const auto region = GetRegion(blockId);
  const auto player = region ? region->get<engine::ClipPlayer>() : nullptr;
  // A block without a clip player is passed over silently.
  if (!player) return;
  player->replay(name);
}

engine::Color MatchStage::GetBlockGroupColor(int32_t group) {
  constexpr engine::Color colors[] = {
      {1, 0.43f, 0.68f}, {1, 0.58f, 0.26f}, {0.65f, 1, 0.11f}, {0.86f, 0.36f, 1}, {0.41f, 0.63f, 1}};
  // Groups count from 1, the array from 0: group 3 takes colors[2], the green. Group 0, 6 or any
  // other number outside 1 to 5 gets the light blue.
  return group >= 1 && group <= std::ssize(colors) ? colors[group - 1] : engine::Color{0.47f, 0.68f, 1};
}
