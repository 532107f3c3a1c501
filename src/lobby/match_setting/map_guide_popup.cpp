// Explains a map with its galaxies, a raid's boss, or a mode. The pages are templates of their own.
#include "data/records/rows_guild_activity.h"
#include "data/records/rows_map.h"
#include "data/records/rows_theme_ability.h"
#include "data/tables/data_manager.h"
#include "engine/assets.h"
#include "items/icons/item_parts.h"
#include "rules/match_settings.h"
#include "text/map_picture.h"
#include "ui/kit.h"
#include "ui/map_guide_arg.h"
#include "widgets/grid.h"
#include "widgets/scroll_view.h"
#include "widgets/sprite.h"
#include "widgets/texture.h"

namespace {

using items::Part;
using Label = Bound<widget::Label>;

const std::string pages = "Prefab/GUI/MapGuide/";

struct Galaxy {
  int32_t galaxyID;
  bool isPersonal = false, isTeam = false;
};

std::vector<Galaxy> galaxiesOf(const MapGuideArg& guide) {
  constexpr int32_t warMap = 10000;
  const bool isWar = guide._nationalWarType != -1;
  const bool isTeamWar = guide._nationalWarType == SELECT_PLAY_TYPE::NATIONAL_WAR_TEAM;
  const int32_t id = isWar ? warMap : guide._mapID;
  const auto* map =
      data::firstWhere(tables().GalaxyMapInfos, [&](const GALAXY_MAP_INFO& row) { return row.id == id; });
  std::vector<Galaxy> lines;
  const auto add = [&](int32_t list, bool Galaxy::* kind) {
    for (const GALAXY_PROB& row : tables().GalaxyProbDic.find(list)) {
      auto line = std::ranges::find(lines, row.galaxyID, &Galaxy::galaxyID);
      if (line == lines.end()) line = lines.insert(line, Galaxy{row.galaxyID});
      (*line).*kind = true;
    }
  };
  if (map && !isTeamWar) add(map->personal_galaxy_prob, &Galaxy::isPersonal);
  if (map && (!isWar || isTeamWar)) add(map->team_galaxy_prob, &Galaxy::isTeam);
  return lines;
}

struct GalaxyLine : engine::Component {
  void show(const Galaxy& galaxy, size_t number) {
    const auto* row = data::firstWhere(tables().GalaxyInfos,
                                       [&](const GALAXY_INFO& one) { return one.id == galaxy.galaxyID; });
    object().setActive(row);
    if (!row) return;
    icon->setPath("Sprite" + row->galaxyIcon.str());
    place->setText(std::to_string(number));
    title->setText(text::of(row->galaxyName));
    description->setText(text::of(row->galaxyDesc, row->value));
    mark->object().setActive(galaxy.isPersonal != galaxy.isTeam);
    mark->setName(galaxy.isTeam ? "guide_galaxy_03" : "guide_galaxy_02");
  }

  Bound<widget::Texture> icon{this, "icon"};
  Label place{this, "num/Label"}, title{this, "label_title"}, description{this, "label_desc"};
  Bound<widget::Sprite> mark{this, "mark_team"};
};

// What the maps without a page of their own share.
struct SharedPage : engine::Component {
  void explain(const MAP_BASE_INFO& map, bool isRaid) {
    picture->setPath(mapPicture(map));
    about->setText(text::of(map.name.str() + "_about"));
    for (size_t i = 0; i < rules.size(); ++i)
      rules[i]->setText(text::of(map.spritePath.str() + "_guide_" + std::to_string(i + 1)));
    if (isRaid) howToWin->setText(text::of("boss_guide_2"));
  }

  Bound<widget::Texture> picture{this, "picture"};
  Label about{this, "about"}, howToWin{this, "line_4/text"};
  BoundList<widget::Label> rules{this, "line_{1..3}/text"};
};

class POPUP_map_popup_guide : public PopupWith<MapGuideArg> {
 public:
  void OnInitialized() override;

 private:
  void showTabs();
  void openTab(size_t index);
  void showFirstPage();
  void explainMap();
  void showBoss();
  void showGalaxies();
  static void load(const Part& place, std::string_view page) {
    items::pieceAt(*place, pages + std::string(page));
  }

  Part tabbed_{this, "Anchor/tab"}, plain_{this, "Anchor/back"},
      plainPage_{this, "Anchor/back/ScrollView/Grid"};
  Part twoTabs_{this, "Anchor/tab/tap/2"}, threeTabs_{this, "Anchor/tab/tap/3"};
  BoundList<widget::ScrollView> views_{this, "Anchor/tab/ScrollView{Map,Galaxy,OverLimit}"};
  Part mapPage_{this, "Anchor/tab/ScrollViewMap/Grid"},
      bossPage_{this, "Anchor/tab/ScrollViewGalaxy/Grid/boss"},
      galaxies_{this, "Anchor/tab/ScrollViewGalaxy/Grid/MAP_GUIDE_galaxy"},
      firstGalaxy_{this, "Anchor/tab/ScrollViewGalaxy/Grid/MAP_GUIDE_galaxy/guide_00"};
  Part aboutGalaxies_{this, "Anchor/tab/ScrollViewGalaxy/Grid/about"};
  Label title_{this, "Anchor/title_Bg/label"};
  std::vector<TabButton> tabs_;
};
using Guide = POPUP_map_popup_guide;
const Popup<Guide> registered{"POPUP_map_popup_guide"};

void Guide::OnInitialized() {
  POPUP_Base::OnInitialized();
  InitBack([this] { Close(); }, "Anchor/btn_close");
  const bool isPlain = arg()._guideType == MapGuideArg::LAB;
  tabbed_->setActive(!isPlain);
  plain_->setActive(isPlain);
  if (isPlain) {
    title_->setText(text::of("LAB_GUIDE_TITLE"));
    return load(plainPage_, "LAB_GUIDE");
  }
  showFirstPage();
  if (arg()._guideType == MapGuideArg::MAP) showGalaxies();
  showTabs();
  if (arg()._guideType == MapGuideArg::GUILD_RAID) showBoss();
}

void Guide::showTabs() {
  twoTabs_->setActive(!arg()._isOverLimitBetting);
  threeTabs_->setActive(arg()._isOverLimitBetting);
  const engine::Object& header = arg()._isOverLimitBetting ? *threeTabs_ : *twoTabs_;
  for (size_t i = 0; i < header.childCount(); ++i)
    tabs_.emplace_back().Init(&header.child(i), [this, i] { openTab(i); }, this);
  const bool hasSecond = arg()._guideType == MapGuideArg::GUILD_RAID ||
                         (arg()._guideType == MapGuideArg::MAP && !galaxiesOf(arg()).empty());
  if (!hasSecond) {  // the third one takes its place
    header.child(1).setActive(false);
    if (header.childCount() > 2) header.child(2).setPosition(header.child(1).position());
  }
  openTab(0);
}

void Guide::openTab(size_t index) {
  for (size_t i = 0; i < tabs_.size(); ++i) tabs_[i].SetOn(i == index);
  for (size_t i = 0; i < views_.size(); ++i) views_[i]->object().setActive(i == index);
  views_[index]->resetPosition();
}

void Guide::showFirstPage() {
  switch (arg()._guideType) {
    case MapGuideArg::MAIN_STORY:
      return load(mapPage_, "STORY_MAIN_GUIDE");
    case MapGuideArg::SUB_STORY:
      return load(mapPage_, "STORY_SUB_GUIDE");
    case MapGuideArg::MERCENARY:
      title_->setText(text::of("mercenary_guide_title"));
      return load(mapPage_, "MERCENARY_GUIDE");
    case MapGuideArg::TODAY_SKILL:
      title_->setText(text::of("today_skillcard_guide_title"));
      return load(mapPage_, "MERCENARY_GUIDE");
    default:
      explainMap();
  }
}

void Guide::explainMap() {
  if (arg()._mapID < 1) return;
  const MAP_BASE_INFO* map = tables().GetMapBaseInfo(arg()._mapID);
  if (!map) return engine::logError("mainPhase info null");
  title_->setText(text::of(map->name));
  const std::string page = text::format("MAP_GUIDE_{0:000}", map->id);
  if (engine::assets::exists(pages + page, "xml")) return load(mapPage_, page);
  items::pieceAt(*mapPage_, pages + "THEME_GUIDE").add<SharedPage>().explain(*map, arg()._guidRaidBossId > 0);
}

void Guide::showBoss() {
  tabs_.at(1).SetLabel(text::of("boss_guide_title"));
  if (arg()._guidRaidBossId < 1) return;
  const GUILD_RAID_BOSS_INFO* boss = tables().GetGuildRaidBossInfo(arg()._guidRaidBossId);
  if (!boss) return engine::logError("mainPhase info null");
  title_->setText(text::of(boss->mapName));
  load(bossPage_, text::format("MAP_GUIDE_bossraid_{0:00}", boss->id));
}

void Guide::showGalaxies() {
  constexpr size_t firstNumber = 2;  // the introduction is the first
  const std::vector<Galaxy> lines = galaxiesOf(arg());
  galaxies_->setActive(!lines.empty());
  aboutGalaxies_->setActive(!lines.empty());
  std::vector<engine::Object*> rows{&*firstGalaxy_};
  while (rows.size() < lines.size()) rows.push_back(&firstGalaxy_->instantiate(&*galaxies_));
  for (size_t i = 0; i < lines.size(); ++i) rows[i]->add<GalaxyLine>().show(lines[i], firstNumber + i);
  galaxies_->get<widget::Grid>()->reposition();
}

}  // namespace
