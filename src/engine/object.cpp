#include "engine/object.h"

#include "engine/assets.h"
#include "engine/log.h"
#include "engine/missing_assets.h"
#include "engine/world.h"

namespace engine {

namespace {

using Value = std::variant<bool, int, float, std::string, Vec2, Vec3, Color, Ref<Object>, Ref<Component>,
                           size_t, std::shared_ptr<const void>>;

struct FieldReader final : FieldVisitor {
  std::vector<Value> values;
  void visit(const char*, bool& v) override { values.emplace_back(v); }
  void visit(const char*, int& v) override { values.emplace_back(v); }
  void visit(const char*, float& v) override { values.emplace_back(v); }
  void visit(const char*, std::string& v) override { values.emplace_back(v); }
  void visit(const char*, Vec2& v) override { values.emplace_back(v); }
  void visit(const char*, Vec3& v) override { values.emplace_back(v); }
  void visit(const char*, Color& v) override { values.emplace_back(v); }
  void visit(const char*, Ref<Object>& v) override { values.emplace_back(v); }
  void visit(const char*, Ref<Component>& v, bool (*)(Component&)) override { values.emplace_back(v); }
  void visitCount(const char*, size_t& v) override { values.emplace_back(v); }
  void visitShared(const char*, std::shared_ptr<const void>& v) override { values.emplace_back(v); }
};

// Knows the copy of each object and component of a tree.
class Copies {
 public:
  void add(const Referable* original, Referable* copy) { all_.emplace_back(original, copy); }
  void finish() { std::ranges::sort(all_, std::less<>(), &Pair::first); }
  Referable* of(const Referable* original) const {
    const auto found = std::ranges::lower_bound(all_, original, std::less<>(), &Pair::first);
    return found == all_.end() || found->first != original ? nullptr : found->second;
  }

 private:
  using Pair = std::pair<const Referable*, Referable*>;
  std::vector<Pair> all_;
};

// Writes what the reader collected, with references inside the copied tree turned to the copies.
struct FieldWriter final : FieldVisitor {
  FieldWriter(std::vector<Value>& values, const Copies& copies) : next(values.begin()), copies(copies) {}
  std::vector<Value>::iterator next;
  const Copies& copies;

  template <class T>
  void take(T& v) {
    v = std::move(std::get<T>(*next++));
  }
  template <class T>
  void takeRef(Ref<T>& v) {
    take(v);
    if (Referable* copy = v ? copies.of(v.get()) : nullptr) v = Ref<T>(static_cast<T*>(copy));
  }
  void visit(const char*, bool& v) override { take(v); }
  void visit(const char*, int& v) override { take(v); }
  void visit(const char*, float& v) override { take(v); }
  void visit(const char*, std::string& v) override { take(v); }
  void visit(const char*, Vec2& v) override { take(v); }
  void visit(const char*, Vec3& v) override { take(v); }
  void visit(const char*, Color& v) override { take(v); }
  void visit(const char*, Ref<Object>& v) override { takeRef(v); }
  void visit(const char*, Ref<Component>& v, bool (*)(Component&)) override { takeRef(v); }
  void visitCount(const char*, size_t& v) override { take(v); }
  void visitShared(const char*, std::shared_ptr<const void>& v) override { take(v); }
};

// Handles to all of them, for a loop that calls code: it may add, move and destroy others.
template <class T>
std::vector<Ref<T>> handlesOf(const std::vector<std::unique_ptr<T>>& all) {
  std::vector<Ref<T>> handles;
  handles.reserve(all.size());
  for (const auto& one : all) handles.emplace_back(one.get());
  return handles;
}

uint64_t nextId() {
  static uint64_t last = 0;
  return ++last;
}

}  // namespace

Object& Object::create(std::string_view name, Object* parent) {
  std::unique_ptr<Object> made(new Object);
  Object& object = *made;
  object.name_ = name;
  object.id_ = nextId();
  object.parent_ = parent;
  if (parent != nullptr) object.layer_ = parent->layer_;
  object.shown_ = parent == nullptr || parent->shown_;
  object.siblings().push_back(std::move(made));
  World::current().treeChanged_ = true;
  return object;
}

Object::~Object() = default;

Object& Object::instantiate(Object* parent, const std::function<void(Object&)>& prepare) const {
  Copies copies;
  std::vector<std::pair<Component*, Component*>> twins;
  const auto copyTree = [&](const auto& self, const Object& from, Object* under) -> std::unique_ptr<Object> {
    std::unique_ptr<Object> copy(new Object);
    copy->name_ = from.name_;
    copy->id_ = nextId();
    copy->parent_ = under;
    copy->position_ = from.position_;
    copy->rotation_ = from.rotation_;
    copy->scale_ = from.scale_;
    copy->active_ = from.active_;
    copy->layer_ = from.layer_;
    copies.add(&from, copy.get());
    for (const auto& component : from.components_) {
      std::unique_ptr<Component> twin(component->type_->create());
      twin->object_ = copy.get();
      twin->type_ = component->type_;
      twin->enabled_ = component->enabled_;
      copies.add(component.get(), twin.get());
      twins.emplace_back(component.get(), twin.get());
      copy->followed_ |= component->type_->follows;
      copy->components_.push_back(std::move(twin));
    }
    for (const auto& child : from.children_) copy->children_.push_back(self(self, *child, copy.get()));
    return copy;
  };
  std::unique_ptr<Object> made = copyTree(copyTree, *this, parent);
  copies.finish();
  FieldReader reader;
  for (const auto& [source, target] : twins) {
    reader.values.clear();
    source->fields(reader);
    FieldWriter writer(reader.values, copies);
    target->fields(writer);
    target->fieldsChanged();
    target->copied(*source);
  }
  Object& copy = *made;
  copy.name_ += "(Clone)";
  copy.siblings().push_back(std::move(made));
  World::current().treeChanged_ = true;
  if (prepare) prepare(copy);
  if (copy.active_ && (parent == nullptr || parent->shown_)) copy.setShown(true);
  return copy;
}

std::vector<std::unique_ptr<Object>>& Object::siblings() const {
  if (parent_ != nullptr) return parent_->children_;
  return persistent_ ? World::current().persistent_ : World::current().roots_;
}

std::unique_ptr<Object> Object::detach() {
  auto& all = siblings();
  const auto own = std::find_if(all.begin(), all.end(), [&](const auto& one) { return one.get() == this; });
  if (own == all.end()) return nullptr;
  std::unique_ptr<Object> self = std::move(*own);
  all.erase(own);
  return self;
}

void Object::setParent(Object* parent, bool keepWorldPose) {
  if (parent == parent_ || (parent != nullptr && parent->isChildOf(*this))) return;
  const Vec3 place = worldPosition(), size = worldScale();
  const Rotation turn = worldRotation();
  std::unique_ptr<Object> self = detach();
  parent_ = parent;
  if (parent != nullptr) persistent_ = false;
  siblings().push_back(std::move(self));
  World::current().treeChanged_ = true;
  if (keepWorldPose) {
    setWorldPosition(place);
    setWorldRotation(turn);
    const Vec3 outer = parent == nullptr ? Vec3(1, 1, 1) : parent->worldScale();
    const auto over = [](float a, float b) { return b == 0 ? 0 : a / b; };
    scale_ = {over(size.x, outer.x), over(size.y, outer.y), over(size.z, outer.z)};
  }
  moved();
  setShown(active_ && (parent == nullptr || parent->shown_));
  rehung();
}

void Object::keepAcrossScenes() {
  if (persistent_ || parent_ != nullptr) return;
  std::unique_ptr<Object> self = detach();
  persistent_ = true;
  siblings().push_back(std::move(self));
  World::current().treeChanged_ = true;
}

size_t Object::siblingIndex() const {
  const auto& all = siblings();
  return std::find_if(all.begin(), all.end(), [&](const auto& one) { return one.get() == this; }) -
         all.begin();
}

void Object::setSiblingIndex(size_t index) {
  std::unique_ptr<Object> self = detach();
  auto& all = siblings();
  all.insert(all.begin() + std::min(index, all.size()), std::move(self));
  World::current().treeChanged_ = true;
  rehung();
}

bool Object::isChildOf(const Object& other) const {
  for (const Object* object = this; object != nullptr; object = object->parent_)
    if (object == &other) return true;
  return false;
}

uint32_t Object::treeIndex() const {
  World::current().numberObjects();
  return treeIndex_;
}

Ref<Object> Object::find(std::string_view path) const {
  const Object* at = this;
  while (!path.empty()) {
    const std::string_view step = path.substr(0, path.find('/'));
    path.remove_prefix(std::min(path.size(), step.size() + 1));
    const Object* next = nullptr;
    for (const auto& child : at->children_)
      if (child->name_ == step) {
        next = child.get();
        break;
      }
    if (next == nullptr) {
      if (assets::recordingMissing)
        assets::noteMissing(std::string(assets::missingPart) + at->path() + '/' + std::string(step));
      return {};
    }
    at = next;
  }
  return Ref<Object>(const_cast<Object*>(at));
}

Ref<Object> Object::findDeep(std::string_view name) const {
  for (const auto& child : children_) {
    if (child->name_ == name) return Ref<Object>(child.get());
    if (Ref<Object> found = child->findDeep(name)) return found;
  }
  return {};
}

std::string Object::path() const { return parent_ == nullptr ? name_ : parent_->path() + '/' + name_; }

void Object::forEach(const std::function<void(Object&)>& action) {
  const auto below = handlesOf(children_);
  action(*this);
  for (const auto& child : below)
    if (child) child->forEach(action);
}

void Object::setActive(bool on) {
  if (active_ == on) return;
  active_ = on;
  setShown(on && (parent_ == nullptr || parent_->shown_));
}

void Object::setShown(bool shown) {
  if (shown_ == shown) return;
  shown_ = shown;
  if (parent_ == nullptr) World::current().treeChanged_ = true;
  for (const auto& component : handlesOf(components_)) {
    if (!component) continue;
    if (!shown) component->stopAll();
    component->refresh();
  }
  for (const auto& child : handlesOf(children_))
    if (child && child->parent_ == this) child->setShown(child->active_ && shown_);
}

void Object::setLayer(int layer, bool children) {
  layer_ = layer;
  if (children)
    for (const auto& child : children_) child->setLayer(layer, true);
}

void Object::moved() {
  if (worldStale_) return;  // then everything below is stale already
  worldStale_ = true;
  if (followed_)
    for (const auto& component : components_) component->moved();
  for (const auto& child : children_) child->moved();
}

void Object::rehung() {
  if (followed_)
    for (const auto& component : components_) component->rehung();
  for (const auto& child : children_) child->rehung();
}

void Object::setPosition(Vec3 position) {
  if (position_ == position) return;
  position_ = position;
  moved();
}
void Object::setRotation(Rotation rotation) {
  if (rotation_ == rotation) return;
  rotation_ = rotation;
  moved();
}
void Object::setScale(Vec3 scale) {
  if (scale_ == scale) return;
  scale_ = scale;
  moved();
}

const Matrix& Object::toWorld() const {
  if (worldStale_) {
    const Matrix own = Matrix::pose(position_, rotation_, scale_);
    world_ = parent_ == nullptr ? own : parent_->toWorld() * own;
    worldStale_ = false;
  }
  return world_;
}

void Object::setWorldPosition(Vec3 position) {
  setPosition(parent_ == nullptr ? position : parent_->toWorld().inverse().point(position));
}

Rotation Object::worldRotation() const {
  return parent_ == nullptr ? rotation_ : parent_->worldRotation() * rotation_;
}

void Object::setWorldRotation(Rotation rotation) {
  setRotation(parent_ == nullptr ? rotation : parent_->worldRotation().inverse() * rotation);
}

Vec3 Object::worldScale() const {
  const Matrix& world = toWorld();
  return {world.right.length(), world.up.length(), world.forward.length()};
}

Component& Object::add(const ComponentType& type) {
  std::unique_ptr<Component> made(type.create());
  Component& component = *made;
  component.object_ = this;
  component.type_ = &type;
  components_.push_back(std::move(made));
  followed_ |= type.follows;
  if (shown_) component.refresh();
  return component;
}

Ref<Component> Object::addByName(std::string_view className) {
  const ComponentType* type = ComponentType::find(className);
  return type == nullptr ? Ref<Component>() : Ref<Component>(add(*type));
}

int Object::send(std::string_view name, const Argument& argument) {
  int count = 0;
  for (const auto& component : handlesOf(components_)) count += component && component->call(name, argument);
  return count;
}

int Object::broadcast(std::string_view method, const Argument& argument) {
  int count = 0;
  forEach([&](Object& object) { count += object.send(method, argument); });
  return count;
}

void Object::end() {
  for (const auto& component : handlesOf(components_))
    if (component) component->destroyNow();
  // A child that is dying already leaves by itself: it was one of its hooks that destroyed this object.
  const auto last = [this] {
    return std::ranges::find_if(children_.rbegin(), children_.rend(),
                                [](const auto& child) { return !child->dying_; });
  };
  for (auto child = last(); child != children_.rend(); child = last()) (*child)->destroyNow();
  expire();
}

void Object::destroy() {
  if (!dying_) World::current().toDestroy_.emplace_back(this);
}

void Object::destroyNow() {
  if (dying_) return;
  dying_ = true;
  setShown(false);
  end();
  if (std::unique_ptr<Object> self = detach()) World::current().deadObjects_.push_back(std::move(self));
}

}  // namespace engine
