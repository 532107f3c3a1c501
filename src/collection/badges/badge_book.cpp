// The book of badges: a page for each group, the rewards of the group and of the whole collection, and the
// buttons that draw badges and give them to friends.
#include <cmath>

#include "collection/badges/badge_reward_button.h"
#include "collection/badges/badge_rows.h"
#include "collection/badges/badge_tip.h"
#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/tables/data_manager.h"
#include "engine/log.h"
#include "items/owned/badges.h"
#include "items/owned/mailbox.h"
#include "items/purchase_dialogs.h"
#include "items/wallet_checks.h"
#include "net/messages/badges.h"
#include "text/icon_texts.h"
#include "text/string_manager.h"
#include "ui/guide_popup.h"
#include "ui/kit.h"
#include "ui/news.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/presentation.h"
#include "ui/replies.h"
#include "widgets/progress_bar.h"

namespace {

using enum Define::ITEM_TYPE::Type;

// --- a badge

class Item_Badge : public engine::Component {
 public:
  void Refresh(const BADGE_INFO* badgeInfo, bool isNew);
  // Shows one copy less than there are, until the animation of a draw adds the new one.
  void UpdateDirectionCountPre() { showCount(spares() - 1); }
  engine::Routine playDrawn();
  const BADGE_INFO* row() const { return badgeInfo_; }

 private:
  int32_t spares() const { return badgeInfo_ ? badges().quantityOf(badgeInfo_->id) - 1 : 0; }
  void showCount(int32_t count) {
    count_->setActive(count > 0);
    countML_->setText(text::of("badge_spares", count));
  }
  void OnClick_ItemBadge();

  items::Part goOn_{this, "on"}, onEffectGo_{this, "on/effect"}, goOff_{this, "off"}, count_{this, "num"},
      numEffectGo_{this, "num_effect"}, newGo_{this, "new"};
  Bound<widget::Texture> onIconTexture_{this, "on/img_badge"}, offIconTexture_{this, "off/img_badge"};
  Bound<widget::Label> countML_{this, "num/label"};
  const BADGE_INFO* badgeInfo_ = nullptr;
};
const TemplateClass<Item_Badge> cell{"Item_Badge", "ITEM_BADGE"};

void Item_Badge::Refresh(const BADGE_INFO* badgeInfo, bool isNew) {
  badgeInfo_ = badgeInfo;
  object().setActive(badgeInfo != nullptr);
  if (!badgeInfo) return;
  const bool isOwned = badges().IsExistBadge(badgeInfo->id);
  items::hide(numEffectGo_, onEffectGo_);
  goOn_->setActive(isOwned);
  goOff_->setActive(!isOwned);
  (isOwned ? onIconTexture_ : offIconTexture_)->setPath(pictureOf(*badgeInfo));
  newGo_->setActive(isOwned && isNew);
  showCount(spares());
  items::onTap(object(), *this, [this] { OnClick_ItemBadge(); });
}

engine::Routine Item_Badge::playDrawn() {
  const bool isFirst = spares() < 1;
  if (!isFirst) UpdateDirectionCountPre();
  co_await playHeld(object(), isFirst ? "ani_badge_reward" : "ani_badge_reward_re");
  showCount(spares());
}

// A tap on the badge whose tip is open closes that tip, and must not open it again.
void Item_Badge::OnClick_ItemBadge() {
  if (!badges().IsExistBadge(badgeInfo_->id)) return PopupManager::ShowToastID("non_badge_alert");
  if (POPUP_badge_popup_desc::takeClosedCell() == &object()) return;
  PopupManager::ShowPopupEx(
      {.popupType = PopupType::BADGE_DESC, .arg = BadgeDescArg{object(), badgeInfo_}, .isLock = false});
}

// --- a group's tab

class GroupTab {
 public:
  GroupTab(engine::Component* book, int number)
      : tab_{book, "badge_group_list/btn" + std::to_string(number)},
        count_{book, "badge_group_list/btn" + std::to_string(number) + "/num_count"},
        line_{book, "badge_group_list/btn" + std::to_string(number) + "/select_line"},
        new_{book, "badge_group_list/btn" + std::to_string(number) + "/new"} {}

  void bind(const engine::Component& owner, int32_t group, std::function<void(int32_t)> click) {
    group_ = group;
    tab_->setActive(group > 0);
    new_->setActive(false);
    items::onTap(*tab_, owner, [group, click] { click(group); });
  }
  void Refresh(bool isSelected) const {
    if (group_ == 0) return;
    const std::vector<Badge::Group> groups = badges().groups();
    if (const auto own = std::ranges::find(groups, group_, &Badge::Group::number); own != groups.end())
      count_->setText(text::of("badge_group_count", own->owned, own->size));
    line_->setActive(isSelected);
    if (isSelected) new_->setActive(false);
  }
  void Refresh_New() const { new_->setActive(!line_->active()); }
  int32_t group() const { return group_; }

 private:
  items::Part tab_;
  Bound<widget::Label> count_;
  items::Part line_, new_;
  int32_t group_ = 0;
};

// --- the book

BadgeRewardButton::Paths rewardPaths(const std::string& button) {
  return {button + "/icon", button + "/ico_stamp", button + "/eff_reward", button + "/num"};
}

class POPUP_common_popup_badge : public POPUP_Base {
 public:
  void OnInitialized() override;
  void update() override { POPUP_badge_popup_desc::forgetEndedTouch(); }

 private:
  void noteKnown();
  void Refresh();
  void RefreshGroupBtn();
  void RefreshItemBadge();
  void RefreshGachaBtn();
  void RefreshGiveBtn();
  void RefreshProgress();

  static const BADGE_GACHA_INFO* priceIn(int32_t itemType) {
    return data::firstWhere(tables()._badgeGachaInfoList,
                            [=](const BADGE_GACHA_INFO& row) { return row.gacha_type == itemType; });
  }
  static bool HasBadgeTicket() {
    const BADGE_GACHA_INFO* price = priceIn(ITEM_TYPE_BADGE_GACHA_TICKET);
    return price && badges().ticketCount() >= price->gacha_value;
  }
  static int32_t GetGachaItemType() {
    return HasBadgeTicket() ? ITEM_TYPE_BADGE_GACHA_TICKET : ITEM_TYPE_CASH;
  }
  static const BADGE_REWARD_INFO* finalReward() {
    const auto& rows = tables()._badgeRewardInfoList;
    return rows.empty() ? nullptr : &rows[std::ssize(rows) - 1];
  }
  bool IsNew(int32_t badgeId) const;  // since the book was opened

  void select(int32_t group);
  engine::Routine OnClick_Gacha();
  void OnClick_Give();
  void showDrawn(const BADGE::USER_BADGE& badge);
  void showGroupReward() const;
  void showReward(int32_t index);
  engine::Ref<Item_Badge> cellOf(int32_t badgeId) const;
  void leave();

  std::map<int32_t, int32_t> before_;  // copies of each badge as the book was opened
  int32_t eSelectedGroupID_ = 1;

  items::Part goGuidBtn_{this, "btn_info"}, rewardProgressBarThumbGo_{this, "mileage/progress/thumb"},
      goGachaBtn_{this, "btn_gacha"}, goGachaBtnNew_{this, "btn_gacha/new"},
      notice_{this, "btn_gacha/notice/Label"}, goGiveBtn_{this, "btn_give"},
      goGiveBtnNew_{this, "btn_give/new"}, goGiveBtnLock_{this, "btn_give/lock"},
      goGiveBtnUnlockNotice_{this, "btn_give/unlocknotice"}, rewards_{this, "btn_reward_list"};
  Countdown remain_{this, "count/lb_count"};
  Bound<widget::ProgressBar> rewardProgressBar_{this, "mileage/progress"};
  Bound<widget::Label> percent_{this, "mileage/progress/num_count"},
      gachaPriceML_{this, "btn_gacha/lblPrice"}, goGiveBtnLockNoticeML_{this, "btn_give/lock/notice/Label"};
  Bound<widget::Texture> gachaIconTexture_{this, "btn_gacha/ico_flour"};
  BoundList<engine::Object> cells_{this, "badge/list/grid/Item_Badge_{1..12}"};
  std::array<GroupTab, 4> groupBtns_{{{this, 1}, {this, 2}, {this, 3}, {this, 4}}};
  BadgeRewardButton groupRewardBtn_{this, rewardPaths("badge/reward/btn_reward")},
      finalRewardBtn_{this, rewardPaths("mileage/reward/btn_reward")};
};
const Popup<POPUP_common_popup_badge> book{"POPUP_common_popup_badge"};
using Book = POPUP_common_popup_badge;

void Book::OnInitialized() {
  POPUP_Base::OnInitialized();
  noteKnown();
  InitBack([this] { leave(); });

  const std::vector<Badge::Group> groups = badges().groups();
  if (groups.size() > groupBtns_.size()) engine::logError("The badge book has too few tabs for all groups");
  for (size_t i = 0; i < groupBtns_.size(); ++i)
    groupBtns_[i].bind(*this, i < groups.size() ? groups[i].number : 0,
                       [this](int32_t group) { select(group); });
  if (!groups.empty()) eSelectedGroupID_ = groups.front().number;

  items::onTap(*goGachaBtn_, *this, [this] { start(OnClick_Gacha()); });
  items::onTap(*goGiveBtn_, *this, [this] { OnClick_Give(); });
  items::onTap(*rewards_, *this, [this] {
    openChild({.popupType = PopupType::BADGE_REWARD, .endAniOkAction = [this] { Refresh(); }});
  });
  for (const items::Part* guide : {&goGuidBtn_, &notice_})
    items::onTap(**guide, *this, [this] { openChild({.popupType = PopupType::BADGE_GUIDE}); });

  on<P_GC_USE_BADGE_TICKET>(*this,
                            [this](const P_GC_USE_BADGE_TICKET& reply) { showDrawn(reply.user_badge); });
  // While the list of rewards is open, that shows the new reward, and not the book.
  on<P_GC_BADGE_REWARD>(*this, [this](const P_GC_BADGE_REWARD& reply) {
    if (!PopupManager::GetPopupRoot(PopupType::BADGE_REWARD)) showReward(reply.reward_index);
  });
  on<P_GC_USER_BADGE_DATA>(*this, [this](const P_GC_USER_BADGE_DATA&) {
    noteKnown();
    Refresh();
  });
  listen(mailbox().changed, [this] { RefreshGiveBtn(); });
  on<P_GC_BADGE_GIFT_APPROVE>(*this, [this](const P_GC_BADGE_GIFT_APPROVE&) { RefreshGiveBtn(); });
  Refresh();
}

void Book::noteKnown() {
  before_.clear();
  for (const auto& [id, badge] : badges().all()) before_[id] = badge.quantity;
  badges().SaveNew();
}

void Book::leave() {
  if (const auto done = _PopupInfo.okAction) done();
  Close();
}

bool Book::IsNew(int32_t badgeId) const {
  const auto known = before_.find(badgeId);
  return known == before_.end() || known->second < badges().quantityOf(badgeId);
}

void Book::select(int32_t group) {
  eSelectedGroupID_ = group;
  RefreshGroupBtn();
  RefreshItemBadge();
  showGroupReward();
}

void Book::showGroupReward() const {
  if (const BADGE_REWARD_INFO* row = badgeRewardRow(eSelectedGroupID_)) groupRewardBtn_.show(*row);
}

void Book::Refresh() {
  RefreshGroupBtn();
  RefreshItemBadge();
  showGroupReward();
  RefreshGachaBtn();
  RefreshGiveBtn();
  RefreshProgress();
  const BADGE_CONFIG_INFO* season = tables().GetBadgeConfigInfo();
  remain_.until(
      season ? TimeManager::ToUTCTime(season->end_date) : 0,
      [](int64_t left) { return text::of("badge_remain", strings().TimeToStr(left, true)); },
      [this] {
        PopupManager::ShowToastID("end_event_alert_desc");
        leave();
      });
}

void Book::RefreshGroupBtn() {
  for (const GroupTab& tab : groupBtns_) tab.Refresh(tab.group() == eSelectedGroupID_);
}

// Two rows of three, or three rows of four that are smaller.
void Book::RefreshItemBadge() {
  constexpr float width = 156, height = 154;
  const bool isLarge = std::ranges::none_of(tables()._badgeInfoList, [this](const BADGE_INFO& badge) {
    return badge.Group() == eSelectedGroupID_ && badge.Index() > 6;
  });
  const int columns = isLarge ? 3 : 4, rows = isLarge ? 2 : 3;
  const float scale = 2.f / float(rows);
  for (size_t i = 0; i < cells_.size(); ++i) {
    const float column = float(int(i) % columns) - float(columns - 1) / 2,
                line = float(int(i) / columns) - float(rows - 1) / 2;
    cells_[i]->setPosition({column * width * scale, -line * height * scale, 0});
    cells_[i]->setScale({scale, scale, 1});
    const BADGE_INFO* row = data::firstWhere(tables()._badgeInfoList, [&](const BADGE_INFO& one) {
      return one.Group() == eSelectedGroupID_ && one.Index() == int(i) + 1;
    });
    cells_[i]->getOrAdd<Item_Badge>().Refresh(row, row && IsNew(row->id));
  }
}

// Shows the number of tickets or, with too few of them, the price of a draw.
void Book::RefreshGachaBtn() {
  const int32_t type = GetGachaItemType();
  if (const BADGE_GACHA_INFO* price = priceIn(type)) {
    gachaIconTexture_->setPath(StringManager::GetTextureNameFromItemType(type, 0));
    gachaPriceML_->setText(
        std::to_string(type == ITEM_TYPE_BADGE_GACHA_TICKET ? badges().ticketCount() : price->gacha_value));
  }
  goGachaBtnNew_->setActive(badges().IsNew_BadgeTicket());
}

void Book::RefreshGiveBtn() {
  const bool canGive = badges().CanGive();
  const bool canTake = !mailbox()._lstMailBadge.empty();
  goGiveBtnLock_->setActive(!canGive && !canTake);
  goGiveBtnUnlockNotice_->setActive(canGive);
  goGiveBtnNew_->setActive(canTake);
  const BADGE_CONFIG_INFO* season = tables().GetBadgeConfigInfo();
  goGiveBtnLockNoticeML_->setText(
      text::of("badge_give_lock", badges().giftApproval(), season ? season->gift_unlock_value : 0));
}

void Book::RefreshProgress() {
  const float part = badges().GetPercent();
  const int percent = int(std::nearbyint(part * 100));  // a half goes to the even number
  rewardProgressBar_->setValue(part);
  percent_->setText(std::to_string(percent) + "%");
  const BADGE_REWARD_INFO* last = finalReward();
  if (last) finalRewardBtn_.show(*last);
  rewardProgressBarThumbGo_->setActive(percent >= 1 && last &&
                                       !badges().IsCompleteReward(last->reward_index));
}

// --- drawing

engine::Routine Book::OnClick_Gacha() {
  const BADGE_GACHA_INFO* price = priceIn(GetGachaItemType());
  if (!price) co_return;
  if (price->gacha_type == ITEM_TYPE_CASH && !util::CheckWallet(price->gacha_type, price->gacha_value))
    co_return;
  std::string question = text::of("popup_badge_gacha_desc");
  if (badges().GetPercent() == 1) question += "\n" + text::of("badge_only_spares");
  if (!co_await confirm(util::withPrice(question, price->gacha_type, price->gacha_value))) co_return;
  NetworkProcess::Send_CG_USE_BADGE_TICKET(price->gacha_type, price->gacha_value);
}

void Book::showDrawn(const BADGE::USER_BADGE& drawn) {
  const auto badge = std::make_shared<BADGE::USER_BADGE>(drawn);
  RefreshGachaBtn();
  open({.popupType = PopupType::BADGE_GACHA_RESULT,
        .arg = BadgeResultArg{BadgeResultArg::Gacha, 0, badge},
        .okAction =
            [this, badge] {
              eSelectedGroupID_ = badge->Group();
              Refresh();
              if (const auto cell = cellOf(badge->id); cell && badge->quantity > 1)
                cell->UpdateDirectionCountPre();
            },
        .endAniOkAction =
            [this, badge] {
              if (const auto cell = cellOf(badge->id)) cell->start(cell->playDrawn());
            }});
}

engine::Ref<Item_Badge> Book::cellOf(int32_t badgeId) const {
  for (const auto& place : cells_) {
    const auto cell = place->get<Item_Badge>();
    if (cell && cell->row() && cell->row()->id == badgeId) return cell;
  }
  return {};
}

void Book::showReward(int32_t index) {
  open(takenReward(index, [this, index] {
    const BADGE_REWARD_INFO* last = finalReward();
    if (last && last->reward_index == index) {
      finalRewardBtn_.playStamp();
      rewardProgressBarThumbGo_->setActive(false);
    } else {
      groupRewardBtn_.playStamp();
    }
  }));
}

void Book::OnClick_Give() {
  if (!badges().CanGive() && mailbox()._lstMailBadge.empty()) return;
  const auto markGroup = [this](int group) {
    for (const GroupTab& tab : groupBtns_)
      if (tab.group() == group) tab.Refresh_New();
  };
  openChild({.popupType = PopupType::BADGE_GIFT_FRIENDS, .arg = BadgeGiftArg{markGroup}, .okAction = [this] {
               Refresh();
             }});
}

const LastingNews reminder{
    "BADGE_REWARDS", [] {
      const BADGE_CONFIG_INFO* season = tables().IsOpenBadge() ? tables().GetBadgeConfigInfo() : nullptr;
      return rewardsAtStake(season && badges().isRewardDue() ? TimeManager::ToUTCTime(season->end_date) : 0,
                            1, "badge_rewards_at_stake",
                            [] { PopupManager::ShowPopupEx({.popupType = PopupType::BADGE}); });
    }};

// --- its guides

struct POPUP_common_popup_badge_guide : POPUP_GuideBase {};
const Popup<POPUP_common_popup_badge_guide> guide{"POPUP_common_popup_badge_guide"};
struct POPUP_common_popup_badge_gacha : POPUP_GuideBase {};
const Popup<POPUP_common_popup_badge_gacha> gacha{"POPUP_common_popup_badge_gacha"};

}  // namespace
