// The trials' screen: the levels on the left; on the right what the opponent of one brings, and what the
// player does.
#include "app/event_states.h"
#include "app/game_global.h"
#include "app/holdings.h"
#include "collection/cards/card_rules.h"
#include "data/records/rows_character.h"
#include "data/records/rows_dice.h"
#include "data/records/rows_goods.h"
#include "data/tables/data_manager.h"
#include "items/info/dice_info.h"
#include "items/loadouts/loadout_panels.h"
#include "items/owned/equipping.h"
#include "items/owned/inventory.h"
#include "modes/trial/trial_state.h"
#include "net/messages/trial.h"
#include "rules/deck_locks.h"
#include "text/character_portrait.h"
#include "text/string_manager.h"
#include "ui/guide_ctrl.h"
#include "ui/hud_purses.h"
#include "ui/kit.h"
#include "ui/near_match.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "ui/scene_message_ex.h"
#include "widgets/grid.h"

namespace {

using enum Define::ITEM_TYPE::Type;

// --- the loadouts

// The computer's item, as modes lend it. Neither the player's notes nor their mastery count for it.
LoadoutItem rivals(int32_t itemType, int32_t id) {
  const LoadoutItem item{itemType, 0, id};
  return item.isThere() ? item.asOthersOwn() : LoadoutItem();
}

// The second dice also stands in the first socket of the main one.
LoadoutItem mainDice(const TRIAL_INFO& level) {
  const LoadoutItem item = rivals(ITEM_TYPE_DICE, level.dices[0]);
  if (!item.foreign || level.dices[1] < 1) return item;
  LoadoutItem::Foreign carved = *item.foreign;
  carved.dice->hole[0] = 1;
  carved.dice->dice_id[0] = level.dices[1];
  return LoadoutItem::othersOwn(ITEM_TYPE_DICE, std::move(carved));
}

ShownLoadout loadoutOf(const TRIAL_INFO& level) {
  ShownLoadout all;
  all.isRivals = true;
  all.character = rivals(ITEM_TYPE_CHARACTER, level.charId);
  all.dice = mainDice(level);
  all.secondDice = rivals(ITEM_TYPE_DICE, level.dices[1]);
  for (size_t i = 0; i < all.cards.size(); ++i) all.cards[i] = rivals(ITEM_TYPE_SKILLCARD, level.skills[i]);
  for (size_t i = 0; i < all.goods.size(); ++i) {
    all.goods[i] = rivals(ITEM_TYPE_GOODS, level.goods[i]);
    all.isLocked[i] = !all.goods[i].foreign;
  }
  return all;
}

const auto& decks() { return holdings().SkillDeckInfo.seq_list; }

ShownLoadout ownLoadout() {
  const USER_EQUIP_INFO& worn = global().EquipInfo;
  const int32_t preset = trials::progress()._presetId;
  ShownLoadout all;
  all.character = {ITEM_TYPE_CHARACTER, worn.character.seq};
  all.dice = {ITEM_TYPE_DICE, worn.dice.seq};
  all.secondDice = {ITEM_TYPE_DICE, worn.secondDice.seq};
  if (preset >= 0 && preset < std::ssize(decks()))
    for (size_t i = 0; i < all.cards.size(); ++i) all.cards[i] = {ITEM_TYPE_SKILLCARD, decks()[preset][i]};
  for (size_t i = 0; i < all.goods.size(); ++i) {
    all.isLocked[i] = !isOwnGoodsSlotOpen(static_cast<int32_t>(i));
    all.goods[i] = {ITEM_TYPE_GOODS, std::max<int64_t>(worn.goodsList.goodsList[i].seq, 0)};
  }
  return all;
}

// A deck that isn't complete is replaced by the cards that are worn.
void CheckValidSkillDeck(int32_t presetIdx) {
  if (presetIdx < 0 || presetIdx >= std::ssize(decks())) return;
  const auto isHeld = [](int64_t seq) { return seq > 0 && inventory().HasSkillCard(seq); };
  if (std::ranges::all_of(decks()[presetIdx], isHeld)) return;
  NetworkProcess::Send_CG_EQUIP_USER_SKILLCARD_DECK(presetIdx, cards::equippedSeqs());
}

const LoadoutItem& itemAt(const ShownLoadout& loadout, LoadoutSlot slot) {
  switch (slot.kind) {
    case TournamentItem::Character:
      return loadout.character;
    case TournamentItem::Dice:
      return slot.index == 0 ? loadout.dice : loadout.secondDice;
    case TournamentItem::Goods:
      return loadout.goods.at(slot.index);
    default:
      return loadout.cards.at(slot.index);
  }
}

// --- a level

class ITEM_Trial_Level_List : public ListRow<const TRIAL_INFO*> {
 public:
  void Show(const Item& item) override;
  void Select(int32_t selectLevel) { goSelect_->setActive(selectLevel == item()->level); }

 private:
  using Part = items::Part;
  Bound<widget::Label> lblLevel_{this, "label_on"};
  Part goSelect_{this, "select"}, goOn_{this, "on"}, goOff_{this, "off"},
      goRewardClear_{this, "reward/clear"}, goChar_{this, "mask_info/img_enemy"},
      goSelectBuff_{this, "mask_info/img_buff"};
  Bound<widget::Texture> txCharIcon_{this, "mask_info/img_enemy"};
  Bound<widget::Sprite> spBuffIcon_{this, "mask_info/img_buff"};
};
const TemplateClass<ITEM_Trial_Level_List> row{"ITEM_Trial_Level_List", "ITEM_TRIAL_LEVEL_LIST"};

void ITEM_Trial_Level_List::Show(const Item& item) {
  const USER_TRIAL_INFO& progress = trials::progress();
  const bool isOpen = item->level <= trials::playableLevel();
  const bool isKnown = item->level > 0 && item->level <= std::ssize(progress._rewardBuffList);
  const int32_t buff = isKnown ? progress._rewardBuffList[item->level - 1] : 0;
  lblLevel_->setText(text::format("Lv.{0}", item->level));
  goOn_->setActive(isOpen);
  goOff_->setActive(!isOpen);
  goRewardClear_->setActive(progress._rewardStage >= item->level);
  goChar_->setActive(buff < 1);
  goSelectBuff_->setActive(buff > 0);
  spBuffIcon_->setName(tables().GetTrialBuffIconName(buff, false));
  if (const ITEM_CHARACTER* character = tables()._itemCharacterMap.find(item->charId))
    txCharIcon_->setPath(portraitOf(*character));
}

// --- the screen

class GUIchallenge : public UIRootEx {
 public:
  void Initialize() override;
  void Release() override;
  void Refresh();
  void RefreshPreset();

 private:
  enum class TabType { None, Enemy, My };
  void InitComponent();
  void SelectLevel(int32_t level);
  void SetLevelInfo();
  void SetTab(TabType tab);
  void SetEquipInfo(const ShownLoadout& loadout) {
    shown_ = loadout;
    panels().show(loadout);
    panels().ClearSelect();
  }
  void SetCardDeckInfo();
  void tellAbout(LoadoutSlot slot);
  void showRemainTime();
  engine::Routine OnButton_regression_level();
  void OnButton_enter_level();
  LoadoutPanels& panels() { return panels_->getOrAdd<LoadoutPanels>(); }

  using Part = items::Part;
  Rows<ITEM_Trial_Level_List> gridLevel_{this, "Anchor/left/ScrollView",
                                         "Prefab/GUI/Trial/ITEM_TRIAL_LEVEL_LIST"};
  Countdown lblRemainTime_{this, "Anchor/left/Background/Time_Label"};
  Bound<widget::Label> remainText_{this, "Anchor/left/Background/Time_Label"},
      lblLevelTitle_{this, "Anchor/right/title/txt_title"};
  Tabs<TabType> btnTabEquip_{
      this, {{TabType::Enemy, "Anchor/right/tab_enemy"}, {TabType::My, "Anchor/right/tab_my"}}};
  Part panels_{this, "Anchor/right/level_info"}, goCardDeck_{this, "Anchor/right/level_info/skill/card_deck"},
      regression_{this, "Anchor/right/regression_level"}, enter_{this, "Anchor/right/enter_level"},
      goEnterOff_{this, "Anchor/right/enter_level/off"},
      goRegressionOff_{this, "Anchor/right/regression_level/off"},
      tooltip_{this, "AnchorTopLeft/title_title/btn_tooltip"},
      guideButton_{this, "Anchor/left/Background/btn_guide"};
  BoundList<engine::Object> goCardDeckSlots_{this, "Anchor/right/level_info/skill/card_deck/deck_{1..4}"};
  Bound<widget::Grid> deckGrid_{this, "Anchor/right/level_info/skill/card_deck"};
  Bound<GuideCtrl> guideCtrl_{this, "Anchor/Guide"};

  const TRIAL_INFO* selectLevelInfo_ = nullptr;
  ShownLoadout shown_;
};
const TemplateClass<GUIchallenge> registered{"GUIchallenge", "CHALLENGE_MODE_UI"};

void GUIchallenge::Initialize() {
  UIRootEx::Initialize();
  InitBack();
  InitComponent();
  on<P_GC_USER_TRIAL_INFO>(*this, [this](const P_GC_USER_TRIAL_INFO&) { Refresh(); });
  on<P_GC_TRIAL_RESET>(*this, [this](const P_GC_TRIAL_RESET&) { Refresh(); });
  on<P_GC_TRIAL_PRESET_CHANGE>(*this, [this](const P_GC_TRIAL_PRESET_CHANGE&) { RefreshPreset(); });
  Refresh();
  NetworkProcess::Send_CG_USER_TRIAL_INFO();
}

void GUIchallenge::InitComponent() {
  items::onTap(*tooltip_, *this, [this] { open({.popupType = PopupType::TRIAL_GUIDE_POPUP}); });
  items::onTap(*regression_, *this, [this] { start(OnButton_regression_level(), "stepBack"); });
  items::onTap(*enter_, *this, [this] { OnButton_enter_level(); });
  gridLevel_.tapped = [this](const TRIAL_INFO* level) { SelectLevel(level->level); };
  gridLevel_.decorate = [this](ITEM_Trial_Level_List& shown) {
    shown.Select(selectLevelInfo_ ? selectLevelInfo_->level : 0);
  };
  btnTabEquip_.opened = [this](TabType tab) { SetTab(tab); };
  panels().tapped = [this](LoadoutSlot slot) { tellAbout(slot); };
  for (int32_t slot = 0; slot < int32_t(goCardDeckSlots_.size()); ++slot)
    items::onTap(*goCardDeckSlots_[slot], *this, [slot] {
      CheckValidSkillDeck(slot);
      NetworkProcess::Send_CG_TRIAL_PRESET_CHANGE(slot);
    });
  guideCtrl_->Init([] { return int32_t(EContent::Trial); }, object(), guideButton_.get());
}

void GUIchallenge::Release() {
  showPurses()(Purses::usual);
  UIRootEx::Release();
}

void GUIchallenge::Refresh() {
  showPurses()(Purses::anguish);
  guideCtrl_->Show();
  gridLevel_.set(trials::levels());
  SelectLevel(std::min(trials::playableLevel(), trials::highestLevel()));
  if (const auto place =
          gridLevel_.find([this](const TRIAL_INFO* level) { return level == selectLevelInfo_; }))
    gridLevel_.scrollTo(*place);
  showRemainTime();
}

void GUIchallenge::showRemainTime() {
  const auto format = [](int64_t left) {
    return text::of("landmarket_remain_time", strings().TimeToStr(left, true));
  };
  const int64_t end = trials::progress()._resetTime;
  lblRemainTime_.stop();
  remainText_->setText(format(0));
  if (end > now()) lblRemainTime_.until(end, format);
}

void GUIchallenge::SelectLevel(int32_t level) {
  selectLevelInfo_ = data::firstWhere(tables().TrialLevelInfos,
                                      [level](const TRIAL_INFO& one) { return one.level == level; });
  gridLevel_.refresh();
  if (selectLevelInfo_) SetLevelInfo();
}

void GUIchallenge::SetLevelInfo() {
  const int32_t level = selectLevelInfo_->level;
  lblLevelTitle_->setText(text::of("trial_level_info", level));
  goEnterOff_->setActive(static_cast<bool>(trials::whyNotEnter(level)));
  goRegressionOff_->setActive(static_cast<bool>(trials::whyNotStepBack(level)));
  btnTabEquip_.open(TabType::Enemy);
}

void GUIchallenge::SetTab(TabType tab) {
  goCardDeck_->setActive(tab == TabType::My);
  if (tab == TabType::My)
    RefreshPreset();
  else if (selectLevelInfo_)
    SetEquipInfo(loadoutOf(*selectLevelInfo_));
}

void GUIchallenge::RefreshPreset() {
  if (!btnTabEquip_.isOpen(TabType::My)) return;
  SetCardDeckInfo();
  SetEquipInfo(ownLoadout());
}

void GUIchallenge::SetCardDeckInfo() {
  for (int32_t slot = 0; slot < int32_t(goCardDeckSlots_.size()); ++slot) {
    goCardDeckSlots_[slot]->setActive(slot < std::ssize(decks()) && !util::IsDeckSlotLock(slot));
    const TabButton button(goCardDeckSlots_[slot].get());
    button.SetOn(slot == trials::progress()._presetId);
    button.SetLabel(std::to_string(slot + 1));
  }
  deckGrid_->reposition();
}

void GUIchallenge::tellAbout(LoadoutSlot slot) {
  const LoadoutItem& item = itemAt(shown_, slot);
  if (slot.kind != TournamentItem::Dice || item.dice()) return item.tellAbout(true, slot.index == 1);
  refused(items::whyNoDice());
}

engine::Routine GUIchallenge::OnButton_regression_level() {
  if (!selectLevelInfo_) co_return;
  const int32_t level = selectLevelInfo_->level;
  if (!refused(trials::whyNotStepBack(level)) && co_await confirm(text::of("popup_regression_confirm")))
    NetworkProcess::Send_CG_TRIAL_RESET(level);
}

void GUIchallenge::OnButton_enter_level() {
  if (!selectLevelInfo_ || refused(trials::whyNotEnter(selectLevelInfo_->level))) return;
  unlessOwnMatchIsNear(*this, [this] { open({.popupType = PopupType::TRIAL_BUFF_SELECT_POPUP}); });
}

struct ChallengeSceneMessage : SceneMessageEx {};
const Scene<ChallengeSceneMessage> scene{SCENE::SCENE_CHALLENGE, "GUIchallenge", "Prefab/CHALLENGE_MODE_UI"};

}  // namespace
