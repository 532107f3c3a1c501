#include "missions/mail/mail_rows.h"

#include "commerce/offers/popup_store_helper.h"
#include "commerce/offers/smart_popup_store.h"
#include "core/saved.h"
#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/records/rows_goods.h"
#include "data/records/rows_mall.h"
#include "data/records/rows_popup_store.h"
#include "data/records/rows_shop.h"
#include "data/tables/data_manager.h"
#include "data/tables/ui_define.h"
#include "items/icons/alltype_icon.h"
#include "items/owned/material_lists.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/template_class.h"

namespace {

const TemplateClass<ITEM_common_popup_mailbox_list> mailRow{"ITEM_common_popup_mailbox_list",
                                                            "COMMON_POPUP_MAILBOX_LIST"};
const TemplateClass<PopupStore_Item> offerRow{"PopupStore_Item", "COMMON_POPUP_MAILBOX_LIST_Special_reward"};

// All of it is red in the last two days, also what the text itself makes blue.
std::string timeLeft(int64_t seconds) {
  std::string text = strings().TimeToStr(seconds, true);
  if (seconds >= UIDefine::MAIL_ALERT_TIME) return text;
  constexpr std::string_view blue = "78c8ff", red = "FF3232";
  for (size_t at = text.find(blue); at != text.npos; at = text.find(blue, at))
    text.replace(at, blue.size(), red);
  return text::format("[{0}]{1}[-]", red, text);
}

// With an end of -1 there is no time to show.
void showTimeLeft(engine::Object& place, Countdown& time, int64_t end, std::string (*text)(int64_t)) {
  place.setActive(end != -1);
  if (end == -1)
    time.stop();
  else
    time.until(end, text);
}

// The name of a package for goods that are on trial.
std::string trialName(int32_t offerId) {
  const auto* package = SmartPopupStoreCtrl::GetPackageById(offerId);
  if (!package) return {};
  const auto* goods = tables().GetItemInfo<ITEM_GOODS>(package->rewardItemInfos[0].reward_iteminfoID);
  return goods ? text::of(package->nameStringIndex.view(), text::of(goods->name.view())) : std::string();
}

std::string nameOf(const POPUP_STORE_INFO& offer) {
  if (offer.shopPackageProductID > 0) {
    const SHOP_PACKAGE_INFO* package = tables().GetShopPackageInfo(offer.shopPackageProductID);
    return package ? text::of(package->nameIndex.view()) : std::string();
  }
  const IAP_PACKAGE_INFO* package = tables().iapPackageMap.find(offer.IAPPackageProductID);
  return package ? text::of(package->nameIndex.view()) : std::string();
}

}  // namespace

bool isOutdatedMaterial(ItemKind itemType, int32_t itemInfoID) {
  if (itemType != Define::ITEM_TYPE::ITEM_TYPE_CRAFT) return false;
  const ITEM_CRAFT* row = tables().GetItemCraftInfo(itemInfoID);
  return row && materials::isOver(*row);
}

MailEntry MailEntry::of(const USER_MAIL_ETC_INFO& letter) {
  return {.mail = {letter.seq, letter.nickName, letter.message, letter.stringType, letter.sendTime,
                   letter.limitTime, letter.iteminfo_ID, letter.itemType, letter.itemValue},
          .letter = letter};
}

void ITEM_common_popup_mailbox_list::Show(const MailEntry& entry) {
  const bool isTaken = entry.letter && entry.letter->isReceive;
  const bool isGift = !entry.letter && !entry.survey;
  receive->object().setActive(isGift);
  view->object().setActive(!isGift && !isTaken);
  viewTaken->object().setActive(isTaken);
  goClear_->setActive(isTaken);
  if (entry.survey) return showSurvey(*entry.survey);

  const USER_MAIL_DISP_INFO shown = strings().GetMailDispInfo(entry.mail);
  lblFrom_->setText(shown.from);
  lblMessage_->setText(isOutdatedMaterial(entry.mail.itemType, entry.mail.iteminfo_ID) ? text::of("shop_0960")
                                                                                       : shown.title);
  lblCount_->setText(entry.mail.itemType > 0 ? shown.count : "");  // a letter may come alone
  icon_->setActive(true);
  ITEM_alltype_icon::at(*icon_).Initialize(entry.mail);
  showTimeLeft(*time_, lblLimitTime_, entry.mail.limitTime, timeLeft);
}

void ITEM_common_popup_mailbox_list::showSurvey(const SurveyInfo::Survey& survey) {
  lblFrom_->setText(text::of(survey._mailTitle));
  lblMessage_->setText(text::of(survey._mailDesc));
  const auto reward = std::ranges::find(survey._listContents, "reward", &SurveyInfo::Survey::Contents::_type);
  const bool hasReward = reward != survey._listContents.end();
  icon_->setActive(hasReward);
  if (hasReward) ITEM_alltype_icon::at(*icon_).Initialize(reward->_rewardItemInfo);
  lblCount_->setText(hasReward ? strings().GetItemCountString(reward->_rewardItemInfo, true) : "");
  showTimeLeft(*time_, lblLimitTime_, survey._endTime, timeLeft);
}

// --- offers

void PopupStore_Item::Show(const USER_POPUPSTORE_INFO& offer) {
  const auto* row = data::firstWhere(tables()._popupStoreDataList, [&](const POPUP_STORE_INFO& one) {
    return one.id == offer.popupstoreID;
  });
  isSmart_ = !row;
  lbDesc_->setText(row ? nameOf(*row) : trialName(offer.popupstoreID));
  showTimeLeft(*time_, lbRemainTime_, offer.limittime,
               [](int64_t left) { return strings().TimeToStr(left, true); });
  goBtnReceive_->clicked.set(*this, &PopupStore_Item::OnButton_btn_Receive);
}

void PopupStore_Item::OnButton_btn_Receive() {
  enum { isNew = 1, isSeen };
  const Saved<int32_t> alert = Saved<int32_t>("{}_POPUP_STORE_ALERT").of(item().popupstoreID);
  if (alert == isNew) alert.set(isSeen);
  if (isSmart_)
    smartPopupStore().ShowTrialGoods(item().popupstoreID, true);
  else
    IapPopupStoreHelper::ShowPopupStoreGuide(item().popupstoreID, true, false);
}
