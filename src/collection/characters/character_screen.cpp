/*
 * Drives the character screen, where state_ decides which panels are visible and what a tap on a
 * character does. SetState moves between the steps and refreshes the panels, and OnItemClick hands
 * the tapped character to the panel of the current step. The server's replies arrive through the
 * handlers of hearReplies, which replay results on the panels or rebuild the open tab. The scene
 * class ties the screen to the shared collection scene and its draw popup, and the shortcuts open
 * a tab from elsewhere.
 */
#include "collection/characters/character_screen.h"

#include "app/application.h"
#include "app/game_global.h"
#include "collection/shared/capacity.h"
#include "collection/shared/collection_scene.h"
#include "collection/shared/upgrade_result.h"
#include "commerce/shared/draw_state.h"
#include "core/sound_manager.h"
#include "data/records/rows_mall.h"
#include "data/tables/data_manager.h"
#include "data/tables/ui_define.h"
#include "items/corner_widgets.h"
#include "items/owned/account_updates.h"
#include "items/owned/character_titles.h"
#include "items/owned/sales.h"
#include "items/owned/temp_save_model.h"
#include "lobby/notices/extend_inventory.h"
#include "net/messages/gacha.h"
#include "net/messages/membership.h"
#include "net/messages/owned_items.h"
#include "platform/front/share.h"
#include "platform/sdk/platform_requests.h"
#include "rules/alert_marks.h"
#include "ui/direct_move_manager.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/questions.h"
#include "ui/replies.h"
#include "ui/template_class.h"

using enum CharacterState;

namespace {

// What belongs to each tab, in the tabs' order.
constexpr struct {
  // These have to rise in the order of CharacterState, because openTab() finds the tab by
  // comparing them with the current step.
  CharacterState first;
  EContent::Type guide;
} tabSteps[] = {{EQUIP, EContent::CharacterEquip},
                {ENCHANT_SELECT_TARGET, EContent::CharacterEnchant},
                {TITLE, EContent::CharacterTitle},
                {SELL, EContent::CharacterSell},
                {TRANSCEND_SELECT_TARGET, EContent::CharacterTranscend}};

// The index of TITLE in tabSteps; the two have to change together.
constexpr size_t titleTab = 2;

// Null, with a log entry, when the equipped seq isn't in the inventory, so callers have to cope
// with an empty card.
CharacterPtr GetEquipCharacter() {
  const int64_t seq = global().EquipInfo.character.seq;
  const CharacterPtr equipped = inventory().GetCharacter(seq, false);
  if (!equipped) engine::logError("faild get equip character. seq: " + std::to_string(seq));
  return equipped;
}

class CharacterSceneMessage : public CollectionScene {
 public:
  void Initialize() override {
    CollectionScene::Initialize();
    hearDrawNews();
    begin({"tutorial_character_gacha", "tutorial_character_enchant"});
  }
  // Leaving the scene counts as having seen everything: the new marks of all owned characters and
  // titles are dropped.
  void Release() override {
    for (const auto& [seq, owned] : inventory()._characterList) owned->isNew = false;
    titles::ClearNewCharacterTitle();
    CollectionScene::Release();
  }

 private:
  // The cast to a reference throws if the current root is another screen, so the draw hooks below
  // rely on GUIcharacter being the root.
  GUIcharacter& screen() const { return dynamic_cast<GUIcharacter&>(*_CurrentRoot); }
  bool isDrawOpen() const override { return screen().IsEnableGachaPopup(); }
  void closeDraw() override { screen().ActiveGachaPopup(false); }
  void refreshDraw() override { screen().refreshGachaPopup(); }
};

const TemplateClass<GUIcharacter> registered{"GUIcharacter", "CHARACTER_UI_ROOT"};
const Scene<CharacterSceneMessage> scene{SCENE::SCENE_CHARACTER,
                                         "GUIcharacter",
                                         "Prefab/CHARACTER_UI_ROOT",
                                         {.tutorials = true, .looksAlike = true}};

using Move = UIDefine::DIRECT_MOVE_TYPE;
// The step is a template argument so that each entry of the shortcut table can name a plain
// function without captures.
template <CharacterState state>
void enter() {
  onScreen(&GUIcharacter::ActiveGachaPopup, false);  // closes the draw, which would cover the tab
  // Without a reset, arriving at the step that is already open changes nothing, and a choice made
  // there survives.
  onScreen(&GUIcharacter::SetState, state, false);
}
const Shortcut shortcuts[] = {
    {Move::CHARACTER_DRAW, {.arrive = [] { onScreen(&GUIcharacter::ActiveGachaPopup, true); }}},
    {Move::CHARACTER_ENCHANT, {.arrive = enter<ENCHANT_SELECT_TARGET>}},
    {Move::CHARACTER_EQUIP, {.arrive = enter<EQUIP>}},
    {Move::CHARACTER_TITLE, {.arrive = enter<TITLE>}},
    {Move::CHARACTER_SELL, {.arrive = enter<SELL>}},
    {Move::CHARACTER_TRANSCEND, {.arrive = enter<TRANSCEND_SELECT_TARGET>}}};

}  // namespace

// --- a visit

void GUIcharacter::Initialize() {
  // The order matters: SetState at the end uses every panel and the guide control, so the panels
  // and bindFrame() have to be done by then. Its reset builds the first step whatever state_
  // holds.
  UIRootEx::Initialize();
  list->Initialize(*this);
  card->Initialize(*this);
  enchant->Initialize(*this);
  transcend->Initialize(*this);
  sell->Initialize(*this);
  title->Initialize(*this);
  bindFrame();
  hearReplies();
  listen(marksChanged(), [this] { list->SetHiddenCardAlert(); });
  RefreshCharacterCount();
  SetState(EQUIP, true);
}

void GUIcharacter::bindFrame() {
  InitBack([this] { OnButton_btn_back(); });
  // A tap on the open tab returns from a later step to the tab's first one, and does nothing if
  // that is already open. Only the transcend tab is rebuilt on every tap.
  for (size_t i = 0; i < tabs_.size(); ++i)
    items::onTap(*tabs_[i], *this,
                 [this, step = tabSteps[i].first] { SetState(step, step == TRANSCEND_SELECT_TARGET); });
  // The last tab is shown only when the table's tab count equals the number of tabs; any other
  // value hides it.
  tabs_[tabs_.size() - 1]->setActive(tables().GetUiDefineValue(UIDefine::CHAR_UI_TAB_COUNT) ==
                                     std::ssize(tabs_));
  for (const auto& exit : lockExits_) items::onTap(*exit, *this, [this] { SetState(EQUIP); });
  items::onTap(*goBtnExtend_, *this, [] { offerMoreRoom(InventoryKind::CHARACTER); });

  auto& corner = goAnchorTopRight_->getOrAdd<UICaptureOrGuideButton>();
  corner.Initialize();
  corner.OnCaptureClick = [this] {
    ShareController::instance().Share(logo_, SNS_REWARD_TYPE::SNS_REWARD_CHARACTER, shareReward_);
  };
  guideCtrl_->Init([this] { return tabSteps[openTab()].guide; }, object(), goBtnGuide_.get());

  // Builds one handler for opening and one for closing. isOpen has to be captured by value,
  // because the outer call is long over when the popup event fires.
  const auto cover = [this](bool isOpen) {
    return [=, this](PopupType::Type popupType) {
      if (popupType == PopupType::POPUP_GAME_SETTING) {
        isUnderMatchSettings_ = isOpen;
        showMessages();
      }
    };
  };
  isUnderMatchSettings_ = false;
  listen(PopupManager::Instance().OnPopupTypesAdd, cover(true));
  listen(PopupManager::Instance().OnPopupTypesRemove, cover(false));
}

void GUIcharacter::OnButton_btn_back() {
  // During a guided tutorial the button does nothing, so the player can't leave halfway. In the
  // lock mode it only ends that mode.
  if (IsGuideTutorialInProcess()) return;
  if (state_ == EQUIP_LOCK) return SetState(EQUIP);
  global().ClearPrevScene();
  global().PrevScene();
}

void GUIcharacter::RefreshCharacterCount() {
  collection::showCapacity(*lblCharacterCount_, inventory()._characterList.size(),
                           holdings().InventoryCount.max_character);
  goAnchorTopRight_->getOrAdd<UICaptureOrGuideButton>().UpdateContents();
}

// --- its steps

size_t GUIcharacter::openTab() const {
  // Finds the last tab whose first step isn't beyond the current one: ENCHANT_SELECT_FEED lies
  // between ENCHANT_SELECT_TARGET and TITLE, so it belongs to tab 1. A new step therefore has to
  // stand in the enum among those of its tab. NONE falls to tab 0.
  size_t tab = 0;
  while (tab + 1 < std::size(tabSteps) && tabSteps[tab + 1].first <= state_) ++tab;
  return tab;
}

void GUIcharacter::showAnew() {
  RefreshCharacterCount();
  // Goes back to the first step of the open tab, so feeds chosen in a later step are dropped.
  SetState(tabSteps[openTab()].first, true);
}

void GUIcharacter::SetState(State state, bool reset) {
  if (state == state_ && !reset) return;
  // The two feed steps build on the target that is already on the card. Every other step clears
  // the feeds and sets the card anew.
  const bool keepsTarget = state == ENCHANT_SELECT_FEED || state == ENCHANT_SELECT_FEED_CONFIRM;
  // Has to be worked out before state_ changes, since GetStateFamily() here speaks of the step
  // being left. That way switching between EQUIP and EQUIP_LOCK doesn't lose the player's place in
  // the list.
  const bool keepsScroll = keepsTarget || (GetStateFamily() && characters::isEquipFamily(state) && !reset);
  state_ = state;
  for (size_t i = 0; i < tabs_.size(); ++i) TabButton(tabs_[i].get()).SetOn(i == openTab());
  title->object().setActive(state == TITLE);
  goLeft_->setActive(state != TITLE);
  list->object().setActive(state != TITLE);
  sell->object().setActive(state == SELL);
  card->object().setActive(state != SELL);
  transcend->object().setActive(state == TRANSCEND_SELECT_TARGET);

  if (keepsTarget) {
    enchant->RefreshEnchant();
  } else {
    collection::hideOutcome(*resultPivot);
    enchant->ClearEnchantFeed();
    card->Show();
    // By now GetStateFamily() speaks of the new step: the equip steps start with the equipped
    // character, the others with an empty card, which showMessages() takes as a choice still to be
    // made.
    card->SetCharacter(GetStateFamily() ? GetEquipCharacter() : nullptr);
  }
  list->Show();
  if (state == SELL) sell->Show();
  // One of the three runs. The confirm step keeps working with the list as it is, while the other
  // steps load it again, because what is listed and how it is sorted depend on the step.
  if (state == TITLE)
    title->Show();
  else if (state == ENCHANT_SELECT_FEED_CONFIRM)
    list->RefreshEnchantConfirm();
  else
    list->LoadCharacterList(!keepsScroll);

  guideCtrl_->Show();
  TabButton(tabs_[titleTab].get()).SetNew(titles::IsNewCharacterIcon());
  if (state == EQUIP) ShowCharacterTitleGainPopup();
}

void GUIcharacter::showMessages() {
  // The two requests to choose a character show only while the card is empty. The lock message
  // doesn't depend on the card, but all three give way to the settings popup.
  const bool asksForOne = !isUnderMatchSettings_ && !card->character();
  goEnchantTargetSelectMessage_->setActive(asksForOne && characters::isEnchantFamily(state_));
  goTrsdTargetSelectMessage_->setActive(asksForOne && state_ == TRANSCEND_SELECT_TARGET);
  goLockMessage_->setActive(!isUnderMatchSettings_ && state_ == EQUIP_LOCK);
}

void GUIcharacter::showTarget(bool isEnchantResult) {
  // The enchant panel needs both an enchant step and a character on the card, whereas the
  // transcend cost is refreshed even when the card is empty.
  const bool isChosen = card->character() != nullptr, enchants = characters::isEnchantFamily(state_);
  showMessages();
  enchant->object().setActive(enchants && isChosen);
  if (enchants && isChosen) enchant->showTarget(isEnchantResult);
  if (state_ == TRANSCEND_SELECT_TARGET) transcend->RefreshTranscendCost();
}

void GUIcharacter::OnItemClick(CharacterPtr character) {
  // Checked once here for all steps. The equip steps pass true, so a character held by a
  // tournament or a guild raid gets through there but not in the other steps.
  if (!character || refused(characters::whyIsAway(*character, GetStateFamily()))) return;
  if (GetStateFamily()) return card->choose(character);
  if (state_ == ENCHANT_SELECT_TARGET) return enchant->chooseTarget(character);
  if (state_ == ENCHANT_SELECT_FEED) return enchant->AddOrRemoveEnchantFeed(character);
  if (state_ == TRANSCEND_SELECT_TARGET) return transcend->chooseTarget(character);
  if (state_ == SELL) return sell->AddSellItem(character);
}

void GUIcharacter::OnItemDrop(GUIRuvDragDropItem& origin, GUIRuvDragDropItem* target) {
  using Drag = GUIRuvDragDropItem::Type;
  // Dragged items of other kinds, empty cells and the whole lock mode are ignored.
  const auto* cell = dynamic_cast<ITEM_character_small_list*>(&origin);
  if (!cell || !cell->_character() || state_ == EQUIP_LOCK) return;
  // A cell of the sale dropped on nothing is taken off the sale. One from the list dropped on a
  // target goes through OnItemClick, so it meets the same refusals as a tap.
  if (origin.ItemType() == Drag::CHARACTER_SMALL_SELL && !target)
    sell->RemoveSellItem(cell->_character()->seq());
  else if (origin.ItemType() == Drag::CHARACTER_SMALL_ALL && target)
    OnItemClick(cell->_character());
}

// --- its popups

void GUIcharacter::ShowCompare(CharacterPtr left, CharacterPtr right) {
  openChild({.popupType = PopupType::CHARACTER_COMPARE,
             .arg = CharacterCompareArg{std::move(left), std::move(right)}});
}

void GUIcharacter::ShowCharacterTitleGainPopup() {
  if (IsGuideTutorialInProcess()) return;
  const std::vector<int32_t> gained = titles::GetNewCharacterTitleList();
  TabButton(tabs_[titleTab].get()).SetNew(!gained.empty());
  // The flag holds back the popup once and is cleared by being read. With no new titles the right
  // side isn't evaluated, so the flag waits for the next gain.
  if (gained.empty() || std::exchange(_isUnlockHidden, false)) return;
  if (!PopupManager::GetPopupRoot(PopupType::CHARACTER_TITLE_GAIN))
    openChild({.popupType = PopupType::CHARACTER_TITLE_GAIN, .arg = gained});
}

// The argument is taken by value because the coroutine outlives the caller's variables; it ends
// when the result popup closes.
engine::Routine GUIcharacter::present(CharacterDrawResultArg result) {
  co_await closed(open({.popupType = PopupType::COMMON_GACHA_RESULT, .arg = std::move(result)}));
}

// --- the draw

void GUIcharacter::ActiveGachaPopup(bool value) {
  using Event = UIDefine::GAME_LOG_CATEGORY_TYPE;
  // Logged on every call, so closing is recorded even when the draw wasn't open, as when a
  // shortcut arrives at a tab.
  web::SendPostTesslyTrackerGameLog(value ? Event::SHOW_CHARACTER_GACHA : Event::CHARACTER_GACHA_CLOSE,
                                    "none", 0, 0, "none");
  if (value)
    return popupGacha_.open([this] {
      // Runs when the popup itself asks to be closed. Titles are announced only afterwards, so
      // that they don't appear over the draw.
      ActiveGachaPopup(false);
      ShowCharacterTitleGainPopup();
      list->LoadCharacterList();
    });
  // Has to be read before close(). The guide returns only if the draw was really open.
  const bool wasOpen = popupGacha_.isOpen();
  popupGacha_.close();
  if (wasOpen) guideCtrl_->Show();
}

void GUIcharacter::OnFinishGacha(std::span<const USER_ITEM_CHARACTER> gachaCharacters, int32_t productID,
                                 bool isVip) {
  constexpr int32_t mall = GACHA_MALL_INDEX_CHARACTER, noProduct = CharacterDrawResultArg::noProduct;
  RefreshCharacterCount();
  list->LoadCharacterList();
  refreshGachaPopup();
  CharacterDrawResultArg result{._MovieName = "char_gacha_1_1.mp4", .productID = productID};
  // The popup gets the inventory's own objects, not the records of the reply. Records without a
  // positive seq, or not found in the inventory, are left out, and if none remains a toast
  // replaces the result.
  for (const USER_ITEM_CHARACTER& drawn : gachaCharacters)
    if (const auto owned = drawn.seq > 0 ? inventory().GetCharacter(drawn.seq, true) : nullptr)
      result._lstCharacter.push_back(owned);
  if (result._lstCharacter.empty()) return PopupManager::ShowToastID("s1941");
  if (result._lstCharacter.size() > 1) result._Type = CharacterDrawResultArg::CHARACTER_SEVERAL;

  if (productID != noProduct) result.gachaInfo = tables().GetGachaMallInfo(mall, productID);
  // A VIP draw has no product, so its film comes from the first row marked for the VIP screen. A
  // draw with a product uses that product's row, and without any row the default film stays.
  const GACHA_MALL_INFO* filmed =
      productID == noProduct && isVip
          ? data::firstWhere(tables()._gachaMallMap.find(mall), [](auto& row) { return *row.isVipUI; })
          : result.gachaInfo;
  if (filmed) result._MovieName = filmed->characterMovie.str();
  start(present(std::move(result)));
}

// --- the server's answers

void GUIcharacter::OnReceive_GC_EQUIP_USER_ITEM_CHARACTER(int64_t seq) {
  const CharacterPtr character = inventory().GetCharacter(seq, false);
  if (!character) return;
  // The player may have moved to another tab before the reply came; then that tab is rebuilt and
  // the equip effects are skipped.
  if (!GetStateFamily()) return showAnew();
  card->SetCharacter(character);
  card->rejoice();
  SoundManager::PlayEffect("FX_Upgrade_Success");
  list->LoadCharacterList();
}

void GUIcharacter::hearReplies() {
  // Ends the presentation still running before the next one starts, so that two never move the
  // same panels at once. The handlers copy this lambda, since it is a local that is gone when they
  // run.
  const auto play = [this](engine::Routine result) {
    RefreshCharacterCount();
    presentation_.end();
    presentation_ = start(std::move(result));
  };
  on<P_GC_ENCHANT_CHARACTER>(*this,
                             [=, this](const auto& reply) { play(enchant->CoEnchantDirection(reply)); });
  // Both ways of evolving answer with the same fields, so they share this handler.
  const auto evolved = [=, this](const auto& reply) {
    play(enchant->CoEvolveDirection(reply.userItemInfo.seq, reply.userItemMasteryInfo));
  };
  on<P_GC_SMELT_CHARACTER>(*this, evolved);
  on<P_GC_SMELT_CHARACTER_MATERIAL>(*this, evolved);
  on<P_GC_EQUIP_CHARACTER_HIDDEN_CARD>(*this, [=, this](const auto&) { play(card->CoHiddenCardChange()); });

  // Runs before the reply reaches the inventory, the last moment at which the old values can be
  // read for a before and after view. The reset keeps an earlier result from being shown again if
  // the character isn't found.
  onBeforeStores<P_GC_TRANSCEND_CHARACTER>(*this, [this](const P_GC_TRANSCEND_CHARACTER& reply) {
    transcended_.reset();
    if (const CharacterPtr held = inventory().GetCharacter(reply.resultUserItemCharacter.seq, false))
      transcended_ = {held->userItemCharacter, reply.resultUserItemCharacter,
                      gainedWith(reply.userItemMasteryInfo)};
  });
  // Runs once the reply is stored, and shows what the handler above put aside.
  on<P_GC_TRANSCEND_CHARACTER>(*this, [this](const auto&) {
    if (transcended_) transcend->showResult(*transcended_);
  });

  on<P_GC_EQUIP_USER_ITEM_CHARACTER>(
      *this, [this](const auto& reply) { OnReceive_GC_EQUIP_USER_ITEM_CHARACTER(reply.userItemInfo.seq); });
  on<P_GC_LOCK_USER_ITEM_CHARACTER>(
      *this, [this](const auto& reply) { list->playLock(reply.userItemSeq, reply.isLock); });
  on<P_GC_EQUIP_CHARACTER_TITLE>(*this, [this](const auto&) {
    if (state_ == TITLE) title->Refresh();
  });
  on<P_GC_UNLOCK_CHARACTER_HIDDEN_CARD>(*this, [this](const auto&) { list->SetHiddenCardAlert(); });
  on<P_GC_RESELL_CHARACTER>(*this, [this](const auto&) {
    RefreshCharacterCount();
    if (sell->isSelling()) return;  // the sell tab shows the result itself, after its last request
    list->LoadCharacterList();
    PopupManager::ShowToastResellResult(sales().characters.price, sales().characters.currency, -1);
  });
  on<P_GC_BUY_CHARACTER_INVENTORY>(*this, [this](const auto& reply) {
    collection::announceMoreRoom(reply.max_inventory);
    RefreshCharacterCount();
    refreshGachaPopup();
  });
  on<P_GC_BUY_GACHA_MALL_CHARACTER>(
      *this, [this](const auto& reply) { OnFinishGacha(reply.userItemInfo, reply.productID, false); });
  // This reply names no product, so OnFinishGacha relies on the VIP flag to find the film.
  on<P_GC_USE_VIP_PRIVILEGE>(*this, [this](const auto& reply) {
    OnFinishGacha(reply.userItemInfo_Character, CharacterDrawResultArg::noProduct, true);
  });
}
