// The collection screen: at the right the collections of a kind, at the left what the chosen one asks for and
// its reward.
#include "app/game_global.h"
#include "app/input_hold.h"
#include "collection/books/collections.h"
#include "core/sound_manager.h"
#include "data/records/define.h"
#include "data/records/rows_collection.h"
#include "data/records/rows_skillcard_upgrade.h"
#include "data/tables/data_manager.h"
#include "engine/log.h"
#include "items/cards/large_card.h"
#include "items/corner_widgets.h"
#include "items/goods_rows/small_goods.h"
#include "items/info/goods_info.h"
#include "items/info/reward_alerts.h"
#include "net/messages/crafting.h"
#include "platform/front/share.h"
#include "text/string_manager.h"
#include "text/time_left.h"
#include "text/token_texts.h"
#include "ui/direct_move_manager.h"
#include "ui/guide_ctrl.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "ui/scene_message_ex.h"
#include "ui/template_class.h"

namespace {

using enum Define::ITEM_TYPE::Type;
using items::Part;
using Label = Bound<widget::Label>;

// One collection in the list at the right. The row handles no tap itself; the screen does so
// through grCollectList_.tapped.
class ITEM_collect_list_item : public ListRow<CollectInfo> {
 public:
  void Show(const CollectInfo& info) override {
    const REWARD_ITEM_INFO& reward = info._info->rewardInfo;
    name_->setText(util::GetCollectionDesc(info._info->titleKey.view(), reward.reward_ItemType,
                                           reward.reward_iteminfoID));
    // The icon is only to look at, so its click, its button and its touches are all turned off.
    icon().UseClick = false;
    icon().Initialize(
        ITEM_alltype_icon::Item{.itemType = reward.reward_ItemType, .itemInfoID = reward.reward_iteminfoID});
    icon().OffBtnView();
    items::setTouchable(icon().object(), false);
    // A row starts unselected; the decorate function of the screen marks the chosen one by
    // comparing its index with currentInfoId_.
    Select(false);
    goComplete_->setActive(info._isGetReward);
    new_->setActive(info.isReady());
    lblRemainTime_.until(info._info->startEnd, text::timeLeft);
  }
  void Select(bool on) { goSelect_->setActive(on); }

 private:
  ITEM_alltype_icon& icon() const { return ITEM_alltype_icon::at(*place_); }
  Part goSelect_{this, "bg_select"}, goComplete_{this, "complete"}, new_{this, "new"},
      place_{this, "PI_ICON"};
  Label name_{this, "btn/text_complete_name"};
  Countdown lblRemainTime_{this, "time/text_session"};
};
const TemplateClass<ITEM_collect_list_item> row{"ITEM_collect_list_item", "COLLECT_LIST_ITEM"};

// --- the chosen one: its reward, the item that it asks for, and the conditions

class ITEM_collect_item_list : public engine::Component {
 public:
  // The copy into collectInfo_ comes first, because the methods called next read the record
  // through row() and the flags from that member. It can be called again for another collection,
  // so each of them sets parts both on and off.
  void Initialize(const CollectInfo& info) {
    collectInfo_ = info;
    showReward();
    showWanted();
    showConditions();
    ready_->setActive(info.isReady());
    taken_->setActive(info._isGetReward);
    inProgress_->setActive(!info._isCollect && !info._isGetReward);
    // The tap starts a routine, since claiming waits for the server's reply.
    items::onTap(*ready_, *this, [this] { start(OnButton_btn_active_reward()); });
  }

 private:
  // Usable only after Initialize, which sets the record pointer that this follows.
  const COLLECT_ITEM_INFO& row() const { return *collectInfo_._info; }

  // Only goods and skill cards have a place here; for a reward of another type both parts are
  // hidden.
  void showReward() {
    const int32_t id = row().rewardInfo.reward_iteminfoID;
    goods_->setActive(row().rewardInfo.reward_ItemType == ITEM_TYPE_GOODS);
    card_->setActive(row().rewardInfo.reward_ItemType == ITEM_TYPE_SKILLCARD);
    if (card_->active()) ITEM_skillcard_large_list_new::at(*cardPlace_).Initialize(SkillCard::Create(id));
    if (!goods_->active()) return;
    // Goods are built at the least experience of level 1. If there is nothing to show for the id,
    // the part that was just turned on is hidden again.
    const auto goods = items::goodsToShow(id, Goods::LevelToExpMin(id, 1));
    if (!goods) return goods_->setActive(false);
    ITEM_goods_small_list::at(*goodsPlace_).OnInitialized(goods);
    goodsName_->setText(goods->_name());
    // The handler holds goods itself, so a tap opens the details of what was drawn here.
    items::onTap(*goodsInfo_, *this, [goods] {
      POPUP_goods_popup_info::Show({._goods = goods, ._isUnEquip = true, ._isOnlyOkBtn = true});
    });
  }

  void showWanted() {
    ITEM_alltype_icon::at(*wanted_).Initialize(
        ITEM_alltype_icon::Item{.itemType = row().collectType, .itemInfoID = row().itemId});
    // The level sign belongs to goods that ask for a level; a goodsLevel of 0 means that any level
    // will do as far as this sign goes.
    level_->setActive(row().collectType == ITEM_TYPE_GOODS && row().goodsLevel > 0);
    levelNumber_->setText(std::to_string(row().goodsLevel));
    // The same title key as in the list, but with a prefix: a key "A" is looked up as "##GRADEA"
    // here and as "A" in the row.
    title_->setText(
        util::GetCollectionDesc("##GRADE" + row().titleKey.str(), row().collectType, row().itemId));
  }

  // Up to three conditions: the goods' level, condition2 and condition3, where 0 means not asked.
  // The first exists for goods only, while the meaning of the other two depends on the type
  // collected. The OR sign follows conditionStatus alone.
  void showConditions() {
    const bool ofGoods = row().collectType == ITEM_TYPE_GOODS;
    show(0, ofGoods && row().goodsLevel > 0, collectInfo_._isCollectCondition1,
         text::of(row().conditionStringKey1.view()));
    show(1, row().condition2 > 0, collectInfo_._isCollectCondition2,
         text::of(row().conditionStringKey2.view(), secondArgument()));
    goListOR_->setActive(row().conditionStatus > 0);
    show(2, row().condition3 > 0, collectInfo_._isCollectCondition3,
         text::of(row().conditionStringKey3.view(), thirdArgument()));
    // Comes last, because the grid can only be laid out properly once it is settled which of its
    // entries are active.
    conditions_->reposition();
  }

  // Places 0 to 2 stand for the objects 01 to 03. The met and unmet looks are separate objects
  // with a label each, so both get the text. An entry not asked for is hidden and keeps its old
  // text.
  void show(size_t place, bool isAsked, bool isMet, const std::string& text) const {
    conditionData_[place]->setActive(isAsked);
    on_[place]->setActive(isMet);
    off_[place]->setActive(!isMet);
    if (!isAsked) return;
    lblOnText_[place]->setText(text);
    lblOffText_[place]->setText(text);
  }

  // For goods condition2 is itself the number to print; for cards it is the key of an enchant
  // ability whose title is printed. An unknown ability gives an empty text.
  std::string secondArgument() const {
    if (row().collectType == ITEM_TYPE_GOODS) return std::to_string(row().condition2);
    const auto* ability = tables().GetSkillEnchantAbility(row().condition2);
    return ability ? text::of(ability->titleStringIndex.view()) : "";
  }

  std::string thirdArgument() const {
    // The text is worked out before show can see that the condition is not asked, so a value below
    // 1 ends here without a lookup.
    if (row().condition3 < 1) return "";
    if (row().collectType == ITEM_TYPE_GOODS) return strings().GetGoodsTranscendAbilityName(row().condition3);
    const auto* ability = tables().GetSkillCardTranscendAbilityByType(row().condition3);
    return ability ? text::of(ability->name.view()) : "";
  }

  // Checks once more that the reward is ready, then sends the collection's index and its
  // condition. Nothing is redrawn here: the screen listens for the same reply, refreshes itself
  // and shows the reward.
  engine::Routine OnButton_btn_active_reward() {
    if (collectInfo_._collectCondition < 1 || !collectInfo_.isReady()) co_return;
    const InputHold hold;  // a second tap would ask again
    co_await reply<P_GC_USE_COLLECT_ITEM>(
        NetworkProcess::Send_CG_USE_COLLECT_ITEM(row().index, collectInfo_._collectCondition));
  }

  CollectInfo collectInfo_;
  Part goods_{this, "reward/goods"}, goodsPlace_{this, "reward/goods/item_goods"},
      goodsInfo_{this, "reward/goods/btn_info"}, card_{this, "reward/skill"},
      cardPlace_{this, "reward/skill/item_skill"};
  Label goodsName_{this, "reward/goods/desc/lb_name"};
  Part ready_{this, "reward/btn_reward/btn_on"}, inProgress_{this, "reward/btn_reward/btn_off"},
      taken_{this, "reward/btn_reward/btn_end"};
  Part wanted_{this, "condition/ITEM_COLLECT/PI_ALLTYPE"}, level_{this, "condition/ITEM_COLLECT/lv"};
  Label levelNumber_{this, "condition/ITEM_COLLECT/lv/num"}, title_{this, "condition/sub_title"};
  Bound<widget::Grid> conditions_{this, "condition/check_list"};
  BoundList<engine::Object> conditionData_{this, "condition/check_list/{01..03}_list"},
      on_{this, "condition/check_list/{01..03}_list/on"},
      off_{this, "condition/check_list/{01..03}_list/off"};
  BoundList<widget::Label> lblOnText_{this, "condition/check_list/{01..03}_list/on/txt"},
      lblOffText_{this, "condition/check_list/{01..03}_list/off/txt"};
  Part goListOR_{this, "condition/check_list/02_list_OR"};
};
const TemplateClass<ITEM_collect_item_list> detail{"ITEM_collect_item_list", "COLLECT_ITEM_LIST"};

// --- the screen

class GUIcollect : public UIRootEx {
 public:
  void Initialize() override;
  void OnButton_btn_tab_goods() { turnTo(ITEM_TYPE_GOODS); }
  void OnButton_btn_tab_skillcard() { turnTo(ITEM_TYPE_SKILLCARD); }

 private:
  // Gives the running collections of one type as copies, so callers may keep or move them without
  // touching the shared list.
  static std::vector<CollectInfo> SortList(int32_t itemType);
  void Refresh(bool keepsTab = true);
  // Used by the tab buttons and the shortcuts. A type with no running collection is refused with a
  // message and the open tab stays.
  void turnTo(int32_t itemType) {
    if (!refused(tabs_.whyNot(itemType))) tabs_.open(itemType);
  }
  void SetTab(int32_t itemType);
  void SelectCollectList(const CollectInfo& info);
  void SetRewardAlert(int32_t collectId);
  engine::Routine CheckTime();

  Tabs<int32_t> tabs_{
      this,
      {{ITEM_TYPE_GOODS, "Anchor/tab/Tap_btn_goods"}, {ITEM_TYPE_SKILLCARD, "Anchor/tab/Tap_btn_skill"}}};
  Rows<ITEM_collect_list_item> grCollectList_{this, "Anchor/Right/ScrollView",
                                              "Prefab/GUI/Collect/COLLECT_LIST_ITEM"};
  Bound<ITEM_collect_item_list> itemCollectItemList_{this, "Anchor/Left/COLLECT_ITEM_LIST"};
  Bound<GuideCtrl> guideCtrl_{this, "Anchor/Guide"};
  Part guideButton_{this, "AnchorTopLeft/btn_guide"}, corner_{this, "AnchorTopRight"};
  // The index of the chosen collection, or -1 until the first one is chosen. It is kept as a
  // number because the list behind it is built anew on each refresh.
  int32_t currentInfoId_ = -1;
};
const TemplateClass<GUIcollect> screen{"GUIcollect", "COLLECT_UI_ROOT"};

void GUIcollect::Initialize() {
  UIRootEx::Initialize();
  InitBack();
  auto& corner = corner_->getOrAdd<UICaptureOrGuideButton>();
  corner.Initialize();
  corner.OnCaptureClick = shareScreen;
  // The guide asks for its content through this function, so it follows the open tab.
  guideCtrl_->Init(
      [this] { return tabs_.isOpen(ITEM_TYPE_GOODS) ? EContent::CollectGoods : EContent::CollectSkillCard; },
      object(), guideButton_.get());
  // The list is worked out at each question, so a type whose last collection has just ended is
  // refused at once.
  tabs_.whyNot = [](int32_t itemType) {
    return SortList(itemType).empty() ? Refusal::toast("ITEM_Collector_6") : Refusal();
  };
  // This and the two list handlers must be set before Refresh(false) below, which opens the first
  // tab and so needs them to fill the screen.
  tabs_.opened = [this](int32_t itemType) { SetTab(itemType); };
  grCollectList_.decorate = [this](ITEM_collect_list_item& row) {
    row.Select(row.item()._info->index == currentInfoId_);
  };
  grCollectList_.tapped = [this](const CollectInfo& info) { SelectCollectList(info); };

  on<P_GC_COLLECT_ITEM_LIST>(*this, [this](const P_GC_COLLECT_ITEM_LIST&) { Refresh(); });
  // Refreshes first, so that the claimed collection has already changed its place and marks when
  // the reward popup opens over the screen.
  on<P_GC_USE_COLLECT_ITEM>(*this, [this](const P_GC_USE_COLLECT_ITEM& reply) {
    Refresh();
    SetRewardAlert(reply.id);
  });
  Refresh(false);  // a visit begins at the first tab
  start(CheckTime(), "CheckTime");
}

// What can be claimed comes first, what was claimed last.
std::vector<CollectInfo> GUIcollect::SortList(int32_t itemType) {
  std::vector<CollectInfo> list;
  for (const CollectInfo& goal : collections()._collectItemInfoList)
    if (goal._info->collectType == itemType && goal.isRunning()) list.push_back(goal);
  // False sorts before true. A ready goal ending at 200 gives (false, false, 200), an unfinished
  // one ending at 100 gives (false, true, 100), and a claimed one starts with true, so they stand
  // in that order. Within a group the one that ends first leads, and equal ones keep the order of
  // the shared list.
  std::ranges::stable_sort(list, {}, [](const CollectInfo& goal) {
    return std::tuple(goal._isGetReward, !goal.isReady(), int64_t{goal._info->startEnd});
  });
  return list;
}

// Leaves the screen when no collection runs any more.
void GUIcollect::Refresh(bool keepsTab) {
  // Brings the counts up to date before the lists are built, since the ready marks and the order
  // depend on them.
  collections().RefreshCollectItemCount();
  int32_t shown = 0;
  for (const int32_t itemType : {ITEM_TYPE_GOODS, ITEM_TYPE_SKILLCARD}) {
    const auto list = SortList(itemType);
    tabs_.mark(itemType, std::ranges::any_of(list, &CollectInfo::isReady));
    // The first type with a list is taken, and the open tab may then replace it. With both filled
    // and cards open, goods are chosen first and cards take over; with keepsTab false goods
    // remain. If the open tab has run empty, the other type is shown. The value 0 stands for no
    // type found.
    if (!list.empty() && (shown == 0 || (keepsTab && tabs_.isOpen(itemType)))) shown = itemType;
  }
  corner_->getOrAdd<UICaptureOrGuideButton>().UpdateContents();
  if (shown != 0) return tabs_.open(shown);
  engine::logError("none collect item");
  global().PrevScene();
}

// Opening a tab always chooses its first collection, which the sorting makes the one most worth a
// look.
void GUIcollect::SetTab(int32_t itemType) {
  auto list = SortList(itemType);
  if (list.empty()) return;
  // Must come before the list is moved away below. It also sets currentInfoId_ in time for the new
  // rows to be marked.
  SelectCollectList(CollectInfo(list.front()));
  grCollectList_.set(std::move(list));
  guideCtrl_->Show(false);
}

void GUIcollect::SelectCollectList(const CollectInfo& info) {
  // Set before the refresh, because the rows compare themselves with it when they are decorated.
  currentInfoId_ = info._info->index;
  grCollectList_.refresh();
  itemCollectItemList_->Initialize(info);
}

void GUIcollect::SetRewardAlert(int32_t collectId) {
  // Without a collection of that id no popup opens.
  if (const CollectInfo* goal = collections().GetCollectInfo(collectId))
    open({.popupType = PopupType::COMPLETE_REWARD_INFO, .arg = RewardAlertArg{goal->_info->rewardInfo}});
}

// Runs for as long as the screen does. Each round waits for the earliest end among the running
// collections and then refreshes: with ends at 300 and 500 it wakes at 300, and next at 500. When
// nothing runs, firstEnd stays endless.
engine::Routine GUIcollect::CheckTime() {
  for (;;) {
    int64_t firstEnd = TimeWindow::endless;
    for (const CollectInfo& goal : collections()._collectItemInfoList)
      if (goal.isRunning()) firstEnd = std::min<int64_t>(firstEnd, goal._info->startEnd);
    co_await serverTime(firstEnd);
    Refresh();
  }
}

struct CollectSceneMessage : SceneMessageEx {
  void Initialize() override {
    SoundManager::PlayEffect("Voice_Lobby_Collection");
    SceneMessageEx::Initialize();
    Entry();
  }
};
const Scene<CollectSceneMessage> scene{SCENE::SCENE_COLLECT, "GUIcollect", "Prefab/COLLECT_UI_ROOT"};

// The shortcuts use the same methods as the tab buttons, so an empty type is refused in the same
// way.
const Shortcut toGoods{UIDefine::DIRECT_MOVE_TYPE::COLLECT_GOODS,
                       {.arrive = [] { onScreen(&GUIcollect::OnButton_btn_tab_goods); }}},
    toCards{UIDefine::DIRECT_MOVE_TYPE::COLLECT_SKILLCARD,
            {.arrive = [] { onScreen(&GUIcollect::OnButton_btn_tab_skillcard); }}};

}  // namespace
