#include "app/game_user.h"
#include "data/records/research_records.h"
#include "data/records/rows_mastery.h"
#include "data/tables/data_manager.h"
#include "data/tables/goods_changes.h"
#include "items/goods_rows/small_goods.h"
#include "items/imprint_info.h"
#include "match/core/ingame_main.h"
#include "match/core/trial_stats.h"
#include "match/goods/match_goods.h"
#include "match/player_card/card_parts.h"
#include "match/player_card/card_sections.h"
#include "rules/mastery_rules.h"
#include "text/display_names.h"
#include "text/note_values.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/find.h"

using namespace player_card;
using engine::Object;
using Ability = Define::ABILITY_TYPE;

namespace {

constexpr int32_t kind = Define::ITEM_TYPE::ITEM_TYPE_GOODS;
constexpr TrialStat goodsTrial{.ownUp = 1, .enemyDown = 2};
constexpr engine::Color white{1, 1, 1};

ITEM_goods_small_list& rowIn(Object& slot) { return ITEM_goods_small_list::at(*slot.find("item")); }

void showCount(Object& slot, const std::string& count, engine::Color color = white) {
  show(slot, "number", !count.empty());
  if (const auto label = util::GetComponent<widget::Label>(slot, "number/lb_num")) {
    label->setText(count);
    label->setColor(color);
  }
}

std::string secretCount() { return text::of("s_goods_ingame_ac_limit", "?"); }

std::string countText(const Goods& goods, int32_t left) {
  if (tables().IsDurabilityGoods(goods._id())) return text::of("s_goods_ingame_durability_limit", left);
  if (goods._activeCount() < 0) return text::of("s_goods_ingame_ac_nolimit");
  return text::of(changesAfterUses(goods._id()) ? "s_goods_count_limit" : "s_goods_ingame_ac_limit", left);
}

// Tells for how many turns an imprint keeps the equipment from working.
void showBlocked(Object& slot, int32_t turns) {
  show(slot, "block", turns >= 1);
  say(slot, "block/text", std::to_string(std::max(turns, 0)));
}

void clear(Object& slot, const engine::Component& owner) {
  for (const char* part : {"item", "cover", "number", "block"}) show(slot, part, false);
  items::onTap(slot, owner, [] {});
}

// Covers an opponent's equipment that stays secret.
void cover(Object& slot, const engine::Component& owner) {
  show(slot, "item", false);
  show(slot, "cover", true);
  items::onTap(slot, owner, [] {});
}

int32_t masteryIncrease(const USER_MASTERY_EQUIP_INFO& mastery, bool haveRun) {
  using enum Define::MASTERY_ABILITY_TYPE::Type;
  if (mastery.masteryAbilityId == MASTERY_ABILITY_GOODS_BOOSTING) return mastery.masteryAbilityValue;
  // This one only helps until the equipment has worked once.
  if (mastery.masteryAbilityId != MASTERY_ABILITY_GOODS_IGNITION || haveRun) return 0;
  const MASTERY_ABILITY_INFO* row = tables().GetMasteryAbilityInfo(MASTERY_ABILITY_GOODS_IGNITION);
  return row ? row->abilityValue1 : 0;
}

int32_t masteryDecrease(const USER_PLAY_INFO& play, int32_t goodsId) {
  int64_t sum = 0;
  for (const auto& entry : play._goodsActiveRateDecrease)
    if (entry.goodsId >= 1 && entry.goodsId == goodsId) sum += entry.value;
  return static_cast<int32_t>(sum);
}

std::string transcendText(const Goods& goods) {
  const auto* ability = tables()._goodsTranscendAbilityMap.find(goods._transcendAbility());
  if (!ability) return "";
  return text::of("Abilitygoods_ingame_goods_desc", text::of(ability->ability_Name.view()),
                  strings().GetGoodsTranscendAbilityDesc(ability->ability_id));
}

std::string researchText(const Player& player, const Goods& goods) {
  std::string lines;
  for (const RESEARCH_NOTE* note : player.ResearchNoteInfo().GetAbilityNoteList(kind, goods._id(), -1))
    lines += (lines.empty() ? "" : "\n") + text::filled("Secret_lab_ingame_goods_desc", noteValues(*note));
  return lines;
}

}  // namespace

void CardGoods::fill() {
  isSubPage_ = false;
  items::onTap(*switch_, *this, [this] { SwitchGoodsActive(); });
  ShowCurSlotGoodsInfo();
  if (goSupportGoods_ && goSupportGoodsInfo_) ShowSupportGoodsInfo();
}

void CardGoods::closeTips() {
  for (const auto& tip : goGoodsInfo_) tip->setActive(false);
  items::hide(goSupportGoodsInfo_);
}

void CardGoods::SwitchGoodsActive() {
  isSubPage_ = !isSubPage_;
  if (player_) ShowCurSlotGoodsInfo();
}

bool CardGoods::isPageSecret() const { return isSubPage_ && !main_->IsLocalPlayer(player_->PlayerID()); }

void CardGoods::ShowCurSlotGoodsInfo() {
  say(*switch_, "page", isSubPage_ ? "2/2" : "1/2");
  for (size_t k = 0; k < slotsOnPage; ++k) {
    Object& slot = *goGoodsSlot_[k];
    clear(slot, *this);
    const int32_t index =
        ConvertGoodsSlot(*player_, static_cast<int32_t>(k + (isSubPage_ ? slotsOnPage : 0)));
    if (index >= 0 && index < std::ssize(player_->EquipInfo().goodsList.goodsList))
      showSlot(slot, *goGoodsInfo_[k], index);
    if (isPageSecret()) {
      cover(slot, *this);
      showCount(slot, secretCount());
    }
  }
}

void CardGoods::showEmpty(Object& slot, const USER_ITEM_GOODS& record) {
  if (!isSubPage_) return;
  show(slot, "item", true);
  ITEM_goods_small_list& row = rowIn(slot);
  row.OnInitialized_Empty();
  row.SetLockSlot(record.seq < 0);
  row.SetEmpty(record.seq == 0);
  row.SetSelect(false, false);
}

std::shared_ptr<Goods> CardGoods::showGoods(Object& slot, Object& tip, const USER_ITEM_GOODS& record) {
  const auto goods = Goods::Create(record);
  if (!goods) return nullptr;
  goods->ImprintLevelControl = player_->PlayInfo()._imprintControlLevelGoods;
  show(slot, "item", true);
  ITEM_goods_small_list& row = rowIn(slot);
  row.OnInitialized(goods);
  row.SetEquip(false);
  row.SetBlind(false);
  row.SetSelect(true, false);
  items::setTouchable(row.object(), false);
  items::onTap(slot, *this, [&tip] { openTip(tip); });
  return goods;
}

void CardGoods::showSlot(Object& slot, Object& tip, int32_t index) {
  const USER_ITEM_GOODS& record = player_->EquipInfo().goodsList.goodsList[index];
  if (record.iteminfo_ID < 1) return showEmpty(slot, record);
  const auto goods = showGoods(slot, tip, record);
  if (!goods) return;

  const USER_PLAY_INFO& play = player_->PlayInfo();
  const int32_t left = play._curGoodsActiveCount[index];
  const bool isLimited = goods->_activeCount() >= 0;
  const bool isUncounted = !isLimited && tables().IsDurabilityGoods(goods->_id());
  const bool isResearched = isLimited && player_->ResearchNoteInfo().GetAbilityNote(
                                             kind, goods->_id(), Ability::ABILITY_GOODS_ACTIVE_COUNT);
  showCount(slot, isUncounted ? "" : countText(*goods, left), isResearched ? raisedCountColor : white);
  rowIn(slot).SetSelect(!isSubPage_ && !isUncounted && !(isLimited && left == 0), false);
  showBlocked(slot, play._curGoodsRemainTurnByImprint[index]);
  describe(tip, *goods, index);
  if (main_->IsMasteryAbilityGoodsCoverUp(index, *player_)) cover(slot, *this);
  if (main_->IsMasteryAbilityGoodsCoverUpCount(index, *player_)) showCount(slot, secretCount());
}

void CardGoods::ShowSupportGoodsInfo() {
  Object& slot = *goSupportGoods_;
  clear(slot, *this);
  const GuildRaidSupportGoods& lent = player_->SupportGoods();
  if (!main_->IsLocalPlayer(player_->PlayerID()) || !lent.IsVaild()) return;
  const auto goods = showGoods(slot, *goSupportGoodsInfo_, lent.goods);
  if (!goods) return;
  showCount(slot, countText(*goods, lent.CurGoodsActiveCount()));
  showBlocked(slot, lent.curGoodsRemainTurnByImprint);
  describe(*goSupportGoodsInfo_, *goods, {});
}

void CardGoods::describe(Object& tip, const Goods& goods, std::optional<int32_t> index) {
  const Player& player = *player_;
  const USER_PLAY_INFO& play = player.PlayInfo();
  GoodsDesc desc{
      .itemInfoID = goods._id(),
      .level = goods._level(),
      .transcendGrade = goods._transcendGrade(),
      .transcendAbilityID = goods._transcendAbility(),
      .termTimeLimit = goods._userItemGoods.limittime,
      .abilityPlusValue = sumOfImprints(player.imprintPlusGoodsRateValues),
      .abilityMinusValue = sumOfImprints(player.imprintMinusGoodsRateValues),
      .mapAbilityValue = player._mapAbility.GetMapAbilityValue(Ability::ABILITY_MAP_INCREASE_GOODS_CONTROL) -
                         player._mapAbility.GetMapAbilityValue(Ability::ABILITY_MAP_DECREASE_GOODS_CONTROL),
      .isInGame = true};
  double masteryRate = 0;
  const MASTERY_ABILITY_INFO* masteryAbility = nullptr;
  if (index) {
    const USER_MASTERY_EQUIP_INFO& mastery = player.EquipInfo().masteryGoods[*index];
    masteryRate = ExtensionDefine::masteryPercent(mastery.increaseInfo);
    masteryAbility = tables().GetMasteryAbilityInfo(mastery.masteryAbilityId);
    desc.masteryAbilityGoodsActiveRateIncreaseValue = masteryIncrease(mastery, play._curGoodsHaveRun[*index]);
    desc.masteryAbilityGoodsActiveRateDecreaseValue = masteryDecrease(play, goods._id());
    desc.playInfoGoodsRate =
        static_cast<int32_t>(play._goodsActiveRate + trialBalance(*main_, player, goodsTrial));
    desc.paramAdditionalValue = &play._itemAdditionalValue;
  }
  say(tip, "info/head/lb_name",
      goods.IsEdition() ? util::editionName(player.NickName(), goods._name()) : goods._name());
  say(tip, "info/desc", strings().GetGoodsDesc(desc));
  sayOrHide(tip, "info/transcendDesc", index ? transcendText(goods) : "");
  sayOrHide(tip, "info/research_desc", index ? researchText(player, goods) : "");
  sayOrHide(tip, "info/mastery_desc",
            masteryRate > 0 ? text::of("Mastery_ingame_goods_desc", masteryRate) : "");
  sayOrHide(tip, "info/ability_desc",
            masteryAbility ? text::of(masteryAbility->desc.view(), masteryAbility->activeRate) : "");
  show(tip, "info/imprint", goods.IsImprint());
  const bool isChanged = index && play._imprintControlLevelGoods != 0;
  if (const auto imprint = goods.IsImprint() ? tip.inChildren<GoodsImprintInfo>(true) : nullptr)
    imprint->Initialize(goods._userItemGoods.imprintID,
                        goods.ImprintLevel() + (isChanged ? GoodsImprintInfo::changedInMatch : 0));
}
