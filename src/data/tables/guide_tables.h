// Guides to screens and rules, tutorials and which are finished, and what test mode offers.
#pragma once

#include "data/tables/table.h"

struct GUIDE_CTRL_INFO;
struct GUIDE_LEFTBUTTON_INFO;
struct GUIDE_RLAYOUT_ONE_INFO;
struct GUIDE_RLAYOUT_THREE_INFO;
struct GUIDE_RLAYOUT_TWO_INFO;
struct GUIDE_SUBTYPE_INFO;
struct GUIDE_TYPE_INFO;
struct ListedIdRow;
struct TESTMODE_GOODS;
struct TESTMODE_SKILLCARD;
struct TUTORIAL_INFO;

class GuideTables {
 public:
  const TUTORIAL_INFO* GetTutorial(int32_t tutorialIndex) const;
  const TUTORIAL_INFO* GetTutorial(std::string_view configFileName) const;

  // Whether the player has finished a tutorial that only this device knows of.
  std::map<std::string, bool, std::less<>> LocalTutorialStates;
  void LoadLocalTutorials();  // from the stored settings

  data::TableList<GUIDE_CTRL_INFO> GuideCtrlInfoList;

  // The guide to the rules: its groups, the buttons of each in file order, their names, and the pages that
  // they show.
  data::TableList<GUIDE_TYPE_INFO> _lstGuide_TypeInfos;
  data::TableList<GUIDE_SUBTYPE_INFO> _lstGuide_SubTypeInfos;
  data::TableList<GUIDE_LEFTBUTTON_INFO> _lstGuide_LeftButtonInfos;
  data::TableList<GUIDE_RLAYOUT_ONE_INFO> _lstGuide_RLayout_OneInfos;
  data::TableList<GUIDE_RLAYOUT_TWO_INFO> _lstGuide_RLayout_TwoInfos;
  data::TableList<GUIDE_RLAYOUT_THREE_INFO> _lstGuide_RLayout_ThreeInfos;

  data::TableMap<TUTORIAL_INFO> _tutorialList;

  data::TableList<TESTMODE_SKILLCARD> _testModeSkillCardList;
  data::TableList<TESTMODE_GOODS> _testModeGoodsIDList;
  data::TableList<ListedIdRow> _testModeCharacterBanList;
  data::TableList<ListedIdRow> _testModeDiceBanList;

 protected:
  GuideTables();
  ~GuideTables();
};
