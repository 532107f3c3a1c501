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
#include "text/string_manager.h"
#include "ui/direct_move_manager.h"
#include "ui/kit.h"
#include "ui/replies.h"
#include "ui/template_parts.h"
#include "ui/touch_blocker.h"
#include "ui/ui_events.h"

namespace {

using items::Part;
using Label = Bound<widget::Label>;
using Picture = Bound<widget::Texture>;

GameGlobal& global() { return GameGlobal::Instance(); }
int32_t ownGrade() { return global().curUserVipInfo ? global().curUserVipInfo->grade : 1; }
int32_t highestGrade() { return int32_t(DataManager::get()._vipInfoList.size()); }

struct Benefit {
  const VipRewardsInfo* row;
  int32_t grade;
};

std::vector<Benefit> benefitsOf(int32_t grade) {
  std::vector<Benefit> listed;
  for (const VipRewardsInfo& row : DataManager::get()._vipRewardsList)
    if (row.display_order != -1) listed.push_back({&row, grade});
  std::ranges::stable_sort(listed, {}, [](const Benefit& one) { return one.row->display_order; });
  return listed;
}

struct POPUP_common_popup_vip_Item : ListRow<Benefit> {
  void Show(const Benefit& benefit) override {
    _texIcon->setPath(
        benefit.row->display_resource.view().empty() ? "" : "Sprite" + benefit.row->display_resource.str());
    _lblDesc->setText(StringManager::Instance().GetVipBenefitDesc(*benefit.row, benefit.grade));
    const float light = util::IsVipRewardEnabled(benefit.row->vip_reward_type, benefit.grade) ? 1 : 0.5f;
    _texIcon->setColor({light, light, light, 1}), _lblDesc->setColor({light, light, light, 1});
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
    onTap(_goLeftArrow, [this] { showBenefits(_curVipGrade - 1); });
    onTap(_goRightArrow, [this] { showBenefits(_curVipGrade + 1); });
    onTap(card_, [this] { OnButton_btn_vip_card(); });
    onTap(picture_, [this] { OnButton_btn_change_profilepic(); });
    onTap(rename_, [this] { OnButton_btn_change_nickname(); });
    onTap(charge_, [this] {
      Close();
      DirectMoveManager::Instance().StartMove(DirectMoveManager::COMMON, UIDefine::DIRECT_MOVE_TYPE::SHOP);
    });
    onTap(_levelUpRewardGO, [this] {
      if (!isMarked(Mark::levelUp)) return PopupManager::ShowToastID("level_up_reward_x2_empty_toast_desc");
      open({.popupType = PopupType::USER_LEVEL_UP_BONUS});
    });
    _levelUpRewardGO->setActive(!util::IsAppleReview());
    listen(marksChanged(), &POPUP_common_popup_vip::Refresh);
    listen(engine::Broker::common().received<EVENT_BASE_HUD_UPDATE>(),
           [this](const EVENT_BASE_HUD_UPDATE&) { Refresh(); });
    on<P_GC_BUY_ITEM_CHANGE_NICKNAME>(*this, [this](const P_GC_BUY_ITEM_CHANGE_NICKNAME&) { Refresh(); });
    on<P_GC_UPDATE_IAP_INFO>(*this, [this](const P_GC_UPDATE_IAP_INFO&) { Refresh(); });
    if (isMarked(Mark::levelUp)) {
      visitedContents().VisitInstantNewIcon(UIDefine::UIInstantNewIconType::LEVEL_UP);
      marksChanged()();
    }
    Refresh(), showBenefits(ownGrade());
  }

  void OnButton_btn_change_nickname() { open({.popupType = PopupType::NICKNAME_INPUT}); }

 private:
  void Refresh() {
    const USER_INFO& owner = global().OwnerInfo;
    _levelUpRewardNewGO->setActive(isMarked(Mark::levelUp));
    _lblUserLevel->setText(std::to_string(global().GetMyLevel()));
    _lblUserGamblerLevel->setText(
        text::format("({0})", util::GetUserGamblerLevel(holdings().GamblerInfo.gamblerExp)));
    _lblUserNick->setText(owner.nickName.str());
    auto& face = items::placed<ITEM_UserPic>(*_itemUserPic, "Prefab/ITEM_USER_PIC");
    face.Initialize(), face.ShowUserInfoPopupFlag(false);
    face.Refresh(global().account_Seq, owner.mcc,
                 global().EquipInfo.decoEquipInfo.GetEquipId(
                     util::DecoTypeToIndex(Define::DECO_TYPE::PIN_BUTTON), owner.mcc));
    _texIcoCurVip->setPath(StringManager::GetTextureNameVIP());
    showCard(*_itemVipCardSmall, ownGrade());

    const VIP_INFO* next = DataManager::get()._vipInfoList.at(ownGrade());
    const int64_t exp = global().privilegeInfo.vip_exp;
    const auto number = StringManager::GetStringThousandMarking;
    _goNextVipCharge->setActive(next);
    _lblVipExpCur->setText(next ? number(exp) : "");
    _lblVipExpMax->setText(next ? text::format("/ {0}", number(next->limitVipExp)) : text::of("s2310"));
    _pgbVipExp->setValue(next && next->limitVipExp > 0 ? float(exp) / float(next->limitVipExp) : 1);
    if (!next) return;
    _texIcoNextVip->setPath(StringManager::GetTextureNameVIP(next->grade));
    _mllNextVipChargePrice->setText(text::of("vip_points_to_go", number(next->limitVipExp - exp)));
  }

  void showBenefits(int32_t grade) {
    _curVipGrade = std::max(1, std::min(grade, highestGrade()));
    _gridReuse.update(benefitsOf(_curVipGrade));
    _goLeftArrow->setActive(_curVipGrade > 1), _goRightArrow->setActive(_curVipGrade < highestGrade());
    _lblBenefitTitle->setText(text::of("s1515", util::GetVipDispLevel(_curVipGrade)));
  }

  void OnButton_btn_vip_card() {
    if (ownGrade() <= 1) return;
    if (const auto replay =
            open({.popupType = PopupType::VIP_LEVEL_UP, .arg = VipLevelUpArg{ownGrade() - 1, ownGrade()}}))
      util::AddLockInput(*replay);
  }

  void OnButton_btn_change_profilepic() {
    using namespace Tessly::AndroidPermission;
    static constexpr const char* storage = "READ_EXTERNAL_STORAGE";
    const auto change = [self = engine::Ref<POPUP_common_popup_vip>(this)] {
      if (self) self->start(self->ChangeProfileImage());
    };
    SetAutoOpenPermissionView(false);
    if (!util::NeedAosExternalStoragePermission() || IsPermissionGranted(storage)) return change();
    const auto answered = [change](const Tessly::Result& result, const TesslyPermissionResult& answer) {
      if (result.Success) return change();
      if (result.ErrorCode != deniedErrorCode)
        return PopupManager::ShowToast(
            text::format("{0}({1})", result.ErrorMessage, result.ErrorCode.value_or(0)));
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
    constexpr int32_t uploadFailed = -501;
    const auto answer = std::make_shared<std::optional<Tessly::Result>>();
    TesslyController::ChangeProfile([answer](const Tessly::Result& result) { *answer = result; });
    while (!*answer) co_await engine::nextFrame();
    if (!(*answer)->Success) {
      engine::log(text::format("UpdateProfileImage error: {0}", (*answer)->ErrorCode.value_or(0)));
      if ((*answer)->ErrorCode == uploadFailed) PopupManager::ShowToastID("UPDATE_PROFILE_IMG_FAIL");
      co_return;
    }
    struct Waiting {
      Waiting() { PopupManager::ShowWaitLockPacket(); }
      ~Waiting() { PopupManager::HideWaitLockPacket(); }
    } waiting;
    TesslyController::instance().GetProfile();
    while (TesslyController::instance().profileWaiting) co_await engine::nextFrame();
    TesslyController::instance()._IsTesslyProfileBtnClicked = true;
    Refresh();
  }

  Part _itemUserPic{this, "vip_info/my_info/PI_USER_PIC"},
      picture_{this, "vip_info/my_info/btn_change_profile"},
      rename_{this, "vip_info/my_info/btn_change_nick"},
      _levelUpRewardGO{this, "vip_info/my_info/btn_lvup_reward"},
      _levelUpRewardNewGO{this, "vip_info/my_info/btn_lvup_reward/new"},
      charge_{this, "vip_info/my_status/Button"}, _goNextVipCharge{this, "vip_info/my_status/alram"},
      card_{this, "VIP_card"}, _itemVipCardSmall{this, "VIP_card/PI_ITEM_CARD"},
      _goLeftArrow{this, "vip_benefit/VIP_info/arrow_btn_L"},
      _goRightArrow{this, "vip_benefit/VIP_info/arrow_btn_R"};
  Label _lblUserLevel{this, "vip_info/my_info/Lv/Label"},
      _lblUserGamblerLevel{this, "vip_info/my_info/Lv/lb_season_lv"},
      _lblUserNick{this, "vip_info/my_info/name_label"},
      _lblVipExpCur{this, "vip_info/my_status/progress/label_y"},
      _lblVipExpMax{this, "vip_info/my_status/progress/label"},
      _mllNextVipChargePrice{this, "vip_info/my_status/alram/num"},
      _lblBenefitTitle{this, "vip_benefit/VIP_info/bg/LabelTitle"};
  Picture _texIcoCurVip{this, "vip_info/my_status/Texture"},
      _texIcoNextVip{this, "vip_info/my_status/alram/TextureVIP"};
  Bound<widget::ProgressBar> _pgbVipExp{this, "vip_info/my_status/progress"};
  Rows<POPUP_common_popup_vip_Item> _gridReuse{this, "vip_benefit/VIP_info/ScrollView",
                                               "vip_benefit/VIP_info/item"};
  int32_t _curVipGrade = 1;
};

class POPUP_common_popup_vip_info : public PopupWith<VipSheetArg> {
 public:
  void OnInitialized() override {
    PopupWith::OnInitialized();
    InitBack({}, "btn_ok");
    const VipSheetArg& sheet = arg();
    _lblTitle->setText(sheet._IsPreview ? text::of("VIP_LEVEL_UP", sheet._Grade) : text::of("s1411"));
    _lblTitleDesc->setText(text::of(sheet._IsPreview ? "s2309" : "s2205"));
    _attachSound->setActive(sheet._PlayLevelUp);
    showCard(*_itemVipCardSmall, sheet._Grade);
    _lstBenefitItem.set(benefitsOf(sheet._Grade));
  }

 private:
  Label _lblTitle{this, "Anchor/title/label"}, _lblTitleDesc{this, "lblLevelDesc"};
  Part _itemVipCardSmall{this, "PI_ITEM_CARD"}, _attachSound{this, "fanfare"};
  Rows<POPUP_common_popup_vip_Item> _lstBenefitItem{this, "info/vip_benefit/ScrollView",
                                                    "info/vip_benefit/item"};
};

class POPUP_common_popup_vip_level_up : public PopupWith<VipLevelUpArg> {
 public:
  void OnInitialized() override {
    PopupWith::OnInitialized();
    stage_->getOrAdd<VIPLevelUpControl>()._OnEventLevelChangeCb = [this] { SetNum(arg()._Grade); };
    SetNum(arg()._PrevGrade);
    start(CoPlay());
  }

 private:
  static size_t cardOf(int32_t grade) { return (grade >= 5) + (grade >= 8) + (grade >= 10); }
  void SetNum(int32_t num) const { number_->setText(std::to_string(util::GetVipDispLevel(num))); }

  engine::Routine CoPlay() {
    const size_t from = cardOf(arg()._PrevGrade), to = cardOf(arg()._Grade);
    const bool changes = from < to;
    for (size_t i = 0; i < cards_.size(); ++i)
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
  while (global().currentScene == GameGlobal::SCENE::SCENE_GAME) co_await engine::seconds(1);
  co_await util::CoWaitPopup();
  const int32_t shown = holdings()._vipGrade_LastDisplayed, reached = ownGrade();
  if (reached <= shown) co_return;
  PopupManager::ShowPopupEx({.popupType = PopupType::VIP_LEVEL_UP, .arg = VipLevelUpArg{shown, reached}});
  co_await util::CoWaitPopup();
  PopupManager::ShowPopupEx({.popupType = PopupType::VIP_INFO, .arg = VipSheetArg{reached}});
  holdings()._vipGrade_LastDisplayed = reached;
}

const Popup<POPUP_common_popup_vip> screen{"POPUP_common_popup_vip"};
const Popup<POPUP_common_popup_vip_info> sheet{"POPUP_common_popup_vip_info"};
const Popup<POPUP_common_popup_vip_level_up> rise{"POPUP_common_popup_vip_level_up"};

const Shortcut toNickname{UIDefine::DIRECT_MOVE_TYPE::CHANGE_NICKNAME, {.arrive = [] {
                            if (const auto own = PopupManager::ShowPopupEx({.popupType = PopupType::VIP}))
                              own->get<POPUP_common_popup_vip>()->OnButton_btn_change_nickname();
                          }}};

}  // namespace

void ShowVipPopupInfo() {
  PopupManager& host = PopupManager::Instance();
  host.stop("CoShowVipPopupInfo");
  host.start(CoShowVipPopupInfo(), "CoShowVipPopupInfo");
}
