// Nothing in the game uses this: take confirm (ui/ui_root_ex.h).
//
// A small message box of its own, beside the popups: over everything, with an answer for whoever asked.
//
//   MsgBox::ShowSimpleMsg(MsgBox::YES_NO, MsgBox::SIZE_M, "Quit", "Leave the game?",
//                         [](engine::Object& box, MsgBox::MSG answer) { MsgBox::Main().CloseMsg(box); });
#pragma once

#include "engine/object.h"

class MsgBox : public engine::Component {
 public:
  enum MSGTYPE { NONE, TITLE_YES_NO, TITLE_YES, YES_NO, YES, NOTIFY, MAX };
  enum MSGSIZE { SIZE_L, SIZE_M, SIZE_S };
  enum class MSG { CLOSE, YES, NO };
  // Hears of "btn_close", "btn_ok" and "btn_cancel", and closes the box itself. Without one they close it.
  using MsgDelegate = std::function<void(engine::Object& box, MSG answer)>;

  static std::string GetMsgName(MSGTYPE popup, MSGSIZE popupSize);
  static MsgBox& Main();  // on the object "MainMessage"

  static engine::Ref<engine::Object> ShowSimpleMsg(MSGTYPE popup, MSGSIZE popupSize, std::string_view title,
                                                   std::string_view msg, MsgDelegate callBack = {}) {
    return Main().ShowMsg(popup, popupSize, title, msg, std::move(callBack), true);
  }
  // `isLock`: what lies behind is dimmed and can't be touched. None when there is no such template.
  engine::Ref<engine::Object> ShowMsg(MSGTYPE popup, MSGSIZE popupSize, std::string_view title,
                                      std::string_view msg, MsgDelegate callBack, bool isLock);
  void CloseMsg(engine::Object& box);

  static void SetTitle(const engine::Object& box, std::string_view title);
  static void SetMsg(const engine::Object& box, std::string_view msg);

 private:
  void OnClickBtn(engine::Object& box, const std::string& button);
  static engine::Routine closing(engine::Ref<engine::Object> box);

  std::map<uint64_t, MsgDelegate> delegateList_;  // of the open boxes, by object
};
