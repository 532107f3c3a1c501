// How an attempt to transcend has gone, the reel that stops at an ability, and the list of all abilities.
#include "app/lobby_requests.h"
#include "collection/goods/goods_args.h"
#include "collection/goods/goods_rules.h"
#include "collection/goods/transcend_stars.h"
#include "collection/shared/upgrade_result.h"
#include "commerce/offers/smart_popup_store.h"
#include "core/probability.h"
#include "core/sound_manager.h"
#include "data/records/received_json.h"
#include "data/records/rows_plain.h"
#include "data/tables/data_manager.h"
#include "items/icons/item_parts.h"
#include "items/owned/temp_save_model.h"
#include "session/disconnected.h"
#include "text/string_manager.h"
#include "ui/awaited_motions.h"
#include "ui/kit.h"

namespace {

using util::WaitAnimation;

std::vector<int32_t> abilitiesOf(const Goods& goods) {
  const auto* group = tables()._goodsTranscendAbilityProbMap.find(goods._transcendAbilityProb());
  return group ? std::vector<int32_t>(group->abilities->begin(), group->abilities->end())
               : std::vector<int32_t>();
}

class POPUP_goods_popup_transcend : public PopupWith<TranscendResultArg> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack(&POPUP_goods_popup_transcend::OnButton_btn_close, "Background");
    const auto& [attempt, change] = arg();
    if (attempt || change) goods_ = Goods::Create(attempt ? attempt->userItemInfo : change->userItemInfo);
    if (!goods_) return Accept();
    transcendenceSeen.set(true);
    picture_->setPath(goods_->_icoPath());
    description_->setText(goods_->_desc_noTranscend());
    const USER_ITEM_OTHER& fragments = change ? change->userItemMasteryInfo : attempt->userItemMasteryInfo;
    fragments_ = tempSaveModel().GetChangedItemTakeMasteryFragmentCount(fragments);
    if (fragments_ > 0) {
      fragmentText_->setText(text::of("mastery_Goods_trans_result", fragments_));
      fragmentIcon_->setPath(
          StringManager::GetTextureNameFromItemType(fragments.itemtype, fragments.iteminfo_ID));
    }
    start(attempt ? SetInfo(*attempt) : RillGoodsOption());
  }

 private:
  engine::Routine SetInfo(P_GC_TRANSCEND_GOODS attempt) {
    constexpr int last = Transcendence::lastGrade - 1;
    const int grade = std::clamp(goods_->_transcendGrade(), 0, Transcendence::lastGrade);
    const bool losesOne = !attempt.success && grade < attempt.beforeGrade && grade < last;
    // The star that was tried for: the one won, or the one that was not. A star that is lost stands before it.
    const int atStake = std::clamp(attempt.success ? grade - 1 : grade + losesOne, 0, last);
    stars_.show(atStake - losesOne, atStake);
    rates_->setActive(attempt.success);
    if (attempt.success) {
      before_->setText(rateAt(grade - 1));
      after_->setText(rateAt(grade));
    }

    co_await WaitAnimation(object(), "transcend_in");
    co_await WaitAnimation(stars_[atStake], "transcend_star_shake");
    co_await WaitAnimation(stars_[atStake],
                           attempt.success ? "transcend_star_success" : "transcend_star_fail");
    if (losesOne) co_await WaitAnimation(stars_[grade], "transcend_star_down");
    stars_.show(grade, -1);
    collection::stampOutcome(*title_,
                             attempt.success ? collection::Outcome::success : collection::Outcome::failure);
    co_await WaitAnimation(object(), attempt.success ? "transcend_success_result" : "transcend_fail_result");
    isRill_ = attempt.success && grade == Transcendence::lastGrade;
    rest();
  }

  std::string rateAt(int32_t grade) const {
    const GOODS_TRANSCEND* row = grade >= 1 ? tables()._goodsTranscendMap.find(grade) : nullptr;
    const int32_t base = goods_->_lstRate.empty() ? 0 : goods_->_lstRate.front();
    return text::format("{0}%", base + (row ? row->increase_probability : 0));
  }

  engine::Routine RillGoodsOption() {
    constexpr size_t stop = 17;
    items::hide(goOn_, reward_, starRow_, info_, title_);
    const int32_t won = goods_->_transcendAbility();
    const std::vector<int32_t> all = abilitiesOf(*goods_);
    for (size_t i = 0; i < reel_.size(); ++i)
      reel_[i]->setText(
          strings().GetGoodsTranscendAbilityName(i == stop || all.empty() ? won : all[i % all.size()]));
    co_await WaitAnimation(object(), "transcend_option");
    ability_->setText(strings().GetGoodsTranscendAbilityDesc(won));
    const auto* row = tables()._goodsTranscendAbilityMap.find(won);
    const bool isRare = row && row->ability_rare_grade == 1;
    co_await WaitAnimation(roulette_,
                           isRare ? "transcend_option_rotation" : "transcend_option_rotation_normal");
    SoundManager::PlayEffect(isRare ? "FX_Upgrade_Great" : "FX_Upgrade_Success");
    rest();
  }

  void rest() {
    reward_->setActive(fragments_ > 0);
    goOn_->setActive(true);
  }

  void OnButton_btn_close() {
    if (!goOn_->active() || !isOpen()) return;
    if (std::exchange(isRill_, false)) {
      start(RillGoodsOption());
      return;
    }
    if (fragments_ > 0) PopupManager::ShowToastID("mastery_goods_alert_result", {fragments_});
    const auto& attempt = arg()._packet;
    smartPopupStore().OnTranscendGoods(attempt ? std::optional(attempt->userItemInfo) : std::nullopt);
    Accept();
  }

  TranscendStars stars_{this};
  items::Part starRow_{this, "star"}, title_{this, "title"}, info_{this, "goods_info"},
      rates_{this, "goods_info/info"}, roulette_{this, "transcend_option/option_info"},
      reward_{this, "reward"}, goOn_{this, "go_on"};
  Bound<widget::Texture> picture_{this, "item_goods"}, fragmentIcon_{this, "reward/reward_fragments/icon"};
  Bound<widget::Label> before_{this, "goods_info/info/lb_current"}, after_{this, "goods_info/info/lb_naxt"},
      description_{this, "goods_info/lb_desc"}, ability_{this, "transcend_option/option_info/lb_info"},
      fragmentText_{this, "reward/reward_fragments/text"};
  BoundList<widget::Label> reel_{this, "transcend_option/option_info/rill/rill_move/name_{0..18}"};
  GoodsPtr goods_;
  int64_t fragments_ = 0;
  bool isRill_ = false;  // the next tap starts the last turn of the reel, which stops at the new ability
};
const Popup<POPUP_goods_popup_transcend> result{"POPUP_goods_popup_transcend"};

struct transend_option_list : ListRow<std::pair<int32_t, double>> {
  void Show(const Item& option) override {
    const auto [ability, chance] = option;
    title->setText(strings().GetGoodsTranscendAbilityName(ability));
    description->setText(strings().GetGoodsTranscendAbilityDesc(ability));
    odds->setActive(chance > 0);
    percent->setText(util::GetProbValue(chance));
  }
  Bound<widget::Label> title{this, "lb_title"}, description{this, "lb_desc"},
      percent{this, "probability/label_probability"};
  items::Part odds{this, "probability"};
};
const TemplateClass<transend_option_list> optionRow{"transend_option_list",
                                                    "GOODS_POPUP_TRANSCEND_OPTION_LIST"};

class POPUP_goods_popup_transcend_option : public PopupWith<GoodsPtr> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack();
    if (arg()) start(askForOdds());
  }

 private:
  engine::Routine askForOdds() {
    const auto odds = co_await WebNetworkMgr::SendMiscGetTicketItemProbabilityInfo(
        {}, Define::ITEM_TYPE::ITEM_TYPE_GOODS_TRANSCEND_CHANGE_TICKET, arg()->_transcendAbilityProb(), 1,
        true);
    if (odds && !util::Disconnected(this)) SetInfo(odds->JsonRoot());
  }

  void SetInfo(data::JsonNode root) {
    const Goods& goods = *arg();
    const int32_t group = goods._transcendAbilityProb();
    if (!tables()._goodsTranscendAbilityProbMap.contains(group))
      return engine::logError(
          text::format("[POPUP_goods_popup_transcend_option] Goods Transcend error id: {0} abilityProb: {1}",
                       goods._id(), group));
    std::vector<std::pair<int32_t, int64_t>> weights;
    try {
      data::each(root["lstItemProbablityInfo"][std::to_string(group)], [&](data::JsonNode pair) {
        weights.emplace_back(pair["abilityId"].toInt(), pair["probValue"].toLong());
      });
    } catch (const data::JsonError& error) {
      weights.clear();
      engine::logError(std::string("The odds of the equipment's abilities are unreadable: ") + error.what());
    }
    auto chances = abilityChances(weights, goods._transcendAbility());
    std::vector<transend_option_list::Item> options;
    for (const int32_t ability : abilitiesOf(goods)) options.emplace_back(ability, chances[ability]);
    title_->setText(text::of("s_goods_transcend_option_title", goods._name()));
    options_.set(std::move(options));
  }

  Rows<transend_option_list> options_{this, "Anchor/ScrollView",
                                      "Prefab/GUI/Goods/GOODS_POPUP_TRANSCEND_OPTION_LIST"};
  Bound<widget::Label> title_{this, "Anchor/title/label"};
};
const Popup<POPUP_goods_popup_transcend_option> options{"POPUP_goods_popup_transcend_option"};

}  // namespace
