// Small components for those who draw and animate, and some that show what servers and the platform tell. With
// --inspect they are put on whatever is shown:
//
//   ./play --show INGAME_CURSOR_TURN --inspect
//   add AnimationTestCtrl INGAME_CURSOR_TURN
#pragma once

#include "devtools/inspection.h"
#include "engine/clip.h"
#include "engine/draw.h"
#include "items/owned/play_box.h"

class GUISpotLight;

namespace devtools {

// Steps through the clips of its object with the arrow keys.
class AnimationTestCtrl : public engine::Component {
 public:
  engine::Wrap _wrapMode = engine::Wrap::loop;
  const std::string& currentAniName() const { return currentAniName_; }

  void fields(engine::FieldVisitor& f) override;
  void fieldsChanged() override;
  void created() override;
  void update() override;

 private:
  void PlayAni(int index);

  std::string currentAniName_;
  int index_ = 0;
  engine::Ref<engine::ClipPlayer> animation_;
  std::vector<std::string> animationClipNameList_;
};

// Plays clips one after another: by itself, or the next one at each press of the space key.
class CharacterAniTest : public engine::Component {
 public:
  engine::Ref<engine::Object> _char;        // none: its own object
  std::vector<std::string> _animationList;  // empty: all that the character has
  bool isAutoPlay = true;

  void fields(engine::FieldVisitor& f) override;
  void started() override;
  void update() override;

 private:
  engine::Routine PlayAni();
  engine::Routine PlayAniNext();
  void next() { curAnimIdx_ = (curAnimIdx_ + 1) % std::max<int64_t>(std::ssize(_animationList), 1); }

  engine::Ref<engine::ClipPlayer> player_;
  int64_t curAnimIdx_ = 0;
};

// Copies of templates side by side, each in the colour of another player; see `./play --bench colors`.
class CharacterTeamColorTest : public engine::Component {
 public:
  std::vector<std::string> test_characters, test_3dcharacters;  // templates, flat and solid
  bool is_team = false, isDarak = false;                        // darkened

  void Refresh();
  const std::vector<engine::Ref<engine::Object>>& test_char_list() const { return copies_; }

  void fields(engine::FieldVisitor& f) override;
  void fieldsChanged() override;
  void enabled() override { Refresh(); }
  void disabled() override { clear(); }

 private:
  void clear();
  void SetColor(const engine::Object& copy, size_t index) const;
  std::vector<engine::Ref<engine::Object>> copies_;
};

// Moves the tutorials' spot light by keys: F9 removes it, F10 puts it at `x` and `y`, F11 puts it on the
// target in the target's size, F12 in the size `w` by `h`.
class TestF12 : public engine::Component {
 public:
  engine::Ref<engine::Object> _target;       // none: its own object
  float x = 640, y = 360, w = 200, h = 200;  // in UI units from the screen's lower left corner

  void fields(engine::FieldVisitor& f) override;
  void started() override;
  void update() override;
  void destroyed() override;

 private:
  engine::Ref<GUISpotLight> guiSpotLight_;
  engine::Ref<engine::Object> place_;
};

// Loads the texts for a scene that is shown without the game.
struct LocalizeTest : engine::Component {
  int _languageType = 0;  // a LANGUAGE_TYPE
  void fields(engine::FieldVisitor& f) override { f("_languageType", _languageType); }
  void started() override;
};

// Reads a sample of what the platform tells of an account that signed in elsewhere, and shows it on the
// label.
struct TestAd : engine::Component {
  void OnClick();
  void started() override;
};

// The play boxes and their prices as the server last sent them.
class PlayBoxDataSo : public engine::Component, public Telling {
 public:
  void LoadData();
  Lines lines() override;
  void created() override { LoadData(); }

 private:
  std::vector<PlayBox> prePlayBoxList_, playBoxList_;
  std::vector<USER_ITEM_PLAYBOX_KEY> playBoxKeyDic_;
  std::array<int64_t, 4> playBoxConfigList_{};  // by its key
  std::vector<ITEM_PLAYBOX_INFO> playBoxInfoList_;
  std::vector<ITEM_PLAYBOX_KEY_PRICE_INFO> playBoxKeyPriceInfoList_;
};

}  // namespace devtools
