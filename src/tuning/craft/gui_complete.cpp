/*
 * Runs the crafting screen: tabs for event recipes, lasting recipes, chains and card
 * transformations, with a list of entries on the left for all but the chains. The data lives in
 * `completeItems()`; changes there, in the offer or in the valuation panel set its dirty flag, and
 * `update` then rebuilds the open tab. A successful reply starts a routine that plays the row's
 * animation and waits for the alert to be closed; until then `isCelebrating_` holds rebuilding
 * back, so the row stays in place. The end registers the scene and the shortcuts into its tabs.
 */
#include "tuning/craft/gui_complete.h"

#include "app/game_global.h"
#include "app/mission_link.h"
#include "app/visited_contents.h"
#include "commerce/adverts/spot_ads.h"
#include "core/sound_manager.h"
#include "data/records/define.h"
#include "data/tables/data_manager.h"
#include "items/corner_widgets.h"
#include "net/messages/crafting.h"
#include "net/messages/errors.h"
#include "net/messages/missions.h"
#include "platform/front/share.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "text/time_left.h"
#include "tuning/craft/crafting_requests.h"
#include "tuning/craft/valuation_panel.h"
#include "ui/direct_move_manager.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "ui/scene_message_ex.h"
#include "ui/template_class.h"

namespace {

using Recipe = std::shared_ptr<CompleteInfo>;

const TemplateClass<GUIcomplete> screenClass{"GUIcomplete", "COMPLETE_UI_ROOT"};
const TemplateClass<COMPLETE_complete_list_item> entryClass{"COMPLETE_complete_list_item",
                                                            "COMPLETE_LIST_ITEM"};

// Both the default tab's number and the places of `rewardDots_` index this array, so its order
// must fit the table and the dots.
constexpr std::array tabsInOrder{CompleteTab::EVENT, CompleteTab::ALWAYS, CompleteTab::CONTINUE,
                                 CompleteTab::VALUATION};

bool clearedLast() { return tables().GetUiDefineValue(UIDefine::TYPE::COMPLETE_LIST_SORT) == 1; }

std::vector<Recipe> listed(const CompleteGroup& group) {
  // Filters a copy, so the group keeps its full list. The event tab takes recipes with an end, the
  // other tabs those without one; recipes that are not running drop out of both.
  std::vector<Recipe> recipes = group._listCompleteInfo;
  std::erase_if(recipes, [&](const Recipe& recipe) {
    const bool hasEnd = recipe->_complete_item_info->startEnd > 0;
    return !recipe->isRunning() || hasEnd != (group.tab() == CompleteTab::EVENT);
  });
  return recipes;
}

// What can be claimed comes first, what is done comes last.
void sortRecipes(std::vector<Recipe>& recipes) {
  // Ranks are 0 for claimable, 1 for open and 2 for cleared. A cleared recipe that can be claimed
  // again gets 0, as that is asked first; equal ranks keep their order.
  std::ranges::stable_sort(recipes, {}, [](const Recipe& recipe) {
    if (recipe->canBeClaimed()) return 0;
    return recipe->_isClear ? 2 : 1;
  });
}

std::vector<CompleteItemManager::Chain> runningChains() {
  std::vector<CompleteItemManager::Chain> running;
  for (const auto* chains : {&completeItems().limitedChains(), &completeItems().endlessChains()})
    std::ranges::copy_if(*chains, std::back_inserter(running),
                         [](const auto& chain) { return chain->isRunning(); });
  return running;
}

// What the tabs list; it changes with the time.
std::vector<const void*> allOffered() {
  // The pointers serve as identities to compare: a recipe, chain or card that starts or ends
  // changes the list, and the listener in `hearServer` then asks for a rebuild.
  std::vector<const void*> all;
  for (const CompleteGroup& group : completeItems().groups())
    for (const Recipe& recipe : listed(group)) all.push_back(recipe.get());
  for (const auto& chain : runningChains()) all.push_back(chain.get());
  std::ranges::copy(ValuationPanel::offered(), std::back_inserter(all));
  return all;
}

std::string nameOfCard(int32_t id) {
  return strings().GetItemTypeOriginalName(Define::ITEM_TYPE::ITEM_TYPE_SKILLCARD, id);
}

CraftListEntry entryOf(const CompleteGroup& group) {
  // Needs a group with at least one recipe, since the title comes from the first; `showGroups`
  // drops the empty ones. `canBeHad` turns false once the manager has the group among those looked
  // at, even if a recipe can still be claimed.
  return {.title = text::of(group._listCompleteInfo.front()->_complete_item_info->nameIndex.view()),
          .end = group._endTime,
          .canBeHad = std::ranges::any_of(group._listCompleteInfo, &CompleteInfo::canBeClaimed) &&
                      !completeItems().IsCheckGroup(group.id()),
          .group = group.id()};
}

CraftListEntry entryOf(const SkillTransform* transform) {
  return {.title = nameOfCard(transform->_info->_rewardItemID),
          .end = transform->_info->_limitTime,
          .canBeHad = canGoOn(*transform),
          .isDone = transform->_isComplete(),
          .transform = transform};
}

}  // namespace

void COMPLETE_complete_list_item::Show(const CraftListEntry& entry) {
  name_->setText(entry.title);
  goExistComplete_->setActive(entry.canBeHad);
  goRewarded_->setActive(entry.isDone);
  // An end of 0 gives a negative rest: the time is hidden and the name sits at height 0 instead of
  // 14.
  const int64_t left = entry.end - now();
  time_->setActive(left > 0);
  name_->object().setPosition({0, left > 0 ? 14.f : 0.f, 0});
  if (left > 0) timeText_->setText(text::timeLeftToTheMinute(left));
}

// --- the visit

void GUIcomplete::Initialize() {
  UIRootEx::Initialize();
  InitBack([] { global().PrevScene(); });
  // `isReady_` keeps `update` from working on a half-built screen. The rest is cleared so that a
  // selection or reward from an earlier visit does not carry over.
  isReady_ = isCelebrating_ = false;
  lastReceivedRewardIndex_.clear();
  selected_.reset();
  bindButtons();
  bindLists();
  hearServer();

  // The recipes must be up to date before a tab opens, because `whyNotOpen` and the lists read
  // them. The dots are set after the open tab has been confirmed.
  completeItems().RefreshAll();
  openFirstTab();
  completeItems().UpdateConfirm(tabs_.current());
  UpdateTabMark();
  isReady_ = true;
  MissionLink::get().notice(Define::MISSION_LOG_TYPE::MLT_MOVE_COMPLETE);
}

void GUIcomplete::bindButtons() {
  auto& corner = corner_->getOrAdd<UICaptureOrGuideButton>();
  corner.Initialize();
  corner.OnCaptureClick = shareScreen;
  items::onTap(*book_, *this, [this] { open({.popupType = PopupType::CRAFT}); });
  skip_->setActive(false);
  items::onTap(*skip_, *this, [this] {
    if (skipReward_) skipReward_();
  });
  guideCtrl_->Init([this] { return guideContent(); }, object(), guideButton_.get());
}

void GUIcomplete::bindLists() {
  valuation().Initialize(*this);
  valuation().changed = [] { completeItems().Dirty(); };
  entries_.decorate = [this](COMPLETE_complete_list_item& row) {
    row.SetSelect(selected_ && selected_->isSame(row.item()));
  };
  entries_.tapped = [this](const CraftListEntry& entry) { SelectCompleteListItem(entry); };
  tabs_.whyNot = [this](CompleteTab tab) { return whyNotOpen(tab); };
  tabs_.opened = [this](CompleteTab tab) { SetTab(tab); };
}

void GUIcomplete::hearServer() {
  listen(engine::changesOf(allOffered), [] { completeItems().Dirty(); });
  on<P_GC_USE_MISSION_COMPLETE_ITEM>(*this, [this](const P_GC_USE_MISSION_COMPLETE_ITEM& reply) {
    // The routine gets the index as a string of its own, since it goes on running after this
    // handler has returned.
    start(ReceiveReward(reply.userCompleteInfo.mission_index.str()));
  });
  on<P_GC_USE_MAKE_ITEM>(*this, [this](const P_GC_USE_MAKE_ITEM& reply) {
    start(ReceiveMakeItemReward(reply.userMakeItemInfo.mission_index.str()));
  });
}

// If it has nothing to show, the first update opens another tab or leaves for the lobby.
void GUIcomplete::openFirstTab() {
  const CompleteTab first =
      GetCompleteTabByTabNum(tables().GetUiDefineValue(UIDefine::TYPE::COMPLETE_DEFAULT_TAB));
  const bool isThere = !whyNotOpen(first);
  if (isThere) tabs_.open(first);
  completeItems()._is_dirty = !isThere;
}

int32_t GUIcomplete::guideContent() const {
  switch (tabs_.current()) {
    case CompleteTab::EVENT:
      return EContent::CompleteNormal;
    case CompleteTab::CONTINUE:
      return EContent::CompleteContinue;
    case CompleteTab::VALUATION:
      return EContent::CompleteTransform;
    default:
      return EContent::None;
  }
}

void GUIcomplete::update() {
  // While a reward is shown the flag is left untouched, so the change is not lost but drawn
  // afterwards. The flag is cleared before `followModel` runs, so a change made during it brings
  // another round.
  if (!isReady_ || isCelebrating_) return;
  if (std::exchange(completeItems()._is_dirty, false)) followModel();
}

// What was made is shown before the player leaves.
bool GUIcomplete::OnBackKey() {
  if (!skip_->active()) return false;
  skipReward_();
  return true;
}

ValuationPanel& GUIcomplete::valuation() { return valuationPanel_->getOrAdd<ValuationPanel>(); }

// --- tabs

void GUIcomplete::OnButton_btn_tab(CompleteTab tab) {
  if (!refused(whyNotOpen(tab))) tabs_.open(tab);
}

Refusal GUIcomplete::whyNotOpen(CompleteTab tab) const {
  if (tab == CompleteTab::VALUATION)
    return ValuationPanel::offered().empty() ? Refusal::toast("transform_end_alert_desc") : Refusal();
  // Uses the same filters as the lists, so a tab whose recipes have all ended counts as empty even
  // if its groups still exist.
  const bool hasAny = tab == CompleteTab::CONTINUE
                          ? !runningChains().empty()
                          : std::ranges::any_of(completeItems().groups(), [tab](const CompleteGroup& group) {
                              return group.tab() == tab && !listed(group).empty();
                            });
  return hasAny ? Refusal() : Refusal::toast("Craft_Nolist");
}

CompleteTab GUIcomplete::GetCompleteTabByTabNum(int32_t num) {
  return num >= 0 && num < std::ssize(tabsInOrder) ? tabsInOrder[num] : CompleteTab::EVENT;
}

void GUIcomplete::SetTab(CompleteTab tab) {
  // `tabs_` must already hold the new tab, as `UpdateData` asks it. With the selection cleared,
  // the first entry of the new list gets chosen.
  selected_.reset();
  leftList_->setActive(tab != CompleteTab::CONTINUE);
  recipeList_->setActive(tab == CompleteTab::EVENT || tab == CompleteTab::ALWAYS);
  chainList_->setActive(tab == CompleteTab::CONTINUE);
  valuation().hideEffects();
  valuationPanel_->setActive(tab == CompleteTab::VALUATION);
  UpdateData(true);
  guideCtrl_->Show(false);
}

void GUIcomplete::UpdateData(bool fromStart) {
  switch (tabs_.current()) {
    case CompleteTab::CONTINUE:
      showChains(fromStart);
      break;
    case CompleteTab::VALUATION:
      showTransforms();
      break;
    default:
      showGroups(fromStart);
  }
  corner_->getOrAdd<UICaptureOrGuideButton>().UpdateContents();
}

void GUIcomplete::UpdateTabMark() {
  for (size_t i = 0; i < tabsInOrder.size(); ++i)
    rewardDots_[i]->setActive(completeItems().IsNewReward(tabsInOrder[i]));
}

void GUIcomplete::followModel() {
  if (whyNotOpen(tabs_.current()))
    leaveEmptyTab();
  else {
    UpdateData(false);
    MoveScroll();
  }
  completeItems().UpdateConfirm(tabs_.current());
  UpdateTabMark();
}

void GUIcomplete::leaveEmptyTab() {
  for (const CompleteTab tab :
       {CompleteTab::EVENT, CompleteTab::ALWAYS, CompleteTab::VALUATION, CompleteTab::CONTINUE})
    if (!whyNotOpen(tab)) return tabs_.open(tab);
  global().ChangeScene(SCENE::SCENE_LOBBY);
}

// --- recipes

void GUIcomplete::showGroups(bool fromStart) {
  const CompleteTab tab = tabs_.current();
  listCompleteGroup_.clear();
  // Each group is copied, since its list is cut down to what is listed now and its end is taken
  // from the first of those; the manager's group stays whole.
  for (CompleteGroup group : completeItems().groups()) {
    if (group.tab() != tab) continue;
    group._listCompleteInfo = listed(group);
    if (group._listCompleteInfo.empty()) continue;
    group._endTime = group._listCompleteInfo.front()->_complete_item_info->startEnd;
    listCompleteGroup_.push_back(std::move(group));
  }
  const bool isStillThere =
      selected_ && std::ranges::count(listCompleteGroup_, selected_->group, &CompleteGroup::id) > 0;
  // If the selected group has ended, the first one takes its place and its recipes are set anew,
  // even when the list on the left is merely updated.
  if (!isStillThere) {
    selected_.reset();
    if (!listCompleteGroup_.empty()) selected_ = entryOf(listCompleteGroup_.front());
  }
  showRecipes(fromStart || !isStillThere);
  showEntries(fromStart);
}

// To be called after `showRecipes`, which takes the "new" mark off the group that it shows.
void GUIcomplete::showEntries(bool fromStart) {
  std::vector<CraftListEntry> entries;
  for (const CompleteGroup& group : listCompleteGroup_) entries.push_back(entryOf(group));
  if (fromStart)
    entries_.set(std::move(entries));
  else
    entries_.update(std::move(entries));
}

void GUIcomplete::showRecipes(bool fromStart) {
  std::vector<Recipe> recipes;
  for (const CompleteGroup& group : listCompleteGroup_)
    if (selected_ && group.id() == selected_->group) recipes = group._listCompleteInfo;
  // Sorts the local copy: `entryOf` takes the title from the group's first recipe, and that must
  // not change with the order. `recipes` stays empty without a selection, so `selected_` is set
  // wherever something can be claimed.
  if (clearedLast()) sortRecipes(recipes);
  if (std::ranges::any_of(recipes, &CompleteInfo::canBeClaimed))
    completeItems().AddSelectGroup(selected_->group);
  if (fromStart)
    recipes_.set(std::move(recipes));
  else
    recipes_.update(std::move(recipes));
}

void GUIcomplete::SelectCompleteListItem(const CraftListEntry& entry) {
  selected_ = entry;
  if (entry.transform) {
    valuation().Show(entry.transform->_info->_id);
  } else {
    showRecipes(true);
    showEntries(false);
  }
  entries_.refresh();
  UpdateTabMark();
}

// The recipe that was made last may have moved.
void GUIcomplete::MoveScroll() {
  const Recipe made = completeItems().GetCompleteInfo(lastReceivedRewardIndex_);
  if (!made || !made->IsComplete() || !clearedLast()) return;
  if (const auto line = recipes_.find([&](const Recipe& recipe) { return recipe == made; }))
    recipes_.scrollTo(*line, UIGridReuse::TOP);
}

// --- chains and transformations

void GUIcomplete::showChains(bool fromStart) {
  auto running = runningChains();
  for (const auto& chain : running) {
    // The view turns to the first step whose index is above `_orderIndex`: with steps 1, 2 and 3
    // and an `_orderIndex` of 1 it shows 2. If there is none, the view stays as it is.
    const auto next = std::ranges::find_if(chain->_makeItemDetailList, [&](const MakeItemData& step) {
      return step._makeItemDetailInfo->index > chain->_orderIndex;
    });
    if (next != chain->_makeItemDetailList.end())
      chain->_detailInfoViewIndex = next->_makeItemDetailInfo->index;
  }
  if (fromStart)
    chains_.set(std::move(running));
  else
    chains_.update(std::move(running));
}

void GUIcomplete::showTransforms() {
  std::vector<CraftListEntry> entries;
  for (const SkillTransform* transform : ValuationPanel::current()) entries.push_back(entryOf(transform));
  // `same` is looked up before `selected_` is cleared, because the search compares with it, and it
  // is used before `entries` is moved into the list.
  const auto same =
      std::ranges::find_if(entries, [&](const auto& entry) { return selected_ && entry.isSame(*selected_); });
  selected_.reset();
  if (!entries.empty()) selected_ = same != entries.end() ? *same : entries.front();
  valuation().Show(selected_ ? selected_->transform->_info->_id : -1);
  entries_.update(std::move(entries));
}

// --- rewards

engine::Routine GUIcomplete::ReceiveReward(std::string recipe) {
  const auto isIt = [&](const Recipe& one) { return one->_complete_item_info->index == recipe; };
  // The row can be missing, for instance when another tab has been opened since the request. Then
  // no reward is shown, but the making is still recorded.
  const auto line = recipes_.find(isIt);
  if (const auto row = line ? recipes_.row(*line) : nullptr) {
    isCelebrating_ = true;
    lastReceivedRewardIndex_ = recipe;
    const COMPLETE_ITEM_INFO& info = *row->item()->_complete_item_info;  // the recipe may end meanwhile
    co_await playReward(row);
    co_await closed(open(rewardAlert(info.rewardInfo, info.messageIndex.view())));
    isCelebrating_ = false;
  }
  // Recorded after the alert is closed; chains differ, as their progress is recorded by the
  // reply's handler in crafting_requests.cpp.
  completeItems().SuccessCompleteData(recipe);
  completeItems().Dirty();
  spotAds().CheckSpotAds(SpotAdsCtrl::COMPLETE, 1);
}

engine::Routine GUIcomplete::ReceiveMakeItemReward(std::string index) {
  const auto line = chains_.find([&](const auto& chain) { return chain->_makeItemInfo->index == index; });
  if (const auto row = line ? chains_.row(*line) : nullptr) {
    isCelebrating_ = true;
    const auto chain = row->item();
    const MAKE_ITEM_DETAIL_INFO& step = *chain->step(chain->_detailInfoViewIndex)->_makeItemDetailInfo;
    const size_t steps = chain->_makeItemDetailList.size();
    const size_t made = chain->stepsMade();  // 0 after the last one: the chain has begun anew
    co_await playReward(row);
    co_await closed(open(rewardAlert(step.rewardInfo, step.messageIndex.view())));
    // In a chain of three, the first step advances the row to 1; after the last one `made` is 0,
    // so 3 is used and the row still shows the chain as finished.
    if (row) co_await row->advance(made > 0 ? made : steps);
    // Comparing addresses tells whether this was the last step, which brings the chain's bonus in
    // a second alert. Otherwise input is held for half a second, until `hold` goes out of scope.
    if (&step == chain->_makeItemDetailList.back()._makeItemDetailInfo) {
      co_await closed(open(rewardAlert(chain->_makeItemInfo->clearRewardInfo, "", true)));
    } else {
      const InputHold hold;
      co_await engine::seconds(0.5);
    }
    isCelebrating_ = false;
  }
  completeItems().Dirty();
  spotAds().CheckSpotAds(SpotAdsCtrl::CONTINUE_COMPLETE, 1);
}

template <class Row>
engine::Routine GUIcomplete::playReward(engine::Ref<Row> row) {
  skipReward_ = [row] {
    if (row) row->SkipEffect();
  };
  skip_->setActive(true);
  row->PlayReward();
  // Also ends when the row is gone, since a row that no longer exists could not report the end of
  // its animation.
  co_await engine::until([row] { return !row || !row->isPlaying(); });
  skip_->setActive(false);
}

// --- the scene, and the shortcuts that lead into it

namespace {

struct CompleteSceneMessage : SceneMessageEx {
  void Initialize() override {
    SoundManager::PlayEffect("Voice_Lobby_Complete");
    on<P_GC_ERROR>(*this, [](const P_GC_ERROR& error) {
      if (error.errorCode != PACKET_ERROR_CODE::ERROR_USE_MISSION_COMPLETE_ITEM) return;
      tellItWasNotMade(error.errorCode);
      completeItems().Dirty();
    });
    SceneMessageEx::Initialize();
    if (!ProcessTutorial("tutorial_complete_scene")) Entry();
    if (completeItems().IsExistReward())
      visitedContents().VisitInstantNewIcon(UIDefine::UIInstantNewIconType::COMPLETE);
  }
};
const Scene<CompleteSceneMessage> scene{
    SCENE::SCENE_COMPLETE, "GUIcomplete", "Prefab/COMPLETE_UI_ROOT", {.tutorials = true}};

using Move = UIDefine::DIRECT_MOVE_TYPE;
// Goes through the button's handler, so a tab with nothing to show answers with its message, as
// after a tap.
template <CompleteTab tab>
constexpr Shortcut::Steps toTab{.arrive = [] { onScreen(&GUIcomplete::OnButton_btn_tab, tab); }};
const Shortcut shortcuts[] = {{Move::COMPLETE_NORMAL, toTab<CompleteTab::EVENT>},
                              {Move::COMPLETE_CONTINUE, toTab<CompleteTab::CONTINUE>}};

}  // namespace
