// The test player at the tabs that improve cards.
#pragma once

#include "app/game_global.h"
#include "collection/cards/enchant_tab.h"
#include "collection/cards/test_cards.h"
#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/tables/test_rows.h"
#include "testing/lost_reply.h"
#include "testing/whole_start.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"

inline const USER_MEMBERSHIP_INFO memberWithPoints{
    .groupID = 1, .classType = Define::MEMBERSHIP_CLASS_TYPE::CLASS_R, .currentPoint = 65};

struct CardUpgrades : PlayingCardScreen {
  void openTab(const std::string& name) {
    openCards();
    tap("btn_tab_" + name);
  }
  cards::Card pick(std::string_view name) {
    search(name);
    const cards::Card card = screen()._lstSkillCard().at(0);
    tap(row(0));
    return card;
  }
  engine::Ref<engine::Object> material(int index) {
    return the("pivot_enchant_inventory").inChildren<UIGridReuse>()->GetRowObjectByIndex(index);
  }
  size_t chosenMaterials() { return screen().panel<GUISkillEnchantIventory>().chosen().size(); }
  static size_t owned(int32_t id) {
    return std::ranges::count(inventory()._skillCardList, id, &SkillCard::iteminfo_skill_ID);
  }
  static int32_t inks() {
    return inventory().GetOtherItemCount(Define::ITEM_TYPE::ITEM_TYPE_SKILLENCHANT_MATERIAL, -1);
  }
  void expectBothSidesAgree() {
    EXPECT_EQ(inventory()._skillCardList.size(), serversCards().size());
    EXPECT_EQ(global().WalletInfo.gold_value, player().wallet.gold_value);
  }
  // Says yes, and does not wait for what follows as a tap does.
  void agreeAndPass(double seconds) {
    PopupManager::GetPopupRoot(PopupType::OKCANCEL)->Accept();
    pass(seconds);
  }
  void setClock(int64_t time) {
    servers().clock.set(time);
    TimeManager::SetUTCStandard(time);
    pass(1);
  }
};

struct PreparedUpgrades : CardUpgrades {
  PreparedUpgrades() { startsByItself = false; }
  USER_ITEM_SKILL& lastOf(int32_t id) {
    return *std::ranges::find(serversCards() | std::views::reverse, id, &USER_ITEM_SKILL::iteminfo_skill_ID);
  }
};

// Starts the game with the logos, so that "OK" leads through the login again.
struct CutUpgrades : CardUpgrades {
  CutUpgrades() { startsAsAWhole = true; }
  void SetUp() override {
    start();
    downloadAndPlay(*this);
    reachTheLobby(*this);
  }
  // The servers do it, and their reply is lost.
  template <class Request>
  void cutAfter(const char* button) {
    const auto held = [this] { return std::pair(serversCards().size(), player().wallet.gold_value); };
    const auto before = held();
    loseReply<Request>(servers());
    tap(button);
    tap("btn_ok");
    waitFor("The connection was lost.", 20);
    tap("OK");
    reachTheLobby(*this);
    EXPECT_EQ(servers().heard<Request>().size(), 1u);
    EXPECT_NE(held(), before);
    expectBothSidesAgree();
  }
};
