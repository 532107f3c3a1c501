/*
 * Draws the VIP screens: a main page with the player's profile, VIP progress and a browsable
 * benefit list, a sheet listing one grade's benefits, and an animated level-up. The main page and
 * the sheet build their lists through the same helper and row type. A coroutine started from
 * ShowVipPopupInfo compares the grade last displayed, kept in the holdings, with the current one,
 * and on a rise plays the animation, then opens the sheet, then stores the new grade. The main
 * page can replay that animation, and a shortcut opens the page and goes straight on to nickname
 * input.
 */
#include "commerce/shop/vip.h"

#include "app/device_checks.h"
#include "app/game_global.h"
#include "app/holdings.h"
#include "app/player_status.h"
#include "app/visited_contents.h"
#include "data/records/rows_mall.h"
#include "data/tables/data_manager.h"
#include "data/tables/vip_rules.h"
#include "engine/log.h"
#include "items/icons/user_widgets.h"
#include "items/owned/wallet_rules.h"
#include "net/messages/offers.h"
#include "net/messages/shop.h"
#include "platform/front/tessly_controller.h"
#include "rules/alert_marks.h"
#include "rules/worn_decorations.h"
#include "text/string_manager.h"
#include "ui/direct_move_manager.h"
#include "ui/kit.h"
#include "ui/news.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "ui/template_parts.h"
#include "ui/touch_blocker.h"
#include "ui/ui_events.h"
#include "ui/wait_lock.h"

namespace {

using items::Part;
using util::vipGradeOrFirst;
using Label = Bound<widget::Label>;
using Picture = Bound<widget::Texture>;

struct Benefit {
  // Points into the loaded reward table and owns nothing, so a Benefit must not outlive that
  // table's rows.
  const VipRewardsInfo* row;
  int32_t grade;
};

// The same rows come back for every grade. The grade is only attached to each one, so that the
// list row can work out its text and whether the benefit is enabled.
std::vector<Benefit> benefitsOf(int32_t grade) {
  std::vector<Benefit> listed;
  // A display_order of -1 keeps a reward out of the list altogether.
  for (const VipRewardsInfo& row : tables()._vipRewardsList)
    if (row.display_order != -1) listed.push_back({&row, grade});
  // The stable sort leaves rewards with equal display_order in table order, so the list does not
  // shuffle between calls.
  std::ranges::stable_sort(listed, {}, [](const Benefit& one) { return one.row->display_order; });
  return listed;
}

struct POPUP_common_popup_vip_Item : ListRow<Benefit> {
  void Show(const Benefit& benefit) override {
    // A reward without a resource gets an empty path instead of the bare "Sprite" prefix.
    _texIcon->setPath(
        benefit.row->display_resource.view().empty() ? "" : "Sprite" + benefit.row->display_resource.str());
    _lblDesc->setText(strings().GetVipBenefitDesc(*benefit.row, benefit.grade));
    // Benefits the grade does not enable stay in the list at half brightness. Alpha remains 1, so
    // they look darker rather than transparent.
    const float light = util::IsVipRewardEnabled(benefit.row->vip_reward_type, benefit.grade) ? 1 : 0.5f;
    _texIcon->setColor({light, light, light, 1});
    _lblDesc->setColor({light, light, light, 1});
  }
  Picture _texIcon{this, "icon"};
  Label _lblDesc{this, "Label"};
};

void showCard(engine::Object& place, int32_t grade) {
  items::placed<ITEM_VipCardSmall>(place, "Prefab/ITEM_VIP_CARD_SMALL").Initialize(grade);
}

class POPUP_common_popup_vip : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack({}, "btn_close");
    const auto onTap = [this](const Part& part, std::function<void()> action) {
      items::onTap(*part, *this, std::move(action));
    };
    onTap(goLeftArrow_, [this] { showBenefits(curVipGrade_ - 1); });
    onTap(goRightArrow_, [this] { showBenefits(curVipGrade_ + 1); });
    onTap(card_, [this] { OnButton_btn_vip_card(); });
    onTap(picture_, [this] { OnButton_btn_change_profilepic(); });
    onTap(rename_, [this] { OnButton_btn_change_nickname(); });
    // Closes this popup before starting the move to the shop.
    onTap(charge_, [this] {
      Close();
      DirectMoveManager::Instance().StartMove(DirectMoveManager::COMMON, UIDefine::DIRECT_MOVE_TYPE::SHOP);
    });
    onTap(levelUpRewardGO_, [this] {
      if (!isMarked(Mark::levelUp)) return PopupManager::ShowToastID("level_up_reward_x2_empty_toast_desc");
      open({.popupType = PopupType::USER_LEVEL_UP_BONUS});
    });
    levelUpRewardGO_->setActive(!util::IsAppleReview());
    // Several sources feed the same Refresh, which rereads everything from global state, so it
    // does not matter which of them fires or how often.
    listen(marksChanged(), &POPUP_common_popup_vip::Refresh);
    listen(engine::Broker::common().received<EVENT_BASE_HUD_UPDATE>(),
           [this](const EVENT_BASE_HUD_UPDATE&) { Refresh(); });
    on<P_GC_BUY_ITEM_CHANGE_NICKNAME>(*this, [this](const P_GC_BUY_ITEM_CHANGE_NICKNAME&) { Refresh(); });
    on<P_GC_UPDATE_IAP_INFO>(*this, [this](const P_GC_UPDATE_IAP_INFO&) { Refresh(); });
    // Opening the page counts as visiting the level-up mark. The signal is raised after the visit
    // is recorded, so that listeners, including the Refresh registered above, read the state that
    // follows it.
    if (isMarked(Mark::levelUp)) {
      visitedContents().VisitInstantNewIcon(UIDefine::UIInstantNewIconType::LEVEL_UP);
      marksChanged()();
    }
    Refresh();
    showBenefits(vipGradeOrFirst());
  }

  // Public because the nickname shortcut at the end calls it on a freshly opened popup.
  void OnButton_btn_change_nickname() { open({.popupType = PopupType::NICKNAME_INPUT}); }

 private:
  // Updates the player's own data only. It leaves curVipGrade_ and the benefit list alone, so an
  // event arriving while the player browses another grade does not throw them back.
  void Refresh() {
    const USER_INFO& owner = global().OwnerInfo;
    levelUpRewardNewGO_->setActive(isMarked(Mark::levelUp));
    lblUserLevel_->setText(std::to_string(global().GetMyLevel()));
    lblUserGamblerLevel_->setText(
        text::format("({0})", util::GetUserGamblerLevel(holdings().GamblerInfo.gamblerExp)));
    lblUserNick_->setText(owner.nickName.str());
    ITEM_UserPic& face = ITEM_UserPic::at(*itemUserPic_);
    face.ShowUserInfoPopupFlag(false);
    face.Refresh(global().account_Seq, owner.mcc, ownDecoration(Define::DECO_TYPE::PIN_BUTTON));
    texIcoCurVip_->setPath(StringManager::GetTextureNameVIP());
    showCard(*itemVipCardSmall_, vipGradeOrFirst());

    // Looking up with the current grade yields the row treated as the next grade. Null means there
    // is nothing further to reach, and each later use of next has to allow for that.
    const VIP_INFO* next = tables()._vipInfoList.at(vipGradeOrFirst());
    const int64_t exp = global().privilegeInfo.vip_exp;
    const auto number = StringManager::GetStringThousandMarking;
    goNextVipCharge_->setActive(next);
    lblVipExpCur_->setText(next ? number(exp) : "");
    lblVipExpMax_->setText(next ? text::format("/ {0}", number(next->limitVipExp)) : text::of("s2310"));
    // With 300 points and a limit of 1200 the bar shows 0.25. With no next grade, or a limit of
    // zero, it shows full, which also avoids dividing by zero.
    pgbVipExp_->setValue(next && next->limitVipExp > 0 ? float(exp) / float(next->limitVipExp) : 1);
    // The remaining widgets sit under the node just deactivated, so they can keep old content. In
    // the example above the label would get 1200 - 300 = 900.
    if (!next) return;
    texIcoNextVip_->setPath(StringManager::GetTextureNameVIP(next->grade));
    mllNextVipChargePrice_->setText(text::of("vip_points_to_go", number(next->limitVipExp - exp)));
  }

  // Callers may pass a grade one step out of range, since the arrows simply add or subtract 1. The
  // clamp brings it back: with a highest grade of 10, 11 becomes 10 and 0 becomes 1. The lower
  // bound is applied last, so an empty table still gives 1.
  void showBenefits(int32_t grade) {
    const int32_t highest = tables().GetVipInfoCount();
    curVipGrade_ = std::max(1, std::min(grade, highest));
    gridReuse_.update(benefitsOf(curVipGrade_));
    goLeftArrow_->setActive(curVipGrade_ > 1);
    goRightArrow_->setActive(curVipGrade_ < highest);
    lblBenefitTitle_->setText(text::of("s1515", util::GetVipDispLevel(curVipGrade_)));
  }

  void OnButton_btn_vip_card() {
    // The replay runs from the grade below to the current one, so the first grade has nothing to
    // replay.
    if (vipGradeOrFirst() <= 1) return;
    if (const auto replay = open({.popupType = PopupType::VIP_LEVEL_UP,
                                  .arg = VipLevelUpArg{vipGradeOrFirst() - 1, vipGradeOrFirst()}}))
      util::AddLockInput(*replay);
  }

  void OnButton_btn_change_profilepic() {
    using namespace Tessly::AndroidPermission;
    static constexpr const char* storage = "READ_EXTERNAL_STORAGE";
    // This callable is copied into permission callbacks that can run after the popup is gone, so
    // it holds an engine::Ref and tests it before starting the routine.
    const auto change = [self = engine::Ref<POPUP_common_popup_vip>(this)] {
      if (self) self->start(self->ChangeProfileImage());
    };
    SetAutoOpenPermissionView(false);
    if (!util::NeedAosExternalStoragePermission() || IsPermissionGranted(storage)) return change();
    const auto answered = [change](const Tessly::Result& result, const TesslyPermissionResult& answer) {
      if (result.Success) return change();
      // A plain denial passes silently to the next check, while any other failure shows its
      // message and code.
      if (result.ErrorCode != deniedErrorCode)
        return PopupManager::ShowToast(
            text::format("{0}({1})", result.ErrorMessage, result.ErrorCode.value_or(0)));
      // The settings screen is offered only when the player has chosen not to be asked again.
      // After an ordinary denial the next tap can request the permission again.
      if (answer.PermissionStatus != TesslyPermissionStatus::USER_DENIED_DONT_ASK) return;
      ShowApplicationDetailSetting(storage,
                                   [change](const Tessly::Result&, const TesslyPermissionResult& set) {
                                     if (set.PermissionStatus == TesslyPermissionStatus::USER_ALLOWED)
                                       change();
                                   });
    };
    RequestPermission(storage, true, answered);
  }

  engine::Routine ChangeProfileImage() {
    // The callback and this routine share ownership of the slot, so a late answer still writes to
    // valid memory if the routine has been destroyed. The slot stays empty until the answer comes,
    // and the loop polls it once per frame.
    const auto answer = std::make_shared<std::optional<Tessly::Result>>();
    TesslyController::ChangeProfile([answer](const Tessly::Result& result) { *answer = result; });
    while (!*answer) co_await engine::nextFrame();
    if (!(*answer)->Success) {
      engine::log(text::format("UpdateProfileImage error: {0}", (*answer)->ErrorCode.value_or(0)));
      if ((*answer)->ErrorCode == PrivateTessly::TesslyErrorCode::CLIENT_ERROR_USER_CANCELED)
        PopupManager::ShowToastID("UPDATE_PROFILE_IMG_FAIL");
      co_return;
    }
    // Held until the routine ends, so it covers both the wait for the reloaded profile and the
    // Refresh that displays it.
    const WaitLock lock;
    TesslyController::instance().GetProfile();
    while (TesslyController::instance().profileWaiting) co_await engine::nextFrame();
    TesslyController::instance()._IsTesslyProfileBtnClicked = true;
    Refresh();
  }

  Part itemUserPic_{this, "vip_info/my_info/PI_USER_PIC"},
      picture_{this, "vip_info/my_info/btn_change_profile"},
      rename_{this, "vip_info/my_info/btn_change_nick"},
      levelUpRewardGO_{this, "vip_info/my_info/btn_lvup_reward"},
      levelUpRewardNewGO_{this, "vip_info/my_info/btn_lvup_reward/new"},
      charge_{this, "vip_info/my_status/Button"}, goNextVipCharge_{this, "vip_info/my_status/alram"},
      card_{this, "VIP_card"}, itemVipCardSmall_{this, "VIP_card/PI_ITEM_CARD"},
      goLeftArrow_{this, "vip_benefit/VIP_info/arrow_btn_L"},
      goRightArrow_{this, "vip_benefit/VIP_info/arrow_btn_R"};
  Label lblUserLevel_{this, "vip_info/my_info/Lv/Label"},
      lblUserGamblerLevel_{this, "vip_info/my_info/Lv/lb_season_lv"},
      lblUserNick_{this, "vip_info/my_info/name_label"},
      lblVipExpCur_{this, "vip_info/my_status/progress/label_y"},
      lblVipExpMax_{this, "vip_info/my_status/progress/label"},
      mllNextVipChargePrice_{this, "vip_info/my_status/alram/num"},
      lblBenefitTitle_{this, "vip_benefit/VIP_info/bg/LabelTitle"};
  Picture texIcoCurVip_{this, "vip_info/my_status/Texture"},
      texIcoNextVip_{this, "vip_info/my_status/alram/TextureVIP"};
  Bound<widget::ProgressBar> pgbVipExp_{this, "vip_info/my_status/progress"};
  Rows<POPUP_common_popup_vip_Item> gridReuse_{this, "vip_benefit/VIP_info/ScrollView",
                                               "vip_benefit/VIP_info/item"};
  // The grade being browsed, which can differ from the player's own. It is set only through
  // showBenefits, which keeps it at 1 or above.
  int32_t curVipGrade_ = 1;
};

// One layout serves two uses: a preview names the grade in its title, and otherwise a fixed title
// and description appear.
class POPUP_common_popup_vip_info : public PopupWith<VipSheetArg> {
 public:
  void OnInitialized() override {
    PopupWith::OnInitialized();
    InitBack({}, "btn_ok");
    const VipSheetArg& sheet = arg();
    lblTitle_->setText(sheet._IsPreview ? text::of("VIP_LEVEL_UP", sheet._Grade) : text::of("s1411"));
    lblTitleDesc_->setText(text::of(sheet._IsPreview ? "s2309" : "s2205"));
    attachSound_->setActive(sheet._PlayLevelUp);
    showCard(*itemVipCardSmall_, sheet._Grade);
    lstBenefitItem_.set(benefitsOf(sheet._Grade));
  }

 private:
  Label lblTitle_{this, "Anchor/title/label"}, lblTitleDesc_{this, "lblLevelDesc"};
  Part itemVipCardSmall_{this, "PI_ITEM_CARD"}, attachSound_{this, "fanfare"};
  Rows<POPUP_common_popup_vip_Item> lstBenefitItem_{this, "info/vip_benefit/ScrollView",
                                                    "info/vip_benefit/item"};
};

class POPUP_common_popup_vip_level_up : public PopupWith<VipLevelUpArg> {
 public:
  void OnInitialized() override {
    PopupWith::OnInitialized();
    // The callback is installed before CoPlay starts the clip. The number shows the previous grade
    // until the control calls back, and then switches to the new one.
    stage_->getOrAdd<VIPLevelUpControl>()._OnEventLevelChangeCb = [this] { SetNum(arg()._Grade); };
    SetNum(arg()._PrevGrade);
    start(CoPlay());
  }

 private:
  void SetNum(int32_t num) const { number_->setText(std::to_string(util::GetVipDispLevel(num))); }

  engine::Routine CoPlay() {
    const int32_t from = util::vipCardOf(arg()._PrevGrade), to = util::vipCardOf(arg()._Grade);
    const bool changes = from < to;
    // If the card changes, the old card and the one after it are both active for the clip;
    // otherwise only the current card is. Going from card index 1 to 2 activates cards_[1] and
    // cards_[2] and plays "upgrade_card_02_to_03", as clip names count from 1.
    for (int32_t i = 0; i < std::ssize(cards_); ++i)
      cards_[i]->setActive(changes ? i == from || i == from + 1 : i == to);
    const std::string clip =
        changes ? text::format("upgrade_card_0{0}_to_0{1}", from + 1, from + 2) : "upgrade_number";
    co_await stage_->getOrAdd<engine::ClipPlayer>().run(clip);
    Close();
  }

  Part stage_{this, "stage"};
  Label number_{this, "stage/main/number"};
  BoundList<engine::Object> cards_{this, "stage/main/card_{1..4}"};
};

engine::Routine CoShowVipPopupInfo() {
  co_await util::CoWaitPopup();
  // A match or another window may have begun while the popups were closing, so both conditions are
  // checked again after every wait.
  while (global().isInMatch() || mustWindowsWait()) {
    co_await engine::seconds(1);
    co_await util::CoWaitPopup();
  }
  // Read only after the waiting is over, so a grade gained meanwhile is included. A rise from 2 to
  // 4 gives one animation with both ends, not one per grade.
  const int32_t shown = holdings()._vipGrade_LastDisplayed, reached = vipGradeOrFirst();
  if (reached <= shown) co_return;
  PopupManager::ShowPopupEx({.popupType = PopupType::VIP_LEVEL_UP, .arg = VipLevelUpArg{shown, reached}});
  co_await util::CoWaitPopup();
  showResult({.popupType = PopupType::VIP_INFO, .arg = VipSheetArg{reached}});
  // Stored last, so if the routine is stopped during the animation, the rise still counts as not
  // displayed and a later call presents it again.
  holdings()._vipGrade_LastDisplayed = reached;
}

const Popup<POPUP_common_popup_vip> screen{"POPUP_common_popup_vip"};
const Popup<POPUP_common_popup_vip_info> sheet{"POPUP_common_popup_vip_info"};
const Popup<POPUP_common_popup_vip_level_up> rise{"POPUP_common_popup_vip_level_up"};

// On arrival the nickname input opens on top of the VIP popup, and nothing more happens if that
// popup could not be shown.
const Shortcut toNickname{UIDefine::DIRECT_MOVE_TYPE::CHANGE_NICKNAME, {.arrive = [] {
                            if (const auto own = PopupManager::ShowPopupEx({.popupType = PopupType::VIP}))
                              own->get<POPUP_common_popup_vip>()->OnButton_btn_change_nickname();
                          }}};

}  // namespace

// Goes through restart under a fixed name rather than a plain start, so repeated calls refer to
// the same routine.
void ShowVipPopupInfo() {
  PopupManager& host = PopupManager::Instance();
  host.restart(CoShowVipPopupInfo(), "CoShowVipPopupInfo");
}
