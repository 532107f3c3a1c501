// "content/fonts/<path>.txt" become the fonts "<path>.font": the font files that letters are looked for in,
// one a line, with the number of the face where a file holds several.
#include "content/output.h"

namespace content {

void makeFonts(Output& output) {
  for (const fs::path& file : output.sources("fonts", ".txt")) {
    const std::string made =
        file.lexically_relative(output.source / "fonts").replace_extension(".font").generic_string();
    const std::string text = readText(file);
    output.make({made}, text, [&] { output.write(made, text); });
  }
}

}  // namespace content
