// Somebody who spends an evening with the game and looks at all of it: what a chapter leads to is pictured,
// then everything on it is touched once, and whatever that opens is looked at in the same way.
//
// Pictures are named by what was touched, so that those of another language or another shape of screen can
// lie beside them (tools/evening).
#pragma once

#include "app/scene_kind.h"
#include "testing/playing.h"
#include "testing/seen_classes.h"

class Evening : public Playing {
 public:
  Evening();

  // `enter` leads there from the lobby, again whenever a touch has led too far away.
  void lookAround(const std::function<void()>& enter);
  void watch(double seconds);  // also takes pictures of whatever is new
  void leaveMatch();           // given up, past its result

  std::string chapter;  // begins the pictures' names
  size_t mostTouches = 250;
  bool eachRow = false;  // false: one row of a list stands for all

 protected:
  void TearDown() override;

 private:
  struct Place {  // a screen with the popups above it
    SceneKind scene = SCENE_NONE;
    std::vector<std::string> popups;
    bool operator==(const Place&) const = default;
    auto operator<=>(const Place&) const = default;
    bool isOver(const Place& lower) const;
  };
  struct Visit {
    std::set<std::string> touched, known, waysOut;
    std::map<std::string, std::string> behind;  // which touch brings a hidden thing into view
  };
  struct Aim {
    std::string key;
    engine::Ref<engine::Object> object;
  };

  void closeAll();  // to the lobby, with nothing over it
  Place here() const;
  bool explore(const Place& place);  // false: a touch has led away, and not all of it is seen
  bool returnTo(const Place& place);
  bool touchNext(const Place& place, Visit& visit);
  void use(engine::Object& object);
  engine::Ref<engine::Object> inReach(const std::string& key) const;
  bool turnPages(const Place& place, Visit& visit);
  std::vector<Aim> untouchedInReach(const Visit& visit) const;
  std::optional<Aim> bringBack(const Place& place, Visit& visit);
  void exploreBehind(const std::string& key, const Place& place, const Place& there);
  void look(const std::string& after);  // takes a picture if much is new since the last look
  bool noteWhatIsNew(const std::string& after);
  std::string keyOf(const engine::Object& object) const;
  bool isForUs(const std::string& path) const;
  bool hasOwnChapter(const std::string& popup) const;

  Place first_;  // of the chapter
  size_t touches_ = 0;
  std::map<Place, Visit> visits_;
  std::set<std::string> widgets_, places_;  // that were seen
  std::set<std::string> texts_;             // that the last look saw
  std::set<std::string> names_;             // of the pictures
  SeenClasses classes_;
};
