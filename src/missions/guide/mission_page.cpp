// The missions of one entry: a list with their rewards, and a last one for all of them.
#include "app/web_data_manager.h"
#include "commerce/packages/packages.h"
#include "core/sound_manager.h"
#include "data/records/define.h"
#include "data/records/stamp_types.h"
#include "data/tables/ui_define.h"
#include "engine/log.h"
#include "items/icons/alltype_icon.h"
#include "items/icons/reward_slots.h"
#include "items/owned/mailbox.h"
#include "missions/board/mission_manager.h"
#include "missions/guide/entries.h"
#include "missions/shared/guide_page.h"
#include "missions/shared/reward_panel.h"
#include "net/messages/missions.h"
#include "text/mission_texts.h"
#include "text/string_manager.h"
#include "ui/direct_move_manager.h"
#include "ui/kit.h"
#include "ui/parts/object_tools.h"
#include "ui/replies.h"
#include "ui/texture_manager.h"
#include "widgets/progress_bar.h"

namespace {

using Type = Define::USER_MISSION_TYPE;
using Mission = MissionManager::Mission;

// Which of the three pictures stands for the missions.
enum Look { forNewcomers, forReturning, forOthers };
Look lookFor(int32_t userType) {
  if (stampType::isNewcomer(userType)) return forNewcomers;
  return stampType::hasComeBack(userType) ? forReturning : forOthers;
}

struct MissionRow {
  Mission mission;
  Look look = forNewcomers;
};

class BANNER_GUIDE_MISSION_LIST : public ListRow<MissionRow> {
 public:
  void Show(const MissionRow& row) override;
  std::function<void(BANNER_GUIDE_MISSION_LIST&)> claim;
  engine::Object& button() const { return *receive_; }

 private:
  struct Face {
    Face(engine::Component* owner, const std::string& root)
        : object{owner, root},
          icon{owner, root + "/normal_list_box/PI_ICON"},
          complete{owner, root + "/complete"},
          name{owner, root + "/name"},
          count{owner, root + "/des"} {}
    Bound<engine::Object> object, icon, complete;
    Bound<widget::Label> name, count;
  };
  Face on_{this, "mission_on"}, off_{this, "mission_off"};
  BoundList<engine::Object> backgroundArray_{this, "mission_on/background_0{1..3}"};
  Bound<engine::Object> itemMissionBackground_{this, "mission_on/NewItem_background_01"},
      inProgress_{this, "mission_on/btn_mission/btn_off"}, receive_{this, "mission_on/btn_mission/btn_on"},
      claimArea_{this, "mission_on/btn_mission/btn_on/background"};
  Bound<widget::Label> progress_{this, "mission_on/btn_mission/btn_off/count"};
};
const TemplateClass<BANNER_GUIDE_MISSION_LIST> row{"BANNER_GUIDE_MISSION_LIST",
                                                   "BANNER_GUIDE_MISSION_PACK_LIST"};

void BANNER_GUIDE_MISSION_LIST::Show(const MissionRow& row) {
  const MissionManager& manager = missionManager();
  const MissionInfo& mission = *row.mission;
  const bool isReceived = manager.rval(mission);
  on_.object->setActive(!isReceived);
  off_.object->setActive(isReceived);
  Face& face = isReceived ? off_ : on_;
  std::string title = MissionInfoHelper::Description(mission);
  std::ranges::replace(title, '\n', ' ');
  face.name->setText(title);
  face.complete->setActive(isReceived);
  if (!mission.hasReward())
    engine::logError("Reward is NULL!! iid:" + std::to_string(mission.mission_seq) +
                     ", type:" + std::to_string(mission.mission_type));
  items::showReward(*face.icon, *face.count, mission.reward);
  if (isReceived) return;
  const bool isForItem = mission.mission_type == Type::MT_ITEM_SUB;
  itemMissionBackground_->setActive(isForItem);
  for (size_t look = 0; look < backgroundArray_.size(); ++look)
    backgroundArray_[look]->setActive(!isForItem && look == row.look);
  const auto progress = manager.GetCompleteValue(mission);
  if (!progress) engine::logError("SetUI_Progressing complete is null!!");
  if (progress) progress_->setText(text::format("{0}/{1}", progress->cur, progress->max));
  const bool isReady = progress && progress->cur >= progress->max;
  receive_->setActive(isReady);
  inProgress_->setActive(!isReady);
  items::onTap(*claimArea_, *this, [this] {
    if (const auto action = claim) action(*this);
  });
}

class BANNER_GUIDE_MISSION : public GuidePage {
 public:
  void created() override;
  void Show(const USER_GUIDE_POPUP& entry) override;

 private:
  void Refresh();
  void showBanner();
  void showGauge();
  void SetItemMissionInfo();
  void OnButton_btn_buy_item();
  engine::Routine claim(Mission mission, engine::Ref<engine::Object> effectAt);

  Rows<BANNER_GUIDE_MISSION_LIST> gridReuse_{this, "ScrollView",
                                             "Prefab/GUI/Lobby/BANNER_GUIDE_MISSION_PACK_LIST"};
  Bound<widget::ProgressBar> gaugeProgressBar_{this, "graph"};
  Bound<widget::Label> lblGaugeProgress_{this, "graph/num"},
      lastRewardCountLabel_{this, "reward/item/Sprite/num"}, lblItemMissionGetItemBtn_{this, "get_btn/label"};
  Bound<widget::Label> itemTitle_{this, "newitem_mission/title"};  // where there is no picture
  Countdown remain_{this, "reward/label_title/label_time"};
  Bound<engine::Object> remainArea_{this, "reward/label_title"};
  Bound<engine::Object> icon_{this, "reward/item/PI_ICON"}, goEffRewardGraph_{this, "graph/eff_reward_graph"},
      goRewardComplete_{this, "reward/complete"}, goEffRewardGet_{this, "reward/item/Sprite/eff_reward_get"},
      goEffRewardIcon_{this, "reward/item/Sprite/eff_reward_icon"}, goCheck_{this, "CheckPanel"},
      checkButton_{this, "CheckPanel/CheckButton"}, pivotEffect_{this, "pivotEffect"},
      goHeidiMission_{this, "heidi_mission"}, goItemMissionBackground_{this, "newitem_mission"},
      goItemMissionGetItemBtn_{this, "get_btn"};
  BoundList<engine::Object> userMissionArray_{this, "heidi_mission/mission_0{1..3}"};
  Bound<widget::Texture> itemBanner_{this, "newitem_mission/img_pos/img_bg"};

  USER_GUIDE_POPUP entry_;
  Mission mainMissionInfo_;
  bool isClaiming_ = false;
};
const GuidePageClass<BANNER_GUIDE_MISSION, P_GC_REWARD_USER_MISSION> page{
    Define::USER_GUIDE_POPUP::MISSION_REWARD, "BANNER_GUIDE_MISSION"};
const GuidePageKind forItems{Define::USER_GUIDE_POPUP::ITEM_MISSION_REWARD,
                             Define::USER_GUIDE_POPUP::MISSION_REWARD};
using Page = BANNER_GUIDE_MISSION;

void Page::created() {
  items::onTap(*checkButton_, *this, [this] {
    if (!isClaiming_) start(claim(mainMissionInfo_, nullptr));
  });
  items::onTap(*goItemMissionGetItemBtn_, *this, [this] { OnButton_btn_buy_item(); });
  gridReuse_.decorate = [this](BANNER_GUIDE_MISSION_LIST& row) {
    row.claim = [this](BANNER_GUIDE_MISSION_LIST& row) {
      if (!isClaiming_) start(claim(row.item().mission, row.button()));
    };
  };
}

void Page::Show(const USER_GUIDE_POPUP& entry) {
  entry_ = entry;
  isClaiming_ = false;
  TransformEx::DestroyChildren(*pivotEffect_);  // sparks that the player did not wait for
  Refresh();
}

void Page::Refresh() {
  const MissionManager& manager = missionManager();
  mainMissionInfo_ = manager.GetMission({entry_.missionType, entry_.missionSeq});
  if (!mainMissionInfo_) return engine::logError("_lastMissionInfo == null");
  if (mainMissionInfo_->missions.empty())
    return engine::logError("_missionInfoList == null || _missionInfoList.Count == 0");

  const REWARD_ITEM_INFO& last = mainMissionInfo_->reward;
  ITEM_alltype_icon::at(*icon_).Initialize(last);
  lastRewardCountLabel_->setText(
      strings().GetCountStringFromItemType(last.reward_ItemType, last.reward_iteminfo_value));

  std::vector<MissionRow> rows;
  for (const Mission& one : mainMissionInfo_->missions) rows.push_back({one, lookFor(entry_.userType)});
  std::ranges::stable_sort(rows, {}, [&](const MissionRow& row) {
    return std::tuple(manager.rval(*row.mission), !manager.IsCompleted(*row.mission),
                      row.mission->display_order);
  });
  gridReuse_.update(std::move(rows));

  showBanner();
  showGauge();
  SetItemMissionInfo();
  const bool isForItem = mainMissionInfo_->mission_type == Type::MT_ITEM_MAIN;
  const int64_t end = isForItem ? guide::itemMissionEnd(entry_) : entry_.endDate;
  remainArea_->setActive(end > 0);  // some have no end
  remain_.until(end, Countdown::daysOrClock);
}

void Page::showBanner() {
  const bool isForItem = mainMissionInfo_->mission_type == Type::MT_ITEM_MAIN;
  goHeidiMission_->setActive(!isForItem);
  goItemMissionBackground_->setActive(isForItem);
  for (size_t look = 0; look < userMissionArray_.size(); ++look)
    userMissionArray_[look]->setActive(look == lookFor(entry_.userType));
  if (!isForItem) return;
  itemTitle_->setText(text::of(entry_.topText));
  if (const auto* image = WebDataManager::instance().GetDisplayImageInfo(
          WebDataManager::ImageType::UserGuidePopup, entry_.bannerID))
    return TextureManager::instance().SetMallImage(*image, itemBanner_, nullptr);
  TextureManager::instance().forget(*itemBanner_);  // it may still load another entry's picture
  itemBanner_->object().setActive(false);
}

void Page::showGauge() {
  const MissionManager& manager = missionManager();
  const auto& parts = mainMissionInfo_->missions;
  const auto received =
      std::ranges::count_if(parts, [&](const Mission& part) { return manager.rval(*part); });
  const float share = float(received) / float(parts.size());
  const bool isOver = manager.rval(*mainMissionInfo_);
  gaugeProgressBar_->setValue(share);
  lblGaugeProgress_->setText(text::of("mission_percent", int32_t(share * 100)));
  goEffRewardGraph_->setActive(share < 1);
  goEffRewardGet_->setActive(false);
  goEffRewardIcon_->setActive(!isOver);
  goRewardComplete_->setActive(isOver);
  goCheck_->setActive(manager.isLastRewardWaiting(*mainMissionInfo_));
}

void Page::SetItemMissionInfo() {
  const bool leadsToItem =
      mainMissionInfo_->mission_type == Type::MT_ITEM_MAIN && !guide::isItemMissionOpen(entry_);
  gaugeProgressBar_->object().setActive(!leadsToItem);
  goItemMissionGetItemBtn_->setActive(leadsToItem);
  if (!leadsToItem) return;
  using Category = Define::MISSION_CATEGORY;
  const std::pair<int32_t, std::string_view> labels[] = {{Category::MC_ITEM_CHAR, "item_mission_btn_2"},
                                                         {Category::MC_ITEM_DICE, "item_mission_btn_4"},
                                                         {Category::MC_ITEM_SKILLCARD, "item_mission_btn_1"},
                                                         {Category::MC_ITEM_GOODS, "item_mission_btn_3"}};
  for (const auto& [category, key] : labels)
    if (category == mainMissionInfo_->mission_category) lblItemMissionGetItemBtn_->setText(text::of(key));
}

void Page::OnButton_btn_buy_item() {
  using Category = Define::MISSION_CATEGORY;
  using Move = UIDefine::DIRECT_MOVE_TYPE;
  if (!mainMissionInfo_) return engine::logError("_mainMissionInfo null");
  const std::pair<int32_t, Move::Type> places[] = {{Category::MC_ITEM_CHAR, Move::BANNER_MALL},
                                                   {Category::MC_ITEM_DICE, Move::DICE_DRAW},
                                                   {Category::MC_ITEM_SKILLCARD, Move::SKILLCARD_MIX_LIST},
                                                   {Category::MC_ITEM_GOODS, Move::SHOP_RECOMMEND}};
  for (const auto& [category, move] : places)
    if (category == mainMissionInfo_->mission_category)
      return DirectMoveManager::Instance().StartMove(DirectMoveManager::COMMON, move, {}, false,
                                                     BannerMallArg{._tabType = BannerMallArg::TIME_LIMIT});
}

engine::Routine Page::claim(Mission mission, engine::Ref<engine::Object> effectAt) {
  if (!mission || missionManager().rval(*mission)) co_return;
  isClaiming_ = true;
  const bool got = co_await NetworkProcess::claimMission(mission->key());
  isClaiming_ = false;
  if (!got) co_return;
  SoundManager::PlayEffect("FX_Goods_Equip");
  if (effectAt) playClaimEffect(*pivotEffect_, effectAt->worldPosition());
  NetworkProcess::Send_CG_USER_MAIL_LIST();
  Refresh();
  if (!effectAt) goEffRewardGet_->setActive(true);
}

}  // namespace
