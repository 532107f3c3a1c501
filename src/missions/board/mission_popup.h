// The missions, with a tab for each kind. Opened with `true` it begins at the rewards for levels.
#pragma once

#include <set>

#include "missions/board/level_rows.h"
#include "missions/board/mission_row.h"
#include "ui/popup_base.h"
#include "ui/tabs.h"
#include "widgets/grid.h"
#include "widgets/progress_bar.h"

struct SHOP_PACKAGE_INFO;

enum class MissionTab : int32_t { COMMON, PERIOD, PURCHASE, LEVEL_UP_PACKAGE, CONTENTS, MEMBERSHIP };

class POPUP_common_popup_mission : public PopupWith<bool> {
 public:
  POPUP_common_popup_mission();
  void OnInitialized() override;
  void paused(bool isPause) override;
  void focused(bool hasFocus) override { paused(!hasFocus); }  // a desktop doesn't pause the game
  void Refresh();
  void PlayRewardEffect(engine::Object& at);
  void OnButton_btn_close();

  engine::Routine claim(MissionManager::Mission mission);
  // Pays a mission of the newcomers' programme without an advert.
  static engine::Routine claimContents(MissionManager::Mission mission);
  // Pays an advert's mission for the matches played or adverts seen so far.
  static engine::Task<bool> claimAdvert(int32_t advertisingType);  // false: refused, or not answered
  // Restarts the game into the download. A mission that counts it hears of it before.
  void downloadAdditionalBundle(const MissionManager::Mission& mission);

 private:
  using Part = items::Part;
  using Label = Bound<widget::Label>;
  struct MainReward {  // of a whole week, or of what was bought
    MainReward(POPUP_common_popup_mission* popup, const std::string& page);
    Part root, complete, icon, effectReceived, effectWaiting, effectProgress;
    Label date, desc, percent;
    Countdown remain;
    Bound<widget::ProgressBar> bar;
  };
  struct DayTab {
    DayTab(POPUP_common_popup_mission* popup, int32_t day);
    Part root, on, off, closed, closedYet, closedForever, isNew;
  };

  void bindButtons();
  void listenToNews();
  void askForEmail(bool isLock);
  engine::Routine watchLevelSale();
  MissionTab defaultTab() const;
  bool IsNew(MissionTab tab) const;
  Refusal whyNot(MissionTab tab) const;
  void showOfferedTabs();
  Rows<ITEM_common_popup_mission_list>* rowsOf(MissionTab tab);
  std::vector<MissionEntry> MakeList() const;
  std::vector<MissionPrimaryKey> shown() const;
  void showDays();
  void showPurchase();
  void showOffer(const MissionManager::Mission& main);
  void RefreshReward();
  MainReward& mainReward() { return tabs_.isOpen(MissionTab::PERIOD) ? weekReward_ : boughtReward_; }
  MissionManager::Mission mainMission() const;
  MissionManager::Missions allParts() const;
  void SendReceiveMainRewardIfPossible();
  // What sells the next missions. Null when there are none, and when the shop does not have them.
  const SHOP_PACKAGE_INFO* GetShopPackageInfo() const;
  engine::Routine ProcessShopPurchase();
  engine::Routine Co_DirectionFinalReward(bool isPurchase);
  engine::Routine Co_DirectionBuyPurchase();
  void congratulate();
  void onProgress();

  Tabs<MissionTab> tabs_;
  Bound<widget::Grid> tabStrip_{this, "Tab"};
  Rows<ITEM_common_popup_mission_list> common_, period_, purchase_, contents_, membership_;
  std::deque<DayTab> days_;
  MainReward weekReward_{this, "list_box_weekly_mission"}, boughtReward_{this, "list_box_buy_mission"};
  Label periodEmpty_{this, "list_box_weekly_mission/empty/label"};
  Part banner_{this, "list_box_buy_mission/banner"},
      buy_{this, "list_box_buy_mission/banner/btn_purchase_iap"},
      gradeEffect_{this, "Tab/btn_buy_mission/grade_effect"},
      congratulation_{this, "eff_congratulation_mission"},
      locked_{this, "list_box_Membership_mission/Locked"}, membershipPopupBtn_{this, "btn_membership"},
      eventBtn_{this, "btn_event"}, effects_{this, "pivotEff"}, levelPage_{this, "list_box_level_mission"};
  Label price_{this, "list_box_buy_mission/banner/btn_purchase_iap/lbl_price"},
      rewardForAll_{this, "list_box_buy_mission/banner/all/label"};
  BoundList<widget::Label> offered_{this, "list_box_buy_mission/banner/mission_{1..3}"};
  Bound<widget::Texture> bannerImage_{this, "list_box_buy_mission/banner/img_banner"};
  engine::Ref<Mission_LevelUpPackage> levelUpPackage_;

  int32_t periodDayNum_ = 1;
  bool purchaseMissionShown_ = false;
  std::set<MissionPrimaryKey> claimedMains_;
  std::function<void()> restartWhenReported_;  // into the additional download
};
