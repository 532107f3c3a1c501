#include "missions/mail/mailbox_popup.h"

#include "app/account_saved.h"
#include "app/lobby_state.h"
#include "core/saved.h"
#include "core/time_manager.h"
#include "data/records/define.h"
#include "engine/until.h"
#include "engine/world.h"
#include "items/owned/after_mail.h"
#include "items/owned/popup_stores.h"
#include "items/wallet_checks.h"
#include "missions/mail/mail_popup_args.h"
#include "missions/mail/receive_all.h"
#include "net/game/network_manager.h"
#include "net/messages/mail.h"
#include "text/amount_in_words.h"
#include "ui/empty_mark.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/replies.h"

namespace {

using enum Define::ITEM_TYPE::Type;

const Popup<POPUP_common_popup_mailbox> registered{"POPUP_common_popup_mailbox"};

const AccountSaved<int32_t> opensRandomBoxes{"{account}_MAIL_BOX_ITEM_CHECK"};
bool IsCheckedBoxItem() { return opensRandomBoxes > 0; }

bool ProcessCanReceive(const auto& mailInfo, bool showMessage) {
  if (hasRunOut(mailInfo.limitTime)) {
    if (showMessage) PopupManager::ShowToastID("mail_ran_out");
    return false;
  }
  return util::CanReceiveItem(mailInfo.itemType, mailInfo.itemValue, showMessage, mailInfo.iteminfo_ID);
}

// Boxes whose contents the player chooses are never opened together with the rest.
std::string_view boxesLeft() {
  const auto has = [](int32_t type) {
    return std::ranges::count(mailbox()._lstMail, type, &USER_MAIL_INFO::itemType) > 0;
  };
  if (has(ITEM_TYPE_RANDOM_BOX)) return "mailbox_boxes_left";
  return has(ITEM_TYPE_SELECT_BOX) ? "mailbox_choice_left" : std::string_view();
}

// Marks the run of "receive all", and takes the mark away however the run ends.
struct Running {
  explicit Running(ALL_RECEIVE_STATE state) { mailbox()._allReceiveState = state; }
  Running(const Running&) = delete;
  ~Running() { mailbox()._allReceiveState = ALL_RECEIVE_STATE::NONE; }
};

// A shortcut takes the popup away without its button, and so does a lost connection.
engine::Routine leftByShortcut() {
  co_await engine::nextFrame();
  if (NetworkManager::Instance().IsServerConnected()) CloseMailBox();
}

}  // namespace

POPUP_common_popup_mailbox* POPUP_common_popup_mailbox::current() {
  return dynamic_cast<POPUP_common_popup_mailbox*>(PopupManager::GetPopupRoot(PopupType::MAIL));
}

void POPUP_common_popup_mailbox::OnInitialized() {
  POPUP_Base::OnInitialized();
  InitBack(&POPUP_common_popup_mailbox::OnButton_btn_close);
  goBtnAll_->clicked.set(*this, &POPUP_common_popup_mailbox::ProcessBtnAll, ALL_RECEIVE_STATE::ALL);
  goBtnWallet_->clicked.set(*this, &POPUP_common_popup_mailbox::ProcessBtnAll, ALL_RECEIVE_STATE::WALLET);
  checkBoxObj_->clicked.set([this] { OnCheckedBoxItem(true); }, this);
  OnCheckedBoxItem(false);
  for (auto* rows : {&gifts_, &letters_})
    rows->decorate = [this](ITEM_common_popup_mailbox_list& row) {
      for (const auto* button : {&row.receive, &row.view, &row.viewTaken})
        (*button)->clicked.set([this, entry = row.item()] { open(entry); }, this);
    };

  EmptyMark::of(*goEmpty_).isKnown = [self = engine::Ref<POPUP_common_popup_mailbox>(this)] {
    return self && self->tabs_.isOpen(MAIL_BOX_TABS::MailETC) ? mailbox().knowsLetters : mailbox().knowsGifts;
  };
  listen(mailbox().changed, [this] { refresh(); });
  listen(mailbox().taken, [this] {
    ShowReceiveToast();
    refresh();
  });
  tabs_.opened = [this](MAIL_BOX_TABS) { refresh(); };
  tabs_.open(MAIL_BOX_TABS::MailBox);
  NetworkProcess::Send_CG_USER_MAIL_LIST();  // something may have come without a word
  start(dropWhatRunsOut());
}

engine::Routine POPUP_common_popup_mailbox::dropWhatRunsOut() {
  for (;; co_await engine::seconds(1)) mailbox().RefreshMail();
}

void POPUP_common_popup_mailbox::open(const MailEntry& entry) {
  if (mailbox().isTakingAll()) return;
  if (entry.letter)
    openChild({.popupType = PopupType::SPECIAL_MAIL, .arg = *entry.letter});
  else if (entry.survey)
    openChild({.popupType = PopupType::SURVEY, .arg = *entry.survey});
  else if (entry.mail.itemType == ITEM_TYPE_SELECT_BOX)
    openChild({.popupType = PopupType::SELECTION_BOX,
               .arg = SelectionBoxArg{.mailInfo = entry.mail, .iteminfo_ID = entry.mail.iteminfo_ID}});
  else
    SendReceive(entry.mail);
}

// --- the three lists

void POPUP_common_popup_mailbox::refresh() {
  switch (tabs_.current()) {
    case MAIL_BOX_TABS::MailBox:
      Refresh_MailBox();
      break;
    case MAIL_BOX_TABS::PopupStore:
      Refresh_PopupStore();
      break;
    case MAIL_BOX_TABS::MailETC:
      Refresh_MailBoxETC();
      break;
  }
  markLetters();
}

void POPUP_common_popup_mailbox::showEmpty(bool isEmpty) {
  goEmpty_->setActive(isEmpty);
  goEmptyGift_->setActive(tabs_.isOpen(MAIL_BOX_TABS::MailBox));
  goEmptyPopupStore_->setActive(tabs_.isOpen(MAIL_BOX_TABS::PopupStore));
  goEmptyETC_->setActive(tabs_.isOpen(MAIL_BOX_TABS::MailETC));
}

void POPUP_common_popup_mailbox::Refresh_MailBox() {
  mailbox().SetMailSort();
  std::vector<MailEntry> entries;
  for (const USER_MAIL_INFO& mail : mailbox()._lstMail) entries.push_back({mail});
  showEmpty(entries.empty());
  for (const auto* button : {&goBtnAll_, &goBtnWallet_})  // a tap still says why
    (*button)->object().inChildren<widget::Image>(true)->setGrey(entries.empty());
  if (mailbox().isTakingAll())
    gifts_.set(std::move(entries));  // also goes back to the top
  else
    gifts_.update(std::move(entries));
}

void POPUP_common_popup_mailbox::Refresh_PopupStore() {
  offers_.set(popupStores()._lstPopupStore);
  showEmpty(offers_.empty());
}

void POPUP_common_popup_mailbox::Refresh_MailBoxETC() {
  std::erase_if(lobbyState()._surveyInfo,
                [](const SurveyInfo::Survey& survey) { return survey._endTime <= now(); });
  std::vector<MailEntry> entries;
  for (const USER_MAIL_ETC_INFO& letter : mailbox()._lstMailETC) entries.push_back(MailEntry::of(letter));
  for (const SurveyInfo::Survey& survey : lobbyState()._surveyInfo)
    entries.push_back({.survey = std::make_shared<const SurveyInfo::Survey>(survey)});
  showEmpty(entries.empty());
  letters_.update(std::move(entries));
}

void POPUP_common_popup_mailbox::markLetters() {
  tabs_.mark(MAIL_BOX_TABS::MailETC,
             mailbox().GetMailETCCount(true) > 0 || !lobbyState()._surveyInfo.empty());
}

// --- one mail

std::string POPUP_common_popup_mailbox::toastFor(ItemKind itemType, int64_t itemValue,
                                                 int32_t itemInfoID) const {
  if (itemType == ITEM_TYPE_SELECT_BOX) return text::of("Selection_Box05");
  // A box has a popup of its own; without a type nothing has come.
  if (itemType == ITEM_TYPE_RANDOM_BOX || itemType < 1) return {};
  if (isOutdatedMaterial(itemType, itemInfoID)) return {};
  return text::of("GET_MAILGIFT", amountInWords(itemType, itemValue, itemInfoID));
}

void POPUP_common_popup_mailbox::SendReceive(const USER_MAIL_INFO& mailInfo,
                                             const SelectIndexes& selectIndex) {
  if (!ProcessCanReceive(mailInfo, true)) return;
  receiveToast_ = toastFor(mailInfo.itemType, mailInfo.itemValue, mailInfo.iteminfo_ID);
  NetworkProcess::Send_CG_RECIVE_MAIL_SELECTION(mailInfo, selectIndex);
}

void POPUP_common_popup_mailbox::SendReceive(const USER_MAIL_ETC_INFO& mailInfo,
                                             const SelectIndexes& selectIndex) {
  if (!ProcessCanReceive(mailInfo, true)) return;
  receiveToast_ = toastFor(mailInfo.itemType, mailInfo.itemValue, mailInfo.iteminfo_ID);
  if (mailInfo.itemType == ITEM_TYPE_SELECT_BOX)
    NetworkProcess::Send_CG_RECIVE_MAIL_SELECTION(mailInfo, selectIndex);
  else
    NetworkProcess::Send_CG_RECIVE_MAIL_ETC(mailInfo.seq);
}

void POPUP_common_popup_mailbox::ShowReceiveToast() {
  if (mailbox().isTakingAll() || receiveToast_.empty()) return;
  PopupManager::ShowToast(std::exchange(receiveToast_, {}));
}

// --- all mails, one after another

void POPUP_common_popup_mailbox::OnCheckedBoxItem(bool isUpdate) {
  if (isUpdate) opensRandomBoxes.set(IsCheckedBoxItem() ? 0 : 1);
  checkBoxItemObj_->setActive(IsCheckedBoxItem());
}

bool POPUP_common_popup_mailbox::IsAllReceiveType(const USER_MAIL_INFO& mailInfo) const {
  if (mailInfo.itemType == ITEM_TYPE_SELECT_BOX || hasEndedConnection(mailInfo.seq)) return false;
  if (mailInfo.itemType == ITEM_TYPE_RANDOM_BOX && !IsCheckedBoxItem()) return false;
  return mailbox()._allReceiveState != ALL_RECEIVE_STATE::WALLET || util::IsWalletType(mailInfo.itemType) ||
         mailInfo.itemType == ITEM_TYPE_CAPSULE;
}

// Mails that end earlier are taken first, and before them those without an end, which is -1. But a mail with
// a lower number is taken even if it ends later.
const USER_MAIL_INFO* POPUP_common_popup_mailbox::nextToReceive(const std::set<int64_t>& refused) {
  const auto comesBefore = [](const USER_MAIL_INFO& mail, const USER_MAIL_INFO& other) {
    return mail.limitTime < other.limitTime || mail.seq < other.seq;
  };
  const USER_MAIL_INFO* next = nullptr;
  blocked_.reset();
  for (const USER_MAIL_INFO& mail : mailbox()._lstMail) {
    if (!IsAllReceiveType(mail) || refused.contains(mail.seq)) continue;
    if (!ProcessCanReceive(mail, false))
      blocked_ = mail;
    else if (!next || comesBefore(mail, *next))
      next = &mail;
  }
  return next;
}

// Waits until the mail is gone or refused. The request's lock does not tell: any other message may open it
// before the reply comes.
engine::Task<void> POPUP_common_popup_mailbox::answerTo(net::Sent request, int64_t mailSeq) {
  using enum net::Sent::Stage;
  constexpr double patience = 10;  // seconds after the lock has opened
  if (!request) co_return;
  const auto isAnswered = [&] {
    return request.state()->stage == failed || !mailbox().GetMailDefault(mailSeq);
  };
  co_await engine::until([&] { return isAnswered() || request.state()->stage >= released; });
  co_await engine::until(isAnswered, patience);
}

engine::Routine POPUP_common_popup_mailbox::ProcessBtnAll(ALL_RECEIVE_STATE state) {
  if (mailbox().isTakingAll()) co_return;
  mailbox().RefreshMail();
  if (mailbox()._lstMail.empty()) co_return PopupManager::ShowToastID("Post_error3");
  allReceiveInfo() = {};
  bool hasTaken = false, isUnanswered = false;
  std::set<int64_t> refused;  // what stays in this run; the player has been told why
  {
    const Running running(state);
    while (const USER_MAIL_INFO* next = nextToReceive(refused)) {
      const int64_t seq = next->seq;
      const net::Sent request = NetworkProcess::Send_CG_RECIVE_MAIL(*next);
      co_await answerTo(request, seq);
      if (!mailbox().GetMailDefault(seq)) {
        hasTaken = true;
        continue;
      }
      refused.insert(seq);
      // One answer may be lost. With a second one the servers are away, and the player needn't wait for each mail.
      const bool isSilent = request && request.state()->stage != net::Sent::Stage::failed;
      if (!net::isConnected() || hasEndedConnection(seq) || (isSilent && isUnanswered)) break;
      isUnanswered |= isSilent;
    }
  }
  if (isUnanswered) PopupManager::ShowPopupEx({.message = text::of("web_not_reached")});
  OnFinishAllReceive(state, hasTaken, !refused.empty());
}

void POPUP_common_popup_mailbox::OnFinishAllReceive(ALL_RECEIVE_STATE state, bool hasTaken, bool isRefused) {
  AllReceiveInfo& received = allReceiveInfo();
  if (state == ALL_RECEIVE_STATE::ALL) received.boxesLeft = boxesLeft();
  if (!received.empty())
    openChild({.popupType = PopupType::MAIL_ALL_RESULT, .arg = received});
  else if (!isRefused)  // a refusal has been told already
    sayWhyNothingCame(state, hasTaken);
  if (!received.empty() || received.openedRandomBoxes > 0 || !mailbox().knowsGifts)
    NetworkProcess::Send_CG_USER_MAIL_LIST();
  refresh();
}

// Experience and the like are not listed, though they have been taken. When only the money is taken, a mail
// without room stays in silence: its own button says why.
void POPUP_common_popup_mailbox::sayWhyNothingCame(ALL_RECEIVE_STATE state, bool hasTaken) {
  if (blocked_ && state == ALL_RECEIVE_STATE::ALL)
    ProcessCanReceive(*blocked_, true);  // says what is full
  else if (!blocked_ && !hasTaken)
    PopupManager::ShowToastID(state == ALL_RECEIVE_STATE::ALL ? "Post_error2" : "Post_error1");
}

void POPUP_common_popup_mailbox::OnButton_btn_close() {
  if (mailbox().isTakingAll()) return;
  hasBeenLeft_ = true;
  CloseMailBox();
  Close();
}

void POPUP_common_popup_mailbox::destroyed() {
  if (!hasBeenLeft_) engine::startFree(leftByShortcut(), "left mailbox");
  POPUP_Base::destroyed();
}
