// Short notices in two lines over the board of a match. Stands on the match controller's object.
//
//   MatchToasts& toasts = MatchToasts::of(main);
//   co_await toasts.ShowCommonToast("title_key", "text_key", 2);     // until it is gone
//   toasts.WaitAndShowToast("title_key", "text_key", 2);             // unless there is one already
#pragma once

#include "engine/draw.h"
#include "engine/object.h"

class ingame_main;
struct MAP_ABILITY_INFO;

// The ability's icon beside the text of a toast; hidden for one without.
void showAbilityIcon(const engine::Object& toastBody, const MAP_ABILITY_INFO& ability);

class MatchToasts : public engine::Component {
 public:
  // Seconds by which a toast waits for that of the map's theme, and the theme's for any other. Of two others
  // the later one takes the place of the first.
  static constexpr double behindAnother = 1.8;

  static MatchToasts& of(const ingame_main& main);

  // Dropped while a popup is open, unless `ignorePopup`.
  engine::Routine ShowCommonToast(std::string titleKey, std::string descKey, float showTime,
                                  bool ignorePopup = false, std::optional<engine::Color> color = {});
  engine::Routine ShowCommonToastString(std::string titleString, std::string descString, float showTime,
                                        std::optional<engine::Color> color = {});
  void ShowCommonToastPopup(std::string titleKey, std::string descKey, float showTime,
                            bool ignorePopup = false);
  void WaitAndShowToast(std::string titleKey, std::string descKey, float showTime, bool ignorePopup = false);
  // Ends the last toast that was shown by this function.
  void StopAndShowToast(std::string titleKey, std::string descKey, float showTime, bool ignorePopup = false);
  void CloseToast();
  bool isShowing() const { return isShowing_; }

  // --- the toast of the map's theme, which the theme makes and fills. While it is shown, others come later
  engine::Ref<engine::Object> _goMapAbilityToastPopup;
  bool IsActiveMapAbilityToastPopup() const;
  void TellMapAbility(const MAP_ABILITY_INFO& ability);
  static engine::Routine ShowMapAbilityToastPopup(engine::Ref<engine::Object> toast);

  // An alert of a piece or a block stands in front of the popups until it goes.
  void UIAlertMoveToDepth100PanelParentAndDisableToRevert(engine::Object& go) const;

  void ShowCharmActiveToast(int32_t charmId);
  void showCharmOf(int32_t causeType);  // nothing when the cause is no charm

  void created() override;

 private:
  engine::Ref<engine::Object> toast();

  engine::Ref<const ingame_main> main_;
  engine::Ref<engine::Object> goCommonToastPopup_;
  bool isShowing_ = false;
  uint32_t shownCount_ = 0;
};
