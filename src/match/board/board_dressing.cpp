#include "match/board/board_dressing.h"

#include "core/resource_manager.h"
#include "core/sound_manager.h"
#include "data/records/rows_map.h"
#include "engine/assets.h"
#include "match/board/block_signs.h"
#include "match/board/map_music.h"
#include "match/board/match_stage.h"
#include "match/board/scenery.h"
#include "match/board/stage_parts.h"
#include "match/board/toll_markers.h"
#include "match/core/match_pots.h"
#include "match/core/match_views.h"
#include "match/core/mini_battle.h"
#include "match/core/opening.h"
#include "match/core/theme_trait.h"

using Block = BoardBlock;

namespace {

const engine::ComponentClass<BoardDressing> registered{"BoardDressing"};
const MatchView<BoardDressing> view{ViewOrder::boardDressing};

struct MatchMusic {
  bool isPlaying = false;  // the music goes on when the match is shown anew
};

void setActive(const MatchStage::Place& parent, std::string_view path, bool on) {
  if (const auto part = parent ? parent->find(path) : nullptr) part->setActive(on);
}

}  // namespace

void BoardDressing::created() {
  stage_ = object().get<MatchStage>();
  const ingame_main& main = stage_->main();
  main.boardLoaded.listen(*this, [this](engine::Object&) { dress(); });
  main.loaded.listen(*this, [this, &main] {
    if (main.isRunning() || !main.server().hasOpening(main)) playMusic();
  });
  main.at<OpeningOver>(*this, [this](OpeningOver) { playMusic(); });
}

void BoardDressing::dress() {
  const ingame_main& main = stage_->main();
  if (main._miniBattleSettingInfo->miniBattleType == MINI_BATTLE_TYPE::MBT_ROCK_SIZER_PAPER) {
    setActive(stage_->_goMapBlock, "BLOCK_MINIGAME/block_ani/name01_01", false);
    setActive(stage_->_goMapBlock, "BLOCK_MINIGAME/block_ani/name01_02", true);
  }
  animateBackground();
  for (const auto& block : main._blocks) dressBlock(*block);
}

// --- blocks

void BoardDressing::dressBlock(const Block& block) {
  block.typeChanged.listen(*this,
                           [this](const Block& own) { start(ChangeBlockPictogram(*stage_, own.Id())); });
  if (block.BlockType() != block.BlockOriginType()) showSignOfType(*stage_, block);
  if (isRewardBlock(block)) {
    const std::string name = "eff_money_in_tax";
    const auto coins = childFrom(*stage_->GetRegion(block.Id()), name, "Effect/Prefab/ingame/" + name);
    if (coins) coins->setActive(false);
  }
  if (block.BlockType() == Block::BT_BUFF_BLOCK)
    if (const auto number = BlockNumber::placeOn(*stage_, block.Id())) number->getOrAdd<BuffBlockMultiple>();
}

// --- background and music

void BoardDressing::animateBackground() const {
  const BackgroundLook& look = themeTrait<BackgroundLook>(stage_->main());
  if (look.opening)
    playClips(stage_->_goMapBG, look.opening, {look.idle});
  else if (look.idle)
    playClips(stage_->_goMapBG, look.idle);
  if (look.reachesOverTheScreen) setActive(stage_->_uiRoot, "Anchor/BackgroundOnUI", true);
}

void BoardDressing::playMusic() const {
  if (std::exchange(stage_->main().notes<MatchMusic>().isPlaying, true)) return;
  const auto& skin = stage_->MapSkin();
  std::vector<std::string> tracks{mapTrack(skin, "_1"), mapTrack(skin, "_2")};
  if (skin.useThirdSound) tracks.push_back(mapTrack(skin, "_3"));
  const MapMusic& own = themeTrait<MapMusic>(stage_->main());
  if (!own.tracks.empty()) tracks = own.tracks;
  for (const std::string& track : tracks)
    if (ResourceManager::Has(track)) SoundManager::PreLoadAudioClip(track);

  // Where there is no second track, the first one plays on.
  SoundManager::Play({.soundName = tracks[0], .isBGM = true});
  if (!own.changesWithTheMatch && ResourceManager::Has(tracks[1]))
    SoundManager::Play({.soundName = tracks[1], .isBGM = true, .isNext = true});
}
