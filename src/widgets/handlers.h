// A list of handlers: others add to it, take from it or replace it whole, also while it is being called.
#pragma once

#include <functional>
#include <vector>

#include "engine/component.h"
#include "engine/log.h"

namespace widget {

template <class... Arguments>
class Handlers {
 public:
  using Handler = std::function<void(Arguments...)>;

  // Adds a handler. With an owner it ends when that is destroyed.
  int add(Handler handler, const engine::Component* owner = nullptr) {
    list_.push_back({++lastId_, engine::RefBase(owner), owner != nullptr, std::move(handler)});
    return lastId_;
  }
  // Replaces all other handlers.
  int set(Handler handler, const engine::Component* owner = nullptr) {
    clear();
    return add(std::move(handler), owner);
  }
  void remove(int id) {
    std::erase_if(list_, [id](const Entry& entry) { return entry.id == id; });
  }
  void clear() { list_.clear(); }
  bool empty() const { return list_.empty(); }
  size_t size() const { return list_.size(); }

  void operator()(const Arguments&... arguments) const {
    if (list_.empty()) return;
    const auto now = list_;  // a handler may change the list or end what holds it
    for (const Entry& entry : now)
      if (!entry.owned || entry.owner.alive())
        engine::guarded("widget handler", [&] { entry.handler(arguments...); });
  }

 private:
  struct Entry {
    int id;
    engine::RefBase owner;
    bool owned;
    Handler handler;
  };
  std::vector<Entry> list_;
  int lastId_ = 0;
};

}  // namespace widget
