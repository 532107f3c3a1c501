/*
 * Decides, for a given step of the equipment screen, which pieces are listed, which taps are
 * refused and how the list is ordered. The answers depend on the state and the chosen pieces held
 * in GoodsStep, together with the tables and the progress of tutorials. Listing and tapping are
 * separate questions: a piece can be offered and still be refused with a message when it is
 * tapped. Sorting builds one key of numbers for each piece, in which tutorials outrank the
 * player's own choice of order.
 */
#include "collection/goods/goods_list.h"

#include "app/application.h"
#include "app/lesson_states.h"
#include "collection/shared/list_order.h"
#include "collection/shared/sort_by_key.h"
#include "data/records/define.h"
#include "data/records/rows_attendance.h"
#include "data/records/rows_guide.h"
#include "data/records/rows_mastery.h"
#include "data/settings/global_so.h"
#include "data/tables/data_manager.h"
#include "data/tables/ui_define.h"
#include "rules/held_items.h"

namespace {

using enum GOODS_STATE;
using Flag = Define::GOODS_EQUIP_FLAG;

bool isFree(const Goods& goods) { return !goods._isLock() && !goods.IsEquipped(); }

// A piece with a time limit qualifies only while its experience is not full and IsTermLimitTime()
// holds; for other pieces full experience is no obstacle here.
bool canBeImproved(const Goods& goods) {
  if (goods._equipFlag() != Flag::EQUIP || goods.IsMaxGrade() || goods.IsTrialTime()) return false;
  return !goods.IsTermLimitGoods() || (!goods.IsMaxExp() && goods.IsTermLimitTime());
}

// A name kit fits a piece that has no edition yet and can take the seal. For other kits the target
// itself decides.
bool isKitFor(const Goods& target, const Goods& kit) {
  return kit._equipFlag() == Flag::EDITION_NAME_KIT ? !target.IsEdition() && takesNameSeal(target)
                                                    : target.IsFixedSmeltKit(kit);
}

// A piece listed by id in the fixed table feeds at any experience. Others must be at full
// experience and must not be kits.
bool feedsTranscendence(const Goods& goods) {
  if (!goods.IsTranscendMaterial()) return false;
  return tables()._goodsTranscendFixConsumeMap.contains(goods._id()) ||
         (goods.IsMaxExp() && goods._equipFlag() != Flag::KIT);
}

bool hasOpenMastery(const Goods& goods) {
  return std::ranges::count(tables().GetOpenMasteryTable(Define::MASTERY_TYPE::GOODS), goods._type(),
                            &MASTERY_INFO::_itemType) > 0;
}

// The piece that a tutorial wants tapped stands first.
struct TutorialOrder {
  // The lesson states are read once for each sort, so the ranks cannot change between two pieces.
  // The draw lesson goes first: the lent piece is looked for only when that one is not unfinished.
  TutorialOrder() {
    if (!IsGuideTutorialInProcess()) return;
    constexpr const char* draw = "tutorial_goods_gacha";
    if (isUnfinished(draw))
      drawnId = tables().GetTutorial(draw)->rewardItemInfo.reward_iteminfoID;
    else
      dummyFirst = isUnfinished("tutorial_goods_enchant");
    grownFirst = isUnfinished("tutorial_goods_smelt");
  }
  // A lesson without a recorded state does not count as unfinished.
  static bool isUnfinished(std::string_view lesson) {
    const int32_t* state = lessonState(lesson);
    return state && *state != Define::TUTORIAL_STATE::TUTORIAL_STATE_SUCCESS;
  }
  // Lower ranks stand nearer the front. A wanted piece with full experience gets -3, a wanted one
  // without it -2, an unwanted one with full experience -1 while the smelting lesson is open, and
  // the rest 0.
  int64_t rank(const Goods& goods) const {
    const bool isWanted = drawnId ? goods._id() == *drawnId : dummyFirst && goods._seq() == taughtGoodsSeq;
    return -(2 * isWanted + (grownFirst && goods.IsMaxExp()));
  }
  std::optional<int32_t> drawnId;
  bool dummyFirst = false, grownFirst = false;
};

}  // namespace

// Materials must be neither locked nor worn, nor be the piece being worked on. The steps that
// choose a piece to improve do list locked and worn ones.
bool GoodsStep::offers(const Goods& goods) const {
  const auto isSpare = [&] { return isFree(goods) && !goods.Equals(_selectGoods.get()); };
  const auto isMaterial = [&] { return isSpare() && goods._equipFlag() != Flag::EDITION_NAME_KIT; };
  const auto breaksDown = [&] {
    return isFree(goods) && goods._equipFlag() != Flag::KIT && goods._star() >= topStars;
  };
  switch (state) {
    case ENCHANT_SELECT:
      return canBeImproved(goods);
    case ENCHANT_SELECT_MATERIAL:
      return isMaterial();
    case SELL:
      // The first piece chosen fixes the currency; until then pieces of different currencies are
      // listed together.
      return isMaterial() && (!sellCurrency || goods._sellPriceType() == *sellCurrency);
    case SMELT:
      // Without a chosen piece no kit is offered; this test also guards the dereference at the end
      // of the condition.
      return _selectGoods && isSpare() && !goods.Equals(_selectSmeltGoodsKit.get()) &&
             !goods.IsTermLimitGoods() && isKitFor(*_selectGoods, goods);
    case TRANSCEND_SELECT:
      // canBeImproved() accepts a piece with a time limit only below full experience, so asking
      // for full experience as well leaves all such pieces out.
      return goods._star() >= topStars && canBeImproved(goods) && goods.IsMaxExp();
    case TRANSCEND:
    case TRANSCEND_FULL:
      return isMaterial() && feedsTranscendence(goods) && !goods.IsTermLimitGoods();
    case IMPRINT_SELECT:
      return goods._equipFlag() == Flag::EQUIP && goods.CanImprint();
    case DECOMPOSITION:
      return breaksDown() && goods._itemGoods()->trialTime <= 0 && hasOpenMastery(goods);
    case DECOMPOSITION_DETAIL:
      return breaksDown() && goods._type() == _selectGoodsType;
    default:
      return true;
  }
}

bool GoodsStep::IsCheckedTrial() const {
  // The steps named here keep pieces on trial. A state added to the enum leaves them out unless it
  // is added to this list.
  return !isAnyOf(state, NONE, EQUIP, EQUIP_LOCK, EQUIP_SELECT, ENCHANT_SELECT_MATERIAL, SELL);
}

bool GoodsStep::CanStateBanLock(const Goods& goods) const {
  // While choosing what to enchant, a piece that can already be smelted is not refused for being
  // held.
  return state == ENCHANT_SELECT ? !goods.CanSmelt()
                                 : !isAnyOf(state, EQUIP, TRANSCEND_SELECT, IMPRINT_SELECT);
}

// The first reason found is the one shown, so being held or away comes before the reasons that
// belong to one step.
Refusal GoodsStep::whyNotTap(const Goods& goods) const {
  if (Refusal held = CanStateBanLock(goods) ? whyHeld(goods) : ExtensionDefine::whyAway(goods._userItemGoods))
    return held;
  // At full experience the tap is about smelting, which uses the piece up; hence lock, wearing and
  // time limit matter now, though they did not while it was still gaining experience.
  if (state == ENCHANT_SELECT && goods.IsMaxExp()) {
    if (goods._isLock()) return Refusal::toast("s_goods_enchant_lock");
    if (goods.IsEquipped()) return Refusal::toast("s_goods_enchant_equip");
    if (goods.CanSmelt() && goods.IsTermLimitGoods()) return Refusal::toast("s_goods_term_smelt");
  }
  if (isAnyOf(state, TRANSCEND_SELECT, TRANSCEND) && goods.IsTermLimitGoods())
    return Refusal::toast("s_goods_term_trancend");
  return {};
}

// The key is compared from left to right, so an entry counts only when all those before it are
// equal.
void GoodsStep::sort(GoodsList& list, int32_t order, bool enchantKitsFirst) const {
  const bool equipping = isAnyOf(state, EQUIP, EQUIP_LOCK, EQUIP_SELECT);
  const bool bansCount =
      !equipping && !isAnyOf(state, TRANSCEND_SELECT, TRANSCEND, TRANSCEND_FULL, IMPRINT_SELECT);
  const bool kitsFirst = enchantKitsFirst && !IsGuideTutorialInProcess();
  const bool byAge = collection::isByAge(order);
  const int64_t way = collection::directionOf(order);
  // Sorting by age sets this factor to 0, which makes the entries for grade, edition and
  // experience equal for all pieces and leaves the decision to the serial number.
  const int64_t grades = byAge ? 0 : way;
  const TutorialOrder tutorial;
  collection::sortByKey(list, [&](const GoodsPtr& piece) {
    const Goods& goods = *piece;
    const USER_ITEM_GOODS& record = goods._userItemGoods;
    const int32_t slot = goods.GetEquipSlotIndex();
    // Worn pieces go last while equipping and first in the other steps, because the comparison
    // yields 0 for the group in front. Enchanting kits, when asked for, are led by the highest id:
    // -20004 comes before -20000, and other pieces have 0.
    return std::array<int64_t, 15>{-int64_t(goods._tutorialOrder),
                                   tutorial.rank(goods),
                                   kitsFirst && isEnchantKit(goods) ? -goods._id() : 0,
                                   (slot >= 0) == equipping,
                                   slot,
                                   bansCount && ExtensionDefine::IsBanLock(record),
                                   record.expeditionLock,
                                   bansCount && ExtensionDefine::IsRaidBan(record),
                                   grades * goods.ImprintLevel(),
                                   grades * goods._transcendGrade(),
                                   grades * goods._grade(),
                                   grades * goods._edition(),
                                   grades * std::max<int64_t>(goods._exp(), 0),
                                   byAge ? 0 : goods._type(),
                                   byAge ? way * goods._seq() : goods._seq()};
  });
}

Refusal whyBanned(const Goods& goods) { return ExtensionDefine::whyBanned(goods._userItemGoods); }

Refusal whyHeld(const Goods& goods) { return ExtensionDefine::whyHeld(goods._userItemGoods); }

bool isEnchantKit(const Goods& goods) {
  constexpr int32_t first = 20000, last = 20004;  // ids in the catalogue
  return first <= goods._id() && goods._id() <= last;
}

// The grade limit itself is enough, and a negative edition rules the piece out whatever its grade.
bool takesNameSeal(const Goods& goods) {
  return goods._grade() >= util::LoadSo<GlobalSo>().editionGoodsGradeLimit && goods._edition() >= 0;
}
