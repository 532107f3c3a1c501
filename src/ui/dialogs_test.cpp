// The questions about purchases and tickets, in each of their forms.
#include "app/game_global.h"
#include "app/tickets.h"
#include "data/records/define.h"
#include "platform/desktop/back_end.h"
#include "servers/stamps.h"
#include "session/ads_manager.h"
#include "testing/playing.h"
#include "testing/quick_taps.h"
#include "text/text_of.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/probability_args.h"
#include "ui/titled_question.h"
#include "ui/while_allowed.h"
#include "ui/yes_no_dialog.h"

namespace {

using Question = POPUP_common_popup_resize_yes_no;

struct Dialogs : Playing {
  void ask(PopupType::Type type, std::any arg) {
    told.clear();
    open({.popupType = type,
          .taskName = "Guild raid",
          .message = "Shall it be so?",
          .arg = std::move(arg),
          .okAction = [this] { told += "yes"; },
          .cancelAction = [this] { told += "no"; }});
  }
  Question& question() { return *world().findComponent<Question>(); }
  std::string told;
};

TEST_F(Dialogs, EachFormIsAnsweredOnceByItsButtonOrTheBackKey) {
  const struct {
    const char* name;
    PopupType::Type type;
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
    ask(form.type, form.arg);
    back();
    EXPECT_EQ(told, "no");
    EXPECT_EQ(popups(), 0);
  }
}

TEST_F(Dialogs, ATapForAWindowThatClosesByItselfAnswersNothingBelow) {
  for (const bool closesByItself : {true, false}) {
    ask(PopupType::OKCANCEL, {});
    const engine::Vec2 yes = sight::middleOf(the("btn_ok"));
    bool isOver = false;
    const auto whyNot = [&] { return isOver ? Refusal::silent() : Refusal(); };
    showWhileAllowed(whyNot, {.popupType = PopupType::MAIL});
    pass(2);
    if (closesByItself)
      isOver = true;
    else
      press(engine::Key::escape);
    pass(0.3);
    ASSERT_EQ(popups(), 1);
    tapWithoutWaiting(*this, yes);
    pass(0.5);
    EXPECT_EQ(told, closesByItself ? "" : "yes");
    if (popups() > 0) back();
  }
}

TEST_F(Dialogs, TenTicketsOfADrawMayBeSpentAtOnce) {
  const auto draw = [this](int32_t held, bool isVip) {
    tickets().gacha = {{.gachaType = 0, .gachaID = 1, .ticketCount = held}};
    ask(PopupType::OKCANCEL,
        Question::GACHA_INFO{
            ._mallIndex = 0, ._gachaId = 1, ._isVip = isVip, ._btn_x10 = [this] { told += "ten"; }});
    const auto odds = std::any_cast<ProbabilityArg>(question().odds());
    return std::pair(odds.gachaID, odds.itemCount);
  };
  for (const auto& [held, isVip] : {std::pair{9, false}, {12, true}}) {
    EXPECT_EQ(draw(held, isVip), std::pair(1, int64_t{1}));
    EXPECT_FALSE(sees("btn_x10"));
    tap("btn_ok");
  }
  for (const auto& [button, answer] :
       {std::pair{"btn_x1", "yes"}, {"btn_x10", "ten"}, {"btn_cancel", "no"}}) {
    EXPECT_EQ(draw(10, false), std::pair(2, int64_t{10})) << "the odds are those of the pack";
    EXPECT_EQ(textOf("text_amount"), "x10");
    picture("dialog_tickets");
    tap(button);
    EXPECT_EQ(told, answer);
    EXPECT_EQ(popups(), 0);
  }
}

TEST_F(Dialogs, ADrawShowsItsOddsOnAPageOrInAPopupOrNowhere) {
  desktop::recordCalls();
  for (const int32_t page : {-1, 0, 77}) {
    Question::GACHA_INFO draw{._mallIndex = 0, ._gachaId = 2};
    draw._probOpenID.fill(page);
    SCOPED_TRACE(page);
    std::optional<bool> sawOdds;
    open({.popupType = PopupType::OKCANCEL,
          .message = "Draw a character?",
          .arg = draw,
          .okActionGameLog = [&](bool saw) { sawOdds = saw; }});
    ASSERT_EQ(bool(sees("btn_probability")), page >= 0);
    if (page >= 0) tap("btn_probability");
    EXPECT_EQ(bool(sees("default/name/label_title")), page == 0);
    if (page == 0) back();
    tap("btn_ok");
    EXPECT_EQ(sawOdds, page >= 0);
  }
  const auto shown = desktop::heard("CommonPlugin.ShowWebviewByUI");
  ASSERT_EQ(shown.size(), 1u);
  EXPECT_THAT(shown[0].text(1), testing::HasSubstr("id=77&"));
}

TEST_F(Dialogs, NoButtonLeadsToOddsThatNobodyTold) {
  ask(PopupType::OKCANCEL, Question::GACHA_INFO());
  EXPECT_FALSE(sees("btn_probability"));
}

TEST_F(Dialogs, AMemberIsAskedWithTheBenefitAndTheAskerHearsOfThePointsFirst) {
  using BENEFIT = Define::MEMBERSHIP_BENEFITS_TYPE;
  USER_MEMBERSHIP_INFO& membership = global().ownRecords().UserMembershipInfo;
  membership.groupID = 1;
  membership.classType = Define::MEMBERSHIP_CLASS_TYPE::CLASS_A;
  membership.currentPoint = 10;
  player().state<servers::Membership>().info = membership;
  const auto usePoints = [this](bool uses) { told += uses ? "points " : "no points "; };
  ask(PopupType::OKCANCEL, Question::MEMBERSHIP_BENEFITS{usePoints, BENEFIT::MISSION});
  EXPECT_EQ(textOf("Membersip/label"), "Shall it be so?");
  EXPECT_FALSE(sees("set_nick/label") || sees("btn_probability"));
  picture("dialog_member");
  tap("btn_ok");
  EXPECT_EQ(told, "no points yes");
  ask(PopupType::OKCANCEL, Question::MEMBERSHIP_BENEFITS{usePoints, BENEFIT::MISSION, 0, 0, "For points?"});
  tap("Checkbox");
  EXPECT_EQ(textOf("Membersip/label"), "For points?") << "the other price isn't paid";
  tap("Checkbox");
  EXPECT_EQ(textOf("Membersip/label"), "Shall it be so?");
  tap("Checkbox");
  tap("btn_ok");
  EXPECT_EQ(told, "points yes");

  membership = {};
  ask(PopupType::OKCANCEL, Question::MEMBERSHIP_BENEFITS{usePoints, BENEFIT::SKILLCARD_ENCHANT, 4, 9});
  EXPECT_TRUE(sees("set_nick/label") && sees("btn_probability"));
  const auto odds = std::any_cast<SkillEnchantProbabilityArg>(question().odds());
  EXPECT_EQ(std::pair(odds.probId, odds.ownAbilityId), std::pair(4, 9));
}

TEST_F(Dialogs, TheOtherQuestionsRunOnlyTheActionOfTheirAnswer) {
  ask(PopupType::GOODS_SUB_OPENSLOT, int64_t{120});
  EXPECT_EQ(textOf("lblPrice"), "120");
  picture("dialog_slot");
  tap("btn_crystal");
  EXPECT_EQ(told, "yes");
  ask(PopupType::GOODS_SUB_OPENSLOT, int64_t{120});
  back();
  EXPECT_EQ(told, "");
  ask(PopupType::MASTERY_POPUP_DECOMPOSITION_OKCANCEL, {});
  picture("dialog_break_down");
  tap("btn_cancel");
  EXPECT_EQ(told, "no");
  ask(PopupType::TITLE_OK, {});
  EXPECT_EQ(textOf("title_Bg/label"), "Guild raid");
  picture("dialog_titled_ok");
  tap("btn_ok");
  EXPECT_EQ(told, "yes");
  EXPECT_EQ(popups(), 0);
}

TEST_F(Dialogs, TheFreeRaidTicketEndsWithTheDaysAdverts) {
  global().ownRecords()._ads.SetUserAdvertisingInfo(
      {.type = ADVERTISING_TYPE::AD_GUILD_RAID_TICKET, .currentCount = 5, .resetTime = INT64_MAX});
  AdsManager::Initialize();
  waitUntil(AdsManager::IsLoaded);
  ask(PopupType::TITLE_OKCANCEL, TitledQuestion::BUY_RAID_TICKET);
  EXPECT_EQ(textOf("btn_free/label_cost"), "2/2");
  EXPECT_TRUE(sees("btn_free/background/background_black") && !sees("btn_buy/background/background_black"));
  picture("dialog_adverts_used");
  tap("btn_free");
  EXPECT_TRUE(shows(text::of("ticket_alert_04")));
  EXPECT_EQ(told, "");
  EXPECT_EQ(popups(), 0);
}

TEST_F(Dialogs, NoRaidTicketIsSoldBeyondTheDaysLimit) {
  tickets().UserGuildRaidInfo.chargeCount = 1000;
  ask(PopupType::TITLE_OKCANCEL, TitledQuestion::BUY_RAID_TICKET);
  EXPECT_EQ(textOf("btn_buy/lblPrice"), "30") << "the price of the last one";
  EXPECT_TRUE(sees("btn_buy/background/background_black"));
  tap("btn_buy");
  EXPECT_EQ(told, "");
  EXPECT_TRUE(shows(text::of("ticket_alert_02")));
}

TEST_F(Dialogs, AnArgumentOfAnotherKindOpensNothing) {
  expectError("GOODS_SUB_OPENSLOT takes no");
  EXPECT_FALSE(PopupManager::ShowPopupEx({.popupType = PopupType::GOODS_SUB_OPENSLOT, .arg = 1.5}));
  EXPECT_EQ(popups(), 0);
}

}  // namespace
