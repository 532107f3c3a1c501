// The map of colours: who paints a block gets it shown in their colour, and a brush sweeps over a colour that
// somebody has completed. The first paintings are explained.
#include "core/saved.h"
#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "data/records/rows_theme_map.h"
#include "data/tables/data_manager.h"
#include "items/icons/item_parts.h"
#include "match/board/block_buff_alert.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/core/match_rules.h"
#include "match/core/theme.h"
#include "match/core/whole_number.h"
#include "match/effects/board_moments.h"
#include "match/pieces/alert_control.h"
#include "match/popups/ingame_popup_manager.h"
#include "match/team_colors.h"
#include "text/text_of.h"
#include "ui/awaited_motions.h"
#include "ui/prefab_instance.h"

using engine::Routine;
using Place = MatchStage::Place;

namespace {

struct Painting {
  int32_t completedBlocks = 0;  // blocks of completed colours that the server has told
  int32_t guidePage = 0;        // the last that was shown
};

const MAP_COLOR_FUL_PROB* wholeChain() {
  constexpr int32_t longest = 5;  // painted cities; the rows of chains are found by their length
  return tables().GetMapColorfulProb(longest);
}

class ColorPaint : public MatchTheme {
 public:
  void created() override;

 private:
  void showPaint(const BoardBlock& block, int64_t painter) const;
  Routine paint(BlockBuffSettled come);
  Routine complete(ColorCompleted color);
  Routine BrushEffect(int32_t group, int32_t colorIndex) const;
  void guide(int32_t page, int64_t painter);
  void ShowColorGuide(int32_t page);
  Routine closeGuide(double after);

  Place goColorfulGuidePopup_;
};
const Theme<ColorPaint> registered{MAP_ABILITY_TYPE::MAT_COLORFUL};

void ColorPaint::created() {
  main().showState.listen(*this, [this] {
    for (const auto& block : main()._blocks)
      if (const BUFF_INFO* paint = block->GetBuffControl().GetBuffByType(BUFF_TYPE::BFT_MONOPOLY_COLORFUL))
        showPaint(*block, paint->triggerPlayerId);
  });
  main().at<BlockBuffSettled>(*this, &ColorPaint::paint);
  main().at<ColorCompleted>(*this, &ColorPaint::complete);
  ingame_popup_manager::of(main()).opening.listen(*this, [this](int32_t) { start(closeGuide(0)); });
}

void ColorPaint::showPaint(const BoardBlock& block, int64_t painter) const {
  const Place place = partOfBlock(stage(), block.Id(), "block_ani/PI_Paint");
  if (!place) return;
  place->setActive(true);
  const auto holder = place->get<PrefabInstance>();
  holder->Initialize();
  holder->Instance()->setActive(true);
  ApplyTeamColor(*holder->Instance(), stage().GetColorIndex(painter), block.IsDark);
}

Routine ColorPaint::paint(BlockBuffSettled come) {
  if (come.buffType != BUFF_TYPE::BFT_MONOPOLY_COLORFUL) co_return;
  const BoardBlock& block = main().ExpectBlock(come.blockId);
  const BUFF_INFO* found = block.GetBuffControl().GetBuffByType(come.buffType);
  if (!found) co_return;
  const BUFF_INFO buff = *found;
  const bool isWhole = wholeChain() && buff.value == wholeChain()->buffValue;
  if (isWhole) co_await engine::seconds(2);  // the brush sweeps over it first
  if (!block.GetBuffControl().GetBuffByType(buff.buffType)) co_return;

  guide(1, buff.triggerPlayerId);
  showPaint(block, buff.triggerPlayerId);
  if (buff.value <= 0) co_return;
  guide(2, buff.triggerPlayerId);
  if (isWhole) co_return;
  tellMonopolyAbility(stage(), buff.triggerPlayerId);
  writePart(stage().GetBlockAlert(block.Id())->OnShowAlert("INGAME_ALERT_COLORCHAIN_MONOPOLY_BUFF", 2.0f),
            "text_toll", "x" + std::to_string(wholeNumber(buff.value)));
  if (const auto alerts = stage().GetRegion(block.Id())->get<BlockBuffAlert>()) alerts->ShowBuffAlert(2);
}

// The server tells each block of the colour; the brush comes for the first and then for every sixth.
Routine ColorPaint::complete(ColorCompleted color) {
  constexpr int32_t interval = 6;
  int32_t& completed = main().notes<Painting>().completedBlocks;
  if (completed % interval == 0)
    start(BrushEffect(main().ExpectBlock(color.blockId).Group(), stage().GetColorIndex(color.playerID)));
  ++completed;
  if (wholeChain()) color.alert.toll = text::of("color_chain_alert_desc", wholeChain()->buffValue);
  color.alert.showsBuffs = false;
  co_await engine::seconds(2);
}

Routine ColorPaint::BrushEffect(int32_t group, int32_t colorIndex) const {
  constexpr int32_t sides = 4;
  constexpr float sweepTime = 1.2f;
  if (group < 1 || group > sides) co_return;
  std::vector<engine::Vec3> way;
  for (const auto& block : main()._blocks)
    if (block->Group() == group) way.push_back(stage().GetRegion(block->Id())->worldPosition());
  const Place brush = childFrom(*stage()._particleEffectRoot, "3rd_Brush_" + std::to_string(group),
                                "Effect/Prefab/map/3rd_Brush");
  brush->setWorldPosition(way.front());
  brush->setActive(true);
  ApplyTeamColor(*brush, colorIndex);
  ApplyTeamColorParticleStartColor(*brush, colorIndex);
  playClips(brush, "3rd_Brush_03");
  co_await engine::seconds(0.3);
  co_await util::MovePosition(*brush, way.back(), sweepTime);
  co_await util::DelayDeactive(brush, 0.5f);
}

// --- the guide

// Shows each page of the guide once in a match, and in two matches at most.
void ColorPaint::guide(int32_t page, int64_t painter) {
  constexpr int mostMatches = 2;
  const Saved<int> shown = Saved<int>("COLORFUL_MAP_GUIDE_").of(page);
  int32_t& last = main().notes<Painting>().guidePage;
  if (last != page - 1 || shown >= mostMatches || !main().IsLocalPlayer(painter)) return;
  if (goColorfulGuidePopup_ && goColorfulGuidePopup_->active()) return;  // it still shows the first page
  last = page;
  shown.set(shown + 1);
  ShowColorGuide(page);
}

void ColorPaint::ShowColorGuide(int32_t page) {
  Place& popup = goColorfulGuidePopup_;
  if (!popup) {
    popup = ingame_popup_manager::of(main()).AddToPanel("Prefab/INGAME_ALERT_COLOR_BLOCK");
    items::onTap(*popup->find("back/img_bg"), *this, [this] { start(closeGuide(0)); });
  }
  popup->setActive(true);
  showPart(popup, "alert_01", page == 1);
  showPart(popup, "alert_02", page == 2);
  playClips(popup, "common_popup_in");
  restart(closeGuide(7), "guide");
}

Routine ColorPaint::closeGuide(double after) {
  if (after > 0) co_await engine::seconds(after);
  if (goColorfulGuidePopup_ && goColorfulGuidePopup_->active())
    co_await util::DelayDeactiveByAnimation(goColorfulGuidePopup_, "common_popup_out");
}

}  // namespace
