#include "content/output.h"

#include <fstream>
#include <sstream>

namespace content {

namespace {
constexpr const char* listName = ".made";
}

uint64_t sum(std::string_view bytes, uint64_t start) {
  for (const char byte : bytes) start = (start ^ static_cast<uint8_t>(byte)) * 1099511628211ull;
  return start;
}

std::string readText(const fs::path& file) {
  std::ifstream in(file, std::ios::binary);
  if (!in) throw Problem(file.string() + ": cannot be read");
  return {std::istreambuf_iterator<char>(in), {}};
}

Output::Output(fs::path source, fs::path folder) : source(std::move(source)), folder(std::move(folder)) {
  std::ifstream list(this->folder / listName);
  for (std::string madeFrom, file; list >> madeFrom && std::getline(list >> std::ws, file);)
    before_[file] = madeFrom;
}

std::vector<fs::path> Output::sources(std::string_view below, std::string_view extension) const {
  std::vector<fs::path> found;
  if (fs::exists(source / below))
    for (const auto& entry : fs::recursive_directory_iterator(source / below))
      if (entry.is_regular_file() && entry.path().extension() == extension) found.push_back(entry.path());
  std::sort(found.begin(), found.end());
  return found;
}

std::string Output::shortName(const fs::path& file) const {
  return (source.filename() / file.lexically_relative(source)).string();
}

void Output::make(std::vector<std::string> files, std::string_view madeFrom,
                  const std::function<void()>& make) {
  const std::string mark = std::to_string(sum(madeFrom));
  wanted_.insert(files.begin(), files.end());
  const bool current = std::all_of(files.begin(), files.end(), [&](const std::string& file) {
    const auto found = before_.find(file);
    return found != before_.end() && found->second == mark && fs::exists(folder / file);
  });
  if (!current) {
    const size_t problems = problems_.size();
    try {
      make();
      ++made_;
    } catch (const std::exception& error) {
      problem(error.what());
    }
    if (problems_.size() > problems) return;  // so that it is tried again
  }
  for (const std::string& file : files) now_[file] = mark;
}

void Output::write(const std::string& file, std::string_view bytes) {
  const fs::path target = folder / file, fresh = target.string() + ".new";
  fs::create_directories(target.parent_path());
  std::ofstream out(fresh, std::ios::binary);
  out.write(bytes.data(), static_cast<std::streamsize>(bytes.size()));
  out.close();
  if (!out) throw Problem(target.string() + ": cannot be written");
  fs::rename(fresh, target);
}

void Output::problem(std::string_view text) { problems_.emplace_back(text); }

void Output::finish() {
  std::vector<fs::path> leftovers;
  if (fs::exists(folder))
    for (const auto& entry : fs::recursive_directory_iterator(folder)) {
      const std::string file = entry.path().lexically_relative(folder).generic_string();
      if (entry.is_regular_file() && !wanted_.contains(file) && file != listName)
        leftovers.push_back(entry.path());
    }
  for (const fs::path& file : leftovers) fs::remove(file);
  std::ostringstream list;
  for (const auto& [file, madeFrom] : now_) list << madeFrom << ' ' << file << '\n';
  write(listName, list.str());
}

void makeAll(Output& output) {
  for (const auto make : {makeTexts, makeTables, makeLessons, makeFonts, makeArt, makeSounds, makeTemplates}) {
    try {
      make(output);
    } catch (const std::exception& error) {
      output.problem(error.what());
    }
  }
  output.finish();
}

}  // namespace content
