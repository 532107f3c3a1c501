// The choice of a match's mode and maps. "OK" stores it, and whoever opened this popup reads what is stored.
#include "app/game_global.h"
#include "data/records/define.h"
#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"
#include "lobby/match_setting/map_sections.h"
#include "platform/sdk/settings.h"
#include "ui/find.h"
#include "ui/kit.h"
#include "widgets/grid.h"

namespace {

using engine::Object;
using items::Part;
using Play = Define::PLAY_TYPE;
using Select = SELECT_PLAY_TYPE;

bool fits(int32_t mapId, int32_t playType) {
  const bool hasTwoSides = playType != Play::PLAY_TYPE_FREE_INDIVIDUAL_INVITE_3 &&
                           playType != Play::PLAY_TYPE_FREE_INDIVIDUAL_INVITE_4;
  const MAP_PROB_INFO* row = tables().GetMapProbInfo(mapId);
  return hasTwoSides || !row || row->only1vs1 < 1;
}

// Adds the maps that are never drawn for ranked matches.
void addUnrankedMaps(std::vector<int32_t>& maps) {
  constexpr int32_t unranked = 2;
  for (const MAP_DISPLAY_INFO& row : tables()._mapDisplayInfoMap)
    for (const int32_t id : row.mapID)
      if (row.showButton == unranked && id > 0 && !std::ranges::count(maps, id)) maps.push_back(id);
}

struct MapInfo : engine::Component {
  void show(bool isSelected, bool isFit) {
    _goSelect->setActive(isSelected);
    _goNormal->setActive(!isSelected);
    const auto& name = isSelected ? selectedName : normalName;
    showMap(_mapId, isSelected ? *selectedPicture : *normalPicture, *name);
    const char* color = isSelected ? "FFF3D8" : "E2DFCC";
    if (!isFit) color = "FF1600";
    name->setText(text::format("[{0}]{1}[-]", color, name->text()));
  }

  int32_t _mapId = -1;
  Part _goSelect{this, "select"}, _goNormal{this, "normal"}, isDefault{this, "default"},
      _goGuide{this, "btn_guide"}, lock{this, "lock"};
  Bound<widget::Texture> selectedPicture{this, "select/img_map_on"}, normalPicture{this, "normal/img_map"};
  Bound<widget::Label> selectedName{this, "select/lb_name"}, normalName{this, "normal/lb_name"};
};

class POPUP_common_popup_map_setting : public PopupWith<Select::Type> {
 public:
  void OnInitialized() override;

 private:
  struct Mode {
    const char* button;  // below the layout's row of modes
    int32_t playType;
    std::optional<bool> isInviteFriend = {};  // none: this mode doesn't change it
  };

  bool isRanked() { return ::isRanked(arg()); }
  bool isDefault(int32_t mapId) const { return std::ranges::count(listDefaultMap_, mapId) != 0; }
  bool isUnlocked(int32_t mapId) const { return !isLimited_ || mapId == firstMap || isDefault(mapId); }
  bool isUnfit() {
    return arg() == Select::FREE && !maps_.empty() && !fits(maps_.items()[0], selectPlayType_);
  }
  engine::Ref<Object> part(std::string_view path) const { return util::Find(*layout_, path); }
  void chooseLayout();
  void offerModes(std::string_view row, std::vector<Mode> modes, int32_t stored);
  void SelectMode(size_t index);
  void offerMaps();
  void chooseOneMap();
  void chooseRankedMaps();
  size_t pageCount() const { return (listMap_.size() - 1) / slots_.size() + 1; }
  void showPage(size_t page);
  void OnButton_btn_map_select(int32_t mapId);
  void showChoice();
  const char* hint();
  void SaveSetting();
  void OnButton_btn_ok();

  Part modeAndMap_{this, "TYPE_A"}, mapOnly_{this, "TYPE_B"}, modeOnly_{this, "TYPE_C"};
  engine::Ref<Object> layout_;
  std::vector<Mode> modes_;
  std::vector<TabButton> modeButtons_;
  std::vector<engine::Ref<MapInfo>> slots_;
  std::vector<int32_t> listMap_, listDefaultMap_;
  Picker<int32_t> maps_{1};
  size_t page_ = 0;
  int32_t selectPlayType_ = -1;
  bool isInviteFriend_ = false;
  bool isLimited_ = false;  // to the first maps
};
using Choice = POPUP_common_popup_map_setting;
const Popup<Choice> registered{"POPUP_common_popup_map_setting"};

void Choice::chooseLayout() {
  const Part* layout = &modeAndMap_;
  if (arg() == Select::GUILD) layout = &modeOnly_;
  if (arg() == Select::TEST || arg() == Select::MATCH_TEAM) layout = &mapOnly_;
  for (const Part* one : {&modeAndMap_, &mapOnly_, &modeOnly_}) (*one)->setActive(one == layout);
  layout_ = *layout;
}

void Choice::OnInitialized() {
  POPUP_Base::OnInitialized();
  chooseLayout();
  InitBack([this] { Close(); }, layout_->name() + "/title/btn_close");
  items::onTap(*part("btn_ok"), *this, [this] { OnButton_btn_ok(); });

  constexpr int32_t team = Play::PLAY_TYPE_GRADE_TEAM_4;
  isInviteFriend_ = arg() == Select::MATCH_TEAM || chosen::withFriend;
  if (arg() == Select::MATCH_TEAM) selectPlayType_ = team;
  if (arg() == Select::FREE)
    offerModes("MODE/playmode1",
               {{"0", Play::PLAY_TYPE_FREE_INDIVIDUAL_INVITE_2},
                {"1", Play::PLAY_TYPE_FREE_INDIVIDUAL_INVITE_3},
                {"2", Play::PLAY_TYPE_FREE_INDIVIDUAL_INVITE_4},
                {"btn_team", Play::PLAY_TYPE_FREE_TEAM_INVITE_4}},
               chosen::freeMode);
  if (arg() == Select::MATCH)
    offerModes("MODE/playmode2",
               {{"0", Play::PLAY_TYPE_GRADE_INDIVIDUAL_2}, {"1", team, true}, {"2", team, false}},
               chosen::matchMode);
  if (arg() == Select::GUILD)
    offerModes("MODE/playmode_guild",
               {{"0", guildSoloType(global().curMapID)}, {"1", Play::PLAY_TYPE_GRADE_TEAM_4_GUILD_MINOR}},
               chosen::guildMode);
  else
    offerMaps();
}

void Choice::offerModes(std::string_view row, std::vector<Mode> modes, int32_t stored) {
  const auto buttons = part(row);
  buttons->setActive(true);
  modes_ = std::move(modes);
  size_t current = 0;
  for (size_t i = 0; i < modes_.size(); ++i) {
    modeButtons_.emplace_back().Init(
        util::Find(*buttons, modes_[i].button).get(), [this, i] { SelectMode(i); }, this);
    if (modes_[i].playType == stored && modes_[i].isInviteFriend.value_or(isInviteFriend_) == isInviteFriend_)
      current = i;
  }
  SelectMode(current);
}

void Choice::SelectMode(size_t index) {
  for (size_t i = 0; i < modeButtons_.size(); ++i) modeButtons_[i].SetOn(i == index);
  selectPlayType_ = modes_[index].playType;
  isInviteFriend_ = modes_[index].isInviteFriend.value_or(isInviteFriend_);
  showChoice();
}

void Choice::offerMaps() {
  listMap_ = tables().GetMapList();
  if (isRanked())
    listDefaultMap_ = defaultMaps();
  else
    addUnrankedMaps(listMap_);
  isLimited_ = arg() != Select::TEST && IsOriginalMapUser();

  const auto grid = part("MAP/Grid");
  for (size_t i = 0; i < std::min(grid->childCount(), listMap_.size()); ++i) {
    const auto slot = slots_.emplace_back(grid->child(i).add<MapInfo>());
    items::onTap(slot->object(), *this, [this, slot] { OnButton_btn_map_select(slot->_mapId); });
    items::onTap(*slot->_goGuide, *this, [this, slot] { showMapGuide(slot->_mapId, arg()); });
  }
  if (slots_.empty()) return;
  items::onTap(*part("pages/btn_back"), *this, [this] { showPage((page_ + pageCount() - 1) % pageCount()); });
  items::onTap(*part("pages/btn_on"), *this, [this] { showPage((page_ + 1) % pageCount()); });
  part("pages")->setActive(pageCount() > 1);
  showPage(0);

  maps_.changed = [this] { showChoice(); };
  maps_.whyNot = [this](int32_t mapId) {
    return isUnlocked(mapId) ? Refusal() : Refusal::toast("map_select_open_level", mapChoiceLevel() + 1);
  };
  if (isRanked())
    chooseRankedMaps();
  else
    chooseOneMap();
}

void Choice::chooseOneMap() {
  const int32_t stored =
      isLimited_ ? firstMap : knownMap(arg() == Select::TEST ? chosen::testMap : chosen::freeMap);
  maps_.add(stored);
  const size_t place = std::ranges::find(listMap_, stored) - listMap_.begin();
  showPage(place < listMap_.size() ? place / slots_.size() : 0);
}

void Choice::chooseRankedMaps() {
  maps_.setCap(listMap_.size());
  maps_.fill(rankedMaps());
}

void Choice::showPage(size_t page) {
  page_ = page;
  for (size_t i = 0; i < slots_.size(); ++i) {
    const size_t place = page * slots_.size() + i;
    slots_[i]->_mapId = place < listMap_.size() ? listMap_[place] : -1;
    slots_[i]->object().setActive(place < listMap_.size());
    slots_[i]->isDefault->setActive(isDefault(slots_[i]->_mapId));
    slots_[i]->lock->setActive(!isUnlocked(slots_[i]->_mapId));
  }
  part("MAP/Grid")->get<widget::Grid>()->reposition();
  part("pages/lb_page")->get<widget::Label>()->setText(text::format("{0} / {1}", page + 1, pageCount()));
  showChoice();
}

void Choice::OnButton_btn_map_select(int32_t mapId) {
  if (!maps_.contains(mapId))
    maps_.add(mapId);
  else if (isRanked() && !isDefault(mapId))
    maps_.remove(mapId);
}

void Choice::showChoice() {
  if (slots_.empty()) return;
  for (const auto& slot : slots_)
    slot->show(maps_.contains(slot->_mapId), fits(slot->_mapId, selectPlayType_));
  part("btn_off")->setActive(isUnfit());
  part("MAP/label/Label")->get<widget::Label>()->setText(text::of(hint(), mapChoiceLevel() + 1));
}

const char* Choice::hint() {
  if (arg() == Select::TEST) return "match_map_select_defalut_3";
  if (isUnfit()) return "match_map_select_error";
  if (arg() == Select::FREE) return "match_map_select_defalut_2";
  return IsOriginalMapUser() ? "map_select_open_level" : "match_map_select_defalut_1";
}

void Choice::SaveSetting() {
  const int32_t map = maps_.empty() ? firstMap : maps_.items()[0];
  if (arg() == Select::TEST) chosen::testMap.set(map);
  if (arg() == Select::FREE) {
    chosen::freeMode.set(selectPlayType_);
    chosen::freeMap.set(map);
  }
  if (arg() == Select::GUILD) chosen::guildMode.set(selectPlayType_);
  if (isRanked()) {
    chosen::matchMode.set(selectPlayType_);
    chosen::withFriend.set(isInviteFriend_);
    std::vector<int32_t> excluded = listMap_;
    // Who can't choose a map yet hasn't left it out.
    std::erase_if(excluded, [this](int32_t one) { return maps_.contains(one) || !isUnlocked(one); });
    util::SaveMapList(excluded);
  }
  chosen::inVersion.set(Tessly::Settings::AppVersion());
}

void Choice::OnButton_btn_ok() {
  if (isUnfit() || !isOpen()) return;
  SaveSetting();
  Accept();
}

}  // namespace
