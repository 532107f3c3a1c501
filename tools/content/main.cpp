// Turns the sources below "content/" into the files that the game reads.
#include <iostream>

#include "content/output.h"

namespace {

// Where the builds of all checkouts keep what takes long to make.
content::fs::path sharedFolder() {
  // The first variable that is set decides. With neither, the path is empty, and Output then
  // shares nothing.
  if (const char* cache = std::getenv("XDG_CACHE_HOME")) return content::fs::path(cache) / "pavlek-content";
  if (const char* home = std::getenv("HOME")) return content::fs::path(home) / ".cache/pavlek-content";
  return {};
}

}  // namespace

int main(int argc, char** argv) {
  if (argc != 3) {
    std::cerr << "usage: content_compiler SOURCE-FOLDER DATA-FOLDER\n";
    return 2;
  }
  const content::fs::path shared = sharedFolder();
  content::Output output(argv[1], argv[2], shared);
  content::makeAll(output);
  // Movies and bundles are handed the finished data, so they wait until makeAll() has left no
  // problem.
  if (output.problems().empty()) {
    const auto beside = output.folder.parent_path();
    content::Output shipped(argv[1], beside / "shipped", shared);
    content::Output published(argv[1], beside / "published", shared);
    content::makeMovies(shipped, output);
    content::makeBundles(published, shipped, output);
    // makeAll() has finished only the first output. The problems of these two are copied there, so
    // that they are printed and make the exit code 1.
    for (content::Output* other : {&shipped, &published}) {
      other->finish();
      for (const std::string& problem : other->problems()) output.problem(problem);
    }
  }
  for (const std::string& problem : output.problems()) std::cerr << problem << '\n';
  if (output.made() > 0) std::cout << "content: " << output.made() << " made\n";
  return output.problems().empty() ? 0 : 1;
}
