// The map that is played, and the card of the day or the one that the player has subscribed to.
#pragma once

#include "items/icons/item_parts.h"
#include "lobby/match_setting/setting_sections.h"
#include "ui/countdown.h"

class UIRootEx;

// Both widgets stay as they are for a map that no table knows.
void showMap(int32_t mapId, widget::Texture& picture, widget::Label& name);
void showMapGuide(int32_t mapId, SELECT_PLAY_TYPE::Type selection);
// Opens the popup for the choice of mode and maps. New maps count as seen from then on.
void openMapChoice(UIRootEx& owner, SELECT_PLAY_TYPE::Type selection, std::function<void()> changed);

class MapSection : public SettingSection {
 public:
  // Also makes this map and play type the current ones of the game.
  void Refresh(const MatchChoice& choice) override;

 private:
  void showMode(const MatchChoice& choice);

  Bound<widget::Texture> picture_{this, "img_map"};
  Bound<widget::Label> name_{this, "Label_map"}, drawn_{this, "drawn/Label"},
      players_{this, "option/solo/Label"}, factionName_{this, "option/faction/text_team"};
  items::Part solo_{this, "option/solo"}, team_{this, "option/team"}, faction_{this, "option/faction"},
      drawnMark_{this, "drawn"};
};

class TodayCardSection : public SettingSection {
 public:
  void created() override;
  void Refresh(const MatchChoice& choice) override;

 private:
  void LoadTodaySkillSetting();
  bool showCard(int32_t id, int64_t owner, std::string_view titleKey);  // false: there is none to show
  void showDayCard();
  bool isSubscribed() const;
  void openSubscription();
  void OnButton_btn_todaycard();
  void OnButton_btn_change_todaycard();
  engine::Routine CoSubscribeRemainTime();

  items::Part card_{this, "skill"}, change_{this, "btn_change"}, goExtendTime_{this, "btn_change/time_count"};
  Bound<widget::Label> title_{this, "ico_today_skill/lb_title"}, name_{this, "name"},
      remain_{this, "btn_change/time_count"};
  MatchChoice choice_;
  engine::RoutineHandle counting_;
};
