// Turns the sources below "content/" into the files that the game reads.
#include <iostream>

#include "content/output.h"

int main(int argc, char** argv) {
  if (argc != 3) {
    std::cerr << "usage: content_compiler SOURCE-FOLDER DATA-FOLDER\n";
    return 2;
  }
  content::Output output(argv[1], argv[2]);
  content::makeAll(output);
  if (output.problems().empty()) {
    const auto beside = output.folder.parent_path();
    content::Output shipped(argv[1], beside / "shipped"), published(argv[1], beside / "published");
    content::makeMovies(shipped, output.folder);
    content::makeBundles(published, shipped, output.folder);
    for (content::Output* other : {&shipped, &published}) {
      other->finish();
      for (const std::string& problem : other->problems()) output.problem(problem);
    }
  }
  for (const std::string& problem : output.problems()) std::cerr << problem << '\n';
  if (output.made() > 0) std::cout << "content: " << output.made() << " made\n";
  return output.problems().empty() ? 0 : 1;
}
