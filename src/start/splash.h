// The logos, and meanwhile the services that every start needs.
#pragma once

#include "platform/sdk/android_permission.h"
#include "ui/bound.h"

class Splash : public engine::Component {
 public:
  // The template brings these texts in all languages, because the string tables are not loaded yet.
  struct InfoPopup {
    int languageType = 0;
    std::string title, desc, storageDesc, quitButton, settingButton;
    void fields(engine::FieldVisitor& f) {
      f("languageType", languageType);
      f("title", title);
      f("desc", desc);
      f("storageDesc", storageDesc);
      f("quitButton", quitButton);
      f("settingButton", settingButton);
    }
  };
  std::vector<InfoPopup> infoPopups;
  void fields(engine::FieldVisitor& f) override { f("infoPopups", infoPopups); }

  void begin();

  // Both lead on to the update scene. Who refuses a permission that is not optional is asked to allow it in
  // the system's settings, or to quit.
  // The first one asks for the storage, on systems that want a permission for it.
  void RequestPermission_AndroidGlobal(bool isOptionalPermission);
  void RequestPermission(const std::string& permission, bool isOptionalPermission);

 private:
  using Status = Tessly::AndroidPermission::TesslyPermissionStatus;

  engine::Routine CoPlayGoogleCI();
  void EndLogo();
  Tessly::AndroidPermission::Answered whileHere(std::function<void(const Tessly::Result&, Status)> next);
  const InfoPopup* GetInfoPopup() const;
  void ShowAlertDialog(const std::string& permission);

  Bound<engine::Object> logo_{this, "logo"}, btnSkip_{this, "skip"}, alert_{this, "Alert"},
      btnSettings_{this, "Alert/btn_ok"}, btnQuit_{this, "Alert/btn_cancel"};
  Bound<widget::Texture> movie_{this, "movie"};
  Bound<widget::Label> title_{this, "Alert/title"}, message_{this, "Alert/message"};
  int callFuncCount_ = 0;  // of requests for a permission
};
