// The research screen: a tab for each kind of item, its chapters at the left, the chosen one at the right.
#pragma once

#include "data/records/kinds.h"
#include "tuning/research/chapter_groups.h"
#include "ui/countdown.h"
#include "ui/guide_ctrl.h"
#include "ui/tabs.h"
#include "ui/ui_root_ex.h"
#include "widgets/progress_bar.h"

// A note of the chapter that is shown.
class ResearchItem : public engine::Component {
 public:
  void show(const research::ResearchContent& content);
  void hideEffects();
  void setLit(bool isLit) { goEffRandom_->setActive(isLit); }  // by the draw
  void setFull() { goEffFull_->setActive(true); }
  bool shows(int32_t chapterId, int32_t index) const;

  std::function<void()> tapped;

 private:
  void showPrize();

  using Part = items::Part;
  using Label = Bound<widget::Label>;
  const RESEARCH_NOTE* note_ = nullptr;
  int32_t preValue_ = 0;
  Part touch_{this, "touch"}, icon_{this, "ITEM_ALLTYPE_ICON"}, goArrow_{this, "ico_arrow"},
      goClear_{this, "ico_stamp"}, goEffRandom_{this, "eff_capsule_random"},
      goEffHit_{this, "eff_capsule_hit"}, goEffFull_{this, "eff_capsule_full"};
  Label num_{this, "lb_num"}, useCapsule_{this, "count/label"};
  Bound<widget::Sprite> useCapsuleGauge_{this, "."};
};

class GUIresearch : public UIRootEx {
 public:
  void Initialize() override;
  bool OnBackKey() override;

  void OnButton_btn_select_tab_byNoteType(int32_t noteType);
  void SelectChapterList(int32_t chapterId, bool isPlayRefreshAni);
  void Refresh();

 private:
  // --- the chapters (gui_research.cpp)
  void bindButtons();
  void hearServer();
  engine::Routine SetTab(int32_t noteType);
  void RefreshChapter(bool updateCurrentChapterId);
  void showGroups(const research::Chapters& chapters, bool fromStart);
  void showRows(research::Chapters& chapters, bool fromStart);
  void SelectChapter(bool isPlayRefreshAni);
  void RefreshTabNewMark();
  void toggleTooltip();
  void openAbilities();
  int32_t guideContent() const;
  bool isGrouped() const { return research::isGrouped(currentBtnType_); }
  research::ChapterPtr current() const { return research::chapterOf(shownChapters(), currentChapterId_); }
  const research::Chapters& shownChapters() const;
  void endChange();  // ends the clip between two chapters

  // --- the chosen one (chapter_view.cpp)
  engine::Routine CoSetChapterContents(research::ChapterPtr chapter, bool isAnimated);
  void fillNotes(const research::ResearchChapter& chapter);
  void fillReward(const research::ResearchChapter& chapter);
  void fillRewardGauge(const research::ResearchChapter& chapter);
  void showGuildTime(bool isGuild);
  void fillCapsules(const research::ResearchChapter& chapter);
  void showStock(int32_t chapterId);
  void OnButton_btn_item(const research::ResearchContent& content);
  void OnButton_btn_chapter_reward(const research::ResearchChapter& chapter);

  // --- capsules (capsule_use.cpp)
  struct Press {
    engine::Ref<engine::Object> button;
    bool isCommon = false;
  };
  void bindCapsules();
  void useFrom(engine::Object& button, bool isCommon);
  // True if the capsule was used at once. Otherwise the player is asked first, or told why not; nothing
  // happens while the last one still has its effect.
  bool UseCapsule(const research::ResearchChapter& chapter, int32_t capsuleId);
  engine::Routine send(int32_t chapterId, ItemKind itemType, int32_t capsuleId, int32_t count);
  void capsuleUsed(const USER_RESEARCH_NOTE_INFO& note);
  engine::Routine CoUseCapsule(USER_RESEARCH_NOTE_INFO note);
  engine::Routine CoUseCapsuleContinuous();
  void useAgain(Press press);
  void tellWhyCovered();
  void skipDraw();

  using Part = items::Part;
  using Label = Bound<widget::Label>;

  int32_t currentChapterId_ = -1;
  int32_t currentBtnType_ = -1, guideBtnType_ = -1;  // Define::NOTE_TYPE
  research::ResearchNotes dicResearchNote_;
  // A guild's chapter is being claimed. The server then begins it anew, which is not shown before the reply.
  bool isReqGuildChapterReward_ = false;
  engine::RoutineHandle tabChange_, fill_, draw_;

  bool isAsked_ = false;            // the player has confirmed a use on this tab, and is not asked again
  bool isEnableUseCapsule_ = true;  // false from the use of a capsule until its result is shown
  bool isWaitPacket_ = false;
  std::optional<Press> held_;  // a button whose use goes on while it is pressed

  TabButton tabBtns_[research::kindsWithTab];
  Part tabs_[research::kindsWithTab]{{this, "Anchor/tab/btn_tab_character"},
                                     {this, "Anchor/tab/btn_tab_dice"},
                                     {this, "Anchor/tab/btn_tab_goods"},
                                     {this, "Anchor/tab/btn_tab_skill"},
                                     {this, "Anchor/tab/btn_tab_guild"}};
  Rows<ITEM_research_list> rows_{this, "Anchor/chapter/chapter_list/ScrollView",
                                 "Prefab/GUI/Research/RESEARCH_LIST_ITEM"};
  Part list_{this, "Anchor/chapter/chapter_list/ScrollView"},
      groups_{this, "Anchor/chapter/chapter_list/groups"},
      howTo_{this, "Anchor/chapter/chapter_list/btn_guide"}, bag_{this, "AnchorTopLeft/btn_capsule"},
      abilities_{this, "AnchorTopLeft/btn_ability_new"}, tooltipButton_{this, "Anchor/chapter/btn_tooltip"},
      tooltip_{this, "Anchor/chapter/tooltip_option"}, corner_{this, "AnchorTopRight"},
      guideButton_{this, "AnchorTopLeft/btn_guide"}, content_{this, "Anchor/chapter/chapter_content"},
      goChapterLock_{this, "Anchor/chapter/chapter_lock"}, goEffRewardSkip_{this, "RewardSkip"};
  Bound<widget::Table> table_{this, "Anchor/chapter/chapter_list/groups/Table"};
  Label tooltipText_{this, "Anchor/chapter/tooltip_option/label"};
  Bound<GuideCtrl> guideCtrl_{this, "Anchor/Guide"};

  BoundList<ResearchItem> itemReward_{this, "Anchor/chapter/chapter_content/content_list/slot_{1..7}"};
  Part rewardTouch_{this, "Anchor/chapter/chapter_content/reward/touch"},
      rewardIcon_{this, "Anchor/chapter/chapter_content/reward/ITEM_ALLTYPE_ICON"},
      rewardStamp_{this, "Anchor/chapter/chapter_content/reward/ico_stamp"},
      rewardHit_{this, "Anchor/chapter/chapter_content/reward/process/eff_capsule_hit"},
      rewardFull_{this, "Anchor/chapter/chapter_content/reward/process/eff_capsule_full"},
      remainTime_{this, "Anchor/chapter/chapter_content/reward/lb_count"};
  Label rewardCount_{this, "Anchor/chapter/chapter_content/reward/lb_num"},
      rewardHint_{this, "Anchor/chapter/chapter_content/reward/hint"};
  Countdown remain_{this, "Anchor/chapter/chapter_content/reward/lb_count"};
  Bound<widget::ProgressBar> pbRewardProcess_{this, "Anchor/chapter/chapter_content/reward/process/gage"};

  struct CapsuleButton {
    Part button, cover;
    Label count;
    CapsuleButton(engine::Component* owner, const std::string& path)
        : button(owner, path), cover(owner, path + "/disable"), count(owner, path + "/price/label") {}
    void setCovered(bool isCovered) const;
  };
  CapsuleButton goChapterCapsule_{this, "Anchor/chapter/chapter_content/btn_chapter_capsule"},
      goCommonCapsule_{this, "Anchor/chapter/chapter_content/btn_common_capsule"},
      goGuildCapsule_{this, "Anchor/chapter/chapter_content/btn_guild_capsule"};
  Bound<widget::Texture> txChapterCapsule_{this,
                                           "Anchor/chapter/chapter_content/btn_chapter_capsule/price/ico"};
};
