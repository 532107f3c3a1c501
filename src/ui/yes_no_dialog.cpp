#include "ui/yes_no_dialog.h"

#include "app/game_global.h"
#include "app/tickets.h"
#include "app/web_pages.h"
#include "core/resource_manager.h"
#include "data/records/define.h"
#include "data/records/rows_gacha.h"
#include "data/records/rows_mall.h"
#include "data/settings/global_so.h"
#include "data/tables/data_manager.h"
#include "engine/log.h"
#include "items/owned/inventory.h"
#include "platform/sdk/common.h"
#include "text/icon_texts.h"
#include "text/text_of.h"
#include "ui/membership_point_box.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/probability_args.h"
#include "ui/template_class.h"
#include "widgets/texture.h"
#include "widgets/toggle.h"

using Dialog = POPUP_common_popup_resize_yes_no;
using EVENT_TYPE = PopupInfo::EVENT_TYPE;

namespace {

const Popup<Dialog> registered{"POPUP_common_popup_resize_yes_no"};

// The player may spend one ticket or a pack of them, where the asker takes both answers.
bool IsGachaTicketImprovement(const Dialog::GACHA_INFO& draw) {
  return !draw._isVip && draw._btn_x10 &&
         tickets().GachaTicketCount(draw._mallIndex, draw._gachaId) >=
             GACHA_TICKET_IMPROVEMENT_INFO::ticketsOfAPack &&
         tables().IsGachaTicketImprovement(draw._mallIndex, draw._gachaId);
}

const GACHA_MALL_INFO* packOf(const Dialog::GACHA_INFO& draw) {
  for (const GACHA_TICKET_IMPROVEMENT_INFO& row : tables()._lstGachaTicketImprovement)
    if (row.mallIndex == draw._mallIndex && row.onceGachaId == draw._gachaId)
      return tables().GetGachaMallInfo(draw._mallIndex, row.packGachaId);
  return nullptr;
}

}  // namespace

// --- what it shows

void Dialog::OnInitialized() {
  POPUP_Base::OnInitialized();
  InitBack(&Dialog::OnButton_btn_no, "Anchor/btn_cancel");
  btnYes_->clicked.set(*this, &Dialog::OnButton_btn_yes);
  goBtnProbability_->clicked.set(*this, &Dialog::OnButton_btn_ProbOpen);
  showArgument();
  goBtnProbability_->object().setActive(hasOdds());
}

void Dialog::showArgument() {
  if (const auto* dust = given<DICE_DUST>()) return showDiceDust(*dust);
  if (given<DECO_MONTHLY>()) return showMonthlyFee();
  if (const auto* benefits = given<MEMBERSHIP_BENEFITS>()) return showMembership(*benefits);
  const auto* draw = given<GACHA_INFO>();
  if (draw && IsGachaTicketImprovement(*draw)) return showTickets(*draw);
  showDefaultTexts();
}

void Dialog::showDefaultTexts() {
  const bool two = _PopupInfo.use_two_label;
  lblYes_->setText(text::of(_PopupInfo.okBtnName));
  lblNo_->setText(text::of(_PopupInfo.cancelBtnName));
  go_two_message_root_->setActive(two);
  lblMessage_->object().setActive(!two);
  lblMessage_->setText(_PopupInfo.message);
  lblTwoMessage_[0]->setText(_PopupInfo.message);
  lblTwoMessage_[1]->setText(_PopupInfo.message2);
}

void Dialog::showDiceDust(const DICE_DUST& dust) {
  lblMessage_->object().setActive(false);
  diceDustGo_->setActive(true);
  diceDustMessage_->setText(dust.message);
  const int32_t dice = tables().GetDiceDustOwnerDiceInfoID(dust.rewardItemInfo.reward_iteminfoID);
  const int64_t owned = inventory().GetOwnDiceDustCount(dice);
  diceDustNameCount_->setText(
      text::of("dialog_name_and_count", text::of(util::LoadSo<GlobalSo>().ownDiceDustCount), owned));
}

void Dialog::showMembership(const MEMBERSHIP_BENEFITS& benefits) {
  if (!global().UserMembershipInfo.GetBenefits(benefits.benefitsType)) return showDefaultTexts();
  lblMessage_->object().setActive(false);
  membershipRoot_->setActive(true);
  membershipDesc_->setText(_PopupInfo.message);
  offerMembershipPoints(*classPointPivot_, benefits.benefitsType)->ClickCallback =
      [this, inPoints = benefits.inPoints](bool isTicked) {
        membershipDesc_->setText(isTicked ? inPoints : _PopupInfo.message);
      };
}

void Dialog::showTickets(const GACHA_INFO& draw) {
  for (engine::Object* plain : {&lblMessage_->object(), &btnNo_->object(), &btnYes_->object()})
    plain->setActive(false);
  tickets_->setActive(true);
  ticketMessage_->setText(_PopupInfo.message);
  ticketAmount_->setText(text::format("x{0}", tickets().GachaTicketCount(draw._mallIndex, draw._gachaId)));
  if (const GACHA_TICKET_INFO* ticket = ticketForDraw(draw._mallIndex, draw._gachaId))
    ticketIcon_->setPath(
        IconTexts::GetTextureNameFromItemType(Define::ITEM_TYPE::ITEM_TYPE_GACHA_TICEKT, ticket->ticketID));
  ticketCancel_->clicked.set(*this, &Dialog::OnButton_btn_no);
  ticketOne_->clicked.set(*this, &Dialog::OnButton_btn_yes);
  ticketTen_->clicked.set(
      [self = engine::Ref<Dialog>(this), drawTen = draw._btn_x10] {
        if (self->_PopupInfo.isWanted()) drawTen();
        if (self) self->Close(EVENT_TYPE::OK);
      },
      this);
}

void Dialog::showMonthlyFee() {
  btnNo_->object().setActive(false);
  btnYes_->object().setActive(false);
  monthly_->setActive(true);
  monthlyBuy_->clicked.set(*this, &Dialog::OnButton_btn_yes);
  monthlyCancel_->clicked.set(*this, &Dialog::OnButton_btn_no);
  lblMonthlyBuy_->setText(text::of(_PopupInfo.okBtnName));
  lblMonthlyCancel_->setText(text::of(_PopupInfo.cancelBtnName));
  lblMessage_->setText(_PopupInfo.message);
}

void Dialog::SetYesLabel(std::string_view stringKey) { lblYes_->setText(text::of(stringKey)); }

// --- the answer. An action may end this dialog, so each works on a copy of the request.

void Dialog::OnButton_btn_yes() {
  const engine::Ref<Dialog> self(this);
  const PopupInfo request = _PopupInfo;
  const bool sawOdds = isShowProb_;
  const auto* benefits = std::any_cast<MEMBERSHIP_BENEFITS>(&request.arg);
  if (benefits && benefits->useMembershipOk && request.isWanted()) {
    const auto box = classPointPivot_->inChildren<widget::Toggle>();
    benefits->useMembershipOk(box && box->value());
  }
  if (request.okAction) request.okAction();
  if (request.okActionGameLog) request.okActionGameLog(sawOdds);
  if (self) Close(EVENT_TYPE::OK);
}

void Dialog::OnButton_btn_no() {
  const engine::Ref<Dialog> self(this);
  const PopupInfo request = _PopupInfo;
  const bool sawOdds = isShowProb_;
  if (request.cancelAction) request.cancelAction();
  if (request.cancelActionGameLog) request.cancelActionGameLog(sawOdds);
  if (self) PopupManager::ClosePopupEx(&object(), EVENT_TYPE::CANCEL);
}

// --- the odds

bool Dialog::hasOdds() const {
  if (const auto* benefits = given<MEMBERSHIP_BENEFITS>()) return benefits->skillProbId > 0;
  if (const auto* mix = given<MIX_MILEAGE>()) return mix->skillMixProbId > 0;
  if (const auto* enchant = given<SKILL_ENCHANT>()) return enchant->enchantProbId > 0;
  if (const auto* draw = given<GACHA_INFO>()) {
    const int32_t page = oddsPageOf(*draw);
    return page > 0 || (page == 0 && odds().has_value());
  }
  return given<LUXURY_GACHA>() || given<POWDER_MALL>() || given<LANDMARK_GACHA>();
}

int32_t Dialog::oddsPageOf(const GACHA_INFO& draw) const {
  if (draw._transformValuationProb >= 1) return 0;
  if (!tickets_->active()) return tables().GetProbOpenID(draw._probOpenID);
  const GACHA_MALL_INFO* pack = packOf(draw);
  return pack != nullptr ? tables().GetProbOpenID(pack->probOpenID) : -1;
}

void Dialog::OnButton_btn_ProbOpen() {
  isShowProb_ = true;
  const auto* draw = given<GACHA_INFO>();
  if (const int32_t page = draw ? oddsPageOf(*draw) : 0; page > 0) return openOddsPage(page);
  if (std::any shown = odds(); shown.has_value())
    openChild({.popupType = PopupType::PROBABILITY, .arg = std::move(shown)});
}

std::any Dialog::odds() const {
  if (const auto* benefits = given<MEMBERSHIP_BENEFITS>()) {
    using BENEFIT = Define::MEMBERSHIP_BENEFITS_TYPE;
    if (benefits->benefitsType == BENEFIT::SKILLCARD_ENCHANT)
      return SkillEnchantProbabilityArg{benefits->skillProbId, benefits->ownAbilityId};
    if (benefits->benefitsType == BENEFIT::SKILLCARD_MIX)
      return SkillMixProbabilityArg{benefits->skillProbId};
  }
  if (const auto* mix = given<MIX_MILEAGE>()) return SkillMixProbabilityArg{mix->skillMixProbId};
  if (const auto* enchant = given<SKILL_ENCHANT>())
    return SkillEnchantProbabilityArg{enchant->enchantProbId, enchant->ownAbilityId};
  if (given<POWDER_MALL>()) return PowderMallProbabilityArg{};
  if (const auto* luxury = given<LUXURY_GACHA>()) return LuxuryGachaProbabilityArg{luxury->probList};
  if (given<LANDMARK_GACHA>()) return LandMarkGachaProbabilityArg{};
  if (const auto* draw = given<GACHA_INFO>()) return oddsOf(*draw);
  return {};
}

std::any Dialog::oddsOf(const GACHA_INFO& draw) const {
  if (draw._transformValuationProb >= 1) return ProbabilityArg{draw._transformValuationProb};
  if (draw._mallIndex == -1) return {};
  if (const GACHA_MALL_INFO* pack = tickets_->active() ? packOf(draw) : nullptr)
    return ProbabilityArg{0, draw._mallIndex, pack->productID, pack->gachaValue};
  return ProbabilityArg{0, draw._mallIndex, draw._gachaId, draw._count};
}

void Dialog::openOddsPage(int32_t page) {
  engine::log("Call ProbOpen URL");
  const std::string address =
      text::format(tables().GetUrl(Define::eURL_TYPE::PROB_OPEN), page, Tessly::Settings::GameCode(),
                   util::encryptedAccount(), ResourceManager::GetURLLangType(ResourceManager::LangType()));
  engine::log("POPUP URL : " + address.substr(0, address.find('?')));  // the rest names the account
  util::showWebPage(address, [](const Tessly::Result& result) {
    if (result.Success) engine::log("Call ProbOpen URL Success");
  });
}
