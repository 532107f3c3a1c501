// The rows of the landmark shop's lists, and the popup that shows what was drawn.
#include "commerce/shared/mall_rules.h"
#include "data/records/define.h"
#include "data/records/rows_mall.h"
#include "data/records/rows_map_tuning.h"
#include "data/tables/data_manager.h"
#include "engine/assets.h"
#include "items/icons/alltype_icon.h"
#include "items/item_info.h"
#include "items/mall_price.h"
#include "items/owned/inventory.h"
#include "text/string_manager.h"
#include "tuning/map/gacha_popup.h"
#include "tuning/map/landmark_look.h"
#include "tuning/map/tuning_state.h"
#include "ui/awaited_motions.h"
#include "ui/kit.h"
#include "widgets/grid.h"
#include "widgets/sprite.h"
#include "widgets/texture.h"

using ITEM = Define::ITEM_TYPE;

namespace {

const TemplateClass<ITEM_landmarket_brickpackage_list> packageRow{"ITEM_landmarket_brickpackage_list",
                                                                  "ITEM_LANDMARKET_BRICKPACKAGE_LIST"};
const TemplateClass<ITEM_landmarkpiece_list> pieceRow{"ITEM_landmarkpiece_list", "ITEM_LANDMARKPIECE_LIST"};

}  // namespace

// --- packages

std::string BrickPackage::name() const {
  return StringManager::GetDisplayString(allMallInfo->nameIndex.view(), allMallInfo->rewardItemInfo);
}

void ITEM_landmarket_brickpackage_list::Show(const BrickPackage& package) {
  const ALL_MALL_INFO& row = *package.allMallInfo;
  // In this mall's rows `lp_limit` holds the prices before the sale.
  const int64_t price = util::priceOf(package.mallInfo, row),
                before = row.lp_limit[util::purchaseIndex(package.mallInfo)];
  name_->setText(package.name());
  ITEM_alltype_icon::at(*icon_).Initialize(row.rewardItemInfo);
  showGrade(row.rewardItemInfo);
  const bool isLimited = package.mallInfo.buyLimit > 0;
  items::show(counter_, isLimited);
  items::show(limit_, util::isSoldOut(package.mallInfo));
  if (isLimited)
    count_->setText(text::format("[ffd235]{0}[-]/{1}", allMall().userInfo(package.mallInfo).buyCount,
                                 package.mallInfo.buyLimit));
  items::show(sale_, before > 0);
  if (before > 0) {
    before_->setText(text::format("{0}", before));
    saved_->setText(text::format("{0}%", std::max(util::discountPercent(before, price), 0)));
  }
  money_->setPath(StringManager::GetTextureNameFromItemType(row.sell_ItemType, 0));
  price_->setText(text::format("{0}", price));
  items::onTap(*buy_, *this, [this] {
    if (cbBuy) cbBuy(item());
  });
}

void ITEM_landmarket_brickpackage_list::showGrade(const REWARD_ITEM_INFO& reward) {
  const ITEM_LANDMARK* row = tuning::landmarkOf(reward.reward_ItemType, reward.reward_iteminfoID);
  items::show(uncommon_, row && row->grade == tuning::uncommon);
  items::show(rare_, row && row->grade == tuning::rare);
}

// --- pieces

void ITEM_landmarkpiece_list::Show(const LandmarkPiece& one) {
  items::show(uncommon_, one.family->grade == tuning::uncommon);
  items::show(rare_, one.family->grade == tuning::rare);
  tuning::showPicture(*icon_, *one.family);
  name_->setText(strings().GetItemTypeString(ITEM::ITEM_TYPE_LANDMARK_PIECE, one.piece.iteminfo_ID));
  items::onTap(*cancelTouch_, *this, [this] {
    if (cbCancelSelect) cbCancelSelect();
  });
}

void ITEM_landmarkpiece_list::showChoice(const std::vector<PieceChoice>& choices) {
  const auto own = std::ranges::find(choices, item().piece.seq, &PieceChoice::seq);
  const bool isChosen = own != choices.end(), isLatest = isChosen && std::next(own) == choices.end();
  count_->setText(text::format("{0}/{1}", isChosen ? own->count : item().piece.value, item().piece.value));
  items::show(selected_, isChosen);
  items::show(latest_, isLatest);
  items::show(cancel_, isChosen);
}

std::vector<LandmarkPiece> sellablePieces(bool beyondNeed) {
  std::map<int32_t, int32_t> steps;  // by landmark type: the breakthroughs of the player's own
  for (const auto& [seq, owned] : inventory()._landMarkItemList)
    if (const auto* row = tables().ItemLandmarks.find(owned.iteminfo_ID))
      steps[row->type] = std::max(steps[row->type], owned.breakthrough_level());
  std::vector<LandmarkPiece> pieces;
  for (const OtherItem* held : inventory().GetOtherItemList(ITEM::ITEM_TYPE_LANDMARK_PIECE)) {
    LandmarkPiece one{*held, ITEM_LANDMARK::firstOfType(held->iteminfo_ID)};
    if (!one.family) continue;
    if (beyondNeed)
      if (const auto* row = tables().LandmarkBreakThroughExpInfo.find(one.family->grade))
        for (size_t step = steps[one.family->type]; step < row->exps.size(); ++step)
          one.piece.value -= row->exps[step];
    if (one.piece.value > 0) pieces.push_back(one);
  }
  return pieces;
}

int64_t bricksFor(const std::vector<PieceChoice>& choices) {
  int64_t sum = 0;
  for (const PieceChoice& one : choices)
    if (const auto* row = tables().LandmarkPieceSellData.find(one.family->grade))
      sum += row->_brickPerGrade * one.count;
  return sum;
}

// --- what was drawn

namespace {

class ITEM_landmarket_gacha_list : public engine::Component {
 public:
  void Initialize(const ITEM_BASE& gachaItem);

 private:
  void showLandmark(const ITEM_LANDMARK& row);
  engine::Routine turnInto(ITEM_BASE piece);

  using Part = items::Part;
  Part uncommon_{this, "Anchor/ItemInfo_Uncommon"}, rare_{this, "Anchor/ItemInfo_Rare"},
      materials_{this, "Anchor/ItemInfo_Materials"}, landmark_{this, "Anchor/landmark"},
      pieceFrame_{this, "Anchor/landmark/piece_bg"};
  std::array<Part, 3> touches_{{{this, "Anchor/ItemInfo_Uncommon/BG"},
                                {this, "Anchor/ItemInfo_Rare/BG"},
                                {this, "Anchor/ItemInfo_Materials/BG"}}};
  Bound<widget::Sprite> picture_{this, "Anchor/landmark/ico"};
  Bound<widget::Texture> itemIcon_{this, "Anchor/itemIcon"};
  Bound<widget::Label> uncommonName_{this, "Anchor/ItemInfo_Uncommon/level/Label"},
      rareName_{this, "Anchor/ItemInfo_Rare/level/Label"},
      count_{this, "Anchor/ItemInfo_Materials/count/Label"},
      name_{this, "Anchor/ItemInfo_Materials/ItemName/lblItemName"};
};
const TemplateClass<ITEM_landmarket_gacha_list> drawnRow{"ITEM_landmarket_gacha_list",
                                                         "ITEM_LANDMARKET_GACHA_LIST"};

void ITEM_landmarket_gacha_list::Initialize(const ITEM_BASE& gachaItem) {
  count_->setText(text::format("x{0}", gachaItem.itemValue));
  for (const auto& touch : touches_)
    items::onTap(*touch, *this,
                 [gachaItem] { util::ShowPopupItemGetInfo(gachaItem.itemType, gachaItem.itemInfoID, 0, 1); });
  items::hide(uncommon_, rare_, landmark_, pieceFrame_);
  items::show(materials_, true);
  itemIcon_->object().setActive(false);
  if (const ITEM_LANDMARK* row = tuning::landmarkOf(gachaItem.itemType, gachaItem.itemInfoID)) {
    showLandmark(*row);
    if (gachaItem.itemType == ITEM::ITEM_TYPE_LANDMARK_PIECE) start(turnInto(gachaItem));
    return;
  }
  name_->setText(strings().GetItemTypeString(gachaItem.itemType, gachaItem.itemInfoID));
  itemIcon_->object().setActive(true);
  itemIcon_->setPath(StringManager::GetTextureNameFromItemType(gachaItem.itemType, gachaItem.itemInfoID));
}

void ITEM_landmarket_gacha_list::showLandmark(const ITEM_LANDMARK& row) {
  items::hide(materials_);
  items::show(uncommon_, row.grade == tuning::uncommon);
  items::show(rare_, row.grade == tuning::rare);
  items::show(landmark_, true);
  for (const auto* label : {&uncommonName_, &rareName_}) (*label)->setText(text::of(row.nameIndex.view()));
  tuning::showPicture(*picture_, row);
}

// A player who owns the landmark already gets a piece of it instead.
engine::Routine ITEM_landmarket_gacha_list::turnInto(ITEM_BASE piece) {
  const engine::Ref<engine::Object> own = object();
  co_await util::WaitAnimation(own, "ITEM_LANDMARKET_GACHA_LIST_CHANGE_IN");
  items::show(pieceFrame_, true);
  for (const auto* label : {&uncommonName_, &rareName_})
    (*label)->setText(strings().GetItemCountString(piece.itemType, piece.itemValue, piece.itemInfoID, true));
  co_await util::WaitAnimation(own, "ITEM_LANDMARKET_GACHA_LIST_CHANGE_OUT");
}

class POPUP_maptuning_popup_landmark_gacha_result : public PopupWith<std::array<ITEM_BASE, 10>> {
 public:
  void OnInitialized() override {
    PopupWith::OnInitialized();
    InitBack([this] { Close(); }, "result_popup/btn_confirm");
    for (const ITEM_BASE& one : arg()) {
      if (one.itemType == 0) continue;
      const auto row =
          engine::assets::instantiate("Prefab/GUI/MapTuning/ITEM_LANDMARKET_GACHA_LIST", &grid_->object());
      if (row) row->getOrAdd<ITEM_landmarket_gacha_list>().Initialize(one);
    }
    grid_->reposition();
  }

 private:
  Bound<widget::Grid> grid_{this, "result_popup/Grid"};
};
const Popup<POPUP_maptuning_popup_landmark_gacha_result> result{
    "POPUP_maptuning_popup_landmark_gacha_result"};

}  // namespace
