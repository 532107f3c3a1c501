// The player fills a pack with eight cards of an offer, and wins one of them.
#include "app/game_global.h"
#include "app/mission_link.h"
#include "app/remembered.h"
#include "app/scene_flow.h"
#include "app/story_flow.h"
#include "app/web_data_manager.h"
#include "commerce/adverts/spot_ads.h"
#include "commerce/reveals/reveal_parts.h"
#include "core/stored_setting_keys.h"
#include "core/time_manager.h"
#include "core/unicode.h"
#include "data/records/define.h"
#include "data/records/rows_popup_store.h"
#include "data/records/rows_skillcard.h"
#include "data/tables/data_manager.h"
#include "items/cards/large_card.h"
#include "items/cards/simple_row.h"
#include "items/cards/small_card.h"
#include "items/wallet_checks.h"
#include "net/messages/skill_cards.h"
#include "text/string_manager.h"
#include "tuning/craft/crafting_requests.h"
#include "ui/kit.h"
#include "ui/replies.h"
#include "ui/scene_message_ex.h"
#include "ui/tab_binders.h"

namespace {

using items::Part;
using Label = Bound<widget::Label>;
using Card = std::shared_ptr<SkillCard>;

constexpr size_t packSize = 8;

void showPrice(widget::Label& amount, widget::Texture& money, const MYCARD_PACK& offer) {
  amount.setText(StringManager::GetStringThousandMarking(offer.use_itemValue));
  money.setPath(StringManager::GetTextureNameFromItemType(offer.use_itemType, 0));
}

struct Candidate {
  Card _skillCard;
  std::u32string _strName;  // in small letters, to sort by
  bool _isNew;
};

std::u32string sortingName(const SkillCard& card) {
  return lowered(text::of(card.skillCardInfo()->nameStrID.view()));
}

struct LargeCandidate : ListRow<Candidate> {
  ITEM_skillcard_large_list_new& card() const { return ITEM_skillcard_large_list_new::at(*place); }
  void Show(const Candidate& one) override {
    reveals::showFace(*place, one._skillCard);
    card().SetNew(one._isNew);
    card().ShowEnchantGauge(false);
  }
  Part place{this, "card"};
};

struct SimpleCandidate : ListRow<Candidate> {
  ITEM_skillcard_simple_list& card() const {
    return items::placed<ITEM_skillcard_simple_list>(*place, ITEM_skillcard_simple_list::templatePath);
  }
  void Show(const Candidate& one) override {
    card().SetInfo(one._skillCard, index());
    card().SetNew(one._isNew);
    card().SetIconBoxcollider(false);
    items::setTouchable(card().object(), false);
  }
  Part place{this, "card"};
};

class GUIMyCardPackCreate : public engine::Component {
 public:
  void Initialize(UIRootEx& owner, const MYCARD_PACK& offer);

 private:
  void MakeList();
  void Refresh();
  void showSlots();
  std::optional<size_t> GetSlotIndex(const SkillCard& card) const;
  size_t GetSelectedSlotCount() const { return packSize - std::ranges::count(cards_, nullptr); }
  void OnRightItemClick(Card card);
  void playOnSlots(std::string_view clip);
  void direct(engine::Routine direction) {
    direction_.end();
    direction_ = start(std::move(direction));
  }
  engine::Routine moveBox(std::string clip);
  void OnButton_btn_SimpleView();
  engine::Routine OnButton_btn_open();
  engine::Routine showPrize(USER_ITEM_SKILL prize);
  void beginPack();
  engine::Object& slot(size_t i) const { return i < left_.size() ? *left_[i] : *right_[i - left_.size()]; }

  BoundList<engine::Object> left_{this, "left/mypack/slot/left/SkillSlot_0{1..4}_pivot"},
      right_{this, "left/mypack/slot/right/SkillSlot_0{1..4}_pivot"};
  Part aniBox_{this, "left/mypack/box_pivot/mypack_box"}, open_{this, "left/mypack/btn_open"},
      glow_{this, "left/mypack/btn_open/eff_active"}, dimmed_{this, "left/mypack/btn_open/disable"};
  Part goResultCard_{this, "left/mypack/box_pivot/mypack_box/Skillcard"},
      prize_{this, "left/mypack/box_pivot/mypack_box/Skillcard/skillcard_pivot"},
      effects_{this, "left/mypack/box_pivot/mypack_box/Skillcard/effect"},
      confirm_{this, "left/mypack/box_pivot/mypack_box/Skillcard/btn_confirm"};
  Label lblSlotNum_{this, "left/mypack/lb_num"}, lblPrice_{this, "left/mypack/btn_open/price/label"};
  Bound<widget::Texture> texPrice_{this, "left/mypack/btn_open/price/ico"};
  Part largeView_{this, "pivot_right/large"}, simpleView_{this, "pivot_right/simple"},
      sort_{this, "pivot_right/tab/btn_name"}, goBtnSimple_{this, "pivot_right/tab/btn_view_option"},
      toSimple_{this, "pivot_right/tab/btn_view_option/small"},
      toLarge_{this, "pivot_right/tab/btn_view_option/original"};
  Rows<LargeCandidate> large_{this, "pivot_right/large/ScrollView", "pivot_right/large/cell"};
  Rows<SimpleCandidate> simple_{this, "pivot_right/simple/ScrollView", "pivot_right/simple/cell"};
  Bound<widget::ProgressBar> largeBar_{this, "pivot_right/large/Scrollbar"},
      simpleBar_{this, "pivot_right/simple/Scrollbar"};

  engine::Ref<UIRootEx> owner_;
  MYCARD_PACK mycardPack_;
  std::array<Card, packSize> cards_;
  engine::RoutineHandle direction_;
  bool ascends_ = true, isSimple_ = false;
};
using Create = GUIMyCardPackCreate;

void Create::Initialize(UIRootEx& owner, const MYCARD_PACK& offer) {
  owner_ = &owner;
  mycardPack_ = offer;
  ascends_ = true;
  large_.tapped = simple_.tapped = [this](const Candidate& one) { OnRightItemClick(one._skillCard); };
  const auto check = [this](auto& row) {
    row.card().SetSelectCheck(GetSlotIndex(*row.item()._skillCard).has_value());
  };
  large_.decorate = check;
  simple_.decorate = check;
  items::onTap(*sort_, *this, [this] {
    ascends_ = !ascends_;
    MakeList();
  });
  items::onTap(*goBtnSimple_, *this, [this] { OnButton_btn_SimpleView(); });
  items::onTap(*open_, *this, [this] { start(OnButton_btn_open()); });
  items::onTap(*confirm_, *this, [this] {
    beginPack();
    spotAds().CheckSpotAds(SpotAdsCtrl::MY_CARD_PACK, 1);
  });
  showPrice(*lblPrice_, *texPrice_, offer);
  beginPack();
  MakeList();
}

void Create::beginPack() {
  cards_ = {};
  goResultCard_->setActive(false);
  playOnSlots("skillslot_completion_off");
  direct(moveBox("mypack_in"));
  showSlots();
  Refresh();
}

void Create::MakeList() {
  std::vector<Candidate> list;
  for (const MYCARD_PACK_INFO& row : tables()._mycardPackInfoMap.find(mycardPack_.id))
    if (const Card card = SkillCard::Create(row.skillcardId))
      list.push_back({card, sortingName(*card),
                      std::ranges::count(tables()._mycardPackInfoNewList, row.skillcardId,
                                         &MYCARD_PACK_NEW_INFO::skillcardId) > 0});
  std::ranges::stable_sort(list, [this](const Candidate& a, const Candidate& b) {
    if (a._isNew != b._isNew) return a._isNew;
    return ascends_ ? a._strName < b._strName : b._strName < a._strName;
  });
  UIDefine::SortButton button;
  button.Init(*sort_);
  button.SetEnable(true);
  button.SetArrowUp(ascends_);
  if (isSimple_)
    simple_.set(std::move(list));
  else
    large_.set(std::move(list));
}

void Create::Refresh() {
  largeView_->setActive(!isSimple_);
  toSimple_->setActive(!isSimple_);
  simpleView_->setActive(isSimple_);
  toLarge_->setActive(isSimple_);
  if (isSimple_)
    simple_.refresh();
  else
    large_.refresh();
  const size_t count = GetSelectedSlotCount();
  lblSlotNum_->setText(std::to_string(count) + "/" + std::to_string(packSize));
  glow_->setActive(count == packSize);
  dimmed_->setActive(count < packSize);
}

void Create::OnButton_btn_SimpleView() {
  const float scrolled = (isSimple_ ? simpleBar_ : largeBar_)->value();
  isSimple_ = !isSimple_;
  Refresh();
  MakeList();
  (isSimple_ ? simpleBar_ : largeBar_)->setValue(scrolled);
}

void Create::showSlots() {
  for (size_t i = 0; i < packSize; ++i) {
    if (slot(i).childCount() == 0) continue;
    auto& cell = ITEM_skillcard_small_list::at(slot(i).child(0));
    cell.Initialize(cards_[i], static_cast<int32_t>(i));
    cell.SetClickCb([this, i](auto&) {
      if (cards_[i]) OnRightItemClick(cards_[i]);
    });
  }
}

std::optional<size_t> Create::GetSlotIndex(const SkillCard& card) const {
  for (size_t i = 0; i < packSize; ++i)
    if (cards_[i] && cards_[i]->iteminfo_skill_ID() == card.iteminfo_skill_ID()) return i;
  return {};
}

void Create::playOnSlots(std::string_view clip) {
  for (size_t i = 0; i < packSize; ++i) slot(i).getOrAdd<engine::ClipPlayer>().play(clip);
}

void Create::OnRightItemClick(Card card) {
  const size_t before = GetSelectedSlotCount();
  if (const auto taken = GetSlotIndex(*card)) {
    cards_[*taken] = nullptr;
    if (before == packSize) playOnSlots("skillslot_completion_off");
    direct(moveBox("mypack_unselect_" + std::to_string(before)));
  } else if (before < packSize) {
    const size_t free = std::ranges::find(cards_, nullptr) - cards_.begin();
    cards_[free] = std::move(card);
    slot(free).getOrAdd<engine::ClipPlayer>().play("skillslot_select");
    if (before + 1 == packSize) playOnSlots("skillslot_completion_on");
    direct(moveBox("mypack_select_" + std::to_string(before + 1)));
  }
  showSlots();
  Refresh();
}

engine::Routine Create::moveBox(std::string clip) {
  auto& box = aniBox_->getOrAdd<engine::ClipPlayer>();
  co_await box.run(clip);
  box.play(GetSelectedSlotCount() == packSize ? "mypack_completion_idle" : "mypack_idle");
}

engine::Routine Create::OnButton_btn_open() {
  if (now() > *mycardPack_.endtime) co_return PopupManager::ShowToastID("TIME_OVER_SELLING_ITEM");
  if (GetSelectedSlotCount() < packSize) co_return PopupManager::ShowToastID("mycard_pack_not_enough_slot");
  if (!util::CanReceiveItem(Define::ITEM_TYPE::ITEM_TYPE_SKILLCARD, 1) ||
      !util::CheckWallet(mycardPack_.use_itemType, mycardPack_.use_itemValue))
    co_return;
  std::array<int32_t, packSize> ids;
  std::ranges::transform(cards_, ids.begin(), &SkillCard::iteminfo_skill_ID);
  if (!co_await owner_->confirm(text::of("mycard_pack_open_confirm"))) co_return;
  const auto sent = NetworkProcess::Send_CG_USE_MY_CARD_PACK(mycardPack_.id, ids);
  if (const auto opened = co_await reply<P_GC_USE_MY_CARD_PACK>(sent)) direct(showPrize(opened->skillcard));
}

engine::Routine Create::showPrize(USER_ITEM_SKILL prize) {
  const Card card = SkillCard::Create(prize.iteminfo_skill_ID);
  if (!card) co_return beginPack();
  cards_ = {};
  Refresh();
  playOnSlots("skillslot_open");
  confirm_->setActive(false);
  reveals::showFace(*prize_, card);
  const std::string light = "star" + std::to_string(prize.grade);
  for (size_t i = 0; i < effects_->childCount(); ++i)
    effects_->child(i).setActive(effects_->child(i).name() == light);
  co_await playSkippable(aniBox_, "mypack_open");
  confirm_->setActive(true);
}

class GUIMyCardPackSelect_Item : public ListRow<MYCARD_PACK> {
 public:
  void Show(const MYCARD_PACK& offer) override {
    lblTitle_->setText(text::of(offer.btnStrnIndex1.view()));
    lblDesc_->setText(text::of(offer.btnStrnIndex2.view()));
    showPrice(*lblPrice_, *texPrice_, offer);
    goNew_->setActive(tables().HasNewCardInMyCardPack(offer.id));
    lblRemainTime_.until(*offer.endtime, [](int64_t left) {
      return left > 0 ? text::of("HOTDEAL_TIME", Countdown::colouredDaysOrClock(left))
                      : text::of("TIME_OVER_ITEM");
    });
  }

 private:
  Label lblTitle_{this, "lb_title"}, lblDesc_{this, "lb_dec"}, lblPrice_{this, "price/lb_price"};
  Bound<widget::Texture> texPrice_{this, "price/ico"};
  Countdown lblRemainTime_{this, "time/lb_time"};
  Part goNew_{this, "ico_new"};
};

class GUImycardPack : public UIRootEx {
 public:
  void Initialize() override {
    UIRootEx::Initialize();
    InitBack();
    const MYCARD_PACK* offer = tables().GetCurrentMyCardPack();
    offers_.tapped = [this](const MYCARD_PACK& chosen) { OnClick_Select(chosen); };
    guiCreate_->setActive(false);
    if (!offer) return void(start(leave()));
    offers_.set({*offer});
    OnClick_Select(*offer);
    rememberNewCards();
    MissionLink::get().notice(Define::MISSION_LOG_TYPE::MLT_MOVE_MYCARDPACK_MENU);
  }

 private:
  void OnClick_Select(const MYCARD_PACK& offer) {
    guiSelect_->setActive(false);
    guiCreate_->setActive(true);
    guiCreate_->getOrAdd<GUIMyCardPackCreate>().Initialize(*this, offer);
  }

  static engine::Routine leave() {
    co_await engine::nextFrame();  // waits for the end of the scene change that has led here
    global().PrevScene();
  }

  static void rememberNewCards() {
    std::vector<int32_t> ids;
    for (const MYCARD_PACK_NEW_INFO& card : tables()._mycardPackInfoNewList) ids.push_back(card.skillcardId);
    remembered::packsVisited.set(true);
    StoredSettingKeys::SetListInt(remembered::packCardsSeen, ids, ",");
  }

  Part guiCreate_{this, "Anchor/create_pack"}, guiSelect_{this, "Anchor/select_pack"};
  Rows<GUIMyCardPackSelect_Item> offers_{this, "Anchor/select_pack/right/ScrollView",
                                         "Prefab/GUI/SkillMyPack/SKILL_MYPACK_LIST_ITEM"};
};

struct MycardPackSceneMessage : SceneMessageEx {
  void Initialize() override {
    storyFlow.Clear();
    SceneMessageEx::Initialize();
    WebDataManager& web = WebDataManager::instance();
    if (web._lstMyCardPackRankInfo.empty()) web.SendMyCardPackRank();
  }
};

const TemplateClass<GUImycardPack> screen{"GUImycardPack", "SKILL_MYPACK_UI_ROOT"};
const TemplateClass<GUIMyCardPackSelect_Item> offerRow{"GUIMyCardPackSelect_Item", "SKILL_MYPACK_LIST_ITEM"};
const Scene<MycardPackSceneMessage> scene{SCENE::SCENE_MYCARD_PACK, "GUImycardPack",
                                          "Prefab/SKILL_MYPACK_UI_ROOT"};

}  // namespace
