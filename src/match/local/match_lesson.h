// A lesson that is played as a match against a tutor. It stands above the match, which knows it by its
// class's name, "direction_tutorial"; the rules server on this device makes it and does what it says.
#pragma once

#include "engine/component.h"

class dummy_server;
class ingame_main;

class MatchLesson : public engine::Component {
 public:
  virtual void Init(ingame_main& main, dummy_server& dummyServer) = 0;  // everybody sits
  virtual void begin() = 0;                                             // the match can be seen
  virtual void OnClick_EndTrigger(int32_t endTriggerType) = 0;          // a MatchServer::Click
  virtual void ChangeLargePortraitMe() = 0;  // the player plays another character now
  virtual void OnBackKey() = 0;

  static engine::Ref<MatchLesson> running();  // none in any other match
};

// For an advert the first match of the story lends the pupil a stronger character: on its way, or from the
// start if the advert has been watched before. Neither happens when it is played once more from the settings.
bool isCharacterOffered();
bool isCharacterLent();
