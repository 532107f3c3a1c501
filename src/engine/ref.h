// Weak handles: they test false once their target is destroyed, and using one then throws NoneError.
#pragma once

#include <cstddef>
#include <cstdint>
#include <stdexcept>
#include <type_traits>
#include <typeinfo>

namespace engine {

struct NoneError : std::runtime_error {
  using std::runtime_error::runtime_error;
};

class Referable {
 public:
  Referable();
  virtual ~Referable();
  Referable(const Referable&) = delete;
  Referable& operator=(const Referable&) = delete;

 protected:
  // Makes every handle to this object test false.
  void expire();

 private:
  friend class RefBase;
  uint32_t slot_;
};

class RefBase {
 public:
  RefBase() = default;
  explicit RefBase(const Referable* target);
  bool alive() const { return slot_ != 0 && generations_[slot_] == generation_; }
  friend bool operator==(const RefBase& a, const RefBase& b) {
    return a.alive() ? a.slot_ == b.slot_ && a.generation_ == b.generation_ : !b.alive();
  }

 protected:
  friend class Referable;
  [[noreturn]] static void none(const char* type);

  inline static const uint32_t* generations_ = nullptr;  // by slot; moves when it grows
  uint32_t slot_ = 0;
  uint32_t generation_ = 0;
};

template <class T>
class Ref : public RefBase {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T* target) : RefBase(target), target_(target) {}
  Ref(T& target) : Ref(&target) {}
  template <class Derived>
    requires std::is_convertible_v<Derived*, T*>
  Ref(const Ref<Derived>& other) : RefBase(other), target_(other.get()) {}

  T* get() const { return alive() ? target_ : nullptr; }
  T* operator->() const { return &**this; }
  T& operator*() const {
    if (!alive()) none(typeid(T).name());
    return *target_;
  }
  explicit operator bool() const { return alive(); }

 private:
  T* target_ = nullptr;
};

template <class T>
bool operator==(const Ref<T>& ref, std::nullptr_t) {
  return !ref.alive();
}

}  // namespace engine
