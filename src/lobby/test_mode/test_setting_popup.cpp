// The test mode: a match against the computer with any loadout. A tap on a slot slides in the list for it.
#include "app/device_checks.h"
#include "app/friend_requests.h"
#include "app/game_global.h"
#include "app/lobby_state.h"
#include "app/match_entry.h"
#include "app/web_data_manager.h"
#include "items/cards/small_card.h"
#include "items/characters/small_character.h"
#include "items/goods_rows/small_goods.h"
#include "items/loadouts/loadout_list.h"
#include "items/loadouts/loadout_panels.h"
#include "items/owned/inventory.h"
#include "lobby/match_setting/dice_panel.h"
#include "lobby/match_setting/map_sections.h"
#include "lobby/test_mode/test_rows.h"
#include "match/core/match_series.h"
#include "match/entry/match_making.h"
#include "net/messages/matching.h"
#include "rules/event_times.h"
#include "ui/auto_play_setting.h"
#include "ui/kit.h"
#include "ui/lock_checks.h"
#include "ui/near_match.h"
#include "ui/parts/sliding_panel.h"
#include "ui/replies.h"
#include "ui/scene_message_ex.h"
#include "ui/wait_lock.h"

namespace {

using items::Part;
using Kind = TEST_MODE_SETTING_STATE;

const LadderRanker* rankerOf(int64_t account) {
  const auto& known = WebDataManager::instance()._ladderRankerInfo;
  if (!known) return nullptr;
  const auto found = std::ranges::find(known->ladderRankerList, account, &LadderRanker::accountSeq);
  return found == known->ladderRankerList.end() ? nullptr : &*found;
}

std::string_view rightTitle(Kind kind) {
  using enum Define::ITEM_TYPE::Type;
  if (kind == Kind::CHARACTER) return listTitle(ITEM_TYPE_CHARACTER);
  return listTitle(kind == Kind::GOODS ? ITEM_TYPE_GOODS : ITEM_TYPE_DICE);
}

// The loadout's four panels: cards, character, dice and equipment.
class TestPanels : public engine::Component {
 public:
  std::function<void(Kind, size_t slot)> tapped;

  void show(const TestLoadout& loadout);
  void select(Kind kind, size_t slot);
  void ClearSelect();

 private:
  ITEM_skillcard_small_list& card(size_t slot) const {
    return ITEM_skillcard_small_list::at(slot < startDeck_.size() ? *startDeck_[slot]
                                                                  : *addDeck_[slot - startDeck_.size()]);
  }
  ITEM_goods_small_list& goods(size_t slot) const { return ITEM_goods_small_list::at(*goods_[slot]); }
  GUIDiceInfo& dice() const { return dice_->getOrAdd<GUIDiceInfo>(); }
  void showCharacter(const USER_ITEM_CHARACTER& record);
  void showGoods(const TestLoadout& loadout);

  BoundList<engine::Object> startDeck_{this, "skill/Start_deck/grid/SkillSlot_0{1..3}"},
      addDeck_{this, "skill/Add_deck/grid/SkillSlot_0{4..9}"},
      goods_{this, "goods/goods_slot/PI_GOODS_0{1..8}"},
      linked_{this, "goods/slot_line_on/slot_line_0{1..4}"},
      unlinked_{this, "goods/slot_line_off/slot_line_0{1..4}"};
  Part dice_{this, "dice"}, goOn_{this, "character/on"}, goOff_{this, "character/off"},
      character_{this, "character/on/txt_img"}, goSelect_{this, "character/select"},
      goLeadIcon_{this, "character/off/lead_icon"};
};

void TestPanels::show(const TestLoadout& loadout) {
  for (size_t slot = 0; slot < loadout.skillList.size(); ++slot) {
    const USER_ITEM_SKILL& record = loadout.skillList[slot];
    card(slot).Initialize(record.iteminfo_skill_ID > 0 ? SkillCard::Create(record) : nullptr,
                          static_cast<int32_t>(slot));
    card(slot).SetDraggable(false);
    card(slot).SetClickCb([this, slot](auto&) { tapped(Kind::SKILLCARD, slot); });
  }
  showCharacter(loadout.character);
  dice().tapped = [this](bool isSecond) { tapped(isSecond ? Kind::SECOND_DICE : Kind::DICE, 0); };
  dice().Show(loadout.dice, loadout.secondDice);
  showGoods(loadout);
}

void TestPanels::showCharacter(const USER_ITEM_CHARACTER& record) {
  const auto character = record.iteminfo_char_ID > 0 ? Character::Create(record) : nullptr;
  const bool isThere = character && character->characterInfo;
  goOn_->setActive(isThere);
  goOff_->setActive(!isThere);
  items::onTap(*goOff_, *this, [this] { tapped(Kind::CHARACTER, 0); });
  if (!isThere) return;
  auto& cell = ITEM_character_small_list::at(*character_);
  cell.InitializeItem(character);
  cell.SetState(ITEM_character_small_list::State::NORMAL);
  cell.SetClickCb([this](auto&) { tapped(Kind::CHARACTER, 0); });
}

void TestPanels::showGoods(const TestLoadout& loadout) {
  const auto isFilled = [&](size_t slot) { return loadout.goodsList[slot].iteminfo_ID > 0; };
  for (size_t slot = 0; slot < goods_.size(); ++slot) {
    if (const auto piece = isFilled(slot) ? Goods::Create(loadout.goodsList[slot]) : nullptr) {
      goods(slot).OnInitialized(piece);
      goods(slot).SetEquip(false);
    } else {
      goods(slot).OnInitialized_Empty();
    }
    goods(slot)._clickCb = [this, slot](auto&) { tapped(Kind::GOODS, slot); };
  }
  for (size_t slot = 0; slot < mainGoodsSlots; ++slot) {
    const bool isPair = isFilled(slot) && isFilled(slot + mainGoodsSlots);
    linked_[slot]->setActive(isPair);
    unlinked_[slot]->setActive(!isPair);
  }
}

void TestPanels::select(Kind kind, size_t slot) {
  ClearSelect();
  if (kind == Kind::SKILLCARD) return card(slot).SetHighlight(true);
  goLeadIcon_->setActive(false);
  if (kind == Kind::CHARACTER)
    goSelect_->setActive(true);
  else if (kind == Kind::GOODS)
    goods(slot).SetSelect(true, false);
  else
    dice().select(kind == Kind::SECOND_DICE);
}

void TestPanels::ClearSelect() {
  goSelect_->setActive(false);
  goLeadIcon_->setActive(true);
  dice().ClearSelect();
  for (size_t slot = 0; slot < goods_.size(); ++slot) goods(slot).SetSelect(false, false);
  for (size_t slot = 0; slot < startDeck_.size() + addDeck_.size(); ++slot) card(slot).SetHighlight(false);
}

class POPUP_common_popup_instance_testmode_map_setting : public POPUP_Base {
 public:
  void OnInitialized() override;
  void ClickMapSettingButton();

 private:
  TestPanels& panels() const { return panels_->getOrAdd<TestPanels>(); }
  void InitComponent();
  void LoadMapSetting();
  void replace(const TestLoadout& loadout) {
    equipInfo_ = loadout;
    panels().show(equipInfo_);
  }

  enum List { left, right, rankers };
  SlidingPanel& list(List which) const { return lists_[which]->getOrAdd<SlidingPanel>(); }
  void SetItemList(Kind kind, size_t slot);
  void OnEquipItem(TestItem item);
  void closeLists();

  void OnButton_btn_ranker_list();
  void showRankers(std::vector<UserInfo> users);
  void SelectEquip(int64_t accountSeq);

  engine::Routine OnButton_btn_ok();
  void OnButton_btn_close();

  Part panels_{this, "size"}, map_{this, "map"}, todayCard_{this, "today_skill"},
      goBlackCover_{this, "bg_black"};
  Part goBtnOk_{this, "btn_start"}, previous_{this, "btn_prev"}, reset_{this, "btn_reset"},
      mine_{this, "btn_my_item"}, goLadderRanker_{this, "btn_rankers_item"},
      autoPlay_{this, "btn_auto_setting"}, maps_{this, "btn_grid/btn_map_setting"},
      newMaps_{this, "btn_grid/btn_map_setting/new"},
      takeRankers_{this, "list_right_ladder_ranker/btn_select"};
  BoundList<engine::Object> lists_{this, "list_{left,right,right_ladder_ranker}"},
      closeLists_{this, "list_{left,right,right_ladder_ranker}/btn_close"};
  Rows<TestModeItem> grid_Left_{this, "list_left/ScrollView", "Prefab/TESTMODE_ITEM_LIST"},
      grid_Right_{this, "list_right/ScrollView", "Prefab/TESTMODE_ITEM_LIST"};
  Rows<ITEM_ladder_ranker_list> grid_RightLadderRanker_{this, "list_right_ladder_ranker/ScrollView",
                                                        "Prefab/LADDER_RANKER_LIST"};
  Bound<widget::Label> lbListRight_{this, "list_right/lb_title"};

  TestLoadout equipInfo_;
  std::optional<TestLoadout> rankerEquipInfo_;  // only shown, until the player takes it over
  size_t selectIndex_ = 0;                      // the slot being filled
  int32_t selectedItem_ = -1;
  int64_t selectRankerAccountSeq_ = -1;
};
using TestSetting = POPUP_common_popup_instance_testmode_map_setting;
const Popup<TestSetting> registered{"POPUP_common_popup_instance_testmode_map_setting",
                                    {{"ClickMapSettingButton", &TestSetting::ClickMapSettingButton}}};

void TestSetting::OnInitialized() {
  POPUP_Base::OnInitialized();
  InitComponent();
  replace(TestLoadout::stored());
  goLadderRanker_->setActive(util::IsShowInReview());
  LoadMapSetting();
  if (auto* scene = SceneMessageEx::current()) scene->ProcessTutorialLocal("tutorial_map_setting");
}

void TestSetting::InitComponent() {
  const auto click = [this](const Part& button, std::function<void()> action) {
    items::onTap(*button, *this, std::move(action));
  };
  InitBack([this] {
    if (goBlackCover_->active())
      closeLists();
    else
      OnButton_btn_close();
  });
  click(previous_, [this] { OnButton_btn_close(); });
  click(goBtnOk_, [this] { unlessMatchHasComeNear(*this, [this] { start(OnButton_btn_ok()); }); });
  click(reset_, [this] { replace({}); });
  click(mine_, [this] { replace(TestLoadout::own()); });
  click(maps_, [this] { ClickMapSettingButton(); });
  click(autoPlay_, [this] {
    PopupAutoPlaySetting::showOver(object(), whyNoSeries(Define::PLAY_TYPE::PLAY_TYPE_AI_2));
    util::SetAutoMatchOptionNotify(false);
  });
  click(goBlackCover_, [this] { closeLists(); });
  for (const Part& button : closeLists_) click(button, [this] { closeLists(); });
  click(goLadderRanker_, [this] { OnButton_btn_ranker_list(); });
  click(takeRankers_, [this] {
    if (rankerEquipInfo_) equipInfo_ = *rankerEquipInfo_;
    closeLists();
  });

  panels().tapped = [this](Kind kind, size_t slot) { SetItemList(kind, slot); };
  for (Rows<TestModeItem>* list : {&grid_Left_, &grid_Right_}) {
    list->tapped = [this, list](const TestItem& item) {
      selectedItem_ = item.id;
      list->refresh();
    };
    list->decorate = [this](TestModeItem& row) {
      row.SelectedItem(row.item().id == selectedItem_, [this, item = row.item()] { OnEquipItem(item); });
    };
  }
  grid_RightLadderRanker_.tapped = [this](const TestRanker& ranker) { SelectEquip(ranker.user._userkey64); };
  grid_RightLadderRanker_.decorate = [this](ITEM_ladder_ranker_list& row) {
    row.Select(row.item().user._userkey64 == selectRankerAccountSeq_);
  };
}

void TestSetting::LoadMapSetting() {
  const auto choice = MatchChoice::load({._selectPlayType = SELECT_PLAY_TYPE::TEST});
  map_->getOrAdd<MapSection>().Refresh(choice);
  todayCard_->getOrAdd<TodayCardSection>().Refresh(choice);
  newMaps_->setActive(util::IsExistNewMap());
}

void TestSetting::ClickMapSettingButton() {
  openMapChoice(*this, SELECT_PLAY_TYPE::TEST, [this] { LoadMapSetting(); });
  newMaps_->setActive(false);
}

// --- the lists of items

void TestSetting::SetItemList(Kind kind, size_t slot) {
  if (kind == Kind::GOODS && slot >= mainGoodsSlots &&
      equipInfo_.goodsList[slot - mainGoodsSlots].iteminfo_ID < 1)
    return PopupManager::ShowToastID("must_set_main_slot_first");
  if (kind == Kind::SECOND_DICE && !util::IsEnableHiddenDiceEquip(equipInfo_.dice.enchant_value))
    PopupManager::ShowToastID("lack_main_dice_grade");
  if (list(rankers).isShown()) closeLists();
  selectIndex_ = slot;
  selectedItem_ = -1;
  panels().select(kind, slot);
  goBlackCover_->setActive(true);

  std::vector<TestItem> offered;
  for (const int32_t id : equipInfo_.offers(kind)) offered.push_back({kind, id});
  if (kind == Kind::SKILLCARD) {
    list(right).hide();
    list(left).slideIn("testmode_popup_left");
    grid_Left_.set(std::move(offered));
  } else {
    list(left).hide();
    list(right).slideIn("testmode_popup_right");
    lbListRight_->setText(text::of(rightTitle(kind)));
    grid_Right_.set(std::move(offered));
  }
}

void TestSetting::OnEquipItem(TestItem item) {
  if (!list(item.kind == Kind::SKILLCARD ? left : right).isShown()) return;  // tapped while it slides out
  if (!equipInfo_.equip(item.kind, selectIndex_, item.id))
    return PopupManager::ShowToastID("s_testMode_Change_Fail");
  closeLists();
  PopupManager::ShowToastID("s_testMode_Change_Success");
}

void TestSetting::closeLists() {
  for (const List one : {left, right, rankers}) list(one).hide();
  goBlackCover_->setActive(false);
  rankerEquipInfo_.reset();
  panels().show(equipInfo_);
  panels().ClearSelect();
}

// --- the rankers

void TestSetting::OnButton_btn_ranker_list() {
  const auto& known = WebDataManager::instance()._ladderRankerInfo;
  if (!known || known->ladderRankerList.empty()) {
    PopupManager::ShowToastID("non_ranker_info");
    return util::SendGetLadderRankerInfo();
  }
  WebNetworkMgr::SendGetUsersInfo(
      [self = engine::Ref<TestSetting>(this)](const web::Outcome<ReceiveGetUsersInfoPacket>& reply) {
        if (self && reply) self->showRankers(reply->lstUserInfo);
      },
      WebNetworkMgr::userKeys(known->ladderRankerList, &LadderRanker::accountSeq), web::locked);
}

void TestSetting::showRankers(std::vector<UserInfo> users) {
  std::ranges::stable_sort(users, {}, &UserInfo::rank);
  std::vector<TestRanker> rows;
  for (const UserInfo& user : users) {
    const LadderRanker* ranker = rankerOf(user._userkey64);
    rows.push_back({user, ranker ? ranker->rank : -1});
  }
  closeLists();
  goBlackCover_->setActive(true);
  list(rankers).slideIn("testmode_popup_right");
  grid_RightLadderRanker_.set(std::move(rows));
  if (!users.empty()) SelectEquip(users[0]._userkey64);
}

void TestSetting::SelectEquip(int64_t accountSeq) {
  if (!list(rankers).isShown()) return;
  selectRankerAccountSeq_ = accountSeq;
  grid_RightLadderRanker_.refresh();
  const LadderRanker* ranker = rankerOf(accountSeq);
  if (!ranker) return engine::logError("SelectEquip seq : " + std::to_string(accountSeq));
  panels().show(rankerEquipInfo_.emplace(TestLoadout::of(*ranker)));
}

// --- leaving

engine::Routine TestSetting::OnButton_btn_ok() {
  // The scene is locked, too, while the player's own deck has gaps. The player is then told so, and the cards
  // of the test are not checked.
  const bool isComplete =
      equipInfo_.character.iteminfo_char_ID > 0 && equipInfo_.dice.iteminfo_dice_ID > 0 &&
      (util::ProcessIsUserLevelLocked(GameGlobal::SCENE::SCENE_CHANNEL) || equipInfo_.hasAllCards());
  if (!isComplete) {
    if (!co_await confirm(text::of("Test_mode_alert"))) co_return;
    equipInfo_.FillEmptySlot();
    panels().show(equipInfo_);
    co_return;
  }
  equipInfo_.store();
  const WaitLock sign;  // a second request would be refused, and end the first
  const net::Sent asked = NetworkProcess::Send_CG_TESTMODE_MATCH(global().curMapID, equipInfo_.toSend(), 0);
  gameState<MatchEntry>().asked = asked;
  co_await reply<P_GC_AUTO_MATCH>(asked);
}

void TestSetting::OnButton_btn_close() {
  equipInfo_.store();
  Close();
}

}  // namespace
