// The balloons beside the players' panels. Stands on the match controller's object.
#pragma once

#include <map>
#include <set>

#include "match/core/emotion.h"
#include "ui/bound.h"

class MatchStage;

class UIIngameHudEmoticon : public engine::Component {
 public:
  // The corner from which it grows.
  enum Pivot : int32_t { None, RightBottom, LeftBottom, LeftTop, RightTop };
  void Initialize(Pivot pivot);
  bool showsText() const { return label_->object().activeInHierarchy(); }
  void setText(const std::string& text);
  void showText(float seconds) { show("ingame_hud_emoticon_balloon", seconds); }
  void hide() { object().setActive(false); }
  void showPicture(const std::string& sprite, const std::string& animation, float seconds);

 private:
  void show(const std::string& clip, float seconds);
  engine::Routine hideAfter(float seconds);

  Bound<widget::Sprite> sprite_{this, "img_emo/emo/position/rotation/scail/img"};
  Bound<widget::Label> label_{this, "label_emo/pivot/Label"};
  Bound<engine::Object> labelPivot_{this, "label_emo/pivot"};
};

class EmotionBalloons : public engine::Component {
 public:
  void ShowEmotionBalloon(const Emotion& emotion);
  void ShowEmotionBalloon(int64_t playerID, const std::string& stringKey, int32_t value = 0);
  // A line of the story, said by whoever plays that character.
  void ShowStoryLine(int32_t characterId, const std::string& stringKey, float showTime);

  void created() override;

 private:
  void join(int64_t playerID);
  void giveWay(int64_t playerID);
  UIIngameHudEmoticon* balloonOf(int64_t playerID) const;  // none where the story speaks instead

  engine::Ref<MatchStage> stage_;
  std::map<int64_t, engine::Ref<UIIngameHudEmoticon>> balloons_;
  std::set<int64_t> prompted_;  // whose balloon says what the match has prompted
};
