// Other players' clients choose what they send, and how often. What reaches this client because of them passes
// here: messages do so by themselves (net/game/dispatch.cpp), and whoever asks a service because of them asks
// here first.
#pragma once

#include <cstdint>
#include <deque>
#include <string_view>

// Whether one more of this kind counts from this player. Beyond `mostAMinute` none does until the minute is over,
// and the log says so once.
bool fromPlayer(int64_t account, std::string_view kind, int mostAMinute);
// The same where nobody knows who has caused it.
inline bool fromPlayers(std::string_view kind, int mostAMinute) { return fromPlayer(0, kind, mostAMinute); }

// News that wait to be shown one after another. What comes when the queue is full would be shown too late.
template <class News>
class NewsQueue {
 public:
  bool add(News news) {
    constexpr size_t longest = 20;
    if (waiting_.size() >= longest) return false;
    waiting_.push_back(std::move(news));
    return true;
  }
  bool empty() const { return waiting_.empty(); }
  const News& front() const { return waiting_.front(); }
  void pop() { waiting_.pop_front(); }
  auto begin() { return waiting_.begin(); }
  auto end() { return waiting_.end(); }

 private:
  std::deque<News> waiting_;
};
