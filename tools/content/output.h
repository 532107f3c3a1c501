// What the build of the content makes, file by file. A file is made anew only when what it is made from has
// changed, or the sources of this compiler; what nothing makes any more is removed.
#pragma once

#include <algorithm>
#include <atomic>
#include <cstdint>
#include <filesystem>
#include <functional>
#include <map>
#include <mutex>
#include <set>
#include <stdexcept>
#include <string>
#include <string_view>
#include <thread>
#include <vector>

namespace content {

namespace fs = std::filesystem;

struct Problem : std::runtime_error {
  using std::runtime_error::runtime_error;
};

std::string readText(const fs::path& file);

class Output {
 public:
  // `shared` is where the builds of all checkouts keep what takes long to make; without one, nothing is kept.
  Output(fs::path source, fs::path folder, fs::path shared = {});

  const fs::path source;  // "content/"
  const fs::path folder;  // "build/<preset>/data/"

  // All files below a folder of the source with that extension, in order.
  std::vector<fs::path> sources(std::string_view folder, std::string_view extension) const;

  // Files with other extensions are problems, so that nobody waits for what is never made of them.
  void takesOnly(std::string_view folder, const std::set<std::string>& extensions);

  // Runs `make`, unless the files are there already and were made from the same text. An exception becomes a
  // problem. Several threads may call this at once.
  void make(const std::vector<std::string>& files, std::string_view madeFrom,
            const std::function<void()>& make);
  // For files that the game reads in the form in which they are written.
  void makeAsWritten(const std::string& file, std::string_view text);
  // Both are to be called from within make(). They write beside the old file and then put the new one in its
  // place, because the old one may also lie in the folder that all checkouts share.
  void replace(const std::string& file, const std::function<void(const fs::path& fresh)>& writeFresh);
  void write(const std::string& file, std::string_view bytes);
  void problem(std::string_view text);  // "file:line: reason"
  const std::vector<std::string>& problems() const { return problems_; }
  std::string shortName(const fs::path& file) const;
  // A sum of that file or folder of the project, without tests: for content that is made anew when code
  // changes.
  uint64_t sumOfCode(const fs::path& path) const;
  // A sum of what a finished file was made from.
  const std::string& madeFrom(const std::string& file) const { return now_.at(file); }

  void finish();  // removes leftovers, unless there are problems, and writes down what was made
  int made() const { return made_; }

 private:
  // A mark is the sum of what files are made from.
  bool stands(const std::vector<std::string>& files, const std::string& mark) const;
  bool takeShared(const std::vector<std::string>& files, const std::string& mark);
  void share(const std::vector<std::string>& files, const std::string& mark) const;

  const fs::path shared_;
  uint64_t compiler_;
  std::map<std::string, std::string> before_, now_;
  std::set<std::string> wanted_;
  std::vector<std::string> problems_;
  int made_ = 0;
  std::mutex mutex_;  // guards what make() and problem() change
};

// A checksum (FNV-1a). To go on with another one, give that as `start`.
uint64_t sum(std::string_view bytes, uint64_t start = 14695981039346656037ull);

// Calls `use` for each, on all processors. It must not throw.
void forEachAtOnce(const auto& all, const auto& use) {
  std::atomic<size_t> next = 0;
  const auto work = [&] {
    for (size_t i = next++; i < all.size(); i = next++) use(all[i]);
  };
  std::vector<std::jthread> workers;
  for (size_t i = 1; i < std::min<size_t>(all.size(), std::thread::hardware_concurrency()); ++i)
    workers.emplace_back(work);
  work();
}

void makeAll(Output& output);

// One function for each kind of source.
void makeTexts(Output& output);
std::set<std::string, std::less<>> textKeys(const Output& output);  // of the first language's texts
void makeFonts(Output& output);
void makeTables(Output& output);
void makeLessons(Output& output);
void makeArt(Output& output);
void makeSounds(Output& output);
// Returns the boards' templates by their path; makeTemplates checks and writes them with the others.
std::map<std::string, std::string> makeBoards(Output& output);
struct Effect {
  std::string path, source, text;
};
std::vector<Effect> makeEffects(Output& output);  // templates too
void makeTemplates(Output& output);

// These two work on what `data` made: "shipped" comes with the program, "published" is what a content server
// offers.
void makeMovies(Output& shipped, const Output& data);
void makeBundles(Output& published, Output& shipped, const Output& data);

}  // namespace content
