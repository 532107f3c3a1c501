#include "engine/clip_pose.h"

#include <set>

namespace engine {

namespace {

// Whether the track moves the value of that name, or one part of it; `part` is then its number or -1 for all.
bool moves(const Clip::Track& track, std::string_view name, int& part) {
  const std::string_view field = track.field;
  part = -1;
  if (!field.starts_with(name)) return false;
  if (field.size() == name.size()) return true;
  if (field.size() != name.size() + 2 || field[name.size()] != '.') return false;
  const size_t axis = std::string_view("xyz").find(field.back());
  const size_t colour = std::string_view("rgba").find(field.back());
  if (axis == field.npos && colour == field.npos) return false;
  part = static_cast<int>(std::min(axis, colour));
  return true;
}

void write(const Clip::Track& track, int part, std::span<float> value, float time) {
  const auto set = [&](size_t index, const Curve& curve) {
    if (index < value.size()) value[index] = curve.at(time);
  };
  if (part >= 0) {
    set(part, track.parts[0]);
  } else {
    for (size_t i = 0; i < value.size(); ++i)
      if (track.parts.size() == 1 || i < track.parts.size())
        set(i, track.parts[track.parts.size() == 1 ? 0 : i]);
  }
}

// Goes over a component's fields to see which tracks move one, and writes them when a time is given.
class FieldMover final : public FieldVisitor {
 public:
  FieldMover(std::span<const Clip::Track* const> tracks, std::optional<float> time)
      : tracks_(tracks), time_(time) {}
  std::vector<const Clip::Track*> known;
  bool changed = false;

 private:
  template <size_t parts, class Get, class Set>
  void move(std::string_view name, Get get, Set set) {
    std::string path;
    if (!outer_.empty()) name = path.append(outer_).append(name);
    for (const Clip::Track* track : tracks_) {
      int part;
      if (!moves(*track, name, part)) continue;
      if (!time_) {
        known.push_back(track);
        continue;
      }
      std::array<float, parts> value = get(), before = value;
      write(*track, part, value, *time_);
      if (value == before) continue;
      set(value);
      changed = true;
    }
  }
  void visit(const char* name, bool& v) override {
    move<1>(name, [&] { return std::array{v ? 1.f : 0.f}; }, [&](auto to) { v = to[0] >= 0.5f; });
  }
  void visit(const char* name, int& v) override {
    move<1>(
        name, [&] { return std::array{static_cast<float>(v)}; },
        [&](auto to) { v = static_cast<int>(std::lround(to[0])); });
  }
  void visit(const char* name, float& v) override {
    move<1>(name, [&] { return std::array{v}; }, [&](auto to) { v = to[0]; });
  }
  void visit(const char* name, Vec2& v) override {
    move<2>(name, [&] { return std::array{v.x, v.y}; }, [&](auto to) { v = {to[0], to[1]}; });
  }
  void visit(const char* name, Vec3& v) override {
    move<3>(name, [&] { return std::array{v.x, v.y, v.z}; }, [&](auto to) { v = {to[0], to[1], to[2]}; });
  }
  void visit(const char* name, Color& v) override {
    move<4>(
        name, [&] { return std::array{v.r, v.g, v.b, v.a}; },
        [&](auto to) { v = {to[0], to[1], to[2], to[3]}; });
  }
  void visit(const char*, std::string&) override {}
  void visit(const char*, Ref<Object>&) override {}
  void visit(const char*, Ref<Component>&, bool (*)(Component&)) override {}
  void visitCount(const char*, size_t&) override {}
  void enter(const char* name) override { outer_.append(name) += '.'; }
  void leave() override { outer_.resize(outer_.rfind('.', outer_.size() - 2) + 1); }

  std::span<const Clip::Track* const> tracks_;
  std::optional<float> time_;
  std::string outer_;
};

bool isPlace(const Clip::Track& track) {
  int part;
  for (const char* name : {"at", "angles", "scale", "active"})
    if (moves(track, name, part)) return true;
  return false;
}

void place(Object& object, const Clip::Track& track, float time) {
  const auto move = [&](const char* name, Vec3 (Object::*get)() const, void (Object::*set)(Vec3)) {
    int part;
    if (!moves(track, name, part)) return;
    const Vec3 now = (object.*get)();
    std::array value{now.x, now.y, now.z};
    write(track, part, value, time);
    (object.*set)({value[0], value[1], value[2]});
  };
  if (track.field == "active") return object.setActive(track.parts[0].at(time) >= 0.5f);
  move("at", &Object::position, &Object::setPosition);
  move("angles", &Object::angles, &Object::setAngles);
  move("scale", &Object::scale, &Object::setScale);
}

}  // namespace

ClipPose::ClipPose(ClipPtr clip, Object& root) : clip_(std::move(clip)) {
  std::map<std::string_view, std::vector<const Clip::Track*>> byPath;
  for (const Clip::Track& track : clip_->tracks) byPath[track.path].push_back(&track);
  for (const auto& [path, tracks] : byPath) {
    const Ref<Object> object = root.find(path);
    if (!object) {
      missing_.push_back("no object \"" + std::string(path) + '"');
      continue;
    }
    Moved moved{object, {}, {}};
    std::vector<const Clip::Track*> fields;
    for (const Clip::Track* track : tracks) (isPlace(*track) ? moved.place : fields).push_back(track);
    for (const auto& component : object->components()) {
      if (fields.empty()) break;
      FieldMover finder(fields, {});
      component->fields(finder);
      if (finder.known.empty()) continue;
      const std::set<const Clip::Track*> known(finder.known.begin(), finder.known.end());
      std::erase_if(fields, [&](const Clip::Track* track) { return known.contains(track); });
      moved.components.emplace_back(Ref<Component>(component.get()), std::move(finder.known));
    }
    for (const Clip::Track* track : fields)
      missing_.push_back("no " + track->field + " on \"" + std::string(path) + '"');
    moved_.push_back(std::move(moved));
  }
}

void ClipPose::apply(float time) const {
  for (const Moved& moved : moved_) {
    for (const auto& [component, tracks] : moved.components) {
      if (!component) continue;
      FieldMover mover(tracks, time);
      component->fields(mover);
      if (mover.changed) component->fieldsChanged();
    }
    for (const Clip::Track* track : moved.place)
      if (moved.object) place(*moved.object, *track, time);
  }
}

}  // namespace engine
