// The pet house: one pet with all that it can do and needs, beside the list of those who live there.
#pragma once

#include "pets/gui_pet.h"
#include "pets/lobby_pet.h"
#include "pets/pet_list.h"
#include "pets/pet_status.h"
#include "pets/sort_buttons.h"

std::string percentOf(float part, std::string_view form = "{0:0.00}%");  // rounded down

// One pet is selected at a time, by its seq in GUIPetChildPanel, and the methods read its record
// through pet(). The strings of the bound parts are paths below this panel, so a part that moves
// in the layout needs its path changed here. Fills and hatchings run as routines beside the
// redraws, which is why a redraw stops or hides what they leave.
class GUIPet_House : public GUIPetChildPanel, public PetScreenTypes {
 public:
  void SelectPet(int64_t seq) override;
  void OnShow() override;
  void OnHide() override;
  void Initialize() override;
  void Release() override;
  // Settles first which pet to show, then calls the private one with that pet. Without pets it
  // stops at the empty view.
  void UpdateContent() override;
  void created() override;
  void disabled() override;

 private:
  using Label = Bound<widget::Label>;
  using Bar = Bound<widget::ProgressBar>;
  using Part = items::Part;

  // --- what is shown
  void InitComponent();
  void InitTabs();
  void SelectedTab(int32_t index);
  // Leaves a hatched pet selected and otherwise picks one. It can end with none.
  void InitializePet();
  void UpdateContent(const USER_PET_INFO& selectedPet);
  void showPet();
  void updatePanels();
  void UpdateText();
  // Puts the values back to 0 and sets the locks for an egg or a pet, so it must run before
  // UpdateProfile and UpdateActivity.
  void InitializeStatus();
  void UpdateProfile();
  // The default form drops zeros at the end: 50 reads 50%, while percentOf by default writes
  // 50.00%.
  void showExp(float part, bool isGreatest, std::string_view form = "{0:0.##}%");
  void UpdateActivity();
  void UpdateIcon();
  engine::Ref<LobbyPet> CreatePet(int32_t petId);
  engine::Ref<LobbyPet> figure();  // of the selected pet, if it was made
  void UpdateTrainingTimes();
  void countTo(int64_t end);
  void UpdateHeartReward();
  void UpdateLang();
  engine::Routine UpdateResetTime();  // gives the pet all meals and games when its new day begins
  bool IsEmpty() const { return emptyObj_->active(); }
  // One side is shown at a time, and IsLobbyPet reads the on side back. While a request is under
  // way it therefore tells what the player chose, not what the server has.
  void SetLobbyPet(bool isOn) {
    lobbyPetOn_->setActive(isOn);
    lobbyPetOff_->setActive(!isOn);
  }
  bool IsLobbyPet() const { return lobbyPetOn_->active(); }
  void showLobbyPet();               // the switch as the server has it
  const USER_PET_INFO& pet() const;  // an empty record for none

  // --- what the player does
  void OnFeed();
  void OnTakeCareOf();
  void OnPetGiveUp();
  void OnInputNickName();
  void OnRewardHeart();
  engine::Routine OnLobbyPet(bool isRegistered);
  // Starts SendHatcing at a yes as a routine of its own, so this one ends without waiting for the
  // server.
  engine::Routine AskToHatch(int64_t egg);
  engine::Routine SendHatcing(int64_t egg);
  void SendTrainingResult();
  void OnUpdateInventory(const EVENT_UPDATE_PET_INVENTORY& event);
  void ProcessTutorial();

  // --- how it went (house_animations.cpp)
  engine::Routine PlayHatchingAnimation(int64_t seq);
  // Called at each full redraw, whether or not a hatching runs, so it has to bear having nothing
  // to stop.
  void stopHatching() const;
  void HatchAnimationCompleted();
  void OnLevelUp(const USER_PET_INFO& petInfo);
  // `increaseLevel` and `increaseStep` are differences. The other increases are the new values.
  engine::Routine CoLevelUpAnimation(USER_PET_INFO currentPet, int32_t increaseLevel, int32_t increaseExp,
                                     float speed);
  // These routines take the pet by value. They can be suspended while the records change, and a
  // reference could outlive the record it came from.
  engine::Routine CoStaminaAnimation(USER_PET_INFO currentPet, int32_t increaseStamina, float speed);
  void OnHeartExpUp(const USER_PET_INFO& petInfo);
  engine::Routine CoHeartAnimation(USER_PET_INFO currentPet, int32_t increaseStep, int32_t increaseHeartExp,
                                   float speed);
  void OnLevelUpAnimationSkip();
  // Runs when another pet is chosen and when the panel hides, so that no bar goes on filling for a
  // pet that is no longer shown.
  void stopFills();

  // contentObj_ and emptyObj_ take turns: UpdateContent sets one to the opposite of the other.
  Part contentObj_{this, "info/left/content"}, petIconObj_{this, "info/left/pet_icon"},
      emptyObj_{this, "info/empty"}, toShop_{this, "info/empty/btn_shop"},
      whyEmpty_{this, "info/empty/label"};

  // --- the portrait
  Part hatchingAnimation_{this, "info/left/pet_icon/hatch_state"},
      petRootObj_{this, "info/left/pet_icon/hatch_state/pet"},
      remainObj_{this, "info/left/pet_icon/hatch_state/hatch"},
      completedHatchObj_{this, "info/left/pet_icon/hatch_state/check"},
      completedTrainingObj_{this, "info/left/pet_icon/hatch_state/traning_check"},
      collect_{this, "info/left/pet_icon/hatch_state/traning_check/button"};
  // The braces name three siblings under one parent, which UpdateContent hides together.
  BoundList<engine::Object> effectList_{
      this, "info/left/pet_icon/hatch_state/{eff_open_ing,eff_open_waiting,eff_open_start}"};
  // The flat picture serves eggs. A hatched pet stands as a figure under petRootObj_.
  Bound<widget::Texture> icon_{this, "info/left/pet_icon/hatch_state/Texture"};
  Label remainDesc_{this, "info/left/pet_icon/hatch_state/hatch/common/label"};
  Countdown remainTime_{this, "info/left/pet_icon/hatch_state/hatch/common/remain_time"};
  // Found by the id of the kind and not by the seq of the pet, so two pets of one kind share a
  // figure.
  PetFigures figures_;

  // --- its values
  Label petName_{this, "info/left/content/Label_pet_name"},
      disposition_{this, "info/left/content/propensity/propensity"},
      level_{this, "info/left/content/lv/level"}, exp_{this, "info/left/content/exp/value"},
      staminaValue_{this, "info/left/content/gauge_stamina_love/stamina/gauge_bar/stamina/value"},
      staminaMax_{this, "info/left/content/gauge_stamina_love/stamina/gauge_bar/stamina/max"},
      heartStep_{this, "info/left/content/gauge_stamina_love/love/icon_love/Label"},
      heartPercent_{this, "info/left/content/gauge_stamina_love/love/gauge_bar/love/value"};
  Bar expProgress_{this, "info/left/content/exp/gauge_bar"},
      staminaProgress_{this, "info/left/content/gauge_stamina_love/stamina/gauge_bar"},
      heartProgress_{this, "info/left/content/gauge_stamina_love/love/gauge_bar"};
  // Of the reward marks below, UpdateHeartReward turns on heartRewardWaits_ or allHeartRewards_
  // but not both, and rewardStateRoot_ hides them together.
  Part levelUpFx_{this, "info/left/content/lv/eff_PET_house_lv_up"},
      rewardStateRoot_{this, "info/left/content/gauge_stamina_love/love_reward"},
      heartRewards_{this, "info/left/content/gauge_stamina_love/love_reward/reward_before"},
      heartRewardWaits_{this, "info/left/content/gauge_stamina_love/love_reward/reward_recieve"},
      allHeartRewards_{this, "info/left/content/gauge_stamina_love/love_reward/reward_black"};

  // --- its buttons
  Part feed_{this, "info/left/content/btn/btn_feeding"}, play_{this, "info/left/content/btn/btn_play"},
      dailyFoodLockObj_{this, "info/left/content/btn/btn_feeding/dim"},
      playLockObj_{this, "info/left/content/btn/btn_play/dim"},
      lobbyPetObj_{this, "info/left/content/btn/btn_lobby"},
      lobbyPetOff_{this, "info/left/content/btn/btn_lobby/off"},
      lobbyPetOn_{this, "info/left/content/btn/btn_lobby/on"},
      petGiveUpObj_{this, "info/left/content/btn_give_up"},
      nicknameChangeObj_{this, "info/left/content/btn_name"}, guide_{this, "info/left/content/btn_guide"};
  Label foodLeft_{this, "info/left/content/btn/btn_feeding/price/value"},
      foodMax_{this, "info/left/content/btn/btn_feeding/price/max"},
      playsLeft_{this, "info/left/content/btn/btn_play/price/value"},
      playsMax_{this, "info/left/content/btn/btn_play/price/max"};

  Part skillTab_{this, "info/left/content/tab/btn_tab_skill"},
      statTab_{this, "info/left/content/tab/btn_tab_stat"}, skillPanel_{this, "info/left/content/skill"},
      statPanel_{this, "info/left/content/stat"};
  // Both arrays go by the same index, and SelectedTab walks them together.
  std::array<TabButton, 2> tabs_;
  std::array<engine::Ref<GUIPetChildPanel>, 2> tabPanels_;

  // --- the list
  Part list_{this, "info/right"}, byLevel_{this, "info/right/tab/btn_Sort"},
      byStamina_{this, "info/right/tab/btn_Latest"};
  Label count_{this, "info/right/tab/pet_count/value"}, countMax_{this, "info/right/tab/pet_count/max"};
  // Null until Initialize has made it, which is why redraws and list events check it first.
  engine::Ref<UIPetHouseInventory> inventory_;
  // Its sort function captures this panel and uses inventory_. Release clears it.
  PetSortButtons sorted_;

  Part goPetLang_{this, "info_lang"}, levelUpAniSkipObj_{this, "levelup_ani_skip"},
      hatchAniSkipObj_{this, "hatch_ani_skip"};
  PetLangMarks languages_{this, "info_lang/"};
};
