// Alerts which tell that an imprint has worked: on its owner's panel or, for a rare one, in the middle of the
// screen.
#pragma once

#include "ui/bound.h"
#include "widgets/label.h"
#include "widgets/texture.h"

class MatchStage;
struct IMPRINT_MATERIAL_INFO;

// On the common broker: a player's alerts are over, so the block that an imprint takes may change hands.
struct EVENT_IMPRINT_DEFERRED_CHANGE_BLOCK {};

class ImprintAlert : public engine::Component {
 public:
  bool Refresh(int32_t imprintID);  // tells of this one from now on; false: the tables lack it

 protected:
  std::string iconPath() const;
  const IMPRINT_MATERIAL_INFO* imprintMaterialInfo_ = nullptr;
};

class IMPRINT_ALERT_HUD : public ImprintAlert {
 public:
  engine::Routine Play(const MatchStage& stage);
};

class IMPRINT_ALERT_CENTER : public ImprintAlert {
 public:
  int32_t _canPlayByRare = 3;
  bool CanPlay() const;
  engine::Routine Play(const MatchStage& stage);  // the turn's clock stands meanwhile

  void fields(engine::FieldVisitor& f) override { f("_canPlayByRare", _canPlayByRare); }
};

// Has an alert for the middle of the screen for each band of levels.
class ImprintAlertController : public engine::Component {
 public:
  enum Level : int32_t { NONE, COMMON, UNCOMMON, RARE };
  static Level GetAnimationLevel(int32_t level);

  bool Refresh(int32_t imprintID, int32_t imprintLevel);
  bool CanPlay() const { return current_ && current_->CanPlay(); }
  engine::Routine Play(const MatchStage& stage);

 private:
  engine::Ref<IMPRINT_ALERT_CENTER> GetAnimationObject(int32_t level) const;
  engine::Ref<IMPRINT_ALERT_CENTER> current_;
};

// Tells that the levels of a player's imprints are held down in this match.
struct ImprintControlAlert : engine::Component {
  engine::Routine CoActiveImprintControl(int32_t goodsControl, int32_t skillControl);
};

// A small bubble whose description opens on a tap, for a moment. Nothing in a match puts one up yet.
class ingame_alert_item_status_bubble : public engine::Component {
 public:
  void Init();
  void OnButton_ShowDesc();

 private:
  Bound<engine::Object> desc_{this, "bottom_hud/alert_desc"};
};

// The alert, ready to be played; none for an imprint that is too common for the middle of the screen.
engine::Ref<ImprintAlertController> prepareRareImprint(const MatchStage& stage, int32_t imprintID,
                                                       int32_t imprintLevel);
engine::Routine showImprintOnPanel(const MatchStage& stage, int64_t playerID, int32_t imprintID);
// Shows the imprint in one of these two ways, and then lets the change of owner go on that has waited for it.
engine::Routine showImprint(const MatchStage& stage, int64_t playerID, int32_t imprintID,
                            int32_t imprintLevel);
