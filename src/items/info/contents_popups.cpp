// What a package holds, and what a ticket can give.
#include "data/records/records.h"
#include "data/records/rows_character.h"
#include "data/records/rows_gacha.h"
#include "data/records/rows_goods.h"
#include "data/records/rows_rank.h"
#include "data/records/rows_skillcard.h"
#include "data/tables/data_manager.h"
#include "engine/log.h"
#include "items/cards/large_card.h"
#include "items/characters/small_character.h"
#include "items/goods_rows/small_goods.h"
#include "items/info/goods_info.h"
#include "items/item_info.h"
#include "text/string_manager.h"
#include "ui/popup_manager.h"
#include "ui/rows.h"
#include "ui/template_class.h"

namespace {

struct PackageRow : ListRow<REWARD_ITEM_INFO> {
  void Show(const REWARD_ITEM_INFO& reward) override {
    ITEM_alltype_icon::at(*icon).Initialize(reward);
    lblItemName->setText(strings().GetItemCountString(reward, false));
  }
  items::Part icon{this, "img/list_box/PI_ITEM"};
  Bound<widget::Label> lblItemName{this, "des"};
};

class POPUP_common_popup_package_info : public PopupWith<PackageInfoArg> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { Close(); });
    std::vector<REWARD_ITEM_INFO> rewards = arg().rewardItemInfos;
    if (rewards.empty()) return engine::logError("_recommend_mall_info is NULL!!");
    lblPackageName_->setText(StringManager::GetDisplayString(arg().packageName, rewards.front()));
    std::erase_if(rewards, [](const REWARD_ITEM_INFO& one) { return one.reward_ItemType <= 0; });
    arrItem_.set(std::move(rewards));
  }

 private:
  Bound<widget::Label> lblPackageName_{this, "sub_title/Label"};
  Rows<PackageRow> arrItem_{this, "ScrollView", "Prefab/COMMON_POPUP_PACKAGE_LIST"};
};

struct Prize {
  int32_t id = 0, grade = 0;
  bool isRare = false;
};

int32_t gradeOf(const TICKET_DETAIL_INFO&, size_t) { return 0; }
int32_t gradeOf(const TICKET_DETAIL_CHAR_INFO& detail, size_t index) {
  return index < detail.lstCharGrades.size() ? detail.lstCharGrades[index] : 0;
}

// Its argument is the ticket's id. The row names its template and its tables.
template <class Row>
class TicketContents : public PopupWith<int32_t> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { Close(); });
    const int32_t ticket = arg();
    const auto* detail = Row::details().find(ticket);
    if (!detail) {
      PopupManager::ShowToast(text::format("Invalid ticket detail ID:{0}", ticket));
      return engine::logWarning(text::format("{0} Fail. ticket_productID:{1}", Row::listing, ticket));
    }
    std::vector<Prize> prizes;
    for (size_t i = 0; i < detail->lstTicketContainsID.size(); ++i) {
      const int32_t id = detail->lstTicketContainsID[i];
      if (Row::catalogue().contains(id)) {
        prizes.push_back({id, gradeOf(*detail, i), std::cmp_less(i, detail->rareRank)});
        continue;
      }
      PopupManager::ShowToast(
          text::format("Invalid {0}:{1} at ticket detail ID:{2}", Row::idName, id, ticket));
      engine::logWarning(text::format("Invalid {0}:{1} at _ticket_productID:{2}", Row::idName, id, ticket));
    }
    if constexpr (requires(Row& row) { row.hideHighGradeFrame(); })
      if (detail->rareRank > 0) rows_.decorate = [](Row& row) { row.hideHighGradeFrame(); };
    rows_.set(std::move(prizes));
  }

 private:
  Rows<Row> rows_{this, "ScrollView", Row::templatePath};
};

struct CharacterPrize : ListRow<Prize> {
  static constexpr const char *templatePath = ITEM_character_small_list::templatePath,
                              *listing = "MakeCharacterItemList", *idName = "characterId";
  static const auto& details() { return tables()._mapTicketDetail_Character; }
  static const auto& catalogue() { return tables()._itemCharacterMap; }

  void Show(const Prize& prize) override {
    USER_ITEM_CHARACTER record;
    record.iteminfo_char_ID = prize.id;
    record.grade = prize.grade;
    record.exp = Character::LevelToExpMin(prize.id, prize.grade, 1);
    cell().InitializeItem(Character::Create(record), prize.isRare);
    cell().SetState(ITEM_character_small_list::State::NORMAL);
    rareFrame->setActive(prize.isRare);  // rare prizes of low grades get the frame, too
    cell().setEnabled(false);
  }
  // For tickets with rare prizes: the frame of high grades looks like theirs.
  void hideHighGradeFrame() { cell().SetOffHighGradeFrame(); }
  ITEM_character_small_list& cell() { return object().getOrAdd<ITEM_character_small_list>(); }
  items::Part rareFrame{this, "pivot/frame_rare_grade"};
};

struct SkillCardPrize : ListRow<Prize> {
  static constexpr const char *templatePath = ITEM_skillcard_large_list_new::templatePath,
                              *listing = "MakeSkillCardItemList", *idName = "skillCardId";
  static const auto& details() { return tables()._mapTicketDetail_SkillCard; }
  static const auto& catalogue() { return tables()._itemSkillCardMap; }

  void Show(const Prize& prize) override {
    auto& card = object().getOrAdd<ITEM_skillcard_large_list_new>();
    card.Initialize(SkillCard::Create(prize.id), 0, prize.isRare);
    card.setEnabled(false);
  }
};

struct GoodsPrize : ListRow<Prize> {
  static constexpr const char *templatePath = ITEM_goods_small_list::templatePath,
                              *listing = "MakeGoodsItemList", *idName = "goodsId";
  static const auto& details() { return tables()._mapTicketDetail_Goods; }
  static const auto& catalogue() { return tables()._itemGoodsMap; }

  void Show(const Prize& prize) override {
    auto& row = object().getOrAdd<ITEM_goods_small_list>();
    row.OnInitialized(items::goodsToShow(prize.id), true, prize.isRare);
    row._clickCb = [](ITEM_goods_small_list& tapped) {
      POPUP_goods_popup_info::Show({._goods = tapped._goods(), ._isOnlyOkBtn = true});
    };
  }
};

struct POPUP_complete_character_info : TicketContents<CharacterPrize> {};
struct POPUP_skillcard_popup_luxury_info : TicketContents<SkillCardPrize> {};
struct POPUP_goods_popup_luxury_info : TicketContents<GoodsPrize> {};

const Popup<POPUP_common_popup_package_info> package{"POPUP_common_popup_package_info"};
const TemplateClass<PackageRow> packageRow{"PackageRow", "COMMON_POPUP_PACKAGE_LIST"};
const Popup<POPUP_complete_character_info> characters{"POPUP_complete_character_info"};
const Popup<POPUP_skillcard_popup_luxury_info> cards{"POPUP_skillcard_popup_luxury_info"};
const Popup<POPUP_goods_popup_luxury_info> goods{"POPUP_goods_popup_luxury_info"};

}  // namespace
