// How long the test player's program works on a frame. Drawing doesn't count.
#pragma once

namespace engine {
class World;
}

// Lets the world pass a frame, and reports it when it was slower than $PAVLEK_SLOW_FRAMES milliseconds.
void timeFrame(engine::World& world, double seconds);
// The longest time in milliseconds that a frame has taken since the last call.
double takeLongestFrame();
