// After a draw of several characters: all of them, to keep or to sell at once.
#include "app/scene_flow.h"
#include "collection/characters/character_requests.h"
#include "collection/characters/character_rules.h"
#include "collection/shared/prize_sale.h"
#include "collection/shared/sale.h"
#include "commerce/offers/smart_popup_store.h"
#include "items/characters/small_character.h"
#include "items/owned/sales.h"
#include "ui/kit.h"
#include "widgets/make.h"

namespace {

using Cell = ITEM_character_small_list;

// The choice is kept nowhere but in the state of the cells: selected(), the ticks and the price
// are all worked out from it, so each change of state has to be followed by RefreshPriceInfo().
class POPUP_character_sell_popup : public PopupWith<Characters> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] {  // unlike the button that keeps them, this also tells of the fragments
      ShowToast_CharacterMastery();
      keep();
    });
    // Starting to sell selects every character, and the player then taps off those to keep; ending
    // it clears the whole choice.
    sale_.bind({.beginSelling = [this] { setAll(Cell::State::SELECT); },
                .endSelling = [this] { setAll(Cell::State::NORMAL); },
                .sell = [this] { start(OnButton_btn_sell()); },
                .keep = [this] { keep(); }});
    for (const CharacterPtr& character : arg()) add(character);
  }

 private:
  static constexpr int32_t fourStars = Define::CHARACTER_GRADE_TYPE::CHARACTER_GRADE_TYPE_4;

  // Puts the cell and its tick into their lists together, before the early return for lower
  // grades. Returning sooner would shift the indices that RefreshPriceInfo() relies on.
  void add(const CharacterPtr& character) {
    Cell& cell = sale_.add<Cell>();
    cell.InitializeItem(character);
    cell.SetState(Cell::State::NORMAL);
    cell.SetClickCb([this](Cell& tapped) {
      tapped.SetState(tapped.state() == Cell::State::SELECT ? Cell::State::NORMAL : Cell::State::SELECT);
      RefreshPriceInfo();
    });
    lstItem_.emplace_back(&cell);
    checks_.push_back(widget::addTemplate(cell.object(), "Prefab/PRIZE_CHECK"));
    checks_.back()->setLayer(cell.object().layer(), true);
    if (character->grade() < fourStars) return;
    // Exactly four stars takes the star4 effect, any higher grade the star5 one.
    const auto highlight =
        widget::addTemplate(cell.object(), character->grade() == fourStars
                                               ? "Effect/Prefab/ui_effect/character_highlight_loop_star4"
                                               : "Effect/Prefab/ui_effect/character_highlight_loop_star5");
    if (highlight) highlight->setLayer(cell.object().layer(), true);
  }

  Characters selected() const {
    Characters chosen;
    for (const auto& cell : lstItem_)
      if (cell->state() == Cell::State::SELECT) chosen.push_back(cell->_character());
    return chosen;
  }

  void setAll(Cell::State state) {
    // Setting a state here does not refresh anything, so one refresh after the loop covers all
    // cells.
    for (const auto& cell : lstItem_) cell->SetState(state);
    RefreshPriceInfo();
  }

  void RefreshPriceInfo() {
    const Characters chosen = selected();
    for (size_t i = 0; i < checks_.size(); ++i)
      checks_[i]->setActive(lstItem_[i]->state() == Cell::State::SELECT);
    // Selling mode follows the choice: tapping a first cell turns it on, and tapping off the last
    // one turns it off.
    sale_.setSelling(!chosen.empty());
    sale_.showPrice(
        collection::worthOf(std::views::reverse(chosen), &Character::_sellType, &Character::_sellPrice));
  }

  engine::Routine OnButton_btn_sell() {
    // Copied before the question is awaited, so the sale covers what was chosen at the tap, even
    // if cells change meanwhile.
    const Characters chosen = selected();
    if (chosen.empty()) co_return;
    // One valuable character is enough to ask about the whole choice. Answering no sells nothing
    // and leaves the popup open with its selection.
    if (std::ranges::any_of(chosen, [](auto& one) { return characters::isValuable(*one); }) &&
        !co_await confirm(text::of("s_char_buy_question")))
      co_return;
    // Emptied before the request goes out, so entries from an earlier sale do not linger.
    sales().characters = {};
    NetworkProcess::Send_CG_RESELL_CHARACTER(collection::nextBatch(chosen, &Character::seq));
    ShowToast_CharacterMastery();
    Close();
  }

  // Adds up the whole draw, not just the characters being sold, so the total is the same whether
  // they are sold or kept. Fragments of 10, 0 and 5 show one toast with 15; a total of zero shows
  // none.
  void ShowToast_CharacterMastery() {
    int32_t fragments = 0;
    for (const CharacterPtr& character : arg()) fragments += characters::masteryFragmentsOf(*character);
    if (fragments > 0) PopupManager::ShowToastID("mastery_character_alert_result", {fragments});
  }

  void keep() {
    Close();
    // Stays an empty function when nothing was drawn, because back() needs at least one character.
    // offerAfterDraw is still called then, and otherwise the offer concerns the last character
    // drawn.
    std::function<void(bool)> offer;
    if (!arg().empty())
      offer = [this](bool isMail) {
        smartPopupStore().OnGetCharacter(arg().back()->userItemCharacter, isMail);
      };
    offerAfterDraw(SceneFlow::SCENE::SCENE_CHARACTER, offer);
  }

  PrizeSale sale_{this};
  // Runs parallel to checks_: the same index means the same character, in the order of the draw.
  std::vector<engine::Ref<Cell>> lstItem_;
  // Ticks on the cells: the frame of a chosen one is hard to tell from that of a precious one.
  std::vector<engine::Ref<engine::Object>> checks_;
};
const Popup<POPUP_character_sell_popup> registered{"POPUP_character_sell_popup"};

}  // namespace
