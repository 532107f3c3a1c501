// Lines of text that show for a moment and go away by themselves.
//
//   PopupManager::ShowToastID("error_popup_full");
//   PopupManager::ShowToastID("i_acquiring", {left});
#pragma once

#include <deque>

#include "text/format.h"
#include "ui/popup_base.h"
#include "widgets/label.h"

class POPUP_common_popup_resize_toast : public POPUP_Base {
 public:
  struct TYPE {
    enum Type : int32_t { COMMON, CHARACTER_RESELL, GUIDE_MISSION, TITLE_COMMON };
  };
  struct QueueToastInfo {
    int32_t type = TYPE::COMMON;
    std::string title, msg;
    float playSpeed = 1;
  };

  // Now, in place of everything that shows or waits; answers how many seconds it stays.
  float Show(std::string_view msg, int32_t type = TYPE::COMMON) { return Show({}, msg, type); }
  float Show(std::string_view title, std::string_view msg, int32_t type);
  void Queue(QueueToastInfo toast);  // after those before it
  void OnFinishToast();              // an event of the clip

 private:
  float Play(const QueueToastInfo& toast);
  void playNext();

  std::deque<QueueToastInfo> queueMsg_;
  Bound<engine::Object> goCommon_{this, "pivot/common"};
  Bound<engine::Object> goResellCharacter_{this, "pivot/character_sell_result"};
  Bound<engine::Object> goGuideMission_{this, "pivot/guide_mission"};
  Bound<engine::Object> goTitleCommon_{this, "pivot/title_common"};
  Bound<widget::Label> lblMsgCommon_{this, "pivot/common/lblMessage"};
  Bound<widget::Label> lblMsgResellCharacter_{this, "pivot/character_sell_result/label_white"};
  Bound<widget::Label> lblMsgGuideMission_{this, "pivot/guide_mission/lblMessage"};
  Bound<widget::Label> lblTitleCommonTitle_{this, "pivot/title_common/label_yellow"};
  Bound<widget::Label> lblTitleCommonMsg_{this, "pivot/title_common/label_white"};
};

// What PopupManager offers of them. The match has a toast of its own, which only shows single lines.
struct Toasts {
  using TOAST = POPUP_common_popup_resize_toast::TYPE;

  static void ShowToast(std::string_view text, int32_t type = TOAST::COMMON);
  static void ShowToastTitle(std::string_view title, std::string_view text, int32_t type);
  static void ShowToastByStringManager(std::string_view key, int32_t type = TOAST::COMMON);
  static void ShowToastTitleByStringManager(std::string_view titleKey, std::string_view key, int32_t type);
  static void ShowToastID(std::string_view key, text::Values args = {});
  static void ShowToastQueue(std::string_view title, std::string_view text, float playSpeed);
  static void ShowToastResellResult(int64_t price, int32_t itemType, int32_t itemID);
  static void ShowToastEndLadderBatch(std::string_view titleKey, std::string_view key, int32_t grade);

  // Celebrates a rare reward, at once unless a ToastLuxuryWaits holds it back; then `PlayToastLuxury` shows
  // it. Only the newest one waits.
  static void ShowToastLuxury(std::any initData);
  static void PlayToastLuxury();

  // The match's toast, opened if it is not there yet; none outside of the match.
  static engine::Ref<POPUP_common_popup_resize_toast> GetIngameToast();
};

// Holds the celebration of a rare reward back for as long as `waits` says so: a screen that still plays an effect
// of its own makes one, and calls `PlayToastLuxury` when the effect is over.
struct ToastLuxuryWaits {
  explicit ToastLuxuryWaits(bool (*waits)());
};
