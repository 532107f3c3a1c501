#include "match/team_colors.h"

using engine::Color;

namespace {

const engine::ComponentClass<ModifyColor> modifyColor{"ModifyColor"};
const engine::ComponentClass<BuildingColorSelector> selector{"BuildingColorSelector"};

void show(const engine::Ref<engine::Object>& object, bool on) {
  if (object) object->setActive(on);
}

}  // namespace

ModifyColor::ModifyColor()
    : _colors{Color::hex(0xff614eff), Color::hex(0x3b87e9ff), Color::hex(0x8fdb57ff), Color::hex(0xffc74dff)},
      _colors_Team{Color::hex(0xff614eff), Color::hex(0xff8babff), Color::hex(0x3b87e9ff),
                   Color::hex(0x72d3feff)} {}

void BuildingColorSelector::Clear() {
  for (const auto& object : Individual) show(object, false);
  for (const auto& object : Team) show(object, false);
  show(Ghost, false);
}

void BuildingColorSelector::ApplyTeamColor(bool isTeam, int32_t colorIndex) {
  Clear();
  const auto& objects = isTeam ? Team : Individual;
  if (colorIndex >= 0 && static_cast<size_t>(colorIndex) < objects.size()) show(objects[colorIndex], true);
}

void BuildingColorSelector::SetGhost(bool /*isGhost*/) {
  Clear();
  show(Ghost, true);
}
