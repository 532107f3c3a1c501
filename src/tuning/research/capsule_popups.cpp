// Capsules in the bag, their sale, and the question before one is used or bought.
#include "data/records/define.h"
#include "data/records/research_chapter.h"
#include "items/icons/alltype_icon.h"
#include "items/item_info.h"
#include "items/owned/research_holdings.h"
#include "items/wallet_checks.h"
#include "net/messages/research.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "text/token_texts.h"
#include "tuning/research/popup_args.h"
#include "tuning/research/research_requests.h"
#include "ui/popup_base.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/probability_args.h"
#include "ui/replies.h"
#include "ui/rows.h"
#include "ui/template_class.h"
#include "widgets/progress_bar.h"

namespace {

using items::Part;
using Label = Bound<widget::Label>;
using Picture = Bound<widget::Texture>;
using Kind = Define::NOTE_TYPE;
constexpr int32_t capsuleType = Define::ITEM_TYPE::ITEM_TYPE_CAPSULE;

bool canBeSold(int32_t chapterId) {
  return chapterId != Define::RESEARCH_COMMON_CAPSULE && !research::isGuildChapter(chapterId);
}

std::string nameOfCapsule(int32_t chapterId) { return strings().GetItemTypeString(capsuleType, chapterId); }

// --- the bag

class ITEM_research_capsule : public ListRow<USER_RESEARCH_CAPSULE> {
 public:
  void Show(const USER_RESEARCH_CAPSULE& capsule) override {
    lblInfo_->setText(nameOfCapsule(capsule.m_chapter_id));
    lblCount_->setText(std::to_string(capsule.m_quantity));
    ITEM_alltype_icon& icon = ITEM_alltype_icon::at(*icon_);
    icon.UseClick = false;
    icon.Initialize(ITEM_alltype_icon::Item{.itemType = capsuleType, .itemInfoID = capsule.m_chapter_id});
    icon.OffBtnView();
    goSelectSell_->setActive(canBeSold(capsule.m_chapter_id));
    goSelectInfo_->setActive(!canBeSold(capsule.m_chapter_id));
    items::onTap(*goSelectSell_, *this, [this] { start(OnButton_btn_sell()); });
    items::onTap(*goSelectInfo_, *this,
                 [this] { util::OnPackageOrItemGetInfo({capsuleType, item().m_chapter_id, 0, {}, {}}, -1); });
  }
  void setSelected(bool isSelected) { goSelect_->setActive(isSelected); }

 private:
  engine::Routine OnButton_btn_sell() {
    const USER_RESEARCH_CAPSULE capsule = item();
    if (!canBeSold(capsule.m_chapter_id)) co_return PopupManager::ShowToastID("cant_sell_capsule");
    const auto bag = object().inParents<UIRootEx>();
    if (researchHoldings().fullNotes(capsule.m_chapter_id) < notesOfChapter &&
        !co_await bag->confirm(text::of("exist_chapter")))
      co_return;
    bag->open({.popupType = PopupType::RESEARCH_CAPSULE_SELL, .arg = capsule});
  }

  Part goSelect_{this, "select"}, goSelectSell_{this, "select/btn_sell"},
      goSelectInfo_{this, "select/btn_info"}, icon_{this, "ITEM_ALLTYPE_ICON"};
  Label lblInfo_{this, "info_name/Label"}, lblCount_{this, "count/label"};
};
const TemplateClass<ITEM_research_capsule> capsuleRow{"ITEM_research_capsule", "ITEM_RESEARCH_CAPSULE"};

class POPUP_common_popup_research_capsule : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack();
    rows_.decorate = [this](ITEM_research_capsule& row) {
      row.setSelected(row.item().m_chapter_id == selected_);
    };
    rows_.tapped = [this](const USER_RESEARCH_CAPSULE& capsule) {
      selected_ = capsule.m_chapter_id;
      rows_.refresh();
    };
    on<P_GC_SELL_CAPSULE>(*this, [this](const P_GC_SELL_CAPSULE&) { InitData(); });
    InitData();
  }

 private:
  void InitData() {
    constexpr std::array order{Kind::COMMON, Kind::GUILD, Kind::CHARACTER,
                               Kind::DICE,   Kind::GOODS, Kind::SKILLCARD};
    const auto placeOf = [&](const USER_RESEARCH_CAPSULE& capsule) {
      return std::ranges::find(order, noteTypeOf(capsule.m_chapter_id)) - order.begin();
    };
    std::vector<USER_RESEARCH_CAPSULE> held = researchHoldings().GetResearchCapsuleList();
    std::erase_if(held, [&](const auto& capsule) {
      const bool isCommon = noteTypeOf(capsule.m_chapter_id) == Kind::COMMON;
      return placeOf(capsule) == std::ssize(order) ||
             (isCommon && capsule.m_chapter_id != Define::RESEARCH_COMMON_CAPSULE);
    });
    std::ranges::sort(held, {}, [&](const USER_RESEARCH_CAPSULE& capsule) {
      return std::pair(placeOf(capsule), capsule.m_chapter_id);
    });
    selected_.reset();
    rows_.set(std::move(held));
  }

  Rows<ITEM_research_capsule> rows_{this, "ScrollView", "Prefab/GUI/Research/ITEM_RESEARCH_CAPSULE"};
  std::optional<int32_t> selected_;
};
const Popup<POPUP_common_popup_research_capsule> bag{"POPUP_common_popup_research_capsule"};

// --- the sale

class POPUP_research_capsule_sell_popup : public PopupWith<USER_RESEARCH_CAPSULE> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack();
    slSellCount_->changed.set([this] { OnChangeSlider(); }, this);
    items::onTap(*more_, *this, [this] { choose(count_ + 1); });
    items::onTap(*fewer_, *this, [this] { choose(count_ - 1); });
    items::onTap(*sell_, *this, [this] { OnButton_btn_sell(); });
    on<P_GC_SELL_CAPSULE>(*this, &POPUP_research_capsule_sell_popup::sold);
    InitData();
  }

 private:
  void InitData() {
    const int32_t chapter = arg().m_chapter_id;
    maxCount_ = researchHoldings().GetResearchCapsuleCount(chapter);
    info_ = util::GetResearchNoteIndexZero(chapter);
    if (!info_) engine::logError("note null: " + std::to_string(chapter));
    if (maxCount_ < 1 || !info_) return Close();

    const int32_t money = info_->m_sell_capsule_reward.reward_ItemType;
    txCapsule_->setPath(StringManager::GetTextureNameFromItemType(capsuleType, chapter));
    lblName_->setText(nameOfCapsule(chapter));
    txSellIco_->setPath(StringManager::GetTextureNameFromItemType(money, 0));
    txCurSellIco_->setPath(StringManager::GetTextureNameFromItemType(money, 0));
    lblSellPerPrice_->setText(StringManager::GetStringThousandMarking(price()));
    lblCurSellMax_->setText(std::to_string(maxCount_));
    choose(1);
  }

  int64_t price() const { return info_->m_sell_capsule_reward.reward_iteminfo_value; }

  void choose(int32_t count) {
    count_ = std::clamp(count, 1, std::max(maxCount_, 1));
    slSellCount_->setValue(static_cast<float>(count_) / static_cast<float>(std::max(maxCount_, 1)), false);
    lblCurSellCount_->setText(std::to_string(count_));
    if (info_) lblCurSellPrice_->setText(StringManager::GetStringThousandMarking(count_ * price()));
  }
  void OnChangeSlider() {
    choose(static_cast<int32_t>(std::lrint(slSellCount_->value() * static_cast<float>(maxCount_))));
  }

  void OnButton_btn_sell() {
    if (!isOpen()) return;
    sellCount_ = count_;
    NetworkProcess::Send_CG_SELL_CAPSULE(arg().m_chapter_id, sellCount_);
  }

  void sold(const P_GC_SELL_CAPSULE& reply) {
    if (reply.capsule.m_chapter_id != arg().m_chapter_id || !info_ || sellCount_ < 1) return;
    REWARD_ITEM_INFO proceeds = info_->m_sell_capsule_reward;
    proceeds.reward_iteminfo_value *= sellCount_;
    sellCount_ = 0;
    PopupManager::ShowPopupEx(
        {.popupType = PopupType::RESEARCH_ITEM_REWARD, .arg = research::RewardArg{info_, proceeds}});
    InitData();
  }

  Picture txCapsule_{this, "Capsule_Info/Capsule/img_Capsule"},
      txSellIco_{this, "Capsule_Info/Price/ico_gold"}, txCurSellIco_{this, "GainGold/ico_gold"};
  Label lblName_{this, "Capsule_Info/Capsule/lblName"}, lblSellPerPrice_{this, "Capsule_Info/Price/lblPrice"},
      lblCurSellCount_{this, "Capsule_Sell/count/lblCur"}, lblCurSellMax_{this, "Capsule_Sell/count/lblMax"},
      lblCurSellPrice_{this, "GainGold/lblValue"};
  Bound<widget::Slider> slSellCount_{this, "Capsule_Sell/count/Slider"};
  Part more_{this, "Capsule_Sell/btn_plus"}, fewer_{this, "Capsule_Sell/btn_minus"}, sell_{this, "btn_sell"};
  const RESEARCH_NOTE* info_ = nullptr;
  int32_t maxCount_ = 0, count_ = 1;
  int32_t sellCount_ = 0;  // on its way to the server
};
const Popup<POPUP_research_capsule_sell_popup> sale{"POPUP_research_capsule_sell_popup"};

// --- using one

class POPUP_common_popup_research_use : public PopupWith<research::CapsuleUseArg> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack({}, "capsule_use/btn_cancel");
    const bool isOwned = arg()._useItemType == capsuleType;
    owned_->setActive(isOwned);
    bought_->setActive(!isOwned);
    (isOwned ? ownedIcon_ : boughtIcon_)
        ->setPath(StringManager::GetTextureNameFromItemType(arg()._useItemType, arg()._capsuleId));
    (isOwned ? ownedCount_ : boughtCount_)->setText(std::to_string(arg()._useCount));
    lblDesc_->setText(text::of(isOwned ? "popup_capsule_use_desc" : "popup_capsule_buy_desc"));
    items::onTap(*use_, *this, [this] { OnButton_btn_use(); });
    items::onTap(*goProbability_, *this, [this] {
      open({.popupType = PopupType::PROBABILITY,
            .arg = ResearchProbabilityArg{arg()._noteType, arg()._chapterId}});
    });
  }

 private:
  void OnButton_btn_use() {
    if (!isOpen()) return;
    const auto& [noteType, chapter, itemType, count, capsule] = arg();
    if (itemType != capsuleType && !util::CheckWallet(itemType, count)) return;
    NetworkProcess::Send_CG_USE_CAPSULE(chapter, itemType, capsule, count);
    Close();
  }

  Part use_{this, "capsule_use/btn_use"}, owned_{this, "capsule_use/btn_use/price_capsule"},
      bought_{this, "capsule_use/btn_use/price"}, goProbability_{this, "btn_probability"};
  Picture ownedIcon_{this, "capsule_use/btn_use/price_capsule/icon"},
      boughtIcon_{this, "capsule_use/btn_use/price/icon"};
  Label ownedCount_{this, "capsule_use/btn_use/price_capsule/count"},
      boughtCount_{this, "capsule_use/btn_use/price/count"}, lblDesc_{this, "capsule_use/text"};
};
const Popup<POPUP_common_popup_research_use> question{"POPUP_common_popup_research_use"};

}  // namespace
