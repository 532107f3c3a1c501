#include "match/player_card/card_parts.h"

#include "match/core/ingame_main.h"
#include "match/player_card/card_sections.h"
#include "text/format.h"
#include "ui/find.h"
#include "widgets/grid.h"
#include "widgets/measure.h"

using engine::Object;

void CardSection::Show(const ingame_main& main, const Player& player) {
  main_ = main;
  player_ = player;
  fill();
  closeTips();
}

namespace player_card {

void openTip(Object& tip) {
  tip.setActive(true);
  const auto info = util::Find(tip, "info");
  if (!info) return;
  info->setPosition({});  // a longer text may have moved it
  const auto tables = info->allInChildren<widget::Table>(true);
  for (auto inner = tables.rbegin(); inner != tables.rend(); ++inner) (*inner)->reposition();
  items::fitTooltipFrame(tip, *info);

  constexpr float edge = 0.99f;  // the screen is 2 high
  const widget::Bounds box = widget::worldBounds(tip);
  const float over = std::max(box.max.y - edge, std::min(box.min.y + edge, 0.f));
  if (box.empty || (box.max.y <= edge && box.min.y >= -edge)) return;
  info->setWorldPosition(info->worldPosition() - engine::Vec3{0, over, 0});
  items::fitTooltipFrame(tip, *info);
}

void sayResearch(const Object& line, int32_t research) {
  sayOrHide(line, "lb_research_stat", research > 0 ? text::format("+{0}", research) : "");
}

}  // namespace player_card
