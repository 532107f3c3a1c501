// The questions about purchases and tickets, in each of their forms.
#include "app/tickets.h"
#include "data/tables/data_manager.h"
#include "testing/playing.h"
#include "text/text_of.h"
#include "ui/popup_info.h"
#include "ui/titled_question.h"
#include "ui/yes_no_dialog.h"

namespace {

using Question = POPUP_common_popup_resize_yes_no;

struct Dialogs : Playing {
  void ask(int32_t type, std::any arg) {
    told.clear();
    open({.popupType = type,
          .taskName = "Guild raid",
          .message = "Shall it be so?",
          .arg = std::move(arg),
          .okAction = [this] { told += "yes"; },
          .cancelAction = [this] { told += "no"; }});
  }
  std::string told;
};

TEST_F(Dialogs, EachFormIsAnsweredOnceByItsButtonOrTheBackKey) {
  const struct {
    const char* name;
    int32_t type;
    std::any arg;
    const char* yes;
    bool hasOdds = false;
  } forms[] = {{"plain", PopupType::OKCANCEL, {}, "btn_ok"},
               {"dust", PopupType::OKCANCEL, Question::DICE_DUST{"Trade your pieces?"}, "btn_ok"},
               {"monthly", PopupType::OKCANCEL, Question::DECO_MONTHLY{}, "btn_buy"},
               {"mix", PopupType::OKCANCEL, Question::MIX_MILEAGE{3}, "btn_ok", true},
               {"enchant", PopupType::OKCANCEL, Question::SKILL_ENCHANT{}, "btn_ok"},
               {"titled", PopupType::TITLE_OKCANCEL, {}, "btn_ok"},
               {"buy_ticket", PopupType::TITLE_OKCANCEL, TitledQuestion::BUY_RAID_TICKET, "btn_buy"},
               {"use_ticket", PopupType::TITLE_OKCANCEL, TitledQuestion::USE_RAID_TICKET, "btn_ok"}};
  for (const auto& form : forms) {
    SCOPED_TRACE(form.name);
    ask(form.type, form.arg);
    EXPECT_EQ(bool(sees("btn_probability")), form.hasOdds);
    picture(std::string("dialog_") + form.name);
    tap(form.yes);
    EXPECT_EQ(told, "yes");
    ask(form.type, form.arg), back();
    EXPECT_EQ(told, "no");
    EXPECT_EQ(popups(), 0);
  }
}

TEST_F(Dialogs, NoRaidTicketIsSoldBeyondTheDaysLimit) {
  tickets().UserGuildRaidInfo.chargeCount = 1000;
  ask(PopupType::TITLE_OKCANCEL, TitledQuestion::BUY_RAID_TICKET);
  tap("btn_buy");
  EXPECT_EQ(told, "");
  EXPECT_TRUE(shows(text::of("ticket_alert_02")));
}

TEST_F(Dialogs, GuidesToItemsOpenAndClose) {
  for (const int32_t guide : {PopupType::GOODS_DECOMPOSITION_GUIDE, PopupType::GOODS_POPUP_IMPRINT_GUIDE,
                              PopupType::DICE_POPUP_TRANSCEND_GUIDE}) {
    open(guide);
    picture("guide_" + std::to_string(guide));
    tap("btn_close");
    EXPECT_EQ(popups(), 0);
  }
  open(PopupType::COMEBACK_USER_CHANGE_EQUIP_GUIDE), back();
  picture("guide_comeback");
  tap("guide_01/pivot/blackcover");
  EXPECT_EQ(popups(), 1);
  tap("guide_02/pivot/blackcover");
  EXPECT_EQ(popups(), 0);
}

}  // namespace
