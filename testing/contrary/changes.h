// What the players of tools/contrary have in common. Each plays the game as usual, then once more for each thing that
// the servers may say otherwise, and prints what only that change brings about:
//
//   lobby, GC_EXPEDITION_INFO.info.currentState = 0: error: the expedition is in an unknown state: 0
//
//   PAVLEK_ONLY='EXPEDITION|PLAYBOX'   only changes whose name has this pattern
//   JOBS=2                             so many at a time; otherwise as many as have room
#pragma once

#include <gtest/gtest-spi.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <filesystem>
#include <fstream>
#include <regex>
#include <thread>

#include "engine/files.h"
#include "net/game/network_manager.h"
#include "net/messages/message_registry.h"
#include "session/system_manager.h"
#include "testing/fresh_start.h"
#include "testing/tour.h"
#include "widgets/label.h"

using Lines = std::set<std::string>;

inline Lines changed;   // what is said otherwise in this run; none as usual
inline Lines possible;  // what could be, by all that was heard as usual

// Stands wherever something can be said otherwise.
inline bool isChanged(const std::string& name) {
  if (changed.empty()) possible.insert(name);
  return changed.contains(name);
}
// Whether there may be something to change in what has this name; also when it is to be found out.
inline bool isChangedWithin(const std::string& whole) {
  const auto first = changed.lower_bound(whole);
  return changed.empty() || (first != changed.end() && first->starts_with(whole));
}
// The player must not notice these at all.
inline bool mustLookTheSame(const std::string& change) {
  return change.ends_with(" late") || change.ends_with(" twice") || change.ends_with(" as another type");
}

// --- one run

constexpr const char *crashed = "the game crashes", *hung = "the game hangs";

// Plays in a process and a home of its own, so that a crash ends nothing else.
inline Lines playApart(const std::function<Lines()>& play) {
  const std::string homes = engine::files::persistentData() + '/';
  std::fflush(nullptr);
  const pid_t child = fork();
  const std::string home = homes + std::to_string(child == 0 ? getpid() : child), told = home + "/told";
  if (child == 0) {
    constexpr unsigned longest = 120;  // seconds
    std::signal(SIGALRM, SIG_DFL);
    alarm(longest);
    prctl(PR_SET_PDEATHSIG, SIGKILL);
    for (FILE* const mute : {stdout, stderr})
      if (!std::freopen("/dev/null", "w", mute)) _exit(1);
    engine::files::setPersistentData(home);
    forgetProgram();
    const Lines lines = play();
    std::filesystem::create_directories(home);
    std::ofstream out(told);
    for (const std::string& line : lines) out << line << '\n';
    out.close();
    _exit(0);
  }
  int status = 0;
  waitpid(child, &status, 0);
  Lines lines;
  std::ifstream in(told);
  for (std::string line; std::getline(in, line);) lines.insert(line);
  if (status != 0) lines.insert(WIFSIGNALED(status) && WTERMSIG(status) == SIGALRM ? hung : crashed);
  std::filesystem::remove_all(home);
  return lines;
}

// What would fail a test.
inline Lines troublesOf(const std::function<void()>& play) {
  testing::TestPartResultArray failures;
  {
    using Reporter = testing::ScopedFakeTestPartResultReporter;
    const Reporter reporter(Reporter::INTERCEPT_ALL_THREADS, &failures);
    try {
      play();
    } catch (const testing::AssertionException&) {  // it has been reported
      if (changed.empty()) _exit(1);                // nothing could be compared with that
    } catch (const std::exception& error) {
      ADD_FAILURE() << error.what();
    }
    static const std::regex right("has the id -?[0-9]+$");  // says that the message names what there isn't
    for (const std::string& error : takeErrors())
      if (!std::regex_search(error, right)) ADD_FAILURE() << "error: " << error;
  }
  Lines troubles;
  for (int i = 0; i < failures.size(); ++i) {
    std::string text = failures.GetTestPartResult(i).message();
    if (text.starts_with("Failed\n")) text.erase(0, 7);
    std::ranges::replace(text, '\n', ' ');
    constexpr size_t longest = 300;
    troubles.insert(text.substr(0, longest));
  }
  return troubles;
}

// --- all of them

inline std::string withoutNumbers(std::string text) {
  std::erase_if(text, [](char c) { return std::isdigit(static_cast<uint8_t>(c)); });
  return text;
}

// Most changes bring nothing about, so many that are far apart are tried together first.
using Group = std::vector<std::string>;
inline std::vector<Group> inGroups(Group changes) {
  constexpr size_t together = 12;
  std::vector<Group> groups;
  const auto others = std::ranges::stable_partition(changes, mustLookTheSame);
  for (const std::span some : {std::span(changes.begin(), others.begin()), std::span(others)}) {
    const size_t first = groups.size(), count = (some.size() + together - 1) / together;
    groups.resize(first + count);
    for (size_t i = 0; i < some.size(); ++i) groups[first + i % count].push_back(some[i]);
  }
  return groups;
}

// Returns how many changes there were.
inline size_t playEachChange(const std::string& who, const std::function<void()>& play) {
  alarm(0);  // it takes longer than other tests
  const Lines all = playApart([&] {
    troublesOf(play);
    return possible;
  });
  if (all.contains(crashed) || all.contains(hung)) {
    ADD_FAILURE() << who << ": the game doesn't get to the end as usual";
    return 0;
  }
  Lines usual;
  for (int time = 0; time < 2; ++time)  // with what is up to chance
    for (const std::string& trouble : playApart([&] { return troublesOf(play); }))
      usual.insert(withoutNumbers(trouble));

  const char *const only = std::getenv("PAVLEK_ONLY"), *const givenJobs = std::getenv("JOBS");
  const std::regex pattern(only ? only : "");
  std::vector<std::string> changes;
  std::ranges::copy_if(all, std::back_inserter(changes),
                       [&](const std::string& one) { return std::regex_search(one, pattern); });
  std::printf("%s: %zu of %zu changes\n", who.c_str(), changes.size(), all.size());
  std::fflush(stdout);
  const size_t jobs = givenJobs ? std::max(std::atoi(givenJobs), 1) : std::thread::hardware_concurrency();
  const auto newsWith = [&](std::span<const std::string> said) {
    changed = {said.begin(), said.end()};
    Lines known = usual, news;
    for (const std::string& trouble : playApart([&] { return troublesOf(play); }))
      if (known.insert(withoutNumbers(trouble)).second) news.insert(trouble);
    return news;
  };
  // Prints what each of them brings about, and returns whether there was anything; `isSure` when one of them must.
  const auto tell = [&](const auto& tellHalf, std::span<const std::string> said, bool isSure) -> bool {
    if (said.size() > 1) {
      if (!isSure && newsWith(said).empty()) return false;
      const bool isTold = tellHalf(tellHalf, said.first(said.size() / 2), false);
      return tellHalf(tellHalf, said.subspan(said.size() / 2), !isTold) || isTold;
    }
    const Lines news = newsWith(said);
    for (const std::string& trouble : news) {
      std::printf("%s, %s: %s\n", who.c_str(), said[0].c_str(), trouble.c_str());
      std::fflush(stdout);
    }
    return !news.empty();
  };
  const std::vector<Group> groups = inGroups(changes);
  for (size_t job = 0; job < jobs; ++job) {
    if (fork() != 0) continue;
    prctl(PR_SET_PDEATHSIG, SIGKILL);
    bool isTold = false;
    for (size_t i = job; i < groups.size(); i += jobs) isTold |= tell(tell, groups[i], false);
    _exit(isTold);
  }
  for (int told = 0; wait(&told) > 0;)
    if (told != 0) ADD_FAILURE() << who << ": the lines above are told only after these changes";
  return changes.size();
}

// --- a player who looks around

struct Visitor : Tour {
  // The login, a minute in the lobby, and all its places.
  void visitTheLobby() {
    start();
    SystemManager::Instance();  // throws out who does nothing for long
    const size_t before = servers().heard().size(), beforeOnTheWeb = servers().heardWeb_.size();
    pass(60);
    std::map<std::string, int> asked;
    for (const auto& one : std::span(servers().heard()).subspan(before))
      ++asked[std::string(messageKind(*one).name)];
    for (const auto& one : std::span(servers().heardWeb_).subspan(beforeOnTheWeb)) ++asked[one.path];
    for (const auto& [question, times] : asked)
      if (times > 6) ADD_FAILURE() << "asks " << question << " again and again";
    look("the login");
    if (scene() != SCENE_LOBBY || !net::isConnected())
      return void(ADD_FAILURE() << "is not in the lobby a minute after the login: " << sight::allTexts());
    closeAll();
    for (const Place& place : places()) visit(place);
  }

 private:
  bool isHome() const { return scene() == SCENE_LOBBY && popups() == 0; }

  void visit(const Place& place) {
    engine::guarded("a visit", place.open);
    pass(1.5);
    const bool hasButton = place.name != "the lobby" && !place.name.ends_with("SceneMessage");
    if (isHome() && hasButton) ADD_FAILURE() << "does not open: " << place.name;
    look(place.name);
    for (int tries = 0; tries < 6 && !isHome(); ++tries) {
      engine::Input::get().press(engine::Key::escape);
      pass(0.6);
    }
    if (!passUntil([this] { return isHome(); }, 2))
      ADD_FAILURE() << "the back key doesn't lead out of " << place.name;
    closeAll();
    if (scene() != SCENE_LOBBY) {
      change(SCENE_LOBBY);
      closeAll();
    }
  }

  Lines oddTexts_;

  void look(const std::string& place) {
    static const std::regex odd(
        R"((^|[^\w.,:/%-])-[0-9]|2147483|4294967|\b(nan|inf|null)\b|\b19(69|70)\b|\{[0-9])");
    static const std::regex chance("type_search/label_name|tip/Label");  // who is recommended, and hints
    for (const sight::Flaw& flaw : sight::flaws()) ADD_FAILURE() << flaw.what;
    for (const auto& label : sight::labels()) {
      const std::string text = sight::textOf(*label);
      const bool isNoted =
          std::ranges::all_of(changed, mustLookTheSame) && !std::regex_search(label->object().path(), chance);
      // Most places leave the lobby's own texts in sight.
      if (isNoted || (std::regex_search(text, odd) && oddTexts_.insert(text).second))
        ADD_FAILURE() << place << " shows \"" << text << '"';
    }
  }
};
