#include "net/messages/mail.h"

#include <gmock/gmock.h>

#include "app/game_global.h"
#include "app/lobby_state.h"
#include "core/saved.h"
#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/tables/ui_define.h"
#include "items/owned/inventory.h"
#include "items/owned/mailbox.h"
#include "items/owned/play_boxes.h"
#include "lobby/gui_lobby.h"
#include "match/entry/match_making.h"
#include "missions/mail/mail_requests.h"
#include "net/messages/guild_raid.h"
#include "net/messages/missions.h"
#include "net/messages/rankings.h"
#include "servers/mailbox.h"
#include "servers/offers.h"
#include "servers/strict.h"
#include "testing/match_end.h"
#include "testing/playing.h"
#include "testing/quick_taps.h"
#include "testing/whole_start.h"
#include "text/text_of.h"
#include "ui/direct_move_manager.h"
#include "ui/news.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"

namespace {

using enum Define::ITEM_TYPE::Type;
using testing::SizeIs;

struct MailPlayed : Playing {
  std::vector<USER_MAIL_INFO>& mails() { return player().state<servers::Mailbox>().mails; }
  void put(int32_t type, int32_t id, int64_t value) {
    servers::mail(player(), {type, id, value, "mail_reward", "mail_reward_desc"});
  }
  void openMail() { tap("btn_message"); }
  std::string count() { return textOf("btn_message/new"); }
};

TEST_F(MailPlayed, OneGiftIsTaken) {
  const int64_t gold = global().WalletInfo.gold_value;
  EXPECT_EQ(count(), "11") << "eight gifts, two letters and a survey";
  openMail();
  picture("mailbox");
  tap({"btn_reward", "3,000"});
  EXPECT_TRUE(shows("@GET_MAILGIFT"));
  picture("mailbox_gold_taken");
  EXPECT_EQ(global().WalletInfo.gold_value, gold + 3000);
  EXPECT_THAT(mails(), SizeIs(7));
  tap("btn_close");
  EXPECT_EQ(count(), "10");
}

TEST_F(MailPlayed, ASecondTapTakesNoOtherGiftThatMovesUnderTheFinger) {
  openMail();
  tapTwiceQuickly(*this, {"btn_reward", "3,000"});
  pass(2);
  EXPECT_THAT(mails(), SizeIs(7));
}

TEST_F(MailPlayed, BriskTapsTakeOneGiftAfterTheOther) {
  mails().clear();
  for (int64_t gold = 1; gold <= 5; ++gold) put(ITEM_TYPE_GOLD, 0, gold);
  restart();
  openMail();
  servers().delay<P_CG_RECEIVE_MAIL>(0.3);
  tapBriskly(*this, sight::middleOf(the({"btn_reward", "Gold 5"})), 2.2);
  pass(1);
  EXPECT_THAT(mails(), SizeIs(0));
}

TEST_F(MailPlayed, AGiftFromBeforeAPurchaseIsListedToo) {
  put(ITEM_TYPE_GOLD, 0, 1);
  mailbox().AddMail(servers::mail(player(), {ITEM_TYPE_GOLD, 0, 2, "mail_reward", "mail_reward_desc"}));
  NetworkProcess::Send_CG_USER_MAIL_LIST();
  waitUntil([this] { return mailbox()._lstMail.size() == mails().size(); });
  openMail();
  scrollTo("list_box/ScrollView", "Gold 1");
}

TEST_F(MailPlayed, PrizesAreChosenFromABox) {
  mails().clear();
  put(ITEM_TYPE_SELECT_BOX, 1, 1);
  restart();
  openMail();
  tap("btn_reward");
  tap("btn_ok");
  EXPECT_TRUE(shows(text::of("Selection_Box03")));
  tap("@goods_warm_scarf");
  picture("selection_box");
  tap("btn_ok");
  EXPECT_TRUE(shows(text::of("Selection_Box05")));
  ASSERT_THAT(mails(), SizeIs(1));
  EXPECT_EQ(mails()[0].itemType, ITEM_TYPE_GOODS);
  EXPECT_TRUE(shows("@goods_warm_scarf"));
  const size_t pieces = inventory()._lstGoods.size();
  tap("btn_reward");
  waitUntil([&] { return inventory()._lstGoods.size() == pieces + 1; });
}

TEST_F(MailPlayed, ChosenPrizesThatAreOnTheirWayAreNotDenied) {
  mails().clear();
  put(ITEM_TYPE_SELECT_BOX, 1, 1);
  restart();
  openMail();
  servers().delay<P_CG_USER_MAIL_LIST>(3);
  tap("btn_reward");
  tap("@goods_warm_scarf");
  tap("btn_ok");
  EXPECT_TRUE(shows("@loading"));
  waitFor("@goods_warm_scarf");
  tap("btn_reward");
  waitFor(text::of("mailbox_no_gift"));
}

TEST_F(MailPlayed, WhatWasInABoxIsListedAlsoAfterARefusal) {
  mails().clear();
  put(ITEM_TYPE_RANDOM_BOX, 1, 1);
  put(ITEM_TYPE_GOLD, 0, 5);
  restart();
  servers().replace([this](servers::Player& player, const P_CG_RECEIVE_MAIL& request) {
    if (request.userMailInfo.itemType != ITEM_TYPE_RANDOM_BOX)
      return player.refuse(PACKET_ERROR_CODE::ERROR_RECEIVE_MAIL, noRoomForPets);
    put(ITEM_TYPE_GOLD, 0, 77);
    P_GC_RECEIVE_MAIL_RANDOMBOX reply;
    reply.mailSeq = request.userMailInfo.seq;
    player.send(reply);
  });
  openMail();
  tap("CheckBox");
  tap("btn_all");
  waitFor("Gold 77");
}

struct RefusedMail : MailPlayed {
  RefusedMail() { startsAsAWhole = true; }
};
TEST_F(RefusedMail, KeepsTheOthersOnlyOnce) {
  downloadAndPlay(*this);
  mails().clear();
  for (int64_t gold = 1; gold <= 3; ++gold) put(ITEM_TYPE_GOLD, 0, gold);
  const int64_t refused = mails()[0].seq;
  servers().replace([=, this](servers::Player& player, const P_CG_RECEIVE_MAIL& request) {
    const int64_t seq = request.userMailInfo.seq;
    if (seq == refused) return player.refuse(PACKET_ERROR_CODE::ERROR_RECEIVE_MAIL);
    std::erase_if(mails(), [=](const USER_MAIL_INFO& one) { return one.seq == seq; });
    P_GC_RECEIVE_MAIL_WALLET reply;
    reply.mailSeq = seq;
    reply.walletInfo = player.wallet;
    player.send(reply);
  });
  reachTheLobby(*this);
  openMail();
  tap("btn_all");
  waitFor(connectionLost);
  tap("btn_ok");
  reachTheLobby(*this);
  EXPECT_THAT(mails(), SizeIs(3));
  openMail();
  tap("btn_all");
  pass(1);
  picture("mailbox_one_refused");
  EXPECT_THAT(mails(), SizeIs(1));
  tap("btn_all");
  pass(1);
  EXPECT_TRUE(shows("@Post_error2"));
}

// The servers refuse it, and break the connection with that.
TEST_F(MailPlayed, WhatRunsOutIsNotAskedFor) {
  mails().clear();
  put(ITEM_TYPE_GOLD, 0, 5);
  put(ITEM_TYPE_SELECT_BOX, 1, 1);
  put(ITEM_TYPE_GOLD, 0, 7);
  mails()[0].limitTime = mails()[1].limitTime = servers().clock.now() + 30;
  restart();
  openMail();
  tap({"btn_reward", "Choice Box x1"});
  tap("@goods_warm_scarf");
  pass(30);
  tap("btn_ok");
  EXPECT_TRUE(shows(text::of("mail_ran_out")));
  picture("mailbox_ran_out");
  EXPECT_TRUE(shows("Gold 7") && !shows("Gold 5"));
  EXPECT_THAT(servers().heard<P_CG_RECEIVE_MAIL>(), testing::IsEmpty());
}

TEST_F(MailPlayed, WhatHasRunOutIsNotCountedInTheLobby) {
  mails().clear();
  put(ITEM_TYPE_GOLD, 0, 5);
  put(ITEM_TYPE_GOLD, 0, 7);
  restart();
  const int before = std::stoi(textOf("btn_message/new/label"));
  mails()[0].limitTime = servers().clock.now() + 30;
  restart();
  EXPECT_EQ(std::stoi(textOf("btn_message/new/label")), before);
  go(SCENE_CHANNEL);
  pass(31);
  go(SCENE_LOBBY);
  EXPECT_EQ(std::stoi(textOf("btn_message/new/label")), before - 1);
}

TEST_F(MailPlayed, BoxesThatStayAreNamedWhenAllElseIsTaken) {
  mails().clear();
  put(ITEM_TYPE_RANDOM_BOX, 1, 1);
  put(ITEM_TYPE_GOLD, 0, 5);
  restart();
  openMail();
  tap("btn_all");
  waitFor("Gold 5");
  tap("btn_ok");
  EXPECT_TRUE(shows(text::of("mailbox_boxes_left")));
  picture("mailbox_boxes_left");
}

TEST_F(MailPlayed, WhatMasteryGainsIsToldBeforeTheBoxesThatStay) {
  mails().clear();
  put(ITEM_TYPE_RANDOM_BOX, 1, 1);
  put(ITEM_TYPE_CHARACTER, 1, 2);
  restart();
  openMail();
  tap("btn_all");
  tap("btn_ok");
  pass(0.2);
  EXPECT_TRUE(shows(text::of("mastery_character_alert_result", 3)));
  waitFor("@mailbox_boxes_left");
}

TEST_F(MailPlayed, ABoxOfChoiceIsNotCalledForgottenWhenTheOthersWereOpened) {
  mails().clear();
  put(ITEM_TYPE_SELECT_BOX, 1, 1);
  put(ITEM_TYPE_GOLD, 0, 5);
  restart();
  openMail();
  tap("btn_all");
  waitFor("Gold 5");
  tap("btn_ok");
  EXPECT_TRUE(shows(text::of("mailbox_choice_left")));
  picture("mailbox_choice_left");
}

TEST_F(MailPlayed, AVisitCountsForItsMissionAlsoWhenAShortcutEndsIt) {
  const auto visits = [this] {
    return std::ranges::count(servers().heard<P_CG_NOTICE_USER_MISSION>(),
                              Define::MISSION_LOG_TYPE::MLT_SHOW_MAILBOX, &P_CG_NOTICE_USER_MISSION::mltType);
  };
  openMail();
  DirectMoveManager::Instance().StartMove(DirectMoveManager::COMMON, UIDefine::DIRECT_MOVE_TYPE::MISSION);
  waitUntil([&] { return visits() == 1; });
  while (popups() > 0) back();
  openMail();
  back();
  pass(1);
  EXPECT_EQ(visits(), 2) << "once for each visit";
}

constexpr const char* twoPages = R"({"desc":"agit_guide_map"})";  // any text with a semicolon

TEST_F(MailPlayed, ALetterIsReadToItsEndAndItsItemTakenOnce) {
  player().state<servers::Mailbox>().letters[0].message = twoPages;
  restart();
  openMail();
  tap("btn_tab_ETC");
  picture("mailbox_letters");
  tap({"btn_view", text::of("special_mail_message_1")});
  back();
  pass(1);
  EXPECT_EQ(popups(), 2) << "the mailbox lies below";
  picture("letter");
  EXPECT_FALSE(canTap("btn_ok")) << "the item lies on the last page";
  tap("btn_next");
  picture("letter_last_page");
  tap("btn_ok");
  EXPECT_EQ(mailbox().GetMailETCCount(true), 1);
  tap("btn_ok");
  EXPECT_EQ(popups(), 1);
  EXPECT_THAT(servers().heard<P_CG_RECEIVE_MAIL_ETC>(), SizeIs(1));
}

// Its writer has forgotten to name a text, or the name was cut off.
TEST_F(MailPlayed, WhatComesWithALetterWithoutATextCanBeTaken) {
  auto& letters = player().state<servers::Mailbox>().letters;
  letters[0].message = "Sorry for yesterday!";
  letters[1].message = R"({"desc":"let)";
  restart();
  openMail();
  tap("btn_tab_ETC");
  for (int left = 1; const char* letter : {"Thank you for playing!", "A present for the update"}) {
    tap({"btn_view", letter});
    pass(1);
    picture("letter_without_text_" + std::to_string(left));
    tap("btn_ok");
    waitUntil([&] { return mailbox().GetMailETCCount(true) == left; });
    --left;
    back();
    pass(1);
  }
}

TEST_F(MailPlayed, BracesInALetterStay) {
  auto& letter = player().state<servers::Mailbox>().letters[0];
  const std::string name = player().userInfo.nickName.str();
  allowFlaw("has a placeholder that nobody filled");
  for (const auto& [written, shown] :
       {std::pair<std::string, std::string>{"{0}, thank you!", name + ", thank you!"},
        {"{5} gifts for {0}", "{5} gifts for " + name},
        {"Dear {name}, dear {0}", "Dear {name}, dear " + name}}) {
    letter.message = written;
    restart();
    openMail();
    tap("btn_tab_ETC");
    tap({"btn_view", text::of("special_mail_message_1")});
    pass(1);
    EXPECT_EQ(textOf("UI/Label"), shown);
  }
}

TEST_F(MailPlayed, ALetterMayComeAlone) {
  auto& letters = player().state<servers::Mailbox>().letters;
  for (USER_MAIL_ETC_INFO& letter : letters) {
    letter.itemType = letter.iteminfo_ID = 0;
    letter.itemValue = 0;
  }
  letters[0].message = twoPages;
  restart();
  openMail();
  tap("btn_tab_ETC");
  picture("mailbox_letter_alone");
  tap({"btn_view", text::of("special_mail_message_1")});
  pass(1);
  tap("btn_next");
  picture("letter_alone");
  EXPECT_FALSE(shows("x0"));
  tap("btn_ok");
  pass(1);
  EXPECT_EQ(popups(), 1);
  EXPECT_EQ(mailbox().GetMailETCCount(true), 1);
}

TEST_F(MailPlayed, ASurveyIsAnsweredAndPays) {
  openMail();
  tap("btn_tab_ETC");
  tap({"btn_view", text::of("survey_sample")});
  picture("survey");
  tap("btn_next");
  tap("btn_next");
  EXPECT_TRUE(shows(text::of("u response requred survey")));
  tap(text::of("survey_sample_board_1"));
  tap(text::of("survey_sample_board_2"));
  picture("survey_one_choice");
  tap("btn_next");
  tap(text::of("survey_sample_likes_1"));
  tap(text::of("survey_sample_likes_4"));
  picture("survey_many");
  tap("btn_next");
  type("Input", "More dice!");
  picture("survey_text");
  tap("btn_next");
  picture("survey_reward");
  tap("btn_ok");
  waitUntil([] { return lobbyState()._surveyInfo.empty(); });
  waitUntil([] { return mailbox().GetMailDefaultCount() == 9; });
  const auto sent = servers().heard("/friend/SurveyResponse");
  ASSERT_THAT(sent, SizeIs(1));
  EXPECT_EQ(sent[0].text("responseJson"),
            R"({"id":1,"listResponse":[{"page":2,"surveyType":1,"responseValue":["0","1","0","0","0"]},)"
            R"({"page":3,"surveyType":2,"responseValue":["1","0","0","1","0"]},)"
            R"({"page":4,"surveyType":3,"responseValue":["More dice!","0","0","0","0"]}]})");
}

TEST_F(MailPlayed, ASurveyThatIsRefusedGoesAndOneThatIsLostStays) {
  const auto answer = [this] {
    openMail();
    tap("btn_tab_ETC");
    tap({"btn_view", text::of("survey_sample")});
    tap("btn_next");
    tap(text::of("survey_sample_board_1"));
    tap("btn_next");
    tap(text::of("survey_sample_likes_1"));
    tap("btn_next");
    type("Input", "More dice!");
    tap("btn_next");
    tap("btn_ok");
  };
  servers().replace("/friend/SurveyResponse", [](const auto&) { return servers::WebReply{.status = 500}; });
  answer();
  waitFor("@web_perhaps_done");
  tap("btn_ok");
  EXPECT_EQ(lobbyState()._surveyInfo.size(), 1u);
  PopupManager::CloseAllPopup();
  pass(1);

  servers().replace("/friend/SurveyResponse", [](const auto&) { return servers::failure(-9000); });
  answer();
  waitFor("(-9000)");
  picture("survey_refused");
  tap("btn_ok");
  EXPECT_TRUE(lobbyState()._surveyInfo.empty());
}

TEST_F(MailPlayed, WhatWasBoughtAndDrawnIsCollected) {
  mails().clear();
  player().wallet.mileage_value = 2000;
  restart();
  Saved<std::string>("Shop").set("seen");
  go(SCENE_SHOP);
  tap({"btn_purchase", "75"});
  tap("btn_ok");
  tap("OK");
  go(SCENE_LOBBY);
  open(PopupType::LUXURY_SHOP);
  tap({"btn_Price", "@luxury_box_bright"});
  tap("btn_panel/button");
  tap("btn_ok");
  pass(0.6);
  back();
  waitFor("@luxury_tap");
  back();
  tap("btn_ok");
  ASSERT_THAT(mails(), SizeIs(2));
  PopupManager::CloseAllPopup();
  pass(1);
  openMail();
  picture("mailbox_purchase");
  tap("btn_all");
  waitUntil([this] { return mails().empty(); });
  pass(0.5);
  picture("mailbox_purchase_taken");
}

TEST_F(MailPlayed, ExperienceAloneIsTakenAmongAllWithoutBeingDenied) {
  mails().clear();
  put(ITEM_TYPE_USER_EXP, 0, 1);
  restart();
  openMail();
  tap("btn_all");
  waitUntil([this] { return mails().empty(); });
  pass(0.5);
  EXPECT_FALSE(shows(text::of("Post_error2")));
}

TEST_F(MailPlayed, TheGiftsOfALevelThatAMailHasBroughtAreThereAtOnce) {
  const int64_t before = player().userInfo.exp;
  for (const char* button : {"btn_reward", "btn_all"}) {
    player().userInfo.exp = before;
    mails().clear();
    put(ITEM_TYPE_USER_EXP, 0, 20'000);
    restart();
    openMail();
    tap(button);
    pass(1);
    EXPECT_TRUE(sees("btn_reward")) << button;
  }
}

TEST_F(MailPlayed, ATicketIsOpenedLikeADraw) {
  mails().clear();
  put(ITEM_TYPE_CHARACTER_TICKET, 2, 1);
  restart();
  const size_t owned = inventory()._characterList.size();
  openMail();
  tap("btn_reward");
  pass(2);
  picture("mailbox_ticket");
  EXPECT_GT(inventory()._characterList.size(), owned);
  EXPECT_GE(popups(), 2);
}

TEST_F(MailPlayed, WhatComesDuringAMatchIsToldAfterIt) {
  mails().clear();
  put(ITEM_TYPE_CHARACTER_TICKET, 2, 1);
  restart();
  const auto isTold = [](PopupType::Type type) { return bool(PopupManager::GetPopupRoot(type)); };
  NetworkProcess::Send_CG_SINGLE_MATCH(Define::PLAY_TYPE::PLAY_TYPE_AI_2, 1, -1, 1);
  waitUntil([this] { return canTap("btn_roll"); }, 60);
  const size_t owned = inventory()._characterList.size();
  NetworkProcess::Send_CG_RECIVE_MAIL(mails()[0]);
  P_GC_USE_RANK_REWARD_LADDER season;
  season.ladderType = Define::LADDER_TYPE_NORMAL;
  season.season = 4;
  season.round = 1;
  season.rank = 7;
  season.peopleCount = 100;
  player().send(season);
  pass(3);
  picture("told_in_no_match");
  EXPECT_GT(inventory()._characterList.size(), owned);
  EXPECT_FALSE(isTold(PopupType::COMMON_GACHA_RESULT) || isTold(PopupType::LAST_SEASON_RANKING));
  endMatch(*this, true);
  pass(2);
  EXPECT_FALSE(isTold(PopupType::COMMON_GACHA_RESULT) || isTold(PopupType::LAST_SEASON_RANKING));
  back();
  waitUntil([&] { return isTold(PopupType::LAST_SEASON_RANKING); }, 60);
  pass(1);
  picture("season_after_the_match");
  back();
  waitUntil([&] { return isTold(PopupType::COMMON_GACHA_RESULT); });
  pass(3);
  picture("prize_after_the_match");
}

TEST_F(MailPlayed, CardsOfATicketComeOnARingThatCanBeSpun) {
  mails().clear();
  put(ITEM_TYPE_SKILLCARD_TICKET, 1, 1);
  restart();
  openMail();
  tap("btn_reward");
  pass(1.5);
  picture("mailbox_card_ticket");
  EXPECT_FALSE(sees("tutorial_skillcard_back")) << "it would cover the card in front";
  dragBy("card_01/img_skillcard_back", {-200, 0});
  pass(1.5);
  EXPECT_NEAR(the("card_03").position().x, 0, 1);
}

TEST_F(MailPlayed, AnOfferIsHeldForThePlayer) {
  player().state<servers::Offers>().open = {
      {.popupstoreID = 1, .remainPlaygameCount = 0, .limittime = servers().clock.now() + 7200}};
  restart();
  openMail();
  tap("btn_tab_Special");
  picture("mailbox_offer");
  tap("list_box_PopupStore/btn_reward");
  picture("mailbox_offer_open");
  EXPECT_TRUE(PopupManager::GetPopupRoot(PopupType::POPUP_STORE_GUIDE));
}

TEST_F(MailPlayed, KeysFromAMailOpenBoxesAtOnce) {
  servers().state<servers::Strict>().seed = 1;  // they tell of keys only when asked
  const auto keys = [] { return playBoxes().keys(PLAYBOX_KEY_TYPE::NORMAL).key_count; };
  const int32_t before = keys();
  mails().clear();
  put(ITEM_TYPE_PLAYBOX_KEY, 0, 5);
  restart();
  openMail();
  tap("btn_reward");
  waitUntil([&] { return keys() == before + 5; });
}

struct KoreanMail : MailPlayed {
  KoreanMail() { language = "kr"; }
};

TEST_F(KoreanMail, FitsItsRows) {
  openMail();
  picture("korean_mailbox");
  tap("btn_tab_Special");
  picture("korean_offers");
  tap("btn_tab_ETC");
  picture("korean_letters");
  tap("btn_view");
  pass(1);
  picture("korean_letter");
}

struct HoardersMail : MailPlayed {
  HoardersMail() { account = servers::AccountKind::hoarder; }
  void SetUp() override {
    MailPlayed::SetUp();
    waitUntil([] { return mailbox().GetMailDefaultCount() == 500; });
  }
  void takeAll() {
    tap("btn_all");
    waitUntil([] { return mailbox()._allReceiveState == ALL_RECEIVE_STATE::NONE; }, 600);
  }
};

TEST_F(HoardersMail, AllFiveHundredGiftsAreTakenAndEqualOnesAreOneRow) {
  const int64_t gold = global().WalletInfo.gold_value;
  openMail();
  picture("mailbox_500");
  takeAll();
  EXPECT_TRUE(shows("1,000")) << "a hundred times 10";
  picture("mailbox_all_taken");
  EXPECT_EQ(global().WalletInfo.gold_value, gold + 1000);
  EXPECT_THAT(mails(), SizeIs(0));
  tap("btn_ok");
  picture("mailbox_empty");
  tap("btn_close");
  EXPECT_FALSE(sees("btn_message/new"));
}

// A full pet house is the one refusal that leaves the connection alone.
TEST_F(HoardersMail, ARefusalHalfWayKeepsNoOthers) {
  int asked = 0;
  int64_t refused = 0;
  servers().replace([&](servers::Player& player, const P_CG_RECEIVE_MAIL& request) {
    const int64_t seq = request.userMailInfo.seq;
    if (++asked == 5) {
      refused = seq;
      return player.refuse(PACKET_ERROR_CODE::ERROR_RECEIVE_MAIL, noRoomForPets);
    }
    std::erase_if(mails(), [=](const USER_MAIL_INFO& one) { return one.seq == seq; });
    ++player.wallet.gold_value;
    P_GC_RECEIVE_MAIL_WALLET reply;
    reply.mailSeq = seq;
    reply.walletInfo = player.wallet;
    player.send(reply);
  });
  openMail();
  takeAll();
  waitFor("Gold 499");
  picture("mailbox_refused");  // what has come is shown
  EXPECT_EQ(asked, 500);
  EXPECT_THAT(mailbox()._lstMail, testing::ElementsAre(testing::Field(&USER_MAIL_INFO::seq, refused)));
  tap("btn_ok");
  servers().restore();
  takeAll();
  EXPECT_FALSE(mailbox().GetMailDefault(refused)) << "the player has made room meanwhile";
}

// Once may be chance. After the second time the player needn't wait for the rest.
TEST_F(HoardersMail, OneWithoutAnAnswerKeepsNoOthersAndTwoEndTheRun) {
  int asked = 0;
  servers().replace([&](servers::Player& player, const P_CG_RECEIVE_MAIL& request) {
    player.send(P_GC_GUILD_RAID_SUPPORT_ITEM());  // opens the lock
    if (++asked == 3 || asked == 8) return;
    P_GC_RECEIVE_MAIL_SPOINT reply;
    reply.mailSeq = request.userMailInfo.seq;
    reply.walletInfo = player.wallet;
    player.send(reply);
  });
  openMail();
  takeAll();
  waitFor("@web_not_reached");
  EXPECT_EQ(asked, 8);
  EXPECT_EQ(mailbox().GetMailDefaultCount(), 494);
}

TEST_F(HoardersMail, AnotherMessageThatOpensTheLockStopsNothing) {
  servers().replace([](servers::Player& player, const P_CG_RECEIVE_MAIL& request) {
    player.send(P_GC_GUILD_RAID_SUPPORT_ITEM());  // a reply of another feature, which opens the lock too
    P_GC_RECEIVE_MAIL_SPOINT reply;
    reply.mailSeq = request.userMailInfo.seq;
    reply.walletInfo = player.wallet;
    player.servers.clock.after(0.2, [&player, reply] { player.send(reply); });
  });
  openMail();
  takeAll();
  EXPECT_EQ(mailbox().GetMailDefaultCount(), 0);
}

TEST_F(HoardersMail, ACallToAMatchCanBeAnsweredHalfWay) {
  openMail();
  servers().delay<P_CG_RECEIVE_MAIL>(0.3);
  tap("btn_all");
  tellAtOnce({.popupType = PopupType::OKCANCEL, .message = "Your match begins!"});
  tap("btn_cancel");
  const int32_t left = mailbox().GetMailDefaultCount();
  waitUntil([&] { return mailbox().GetMailDefaultCount() < left; });
  servers().restore();
  waitUntil([] { return !mailbox().isTakingAll(); });
}

TEST_F(HoardersMail, ALostConnectionHalfWayLosesNothing) {
  openMail();
  servers().delay<P_CG_RECEIVE_MAIL>(1);
  tap("btn_all");
  waitUntil([] { return mailbox().GetMailDefaultCount() < 498; });
  servers().cut();
  waitUntil([] { return mailbox()._allReceiveState == ALL_RECEIVE_STATE::NONE; });
  EXPECT_GE(mailbox().GetMailDefaultCount(), std::ssize(mails())) << "what the servers hold is still there";
  picture("mailbox_cut");
}

}  // namespace
