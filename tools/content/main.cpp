// Turns the sources below "content/" into the files that the game reads.
#include <iostream>

#include "content/output.h"

int main(int argc, char** argv) {
  if (argc != 3) {
    std::cerr << "usage: content_compiler SOURCE-FOLDER DATA-FOLDER\n";
    return 2;
  }
  content::Output output(argv[1], argv[2]);
  for (const auto make : {content::makeTexts, content::makeFonts, content::makeTables, content::makeArt,
                          content::makeSounds, content::makeTemplates}) {
    try {
      make(output);
    } catch (const std::exception& error) {
      output.problem(error.what());
    }
  }
  const bool good = output.finish();
  if (output.made() > 0) std::cout << "content: " << output.made() << " made\n";
  return good ? 0 : 1;
}
