/*
 * Keeps the size of the screen and makes pictures of it: with the function given to `setCapture`,
 * or else by recording a frame and drawing it in memory.
 */
#include "engine/draw.h"
#include "engine/raster.h"

namespace engine {

namespace {
int screenWidth = 1280, screenHeight = 720;
std::function<Picture()> captureWindow;
}  // namespace

int Screen::width() { return screenWidth; }
int Screen::height() { return screenHeight; }

// Neither side falls below 1: 0 by 720 becomes 1 by 720.
void Screen::resize(int width, int height) {
  screenWidth = std::max(width, 1);
  screenHeight = std::max(height, 1);
}

Picture Screen::draw() {
  FrameList frame;
  recordFrame(frame);
  Picture picture;
  drawInMemory(frame, picture);
  return picture;
}

Picture Screen::capture() { return captureWindow ? captureWindow() : draw(); }
void Screen::setCapture(std::function<Picture()> capture) { captureWindow = std::move(capture); }

}  // namespace engine
