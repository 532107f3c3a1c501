// Calls a function of the floors above when the tables begin to load, and when they are loaded.
#pragma once

struct TableLoadWatch {
  explicit TableLoadWatch(void (*watcher)(bool isDone)) { watcher_ = watcher; }
  static void tell(bool isDone) {
    if (watcher_) watcher_(isDone);
  }

 private:
  inline static void (*watcher_)(bool) = nullptr;
};
