#pragma once

#include <functional>

#include "engine/component.h"

// Goes on at once, or when a player whose own match in a contest is near has agreed to risk it. During another match
// nobody is called to it, so each way into one asks here. Once the match is over, that counts as a "no".
void unlessOwnMatchIsNear(const engine::Component& asker, std::function<void()> goOn,
                          std::function<void()> giveUp = {});

// Where they were asked a while ago, they are asked again only when one has come near since.
void unlessMatchHasComeNear(const engine::Component& asker, std::function<void()> goOn,
                            std::function<void()> giveUp = {});

// For who waits for others: whether one has come near since they agreed, so that they should be asked again.
bool hasMatchComeNear();
void agreeToMissMatch(bool agrees = true);  // the answer to a call: they stay away, or go there
