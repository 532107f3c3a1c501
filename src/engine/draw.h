// How anything gets on the screen. Everything visible becomes textured triangles in world units; a camera
// turns them into pixels. The same code draws into a window and, without a display, into a picture.
#pragma once

#include <functional>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/component.h"
#include "engine/math.h"

namespace engine {

// Pixels in memory: RGBA, the top row first. decode_picture.h reads them from a file.
struct Picture {
  int width = 0, height = 0;
  std::vector<uint32_t> pixels;

  bool empty() const { return pixels.empty(); }
  std::vector<uint8_t> encodePng() const;
  Picture resized(int width, int height) const;
  Picture part(int x, int y, int width, int height) const;  // clear where it reaches over the edge
};

class Texture;
using TexturePtr = std::shared_ptr<Texture>;

// A picture that can be drawn.
class Texture {
 public:
  static TexturePtr make(Picture picture);
  static TexturePtr target(int width, int height);  // for a camera to draw into; clear at first

  int width() const;
  int height() const;
  const Picture& picture() const;  // of a target: what was last drawn into it
  void set(Picture picture);       // of any size
  void write(const Picture& part, int x, int y);

  ~Texture();
  struct Parts;  // what the renderer keeps with it
  Parts& parts() const { return *parts_; }

 private:
  explicit Texture(std::unique_ptr<Parts> parts);
  std::unique_ptr<Parts> parts_;
};

// A part of a texture, in its pixels; y counts from the top as the picture's rows do.
struct SpriteImage {
  std::string name;
  TexturePtr texture;
  Rect area;
  struct Border {
    float left = 0, bottom = 0, right = 0, top = 0;
  } border;
  Vec2 pivot{0.5f, 0.5f};
  float pixelsPerUnit = 100;

  static std::shared_ptr<const SpriteImage> whole(TexturePtr texture);  // all of it, pivot in the centre
  Rect uv() const;  // the area as parts of the texture, v downwards
  // Pixels of the texture for each unit of the interface.
  float density() const { return pixelsPerUnit / 100; }
};
using SpritePtr = std::shared_ptr<const SpriteImage>;

enum class Blend { alpha, additive };

// The ways a texture can look besides its plain one; made once for each and kept.
struct Look {
  bool grey = false;
  TexturePtr mask = nullptr;  // the mask's alpha cuts this texture
  float hueShift = 0;         // degrees
  float saturation = 1, value = 1;
  bool outline = false;
  Color outlineColor{0, 0, 0, 1};
  float outlineSpread = 1;  // in pixels of the texture
  bool channels = false;    // red, green and blue of the texture are the amounts of the three colours below
  Color red{1, 0, 0, 1}, green{0, 1, 0, 1}, blue{0, 0, 1, 1};
  bool plain() const { return *this == Look(); }
  friend bool operator==(const Look&, const Look&) = default;
};

struct Paint {
  TexturePtr texture;  // none: the vertices' colours alone
  Blend blend = Blend::alpha;
  Look look = {};
};

struct Vertex {
  Vec3 position;  // world
  Vec2 uv;        // kept within 0 to 1, v downwards as the picture's rows; repeat with more triangles
  Color color;
};

// Triangles as they are gathered for a canvas.
struct Shape {
  std::vector<Vertex> vertices;
  std::vector<int> indices;

  // `place` stands in the xy plane of `toWorld`; `uv.y` is its upper edge.
  void quad(const Matrix& toWorld, Rect place, Rect uv, Color color);
};

// Where a thing stands in the drawing order: by queue, then by z from back to front, then by depth, then by
// its place in the tree.
struct DrawOrder {
  static constexpr int usualQueue = 3000;
  int queue = usualQueue;
  float z = 0;
  int depth = 0;
};

class Camera;

class Canvas {
 public:
  virtual ~Canvas() = default;
  virtual const Camera& camera() const = 0;
  // Triangles in a row with the same texture, look, blend and clip go out as one batch.
  virtual void triangles(const Paint& paint, std::span<const Vertex> vertices,
                         std::span<const int> indices) = 0;
  void shape(const Paint& paint, const Shape& shape) { triangles(paint, shape.vertices, shape.indices); }
  // Nothing outside the world rectangle is drawn until the matching pop; nested ones intersect.
  virtual void pushClip(Rect world) = 0;
  virtual void popClip() = 0;
};

// Derive from it to be drawn by the cameras that see the object's layer.
class Drawable : public Component {
 public:
  virtual DrawOrder order() const = 0;
  virtual void draw(Canvas& canvas) = 0;

 protected:
  void enlist(bool on) final;

 private:
  friend void recordFrame(struct FrameList& frame);
  static void sortAll();
  size_t slot_ = 0;  // among all that can be drawn
};

struct Ray {
  Vec3 origin, direction;
};

class Camera : public Component {
 public:
  bool orthographic = true;
  float size = 3.6f;          // half the height of what it sees, in world units
  float fieldOfView = 60;     // of a perspective camera
  float depth = 0;            // cameras draw from the lowest up
  uint64_t layers = ~0ull;    // the layers that it draws, one bit for each
  Rect viewport{0, 0, 1, 1};  // of the screen, from the bottom left
  bool clears = false;        // fills its viewport with the background first
  Color background{0, 0, 0, 1};
  TexturePtr target;  // in place of the screen; cleared before each frame

  void fields(FieldVisitor& f) override;

  Vec3 worldToScreen(Vec3 world) const;    // pixels from the bottom left; z is the distance before the camera
  Vec3 worldToViewport(Vec3 world) const;  // 0 to 1
  Vec3 screenToWorld(Vec3 screen) const;
  Vec3 viewportToWorld(Vec3 viewport) const;
  Ray ray(Vec2 screen) const;             // from the camera through a pixel; its direction is 1 long
  static Ref<Camera> ofLayer(int layer);  // of those that draw it the one with the greatest depth
  static std::vector<Ref<Camera>> all();  // enabled ones, by depth

 protected:
  void enlist(bool on) final;

 private:
  Vec2 targetSize() const;
  Vec2 halfView(float distance) const;
};

// The action runs in each frame before the cameras draw, to bring things up to date.
void beforeDrawing(std::function<void()> action);

// The named layers and their numbers, fixed for the whole game.
int layerByName(std::string_view name);  // -1 when there is none
std::string_view layerName(int layer);
uint64_t layersFromText(std::string_view text);  // "UI DEPTH1": one bit each; "all"
std::string layersToText(uint64_t layers);

// What everything is drawn on, in pixels: the window, or a picture where there is no display.
struct Screen {
  static int width();  // 1280 x 720 until somebody says otherwise
  static int height();
  static void resize(int width, int height);
  // What the cameras show now, drawn in memory; needs no window.
  static Picture draw();
  // What the last frame showed, as it is on the screen.
  static Picture capture();
  // Tells how to read the screen; set by the owner of the window.
  static void setCapture(std::function<Picture()> capture);
};

}  // namespace engine
