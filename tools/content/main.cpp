// Turns the sources below "content/" into the files that the game reads.
#include <iostream>

#include "content/output.h"

int main(int argc, char** argv) {
  if (argc != 3) {
    std::cerr << "usage: content_compiler SOURCE-FOLDER DATA-FOLDER\n";
    return 2;
  }
  const char* cache = std::getenv("XDG_CACHE_HOME");
  const char* home = std::getenv("HOME");
  const content::fs::path shared = cache != nullptr  ? content::fs::path(cache) / "pavlek-content"
                                   : home != nullptr ? content::fs::path(home) / ".cache/pavlek-content"
                                                     : content::fs::path();
  content::Output output(argv[1], argv[2], shared);
  content::makeAll(output);
  if (output.problems().empty()) {
    const auto beside = output.folder.parent_path();
    content::Output shipped(argv[1], beside / "shipped", shared), published(argv[1], beside / "published");
    content::makeMovies(shipped, output.folder);
    content::makeBundles(published, shipped, output);
    for (content::Output* other : {&shipped, &published}) {
      other->finish();
      for (const std::string& problem : other->problems()) output.problem(problem);
    }
  }
  for (const std::string& problem : output.problems()) std::cerr << problem << '\n';
  if (output.made() > 0) std::cout << "content: " << output.made() << " made\n";
  return output.problems().empty() ? 0 : 1;
}
