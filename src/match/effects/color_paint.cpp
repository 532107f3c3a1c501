#include "match/effects/color_paint.h"

#include "data/records/define_types.h"
#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "data/records/rows_theme_map.h"
#include "data/tables/data_manager.h"
#include "engine/assets.h"
#include "engine/clip.h"
#include "engine/settings.h"
#include "match/board/block_buff_alert.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/core/match_views.h"
#include "match/pieces/alert_control.h"
#include "match/team_colors.h"
#include "net/messages/match_buffs.h"
#include "ui/find.h"
#include "ui/prefab_instance.h"
#include "widgets/label.h"

using engine::Object;
using engine::Ref;

namespace {

const engine::ComponentClass<ColorPaint> registered{"ColorPaint"};
const MatchView<ColorPaint> matchView{400};

struct GuideRead {
  int32_t page = 0;
};

struct CompletedColors {
  int32_t count = 0;
};

void showPaint(const MatchStage& stage, const BoardBlock& block, int64_t painter) {
  const auto place = stage.GetRegion(block.Id())->find("block_ani/PI_Paint");
  if (!place) return;
  place->setActive(true);
  const auto holder = place->get<PrefabInstance>();
  if (holder) holder->Initialize();
  const Ref<Object> color = holder ? holder->Instance() : nullptr;
  if (!color) return;
  color->setActive(true);
  const int32_t index = stage.GetColorIndex(painter);
  ApplyTeamColor(*color, index, block.IsDark);
  engine::notBuilt("ingame_main.GetPaintMaterial");  // for "ColorPaint_bloack/paint_fluid"
  if (const auto particles = color->get<ChangeParticleStartColor>()) particles->ApplyTeamColor(index);
}

}  // namespace

void ColorPaint::created() {
  _main = object().get<ingame_main>();
  _stage = object().get<MatchStage>();
  _main->showState.listen(*this, [this] {
    for (const auto& block : _main->_blocks)
      if (const BUFF_INFO* paint = block->GetBuffControl().GetBuffByType(BUFF_TYPE::BFT_MONOPOLY_COLORFUL))
        showPaint(*_stage, *block, paint->triggerPlayerId);
  });
}

void ColorPaint::CountMonopoly(const BoardBlock& block, int32_t colorIndex) {
  constexpr int32_t interval = 6;
  if (_main->state<CompletedColors>().count++ % interval == 0) BrushEffect(block, colorIndex);
}

void ColorPaint::BrushEffect(const BoardBlock& block, int32_t colorIndex) {
  constexpr const char* sides[] = {"R_down", "L_down", "L_up", "R_up"};
  if (block.Group() < 1 || block.Group() > std::ssize(sides)) return;
  const size_t side = block.Group() - 1;
  Ref<Object>& brush = _goColorfulBrush[side];
  if (!brush) brush = engine::assets::instantiate(std::string("Effect/Prefab/map/3rd_Brush_") + sides[side]);
  if (!brush) return engine::notBuilt("3rd_Brush");  // the model comes with its map
  ApplyTeamColor(*brush, colorIndex);
  if (const auto particles = brush->get<ChangeParticleStartColor>()) particles->ApplyTeamColor(colorIndex);
  const auto body = brush->find("main_3d");
  if (const auto hair = body ? body->inChildren<engine::Renderer>(true) : nullptr)
    hair->overrides.set("_ColorR", ModifyColor().color(colorIndex));
  if (const auto player = body ? body->get<engine::ClipPlayer>() : nullptr) player->queue("3rd_Brush_03");
}

// Each page once in a match, and in two matches at most.
void ColorPaint::guide(int32_t page, int64_t painter) {
  const std::string key = "COLORFUL_MAP_GUIDE_" + std::to_string(page);
  const int shown = engine::settings::getInt(key, 0);
  int32_t& last = _main->state<GuideRead>().page;
  if (last != page - 1 || shown > 1 || !_main->IsLocalPlayer(painter)) return;
  last = page;
  engine::settings::setInt(key, shown + 1);
  _stage->colorGuideDue(page);
}

void ColorPaint::TellTollAbility(int64_t playerID) const {
  tellTollAbility(*_stage, playerID, Define::ABILITY_TYPE::ABILITY_COLOR_MONOPOLY_TOLL_INCREASE,
                  "INGAME_ALERT_ITEM_STATUS_DEAL_TOLL_INCREASE", "item_alert040_2");
}

engine::Routine ColorPaint::Paint(int32_t blockId, int32_t buffType) {
  const BUFF_INFO* come = _main->ExpectBlock(blockId).GetBuffControl().GetBuffByType(buffType);
  if (!come) co_return;
  const BUFF_INFO buff = *come;
  constexpr int32_t wholeSide = 5;
  const MAP_COLOR_FUL_PROB* row = DataManager::get().GetMapColorfulProb(wholeSide);
  const bool isWhole = row && buff.value == row->buffValue;
  if (isWhole) co_await engine::seconds(2);  // the brush has been there
  const BoardBlock& block = _main->ExpectBlock(blockId);
  const auto region = _stage->GetRegion(blockId);
  if (!region || !block.GetBuffControl().GetBuffByType(buff.buffType)) co_return;

  guide(1, buff.triggerPlayerId);
  showPaint(*_stage, block, buff.triggerPlayerId);
  if (buff.value <= 0) co_return;
  guide(2, buff.triggerPlayerId);
  if (isWhole) co_return;
  TellTollAbility(buff.triggerPlayerId);
  const auto alert =
      _stage->GetBlockAlert(blockId)->OnShowAlert("INGAME_ALERT_COLORCHAIN_MONOPOLY_BUFF", 2.0f);
  if (const auto label = alert ? util::GetComponent<widget::Label>(*alert, "text_toll", true) : nullptr)
    label->setText("x" + std::to_string(static_cast<int32_t>(buff.value)));
  if (const auto alerts = region->get<BlockBuffAlert>()) alerts->ShowBuffAlert(2);
}
