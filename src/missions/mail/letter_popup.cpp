// A letter: its envelope opens, its text has pages, and on the last one lies the item that came with it.
#include <boost/json.hpp>

#include "app/game_global.h"
#include "data/records/define.h"
#include "data/records/received_json.h"
#include "engine/log.h"
#include "engine/text_parts.h"
#include "items/icons/alltype_icon.h"
#include "missions/mail/mail_popup_args.h"
#include "missions/mail/mailbox_popup.h"
#include "text/string_manager.h"
#include "ui/awaited_motions.h"
#include "ui/kit.h"
#include "ui/popup_types.h"

namespace {

using Kind = Define::MAIL_STRING_TYPE;
constexpr const char* opening = "common_popup_mailbox_special_open";

size_t lookOf(int32_t stringType) {
  switch (stringType) {
    case Kind::STRING_MAIL_CS:
      return 1;
    case Kind::STRING_MAIL_APOLOGIZE:
      return 2;
    case Kind::STRING_MAIL_UPDATE:
      return 3;
    default:
      return 0;
  }
}

bool isJsonObject(std::string_view message) {
  const size_t first = message.find_first_not_of(" \t\r\n", 1);
  return message.starts_with('{') && first != message.npos &&
         (message[first] == '"' || message[first] == '}');
}

// The message names a text, whose pages end with a semicolon. One that names none is the text itself. There is
// always a page: the item lies on the last one.
std::vector<std::string> pagesOf(const USER_MAIL_ETC_INFO& letter) {
  std::string text = letter.message.str();
  if (isJsonObject(text)) {
    const boost::json::value message = data::readJson(text, data::smallJson);
    const auto* fields = message.if_object();
    const auto* key = fields ? fields->if_contains("desc") : nullptr;
    text = key && key->is_string() ? strings().GetString(std::string_view(key->get_string())) : "";
  }
  std::vector<std::string> pages;
  for (const std::string_view page : engine::filledParts(text, ";")) pages.emplace_back(page);
  if (pages.empty()) {
    engine::log("the letter " + std::to_string(letter.seq) + " has no text");
    pages.emplace_back();
  }
  return pages;
}

// "{0}" stands for the player's name. Other braces are shown as they were written.
std::string withOwnName(const std::string& page) {
  const std::string name = global().OwnerInfo.nickName.str();
  if (auto filled = text::fill(page, {name})) return *filled;
  std::string pattern;
  for (const char letter : page) pattern.append(letter == '{' || letter == '}' ? 2 : 1, letter);
  for (size_t at; (at = pattern.find("{{0}}")) != pattern.npos;) pattern.replace(at, 5, "{0}");
  return text::format(pattern, name);
}

class POPUP_common_popup_mailbox_special : public PopupWith<USER_MAIL_ETC_INFO> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    listContext_ = pagesOf(arg());
    const size_t look = lookOf(arg().stringType);
    for (const auto* parts : {&goMailEnvelop_, &goMailChar_, &goMailType_})
      for (size_t i = 0; i < parts->size(); ++i) (*parts)[i]->setActive(i == look);
    nickName_->setText(global().OwnerInfo.nickName.str());

    btnOk_->clicked.set(*this, &POPUP_common_popup_mailbox_special::OnButton_btn_ok);
    goPagePre_->clicked.set([this] { UpdateContext(curPage_ - 1); }, this);
    goPageNext_->clicked.set([this] { UpdateContext(curPage_ + 1); }, this);
    for (const auto* part : {&itemFrame_, &item_, &count_}) (*part)->setActive(hasItem());
    ITEM_alltype_icon::at(*itemAllType_).Initialize(arg());
    lblCount_->setText(strings().GetCountStringFromItemType(arg().itemType, arg().itemValue));
    UpdateReward(arg().isReceive);
    UpdateContext(0);
    listen(mailbox().taken, [this] {
      if (const USER_MAIL_ETC_INFO* letter = mailbox().GetMailETC(arg().seq)) UpdateReward(letter->isReceive);
    });
    InitBack([this] { start(CloseMail()); });
    start(OpenMail());
  }

 private:
  bool hasItem() { return arg().itemType > 0; }

  void UpdateReward(bool isReceived) {
    arg().isReceive = isReceived;
    goReceiveReward_->setActive(isReceived && hasItem());
    goLblOk_->setActive(!isReceived && hasItem());
    goLblClose_->setActive(isReceived || !hasItem());
  }

  void UpdateContext(size_t page) {
    curPage_ = page;
    const size_t last = listContext_.size() - 1;
    lblContext_->setText(withOwnName(listContext_[page]));
    page_->setActive(last > 0);
    lblPage_->setText(text::format("{0}/{1}", page + 1, last + 1));
    goPagePre_->object().setActive(page > 0);
    goPageNext_->object().setActive(page < last);
    reward_->setActive(page == last);
  }

  engine::Routine OpenMail() {
    co_await util::WaitAnimation(object().get<engine::ClipPlayer>(), opening);
    isMoving_ = false;
  }

  engine::Routine CloseMail() {
    if (std::exchange(isMoving_, true)) co_return;
    co_await util::WaitAnimationReverse(object().get<engine::ClipPlayer>(), opening);
    Close();
  }

  void OnButton_btn_ok() {
    if (arg().isReceive) return Close();
    auto* box = POPUP_common_popup_mailbox::current();
    if (!box) return;
    if (arg().itemType == Define::ITEM_TYPE::ITEM_TYPE_SELECT_BOX)
      openChild({.popupType = PopupType::SELECTION_BOX,
                 .arg = SelectionBoxArg{.mailInfoETC = arg(), .iteminfo_ID = arg().iteminfo_ID}});
    else
      box->SendReceive(arg());
    if (!hasItem()) Close();  // it has been read
  }

  BoundList<engine::Object> goMailEnvelop_{this, "Mail_Ani/envelope/type_{1..4}"},
      goMailChar_{this, "Mail_Ani/char/type_{1..4}"}, goMailType_{this, "UI/type_{1..4}"};
  Bound<widget::Label> nickName_{this, "UI/NickName"}, lblContext_{this, "UI/Label"},
      lblPage_{this, "UI/page/label"}, lblCount_{this, "UI/reward/count/label"};
  items::Part page_{this, "UI/page"}, reward_{this, "UI/reward"}, itemFrame_{this, "UI/reward/bg"},
      item_{this, "UI/reward/item"}, count_{this, "UI/reward/count"},
      itemAllType_{this, "UI/reward/item/PI_Icon"}, goReceiveReward_{this, "UI/reward/clear"},
      goLblOk_{this, "UI/reward/btn_ok/lb_ok"}, goLblClose_{this, "UI/reward/btn_ok/lb_close"};
  Bound<widget::Button> btnOk_{this, "UI/reward/btn_ok"}, goPagePre_{this, "UI/page/btn_pre"},
      goPageNext_{this, "UI/page/btn_next"};

  std::vector<std::string> listContext_;
  size_t curPage_ = 0;
  bool isMoving_ = true;  // while it opens or closes, the back key does nothing
};
const Popup<POPUP_common_popup_mailbox_special> registered{"POPUP_common_popup_mailbox_special"};

}  // namespace
