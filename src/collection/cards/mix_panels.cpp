#include "collection/cards/mix_panels.h"

#include "app/application.h"
#include "app/game_global.h"
#include "collection/cards/deck_panel.h"
#include "collection/cards/upgrade_requests.h"
#include "collection/characters/character_popups.h"
#include "core/sound_manager.h"
#include "data/records/define.h"
#include "data/records/mix_slots.h"
#include "data/tables/data_manager.h"
#include "engine/log.h"
#include "engine/world.h"
#include "items/owned/development.h"
#include "items/purchase_dialogs.h"
#include "items/wallet_checks.h"
#include "missions/duelist/guide_missions.h"
#include "text/string_manager.h"
#include "ui/awaited_motions.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/scene_message_ex.h"

using cards::Card, cards::Recipe;
using DragType = GUIRuvDragDropItem::Type;

namespace {

constexpr int32_t tutorialRecipe = Define::SKILL_CARD_MIX_TUTORIAL_ID, preciousLevel = 4;
constexpr int32_t ticketType = Define::FREE_TICKET_ENCHANT_TYPE::FREE_TICKET_ENCHANT_SKILLCARD_MIX,
                  benefit = Define::MEMBERSHIP_BENEFITS_TYPE::SKILLCARD_MIX;
constexpr std::string_view none = "-1";

std::vector<int32_t> resultsOf(const Recipe& recipe) {
  std::vector<int32_t> ids = data::knownIntegers(recipe.mixResultSkillCardID.view());
  std::erase_if(ids, [](int32_t id) { return !tables()._itemSkillCardMap.contains(id); });
  return ids;
}

// --- all that a recipe may give

struct PossibleCard : ListRow<int32_t> {
  void Show(const int32_t& id) override {
    if (Card card = SkillCard::Create(id)) cards::showTarget(object(), std::move(card));
  }
};

class POPUP_skillcard_popup_mix_more : public PopupWith<MixMoreArg> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack();
    description_->setText(text::of(arg().descStr));
    grid_.set(arg()._lstSkillCard);
  }

 private:
  Rows<PossibleCard> grid_{this, "scrollview", "row"};
  Bound<widget::Label> description_{this, "label_desc"};
};

// --- the list of recipes, with the sales of cards, materials and imprints at its end

struct MixListEntry {
  const Recipe* recipe = nullptr;
  SKILL_STATE sale = SKILL_STATE::NONE;
  std::string look = {};
};

struct SkillMixItem : ListRow<MixListEntry> {
  std::function<void()> ended;

  void Show(const MixListEntry& entry) override {
    const Recipe* recipe = entry.recipe;
    const bool isDrawn = looks_->find(entry.look) != nullptr;
    for (size_t i = 0; i < looks_->childCount(); ++i)
      looks_->child(i).setActive(isDrawn ? looks_->child(i).name() == entry.look : i == 0);
    _lblTitle->setText(text::of(recipe ? recipe->mixNameStringIndex.str() : "mix_" + entry.look));
    _lblDesc->setText(text::of(recipe ? recipe->mixDescStringIndex.str() : "mix_" + entry.look + "_desc"));
    const auto end = recipe ? cards::endOf(*recipe) : std::nullopt;
    _goTime->setActive(end.has_value());
    if (!end) return remain_.stop();
    remain_.until(*end, [](int64_t left) { return strings().TimeToStr(left, true); }, [this] { ended(); });
  }

  items::Part looks_{this, "looks"}, _goTime{this, "time"};
  Bound<widget::Label> _lblTitle{this, "label_title"}, _lblDesc{this, "label_dec"};
  Countdown remain_{this, "time/time"};
};

class GUISkillMixList : public SkillPanel {
 public:
  void Initialize() override {
    rows_.tapped = [this](const MixListEntry& entry) {
      if (entry.recipe)
        OnSelectItem(*entry.recipe);
      else
        sell(entry.sale);
    };
    rows_.decorate = [this](SkillMixItem& row) { row.ended = [this] { isOutdated_ = true; }; };
  }
  void Show() override {
    SkillPanel::Show();
    auto* const scene = SceneMessageEx::current();
    isTutorialPlay_ = util::CanGuideMissionTutorial("tutorial_skillcard_mix") && scene &&
                      scene->ProcessTutorial("tutorial_skillcard_mix");
    SetMixList();
  }
  void lateUpdate() override {
    if (isTutorialPlay_ && !IsGuideTutorialInProcess()) {
      isTutorialPlay_ = false;
      isOutdated_ = true;
    }
    if (isOutdated_) SetMixList();
  }

 private:
  void SetMixList() {
    isOutdated_ = false;
    std::vector<MixListEntry> entries;
    const auto add = [&](const Recipe* recipe) {
      if (recipe)
        entries.push_back({.recipe = recipe, .look = "btn_" + std::to_string(recipe->mixListImageIndex)});
    };
    if (isTutorialPlay_) {
      add(data::firstWhere(tables()._skillCardMix_ProbInfoList,
                           [](const Recipe& recipe) { return recipe.skillCardMixID == tutorialRecipe; }));
    } else {
      std::ranges::for_each(cards::recipesOnSale(), add);
      entries.push_back({nullptr, SKILL_STATE::SELL, "btn_sell"});
      entries.push_back({nullptr, SKILL_STATE::MATERIAL_SELL, "btn_material_sell"});
      entries.push_back({nullptr, SKILL_STATE::IMPRINT_SELL, "btn_imprint_sell"});
    }
    rows_.set(std::move(entries));
  }

  void OnSelectItem(const Recipe& recipe) {
    const bool hasMileage = recipe.mixMileagePoint > 0;
    (hasMileage ? screen().panel<GUISkillMixMileage>() : screen().panel<GUISkillMix>()).SetInfo(recipe);
    screen().SetState(hasMileage ? SKILL_STATE::MIX_MILEAGE : SKILL_STATE::MIX);
    screen().UpdateScrollBar();
  }

  void sell(SKILL_STATE sale) {
    const auto imprints = inventory().GetOtherItemList(Define::ITEM_TYPE::ITEM_TYPE_SKILLCARD_IMPRINT);
    if (sale == SKILL_STATE::IMPRINT_SELL &&
        std::ranges::none_of(imprints, [](const OtherItem* item) { return item->iteminfo_ID > 0; }))
      return PopupManager::ShowToastID("s_no_exist_skill_imprint");
    screen().SetState(sale);
  }

  Rows<SkillMixItem> rows_{this, "ScrollView", "Prefab/GUI/Skill/SKILL_UI_MIX_LIST_ITEM"};
  bool isTutorialPlay_ = false, isOutdated_ = false;
};

const ToastLuxuryWaits untilTheCardIsShown{[] {
  const auto screen = engine::World::current().findComponent<GUIskill>();
  return screen && screen->object().activeInHierarchy() &&
         cards::isAnyOf(screen->GetState(), {SKILL_STATE::MIX, SKILL_STATE::MIX_MILEAGE});
}};

const Popup<POPUP_skillcard_popup_mix_more> more{"POPUP_skillcard_popup_mix_more"};
const SkillPanelAt<GUISkillMixList> list{
    "GUISkillMixList",
    {"Prefab/GUI/Skill/SKILL_UI_MIX_LIST", "Anchor/Left/pivot_skill_mix", {SKILL_STATE::MIX_LIST}}};
const SkillPanelAt<GUISkillMix> mix{
    "GUISkillMix", {"Prefab/GUI/Skill/SKILL_UI_MIX", "Anchor/Left/pivot_skill_mix", {SKILL_STATE::MIX}}};

}  // namespace

// --- recipes

bool cards::isFree(const Recipe& recipe) { return recipe.sell_ItemType < 1 || recipe.sell_value < 1; }

std::optional<int64_t> cards::endOf(const Recipe& recipe) {
  if (recipe.endDateTime.view() == none) return {};
  return TimeManager::ToUTCTime(recipe.endDateTime.view());
}

std::vector<const Recipe*> cards::recipesOnSale() {
  std::vector<const Recipe*> open;
  for (const Recipe& recipe : tables()._skillCardMix_ProbInfoList) {
    const TimeWindow sale{TimeManager::ToUTCTime(recipe.startDateTime.view()),  // 0 without one
                          endOf(recipe).value_or(TimeWindow::endless)};
    if (recipe.skillCardMixID != tutorialRecipe && sale.isOpen(TimeWindow::withoutEnd))
      open.push_back(&recipe);
  }
  std::ranges::stable_sort(open, {}, &Recipe::displayOrder);
  return open;
}

bool cards::fitsSlot(const Recipe& recipe, size_t slot, const SkillCard& card) {
  return takesCard(recipe, slot, *card.skillCardInfo());
}

// --- the panel

void GUISkillMix::ResultCard::Show(const int32_t& id) {
  auto& cell = ITEM_skillcard_small_list::at(*object().find("card"));
  cell.Initialize(SkillCard::Create(id), -1);
  cell.SetDraggable(false);
  items::setTouchable(cell.object(), false);
}

void GUISkillMix::Initialize() {
  items::onTap(*goBtnAutoSelect_, *this, [this] { OnButton_btn_AutoSelect(); });
  items::onTap(*goBtnMore_, *this, [this] {
    screen().open({.popupType = PopupType::SKILLCARD_MIX_MORE, .arg = MixMoreArg{gridResultList_.all()}});
  });
  const auto confirm = [this] { start(OnButton_btn_ConfirmMix()); };
  goBtnMix_.onTap(confirm);
  items::onTap(*goBtnMix_Free_, *this, confirm);
}

void GUISkillMix::Show() {
  SkillPanel::Show();
  object().get<engine::ClipPlayer>()->sample("skill_mix_special_effect", 0);
  goEff_skill_special_mix_->setActive(false);
  ClearMixCardSlot();
  showMembershipBalloon();
}

bool GUISkillMix::canPayWithPoints() const {
  return !hasMileage() && !cards::isFree(*selectedProbInfo_) && !freeTicket() && cards::hasBenefit(benefit);
}

// The balloon tells that class points can pay.
void GUISkillMix::showMembershipBalloon() const {
  if (selectedProbInfo_) screen().setMembershipBalloonVisible(canPayWithPoints());
}

void GUISkillMix::Hide() {
  slots_ = {};
  selectedProbInfo_ = nullptr;
  SkillPanel::Hide();
}

void GUISkillMix::SetInfo(const Recipe& recipe) {
  selectedProbInfo_ = &recipe;
  title_->setText(text::of(recipe.mixNameStringIndex.view()));
  if (description_) description_->setText(text::of(recipe.mixDescStringIndex.view()));
  const bool isTold = recipe.mixResultStringIndex.view() != none;
  goResultString_->setText(isTold ? text::of(recipe.mixResultStringIndex.view()) : "");
  gridResultList_.set(isTold ? std::vector<int32_t>() : resultsOf(recipe));
  goResultCardList_->setActive(!gridResultList_.empty());
  RefreshInfo();
}

const OtherItem* GUISkillMix::freeTicket() const {
  const Recipe& recipe = *selectedProbInfo_;
  if (hasMileage() || cards::isFree(recipe)) return nullptr;
  return inventory().GetOtherItemFreeTicket(ticketType, recipe.skillCardMixID, recipe.skill_grade_ProbID, -1);
}

void GUISkillMix::RefreshInfo() {
  if (!selectedProbInfo_) return;
  const bool isFree = cards::isFree(*selectedProbInfo_);
  goBtnMix_.setActive(!isFree);
  goBtnMix_Free_->setActive(isFree);
  if (isFree) return;
  if (const OtherItem* ticket = freeTicket())
    goBtnMix_.showFreeTicket(ticketType, *ticket);
  else
    goBtnMix_.show(selectedProbInfo_->sell_ItemType, selectedProbInfo_->sell_value);
}

// --- its slots

// An empty slot names the card that it takes, or the stars that a card needs for it.
void GUISkillMix::showWhatFits(size_t slot) const {
  constexpr DragType type = DragType::SKILL_SMALL_MIX;
  const Recipe& recipe = *selectedProbInfo_;
  const int32_t id = recipe.slotSkillCardID[slot], grade = recipe.slotGrade[slot];
  const bool takesOneGrade = recipe.minGrade == recipe.maxGrade && !hasMileage();
  const auto index = static_cast<int32_t>(slot);
  ITEM_skillcard_small_list& shown = cell(slot);
  if (id >= 1) return shown.Initialize(type, nullptr, index, 0, id);
  if (grade >= 1) return shown.Initialize(type, nullptr, index, grade, -1);
  if (takesOneGrade) return shown.Initialize(type, nullptr, index, recipe.minGrade, -1);
  shown.Initialize(type, nullptr, index);
  shown.SetStarInfo(recipe.minGrade, recipe.maxGrade);
}

void GUISkillMix::showSlot(size_t slot) {
  ITEM_skillcard_small_list& shown = cell(slot);
  if (slots_[slot] || !selectedProbInfo_)
    shown.Initialize(DragType::SKILL_SMALL_MIX, slots_[slot], static_cast<int32_t>(slot));
  else
    showWhatFits(slot);
  shown.UsePressToDrag = true;
  shown.SetClickCb([this, slot](auto&) { SetMixSlot(slot, nullptr); });
  const bool isMissing = std::ranges::count(slots_, nullptr) > 0;
  goBtnMix_.dim(isMissing);
  goBtnMix_Free_->find("disable")->setActive(isMissing);
}

void GUISkillMix::ClearMixCardSlot() {
  slots_ = {};
  for (size_t slot = 0; slot < slotCount; ++slot) showSlot(slot);
}

void GUISkillMix::SetMixSlot(size_t slot, Card card) {
  slots_.at(slot) = std::move(card);
  showSlot(slot);
  if (slots_[slot]) cell(slot).PlayEquipEffect();
  screen().RefreshSkillCard(false);
}

bool GUISkillMix::HasSkillCard(int64_t seq) const {
  return std::ranges::any_of(slots_, [seq](const Card& card) { return card && card->seq() == seq; });
}

bool GUISkillMix::lists(const SkillCard& card) const {
  return selectedProbInfo_ && cards::fitsRecipe(*selectedProbInfo_, card) && !HasSkillCard(card.seq());
}

Refusal GUISkillMix::ProcessCanDropMixSkill(const SkillCard& card) const {
  if (screen().panel<GUISkillEquip>().HasSkillCardInAllDeck(card.seq()))
    return Refusal::toast("s_skill_mix_error3");
  if (HasSkillCard(card.seq())) return Refusal::toast("s_skill_mix_error4");
  return card.isLock() ? Refusal::toast("s_skill_mix_lock") : Refusal();
}

void GUISkillMix::ProcessItemClick(const Card& card, GUIRuvDragDropItem&) {
  for (size_t slot = 0; selectedProbInfo_ && slot < slotCount; ++slot) {
    if (slots_[slot] || !cards::fitsSlot(*selectedProbInfo_, slot, *card)) continue;
    if (!refused(ProcessCanDropMixSkill(*card))) SetMixSlot(slot, card);
    return;
  }
}

// A slot looks empty while its card is dragged, and the card may come down where it was.
void GUISkillMix::OnSkillCardRelease(GUIRuvDragDropItem& item) {
  if (item.ItemType() == DragType::SKILL_SMALL_MIX) showSlot(item.SlotIndex());
}

void GUISkillMix::OnSkillCardDrop(GUIRuvDragDropItem& srcItem, GUIRuvDragDropItem* targetItem) {
  if (srcItem.ItemType() == DragType::SKILL_SMALL_MIX) return SetMixSlot(srcItem.SlotIndex(), nullptr);
  const Card card = cards::cardOf(srcItem);
  if (!card || !selectedProbInfo_ || !targetItem || targetItem->ItemType() != DragType::SKILL_SMALL_MIX)
    return;
  if (refused(cards::whyNotPick(*card, true)) || refused(ProcessCanDropMixSkill(*card))) return;
  if (!cards::fitsSlot(*selectedProbInfo_, targetItem->SlotIndex(), *card))
    return PopupManager::ShowToastID("s_skill_mix_error5");
  SetMixSlot(targetItem->SlotIndex(), card);
}

// Takes plain cards before improved ones, and among equals those with the fewest stars.
void GUISkillMix::OnButton_btn_AutoSelect() {
  if (!selectedProbInfo_ || std::ranges::count(slots_, nullptr) == 0) return;
  screen().SortBy(UIDefine::SORT_STATE::GRADE_DESCENDING, true);
  cards::Cards candidates(screen()._lstSkillCard().rbegin(), screen()._lstSkillCard().rend());
  std::ranges::stable_sort(candidates, {}, [](const Card& card) {
    const Development development = developmentOf(card->UserItemSkill());
    return std::tuple(development.isImproved(), card->skillCardInfo()->level, development);
  });
  for (size_t slot = 0; slot < slotCount; ++slot) {
    if (slots_[slot]) continue;
    const auto found = std::ranges::find_if(candidates, [&](const Card& card) {
      return cards::fitsSlot(*selectedProbInfo_, slot, *card) && !card->isLock() &&
             !HasSkillCard(card->seq()) && !cards::whyNotPick(*card, true);
    });
    if (found != candidates.end()) SetMixSlot(slot, *found);
  }
}

// --- the mix

std::string GUISkillMix::confirmation(bool inPoints) const {
  const auto isPrecious = [](const Card& card) { return card->skillCardInfo()->level >= preciousLevel; };
  const std::string question =
      anyImproved(slots_, &SkillCard::UserItemSkill) ? text::of("Skill_Enchant_MixAlert")
      : std::ranges::any_of(slots_, isPrecious)      ? text::of("SKILL_MIX_CONFIRM_4STAR", preciousLevel)
                                                     : text::of("s1944");
  const Recipe& recipe = *selectedProbInfo_;
  return inPoints || cards::isFree(recipe) || freeTicket()
             ? question
             : util::withPrice(question, recipe.sell_ItemType, recipe.sell_value);
}

PopupInfo GUISkillMix::questionWithOdds(std::string message) const {
  return cards::question(std::move(message),
                         cards::Question::MIX_MILEAGE{selectedProbInfo_->skill_grade_ProbID});
}

engine::Routine GUISkillMix::OnButton_btn_ConfirmMix() {
  if (std::ranges::count(slots_, nullptr) > 0) co_return PopupManager::ShowToastID("s_skill_mix_error1");
  const Recipe& recipe = *selectedProbInfo_;
  const bool paysWithTicket = freeTicket() != nullptr;
  bool usesPoints = false;
  if (canPayWithPoints()) {
    const auto answer = co_await cards::askWithPoints(
        screen(), confirmation(), {{}, benefit, recipe.skill_grade_ProbID, 0, confirmation(true)});
    if (!answer) co_return;
    usesPoints = *answer;
  } else if (!co_await screen().confirm(questionWithOdds(confirmation()))) {
    co_return;
  }
  if (!usesPoints &&
      !util::CanReceiveItem(Define::ITEM_TYPE::ITEM_TYPE_MILEAGE_POINT, recipe.mileage_value, false)) {
    const std::string warning = text::of("OVER_MILEAGE_POINT_WARN");
    const PopupInfo asked = hasMileage() ? questionWithOdds(warning) : cards::question(warning, {});
    if (!co_await screen().confirm(asked)) co_return;
  }
  if (!co_await CheckMixMileagePoint()) co_return;
  if (paysWithTicket && !freeTicket()) co_return RefreshInfo();  // its time was over; the price wasn't named
  SendMixSkillCard(usesPoints);
}

void GUISkillMix::SendMixSkillCard(bool useMembership) {
  const Recipe& recipe = *selectedProbInfo_;
  const OtherItem* ticket = freeTicket();
  if (!cards::isFree(recipe) && !useMembership && !ticket &&
      !util::CheckWallet(recipe.sell_ItemType, recipe.sell_value))
    return;
  std::array<int64_t, slotCount> seqs{};
  std::ranges::transform(slots_, seqs.begin(), [](const Card& card) { return card ? card->seq() : 0; });
  NetworkProcess::Send_CG_MIX_SKILLCARD(seqs, recipe.skillCardMixID, useMembership, ticket ? ticketType : 0,
                                        ticket ? ticket->iteminfo_ID : 0);
}

// The cards whirl together, then their slots are empty.
engine::Routine GUISkillMix::playMixEffect() {
  SoundManager::PlayEffect("FX_Goods_BuildUp");
  co_await util::WaitAnimation(object(), "skill_mix_special_effect");
  object().get<engine::ClipPlayer>()->sample("skill_mix_special_effect", 0);
  ClearMixCardSlot();
  RefreshInfo();
  showMembershipBalloon();
}

engine::Routine GUIskill::CoPlayMixEffect(int64_t mixedCardSeq) {
  InputHold hold;
  GUISkillMix* mixer = nullptr;  // null once the player has left the mixing tab
  if (State_ == SKILL_STATE::MIX) mixer = &panel<GUISkillMix>();
  if (State_ == SKILL_STATE::MIX_MILEAGE) mixer = &panel<GUISkillMixMileage>();
  if (mixer) co_await mixer->playMixEffect();
  Sort(false);
  const Card card = inventory().GetSkillCard(mixedCardSeq);
  if (!card) co_return engine::logError("Invalid mixedCardSeq : " + std::to_string(mixedCardSeq));
  const auto result = open(
      {.popupType = PopupType::COMMON_GACHA_RESULT,
       .arg = CharacterDrawResultArg{._Type = CharacterDrawResultArg::SKILL_MIX, ._lstSkillCard = {card}}});
  hold.release();
  co_await closed(result);
  PopupManager::PlayToastLuxury();
  if (mixer && mixer->object().activeInHierarchy()) mixer->SetMileageEffect();
}
