// What the stairs are drawn with: blocks, clouds, and the colours of a fever.
#pragma once

#include "engine/clip.h"
#include "engine/object.h"
#include "engine/sprite_renderer.h"
#include "modes/minigames/stairs/stairs_track.h"

namespace stairs {

using engine::Object;
using engine::Ref;

void playAnew(const Ref<engine::ClipPlayer>& player, std::string_view clip);
float smooth(float part);  // 0 to 1, slower at both ends
// How much of a way is left after a frame, when each sixtieth of a second covers `smooth(part)` of the rest.
float wayLeft(float part, float frameSeconds);

// Objects that were made ahead. The hidden ones are free.
struct Pool {
  std::vector<Ref<Object>> all;

  void fill(int32_t count, std::string_view path, Object& parent);
  Ref<Object> pop(std::string_view lack) const;  // shown; none when all are in use, with `lack` in the log
  void hide() const;
};

// One step. The same 60 are used over and over.
class MinigameBlock {
 public:
  struct Place {
    int32_t index = 0;
    DIRECTION direction = DIRECTION::RIGHT;  // where the step after this one lies
    engine::Vec2 position;
    bool isTurn = false;
    int32_t fog = 0;  // 1 or 2: one of its fogs
    Ref<Object> item, decoration;
  };

  explicit MinigameBlock(Object& object);
  void SetBlock(const Place& place);
  void SetFever(bool flag);
  void PlayAnimation(std::string_view name) const { playAnew(object_->get<engine::ClipPlayer>(), name); }
  Ref<Object> takeItem() { return std::exchange(place_.item, nullptr); }

  Object& object() const { return *object_; }
  int32_t Index() const { return place_.index; }
  DIRECTION Direction() const { return place_.direction; }
  bool hasItem() const { return place_.item.alive(); }
  MinigameBlock* Next = nullptr;

 private:
  // One of the step's looks. That of a turn has no arrows.
  class BlockDetail {
   public:
    explicit BlockDetail(Object& look);
    void SetActive(DIRECTION direction, bool flag, float distance) const;

   private:
    Ref<Object> object_, goLight_;
    Ref<engine::SpriteRenderer> rendShadow_;
    struct Arrow {
      Ref<Object> object;
      Ref<engine::SpriteRenderer> shadow;
    };
    Arrow left_, right_;
  };
  enum BLOCK_TYPE { NORMAL1, NORMAL2, NORMAL3, TURN, COUNT };

  void SetCover();

  Ref<Object> object_, feverBlock_;
  std::vector<BlockDetail> blockDetailList_;
  Place place_;
};

class MinigameCloud {
 public:
  explicit MinigameCloud(Object& object) : object_(object) {}
  void SetCloud(float distance, const MinigameBlock* currentBlock) const;
  static constexpr engine::Vec2 CloudSize{20, 30};

 private:
  Ref<Object> object_;
};

}  // namespace stairs

// Runs through all colours.
class MinigameFeverColor : public engine::Component {
 public:
  void SetFever(bool flag) { setEnabled(flag); }
  void enabled() override;
  void update() override;
  void fields(engine::FieldVisitor& f) override { f("second", second_); }

  static engine::Color colorAt(float part);  // of a round through all colours, 0 to 1

 private:
  float second_ = 2, elapsed_ = 0;
};
