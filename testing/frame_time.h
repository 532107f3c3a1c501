#pragma once

// The most milliseconds that one frame of the test player has worked since this was asked last, drawing
// aside.
double longestFrame();
