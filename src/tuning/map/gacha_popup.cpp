/*
 * Runs a popup with three tabs, where landmarks are drawn, packages are bought with bricks and
 * landmark pieces are sold for bricks. Opening a tab, and the replies to a draw or a purchase,
 * lead to UpdateTab, which fills only the open tab anew. Draws and packages are checked, confirmed
 * and sent, and message handlers take the answers; a sale waits for its replies itself, one batch
 * at a time. The pieces chosen for sale stand in the order of the last tap, and the count controls
 * act on the last of them.
 */
#include "tuning/map/gacha_popup.h"

#include "app/all_mall.h"
#include "app/web_data_manager.h"
#include "commerce/shared/mall_requests.h"
#include "commerce/shared/mall_rules.h"
#include "data/records/define.h"
#include "data/records/rows_mall.h"
#include "data/records/rows_map_tuning.h"
#include "data/tables/data_manager.h"
#include "items/owned/inventory.h"
#include "items/purchase_dialogs.h"
#include "items/wallet_checks.h"
#include "net/messages/map_tuning.h"
#include "text/amount_in_words.h"
#include "text/string_manager.h"
#include "tuning/map/gui_map_tuning.h"
#include "tuning/map/landmark_look.h"
#include "tuning/map/tuning_state.h"
#include "ui/empty_mark.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "ui/tab_binders.h"
#include "ui/texture_manager.h"
#include "ui/yes_no_dialog.h"
#include "widgets/progress_bar.h"
#include "widgets/sprite.h"
#include "widgets/texture.h"

namespace {

using ITEM = Define::ITEM_TYPE;
using Sort = UIDefine::SORT_STATE;

// The count of the second draw button. The result of a draw is handed on as an array of 10, so a
// larger pack wouldn't fit into it.
constexpr int32_t packOfDraws = 10;

// Whether a landmark of that type, which the player owns, still takes pieces for a breakthrough.
bool needsPieces(int32_t landmarkType) {
  return std::ranges::any_of(inventory()._landMarkItemList, [&](const auto& entry) {
    const auto* row = tables().ItemLandmarks.find(entry.second.iteminfo_ID);
    // One owned landmark of the type below the highest breakthrough is enough. A type that the
    // player doesn't own gives false.
    return row && row->type == landmarkType && entry.second.breakthrough_level() < tuning::maxBreakthrough;
  });
}

int64_t bricks() { return inventory().GetOtherItemCount(ITEM::ITEM_TYPE_LANDMARK_BRICK, -1); }

class POPUP_maptuning_popup_landmark_gacha : public POPUP_Base {
 public:
  void OnInitialized() override;

 private:
  enum class ETAB_TYPE { GACHA, SHOP, SELL };
  void UpdateTab();

  // --- draws
  void SetGachaTab();
  engine::Routine DoGacha(int32_t count);
  // Takes the items by value, because the coroutine goes on after the message that brought them
  // has been handled.
  engine::Routine CoShowGachaResult(std::array<ITEM_BASE, 10> resultItems);

  // --- packages
  void SetShopTab();
  // By value as well: the list may be filled anew while the question is open.
  engine::Routine buy(BrickPackage package);

  // --- pieces
  void bindSale();
  void SetSellTab();
  void ToggleCheckMaxBreakThroughPiece(bool isToggle);
  void SetSort(int32_t sortState);
  void SelectItem(const LandmarkPiece& piece);
  void CancelSelectItem(int64_t seq);
  // Needs at least one chosen piece, since it changes the last one.
  void setCount(int64_t count);
  void followSlider();
  void showSelection();
  engine::Routine confirmSale();
  engine::Routine SellLandMarkPiece();

  using Part = items::Part;
  using Label = Bound<widget::Label>;
  Tabs<ETAB_TYPE> tabs_{this,
                        {{ETAB_TYPE::GACHA, "tab_btn/tab_gacha", "group_landmark_gacha"},
                         {ETAB_TYPE::SHOP, "tab_btn/tab_brick_shop", "group_brickstore"},
                         {ETAB_TYPE::SELL, "tab_btn/tab_piece_sell", "group_piece_sell"}}};
  Part info_{this, "bg/icon_info"};

  Countdown remainTime_{this, "group_landmark_gacha/ITEM_LANDMARKET_GACHA/time/label_title"};
  Label drawInfo_{this, "group_landmark_gacha/ITEM_LANDMARKET_GACHA/group_banner_info/label_draw_info"};
  Bound<widget::Texture> banner_{this, "group_landmark_gacha/ITEM_LANDMARKET_GACHA/img_bg"};
  // The range gives two buttons, index 0 for one draw and index 1 for the pack. The lists of icons
  // and prices below follow the same order.
  BoundList<engine::Object> draws_{this,
                                   "group_landmark_gacha/ITEM_LANDMARKET_GACHA/draw_btn_group/{1..2}_button"};
  BoundList<widget::Texture> drawMoney_{
      this, "group_landmark_gacha/ITEM_LANDMARKET_GACHA/draw_btn_group/{1..2}_button/btn_gacha/price/ico"};
  BoundList<widget::Label> drawPrice_{
      this, "group_landmark_gacha/ITEM_LANDMARKET_GACHA/draw_btn_group/{1..2}_button/btn_gacha/price/label"};

  Label shopBricks_{this, "group_brickstore/price/label"};
  Part noPackages_{this, "group_brickstore/black_box/empty"};
  Rows<ITEM_landmarket_brickpackage_list> packages_{this, "group_brickstore/Scroll View",
                                                    "Prefab/GUI/MapTuning/ITEM_LANDMARKET_BRICKPACKAGE_LIST",
                                                    "group_brickstore/black_box/empty"};

  Label saleBricks_{this, "group_piece_sell/price/label"},
      yield_{this, "group_piece_sell/btn_sell/btn_sell/price/label"},
      current_{this, "group_piece_sell/Landmarkpiece_Sell/count/lblCur"},
      most_{this, "group_piece_sell/Landmarkpiece_Sell/count/lblMax"};
  Bound<widget::Slider> slider_{this, "group_piece_sell/Landmarkpiece_Sell/count/Slider"};
  Bound<widget::Sprite> sortArrow_{this, "group_piece_sell/btn_sort/arrow_updown"};
  Part filter_{this, "group_piece_sell/btn_able_enchant"},
      tick_{this, "group_piece_sell/btn_able_enchant/ico_check_on"}, sort_{this, "group_piece_sell/btn_sort"},
      countPanel_{this, "group_piece_sell/Landmarkpiece_Sell"},
      minus_{this, "group_piece_sell/Landmarkpiece_Sell/btn_minus"},
      plus_{this, "group_piece_sell/Landmarkpiece_Sell/btn_plus"}, sell_{this, "group_piece_sell/btn_sell"},
      dim_{this, "group_piece_sell/btn_sell/dim"};
  Rows<ITEM_landmarkpiece_list> landmarkPieces_{this, "group_piece_sell/Scroll View",
                                                "Prefab/GUI/MapTuning/ITEM_LANDMARKPIECE_LIST",
                                                "group_piece_sell/black_box/empty"};
  // The last entry is the one that slider, plus and minus change, so the order matters. A piece
  // appears at most once, known by its seq.
  std::vector<PieceChoice> sellLandmarkPieces_;
  int32_t curSortState_ = Sort::NONE;
};
const Popup<POPUP_maptuning_popup_landmark_gacha> registered{"POPUP_maptuning_popup_landmark_gacha"};
using Shop = POPUP_maptuning_popup_landmark_gacha;

void Shop::OnInitialized() {
  POPUP_Base::OnInitialized();
  InitBack();
  items::onTap(*info_, *this, [this] { open({.popupType = PopupType::MAP_TUNING_LANDMARK_GACHA_GUIDE}); });
  for (const size_t i : {0, 1})
    items::onTap(*draws_[i], *this, [this, i] { start(DoGacha(i == 0 ? 1 : packOfDraws)); });
  // Set before a tab is opened, so that the first rows already get their buy action.
  packages_.decorate = [this](ITEM_landmarket_brickpackage_list& row) {
    row.cbBuy = [this](const BrickPackage& package) { start(buy(package)); };
  };
  bindSale();

  // A season may be told again, and the pieces that are chosen for sale don't depend on it.
  on<P_GC_REFRESH_BLOCK_ENHANCE_SCHEDULE>(
      *this, [this](const P_GC_REFRESH_BLOCK_ENHANCE_SCHEDULE&) { SetGachaTab(); });
  // The result's animation runs on its own while the tab is updated at once, so tickets and draw
  // count are already right behind it.
  on<P_GC_ENHANCED_LANDMARK_BUY>(*this, [this](const P_GC_ENHANCED_LANDMARK_BUY& reply) {
    start(CoShowGachaResult(reply.items));
    UpdateTab();
  });
  on<P_GC_BUY_BRICK_MALL>(*this, [this](const auto&) { UpdateTab(); });

  listen(allMall().loaded, [this] {
    // The shop's list may arrive while another tab is open. That one is left alone, as UpdateTab
    // would drop a choice made for a sale.
    if (tabs_.isOpen(ETAB_TYPE::SHOP)) SetShopTab();
  });
  EmptyMark::of(*noPackages_).isKnown = util::knowsMalls;

  // Opening the popup is enough to mark the brick offers as seen; the shop tab need not be
  // visited.
  tuning::markAsSeen(tuning::seenOffers, tuning::brickOffers());
  // Assigned before the first open, so that the starting tab is filled too.
  tabs_.opened = [this](ETAB_TYPE) { UpdateTab(); };
  tabs_.open(ETAB_TYPE::GACHA);
}

void Shop::UpdateTab() {
  if (tabs_.isOpen(ETAB_TYPE::GACHA)) SetGachaTab();
  if (tabs_.isOpen(ETAB_TYPE::SHOP)) SetShopTab();
  // Filling this tab starts it afresh: the choice is cleared, the filter is off and the sorting is
  // ascending.
  if (tabs_.isOpen(ETAB_TYPE::SELL)) SetSellTab();
}

// --- draws

void Shop::SetGachaTab() {
  const MAPTUNING_DATA& rules = *tables().MapTuningData;
  remainTime_.until(tuning::season().endTime, [](int64_t left) {
    return text::of("box_gacha_remain_time", strings().TimeToStr(left, true));
  });
  // With a maximum of 100 and 30 draws counted so far, the text gets 70, 30 and 100.
  const int32_t waited = tuning::blocks().landMarkGachaPoint;
  drawInfo_->setText(
      text::of("pickup_remain_count", rules.maxGachaCount - waited, waited, rules.maxGachaCount));

  const int64_t tickets = inventory().GetOtherItemCount(rules.gachaTicketType, -1);
  for (const size_t i : {0, 1}) {
    const int32_t count = i == 0 ? 1 : packOfDraws;
    // A single ticket is enough for both buttons to show tickets, also when the pack needs more.
    // What must be paid on top appears only in the question that DoGacha asks.
    const int32_t money = tickets < 1 ? rules.gachaWalletType : rules.gachaTicketType;
    drawMoney_[i]->setPath(StringManager::GetTextureNameFromItemType(money, 0));
    drawPrice_[i]->setText(tickets < 1 ? strings().GetCountStringFromItemType(rules.gachaWalletType,
                                                                              rules.gachaWalletValue * count)
                                       : tuning::heldOf(tickets, count, "19FF00", "FF0D00"));
  }
  constexpr int32_t imageType = WebDataManager::ImageType::LandmarkGacha;
  // Without an image for the picked-up landmark the banner stays as it is.
  if (const auto* image = WebDataManager::instance().GetDisplayImageInfo(imageType, rules.pickUpLandMarkId))
    TextureManager::instance().SetMallImage(*image, banner_.get(), {});
}

// Tickets go first; only the missing ones are paid.
engine::Routine Shop::DoGacha(int32_t count) {
  const MAPTUNING_DATA& rules = *tables().MapTuningData;
  // With 3 tickets, a pack of 10 and a draw worth 50, used is 3 and cost is 50 * 7 = 350. With 10
  // tickets or more the cost is 0.
  const int64_t used = std::min<int64_t>(inventory().GetOtherItemCount(rules.gachaTicketType, -1), count);
  const int64_t cost = rules.gachaWalletValue * (count - used);
  // Only the part that tickets don't cover is checked against the wallet.
  if (!util::CheckWallet(rules.gachaWalletType, cost)) co_return;
  std::string price;
  // Parts of zero are left out, so the price names tickets, money or both, joined by a comma.
  for (const auto& [type, amount] : {std::pair(rules.gachaTicketType, used), {rules.gachaWalletType, cost}})
    if (amount > 0) price += (price.empty() ? "" : ", ") + amountInWords(type, amount);
  PopupInfo question{
      .popupType = PopupType::OKCANCEL,
      .message = util::withPrice(text::of("landmark_gacha_confirm_desc", used, cost, count), price),
      .arg = POPUP_common_popup_resize_yes_no::LANDMARK_GACHA{},
      .isImmediately = true};
  // Only the request is sent here; the handler in OnInitialized shows what was drawn.
  if (co_await confirm(std::move(question))) NetworkProcess::SEND_CG_ENHANCED_LANDMARK_BUY(count);
}

engine::Routine Shop::CoShowGachaResult(std::array<ITEM_BASE, 10> resultItems) {
  // One rare landmark among the items is enough for the rare scene. Entries for which no landmark
  // row is found are passed over.
  const bool isRare = std::ranges::any_of(resultItems, [](const ITEM_BASE& one) {
    const ITEM_LANDMARK* row = tuning::landmarkOf(one.itemType, one.itemInfoID);
    return row && row->grade == tuning::rare;
  });
  // The result waits for the scene to end. Without the season's screen there is no scene, and the
  // result opens at once.
  if (const auto screen = GUIMapTuning::current()) co_await screen->CoLandmarkGachaDirection(isRare);
  open({.popupType = PopupType::MAP_TUNING_LANDMARK_GACHA_RESULT, .arg = resultItems});
}

// --- packages

void Shop::SetShopTab() {
  std::vector<BrickPackage> packages;
  // A product without its own row is left out, since buy() reads the price and the item type from
  // that row.
  for (const MALL_INFO& entry : allMall().GetMallInfoList(Define::MALL_TYPE::MALL_TYPE_BRICK, 0))
    if (const auto* row = tables().BrickMallList.find(entry.productID)) packages.push_back({entry, row});
  // Compared from high to low: display orders 2 and 7 and a sold-out 9 come out as 7, 2, sold out.
  // All sold-out packages share one key, so they keep their order at the end.
  std::ranges::stable_sort(packages, std::greater(), [](const BrickPackage& one) {
    return util::isSoldOut(one.mallInfo) ? std::pair(false, 0) : std::pair(true, one.mallInfo.displayOrder);
  });
  packages_.update(std::move(packages));
  shopBricks_->setText(text::format("{0}", bricks()));
}

engine::Routine Shop::buy(BrickPackage package) {
  // Sold-out packages stay in the list and can be tapped, so the purchase has to refuse them
  // itself.
  if (util::isSoldOut(package.mallInfo)) co_return PopupManager::ShowToastID("s_expedition_buycount_over");
  const int64_t price = util::priceOf(package.mallInfo, *package.allMallInfo);
  // Tested before the question, so that the player isn't asked about something that can't be paid.
  if (bricks() < price) co_return PopupManager::ShowToastID("not_enough_brick_toast");
  if (co_await confirm(
          util::withPrice(util::buyQuestion(package.name()), package.allMallInfo->sell_ItemType, price)))
    NetworkProcess::Send_CG_BUY_BRICK_MALL(package.mallInfo.seq, package.mallInfo.productID);
}

// --- pieces

void Shop::bindSale() {
  landmarkPieces_.tapped = [this](const LandmarkPiece& piece) { SelectItem(piece); };
  landmarkPieces_.decorate = [this](ITEM_landmarkpiece_list& row) {
    // Captures the seq and not the row, which may show another piece later.
    row.cbCancelSelect = [this, seq = row.item().piece.seq] { CancelSelectItem(seq); };
    row.showChoice(sellLandmarkPieces_);
  };
  items::onTap(*filter_, *this, [this] {
    // The tick's visibility is the only place where the filter's state is kept, so the new state
    // is read from it.
    ToggleCheckMaxBreakThroughPiece(!tick_->active());
    // The filter puts in a new list, which has to be sorted again in the order that was last
    // chosen.
    SetSort(curSortState_);
  });
  items::onTap(*sort_, *this, [this] {
    SetSort(curSortState_ == Sort::GRADE_ASCENDING ? Sort::GRADE_DESCENDING : Sort::GRADE_ASCENDING);
  });
  // The step may lead out of the range; setCount() brings it back.
  for (const auto& [button, change] : {std::pair{&minus_, -1}, {&plus_, 1}})
    items::onTap(**button, *this, [this, change] {
      if (!sellLandmarkPieces_.empty()) setCount(sellLandmarkPieces_.back().count + change);
    });
  slider_->changed.set([this] { followSlider(); }, this);
  items::onTap(*sell_, *this, [this] { start(confirmSale()); });
}

void Shop::followSlider() {
  // The slider may report a change while nothing is chosen, and setCount() needs a last entry.
  if (sellLandmarkPieces_.empty()) return;
  constexpr double roundingError = 0.001;  // of the slider's float, which may lie just below a whole count
  const double count = double(slider_->value()) * double(sellLandmarkPieces_.back().most);
  // The cast cuts off the fraction. For 7 of 10 the float lies at about 0.69999999, which gives
  // 6.9999999 and would become 6; with the small addition it becomes 7.
  setCount(static_cast<int64_t>(count + roundingError));
}

void Shop::SetSellTab() {
  // This puts in the unfiltered list, so it has to come before the sorting.
  ToggleCheckMaxBreakThroughPiece(false);
  SetSort(Sort::GRADE_ASCENDING);
  saleBricks_->setText(text::format("{0}", bricks()));
}

void Shop::ToggleCheckMaxBreakThroughPiece(bool isToggle) {
  items::show(tick_, isToggle);
  // The choice goes first: the rows mark themselves by it, and a chosen piece might be missing
  // from the new list and still be sold.
  sellLandmarkPieces_.clear();
  landmarkPieces_.set(sellablePieces(isToggle));
  showSelection();
}

void Shop::SetSort(int32_t sortState) {
  curSortState_ = sortState;
  const bool isDescending = sortState == Sort::GRADE_DESCENDING;
  landmarkPieces_.sort([isDescending](const LandmarkPiece& a, const LandmarkPiece& b) {
    // Only the grade follows the direction; within a grade the higher id comes first both ways.
    // Ids 5 and 9 of grade 1 and id 3 of grade 2 give 9, 5, 3 ascending and 3, 9, 5 descending.
    if (a.family->grade != b.family->grade) return (a.family->grade > b.family->grade) == isDescending;
    return a.piece.iteminfo_ID > b.piece.iteminfo_ID;
  });
  sortArrow_->setName(sortArrow(!isDescending));
}

void Shop::SelectItem(const LandmarkPiece& piece) {
  // A new choice starts with all pieces of the stack, as both the count and its upper limit.
  PieceChoice choice{piece.piece.seq, piece.piece.value, piece.piece.value, piece.family};
  const auto known = std::ranges::find(sellLandmarkPieces_, choice.seq, &PieceChoice::seq);
  // A second tap doesn't cancel. The piece keeps its count and moves to the end, where the slider
  // acts on it. It is copied before the erase, which makes `known` invalid.
  if (known != sellLandmarkPieces_.end()) {
    choice = *known;
    sellLandmarkPieces_.erase(known);
  }
  sellLandmarkPieces_.push_back(choice);
  showSelection();
}

void Shop::CancelSelectItem(int64_t seq) {
  // When the last entry goes, the one before it becomes the one that the slider changes.
  std::erase_if(sellLandmarkPieces_, [seq](const PieceChoice& one) { return one.seq == seq; });
  showSelection();
}

void Shop::setCount(int64_t count) {
  PieceChoice& latest = sellLandmarkPieces_.back();
  // At least one piece stays chosen, also with the slider at its left end; only CancelSelectItem
  // takes a piece out. `most` must be 1 or more for the range to be valid.
  latest.count = std::clamp<int64_t>(count, 1, latest.most);
  showSelection();
}

void Shop::showSelection() {
  items::show(countPanel_, !sellLandmarkPieces_.empty());
  items::show(dim_, sellLandmarkPieces_.empty());
  if (!sellLandmarkPieces_.empty()) {
    const PieceChoice& latest = sellLandmarkPieces_.back();
    // Set back from the whole count, so the handle moves in steps: 0.68 of 10 pieces becomes 6,
    // and the slider goes to 0.6.
    slider_->setValue(float(latest.count) / float(latest.most), false);
    current_->setText(text::format("{0}", latest.count));
    most_->setText(text::format("{0}", latest.most));
  }
  // The rows draw their marks from the list of choices, so they are refreshed after each change to
  // it.
  landmarkPieces_.refresh();
  // The yield is for everything that is chosen, while the numbers above are for the last choice
  // alone.
  yield_->setText(text::format("{0}", bricksFor(sellLandmarkPieces_)));
}

engine::Routine Shop::confirmSale() {
  if (sellLandmarkPieces_.empty()) co_return PopupManager::ShowToastID("toast_first_select_piece_please");
  std::array<int32_t, 3> kinds{};  // by grade
  bool isNeeded = false;
  for (const PieceChoice& one : sellLandmarkPieces_) {
    const int32_t grade = one.family->grade;
    // Counts entries and not pieces: five pieces of one rare stack add 1. The test also keeps the
    // index inside the array. Other grades aren't named in the question, but their bricks are in
    // its total.
    if (grade == tuning::uncommon || grade == tuning::rare) ++kinds[grade];
    // One needed type turns the whole question into the caution. Once that is so, the inventory
    // isn't searched again.
    isNeeded = isNeeded || needsPieces(one.family->type);
  }
  const char* question = isNeeded ? "landmark_piece_sell_caution" : "landmark_piece_sell_normal";
  if (co_await confirm(
          text::of(question, kinds[tuning::uncommon], kinds[tuning::rare], bricksFor(sellLandmarkPieces_))))
    start(SellLandMarkPiece());
}

// Sells as many pieces at a time as a request takes. A refusal ends this. When some were sold before it, the
// list is made anew, and nothing is chosen in it.
engine::Routine Shop::SellLandMarkPiece() {
  bool hasSold = false;
  while (!sellLandmarkPieces_.empty()) {
    // Made anew in each round, so unused places hold 0 and nothing from the round before. With 23
    // choices the requests carry 10, 10 and 3.
    std::array<int64_t, 10> itemSeq{}, itemCnt{};
    for (size_t i = 0; i < std::min(itemSeq.size(), sellLandmarkPieces_.size()); ++i) {
      itemSeq[i] = sellLandmarkPieces_[i].seq;
      itemCnt[i] = sellLandmarkPieces_[i].count;
    }
    const auto sent = NetworkProcess::SEND_CG_ENHANCED_LANDMARK_PIECE_SELL(itemSeq, itemCnt);
    // The next batch is sent only after this one was answered, so a refusal leaves the rest
    // unsent.
    if (!co_await reply<P_GC_ENHANCED_LANDMARK_PIECE_SELL>(sent)) break;
    hasSold = true;
    // Removed by seq and not by position, as taps during the wait may have changed the order. This
    // also brings the loop to its end.
    std::erase_if(sellLandmarkPieces_, [&](const PieceChoice& one) {
      return std::ranges::find(itemSeq, one.seq) != itemSeq.end();
    });
  }
  // When the very first request fails, the choice stays as it is and the player can try again.
  if (hasSold) UpdateTab();
}

}  // namespace
