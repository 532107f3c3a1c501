// The tab on which cards are imprinted, the sale of its materials, and the list that both show them in.
#include "app/game_global.h"
#include "collection/cards/gui_skill.h"
#include "collection/shared/imprint_bench.h"
#include "collection/shared/imprint_sale.h"
#include "collection/shared/sort_buttons.h"
#include "data/records/rows_map.h"
#include "data/records/rows_plain.h"
#include "data/records/rows_skillcard.h"
#include "data/tables/data_manager.h"
#include "items/icons/alltype_icon.h"
#include "items/owned/inventory.h"
#include "ui/guide_popup.h"
#include "ui/kit.h"
#include "ui/popup_types.h"

namespace {

using enum SKILL_STATE;

// Serves both imprint states. The tab and the sale reach the materials only through `open`, which
// hands them the shelf to work with.
class GUISkillImprintRight : public SkillPanel {
 public:
  void Initialize() override {
    sorts_.onTap([this](int32_t state) {
      // `open` takes the order from the screen, so the screen has to be told as well as the shelf.
      // Sorting the shelf alone would be undone at the next opening.
      screen().SortBy(state, false);
      shelf_->Sort(state);
    });
    items::onTap(*goBook_, *this, openCardImprintBook);
  }

  // Buttons and shelf both take the screen's order at each opening, so they agree with each other.
  // The shelf returned stays this panel's own. The tab passes true to get the book button, the
  // sale passes false.
  ImprintShelf& open(bool isBookButton) {
    Show();
    goBook_->setActive(isBookButton);
    sorts_.show(screen().sortState());
    shelf_->Sort(screen().sortState());
    return *shelf_;
  }

 private:
  SortButtons sorts_{this, "tab/btn_Latest", "tab/btn_Sort"};
  Bound<ImprintShelf> shelf_{this, "materials"};
  items::Part goBook_{this, "add_imprint/btn_book"};
};
const SkillPanelAt<GUISkillImprintRight> right{
    "GUISkillImprintRight",
    {"Prefab/GUI/Skill/SKILL_UI_RIGHT_IMPRINT", "Anchor/pivot_right", {}, {IMPRINT_SELECT, IMPRINT_SELL}}};

// One matching script is enough. It has to be named "buff", and its first argument has to be the
// number of a known buff of the debuff type. A "buff" script without arguments, with text that is
// no number or with an unknown id counts as no debuff.
bool CheckDebuffScript(const std::vector<SKILL_SCRIPT>& scripts) {
  return std::ranges::any_of(scripts, [](const SKILL_SCRIPT& script) {
    // The check for empty arguments has to stand before `args[0]` is read.
    const auto id =
        script.name == "buff" && !script.args.empty() ? data::integer(script.args[0]) : std::nullopt;
    const BUFF_INFO* buff = id ? tables().GetBuffInfo(*id) : nullptr;
    return buff && buff->buffEffectType == BUFF_EFFECT_TYPE::BET_DEBUFF;
  });
}

// True if a condition row of this imprint names the skill type. `suitsItem` reads such a row as a
// ban, not as a permission.
bool CheckFixDoubleDiceBuffScript(int32_t imprintId, int32_t skillType) {
  return std::ranges::count(tables().ImprintBuffCondition.find(imprintId), skillType,
                            &ImprintSkillTypeRow::skillType) > 0;
}

// A tapped card goes to the bench together with the opened shelf. The bench's questions about the
// card are answered by the private overrides below.
class GUISkillImprint : public SkillPanel, ImprintBench {
 public:
  GUISkillImprint()
      : ImprintBench(
            this, {imprint::ofCards, PopupType::SKILL_POPUP_IMPRINT, PopupType::SKILL_POPUP_IMPRINT_UPGRADE,
                   PopupType::SKILL_POPUP_IMPRINT_GUIDE, "s_do_skillcard_imprint",
                   "skill_imprint_guide_desc_1", "s_skill_empty_imprint"}) {}

  // The tab starts without a card, so the materials stay hidden until `ProcessItemClick` opens
  // them.
  void Show() override {
    SkillPanel::Show();
    clearBench();
    screen().panel<GUISkillImprintRight>().Hide();
  }
  void Hide() override {
    // Asked before the base class hides the panel. Hiding a panel that is already inactive leaves
    // the bench alone.
    if (object().active()) clearBench();
    SkillPanel::Hide();
  }
  void enabled() override { followItem(); }
  void OnListRefreshed() override { noCards_->setActive(!holdsItem() && screen().lacksCards()); }
  // The card list and the materials take turns at the right: the list goes before the shelf opens,
  // and `giveUpItem` brings it back.
  void ProcessItemClick(const cards::Card& card, GUIRuvDragDropItem&) override {
    screen()._guiSkillRight().Hide();
    putOnBench(card->seq(), screen().panel<GUISkillImprintRight>().open(true));
  }

 private:
  // The card is looked up by its number on each call, so the icon and the returned target show its
  // present imprint. A card that is no longer owned gives an empty result and leaves `row_` as it
  // was.
  std::optional<imprint::Target> showItem(int64_t seq, engine::Object& place) override {
    const cards::Card card = inventory().GetSkillCard(seq);
    if (!card) return {};
    // Kept for `suitsItem`, which is given only a stack and not the card.
    row_ = card->skillCardInfo();
    const USER_ITEM_SKILL& record = card->UserItemSkill();
    auto& icon = ITEM_alltype_icon::at(place);
    icon.UseClick = false;
    icon.Initialize(ITEM_alltype_icon::Item{.itemType = Define::ITEM_TYPE::ITEM_TYPE_SKILLCARD,
                                            .itemInfoID = record.iteminfo_skill_ID,
                                            .grade = row_->level,
                                            .transcendLevel = card->GetTranscendLevel(),
                                            .ownerId = global().account_Seq,
                                            .nameTagID = record.nameTagID,
                                            .enchantAbilityId = record.enchantAbilityID,
                                            .imprintID = record.imprintID,
                                            .imprintLevel = record.imprintLevel});
    return imprint::Target{seq, record.imprintID, record.imprintLevel};
  }

  // Needs `row_`, so `showItem` must have found a card before. There are two grounds for refusal:
  // a toll increase on a random enemy does not go with a card whose scripts cast a debuff, and no
  // imprint goes with a skill type named in its condition rows. A stack without a material row
  // skips the first test but not the second.
  bool suitsItem(const imprint::Stack& stack) const override {
    const IMPRINT_MATERIAL_INFO* material = imprintMaterial(stack.iteminfo_ID);
    if (material &&
        material->abilityType == Define::ABILITY_TYPE::ABILITY_IMPRINT_TOLL_INCREASE_RANDOM_ENEMY &&
        CheckDebuffScript(row_->scriptListWhenUseSkill))
      return false;
    return !CheckFixDoubleDiceBuffScript(stack.iteminfo_ID, row_->type);
  }

  void giveUpItem() override {
    // Clears the bench and hides the materials, which makes room for the card list shown next.
    Show();
    screen()._guiSkillRight().Show();
    screen().RefreshSkillCard(true);
  }

  items::Part noCards_{this, "label_empty"};
  const ITEM_SKILLCARD* row_ = nullptr;  // the row of the card that is being imprinted
};
const SkillPanelAt<GUISkillImprint> tab{
    "GUISkillImprint",
    {"Prefab/GUI/Skill/SKILL_UI_IMPRINT", "Anchor/Left/pivot_skill_imprint", {IMPRINT_SELECT}}};

class GUISkillImprintSell : public SkillPanel {
 public:
  void Show() override {
    SkillPanel::Show();
    // The shelf is opened without its book button and then handed to the sale.
    sale_->Show({&imprint::ofCards, "s_no_sell_skill_imprint"},
                screen().panel<GUISkillImprintRight>().open(false));
  }
  void Hide() override {
    sale_->Hide();
    SkillPanel::Hide();
  }

 private:
  Bound<ImprintSale> sale_{this, "sell_impirnt_list"};
};
const SkillPanelAt<GUISkillImprintSell> sale{
    "GUISkillImprintSell",
    {"Prefab/GUI/Skill/SKILL_UI_IMPRINT_SELL", "Anchor/Left/pivot_skill_mix", {IMPRINT_SELL}}};

// Adds nothing to the base; the popup is registered under a type of its own.
struct POPUP_skill_popup_imprint_guide : POPUP_GuideBase {};
const Popup<POPUP_skill_popup_imprint_guide> guide{"POPUP_skill_popup_imprint_guide"};

}  // namespace
