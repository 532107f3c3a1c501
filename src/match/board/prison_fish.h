// The water beside a prison: one of two fish swims there, and while somebody sits in the prison a shark.
// Nothing happens to a prison on land.
#pragma once

#include "engine/object.h"

// By the object of the prison's block.
void putFishIn(const engine::Object& prison);
void putSharkIn(const engine::Object& prison);
// With the clips of their coming and going.
void changeFish(const engine::Object& prison);  // the other fish comes, because a piece has passed
void bringShark(const engine::Object& prison);
void sendSharkAway(const engine::Object& prison);
