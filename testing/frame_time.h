#pragma once

// The longest time in milliseconds that the test player's program has worked on one frame since the last
// call. Drawing doesn't count.
double takeLongestFrame();
