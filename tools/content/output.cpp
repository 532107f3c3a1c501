/*
 * Keeps a folder of made files in step with their sources and makes again only what has changed.
 * make() sums up what a file is made from, together with the compiler's own code, into a mark. A
 * file that has the same mark in the list of the last build stays; otherwise it is taken from the
 * shared folder or made anew. The marks of this build gather in now_, and finish() writes them as
 * the next list and deletes files that nobody wanted. make() and problem() lock what they change
 * but finish() does not, so it has to come after all other work.
 */
#include "content/output.h"

#include <unistd.h>

#include <chrono>
#include <fstream>
#include <sstream>

namespace content {

namespace {

constexpr const char* listName = ".made";

constexpr auto worthSharing = std::chrono::milliseconds(10);
constexpr auto keptUnused = std::chrono::days(30);

// Files are replaced and never written into, so two names may stand for one.
void linkOrCopy(const fs::path& from, const fs::path& to) {
  fs::create_directories(to.parent_path());
  // A hard link cannot be made under a name that is already taken.
  fs::remove(to);
  std::error_code otherDisk;
  fs::create_hard_link(from, to, otherDisk);
  if (otherDisk) fs::copy_file(from, to);
}

}  // namespace

// Goes on from start, so sums can be chained: sum("b", sum("a")) equals sum("ab"). The cast keeps
// bytes above 127 from being widened as negative numbers, which would change the sum where char is
// signed.
uint64_t sum(std::string_view bytes, uint64_t start) {
  for (const char byte : bytes) start = (start ^ static_cast<uint8_t>(byte)) * 1099511628211ull;
  return start;
}

std::string readText(const fs::path& file) {
  std::ifstream in(file, std::ios::binary);
  std::string text(in ? fs::file_size(file) : 0, '\0');
  // A file that did not open fails here even with zero bytes to read, while an empty file passes.
  if (!in.read(text.data(), std::ssize(text))) throw Problem(file.string() + ": cannot be read");
  return text;
}

// sumOfCode() reads source, so source has to be declared before compiler_ in the class.
Output::Output(fs::path from, fs::path to, fs::path shared)
    : source(std::move(from)),
      folder(std::move(to)),
      shared_(std::move(shared)),
      compiler_(sumOfCode("tools/content") + sumOfCode("src/engine/atlas.cpp")) {
  std::ifstream list(folder / listName);
  for (std::string madeFrom, file; list >> madeFrom && std::getline(list >> std::ws, file);)
    before_[file] = madeFrom;
}

std::vector<fs::path> Output::sources(std::string_view below, std::string_view extension) const {
  std::vector<fs::path> found;
  if (fs::exists(source / below))
    for (const auto& entry : fs::recursive_directory_iterator(source / below))
      if (entry.is_regular_file() && entry.path().extension() == extension) found.push_back(entry.path());
  // A directory is walked in no fixed order; sorting gives the same one in each build.
  std::sort(found.begin(), found.end());
  return found;
}

void Output::takesOnly(std::string_view below, const std::set<std::string>& extensions) {
  if (!fs::exists(source / below)) return;
  std::string all;
  for (const std::string& one : extensions) all += ' ' + one;
  for (const auto& entry : fs::recursive_directory_iterator(source / below))
    if (entry.is_regular_file() && !entry.path().filename().string().starts_with('.') &&
        !extensions.contains(entry.path().extension()))
      problem(shortName(entry.path()) + ": nothing can be made of it, only of" + all);
}

uint64_t Output::sumOfCode(const fs::path& path) const {
  const fs::path place = source.parent_path() / path;
  std::vector<fs::path> files;
  if (fs::is_directory(place)) {
    // A change in a test leaves the marks as they are, while one in the other code here has
    // everything made again.
    for (const auto& entry : fs::directory_iterator(place))
      if (!entry.path().stem().string().ends_with("_test")) files.push_back(entry.path());
  } else if (fs::exists(place)) {
    files.push_back(place);
  }
  std::sort(files.begin(), files.end());
  uint64_t all = sum({});
  for (const fs::path& file : files) all = sum(readText(file), all);
  return all;
}

std::string Output::shortName(const fs::path& file) const {
  return (source.filename() / file.lexically_relative(source)).string();
}

bool Output::stands(const std::vector<std::string>& files, const std::string& mark) const {
  return std::ranges::all_of(files, [&](const std::string& file) {
    const auto found = before_.find(file);
    return found != before_.end() && found->second == mark && fs::exists(folder / file);
  });
}

bool Output::takeShared(const std::vector<std::string>& files, const std::string& mark) {
  // A shelf is a folder named by the mark, and its files are named by their place in the list:
  // "0", "1" and so on.
  const fs::path shelf = shared_ / mark;
  if (shared_.empty() || !fs::exists(shelf)) return false;
  try {
    for (size_t i = 0; i < files.size(); ++i) linkOrCopy(shelf / std::to_string(i), folder / files[i]);
    // finish() goes by this time when it looks for shelves that are no longer used.
    fs::last_write_time(shelf, fs::file_time_type::clock::now());
    return true;
  } catch (const fs::filesystem_error&) {
    return false;  // another build is deleting the folder
  }
}

void Output::share(const std::vector<std::string>& files, const std::string& mark) const {
  if (shared_.empty()) return;
  const fs::path fresh = shared_ / (mark + '.' + std::to_string(getpid()));
  try {
    for (size_t i = 0; i < files.size(); ++i) linkOrCopy(folder / files[i], fresh / std::to_string(i));
    // A shelf gets its final name once it is complete, so another build does not find one that is
    // still being filled.
    fs::rename(fresh, shared_ / mark);
  } catch (const fs::filesystem_error&) {
    // The disk is full, or another build was faster. At worst the next build makes these files again.
    std::error_code ignored;
    fs::remove_all(fresh, ignored);
  }
}

void Output::make(const std::vector<std::string>& files, std::string_view madeFrom,
                  const std::function<void()>& make) {
  // The first name is part of the mark, so two files with the same source text do not share one.
  // The list must not be empty.
  const std::string mark = std::to_string(sum(files.front(), sum(madeFrom, compiler_)));
  {
    const std::lock_guard lock(mutex_);
    wanted_.insert(files.begin(), files.end());
  }
  // Files that stand or come from the shared folder are not new and do not count in made_.
  const bool isNew = !stands(files, mark) && !takeShared(files, mark);
  if (isNew) {
    try {
      const auto start = std::chrono::steady_clock::now();
      make();
      if (std::chrono::steady_clock::now() - start > worthSharing) share(files, mark);
    } catch (const std::exception& error) {
      return problem(error.what());  // the file is made again in the next build
    }
  }
  const std::lock_guard lock(mutex_);
  if (isNew) ++made_;
  for (const std::string& file : files) now_[file] = mark;
}

void Output::makeAsWritten(const std::string& file, std::string_view text) {
  make({file}, text, [&] { write(file, text); });
}

void Output::replace(const std::string& file, const std::function<void(const fs::path& fresh)>& writeFresh) {
  const fs::path target = folder / file, fresh = target.string() + ".new";
  fs::create_directories(target.parent_path());
  writeFresh(fresh);
  // Up to here the old file is untouched, also when writeFresh() throws. The rename puts a new
  // file under the name, so a shelf that is linked to the old one keeps its contents.
  fs::rename(fresh, target);
}

void Output::write(const std::string& file, std::string_view bytes) {
  replace(file, [&](const fs::path& fresh) {
    std::ofstream out(fresh, std::ios::binary);
    out.write(bytes.data(), static_cast<std::streamsize>(bytes.size()));
    // Closing writes out what is still buffered, so a full disk may show only now.
    out.close();
    if (!out) throw Problem(fresh.string() + ": cannot be written");
  });
}

void Output::problem(std::string_view text) {
  const std::lock_guard lock(mutex_);
  problems_.emplace_back(text);
}

void Output::finish() {
  // Collected first and deleted after the walk, so that the folder does not change under the
  // iterator.
  std::vector<fs::path> leftovers;
  // A problem may have ended the work on all files of a kind before it was known which are wanted.
  if (problems_.empty() && fs::exists(folder))
    for (const auto& entry : fs::recursive_directory_iterator(folder)) {
      const std::string file = entry.path().lexically_relative(folder).generic_string();
      if (entry.is_regular_file() && !wanted_.contains(file) && file != listName)
        leftovers.push_back(entry.path());
    }
  for (const fs::path& file : leftovers) fs::remove(file);
  std::ostringstream list;
  for (const auto& [file, madeFrom] : now_) list << madeFrom << ' ' << file << '\n';
  write(listName, list.str());

  if (shared_.empty() || made_ == 0 || !fs::exists(shared_)) return;
  std::error_code ignored;  // another build may be deleting files, too
  for (const auto& shelf : fs::directory_iterator(shared_))
    if (fs::file_time_type::clock::now() - fs::last_write_time(shelf, ignored) > keptUnused)
      fs::remove_all(shelf, ignored);
}

void makeAll(Output& output) {
  for (const auto make :
       {makeTexts, makeTables, makeLessons, makeFonts, makeArt, makeSounds, makeTemplates}) {
    // Each kind has its own try, so one that throws does not keep the others from being made and
    // their problems from being reported.
    try {
      make(output);
    } catch (const std::exception& error) {
      output.problem(error.what());
    }
  }
  output.finish();
}

}  // namespace content
